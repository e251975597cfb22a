#include "Project/Data/Story/VisualNovelData.h"

#include "Project/Data/Common/TableRow.h"

VisualNovelData::VisualNovelData(const TableRow& row)
{
    READ_FIELDS(row, m_StartSceneID, m_DescriptionFmID, m_Category, m_Order);
    m_ID = row.Int("VisualNovelID");
}

VisualNovelCategoryData::VisualNovelCategoryData(const TableRow& row)
{
    READ_FIELDS(row, m_CategoryID, m_CategoryTitleFmID, m_SubTitleFmID, m_DescriptionFmID, m_ProfileSpriteName,
                m_MissionID);
    m_MainQuestFlag = row.Int("MainQuestFlag") > 0;
}

VisualNovelCharData::VisualNovelCharData(const TableRow& row)
{
    READ_FIELDS(row, m_ID);
    m_NameFmID = row.Long("CN");
    m_AtlasName = row.Text("AN");
    m_HeadSprite = row.Text("HN");
    m_BodySprite = row.Text("BN");
    m_EffectSprite = row.Text("EN");
    m_HeadPosX = row.Float("HPX");
    m_HeadPosY = row.Float("HPY");
    m_EffectPosX = row.Float("EPX");
    m_EffectPosY = row.Float("EPY");
}

VisualNovelNPCData::VisualNovelNPCData(const TableRow& row)
{
    m_ID = row.Int("NPCID");
    m_NameFmID = row.Long("NPCNameFmID");
}
