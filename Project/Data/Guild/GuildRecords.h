#pragma once
// What the server sends about guilds, and about the diplomacy between them.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"

class Json;

// What is needed to show a guild's name and mark.
struct GuildBaseData
{
    static constexpr int64_t NO_GUILD = -1;

    // `side`: empty for a reply about one guild. In a reply about two guilds, the keys begin with "S" for the guild
    // that makes the request, and with "D" for the other guild.
    explicit GuildBaseData(const Json& row, const std::string& side = "");
    virtual ~GuildBaseData() = default;

    // Whether this is the player's guild. False while the request to join is pending.
    bool IsMyGuild() const;
    bool IsSlaveGuild() const { return m_MasterGuildID != NO_GUILD; }
    // The next two functions also update the guild's lands on the map, which show the mark and the name.
    void SetGuildMarkID(int markID);
    void SetGuildName(const std::string& name);

    int64_t m_GuildID = NO_GUILD;
    int m_GuildMarkID = 0;
    std::string m_GuildName;
    int64_t m_Ranking = 0; // the place in the ranking; 1 is the best
    // The next two fields change how the guild's mark is shown. Only some replies contain them.
    bool m_IsBankruptcy = false;
    int64_t m_MasterGuildID = NO_GUILD; // if this guild is a vassal: the guild that it serves
};

struct GuildMasterBaseData : GuildBaseData
{
    explicit GuildMasterBaseData(const Json& row);

    // Whether the player is the master of this guild.
    bool IsGuildMaster() const;
    // Also sets the master's name, which is taken from the member list.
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

    // The status to show. If the player's guild is a vassal, its master guild has the status `Master`. All other guilds
    // then have `Stop`, which is shown as "On Hold".
    GLEnum::GuildDiplomacyStatus DiplomacyStatus() const;

    int m_MemberCount;
    bool m_IsJoin; // the guild accepts requests to join
    GLEnum::GuildDiplomacyStatus m_DiplomacyStatus;
    bool m_IsDiplomacy; // false while the player's guild must wait before it sends this guild a diplomacy request
    DateTime m_DiplomacyTime;
    bool m_IsSlave;
};

// The guild whose details the player opened last.
struct GuildInfoData : GuildDetailData
{
    explicit GuildInfoData(const Json& row);

    std::string m_Description;
    int m_WarReqCount;
    int m_DiplomacyDeleteCount;
    int m_MemberCount;
};

// A guild that has invited the player, or that the player has asked to join.
struct InviteData : GuildMasterBaseData
{
    explicit InviteData(const Json& row);

    int m_MemberCount;
    int m_GuildMemberMaxCount;
    bool m_IsJoin;
    bool m_ReqGuildFlag; // true if the guild invited the player, false if the player asked
    DateTime m_InvitationTime;
};

struct DiplomacyBaseData : GuildBaseData
{
    GLEnum::GuildDiplomacyStatus DiplomacyStatus() const { return m_DiplomacyStatus; }
    // The time until an unanswered request expires.
    int64_t DiplomacyRemainingSeconds() const;

    GLEnum::GuildDiplomacyStatus m_DiplomacyStatus;
    DateTime m_DiplomacyTime;

protected:
    explicit DiplomacyBaseData(const Json& row);
};

// A guild that has sent a request and waits for the answer of the player's guild.
struct DiplomacyReqData : DiplomacyBaseData
{
    explicit DiplomacyReqData(const Json& row);

    int CompareTo(const DiplomacyReqData& other) const;
    bool Equals(const DiplomacyReqData& other) const { return m_GuildID == other.m_GuildID; }
    int64_t GetHashCode() const { return m_GuildID; }

    std::string m_NickName; // the player who sent the request
    int64_t m_DGuildID;     // the attacked guild if the player must choose a side in a war, else the player's guild
};

// A guild in another guild's diplomacy list, such as an ally or an enemy.
struct DiplomacyStateData : DiplomacyBaseData
{
    // `isSlave`: whether the list belongs to a vassal. The vassal's master then gets the status `Master`.
    DiplomacyStateData(const Json& row, bool isSlave);

    int CompareTo(const DiplomacyStateData& other) const;
};

// A vassal of the player's guild.
struct DependencyData : GuildBaseData
{
    explicit DependencyData(const Json& row);

    std::string m_MasterNickName;
    int64_t m_TaxGoldCount; // the tax that the player's guild can collect from this vassal
};

struct DiplomacyHistoryData
{
    explicit DiplomacyHistoryData(const Json& row);
    // An entry that the client adds itself. `text` is shown as it is.
    DiplomacyHistoryData(DateTime time, std::string text) : m_Contents(std::move(text)), m_HistoryTime(time) {}

    std::string Contents() const;
    int CompareTo(const DiplomacyHistoryData& other) const { return Compare(m_HistoryID, other.m_HistoryID); }

    int64_t m_HistoryID = 0;
    GLEnum::GuildDiplomacyReqType m_IconType = GLEnum::GuildDiplomacyReqType::None;
    int64_t m_ContentsFmID = 0;
    std::string m_Contents; // the values to insert into the format, or the finished text
    DateTime m_HistoryTime;
};

// The two guilds of a diplomacy request, and the allies of each. `S` is the guild that makes the request, `D` the
// other. If the reply lacks one of the two guilds, both lists of allies stay empty, and `m_DGuildData` can be null.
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
