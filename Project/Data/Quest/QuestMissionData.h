#pragma once
// One mission of a quest: what it asks and what it gives.

#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Common/Record.h"

namespace GLEnum
{
enum class QuestEndType : int;
}

struct MissionEndCondition
{
    explicit MissionEndCondition(const TableRow& row);

    int m_ID = 0;
    GLEnum::QuestEndType m_EndType{};
    int64_t m_Condition1 = 0; // the end type defines what the five numbers mean
    int m_Condition2 = 0;
    int m_Condition3 = 0;
    int m_Condition4 = 0;
    int m_Condition5 = 0;
};

struct MissionRewardData : CommonRewardBase
{
    using CommonRewardBase::CommonRewardBase;

    // The amount in the table, raised by the fraction `m_FixRewardValue`.
    int64_t RewardCount() const override;

    float m_FixRewardValue = 0;
};

struct QuestMissionData
{
    explicit QuestMissionData(const TableRow& row);

    std::string Title() const { return FormatText(m_TitleFmID); }
    std::string Message() const { return FormatText(m_MessageFmID); }
    bool HasVisualNovel() const { return m_VisualNovelID >= 0; }

    Ptr<MissionEndCondition> GetEndCoditionData(int id) const;
    // The first condition of this type. Null, without a warning, if there is none.
    Ptr<MissionEndCondition> GetEndConditionData(GLEnum::QuestEndType type) const;
    bool HasEndCondition(GLEnum::QuestEndType type) const { return bool(GetEndConditionData(type)); }

    Ptr<MissionRewardData> GetRewardData(GLEnum::QuestRewardType type) const;
    // Both lists are in display order.
    std::vector<Ptr<MissionRewardData>> GetRewardDataList() const;
    std::vector<Ptr<CommonRewardBase>> GetCommonRewardDataList() const;
    bool HasRewardData(GLEnum::QuestRewardType type) const { return m_RewardDataDict.Contains(type); }
    bool HasHeroReward() const;
    // Whether finishing the mission costs diamonds, the player's or the guild's.
    bool HasConsumeDiamonReward() const;
    // Whether finishing the mission costs anything at all.
    bool HasPrice() const;
    // The ID of the new hero if the reward replaces a hero by a better one, otherwise -1.
    int RewardUpgradeHeroID() const;

    int m_ID = 0;
    int64_t m_TitleFmID = 0;
    int64_t m_MessageFmID = 0;
    int m_ReqTime = 0; // seconds; below 1 there is no limit
    int m_VisualNovelID = 0;
    Store<int, MissionEndCondition> m_EndConditionDict;
    Store<GLEnum::QuestRewardType, MissionRewardData> m_RewardDataDict;
};
