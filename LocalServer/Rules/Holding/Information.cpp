// Answers requests for information about the lord's holdings, and the request to switch to another holding.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Lands.h"
#include "Project/Network/Http/Protocol/Territory.h"

namespace LocalServer
{
namespace
{
void TerritoryList(Turn& turn)
{
    WriteOwnLands(turn.reply, turn);
    WriteHeroesAway(turn.reply, turn);
    WriteCapitals(turn.reply, turn);
}

void TerritoryInfo(Turn& turn)
{
    turn.lord.IsAtLostShrine = false;
    WriteHolding(turn.reply, turn);
    WriteMarches(turn.reply, turn);
}

void SetCurrentTerritory(Turn& turn)
{
    const Holding* holding = Find(turn.realm.Holdings, turn.request.GetLong("TerritoryID"));
    if (!holding || holding->IsVillage() || !MayEnter(turn, turn.lord.ID, *holding))
        throw BadRequest("that is no holding of this lord's");
    turn.lord.CurrentID = holding->ID;
    turn.lord.IsAtLostShrine = false;
}

void CheckKingdomType(Turn& turn)
{
    const bool hasGrown =
        Prosperity(turn.book, turn.holding, true) >= turn.book.manage.GetLong("KingdomTerritoryPoint");
    if (!turn.lord.IsReal && hasGrown)
    {
        turn.lord.IsReal = true;
        // Lords whom the server plays don't attack a town in the first days after `Occupied`.
        turn.holding.Occupied = turn.now;
        GreetNewcomer(turn);
    }
    WritePlace(turn.reply, turn);
    WriteStanding(turn.reply, turn);
}

void LordInfo(Turn& turn)
{
    const Holding& holding = turn.holding;
    const Estate estate = EstateOf(turn, turn.lord);
    // Heroes who follow another hero in a corps don't count as free. The client counts in the same way.
    const auto isFree = [&](const auto& entry)
    { return IsFreeToExplore(turn, entry.second) && MayCommand(turn, entry.second); };
    WritePlace(turn.reply, turn);
    WriteGuildBadge(turn.reply, turn, GuildOf(turn));
    Write(turn.reply, {{"LordName", turn.lord.Name},
                       {"RankingID", Ranking(turn).PlaceOf(turn.lord.ID)},
                       {"RankingPoint", RankScore(turn, turn.lord)},
                       {"ConstructionMaxCount", LineLimit(turn, Line::Construction)},
                       {"TechResearchMaxCount", LineLimit(turn, Line::Research)},
                       {"HiringHeroCurrCount", HiredCount(turn)},
                       {"KingdomResvilCurrCount", estate.villages},
                       {"KingdomResvilMaxCount", VillageLimit(turn)},
                       {"KingdomSettleCurrCount", estate.towns},
                       {"KingdomSettleMaxCount", TownLimit(turn)},
                       {"KingdomShrineCurrCount", estate.shrines},
                       {"TerritoryNameValue", holding.NameValue},
                       {"TerritoryCurrProsperity", Prosperity(turn.book, holding)},
                       {"TerritoryWallHitPoint", WallHitPoints(turn)},
                       {"TerritoryHeroAllCount", holding.Heroes.size()},
                       {"TerritoryHeroMovableCount", std::ranges::count_if(holding.Heroes, isFree)},
                       {"ArmUnitList", UnitList(UnitsOf(holding))}});
    WriteReputation(turn.reply, turn);
    WriteHiringLines(turn.reply, turn);
}

void NotifyInfo(Turn& turn)
{
    WriteNotice(turn.reply, turn, turn.request.GetEnum<CompleteType>("NotifyType"));
}

// The units that the lord would lose by giving up this holding. Its heroes keep the units that they lead.
Units UnitsLostWith(const Holding& holding)
{
    Units units = holding.Units;
    AddUnits(units, holding.Wounded);
    for (const auto& [type, drill] : holding.Drills)
        AddUnits(units, type, drill.Count);
    return units;
}

void UnitsOfLand(Turn& turn)
{
    using Result = TerrArmUnitListCBData;
    const Place place{turn.request.GetLong("KingdomID"), turn.request.GetInt("KingdomLandID")};
    const std::vector<Holding*> own = turn.realm.HoldingsOf(turn.lord);
    const auto found = std::ranges::find(own, place, &Holding::Place);
    turn.reply["ArmUnitResCode"] = found == own.end() ? Result::CONST_FAIL_INVALID : Result::CONST_SUCCESS;
    turn.reply["ArmUnitList"] = UnitList(found == own.end() ? Units() : UnitsLostWith(**found));
}

void SlotInfo(Turn& turn)
{
    WriteSlot(turn.reply, turn.holding.SlotAt(turn.request.GetLong("LandID")));
}

void ArtInfo(Turn& turn)
{
    WriteArt(turn.reply, turn, turn.request.GetEnum<TechnologyType>("TechType"));
}

void DrillInfo(Turn& turn)
{
    WriteDrill(turn.reply, turn, turn.request.GetInt("UnitType"));
}

void HeroList(Turn& turn)
{
    WriteItems(turn.reply, turn);
    WriteHeroes(turn.reply, turn);
}

void HeroesEverywhere(Turn& turn)
{
    WriteOwnLands(turn.reply, turn);
    WriteHeroesAway(turn.reply, turn);
    turn.reply["HeroArmyBaseList"] = HeroesInBases(turn);
}

// Expired offers are replaced only when the player looks at them.
void TempleOffers(Turn& turn)
{
    if (turn.now >= turn.holding.VisitorsLeave && turn.holding.SlotOf(BuildingType::Temple))
        RenewTemple(turn);
    WriteTemple(turn.reply, turn);
}

void HealingList(Turn& turn)
{
    WriteHealings(turn.reply, turn);
}

void BoostList(Turn& turn)
{
    WriteBoosts(turn.reply, turn);
    WriteResources(turn.reply, turn);
}

// There are no earthquakes here.
void MovedByEarthquake(Turn& turn)
{
    turn.reply["TerritoryCrackList"] = Json::List();
}

const Rules RULES = {
    {TERRITORY_LIST, TerritoryList},
    {TERRITORY_INFO, TerritoryInfo},
    {SET_CURR_TERRITORY, SetCurrentTerritory},
    {CHECK_KINGDOMTYPE, CheckKingdomType},
    {LORDINFO, LordInfo},
    {NOTIFYINFO, NotifyInfo},
    {TERRITORY_ARMUNIT_LIST, UnitsOfLand},
    {TERRITORY_LAND_INFO, SlotInfo},
    {TERRITORY_CRACK_LIST, MovedByEarthquake},
    {TERRITORY_TECH_INFO, ArtInfo},
    {TERRITORY_ARMUNIT_INFO, DrillInfo},
    {TERRITORY_HERO_LIST, HeroList},
    {TERRHERO_LIST_ALL, HeroesEverywhere},
    {TEMPLE_HERO_LIST, TempleOffers},
    {TERRITORY_HEALING_LIST, HealingList},
    {TERRITORY_ITEMUSING_LIST, BoostList},
};
} // namespace
} // namespace LocalServer
