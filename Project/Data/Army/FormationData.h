#pragma once
// A formation of a corps: its positions and its effects.

#include "Project/Data/Common/Record.h"

struct FormationData
{
    struct PositionData
    {
        explicit PositionData(const TableRow& row);

        int m_PositionID = 0;
        GLEnum::ArmSectionType m_ArmSection{};
        GLEnum::HeroLikePosition m_PostionType{};
    };

    struct EffectData
    {
        explicit EffectData(const TableRow& row);

        std::string Description() const { return FormatText(m_DescriptionFmID); }
        bool HasEffectArmUnitType(int unitType) const;

        GLEnum::BuffEffectType m_EffectType{};
        double m_EffectValue = 0;
        int64_t m_DescriptionFmID = 0;
        std::vector<int> m_EffectArmUnitList;
    };

    explicit FormationData(const TableRow& row);

    std::string Title() const { return FormatText(m_FormationTitleFmID); }
    // The text that describes the formation's effects, with one line for each.
    std::string Description() const;
    std::vector<Ptr<PositionData>> PositionDataList() const { return m_PositionDataDict.Values(); }
    Ptr<PositionData> GetPositionData(int positionID) const { return m_PositionDataDict.Get(positionID); }
    OrderedMap<int, GLEnum::ArmSectionType> GetPositionArmSectionData() const;
    // The sum of the effects of this kind that apply to the unit.
    double GetEffectData(GLEnum::BuffEffectType effectType, int unitType) const;

    GLEnum::HeroFormation m_FormationID{};
    int64_t m_FormationTitleFmID = 0;
    std::string m_ProfileSpriteName;
    Store<int, PositionData> m_PositionDataDict;
    std::vector<Ptr<EffectData>> m_EffectDataList;
};
