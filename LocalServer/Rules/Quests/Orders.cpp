// A lord takes a mission, or gives it up.
#include "LocalServer/Acts/Story.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "Project/Network/Http/Protocol/Quests.h"

namespace LocalServer
{
namespace
{
// Takes the mission or gives it up, as `asked` says. Returns false if that isn't possible. A mission that begins with a
// story can be taken only after that story.
bool Advance(const Turn& turn, QuestLog& log, Mission& mission, QuestProgressType asked)
{
    using enum QuestProgressType;
    if (asked == Ordered && mission.Progress == New && !NextEventScene(turn.book, log, mission))
        TakeMission(turn, log, mission);
    else if (asked == Abandon && mission.Progress == Ordered &&
             QuestOf(turn.book, mission).QuestType != QuestType::Main)
        mission.Progress = Abandon;
    else
        return false;
    return true;
}

void Order(Turn& turn)
{
    using Result = QuestProgressOrderCBData;
    QuestLog& log = RenewQuests(turn);
    Mission* mission = Find(log.Missions, turn.request.GetLong("OrderedID"));
    const bool isDone = mission && !IsOfShrine(turn.book, *mission) &&
                        Advance(turn, log, *mission, turn.request.GetEnum<QuestProgressType>("ProgressType"));
    turn.reply["QuestResCode"] = isDone ? Result::QUEST_ORDER_SUCCESS : Result::QUEST_ORDER_FAIL_INVALID;
    turn.reply["MarketURL"] = "";
    if (mission)
        WriteQuest(turn.reply, turn, *mission);
}

const Rules RULES = {{QUEST_PROG_ORDER, Order}};
} // namespace
} // namespace LocalServer
