#include "Project/Data/UserInfoData.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Kingdom/KingdomDataSerializer.h"
#include "Project/Data/Lord/FBInvitationData.h"
#include "Project/Data/Lord/UserRankingData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/NeighborData.h"

using namespace GLEnum;

namespace
{
bool IsOpen(const FBInvitationData& invitation)
{
    return invitation.ProgressValue() < 1;
}
} // namespace

// ---- Rankings

std::optional<std::vector<Ptr<UserRankingData>>> UserInfoData::GetUserRankingDataList(RankingType rankingType,
                                                                                      RankingDataType dataType) const
{
    if (!m_UserRankingDataDict.Contains(rankingType))
        return std::nullopt;
    std::vector<Ptr<UserRankingData>> lines = m_UserRankingDataDict.Get(rankingType);
    std::erase_if(lines, [&](const Ptr<UserRankingData>& line) { return line->m_DataType != dataType; });
    return lines;
}

void UserInfoData::ExtractUserRankingData(RankingType rankingType, const Json& reply)
{
    std::vector<Ptr<UserRankingData>> lines;
    for (const Json& entry : reply.GetList("RankingList"))
        lines.push_back(MakePtr<UserRankingData>(entry));
    if (lines.empty())
        m_UserRankingDataDict.Remove(rankingType);
    else
        m_UserRankingDataDict.Set(rankingType, std::move(lines));
}

// ---- Friends invited to the game

std::vector<int64_t> UserInfoData::GetFBInvitationExcludeIDList() const
{
    std::vector<int64_t> invitees;
    for (const Ptr<FBInvitationData>& invitation : Where(m_FBInvitationDataDict, IsOpen))
        invitees.push_back(invitation->m_InviteeFBID);
    return invitees;
}

int UserInfoData::GetFBInvitationCurrCount() const
{
    int64_t count = 0;
    for (const Ptr<FBInvitationData>& invitation : Where(m_FBInvitationDataDict, IsOpen))
        count += invitation->m_InvitationCount;
    return int(count);
}

void UserInfoData::ExtractFBInvitationList(const Json& reply)
{
    m_FBInvitationDataDict = ReadStore<FBInvitationData>(reply, "FBInvitationList", &FBInvitationData::m_InvitationID,
                                                         "UserInfoData::AddFBInvitationData");
}

// ---- The player's family and requests for new members

std::vector<Ptr<FamilyLandData>> UserInfoData::GetFamilyLandDataList() const
{
    return m_FamilyDataDict.Values();
}

void UserInfoData::ExtractFamilyLandList(int startIndex, const Json& reply)
{
    Store<int64_t, FamilyLandData> family = startIndex == 0 ? Store<int64_t, FamilyLandData>() : m_FamilyDataDict;
    for (int itemNo = startIndex; const Json& entry : reply.GetList("FamilyList"))
    {
        const Edit<FamilyLandData> member = KingdomDataSerializer::DoJsonDeserializeFamilyData(entry);
        member->m_ItemNo = itemNo++;
        family.Add(member->m_UserID, member, "UserInfoData::AddFamilyLandData");
    }
    m_FamilyDataDict = std::move(family);
}

void UserInfoData::ExtractDeleteFamilyList(const std::vector<int64_t>& familyIDList)
{
    for (const int64_t userID : familyIDList)
    {
        m_FamilyDataDict.Remove(userID);
        ChangeFamilyStateData(userID, FamilyState::None);
    }
}

int UserInfoData::CurrFamilyMaxCount() const
{
    constexpr VIPBuffEffectType MORE = VIPBuffEffectType::PlusFamilyRequestCount;
    return Tuning().m_RequestFamilyMaxCount + ToInt(GetVIPBuffEffectValue(MORE)) +
           ToInt(GetUserVIPBuffEffectValue(MORE));
}
