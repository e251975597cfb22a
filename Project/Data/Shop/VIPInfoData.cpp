#include "Project/Data/Shop/VIPInfoData.h"

#include "Project/Data/Common/TableReading.h"

VIPInfoData::EffectData::EffectData(const TableRow& row)
{
    READ_FIELDS(row, m_EffectType, m_EffectValue, m_EffectNameFmID);
}

VIPInfoData::VIPInfoData(const TableRow& row)
{
    READ_FIELDS(row, m_VIPID, m_VIPLevel, m_VIPClass, m_VIPPoint, m_DescriptionFmID);
    m_IconSprite = row.Text("IconSpriteName");
    m_EffectDict = ReadStore<EffectData>(row, "EffectList", &EffectData::m_EffectType, "VIPInfoData::AddEffectData");
}
