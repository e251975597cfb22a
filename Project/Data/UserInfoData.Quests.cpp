#include "Project/Data/UserInfoData.h"
#include "Engine/Core/Format.h"
#include "Project/Data/Common/News.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Quest/QuestStateData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"

using namespace GLEnum;
using QuestList = UserInfoData::QuestList;

namespace
{
bool IsMerchant(const UserQuestData& quest)
{
    return quest.m_QuestData->m_DailyQuestType == DailyQuestType::Merchant;
}

bool IsOfType(const UserQuestData& quest, QuestType type)
{
    return quest.m_QuestData && quest.m_QuestData->m_QuestType == type;
}

bool IsMerchantDaily(const UserQuestData& quest)
{
    return IsOfType(quest, QuestType::Daily) && IsMerchant(quest);
}

// Only a quest that the player has accepted can run out of time.
bool IsIn(const UserQuestData& quest, QuestProgressType progress, bool includeTimeoutData)
{
    const bool isTaken = progress == QuestProgressType::Ordered || progress == QuestProgressType::Reward;
    return quest.m_ProgressType == progress && (!isTaken || includeTimeoutData || quest.IsQuestProgressive());
}

bool IsValid(const UserQuestData& quest)
{
    return quest.IsNew() || quest.IsOrdered() || quest.IsReward();
}

bool IsFinishedMain(const UserQuestData& quest)
{
    return quest.IsFinish() && IsOfType(quest, QuestType::Main);
}

QuestStateData StateOf(const QuestList& quests)
{
    QuestStateData state;
    for (const Ptr<UserQuestData>& quest : quests)
        state.Add(quest->m_OrderedID, quest->m_ProgressType);
    return state;
}

// Players don't see a quest without a mission. On a test server an alert reports it to the authors of the tables.
bool HasMission(const UserQuestData& quest)
{
    if (quest.MissionData())
        return true;
    Log::Warning(Format("UserInfoData::AddUserQuestData({0}) key is no mission data.", quest.m_OrderedID));
    if (HttpNetMgr().ServerID() >= GLConst::TEST_SERVER_ID)
        News::Inst().Alert.Raise("Error", Format("OrderedID : {0} has wrong quest data.", quest.m_OrderedID), {});
    return false;
}

OrderedMap<QuestProgressType, int> ReadCounts(const Json& reply, std::string_view list)
{
    OrderedMap<QuestProgressType, int> counts;
    for (const Json& entry : reply.GetList(list))
        counts.Set(entry.GetEnum<QuestProgressType>("ProgressType"), entry.GetInt("QuestCount"));
    return counts;
}

// Whether to read the quest's new state when one of its missions has ended. For premium quests, the client ignores it.
bool IsReadAtItsEnd(const Ptr<UserQuestData>& quest)
{
    return quest && quest->m_QuestData && !IsOfType(*quest, QuestType::Premium);
}
} // namespace

void UserInfoData::AddUserQuestData(const Ptr<UserQuestData>& quest)
{
    if (HasMission(*quest))
        m_UserQuestDataDict.Add(quest->m_OrderedID, quest, "UserInfoData::AddUserQuestData");
}

Ptr<UserQuestData> UserInfoData::GetUserQuestData(int64_t orderedID) const
{
    return m_UserQuestDataDict.Get(orderedID, "UserInfoData::GetUserQuestData");
}

// ---- Lists of quests

QuestList UserInfoData::GetUserQuestList(QuestProgressType progress, bool includeTimeoutData) const
{
    return GetUserQuestList(progress, DailyQuestType::Normal, includeTimeoutData);
}

QuestList UserInfoData::GetUserQuestList(QuestProgressType progress, DailyQuestType dailyType,
                                         bool includeTimeoutData) const
{
    return Where(m_UserQuestDataDict,
                 [&](const UserQuestData& quest)
                 {
                     return IsIn(quest, progress, includeTimeoutData) &&
                            (dailyType == DailyQuestType::Merchant ? IsMerchantDaily(quest) : !IsMerchant(quest));
                 });
}

