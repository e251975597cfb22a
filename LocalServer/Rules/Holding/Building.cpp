// Constructing buildings and tearing them down. Nothing that was paid is refunded.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Acts/Works.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Tasks.h"

namespace LocalServer
{
namespace
{
Slot& AskedSlot(Turn& turn)
{
    return turn.holding.SlotAt(turn.request.GetLong("LandID"));
}

StartConstructionCBData::Code Begin(const Seat& seat, Slot& slot, BuildingType type)
{
    using Result = StartConstructionCBData;
    const BuildingRow& building = Get(seat.book.buildings, type);
    const Slot* standing = seat.holding.SlotOf(type);
    if (slot.Work.IsRunning || (standing ? standing != &slot : slot.Building != BuildingType::None))
        return Result::CONST_FAIL_ALREADY;
    const LevelRow* next = Find(building.Levels, slot.Level + 1);
    if (!next)
        return Result::CONST_FAIL_MAXLEVEL;
    // A `ReqTime` of 0 means that the building belongs to a shrine. Players can't construct such buildings.
    if (!seat.holding.IsTown() || building.LandType != slot.Ground || next->ReqTime <= 0 ||
        !Meets(seat, next->Requires))
        return Result::CONST_FAIL_CONDITION;
    const auto busy = std::ranges::count_if(seat.holding.Slots, [](const Slot& any) { return any.Work.IsRunning; });
    if (busy >= LineLimit(seat, Line::Construction))
        return Result::CONST_FAIL_LIMITCOUNT;
    if (!Pay(seat, next->Cost))
        return Result::CONST_FAIL_RESCOUNT;

    slot.Work = Task::From(seat.now, ConstructionSeconds(seat, *next));
    slot.Building = type;
    ++slot.Level;
    return Result::CONST_SUCCESS;
}

// Empties the slot. Heroes who were assigned to its building become idle.
void Clear(Holding& holding, Slot& slot)
{
    for (auto& [id, hero] : holding.Heroes)
        if ((hero.Post.Kind == PostKind::Building && hero.Post.Target == &slot - holding.Slots.data()) ||
            (hero.Post.Kind == PostKind::Training && slot.Building == BuildingType::TrainingHero))
            hero.Post = {};
    slot.Building = BuildingType::None;
    slot.Level = 0;
    slot.Work = {};
}

void WriteChange(Turn& turn, const Slot& slot)
{
    WriteSlot(turn.reply, slot);
    WriteResources(turn.reply, turn);
    WriteHiringLines(turn.reply, turn);
}

void WriteHastened(Turn& turn, const Slot& slot)
{
    WriteSlot(turn.reply, slot);
    WriteDiamonds(turn.reply, turn);
    WriteNotice(turn.reply, turn, CompleteType::Building);
}

void Start(Turn& turn)
{
    Slot& slot = AskedSlot(turn);
    turn.reply["ConstResCode"] = Begin(turn, slot, BuildingType(turn.request.GetInt("BuildingType")));
    WriteChange(turn, slot);
    WriteElements(turn.reply, turn);
}

void Finish(Turn& turn)
{
    using Result = ImmediateConstructionCBData;
    Slot& slot = AskedSlot(turn);
    turn.reply["ConstResCode"] = !slot.Work.IsRunning          ? Result::CONST_FAIL_INVALIDTARGET
                                 : FinishWork(turn, slot.Work) ? Result::CONST_SUCCESS
                                                               : Result::CONST_FAIL_DIACOUNT;
    WriteHastened(turn, slot);
}

void Shorten(Turn& turn)
{
    using Result = ReduceConstructionCBData;
    Slot& slot = AskedSlot(turn);
    turn.reply["ReduceResCode"] = !slot.Work.IsRunning           ? Result::REDUCE_FAIL_INVALIDTARGET
                                  : ShortenWork(turn, slot.Work) ? Result::REDUCE_SUCCESS
                                                                 : Result::REDUCE_FAIL_DIACOUNT;
    WriteHastened(turn, slot);
}

void Cancel(Turn& turn)
{
    using Result = CancelConstructionCBData;
    Slot& slot = AskedSlot(turn);
    const bool wasRunning = std::exchange(slot.Work.IsRunning, false);
    if (wasRunning && --slot.Level == 0)
        Clear(turn.holding, slot);
    turn.reply["CancelResCode"] = wasRunning ? Result::CANCEL_SUCCESS : Result::CANCEL_FAIL_INVALIDTARGET;
    WriteChange(turn, slot);
    WriteNotice(turn.reply, turn, CompleteType::Building);
}

// Whether buildings of this type may be torn down.
bool CanBeSpared(BuildingType type)
{
    using enum BuildingType;
    return type != None && type != Castle && type != Farm && type != LoggingArea && type != Mine && type != Warehouse;
}

void TearDown(Turn& turn)
{
    using Result = DestroyConstructionCBData;
    Slot& slot = AskedSlot(turn);
    const bool may = turn.holding.IsTown() && CanBeSpared(slot.Building) && !slot.Work.IsRunning;
    if (may)
        Clear(turn.holding, slot);
    turn.reply["DestroyResCode"] = may ? Result::DESTROY_SUCCESS : Result::DESTROY_FAIL;
    WriteChange(turn, slot);
}

const Rules RULES = {{START_CONST, Start},
                     {IMMEDIATE_CONST, Finish},
                     {DESTROY_CONST, TearDown},
                     {CANCEL_CONST, Cancel},
                     {REDUCE_CONST, Shorten}};
} // namespace
} // namespace LocalServer
