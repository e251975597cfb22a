#pragma once
// The player's guild, and the lists about guilds that the client loaded last.
//
// DM::Inst().GuildData() is never replaced, so event handlers stay subscribed when the player's guild is loaded again.
//
// The functions that parse a reply change nothing if parsing throws. Lists are returned as copies, in the order of the
// reply unless a comment says that they are sorted.

#include "Engine/Core/Event.h"
#include "Project/Data/Common/Record.h"
#include "Project/Global/DisplayText.h"

#include <set>

class Json;
struct DependencyData;
struct DiplomacyHistoryData;
struct DiplomacyReqData;
struct DiplomacyStateData;
struct GuildAllianceInfo;
struct GuildInfoData;
struct GuildListData;
struct InviteData;
struct MemberData;
struct MemberMgrData;
struct MyGuildData;
struct RequestData;

class GuildData
{
public:
    GuildData();
    ~GuildData();

    // ---- The player's guild

    // The player's guild, or null. It is already set while the player's request to join is pending.
    const Ptr<MyGuildData>& MyGuild() const { return m_MyGuildData; }
    bool IsMyGuild() const { return bool(m_MyGuildData); }
    bool HasJoinedGuild() const;
    bool CanJoinGuild() const { return !m_MyGuildData && !m_IsJoinReq; }
    bool IsSlaveGuild() const;
    bool IsMyGuildBankruptcy() const;
    // Whether this is the player's guild. False while the request to join is pending.
    bool IsSameGuild(int64_t guildID) const;
    bool IsAllowAccess(GLEnum::GuildAuthorityType type) const;
    // Whether the guild may begin another construction.
    bool CheckGuildConstructionLineCount() const;

    void ExtractMyGuildInfo(const Json& reply);
    void ExtractGuildBuildingData(const Json& reply);
    void ClearMyGuildInfo();
    // Called each frame of a map scene. Updates the guild when its bankruptcy, a construction or a statue's bonus ends.
    void MyGuildUpdate();
    // Called when the server has sent notices to these chat channels. After a notice to the guild's channel, loads the
    // guild again.
    void UpdateMyGuildData(const std::set<GLEnum::ChattingMessageType>& channels) const;
    // Loads the player's guild and its buildings in the background, and updates all open screens. Also called when the
    // server has refused a request because the client's data is out of date, for example after a change by another
    // officer.
    static void ReadMyGuild();
    // Call this when the server has accepted a diplomacy request from the player's guild to another guild.
    void MyGuildDiplomacyUpdate(GLEnum::GuildDiplomacyReqType type, int64_t guildID);

    // Set when the player asks to join a guild. Stays set until the server says that the player has no guild.
    bool m_IsJoinReq = false;

    // ---- Buffs that the guild's buildings give
    // Without a buff, a plain value is 0, and a factor is 1.

    using Buff = GLEnum::GuildBuffEffectType;
    double GetGuildBuffEffectValue(Buff type) const;
    double GetReducingGuildBuildingTimeEffectValue() const { return Less(Buff::ReducingGuildBuildingTime); }
    double GetIncreasingTradeGoodsEffectValue() const { return More(Buff::IncreasingTradeGoods); }
    double GetReducingDrillTimeEffectValue() const { return Less(Buff::ReducingDrillTime); }
    double GetReducingResearchTimeEffectValue() const { return Less(Buff::ReducingResearchTime); }
    double GetReducingBuildingTimeEffectValue() const { return Less(Buff::ReducingBuildingTime); }
    double GetIncreasingMovingPointEffectValue() const { return More(Buff::IncreasingMovingPoint); }
    double GetIncreasingArmUnitDrillResIncRateEffectValue() const
    {
        return More(Buff::IncreasingArmUnitDrillResIncRate);
    }
    // This factor is never below 0.01.
    double GetReducingShrineActionIntervalEffectValue() const;
    double GetReducingTradingTimeEffectValue() const { return Less(Buff::ReducingTradingTime); }
    double GetReducingExplorationTimeEffectValue() const { return Less(Buff::ReducingExplorationTime); }
    double GetReducingBattleReqFoodEffectValue() const { return Less(Buff::ReducingBattleReqFood); }
    double GetReducingDimMovementTimeEffectValue() const { return Less(Buff::ReducingDimMovementTime); }
    double GetIncreasingATKPointEffectValue(int unitType) const { return More(Buff::IncreasingATKPoint, unitType); }
    double GetIncreasingHitPointEffectValue(int unitType) const { return More(Buff::IncreasingHitPoint, unitType); }
    double GetReducingGuildDiplomacyReqIntervalEffectValue() const
    {
        return Less(Buff::ReducingGuildDiplomacyReqInterval);
    }

    // ---- Loaded guilds, members, invitations and join requests

