#include "Project/Scenes/BattleFieldScene/UI/BattleBoardManager.h"

#include "Engine/Interface/Tweens.h"
#include "Project/Data/Army/ArmSectionData.h"
#include "Project/Data/DM.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Battles/BattleViews.h"

#include <cmath>

using GLEnum::ArmSectionType;
using GLEnum::BattleFormation;
using Priority = GLEnum::ArmATKTGPriorityType;

namespace
{
constexpr float FRONT = 24;
constexpr float COLUMN = 35;
constexpr float ROW = 15;
constexpr float WIDE_ROW = 25;
constexpr float AMBUSH = 250;

// Where a chip lies on the right half of the board. `Put` mirrors this for the left half. A chip stands for some units
// of an army.
struct Pose
{
    Vec2 place;
    float angle = 0;
    // The angle of the symbol on the chip.
    float markAngle = 0;
    bool looksBack = false;
};

// The chips on the board that stand for one section of an army, for instance for its infantry.
struct SectionChips
{
    size_t count;
    // The column of these chips if no wall stands between the armies and neither formation is broken.
    int openColumn;
    // The column and the row of these chips if a wall stands between the armies or the enemy's formation is broken. The
    // upper row is 1, and the lower row is -1.
    int column;
    float row;
    // Where these chips lie if the army's formation is broken: in one pile, or in two if the section uses a strategy.
    std::array<Pose, 2> scattered;
};

// The chips that stand for the units of a section. Indexed by `ArmSectionType`; `Transport` has no chips.
constexpr SectionChips CHIPS[] = {
    {3, 0, 0, -1, {{{{50, 45}, -20}, {{50, -45}, 20}}}},    {4, 3, 0, 1, {{{{90, 45}, -100}, {{80, -35}, 80}}}},
    {4, 1, 1, -1, {{{{110, -45}, -25}, {{125, 38}, -55}}}}, {3, 2, 2, -1, {{{{155, 18}, -115}, {{145, -50}, 70}}}},
    {3, 4, 1, 1, {{{{90, 13}, -58}, {{130, -15}, -130}}}},  {3, 5, 2, 1, {{{{180, -25}, 155}, {{173, 50}, -155}}}}};

const SectionChips& ChipsOf(ArmSectionType section)
{
    return CHIPS[size_t(section)];
}

Pose InOpenField(ArmSectionType section)
{
    return {{FRONT + COLUMN * float(ChipsOf(section).openColumn), 0}};
}

Pose BeforeWall(const SectionChips& chips, bool isSplitOff)
{
    return {{FRONT + COLUMN * float(chips.column + 1), chips.row * ROW * (isSplitOff ? 3 : 1)}};
}

// Against an enemy whose formation is broken, the first column moves in among the enemy's chips.
Pose InPursuit(const SectionChips& chips, bool isSplitOff)
{
    if (chips.column == 0)
        return {{FRONT - COLUMN * (isSplitOff ? 2 : 1), chips.row * ROW}};
    return {{FRONT + COLUMN * float(chips.column - 1), chips.row * ROW * (isSplitOff ? 3 : 1)}};
}

// The pose of one chip in a line of chips across the field. In the formation `Surround`, the ends of the line bend
// towards the enemy. In the formations `Arrow` and `DoubleArrow`, the ends bend away from the enemy.
Pose FannedOut(ArmSectionType section, size_t index, BattleFormation formation)
{
    using enum BattleFormation;
    const bool isArrow = formation == Arrow || formation == DoubleArrow;
    const bool isPair = ChipsOf(section).count == 3 || formation == WideNormal || formation == DoubleArrow;
    const float bend = formation == Surround ? 1 : isArrow ? -1 : 0;
    const float end = !isPair && index == 0 ? 0 : index % 2 == 0 ? 1 : -1;
    const float step = !isPair ? 2 * ROW : isArrow || formation == WideNormal ? WIDE_ROW : ROW;
    Pose pose = InOpenField(section);
    if (formation == None)
        return pose;
    pose.place += {isPair ? 0 : -5 * bend * std::abs(end), end * step};
    pose.angle = 10 * bend * end;
    pose.markAngle = -pose.angle;
    return pose;
}

BattleFormation FormationOf(const ArmSectionData& tactic)
{
    if (tactic.m_ArmSection == ArmSectionType::Infantry)
        return BattleFormation::Surround;
    return tactic.m_ATKTGPriorityType2 == Priority::High ? BattleFormation::BackAmbush : BattleFormation::Normal;
}

// The pose of chip number `index`, if `count` chips lie side by side on the enemy's half of the board.
Pose OverEnemy(size_t index, size_t count)
{
    const float sign = index % 2 == 0 ? 1 : -1;
    const float steps = count % 2 == 1 ? sign * float((index + 1) / 2) : -sign * (index < 2 ? 0.5f : 1.5f);
    return {{-125 - 30 * steps, 40 + 5 * std::cos(10 * steps)}, 90 + 10 * steps};
}

void Put(const Ref<SceneObject>& chip, int side, const Pose& pose)
{
    const Ref<SceneObject> mark = chip->Find("IconSprite");
    RemoveTweens(chip);
    RemoveTweens(mark);
    const TweenTiming slide = InGameTime(0.3f, 0, Ease::Out);
    AddTween<TweenPosition>(chip, std::nullopt, pose.place * Vec2{HalfOf(side), 1}, slide);
    AddTween<TweenRotation>(chip, std::nullopt, {0, 0, pose.angle * HalfOf(side)}, slide);
    AddTween<TweenRotation>(mark, std::nullopt, {0, pose.looksBack ? 180.f : 0, pose.markAngle * HalfOf(side)}, slide);
    chip->SetActive(true);
}
} // namespace

