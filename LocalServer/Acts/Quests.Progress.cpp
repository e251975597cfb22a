#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"

namespace LocalServer
{
namespace
{
using Kind = QuestEndType;

// What a condition's parameters mean.
enum class Asks
{
    // The first parameter is the amount.
    Amount,
    // The first parameter names a thing, and the second is the amount of that thing.
    AmountOfSubject,
    // There are no parameters: something has to be done once.
    Once
};

using Reader = int64_t (*)(const Seat& seat, int64_t subject);

struct Measure
{
    Asks asks;
    // Computes the progress from the lord's present state. If null, the progress is a counter that `Count` raises.
    Reader read = nullptr;
    // Some conditions use the counter of another kind of condition. This is that other kind, or `None`.
    Kind tally = Kind::None;
};

template <Resource RESOURCE>
int64_t Owned(const Seat& seat, int64_t)
{
    return int64_t(AmountOf(seat, RESOURCE));
}

// Whether the lord has finished every quest of this type. If a finished quest is offered again, it still counts as
// finished.
template <QuestType TYPE>
int64_t AllDone(const Seat& seat, int64_t)
{
    std::map<std::pair<int, int>, bool> done;
    for (const auto& [id, mission] : Get(seat.realm.QuestLogs, seat.lord.ID).Missions)
        if (const QuestRow& quest = QuestOf(seat.book, mission);
            quest.QuestType == TYPE && quest.DailyQuestType == DailyQuestType::Normal)
            done[{mission.QuestID, mission.MissionID}] |= mission.Progress == QuestProgressType::Finish;
    return std::ranges::all_of(done, [](const auto& entry) { return entry.second; });
}

int64_t BuildingLevel(const Seat& seat, int64_t building)
{
    int level = 0;
    for (const Slot& slot : seat.holding.Slots)
        if (slot.Building == BuildingType(building))
            level = std::max(level, slot.FinishedLevel());
    return level;
}

int64_t ArtLevel(const Seat& seat, int64_t type)
{
    const Art* art = Find(seat.lord.Arts, TechnologyType(type));
    return art ? art->FinishedLevel() : 0;
}

int64_t StoredItems(const Seat& seat, int64_t itemID)
{
    int64_t count = 0;
    for (const Item& item : seat.holding.Items)
        count += item.ItemID == itemID ? item.Count : 0;
    return count;
}

int64_t CollectedOfGrade(const Seat& seat, int64_t grade)
{
    return std::ranges::count_if(seat.lord.Collection,
                                 [&](const auto& entry)
                                 {
                                     const HeroRow* row = Find(seat.book.heroes, entry.first);
                                     return row && row->Grade == grade;
                                 });
}

int64_t GuildMembers(const Seat& seat, int64_t)
{
    const Guild* guild = GuildOf(seat);
    return guild ? int64_t(guild->Members.size()) : 0;
}

// How the progress is measured for each kind of condition that quests have.
const std::map<Kind, Measure>& Measures()
{
    using enum Asks;
    static const std::map<Kind, Measure> measures = {
        {Kind::Prosperity, {Amount, [](const Seat& seat, int64_t) { return Prosperity(seat.book, seat.holding); }}},
        {Kind::BuildingLevel, {AmountOfSubject, BuildingLevel}},
        {Kind::TechLevel, {AmountOfSubject, ArtLevel}},
        {Kind::HeroCount, {Amount, [](const Seat& seat, int64_t) -> int64_t { return HiredCount(seat); }}},
        {Kind::HeroLevel,
         {AmountOfSubject,
          [](const Seat& seat, int64_t heroID) -> int64_t { return CountOf(seat.lord.Collection, int(heroID)); }}},
        {Kind::CollectedHeroGrade, {AmountOfSubject, CollectedOfGrade}},
        {Kind::Diamond, {Amount, Owned<Resource::Diamond>}},
        {Kind::Food, {Amount, Owned<Resource::Food>}},
        {Kind::Wood, {Amount, Owned<Resource::Wood>}},
        {Kind::Iron, {Amount, Owned<Resource::Iron>}},
        {Kind::TradeItemCount, {Amount, Owned<Resource::TradeGoods>}},
        {Kind::TerritoryItemCount, {AmountOfSubject, StoredItems}},
        {Kind::VillageCount,
         {Amount,
          [](const Seat& seat, int64_t) -> int64_t
          { return std::ranges::count_if(seat.realm.HoldingsOf(seat.lord), &Holding::IsVillage); }}},
        {Kind::Guild, {Once, GuildMembers}},
        {Kind::GuildMember, {Amount, GuildMembers}},
        {Kind::Daily, {Once, AllDone<QuestType::Daily>}},
        {Kind::Weekly, {Once, AllDone<QuestType::Weekly>}},

        {Kind::ArmUnit, {AmountOfSubject}},
        {Kind::HiredHeroGrade, {AmountOfSubject}},
        {Kind::ConstructionCount, {Amount}},
        {Kind::HeroDrill, {Amount}},
        {Kind::Patrol, {Amount}},
        {Kind::ExplorationCount, {Amount}},
        {Kind::ReceiveReport, {Amount}},
        {Kind::CrackCount, {Amount}},
        {Kind::BigCrackCount, {Amount}},
        {Kind::ScoutingCount, {Amount}},
        {Kind::CallHellArmUnit, {Once}},
        {Kind::TradeCount, {Amount}},
        {Kind::MsgSendSameKingdomCount, {Amount}},
        {Kind::DailyQuestCount, {Amount}},
        {Kind::GuildTrade, {Amount, nullptr, Kind::TradeCount}},
        {Kind::GuildDailyCrack, {Amount, nullptr, Kind::CrackCount}},
        {Kind::GuildDailyBigCrack, {Amount, nullptr, Kind::BigCrackCount}},
    };
    return measures;
}

int64_t KeyOf(Kind kind, int64_t subject)
{
    return subject * 1000 + int(kind);
}

int64_t TallyOf(const QuestLog& log, const ConditionRow& condition)
{
    const Measure& measure = Get(Measures(), condition.ConditionType);
    return CountOf(log.Tallies, KeyOf(measure.tally == Kind::None ? condition.ConditionType : measure.tally,
                                      measure.asks == Asks::AmountOfSubject ? condition.Condition1 : 0));
}
} // namespace

void Count(const Seat& seat, QuestEndType kind, int64_t count, int64_t subject)
{
    seat.realm.QuestLogs[seat.lord.ID].Tallies[KeyOf(kind, subject)] += count;
    if (const Guild* guild = GuildOf(seat))
        seat.realm.QuestLogs[guild->ID].Tallies[KeyOf(kind, subject)] += count;
}

bool IsKnown(QuestEndType kind)
{
    return Measures().contains(kind);
}

Progress ProgressOf(const Seat& seat, const Mission& mission, const ConditionRow& condition)
{
    const Measure& measure = Get(Measures(), condition.ConditionType);
    const int64_t needed = measure.asks == Asks::Once     ? 1
                           : measure.asks == Asks::Amount ? condition.Condition1
                                                          : condition.Condition2;
    if (mission.Progress == QuestProgressType::Finish)
        return {needed, needed};
    if (measure.read)
        return {measure.read(seat, condition.Condition1), needed};
    if (mission.Progress != QuestProgressType::Ordered && mission.Baselines.empty())
        return {0, needed};
    const QuestType type = QuestOf(seat.book, mission).QuestType;
    const Guild* guild = type == QuestType::Guild ? GuildOf(seat) : nullptr;
    const QuestLog& log = Get(seat.realm.QuestLogs, guild ? guild->ID : seat.lord.ID);
    // In missions of the main story, what the lord did before the mission counts as progress too.
    const int64_t before = type == QuestType::Main ? 0 : CountOf(mission.Baselines, condition.ConditionID);
    return {TallyOf(log, condition) - before, needed};
}

QuestProgressType StateOf(const Seat& seat, const Mission& mission)
{
    const auto holds = [&](const ConditionRow& condition)
    {
        const Progress progress = ProgressOf(seat, mission, condition);
        return progress.reached >= progress.needed;
    };
    const bool isFulfilled = mission.Progress == QuestProgressType::Ordered &&
                             std::ranges::all_of(RowOf(seat.book, mission).EndConditionList, holds);
    return isFulfilled ? QuestProgressType::Reward : mission.Progress;
}

void TakeMission(const Moment& moment, QuestLog& log, Mission& mission)
{
    mission.Progress = QuestProgressType::Ordered;
    mission.StartTime = moment.now;
    CountFromNow(moment, log, mission);
}

void CountFromNow(const Moment& moment, const QuestLog& log, Mission& mission)
{
    for (const ConditionRow& condition : RowOf(moment.book, mission).EndConditionList)
        mission.Baselines.try_emplace(condition.ConditionID, TallyOf(log, condition));
}
} // namespace LocalServer
