#include "Project/Scenes/BattleScene/UI/BattleUnitProfileUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Battles/BattleViews.h"

using GLEnum::ArmAttackType;
using GLEnum::WeaponType;

namespace
{
constexpr int64_t MAX_COUNT = 9'999'999;

constexpr float CARD_SIZE = 150;
// MAIN_POINT is the place of the first card. START_POINT, where the small cards begin, leaves room for six lines of
// strategies above them.
constexpr Vec2 MAIN_POINT{138, -92}, START_POINT{300, 2};
constexpr float LAST_Y = -46;
constexpr float MAIN_SCALE = 1.06f, GRID_SCALE = 0.45f, LAST_SCALE = 0.72f;
constexpr int UNIT_PER_LINE = 5;
// The width of the land's name, which is in the corner beside the lowest small card.
constexpr float LAND_NAME_ROOM = 180;
// In multiples of a card's size.
constexpr float UNIT_GAP_W = 0.25f, UNIT_GAP_H = 1.14f, UNIT_GAP_LAST_W = 1.1f, ENTRY_DISTANCE = 0.7f;

// How much a card grows while it strikes.
constexpr float UNIT_SWELL = 1.4f, HERO_SWELL = 1.8f;
// The first card of each side is already large, so it grows only to this scale.
constexpr float LARGEST_SWELL = 1.36f;
constexpr int LIFTED_DEPTH = 300;
constexpr float HIT_DELAY = 1;
constexpr float EFFECT_LIFE = 1.4f;
constexpr float SMALLEST_NUMBER = 0.8f;

void PlayStrikeSound(GLEnum::ArmSectionType section)
{
    using enum GLEnum::BattleSceneSound;
    static constexpr std::array BY_SECTION = {EFM_Sound_17, EFM_Sound_08, EFM_Sound_31, EFM_Sound_14, EFM_Sound_10};
    if (size_t(section) < BY_SECTION.size())
        SoundMgr().PlaySceneSound(GLEnum::SoundPlayType::OneShot, BY_SECTION[size_t(section)]);
}
} // namespace

// ---- Positions of the cards

Vec2 CardSlot::Position() const
{
    if (index == 0)
        return MAIN_POINT;
    // The last card has no cell in the grid. Its place depends on the previous card's cell.
    const int cell = int(index) - (IsInGrid() ? 1 : 2);
    const float column = float(cell / UNIT_PER_LINE), row = float(cell % UNIT_PER_LINE);
    const Vec2 place =
        START_POINT + Vec2{column * UNIT_GAP_H + row * UNIT_GAP_W, -row * UNIT_GAP_H} * (GRID_SCALE * CARD_SIZE);
    if (IsInGrid())
        return place;
    // The last card must not cover the last two columns of small cards.
    const float fullColumn = START_POINT.x + ((column - 1) * UNIT_GAP_H + 2 * UNIT_GAP_W) * GRID_SCALE * CARD_SIZE;
    return {std::max(place.x, fullColumn) + UNIT_GAP_LAST_W * CARD_SIZE * LAST_SCALE, LAST_Y};
}

float CardSlot::Scale() const
{
    return index == 0 ? MAIN_SCALE : IsInGrid() ? GRID_SCALE : LAST_SCALE;
}

float CardSlot::Reach() const
{
    const bool isLowest = IsInGrid() && index % UNIT_PER_LINE == 0;
    return Position().x + 0.6f * CARD_SIZE * Scale() + (isLowest ? LAND_NAME_ROOM : 0);
}

// ---- The damage number

// The number counts up to the losses from a hit. Hits that arrive meanwhile are added. Then the number stays for a
// moment, rises and fades out.
class BattleUnitHitDamage : public Component
{
public:
    void UpdateDamage(int64_t damage)
    {
        m_TotalDamage += damage;
        m_HeldFor = 0;
    }
    bool IsCounting() const { return m_HeldFor < HOLD_TIME; }

    void OnUpdate() override
    {
        if (!IsCounting())
            return;
        const float step = App().Time().Delta();
        const double total = double(m_TotalDamage);
        if (m_CurrentDamage >= total)
            m_HeldFor += step;
        m_CurrentDamage = std::min(std::max(m_CurrentDamage, 1.0) + step * total / COUNT_TIME, total);
        m_Label->SetText(m_TotalDamage == 0 ? DisplayText(Message::BattleDamageBlock)
                                            : "-" + StringUtil::GetCountString(MAX_DAMAGE, int64_t(m_CurrentDamage)));
        if (!IsCounting())
            Rise();
    }

private:
    static constexpr int64_t MAX_DAMAGE = 99'999;
    static constexpr float COUNT_TIME = 1.5f, HOLD_TIME = 0.5f, RISE_TIME = 0.8f, RISE = 100;

