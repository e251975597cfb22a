#pragma once
// The lords in and around the player's guild: members, lords who may become members, and blocked lords.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"

class Json;

// A member's office: what the member may decide in the guild.
struct GuildOffice
{
    explicit GuildOffice(const Json& row);

    std::string AuthorityName() const { return FormatText(m_AuthorityNameValue); }
    bool IsAuthority() const { return m_AuthorityID > 0; }
    bool IsAllowAccess(GLEnum::GuildAuthorityType type) const { return HasBit(m_AuthorityID, int(type)); }
    void Appoint(int authorityID, const std::string& title);
    void Dismiss();

    int m_AuthorityID; // a bit for each GuildAuthorityType
    std::string m_AuthorityNameValue;
};

struct MemberBaseData : GuildOffice
{
    explicit MemberBaseData(const Json& row);

    bool IsMe() const;
    // Sorts the guild's master first, then by contribution.
    int CompareTo(const MemberBaseData& other) const;

    int64_t m_UserID;
    std::string m_NickName;
    int64_t m_Ranking;
    int64_t m_RankingPoint;
    double m_Contribution;
};

// What every member may know about another member.
struct MemberData : MemberBaseData
{
    explicit MemberData(const Json& row);

    GLEnum::FamilyState m_FamilyState;
};

// What the officers may know about a member.
struct MemberMgrData : MemberBaseData
{
    explicit MemberMgrData(const Json& row);

    bool IsInactive() const { return m_SignalLightType == GLEnum::SignalLightType::Red; }

    DateTime m_LastLoginTime;
    GLEnum::SignalLightType m_SignalLightType; // shows how recently the member signed in
};

// A lord who has asked to join, or has been invited.
struct RequestData
{
    explicit RequestData(const Json& row);

    std::string ReputationName() const { return FormatText(m_ReputationNameFmID); }
    int CompareTo(const RequestData& other) const;
    bool Equals(const RequestData& other) const { return m_UserID == other.m_UserID; }
    int64_t GetHashCode() const { return m_UserID; }

    int64_t m_UserID;
    std::string m_NickName;
    int m_VIPPoint;
    int m_ReputationValue;
    int64_t m_ReputationNameFmID;
    int64_t m_Ranking;
    int64_t m_RankingPoint;
    bool m_ReqGuildFlag; // true if the guild invited the lord, false if the lord asked
    DateTime m_CreatedTime;
};

struct BlockUserData
{
    explicit BlockUserData(const Json& row);

    std::string ReputationName() const { return FormatText(m_ReputationNameFmID); }
    std::string BlockTimeText() const;

    int64_t m_UserID;
    std::string m_NickName;
    std::string m_GuildName;
    int m_ReputationValue;
    int64_t m_ReputationNameFmID;
    std::string m_MemberNickName; // the member who put this lord on the guild's hitlist
    DateTime m_BlockTime;
};
