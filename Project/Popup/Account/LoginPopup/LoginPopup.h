#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class TextInput;

// Signs in with an ID and a password. After a failure, the popup stays open with the ID, and the player types the
// password again.
class LoginPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 620;
    static constexpr float POPUP_HEIGHT = 430;

    void DestroyPopup() override;

    // Called when the popup is gone, but only after a successful sign-in.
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
