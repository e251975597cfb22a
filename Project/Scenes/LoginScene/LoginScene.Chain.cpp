// The steps of signing in, from top to bottom. Each step calls the next, or hands it on as a callback: Then(step).

#include "Project/Scenes/LoginScene/LoginScene.h"

#include "Engine/Device/Analytics.h"
#include "Engine/Interface/Label.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Quest/QuestMissionData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Network/Http/Protocol/CodeData.h"
#include "Project/Network/Http/Protocol/Session.h"
#include "Project/Popup/Account/AccountPopup/AccountPopup.h"
#include "Project/Popup/Account/NotifyPopup/NotifyPopup.h"
#include "Project/Popup/Account/ProvisionPopup/ProvisionPopup.h"
#include "Project/Popup/Account/ServerListPopup/ServerListPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/LoginScene/UI/LoginSceneProgressUI.h"

using ServerData = ServerConfig::ServerData;

namespace
{
// In seconds: the pause after each failed request for the configuration. The last one repeats.
constexpr float RETRY_PAUSES[] = {1, 2, 4, 8, 10};
constexpr int SILENT_RETRIES = 2;

// The requests for the code tables. Keep their order, since a table may refer to records of earlier tables.
constexpr void (HttpNetworkManager::*CODE_DATA_ACTIONS[])(NetCallBack, bool) = {
    &HttpNetworkManager::FormatCodeData,     &HttpNetworkManager::BuildingCodeData,
    &HttpNetworkManager::HeroUnitCodeData,   &HttpNetworkManager::ArmUnitCodeData,
    &HttpNetworkManager::TechCodeData,       &HttpNetworkManager::VisualNovelCodeData,
    &HttpNetworkManager::QuestCodeData,      &HttpNetworkManager::ShopItemCodeData,
    &HttpNetworkManager::BundleInfoCodeData, &HttpNetworkManager::ManageInfoCodeData,
    &HttpNetworkManager::VIPInfoCodeData,    &HttpNetworkManager::GuildCodeData,
    &HttpNetworkManager::EventCodeData,
};
constexpr int CODE_DATA_COUNT = std::size(CODE_DATA_ACTIONS);
// How many steps the progress bar has while the player's data is loaded after an automatic sign-in.
constexpr int GAME_DATA_STEPS = 9;

// These values are kept when the login scene is loaded again.
struct LoginPasses
{
    // Whether to show the server list although a server is stored.
    bool m_IsServerChange = false;
    // By user ID: how often in a row the sign-in has begun to read a holding that it then couldn't open.
    std::map<int64_t, int> m_HoldingFailures;
};

int& HoldingFailures()
{
    return App().Single<LoginPasses>().m_HoldingFailures[User().m_UserID];
}

void ReportStep(const char* type, int data = -1)
{
    App().Single<Analytics>().LogEvent("dataload", {{"type", type}, {"data", data}});
}

// Stores the chosen server. If the player has changed the server, also forgets the saved sign-in, unless the player is
// signed in at the moment and the new server supports the same login type.
void RememberServer(const ServerData& server)
{
    ConfigData& config = Config();
    // If none of these three is the chosen server, the player has changed the server. Don't check only `ServerID`: the
    // button that changes the server clears it.
    const std::array own{config.LastServerID(), config.ServerID(), config.LastLoginServer()};
    if (std::ranges::count(own, server.ServerID) == 0)
    {
        if (!AccountMgr().IsLogin() || !server.IsSupportLoginType(config.LoginType()))
            AccountManager::ForgetLogin();
        config.LoginServer.Set(ConfigData::SERVER_ID_NONE);
    }
    config.ServerID.Set(server.ServerID);
    config.LastLoginServer.Set(server.ServerID);
}

void PointGatewayAt(const ServerData& server)
{
    HttpNetworkManager& gateway = HttpNetMgr();
    gateway.SetServerID(server.ServerID);
    gateway.SetServerName(server.ServerName());
    gateway.SetServerUrl(server.ServerUrl);
    gateway.SetBundleUrl(server.BundleUrl());
    gateway.SetChatServerUrl(server.ChatServerUrl);
    gateway.SetVideoUrl(server.VideoUrl());
    gateway.SetBundleMaxSize(server.BundleMaxSize);
    gateway.SetCodeDataRequestTimeout(server.CodeDataRequestTimeout);
    gateway.SetRequestTimeout(server.RequestTimeout);
}
} // namespace

