// The rewards for finished missions, and for completed steps of hero collections.

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Holdings.h"

namespace LocalServer
{
namespace
{
void EndMission(Turn& turn)
{
    Mission* mission = Find(RenewQuests(turn).Missions, turn.request.GetLong("OrderedID"));
    const bool isOrdinary = mission && !IsOfShrine(turn.book, *mission);
    const Ending ending = isOrdinary ? FinishMission(turn, *mission) : Ending::Invalid;
    Write(turn.reply,
          {{"QuestResCode", int(ending)}, {"HiredLogID", ending == Ending::Rewarded ? turn.NewID() : NONE}});
    if (isOrdinary)
        WriteQuest(turn.reply, turn, *mission);
    WriteBoosts(turn.reply, turn);
    WriteItems(turn.reply, turn);
}

struct StepRow
{
    int LevelLimit = 0, CollectPoint = 0;
    OPTIONAL_FIELDS(LevelLimit, CollectPoint)
};

struct CollectionBook
{
    explicit CollectionBook(CodeTables& tables)
    {
        for (const Json& row : tables.Reply(MANAGEINFO_CODE_DATA).GetList("HeroCollectionList"))
            steps.emplace(std::pair(row.GetInt("CollectionType"), row.GetInt("CollectionStep")),
                          FromJson<StepRow>(row));
        for (const Json& hero : tables.Reply(HEROUNIT_CODE_DATA).GetList("HeroUnitDataList"))
            setsOfHero[hero.GetInt("HeroID")] = hero["Collection"].AsLong();
    }

    std::map<std::pair<int, int>, StepRow> steps;
    // The collections that each hero belongs to, as a bit for each type of collection. The keys are `HeroID`s.
    std::map<int, int64_t> setsOfHero;
};

void ClaimCollection(Turn& turn)
{
    constexpr int INCOMPLETE = 1, ALREADY = 2;
    const CollectionBook& book = turn.book.Chapter<CollectionBook>();
    const std::pair key(turn.request.GetInt("Type"), turn.request.GetInt("Step"));
    const auto step = book.steps.find(key);
    if (step == book.steps.end())
        throw BadRequest("no such step");
    const auto isBehind = [&](const auto& hero)
    { return (hero.second >> key.first & 1) && CountOf(turn.lord.Collection, hero.first) < step->second.LevelLimit; };

    const int code = turn.lord.CollectionRewards.contains(key)        ? ALREADY
                     : std::ranges::any_of(book.setsOfHero, isBehind) ? INCOMPLETE
                                                                      : 0;
    if (code == 0)
    {
        turn.lord.CollectionRewards.insert(key);
        turn.lord.CollectionPoints += step->second.CollectPoint;
    }
    Write(turn.reply, {{"ReceiveResCode", code}, {"CollectionPoint", turn.lord.CollectionPoints}});
}

const Rules RULES = {{REWARD_HERO_GRADE_COLLECT, ClaimCollection}, {QUEST_PROG_END, EndMission, {"QuestResCode", 3}}};
} // namespace
} // namespace LocalServer
