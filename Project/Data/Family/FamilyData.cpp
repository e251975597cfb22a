/*
 * Turns family replies into member and request records, and defines how each kind is sorted. A
 * list reply replaces the stored page instead of adding to it. The request list also updates the
 * player's own record through EditUser, so the count of sent requests lives outside FamilyData.
 */
#include "Project/Data/Family/FamilyData.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/SignalLight.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

using Light = GLEnum::SignalLightType;

// The flag is inverted: a ReqFamilyFlag of 0 sets m_IsReqFamily to true.
FamilyCommon::FamilyCommon(const Json& row)
    : m_UserID(row.GetLong("UserID")), m_UserNickName(row.GetString("UserNickName")),
      m_VIPPoint(row.GetInt("VIPPoint")), m_IsReqFamily(row.GetInt("ReqFamilyFlag") == 0)
{
}

// The signal light is worked out from m_LastLoginTime, so that field must stay declared before
// m_SignalLightType; members are initialized in order of declaration.
FamilyMgrData::FamilyMgrData(const Json& row)
    : FamilyCommon(row), m_Contribution(row.GetInt("Contribution")), m_RankingID(row.GetLong("RankingID")),
      m_LastLoginTime(GetTime(row, "LastLoginTime")), m_SignalLightType(SignalLightOf(m_LastLoginTime, Light::None))
{
}

FamilyMgrData::FamilyMgrData(int dummyNumber)
    : m_LastLoginTime(DateTime::MaxValue()), m_SignalLightType(Light::Green), m_IsDummy(true)
{
    // Place 3 gets the ID -3, which keeps bought places distinct in a store keyed by user ID.
    m_UserID = -dummyNumber;
    m_UserNickName = LocalStringMgr().GetButtonString(Caption::FamilyAlphaGo);
}

int FamilyMgrData::CompareTo(const FamilyMgrData& other) const
{
    const auto rising = [](const FamilyMgrData& m) { return std::tie(m.m_IsDummy, m.m_SignalLightType); };
    const auto falling = [](const FamilyMgrData& m)
    { return std::tie(m.m_Contribution, m.m_VIPPoint, m.m_LastLoginTime, m.m_UserID); };
    // Bought places and the light sort upwards, with real members first since false is less than
    // true. The other keys sort downwards, which is why the arguments are swapped below: with
    // equal lights, a contribution of 500 comes before 200. The user ID settles what is still
    // equal.
    const int order = Compare(rising(*this), rising(other));
    return order != 0 ? order : Compare(falling(other), falling(*this));
}

FamilyMgrReqData::FamilyMgrReqData(const Json& row)
    : FamilyCommon(row), m_ReputationValue(row.GetInt("ReputationValue")),
      m_ReputationNameFmID(row.GetLong("ReputationNameFmID")), m_CreatedTime(GetTime(row, "CreatedTime"))
{
}

int FamilyMgrReqData::CompareTo(const FamilyMgrReqData& other) const
{
    // The VIP points are crossed over to sort downwards, while the creation time sorts upwards:
    // more points come first, and among equal points the older request does.
    return Compare(std::tie(other.m_VIPPoint, m_CreatedTime), std::tie(m_VIPPoint, other.m_CreatedTime));
}

FamilyInfoData::FamilyInfoData(const Json& reply)
    : m_GuildID(reply.GetLong("GuildID")), m_GuildMarkID(reply.GetInt("GuildMarkID")),
      m_UserMarkID(reply.GetInt("UserMarkID")), m_UserMarkColorID(reply.GetInt("UserMarkColorID")),
      m_UserFlagID(reply.GetInt("UserFlagID")), m_UserFlagColorID(reply.GetInt("UserFlagColorID")),
      m_FamilyRank(reply.GetLong("FamilyRank")), m_Contribution(reply.GetLong("Contribution")),
      m_PositionGrade(reply.GetInt("PositionGrade")), m_BonusDiamond(reply.GetInt("BonusDiamond"))
{
}

void FamilyData::ExtractFamilyMgrList(const Json& reply)
{
    const float rate = reply.GetFloat("IncResRate");
    OrderedMap<Light, int> lights;
    for (const Json& row : reply.GetList("SignalLightCountList"))
        lights.Add(row.GetEnum<Light>("SignalLightType"), row.GetInt("FamilyCount"), "FamilyData::AddSignalLightData");
    // The rate and the lights are read into locals first, so if reading the reply throws, the
    // previous data stays whole.
    m_FamilyMgrDataDict =
        ReadStore<FamilyMgrData>(reply, "FamilyMgrList", &FamilyMgrData::m_UserID, "FamilyData::AddFamilyMgrData");
    m_FamilyLastLoginType = std::move(lights);
    m_IncResRate = rate;
}

void FamilyData::ExtractFamilyMgrReqList(const Json& reply)
{
    const int sent = reply.GetInt("MyFamilyRequestCount");
    m_FamilyMgrReqDataDict = ReadStore<FamilyMgrReqData>(reply, "FamilyMgrReqList", &FamilyMgrReqData::m_UserID,
                                                         "FamilyData::AddFamilyMgrReqData");
    EditUser().m_CurrFamilyReqCount = sent;
}
