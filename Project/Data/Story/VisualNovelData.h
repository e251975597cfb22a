#pragma once
// The rows of the story table: stories, their categories, and who speaks in them.

#include "Engine/Core/DateTime.h"
#include "Engine/Device/SystemLanguage.h"
#include "Project/Data/Common/Record.h"

class Json;
struct VNSceneData;

struct VisualNovelData
{
    explicit VisualNovelData(const TableRow& row);

    std::string Description() const { return FormatText(m_DescriptionFmID); }
    bool Equals(const VisualNovelData& other) const { return m_ID == other.m_ID; }
    int GetHashCode() const { return m_ID; }

    // Adds the scenes that aren't loaded yet. If the reply is broken, this throws and adds none.
    void ExtractVNSceneData(const Json& reply);
    // Whether the scenes are loaded in the player's present language. After a change of language they must be loaded
    // again.
    bool IsExistSceneData() const;
    Ptr<VNSceneData> GetSceneData(int id) const;
    Ptr<VNSceneData> StartSceneData() const { return GetSceneData(m_StartSceneID); }
    // All sounds of the story, each only once, in the order of their first use.
    std::vector<std::string> GetSoundList() const;
    // Returns `scene` if it is an event scene, otherwise the next event scene. Null if there is none. Also fills in
    // missing background sounds: a scene without one gets the sound of the scene before it.
    Ptr<VNSceneData> GetNextEventScene(Ptr<VNSceneData> scene) const;

    int m_ID = 0;
    int m_StartSceneID = 0;
    int64_t m_DescriptionFmID = 0;
    int m_Category = 0; // bit N is set if the story belongs to the category with the ID N
    int m_Order = 0;
    Store<int, VNSceneData> m_SceneDataDict;
    SystemLanguage m_SceneLanguage = SystemLanguage::Unknown;
    mutable std::string m_NextEventSceneBGSound;
};

// An event scene that the player has passed, and the branch taken there.
struct VisualNovelLogData
{
    explicit VisualNovelLogData(const Json& entry);

    int m_SceneID;
    GLEnum::VNSceneMode m_SceneMode;
    int m_BranchNodeID;
    DateTime m_LoadingTime;
};

struct VisualNovelCategoryData
{
    explicit VisualNovelCategoryData(const TableRow& row);

    std::string CategoryTitle() const { return FormatText(m_CategoryTitleFmID); }
    std::string SubTitle() const { return FormatText(m_SubTitleFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }

    int m_CategoryID = 0;
    int64_t m_CategoryTitleFmID = 0;
    int64_t m_SubTitleFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    bool m_MainQuestFlag = false;
    int m_MissionID = 0; // the main mission that the player must finish to see this category
};

struct VisualNovelCharData
{
    explicit VisualNovelCharData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }

    int m_ID = 0;
    int64_t m_NameFmID = 0;
    std::string m_AtlasName;
    std::string m_HeadSprite;
    std::string m_BodySprite;
    std::string m_EffectSprite;
    float m_HeadPosX = 0;
    float m_HeadPosY = 0;
    float m_EffectPosX = 0;
    float m_EffectPosY = 0;
};

struct VisualNovelNPCData
{
    explicit VisualNovelNPCData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }

    int m_ID = 0;
    int64_t m_NameFmID = 0;
};
