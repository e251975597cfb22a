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

// The next scene of the mission's story that has a choice, an input or a reward, or that ends the story. Null if the
// story is finished, or if the mission has none.
const SceneRow* NextEventScene(const Book& book, const QuestLog& log, const Mission& mission);
// Marks the rest of the mission's story as played, without giving its rewards. This is for lords whose starting point
// lies later in the story.
void PassStory(const Moment& moment, QuestLog& log, const Mission& mission);
} // namespace LocalServer
