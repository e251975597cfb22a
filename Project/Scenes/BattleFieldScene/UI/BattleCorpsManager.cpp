#include "Project/Scenes/BattleFieldScene/UI/BattleCorpsManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Data/Army/FormationData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Global/GL.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Battles/BattleViews.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"

using GLEnum::ArmSectionType;
using GLEnum::HeroFormation;

namespace
{
constexpr Vec2 ICON_GAP{80, 50};
constexpr Vec2 NAME_OFFSET{92, 22};
// Names closer than this to the middle of the field are hidden, since they would cover the enemy's.
constexpr float NAME_REACH = 150;
// How far an army advances at most, as a share of the view's width.
constexpr float ADVANCE = 0.25f;
constexpr float HALF_CORPS = 68;
// How far from the middle an advanced army stands, so that the fronts meet without crossing.
constexpr float FRONT_DISTANCE = 200;

// A troop that stands at least this far forward in its formation is shown with dust.
constexpr float FIRST_RANK = 1.5f;

// Where each of the ten troops of a formation stands. x grows towards the enemy.
using Pattern = std::array<Vec2, 10>;

const Pattern& PatternOf(HeroFormation formation)
{
    using enum HeroFormation;
    // clang-format off
    static const std::map<HeroFormation, Pattern> PATTERNS = {
        {NoFormation, {{{0.3f, 0}, {2, 2}, {2, -2}, {1.4f, 0}, {0, 2}, {0, -2},
            {-0.9f, 0}, {-2, 2}, {-2, 0}, {-2, -2}}}},
        {Wedge, {{{0, 0}, {2, 0}, {1, 0.6f}, {1, -0.6f}, {-0.7f, 1.2f}, {-1, 0},
            {-0.7f, -1.2f}, {-2, 2}, {-2, 0}, {-2, -2}}}},
        {Lure, {{{0, 0}, {2, 2}, {2, -2}, {0.8f, 2}, {0.8f, -2}, {-0.4f, 2},
            {-0.4f, -2}, {-1.5f, 1.2f}, {-1.5f, -1.2f}, {-2, 0}}}},
        {Cross, {{{0, 0}, {2, 0}, {1, 1.2f}, {1, 0}, {1, -1.2f}, {0, 2}, {0, -2}, {-1, 0}, {-2, 0.6f}, {-2, -0.6f}}}},
        {Wing, {{{0.5f, 0}, {2, 2}, {1, 2}, {1.3f, 1}, {0.3f, 1}, {-0.5f, 0},
            {-0.3f, -1}, {-1.3f, -1}, {-1, -2}, {-2, -2}}}},
        {Mallet, {{{0.5f, 0}, {2.5f, 0}, {1.5f, 1.2f}, {1.5f, -1.2f}, {1.5f, 0}, {0.5f, 2},
            {0.5f, -2}, {-0.5f, 0}, {-1.5f, 0}, {-2.5f, 0}}}},
        {Sniper, {{{0.5f, 0}, {2, 2}, {2, -2}, {1.2f, 1}, {1.2f, -1}, {-0.5f, 0},
            {-1.2f, 1}, {-1.2f, -1}, {-2, 2}, {-2, -2}}}},
        {Quick, {{{1, 0}, {2, 0}, {1.5f, 2}, {1.5f, -2}, {-0.5f, 2}, {0, 0},
            {-0.5f, -2}, {-2.5f, 2}, {-2, 0}, {-2.5f, -2}}}},
        {Guard, {{{0.5f, 0}, {2, 0}, {1, 1}, {1, -1}, {0, 2}, {0, -2}, {-0.5f, 0}, {-1, 1}, {-1, -1}, {-2, 0}}}},
        {Delivery, {{{0.5f, 0}, {2.5f, 0}, {2.5f, 2}, {2.5f, -2}, {1.5f, 0}, {-0.5f, 0},
            {-1.5f, 0}, {-2.5f, 0}, {-2.5f, 2}, {-2.5f, -2}}}},
        {Siege, {{{0, 0.7f}, {2, 2}, {2, 0.7f}, {2, -0.7f}, {2, -2}, {1, 2},
            {1, 0.7f}, {1, -0.7f}, {1, -2}, {0, -0.7f}}}},
        {None, {{{0, 0.3f}, {2, 2}, {1.5f, 0.7f}, {2, -1}, {0.7f, 1.5f}, {1.2f, -0.7f},
            {0.25f, -2}, {-1.7f, 1}, {-0.75f, -0.125f}, {-1, -2}}}},
    };
    // clang-format on
    return PATTERNS.at(PATTERNS.contains(formation) ? formation : None);
}

// The leader's name is shown in front of the troop, so no other troop may stand there.
bool HasRoomForName(const Pattern& pattern, size_t place)
{
    return std::ranges::none_of(pattern, [own = pattern[place]](Vec2 other)
                                { return other.x > own.x && std::abs(other.y - own.y) < 1; });
}

std::array<ArmSectionType, 10> SectionsOf(HeroFormation formation)
{
    using enum ArmSectionType;
    std::array sections = {None,    Archery,   Infantry,      Infantry, Archery,
                           Cavalry, SiegeUnit, SpecialForces, Wizardry, Transport};
    Ptr<FormationData> record = DM::Inst().GetFormationData(formation);
    if (!record && formation != HeroFormation::Siege)
        record = DM::Inst().GetFormationData(HeroFormation::Lure);
    for (size_t place = 1; record && place < sections.size(); ++place)
        if (const auto position = record->GetPositionData(int(place) - 1))
            sections[place] = position->m_ArmSection;
    return sections;
}

float ViewWidth()
{
    return GL::Inst().UICameraScreenSize().x;
}
} // namespace

