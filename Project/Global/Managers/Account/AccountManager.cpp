#include "Project/Global/Managers/Account/AccountManager.h"

#include "Engine/Draw/Marks.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Account/GuestLogin.h"
#include "Project/Global/Managers/Account/PlatformLogin.h"
#include "Project/Global/Managers/Account/VorelLogin.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Network/Http/Protocol/Account.h"

using enum GLEnum::LoginType;

namespace
{
constexpr GLEnum::LoginType SUPPORT_LINK_TYPE[] = {GooglePlayID, FacebookID};

// The title and the text of the alert after the server has refused to link an account.
std::pair<Message, Message> LinkRefusal(int linkResCode)
{
    switch (linkResCode)
    {
    case LinkAccountIDCBData::LINK_FAIL_ALREADYEXIST:
        return {Message::AlreadyExistedIDTitle, Message::AlreadyExistedIDMessage};
    case LinkAccountIDCBData::LINK_FAIL_TOKEN: return {Message::LoginErrorTitle, Message::LoginTokenError};
    case LinkAccountIDCBData::LINK_FAIL_SERVER: return {Message::LoginErrorTitle, Message::LoginServerError};
    default: return {Message::CantFoundResCodeTitle, Message::CantFoundResCodeMessage};
    }
}

// Whether the usual handling of this error restarts the game, ends it, or waits for the server.
bool LeadsOn(const CommonCBData& error)
{
    switch (error.ResCode)
    {
    case CommonCBData::SESSION_TIMEOUT:
    case CommonCBData::CLIENT_VERSION:
    case CommonCBData::CODEDATA_VERSION:
    case CommonCBData::BANNED_USER: return true;
    case CommonCBData::MAINTENANCE: return error.State == GLEnum::CommonState::Earthquake;
    default: return false;
    }
}
} // namespace

// ---- The signed-in account

GLEnum::LoginType AccountManager::LoginType() const
{
    return m_LoginManager ? m_LoginManager->LoginType() : None;
}

std::string AccountManager::LoginID() const
{
    return m_LoginManager ? m_LoginManager->Identity().userID : "";
}

bool AccountManager::IsLogin() const
{
    return m_LoginManager && m_LoginManager->IsLogined();
}

void AccountManager::GetEmailAddress(Handler<std::string> emailAddress)
{
    if (!m_LoginManager)
        return emailAddress("");
    m_LoginManager->GetEmailAddress(emailAddress);
}

// ---- Helper functions for signing in and out

MutablePtr<LoginBase> AccountManager::MakeProvider(GLEnum::LoginType loginType)
{
    if (loginType == GuestID)
        return MakePtr<GuestLogin>();
    if (loginType == VorelID)
        return MakePtr<VorelLogin>();
    const MutablePtr<LoginBase> provider = PlatformLogin::Make(loginType);
    if (!provider)
        Log::Warning("AccountManager::InitLogin UnKnow loginType : " + NameOf(loginType));
    return provider;
}

void AccountManager::ForgetLogin()
{
    ConfigData& config = Config();
    config.SetLoginType(None);
    config.LoginServer.Set(ConfigData::SERVER_ID_NONE);
    // If the device's ID has changed, keep the former one: the server knows the guest's account only by that ID.
    config.LoginID.Set(GuestLogin::FormerID());
    config.LoginPW.Set("");
    config.LoginToken.Set("");
}

std::string AccountManager::SignOut()
{
    m_IsAutoLogin = false;
    m_SocialManager = {};
    return m_LoginManager ? m_LoginManager->Logout() : "";
}

void AccountManager::Finish(bool success)
{
    GL::Inst().HideLoadingPopup();
    std::exchange(m_LoginCallBack, {}).CallIfAlive(success);
}

// Returns whether the request succeeded. Calls `failCallBack` after a failure, but not if the error restarts or ends
// the game, or makes it wait for the server.
bool AccountManager::CheckReply(const Ptr<CommonCBData>& cbData, const Handler<bool>& failCallBack)
{
    // The player has signed out since the request was sent.
    if (cbData->ResCode == CommonCBData::NT_ALREADY)
        return false;
    GL& gl = GL::Inst();
    gl.HideLoadingPopup();
    if (cbData->ResCode == CommonCBData::SUCCESS || LeadsOn(*cbData))
        return gl.CheckNTCommonCBData(cbData);
    if (cbData->ResCode == CommonCBData::UNDEFINED_PROTOCOL)
    {
        // This dialog only offers to open the store's page. `failCallBack` doesn't wait for the player's answer.
        gl.ShowNTErrorAlertPopup(cbData);
        failCallBack(false);
        return false;
    }
    // Every other error is shown in this alert, which calls `failCallBack` when the player closes it.
    gl.ShowAlertPopup(Message::NTMSG_ErrorTitle, cbData->ResMessage, failCallBack);
    return false;
}

// ---- Linking another login type to the account

std::vector<GLEnum::LoginType> AccountManager::SupportLinkTypeList() const
{
    std::vector<GLEnum::LoginType> types;
    for (const GLEnum::LoginType type : SUPPORT_LINK_TYPE)
        if (std::ranges::count(m_RegLoginTypeList, type) == 0 && ServerCfg().IsSupportLoginType(type))
            types.push_back(type);
    return types;
}

