#include "Project/Data/Story/VisualNovelDataMgr.h"

#include "Project/Data/Common/TableReading.h"

VisualNovelDataMgr::VisualNovelDataMgr() = default;
VisualNovelDataMgr::~VisualNovelDataMgr() = default;

void VisualNovelDataMgr::Clear()
{
    m_Table = {};
}

void VisualNovelDataMgr::Load(const TableRow& table)
{
    Table next;
    next.categories = ReadStore<VisualNovelCategoryData>(table, "CategoryList", &VisualNovelCategoryData::m_CategoryID,
                                                         "VisualNovelDataMgr::AddCategoryData");
    next.stories = ReadStore<VisualNovelData>(table, "VisualNovelDataList", &VisualNovelData::m_ID,
                                              "VisualNovelDataMgr::AddVisualNovelData");
    next.characters = ReadStore<VisualNovelCharData>(table, "CharacterList", &VisualNovelCharData::m_ID,
                                                     "VisualNovelDataMgr::AddCharacterData");
    next.npcs =
        ReadStore<VisualNovelNPCData>(table, "NPCList", &VisualNovelNPCData::m_ID, "VisualNovelDataMgr::AddNPCData");
    for (const TableRow& row : table.List("MapTypeList"))
        next.mapColors.Add(row.Int("StatusType"), row.Text("ColorValue"), "VisualNovelDataMgr::AddMapTypeData");

    for (const int categoryID : next.categories.Keys())
        for (const auto& [storyID, story] : next.stories)
            if (HasBit(story->m_Category, categoryID))
                next.categoriesOfStory[storyID].push_back(categoryID);
    m_Table = std::move(next);
}

Ptr<VisualNovelCategoryData> VisualNovelDataMgr::GetCategoryData(int id) const
{
    return m_Table.categories.Get(id, "VisualNovelDataMgr::GetCategoryData");
}

Ptr<VisualNovelData> VisualNovelDataMgr::GetVisualNovelData(int id) const
{
    return m_Table.stories.Get(id, "VisualNovelDataMgr::GetVisualNovelData");
}

Ptr<VisualNovelCharData> VisualNovelDataMgr::GetCharacterData(int id) const
{
    return m_Table.characters.Get(id, "VisualNovelDataMgr::GetCharacterData");
}

Ptr<VisualNovelNPCData> VisualNovelDataMgr::GetNPCData(int id) const
{
    return m_Table.npcs.Get(id, "VisualNovelDataMgr::GetNPCData");
}

std::string VisualNovelDataMgr::GetMapTypeColor(int type) const
{
    return m_Table.mapColors.Get(type, "VisualNovelDataMgr::GetMapTypeColor");
}

std::vector<int> VisualNovelDataMgr::GetCategoryIDList(int visualNovelID) const
{
    return m_Table.categoriesOfStory.Get(visualNovelID);
}
