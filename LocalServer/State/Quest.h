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
    // Never Reward: whether a taken mission is fulfilled is decided anew at each reply.
    QuestProgressType Progress{};
    // Of a quest that repeats: when its day or week began.
    DateTime CreatedTime;
    DateTime StartTime;
    DateTime EndTime;
    // By condition: its tally when the mission began to count.
    std::map<int, int64_t> Baselines;
    // The shrine that has offered it, if one has. Whoever takes a shrine begins anew.
    int64_t ShrineID = NONE;
    RECORD(Mission, ID, QuestID, MissionID, Progress, CreatedTime, StartTime, EndTime, Baselines, ShrineID)
};

// A scene of the story that a lord has played, and the way that he chose there.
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
    // Over a whole life, by kind and subject (Acts/Quests.Progress.cpp).
    std::map<int64_t, int64_t> Tallies;
    std::map<int, PlayedScene> Scenes;
    RECORD(QuestLog, Missions, Tallies, Scenes)
};
} // namespace LocalServer
