// The lists of a lord's quests, and of the story scenes that the lord has played.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"

namespace LocalServer
{
namespace
{
// Whether the client should list the mission. An unfinished mission is hidden if its reward is a hero whom the lord
// already has.
bool IsInJournal(const Turn& turn, const Mission& mission)
{
    return !IsOfShrine(turn.book, mission) &&
           (mission.Progress == QuestProgressType::Finish || !HasHiredTheReward(turn, RowOf(turn.book, mission)));
}

void Quests(Turn& turn)
{
    turn.reply["GuildBankruptcyState"] = int(IsInBankruptcy(turn, turn.lord.ID));
    turn.reply["QuestList"] = Json::List();
    for (const auto& [id, mission] : RenewQuests(turn).Missions)
        if (IsInJournal(turn, mission))
            WriteQuest(turn.reply["QuestList"].Add(Json::Object()), turn, mission);
}

void OneQuest(Turn& turn)
{
    WriteQuest(turn.reply, turn, Get(RenewQuests(turn).Missions, turn.request.GetLong("OrderedID")));
}

// Counts the missions in each state, since the client shows these numbers on its quest button. The merchant's missions
// are left out, since the trade button has a mark for them.
void QuestCounts(Turn& turn)
{
    std::map<QuestProgressType, int> ordinary, events;
    for (const auto& [id, mission] : RenewQuests(turn).Missions)
    {
        const QuestRow& quest = QuestOf(turn.book, mission);
        if (IsInJournal(turn, mission) && !HasRunOut(turn, mission) && quest.DailyQuestType != DailyQuestType::Merchant)
            ++(quest.QuestType == QuestType::Event ? events : ordinary)[StateOf(turn, mission)];
    }
    for (const auto& [key, counts] : {std::pair("QuestCountList", &ordinary), {"EventQuestCountList", &events}})
    {
        turn.reply[key] = Json::List();
        for (const auto& [state, count] : *counts)
            turn.reply[key].Add(Json::Object({{"ProgressType", int(state)}, {"QuestCount", count}}));
    }
}

void PlayedScenes(Turn& turn)
{
    constexpr int SCENES_IN_A_STORY = 100;
    const int64_t storyID = turn.request.GetLong("VisualNovelID");
    turn.reply["SceneLogList"] = Json::List();
    for (const auto& [id, scene] : RenewQuests(turn).Scenes)
        if (id / SCENES_IN_A_STORY == storyID)
            turn.reply["SceneLogList"].Add(Json::Object({{"SceneID", id},
                                                         {"SceneMode", int(scene.Mode)},
                                                         {"BranchNodeID", scene.BranchID},
                                                         {"LoadingTime", TimeText(scene.Time)}}));
}

const Rules RULES = {
    {QUEST_LIST, Quests}, {QUEST_INFO, OneQuest}, {VN_LOGLIST, PlayedScenes}, {QUEST_COUNT, QuestCounts}};
} // namespace
} // namespace LocalServer