    const Ptr<GuildInfoData>& GuildInfo() const { return m_GuildInfoData; }
    std::vector<Ptr<GuildListData>> GetGuildListDataList() const { return m_GuildListDataDict.Values(); }
    std::vector<Ptr<GuildListData>> GetGuildSearchDataList() const { return m_GuildSearchDataDict.Values(); }
    std::vector<Ptr<InviteData>> GetGuildInviteDataList() const { return m_GuildInviteDataDict.Values(); }
    std::vector<Ptr<MemberData>> GetGuildMemberDataList() const { return m_GuildMemberDataDict.Values(); }
    std::vector<Ptr<MemberMgrData>> GetGuildMemberMgrDataList() const { return m_GuildMemberMgrDataDict.Values(); }
    std::vector<Ptr<RequestData>> GetGuildRequestDataList() const { return m_GuildRequestDataDict.Values(); }
    Ptr<MemberData> GetGuildMemberData(int64_t userID) const { return m_GuildMemberDataDict.Get(userID); }
    Ptr<MemberMgrData> GetGuildMemberMgrData(int64_t userID) const { return m_GuildMemberMgrDataDict.Get(userID); }
    Ptr<RequestData> GetGuildRequestData(int64_t userID) const { return m_GuildRequestDataDict.Get(userID); }
    std::string GetGuildMemberMemberName(int64_t userID) const;
    std::string GetGuildMemberMgrMemberName(int64_t userID) const;
    void RemoveGuildInviteData(int64_t guildID) { m_GuildInviteDataDict.Remove(guildID); }
    // Removes a member who was expelled, and reduces the guild's member counts and score.
    void RemoveGuildMemberMgrData(int64_t userID);

    void ExtractGuildInfoData(const Json& reply);
    void ExtractGuildListData(const Json& reply);
    void ExtractGuildSearchData(const Json& reply);
    void ExtractGuildInviteData(const Json& reply);
    void ExtractGuildMemberData(const Json& reply);
    void ExtractGuildMemberMgrData(const Json& reply);
    void ExtractGuildRequestData(const Json& reply);

    // ---- Guild diplomacy

    const Ptr<GuildAllianceInfo>& AllianceInfo() const { return m_GuildAllianceInfo; }
    std::vector<Ptr<DiplomacyStateData>> GetDiplomacyStateDataList(GLEnum::GuildDiplomacyStatus status) const;
    // The diplomacy history that was loaded last, sorted by ID.
    std::vector<Ptr<DiplomacyHistoryData>> GetDiplomacyHistoryDataList() const;
    // The requests that the player's guild has to answer, the oldest first.
    std::vector<Ptr<DiplomacyReqData>> GetDiplomacyReqDataList() const;
    Ptr<DiplomacyReqData> GetDiplomacyReqData(int64_t guildID) const { return m_DiplomacyReqDataDict.Get(guildID); }
    std::vector<Ptr<DependencyData>> GetDependencyDataList() const { return m_DependencyDataDict.Values(); }
    // These return the caption and the icon of a status. Each returns `None` if there is none.
    static Caption GetDiplomacyStatus(GLEnum::GuildDiplomacyStatus status);
    static GLEnum::PopupIconType GetGuildDiplomacyIconType(GLEnum::GuildDiplomacyStatus status);

    void ExtractAllianceInfoData(const Json& reply);
    void ExtractDiplomacyListData(const Json& reply, bool isSlave);
    void ExtractDiplomacyReqListData(const Json& reply);
    void ExtractDependencyDataList(const Json& reply);

    // ---- Events raised when the player's guild changes

    Event<> MyGuildDataResetCallBack;  // the player has left the guild, or cancelled the request to join it
    Event<> MyGuildDataChangeCallBack; // the guild was loaded, or the server says that the player has none
    Event<> MyGuildDataUpdateCallBack; // a value of the guild has changed
    Event<> MyGuildAuthorityUpdateCallBack;
    Event<> MyGuildNoticeUpdateCallBack;
    Event<> MyGuildResetDiplomacyCallBack; // the server has refused a diplomacy request
    Event<> MyGuildChangeDiplomacyCallBack;
    Event<> MyGuildBuildingUpdateCallBack;
    Event<> MyGuildBuildingCompleteCallBack; // a construction was finished at once, for diamonds
    Event<> MyGuildQuestUpdateCallBack;
    Event<int> MyGuildQuestDataUpdateCallBack; // a mission has changed in the quest with this ID

private:
    double Less(Buff type) const { return 1 - GetGuildBuffEffectValue(type); }
    double More(Buff type) const { return 1 + GetGuildBuffEffectValue(type); }
    double More(Buff type, int unitType) const;
    void CheckBuildings();
    void FollowDiplomacyRequest(GLEnum::GuildDiplomacyReqType type, int64_t guildID);

    MutablePtr<MyGuildData> m_MyGuildData;
    Ptr<GuildInfoData> m_GuildInfoData;
    Ptr<GuildAllianceInfo> m_GuildAllianceInfo;
    Store<int64_t, GuildListData> m_GuildListDataDict;
    Store<int64_t, GuildListData> m_GuildSearchDataDict;
    Store<int64_t, InviteData> m_GuildInviteDataDict;
    Store<int64_t, MemberData> m_GuildMemberDataDict;
    Store<int64_t, MemberMgrData> m_GuildMemberMgrDataDict;
    Store<int64_t, RequestData> m_GuildRequestDataDict;
    OrderedMap<GLEnum::GuildDiplomacyStatus, Store<int64_t, DiplomacyStateData>> m_DiplomacyStateDataDict;
    Store<int64_t, DiplomacyHistoryData> m_DiplomacyHistoryDataDict;
    Store<int64_t, DiplomacyReqData> m_DiplomacyReqDataDict;
    Store<int64_t, DependencyData> m_DependencyDataDict;
    // The earliest time for the next call of `CheckBuildings`, on `Clock::Real`. Infinite while a call waits for its
    // reply.
    double m_NextBuildingCheck = 0;
};
