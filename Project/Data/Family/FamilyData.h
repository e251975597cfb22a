#pragma once
// The player's family: other lords who raise the player's resource income while they are active. The lists of members
// and of open requests contain only the pages that were loaded last.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"

class Json;

struct FamilyCommon
{
    FamilyCommon() = default;
    explicit FamilyCommon(const Json& row);

    int64_t m_UserID = 0;
    std::string m_UserNickName;
    int m_VIPPoint = 0;
    bool m_IsReqFamily = false; // true if this lord sent the request, false if the player did
};

struct FamilyMgrData : FamilyCommon
{
    explicit FamilyMgrData(const Json& row);
    // The player can buy places in the family. Each of them is shown as a member who is always online. `dummyNumber`
    // counts them from 1.
    explicit FamilyMgrData(int dummyNumber);

    // Sorts recently active members first, then by contribution; bought places come last.
    int CompareTo(const FamilyMgrData& other) const;

    int m_Contribution = 0;
    int64_t m_RankingID = 0;
    DateTime m_LastLoginTime;
    GLEnum::SignalLightType m_SignalLightType; // shows how recently the member signed in
    bool m_IsDummy = false;
};

struct FamilyMgrReqData : FamilyCommon
{
    explicit FamilyMgrReqData(const Json& row);

    std::string ReputationName() const { return FormatText(m_ReputationNameFmID); }
    int CompareTo(const FamilyMgrReqData& other) const;
    bool Equals(const FamilyMgrReqData& other) const { return m_UserID == other.m_UserID; }
    int64_t GetHashCode() const { return m_UserID; }

    int m_ReputationValue;
    int64_t m_ReputationNameFmID;
    DateTime m_CreatedTime;
};

// Details of one member of the player's family.
struct FamilyInfoData
{
    explicit FamilyInfoData(const Json& reply);

    int64_t m_GuildID; // -1 for none
    int m_GuildMarkID;
    int m_UserMarkID;
    int m_UserMarkColorID;
    int m_UserFlagID;
    int m_UserFlagColorID;
    int64_t m_FamilyRank; // the player's place on this member's own family list
    int64_t m_Contribution;
    int m_PositionGrade;
    int m_BonusDiamond; // how many diamonds the player gets when this member buys 100
};

struct FamilyData
{
    // How much the family raises the player's resource income, in percent.
    float IncResRate() const { return m_IncResRate; }
    // The number of members with this signal light in the whole family. The light shows how long ago a member last
    // signed in.
    int GetSignalLightData(GLEnum::SignalLightType type) const { return m_FamilyLastLoginType.Get(type); }
    std::vector<Ptr<FamilyMgrData>> GetFamilyMgrDataList() const { return m_FamilyMgrDataDict.Values(); }
    std::vector<Ptr<FamilyMgrReqData>> GetFamilyMgrReqDataList() const { return m_FamilyMgrReqDataDict.Values(); }
    void RemoveFamilyMgrReqData(int64_t userID) { m_FamilyMgrReqDataDict.Remove(userID); }

    void ExtractFamilyMgrList(const Json& reply);
    // Also updates the number of requests that the player has sent, `UserInfoData::m_CurrFamilyReqCount`.
    void ExtractFamilyMgrReqList(const Json& reply);

private:
    float m_IncResRate = 0;
    OrderedMap<GLEnum::SignalLightType, int> m_FamilyLastLoginType;
    Store<int64_t, FamilyMgrData> m_FamilyMgrDataDict;
    Store<int64_t, FamilyMgrReqData> m_FamilyMgrReqDataDict;
};
