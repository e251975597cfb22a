#pragma once
// Holds the story table. The scenes of a story are not in it: they are fetched when the story is played.

#include "Project/Data/Story/VisualNovelData.h"

class VisualNovelDataMgr
{
public:
    VisualNovelDataMgr();
    ~VisualNovelDataMgr();

    // Replaces the table, or throws and leaves it as it was.
    void Load(const TableRow& table);
    void Clear();

    // A miss gives none, with a warning.
    Ptr<VisualNovelCategoryData> GetCategoryData(int id) const;
    Ptr<VisualNovelData> GetVisualNovelData(int id) const;
    Ptr<VisualNovelCharData> GetCharacterData(int id) const;
    Ptr<VisualNovelNPCData> GetNPCData(int id) const;
    std::string GetMapTypeColor(int type) const;

    // The categories that a story belongs to, in the order of the table.
    std::vector<int> GetCategoryIDList(int visualNovelID) const;

private:
    struct Table
    {
        Store<int, VisualNovelCategoryData> categories;
        Store<int, VisualNovelData> stories;
        Store<int, VisualNovelCharData> characters;
        Store<int, VisualNovelNPCData> npcs;
        OrderedMap<int, std::string> mapColors;
        OrderedMap<int, std::vector<int>> categoriesOfStory;
    };

    Table m_Table;
};
