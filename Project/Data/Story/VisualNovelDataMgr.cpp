#include "Project/Data/Story/VisualNovelDataMgr.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/TableReading.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Story/VNSceneData.h"

VisualNovelDataMgr::VisualNovelDataMgr() = default;
VisualNovelDataMgr::~VisualNovelDataMgr() = default;

void VisualNovelDataMgr::Clear()
{
    m_Table = {};
    ClearCurrVisualNovelLogData();
}

void VisualNovelDataMgr::Load(const TableRow& table)
{
    Table next;
    next.categories = ReadStore<VisualNovelCategoryData>(table, "CategoryList", &VisualNovelCategoryData::m_CategoryID,
                                                         "VisualNovelDataMgr::AddCategoryData");
    next.stories = ReadStore<VisualNovelData>(table, "VisualNovelDataList", &VisualNovelData::m_ID,
                                              "VisualNovelDataMgr::AddVisualNovelData");
    next.characters = ReadStore<VisualNovelCharData>(table, "CharacterList", &VisualNovelCharData::m_ID,
                                                     "VisualNovelDataMgr::AddCharacterData");
    next.npcs =
        ReadStore<VisualNovelNPCData>(table, "NPCList", &VisualNovelNPCData::m_ID, "VisualNovelDataMgr::AddNPCData");
    for (const TableRow& row : table.List("MapTypeList"))
        next.mapColors.Add(row.Int("StatusType"), row.Text("ColorValue"), "VisualNovelDataMgr::AddMapTypeData");

    for (const int categoryID : next.categories.Keys())
        for (const auto& [storyID, story] : next.stories)
            if (HasBit(story->m_Category, categoryID))
                next.categoriesOfStory[storyID].push_back(categoryID);
    m_Table = std::move(next);
    ClearCurrVisualNovelLogData();
}

Ptr<VisualNovelCategoryData> VisualNovelDataMgr::GetCategoryData(int id) const
{
    return m_Table.categories.Get(id, "VisualNovelDataMgr::GetCategoryData");
}

Ptr<VisualNovelData> VisualNovelDataMgr::GetVisualNovelData(int id) const
{
    return m_Table.stories.Get(id, "VisualNovelDataMgr::GetVisualNovelData");
}

Ptr<VisualNovelCharData> VisualNovelDataMgr::GetCharacterData(int id) const
{
    return m_Table.characters.Get(id, "VisualNovelDataMgr::GetCharacterData");
}

Ptr<VisualNovelNPCData> VisualNovelDataMgr::GetNPCData(int id) const
{
    return m_Table.npcs.Get(id, "VisualNovelDataMgr::GetNPCData");
}

std::string VisualNovelDataMgr::GetMapTypeColor(int type) const
{
    return m_Table.mapColors.Get(type, "VisualNovelDataMgr::GetMapTypeColor");
}

std::vector<int> VisualNovelDataMgr::GetCategoryIDList(int visualNovelID) const
{
    return m_Table.categoriesOfStory.Get(visualNovelID);
}

bool VisualNovelDataMgr::IsCategoryNoData(int categoryID, int visualNovelID) const
{
    return std::ranges::count(GetCategoryIDList(visualNovelID), categoryID) > 0;
}

int VisualNovelDataMgr::GetCategoryCount(int categoryID) const
{
    const auto belongs = [&](const VisualNovelData& story) { return HasBit(story.m_Category, categoryID); };
    return int(Where(m_Table.stories, belongs).size());
}

std::vector<Ptr<VisualNovelCategoryData>> VisualNovelDataMgr::GetCategoryDataList(int mainMissionID) const
{
    return Where(m_Table.categories,
                 [&](const VisualNovelCategoryData& category) { return category.m_MissionID <= mainMissionID; });
}

Ptr<VisualNovelCategoryData> VisualNovelDataMgr::GetLastMainQuestCategoryData(int mainMissionID) const
{
    Ptr<VisualNovelCategoryData> last;
    for (const Ptr<VisualNovelCategoryData>& category : GetCategoryDataList(mainMissionID))
        if (category->m_MainQuestFlag && category->m_CategoryID >= 0)
            last = category;
    return last;
}

// ---- The current story

void VisualNovelDataMgr::SetCurrVisualNovel(int visualNovelID, Ptr<UserQuestData> quest,
                                            GLEnum::SceneType nextSceneType) const
{
    m_CurrVisualNovelID = visualNovelID;
    m_CurrUserQuestData = std::move(quest);
    m_NextSceneType = nextSceneType;
}

