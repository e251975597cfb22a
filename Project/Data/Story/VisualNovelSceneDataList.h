#pragma once
// The scenes of one story, as the server sends them. The fields have the short names of the JSON keys.

#include "Engine/Data/JsonRecord.h"
#include "Project/Data/GLEnum/Quests.h"

namespace JStruct
{
struct VisualNovelSceneDataList
{
    struct SceneBranch
    {
        int ID = 0;
        int NS = 0;     // next scene
        int64_t NC = 0; // format ID of the branch's text
        JSON_FIELDS(ID, NS, NC)
    };

    struct SceneEffect
    {
        int EO = 0;     // drawing order
        std::string EN; // picture
        float PX = 0;
        float PY = 0;
        GLEnum::VNSceneEffectType ET{};
        GLEnum::VNSpriteFadeType FT{};
        std::string SN; // sound
        JSON_FIELDS(EO, EN, PX, PY, ET, FT, SN)
    };

    struct SceneReward
    {
        GLEnum::QuestRewardType RT{};
        int64_t RC = 0; // count
        int TG = 0;     // the ID of what the player gets, such as a hero or an item
        int RTG = 0;    // the ID of the hero who is replaced by the hero TG
        JSON_FIELDS(RT, RC, TG, RTG)
    };

    struct SceneData
    {
        int SceneID = 0;
        GLEnum::VNSceneMode SM{};
        std::string BI;         // background picture
        std::string BS;         // background sound
        std::string C1, C2, C3; // up to three lines of text
        std::vector<SceneBranch> BL;
        std::vector<SceneEffect> EL;
        std::vector<SceneReward> RL;
        JSON_FIELDS(SceneID, SM, BI, BS, C1, C2, C3, BL, EL, RL)
    };

    std::vector<SceneData> SceneDataList;
    JSON_FIELDS(SceneDataList)
};
} // namespace JStruct