QuestList UserInfoData::GetUserQuestList(QuestProgressType progress, QuestType questType, bool includeTimeoutData) const
{
    QuestList quests = GetUserQuestList(progress, includeTimeoutData);
    std::erase_if(quests, [&](const Ptr<UserQuestData>& quest) { return !IsOfType(*quest, questType); });
    return quests;
}

QuestList UserInfoData::GetUserQuestListWithCheckEvent(QuestProgressType progress, bool isEvent) const
{
    QuestList quests = GetUserQuestList(progress, false);
    std::erase_if(quests,
                  [&](const Ptr<UserQuestData>& quest) { return IsOfType(*quest, QuestType::Event) != isEvent; });
    return quests;
}

QuestList UserInfoData::GetUserQuestValidList(QuestTypes types) const
{
    return Sorted(Where(m_UserQuestDataDict,
                        [&](const UserQuestData& quest) {
                            return std::ranges::count(types, quest.m_QuestData->m_QuestType) > 0 &&
                                   !IsMerchant(quest) && IsValid(quest);
                        }));
}

QuestList UserInfoData::GetUserQuestValidList(QuestType type) const
{
    return GetUserQuestValidList(std::vector{type});
}

QuestList UserInfoData::GetUserMerchantQuestValidList() const
{
    return Sorted(Where(m_UserQuestDataDict,
                        [](const UserQuestData& quest) { return IsMerchantDaily(quest) && IsValid(quest); }));
}

QuestList UserInfoData::GetUserQuestReplayList() const
{
    return Sorted(Where(m_UserQuestDataDict, std::mem_fn(&UserQuestData::IsFinish)));
}

QuestStateData UserInfoData::GetQuestState(QuestListType list) const
{
    return StateOf(GetUserQuestValidList(QuestStateData::GetQuestType(list)));
}

QuestStateData UserInfoData::GetMerchantQuestState() const
{
    return StateOf(GetUserMerchantQuestValidList());
}

bool UserInfoData::IsUserQuest(QuestProgressType progress, QuestTypes types) const
{
    return std::ranges::any_of(types, [&](QuestType type) { return !GetUserQuestList(progress, type, false).empty(); });
}

bool UserInfoData::IsQuestComplete(QuestType type) const
{
    return std::ranges::all_of(GetUserQuestValidList(type), [](const Ptr<UserQuestData>& quest)
                               { return quest->m_QuestData->m_DailyQuestType == DailyQuestType::AllComplete; });
}

// ---- Main story quests

int UserInfoData::GetLastMainMissionID() const
{
    int last = 0;
    for (const Ptr<UserQuestData>& quest : Where(m_UserQuestDataDict, IsFinishedMain))
        last = std::max(last, quest->m_MissionID);
    return last;
}

bool UserInfoData::IsClearMainMissionID(int questID, int missionID) const
{
    return std::ranges::any_of(Where(m_UserQuestDataDict, IsFinishedMain), [&](const Ptr<UserQuestData>& quest)
                               { return quest->m_QuestData->m_ID == questID && quest->m_MissionID == missionID; });
}

Ptr<UserQuestData> UserInfoData::GetMainQuestData() const
{
    const ManageInfoData& manage = Tuning();
    for (const Ptr<UserQuestData>& quest : GetUserQuestList(QuestProgressType::New, false))
        if (quest->m_QuestData->m_ID == manage.m_PrimaryQuestID && quest->m_MissionID == manage.m_PrimaryQuestMissionID)
            return quest;
    return nullptr;
}

Ptr<UserQuestData> UserInfoData::GetMainQuestDataForVN() const
{
    for (const auto& [orderedID, quest] : m_UserQuestDataDict)
        if (quest->m_QuestData->m_ID == Tuning().m_PrimaryQuestID)
            return quest;
    return nullptr;
}

void UserInfoData::SetQuestChapter() const
{
    Config().LastMainQuestChapter.Set(DM::Inst().GetMainStartIntro(GetLastMainMissionID()));
}

