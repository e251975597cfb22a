#pragma once
// The attack, armour and other values of units now (`Cur`), and after a research or the transfer of a skill (`Next`).

#include "Project/Data/Common/Record.h"

struct ArmUnitData;

struct ArmUnitTechBuffData
{
    struct ArmUnitBuffData
    {
        Ptr<ArmUnitData> m_ArmUnitData;
        int64_t m_CurAttackPoint = 0;
        int64_t m_CurArmorPoint = 0;
        int64_t m_CurHitPoint = 0;
        int64_t m_CurMovingPoint = 0;
        int64_t m_CurConvoyPoint = 0;
        int64_t m_CurReqFoodPoint = 0;
        int64_t m_NextAttackPoint = 0;
        int64_t m_NextArmorPoint = 0;
        int64_t m_NextHitPoint = 0;
        int64_t m_NextMovingPoint = 0;
        int64_t m_NextConvoyPoint = 0;
        int64_t m_NextReqFoodPoint = 0;
    };

    std::vector<Ptr<ArmUnitBuffData>> m_ArmUnitDataList;
};