template <class... Args>
Handler<Args...> LoginScene::Then(void (LoginScene::*step)(Args...))
{
    return {this, [this, step](Args... args)
            {
                if (!IsLeaving())
                    (this->*step)(args...);
            }};
}

// ---- Step 1: creating the managers

void LoginScene::InitManagers()
{
    IncreaseProgressValue();
    GL::Inst().InitManagers();
    ChattingMgr().SetIsLoggedInToChatServer(false);
    IncreaseProgressValue();
    ShowProgressUI(Message::LoadingServerInfoMessage, 2);
    LoadServerConfig();
}

// ---- Step 2: loading the configuration and the texts

void LoginScene::LoadServerConfig()
{
    ReportStep("LoadServerConfig");
    HttpNetMgr().LoadServerConfig(ServerConfigUrl(m_ServerErrorCount % 2 == 1),
                                  Then(&LoginScene::LoadServerConfigCallBack));
}

void LoginScene::LoadServerConfigCallBack(Result cbData)
{
    if (cbData->ResCode != CommonCBData::SUCCESS)
    {
        StartRoutine(this, RetryServerConfig(DisplayText(Message::NTMSG_ErrorTitle), cbData->ResMessage));
        return;
    }
    IncreaseProgressValue();
    m_ServerErrorCount = 0;
    m_ServerConfigData = cbData.As<LoadServerConfigCBData>();
    ReportStep("LoadServerString");
    LocalStringMgr().LoadServerString(m_ServerConfigData->SupportLangData,
                                      Then(&LoginScene::LoadLocalLanguageCallBack));
}

void LoginScene::LoadLocalLanguageCallBack(bool isLoaded)
{
    if (!isLoaded)
    {
        StartRoutine(this, RetryServerConfig(DisplayText(Message::CantLoadLanguageTitle),
                                             DisplayText(Message::CantLoadLanguageMessage)));
        return;
    }
    IncreaseProgressValue();
    const bool isServerChange = std::exchange(App().Single<LoginPasses>().m_IsServerChange, false);
    ServerListPopupEndingCallBack(isServerChange ? nullptr : ServerCfg().GetServerData(Config().ServerID()));
}

// Loads the configuration again after a pause. The player sees a message only from the third failure on, when both
// hosts have been tried.
Routine LoginScene::RetryServerConfig(std::string title, std::string message)
{
    const float pause = RETRY_PAUSES[std::min<size_t>(m_RetryCount, std::size(RETRY_PAUSES) - 1)];
    ++m_ServerErrorCount;
    if (++m_RetryCount > SILENT_RETRIES)
        GL::Inst().ShowAlertPopup(title, message);
    co_await Seconds(pause);
    StartRoutine(this, RunAfterPopups(&LoginScene::LoadServerConfig));
}

// ---- Step 3: choosing the server

void LoginScene::ShowServerList()
{
    const Ref<ServerListPopup> list = PopupMgr().ShowPopup<ServerListPopup>();
    list->ServerConfigData = m_ServerConfigData;
    list->ServerListEndingCallBack = Then(&LoginScene::ServerListPopupEndingCallBack);
}

void LoginScene::ServerListPopupEndingCallBack(Ptr<ServerData> serverData)
{
    if (!serverData)
        return ShowServerList();
    ReportStep("ServerID", serverData->ServerID);
    RememberServer(*serverData);
    if (!serverData->IsOpen())
    {
        const auto refusal = MakePtr<CommonCBData>();
        refusal->ResCode = CommonCBData::FAIL;
        refusal->ResMessage = serverData->NoticeMessage();
        return GL::Inst().ShowNTErrorAlertPopup(refusal, {}, Then(&LoginScene::NTErrorCallBackServerChange));
    }

    PointGatewayAt(*serverData);
    m_LoginPanelObj->Find<Label>("Anchor_BL/VersionUI/LabelOffset/VersionLabel")->SetText(Build::ClientVersionForUI());
    ShowBannerUnlessNotice();
    ShowProgressUI(Message::ConnectServerMessage, 1);
    ReportStep("CreateSession", int(Config().LanguageCode()));
    HttpNetMgr().CreateSession(Config().LanguageCode(), Then(&LoginScene::CreateSessionCallBack));
}

