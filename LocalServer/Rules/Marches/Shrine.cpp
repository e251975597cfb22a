// What the lord of a shrine sees of it. Elsewhere its lists are empty.

#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Pages.h"

namespace LocalServer
{
namespace
{
void KingdomMessage(Turn& turn)
{
    const int64_t kingdomID = turn.holding.Place.KingdomID;
    const Kingdom& kingdom = DecreesOf(turn, kingdomID);
    const Task term = turn.holding.IsShrine() && kingdom.MessageTerm.IsRunning ? kingdom.MessageTerm : Task();
    int freeSites = 0, towns = 0;
    std::set<int64_t> lords;
    for (int index = 0; IsLand(kingdomID, index); ++index)
        if (const Land land = LandAt(turn, {kingdomID, index}); land.type == KingdomLandType::Territory)
        {
            ++(land.holding ? towns : freeSites);
            if (land.holding)
                lords.insert(land.holding->OwnerID);
        }
    turn.reply["KingdomMessage"] = term.IsRunning ? kingdom.Message : "";
    turn.reply["PromotionStartTime"] = TimeText(term.Start);
    turn.reply["DurationTime"] = term.Seconds;
    turn.reply["EmptyTerrCount"] = freeSites;
    turn.reply["OccupyTerrCount"] = towns;
    turn.reply["OccupyGarrisonCount"] = 0;
    turn.reply["OccupyUserCount"] = lords.size();
}

void Taxes(Turn& turn)
{
    const Kingdom& kingdom = DecreesOf(turn, turn.holding.Place.KingdomID);
    turn.reply["TradeTaxList"] = ListOf(turn.holding.IsShrine() ? NeighborsOf(turn) : std::vector<Holding*>(),
                                        [&](Holding* town)
                                        {
                                            Json row = LandRow(turn, LandOf(*town));
                                            row["TaxGoldCount"] = CountOf(kingdom.Taxes, town->ID);
                                            return row;
                                        });
}

Json ExplorerRow(const Moment& moment, const Exploration& party, const Hero& hero)
{
    const Seat home = moment.At(*moment.realm.HomeOf(hero.ID));
    const CombatValues values = ValuesOf(home, hero);
    return Json::Object({{"HiredID", hero.ID},
                         {"HeroID", hero.HeroID},
                         {"Level", hero.Level},
                         {"UserNickName", home.lord.Name},
                         {"AttackPoint", values.attack},
                         {"ArmorPoint", values.lightArmor + values.heavyArmor + values.magicArmor},
                         {"HitPoint", hero.HitPoints},
                         {"ParticipatedFlag", std::ranges::count(party.ChosenIDs, hero.ID)}});
}

// A shrine has one party, from the first look at its gate on.
Exploration& PartyOf(const Seat& seat)
{
    for (auto& [id, party] : seat.realm.Explorations)
        if (party.ShrineID == seat.holding.ID)
            return party;
    const int64_t id = seat.NewID();
    const Slot* gate = seat.holding.SlotOf(BuildingType::HellGate);
    return seat.realm.Explorations[id] = {.ID = id, .ShrineID = seat.holding.ID, .GateLevel = gate ? gate->Level : 1};
}

void Explorations(Turn& turn)
{
    turn.reply["ShrineExplorationList"] = Json::List();
    if (!turn.holding.IsShrine())
        return;
    const Exploration& party = PartyOf(turn);
    turn.reply["ShrineExplorationList"].Add(
        Json::Object({{"ExplorationID", party.ID},
                      {"ExplorationStatus", int(party.Status)},
                      {"StartTime", TimeText(party.StartTime)},
                      {"EndTime", TimeText(party.EndTime)},
                      {"InviteTime", TimeText(party.InviteTime)},
                      {"CheckTime", TimeText(party.CheckTime)},
                      {"MasterHiredID", party.LeaderID},
                      {"HellgateBuildingLevel", party.GateLevel},
                      {"HeroList", ListOf(HeroesAt(turn, PostKind::Exploration, party.ID),
                                          [&](const Hero* hero) { return ExplorerRow(turn, party, *hero); })},
                      {"AbsenceHeroList", Json::List()}}));
}

const Settling MESSAGES(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, kingdom] : moment.realm.Kingdoms)
            agenda.Add(kingdom.MessageTerm, id, [](const Moment&) {});
    });

const Rules RULES = {{1313, KingdomMessage}, {1320, Taxes}, {1340, Explorations}};
} // namespace
} // namespace LocalServer
