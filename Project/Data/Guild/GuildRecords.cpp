#include "Project/Data/Guild/GuildRecords.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <cmath>

using Status = GLEnum::GuildDiplomacyStatus;

GuildBaseData::GuildBaseData(const Json& row, const std::string& side) : m_GuildID(row.GetLong(side + "GuildID"))
{
    if (m_GuildID == NO_GUILD)
        return;
    m_GuildMarkID = row.GetInt(side + "GuildMarkID");
    m_GuildName = row.GetString(side + "Name");
    m_Ranking = row.GetLong(side + "Ranking");
}

bool GuildBaseData::IsMyGuild() const
{
    return Guilds().IsSameGuild(m_GuildID);
}

void GuildBaseData::SetGuildMarkID(int markID)
{
    m_GuildMarkID = markID;
    EditUser().ChangeUserGuildMark(m_GuildID, markID);
}

void GuildBaseData::SetGuildName(const std::string& name)
{
    m_GuildName = name;
    EditUser().ChangeUserGuildName(m_GuildID, name);
}

GuildMasterBaseData::GuildMasterBaseData(const Json& row)
    : GuildBaseData(row), m_MasterUserID(row.GetLong("MasterUserID")),
      m_MasterNickName(row.GetString("MasterNickName")), m_RankingPoint(row.GetLong("RankingPoint")),
      m_CreatedTime(GetTime(row, "CreatedTime"))
{
}

bool GuildMasterBaseData::IsGuildMaster() const
{
    return m_MasterUserID == User().m_UserID;
}

void GuildMasterBaseData::SetMasterUserID(int64_t userID)
{
    m_MasterUserID = userID;
    m_MasterNickName = Guilds().GetGuildMemberMemberName(userID);
}

GuildDetailData::GuildDetailData(const Json& row)
    : GuildMasterBaseData(row), m_GuildMemberMaxCount(row.GetInt("GuildMemberMaxCount"))
{
    m_IsBankruptcy = row.GetInt("GuildBankruptcyState") > 0;
}

GuildListData::GuildListData(const Json& row)
    : GuildDetailData(row), m_MemberCount(row.GetInt("MemberCount")), m_IsJoin(row.GetInt("JoinFlag") == 0),
      m_DiplomacyStatus(row.GetEnum<Status>("DiplomacyType")), m_IsDiplomacy(row.GetInt("DiplomacyFlag") > 0),
      m_DiplomacyTime(GetTime(row, "DiplomacyTime")), m_IsSlave(row.GetInt("SlaveFlag") > 0)
{
}

Status GuildListData::DiplomacyStatus() const
{
    if (IsMyGuild())
        return Status::MyGuild;
    if (const GuildData& guilds = Guilds(); guilds.IsSlaveGuild())
        return guilds.MyGuild()->m_MasterGuildID == m_GuildID ? Status::Master : Status::Stop;
    return m_IsBankruptcy ? Status::Bankruptcy : m_DiplomacyStatus;
}

GuildInfoData::GuildInfoData(const Json& row)
    : GuildDetailData(row), m_Description(row.GetString("Description")), m_WarReqCount(row.GetInt("WarReqCount")),
      m_DiplomacyDeleteCount(row.GetInt("DiplomacyDeleteCount")), m_MemberCount(row.GetInt("MemberCount"))
{
    m_MasterGuildID = row.GetLong("MasterGuildID");
}

InviteData::InviteData(const Json& row)
    : GuildMasterBaseData(row), m_MemberCount(row.GetInt("MemberCount")),
      m_GuildMemberMaxCount(row.GetInt("GuildMemberMaxCount")), m_IsJoin(row.GetInt("JoinFlag") == 0),
      m_ReqGuildFlag(row.GetInt("ReqGuildFlag") == 0), m_InvitationTime(GetTime(row, "InvitationTime"))
{
}

DiplomacyBaseData::DiplomacyBaseData(const Json& row)
    : GuildBaseData(row), m_DiplomacyStatus(row.GetEnum<Status>("DiplomacyType")),
      m_DiplomacyTime(GetTime(row, "DiplomacyTime"))
{
}

int64_t DiplomacyBaseData::DiplomacyRemainingSeconds() const
{
    const DateTime end = m_DiplomacyTime.AddSeconds(double(GuildTable().m_DiplomacyReqDurationTime));
    return std::max<int64_t>(0, ToLong(std::ceil(TimeMgr().GetRemainTime(end).TotalSeconds())));
}

DiplomacyReqData::DiplomacyReqData(const Json& row)
    : DiplomacyBaseData(row), m_NickName(row.GetString("NickName")), m_DGuildID(row.GetLong("DGuildID"))
{
}

int DiplomacyReqData::CompareTo(const DiplomacyReqData& other) const
{
    return Compare(std::tie(m_DiplomacyTime, other.m_GuildID), std::tie(other.m_DiplomacyTime, m_GuildID));
}

DiplomacyStateData::DiplomacyStateData(const Json& row, bool isSlave) : DiplomacyBaseData(row)
{
    if (isSlave && m_DiplomacyStatus == Status::Dependency)
        m_DiplomacyStatus = Status::Master;
}

int DiplomacyStateData::CompareTo(const DiplomacyStateData& other) const
{
    if (m_Ranking > 0 && other.m_Ranking > 0 && m_Ranking != other.m_Ranking)
        return Compare(m_Ranking, other.m_Ranking);
    return Compare(other.m_GuildID, m_GuildID);
}

DependencyData::DependencyData(const Json& row)
    : GuildBaseData(row), m_MasterNickName(row.GetString("MasterNickName")), m_TaxGoldCount(row.GetLong("TaxGoldCount"))
{
}

DiplomacyHistoryData::DiplomacyHistoryData(const Json& row)
    : m_HistoryID(row.GetLong("HistoryID")), m_IconType(row.GetEnum<GLEnum::GuildDiplomacyReqType>("IconType")),
      m_ContentsFmID(row.GetLong("ContentsFmID")), m_Contents(row.GetString("Contents")),
      m_HistoryTime(GetTime(row, "HistoryTime"))
{
}

std::string DiplomacyHistoryData::Contents() const
{
    return LocalStringMgr().FormatCode().GetFormatContents(m_ContentsFmID, m_Contents);
}

GuildAllianceInfo::GuildAllianceInfo(const Json& reply) : m_SGuildData(MakePtr<GuildBaseData>(reply, "S"))
{
    if (m_SGuildData->m_GuildID == GuildBaseData::NO_GUILD)
        return;
    m_DGuildData = MakePtr<GuildBaseData>(reply, "D");
    if (m_DGuildData->m_GuildID == GuildBaseData::NO_GUILD)
        return;
    for (const Json& row : reply.GetList("SAllianceList"))
        m_SAllianceList.push_back(MakePtr<GuildBaseData>(row));
    for (const Json& row : reply.GetList("DAllianceList"))
        m_DAllianceList.push_back(MakePtr<GuildBaseData>(row));
}
