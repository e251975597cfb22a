#pragma once
// A march that the player is preparing. The screen fills in this record, shows the time and food that the march will
// need, and passes the record to the request.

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

    // ---- Heroes chosen for the march
    // They are in the order of choice. The first commands.

    const std::vector<Hero>& HeroList() const { return m_HeroList; }
    int HeroCount() const { return int(m_HeroList.size()); }
    std::vector<int64_t> HeroHiredIDList() const;
    int HeroAvgLevel() const;
    Hero MasterHero() const { return m_HeroList.empty() ? nullptr : m_HeroList.front(); }
    // The hero whom the player has chosen to govern the new holding, or null.
    Hero LordHeroData() const;
    int64_t LordHeroHiredID() const { return m_LordHeroHiredID; }
    bool IsCorpsHero(const Hero& hero) const { return bool(Chosen(hero)); }
    // These add the hero, or remove a hero who is already chosen. They return whether the hero is chosen now.
    bool RegisterCorpsHero(const Hero& hero);
    bool RegisterLordHero(const Hero& hero);
    void SetCorpsHeroes(std::vector<Hero> heroes);
    // Cancels the choice of a governor for the new holding. The chosen hero stays in the march.
    void CancelLordHero() { m_LordHeroHiredID = -1; }
    void UnregisterCorpsAllHero();
    // Removes the commander's bonuses from the heroes' units. The heroes stay chosen.
    void ClearHeroCollaboHeroList();

    // ---- The heroes' units

    const Ptr<ArmCorpsData>& Corps() const { return m_ArmCorpsData; }
    // Must be called when the units of a chosen hero have changed.
    void ReloadArmUnitList();
    int64_t GetCorpsUnitCount() const;
    int64_t GetCorpsAttackPoint() const;
    int64_t GetCorpsArmorPoint() const;
    int64_t GetCorpsHitPoint() const;
    int64_t GetCorpsBattleReqFood() const;
    double GetCorpsBattleRawReqFood() const;
    int64_t GetCorpsConvoyPoint() const;
    // The speed of the slowest hero; at least 1.
    int64_t GetCorpsMovingPoint() const;

    // ---- Distance, travel time and resources

    // The distance within a world, and the distance between worlds.
    double ActionMovDistance() const;
    double ActionDimensionDistance() const;
    int64_t ActionReqSeconds() const;
    int64_t ActionReqFood() const;
    // All resources that the march takes along, including the food for the way.
    int64_t TotalResCount() const;
    bool IsLackResources() const;

    // ---- Warnings before the march starts

    // Whether setting out would end the holding's shield.
    bool IsShieldAction() const;
    bool IsShrineAttack() const;

    // ---- Chance to find a fortress

    float GetBigCrackProbability() const;

    // ---- Type, target and resources of the march

    GLEnum::KingdomActionType m_ActionType{};
    Ptr<KingdomLandData> m_TargetLandData; // null for an exploration
    double m_GoldCount = 0;
    double m_FoodCount = 0;
    double m_WoodCount = 0;
    double m_IronCount = 0;
    std::string m_Value; // the name of the new settlement, or the ID of the march to intercept

private:
    // Finds the hero in `m_HeroList` by ID, or returns null. Don't compare pointers instead, since a reply may have
    // replaced the hero's record.
    Hero Chosen(const Hero& hero) const;
    void Drop(const Hero& chosen);
    bool IsCorpsEffect() const { return m_ActionType == GLEnum::KingdomActionType::Intercept; }

    Ptr<TerritoryData> m_TerritoryData;
    std::vector<Hero> m_HeroList;
    MutablePtr<ArmCorpsData> m_ArmCorpsData;
    int64_t m_LordHeroHiredID = -1;
};