    void OnCreate() override { m_Label = Node().Find<Label>("DamageLabel"); }

    void Rise() const
    {
        m_Label->SetTint(Color::Rgb(0xFFFFFF));
        m_Label->Node().SetScale(1.2f);
        AddTween<TweenPosition>(Node(), std::nullopt, Node().Position() + Vec2{0, RISE * Node().Scale().y},
                                InGameTime(RISE_TIME));
        AddTween<TweenAlpha>(Node(), 1.f, 0.f, InGameTime(RISE_TIME / 2, RISE_TIME / 2));
        DestroyAfter(Node(), RISE_TIME);
    }

    Ref<Label> m_Label;
    int64_t m_TotalDamage = 0;
    double m_CurrentDamage = 0;
    float m_HeldFor = 0;
};

// ---- Contents and position of a card

void BattleUnitProfileUI::OnCreate()
{
    const View view = Node();
    const BattleUnitData& party = *m_BattleUnitData;
    const Ref<Sprite> portrait = view.Get<Sprite>("ProfileSprite");
    if (party.m_BattleUnitType == GLEnum::BattleUnitType::Building)
        portrait->SetSpriteName(SNConst::BATTLE_CASTLE_GATE);
    else if (party.m_BattleUnitType == GLEnum::BattleUnitType::Unit)
        portrait->SetSpriteName(DM::Inst().GetArmUnitData(party.m_ArmUnitType)->m_ProfileSpriteName);
    if (m_AttackFlag == 0)
        for (const char* part : {"ProfileSprite", "WeaponUI"})
            view[part]->SetAngles({0, 180, 0});
    UpdateDataUI();
}

void BattleUnitProfileUI::UpdateDataUI() const
{
    const View view = Node();
    const BattleUnitData::BattleHeroAtlasInfo hero = m_BattleUnitData->GetMainHeroProfileInfo();
    if (const auto atlas = m_Log->m_BattleHeroProfileAtlasDict.Get(hero.AtlasName))
        view.Get<Sprite>("ProfileSprite")->SetSprite(atlas, hero.SpriteName);
    view.SetText("NameLabel", StringUtil::GetCountString(MAX_COUNT, m_BattleUnitData->m_HP));
    for (const char* gauge : {"GaugeBGSprite", "RedBGSprite"})
        view.Get<Sprite>(gauge)->SetFillAmount(m_BattleUnitData->Progress());
}

// Adapts the card's look to the slot, and returns the card's new position.
Vec2 BattleUnitProfileUI::TakeSlot(CardSlot slot) const
{
    View(Node()).Show("Gauge", slot.IsInGrid());
    View(Node()).Show("Plate", !slot.IsInGrid());
    return slot.Position() * Vec2{HalfOf(m_AttackFlag), 1};
}

void BattleUnitProfileUI::FirstAppear(CardSlot slot, float delay)
{
    const Vec2 place = TakeSlot(slot);
    Node().SetScale(slot.Scale());
    Node().SetPosition(place + Vec2{HalfOf(m_AttackFlag) * slot.Scale() * CARD_SIZE * ENTRY_DISTANCE, 0});
    Node().SetAlpha(0);
    AddTween<TweenPosition>(Node(), std::nullopt, place, InGameTime(0.5f, delay, Ease::InOut));
    AddTween<TweenAlpha>(Node(), 0.f, 1.f, InGameTime(0.5f, delay));
}

void BattleUnitProfileUI::UpdatePosition(CardSlot slot)
{
    RemoveTweens(Node());
    AddTween<TweenPosition>(Node(), std::nullopt, TakeSlot(slot), InGameTime(1, 0, Ease::InOut));
    AddTween<TweenScale>(Node(), std::nullopt, {slot.Scale(), slot.Scale()}, InGameTime(0.5f));
}

// ---- Attack animation

