#pragma once
// Guilds as the server lists them, and what passes between two of them. Each record is read from one object of a reply,
// and replaced with the next reply of its kind.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"

class Json;

// Enough to show a guild's name and mark.
struct GuildBaseData
{
    static constexpr int64_t NO_GUILD = -1;

    // A reply about two guilds puts "S" before the keys of the one that asks, and "D" before those of the other.
    explicit GuildBaseData(const Json& row, const std::string& side = "");
    virtual ~GuildBaseData() = default;

    // Only once the player is a member.
    bool IsMyGuild() const;
    bool IsSlaveGuild() const { return m_MasterGuildID != NO_GUILD; }
    // These two reach the guild's lands on the map as well.
    void SetGuildMarkID(int markID);
    void SetGuildName(const std::string& name);

    int64_t m_GuildID = NO_GUILD;
    int m_GuildMarkID = 0;
    std::string m_GuildName;
    int64_t m_Ranking = 0; // 1 is the first
    // The mark shows both. Only the records whose reply tells of them fill them.
    bool m_IsBankruptcy = false;
    int64_t m_MasterGuildID = NO_GUILD; // whose vassal it is
};

struct GuildMasterBaseData : GuildBaseData
{
    explicit GuildMasterBaseData(const Json& row);

    // Whether the player leads it.
    bool IsGuildMaster() const;
    // The name is taken from the member list.
    void SetMasterUserID(int64_t userID);

    int64_t m_MasterUserID;
    std::string m_MasterNickName;
    int64_t m_RankingPoint;
    DateTime m_CreatedTime;
};

struct GuildDetailData : GuildMasterBaseData
{
    explicit GuildDetailData(const Json& row);

    int m_GuildMemberMaxCount;
};

// A row of the guild list or of a search.
struct GuildListData : GuildDetailData
{
    explicit GuildListData(const Json& row);

    // As the player is shown it: a vassal has no dealings but with its master.
    GLEnum::GuildDiplomacyStatus DiplomacyStatus() const;

    int m_MemberCount;
    bool m_IsJoin; // it takes requests to join
    GLEnum::GuildDiplomacyStatus m_DiplomacyStatus;
    bool m_IsDiplomacy; // it can be approached now
    DateTime m_DiplomacyTime;
    bool m_IsSlave;
};

// The guild that the player looks at.
struct GuildInfoData : GuildDetailData
{
    explicit GuildInfoData(const Json& row);

    std::string m_Description;
    int m_WarReqCount;
    int m_DiplomacyDeleteCount;
    int m_MemberCount;
};

// A guild that has invited the player, or that the player has asked.
struct InviteData : GuildMasterBaseData
{
    explicit InviteData(const Json& row);

    int m_MemberCount;
    int m_GuildMemberMaxCount;
    bool m_IsJoin;
    bool m_ReqGuildFlag; // the guild asked
    DateTime m_InvitationTime;
};

struct DiplomacyBaseData : GuildBaseData
{
    GLEnum::GuildDiplomacyStatus DiplomacyStatus() const { return m_DiplomacyStatus; }
    // Until an unanswered request lapses.
    int64_t DiplomacyRemainingSeconds() const;

    GLEnum::GuildDiplomacyStatus m_DiplomacyStatus;
    DateTime m_DiplomacyTime;

protected:
    explicit DiplomacyBaseData(const Json& row);
};

// A guild that waits for the own guild's answer.
struct DiplomacyReqData : DiplomacyBaseData
{
    explicit DiplomacyReqData(const Json& row);

    int CompareTo(const DiplomacyReqData& other) const;
    bool Equals(const DiplomacyReqData& other) const { return m_GuildID == other.m_GuildID; }
    int64_t GetHashCode() const { return m_GuildID; }

    std::string m_NickName; // who sent it
    int64_t m_DGuildID;     // to which guild
};

// A guild with which another has a treaty or a war.
struct DiplomacyStateData : DiplomacyBaseData
{
    // In a vassal's list the dependency is that on its master.
    DiplomacyStateData(const Json& row, bool isSlave);

    int CompareTo(const DiplomacyStateData& other) const;
};

// A vassal of the own guild.
struct DependencyData : GuildBaseData
{
    explicit DependencyData(const Json& row);

    std::string m_MasterNickName;
    int64_t m_TaxGoldCount; // waits to be collected
};

struct DiplomacyHistoryData
{
    explicit DiplomacyHistoryData(const Json& row);
    // A line of the client's own, with its finished text.
    DiplomacyHistoryData(DateTime time, std::string text) : m_Contents(std::move(text)), m_HistoryTime(time) {}

    std::string Contents() const;
    int CompareTo(const DiplomacyHistoryData& other) const { return Compare(m_HistoryID, other.m_HistoryID); }

    int64_t m_HistoryID = 0;
    GLEnum::GuildDiplomacyReqType m_IconType = GLEnum::GuildDiplomacyReqType::None;
    int64_t m_ContentsFmID = 0;
    std::string m_Contents; // the values for the format
    DateTime m_HistoryTime;
};

// Both sides of a diplomacy request, with their allies. Nothing is read past a side that is no guild.
struct GuildAllianceInfo
{
    explicit GuildAllianceInfo(const Json& reply);

    Ptr<GuildBaseData> m_SGuildData;
    Ptr<GuildBaseData> m_DGuildData;
    std::vector<Ptr<GuildBaseData>> m_SAllianceList;
    std::vector<Ptr<GuildBaseData>> m_DAllianceList;
};

struct GuildResourceData
{
    GLEnum::GuildResourceType m_GuildResourceType = GLEnum::GuildResourceType::None;
    int64_t m_ResourceCount = 0;
};
