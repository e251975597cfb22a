#include "Project/Scenes/BattleScene/ReplayScene.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Army/FormationData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Battles/BattleLogPopup/BattleLogPopup.h"
#include "Project/Popup/Battles/BattleViews.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Mail/ReportLook.h"
#include "Project/Popup/Screen.h"

using GLEnum::BattleSceneSound;
using GLEnum::SceneType;
using GLEnum::SoundPlayType;

namespace
{
constexpr int64_t MAX_TOTAL_ARMCOUNT = 999'999'999;
constexpr float RESULT_FADE = 0.5f;

void ShowFormation(View view, const BattleLogInfoData& log, int side)
{
    const GLEnum::HeroFormation formation = log.FormationOf(side);
    const bool isBroken = formation == GLEnum::HeroFormation::None;
    view.SetSprite("FormationSprite", SNConst::GetFormationExceptionType(isBroken));
    if (isBroken)
        view.SetText("FormationLabel", Caption::FormationDestroy);
    else if (log.IsSiege() && log.IsExceptionFormation())
        view.SetText("FormationLabel", side == 1 ? Caption::FormationAtk : Caption::FormationDef);
    else if (log.IsSiege())
        view.SetText("FormationLabel", side == 1 ? Caption::FormationAtkSiege : Caption::FormationDefSiege);
    else if (const Ptr<FormationData> record = DM::Inst().GetFormationData(formation))
    {
        view.SetSprite("FormationSprite", record->m_ProfileSpriteName);
        view.SetText("FormationLabel", record->Title());
    }
}
} // namespace

// ---- Loading a replay

void ReplayScene::LoadScene()
{
    FadableScene::LoadScene();
    m_Log = DM::Inst().BattleLogInfoData();
    if (!m_Log)
        return;
    m_Log->CheckResetBattleData();
    m_Root = GL::Inst().GameUIRootObj()->Load(m_RootTemplate);

    const View view = m_Root;
    view.On(ButtonTrigger::OnClick, "StartBtn", HANDLER(OnStartClick));
    view.OnTap("PauseBtn", {this, [this] { SetPaused(App().Time().Scale() != 0); }});
    view.OnTap("LogBtn", HANDLER(OnLogClick));
    view.OnTap("CloseBtn", HANDLER(Leave));
    ShowWeatherAndTerrain(view, *m_Log);
    for (const int side : BATTLE_SIDES)
        ShowSide(side);
    SoundMgr().PlaySceneSound(SoundPlayType::Loop, BattleSceneSound::BGM_VisualNovel_02);
    SetUp();
}

void ReplayScene::LateLoadScene()
{
    GL::Inst().HideLoadingPopup();
    DoFadeIn();
}

void ReplayScene::ShowSide(int side) const
{
    const View user = View(m_Root).At(OfSide(side, "User"));
    user.SetText("NameLabel", CommanderName(m_Log->Side(side)));
    ShowFormation(user, *m_Log, side);
    View(m_Root).Get<CommonUserSymbolUI>(OfSide(side, "Symbol"))->SetData(m_Log->Side(side));
}

void ReplayScene::ShowTotal(View root, int side, int64_t count, float share)
{
    const View bar = root.At(OfSide(side, "Total"));
    bar.Get<Slider>()->SetValueQuietly(share);
    bar.SetText("Label", StringUtil::GetCountString(MAX_TOTAL_ARMCOUNT, count));
}

// ---- Starting, pausing and ending a replay

void ReplayScene::OfferStart(const DisplayText& caption)
{
    const View view = m_Root;
    view.Show("ResultUI", false);
    view.Show("StartBtn", !caption.empty());
    view.SetText("StartBtn", caption);
}

void ReplayScene::BeginRun()
{
    m_Log->m_IsReqReset = true;
    OfferStart();
    View(m_Root).Show("RunningUI", true);
    SetPaused(false);
    SoundMgr().StopSceneSound(BattleSceneSound::BGM_VisualNovel_02);
    SoundMgr().PlaySceneSound(SoundPlayType::Loop, BattleSceneSound::BGM_Battle_Replay);
}

void ReplayScene::EndRun()
{
    using enum GLEnum::BattleResultType;
    const View view = m_Root;
    const GLEnum::BattleResultType result = m_Log->m_BattleResult;
    const ReportLook* report = ReportLook::Of(result);
    view.Show("RunningUI", false);
    view.SetText("ResultLabel", report ? report->heading : DisplayText());
    view.Get<Picture>("ResultTexture")
        ->SetTexture(GL::LoadMessageImageTexture(report ? report->image : GLEnum::MessageImageType::BattleWin));
    view.Show("ResultUI", true);
    RemoveTweens(view["ResultUI"]);
    AddTween<TweenAlpha>(view["ResultUI"], 0.f, 1.f, {.duration = RESULT_FADE},
                         {this, [view] { view.Show("StartBtn", true); }})
        ->Rewind();
    view.SetText("StartBtn", Caption::BattleLogRestart);

    SoundMgr().StopSceneSound(BattleSceneSound::BGM_Battle_Replay);
    SoundMgr().PlaySceneSound(SoundPlayType::OneShot, result == Draw || IsDefeat(result)
                                                          ? BattleSceneSound::EFM_Battle_DrawLose
                                                          : BattleSceneSound::EFM_Battle_Win);
}

void ReplayScene::SetPaused(bool isPaused)
{
    App().Time().SetScale(isPaused ? 0 : m_TimeScale);
    const View view = m_Root;
    view.Show("PauseSprite", !isPaused);
    view.Show("PlaySprite", isPaused);
    view.Show("PausedText", isPaused);
}

void ReplayScene::OnLogClick()
{
    if (View(m_Root)["RunningUI"]->IsActive())
        SetPaused(true);
    PopupMgr().ShowPopup<BattleLogPopup>()->m_BattleLogInfoData = m_Log;
}

// ---- Leaving the replay

bool ReplayScene::HandleBackKey()
{
    if (m_Log)
        Leave();
    return bool(m_Log);
}

SceneType ReplayScene::ReturnScene() const
{
    return m_Log->m_NextSceneType;
}

// Time has passed during the replay, so the town, shrine or kingdom to which the player returns is requested again.
void ReplayScene::Leave()
{
    SetPaused(false);
    App().Time().SetScale(1);
    const auto then = [this](auto step) -> NetCallBack { return Reply().Behind(Cover::Quiet).Then({this, step}); };
    const auto enterTown = [this] { LaunchNextScene(SceneType::TerritoryScene, true); };
    const auto checkKingdom = [=]
    { User().IsBeginnerKingdom() ? HttpNetMgr().CheckTerrKingdomType(then(enterTown)) : enterTown(); };

    const SceneType next = ReturnScene();
    const bool isStoryOver = next == SceneType::VisualNovelScene && !Stories().CurrVisualNovelData();
    if (next == SceneType::TerritoryScene || next == SceneType::ShrineScene || isStoryOver)
        HttpNetMgr().TerritoryInfo(then(checkKingdom));
    else if (next == SceneType::KingdomScene)
        HttpNetMgr().KingdomInfo(User().m_CurrKingdomID, then([=, this] { LaunchNextScene(next, true); }));
    else
        LaunchNextScene(next, true);
}

void ReplayScene::DestroyScene()
{
    App().Time().SetScale(1);
    Destroy(m_Root);
}
