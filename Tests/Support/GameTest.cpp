#include "Tests/Support/GameTest.h"

#include "Project/Data/JStruct.h"
#include "Project/Global/GameStarter.h"
#include "Project/Global/Managers/Resource/BundleFiles.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Scenes/EmptyScene.h"

void GameTest::StartGame()
{
    GameStarter::Launch();
    Step();
}

void GameTest::StartInEmptyScene(GLEnum::SceneType type)
{
    StartGame();
    Gl().InitLang();
    SceneMgr().ReplaceScene(type, [] { return std::make_shared<EmptyScene>(); });
    SceneMgr().LaunchScene(type, 0, false);
    ASSERT_TRUE(StepUntilScene(type));
}

bool GameTest::StepUntilScene(GLEnum::SceneType type)
{
    const SceneManager& scenes = SceneMgr();
    return StepUntil(
        [&]
        {
            return scenes.CurrSceneType() == type && scenes.NextSceneType() == GLEnum::SceneType::None &&
                   !Gl().GameUIRootObj()->Find("FadablePanel")->IsActive();
        });
}

void GameTest::OpenArchives()
{
    JStruct::BundleInfoCodeData table;
    for (const BundleFiles::Description& bundle : BundleFiles::Describe())
        table.BundleDataList.push_back({bundle.type, bundle.version, 0, bundle.kilobytes});
    std::optional<bool> success;
    ResourceMgr().InitResourceInfo("", 0, table);
    ResourceMgr().LoadResource([&](const ResCompResult& result) { success = result.IsSuccess; }, {});
    ASSERT_TRUE(StepUntil([&] { return success.has_value(); }) && *success);
    SoundMgr().MakeGlobalSoundList();
}
