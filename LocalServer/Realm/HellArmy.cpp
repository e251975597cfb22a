#include "LocalServer/Realm/HellArmy.h"

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Settling.h"

namespace LocalServer
{
namespace
{
// Whether the lord who has paid for the army may no longer attack this shrine, for instance because the shrine's lord
// is now in the same guild.
bool MayNoLongerAttack(const Moment& moment, int64_t callerID, const Land& shrine)
{
    const Seat caller = AtHome(moment, Get(moment.realm.Lords, callerID));
    return ObstacleAt(caller, KingdomActionType::Attack, shrine) != Obstacle::ACTION_SUCCESS;
}

// The army leaves without a fight if the shrine has a shield, has become wild, or was taken by another lord after the
// army had set out. It also leaves if the guild of the shrine's lord is bankrupt, or if the lord who has paid for the
// army may no longer attack this shrine.
void Arrive(const Moment& moment, int64_t armyID)
{
    const HellArmy army = moment.realm.HellArmies.extract(armyID).mapped();
    const Land land = LandAt(moment, army.To);
    const std::string name = KnownName(moment.book, land);
    bool hasFallen = false;
    if (land.holding && !land.holding->WasTakenAfter(army.Leg.Start))
    {
        AlertDefenders(moment, land);
        const bool isSafe = land.closed.IsRunning || IsInBankruptcy(moment, land.holding->OwnerID) ||
                            (army.CallerID != NONE && MayNoLongerAttack(moment, army.CallerID, land));
        hasFallen = !isSafe && Assault(moment, army, land);
        if (hasFallen)
        {
            GiveUp(moment, *land.holding);
            Announce(moment, {}, ChattingMessageClass::Shrine_Win_Attack,
                     Say(Says::NewsOfShrineFallen, {KingdomName(moment.book, army.To.KingdomID)}));
        }
        else
            Count(moment.At(*land.holding), QuestEndType::CallHellArmUnit);
    }
    if (army.CallerID == NONE)
        return;
    SendMail(moment, army.CallerID,
             {.Type = MessageType::Notice,
              .Title = Say(Says::TurbansTitle, {name}),
              .Body = {Say(hasFallen ? Says::TurbansWon : Says::TurbansLost, {name})}});
    Alert(moment, army.CallerID);
}

const Settling ARRIVALS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, army] : moment.realm.HellArmies)
            agenda.Add(army.Leg, id, [id = id](const Moment& then) { Arrive(then, id); });
    });
} // namespace

void CallHellArmy(const Moment& moment, const Holding& shrine, int64_t callerID)
{
    const Json& rules = moment.book.rules["HellArmy"];
    const Holding& primary = Get(moment.realm.Holdings, Get(moment.realm.Lords, shrine.OwnerID).PrimaryID);
    const int distance = CitiesBetween(primary.Place, shrine.Place);
    const double strength =
        (1 + distance * rules.GetDouble("GrowthAKingdom")) * (callerID == NONE ? 1 : rules.GetDouble("TimesWhenPaid"));

    HellArmy army{.ID = moment.NewID(),
                  .CallerID = callerID,
                  .To = shrine.Place,
                  .Leg = Task::From(moment.now, moment.book.manage.GetLong("NPCActionEndInterval"))};
    for (const Json::Member& units : rules["Units"].Members())
        AddUnits(army.Units, std::stoi(units.name), int64_t(units.value.AsDouble() * strength));
    moment.realm.HellArmies.emplace(army.ID, army);
    Alert(moment, shrine.OwnerID);
}

void CallHellArmies(const Seat& seat)
{
    for (const Holding* holding : seat.realm.HoldingsOf(seat.lord))
        if (holding->IsShrine())
            CallHellArmy(seat, *holding);
}
} // namespace LocalServer
