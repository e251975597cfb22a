#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Quests.h"

class Picture;
struct VNSceneData;

// What a story shows behind its text: a background or a map, the title card, persons and effects. Later pictures of a
// scene lie above earlier ones. Only the background or the map stays for the next scene.
class VNStageUI : public Component
{
public:
    void Clear();

    // Both return the seconds to wait before the text is shown.
    float ShowMap(const VNSceneData& scene, bool moves);
    float ShowTitle(const std::string& title, bool hasBackPlate);
    // Removes the title card and shows the scene's background. If the scene has none, the previous one is hidden.
    void HideTitle(const VNSceneData& scene);
    void ShowMarkers(const VNSceneData& scene);
    // Shows the scene's background, persons and effects.
    void ShowBody(const VNSceneData& scene);
    // Shows only the scene's background or map.
    void ShowScenery(const VNSceneData& scene);

    // Loads the pictures of the scenes that may follow, so that they appear without delay.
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
