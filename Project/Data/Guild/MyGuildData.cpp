#include "Project/Data/Guild/MyGuildData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildQuestData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <cmath>

namespace
{
using Resource = GLEnum::GuildResourceType;
using Reward = GLEnum::QuestRewardType;
using Status = GLEnum::GuildDiplomacyStatus;

constexpr std::pair<Reward, Resource> REWARDS[] = {
    {Reward::GuildDiamond, Resource::Diamond}, {Reward::GuildGold, Resource::Gold},
    {Reward::GuildWater, Resource::Water},     {Reward::GuildFire, Resource::Fire},
    {Reward::GuildLight, Resource::Light},     {Reward::GuildWind, Resource::Wind},
    {Reward::GuildEarth, Resource::Earth},     {Reward::GuildBloodTax, Resource::BloodTax}};

double RequestIntervalFactor()
{
    return Guilds().GetReducingGuildDiplomacyReqIntervalEffectValue();
}
} // namespace

MyGuildData::MyGuildData(const Json& reply)
    : GuildDetailData(reply), GuildOffice(reply), m_Description(reply.GetString("Description")),
      m_Notice(reply.GetString("Notice")), m_MemberCount(reply.GetInt("GuildMemberCount")),
      m_DiplomacyReqTime(GetTime(reply, "DiplomacyReqTime")),
      m_SlaveDiplomacyTime(GetTime(reply, "SlaveDiplomacyTime")),
      m_BankruptcyStateStartTime(GetTime(reply, "BankruptcyStateStartTime")), m_JoinFlag(reply.GetInt("JoinFlag") == 0),
      m_ShrineCount(reply.GetInt("ShrineCount")), m_MemberVilCount(reply.GetInt("MemberVilCount")),
      m_Contribution(reply.GetDouble("Contribution")), m_UsableContribution(reply.GetDouble("UsableContribution")),
      m_DailyDonationCount(reply.GetInt("DailyDonationCount")),
      m_DailyDonationMaxCount(reply.GetInt("DailyDonationMaxCount")), m_JoinState(reply.GetInt("JoinState") > 0),
      m_JoinTime(GetTime(reply, "JoinTime")), m_RequestMemberCount(reply.GetInt("RequestMemberCount")),
      m_InactiveMemberCount(reply.GetInt("InactiveMemberCount")), m_Togetherness(reply.GetFloat("Togetherness")),
      m_OccupiedCapitalCount(reply.GetInt("OccupiedCapitalCount"))
{
    m_MasterGuildID = reply.GetLong("MasterGuildID");
    for (const Json& markID : reply.GetList("GuildMarkList"))
        m_GuildMarkBuyList.push_back(markID.AsInt());
    // The guild's hitlist and treaties don't concern a player who has only asked to join.
    if (m_JoinState)
    {
        for (const Json& userID : reply.GetList("GuildBlockUserIDList"))
            AddGuildBlockUserID(userID.AsLong());
        for (const Json& row : reply.GetList("DiplomacyList"))
            m_GuildDiplomacyDict.Add(row.GetLong("GuildID"), row.GetEnum<Status>("DiplomacyType"),
                                     "GuildData::AddGuildDiplomacy");
    }
    ExtractGuildResource(reply);
    for (const Json& row : reply.GetList("GuildBuildingActiveList"))
        m_BuildingActiveDict.Add(row.GetInt("BuildingType"), row.GetInt("BuildingLevel"),
                                 "GuildData::AddGuildBuildingActive");
}

void MyGuildData::Renew(MyGuildData now)
{
    now.m_BuildingLevelDict = std::move(m_BuildingLevelDict);
    now.m_BuildingConstructDict = std::move(m_BuildingConstructDict);
    now.m_BuildingUsingDict = std::move(m_BuildingUsingDict);
    now.m_GuildQuestDataDict = std::move(m_GuildQuestDataDict);
    *this = std::move(now);
}

void MyGuildData::IncreaseGuildResData(Resource type, int64_t count)
{
    UpdateGuildResData(type, SaturatedSum(GetGuildResCount(type), count));
}

void MyGuildData::UpdateGuildResData(Resource type, int64_t count)
{
    if (m_GuildResDict.Contains(type))
        m_GuildResDict.Set(type, count);
    else
        WarnMissingKey("MyGuildData::UpdateGuildResData", NameOf(type));
}

void MyGuildData::ExtractGuildResource(const Json& reply)
{
    if (!Tells(reply, "GuildResourceList"))
        return;
    OrderedMap<Resource, int64_t> stock;
    for (const Json& row : reply.GetList("GuildResourceList"))
        stock.Add(row.GetEnum<Resource>("ResourceType"), row.GetLong("ResourceCount"), "MyGuildData::AddGuildResData");
    m_GuildResDict = std::move(stock);
}

void MyGuildData::ExtraGuildDiaCount(const Json& reply)
{
    UpdateGuildResData(Resource::Diamond, NewValue(reply, "GuildDiaCount", GetGuildDiaCount()));
}

