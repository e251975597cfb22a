#pragma once
// All that the client knows of guilds: the player's own, and the page last read of each list. DM::Inst().GuildData()
// lives for the whole run, so its events keep their subscribers when the own guild is read anew.
//
// A reader changes nothing unless it has read its whole reply. Lists are new, and in the order of their reply unless
// they are called sorted.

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

    // ---- The own guild

    // None without a guild; it is there already while the player's request to join waits.
    const Ptr<MyGuildData>& MyGuild() const { return m_MyGuildData; }
    bool IsMyGuild() const { return bool(m_MyGuildData); }
    bool HasJoinedGuild() const;
    bool CanJoinGuild() const { return !m_MyGuildData && !m_IsJoinReq; }
    bool IsSlaveGuild() const;
    bool IsMyGuildBankruptcy() const;
    // Only once the player is a member.
    bool IsSameGuild(int64_t guildID) const;
    bool IsAllowAccess(GLEnum::GuildAuthorityType type) const;
    // Whether another building may be begun.
    bool CheckGuildConstructionLineCount() const;

    void ExtractMyGuildInfo(const Json& reply);
    void ExtractGuildBuildingData(const Json& reply);
    void ClearMyGuildInfo();
    // Each frame of a map scene: ends a bankruptcy, and asks for the buildings when a construction or a period is over.
    void MyGuildUpdate();
    // The server has given notices in these channels of the chat. After one to the guild, it is read anew.
    void UpdateMyGuildData(const std::set<GLEnum::ChattingMessageType>& channels) const;
    // With its buildings. The player doesn't wait for it, and all open screens follow. It is also what comes after a
    // refusal that tells that the guild is otherwise than shown: another officer was faster, or his right is gone.
    static void ReadMyGuild();
    // The server has taken this request to the other guild.
    void MyGuildDiplomacyUpdate(GLEnum::GuildDiplomacyReqType type, int64_t guildID);

    // The player has asked a guild, and the own guild has not been read since.
    bool m_IsJoinReq = false;

    // ---- What the own guild's buildings give: the buff itself, or 0; and as factors, which are 1 without it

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
    // Never below a hundredth.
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

    // ---- Guilds and lords

    const Ptr<GuildInfoData>& GuildInfo() const { return m_GuildInfoData; }
    std::vector<Ptr<GuildListData>> GetGuildListDataList() const { return m_GuildListDataDict.Values(); }
    std::vector<Ptr<GuildListData>> GetGuildSearchDataList() const { return m_GuildSearchDataDict.Values(); }
    std::vector<Ptr<InviteData>> GetGuildInviteDataList() const { return m_GuildInviteDataDict.Values(); }
    std::vector<Ptr<MemberData>> GetGuildMemberDataList() const { return m_GuildMemberDataDict.Values(); }
    std::vector<Ptr<MemberMgrData>> GetGuildMemberMgrDataList() const { return m_GuildMemberMgrDataDict.Values(); }
    std::vector<Ptr<RequestData>> GetGuildRequestDataList() const { return m_GuildRequestDataDict.Values(); }
    Ptr<MemberData> GetGuildMemberData(int64_t userID) const { return m_GuildMemberDataDict.Get(userID); }
    Ptr<MemberMgrData> GetGuildMemberMgrData(int64_t userID) const { return m_GuildMemberMgrDataDict.Get(userID); }
    std::string GetGuildMemberMemberName(int64_t userID) const;
    std::string GetGuildMemberMgrMemberName(int64_t userID) const;
    void RemoveGuildInviteData(int64_t guildID) { m_GuildInviteDataDict.Remove(guildID); }
    // He was expelled: the own guild's counts follow.
    void RemoveGuildMemberMgrData(int64_t userID);

    void ExtractGuildInfoData(const Json& reply);
    void ExtractGuildListData(const Json& reply);
    void ExtractGuildSearchData(const Json& reply);
    void ExtractGuildInviteData(const Json& reply);
    void ExtractGuildMemberData(const Json& reply);
    void ExtractGuildMemberMgrData(const Json& reply);
    void ExtractGuildRequestData(const Json& reply);

    // ---- Diplomacy

    const Ptr<GuildAllianceInfo>& AllianceInfo() const { return m_GuildAllianceInfo; }
    std::vector<Ptr<DiplomacyStateData>> GetDiplomacyStateDataList(GLEnum::GuildDiplomacyStatus status) const;
    // Both sorted.
    std::vector<Ptr<DiplomacyHistoryData>> GetDiplomacyHistoryDataList() const;
    std::vector<Ptr<DiplomacyReqData>> GetDiplomacyReqDataList() const;
    Ptr<DiplomacyReqData> GetDiplomacyReqData(int64_t guildID) const { return m_DiplomacyReqDataDict.Get(guildID); }
    std::vector<Ptr<DependencyData>> GetDependencyDataList() const { return m_DependencyDataDict.Values(); }
    // The caption and the icon of a status, or None.
    static Caption GetDiplomacyStatus(GLEnum::GuildDiplomacyStatus status);
    static GLEnum::PopupIconType GetGuildDiplomacyIconType(GLEnum::GuildDiplomacyStatus status);

    void ExtractAllianceInfoData(const Json& reply);
    void ExtractDiplomacyListData(const Json& reply, bool isSlave);
    void ExtractDiplomacyReqListData(const Json& reply);
    void ExtractDependencyDataList(const Json& reply);

    // ---- What has happened to the own guild

    Event<> MyGuildDataResetCallBack;  // the player has left it
    Event<> MyGuildDataChangeCallBack; // it was read anew, or found to be gone
    Event<> MyGuildDataUpdateCallBack; // one of its values changed
    Event<> MyGuildAuthorityUpdateCallBack;
    Event<> MyGuildNoticeUpdateCallBack;
    Event<> MyGuildResetDiplomacyCallBack; // a request was refused, so what is shown is out of date
    Event<> MyGuildChangeDiplomacyCallBack;
    Event<> MyGuildBuildingUpdateCallBack;
    Event<> MyGuildBuildingCompleteCallBack; // finished at once, for diamonds
    Event<> MyGuildQuestUpdateCallBack;
    Event<int> MyGuildQuestDataUpdateCallBack; // a mission of the quest with this ID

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
    // On the real clock; never while a check is out.
    double m_NextBuildingCheck = 0;
};
