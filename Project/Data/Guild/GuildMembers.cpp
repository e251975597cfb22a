#include "Project/Data/Guild/GuildMembers.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/SignalLight.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

GuildOffice::GuildOffice(const Json& row)
    : m_AuthorityID(row.GetInt("AuthorityID")), m_AuthorityNameValue(row.GetString("AuthorityNameValue"))
{
}

void GuildOffice::Appoint(int authorityID, const std::string& title)
{
    m_AuthorityID = authorityID;
    m_AuthorityNameValue = '"' + title + '"';
}

void GuildOffice::Dismiss()
{
    m_AuthorityID = 0;
    m_AuthorityNameValue.clear();
}

MemberBaseData::MemberBaseData(const Json& row)
    : GuildOffice(row), m_UserID(row.GetLong("MemberUserID")), m_NickName(row.GetString("NickName")),
      m_Ranking(row.GetLong("RankingID")), m_RankingPoint(row.GetLong("RankingPoint")),
      m_Contribution(row.GetDouble("Contribution"))
{
}

bool MemberBaseData::IsMe() const
{
    return m_UserID == User().m_UserID;
}

int MemberBaseData::CompareTo(const MemberBaseData& other) const
{
    if (const Ptr<MyGuildData>& guild = Guilds().MyGuild())
        if (const int byMaster = Compare(other.m_UserID == guild->m_MasterUserID, m_UserID == guild->m_MasterUserID))
            return byMaster;
    if (m_Contribution != other.m_Contribution)
        return Compare(other.m_Contribution, m_Contribution);
    if (m_Ranking > 0 && other.m_Ranking > 0 && m_Ranking != other.m_Ranking)
        return Compare(m_Ranking, other.m_Ranking);
    return Compare(other.m_UserID, m_UserID);
}

MemberData::MemberData(const Json& row)
    : MemberBaseData(row), m_FamilyState(row.GetEnum<GLEnum::FamilyState>("FamilyState"))
{
}

MemberMgrData::MemberMgrData(const Json& row)
    : MemberBaseData(row), m_LastLoginTime(GetTime(row, "LastLoginTime")),
      m_SignalLightType(SignalLightOf(m_LastLoginTime, GLEnum::SignalLightType::Green))
{
}

RequestData::RequestData(const Json& row)
    : m_UserID(row.GetLong("UserID")), m_NickName(row.GetString("NickName")), m_VIPPoint(row.GetInt("VIPPoint")),
      m_ReputationValue(row.GetInt("ReputationValue")), m_ReputationNameFmID(row.GetLong("ReputationNameFmID")),
      m_Ranking(row.GetLong("RankingID")), m_RankingPoint(row.GetLong("RankingPoint")),
      m_ReqGuildFlag(row.GetInt("ReqGuildFlag") == 0), m_CreatedTime(GetTime(row, "CreatedTime"))
{
}

int RequestData::CompareTo(const RequestData& other) const
{
    return Compare(std::tie(m_CreatedTime, other.m_UserID), std::tie(other.m_CreatedTime, m_UserID));
}

BlockUserData::BlockUserData(const Json& row)
    : m_UserID(row.GetLong("UserID")), m_NickName(row.GetString("NickName")), m_GuildName(row.GetString("GuildName")),
      m_ReputationValue(row.GetInt("ReputationValue")), m_ReputationNameFmID(row.GetLong("ReputationNameFmID")),
      m_MemberNickName(row.GetString("MemberNickName")), m_BlockTime(GetTime(row, "BlockTime"))
{
}

std::string BlockUserData::BlockTimeText() const
{
    return TimeMgr().DateShortString(m_BlockTime);
}
