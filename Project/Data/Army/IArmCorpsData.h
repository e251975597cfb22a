#pragma once
// Whatever holds army units: a count for each type, and what they are worth together.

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
    // That of the slowest; 0 without units.
    virtual int64_t GetCorpsMovingPoint() const = 0;
    virtual int64_t GetCorpsConvoyPoint() const = 0;
    virtual std::vector<int> GetArmUnitTypeList() const = 0;
    // Sorted; without the types that the table lacks.
    virtual std::vector<Ptr<ArmUnitData>> GetArmUnitList() const = 0;
    virtual void ClearArmUnitList() = 0;
};
