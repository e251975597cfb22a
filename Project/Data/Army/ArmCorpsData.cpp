#include "Project/Data/Army/ArmCorpsData.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

namespace
{
using Hero = TerritoryData::Hero;

// Computes the attack, armour and other values of a set of units. They include the buffs of the set's holding,
// commander and corps. Without a holding, they are the values of the unit table.
struct Valuation
{
    Valuation(const ArmCorpsData& set, bool isCorps) : units(set), holding(set.m_TerritoryData.Get())
    {
        if (!holding || set.m_CommanderHiredID == -1)
            return;
        commander = holding->GetHeroData(set.m_CommanderHiredID).Get();
        if (const Ptr<TerritoryData> current = CurrTerritory(); current && isCorps)
            corps = current->GetHeroCorpsData(set.m_CommanderHiredID).Get();
    }

    template <class Visit>
    void ForEach(Visit visit) const
    {
        for (const auto& [type, count] : units.m_ArmUnitDict)
            if (const Ptr<ArmUnitData> unit = DM::Inst().GetArmUnitData(type); !unit)
                Log::Warning(Format("ArmCorpsData::GetArmUnitData({0}) : ArmUnitData has not found!", type));
            else if (!section || unit->m_ArmSectionType == section)
                visit(*unit, count);
    }

    template <class Number>
    Number Total(Number (Valuation::*valueOf)(const ArmUnitData&) const) const
    {
        Number total = 0;
        ForEach([&](const ArmUnitData& unit, int64_t count) { total += (this->*valueOf)(unit)*Number(count); });
        return total;
    }

    int64_t Attack(const ArmUnitData& unit) const
    {
        return holding ? holding->GetUnitBuffAttackPoint(commander, unit, true, corps) : unit.m_AttackUnitPoint;
    }

    int64_t Armor(const ArmUnitData& unit) const
    {
        return holding ? holding->GetUnitBuffArmorPoint(commander, unit, true, corps) : unit.ArmorPoint();
    }

    int64_t Hits(const ArmUnitData& unit) const
    {
        return holding ? holding->GetUnitBuffHitPoint(commander, unit, true, corps) : unit.m_HitPoint;
    }

    int64_t Speed(const ArmUnitData& unit) const
    {
        return holding ? holding->GetUnitBuffMovingPoint(commander, unit, true, corps) : unit.m_MovingPoint;
    }

    int64_t Load(const ArmUnitData& unit) const
    {
        return holding ? holding->GetUnitBuffConvoyPoint(commander, unit, corps) : unit.m_ConvoyPoint;
    }

    int64_t Food(const ArmUnitData& unit) const
    {
        return holding ? holding->GetUnitBuffBattleReqFood(commander, unit, corps) : unit.m_BattleReqFood;
    }

    double RawFood(const ArmUnitData& unit) const
    {
        return holding ? holding->GetUnitBuffBattleRawReqFood(commander, unit, corps) : unit.m_BattleReqFood;
    }

    const ArmCorpsData& units;
    const TerritoryData* holding;
    Hero commander = nullptr;
    const HeroCorpsData* corps = nullptr;
    std::optional<GLEnum::ArmSectionType> section; // if empty, all sections count
};

// `isCorps`: whether to include the bonus of the commander's corps.
Valuation ForAttack(const ArmCorpsData& set, bool isCorps)
{
    Valuation valuation(set, true);
    // Update the corps' stored bonus even if `isCorps` is false, since the units' load depends on the bonus too.
    if (valuation.corps && !set.m_ArmUnitDict.IsEmpty())
        valuation.corps->GetSectionBuff();
    if (!isCorps)
        valuation.corps = nullptr;
    return valuation;
}

Valuation Under(Hero commander, GLEnum::ArmSectionType section, Valuation valuation)
{
    valuation.commander = commander;
    valuation.section = section;
    return valuation;
}
} // namespace

void ArmCorpsData::SetArmUnitCount(int unitType, int64_t count)
{
    if (count < 0)
        Log::Warning(Format("ArmCoprsData::AddArmUnitCount({0}) : ArmUnitCount can't be less than zero!", unitType));
    if (count > 0)
        m_ArmUnitDict.Set(unitType, count);
    else
        m_ArmUnitDict.Remove(unitType);
}

void ArmCorpsTempData::SetArmUnitCount(int unitType, int64_t count)
{
    if (count != 0)
        m_ArmUnitDict.Set(unitType, count);
    else
        m_ArmUnitDict.Remove(unitType);
}

void ArmCorpsData::AddArmUnitCount(int unitType, int64_t count)
{
    SetArmUnitCount(unitType, SaturatedSum(GetArmUnitCount(unitType), count));
}

int64_t ArmCorpsData::GetAllArmUnitCount() const
{
    int64_t total = 0;
    for (const auto& [type, count] : m_ArmUnitDict)
        total = SaturatedSum(total, count);
    return total;
}

std::vector<Ptr<ArmUnitData>> ArmCorpsData::GetArmUnitList() const
{
    std::vector<Ptr<ArmUnitData>> units;
    for (const auto& [type, count] : m_ArmUnitDict)
        if (Ptr<ArmUnitData> unit = DM::Inst().GetArmUnitData(type))
            units.push_back(std::move(unit));
    return Sorted(std::move(units));
}

int64_t ArmCorpsData::GetCorpsAttackPoint(bool isCorps) const
{
    return ForAttack(*this, isCorps).Total(&Valuation::Attack);
}

int64_t ArmCorpsData::GetCorpsArmorPoint(bool isCorps) const
{
    return Valuation(*this, isCorps).Total(&Valuation::Armor);
}

int64_t ArmCorpsData::GetCorpsHitPoint(bool isCorps) const
{
    return Valuation(*this, isCorps).Total(&Valuation::Hits);
}

int64_t ArmCorpsData::GetCorpsBattleReqFood() const
{
    return Valuation(*this, true).Total(&Valuation::Food);
}

double ArmCorpsData::GetCorpsBattleRawReqFood() const
{
    return Valuation(*this, true).Total(&Valuation::RawFood);
}

int64_t ArmCorpsData::GetCorpsConvoyPoint() const
{
    return Valuation(*this, true).Total(&Valuation::Load);
}

int64_t ArmCorpsData::GetCorpsMovingPoint() const
{
    const Valuation valuation(*this, true);
    int64_t slowest = INT64_MAX;
    valuation.ForEach(
        [&](const ArmUnitData& unit, int64_t count)
        {
            if (count > 0)
                slowest = std::min(slowest, valuation.Speed(unit));
        });
    return slowest == INT64_MAX ? 0 : slowest;
}

int64_t ArmCorpsData::GetCommanderCorpsAttackPoint(Hero heroData, GLEnum::ArmSectionType armSectionType,
                                                   bool isCorps) const
{
    return Under(heroData, armSectionType, ForAttack(*this, isCorps)).Total(&Valuation::Attack);
}

int64_t ArmCorpsData::GetCommanderCorpsArmorPoint(Hero heroData, GLEnum::ArmSectionType armSectionType,
                                                  bool isCorps) const
{
    return Under(heroData, armSectionType, Valuation(*this, isCorps)).Total(&Valuation::Armor);
}
