#include "Project/Scenes/VisualNovelScene/VisualNovelScene.h"

#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/VisualNovelScene/UI/VisualNovelUI.h"

using GLEnum::SceneType;

REGISTER_SCENE(VisualNovelScene);

void VisualNovelScene::LoadScene()
{
    m_ShowBGPattern = false;
    m_BGColor = Color::Rgb(0x000000);
    FadableScene::LoadScene();

    m_VisualNovelRootObj = GL::Inst().GameUIRootObj()->Load("Prefabs/VisualNovelScene/VisualNovelRoot");
    const Handler<> end = HANDLER(VisualNovelEnd);
    m_VisualNovelUI = m_VisualNovelRootObj->Add<VisualNovelUI>([&](VisualNovelUI& ui) { ui.m_OnEnd = end; });
}

void VisualNovelScene::PrepareLoadScene()
{
    FadableScene::PrepareLoadScene();
    if (const Ptr<VisualNovelData> story = Stories().CurrVisualNovelData())
        for (const std::string& sound : story->GetSoundList())
            SoundMgr().AddAudioClip(sound, false);
}

void VisualNovelScene::LateLoadScene()
{
    GL::Inst().HideLoadingPopup();
    const Ptr<VisualNovelData> story = Stories().CurrVisualNovelData();
    if (!story || story->IsExistSceneData())
        return LaunchScene();

    const auto play = [this]
    {
        PrepareLoadScene();
        LaunchScene();
    };
    const auto giveUp = [this]
    {
        DoFadeIn();
        VisualNovelEnd();
    };
    HttpNetMgr().VisualNovelSceneDataList(story->m_ID, Reply().Then({this, play}).Failed({this, giveUp}));
}

void VisualNovelScene::LaunchScene()
{
    m_VisualNovelUI->Begin();
    DoFadeIn();
}

void VisualNovelScene::DestroyScene()
{
    Destroy(m_VisualNovelRootObj);
    FadableScene::DestroyScene();
}

void VisualNovelScene::OnPause(bool paused)
{
    if (!paused && !GL::Inst().IsExternalProcessing())
        TimeMgr().SyncServerData(false);
}

bool VisualNovelScene::HandleBackKey()
{
    m_VisualNovelUI->HandleBackKey();
    return true;
}

// ---- Returning to the map

void VisualNovelScene::VisualNovelEnd()
{
    if (SceneMgr().NextSceneType() != SceneType::None)
        return;
    m_VisualNovelUI->Halt();
    Stories().ClearReplayData();
    HttpNetMgr().KingdomActionList(Reply().Then(HANDLER(ReadHolding)));
}

// Requests the holding again, since it may have received rewards during the story.
void VisualNovelScene::ReadHolding()
{
    HttpNetMgr().TerritoryInfo(Reply().Then(HANDLER(HandBack)));
}

void VisualNovelScene::HandBack()
{
    switch (const SceneType next = Stories().NextSceneType())
    {
    case SceneType::TerritoryScene:
    case SceneType::ShrineScene:
    case SceneType::ArmyBaseScene: return CheckKingdomType();
    case SceneType::KingdomScene: return HttpNetMgr().KingdomInfo(User().m_CurrKingdomID, Reply().Then(FadeTo(next)));
    default: return LaunchNextScene(next, false);
    }
}

void VisualNovelScene::CheckKingdomType()
{
    if (!User().IsBeginnerKingdom())
        return EnterHolding();
    HttpNetMgr().CheckTerrKingdomType(Reply().Then(HANDLER(EnterHolding)));
}

void VisualNovelScene::EnterHolding()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (!holding || !holding->IsArmyBase())
        return LaunchNextScene(SceneType::TerritoryScene, false);

    const auto goHome = [] { HoldingSwitch::GoToPrimary(); };
    HttpNetMgr().ArmyBaseAddrInfo(holding->m_WorldID, -1,
                                  Reply(&ArmyBaseAddrInfoCBData::ArmyBaseInfoResCode)
                                      .Then(FadeTo(SceneType::ArmyBaseScene))
                                      .Failed({this, goHome}));
}

Handler<> VisualNovelScene::FadeTo(SceneType type)
{
    return {this, [this, type] { LaunchNextScene(type, false); }};
}
