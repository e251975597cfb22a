#include "Project/Scenes/BattleFieldScene/BattleFieldScene.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Effect/MapEffects.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Battles/BattleViews.h"
#include "Project/Scenes/BattleFieldScene/UI/BattleBoardManager.h"
#include "Project/Scenes/BattleFieldScene/UI/BattleCorpsManager.h"
#include "Project/Scenes/BattleFieldScene/UI/BattleFieldBanners.h"

REGISTER_SCENE(BattleFieldScene);

using Banner = BattleFieldBanners::Banner;

namespace
{
constexpr float DEFAULT_EVENT_TIME = 3;
// The seconds by which each announced strategy makes the round longer.
constexpr float APPEND_EVENT_TIME = 2;
constexpr float GROUND_FADE = 0.5f;

constexpr Vec2 FOG_SIZE{1792, 768};
constexpr MapSky FOG{
    .cloudSpeed = 1.2f, .quality = 1, .density = 0.04f, .cloudSize = 70, .cloudOpacity = 0.15f, .sizeExtra = 0.9f};

void SoundTheHorn()
{
    SoundMgr().PlaySceneSound(GLEnum::SoundPlayType::OneShot, GLEnum::BattleSceneSound::EFM_Sound_33);
}
} // namespace

// ---- Setting up the battlefield

void BattleFieldScene::SetUp()
{
    for (const int index : m_Log->GetBattleRoundIndexList())
        m_Rounds.push_back(m_Log->GetBattleRoundData(index));
    const View view = m_Root;
    // Both buttons leave the scene at once, so they make no sound.
    view.On(ButtonTrigger::OnClick, "CloseBtn", HANDLER(Leave));
    view.On(ButtonTrigger::OnClick, "MovieBtn",
            {this, [this] { LaunchNextScene(GLEnum::SceneType::BattleScene, true); }});
    for (const int side : BATTLE_SIDES)
        m_Armies[side] = view[OfSide(side, "Army")]->Add<BattleCorpsManager>(
            [&](BattleCorpsManager& army)
            {
                army.m_Log = m_Log;
                army.m_BattleSide = side;
            });
    m_Board = view["Board"]->Add<BattleBoardManager>([this](BattleBoardManager& board) { board.m_Log = m_Log; });
    m_Banners = view["BattleField"]->Add<BattleFieldBanners>();
    ShowWeather();
    ShowGround("BattleBG", false);
    if (!m_Rounds.empty())
        SetReset();
}

void BattleFieldScene::ShowWeather() const
{
    using enum GLEnum::BattleWeatherType;
    const GLEnum::BattleWeatherType weather = m_Log->m_WeatherType;
    const View sky = View(m_Root).At("EffectFX");
    sky.Show("Cloud", weather >= Cloud && weather <= Snow);
    for (const GLEnum::BattleWeatherType kind : {Sun, Rain, Fog, Snow})
        sky.Show(NameOf(kind), weather == kind);
    if (weather == Fog)
        EffectMgr().ShowEffect<MapRealCloudEffect>(sky["Fog"],
                                                   [](MapRealCloudEffect& fog)
                                                   {
                                                       fog.m_MapSize = FOG_SIZE;
                                                       fog.m_Sky = FOG;
                                                   });
}

void BattleFieldScene::ShowGround(std::string_view picture, bool isGateBroken) const
{
    View(m_Root).Get<Picture>(picture)->SetTexture(GL::Inst().LoadResMgrInGameBGTexture(
        SNConst::GetBattleFieldBGSpriteName(m_Log->m_Defense.m_KingdomLandType, m_Log->m_TerrainType, isGateBroken)));
}

void BattleFieldScene::SetReset()
{
    const BattleRoundData& first = *m_Rounds.front();
    m_HasPlayed = m_IsBrokenGate = false;
    m_CurStrategyDataList.clear();
    OfferStart(Caption::BattleLogStart);
    View(m_Root).SetText("RoundLabel", std::to_string(first.m_TurnIndex + 1));
    View(m_Root).Show("BrokenBG", false);
    ShowTotals(first, first, 1);
    m_Board->ResetUIData(first);
    for (const Ref<BattleCorpsManager>& army : m_Armies)
        army->ResetUIData(first);
}

void BattleFieldScene::OnStartClick()
{
    if (m_HasPlayed || m_Rounds.size() < 2)
        SetReset();
    else
        StartRoutine(this, Play());
}

// ---- Playing the rounds