void BattleCorpsManager::ResetUIData(const BattleRoundData& round)
{
    const HeroFormation formation = m_Log->FormationOf(m_BattleSide);
    const float outwards = HalfOf(m_BattleSide);
    const Ref<SceneObject> mainPoint = Node().Find("MainPoint");
    const float scale = Node().Scale().x;
    const float rear = -std::ranges::min(PatternOf(formation), {}, &Vec2::x).x * ICON_GAP.x * scale;
    const float farthest = ViewWidth() / 2 - rear - HALF_CORPS;
    m_Advance = std::min(ViewWidth() * ADVANCE, (farthest - FRONT_DISTANCE) / scale);
    Node().SetX(outwards * (m_Advance * scale + FRONT_DISTANCE));
    DestroyAllChildren(mainPoint);
    m_Sections = SectionsOf(formation);
    // The commander's troop is created last, so that its name covers the portraits around it.
    for (size_t place = m_Troops.size(); place-- > 0;)
    {
        const Ref<SceneObject> troop = m_Troops[place] = Node().Find("CorpsProfileUI")->CopyTo(*mainPoint);
        troop->SetName(Format("Troop{0}", place));
        troop->SetPosition(PatternOf(formation)[place] * ICON_GAP * Vec2{-outwards, 1});
        // Troops further down are nearer, so they cover those behind them.
        View(troop).Get<Sprite>("TroopSprite")->SetDepth(-RoundToInt(troop->Position().y));
        View(troop).SetSprite("Ground", m_BattleSide == 0 ? "Corps_Ground_Red" : "Corps_Ground_Blue");
        View(troop).Show("Dust", PatternOf(formation)[place].x >= FIRST_RANK);
        troop->SetActive(true);
        ShowLeader(troop, place);
    }
    UpdateArmUnitData(round);
    mainPoint->SetX(outwards * ViewWidth() / 2);
    MoveTo(0, 0.5f);
}

