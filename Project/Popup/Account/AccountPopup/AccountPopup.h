#pragma once

#include "Project/Data/GLEnum/Application.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Lets the player choose how to sign in (AccountType::Login), or link another way of signing in to the account
// (AccountType::Change). The popup stays open after a failure. A successful link restarts the game.
class AccountPopup : public MiniFramePopupBase
{
public:
    enum class AccountType
    {
        None = -1,
        Login,
        Change
    };

    static constexpr float POPUP_WIDTH = 620;
    static constexpr float POPUP_HEIGHT = 440;

    void DestroyPopup() override;

    AccountType m_AccountType = AccountType::None;
    // Called when the popup is gone, but only after a successful sign-in.
    Handler<> m_EndProcessCallBack;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    void OnHelpBtnClick();
    void OnAccountBtnClick(GLEnum::LoginType loginType);
    void ConfirmChange(GLEnum::LoginType loginType);
    void ProgessLogin(GLEnum::LoginType loginType);

    void Login(GLEnum::LoginType loginType);
    void LoginCallBack(bool isLogin);
    void ShowLoginPopup();
    void LoginSuccess();
    void Link(GLEnum::LoginType loginType);
    void LinkCallBack(bool isLogin);

    bool m_IsLoginSuccess = false;
};
