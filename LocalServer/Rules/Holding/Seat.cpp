// Changing a lord's primary town, searching for the nearest camp, and scouting an army of the Yellow Turbans.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Values.h"
#include "Project/Data/GLEnum/Application.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Territory.h"

#include <cmath>

namespace LocalServer
{
namespace
{
SetPrimaryTerritoryCBData::Code MoveSeat(const Turn& turn)
{
    using Result = SetPrimaryTerritoryCBData;
    Lord& lord = turn.lord;
    const Json& tuning = turn.book.manage;
    const Holding* town = turn.OwnHolding(turn.request.GetLong("TerritoryID"));
    if (!town || !town->IsTown())
        throw BadRequest("no town of his");
    // This town is the primary one already. The reply to the change may have been lost, so don't take the price again.
    if (town->ID == lord.PrimaryID)
        return Result::CHANGE_SUCCESS;
    if (lord.PrimaryChanges > 0 && turn.now < lord.PrimaryChanged.AddSeconds(tuning.GetDouble("PrimaryTerrInterval")))
        return Result::CHANGE_FAIL_TIME;
    const double rise = std::pow(1 + tuning.GetDouble("PrimaryTerrDiaIncRate"), lord.PrimaryChanges);
    if (!PayDiamonds(turn, int64_t(rise * tuning.GetDouble("PrimaryTerrDiaCount"))))
        return Result::CHANGE_FAIL_DIACOUNT;
    // The villages' yield comes with the reports of the primary town. If such a report is due, write it before the
    // change, or the yield would be lost.
    Rules::Play(AtHome(turn, lord), TERRITORY_REPORT, Json::Object());
    lord.PrimaryID = town->ID;
    lord.PrimaryChanged = turn.now;
    ++lord.PrimaryChanges;
    return Result::CHANGE_SUCCESS;
}

void SetPrimary(Turn& turn)
{
    turn.reply["ChangeResCode"] = MoveSeat(turn);
    turn.reply["PrimaryTerrCount"] = turn.lord.PrimaryChanges;
    turn.reply["PrimaryTerrTime"] = TimeText(turn.lord.PrimaryChanged);
    WriteDiamonds(turn.reply, turn);
}

// The weakest camp of this kind in the first kingdom that has one, starting with the holding's own kingdom.
std::optional<Place> NearestCamp(const Seat& seat, KingdomLandType kind)
{
    const int64_t home = seat.holding.Place.KingdomID;
    for (int step = 0; step < KINGDOMS_IN_A_WORLD; ++step)
    {
        std::map<int64_t, Place> bySoldiers;
        for (int index = 0; index < LANDS_IN_A_KINGDOM; ++index)
        {
            const Place place{KingdomID(WorldOf(home), (AddressOf(home) + step) % KINGDOMS_IN_A_WORLD), index};
            if (const Land land = LandAt(seat, place); land.type == kind && !land.closed.IsRunning)
                bySoldiers.emplace(TotalOf(WildsOf(seat.book, land).units), place);
        }
        if (!bySoldiers.empty())
            return bySoldiers.begin()->second;
    }
    return std::nullopt;
}

// Scouts an army of the Yellow Turbans that marches on one of the lord's shrines.
TerritoryETCFunctionCBData::Code ScoutHellArmy(Turn& turn)
{
    using Result = TerritoryETCFunctionCBData;
    HellArmy* army = Find(turn.realm.HellArmies, turn.request["FuncValues"].GetLong("ActionID"));
    const Holding* shrine = army ? LandAt(turn, army->To).holding : nullptr;
    if (!shrine || shrine->OwnerID != turn.lord.ID)
        return Result::FUNC_FAIL_INVALIDTARGET;
    if (!PayDiamonds(turn, army->Scouts * turn.book.manage.GetLong("ScoutEnemyCost")))
        return Result::FUNC_FAIL_DIACOUNT;
    Spy(turn, *army);
    turn.reply["FuncValues"] = Json::Object({{"ScoutCount", ++army->Scouts}});
    WriteDiamonds(turn.reply["FuncValues"], turn);
    return Result::FUNC_SUCCESS;
}

void Search(Turn& turn)
{
    using Result = TerritoryETCFunctionCBData;
    const auto function = turn.request.GetEnum<FuncType>("FuncType");
    turn.reply["FuncType"] = int(function);
    if (function == FuncType::HellScout)
    {
        turn.reply["FuncResCode"] = ScoutHellArmy(turn);
        return;
    }
    std::optional<Place> camp;
    if (function == FuncType::LandSearch && turn.lord.IsReal)
        for (const KingdomLandType kind : {KingdomLandType::Crack, KingdomLandType::BigCrack})
            if (!camp)
                camp = NearestCamp(turn, kind);
    turn.reply["FuncResCode"] = camp ? Result::FUNC_SUCCESS : Result::FUNC_FAIL_INVALIDTARGET;
    if (camp)
        turn.reply["FuncValues"] = Json::Object({{"WorldID", WorldOf(camp->KingdomID)},
                                                 {"KingdomAddress", AddressOf(camp->KingdomID)},
                                                 {"LandID", camp->LandID}});
}

const Rules RULES = {{SET_PRIM_TERRITORY, SetPrimary}, {TERRITORY_ETC_FUNCTION, Search}};
} // namespace
} // namespace LocalServer