// ---- Step 4: creating the session, offering a newer version, and showing the notice

void LoginScene::CreateSessionCallBack(Result cbData)
{
    IncreaseProgressValue();
    if (!Succeeded(cbData, &LoginScene::NTErrorCallBackServerChange, {CommonCBData::SESSION_TIMEOUT}))
        return;
    const Ptr<CreateSessionCBData> session = cbData.As<CreateSessionCBData>();
    GL::Inst().SetNoticeID(session->LastNoticeID);
    if (GLConst::CompareVersions(Build::ClientVersion(), session->LastClientVersion) >= 0 ||
        !Config().IsNewVerCheck(session->LastClientVersion))
        return EnterServer();
    m_SessionData = session;
    GL::Inst().ShowConfirmPopup(Message::NewVersionCheckTitle, Message::NewVersionCheckMessage,
                                Then(&LoginScene::NewVersionCallBack));
}

void LoginScene::NewVersionCallBack(bool update)
{
    if (update)
    {
        GL::Inst().SetMarketURL(m_SessionData->MarketURL);
        return GL::Inst().DefaultCLVersionErrorCallBack();
    }
    Config().SetNewVerCheck(m_SessionData->LastClientVersion);
    EnterServer();
}

// The sign-in goes on while the server's notice is open. Code tables that are already loaded from this server aren't
// loaded again, unless they have lost their version: then they are out of date.
void LoginScene::EnterServer()
{
    if (Config().IsDisplayNotice(GL::Inst().NoticeID()))
    {
        m_IsNoticePopup = true;
        PopupMgr().ShowPopup<NotifyPopup>()->m_CloseCallBack = Then(&LoginScene::CloseNotice);
        GoogleADMgr().HideBottomBanner();
    }
    if (Config().LastServerID() != Config().ServerID() ||
        Config().CodeDataVersion() == ConfigData::CODEDATA_VERSION_NONE)
        return StartLoadCodeData();
    m_CheckAutoLogin = true;
    CheckProvision();
}

// ---- Step 5: starting the automatic sign-in and loading the code tables
// Code tables hold game content, such as buildings.

void LoginScene::StartLoadCodeData()
{
    // Forget the last server until everything is loaded. If the loading is interrupted, the next sign-in loads
    // everything again.
    Config().LastServerID.Set(ConfigData::SERVER_ID_NONE);
    ReportStep("CodeDataHashList");
    HttpNetMgr().CodeDataHashList(Then(&LoginScene::CodeDataHashListCallBack));
}

void LoginScene::CodeDataHashListCallBack(Result cbData)
{
    if (!Succeeded(cbData, &LoginScene::NTErrorCallBackServerChange))
        return;
    // The tables have no version until all of them are loaded.
    Config().CodeDataVersion.Set(ConfigData::CODEDATA_VERSION_NONE);
    m_LoadedCodeDataVersion = cbData.As<CodeDataHashListCBData>()->CodeDataVersion;
    for (const auto preload : CODE_DATA_ACTIONS)
        (HttpNetMgr().*preload)({}, true);
    Later(&LoginScene::UpdateLoadCodeData);
}

void LoginScene::UpdateLoadCodeData()
{
    AccountMgr().AutoLogin(Then(&LoginScene::AutoLoginCallBack), Then(&LoginScene::ShowSubProgressUI));
    ShowProgressUI(Message::LoadingCodeDataMessage, CODE_DATA_COUNT);
    LoadNextCodeData();
}

void LoginScene::LoadNextCodeData()
{
    (HttpNetMgr().*CODE_DATA_ACTIONS[m_NTCBSuccessCount])(Then(&LoginScene::AllCodeDataCallBack), false);
}