void AccountManager::Link(GLEnum::LoginType loginType, Handler<bool> linkCallBack)
{
    GL::Inst().ShowLoadingPopup();
    m_LoginCallBack = std::move(linkCallBack);
    m_LoginLinkManager = MakeProvider(loginType);
    if (!m_LoginLinkManager)
        return Finish(false);
    m_LoginLinkManager->Login(HANDLER(DoLink));
}

void AccountManager::DoLink(bool isLogin)
{
    if (!isLogin)
        return CreateAccountIDFailCallBack();
    const SignInResult& identity = m_LoginLinkManager->Identity();
    HttpNetMgr().LinkAccountID(m_LoginLinkManager->LoginType(), identity.userID, identity.token, identity.identityToken,
                               identity.authorizationCode, HANDLER(LinkAccountIDCallBack));
}

void AccountManager::LinkAccountIDCallBack(const Ptr<CommonCBData>& cbData)
{
    if (!CheckReply(cbData, HANDLER(CreateAccountIDFailCallBack)))
        return;
    const int linkResCode = cbData.As<LinkAccountIDCBData>()->LinkResCode;
    if (linkResCode == LinkAccountIDCBData::LINK_SUCCESS)
        return LinkSuccess();
    const auto [title, message] = LinkRefusal(linkResCode);
    GL::Inst().ShowAlertPopup(title, message, HANDLER(CreateAccountIDFailCallBack));
}

// The new sign-in needn't be saved here: `HttpNetworkManager::LinkAccountID` has already done so.
void AccountManager::LinkSuccess()
{
    if (m_LoginManager)
        m_LoginManager->Logout();
    m_LoginManager = std::exchange(m_LoginLinkManager, {});
    m_RegLoginTypeList.push_back(LoginType());
    if (LoginType() == AppleID)
        m_LoginManager->SetIdentity(LoginID(), Config().LoginToken());
    SetSocialData();
    Finish(true);
}

void AccountManager::CreateAccountIDFailCallBack()
{
    if (const MutablePtr<LoginBase> provider = std::exchange(m_LoginLinkManager, {}))
        provider->Logout();
    Finish(false);
}

// ---- Password, signing out and account deletion

void AccountManager::SetPassword(const std::string& password)
{
    if (m_LoginManager)
        m_LoginManager->SetIdentity(LoginID(), password);
    Config().LoginPW.Set(password);
}

void AccountManager::Logout(Handler<bool> logoutCallBack)
{
    const std::string error = SignOut();
    ForgetLogin();
    if (error.empty())
        return logoutCallBack(true);
    GL::Inst().ShowAlertPopup(Message::LogoutErrorTitle, LiteralLines(error),
                              [logoutCallBack](bool) { logoutCallBack(false); });
}

void AccountManager::Unregister(Handler<bool> unregCallBack)
{
    m_LoginCallBack = std::move(unregCallBack);
    GL::Inst().ShowLoadingPopup();
    HttpNetMgr().DeleteUser(HANDLER(DeleteUserCallBack));
}

void AccountManager::DeleteUserCallBack(const Ptr<CommonCBData>& cbData)
{
    // The server may have deleted the account although the request failed. So the next start mustn't sign in
    // automatically: that would create the account again.
    if (cbData->ResCode == CommonCBData::FAIL || cbData->ResCode == CommonCBData::SESSION_TIMEOUT)
    {
        Config().SetLoginType(None);
        NotifyMgr().ClearNotifyData();
    }
    if (!CheckReply(cbData, HANDLER(DeletionFailed)))
        return;
    const std::string error = SignOut();
    // Cancel the notifications before `ConfigData::Unregister` deletes the settings. Only the settings tell which
    // notifications are scheduled.
    NotifyMgr().ClearNotifyData();
    Config().Unregister();
    ChattingMgr().SetIsLoggedInToChatServer(false);
    const Handler<> tellSuccess = {this, [this]
                                   {
                                       GL::Inst().ShowAlertPopup(Message::LeaveGameSuccessTitle,
                                                                 Message::LeaveGameSuccessMessage,
                                                                 {this, [this](bool) { Finish(true); }});
                                   }};
    // The server has already deleted the account. So report success even if the platform refuses to sign the player
    // out.
    if (error.empty())
        tellSuccess();
    else
        GL::Inst().ShowAlertPopup(Message::LeaveErrorTitle, LiteralLines(error), tellSuccess);
}

// Asks the server whether the account still exists. If it does, restores the saved sign-in and the notifications, which
// `DeleteUserCallBack` may have removed.
void AccountManager::DeletionFailed()
{
    Finish(false);
    const auto keepLogin = [this](const Ptr<CommonCBData>& lord)
    {
        if (lord->ResCode != CommonCBData::SUCCESS || !IsLogin())
            return;
        Config().SetLoginType(LoginType());
        NotifyMgr().UpdateNotifySetting();
    };
    HttpNetMgr().UserInfoRefresh({this, keepLogin});
}

AccountManager& AccountMgr()
{
    return Manager<AccountManager>();
}
