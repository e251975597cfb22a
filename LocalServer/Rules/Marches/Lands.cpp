// Giving up a land, paying to skip the wait before founding a town or attacking a shrine, and sending the Yellow
// Turbans against a shrine.

#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/HellArmy.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Values.h"
#include "Project/Network/Http/Protocol/Maps.h"

namespace LocalServer
{
namespace
{
// ---- Abandoning a land

Place NamedPlace(const Turn& turn)
{
    const int64_t kingdomID = turn.request.GetLong("KingdomID");
    const int64_t landID = turn.request.GetLong("KingdomLandID");
    if (!IsLand(kingdomID, landID))
        throw BadRequest("no such land");
    return {kingdomID, int(landID)};
}

// The lord's holding that the request names, or null if it is of another kind or is the primary town, which can't be
// given up.
Holding* HoldingToAbandon(const Turn& turn, bool (Holding::*isOfKind)() const)
{
    Holding* holding = LandAt(turn, NamedPlace(turn)).holding;
    const bool isOwn = holding && holding->OwnerID == turn.lord.ID && holding->ID != turn.lord.PrimaryID;
    return isOwn && (holding->*isOfKind)() ? holding : nullptr;
}

// Abandons a town or a shrine.
KingdomTerrAbandonCBData::Code TryToAbandon(const Turn& turn, bool (Holding::*isOfKind)() const, int64_t price)
{
    using Result = KingdomTerrAbandonCBData;
    Holding* holding = HoldingToAbandon(turn, isOfKind);
    if (!holding)
        return Result::ABANDON_FAIL_INVALID;
    if (!PayDiamonds(turn, price))
        return Result::ABANDON_FAIL_DIACOUNT;
    if (holding->IsShrine())
        turn.lord.ShrineAction = turn.now;
    if (const Json& ruin = turn.book.rules["Ruin"]; holding->IsTown())
        Change(turn, holding->Place,
               {.Type = KingdomLandType::AbandonTerritory,
                .Term = Task::From(turn.now, ruin.GetLong("Seconds")),
                .AttacksLeft = ruin.GetInt("Attacks")});
    GiveUp(turn, *holding);
    return Result::ABANDON_SUCCESS;
}

void AnswerAbandoning(Turn& turn, int code)
{
    turn.reply["AbandonResCode"] = code;
    // `turn.holding` may just have been given up, so the reply is about the holding where the lord is now.
    const Seat seat = turn.At(turn.lord);
    WriteLand(turn.reply, seat, LandAt(seat, NamedPlace(turn)));
    for (const auto write :
         {WriteDiamonds, WriteOwnLands, WriteMarches, WriteItems, WriteHeroes, WriteUnits, WriteHiringLines})
        write(turn.reply, seat);
}

void AbandonVillage(Turn& turn)
{
    using Result = KingdomVilAbandonCBData;
    Holding* village = HoldingToAbandon(turn, &Holding::IsVillage);
    if (village)
    {
        // If the primary town's report is due, write it first: it contains what the village has yielded.
        Rules::Play(AtHome(turn, turn.lord), TERRITORY_REPORT, Json::Object());
        GiveUp(turn, *village);
    }
    AnswerAbandoning(turn, village ? Result::ABANDON_SUCCESS : Result::ABANDON_FAIL_OTHERS);
}

void AbandonTown(Turn& turn)
{
    const int64_t price = turn.book.manage.GetLong("AbandonTerritoryDiaCount");
    AnswerAbandoning(turn, TryToAbandon(turn, &Holding::IsTown, price));
}

void AbandonShrine(Turn& turn)
{
    const int64_t price = turn.book.manage.GetLong("AbandonShrineDiaCount");
    AnswerAbandoning(turn, TryToAbandon(turn, &Holding::IsShrine, price));
}

// ---- Paying diamonds to end cool-downs

KingdomShrineActResetCBData::Code TryToBuyOff(const Turn& turn, DateTime& began, DateTime end, Wait wait)
{
    using Result = KingdomShrineActResetCBData;
    const int64_t seconds = int64_t(std::ceil((end - turn.now).TotalSeconds()));
    if (seconds <= 0)
        return Result::RESET_FAIL_INVALID;
    if (!PayDiamonds(turn, SkippingPrice(turn.book, wait, seconds)))
        return Result::RESET_FAIL_DIACOUNT;
    began = {};
    return Result::RESET_SUCCESS;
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

KingdomShrineCorpsCallCBData::Code TryToSummon(const Turn& turn)
{
    using Result = KingdomShrineCorpsCallCBData;
    const Land land = LandAt(turn, NamedPlace(turn));
    if (!land.holding || !land.holding->IsShrine() || !turn.lord.IsReal)
        return Result::CALL_FAIL_INVALID;
    // A lord who may not attack the shrine may not send the Yellow Turbans either.
    if (const Obstacle obstacle = ObstacleAt(turn, KingdomActionType::Attack, land))
        return obstacle == Obstacle::ACTION_FAIL_ATTACK_SHIELD    ? Result::CALL_FAIL_ATTACK_SHIELD
               : obstacle == Obstacle::ACTION_FAIL_ATTACKDISPATCH ? Result::CALL_FAIL_ATTACKDISPATCH
                                                                  : Result::CALL_FAIL_INVALID;
    // Don't let the player pay twice for the same army. A lost reply may make the player try again.
    const auto isHisCall = [&](const auto& entry)
    {
        const HellArmy& army = entry.second;
        return army.CallerID == turn.lord.ID && army.To == land.place && !land.holding->WasTakenAfter(army.Leg.Start);
    };
    if (std::ranges::any_of(turn.realm.HellArmies, isHisCall))
        return Result::CALL_FAIL_INVALID;
    const int64_t repute = turn.book.manage.GetLong("ShrineCorpsCallReputationValue");
    if (CountOf(turn.lord.Purse, Resource::Reputation) < repute)
        return Result::CALL_FAIL_REPUTATION;
    if (!PayDiamonds(turn, turn.book.manage.GetLong("ShrineCorpsCallDiaCount")))
        return Result::CALL_FAIL_DIACOUNT;
    Grant(turn, Resource::Reputation, -double(repute));
    CallHellArmy(turn, *land.holding, turn.lord.ID);
    return Result::CALL_SUCCESS;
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
