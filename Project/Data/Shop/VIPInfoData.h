#pragma once
// A VIP level and what it grants.

#include "Project/Data/Common/Record.h"

struct VIPInfoData
{
    struct EffectData
    {
        explicit EffectData(const TableRow& row);

        std::string EffectName() const { return FormatText(m_EffectNameFmID); }

        GLEnum::VIPBuffEffectType m_EffectType{};
        double m_EffectValue = 0;
        int64_t m_EffectNameFmID = 0;
    };

    explicit VIPInfoData(const TableRow& row);

    std::string Description() const { return FormatText(m_DescriptionFmID); }
    Ptr<EffectData> GetEffectData(GLEnum::VIPBuffEffectType type) const { return m_EffectDict.Get(type); }
    int CompareTo(const VIPInfoData& other) const { return Compare(m_VIPLevel, other.m_VIPLevel); }

    int m_VIPID = 0;
    int m_VIPLevel = 0;
    GLEnum::VIPClassType m_VIPClass{};
    int m_VIPPoint = 0; // needed to reach this level
    int64_t m_DescriptionFmID = 0;
    std::string m_IconSprite;
    Store<GLEnum::VIPBuffEffectType, EffectData> m_EffectDict;
};
