#pragma once
// Anything that has army units. It gives their count for each type, and totals such as their attack points.

#include "Engine/Core/Ptr.h"

#include <cstdint>
#include <vector>

struct ArmUnitData;

struct IArmCorpsData
{
    virtual ~IArmCorpsData() = default;

    virtual void SetArmUnitCount(int unitType, int64_t count) = 0;
    virtual void AddArmUnitCount(int unitType, int64_t count) = 0;
    virtual int64_t GetArmUnitCount(int unitType) const = 0;
    virtual int64_t GetCorpsUnitCount() const = 0;
    virtual int64_t GetCorpsAttackPoint() const = 0;
    virtual int64_t GetCorpsArmorPoint() const = 0;
    virtual int64_t GetCorpsHitPoint() const = 0;
    virtual int64_t GetCorpsBattleReqFood() const = 0;
    // The speed of the slowest unit or hero; 0 if there are none.
    virtual int64_t GetCorpsMovingPoint() const = 0;
    virtual int64_t GetCorpsConvoyPoint() const = 0;
    virtual std::vector<int> GetArmUnitTypeList() const = 0;
    // The table's records of the unit types, sorted by `ArmUnitData::CompareTo`. Types that the table lacks are left
    // out.
    virtual std::vector<Ptr<ArmUnitData>> GetArmUnitList() const = 0;
    virtual void ClearArmUnitList() = 0;
};
