#include "Project/Data/Story/VisualNovelData.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Story/VNSceneData.h"

VisualNovelData::VisualNovelData(const TableRow& row)
{
    READ_FIELDS(row, m_StartSceneID, m_DescriptionFmID, m_Category, m_Order);
    m_ID = row.Int("VisualNovelID");
}

void VisualNovelData::ExtractVNSceneData(const Json& reply)
{
    Store<int, VNSceneData> scenes = IsExistSceneData() ? m_SceneDataDict : Store<int, VNSceneData>();
    for (const Json& entry : reply.GetList("SceneDataList"))
    {
        const Ptr<VNSceneData> scene = MakePtr<VNSceneData>(TableRow(entry));
        scenes.Add(scene->m_ID, scene, "VisualNovelData::AddSceneData");
    }
    m_SceneDataDict = std::move(scenes);
    m_SceneLanguage = Config().LanguageCode();
}

bool VisualNovelData::IsExistSceneData() const
{
    return !m_SceneDataDict.IsEmpty() && m_SceneLanguage == Config().LanguageCode();
}

Ptr<VNSceneData> VisualNovelData::GetSceneData(int id) const
{
    return m_SceneDataDict.Get(id, "VisualNovelData::GetSceneData");
}

std::vector<std::string> VisualNovelData::GetSoundList() const
{
    std::vector<std::string> sounds;
    const auto add = [&](const std::string& sound)
    {
        if (!sound.empty() && std::ranges::count(sounds, sound) == 0)
            sounds.push_back(sound);
    };
    for (const auto& [id, scene] : m_SceneDataDict)
    {
        add(scene->m_BGSound);
        for (const auto& [order, effect] : scene->m_EffectDataDict)
            add(effect->m_Sound);
    }
    return sounds;
}

Ptr<VNSceneData> VisualNovelData::GetNextEventScene(Ptr<VNSceneData> scene) const
{
    // Limit the number of steps, since the scenes may form a loop.
    for (size_t steps = 0; scene && steps <= m_SceneDataDict.Count(); ++steps)
    {
        if (scene->m_BGSound.empty())
            Edit(scene)->m_BGSound = m_NextEventSceneBGSound;
        else
            m_NextEventSceneBGSound = scene->m_BGSound;
        if (scene->IsEventScene())
            return scene;
        const Ptr<VNSceneBranchData> wayOn = scene->GetFirstBranchData();
        scene = wayOn ? GetSceneData(wayOn->m_NextSceneID) : nullptr;
    }
    return nullptr;
}

VisualNovelLogData::VisualNovelLogData(const Json& entry)
    : m_SceneID(entry.GetInt("SceneID")), m_SceneMode(entry.GetEnum<GLEnum::VNSceneMode>("SceneMode")),
      m_BranchNodeID(entry.GetInt("BranchNodeID")), m_LoadingTime(GetTime(entry, "LoadingTime"))
{
}

VisualNovelCategoryData::VisualNovelCategoryData(const TableRow& row)
{
    READ_FIELDS(row, m_CategoryID, m_CategoryTitleFmID, m_SubTitleFmID, m_DescriptionFmID, m_ProfileSpriteName,
                m_MissionID);
    m_MainQuestFlag = row.Int("MainQuestFlag") > 0;
}

VisualNovelCharData::VisualNovelCharData(const TableRow& row)
{
    READ_FIELDS(row, m_ID);
    m_NameFmID = row.Long("CN");
    m_AtlasName = row.Text("AN");
    m_HeadSprite = row.Text("HN");
    m_BodySprite = row.Text("BN");
    m_EffectSprite = row.Text("EN");
    m_HeadPosX = row.Float("HPX");
    m_HeadPosY = row.Float("HPY");
    m_EffectPosX = row.Float("EPX");
    m_EffectPosY = row.Float("EPY");
}

VisualNovelNPCData::VisualNovelNPCData(const TableRow& row)
{
    m_ID = row.Int("NPCID");
    m_NameFmID = row.Long("NPCNameFmID");
}