Ptr<VNSceneData> VisualNovelDataMgr::GetResumeScene() const
{
    const Ptr<VisualNovelData> story = CurrVisualNovelData();
    if (!story)
        return nullptr;
    const bool resumes = m_CurrUserQuestData && !HasCurrVisualNovelLogEnd();
    Ptr<VNSceneData> scene = story->StartSceneData();
    // Limit the number of choices, since the scenes may form a loop.
    for (size_t choices = 0; choices <= m_CurrVNLogDataDict.Count(); ++choices)
    {
        const Ptr<VNSceneData> event = story->GetNextEventScene(scene);
        if (!event)
            return nullptr;
        if (!resumes || !HasCurrVisualNovelLogData(event->m_ID))
            return scene;
        // The story has been shortened since the player passed this scene, and now ends with it.
        if (event->m_SceneMode == GLEnum::VNSceneMode::Finish)
            return scene;
        const Ptr<VNSceneBranchData> taken = GetTakenBranch(*event);
        scene = taken ? story->GetSceneData(taken->m_NextSceneID) : nullptr;
    }
    return nullptr;
}

// ---- The player's progress in a story

void VisualNovelDataMgr::ExtractVisualNovelLogList(const Json& reply)
{
    m_CurrVNLogDataDict = ReadStore<VisualNovelLogData>(reply, "SceneLogList", &VisualNovelLogData::m_SceneID,
                                                        "VisualNovelDataMgr::AddCurrVisualNovelLogData");
}

Ptr<VisualNovelLogData> VisualNovelDataMgr::GetCurrVisualNovelLogData(int sceneID) const
{
    return m_CurrVNLogDataDict.Get(sceneID, "VisualNovelDataMgr::GetCurrVisualNovelLogData");
}

Ptr<VNSceneBranchData> VisualNovelDataMgr::GetTakenBranch(const VNSceneData& scene) const
{
    const int id = HasCurrVisualNovelLogData(scene.m_ID) ? GetCurrVisualNovelLogData(scene.m_ID)->m_BranchNodeID : 0;
    const Ptr<VNSceneBranchData> taken = scene.GetBranchData(id);
    return taken || scene.BranchCount() == 0 ? taken : scene.GetBranchDataList().front();
}

bool VisualNovelDataMgr::HasCurrVisualNovelLogEnd() const
{
    for (const auto& [sceneID, logged] : m_CurrVNLogDataDict)
        if (logged->m_SceneMode == GLEnum::VNSceneMode::Finish)
            return true;
    return false;
}

// ---- Replays of the stories of finished quests

std::vector<Ptr<VisualNovelReplayData>>
VisualNovelDataMgr::VisualNovelReplayDataList(const std::vector<Ptr<VisualNovelCategoryData>>& categories,
                                              const QuestList& quests) const
{
    std::vector<Ptr<VisualNovelReplayData>> groups;
    for (const Ptr<VisualNovelCategoryData>& category : categories)
        if (auto stories = VisualNovelReplayDataList(*category, quests); !stories.empty())
            groups.push_back(
                MakePtr<VisualNovelReplayData>(VisualNovelReplayData{category, Sorted(std::move(stories))}));
    return groups;
}

std::vector<Ptr<VisualNovelReplayData::ReplayData>>
VisualNovelDataMgr::VisualNovelReplayDataList(const VisualNovelCategoryData& category, const QuestList& quests) const
{
    using ReplayData = VisualNovelReplayData::ReplayData;
    std::vector<Ptr<ReplayData>> stories;
    for (const Ptr<UserQuestData>& quest : quests)
    {
        const Ptr<QuestMissionData> mission = quest->MissionData();
        if (!mission || !IsCategoryNoData(category.m_CategoryID, mission->m_VisualNovelID))
            continue;
        const Ptr<VisualNovelData> story = GetVisualNovelData(mission->m_VisualNovelID);
        stories.push_back(MakePtr<ReplayData>(
            ReplayData{story->m_ID, mission->Title(), quest->m_QuestData->m_ProfileSprite, story->m_Order}));
    }
    return stories;
}

void VisualNovelDataMgr::SetReplayVisualNovel(int visualNovelID, std::vector<int> sequence,
                                              GLEnum::SceneType nextSceneType) const
{
    m_ReplayVNIDList = std::move(sequence);
    if (const auto place = std::ranges::find(m_ReplayVNIDList, visualNovelID); place != m_ReplayVNIDList.end())
        m_ReplayQuestDataNo = size_t(place - m_ReplayVNIDList.begin());
    m_CurrVisualNovelID = visualNovelID;
    m_NextSceneType = nextSceneType;
}

void VisualNovelDataMgr::SetNextReplayQuest() const
{
    if (IsNextReplayQuest())
        m_CurrVisualNovelID = m_ReplayVNIDList[++m_ReplayQuestDataNo];
}

void VisualNovelDataMgr::ClearReplayData() const
{
    m_ReplayVNIDList.clear();
    m_ReplayQuestDataNo = 0;
}
