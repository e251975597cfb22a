// Giving up a land, paying to skip the wait before founding a town or attacking a shrine, and sending the Yellow
// Turbans against a shrine.

#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/HellArmy.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Values.h"

namespace LocalServer
{
namespace
{
// ---- Abandoning a land

enum class Abandoning
{
    Done,
    NotHis,
    TooFewDiamonds
};

Place NamedPlace(const Turn& turn)
{
    const int64_t kingdomID = turn.request.GetLong("KingdomID");
    const int64_t landID = turn.request.GetLong("KingdomLandID");
    if (!IsLand(kingdomID, landID))
        throw BadRequest("no such land");
    return {kingdomID, int(landID)};
}

Abandoning TryToAbandon(const Turn& turn, Place place, bool (Holding::*isOfKind)() const, int64_t price)
{
    Holding* holding = LandAt(turn, place).holding;
    if (!holding || holding->OwnerID != turn.lord.ID || !(holding->*isOfKind)() || holding->ID == turn.lord.PrimaryID)
        return Abandoning::NotHis;
    if (!PayDiamonds(turn, price))
        return Abandoning::TooFewDiamonds;
    if (holding->IsShrine())
        turn.lord.ShrineAction = turn.now;
    if (const Json& ruin = turn.book.rules["Ruin"]; holding->IsTown())
        Change(turn, place,
               {.Type = KingdomLandType::AbandonTerritory,
                .Term = Task::From(turn.now, ruin.GetLong("Seconds")),
                .AttacksLeft = ruin.GetInt("Attacks")});
    GiveUp(turn, *holding);
    return Abandoning::Done;
}

void Abandon(Turn& turn, bool (Holding::*isOfKind)() const, int64_t price)
{
    const Place place = NamedPlace(turn);
    turn.reply["AbandonResCode"] = int(TryToAbandon(turn, place, isOfKind, price));
    // `turn.holding` may just have been given up, so the reply is about the holding where the lord is now.
    const Seat seat = turn.At(turn.lord);
    WriteLand(turn.reply, seat, LandAt(seat, place));
    for (const auto write :
         {WriteDiamonds, WriteOwnLands, WriteMarches, WriteItems, WriteHeroes, WriteUnits, WriteHiringLines})
        write(turn.reply, seat);
}

void AbandonVillage(Turn& turn)
{
    Abandon(turn, &Holding::IsVillage, 0);
}

void AbandonTown(Turn& turn)
{
    Abandon(turn, &Holding::IsTown, turn.book.manage.GetLong("AbandonTerritoryDiaCount"));
}

void AbandonShrine(Turn& turn)
{
    Abandon(turn, &Holding::IsShrine, turn.book.manage.GetLong("AbandonShrineDiaCount"));
}

// ---- Paying diamonds to end cool-downs

int TryToBuyOff(const Turn& turn, DateTime& began, DateTime end, Wait wait)
{
    enum Code
    {
        DONE,
        TOO_FEW_DIAMONDS,
        NO_WAIT
    };
    const int64_t seconds = int64_t(std::ceil((end - turn.now).TotalSeconds()));
    if (seconds <= 0)
        return NO_WAIT;
    if (!PayDiamonds(turn, SkippingPrice(turn.book, wait, seconds)))
        return TOO_FEW_DIAMONDS;
    began = {};
    return DONE;
}

void BuyOff(Turn& turn, DateTime& began, DateTime end, Wait wait, const char* key)
{
    turn.reply["ResetResCode"] = TryToBuyOff(turn, began, end, wait);
    turn.reply[key] = TimeText(began);
    WriteDiamonds(turn.reply, turn);
}

void ResetShrineAction(Turn& turn)
{
    BuyOff(turn, turn.lord.ShrineAction, NextShrineAction(turn), Wait::ETC, "ShrineActionTime");
}

void ResetSettlement(Turn& turn)
{
    BuyOff(turn, turn.lord.Settlement, NextSettlement(turn), Wait::Settlement, "SettlementActionTime");
}

// ---- Summoning the Yellow Turbans

int TryToSummon(const Turn& turn)
{
    enum Code
    {
        CALLED,
        TOO_FEW_DIAMONDS,
        TOO_LITTLE_REPUTE,
        INVALID,
        SHIELDED,
        OWN_GUESTS
    };
    const Land land = LandAt(turn, NamedPlace(turn));
    if (!land.holding || !land.holding->IsShrine() || !turn.lord.IsReal)
        return INVALID;
    // A lord who may not attack the shrine may not send the Yellow Turbans either.
    if (const Obstacle obstacle = ObstacleAt(turn, KingdomActionType::Attack, land); obstacle != Obstacle::None)
        return obstacle == Obstacle::Shield ? SHIELDED : obstacle == Obstacle::OwnGuests ? OWN_GUESTS : INVALID;
    // Don't let the player pay twice for the same army. A lost reply may make the player try again.
    const auto isHisCall = [&](const auto& entry)
    {
        const HellArmy& army = entry.second;
        return army.CallerID == turn.lord.ID && army.To == land.place && !land.holding->WasTakenAfter(army.Leg.Start);
    };
    if (std::ranges::any_of(turn.realm.HellArmies, isHisCall))
        return INVALID;
    const int64_t repute = turn.book.manage.GetLong("ShrineCorpsCallReputationValue");
    if (CountOf(turn.lord.Purse, Resource::Reputation) < repute)
        return TOO_LITTLE_REPUTE;
    if (!PayDiamonds(turn, turn.book.manage.GetLong("ShrineCorpsCallDiaCount")))
        return TOO_FEW_DIAMONDS;
    Grant(turn, Resource::Reputation, -double(repute));
    CallHellArmy(turn, *land.holding, turn.lord.ID);
    return CALLED;
}

void Summon(Turn& turn)
{
    turn.reply["CallResCode"] = TryToSummon(turn);
    WriteDiamonds(turn.reply, turn);
    WriteReputation(turn.reply, turn);
}

// ---- Requests and the functions that answer them

const Rules RULES = {
    {KINGDOM_VIL_ABANDON, AbandonVillage},   {KINGDOM_TERR_ABANDON, AbandonTown},
    {KINGDOM_SHRINE_ABANDON, AbandonShrine}, {KINGDOM_SHRINE_RESET, ResetShrineAction},
    {KINGDOM_ACTION_CALL, Summon},           {KINGDOM_SETTLE_RESET, ResetSettlement},
};
} // namespace
} // namespace LocalServer