Routine BattleFieldScene::Play()
{
    m_HasPlayed = true;
    BeginRun();
    SoundTheHorn();
    for (size_t index = 0; index + 1 < m_Rounds.size(); ++index)
    {
        const BattleRoundData& round = *m_Rounds[index];
        const BattleRoundData& next = *m_Rounds[index + 1];
        View(m_Root).SetText("RoundLabel", std::to_string(round.m_TurnIndex + 1));
        SetAdvanced(true);
        m_Banners->ShowBattleEffectUI(m_Log->IsSiege() && !m_IsBrokenGate ? Banner::Siege : Banner::Clash);
        FollowStrategies(round);
        if (round.IsBrokenGate())
            co_await Until(StartRoutine(this, BreakGate()));
        m_Banners->ShowBattleSubEffectUI(round.m_ATKStrategyList);
        co_await Seconds(1);
        co_await Until(StartRoutine(this, CountDown(m_Rounds[index], m_Rounds[index + 1])));

        m_Board->RemoveFallen(next);
        for (const Ref<BattleCorpsManager>& army : m_Armies)
            army->UpdateArmUnitData(next);
        SetAdvanced(false);
        co_await Seconds(0.2f);
        m_Banners->HideBattleEffectUI();
        co_await Seconds(0.5f);
    }
    co_await Seconds(0.5f);
    EndRun();
}

Routine BattleFieldScene::BreakGate()
{
    co_await Seconds(2);
    SoundTheHorn();
    m_Banners->ShowBattleEffectUI(Banner::BrokenGate);
    ShowGround("BrokenBG", true);
    m_IsBrokenGate = true;
    co_await Seconds(2);

    m_Banners->HideBattleEffectUI();
    const Ref<SceneObject> broken = View(m_Root)["BrokenBG"];
    broken->SetAlpha(0);
    broken->SetActive(true);
    AddTween<TweenAlpha>(broken, 0.f, 1.f, InGameTime(GROUND_FADE));
    SetAdvanced(false);
    co_await Seconds(2);

    m_Board->SetBrokenGate();
    m_Board->UpdateStrategyUIData(m_CurStrategyDataList);
    co_await Seconds(1);
    SetAdvanced(true);
    m_Banners->ShowBattleEffectUI(Banner::Clash);
}

// A round may span several turns of the battle log, and the label counts these turns.
Routine BattleFieldScene::CountDown(Ptr<BattleRoundData> round, Ptr<BattleRoundData> next)
{
    const Ref<Label> label = View(m_Root).Get<Label>("RoundLabel");
    const double duration = DEFAULT_EVENT_TIME + APPEND_EVENT_TIME * float(round->GetShowStrategyCount());
    const double turns =
        std::min<double>(next->m_TurnIndex, double(m_Log->m_BattleLogList.size())) - 1 - round->m_TurnIndex;
    for (double time = 0; time < duration;)
    {
        time += App().Time().Delta();
        const double played = std::min(time, duration);
        // The conversion to float removes small errors: 1.4999999999 becomes 1.5, which is rounded up.
        label->SetText(std::to_string(RoundToLong(float(played * turns / duration)) + round->m_TurnIndex + 1));
        ShowTotals(*round, *next, float(played / duration));
        co_await NextFrame();
    }
}

void BattleFieldScene::FollowStrategies(const BattleRoundData& round)
{
    auto& inForce = m_CurStrategyDataList;
    inForce.insert(inForce.end(), round.m_ATKStrategyList.begin(), round.m_ATKStrategyList.end());
    for (const BattleRoundData::StrategyData& ended : round.m_DeleteATKStrategyList)
        if (const auto last = std::find(inForce.rbegin(), inForce.rend(), ended); last != inForce.rend())
            inForce.erase(std::next(last).base());
    StableSort(inForce, [](const auto& a, const auto& b) { return a.CompareTo(b); });
    m_Board->UpdateStrategyUIData(inForce);
}

void BattleFieldScene::ShowTotals(const BattleRoundData& round, const BattleRoundData& next, float progress) const
{
    for (const int side : BATTLE_SIDES)
    {
        const int64_t start = m_Rounds.front()->GetCorpsTotalArmUnit(side);
        const int64_t from = round.GetCorpsTotalArmUnit(side), to = next.GetCorpsTotalArmUnit(side);
        const int64_t shown = progress >= 1 ? to : from - RoundToLong(float(from - to) * progress);
        ShowTotal(m_Root, side, shown, start == 0 ? 0 : float(double(shown) / double(start)));
    }
}

void BattleFieldScene::SetAdvanced(bool isAdvanced) const
{
    for (const Ref<BattleCorpsManager>& army : m_Armies)
        army->SetAdvanced(isAdvanced);
}
