#pragma once
// The player's marches, and other players' marches to the player's lands. When a march has arrived, the server is asked
// for its result. Create this object with MakePtr, since the callbacks of the requests keep a weak pointer to it.

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Event.h"
#include "Project/Data/Common/Record.h"

#include <limits>

struct TerritoryHeroData;
struct ActionData;
struct CommonCBData;
struct KingdomActionReqData;
struct KingdomLandData;

// Events about marches. Their handlers stay subscribed when the player signs out.
struct MarchNews
{
    static MarchNews& Inst();

    // Raised when the server has accepted a new march, after the callback of the request.
    Event<const Ptr<KingdomActionReqData>&> Started;
    // Raised when the player must return to the main town. The argument is the ID of that town.
    Event<int64_t> SentHome;
    // Raised when the player seems to have lost access to the current army base.
    Event<> LeftBase;
};

struct KingdomActionData : std::enable_shared_from_this<KingdomActionData>
{
    static constexpr float ACTION_CHECK_INTERVAL = 2; // real seconds

    using Marches = std::vector<Ptr<ActionData>>;
    // The IDs of outgoing marches, by their target land.
    using ByLand = OrderedMap<GLEnum::KingdomLandIndex, std::vector<int64_t>>;

    KingdomActionData();
    ~KingdomActionData();

    int ActionCount() const { return int(m_ActionDataDict.Count()); }
    int EnemyCount() const { return int(m_EnemyDataDict.Count()); }
    int TotalActionCount() const { return ActionCount() + EnemyCount(); }
    int EnemyDispatchCount() const;
    // The number of other players' marches that only bring resources or heroes to an army base. They are no threat.
    int FilterActionCount() const;
    int EnemyAttackCountExceptHideAction() const { return EnemyCount() - FilterActionCount(); }

    // The look-ups by ID log a warning if there is no such march.
    Ptr<ActionData> GetActionData(int64_t actionID) const;
    Ptr<ActionData> GetEnemyData(int64_t actionID) const;
    Ptr<ActionData> GetActionData(const TerritoryHeroData& hero) const;
    // Returns null, without a warning, once the march has ended.
    Ptr<ActionData> FindEnemyData(int64_t actionID) const { return m_EnemyDataDict.Get(actionID); }
    Marches GetActionDataList() const { return m_ActionDataDict.Values(); }
    Marches GetEnemyDataList() const { return m_EnemyDataDict.Values(); }

    // The marches on their way to a target in this kingdom. For army bases, `kingdomID` is the ID of their map.
    ByLand GetCurKingdomActionDataList(int64_t kingdomID) const;
    ByLand GetCurKingdomEnemyDataList(int64_t kingdomID) const;
    ByLand GetCurArmyBaseActionDataList(int64_t kingdomID) const { return GetCurKingdomActionDataList(kingdomID); }
    ByLand GetCurArmyBaseEnemyDataList(int64_t kingdomID) const { return GetCurKingdomEnemyDataList(kingdomID); }
    std::vector<int64_t> GetCurArmyBaseActionIDList(int64_t kingdomID) const;
    std::vector<int64_t> GetCurArmyBaseEnemyIDList(int64_t kingdomID) const;
    // The player's marches from this kingdom into other ones.
    ByLand GetEtcKingdomActionDataList(int64_t kingdomID) const;

    // These consider only the player's own marches.
    bool IsMovingHero(const TerritoryHeroData& hero) const { return bool(GetActionData(hero)); }
    // Whether the same attack or scouting is already on its way.
    bool HasAlreadyMovingAction(const KingdomActionReqData& request) const;
    // Whether a march that attacks or scouts another player's town, shrine or garrison has left this holding and hasn't
    // returned yet.
    bool HasAttackScoutingAction(int64_t startTerritoryID) const;
    bool HasAttackingAction(int64_t targetTerritoryID) const;
    bool HasDispatchingAction(int64_t targetTerritoryID) const;

    // Removes the marches whose IDs aren't listed. Also makes `Update` work again if a failed request has stopped it.
    void UpdateActionData(const std::vector<int64_t>& actionIDList, const std::vector<int64_t>& enemyIDList);
    // If there already is a march with the same ID, the new one replaces it.
    void AddActionData(const Ptr<ActionData>& march);
    void AddEnemyData(const Ptr<ActionData>& march);
    // These log a warning if there is no such march.
    void RemoveActionData(int64_t actionID);
    void RemoveEnemyData(int64_t actionID);
    // The player's marches that are missing from the server's newest list. Also every march whose result the game has
    // just requested, even an enemy's.
    const Marches& LastRemovedActionDataSet() const { return m_LastRemovedActionDataSet; }

    // Each march has its own copies of the lands where it starts and ends. This returns all of them.
    std::vector<Ptr<KingdomLandData>> LandCopies() const;
    // These three update the copies of lands in all marches. Call them when the player has changed a holding's lord
    // hero, a holding's name or the nickname.
    void UpdateKingdomLordHero(const Ptr<TerritoryHeroData>& lordHero);
    void UpdateTerrName(int64_t territoryID, const std::string& changedTerrName);
    void UpdateUserNickName();

    // Called each frame on every map. If a march has arrived, asks the server for its result.
    void Update() const;
    // Asks the server for the result of this march at once, even if the march is still on its way or the last request
    // was only a moment ago.
    void CheckAction(const Ptr<ActionData>& march) const;
    // Asks the server which marches have changed, for instance after a signal from the chat server.
    void CheckAll() const;
    void UpdateHeroAction(int64_t hiredID) const;
    // Whether the server is being asked for the result of a march, or was asked within the last few seconds.
    bool IsActionChecking() const;

private:
    static constexpr double NEVER = std::numeric_limits<double>::infinity();

    // A march that has ended by this time, or null.
    Ptr<ActionData> EndedBy(DateTime time) const;
    // Handles the reply about the marches in `ended`. The first one is the march that led to the request.
    void KingdomActionCheckCallBack(const Marches& ended, const CommonCBData& result) const;
    // When to check again after the connection has failed.
    double NextTry() const;
    void RefreshTouchedLands() const;

    Store<int64_t, ActionData> m_ActionDataDict;
    Store<int64_t, ActionData> m_EnemyDataDict;
    mutable Marches m_LastRemovedActionDataSet;
    mutable bool m_IsActionCheckFailed = false;
    // All three are in seconds of real time.
    mutable double m_NextCheckTime = 0;      // `NEVER` during a check
    mutable double m_NextSignalTime = NEVER; // when `CheckAll` is called again
    mutable double m_BadLinePause = 0;
};
