#pragma once
// A set of army units. If the set belongs to a holding, the units' values include the holding's buffs. Otherwise they
// are the values of the unit table.

#include "Project/Data/Army/IArmCorpsData.h"
#include "Project/Data/Common/Record.h"
#include "Project/Data/Territory/HoldingRef.h"

struct TerritoryHeroData;

struct ArmCorpsData : IArmCorpsData
{
    ArmCorpsData() = default;
    explicit ArmCorpsData(HoldingRef holding) : m_TerritoryData(std::move(holding)) {}

    // `SetArmUnitCount` and `AddArmUnitCount` remove a unit type when its count falls to 0 or below.
    void SetArmUnitCount(int unitType, int64_t count) override;
    void AddArmUnitCount(int unitType, int64_t count) override;
    int64_t GetArmUnitCount(int unitType) const override { return m_ArmUnitDict.Get(unitType); }
    int64_t GetAllArmUnitCount() const;
    int64_t GetCorpsUnitCount() const override { return GetAllArmUnitCount(); }
    std::vector<int> GetArmUnitTypeList() const override { return m_ArmUnitDict.Keys(); }
    std::vector<Ptr<ArmUnitData>> GetArmUnitList() const override;
    void ClearArmUnitList() override { m_ArmUnitDict.Clear(); }

    // If `isCorps` is true, these three functions include the bonuses of the commander's corps.
    int64_t GetCorpsAttackPoint(bool isCorps) const;
    int64_t GetCorpsArmorPoint(bool isCorps) const;
    int64_t GetCorpsHitPoint(bool isCorps) const;
    int64_t GetCorpsAttackPoint() const override { return GetCorpsAttackPoint(false); }
    int64_t GetCorpsArmorPoint() const override { return GetCorpsArmorPoint(false); }
    int64_t GetCorpsHitPoint() const override { return GetCorpsHitPoint(false); }
    int64_t GetCorpsBattleReqFood() const override;
    double GetCorpsBattleRawReqFood() const;
    int64_t GetCorpsMovingPoint() const override;
    int64_t GetCorpsConvoyPoint() const override;
    // The attack or armour of one section's units under this commander. `heroData` is null for no commander.
    int64_t GetCommanderCorpsAttackPoint(const TerritoryHeroData* heroData, GLEnum::ArmSectionType armSectionType,
                                         bool isCorps) const;
    int64_t GetCommanderCorpsArmorPoint(const TerritoryHeroData* heroData, GLEnum::ArmSectionType armSectionType,
                                        bool isCorps) const;

    OrderedMap<int, int64_t> m_ArmUnitDict;
    HoldingRef m_TerritoryData;
    int64_t m_CommanderHiredID = -1;
};

// Changes to a set of units, so a count may be negative.
struct ArmCorpsTempData : ArmCorpsData
{
    using ArmCorpsData::ArmCorpsData;

    void SetArmUnitCount(int unitType, int64_t count) override;
};
