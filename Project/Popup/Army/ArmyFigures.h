#pragma once

#include "Project/Data/Army/UnitPrices.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/View.h"

// The blocks of figures that the army's screens share. Each fills the template of its name under Popup/Army.

struct HeroUnitData;
struct IArmCorpsData;
struct TerritoryHeroData;

// What so many of a unit are worth in the holding, without the shop's boosts.
void ShowUnitValues(const View& view, const TerritoryData& holding, const ArmUnitData& unit, int64_t count,
                    int64_t countMax);
// The units of each of the seven sections.
void ShowSectionTotals(const View& view, const IArmCorpsData& units, int64_t countMax = 9'999'999);

// The second figure is the armour or the speed, as the template's icon says.
struct ArmyValues
{
    int64_t attack = 0;
    int64_t second = 0;
    int64_t units = 0;
};
void ShowHeroArmy(const View& view, const Ptr<TerritoryHeroData>& hero, const ArmyValues& values);

// The commander is the first of the heroes. The name is that of their lord, unless he is the player.
void ShowMarchDetail(const View& view, const std::vector<Ptr<HeroUnitData>>& heroes, const Ptr<IArmCorpsData>& units,
                     const std::string& userNickName = {});

// Against the current holding's stocks.
Costs CostsOf(const UnitPrice& price, int64_t times = 1);
