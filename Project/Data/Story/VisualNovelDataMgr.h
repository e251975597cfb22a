#pragma once
// Holds the table of all stories, and knows which story is played next. The table doesn't contain the scenes of a
// story. They are fetched when the story is played.

#include "Project/Data/Story/VisualNovelReplayData.h"

struct UserQuestData;
struct VNSceneBranchData;

class VisualNovelDataMgr
{
public:
    VisualNovelDataMgr();
    ~VisualNovelDataMgr();

    // Replaces the story table and clears the log. If the new table is broken, this throws and changes nothing.
    void Load(const TableRow& table);
    void Clear();

    // Looking up an ID that doesn't exist logs a warning and returns null or "".
    Ptr<VisualNovelCategoryData> GetCategoryData(int id) const;
    Ptr<VisualNovelData> GetVisualNovelData(int id) const;
    Ptr<VisualNovelCharData> GetCharacterData(int id) const;
    Ptr<VisualNovelNPCData> GetNPCData(int id) const;
    std::string GetMapTypeColor(int type) const;

    // The categories that a story belongs to, in the order of the table.
    std::vector<int> GetCategoryIDList(int visualNovelID) const;
    bool IsCategoryNoData(int categoryID, int visualNovelID) const;
    // How many stories the category has.
    int GetCategoryCount(int categoryID) const;
    std::vector<Ptr<VisualNovelData>> GetVisualNovelDataList() const { return m_Table.stories.Values(); }
    // `GetCategoryDataList`: the categories that are open once this main mission is finished.
    // `GetLastMainQuestCategoryData`: the last of them that belongs to the main story, or null.
    std::vector<Ptr<VisualNovelCategoryData>> GetCategoryDataList(int mainMissionID) const;
    Ptr<VisualNovelCategoryData> GetLastMainQuestCategoryData(int mainMissionID) const;

    // ---- The current story

    // Without a quest, the player only watches the story: nothing is logged, and the story starts at its first scene.
    void SetCurrVisualNovel(int visualNovelID, Ptr<UserQuestData> quest, GLEnum::SceneType nextSceneType) const;
    int CurrVisualNovelID() const { return m_CurrVisualNovelID; }
    Ptr<VisualNovelData> CurrVisualNovelData() const { return GetVisualNovelData(m_CurrVisualNovelID); }
    const Ptr<UserQuestData>& CurrUserQuestData() const { return m_CurrUserQuestData; }
    // The part of the game that opens when the story ends, such as the town or the kingdom's map.
    GLEnum::SceneType NextSceneType() const { return m_NextSceneType; }
    // The scene where the player starts the story, or continues it after a break. Null if there is no such scene.
    Ptr<VNSceneData> GetResumeScene() const;

    // ---- The player's progress in a story
    // It comes from the log that was loaded last.

    void ExtractVisualNovelLogList(const Json& reply);
    void ClearCurrVisualNovelLogData() const { m_CurrVNLogDataDict.Clear(); }
    bool HasCurrVisualNovelLogData(int sceneID) const { return m_CurrVNLogDataDict.Contains(sceneID); }
    Ptr<VisualNovelLogData> GetCurrVisualNovelLogData(int sceneID) const;
    // The branch that the player has taken at this scene. If the story has lost it since, the first of the others. Null
    // if the scene has no branches.
    Ptr<VNSceneBranchData> GetTakenBranch(const VNSceneData& scene) const;
    // Whether the story is finished.
    bool HasCurrVisualNovelLogEnd() const;

    // ---- Replays of the stories of finished quests

    using QuestList = std::vector<Ptr<UserQuestData>>;
    // Categories without a story to replay are left out.
    std::vector<Ptr<VisualNovelReplayData>>
    VisualNovelReplayDataList(const std::vector<Ptr<VisualNovelCategoryData>>& categories,
                              const QuestList& quests) const;
    // The stories of one category, in the order of `quests`.
    std::vector<Ptr<VisualNovelReplayData::ReplayData>>
    VisualNovelReplayDataList(const VisualNovelCategoryData& category, const QuestList& quests) const;

    // Makes this the current story. `sequence` has the IDs of the stories that are replayed one after the other.
    void SetReplayVisualNovel(int visualNovelID, std::vector<int> sequence, GLEnum::SceneType nextSceneType) const;
    bool IsNextReplayQuest() const { return m_ReplayQuestDataNo + 1 < m_ReplayVNIDList.size(); }
    // The ID of the story that follows, or 0.
    int GetNextReplayQuest() const { return IsNextReplayQuest() ? m_ReplayVNIDList[m_ReplayQuestDataNo + 1] : 0; }
    void SetNextReplayQuest() const;
    void ClearReplayData() const;

private:
    struct Table
    {
        Store<int, VisualNovelCategoryData> categories;
        Store<int, VisualNovelData> stories;
        Store<int, VisualNovelCharData> characters;
        Store<int, VisualNovelNPCData> npcs;
        OrderedMap<int, std::string> mapColors;
        OrderedMap<int, std::vector<int>> categoriesOfStory;
    };

    Table m_Table;
    // Mutable, so that screens can choose the story although they have only const access to this object.
    mutable Store<int, VisualNovelLogData> m_CurrVNLogDataDict;
    mutable int m_CurrVisualNovelID = 0;
    mutable Ptr<UserQuestData> m_CurrUserQuestData;
    mutable GLEnum::SceneType m_NextSceneType{};
    mutable std::vector<int> m_ReplayVNIDList;
    mutable size_t m_ReplayQuestDataNo = 0;
};
