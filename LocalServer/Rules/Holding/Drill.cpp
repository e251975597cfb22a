// Drilling units in a barracks, hiring them in a village, healing the wounded, and dismissing units.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Acts/Works.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Network/Http/Protocol/Tasks.h"

namespace LocalServer
{
namespace
{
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

// The drill that the player wants to speed up, or null if it isn't running.
Task* RunningWork(Turn& turn)
{
    Drill* drill = Find(turn.holding.Drills, AskedType(turn));
    return drill && drill->Work.IsRunning ? &drill->Work : nullptr;
}

int BusyLines(const Seat& seat, BuildingType barracks)
{
    int busy = 0;
    for (const auto& [type, drill] : seat.holding.Drills)
        busy += drill.Work.IsRunning && seat.book.units.at(type).DrillBuildingType == barracks;
    return busy;
}

StartArmUnitDrillCBData::Code Begin(const Seat& seat, int type, int64_t count)
{
    using Result = StartArmUnitDrillCBData;
    const UnitRow& unit = seat.book.units.at(type);
    if (const Drill* drill = Find(seat.holding.Drills, type); drill && drill->Work.IsRunning)
        return Result::DRILL_FAIL_ALREADY;
    if (unit.ArmCategory != ArmCategoryType::Territory || !seat.holding.SlotOf(unit.DrillBuildingType) ||
        !Meets(seat, unit.Requires))
        return Result::DRILL_FAIL_CONDITION;
    if (BusyLines(seat, unit.DrillBuildingType) >= LineLimit(seat, Line::Drill))
        return Result::DRILL_FAIL_LIMITCOUNT;
    if (!Pay(seat, DrillPrice(seat, type, count)))
        return Result::DRILL_FAIL_RESCOUNT;
    seat.holding.Drills[type] = {count, Task::From(seat.now, DrillSeconds(seat, unit, count))};
    return Result::DRILL_SUCCESS;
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
    turn.reply["DrillResCode"] = Begin(turn, AskedType(turn), AskedCount(turn, "DrillCount"));
    WriteDrill(turn.reply, turn, AskedType(turn));
    WritePayment(turn);
}

void Finish(Turn& turn)
{
    using Result = ImmediateDrillCBData;
    Task* work = RunningWork(turn);
    turn.reply["DrillResCode"] = !work                     ? Result::DRILL_FAIL_INVALIDTARGET
                                 : FinishWork(turn, *work) ? Result::DRILL_SUCCESS
                                                           : Result::DRILL_FAIL_DIACOUNT;
    WriteChange(turn);
}

void Shorten(Turn& turn)
{
    using Result = ReduceDrillCBData;
    Task* work = RunningWork(turn);
    turn.reply["ReduceResCode"] = !work                      ? Result::REDUCE_FAIL_INVALIDTARGET
                                  : ShortenWork(turn, *work) ? Result::REDUCE_SUCCESS
                                                             : Result::REDUCE_FAIL_DIACOUNT;
    WriteChange(turn);
}

// Nothing is paid back.
void Cancel(Turn& turn)
{
    using Result = CancelArmUnitDrillCBData;
    Drill* drill = Find(turn.holding.Drills, AskedType(turn));
    const bool wasRunning = drill && std::exchange(drill->Work.IsRunning, false);
    if (wasRunning)
        drill->Count = 0;
    turn.reply["CancelResCode"] = wasRunning ? Result::CANCEL_SUCCESS : Result::CANCEL_FAIL_INVALIDTARGET;
    WriteChange(turn);
}

// ---- Healing and dismissing units

void Heal(Turn& turn)
{
    using Result = StartArmUnitHealingCBData;
    const int type = AskedType(turn);
    const int64_t count = AskedCount(turn, "HealingCount");
    const bool areThere = !turn.IsGuest() && count <= CountOf(turn.holding.Wounded, type);
    const bool isPaid = areThere && Pay(turn, HealingPrice(turn.book, type, count));
    if (isPaid)
    {
        AddUnits(turn.holding.Wounded, type, -count);
        AddUnits(turn.holding.Units, type, count);
    }
    turn.reply["HealingResCode"] = isPaid     ? Result::HEAL_SUCCESS
                                   : areThere ? Result::HEAL_FAIL_RESCOUNT
                                              : Result::HEAL_FAIL_INVALIDCOUNT;
    WritePayment(turn);
}

void Dismiss(Turn& turn)
{
    using Result = DeleteArmUnitCBData;
    const auto from = ArmUnitDeleteType(turn.request.GetInt("DeleteType"));
    if (from != ArmUnitDeleteType::InjuredUnit && from != ArmUnitDeleteType::TerritoryUnit)
        throw BadRequest("neither the wounded nor the pool");
    Units& units = from == ArmUnitDeleteType::InjuredUnit ? turn.holding.Wounded : turn.holding.Units;
    const int type = AskedType(turn);
    const int64_t count = AskedCount(turn, "UnitCount");
    const bool areThere = !turn.IsGuest() && count <= CountOf(units, type);
    if (areThere)
        AddUnits(units, type, -count);
    turn.reply["DeleteResCode"] = areThere ? Result::DELETE_SUCCESS : Result::DELETE_FAIL_UNITCOUNT;
    turn.reply["TotalUnitCount"] = CountOf(AllUnitsOf(turn, turn.lord), type);
}

// ---- Mercenaries

// The hired units stay in the village, but the lord's current holding pays for them.
void Recruit(Turn& turn)
{
    using Result = KingdomVilRecruitCBData;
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
    turn.reply["RecruitResCode"] = isPaid       ? Result::RECRUIT_SUCCESS
                                   : !isOwn     ? Result::RECRUIT_FAIL_OTHERS
                                   : !isForHire ? Result::RECRUIT_FAIL_UNITTYPE
                                                : Result::RECRUIT_FAIL_RESCOUNT;
    WritePayment(turn);
    if (isOwn)
        WriteUnits(turn.reply, turn.At(*village));
}

// ---- Requests and the functions that answer them

const Rules RULES = {
    {START_DRILL, Start, {"DrillResCode", StartArmUnitDrillCBData::DRILL_FAIL_INVALIDSHRINE}},
    {IMMEDIATE_DRILL, Finish, {"DrillResCode", ImmediateDrillCBData::DRILL_FAIL_INVALIDSHRINE}},
    {START_ARMUNIT_HEALING, Heal, {"HealingResCode", StartArmUnitHealingCBData::HEAL_FAIL_INVALIDSHRINE}},
    {DELETE_ARMUNIT, Dismiss, {"DeleteResCode", DeleteArmUnitCBData::DELETE_FAIL_INVALIDSHRINE}},
    {CANCEL_ARMUNIT_DRILL, Cancel, {"CancelResCode", CancelArmUnitDrillCBData::CANCEL_FAIL_INVALIDSHRINE}},
    {REDUCE_DRILL, Shorten, {"ReduceResCode", ReduceDrillCBData::REDUCE_FAIL_INVALIDSHRINE}},
    {KINGDOM_VIL_RECRUIT, Recruit, {"RecruitResCode", KingdomVilRecruitCBData::RECRUIT_FAIL_OTHERS}}};
} // namespace
} // namespace LocalServer
