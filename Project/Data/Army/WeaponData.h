#pragma once

#include "Project/Data/Common/Record.h"

struct WeaponData
{
    explicit WeaponData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }

    GLEnum::WeaponType m_WeaponType{};
    GLEnum::WeaponCategory m_WeaponCategory{};
    int64_t m_NameFmID = 0;
    std::string m_ProfileSpriteName;
};
