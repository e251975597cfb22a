#pragma once
// The finished stories of one category, which the player can watch again.

#include "Project/Data/Story/VisualNovelData.h"

struct VisualNovelReplayData
{
    struct ReplayData
    {
        int CompareTo(const ReplayData& other) const { return Compare(m_VisualNovelOrder, other.m_VisualNovelOrder); }

        int m_VisualNovelID = 0;
        std::string m_Title;
        std::string m_ProfileName; // the name of the story's picture
        int m_VisualNovelOrder = 0;
    };

    bool Equals(const VisualNovelReplayData& other) const { return GetHashCode() == other.GetHashCode(); }
    int GetHashCode() const { return m_VisualNovelCategoryData->m_CategoryID; }

    Ptr<VisualNovelCategoryData> m_VisualNovelCategoryData;
    std::vector<Ptr<ReplayData>> m_VNReplayDataList; // sorted by `m_VisualNovelOrder`
};
