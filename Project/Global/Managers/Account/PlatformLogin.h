#pragma once

#include "Project/Global/Managers/Account/LoginBase.h"

// An account that the player has with Google Play, Facebook, Game Center or Apple. A table in PlatformLogin.cpp lists
// how these platforms differ.
class PlatformLogin : public LoginBase
{
public:
    // The timeout, in real seconds, for requests that a platform should answer without asking the player.
    static constexpr float PATIENCE = 20;

    struct Kind;

    // Null if the login type doesn't belong to a platform.
    static std::shared_ptr<PlatformLogin> Make(GLEnum::LoginType loginType);
    explicit PlatformLogin(const Kind& kind);

    bool IsLogined() const override;
    void Login(Handler<bool> callback) override;
    const SignInResult* LocalUser() const override;
    std::string Logout() override;
    void GetEmailAddress(Handler<std::string> callback) override;

private:
    void InitComplete(bool isStarted, const std::string& error);
    void LoginProcess();
    void LoginCallBack(const SignInResult& result);
    void GetAnotherServerAuthCode();
    void AuthCodeCallBack(const SignInResult& result);
    void LoginComplete(bool isLogin);
    void Fail(const std::string& message);
    bool IsPermission(std::string_view permission) const;
    void SetProgress(int step, const std::string& message) const;

    const Kind& m_Kind;
    Handler<bool> m_LoginCallBack;
    bool m_MayRetry;
    std::string m_Email;
};