void MyGuildData::ExtractGuildRewardData(const QuestMissionData& mission)
{
    for (const auto& [type, resource] : REWARDS)
        if (const Ptr<MissionRewardData> reward = mission.m_RewardDataDict.Get(type))
            IncreaseGuildResData(resource, reward->RewardCount());
}

void MyGuildData::SetBankruptcyStateStartTime(DateTime time)
{
    m_BankruptcyStateStartTime = time;
    EditUser().m_GuildBankruptcyStartTime = time;
}

Status MyGuildData::GetGuildDiplomacy(int64_t guildID) const
{
    const Status* status = m_GuildDiplomacyDict.Find(guildID);
    if (!status)
        return Status::None;
    return IsSlaveGuild() && *status == Status::Dependency ? Status::Master : *status;
}

void MyGuildData::SetGuildDiplomacy(int64_t guildID, Status status)
{
    m_GuildDiplomacyDict.Set(guildID, status);
}

float MyGuildData::DiplomacyProgressValue() const
{
    const GuildCodeData& table = GuildTable();
    if (IsSlaveGuild())
        return TimeMgr().GetTimeProgressValue(m_SlaveDiplomacyTime, double(table.m_IndependenceReqInterval));
    return TimeMgr().GetTimeProgressValue(m_DiplomacyReqTime,
                                          RequestIntervalFactor() * double(table.m_DiplomacyReqInterval));
}

int64_t MyGuildData::DiplomacyRemainingSeconds() const
{
    const GuildCodeData& table = GuildTable();
    if (IsSlaveGuild())
        return SecondsLeft(DiplomacyProgressValue(), table.m_IndependenceReqInterval);
    const float unshortened = (1 - DiplomacyProgressValue()) * float(table.m_DiplomacyReqInterval);
    return ToLong(std::ceil(RequestIntervalFactor() * unshortened));
}

int MyGuildData::GetBlockUserMaxCount() const
{
    return ToInt(GetGuildBuffEffectValue(GLEnum::GuildBuffEffectType::PlusBlockUserCount));
}

bool MyGuildData::IsGuildBlockUser(int64_t userID) const
{
    return std::ranges::count(m_GuildBlockUserIDList, userID) > 0;
}

void MyGuildData::AddGuildBlockUserID(int64_t userID)
{
    if (!IsGuildBlockUser(userID))
        m_GuildBlockUserIDList.push_back(userID);
    else
        WarnRepeatedKey("MyGuildData::AddGuildBlockUserID", std::to_string(userID));
}

void MyGuildData::RemoveGuildBlockUserID(int64_t userID)
{
    if (std::erase(m_GuildBlockUserIDList, userID) == 0)
        Log::Warning("MyGuildData::RemoveGuildBlockUserID(" + std::to_string(userID) + ") key has not existed!");
}

bool MyGuildData::IsBuyedGuildMark(int markID) const
{
    return std::ranges::count(m_GuildMarkBuyList, markID) > 0;
}

void MyGuildData::BuyGuildMark(int markID)
{
    m_GuildMarkBuyList.push_back(markID);
    SetGuildMarkID(markID);
}

Ptr<GuildQuestData> MyGuildData::GetGuildQuestData(int64_t orderedID) const
{
    for (const auto& [questID, quest] : m_GuildQuestDataDict)
        if (quest->GetSubQuestDataByOrderedID(orderedID))
            return quest;
    return nullptr;
}

Ptr<GuildSubQuestData> MyGuildData::GetUserGuildQuestData(int64_t orderedID) const
{
    const Ptr<GuildQuestData> quest = GetGuildQuestData(orderedID);
    return quest ? quest->GetSubQuestDataByOrderedID(orderedID) : nullptr;
}

void MyGuildData::ExtractGuildQuestData(const Json& reply)
{
    Store<int, GuildQuestData> quests;
    for (const Json& row : reply.GetList("GuildQuestList"))
    {
        const auto mission = MakePtr<GuildSubQuestData>(row.GetLong("OrderedID"), row);
        if (!mission->MissionData())
            continue;
        Ptr<GuildQuestData>& quest = quests[mission->m_QuestData->m_ID];
        if (!quest)
            quest = MakePtr<GuildQuestData>();
        Edit(quest)->AddSubQuestData(mission);
    }
    m_GuildQuestDataDict = std::move(quests);
}

Ptr<GuildSubQuestData> MyGuildData::ExtractGuildQuestData(int64_t orderedID, const Json& reply)
{
    const Edit<GuildSubQuestData> mission = GetUserGuildQuestData(orderedID);
    if (mission && UserQuestData::IsCarriedBy(reply))
        *mission = GuildSubQuestData(orderedID, reply);
    return mission;
}

void MyGuildData::SetGuildSubQuestStateEnd(int64_t orderedID)
{
    if (const Ptr<GuildQuestData> quest = GetGuildQuestData(orderedID))
        for (const auto& [missionID, mission] : quest->m_SubQuestDataDict)
            if (mission->m_OrderedID != orderedID)
                Edit(mission)->m_ProgressType = GLEnum::GuildQuestProgressType::EndMission;
}
