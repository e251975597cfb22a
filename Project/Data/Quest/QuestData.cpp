#include "Project/Data/Quest/QuestData.h"

#include "Project/Data/Common/TableReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Manage/ManageInfoData.h"

QuestData::QuestData(const TableRow& row)
{
    READ_FIELDS(row, m_QuestType, m_DailyQuestType, m_QuestTarget, m_DescriptionFmID);
    m_ID = row.Int("QuestID");
    m_TitleFmID = row.Long("QuestTitleFmID");
    m_ProfileSprite = row.Text("ProfileSpriteName");
    m_MissionDataDict =
        ReadStore<QuestMissionData>(row, "MissionDataList", &QuestMissionData::m_ID, "QuestData::AddMissionData");
}

void QuestData::UpdateRewardRates(const QuestMissionData& mission) const
{
    const bool isMerchant =
        m_QuestType == GLEnum::QuestType::Daily && m_DailyQuestType == GLEnum::DailyQuestType::Merchant;
    for (const auto& [type, reward] : mission.m_RewardDataDict)
        if (!Guilds().IsMyGuildBankruptcy())
            Edit(reward)->m_FixRewardValue = 0;
        else if (isMerchant && reward->RewardCount() >= 1)
            Edit(reward)->m_FixRewardValue = Tuning().m_BkcyGuildMerchantQuestRewardIncRate;
}
