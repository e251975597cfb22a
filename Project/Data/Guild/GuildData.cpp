#include "Project/Data/Guild/GuildData.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
using Request = GLEnum::GuildDiplomacyReqType;
using Status = GLEnum::GuildDiplomacyStatus;
using Icon = GLEnum::PopupIconType;

constexpr double BUILDING_CHECK_PAUSE = 1;
constexpr float MOST_SHRINE_ACTION_CUT = 0.99f;

struct StatusLook
{
    Status status;
    Caption caption;
    Icon icon;
};

constexpr StatusLook STATUS_LOOKS[] = {
    {Status::None, Caption::GuildStatusNeutral, Icon::None},
    {Status::Alliance, Caption::GuildStatusAlliance, Icon::Alliance},
    {Status::Peace, Caption::GuildStatusPeace, Icon::DemandPeace},
    {Status::War, Caption::GuildStatusWar, Icon::War},
    {Status::Dependency, Caption::GuildStatusDependency, Icon::Dependency},
    {Status::Armistice, Caption::GuildStatusArmistice, Icon::Armistice},
    {Status::Bankruptcy, Caption::GuildStatusBankruptcy, Icon::None},
    {Status::MyGuild, Caption::GuildStatusMyGuild, Icon::None},
    {Status::Master, Caption::GuildStatusMaster, Icon::DiplomacyMaster},
    {Status::Stop, Caption::GuildStatusHold, Icon::None},
};

StatusLook LookOf(Status status)
{
    const StatusLook* look = std::ranges::find(STATUS_LOOKS, status, &StatusLook::status);
    return look != std::end(STATUS_LOOKS) ? *look : StatusLook{status, Caption::None, Icon::None};
}

bool NamesNoGuild(const Json& reply)
{
    return reply.GetLong("GuildID") == GuildBaseData::NO_GUILD;
}

// The guilds on the page of the guild list that was loaded last, and the results of the last search. A guild that is in
// both is returned twice, since it has two records.
std::vector<Ptr<GuildListData>> AllListed(const GuildData& guilds)
{
    std::vector<Ptr<GuildListData>> listed = guilds.GetGuildListDataList();
    std::ranges::copy(guilds.GetGuildSearchDataList(), std::back_inserter(listed));
    return listed;
}
} // namespace

const GuildData& DM::GuildData() const
{
    return App().Single<::GuildData>();
}

GuildData& DM::GuildData()
{
    return App().Single<::GuildData>();
}

GuildData::GuildData() = default;
GuildData::~GuildData() = default;

// ---- The player's guild

bool GuildData::HasJoinedGuild() const
{
    return m_MyGuildData && m_MyGuildData->m_JoinState;
}

bool GuildData::IsSlaveGuild() const
{
    return m_MyGuildData && m_MyGuildData->IsSlaveGuild();
}

bool GuildData::IsMyGuildBankruptcy() const
{
    return HasJoinedGuild() && m_MyGuildData->m_IsBankruptcy;
}

bool GuildData::IsSameGuild(int64_t guildID) const
{
    return HasJoinedGuild() && m_MyGuildData->m_GuildID == guildID;
}

bool GuildData::IsAllowAccess(GLEnum::GuildAuthorityType type) const
{
    return m_MyGuildData && m_MyGuildData->IsAllowAccess(type);
}

bool GuildData::CheckGuildConstructionLineCount() const
{
    return m_MyGuildData &&
           m_MyGuildData->GuildBuildingContructingCount() < m_MyGuildData->GuildBuildingContructMaxCount();
}

void GuildData::ExtractMyGuildInfo(const Json& reply)
{
    const bool wasMember = HasJoinedGuild();
    const auto guild = NamesNoGuild(reply) ? nullptr : MakePtr<MyGuildData>(reply);
    if (guild && guild->m_JoinState && IsSameGuild(guild->m_GuildID))
        m_MyGuildData->Renew(*guild);
    else
        m_MyGuildData = guild;
    if (m_MyGuildData)
        m_MyGuildData->SetBankruptcyStateStartTime(m_MyGuildData->m_BankruptcyStateStartTime);
    else
        m_IsJoinReq = false;
    EditUser().ChangeUserGuild(HasJoinedGuild() ? &*m_MyGuildData : nullptr);
    if (!wasMember && HasJoinedGuild())
        EditUser().CheckQuestEndCondition(GLEnum::QuestEndType::Guild);
    MyGuildDataChangeCallBack.Raise();
}

void GuildData::ExtractGuildBuildingData(const Json& reply)
{
    if (!m_MyGuildData || NamesNoGuild(reply))
        return;
    m_MyGuildData->ExtractGuildBuildingData(reply);
    MyGuildBuildingUpdateCallBack.Raise();
}

void GuildData::ClearMyGuildInfo()
{
    m_MyGuildData = nullptr;
    m_IsJoinReq = false;
    EditUser().ChangeUserGuild(nullptr);
    MyGuildDataResetCallBack.Raise();
}

void GuildData::UpdateMyGuildData(const std::set<GLEnum::ChattingMessageType>& channels) const
{
    if (m_MyGuildData && channels.contains(GLEnum::ChattingMessageType::Guild))
        ReadMyGuild();
}

