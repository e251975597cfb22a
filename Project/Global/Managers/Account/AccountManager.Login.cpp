#include "Project/Global/Managers/Account/AccountManager.h"

#include "Engine/Device/Analytics.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Account/LoginBase.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Account.h"
#include "Project/Popup/Account/ServerListPopup/LoginServerPopup.h"

using enum GLEnum::LoginType;

namespace
{
constexpr int NO_SERVER = ConfigData::SERVER_ID_NONE;

// The game's own accounts sign in again with the saved ID and password. An Apple account signs in at Apple only once,
// and later with the token that the game server has issued.
void RestoreIdentity(LoginBase& provider)
{
    const ConfigData& config = Config();
    if (config.LastLoginType() != provider.LoginType() || config.LoginID().empty())
        return;
    if (provider.LoginType() == VorelID)
        provider.SetIdentity(config.LoginID(), config.LoginPW());
    else if (provider.LoginType() == AppleID && !config.LoginToken().empty())
        provider.SetIdentity(config.LoginID(), config.LoginToken());
}

// Makes this the player's server from now on, although the title screen has loaded another one. Does nothing if the
// server isn't in the server list, since the next start couldn't find it.
void SwitchServer(int serverID)
{
    const auto server = ServerCfg().GetServerData(serverID);
    if (!server)
        return;
    const ConfigData& config = Config();
    for (const ConfigData::Int& setting : {config.ServerID, config.SavedServerID, config.LastLoginServer})
        setting.Set(serverID);
    // The loaded tables are the other server's. If that server stayed the last one, the login scene wouldn't notice
    // when the player switches back to it, and would sign in to this one again.
    config.LastServerID.Set(NO_SERVER);
    HttpNetMgr().SetServerID(serverID);
    HttpNetMgr().SetServerName(server->ServerName());
}
} // namespace

// ---- Signing in with the chosen login provider

bool AccountManager::InitLogin(GLEnum::LoginType loginType)
{
    if (LoginType() != loginType)
        m_LoginManager = MakeProvider(loginType);
    if (m_LoginManager)
        RestoreIdentity(*m_LoginManager);
    return bool(m_LoginManager);
}

void AccountManager::AutoLogin(Handler<> loginCallBack, ProgressHandler progressBar)
{
    m_IsAutoLogin = m_IsServerLoginMade = false;
    const ConfigData& config = Config();
    if (!config.LoginID().empty() && config.SavedServerID() == NO_SERVER)
        config.SavedServerID.Set(config.ServerID());
    if (config.LoginType() == None)
        return loginCallBack();
    StartRoutine(AutoLoginStart(config.LoginType(), std::move(loginCallBack), std::move(progressBar)));
}

Routine AccountManager::AutoLoginStart(GLEnum::LoginType loginType, Handler<> loginCallBack,
                                       ProgressHandler progressBar)
{
    progressBar(0, 1, "Ready");
    co_await NextFrame();

    const auto complete = [this, loginCallBack, progressBar](bool isLogin)
    {
        m_IsAutoLogin = isLogin;
        if (m_LoginManager)
            m_LoginManager->ProgressBar = {};
        progressBar.CallIfAlive(1, 1, "Complete");
        loginCallBack.CallIfAlive();
    };
    if (!InitLogin(loginType))
        co_return complete(false);
    m_LoginManager->ProgressBar = progressBar;
    m_LoginManager->Login({this, complete});
}

void AccountManager::ServerLogin(Handler<bool> loginCallBack)
{
    m_LoginCallBack = std::move(loginCallBack);
    if (!m_IsAutoLogin || !IsLogin())
        Finish(false);
    else if (std::exchange(m_IsServerLoginMade, true))
        m_LoginManager->Login(HANDLER(ProviderCallBack));
    else
        DoLogin();
}

void AccountManager::Login(GLEnum::LoginType loginType, Handler<bool> loginCallBack)
{
    GL::Inst().ShowLoadingPopup();
    m_LoginCallBack = std::move(loginCallBack);
    if (loginType == None)
        Log::Warning("AccountManager::Login loginType is None!!!");
    if (loginType == None || !InitLogin(loginType))
        return Finish(false);
    m_LoginManager->Login(HANDLER(ProviderCallBack));
}

void AccountManager::Login(const std::string& id, const std::string& pass, Handler<bool> loginCallBack)
{
    GL::Inst().ShowLoadingPopup();
    m_LoginCallBack = std::move(loginCallBack);
    InitLogin(VorelID);
    m_LoginManager->SetIdentity(id, pass);
    m_LoginManager->Login(HANDLER(ProviderCallBack));
}

void AccountManager::ProviderCallBack(bool isLogin)
{
    isLogin ? DoLogin() : Finish(false);
}

// ---- Login at the game server

void AccountManager::DoLogin()
{
    const SignInResult& identity = m_LoginManager->Identity();
    SendLogin(Config().LoginServer() != NO_SERVER ? Config().LoginServer() : Config().ServerID(),
              LoginType() == GameCenterID ? identity.legacyID : identity.identityToken);
}

void AccountManager::SendLogin(int serverType, const std::string& param0)
{
    const SignInResult& identity = m_LoginManager->Identity();
    HttpNetMgr().Login(LoginType(), serverType, identity.userID, identity.token, param0, identity.authorizationCode,
                       Build::DeviceUniqueID(), Build::DeviceCountryCode(), Config().DeviceToken(),
                       HANDLER(LoginCallBack));
}

