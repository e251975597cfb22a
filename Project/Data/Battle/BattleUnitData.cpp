/*
 * Builds the cards of a replay and applies the hits of the log to them. A card for heroes starts
 * empty and sums the hit points of the heroes added to it, while cards for units and the wall are
 * complete when made. `SetDamageData` then changes a card and returns the loss.
 * `BattleArmInfoData` keeps a side's units by section separately, and neither class updates the
 * other, so a loss of units must be applied to both.
 */
#include "Project/Data/Battle/BattleUnitData.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroUnitData.h"

using namespace GLEnum;

// `m_HeroID` stays -1, so `Holds(-1, BATTLE_WALL)` finds this card. The priority is below the
// default of 0.
MutablePtr<BattleUnitData> BattleUnitData::Wall(int hitPoint)
{
    const auto wall = MakePtr<BattleUnitData>();
    wall->m_BattleUnitType = BattleUnitType::Building;
    wall->m_ArmUnitType = BATTLE_WALL;
    wall->m_HP = wall->m_MaxHP = hitPoint;
    wall->m_Priority = -1;
    return wall;
}

// If the tables lack the commander, the card keeps the ID but has no name and no section.
MutablePtr<BattleUnitData> BattleUnitData::Heroes(int commanderID)
{
    const auto heroes = MakePtr<BattleUnitData>();
    heroes->m_BattleUnitType = BattleUnitType::Hero;
    heroes->m_HeroID = heroes->m_CurMainHeroID = commanderID;
    if (const Ptr<HeroUnitData> commander = DM::Inst().GetHeroUnitData(commanderID))
    {
        heroes->m_Name = commander->Name();
        heroes->m_ArmSectionType = commander->m_ArmSectionType;
    }
    return heroes;
}

MutablePtr<BattleUnitData> BattleUnitData::Units(const BattleLogCorpsData& corps, const ArmUnitData& unit)
{
    const auto stack = MakePtr<BattleUnitData>();
    stack->m_BattleUnitType = BattleUnitType::Unit;
    stack->m_Name = unit.Name();
    stack->m_ArmUnitType = unit.m_UnitType;
    stack->m_ArmSectionType = unit.m_ArmSectionType;
    stack->m_ArmAttackType = unit.m_AttackType;
    stack->m_HP = corps.m_ArmUnitCount;
    // The gauge is measured against the group's size, not the starting count. With 500 units and a
    // group of 200 it stays full until fewer than 200 are left; 150 units give 0.75.
    stack->m_MaxHP = corps.m_AttackGroupUnitCount;
    stack->m_Priority = corps.m_Priority;
    return stack;
}

// The order of the calls matters: when a hero falls, the first one added who still stands is
// shown. Only the commander's priority becomes the card's.
void BattleUnitData::AddBattleHeroData(const BattleLogHeroData& hero)
{
    m_HeroIDList.push_back(hero.m_HeroID);
    if (!m_HeroHPDict.Contains(hero.m_HeroID))
        m_HeroHPDict.Set(hero.m_HeroID, hero.m_HitPoint);
    if (hero.m_HeroID == m_HeroID)
        m_Priority = hero.m_Priority;
    m_HP += hero.m_HitPoint;
    m_MaxHP += hero.m_HitPoint;
}

void BattleUnitData::AddHeroProfileInfo(int heroID, BattleHeroAtlasInfo portrait)
{
    m_HeroAtlasInfoDict.Add(heroID, std::move(portrait), "BattleUnitData::AddHeroProfileInfo");
}

// Fallen heroes still count, because their entries stay in the map.
bool BattleUnitData::IsExistHero(int heroID) const
{
    return m_HeroHPDict.Contains(heroID);
}

BattleUnitData::BattleHeroAtlasInfo BattleUnitData::GetHeroProfileInfo(int heroID)
{
    if (m_HeroAtlasInfoDict.Contains(heroID))
        m_CurMainHeroID = heroID;
    return m_HeroAtlasInfoDict.Get(heroID);
}

// If nobody stands, the card keeps the hero it showed last.
void BattleUnitData::CheckMainHeroProfile()
{
    for (const auto& [heroID, hitPoint] : m_HeroHPDict)
        if (hitPoint > 0)
        {
            m_CurMainHeroID = heroID;
            return;
        }
}

int64_t BattleUnitData::SetDamageData(const TurnAttackTargetData& hit)
{
    // Widened before subtracting, so that the difference can't overflow an `int`.
    const int64_t hitPointsLeft = int64_t(hit.m_ATKTGHeroHitPoint) - hit.m_ATKTGReducedHitPoint;
    // The wall must be tested before the units, because `IsHero` is false for it too and its loss
    // is in hit points, not in units killed.
    if (hit.IsWall())
    {
        m_HP = hitPointsLeft;
        return hit.m_ATKTGReducedHitPoint;
    }
    if (!hit.IsHero())
    {
        m_HP = SaturatedDifference(hit.m_ATKTGUnitCount, hit.m_ATKTGKilledCount);
        return hit.m_ATKTGKilledCount;
    }

    if (IsExistHero(hit.m_ATKTGHeroID))
    {
        // Stored before `CheckMainHeroProfile` runs, which would otherwise still find the fallen
        // hero standing.
        m_HeroHPDict.Set(hit.m_ATKTGHeroID, hitPointsLeft);
        if (hitPointsLeft <= 0)
            CheckMainHeroProfile();
    }
    else
        WarnMissingKey("BattleUnitData::SetDamageData", std::to_string(hit.m_ATKTGHeroID));
    // `m_HP` is the sum over all heroes, so the hit is subtracted instead of storing one hero's
    // rest. With heroes of 300 and 200, a hit of 120 on the first leaves 180 for that hero and 380
    // for the card.
    m_HP -= hit.m_ATKTGReducedHitPoint;
    return hit.m_ATKTGReducedHitPoint;
}

float BattleUnitData::Progress() const
{
    return m_MaxHP == 0 ? 0 : float(std::min(double(m_HP) / double(m_MaxHP), 1.0));
}

// ---- Unit totals of one side in battle

void BattleArmInfoData::InitAddArmUnit(ArmSectionType section, int64_t unitCount)
{
    m_ArmUnitTotalDict.Set(section, SaturatedSum(GetArmUnitCount(section), unitCount));
    // Taken anew after each addition, so add all sections before the first loss. Sections of 100
    // and 50 give 150; after a loss of 30 the progress is 120 / 150 = 0.8.
    m_StartCount = GetTotalArmUnitCount();
}

void BattleArmInfoData::AddArmUnit(ArmSectionType section, int64_t value)
{
    if (int64_t* count = m_ArmUnitTotalDict.Find(section))
        *count = SaturatedSum(*count, value);
}

int64_t BattleArmInfoData::GetTotalArmUnitCount() const
{
    return TotalOf(m_ArmUnitTotalDict);
}

float BattleArmInfoData::GetTotalArmUnitProgress() const
{
    return m_StartCount == 0 ? 0 : float(double(GetTotalArmUnitCount()) / double(m_StartCount));
}
