// The rewards for finished missions, and for completed steps of hero collections.

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Temple.h"

namespace LocalServer
{
namespace
{
// Whether the mission's reward evolves one of the lord's heroes. Then nobody is hired.
bool EvolvesHero(const Seat& seat, const MissionRow& mission)
{
    return std::ranges::any_of(
        mission.MissionRewardList, [&](const Reward& reward)
        { return reward.RewardType == Resource::UpgradeHeroCard && HasHired(seat, reward.ReplaceTarget); });
}

void EndMission(Turn& turn)
{
    using Result = QuestProgressEndCBData;
    Mission* mission = Find(RenewQuests(turn).Missions, turn.request.GetLong("OrderedID"));
    const bool isOrdinary = mission && !IsOfShrine(turn.book, *mission);
    const bool evolvesHero = isOrdinary && EvolvesHero(turn, RowOf(turn.book, *mission));
    const Result::Code code = isOrdinary ? FinishMission(turn, *mission) : Result::QUEST_END_FAIL_INVALID;
    const bool hires = code == Result::QUEST_END_SUCCESS && !evolvesHero;
    Write(turn.reply, {{"QuestResCode", code}, {"HiredLogID", hires ? turn.NewID() : NONE}});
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
    using Result = RewardHeroGradeCollectCBData;
    const CollectionBook& book = turn.book.Chapter<CollectionBook>();
    const std::pair key(turn.request.GetInt("Type"), turn.request.GetInt("Step"));
    const auto step = book.steps.find(key);
    if (step == book.steps.end())
        throw BadRequest("no such step");
    const auto isBehind = [&](const auto& hero)
    { return (hero.second >> key.first & 1) && CountOf(turn.lord.Collection, hero.first) < step->second.LevelLimit; };

    const Result::Code code = turn.lord.CollectionRewards.contains(key)        ? Result::RECEIVE_FAIL_ALREADY
                              : std::ranges::any_of(book.setsOfHero, isBehind) ? Result::RECEIVE_FAIL_INCOMPLETE
                                                                               : Result::RECEIVE_SUCCESS;
    if (code == Result::RECEIVE_SUCCESS)
    {
        turn.lord.CollectionRewards.insert(key);
        turn.lord.CollectionPoints += step->second.CollectPoint;
    }
    Write(turn.reply, {{"ReceiveResCode", code}, {"CollectionPoint", turn.lord.CollectionPoints}});
}

const Rules RULES = {
    {REWARD_HERO_GRADE_COLLECT, ClaimCollection},
    {QUEST_PROG_END, EndMission, {"QuestResCode", QuestProgressEndCBData::QUEST_END_FAIL_INVALIDSHRINE}}};
} // namespace
} // namespace LocalServer
