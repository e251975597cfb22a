// Quests are offered, counted and fulfilled. A lord and a guild each have their log.
#pragma once

#include "LocalServer/Turn.h"
#include "Project/Data/GLEnum/QuestEndType.h"

namespace LocalServer
{
struct ConditionRow
{
    int ConditionID = 0;
    QuestEndType ConditionType = QuestEndType::None;
    int64_t Condition1 = 0, Condition2 = 0;
    OPTIONAL_FIELDS(ConditionID, ConditionType, Condition1, Condition2)
};

struct MissionRow
{
    int MissionID = 0;
    int VisualNovelID = -1;
    int64_t ReqTime = 0;
    std::vector<ConditionRow> EndConditionList;
    std::vector<Reward> MissionRewardList;
    OPTIONAL_FIELDS(MissionID, VisualNovelID, ReqTime, EndConditionList, MissionRewardList)
};

struct QuestRow
{
    int QuestID = 0;
    GLEnum::QuestType QuestType = GLEnum::QuestType::None;
    GLEnum::DailyQuestType DailyQuestType = GLEnum::DailyQuestType::None;
    std::vector<MissionRow> MissionDataList;
    OPTIONAL_FIELDS(QuestID, QuestType, DailyQuestType, MissionDataList)
};

struct QuestBook
{
    explicit QuestBook(CodeTables& tables);
    // None when the table has lost it.
    const MissionRow* FindRow(const Mission& mission) const;

    std::map<int, QuestRow> quests;
    // Those that a hero's evolution brings.
    std::set<int> evolutions;
};

// The quest's row and the mission's own. They throw when the table has lost them.
const QuestRow& QuestOf(const Book& book, const Mission& mission);
const MissionRow& RowOf(const Book& book, const Mission& mission);
// On Tuesdays, with the new events.
bool ComesWeekly(QuestType type);
// Such a mission is taken and finished at a shrine, by requests of its own.
bool IsOfShrine(const Book& book, const Mission& mission);

// Raises the lord's tally of a counted kind, and his guild's. The subject is the unit type, grade or item that the
// kind's first parameter names.
void Count(const Seat& seat, QuestEndType kind, int64_t count = 1, int64_t subject = 0);

// Whether progress can be told for a kind.
bool IsKnown(QuestEndType kind);

struct Progress
{
    int64_t reached = 0;
    int64_t needed = 0;
};

// A guild's mission is seen from the seat of any member.
Progress ProgressOf(const Seat& seat, const Mission& mission, const ConditionRow& condition);
// As it travels: a taken mission is Reward while its conditions hold.
QuestProgressType StateOf(const Seat& seat, const Mission& mission);

// Some quests wait for a main mission: a newcomer's journal has the story alone, and the others come when he can do
// them and knows whom they tell of.
bool IsDue(const Moment& moment, const QuestLog& log, int questID);
// Both offer what is due and drop what has lapsed. Shrine quests are offered while the lord is at his shrine.
QuestLog& RenewQuests(const Seat& seat);
QuestLog& RenewGuildQuests(const Moment& moment, const Guild& guild);
// The first of the table that the guild doesn't hold, or none.
const QuestRow* SpareGuildQuest(const Book& book, const QuestLog& log);
// All its missions at once: a guild chooses among them.
void OfferGuildQuest(const Moment& moment, QuestLog& log, const QuestRow& quest);
// The hell army sets out when it is taken.
bool CallsHellArmy(const MissionRow& mission);
// What is done counts for it from now on; but once it is taken when it has a time limit, or calls the hell army.
Mission& Offer(const Moment& moment, QuestLog& log, int questID, int missionID);
void TakeMission(const Moment& moment, QuestLog& log, Mission& mission);
// Its counted conditions, unless they count already.
void CountFromNow(const Moment& moment, const QuestLog& log, Mission& mission);
// Taken, and its time is over.
bool HasRunOut(const Moment& moment, const Mission& mission);

// As the client numbers them.
enum class Ending
{
    Rewarded,
    Invalid,
    TimeOver,
    DuplicateHero = 4,
    NotAtShrine,
    LackItem = 7
};

// Whoever serves already can't come a second time.
bool HasHiredTheReward(const Seat& seat, const MissionRow& mission);
// Takes the price of a lord's fulfilled mission and gives its rewards, or changes nothing.
Ending FinishMission(const Seat& seat, Mission& mission);
} // namespace LocalServer
