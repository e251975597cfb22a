#pragma once
// One march as the server sends it: the player's own, or another player's march to one of the player's lands.

#include "Project/Data/Kingdom/KingdomLandData.h"

// Whether a march of this type is an exploration, which has no land as its target.
inline bool IsExploration(GLEnum::KingdomActionType type)
{
    return type == GLEnum::KingdomActionType::Exploration || type == GLEnum::KingdomActionType::TotalExploration;
}

struct ActionData
{
    // A march has two parts: the way to the target, and the way back. These functions describe only the part that is in
    // progress.
    float ProgressValue() const;
    int64_t RemainingSeconds() const;
    bool HasEnded(DateTime now) const;
    // How long the march to the target would take in all if no other march intercepted it.
    int64_t RealActionReqSeconds() const;
    // Where this march meets the march that intercepts it: 0 is the start, 1 is the target.
    float CrashProcess() const;
    bool AlreadyInterceptAttack() const { return m_SubActionID != -1; }
    bool IsInterceptAttack() const
    {
        return m_ActionType == GLEnum::KingdomActionType::Intercept || AlreadyInterceptAttack();
    }
    bool IsOutgoing() const { return m_ActionFlag == GLEnum::KingdomActionFlag::Outgoing; }
    bool HasHero(int64_t hiredID) const;

    int CompareTo(const ActionData& other) const { return Compare(m_ActionID, other.m_ActionID); }
    // Whether both are the same march, with the same direction and times.
    bool Equals(const ActionData& other) const;
    int GetHashCode() const { return int(m_ActionID ^ (m_ActionID >> 32)); }

    int64_t m_ActionID = 0;
    GLEnum::KingdomActionType m_ActionType{};
    GLEnum::KingdomActionFlag m_ActionFlag{}; // `Incoming` on the way back
    int64_t m_SubActionID = -1;               // the ID of the other march in an interception; -1 for none
    GLEnum::KingdomInactiveFlag m_InactiveFlag{};
    DateTime m_StartTime;
    int64_t m_ReqTime = 0;          // seconds
    int64_t m_RemainingReqTime = 0; // seconds for the rest of the way after an interception
    double m_GoldCount = 0;
    double m_FoodCount = 0;
    double m_WoodCount = 0;
    double m_IronCount = 0;
    std::vector<int64_t> m_HeroHiredIDList; // known only for the player's own marches
    Ptr<HeroUnitData> m_MasterHeroData;
    int m_CorpsFlagID = 0;
    bool m_IsEnemyData = false;
    // The march has its own copies of these lands. They are not the records that the maps show.
    Ptr<KingdomLandData> m_StartLandData = MakePtr<KingdomLandData>();
    Ptr<KingdomLandData> m_TargetLandData = MakePtr<KingdomLandData>();
    std::string m_Value; // how many times an enemy's march has been scouted
};