// ---- Reading quests from server replies

void UserInfoData::ExtractUserQuestList(const Json& reply)
{
    QuestList quests;
    for (const Json& entry : reply.GetList("QuestList"))
        quests.push_back(MakePtr<UserQuestData>(entry.GetLong("OrderedID"), entry));
    if (const Edit<MyGuildData> guild = Guilds().MyGuild())
    {
        const bool wasBankrupt = std::exchange(guild->m_IsBankruptcy, reply.GetInt("GuildBankruptcyState") > 0);
        // Request the time when the bankruptcy began, which this reply lacks. Until that time is known, the client
        // assumes that the bankruptcy is over.
        if (guild->m_IsBankruptcy && !wasBankrupt)
            GuildData::ReadMyGuild();
    }

    m_UserQuestDataDict.Clear();
    for (const Ptr<UserQuestData>& quest : quests)
        AddUserQuestData(quest);
    SetQuestChapter();
    UserQuestListUpdatedCallBack.Raise();
}

void UserInfoData::ExtractUserQuestCount(const Json& reply)
{
    OrderedMap<QuestProgressType, int> counts = ReadCounts(reply, "QuestCountList");
    m_UserEventQuestCountDict = ReadCounts(reply, "EventQuestCountList");
    m_UserQuestCountDict = std::move(counts);
    UserQuestCountUpdatedCallBack.Raise();
}

void UserInfoData::ExtractUserQuestData(int64_t orderedID, const Json& reply)
{
    const Edit<UserQuestData> quest = GetUserQuestData(orderedID);
    if (!quest || !UserQuestData::IsCarriedBy(reply))
        return;
    UserQuestData now(orderedID, reply);
    if (!HasMission(now))
        return;
    *quest = std::move(now);
    UserQuestDataUpdatedCallBack.Raise(orderedID);
}

void UserInfoData::ExtractUserQuestEndData(int64_t orderedID, const Json& reply)
{
    if (IsReadAtItsEnd(GetUserQuestData(orderedID)))
        ExtractUserQuestData(orderedID, reply);
}

// ---- A shrine's quests

Ptr<UserQuestData> UserInfoData::GetShrineQuestData(int64_t orderedID) const
{
    return m_ShrineQuestDataDict.Get(orderedID, "UserInfoData::GetShrineQuestData");
}

QuestList UserInfoData::GetShrineQuestDataList() const
{
    return Sorted(m_ShrineQuestDataDict.Values());
}

void UserInfoData::ExtractShrineQuestList(const Json& reply)
{
    Store<int64_t, UserQuestData> quests;
    for (const Json& entry : reply.GetList("ShrineQuestList"))
    {
        const int64_t orderedID = entry.GetLong("OrderedID");
        quests.Add(orderedID, MakePtr<UserQuestData>(UserQuestData::OfShrine(orderedID, entry)),
                   "UserInfoData::AddShrineQuestData");
    }
    m_ShrineQuestDataDict = std::move(quests);
    ShrineQuestListUpdatedCallBack.Raise();
}

void UserInfoData::ExtractShrineQuestData(int64_t orderedID, const Json& reply)
{
    const Edit<UserQuestData> quest = GetShrineQuestData(orderedID);
    if (!quest || !UserQuestData::IsCarriedBy(reply))
        return;
    *quest = UserQuestData::OfShrine(orderedID, reply);
    ShrineQuestDataUpdatedCallBack.Raise(orderedID);
}

// In this reply, the progress is a QuestProgressType. In other replies about shrine quests, it is a
// ShrineQuestProgressType.
void UserInfoData::ExtractShrineQuestEndData(int64_t orderedID, const Json& reply)
{
    const Edit<UserQuestData> quest = GetShrineQuestData(orderedID);
    if (!IsReadAtItsEnd(quest) || !UserQuestData::IsCarriedBy(reply))
        return;
    *quest = UserQuestData(orderedID, reply);
    ShrineQuestDataUpdatedCallBack.Raise(orderedID);
}