void BattleUnitProfileUI::Strike(int heroID)
{
    m_BattleUnitData->GetHeroProfileInfo(heroID);
    UpdateDataUI();
    m_Swing.Stop();
    const float swell = std::min(heroID == -1 ? UNIT_SWELL : HERO_SWELL, LARGEST_SWELL / Node().Scale().x);
    m_Swing = StartRoutine(Swing(swell, heroID == -1 ? PickWeapon(m_BattleUnitData->m_ArmUnitType) : WeaponType::None));
}

void BattleUnitProfileUI::Lift(bool isLifted) const
{
    View(Node()).Show("AuraEffect", isLifted);
    for (const Ref<Widget>& widget : View(Node())["Profile"]->AllBelow<Widget>(Hidden::Include))
        widget->SetDepth(isLifted ? LIFTED_DEPTH : 0);
}

Routine BattleUnitProfileUI::Swing(float scale, WeaponType weapon)
{
    const Ref<SceneObject> body = Node().Find("ProfileUI");
    Lift(true);
    RemoveTweens(body);
    AddTween<TweenScale>(body, std::nullopt, {scale, scale}, InGameTime(0.2f))->m_Curve.keys = {
        {0, 0}, {0.25f, -0.2f}, {0.75f, 1.2f}, {1, 1}};
    co_await Seconds(0.3f);
    if (const Ref<SceneObject> original = body->Find("WeaponUI/" + NameOf(weapon)))
    {
        PlayStrikeSound(m_BattleUnitData->m_ArmSectionType);
        const Ref<SceneObject> copy = original->Copy();
        copy->SetActive(true);
        DestroyAfter(copy, EFFECT_LIFE);
    }
    co_await Seconds(0.5f);
    AddTween<TweenScale>(body, std::nullopt, {1, 1}, InGameTime(0.15f));
    co_await Seconds(0.15f);
    Lift(false);
}

void BattleUnitProfileUI::Shout(const std::string& message)
{
    if (message.empty() || m_Shout.IsRunning())
        return;
    const View bubble = View(Node()).At("ShoutEffect");
    FitShout(bubble, message);
    bubble[""]->SetScale(0.9f / Node().Scale().x);
    m_Shout = StartRoutine(ShowShout());
}

Routine BattleUnitProfileUI::ShowShout()
{
    const Ref<SceneObject> bubble = Node().Find("ShoutEffect");
    bubble->SetActive(true);
    RemoveTweens(bubble);
    AddTween<TweenRotation>(bubble, Vec3{0, 90, 0}, {}, InGameTime(0.2f));
    AddTween<TweenRotation>(bubble, Vec3{}, {0, 90, 0}, InGameTime(0.2f, 1.2f));
    co_await Seconds(1.4f);
    bubble->SetActive(false);
}

// ---- Hit animation

void BattleUnitProfileUI::SetDamageData(ArmAttackType blow, const TurnAttackTargetData& hit)
{
    StartRoutine(TakeHit(blow, hit));
}

Ref<SceneObject> BattleUnitProfileUI::ShowAbove(std::string_view effect, float scale) const
{
    const Ref<SceneObject> copy = m_EffectParentObj->Find(effect)->Copy();
    copy->SetPosition(Node().Position() + copy->Position() * Node().Scale());
    copy->SetScale(copy->Scale() * scale);
    copy->SetActive(true);
    return copy;
}

Routine BattleUnitProfileUI::TakeHit(ArmAttackType blow, TurnAttackTargetData hit)
{
    co_await Seconds(HIT_DELAY);
    const float scale = std::max(Node().Scale().x, SMALLEST_NUMBER);
    DestroyAfter(ShowAbove(NameOf(IsMember(blow) ? blow : ArmAttackType::Normal), scale), EFFECT_LIFE);
    if (const Ref<Tween> shake = View(Node()).Get<Tween>("Profile"); !shake->IsEnabled())
    {
        shake->Rewind();
        shake->PlayForward();
    }

    m_BattleUnitData->GetHeroProfileInfo(hit.m_ATKTGHeroID);
    const int64_t lost = m_BattleUnitData->SetDamageData(hit);
    if (!m_CurHitDamage || !m_CurHitDamage->IsCounting())
        m_CurHitDamage = ShowAbove("DamageEffect", scale)->Add<BattleUnitHitDamage>();
    m_CurHitDamage->UpdateDamage(lost);
    UpdateDataUI();
    if (m_BattleUnitData->m_HP <= 0 && !std::exchange(m_IsDestroyed, true))
        AddTween<TweenAlpha>(Node(), 1.f, 0.f, InGameTime(0.8f));
    m_OnHit(lost);
}