void GuildData::ReadMyGuild()
{
    HttpNetMgr().MyGuildInfo(
        [](const Ptr<CommonCBData>& result)
        {
            if (result->ResCode != CommonCBData::SUCCESS || !Guilds().HasJoinedGuild())
                return;
            Guilds().MyGuildDataUpdateCallBack.Raise();
            HttpNetMgr().GuildBuildingList({});
        });
}

void GuildData::MyGuildUpdate()
{
    const Edit<MyGuildData> guild = m_MyGuildData;
    if (!guild)
        return;
    if (guild->m_IsBankruptcy && TimeMgr().GetTimeProgressValue(guild->m_BankruptcyStateStartTime,
                                                                double(GuildTable().m_BankruptcyDurationTime)) >= 1)
    {
        guild->m_IsBankruptcy = false;
        MyGuildDataUpdateCallBack.Raise();
    }
    if (App().Time().Now(Clock::Real) >= m_NextBuildingCheck && guild->HasRunOutTask())
        CheckBuildings();
}

// Loads the guild's buildings again after a construction or a paid period of use has ended. If the request fails, the
// client ends the construction or the period without the server.
void GuildData::CheckBuildings()
{
    m_NextBuildingCheck = std::numeric_limits<double>::infinity();
    HttpNetMgr().GuildBuildingList(
        [this](const Ptr<CommonCBData>& result)
        {
            m_NextBuildingCheck = App().Time().Now(Clock::Real) + BUILDING_CHECK_PAUSE;
            if (!m_MyGuildData)
                return;
            // The guild's buildings can change the income of the current holding. This request loads the new income.
            if (result->ResCode == CommonCBData::SUCCESS)
                return HttpNetMgr().TerritoryItemUsingList({});
            m_MyGuildData->CompleteRunOutTasks();
            MyGuildBuildingUpdateCallBack.Raise();
        });
}

// ---- Buffs that the guild's buildings give

double GuildData::GetGuildBuffEffectValue(Buff type) const
{
    return m_MyGuildData ? m_MyGuildData->GetGuildBuffEffectValue(type) : 0;
}

double GuildData::More(Buff type, int unitType) const
{
    return 1 + (m_MyGuildData ? m_MyGuildData->GetGuildBuffEffectValue(type, unitType) : 0);
}

double GuildData::GetReducingShrineActionIntervalEffectValue() const
{
    return 1 - std::min<double>(GetGuildBuffEffectValue(Buff::ReducingShrineActionInterval), MOST_SHRINE_ACTION_CUT);
}

// ---- Loaded guilds, members, invitations and join requests

std::string GuildData::GetGuildMemberMemberName(int64_t userID) const
{
    const Ptr<MemberData> member = GetGuildMemberData(userID);
    return member ? member->m_NickName : "";
}

std::string GuildData::GetGuildMemberMgrMemberName(int64_t userID) const
{
    const Ptr<MemberMgrData> member = GetGuildMemberMgrData(userID);
    return member ? member->m_NickName : "";
}

void GuildData::RemoveGuildMemberMgrData(int64_t userID)
{
    const Edit<MemberMgrData> member = m_GuildMemberMgrDataDict.Get(userID, "GuildData::RemoveGuildMemberMgrData");
    if (!m_GuildMemberMgrDataDict.Remove(userID) || !m_MyGuildData)
        return;
    --m_MyGuildData->m_MemberCount;
    m_MyGuildData->m_RankingPoint -= member->m_RankingPoint;
    m_MyGuildData->m_InactiveMemberCount -= member->IsInactive();
}

void GuildData::ExtractGuildInfoData(const Json& reply)
{
    m_GuildInfoData = NamesNoGuild(reply) ? nullptr : MakePtr<GuildInfoData>(reply);
}

void GuildData::ExtractGuildListData(const Json& reply)
{
    m_GuildListDataDict =
        ReadStore<GuildListData>(reply, "GuildList", &GuildListData::m_GuildID, "GuildData::AddGuildListData");
}

void GuildData::ExtractGuildSearchData(const Json& reply)
{
    m_GuildSearchDataDict =
        ReadStore<GuildListData>(reply, "GuildList", &GuildListData::m_GuildID, "GuildData::AddGuildSearchData");
}

void GuildData::ExtractGuildInviteData(const Json& reply)
{
    m_GuildInviteDataDict =
        ReadStore<InviteData>(reply, "GuildInvitationList", &InviteData::m_GuildID, "GuildData::AddGuildInviteData");
}

void GuildData::ExtractGuildMemberData(const Json& reply)
{
    m_GuildMemberDataDict =
        ReadStore<MemberData>(reply, "MemberList", &MemberData::m_UserID, "GuildData::AddGuildMemberData");
}

void GuildData::ExtractGuildMemberMgrData(const Json& reply)
{
    m_GuildMemberMgrDataDict =
        ReadStore<MemberMgrData>(reply, "MemberList", &MemberMgrData::m_UserID, "GuildData::AddGuildMemberMgrData");
    if (m_MyGuildData)
        m_MyGuildData->m_InactiveMemberCount =
            int(std::ranges::count_if(GetGuildMemberMgrDataList(), &MemberMgrData::IsInactive));
}

