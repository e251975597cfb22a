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

// The title screen, and the way from there into the game. It follows the logos, and is entered again whenever the game
// must connect afresh. LoginScene.Chain.cpp has the steps of that way, in their order.
class LoginScene : public FadableScene
{
public:
    static constexpr std::string_view SCENE_RES_PATH = "Prefabs/LoginScene/";
    // Before heavy work, so that the bar is drawn first.
    static constexpr float ACTION_DELAY_DURATION = 0.25f;

    void OnBtnStartClick();
    void OnBtnServerChangeClick();

private:
    using Result = const Ptr<CommonCBData>&;
    using Step = void (LoginScene::*)();

    // ---- The screen (LoginScene.cpp)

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

    // ---- The chain (LoginScene.Chain.cpp)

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
    void CheckKingdomType();
    void LoadQuests();

    void CheckMainQuest();
    void CloseNotice();
    int StoryID() const;
    void LoadStoryLog();
    void EnterStory();
    void EnterArmyBase();

    void NTErrorCallBackServerChange();
    void NTErrorCallBackLogin() { ShowLoginUI(); }

    // ---- What the steps are made of

    // Once the scene is being left, its chain stands still: neither a late reply nor a closing popup moves it.
    bool IsLeaving() const;
    // The step as a handler.
    template <class... Args>
    Handler<Args...> Then(void (LoginScene::*step)(Args...));
    void Later(Step step);
    Routine RunLater(Step step);
    Routine RunAfterPopups(Step step);
    // False for a failure, which is shown. FAIL and these codes lead to `wayOut` in place of their usual action;
    // any other leads there too if its usual action leaves the game standing.
    bool Succeeded(Result cbData, Step wayOut, std::initializer_list<int> moreCodes = {});
    // The callback of a request for the player's data, which is reported by its name. A failure leads to the Start
    // button.
    Handler<Result> Loading(const char* type, Step next, bool isCounted = true);

    Ref<SceneObject> m_LoginPanelObj;
    Ref<SceneObject> m_StartIntroObj;
    Ref<LoginSceneLoginUI> m_LoginUI;
    Ref<LoginSceneProgressUI> m_ProgressUI;
    // Of the automatic sign-in, which runs beside the loading.
    Ref<LoginSceneProgressUI> m_SubProgressUI;

    // The current phase of the main bar: its message, its steps, and how many of them are done.
    std::string m_ProgressUIMsg;
    int m_NTCallCount = 0;
    int m_NTCBSuccessCount = 0;

    Ptr<LoadServerConfigCBData> m_ServerConfigData;
    // Since the last configuration that arrived; and in all, with those whose language file did not.
    int m_ServerErrorCount = 0;
    int m_RetryCount = 0;
    // While the player is asked whether to update.
    Ptr<CreateSessionCBData> m_SessionData;
    int m_LoadedCodeDataVersion = 0;
    // In megabytes.
    float m_DownloadBundleSize = 0;
    bool m_IsNoticePopup = false;
    // The first scene waits for the notice to close.
    bool m_IsStartWait = false;
    // Its story is the first scene.
    Ptr<UserQuestData> m_MainQuestData;
    // That wait ends only with the scene.
    bool m_IsServerWait = false;
    // The game login waits for both.
    bool m_CheckLogin = false;
    bool m_CheckAutoLogin = false;
};
