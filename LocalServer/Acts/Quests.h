// Functions that offer quests to lords and guilds, measure their progress, and give the rewards.
#pragma once

#include "LocalServer/Turn.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Network/Http/Protocol/Quests.h"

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
    // The mission's row, or null if the table no longer has it.
    const MissionRow* FindRow(const Mission& mission) const;

    std::map<int, QuestRow> quests;
    // The IDs of the quests by which heroes evolve. Such a quest begins only when the player starts it for a hero.
    std::set<int> evolutions;
};

// The row of the mission's quest, and the row of the mission itself. Both throw if the table no longer has it.
const QuestRow& QuestOf(const Book& book, const Mission& mission);
const MissionRow& RowOf(const Book& book, const Mission& mission);
// Whether quests of this type are renewed each week. That is on Tuesdays, when the events change too.
bool ComesWeekly(QuestType type);
// Whether the mission belongs to a shrine. The client has separate requests for accepting and finishing such missions.
bool IsOfShrine(const Book& book, const Mission& mission);

// Adds `count` to the lord's and the guild's counters for mission conditions of this kind. Some kinds have a counter
// for each `subject`, which is a unit type or a hero's grade.
void Count(const Seat& seat, QuestEndType kind, int64_t count = 1, int64_t subject = 0);

// Whether progress can be computed for conditions of this kind.
bool IsKnown(QuestEndType kind);

struct Progress
{
    int64_t reached = 0;
    int64_t needed = 0;
};

// The progress of one condition of a mission. For a guild's mission, `seat` can be that of any member.
Progress ProgressOf(const Seat& seat, const Mission& mission, const ConditionRow& condition);
// Returns `Reward` if the mission is accepted and all its conditions are fulfilled. Otherwise, returns the mission's
// stored state, `mission.Progress`.
QuestProgressType StateOf(const Seat& seat, const Mission& mission);

// Whether the lord has come far enough in the main story to be offered this quest.
bool IsDue(const Moment& moment, const QuestLog& log, int questID);
// `RenewQuests` (for a lord) and `RenewGuildQuests` offer new missions that are due, and remove those of a past day or
// week. Shrine quests are offered only if `seat.holding` is a shrine. If the server plays the guild's master, the
// guild's missions are accepted at once, since ordinary members can't accept them.
QuestLog& RenewQuests(const Seat& seat);
QuestLog& RenewGuildQuests(const Moment& moment, const Guild& guild);
// The first guild quest of the table that isn't in the guild's log, or null.
const QuestRow* SpareGuildQuest(const Book& book, const QuestLog& log);
// Offers all missions of the quest at once, since a guild chooses one of them.
void OfferGuildQuest(const Moment& moment, QuestLog& log, const QuestRow& quest);
// Whether a hell army sets out when this mission is accepted.
bool CallsHellArmy(const MissionRow& mission);
// Offers a mission and starts its counters, so that the lord's actions count even before the mission is accepted. If
// the mission has a time limit or calls a hell army, its counters only start when it is accepted.
Mission& Offer(const Moment& moment, QuestLog& log, int questID, int missionID);
void TakeMission(const Moment& moment, QuestLog& log, Mission& mission);
// Starts the counters of the mission's conditions, unless they have been started.
void CountFromNow(const Moment& moment, const QuestLog& log, Mission& mission);
// Whether the mission was accepted and its time limit is over.
bool HasRunOut(const Moment& moment, const Mission& mission);

// Whether the reward is a hero whom the lord has already. The same hero can't be hired twice.
bool HasHiredTheReward(const Seat& seat, const MissionRow& mission);
// Takes what the player has to hand over for a fulfilled mission, and gives the mission's rewards. After a refusal,
// nothing has changed.
QuestProgressEndCBData::Code FinishMission(const Seat& seat, Mission& mission);
} // namespace LocalServer
