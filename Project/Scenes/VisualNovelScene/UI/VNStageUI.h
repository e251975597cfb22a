#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Quests.h"

class Picture;
struct VNSceneData;

// What a story shows behind its words: a place or a map, the title card, persons and effects. Of what a scene puts on
// it, the later lies on top; only the place or map stays for the next scene.
class VNStageUI : public Component
{
public:
    void Clear();

    // Both give the seconds until the words may come.
    float ShowMap(const VNSceneData& scene, bool moves);
    float ShowTitle(const std::string& title, bool hasBackPlate);
    // It gives way to the scene's place.
    void HideTitle(const VNSceneData& scene);
    // On the map that is there.
    void ShowMarkers(const VNSceneData& scene);
    // The place, the persons and the effects.
    void ShowBody(const VNSceneData& scene);
    // Only the place or the map of a scene that is passed over.
    void ShowScenery(const VNSceneData& scene);

    // Has the pictures of the scenes that may follow unpacked, so that none of them comes late.
    void Prepare(const std::vector<Ptr<VNSceneData>>& scenes);

private:
    void OnCreate() override;
    void SetBGTexture(const VNSceneData& scene);
    Routine Jolt(Vec2 reach);
    void SetEffects(const VNSceneData& scene, GLEnum::VNSceneEffectType layer);
    void SetCharacters(const VNSceneData& scene);
    Vec2 MapPlace(Vec2 focus, float scale) const;

    Ref<Picture> m_BG;
    Ref<Picture> m_Map;
    Ref<SceneObject> m_Title;
    RoutineHandle m_Jolt;
    int m_CurrentDepth = 0;
};
