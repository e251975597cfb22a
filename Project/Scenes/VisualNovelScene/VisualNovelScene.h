#pragma once

#include "Project/Scenes/FadableScene.h"

class VisualNovelUI;

// Plays the current story of VisualNovelDataMgr, then returns to the map. Before launching this scene, request the
// player's earlier choices in this story (`VisualNovelLogList`) or clear them (`ClearCurrVisualNovelLogData`).
// Otherwise the choices from another story may be used.
class VisualNovelScene : public FadableScene
{
public:
    void LoadScene() override;
    void LateLoadScene() override;
    void DestroyScene() override;
    void OnPause(bool paused) override;
    bool HandleBackKey() override;

private:
    void PrepareLoadScene() override;
    void LaunchScene();

    // The steps from the end of the story back to the map. They reload what the story may have changed.
    void VisualNovelEnd();
    void ReadHolding();
    void HandBack();
    void CheckKingdomType();
    void EnterHolding();
    Handler<> FadeTo(GLEnum::SceneType type);

    Ref<SceneObject> m_VisualNovelRootObj;
    Ref<VisualNovelUI> m_VisualNovelUI;
};
