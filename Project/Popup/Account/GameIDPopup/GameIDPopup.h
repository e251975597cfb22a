#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class TextInput;

// Changes the password and the e-mail address of the game's own account. The opener has asked for the old password.
class GameIDPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 620;
    static constexpr float POPUP_HEIGHT = 580;

    // Two lines: the lengths that an ID and a password may have, and the request for an address.
    static std::string TipText();

    void DestroyPopup() override;

    // When the popup is gone: whether the server accepted a change. The new password is saved by then, and the address
    // is in the user's information.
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
