#pragma once
// The player's marches and those that come against him. When one has run its time the server is asked what came of
// it: one check at a time, and a pause between two. It must be held by a Ptr.

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Event.h"
#include "Project/Data/Common/Record.h"

#include <limits>

struct TerritoryHeroData;
struct ActionData;
struct CommonCBData;
struct KingdomActionReqData;
struct KingdomLandData;

// What the marches tell the screens. It outlives the models.
struct MarchNews
{
    static MarchNews& Inst();

    // The server has taken a march, and its sender has been told.
    Event<const Ptr<KingdomActionReqData>&> Started;
    // An attack on the shrine or army base that the player is in has ended: he goes to this holding, his primary one.
    Event<int64_t> SentHome;
    // The army base that the player is in is no longer open to him, as it seems: the server knows where he is.
    Event<> LeftBase;
};

struct KingdomActionData : std::enable_shared_from_this<KingdomActionData>
{
    static constexpr float ACTION_CHECK_INTERVAL = 2; // real seconds

    using Marches = std::vector<Ptr<ActionData>>;
    // The IDs of marches on their way out, by the land that they head for.
    using ByLand = OrderedMap<GLEnum::KingdomLandIndex, std::vector<int64_t>>;

    KingdomActionData();
    ~KingdomActionData();

    int ActionCount() const { return int(m_ActionDataDict.Count()); }
    int EnemyCount() const { return int(m_EnemyDataDict.Count()); }
    int TotalActionCount() const { return ActionCount() + EnemyCount(); }
    int EnemyDispatchCount() const;
    // Convoys and moves to an army base, which are no threat and aren't shown.
    int FilterActionCount() const;
    int EnemyAttackCountExceptHideAction() const { return EnemyCount() - FilterActionCount(); }

    // By ID these warn when they miss.
    Ptr<ActionData> GetActionData(int64_t actionID) const;
    Ptr<ActionData> GetEnemyData(int64_t actionID) const;
    Ptr<ActionData> GetActionData(const TerritoryHeroData& hero) const;
    // None once it has ended.
    Ptr<ActionData> FindEnemyData(int64_t actionID) const { return m_EnemyDataDict.Get(actionID); }
    Marches GetActionDataList() const { return m_ActionDataDict.Values(); }
    Marches GetEnemyDataList() const { return m_EnemyDataDict.Values(); }

    // Into this kingdom, or into the army-base map of this ID.
    ByLand GetCurKingdomActionDataList(int64_t kingdomID) const;
    ByLand GetCurKingdomEnemyDataList(int64_t kingdomID) const;
    ByLand GetCurArmyBaseActionDataList(int64_t kingdomID) const { return GetCurKingdomActionDataList(kingdomID); }
    ByLand GetCurArmyBaseEnemyDataList(int64_t kingdomID) const { return GetCurKingdomEnemyDataList(kingdomID); }
    std::vector<int64_t> GetCurArmyBaseActionIDList(int64_t kingdomID) const;
    std::vector<int64_t> GetCurArmyBaseEnemyIDList(int64_t kingdomID) const;
    // Out of this kingdom into another.
    ByLand GetEtcKingdomActionDataList(int64_t kingdomID) const;

    // Of the player's own marches.
    bool IsMovingHero(const TerritoryHeroData& hero) const { return bool(GetActionData(hero)); }
    // The same attack or scouting is under way already.
    bool HasAlreadyMovingAction(const KingdomActionReqData& request) const;
    // Against another lord, on the way there or back.
    bool HasAttackScoutingAction(int64_t startTerritoryID) const;
    bool HasAttackingAction(int64_t targetTerritoryID) const;
    bool HasDispatchingAction(int64_t targetTerritoryID) const;

    // Drops the marches that are not listed, and forgets a failed check.
    void UpdateActionData(const std::vector<int64_t>& actionIDList, const std::vector<int64_t>& enemyIDList);
    // In place of the march of the same ID.
    void AddActionData(const Ptr<ActionData>& march);
    void AddEnemyData(const Ptr<ActionData>& march);
    // These warn when they miss.
    void RemoveActionData(int64_t actionID);
    void RemoveEnemyData(int64_t actionID);
    // The own marches that the last list has dropped, and all whose end the checks since then have told.
    const Marches& LastRemovedActionDataSet() const { return m_LastRemovedActionDataSet; }

    // The marches have copies of the lands from which and to which they go.
    std::vector<Ptr<KingdomLandData>> LandCopies() const;
    // What the player has changed, written into those of his own lands.
    void UpdateKingdomLordHero(const Ptr<TerritoryHeroData>& lordHero);
    void UpdateTerrName(int64_t territoryID, const std::string& changedTerrName);
    void UpdateUserNickName();

    // Each frame on every map.
    void Update() const;
    // Asks at once, whatever the march's time and the pause.
    void CheckAction(const Ptr<ActionData>& march) const;
    // The server has signalled a change.
    void CheckAll() const;
    void UpdateHeroAction(int64_t hiredID) const;
    // Also in the pause after a check.
    bool IsActionChecking() const;

private:
    static constexpr double NEVER = std::numeric_limits<double>::infinity();

    // The first that is over at this time, or none.
    Ptr<ActionData> EndedBy(DateTime time) const;
    // The first is the one that was asked about.
    void KingdomActionCheckCallBack(const Marches& ended, const CommonCBData& result) const;
    // After one that the line has broken.
    double NextTry() const;
    void RefreshTouchedLands() const;

    Store<int64_t, ActionData> m_ActionDataDict;
    Store<int64_t, ActionData> m_EnemyDataDict;
    // What the checks have told, and when the next is due: asking changes no march.
    mutable Marches m_LastRemovedActionDataSet;
    mutable bool m_IsActionCheckFailed = false;
    // On the real clock.
    mutable double m_NextCheckTime = 0;      // never while a check is out
    mutable double m_NextSignalTime = NEVER; // when CheckAll asks again
    mutable double m_BadLinePause = 0;
};
