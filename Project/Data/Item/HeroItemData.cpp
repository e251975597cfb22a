#include "Project/Data/Item/HeroItemData.h"

#include "Engine/Core/Text.h"
#include "Project/Data/Common/TableReading.h"

HeroItemData::EffectData::EffectData(const TableRow& row)
{
    READ_FIELDS(row, m_EquipEffectType, m_EffectValue, m_CollaboHeroID, m_CollaboEffectValue, m_DescriptionFmID,
                m_Correction);
    m_BuffEffectType = row.Enum<GLEnum::BuffEffectType>("EffectType");
    m_HeroItemEffectCategory = row.Enum<GLEnum::HeroItemEffectCategory>("EffectCategory");
    m_PercentFlag = row.Int("PercentFlag") == 1;
    m_EffectArmUnitList = ReadDistinct(row, "EffectArmUnitList", "HeroItemData::EffectData::AddEffecteeData");
}

HeroItemData::RewardData::RewardData(const TableRow& row)
{
    READ_FIELDS(row, m_RewardVal1, m_RewardVal2, m_RewardVal3, m_RewardVal4);
}

HeroItemData::EquipEffectData::EquipEffectData(const TableRow& row)
{
    READ_FIELDS(row, m_EquipEffectType, m_EnchantIncRate, m_ProfileSpriteName);
}

HeroItemData::EnchantData::EnchantData(const TableRow& row)
{
    READ_FIELDS(row, m_EnchantValue, m_Grade, m_ReqEssence, m_Probability, m_PlusReqDiamond, m_PlusProbability);
}

HeroItemData::HeroItemData(const TableRow& row)
{
    READ_FIELDS(row, m_ItemID, m_ItemCategory, m_ItemType, m_Value, m_NameFmID, m_DescriptionFmID, m_ProfileSpriteName);
    m_ItemGrade = row.Enum<GLEnum::ItemGrade>("Grade");
    m_ItemAttribute = row.Enum<GLEnum::ItemAttribute>("Attribute");
    m_EffectList = ReadRecords<EffectData>(row, "EffectList");
    m_RewardList = ReadRecords<RewardData>(row, "RewardList");
}

int HeroItemData::CompareTo(const HeroItemData& other) const
{
    const auto kind = [](const HeroItemData& item)
    { return std::tie(item.m_ItemCategory, item.m_ItemType, item.m_ItemGrade, item.m_ItemAttribute); };
    if (const int order = Compare(kind(*this), kind(other)))
        return order;
    const int order = Text::CompareIgnoringCase(Name(), other.Name());
    return order != 0 ? order : Compare(m_ItemID, other.m_ItemID);
}
