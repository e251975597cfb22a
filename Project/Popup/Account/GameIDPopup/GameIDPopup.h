#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class TextInput;

// Changes the password and the e-mail address of an account that signs in with an ID and a password. Before the popup
// opens, the player has already entered the old password.
class GameIDPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 620;
    static constexpr float POPUP_HEIGHT = 580;

    // Two lines of text: the allowed lengths of an ID and a password, and a request for the e-mail address.
    static std::string TipText();

    void DestroyPopup() override;

    // Called when the popup closes. The argument is true if the password or the e-mail address has been changed.
    Handler<bool> CreateEndingCallBack;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    void OnOKBtnClick();
    void OnChanged();

    Ref<TextInput> m_PWInput;
    Ref<TextInput> m_PWREInput;
    Ref<TextInput> m_EmailInput;
    bool m_IsSuccess = false;
};
