#pragma once
// One exploration of the current shrine, as the server last told of it. Each lord who takes part lends one hero.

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
        // One of the player's own.
        explicit ExploreHeroData(const TerritoryHeroData& hero);

        Ptr<::HeroUnitData> HeroUnitData() const;

        int64_t m_HiredID = 0;
        int m_HeroID = 0;
        int m_Level = 0;
        std::string m_UserNickName;
        // -1 for one who is absent.
        int m_AttackPoint = 0;
        int m_ArmorPoint = 0;
        int m_HitPoint = 0;
        bool m_ParticipatedFlag = false; // he has joined
        int m_OrderSeq = 0;              // counts through the present, then on through the absent
        bool m_IsExplore = true;         // false for one who is absent
    };
    using HeroList = std::vector<Ptr<ExploreHeroData>>;

    // Until a hero is on it, it follows the hellgate's level.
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
    // The former leader leaves.
    void SetLeaderHeroData(const Ptr<TerritoryHeroData>& hero);
    Ptr<HeroUnitData> GetLeaderHeroData() const;

    int64_t m_ExplorationID = 0;
    GLEnum::ExplorationStatus m_ExplorationStatus = GLEnum::ExplorationStatus::Ready;
    DateTime m_StartTime;
    DateTime m_EndTime;    // while it is Ready: that of the one before, from which the rest is counted
    DateTime m_InviteTime; // the last invitations
    DateTime m_CheckTime;  // from here runs the wait before it may start
    int64_t m_MasterHiredID = -1;
    int m_HellgateBuildingLevel = 0;
    Store<int64_t, ExploreHeroData> m_ExploreHeroDict; // with the leader
    Store<int64_t, ExploreHeroData> m_NotExploreHeroDict;
};
