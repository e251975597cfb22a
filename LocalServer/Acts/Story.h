#pragma once
// The stories that missions begin with, and how far a lord has played them.

#include "LocalServer/Acts/Quests.h"

namespace LocalServer
{
struct BranchRow
{
    int ID = 0;
    int NS = 0; // the next scene
    OPTIONAL_FIELDS(ID, NS)
};

struct SceneRewardRow
{
    Resource RT = Resource::None;
    int64_t RC = 0;
    int TG = -1;
    int RTG = -1;
    OPTIONAL_FIELDS(RT, RC, TG, RTG)
};

struct SceneRow
{
    const BranchRow* Branch(int id) const;

    int SceneID = 0;
    VNSceneMode SM = VNSceneMode::MoveNext;
    std::vector<BranchRow> BL;
    std::vector<SceneRewardRow> RL;
    OPTIONAL_FIELDS(SceneID, SM, BL, RL)
};

// The event scene that the lord must pass next in this mission's story. None once it is finished, or without a story.
const SceneRow* NextEventScene(const Book& book, const QuestLog& log, const Mission& mission);
// Logs the rest of it along its first branches, without names or rewards: for a lord who starts further on.
void PassStory(const Moment& moment, QuestLog& log, const Mission& mission);
} // namespace LocalServer
