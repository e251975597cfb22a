#include "Project/Scenes/BattleFieldScene/UI/BattleFieldBanners.h"

#include "Engine/Interface/Tweens.h"
#include "Project/Data/Army/ArmSectionData.h"
#include "Project/Data/DM.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Battles/BattleViews.h"

using GLEnum::BattleSceneSound;

namespace
{
constexpr float EFFECT_TIME_GAP = 2;
constexpr float EFFECT_HIDE_GAP = 2;
constexpr float FADE = 0.2f;
constexpr float FLASH_TIME = 0.35f;
// Where the defender's strategies are announced. The attacker's half mirrors these places.
constexpr Vec2 SUB_EFFECT_PLACES[] = {{280, 30}, {240, -40}, {245, -125}, {230, 10}, {260, 100}};
constexpr std::array FLASHES = {"EffectSprite", "Effect2Sprite", "Effect3Sprite"};
constexpr std::array<size_t, 10> FLASH_ORDER = {0, 1, 2, 1, 0, 2, 1, 0, 2, 1};

void FadeAway(const Ref<SceneObject>& banner)
{
    RemoveTweens(banner);
    AddTween<TweenAlpha>(banner, 1.f, 0.f, InGameTime(FADE));
    AddTween<TweenScale>(banner, Vec2{1, 1}, {0.6f, 0.6f}, InGameTime(FADE));
    DestroyAfter(banner, FADE);
}

// Moves a banner across the field, while it swings and returns to its first angle.
void Sweep(const Ref<SceneObject>& banner, int side)
{
    AddTween<TweenPosition>(banner, std::nullopt, banner->Position() * Vec2{-1, 1}, InGameTime(0.2f, 0.15f));
    AddTween<TweenRotation>(banner, Vec3{}, {0, 0, 10 * HalfOf(side)}, InGameTime(0.4f, 0.15f))->m_Curve.keys = {
        {0, 0}, {0.2f, 1}, {0.4f, 0.3f}, {0.7f, 0.6f}, {0.9f, 0.3f}, {1, 0}};
}
} // namespace

Ref<SceneObject> BattleFieldBanners::NewBanner(std::string_view original, int section) const
{
    const Ref<SceneObject> banner = View(Node())[original]->Copy();
    banner->SetName("Banner");
    View(banner).SetSprite("", SNConst::GetBattleEffectSpriteName(section));
    View(banner).SetSprite("FGSprite", SNConst::GetBattleEffectFGSpriteName(section));
    banner->SetActive(true);
    return banner;
}

void BattleFieldBanners::ShowBattleEffectUI(Banner banner)
{
    HideBattleEffectUI();
    m_Banner = NewBanner("BattleEffectSprite", int(banner));
    if (banner == Banner::BrokenGate)
        return;
    AddTween<TweenScale>(m_Banner, Vec2{0.9f, 0.9f}, {0.92f, 0.92f}, InGameTime(0.2f, 0.3f, Ease::Out))
        ->m_Timing.repeat = Repeat::PingPong;
    SoundMgr().PlaySceneSound(GLEnum::SoundPlayType::Loop, BattleSceneSound::EFM_Sound_07);
    View(Node()).Show("EffectParent", true);
    m_Flashing = StartRoutine(Flash());
}

void BattleFieldBanners::HideBattleEffectUI()
{
    if (!m_Banner)
        return;
    FadeAway(std::exchange(m_Banner, nullptr));
    SoundMgr().StopSceneSound(BattleSceneSound::EFM_Sound_07);
    View(Node()).Show("EffectParent", false);
    m_Flashing.Stop();
}

Routine BattleFieldBanners::Flash()
{
    for (size_t turn = PickBeforeLast(FLASH_ORDER.size());; ++turn)
    {
        const Ref<SceneObject> flash = View(Node())[FLASHES[FLASH_ORDER[turn % FLASH_ORDER.size()]]]->Copy();
        flash->SetName("Flash");
        flash->SetActive(true);
        DestroyAfter(flash, FLASH_TIME);
        co_await Seconds(FLASH_TIME);
    }
}

void BattleFieldBanners::ShowBattleSubEffectUI(const std::vector<BattleRoundData::StrategyData>& strategies)
{
    std::array<size_t, 2> shown = {};
    for (const BattleRoundData::StrategyData& strategy : strategies)
    {
        if (strategy.m_ATKArmSection == BATTLE_WALL || strategy.m_ATKCondition == 0 ||
            SNConst::GetBattleEffectSpriteName(strategy.m_ATKArmSection).empty())
            continue;
        const Vec2 place = SUB_EFFECT_PLACES[shown[strategy.m_AttackFlag != 0]++ % std::size(SUB_EFFECT_PLACES)];
        StartRoutine(Announce(strategy, place * Vec2{HalfOf(strategy.m_AttackFlag), 1},
                              EFFECT_TIME_GAP * float(shown[0] + shown[1])));
    }
}

Routine BattleFieldBanners::Announce(BattleRoundData::StrategyData strategy, Vec2 place, float delay)
{
    const Ptr<ArmSectionData> section = DM::Inst().GetArmSectionData(GLEnum::ArmSectionType(strategy.m_ATKArmSection));
    if (!section)
        co_return;
    co_await Seconds(delay);
    const Ref<SceneObject> banner = NewBanner("BattleSubEffectSprite", strategy.m_ATKArmSection);
    banner->SetPosition(place);
    FitShout(View(banner).At("ShoutEffect"), section->ATKStrategyName2());
    const bool sweeps = section->m_ATKTGPriorityType2 == GLEnum::ArmATKTGPriorityType::High;
    if (sweeps)
        Sweep(banner, strategy.m_AttackFlag);
    co_await Seconds((sweeps ? 0.55f : 0.3f) + EFFECT_HIDE_GAP);
    FadeAway(banner);
}
