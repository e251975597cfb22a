#pragma once
// A quest with its missions.

#include "Project/Data/Quest/QuestMissionData.h"

struct QuestData
{
    explicit QuestData(const TableRow& row);

    std::string Title() const { return FormatText(m_TitleFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    Ptr<QuestMissionData> GetMissionData(int id) const
    {
        return m_MissionDataDict.Get(id, "QuestData::GetMissionData");
    }
    // While the own guild is bankrupt the merchant pays more. Whoever shows a mission's rewards calls this first, and
    // what was shown is what the client credits.
    void UpdateRewardRates(const QuestMissionData& mission) const;

    bool Equals(const QuestData& other) const { return m_ID == other.m_ID; }
    int GetHashCode() const { return m_ID; }

    int m_ID = 0;
    GLEnum::QuestType m_QuestType{};
    GLEnum::DailyQuestType m_DailyQuestType{};
    GLEnum::QuestTargetType m_QuestTarget{};
    int64_t m_TitleFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSprite;
    Store<int, QuestMissionData> m_MissionDataDict;
};
