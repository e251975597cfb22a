// A lord takes a mission.
#include "LocalServer/Acts/Story.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"

namespace LocalServer
{
namespace
{
// One that begins with a story is taken at that story's end.
void Order(Turn& turn)
{
    QuestLog& log = RenewQuests(turn);
    Mission* mission = Find(log.Missions, turn.request.GetLong("OrderedID"));
    const bool isTaken = mission && mission->Progress == QuestProgressType::New &&
                         turn.request.GetEnum<QuestProgressType>("ProgressType") == QuestProgressType::Ordered &&
                         !NextEventScene(turn.book, log, *mission);
    if (isTaken)
        TakeMission(turn, log, *mission);
    turn.reply["QuestResCode"] = isTaken ? 0 : 1;
    turn.reply["MarketURL"] = "";
    if (mission)
        WriteQuest(turn.reply, turn, *mission);
}

const Rules RULES = {{1610, Order}};
} // namespace
} // namespace LocalServer
