#pragma once

#include "Project/Scenes/FadableScene.h"

class VisualNovelUI;

// Plays the current story, and then hands the player back to where he came from. Whoever launches it has fetched the
// story's log and made it current (VisualNovelDataMgr); the scenes are fetched here if they are missing.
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

    // The way back. What the story has changed is read first.
    void VisualNovelEnd();
    void ReadHolding();
    void HandBack();
    void CheckKingdomType();
    void EnterHolding();
    Handler<> FadeTo(GLEnum::SceneType type);

    Ref<SceneObject> m_VisualNovelRootObj;
    Ref<VisualNovelUI> m_VisualNovelUI;
};
