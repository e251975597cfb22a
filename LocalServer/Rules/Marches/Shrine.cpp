// What the lord of a shrine sees of it. Elsewhere its lists are empty.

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

const Settling MESSAGES(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, kingdom] : moment.realm.Kingdoms)
            agenda.Add(kingdom.MessageTerm, id, [](const Moment&) {});
    });

const Rules RULES = {{1313, KingdomMessage}, {1320, Taxes}};
} // namespace
} // namespace LocalServer
