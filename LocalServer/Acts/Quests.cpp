#include "LocalServer/Acts/Quests.h"

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"

namespace LocalServer
{
namespace
{
constexpr size_t GUILD_QUESTS_A_WEEK = 2;

// When missions of this type were last renewed. Returns an empty `DateTime` if the type doesn't repeat.
DateTime RenewalOf(const Moment& moment, QuestType type)
{
    const TimeSpan dawn =
        DateTime::Parse(moment.book.manage.GetString("DailyQuestTime"), "H:mm:ss").value_or(DateTime()).TimeOfDay();
    const DateTime today = (moment.now - dawn).Date();
    if (type == QuestType::Daily || type == QuestType::Shrine)
        return today + dawn;
    if (ComesWeekly(type))
        return today.AddDays(-((today.DayOfWeek() + 5) % 7)) + dawn;
    return {};
}

// Returns `Mission::CreatedTime`. If the mission has called a hell army and isn't finished yet, returns the time of the
// army's arrival.
DateTime DayOf(const Moment& moment, const Mission& mission)
{
    const bool awaitsThem =
        mission.Progress == QuestProgressType::Ordered && CallsHellArmy(RowOf(moment.book, mission));
    // The army may arrive on the next day. `DropLapsed` must keep the mission on that day, so that the lord can still
    // get the reward.
    return awaitsThem ? mission.StartTime.AddSeconds(moment.book.manage.GetDouble("NPCActionEndInterval"))
                      : mission.CreatedTime;
}

void DropLapsed(const Moment& moment, QuestLog& log)
{
    const QuestBook& book = moment.book.Chapter<QuestBook>();
    std::erase_if(log.Missions,
                  [&](const auto& entry)
                  {
                      const Mission& mission = entry.second;
                      return !book.FindRow(mission) ||
                             DayOf(moment, mission) < RenewalOf(moment, QuestOf(moment.book, mission).QuestType);
                  });
}

// The mission with these IDs in the lord's log, or null. Missions that belong to another shrine than `holding` are
// ignored.
const Mission* MissionAt(const Holding& holding, const QuestLog& log, int questID, int missionID)
{
    for (const auto& [id, mission] : log.Missions)
        if (mission.QuestID == questID && mission.MissionID == missionID &&
            (mission.ShrineID == NONE || mission.ShrineID == holding.ID))
            return &mission;
    return nullptr;
}

// The ID of the last mission of the main story that the lord has finished, or 0.
int LastMainMission(const Moment& moment, const QuestLog& log)
{
    const int questID = moment.book.manage.GetInt("PrimaryQuestID");
    int last = 0;
    for (const auto& [id, mission] : log.Missions)
        if (mission.QuestID == questID && mission.Progress == QuestProgressType::Finish)
            last = std::max(last, mission.MissionID);
    return last;
}

// Whether the quest's first mission is offered automatically.
bool MayBegin(const Seat& seat, const QuestLog& log, const QuestRow& quest)
{
    switch (quest.QuestType)
    {
    case QuestType::Premium:
    case QuestType::Guild:
    case QuestType::Base: return false;
    case QuestType::Shrine: return seat.holding.IsShrine();
    default:
        return !seat.book.Chapter<QuestBook>().evolutions.contains(quest.QuestID) && IsDue(seat, log, quest.QuestID);
    }
}

// Offers the quest's next mission, unless an earlier mission of the quest is unfinished.
void OfferNext(const Seat& seat, QuestLog& log, const QuestRow& quest, bool mayBegin)
{
    for (const MissionRow& row : quest.MissionDataList)
    {
        const Mission* mission = MissionAt(seat.holding, log, quest.QuestID, row.MissionID);
        if (!mission && mayBegin)
        {
            Mission& offered = Offer(seat, log, quest.QuestID, row.MissionID);
            // The server accepts a merchant's missions for the player.
            if (quest.DailyQuestType == DailyQuestType::Merchant)
                TakeMission(seat, log, offered);
        }
        if (!mission || mission->Progress != QuestProgressType::Finish)
            return;
        mayBegin = true;
    }
}

void ClaimForShrine(const Seat& shrine, QuestLog& log)
{
    for (auto& [id, mission] : log.Missions)
        if (mission.ShrineID == NONE && IsOfShrine(shrine.book, mission))
            mission.ShrineID = shrine.holding.ID;
}

// Offers finished daily quests again on the same day, as many as the lord's VIP effect `PlusDailyQuestCount` allows.
void OfferAgain(const Seat& seat, QuestLog& log)
{
    std::map<int, std::vector<const Mission*>> today;
    for (const auto& [id, mission] : log.Missions)
        if (const QuestRow& quest = QuestOf(seat.book, mission);
            quest.QuestType == QuestType::Daily && quest.DailyQuestType == DailyQuestType::Normal)
            today[quest.QuestID].push_back(&mission);
    int left = int(VipEffect(seat, VIPBuffEffectType::PlusDailyQuestCount));
    for (const auto& [questID, missions] : today)
        left -= int(missions.size()) - 1;
    for (const auto& [questID, missions] : today)
        if (left > 0 && missions.back()->Progress == QuestProgressType::Finish)
        {
            Offer(seat, log, questID, missions.back()->MissionID);
            --left;
        }
}

void OfferGuildQuestsOfWeek(const Moment& moment, QuestLog& log)
{
    std::vector<const QuestRow*> quests;
    for (const auto& [id, quest] : moment.book.Chapter<QuestBook>().quests)
        if (quest.QuestType == QuestType::Guild)
            quests.push_back(&quest);
    // Each week, the offer moves on by one quest: first quests 1 and 2 of the table, then quests 2 and 3.
    const auto week = size_t((RenewalOf(moment, QuestType::Guild) - DateTime()).TotalDays() / 7);
    for (size_t count = 0; count < std::min(GUILD_QUESTS_A_WEEK, quests.size()); ++count)
        OfferGuildQuest(moment, log, *quests[(week + count) % quests.size()]);
}
} // namespace

QuestBook::QuestBook(CodeTables& tables)
{
    for (const Json& row : tables.Reply(QUEST_CODE_DATA).GetList("QuestDataList"))
        quests.emplace(row.GetInt("QuestID"), FromJson<QuestRow>(row));
    for (const Json& hero : tables.Reply(HEROUNIT_CODE_DATA).GetList("HeroUnitDataList"))
        evolutions.insert(hero["EvolveQuestID"].AsInt());
}

const MissionRow* QuestBook::FindRow(const Mission& mission) const
{
    if (const QuestRow* quest = Find(quests, mission.QuestID))
        for (const MissionRow& row : quest->MissionDataList)
            if (row.MissionID == mission.MissionID)
                return &row;
    return nullptr;
}

const QuestRow& QuestOf(const Book& book, const Mission& mission)
{
    return Get(book.Chapter<QuestBook>().quests, mission.QuestID);
}

const MissionRow& RowOf(const Book& book, const Mission& mission)
{
    if (const MissionRow* row = book.Chapter<QuestBook>().FindRow(mission))
        return *row;
    throw BadRequest("no such mission");
}

bool ComesWeekly(QuestType type)
{
    return type == QuestType::Weekly || type == QuestType::Guild;
}

bool IsOfShrine(const Book& book, const Mission& mission)
{
    return QuestOf(book, mission).QuestType == QuestType::Shrine;
}

bool CallsHellArmy(const MissionRow& mission)
{
    return std::ranges::count(mission.EndConditionList, QuestEndType::CallHellArmUnit, &ConditionRow::ConditionType) >
           0;
}

bool IsDue(const Moment& moment, const QuestLog& log, int questID)
{
    return moment.book.rules["QuestsAfterMission"][std::to_string(questID)].AsInt() <= LastMainMission(moment, log);
}

QuestLog& RenewQuests(const Seat& seat)
{
    QuestLog& log = seat.realm.QuestLogs[seat.lord.ID];
    DropLapsed(seat, log);
    for (const auto& [id, quest] : seat.book.Chapter<QuestBook>().quests)
        OfferNext(seat, log, quest, MayBegin(seat, log, quest));
    if (seat.holding.IsShrine())
        ClaimForShrine(seat, log);
    OfferAgain(seat, log);
    return log;
}

QuestLog& RenewGuildQuests(const Moment& moment, const Guild& guild)
{
    QuestLog& log = moment.realm.QuestLogs[guild.ID];
    DropLapsed(moment, log);
    if (log.Missions.empty())
        OfferGuildQuestsOfWeek(moment, log);
    if (PersonaOf(moment, guild.MasterID).IsLocal())
        for (auto& [id, mission] : log.Missions)
            if (mission.Progress == QuestProgressType::New)
                TakeMission(moment, log, mission);
    return log;
}

const QuestRow* SpareGuildQuest(const Book& book, const QuestLog& log)
{
    for (const auto& [id, quest] : book.Chapter<QuestBook>().quests)
        if (quest.QuestType == QuestType::Guild &&
            std::ranges::count(log.Missions, id, [](const auto& entry) { return entry.second.QuestID; }) == 0)
            return &quest;
    return nullptr;
}

void OfferGuildQuest(const Moment& moment, QuestLog& log, const QuestRow& quest)
{
    for (const MissionRow& row : quest.MissionDataList)
        Offer(moment, log, quest.QuestID, row.MissionID);
}

Mission& Offer(const Moment& moment, QuestLog& log, int questID, int missionID)
{
    const int64_t id = moment.NewID();
    Mission& mission = log.Missions[id] = {id, questID, missionID, QuestProgressType::New, moment.now};
    if (const DateTime renewal = RenewalOf(moment, QuestOf(moment.book, mission).QuestType); !renewal.IsNone())
        mission.CreatedTime = renewal;
    // Start the mission's counters now, so that the player's actions count even before the mission is accepted.
    // Missions with a time limit or a hell army start their counters when they are accepted.
    if (const MissionRow& row = RowOf(moment.book, mission); row.ReqTime == 0 && !CallsHellArmy(row))
        CountFromNow(moment, log, mission);
    return mission;
}
} // namespace LocalServer