bool BattleBoardManager::IsFormationBroken(int side) const
{
    return m_Log->Side(side).m_FormationID == GLEnum::HeroFormation::None &&
           m_Log->Side(!side).m_FormationID != GLEnum::HeroFormation::None;
}

void BattleBoardManager::ResetUIData(const BattleRoundData& first)
{
    const View view = Node();
    m_IsBrokenGate = m_Log->m_DefenseWallHitPoint < 1;
    view.Show("WallSprite", !m_IsBrokenGate && !IsFormationBroken(0) && !IsFormationBroken(1));
    ShowStrategyLines(view, {});
    for (const int side : BATTLE_SIDES)
    {
        const View half = view.At(OfSide(side, "Tactics"));
        half.Show("BreakFormation", IsFormationBroken(!side));
        DestroyAllChildren(half["TacticParent"]);
        m_Piles[side].clear();
        for (const auto& [section, units] : first.GetCorpsArmUnitDict(side))
            while (units > 0 && size_t(section) < std::size(CHIPS) &&
                   m_Piles[side][section].size() < ChipsOf(section).count)
            {
                const Ref<SceneObject> chip = half["TacticUI"]->CopyTo(*half["TacticParent"]);
                chip->SetPosition(InOpenField(section).place * Vec2{HalfOf(side), 1});
                View(chip).SetSprite("IconSprite", SNConst::GetArmMarkSpriteName(section));
                m_Piles[side][section].push_back(chip);
            }
        LayOut(side, {});
    }
}

void BattleBoardManager::UpdateStrategyUIData(const std::vector<BattleRoundData::StrategyData>& inForce)
{
    std::vector<BattleStrategy> lines = m_Log->Domination();
    std::array<Tactics, 2> tactics;
    for (const BattleRoundData::StrategyData& strategy : inForce)
    {
        if (strategy.m_ATKArmSection == BATTLE_WALL || strategy.m_ATKCondition != 1)
            continue;
        const auto section = ArmSectionType(strategy.m_ATKArmSection);
        if (const std::optional<BattleStrategy> line = BattleStrategy::OfSection(strategy.m_AttackFlag, section))
        {
            lines.push_back(*line);
            tactics[strategy.m_AttackFlag == 1].push_back(DM::Inst().GetArmSectionData(section));
        }
    }
    ShowStrategyLines(Node(), lines);
    if (!inForce.empty())
        for (const int side : BATTLE_SIDES)
            LayOut(side, tactics[side]);
}

void BattleBoardManager::LayOut(int side, const Tactics& tactics)
{
    View(Node()).At(OfSide(side, "Tactics")).Show("RearAttack", false);
    const bool isScattered = IsFormationBroken(side), pursues = IsFormationBroken(!side);
    if (m_IsBrokenGate && !isScattered && !pursues)
        return LayOutOpenField(side, tactics);
    for (const auto& [section, pile] : m_Piles[side])
    {
        const SectionChips& chips = ChipsOf(section);
        const bool hasStrategy =
            std::ranges::count(tactics, section, [](const auto& row) { return row->m_ArmSection; }) > 0;
        for (size_t index = 0; index < pile.size(); ++index)
        {
            const bool isSplitOff = hasStrategy && index % 2 == 1;
            Put(pile[index], side,
                isScattered ? chips.scattered[isSplitOff]
                : pursues   ? InPursuit(chips, isSplitOff)
                            : BeforeWall(chips, isSplitOff));
        }
    }
}

void BattleBoardManager::LayOutOpenField(int side, const Tactics& tactics)
{
    for (const auto& [section, pile] : m_Piles[side])
        SetPosition(side, section, BattleFormation::None);
    Pile spares;
    for (const Ptr<ArmSectionData>& tactic : tactics)
    {
        const ArmSectionType section = tactic->m_ArmSection;
        SetPosition(side, section, FormationOf(*tactic));
        if (tactic->m_ATKTGPriorityType2 == Priority::Random && m_Piles[side].contains(section))
            spares.push_back(m_Piles[side][section].back());
    }
    for (size_t index = 0; index < spares.size(); ++index)
        Put(spares[index], side, OverEnemy(index, spares.size()));
}

void BattleBoardManager::SetPosition(int side, ArmSectionType section, BattleFormation formation)
{
    if (!m_Piles[side].contains(section))
        return;
    const Pile& pile = m_Piles[side][section];
    if (formation == BattleFormation::BackAmbush)
    {
        Put(pile[pile.size() - 2], side, {.place = {-AMBUSH, 0}, .looksBack = true});
        View(Node()).At(OfSide(side, "Tactics")).Show("RearAttack", true);
    }
    else
        for (size_t index = 0; index + 1 < pile.size(); ++index)
            Put(pile[index], side, FannedOut(section, index, formation));
    pile.back()->SetActive(false);
}

void BattleBoardManager::SetBrokenGate()
{
    m_IsBrokenGate = true;
    View(Node()).Show("WallSprite", false);
}

void BattleBoardManager::RemoveFallen(const BattleRoundData& round)
{
    for (const int side : BATTLE_SIDES)
        std::erase_if(m_Piles[side],
                      [&](const auto& entry)
                      {
                          if (round.GetCorpsArmUnit(side, entry.first) != 0)
                              return false;
                          for (const Ref<SceneObject>& chip : entry.second)
                              Destroy(chip);
                          return true;
                      });
}
