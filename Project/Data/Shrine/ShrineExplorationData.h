#pragma once
// The exploration that a shrine offers at one level of its hellgate. Each level has its own exploration.

#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Common/Record.h"

struct ShrineExplorationData
{
    using RewardData = CommonRewardBase;

    explicit ShrineExplorationData(const TableRow& row);

    std::string Title() const { return FormatText(m_TitleFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }

    int m_HellgateBuildingLevel = 0;
    int64_t m_TitleFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    std::string m_EssenceIconSpriteName;
    std::string m_ItemIconSpriteName;
    double m_HellItemProb = 0;
    int m_MemberMaxCount = 0;
    std::vector<Ptr<RewardData>> m_RewardList;
};
