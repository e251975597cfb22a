// Heroes take units from their holding and return them, and form a corps under one commander.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Values.h"

namespace LocalServer
{
namespace
{
// ---- Giving units to a hero, and taking them back

enum DeployCode
{
    DEPLOYED,
    TOO_FEW_UNITS,
    NOT_AT_HOME,
    LEADS_NO_UNITS
};

Units AskedUnits(const Turn& turn)
{
    Units units;
    for (const Json& row : turn.request.GetList("ArmUnitList"))
        if (row.GetLong("UnitCount") < 0 || !units.emplace(row.GetInt("UnitType"), row.GetLong("UnitCount")).second)
            throw BadRequest("a negative count, or a unit twice");
    return units;
}

DeployCode Lead(Holding& holding, Hero& hero, const Units& wanted)
{
    Units pool = holding.Units;
    AddUnits(pool, hero.Units);
    for (const auto& [type, count] : wanted)
    {
        if (count > CountOf(pool, type))
            return TOO_FEW_UNITS;
        AddUnits(pool, type, -count);
    }
    holding.Units = std::move(pool);
    hero.Units.clear();
    AddUnits(hero.Units, wanted);
    return DEPLOYED;
}

DeployCode Deploy(const Turn& turn)
{
    Hero* hero = AskedHeroAtHome(turn);
    if (!hero)
        return NOT_AT_HOME;
    const Corps* corps = turn.holding.CorpsOf(hero->ID);
    if (hero->Post.Kind != PostKind::Idle || (corps && corps->MasterID != hero->ID))
        return LEADS_NO_UNITS;
    return Lead(turn.holding, *hero, AskedUnits(turn));
}

void DeployUnits(Turn& turn)
{
    turn.reply["DeployResCode"] = int(Deploy(turn));
}

void ReleaseUnits(Turn& turn)
{
    Hero* hero = AskedHeroAtHome(turn);
    if (hero)
        Lead(turn.holding, *hero, {});
    turn.reply["ReleaseResCode"] = hero ? 0 : 1;
    WriteUnits(turn.reply, turn);
}

// ---- Forming, changing and disbanding a corps

enum AssignCode
{
    ASSIGNED,
    NO_SUCH_CORPS,
    IS_GOVERNOR,
    NOT_FREE,
    IN_OTHER_CORPS,
    FLAG_TAKEN,
    UNKNOWN_FORMATION,
    BAD_POSITION,
    TOO_MANY_CORPS,
    TOO_SOON,
    UNCHANGED
};

constexpr int POSITION_COUNT = 9;

bool IsIdle(const Seat& seat, int64_t hiredID)
{
    const Hero* hero = Find(seat.holding.Heroes, hiredID);
    return hero && hero->Post.Kind == PostKind::Idle;
}

AssignCode CheckMember(const Seat& seat, int64_t corpsID, int64_t hiredID)
{
    if (hiredID == seat.holding.GovernorID)
        return IS_GOVERNOR;
    if (!IsIdle(seat, hiredID))
        return NOT_FREE;
    const Corps* corps = seat.holding.CorpsOf(hiredID);
    return corps && corps->ID != corpsID ? IN_OTHER_CORPS : ASSIGNED;
}

AssignCode CheckFlag(const Seat& seat, const Corps& wanted)
{
    std::map<int, int64_t> flying = CorpsByFlag(seat);
    std::erase_if(flying, [&](const auto& entry) { return entry.second == wanted.ID; });
    const Corps* old = Find(seat.holding.Corps, wanted.ID);
    if (old && old->MasterID != NONE && old->Flag == wanted.Flag)
        return ASSIGNED;
    if (std::ssize(flying) >= CorpsLimit(seat))
        return TOO_MANY_CORPS;
    return wanted.Flag < 0 || wanted.Flag >= CorpsLimit(seat) || flying.contains(wanted.Flag) ? FLAG_TAKEN : ASSIGNED;
}

// Checks the members of a corps, and fills in `wanted.Positions`.
AssignCode CheckRanks(const Turn& turn, Corps& wanted)
{
    if (const AssignCode code = CheckMember(turn, wanted.ID, wanted.MasterID))
        return code;
    const int known = turn.book.heroes.at(turn.holding.Heroes.at(wanted.MasterID).HeroID).Formation;
    if (!turn.book.formations.contains(wanted.Formation) ||
        (wanted.Formation != HeroFormation::NoFormation && !(known >> int(wanted.Formation) & 1)))
        return UNKNOWN_FORMATION;
    for (const Json& row : turn.request.GetList("PositionList"))
    {
        const int position = row.GetInt("PositionID");
        const int64_t hiredID = row.GetLong("HiredID");
        if (const AssignCode code = CheckMember(turn, wanted.ID, hiredID))
            return code;
        if (position < 0 || position >= POSITION_COUNT || wanted.Has(hiredID) ||
            !wanted.Positions.emplace(position, hiredID).second)
            return BAD_POSITION;
    }
    return ASSIGNED;
}

AssignCode Check(const Turn& turn, Corps& wanted)
{
    const Corps* old = Find(turn.holding.Corps, wanted.ID);
    const bool isStanding = old && old->MasterID != NONE;
    if (wanted.MasterID == NONE ? !isStanding : wanted.ID != NONE && !old)
        return NO_SUCH_CORPS;
    if (old && IsWaiting(turn, *old))
        return TOO_SOON;
    if (isStanding && !IsIdle(turn, old->MasterID))
        return NOT_FREE;
    if (wanted.MasterID == NONE)
    {
        wanted.Flag = old->Flag;
        return ASSIGNED;
    }
    if (const AssignCode code = CheckFlag(turn, wanted))
        return code;
    if (const AssignCode code = CheckRanks(turn, wanted))
        return code;
    wanted.Assigned = old ? old->Assigned : turn.now;
    return old && *old == wanted ? UNCHANGED : ASSIGNED;
}

// Returns the ID for a new corps. The ID of a disbanded corps is used again after a waiting time.
int64_t FreeCorpsID(const Seat& seat)
{
    const auto isOver = [&](const auto& entry)
    { return entry.second.MasterID == NONE && !IsWaiting(seat, entry.second); };
    const auto over = std::ranges::find_if(seat.holding.Corps, isOver);
    return over == seat.holding.Corps.end() ? seat.NewID() : over->first;
}

// Forms or changes a corps. The members' units go to the master. If the request names no master, the corps is
// disbanded.
void AssignCorps(Turn& turn)
{
    Corps corps{.ID = turn.request.GetLong("CorpsID"),
                .MasterID = turn.request.GetLong("MasterHiredID"),
                .Flag = turn.request.GetInt("CorpsFlagID"),
                .Formation = HeroFormation(turn.request.GetInt("FormationID"))};
    const AssignCode code = Check(turn, corps);
    turn.reply["AssignResCode"] = int(code);
    if (code != ASSIGNED)
        return;

    if (corps.ID == NONE)
        corps.ID = FreeCorpsID(turn);
    corps.Assigned = turn.now;
    for (const auto& [position, hiredID] : corps.Positions)
        AddUnits(turn.holding.Heroes.at(corps.MasterID).Units,
                 std::exchange(turn.holding.Heroes.at(hiredID).Units, {}));
    turn.holding.Corps[corps.ID] = corps;
    Write(turn.reply, {{"CorpsID", corps.ID}, {"CreatedTime", TimeText(corps.Assigned)}});
}

// ---- Requests and the functions that answer them

const Rules RULES = {
    {RELEASE_HERO_ARMUNIT, ReleaseUnits}, {DEPLOY_HERO_ARMUNIT_LIST, DeployUnits}, {HERO_CORPS_ASSIGN, AssignCorps}};
} // namespace
} // namespace LocalServer
