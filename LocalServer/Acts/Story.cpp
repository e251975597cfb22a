#include "LocalServer/Acts/Story.h"

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/CodeTables.h"

namespace LocalServer
{
namespace
{
struct StoryBook
{
    explicit StoryBook(CodeTables& tables)
    {
        for (const Json& story : tables.Reply(VISUALNOVEL_CODE_DATA).GetList("VisualNovelDataList"))
        {
            const int id = story.GetInt("VisualNovelID");
            starts.emplace(id, story.GetInt("StartSceneID"));
            const Json file = tables.Scenes(id, "English");
            for (const Json& scene : file.GetList("SceneDataList"))
                scenes.emplace(scene.GetInt("SceneID"), FromJson<SceneRow>(scene));
        }
    }

    std::map<int, int> starts;
    std::map<int, SceneRow> scenes;
};
} // namespace

const BranchRow* SceneRow::Branch(int id) const
{
    const auto found = std::ranges::find(BL, id, &BranchRow::ID);
    return found == BL.end() ? nullptr : &*found;
}

const SceneRow* NextEventScene(const Book& book, const QuestLog& log, const Mission& mission)
{
    const StoryBook& stories = book.Chapter<StoryBook>();
    const MissionRow* row = book.Chapter<QuestBook>().FindRow(mission);
    const int* start = row ? Find(stories.starts, row->VisualNovelID) : nullptr;
    const SceneRow* scene = start ? Find(stories.scenes, *start) : nullptr;
    // Stop after as many steps as there are scenes, since the scenes may form a loop.
    for (size_t steps = 0; scene && steps < stories.scenes.size(); ++steps)
    {
        const PlayedScene* played = Find(log.Scenes, scene->SceneID);
        if (!played && (scene->SM != VNSceneMode::MoveNext || scene->BL.size() > 1))
            return scene;
        const BranchRow* taken = scene->Branch(played ? played->BranchID : 0);
        // The story may have lost this branch since the lord took it.
        if (!taken && played && !scene->BL.empty())
            taken = &scene->BL.front();
        scene = taken && scene->SM != VNSceneMode::Finish ? Find(stories.scenes, taken->NS) : nullptr;
    }
    return nullptr;
}

void PassStory(const Moment& moment, QuestLog& log, const Mission& mission)
{
    while (const SceneRow* scene = NextEventScene(moment.book, log, mission))
        log.Scenes[scene->SceneID] = {scene->SM, 0, moment.now};
}
} // namespace LocalServer