void AccountManager::LoginCallBack(const Ptr<CommonCBData>& cbData)
{
    if (!CheckReply(cbData, {this, [this](bool) { Finish(false); }}))
        return;
    const LoginCBData& result = *cbData.As<LoginCBData>();
    if (result.LoginResCode == LoginCBData::LOGIN_SUCCESS)
        LoginSuccess(result);
    else if (result.LoginResCode == LoginCBData::LOGIN_MULTI_TYPE)
        OfferServers(result);
    else
        ShowRefusal(result.LoginResCode);
}

void AccountManager::LoginSuccess(const LoginCBData& result)
{
    ConfigData& config = Config();
    config.SetLoginType(LoginType());
    config.LastLoginType.Set(LoginType());
    config.LoginID.Set(LoginID());
    config.LoginPW.Set(LoginType() == AppleID ? "" : m_LoginManager->Identity().token);
    config.LoginToken.Set(result.token);
    config.LoginServer.Set(result.LoginServer);
    // The player has chosen a lord on another server than the title screen's.
    if (result.LoginServer != config.ServerID())
        SwitchServer(result.LoginServer);
    config.Save();
    // The next login must use the new token from this reply.
    RestoreIdentity(*m_LoginManager);

    m_RegLoginTypeList = result.LoginTypeList;
    App().Single<Analytics>().LogEvent("login", {{"method", NameOf(LoginType())}});
    Finish(true);
    SetSocialData();
}

void AccountManager::OfferServers(const LoginCBData& result)
{
    Config().LoginServer.Set(NO_SERVER);
    const Ref<LoginServerPopup> popup = PopupMgr().ShowPopup<LoginServerPopup>();
    popup->m_LoginServerDataList = result.LoginServerList;
    popup->m_ServerListEndingCallBack = HANDLER(LoginServerCallBack);
}

void AccountManager::LoginServerCallBack(int serverID)
{
    if (serverID == NO_SERVER)
        return LoginFailCallBack();
    GL::Inst().ShowLoadingPopup();
    SendLogin(serverID, m_LoginManager->Identity().identityToken);
}

// ---- Refused logins

void AccountManager::ShowRefusal(int loginResCode)
{
    struct Refusal
    {
        Message title;
        Message message;
        Handler<bool> then;
    };
    using Result = LoginCBData;
    const Handler<bool> reset = HANDLER(LoginFailCallBack);
    const Handler<bool> signOut = HANDLER(LoginErrorCallBackLogin);
    const std::map<int, Refusal> refusals = {
        {Result::LOGIN_FAIL_ID, {Message::LoginErrorTitle, Message::LoginNOID, signOut}},
        {Result::LOGIN_FAIL_PW, {Message::LoginErrorTitle, Message::LoginNOPW, signOut}},
        {Result::LOGIN_FAIL_NEWID, {Message::LoginErrorTitle, Message::LoginNONEWID, HANDLER(LoginNoNewIDCallBack)}},
        {Result::LOGIN_FAIL_ALREADYEXIST, {Message::AlreadyExistedIDTitle, Message::AlreadyExistedIDMessage, signOut}},
        {Result::LOGIN_FAIL_INVALIDDATA, {Message::InvalidInputTitle, Message::InvalidInputMessage, signOut}},
        {Result::LOGIN_FAIL_LOGINSERVER, {Message::LoginErrorTitle, Message::LoginServerError, signOut}},
        {Result::LOGIN_FAIL_TOKEN, {Message::LoginErrorTitle, Message::LoginTokenError, signOut}},
        {Result::LOGIN_FAIL_SERVER, {Message::DizedErrorMessage, Message::DizedMessageInternalError, reset}},
        {Result::LOGIN_FAIL_BLOCK, {Message::DizedErrorMessage, Message::DizedMessageBlockedAction, reset}},
        {Result::LOGIN_FAIL_EMPTY, {Message::DizedErrorMessage, Message::DizedMessageNotExistDizedAccount, reset}},
        {Result::LOGIN_FAIL_APP, {Message::DizedErrorMessage, Message::DizedMessageNotExistApp, reset}},
    };
    const Refusal unknown{Message::CantFoundResCodeTitle, Message::CantFoundResCodeMessage, reset};
    const Refusal& refusal = refusals.contains(loginResCode) ? refusals.at(loginResCode) : unknown;
    GL::Inst().ShowAlertPopup(refusal.title, refusal.message, refusal.then);
}

void AccountManager::LoginFailCallBack()
{
    ForgetLogin();
    Finish(false);
}

void AccountManager::LoginErrorCallBackLogin()
{
    SignOut();
    LoginFailCallBack();
}

// The server accepts no new players. So the game starts again, and the player chooses another server.
void AccountManager::LoginNoNewIDCallBack()
{
    SignOut();
    ForgetLogin();
    for (const ConfigData::Int& server : {Config().ServerID, Config().SavedServerID, Config().LastServerID})
        server.Set(NO_SERVER);
    m_LoginCallBack = {};
    SceneMgr().Reload(GLEnum::SceneType::LogoScene);
}