void LoginScene::AllCodeDataCallBack(Result cbData)
{
    if (!Succeeded(cbData, &LoginScene::NTErrorCallBackServerChange, {CommonCBData::UNDEFINED_PROTOCOL}))
        return;
    IncreaseProgressValue();
    if (m_NTCBSuccessCount < CODE_DATA_COUNT)
        return LoadNextCodeData();
    Config().CodeDataVersion.Set(m_LoadedCodeDataVersion);
    Later(&LoginScene::UpdateLoadBundleData);
}

// ---- Step 6: loading the asset archives

void LoginScene::UpdateLoadBundleData()
{
    ShowProgressUI(Message::LoadingBundleDataMessage, 0);
    m_DownloadBundleSize = ResourceMgr().GetDownloadSize() / 1024;
    if (m_DownloadBundleSize <= 0)
        return DownloadResourceConfirmCallBack(true);
    GL::Inst().ShowConfirmPopup(Message::DownloadBundleDataTitle,
                                Words(Message::DownloadBundleDataMessage, m_DownloadBundleSize),
                                Then(&LoginScene::DownloadResourceConfirmCallBack));
}

void LoginScene::DownloadResourceConfirmCallBack(bool ok)
{
    if (!ok)
        return NTErrorCallBackServerChange();
    ResourceMgr().LoadResource(Then(&LoginScene::LoadResourceCompletionCallBack),
                               Then(&LoginScene::LoadResourceProgressCallBack));
}

void LoginScene::LoadResourceProgressCallBack(float progress)
{
    m_ProgressUI->SetProgressValue(progress);
    if (m_DownloadBundleSize > 0)
        m_ProgressUI->SetMessage(Words(Message::DownloadingBundleDataMessage, m_ProgressUI->ProgressValue() * 100));
}

void LoginScene::LoadResourceCompletionCallBack(const ResCompResult& result)
{
    if (!result.IsSuccess)
        return GL::Inst().ShowAlertPopup(
            Message::NTMSG_ErrorTitle,
            Words(Message::NTMSG_ErrorBundleDataVersionWithPoint, result.Error.empty() ? "Unknown" : result.Error),
            Then(&LoginScene::NTErrorCallBackServerChange));
    Config().LastServerID.Set(Config().ServerID());
    SoundMgr().MakeGlobalSoundList();
    CheckProvision();
}

// ---- Step 7: accepting the terms of use
// The Dized edition shows them before its Start button instead.

void LoginScene::CheckProvision()
{
    if (!Build::IsDized() && Config().ShowProvision(Tuning().m_PolicyVersion))
        ShowProvision(&LoginScene::CheckLogin);
    else
        CheckLogin();
}

void LoginScene::ShowProvision(Step next)
{
    GoogleADMgr().HideBottomBanner();
    PopupMgr().ShowPopup<ProvisionPopup>()->SetDestroyCallBack(Then(next));
}

// ---- Step 8: signing in to the game server, or showing the Start button
// This step begins when both the loading and the automatic sign-in are over.

void LoginScene::CheckLogin()
{
    ShowBannerUnlessNotice();
    m_CheckLogin = true;
    if (m_CheckAutoLogin)
        Later(&LoginScene::UpdateCheckLogin);
}

void LoginScene::AutoLoginCallBack()
{
    m_CheckAutoLogin = true;
    if (m_CheckLogin)
        Later(&LoginScene::UpdateCheckLogin);
}

void LoginScene::UpdateCheckLogin()
{
    m_SubProgressUI->Node().SetActive(false);
    ReportStep("ServerLogin");
    AccountMgr().ServerLogin(Then(&LoginScene::LoginProcess));
}

void LoginScene::LoginProcess(bool autoLogin)
{
    if (autoLogin)
        LoadGameData(GAME_DATA_STEPS);
    else if (Build::IsDized())
        ShowProvision(&LoginScene::ShowLoginUI);
    else
        ShowLoginUI();
}

void LoginScene::OnBtnStartClick()
{
    const Ref<AccountPopup> accounts = PopupMgr().ShowPopup<AccountPopup>();
    accounts->m_AccountType = AccountPopup::AccountType::Login;
    accounts->m_EndProcessCallBack = Then(&LoginScene::StartLoginProcess);
}

void LoginScene::StartLoginProcess()
{
    LoadGameData(GAME_DATA_STEPS - 1);
}

// ---- Step 9: loading the player's data

