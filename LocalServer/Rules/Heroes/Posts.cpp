// Heroes at work in their holding: its governor, those in its buildings, and its patrol.
#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Temple.h"

namespace LocalServer
{
namespace
{
// Checks whether the hero can take the wanted post. `Result` is the record of the request for such a post. A hero who
// is on patrol already may stay there, and a hero without hit points may train.
template <class Result>
typename Result::Code CheckHero(const Holding& holding, int64_t hiredID, PostKind wanted)
{
    const Hero* hero = Find(holding.Heroes, hiredID);
    if (!hero || !hero->Post.IsAtHome() || (hero->HitPoints < 1 && wanted != PostKind::Training))
        return Result::DEPLOY_FAIL_INVALIDHERO;
    const bool patrols = hero->Post.Kind == PostKind::Patrol || hero->Post.Kind == PostKind::PatrolMaster;
    if (hiredID == holding.GovernorID ||
        (hero->Post.Kind != PostKind::Idle && !(patrols && wanted == PostKind::Patrol)))
        return Result::DEPLOY_FAIL_UNABLEHERO;
    return holding.CorpsOf(hiredID) ? Result::DEPLOY_FAIL_CORPSHERO : Result::DEPLOY_SUCCESS;
}

// The time from which a hero's new post counts for the town's reports. That is half an hour from now.
DateTime CountsFrom(const Seat& seat)
{
    return seat.now.AddSeconds(seat.book.rules.GetDouble("ReportSeconds") / 2);
}

// Gives the hero the post. The units that the hero has led stay in the holding.
void Assign(Holding& holding, Hero& hero, const Post& post)
{
    AddUnits(holding.Units, std::exchange(hero.Units, {}));
    hero.Post = post;
}

// ---- Appointing the governor, and the governor's greeting

HireLordHeroCBData::Code Appoint(const Turn& turn)
{
    using Result = HireLordHeroCBData;
    Holding& holding = turn.holding;
    const Hero* hero = AskedHeroAtHome(turn);
    if (!hero || hero->HitPoints < 1)
        return Result::HIRELORD_FAIL_INVALIDHERO;
    if (hero->ID == holding.GovernorID || hero->Post.Kind != PostKind::Idle || holding.CorpsOf(hero->ID))
        return Result::HIRELORD_FAIL_ALREADYLORD;
    if (turn.now < holding.GovernorLockedUntil)
        return Result::HIRELORD_FAIL_TIME;
    holding.GovernorID = hero->ID;
    holding.GovernorSince = CountsFrom(turn);
    holding.GovernorLockedUntil = turn.now.AddSeconds(turn.book.rules.GetDouble("GovernorTermSeconds"));
    return Result::HIRELORD_SUCCESS;
}

void ChangeGovernor(Turn& turn)
{
    turn.reply["HireLordResCode"] = Appoint(turn);
    WriteGovernor(turn.reply, turn);
    WriteResources(turn.reply, turn);
    WriteHiringLines(turn.reply, turn);
}

void ChangeGreeting(Turn& turn)
{
    using Result = ChangeLordHeroGreetingCBData;
    const std::string greeting = turn.request.GetString("LordHeroGreeting");
    const bool isTooLong = Text::Length(greeting) > turn.book.manage.GetInt("MaxCharHeroGreeting");
    const Result::Code code = !turn.holding.IsTown() ? Result::CHANGE_FAIL_INVALID
                              : isTooLong            ? Result::CHANGE_FAIL_INVALIDINPUT
                                                     : Result::CHANGE_SUCCESS;
    if (code == Result::CHANGE_SUCCESS)
        turn.holding.Greeting = greeting;
    turn.reply["ChangeResCode"] = code;
}

// ---- Heroes in buildings and on patrol

HeroBuildingDeployCBData::Code Staff(const Seat& seat, int64_t slot, int64_t hiredID)
{
    using Result = HeroBuildingDeployCBData;
    const BuildingType building = seat.holding.SlotAt(slot).Building;
    if (building == BuildingType::None || building == BuildingType::Castle || building == BuildingType::Shrine)
        return Result::DEPLOY_FAIL_INVALID;
    if (hiredID != NONE)
        if (const Result::Code refusal = CheckHero<Result>(seat.holding, hiredID, PostKind::Building))
            return refusal;

    if (const Hero* former = seat.holding.HeroIn(size_t(slot)))
        seat.holding.Heroes.at(former->ID).Post = {};
    if (hiredID != NONE)
        Assign(seat.holding, seat.holding.Heroes.at(hiredID), {PostKind::Building, slot, CountsFrom(seat)});
    return Result::DEPLOY_SUCCESS;
}

void PostInBuilding(Turn& turn)
{
    turn.reply["DeployResCode"] = Staff(turn, turn.request.GetLong("LandID"), turn.request.GetLong("HiredID"));
    turn.reply["DeployTime"] = TimeText(CountsFrom(turn));
    WriteResources(turn.reply, turn);
    WriteHiringLines(turn.reply, turn);
}

// Makes these heroes the patrol, with the first one as its leader. Those who were already on patrol keep their starting
// time.
HeroPatrolDeployCBData::Code SendPatrol(const Seat& seat, const std::vector<int64_t>& hiredIDs)
{
    using Result = HeroPatrolDeployCBData;
    if (std::ssize(hiredIDs) > (seat.holding.IsTown() ? seat.book.manage.GetInt("PatrolHeroMaxCount") : 0))
        return Result::DEPLOY_FAIL_MAXHERO;
    for (const int64_t hiredID : hiredIDs)
        if (const Result::Code refusal = CheckHero<Result>(seat.holding, hiredID, PostKind::Patrol))
            return refusal;

    for (auto& [id, hero] : seat.holding.Heroes)
    {
        const bool patrolled = hero.Post.Kind == PostKind::Patrol || hero.Post.Kind == PostKind::PatrolMaster;
        if (std::ranges::count(hiredIDs, id) > 0)
        {
            const PostKind kind = id == hiredIDs.front() ? PostKind::PatrolMaster : PostKind::Patrol;
            Assign(seat.holding, hero, {kind, NONE, patrolled ? hero.Post.Since : CountsFrom(seat)});
            if (!patrolled)
                Count(seat, QuestEndType::Patrol);
        }
        else if (patrolled)
            hero.Post = {};
    }
    return Result::DEPLOY_SUCCESS;
}

void PostOnPatrol(Turn& turn)
{
    std::vector<int64_t> hiredIDs;
    if (turn.request.GetInt("DeployFlag") != 0)
        for (const Json& id : turn.request.GetList("HeroHiredIDList"))
            hiredIDs.push_back(id.AsLong());
    turn.reply["DeployResCode"] = SendPatrol(turn, hiredIDs);
    WritePosts(turn.reply, turn);
}

// ---- Putting a hero in training

// Puts the hero in training, in place of the one who trains now.
HeroTrainingDeployCBData::Code Train(const Seat& seat, int64_t hiredID)
{
    using Result = HeroTrainingDeployCBData;
    if (!seat.holding.SlotOf(BuildingType::TrainingHero))
        return Result::DEPLOY_FAIL_INVALID;
    if (hiredID != NONE)
        if (const Result::Code refusal = CheckHero<Result>(seat.holding, hiredID, PostKind::Training))
            return refusal;

    if (const Hero* former = seat.holding.HeroAt(PostKind::Training))
        seat.holding.Heroes.at(former->ID).Post = {};
    if (hiredID != NONE)
        Assign(seat.holding, seat.holding.Heroes.at(hiredID), {PostKind::Training, NONE, CountsFrom(seat)});
    return Result::DEPLOY_SUCCESS;
}

void PostInTraining(Turn& turn)
{
    turn.reply["DeployResCode"] = Train(turn, turn.request.GetLong("HiredID"));
    turn.reply["DeployTime"] = TimeText(CountsFrom(turn));
}

// ---- Requests and the functions that answer them

const Rules RULES = {
    {HIRE_LORD_HERO, ChangeGovernor, {"HireLordResCode", HireLordHeroCBData::HIRELORD_FAIL_INVALIDHERO}},
    {CHANGE_LORD_HERO_GREETING, ChangeGreeting},
    {HERO_BUILDING_DEPLOY, PostInBuilding},
    {HERO_PATROL_DEPLOY, PostOnPatrol},
    {HERO_TRAINING_DEPLOY, PostInTraining}};
} // namespace
} // namespace LocalServer
