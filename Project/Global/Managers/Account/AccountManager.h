#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"
#include "Project/Data/Manage/ManageInfoData.h"

class FacebookSocial;
class ISocialManager;
class LoginBase;
class SocialBase;
struct CommonCBData;
struct FBShareResult;
struct LoginCBData;

// The player's account on this device. Signing in takes two steps. First, a provider such as Google Play identifies the
// player. Then the game server receives that identity.
//
// Start only one operation at a time: a second one replaces the callback of the first. A callback isn't called if its
// owner has been destroyed, nor after an error that restarts or ends the game.
class AccountManager : public Component
{
public:
    // Receives the number of the current step, the number of all steps, and the current step's name.
    using ProgressHandler = Handler<int, int, std::string>;

    // ---- Signing in (AccountManager.Login.cpp)

    // The first step of signing in: identifies the player, with the saved login type. Calls back even after a failure.
    void AutoLogin(Handler<> loginCallBack, ProgressHandler progressBar);
    // The second step of signing in, after `AutoLogin`. If `AutoLogin` has failed, the callback receives false at once.
    void ServerLogin(Handler<bool> loginCallBack);
    // Both steps of signing in, with this provider, or with the ID and password of one of the game's own accounts.
    void Login(GLEnum::LoginType loginType, Handler<bool> loginCallBack);
    void Login(const std::string& id, const std::string& pass, Handler<bool> loginCallBack);

    // ---- The signed-in account

    GLEnum::LoginType LoginType() const;
    std::string LoginID() const;
    bool IsLogin() const;
    bool IsGuestLogin() const { return LoginType() == GLEnum::LoginType::GuestID; }
    // Always calls back, with "" if there is no address.
    void GetEmailAddress(Handler<std::string> emailAddress);

    // ---- Achievements, leaderboards and Facebook posts (AccountManager.Social.cpp)

    // Whether the current login type has achievements and leaderboards.
    bool IsSocialSupport() const;
    ISocialManager& SocialMgr();
    // Works with any login type. `conditionValue` tells the server which hero or guild the player shares.
    void FacebookShare(const ManageInfoData::FacebookBoastData& facebookBoastData, const std::string& title,
                       const std::string& contents, int64_t conditionValue, Handler<const FBShareResult&> callback);
    void FacebookShare(const ManageInfoData::FacebookBoastData& facebookBoastData, const std::string& title,
                       const std::string& contents, Handler<const FBShareResult&> callback);

    // ---- Linking another login type to the account

    // The login types that can still be linked to the account on this server.
    std::vector<GLEnum::LoginType> SupportLinkTypeList() const;
    bool IsAccountLinkSupport() const { return !SupportLinkTypeList().empty(); }
    // Links another login type to the account, and signs in with that one from then on.
    void Link(GLEnum::LoginType loginType, Handler<bool> linkCallBack);

    // ---- Password, signing out and account deletion

    // Saves the new password on this device. Call this only after the server has accepted the password.
    void SetPassword(const std::string& password);
    // Forgets the saved sign-in, so that the next start asks how to sign in.
    static void ForgetLogin();
    // Forgets the saved sign-in and signs out. If signing out fails, an alert shows the reason.
    void Logout(Handler<bool> logoutCallBack);
    // Deletes the account on the server, and resets the settings. If that fails, the player stays signed in.
    void Unregister(Handler<bool> unregCallBack);

private:
    // Null, with a warning in the log, for a login type without a provider.
    static MutablePtr<LoginBase> MakeProvider(GLEnum::LoginType loginType);
    // The platform's error text if it refuses to sign the player out; otherwise "".
    std::string SignOut();
    void Finish(bool success);
    bool CheckReply(const Ptr<CommonCBData>& cbData, const Handler<bool>& failCallBack);

    bool InitLogin(GLEnum::LoginType loginType);
    Routine AutoLoginStart(GLEnum::LoginType loginType, Handler<> loginCallBack, ProgressHandler progressBar);
    void ProviderCallBack(bool isLogin);
    void DoLogin();
    void SendLogin(int serverType, const std::string& param0);
    void LoginCallBack(const Ptr<CommonCBData>& cbData);
    void LoginSuccess(const LoginCBData& result);
    void OfferServers(const LoginCBData& result);
    void LoginServerCallBack(int serverID);
    void ShowRefusal(int loginResCode);
    void LoginFailCallBack();
    void LoginErrorCallBackLogin();
    void LoginNoNewIDCallBack();

    void DoLink(bool isLogin);
    void LinkAccountIDCallBack(const Ptr<CommonCBData>& cbData);
    void LinkSuccess();
    void CreateAccountIDFailCallBack();
    void DeleteUserCallBack(const Ptr<CommonCBData>& cbData);
    void DeletionFailed();
    void SetSocialData();

    MutablePtr<LoginBase> m_LoginManager;
    // The provider of the account that is being linked, or null.
    MutablePtr<LoginBase> m_LoginLinkManager;
    Handler<bool> m_LoginCallBack;
    bool m_IsAutoLogin = false;
    // Whether `ServerLogin` has already used this sign-in. A platform's authorisation code works for only one game
    // login, so the next one must get a new code.
    bool m_IsServerLoginMade = false;
    // The login types that are linked to the account.
    std::vector<GLEnum::LoginType> m_RegLoginTypeList;
    MutablePtr<SocialBase> m_SocialManager;
    // The login type for which `m_SocialManager` was created.
    GLEnum::LoginType m_SocialType = GLEnum::LoginType::None;
    MutablePtr<FacebookSocial> m_FacebookSocial;
};

AccountManager& AccountMgr();
