// Research. A technology ("art") counts in all of the lord's holdings. The limit on simultaneous research is for all
// holdings together. The lord's current holding pays.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Acts/Works.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"

namespace LocalServer
{
namespace
{
using enum StartCode;

// The only technology with a drawback, and so the only one that can be lowered by a level.
constexpr TechnologyType FORCED_LABOR{3021};

TechnologyType AskedType(const Turn& turn)
{
    const auto type = TechnologyType(turn.request.GetInt("TechType"));
    if (!turn.book.arts.contains(type))
        throw BadRequest("no such art");
    return type;
}

Task* AskedWork(Turn& turn)
{
    Art* art = Find(turn.lord.Arts, AskedType(turn));
    return art ? &art->Work : nullptr;
}

StartCode Begin(const Seat& seat, TechnologyType type)
{
    const ArtRow& row = seat.book.arts.at(type);
    Art art = seat.lord.Arts.contains(type) ? seat.lord.Arts.at(type) : Art();
    if (art.Work.IsRunning)
        return ALREADY;
    if (++art.Level > row.MaxLevel)
        return HIGHEST_LEVEL;
    if (!seat.holding.SlotOf(BuildingType::Laboratory) || art.IsInactive || !Meets(seat, row.Requires))
        return LACKS_CONDITIONS;
    const auto busy = std::ranges::count_if(seat.lord.Arts, [](const auto& any) { return any.second.Work.IsRunning; });
    if (busy >= LineLimit(seat, Line::Research))
        return NO_FREE_LINE;
    if (!Pay(seat, ResearchPrice(row, art.Level)))
        return LACKS_RESOURCES;

    art.Work = Task::From(seat.now, ResearchSeconds(seat, row, art.Level));
    art.HoldingID = seat.holding.ID;
    seat.lord.Arts[type] = art;
    return STARTED;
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
    turn.reply["ResearchResCode"] = int(Begin(turn, AskedType(turn)));
    turn.reply["KingdomSettleMaxCount"] = TownLimit(turn);
    WriteChange(turn);
    WriteElements(turn.reply, turn);
}

void Finish(Turn& turn)
{
    turn.reply["ResearchResCode"] = FinishWork(turn, AskedWork(turn), turn.book.manage.GetInt("DiscountReqDiaCount"));
    WriteHastened(turn);
}

void Shorten(Turn& turn)
{
    turn.reply["ReduceResCode"] = ShortenWork(turn, AskedWork(turn));
    WriteHastened(turn);
}

void Cancel(Turn& turn)
{
    Art* art = Find(turn.lord.Arts, AskedType(turn));
    const bool wasRunning = art && std::exchange(art->Work.IsRunning, false);
    if (wasRunning)
        --art->Level;
    turn.reply["CancelResCode"] = wasRunning ? 0 : 1;
    WriteChange(turn);
    WriteNotice(turn.reply, turn, CompleteType::Research);
}

void Lower(Turn& turn)
{
    Art* art = AskedType(turn) == FORCED_LABOR ? Find(turn.lord.Arts, FORCED_LABOR) : nullptr;
    const bool may = art && art->Level > 0 && !art->Work.IsRunning;
    if (may)
        --art->Level;
    turn.reply["DowngradeResCode"] = may ? 0 : 1;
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
