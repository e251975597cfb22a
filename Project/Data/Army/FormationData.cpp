#include "Project/Data/Army/FormationData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/TableReading.h"

FormationData::PositionData::PositionData(const TableRow& row)
{
    READ_FIELDS(row, m_PositionID, m_ArmSection, m_PostionType);
}

FormationData::EffectData::EffectData(const TableRow& row)
{
    READ_FIELDS(row, m_EffectType, m_EffectValue, m_DescriptionFmID);
    m_EffectArmUnitList = row.Ints("EffectArmUnitList");
}

FormationData::FormationData(const TableRow& row)
{
    READ_FIELDS(row, m_FormationID, m_FormationTitleFmID, m_ProfileSpriteName);
    m_PositionDataDict =
        ReadStore<PositionData>(row, "PositionList", &PositionData::m_PositionID, "FormationData::Add PositionData");
    m_EffectDataList = ReadRecords<EffectData>(row, "EffectList");
}

bool FormationData::EffectData::HasEffectArmUnitType(int unitType) const
{
    return std::ranges::count(m_EffectArmUnitList, unitType) > 0;
}

std::string FormationData::Description() const
{
    std::string text;
    for (const Ptr<EffectData>& effect : m_EffectDataList)
        text += (effect == m_EffectDataList.front() ? "" : "\n") + effect->Description();
    return text;
}

OrderedMap<int, GLEnum::ArmSectionType> FormationData::GetPositionArmSectionData() const
{
    OrderedMap<int, GLEnum::ArmSectionType> sections;
    for (const auto& [id, position] : m_PositionDataDict)
        sections.Set(id, position->m_ArmSection);
    return sections;
}

double FormationData::GetEffectData(GLEnum::BuffEffectType effectType, int unitType) const
{
    double sum = 0;
    for (const Ptr<EffectData>& effect : m_EffectDataList)
        if (effect->m_EffectType == effectType && effect->HasEffectArmUnitType(unitType))
            sum += RoundEven(effect->m_EffectValue, 3);
    return sum;
}
