#pragma once
// The player's family, a circle of other lords who raise his yield while they play: the page last read of its members
// and of its open requests.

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
    bool m_IsReqFamily = false; // he asked the player
};

struct FamilyMgrData : FamilyCommon
{
    explicit FamilyMgrData(const Json& row);
    // A bought place in the family, which counts as a member who is always there. They are numbered from 1.
    explicit FamilyMgrData(int dummyNumber);

    // The lively and the generous first, bought places last.
    int CompareTo(const FamilyMgrData& other) const;

    int m_Contribution = 0;
    int64_t m_RankingID = 0;
    DateTime m_LastLoginTime;
    GLEnum::SignalLightType m_SignalLightType; // when the list was read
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

// One member, and what the player is to him.
struct FamilyInfoData
{
    explicit FamilyInfoData(const Json& reply);

    int64_t m_GuildID; // -1 for none
    int m_GuildMarkID;
    int m_UserMarkID;
    int m_UserMarkColorID;
    int m_UserFlagID;
    int m_UserFlagColorID;
    int64_t m_FamilyRank; // the player's place in his list
    int64_t m_Contribution;
    int m_PositionGrade;
    int m_BonusDiamond; // what the player gets when he buys a hundred
};

struct FamilyData
{
    // In percent.
    float IncResRate() const { return m_IncResRate; }
    // How many have this light, in the whole family.
    int GetSignalLightData(GLEnum::SignalLightType type) const { return m_FamilyLastLoginType.Get(type); }
    std::vector<Ptr<FamilyMgrData>> GetFamilyMgrDataList() const { return m_FamilyMgrDataDict.Values(); }
    std::vector<Ptr<FamilyMgrReqData>> GetFamilyMgrReqDataList() const { return m_FamilyMgrReqDataDict.Values(); }
    void RemoveFamilyMgrReqData(int64_t userID) { m_FamilyMgrReqDataDict.Remove(userID); }

    void ExtractFamilyMgrList(const Json& reply);
    // Also tells the lord how many requests he has out.
    void ExtractFamilyMgrReqList(const Json& reply);

private:
    float m_IncResRate = 0;
    OrderedMap<GLEnum::SignalLightType, int> m_FamilyLastLoginType;
    Store<int64_t, FamilyMgrData> m_FamilyMgrDataDict;
    Store<int64_t, FamilyMgrReqData> m_FamilyMgrReqDataDict;
};
