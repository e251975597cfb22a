#pragma once
// A quest as the code table defines it, with its missions. A quest that the player has been given is a UserQuestData.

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
    // Raises the merchant's rewards while the player's guild is bankrupt. Call this before the rewards of a mission are
    // shown, since the client later credits the amounts that were shown.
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
