#include "Programs/Support/QuickStart.h"

#include "Engine/Core/Random.h"
#include "LocalServer/Server.h"
#include "Programs/Support/Player.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/GameStarter.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"

using GLEnum::SceneType;

void QuickStart(LocalServer::Server& server)
{
    // In seconds: enough for a busy machine and a build with sanitizers.
    constexpr float PATIENCE = 90;
    server.Change([](LocalServer::Conditions& conditions) { conditions.hasNotice = conditions.hasArchives = false; });
    ConfigData& config = Config();
    config.ServerID.Set(1);
    if (config.LoginType() == GLEnum::LoginType::None)
        config.SetLoginType(GLEnum::LoginType::GuestID);

    GameStarter::Launch();
    App().Step();
    App().StepUntil([] { return bool(SceneMgr().CurrScene()); }, PATIENCE);
    SceneMgr().LaunchScene(SceneType::LoginScene, 0, false);
    if (App().StepUntil([] { return bool(DM::Inst().ManageData()); }, PATIENCE))
        config.SetPolicyVersion(Tuning().m_PolicyVersion);
    if (!App().StepUntil([] { return SettledScene() > SceneType::LoginScene; }, PATIENCE))
        throw Player::Failure("signing in stopped at\n" + Player().Tree());
    App().Single<Random>().SetSeed(1);
}

bool HasLoadingCover()
{
    return PopupMgr().IsExistPopup("LoadingPopup") || PopupMgr().IsExistPopup("QLoadingPopup");
}

SceneType SettledScene()
{
    const Ref<SceneObject> cover = GL::Inst().GameUIRootObj()->Find("FadablePanel");
    const bool isSettled = SceneMgr().NextSceneType() == SceneType::None && cover && !cover->IsActive();
    return isSettled ? SceneMgr().CurrSceneType() : SceneType::None;
}
