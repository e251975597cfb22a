#pragma once
// A kind of attack, and how well it does against each kind of armour.

#include "Project/Data/Common/Record.h"

struct ArmAttackData
{
    explicit ArmAttackData(const TableRow& row);

    std::string AttackTypeName() const { return FormatText(m_AttackTypeNameFmID); }

    GLEnum::ArmAttackType m_AttackType{};
    int64_t m_AttackTypeNameFmID = 0;
    float m_LightArmorCoef = 0;
    float m_HeavyArmorCoef = 0;
    float m_MagicArmorCoef = 0;
};
