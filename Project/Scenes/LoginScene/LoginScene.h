#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Scenes/FadableScene.h"

class LoginSceneLoginUI;
class LoginSceneProgressUI;
struct CreateSessionCBData;
struct LoadServerConfigCBData;
struct ResCompResult;
struct UserQuestData;

// The title screen, with all steps of signing in. LoginScene.Chain.cpp has these steps in their order. The scene opens
// after the logos, and again whenever the game must reconnect.
class LoginScene : public FadableScene
{
public:
    static constexpr std::string_view SCENE_RES_PATH = "Prefabs/LoginScene/";
    // In seconds: the pause before heavy work, so that the progress bar is drawn first.
    static constexpr float ACTION_DELAY_DURATION = 0.25f;

    void OnBtnStartClick();
    void OnBtnServerChangeClick();

private:
    using Result = const Ptr<CommonCBData>&;
    using Step = void (LoginScene::*)();

    // ---- Loading, progress bars and banner (LoginScene.cpp)

    void LoadScene() override;
    void LateLoadScene() override;
    void DestroyScene() override;
    bool ShowServerWait(Result cbData) override;

    void SetPictures();
    void ShowProgressUI(Message messageType, int callCount);
    void IncreaseProgressValue();
    void SetProgressUIMessage(int64_t downloadedBytes);
    void ShowSubProgressUI(int step, int total, std::string msg);
    void ShowLoginUI();
    void PopupChangeCallBack(bool isPopup);
    void ShowBannerUnlessNotice() const;

    // ---- The steps of signing in (LoginScene.Chain.cpp)

    void InitManagers();

    void LoadServerConfig();
    void LoadServerConfigCallBack(Result cbData);
    void LoadLocalLanguageCallBack(bool isLoaded);
    Routine RetryServerConfig(std::string title, std::string message);

    void ShowServerList();
    void ServerListPopupEndingCallBack(Ptr<ServerConfig::ServerData> serverData);

    void CreateSessionCallBack(Result cbData);
    void NewVersionCallBack(bool update);
    void EnterServer();

    void StartLoadCodeData();
    void CodeDataHashListCallBack(Result cbData);
    void UpdateLoadCodeData();
    void LoadNextCodeData();
    void AllCodeDataCallBack(Result cbData);

    void UpdateLoadBundleData();
    void DownloadResourceConfirmCallBack(bool ok);
    void LoadResourceProgressCallBack(float progress);
    void LoadResourceCompletionCallBack(const ResCompResult& result);

    void CheckProvision();
    void ShowProvision(Step next);

    void CheckLogin();
    void AutoLoginCallBack();
    void UpdateCheckLogin();
    void LoginProcess(bool autoLogin);
    void StartLoginProcess();

    void LoadGameData(int steps);
    void ServerTimeCallBack(Result cbData);
    void LoadUserInfo();
    void UserInfoCallBack(Result cbData);
    void LoadTerritoryList();
    void LoadGuild();
    void LoadGuildBuildings();
    void CheckCurrTerritoryInfo();
    void ReadHolding();
    void CheckKingdomType();
    void LoadQuests();

    void CheckMainQuest();
    void CloseNotice();
    int StoryID() const;
    void LoadStoryLog();
    void EnterStory();
    void EnterArmyBase();
    void LeaveArmyBase();

    void NTErrorCallBackServerChange();
    void NTErrorCallBackLogin() { ShowLoginUI(); }

    // ---- Functions that the steps share

    // True once the game has begun to leave this scene. Then no further step runs, even if a reply arrives or a popup
    // closes.
    bool IsLeaving() const;
    // The step as a handler, which does nothing once the scene is being left.
    template <class... Args>
    Handler<Args...> Then(void (LoginScene::*step)(Args...));
    void Later(Step step);
    Routine RunLater(Step step);
    Routine RunAfterPopups(Step step);
    // Returns whether the request has succeeded. If not, shows the error and then calls `wayOut`. Some errors restart
    // or close the game instead, unless they are listed in `moreCodes`.
    bool Succeeded(Result cbData, Step wayOut, std::initializer_list<int> moreCodes = {});
    // Returns the callback for a request. If the request succeeds, the callback runs the step `next`. If not, it leads
    // back to the Start button. `type` is the request's name in the analytics.
    Handler<Result> Loading(const char* type, Step next, bool isCounted = true);

    // ---- Member variables

    Ref<SceneObject> m_LoginPanelObj;
    Ref<SceneObject> m_StartIntroObj;
    Ref<LoginSceneLoginUI> m_LoginUI;
    Ref<LoginSceneProgressUI> m_ProgressUI;
    // The progress bar of the automatic sign-in.
    Ref<LoginSceneProgressUI> m_SubProgressUI;

    // The current phase of the main bar: its message, its steps, and how many of them are done.
    std::string m_ProgressUIMsg;
    int m_NTCallCount = 0;
    int m_NTCBSuccessCount = 0;

    Ptr<LoadServerConfigCBData> m_ServerConfigData;
    // Both numbers count the failures to load the configuration or a language file. When a configuration arrives,
    // `m_ServerErrorCount` returns to 0, but `m_RetryCount` doesn't.
    int m_ServerErrorCount = 0;
    int m_RetryCount = 0;
    // The server's answer that a newer version of the game exists, or null.
    Ptr<CreateSessionCBData> m_SessionData;
    int m_LoadedCodeDataVersion = 0;
    // In megabytes.
    float m_DownloadBundleSize = 0;
    bool m_IsNoticePopup = false;
    // Whether the first scene waits for the notice to close.
    bool m_IsStartWait = false;
    // The quest whose story is the first scene, or null.
    Ptr<UserQuestData> m_MainQuestData;
    // Whether the popup that waits for the server is open. Only leaving the scene closes it.
    bool m_IsServerWait = false;
    // Whether the code tables and archives are loaded, and the terms, if they were shown, are accepted.
    bool m_CheckLogin = false;
    // Whether the automatic sign-in to the player's account is over.
    bool m_CheckAutoLogin = false;
};
