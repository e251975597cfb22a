#pragma once
// Holds the story table, and the story that is about to be played with its log. The scenes of a story are not in the
// table: they are fetched when the story is played.

#include "Project/Data/Story/VisualNovelReplayData.h"

struct UserQuestData;

class VisualNovelDataMgr
{
public:
    VisualNovelDataMgr();
    ~VisualNovelDataMgr();

    // Replaces the table, or throws and leaves it as it was. Both empty the log.
    void Load(const TableRow& table);
    void Clear();

    // A miss gives none, with a warning.
    Ptr<VisualNovelCategoryData> GetCategoryData(int id) const;
    Ptr<VisualNovelData> GetVisualNovelData(int id) const;
    Ptr<VisualNovelCharData> GetCharacterData(int id) const;
    Ptr<VisualNovelNPCData> GetNPCData(int id) const;
    std::string GetMapTypeColor(int type) const;

    // The categories that a story belongs to, in the order of the table.
    std::vector<int> GetCategoryIDList(int visualNovelID) const;
    bool IsCategoryNoData(int categoryID, int visualNovelID) const;
    // How many stories it has.
    int GetCategoryCount(int categoryID) const;
    std::vector<Ptr<VisualNovelData>> GetVisualNovelDataList() const { return m_Table.stories.Values(); }
    // The categories that are open once this main mission is finished, and the last chapter of the main story among
    // them.
    std::vector<Ptr<VisualNovelCategoryData>> GetCategoryDataList(int mainMissionID) const;
    Ptr<VisualNovelCategoryData> GetLastMainQuestCategoryData(int mainMissionID) const;

    // ---- The current story

    // Without a quest it is only watched: nothing is logged, and it begins at its start.
    void SetCurrVisualNovel(int visualNovelID, Ptr<UserQuestData> quest, GLEnum::SceneType nextSceneType) const;
    int CurrVisualNovelID() const { return m_CurrVisualNovelID; }
    Ptr<VisualNovelData> CurrVisualNovelData() const { return GetVisualNovelData(m_CurrVisualNovelID); }
    const Ptr<UserQuestData>& CurrUserQuestData() const { return m_CurrUserQuestData; }
    // Where the player goes when it ends.
    GLEnum::SceneType NextSceneType() const { return m_NextSceneType; }
    // Where it begins: an unfinished one after the last scene in its log. None when its scenes don't lead there.
    Ptr<VNSceneData> GetResumeScene() const;

    // ---- The log of the story that was asked for last

    void ExtractVisualNovelLogList(const Json& reply);
    void ClearCurrVisualNovelLogData() const { m_CurrVNLogDataDict.Clear(); }
    bool HasCurrVisualNovelLogData(int sceneID) const { return m_CurrVNLogDataDict.Contains(sceneID); }
    Ptr<VisualNovelLogData> GetCurrVisualNovelLogData(int sceneID) const;
    // The story is finished.
    bool HasCurrVisualNovelLogEnd() const;

    // ---- Replays of the stories of finished quests

    using QuestList = std::vector<Ptr<UserQuestData>>;
    // Categories without such a story are left out.
    std::vector<Ptr<VisualNovelReplayData>>
    VisualNovelReplayDataList(const std::vector<Ptr<VisualNovelCategoryData>>& categories,
                              const QuestList& quests) const;
    // In the order of the quests.
    std::vector<Ptr<VisualNovelReplayData::ReplayData>>
    VisualNovelReplayDataList(const VisualNovelCategoryData& category, const QuestList& quests) const;

    // Makes it the current story, as one of this sequence.
    void SetReplayVisualNovel(int visualNovelID, std::vector<int> sequence, GLEnum::SceneType nextSceneType) const;
    bool IsNextReplayQuest() const { return m_ReplayQuestDataNo + 1 < m_ReplayVNIDList.size(); }
    // 0 when no story follows.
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
    // Which story plays is the screens' choice.
    mutable Store<int, VisualNovelLogData> m_CurrVNLogDataDict;
    mutable int m_CurrVisualNovelID = 0;
    mutable Ptr<UserQuestData> m_CurrUserQuestData;
    mutable GLEnum::SceneType m_NextSceneType{};
    mutable std::vector<int> m_ReplayVNIDList;
    mutable size_t m_ReplayQuestDataNo = 0;
};
