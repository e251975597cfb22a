#pragma once

#include "LocalServer/State/Record.h"

namespace LocalServer
{
// One mission of a quest, as offered to a lord or a guild.
struct Mission
{
    int64_t ID = NONE;
    int QuestID = 0;
    int MissionID = 0;
    // `Reward`, the state of a fulfilled mission, is never stored here. `StateOf` computes it for each reply.
    QuestProgressType Progress{};
    // When the mission was offered. For a daily or weekly quest, when that day or week began.
    DateTime CreatedTime;
    DateTime StartTime;
    DateTime EndTime;
    // The values of the counters in `QuestLog::Tallies` before any progress in this mission. The keys are condition
    // IDs.
    std::map<int, int64_t> Baselines;
    // The shrine that offers the mission, or NONE. Each of a lord's shrines has its own progress in the shrine quests.
    int64_t ShrineID = NONE;
    RECORD(Mission, ID, QuestID, MissionID, Progress, CreatedTime, StartTime, EndTime, Baselines, ShrineID)
};

// A scene of the story that a lord has played, and the branch that the lord chose there.
struct PlayedScene
{
    VNSceneMode Mode = VNSceneMode::MoveNext;
    int BranchID = -1;
    DateTime Time;
    RECORD(PlayedScene, Mode, BranchID, Time)
};

struct QuestLog
{
    std::map<int64_t, Mission> Missions;
    // How often the lord or guild has done each thing that missions can ask for, such as hiring a hero. Never reset.
    // `KeyOf` in Acts/Quests.Progress.cpp makes the keys.
    std::map<int64_t, int64_t> Tallies;
    std::map<int, PlayedScene> Scenes;
    RECORD(QuestLog, Missions, Tallies, Scenes)
};
} // namespace LocalServer
