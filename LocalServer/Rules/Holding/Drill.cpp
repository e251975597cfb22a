// Drilling units in a barracks, hiring them in a village, healing the wounded, and dismissing units.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Acts/Works.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"

namespace LocalServer
{
namespace
{
using enum StartCode;

int AskedType(const Turn& turn)
{
    const int type = turn.request.GetInt("UnitType");
    if (!turn.book.units.contains(type))
        throw BadRequest("no such unit");
    return type;
}

int64_t AskedCount(const Turn& turn, std::string_view key)
{
    const int64_t count = turn.request.GetLong(key);
    if (count < 1)
        throw BadRequest("no units at all");
    return count;
}

// ---- Drilling units

Task* AskedWork(Turn& turn)
{
    Drill* drill = Find(turn.holding.Drills, AskedType(turn));
    return drill ? &drill->Work : nullptr;
}

int BusyLines(const Seat& seat, BuildingType barracks)
{
    int busy = 0;
    for (const auto& [type, drill] : seat.holding.Drills)
        busy += drill.Work.IsRunning && seat.book.units.at(type).DrillBuildingType == barracks;
    return busy;
}

StartCode Begin(const Seat& seat, int type, int64_t count)
{
    const UnitRow& unit = seat.book.units.at(type);
    if (const Drill* drill = Find(seat.holding.Drills, type); drill && drill->Work.IsRunning)
        return ALREADY;
    if (unit.ArmCategory != ArmCategoryType::Territory || !seat.holding.SlotOf(unit.DrillBuildingType) ||
        !Meets(seat, unit.Requires))
        return LACKS_CONDITIONS;
    if (BusyLines(seat, unit.DrillBuildingType) >= LineLimit(seat, Line::Drill))
        return NO_FREE_LINE;
    if (!Pay(seat, DrillPrice(seat, type, count)))
        return LACKS_RESOURCES;
    seat.holding.Drills[type] = {count, Task::From(seat.now, DrillSeconds(seat, unit, count))};
    return STARTED;
}

void WritePayment(Turn& turn)
{
    WriteResources(turn.reply, turn);
    WriteElements(turn.reply, turn);
}

void WriteChange(Turn& turn)
{
    WriteDrill(turn.reply, turn, AskedType(turn));
    WriteDiamonds(turn.reply, turn);
    WriteNotice(turn.reply, turn, CompleteType::ArmUnitDrill);
}

void Start(Turn& turn)
{
    turn.reply["DrillResCode"] = int(Begin(turn, AskedType(turn), AskedCount(turn, "DrillCount")));
    WriteDrill(turn.reply, turn, AskedType(turn));
    WritePayment(turn);
}

void Finish(Turn& turn)
{
    turn.reply["DrillResCode"] = FinishWork(turn, AskedWork(turn));
    WriteChange(turn);
}

void Shorten(Turn& turn)
{
    turn.reply["ReduceResCode"] = ShortenWork(turn, AskedWork(turn));
    WriteChange(turn);
}

// Nothing is paid back.
void Cancel(Turn& turn)
{
    Drill* drill = Find(turn.holding.Drills, AskedType(turn));
    const bool wasRunning = drill && std::exchange(drill->Work.IsRunning, false);
    if (wasRunning)
        drill->Count = 0;
    turn.reply["CancelResCode"] = wasRunning ? 0 : 1;
    WriteChange(turn);
}

// ---- Healing and dismissing units

void Heal(Turn& turn)
{
    const int type = AskedType(turn);
    const int64_t count = AskedCount(turn, "HealingCount");
    const bool areThere = !turn.IsGuest() && count <= CountOf(turn.holding.Wounded, type);
    const bool isPaid = areThere && Pay(turn, HealingPrice(turn.book, type, count));
    if (isPaid)
    {
        AddUnits(turn.holding.Wounded, type, -count);
        AddUnits(turn.holding.Units, type, count);
    }
    turn.reply["HealingResCode"] = isPaid ? 0 : areThere ? 1 : 2;
    WritePayment(turn);
}

void Dismiss(Turn& turn)
{
    const auto from = ArmUnitDeleteType(turn.request.GetInt("DeleteType"));
    if (from != ArmUnitDeleteType::InjuredUnit && from != ArmUnitDeleteType::TerritoryUnit)
        throw BadRequest("neither the wounded nor the pool");
    Units& units = from == ArmUnitDeleteType::InjuredUnit ? turn.holding.Wounded : turn.holding.Units;
    const int type = AskedType(turn);
    const int64_t count = AskedCount(turn, "UnitCount");
    const bool areThere = !turn.IsGuest() && count <= CountOf(units, type);
    if (areThere)
        AddUnits(units, type, -count);
    turn.reply["DeleteResCode"] = areThere ? 0 : 1;
    turn.reply["TotalUnitCount"] = CountOf(AllUnitsOf(turn, turn.lord), type);
}

// ---- Mercenaries

// The hired units stay in the village, but the lord's current holding pays for them.
void Recruit(Turn& turn)
{
    const int64_t kingdomID = turn.request.GetLong("KingdomID");
    const int64_t landID = turn.request.GetLong("KingdomLandID");
    if (!IsLand(kingdomID, landID))
        throw BadRequest("no such land");
    Holding* village = LandAt(turn, {kingdomID, int(landID)}).holding;
    const bool isOwn = village && village->IsVillage() && village->OwnerID == turn.lord.ID;
    const int type = AskedType(turn);
    const int64_t count = AskedCount(turn, "UnitCount");
    const bool isForHire = turn.book.units.at(type).ArmCategory == ArmCategoryType::Mercenary;
    const bool isPaid = isOwn && isForHire && Pay(turn, DrillPrice(turn, type, count));
    if (isPaid)
        AddUnits(village->Units, type, count);
    turn.reply["RecruitResCode"] = isPaid ? 0 : !isOwn ? 1 : !isForHire ? 2 : 3;
    WritePayment(turn);
    if (isOwn)
        WriteUnits(turn.reply, turn.At(*village));
}

// ---- Requests and the functions that answer them

const Rules RULES = {{START_DRILL, Start, {"DrillResCode", 6}},
                     {IMMEDIATE_DRILL, Finish, {"DrillResCode", 3}},
                     {START_ARMUNIT_HEALING, Heal, {"HealingResCode", 3}},
                     {DELETE_ARMUNIT, Dismiss, {"DeleteResCode", 2}},
                     {CANCEL_ARMUNIT_DRILL, Cancel, {"CancelResCode", 2}},
                     {REDUCE_DRILL, Shorten, {"ReduceResCode", 3}},
                     {KINGDOM_VIL_RECRUIT, Recruit, {"RecruitResCode", 1}}};
} // namespace
} // namespace LocalServer
