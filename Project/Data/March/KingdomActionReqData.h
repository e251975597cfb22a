#pragma once
// A march that is being set up: its screen fills it, reads from it what the march will take, and hands it to the
// request.

#include "Project/Data/Common/Record.h"

struct ArmCorpsData;
struct ArmyBaseLandData;
class TerritoryData;
struct TerritoryHeroData;
struct KingdomLandData;

struct KingdomActionReqData
{
    using Hero = Ptr<TerritoryHeroData>;

    KingdomActionReqData();

    const Ptr<TerritoryData>& StartTerritory() const { return m_TerritoryData; }
    void SetStartTerritory(const Ptr<TerritoryData>& holding);
    // The target, if it is an army base.
    Ptr<ArmyBaseLandData> TargetArmyBaseData() const;

    // ---- The heroes, in the order in which they were chosen. The first commands.

    const std::vector<Hero>& HeroList() const { return m_HeroList; }
    int HeroCount() const { return int(m_HeroList.size()); }
    std::vector<int64_t> HeroHiredIDList() const;
    int HeroAvgLevel() const;
    Hero MasterHero() const { return m_HeroList.empty() ? nullptr : m_HeroList.front(); }
    // Who is to govern the new holding.
    Hero LordHeroData() const;
    int64_t LordHeroHiredID() const { return m_LordHeroHiredID; }
    bool IsCorpsHero(const Hero& hero) const { return bool(Chosen(hero)); }
    // These two choose the hero or drop him, and tell whether he is chosen now.
    bool RegisterCorpsHero(const Hero& hero);
    bool RegisterLordHero(const Hero& hero);
    // In place of all who were chosen.
    void SetCorpsHeroes(std::vector<Hero> heroes);
    // He still marches.
    void CancelLordHero() { m_LordHeroHiredID = -1; }
    void UnregisterCorpsAllHero();
    // The heroes stay chosen, but no longer count as under one commander.
    void ClearHeroCollaboHeroList();

    // ---- Their units together

    const Ptr<ArmCorpsData>& Corps() const { return m_ArmCorpsData; }
    // After a chosen hero's units have changed.
    void ReloadArmUnitList();
    int64_t GetCorpsUnitCount() const;
    int64_t GetCorpsAttackPoint() const;
    int64_t GetCorpsArmorPoint() const;
    int64_t GetCorpsHitPoint() const;
    int64_t GetCorpsBattleReqFood() const;
    double GetCorpsBattleRawReqFood() const;
    int64_t GetCorpsConvoyPoint() const;
    // That of the slowest; at least 1.
    int64_t GetCorpsMovingPoint() const;

    // ---- The way and the load

    // Within a world, and between worlds.
    double ActionMovDistance() const;
    double ActionDimensionDistance() const;
    int64_t ActionReqSeconds() const;
    int64_t ActionReqFood() const;
    // With the food for the way.
    int64_t TotalResCount() const;
    bool IsLackResources() const;
    // Whether setting out would end the holding's shield.
    bool IsShieldAction() const;
    bool IsShrineAttack() const;
    float GetBigCrackProbability() const;

    GLEnum::KingdomActionType m_ActionType{};
    Ptr<KingdomLandData> m_TargetLandData; // a land of a kingdom or an army base; none for an exploration
    double m_GoldCount = 0;
    double m_FoodCount = 0;
    double m_WoodCount = 0;
    double m_IronCount = 0;
    std::string m_Value; // the name of a settlement, or the march to intercept

private:
    // The record under which this hero was chosen: a reply may have replaced it since.
    Hero Chosen(const Hero& hero) const;
    void Drop(const Hero& chosen);
    bool IsCorpsEffect() const { return m_ActionType == GLEnum::KingdomActionType::Intercept; }

    Ptr<TerritoryData> m_TerritoryData;
    std::vector<Hero> m_HeroList;
    MutablePtr<ArmCorpsData> m_ArmCorpsData;
    int64_t m_LordHeroHiredID = -1;
};
