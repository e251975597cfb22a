#pragma once
// The few buildings, technologies, units, heroes and shop items that the tests of a holding play with.

#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Tests/Support/HoldingTest.h"

class SmallGameTest : public HoldingTest
{
protected:
    static constexpr int PLOUGHS = 2001;
    static constexpr int CANALS = 2002;
    static constexpr int ARCHERS = 1;
    static constexpr int RIDERS = 2;
    static constexpr auto LAND_0 = GLEnum::TerritoryLandIndex::Land00;
    static constexpr auto LAND_1 = GLEnum::TerritoryLandIndex::Land01;

    SmallGameTest()
    {
        Load(CodeTable::Format, R"({"FormatDataList": [{"FID": 1, "Val": "Castle"}, {"FID": 2, "Val": "Farm"},
            {"FID": 3, "Val": "Hall"}, {"FID": 4, "Val": "Ploughs"}, {"FID": 5, "Val": "Archers"},
            {"FID": 6, "Val": "Rice"}]})");
        Load(CodeTable::Building, R"({"BuildingDataList": [
            {"BuildingType": 2, "NameFmID": 1, "MaxLevel": 3, "LevelDataList": [
                {"Level": 1, "Prosperity": 10}, {"Level": 2, "Prosperity": 30},
                {"Level": 3, "Prosperity": 70, "ReqGold": 100, "ReqFood": 200, "ReqWood": 300, "ReqIron": 400,
                 "ReqWind": 5, "ReqProsperity": 35, "ReqTechList": [{"ReqTechType": -1, "ReqTechLevel": 9}],
                 "ReqBuildingList": [{"ReqBuildingType": 3, "ReqBuildingLevel": 2},
                                     {"ReqBuildingType": -1, "ReqBuildingLevel": 9}]}]},
            {"BuildingType": 3, "NameFmID": 2, "MaxLevel": 2, "LevelDataList": [
                {"Level": 1, "Prosperity": 1}, {"Level": 2, "Prosperity": 5}]},
            {"BuildingType": 8}, {"BuildingType": 10, "NameFmID": 3}]})");
        Load(CodeTable::Tech, R"({"TechDataList": [
            {"TechType": 2001, "NameFmID": 4, "MaxLevel": 3, "ReqGold": 100, "ResIncRate": 0.1},
            {"TechType": 2002, "MaxLevel": 3, "ReqFire": 4, "ReqTechList": [{"TechType": 2001, "TechLevel": 1}]}]})");
        Load(CodeTable::ArmUnit, R"({"ArmUnitDataList": [{"ArmUnitType": 1, "NameFmID": 5, "ArmSection": 2},
            {"ArmUnitType": 2, "ArmSection": 1, "DrillBuildingType": 1,
             "ReqTechList": [{"ReqTechType": 2001, "ReqTechLevel": 1}]}]})");
        Load(CodeTable::Hero, R"({"HeroSectionDataList": [{"ArmSection": 0, "StatCoefType": 0}],
            "HeroUnitDataList": [{"HeroID": 1, "Level": 1}, {"HeroID": 2, "Level": 1}],
            "HeroSkillDataList": [{"SkillID": 1}, {"SkillID": 2}], "HeroItemDataList": [{"ItemID": 1}]})");
        // Item 1 allows one more construction. Item 2 allows one more hero. Item 3 renews the heroes in the temple.
        Load(CodeTable::ShopItem, R"({"ShopItemDataList": [{"ShopItemID": 1, "ItemCategory": 2, "ItemType": 200},
            {"ShopItemID": 2, "ItemCategory": 2, "ItemType": 218}, {"ShopItemID": 3, "ItemCategory": 3, "ItemType": 220}]})");
    }
};
