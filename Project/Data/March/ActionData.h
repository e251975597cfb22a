#pragma once
// One march as the server tells it: the player's own, or another lord's against one of the player's lands.

#include "Project/Data/Kingdom/KingdomLandData.h"

// Such a march has no land for its target.
inline bool IsExploration(GLEnum::KingdomActionType type)
{
    return type == GLEnum::KingdomActionType::Exploration || type == GLEnum::KingdomActionType::TotalExploration;
}

struct ActionData
{
    // Of the leg that it is on.
    float ProgressValue() const;
    int64_t RemainingSeconds() const;
    bool HasEnded(DateTime now) const;
    // Of the whole route, as if no intercept met it.
    int64_t RealActionReqSeconds() const;
    // The share of that route at which the intercept meets it.
    float CrashProcess() const;
    bool AlreadyInterceptAttack() const { return m_SubActionID != -1; }
    bool IsInterceptAttack() const
    {
        return m_ActionType == GLEnum::KingdomActionType::Intercept || AlreadyInterceptAttack();
    }
    bool IsOutgoing() const { return m_ActionFlag == GLEnum::KingdomActionFlag::Outgoing; }
    bool HasHero(int64_t hiredID) const;

    int CompareTo(const ActionData& other) const { return Compare(m_ActionID, other.m_ActionID); }
    // The same march on the same leg.
    bool Equals(const ActionData& other) const;
    int GetHashCode() const { return int(m_ActionID ^ (m_ActionID >> 32)); }

    int64_t m_ActionID = 0;
    GLEnum::KingdomActionType m_ActionType{};
    GLEnum::KingdomActionFlag m_ActionFlag{}; // Incoming is on its way back
    int64_t m_SubActionID = -1;               // the march that an intercept pairs it with
    GLEnum::KingdomInactiveFlag m_InactiveFlag{};
    DateTime m_StartTime;
    int64_t m_ReqTime = 0;          // seconds
    int64_t m_RemainingReqTime = 0; // of the route beyond this leg
    double m_GoldCount = 0;
    double m_FoodCount = 0;
    double m_WoodCount = 0;
    double m_IronCount = 0;
    std::vector<int64_t> m_HeroHiredIDList; // of own marches only
    Ptr<HeroUnitData> m_MasterHeroData;
    int m_CorpsFlagID = 0;
    bool m_IsEnemyData = false;
    // The march's own copies, not the lands of the map.
    Ptr<KingdomLandData> m_StartLandData = MakePtr<KingdomLandData>();
    Ptr<KingdomLandData> m_TargetLandData = MakePtr<KingdomLandData>();
    std::string m_Value; // of another lord's march: how often it has been scouted
};
