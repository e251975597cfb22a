#pragma once
// One exploration of the current shrine, as the server last sent it. Each participating player contributes one hero.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"

struct HeroUnitData;
struct ShrineExplorationData;
struct TerritoryHeroData;

struct ShrineExplorationInfoData
{
    struct ExploreHeroData
    {
        ExploreHeroData() = default;
        explicit ExploreHeroData(const TerritoryHeroData& hero);

        Ptr<::HeroUnitData> HeroUnitData() const;

        int64_t m_HiredID = 0;
        int m_HeroID = 0;
        int m_Level = 0;
        std::string m_UserNickName;
        // These three are -1 if `m_IsExplore` is false.
        int m_AttackPoint = 0;
        int m_ArmorPoint = 0;
        int m_HitPoint = 0;
        bool m_ParticipatedFlag = false; // chosen to take part
        int m_OrderSeq = 0;              // the place in the server's lists, where absent heroes come last
        bool m_IsExplore = true;         // false for a hero who was left behind when the exploration started
    };
    using HeroList = std::vector<Ptr<ExploreHeroData>>;

    // The level that the hellgate had when the first leader was chosen. Before that, its present level.
    int HellgateExploreLevel() const;
    Ptr<::ShrineExplorationData> ShrineExplorationData() const;

    HeroList ExploreHeroList(bool includeLeader) const;
    int GetExploreHeroCount(bool includeLeader) const { return int(ExploreHeroList(includeLeader).size()); }
    HeroList JoinHeroList(bool includeLeader) const;
    int GetJoinHeroCount(bool includeLeader) const { return int(JoinHeroList(includeLeader).size()); }
    HeroList NotExploreHeroList() const { return m_NotExploreHeroDict.Values(); }

    void AddExploreHeroData(const Ptr<ExploreHeroData>& hero);
    void AddNotExploreHeroData(const Ptr<ExploreHeroData>& hero);
    void RemoveExploreHeroData(int64_t hiredID) { m_ExploreHeroDict.Remove(hiredID); }
    // Makes this hero the leader, and removes the former leader from the exploration.
    void SetLeaderHeroData(const Ptr<TerritoryHeroData>& hero);
    Ptr<HeroUnitData> GetLeaderHeroData() const;

    int64_t m_ExplorationID = 0;
    GLEnum::ExplorationStatus m_ExplorationStatus = GLEnum::ExplorationStatus::Ready;
    DateTime m_StartTime;
    // When this exploration ends. While the status is `Ready`, this is when the previous exploration ended. The next
    // one can start only after a pause.
    DateTime m_EndTime;
    DateTime m_InviteTime;
    // When a leader was first chosen. After this, there is a waiting time before the exploration can start.
    DateTime m_CheckTime;
    int64_t m_MasterHiredID = -1;
    int m_HellgateBuildingLevel = 0;
    Store<int64_t, ExploreHeroData> m_ExploreHeroDict; // including the leader
    Store<int64_t, ExploreHeroData> m_NotExploreHeroDict;
};
