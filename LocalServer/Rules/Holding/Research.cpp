// Research. A technology ("art") counts in all of the lord's holdings. The limit on simultaneous research is for all
// holdings together. The lord's current holding pays.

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
// The only technology with a drawback, and so the only one that can be lowered by a level.
constexpr TechnologyType FORCED_LABOR{3021};

TechnologyType AskedType(const Turn& turn)
{
    const auto type = TechnologyType(turn.request.GetInt("TechType"));
    if (!turn.book.arts.contains(type))
        throw BadRequest("no such art");
    return type;
}

// The research that the player wants to speed up, or null if it isn't running.
Task* RunningWork(Turn& turn)
{
    Art* art = Find(turn.lord.Arts, AskedType(turn));
    return art && art->Work.IsRunning ? &art->Work : nullptr;
}

StartTechResearchCBData::Code Begin(const Seat& seat, TechnologyType type)
{
    using Result = StartTechResearchCBData;
    const ArtRow& row = seat.book.arts.at(type);
    Art art = seat.lord.Arts.contains(type) ? seat.lord.Arts.at(type) : Art();
    if (art.Work.IsRunning)
        return Result::RESEARCH_FAIL_ALREADY;
    if (++art.Level > row.MaxLevel)
        return Result::RESEARCH_FAIL_MAXLEVEL;
    if (!seat.holding.SlotOf(BuildingType::Laboratory) || art.IsInactive || !Meets(seat, row.Requires))
        return Result::RESEARCH_FAIL_CONDITION;
    const auto busy = std::ranges::count_if(seat.lord.Arts, [](const auto& any) { return any.second.Work.IsRunning; });
    if (busy >= LineLimit(seat, Line::Research))
        return Result::RESEARCH_FAIL_LIMITCOUNT;
    if (!Pay(seat, ResearchPrice(row, art.Level)))
        return Result::RESEARCH_FAIL_RESCOUNT;

    art.Work = Task::From(seat.now, ResearchSeconds(seat, row, art.Level));
    art.HoldingID = seat.holding.ID;
    seat.lord.Arts[type] = art;
    return Result::RESEARCH_SUCCESS;
}

void WriteChange(Turn& turn)
{
    WriteArt(turn.reply, turn, AskedType(turn));
    WriteResources(turn.reply, turn);
    WriteHiringLines(turn.reply, turn);
}

void WriteHastened(Turn& turn)
{
    WriteArt(turn.reply, turn, AskedType(turn));
    WriteDiamonds(turn.reply, turn);
    WriteNotice(turn.reply, turn, CompleteType::Research);
}

void Start(Turn& turn)
{
    turn.reply["ResearchResCode"] = Begin(turn, AskedType(turn));
    turn.reply["KingdomSettleMaxCount"] = TownLimit(turn);
    WriteChange(turn);
    WriteElements(turn.reply, turn);
}

void Finish(Turn& turn)
{
    using Result = ImmediateResearchCBData;
    Task* work = RunningWork(turn);
    const int discount = turn.book.manage.GetInt("DiscountReqDiaCount");
    turn.reply["ResearchResCode"] = !work                               ? Result::RESEARCH_FAIL_INVALIDTARGET
                                    : FinishWork(turn, *work, discount) ? Result::RESEARCH_SUCCESS
                                                                        : Result::RESEARCH_FAIL_DIACOUNT;
    WriteHastened(turn);
}

void Shorten(Turn& turn)
{
    using Result = ReduceResearchCBData;
    Task* work = RunningWork(turn);
    turn.reply["ReduceResCode"] = !work                      ? Result::REDUCE_FAIL_INVALIDTARGET
                                  : ShortenWork(turn, *work) ? Result::REDUCE_SUCCESS
                                                             : Result::REDUCE_FAIL_DIACOUNT;
    WriteHastened(turn);
}

void Cancel(Turn& turn)
{
    using Result = CancelTechResearchCBData;
    Art* art = Find(turn.lord.Arts, AskedType(turn));
    const bool wasRunning = art && std::exchange(art->Work.IsRunning, false);
    if (wasRunning)
        --art->Level;
    turn.reply["CancelResCode"] = wasRunning ? Result::CANCEL_SUCCESS : Result::CANCEL_FAIL_INVALIDTARGET;
    WriteChange(turn);
    WriteNotice(turn.reply, turn, CompleteType::Research);
}

void Lower(Turn& turn)
{
    using Result = DowngradeTechCBData;
    Art* art = AskedType(turn) == FORCED_LABOR ? Find(turn.lord.Arts, FORCED_LABOR) : nullptr;
    const bool may = art && art->Level > 0 && !art->Work.IsRunning;
    if (may)
        --art->Level;
    turn.reply["DowngradeResCode"] = may ? Result::DOWN_SUCCESS : Result::DOWN_FAIL_INVALIDTARGET;
    WriteChange(turn);
}

void HideOrShow(Turn& turn)
{
    bool& isInactive = turn.lord.Arts[AskedType(turn)].IsInactive;
    isInactive = !isInactive;
}

const Rules RULES = {{START_RESEARCH, Start},        {IMMEDIATE_RESEARCH, Finish}, {TECH_INACTIVATE, HideOrShow},
                     {CANCEL_TECH_RESEARCH, Cancel}, {DOWNGRADE_TECH, Lower},      {REDUCE_RESEARCH, Shorten}};
} // namespace
} // namespace LocalServer
