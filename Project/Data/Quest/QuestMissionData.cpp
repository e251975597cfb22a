#include "Project/Data/Quest/QuestMissionData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/TableReading.h"
#include "Project/Data/GLEnum/QuestEndType.h"

MissionEndCondition::MissionEndCondition(const TableRow& row)
{
    READ_FIELDS(row, m_Condition1, m_Condition2, m_Condition3, m_Condition4, m_Condition5);
    m_ID = row.Int("ConditionID");
    m_EndType = row.Enum<GLEnum::QuestEndType>("ConditionType");
}

int64_t MissionRewardData::RewardCount() const
{
    const int64_t count = CommonRewardBase::RewardCount();
    return m_FixRewardValue == 0 ? count : RoundToLong(static_cast<float>(count) * (m_FixRewardValue + 1));
}

QuestMissionData::QuestMissionData(const TableRow& row)
{
    READ_FIELDS(row, m_ReqTime, m_VisualNovelID);
    m_ID = row.Int("MissionID");
    m_TitleFmID = row.Long("MissionTitleFmID");
    m_MessageFmID = row.Long("MissionMessageFmID");
    m_EndConditionDict = ReadStore<MissionEndCondition>(row, "EndConditionList", &MissionEndCondition::m_ID,
                                                        "QuestMissionData::AddEndCoditionData");
    m_RewardDataDict = ReadStore<MissionRewardData>(row, "MissionRewardList", &MissionRewardData::m_RewardType,
                                                    "QuestMissionData::AddRewardData");
}

Ptr<MissionEndCondition> QuestMissionData::GetEndCoditionData(int id) const
{
    return m_EndConditionDict.Get(id, "QuestMissionData::GetEndCoditionData");
}

Ptr<MissionEndCondition> QuestMissionData::GetEndConditionData(GLEnum::QuestEndType type) const
{
    for (const auto& [id, condition] : m_EndConditionDict)
        if (condition->m_EndType == type)
            return condition;
    return nullptr;
}

Ptr<MissionRewardData> QuestMissionData::GetRewardData(GLEnum::QuestRewardType type) const
{
    return m_RewardDataDict.Get(type, "QuestMissionData::GetRewardData");
}

std::vector<Ptr<MissionRewardData>> QuestMissionData::GetRewardDataList() const
{
    return Sorted(m_RewardDataDict.Values());
}

std::vector<Ptr<CommonRewardBase>> QuestMissionData::GetCommonRewardDataList() const
{
    const auto rewards = GetRewardDataList();
    return {rewards.begin(), rewards.end()};
}

bool QuestMissionData::HasHeroReward() const
{
    return std::ranges::any_of(m_RewardDataDict.Values(), &CommonRewardBase::IsHeroCard);
}

bool QuestMissionData::HasConsumeDiamonReward() const
{
    const auto isCost = [this](GLEnum::QuestRewardType type)
    { return HasRewardData(type) && GetRewardData(type)->RewardCount() < 0; };
    return isCost(GLEnum::QuestRewardType::Diamond) || isCost(GLEnum::QuestRewardType::GuildDiamond);
}

bool QuestMissionData::HasPrice() const
{
    const auto isTaken = [](const Ptr<MissionRewardData>& reward)
    { return reward->RewardCount() < 0 || reward->m_RewardType == GLEnum::QuestRewardType::HeroItemTaken; };
    return std::ranges::any_of(m_RewardDataDict.Values(), isTaken);
}

int QuestMissionData::RewardUpgradeHeroID() const
{
    const Ptr<MissionRewardData> upgrade = m_RewardDataDict.Get(GLEnum::QuestRewardType::UpgradeHeroCard);
    return upgrade ? upgrade->m_RewardTarget : -1;
}
