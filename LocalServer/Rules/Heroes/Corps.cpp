// Heroes take units from their holding and return them, and form a corps under one commander.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Values.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Items.h"

namespace LocalServer
{
namespace
{
// ---- Giving units to a hero, and taking them back

using DeployCode = DeployHeroArmUnitListCBData::Code;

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
            return DeployCode::DEPLOY_FAIL_UNITCOUNT;
        AddUnits(pool, type, -count);
    }
    holding.Units = std::move(pool);
    hero.Units.clear();
    AddUnits(hero.Units, wanted);
    return DeployCode::DEPLOY_SUCCESS;
}

DeployCode Deploy(const Turn& turn)
{
    Hero* hero = AskedHeroAtHome(turn);
    if (!hero)
        return DeployCode::DEPLOY_FAIL_INVALIDHERO;
    const Corps* corps = turn.holding.CorpsOf(hero->ID);
    if (hero->Post.Kind != PostKind::Idle || (corps && corps->MasterID != hero->ID))
        return DeployCode::DEPLOY_FAIL_CORPSNOTCOMMANDERHERO;
    return Lead(turn.holding, *hero, AskedUnits(turn));
}

void DeployUnits(Turn& turn)
{
    turn.reply["DeployResCode"] = Deploy(turn);
}

void ReleaseUnits(Turn& turn)
{
    using Result = ReleaseHeroArmUnitCBData;
    Hero* hero = AskedHeroAtHome(turn);
    if (hero)
        Lead(turn.holding, *hero, {});
    turn.reply["ReleaseResCode"] = hero ? Result::RELEASE_SUCCESS : Result::RELEASE_FAIL_INVALIDHERO;
    WriteUnits(turn.reply, turn);
}

// ---- Forming, changing and disbanding a corps

using AssignCode = HeroCorpsAssignCBData::Code;

constexpr int POSITION_COUNT = 9;

bool IsIdle(const Seat& seat, int64_t hiredID)
{
    const Hero* hero = Find(seat.holding.Heroes, hiredID);
    return hero && hero->Post.Kind == PostKind::Idle;
}

AssignCode CheckMember(const Seat& seat, int64_t corpsID, int64_t hiredID)
{
    if (hiredID == seat.holding.GovernorID)
        return AssignCode::CORPS_FAIL_LORD;
    if (!IsIdle(seat, hiredID))
        return AssignCode::CORPS_FAIL_INVALIDHERO;
    const Corps* corps = seat.holding.CorpsOf(hiredID);
    return corps && corps->ID != corpsID ? AssignCode::CORPS_FAIL_ALREADYOTHERCORPS : AssignCode::CORPS_SUCCESS;
}

AssignCode CheckFlag(const Seat& seat, const Corps& wanted)
{
    std::map<int, int64_t> flying = CorpsByFlag(seat);
    std::erase_if(flying, [&](const auto& entry) { return entry.second == wanted.ID; });
    const Corps* old = Find(seat.holding.Corps, wanted.ID);
    if (old && old->MasterID != NONE && old->Flag == wanted.Flag)
        return AssignCode::CORPS_SUCCESS;
    if (std::ssize(flying) >= CorpsLimit(seat))
        return AssignCode::CORPS_FAIL_EXCEEDCORPS;
    return wanted.Flag < 0 || wanted.Flag >= CorpsLimit(seat) || flying.contains(wanted.Flag)
               ? AssignCode::CORPS_FAIL_INVALIDFLAG
               : AssignCode::CORPS_SUCCESS;
}

// Checks the members of a corps, and fills in `wanted.Positions`.
AssignCode CheckRanks(const Turn& turn, Corps& wanted)
{
    if (const AssignCode code = CheckMember(turn, wanted.ID, wanted.MasterID))
        return code;
    const int known = turn.book.heroes.at(turn.holding.Heroes.at(wanted.MasterID).HeroID).Formation;
    if (!turn.book.formations.contains(wanted.Formation) ||
        (wanted.Formation != HeroFormation::NoFormation && !(known >> int(wanted.Formation) & 1)))
        return AssignCode::CORPS_FAIL_INVALIDFORMATION;
    for (const Json& row : turn.request.GetList("PositionList"))
    {
        const int position = row.GetInt("PositionID");
        const int64_t hiredID = row.GetLong("HiredID");
        if (const AssignCode code = CheckMember(turn, wanted.ID, hiredID))
            return code;
        if (position < 0 || position >= POSITION_COUNT || wanted.Has(hiredID) ||
            !wanted.Positions.emplace(position, hiredID).second)
            return AssignCode::CORPS_FAIL_INVALIDPOSITIONHERO;
    }
    return AssignCode::CORPS_SUCCESS;
}

AssignCode Check(const Turn& turn, Corps& wanted)
{
    const Corps* old = Find(turn.holding.Corps, wanted.ID);
    const bool isStanding = old && old->MasterID != NONE;
    if (wanted.MasterID == NONE ? !isStanding : wanted.ID != NONE && !old)
        return AssignCode::CORPS_FAIL_NOTEXISTCORPS;
    if (old && IsWaiting(turn, *old))
        return AssignCode::CORPS_FAIL_INVALIDCOOLTIME;
    if (isStanding && !IsIdle(turn, old->MasterID))
        return AssignCode::CORPS_FAIL_INVALIDHERO;
    if (wanted.MasterID == NONE)
    {
        wanted.Flag = old->Flag;
        return AssignCode::CORPS_SUCCESS;
    }
    if (const AssignCode code = CheckFlag(turn, wanted))
        return code;
    if (const AssignCode code = CheckRanks(turn, wanted))
        return code;
    wanted.Assigned = old ? old->Assigned : turn.now;
    return old && *old == wanted ? AssignCode::CORPS_FAIL_NOTCHANGED : AssignCode::CORPS_SUCCESS;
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
    turn.reply["AssignResCode"] = code;
    if (code != AssignCode::CORPS_SUCCESS)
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
