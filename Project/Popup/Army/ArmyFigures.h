#pragma once

#include "Project/Data/Army/UnitPrices.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/View.h"

// Functions that show the values of units and heroes on the army's screens. Each of them fills a template in
// Prefabs/Popup/Army, for example UnitValues.

struct HeroUnitData;
struct IArmCorpsData;
struct TerritoryHeroData;

// Shows the attack, the armour and the other values of `count` units together. These values contain the holding's
// bonuses, but not the boosts from the shop.
void ShowUnitValues(const View& view, const TerritoryData& holding, const ArmUnitData& unit, int64_t count,
                    int64_t countMax);
// Shows how many units there are of each `ArmSectionType`, for example infantry.
void ShowSectionTotals(const View& view, const IArmCorpsData& units, int64_t countMax = 9'999'999);

// The numbers that ShowHeroArmy writes beside a hero. `second` is the armour or the speed, depending on the icon in the
// template.
struct ArmyValues
{
    int64_t attack = 0;
    int64_t second = 0;
    int64_t units = 0;
};
void ShowHeroArmy(const View& view, const Ptr<TerritoryHeroData>& hero, const ArmyValues& values);

// The first hero is the commander. `userNickName` is the name of the other lord who owns the heroes, or empty if the
// player owns them.
void ShowMarchDetail(const View& view, const std::vector<Ptr<HeroUnitData>>& heroes, const Ptr<IArmCorpsData>& units,
                     const std::string& userNickName = {});

// Returns the price multiplied by `times`. Each `Cost` also contains how much of its resource the player has.
Costs CostsOf(const UnitPrice& price, int64_t times = 1);
