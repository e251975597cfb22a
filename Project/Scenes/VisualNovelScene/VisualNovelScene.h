#pragma once

#include "Project/Scenes/FadableScene.h"

class VisualNovelUI;

// Plays the current story, then returns to the map from which the player came. Before launching it, request the story's
// log and make the story current (VisualNovelDataMgr). If the story's scenes (VNSceneData) are missing, they are
// requested here.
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

    // The steps back to the map. What the story has changed is requested first.
    void VisualNovelEnd();
    void ReadHolding();
    void HandBack();
    void CheckKingdomType();
    void EnterHolding();
    Handler<> FadeTo(GLEnum::SceneType type);

    Ref<SceneObject> m_VisualNovelRootObj;
    Ref<VisualNovelUI> m_VisualNovelUI;
};
