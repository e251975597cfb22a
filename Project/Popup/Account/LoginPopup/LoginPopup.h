#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class TextInput;

// Signs in with the ID and password of the game's own account. It stays open, with what was typed, until that succeeds.
class LoginPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 620;
    static constexpr float POPUP_HEIGHT = 430;

    void DestroyPopup() override;

    // When the popup is gone, and only after a successful sign-in.
    Handler<> m_LoginSuccessCallBack;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    void InputSubmit();
    void OKBtnClick();
    void OnCancelBtnClick();
    void LoginCallBack(bool isLogin);

    Ref<TextInput> m_IDInput;
    Ref<TextInput> m_PWInput;
    bool m_IsSuccess = false;
};
