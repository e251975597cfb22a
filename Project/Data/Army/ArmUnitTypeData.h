#pragma once
// How many units there are in each section of the army.

#include "Project/Data/GLEnum/Army.h"

#include <array>
#include <string>

struct ArmUnitTypeData
{
    // Adds to the total of the unit's section.
    void SetArmUnitData(int unitType, int64_t unitCount);
    int64_t Count(GLEnum::ArmSectionType section) const;
    // For the log.
    std::string ToString() const;

private:
    std::array<int64_t, size_t(GLEnum::ArmSectionType::Count)> m_Counts{};
};