void LoginScene::LoadGameData(int steps)
{
    ShowProgressUI(Message::LoadingGameDataMessage, steps);
    ReportStep("ServerTime");
    HttpNetMgr().ServerTime(Then(&LoginScene::ServerTimeCallBack), true);
}

void LoginScene::ServerTimeCallBack(Result cbData)
{
    GL::Inst().InitAfterManagers();
    if (!Succeeded(cbData, &LoginScene::NTErrorCallBackLogin))
        return;
    IncreaseProgressValue();
    TimeMgr().SetServerTime(cbData.As<ServerTimeCBData>()->CurrServerTime);
    ChattingMgr().SetIsLoggedInToChatServer(true);
    HttpNetMgr().ChatConfigData(Loading("ChatConfigData", &LoginScene::LoadUserInfo));
}

void LoginScene::LoadUserInfo()
{
    ReportStep("UserInfo");
    HttpNetMgr().UserInfo(Then(&LoginScene::UserInfoCallBack));
}

void LoginScene::UserInfoCallBack(Result cbData)
{
    // A banned player may still have a lord on another server.
    const bool isBanned = cbData->ResCode == CommonCBData::BANNED_USER;
    if (!Succeeded(cbData, isBanned ? &LoginScene::NTErrorCallBackServerChange : &LoginScene::NTErrorCallBackLogin,
                   {CommonCBData::BANNED_USER}))
        return;
    App().Single<Analytics>().SetUserID(std::to_string(User().m_UserID));
    IncreaseProgressValue();
    HttpNetMgr().KingdomActionList(Loading("KingdomActionList", &LoginScene::LoadTerritoryList));
}

void LoginScene::LoadTerritoryList()
{
    HttpNetMgr().TerritoryList(Loading("TerritoryList", &LoginScene::LoadGuild));
}

void LoginScene::LoadGuild()
{
    HttpNetMgr().MyGuildInfo(Loading("MyGuildInfo", &LoginScene::LoadGuildBuildings));
}

void LoginScene::LoadGuildBuildings()
{
    if (Guilds().HasJoinedGuild())
        return HttpNetMgr().GuildBuildingList(Loading("GuildBuildingList", &LoginScene::CheckCurrTerritoryInfo));
    IncreaseProgressValue();
    CheckCurrTerritoryInfo();
}

// If the server can't describe the holding where the player has left the game, the player could never enter. So after
// two failures, the next try begins in the main town, and each further one in another town. Each try counts as a
// failure until the holding can be opened, since some errors restart the sign-in.
void LoginScene::CheckCurrTerritoryInfo()
{
    const int failures = HoldingFailures()++;
    auto towns = User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory);
    if (failures < 2 || towns.empty())
        return ReadHolding();
    std::ranges::stable_partition(towns, [](const auto& town) { return town->IsPrimaryTerritory(); });
    HttpNetMgr().SetCurrentTerritory(towns[(failures - 2) % towns.size()]->m_TerritoryID,
                                     Loading("SetCurrentTerritory", &LoginScene::ReadHolding, false));
}

void LoginScene::ReadHolding()
{
    HttpNetMgr().TerritoryInfo(Loading("TerritoryInfo", &LoginScene::CheckKingdomType));
}

// Asks the server whether the player is still in the beginners' kingdom.
void LoginScene::CheckKingdomType()
{
    // An army base can only be opened if its map can be read too (`CheckMainQuest`).
    if (const Ptr<TerritoryData> holding = CurrTerritory(); !holding || !holding->IsArmyBase())
        HoldingFailures() = 0;
    if (!User().IsBeginnerKingdom())
        return LoadQuests();
    HttpNetMgr().CheckTerrKingdomType(Loading("CheckTerrKingdomType", &LoginScene::LoadQuests, false));
}

void LoginScene::LoadQuests()
{
    HttpNetMgr().QuestList(Loading("QuestList", &LoginScene::CheckMainQuest));
}

// ---- Step 10: opening the first scene

