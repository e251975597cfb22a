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

// The player's account on this device, AccountMgr(). Signing in has two steps: a provider tells who the
// player is, and the game login sends that to the server. The saved sign-in changes only when the server has answered.
//
// It shows the alerts of its own failures, and takes the loading cover away with every result. One caller waits at a
// time; none is called back after its life, or after an error that restarts or ends the game.
class AccountManager : public Component
{
public:
    // The step, the number of steps, and the step's name.
    using ProgressHandler = Handler<int, int, std::string>;

    // ---- Signing in (AccountManager.Login.cpp)

    // Signs in with the provider of the saved sign-in, without asking. ServerLogin tells how that went.
    void AutoLogin(Handler<> loginCallBack, ProgressHandler progressBar);
    // The game login that follows AutoLogin; false at once when that did not sign in.
    void ServerLogin(Handler<bool> loginCallBack);
    // Both steps.
    void Login(GLEnum::LoginType loginType, Handler<bool> loginCallBack);
    void Login(const std::string& id, const std::string& pass, Handler<bool> loginCallBack);

    // ---- Who is signed in

    GLEnum::LoginType LoginType() const;
    std::string LoginID() const;
    bool IsLogin() const;
    bool IsGuestLogin() const { return LoginType() == GLEnum::LoginType::GuestID; }
    // Always answers; with "" when there is none.
    void GetEmailAddress(Handler<std::string> emailAddress);

    // ---- Achievements and sharing (AccountManager.Social.cpp)

    // Whether a platform's achievements and leaderboards go with this login type.
    bool IsSocialSupport() const;
    ISocialManager& SocialMgr();
    // With any login type. `conditionValue` tells the server which hero or guild is meant.
    void FacebookShare(const ManageInfoData::FacebookBoastData& facebookBoastData, const std::string& title,
                       const std::string& contents, int64_t conditionValue, Handler<const FBShareResult&> callback);
    void FacebookShare(const ManageInfoData::FacebookBoastData& facebookBoastData, const std::string& title,
                       const std::string& contents, Handler<const FBShareResult&> callback);

    // ---- Changing the account

    // What the account can still be linked to, on this server.
    std::vector<GLEnum::LoginType> SupportLinkTypeList() const;
    bool IsAccountLinkSupport() const { return !SupportLinkTypeList().empty(); }
    // Adds another way of signing in to the account, which is used from then on.
    void Link(GLEnum::LoginType loginType, Handler<bool> linkCallBack);
    // The server has accepted this new password of the game's own account.
    void SetPassword(const std::string& password);
    // The next start asks how to sign in. What is a guest's only way back to its lord is kept.
    static void ForgetLogin();
    // Forgets the saved sign-in too. When the platform keeps the player signed in, he first hears why.
    void Logout(Handler<bool> logoutCallBack);
    // Deletes the account on the server, and resets the settings. When that fails the player stays signed in; unless
    // the server still knows his lord, the next start asks how to sign in.
    void Unregister(Handler<bool> unregCallBack);

private:
    // None, with a warning, for a login type that has none.
    static MutablePtr<LoginBase> MakeProvider(GLEnum::LoginType loginType);
    // The platform's error text, when it refuses.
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
    // While a link is under way.
    MutablePtr<LoginBase> m_LoginLinkManager;
    Handler<bool> m_LoginCallBack;
    bool m_IsAutoLogin = false;
    // A platform's code serves one game login: the next one needs another.
    bool m_IsServerLoginMade = false;
    // The ways into the account, as of the last game login.
    std::vector<GLEnum::LoginType> m_RegLoginTypeList;
    MutablePtr<SocialBase> m_SocialManager;
    // The login type that it was chosen for.
    GLEnum::LoginType m_SocialType = GLEnum::LoginType::None;
    MutablePtr<FacebookSocial> m_FacebookSocial;
};

AccountManager& AccountMgr();