void GuildData::ExtractGuildRequestData(const Json& reply)
{
    m_GuildRequestDataDict =
        ReadStore<RequestData>(reply, "GuildRequestList", &RequestData::m_UserID, "GuildData::AddGuildRequestData");
    if (m_MyGuildData)
        m_MyGuildData->m_RequestMemberCount =
            int(std::ranges::count(GetGuildRequestDataList(), false, &RequestData::m_ReqGuildFlag));
}

// ---- Guild diplomacy

std::vector<Ptr<DiplomacyStateData>> GuildData::GetDiplomacyStateDataList(Status status) const
{
    return m_DiplomacyStateDataDict.Get(status).Values();
}

std::vector<Ptr<DiplomacyHistoryData>> GuildData::GetDiplomacyHistoryDataList() const
{
    return Sorted(m_DiplomacyHistoryDataDict.Values());
}

std::vector<Ptr<DiplomacyReqData>> GuildData::GetDiplomacyReqDataList() const
{
    return Sorted(m_DiplomacyReqDataDict.Values());
}

Caption GuildData::GetDiplomacyStatus(Status status)
{
    return LookOf(status).caption;
}

Icon GuildData::GetGuildDiplomacyIconType(Status status)
{
    return LookOf(status).icon;
}

void GuildData::MyGuildDiplomacyUpdate(Request type, int64_t guildID)
{
    if (m_MyGuildData)
        FollowDiplomacyRequest(type, guildID);
    for (const Edit<GuildListData> listed : AllListed(*this))
    {
        if (listed->m_GuildID != guildID)
            continue;
        listed->m_IsDiplomacy = false;
        if (type >= Request::AskAlliance && type <= Request::RequestIndependence)
            listed->m_DiplomacyStatus =
                type == Request::DeclarationWar || type == Request::Armistice ? Status::War : Status::None;
    }
    MyGuildChangeDiplomacyCallBack.Raise();
}

// Updates the player's guild after a diplomacy request. Some requests take effect at once, such as a declaration of
// war. For the rest, the other guild must agree first.
void GuildData::FollowDiplomacyRequest(Request type, int64_t guildID)
{
    m_MyGuildData->m_DiplomacyReqTime = TimeMgr().ServerTime();
    switch (type)
    {
    case Request::DeclarationWar: m_MyGuildData->SetGuildDiplomacy(guildID, Status::War); break;
    case Request::CancelPeaceTreaty:
    case Request::RenounceAnAlliance:
        m_MyGuildData->RemoveGuildDiplomacy(guildID);
        m_DiplomacyStateDataDict[type == Request::CancelPeaceTreaty ? Status::Peace : Status::Alliance].Remove(guildID);
        break;
    case Request::RequestIndependence:
        m_MyGuildData->m_MasterGuildID = GuildBaseData::NO_GUILD;
        m_MyGuildData->RemoveGuildDiplomacy(guildID);
        // As a vassal, the guild shared the allies and enemies of its master guild. It loses them now.
        for (const auto& [status, partners] : m_DiplomacyStateDataDict)
            for (const auto& [id, partner] : partners)
                m_MyGuildData->RemoveGuildDiplomacy(id);
        m_DiplomacyStateDataDict.Clear();
        for (const Edit<GuildListData> listed : AllListed(*this))
            listed->m_DiplomacyStatus = Status::None;
        MyGuildDataUpdateCallBack.Raise();
        break;
    default: break;
    }
}

void GuildData::ExtractAllianceInfoData(const Json& reply)
{
    m_GuildAllianceInfo = MakePtr<GuildAllianceInfo>(reply);
}

void GuildData::ExtractDiplomacyListData(const Json& reply, bool isSlave)
{
    decltype(m_DiplomacyStateDataDict) groups;
    for (const Json& row : reply.GetList("DiplomacyList"))
    {
        const auto state = MakePtr<DiplomacyStateData>(row, isSlave);
        groups[state->m_DiplomacyStatus].Add(state->m_GuildID, state, "GuildData::AddDiplomacyStateData");
    }
    m_DiplomacyHistoryDataDict = ReadStore<DiplomacyHistoryData>(
        reply, "HistoryList", &DiplomacyHistoryData::m_HistoryID, "GuildData::AddDiplomacyHistoryData");
    m_DiplomacyStateDataDict = std::move(groups);
}

void GuildData::ExtractDiplomacyReqListData(const Json& reply)
{
    m_DiplomacyReqDataDict = ReadStore<DiplomacyReqData>(reply, "DiplomacyReqList", &DiplomacyReqData::m_GuildID,
                                                         "GuildData::AddDiplomacyReqData");
}

void GuildData::ExtractDependencyDataList(const Json& reply)
{
    m_DependencyDataDict = ReadStore<DependencyData>(reply, "GuildTradeTaxList", &DependencyData::m_GuildID,
                                                     "GuildData::AddDependencyData");
}