void LoginScene::CheckMainQuest()
{
    m_IsStartWait = m_IsNoticePopup;
    if (m_IsStartWait)
        return;
    m_MainQuestData = User().GetMainQuestData();
    if (m_MainQuestData && m_MainQuestData->MissionData())
    {
        IncreaseProgressValue();
        return HttpNetMgr().VisualNovelSceneDataList(StoryID(),
                                                     Loading("VisualNovelSceneDataList", &LoginScene::LoadStoryLog));
    }
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (!holding || !holding->IsArmyBase())
        return LaunchNextScene(GLEnum::SceneType::TerritoryScene, false);
    HttpNetMgr().ArmyBaseAddrInfo(holding->m_WorldID, -1,
                                  Reply(&ArmyBaseAddrInfoCBData::ArmyBaseInfoResCode)
                                      .Then(Then(&LoginScene::EnterArmyBase))
                                      .Otherwise(Then(&LoginScene::LeaveArmyBase))
                                      .Failed(Then(&LoginScene::NTErrorCallBackLogin)));
}

void LoginScene::CloseNotice()
{
    m_IsNoticePopup = false;
    if (m_IsStartWait)
        CheckMainQuest();
}

int LoginScene::StoryID() const
{
    return m_MainQuestData->MissionData()->m_VisualNovelID;
}

void LoginScene::LoadStoryLog()
{
    HttpNetMgr().VisualNovelLogList(StoryID(), Loading("VisualNovelLogList", &LoginScene::EnterStory, false));
}

void LoginScene::EnterStory()
{
    HoldingFailures() = 0;
    Stories().SetCurrVisualNovel(StoryID(), m_MainQuestData, GLEnum::SceneType::TerritoryScene);
    LaunchNextScene(GLEnum::SceneType::VisualNovelScene, false);
}

void LoginScene::EnterArmyBase()
{
    HoldingFailures() = 0;
    LaunchNextScene(GLEnum::SceneType::ArmyBaseScene, false);
}

// The server refuses to describe the army base where the player has left the game. So the sign-in goes on in the
// primary holding.
void LoginScene::LeaveArmyBase()
{
    const auto goHome = [this]
    {
        HttpNetMgr().SetCurrentTerritory(User().m_PrimaryTerritoryID,
                                         Loading("SetCurrentTerritory", &LoginScene::CheckCurrTerritoryInfo, false));
    };
    GL::Inst().ShowNoResCodeAlertPopup({this, goHome});
}

// ---- Returning to the server list

void LoginScene::OnBtnServerChangeClick()
{
    Config().ServerID.Set(ConfigData::SERVER_ID_NONE);
    LaunchNextScene(GLEnum::SceneType::LoginScene, true);
}

void LoginScene::NTErrorCallBackServerChange()
{
    App().Single<LoginPasses>().m_IsServerChange = true;
    LaunchNextScene(GLEnum::SceneType::LoginScene, true);
}

// ---- Functions that the steps share

bool LoginScene::IsLeaving() const
{
    return !IsAlive() || SceneMgr().NextSceneType() != GLEnum::SceneType::None || App().HasQuit();
}

void LoginScene::Later(Step step)
{
    StartRoutine(this, RunLater(step));
}

Routine LoginScene::RunLater(Step step)
{
    co_await Seconds(ACTION_DELAY_DURATION);
    Then(step)();
}

Routine LoginScene::RunAfterPopups(Step step)
{
    // Wait first, since `HasPopup` doesn't notice a new popup before the next frame.
    co_await Seconds(ACTION_DELAY_DURATION);
    co_await Until([] { return !PopupMgr().HasPopup(); });
    Then(step)();
}

bool LoginScene::Succeeded(Result cbData, Step wayOut, std::initializer_list<int> moreCodes)
{
    if (cbData->ResCode == CommonCBData::SUCCESS)
        return true;
    GL::CallBackDict actions;
    for (const int code : moreCodes)
        actions[code] = Then(wayOut);
    GL::Inst().ShowNTErrorAlertPopup(cbData, actions, Then(wayOut));
    return false;
}

NetCallBack LoginScene::Loading(const char* type, Step next, bool isCounted)
{
    ReportStep(type);
    return {this, [=, this](Result cbData)
            {
                if (IsLeaving() || !Succeeded(cbData, &LoginScene::NTErrorCallBackLogin))
                    return;
                if (isCounted)
                    IncreaseProgressValue();
                (this->*next)();
            }};
}
