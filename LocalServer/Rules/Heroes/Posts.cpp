// Heroes at work in their holding: its governor, those in its buildings, and its patrol.
#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"

namespace LocalServer
{
namespace
{
// Whether a hero can take a post. The client's result codes are based on these numbers, so don't change them.
enum Fitness
{
    FIT,
    NOT_HERE,
    HAS_A_POST,
    IN_A_CORPS,
    TOO_MANY
};

// Whether the hero can take the wanted post. A hero who is on patrol already may stay there, and a hero without hit
// points may train.
Fitness FitnessOf(const Holding& holding, int64_t hiredID, PostKind wanted = PostKind::Building)
{
    const Hero* hero = Find(holding.Heroes, hiredID);
    if (!hero || !hero->Post.IsAtHome() || (hero->HitPoints < 1 && wanted != PostKind::Training))
        return NOT_HERE;
    const bool patrols = hero->Post.Kind == PostKind::Patrol || hero->Post.Kind == PostKind::PatrolMaster;
    if (hiredID == holding.GovernorID ||
        (hero->Post.Kind != PostKind::Idle && !(patrols && wanted == PostKind::Patrol)))
        return HAS_A_POST;
    return holding.CorpsOf(hiredID) ? IN_A_CORPS : FIT;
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

void Appoint(Turn& turn)
{
    enum Code
    {
        DONE,
        TOO_SOON,
        IS_BUSY,
        NO_HERO
    };
    Holding& holding = turn.holding;
    const int64_t hiredID = turn.request.GetLong("HiredID");
    const Fitness fitness = FitnessOf(holding, hiredID);
    const Code code = fitness == NOT_HERE                      ? NO_HERO
                      : fitness != FIT                         ? IS_BUSY
                      : turn.now < holding.GovernorLockedUntil ? TOO_SOON
                                                               : DONE;
    if (code == DONE)
    {
        holding.GovernorID = hiredID;
        holding.GovernorSince = CountsFrom(turn);
        holding.GovernorLockedUntil = turn.now.AddSeconds(turn.book.rules.GetDouble("GovernorTermSeconds"));
    }
    turn.reply["HireLordResCode"] = int(code);
    WriteGovernor(turn.reply, turn);
    WriteResources(turn.reply, turn);
    WriteHiringLines(turn.reply, turn);
}

void ChangeGreeting(Turn& turn)
{
    enum Code
    {
        DONE,
        NO_TOWN,
        TOO_LONG
    };
    const std::string greeting = turn.request.GetString("LordHeroGreeting");
    const bool fits = Text::Length(greeting) <= turn.book.manage.GetInt("MaxCharHeroGreeting");
    const Code code = !turn.holding.IsTown() ? NO_TOWN : fits ? DONE : TOO_LONG;
    if (code == DONE)
        turn.holding.Greeting = greeting;
    turn.reply["ChangeResCode"] = int(code);
}

// ---- Heroes in buildings and on patrol

int Staff(const Seat& seat, int64_t slot, int64_t hiredID)
{
    constexpr int NO_WORKPLACE = 1;
    const BuildingType building = seat.holding.SlotAt(slot).Building;
    if (building == BuildingType::None || building == BuildingType::Castle || building == BuildingType::Shrine)
        return NO_WORKPLACE;
    if (const Fitness fitness = hiredID == NONE ? FIT : FitnessOf(seat.holding, hiredID); fitness != FIT)
        return NO_WORKPLACE + fitness;

    if (const Hero* former = seat.holding.HeroIn(size_t(slot)))
        seat.holding.Heroes.at(former->ID).Post = {};
    if (hiredID != NONE)
        Assign(seat.holding, seat.holding.Heroes.at(hiredID), {PostKind::Building, slot, CountsFrom(seat)});
    return 0;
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
Fitness SendPatrol(const Seat& seat, const std::vector<int64_t>& hiredIDs)
{
    if (std::ssize(hiredIDs) > (seat.holding.IsTown() ? seat.book.manage.GetInt("PatrolHeroMaxCount") : 0))
        return TOO_MANY;
    for (const int64_t hiredID : hiredIDs)
        if (const Fitness fitness = FitnessOf(seat.holding, hiredID, PostKind::Patrol); fitness != FIT)
            return fitness;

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
    return FIT;
}

void PostOnPatrol(Turn& turn)
{
    std::vector<int64_t> hiredIDs;
    if (turn.request.GetInt("DeployFlag") != 0)
        for (const Json& id : turn.request.GetList("HeroHiredIDList"))
            hiredIDs.push_back(id.AsLong());
    turn.reply["DeployResCode"] = int(SendPatrol(turn, hiredIDs));
    WritePosts(turn.reply, turn);
}

// ---- Putting a hero in training

// Puts the hero in training, in place of the one who trains now. Returns 0, `NO_HALL`, or the code of `FitnessOf` plus
// 1.
int Train(const Seat& seat, int64_t hiredID)
{
    constexpr int NO_HALL = 1;
    if (!seat.holding.SlotOf(BuildingType::TrainingHero))
        return NO_HALL;
    if (const Fitness fitness = hiredID == NONE ? FIT : FitnessOf(seat.holding, hiredID, PostKind::Training))
        return NO_HALL + fitness;

    if (const Hero* former = seat.holding.HeroAt(PostKind::Training))
        seat.holding.Heroes.at(former->ID).Post = {};
    if (hiredID != NONE)
        Assign(seat.holding, seat.holding.Heroes.at(hiredID), {PostKind::Training, NONE, CountsFrom(seat)});
    return 0;
}

void PostInTraining(Turn& turn)
{
    turn.reply["DeployResCode"] = Train(turn, turn.request.GetLong("HiredID"));
    turn.reply["DeployTime"] = TimeText(CountsFrom(turn));
}

// ---- Requests and the functions that answer them

const Rules RULES = {{HIRE_LORD_HERO, Appoint, {"HireLordResCode", 3}},
                     {CHANGE_LORD_HERO_GREETING, ChangeGreeting},
                     {HERO_BUILDING_DEPLOY, PostInBuilding},
                     {HERO_PATROL_DEPLOY, PostOnPatrol},
                     {HERO_TRAINING_DEPLOY, PostInTraining}};
} // namespace
} // namespace LocalServer
