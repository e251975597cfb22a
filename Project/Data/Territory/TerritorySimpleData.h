#pragma once
// A summary of all the player's holdings and of what each hero does there, for lists that cover several holdings.

#include "Project/Data/Common/Record.h"

#include <set>

class Json;

struct TerritorySimpleData
{
    struct TerrInfoData
    {
        std::string Name() const { return FormatText(m_NameValue); }
        std::string Address() const;
        bool IsPatrolHero(int64_t hiredID) const { return m_PatrolHiredIDList.contains(hiredID); }
        // `None` if the hero isn't deployed to a building.
        GLEnum::BuildingType GetDeployBuildingType(int64_t hiredID) const;
        bool IsTrainingHero(int64_t hiredID) const { return hiredID == m_HeroTrainingHiredID; }
        // Whether the hero is neither on patrol, nor in a building, nor in training.
        bool IsReadyHero(int64_t hiredID) const;
        // Compares in the order that the player has chosen for lists of holdings.
        int CompareTo(const TerrInfoData& other) const;

        int64_t m_TerritoryID = 0;
        std::string m_NameValue;
        int64_t m_LordHeroHiredID = 0;
        int m_WorldAddress = 0;
        int64_t m_KingdomAddress = 0;
        int m_LandID = 0;
        GLEnum::KingdomLandType m_LandType{};
        std::set<int64_t> m_PatrolHiredIDList;
        OrderedMap<int64_t, GLEnum::BuildingType> m_BuildDeployHeroHiredIDDict;
        int64_t m_HeroTrainingHiredID = 0;
        std::string m_CapitalStringFmId; // only for an army base: the name of its world's capital
    };

    void ExtractTerritorySimpleData(const Json& reply);
    // If the holding already has a summary, the old one stays.
    void AddTerrInfoData(const Ptr<TerrInfoData>& info);
    Ptr<TerrInfoData> GetTerrInfoData(int64_t territoryID) const { return m_TerritoryDataDict.Get(territoryID); }

    bool IsDispatchHero(int64_t hiredID) const { return m_DispatchingHiredIDHashSet.contains(hiredID); }
    void RemoveDispatchHiredID(int64_t hiredID) { m_DispatchingHiredIDHashSet.erase(hiredID); }
    bool IsArmyBaseHero(int64_t hiredID) const { return m_ArmyBaseHiredIDHashSet.contains(hiredID); }
    void RemoveArmyBaseHiredID(int64_t hiredID) { m_ArmyBaseHiredIDHashSet.erase(hiredID); }
    // Whether the hero is on patrol, in a building or in training in any holding.
    bool IsDeployHero(int64_t hiredID) const;

    Store<int64_t, TerrInfoData> m_TerritoryDataDict;
    std::set<int64_t> m_DispatchingHiredIDHashSet;
    std::set<int64_t> m_ArmyBaseHiredIDHashSet;
};