void BattleCorpsManager::ShowLeader(View troop, size_t place) const
{
    const BattleSide& side = m_Log->Side(m_BattleSide);
    const Ptr<HeroUnitData> hero = place == 0 ? DM::Inst().GetHeroUnitData(side.m_MasterHeroID)
                                              : m_Log->GetPositionHeroData(m_BattleSide, int(place) - 1);
    troop.Show("NameUI", bool(hero));
    if (hero)
    {
        ShowHeroFace(*troop.Get<Sprite>("ProfileSprite"), hero->m_ID);
        troop.SetText("NameLabel", HeroName(side, hero->m_ID));
    }
    troop.Show("Mark", place != 0);
    troop.Show("FlagUI", place == 0);
    if (place != 0)
        return troop.SetSprite("ArmSectionSprite", SNConst::GetArmMarkSpriteName(m_Sections[place]));
    troop.Get<CommonUserSymbolUI>("Symbol")->SetData(side);
    troop.Show("CorpsFlag", side.m_HeroCorpsFlagID != -1);
    troop.SetSprite("CorpsSprite", SNConst::GetBattleFieldFlag(side.m_HeroCorpsFlagID));
}

// Shows or hides the names of all leaders except the commander, whose name is below the portrait and always visible.
void BattleCorpsManager::ShowNames(bool isAtRest) const
{
    const Pattern& pattern = PatternOf(m_Log->FormationOf(m_BattleSide));
    for (size_t place = 1; place < m_Troops.size(); ++place)
    {
        const View troop(m_Troops[place]);
        const float toTheMiddle = HalfOf(m_BattleSide) * m_Troops[place]->WorldPosition().x;
        troop.Show("Name", isAtRest && toTheMiddle > NAME_REACH && HasRoomForName(pattern, place));
        troop["Name"]->SetPosition({-HalfOf(m_BattleSide) * NAME_OFFSET.x, NAME_OFFSET.y});
    }
}

// Returns how many units stand at this place of the formation. Place 0 has the commander, and the units of all sections
// that have no place of their own.
int64_t BattleCorpsManager::GetArmUnitCount(const BattleRoundData& round, size_t place) const
{
    if (const ArmSectionType section = m_Sections[place]; place != 0)
    {
        const int64_t groupIndex = std::count(m_Sections.begin(), m_Sections.begin() + place, section);
        return (round.GetCorpsArmUnit(m_BattleSide, section) + groupIndex) / std::ranges::count(m_Sections, section);
    }
    if (round.GetCorpsTotalArmUnit(m_BattleSide) == 0 && round.m_TurnIndex >= std::ssize(m_Log->m_BattleLogList))
        return m_Log->IsEliminated(m_BattleSide) ? 0 : 1;
    int64_t count = m_Log->Side(m_BattleSide).m_MasterHeroID != -1;
    for (const auto& [section, units] : round.GetCorpsArmUnitDict(m_BattleSide))
        count += std::ranges::count(m_Sections, section) == 0 ? units : 0;
    return count;
}

void BattleCorpsManager::UpdateArmUnitData(const BattleRoundData& round)
{
    for (size_t place = 0; place < m_Troops.size(); ++place)
    {
        const int64_t count = GetArmUnitCount(round, place);
        if (count == 0)
            m_Troops[place]->SetActive(false);
        // Infantry and the commander's troop have the plain picture.
        const std::string plain = SNConst::GetBattleCorpsSprite(m_BattleSide, count);
        const Ref<Sprite> picture = View(m_Troops[place]).Get<Sprite>("TroopSprite");
        picture->SetSpriteName(plain + "_" + NameOf(m_Sections[place]));
        if (!picture->Entry())
            picture->SetSpriteName(plain);
    }
}

void BattleCorpsManager::SetAdvanced(bool isAdvanced)
{
    MoveTo(isAdvanced ? -HalfOf(m_BattleSide) * m_Advance : 0, 0.3f);
}

void BattleCorpsManager::MoveTo(float x, float seconds)
{
    const Ref<SceneObject> mainPoint = Node().Find("MainPoint");
    RemoveTweens(mainPoint);
    ShowNames(false);
    AddTween<TweenPosition>(mainPoint, std::nullopt, {x, 0}, InGameTime(seconds),
                            {this, [=, this] { ShowNames(x == 0); }});
}
