#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"
#include "Project/Scenes/SceneBase.h"

#include <map>

// In a scene's source: makes the class the scene of the type of its name.
#define REGISTER_SCENE(Class)                                                                                          \
    [[maybe_unused]] static const bool REGISTERED_##Class =                                                            \
        SceneManager::Register(GLEnum::SceneType::Class, [] { return std::make_shared<Class>(); })

// Runs the current scene, and switches to the next: it waits out the delay, destroys the old scene, lets go of the
// assets that nothing holds any more, and only then loads the new one.
class SceneManager : public Component
{
public:
    using Factory = std::function<std::shared_ptr<SceneBase>()>;
    static constexpr float WAIT_INTERVAL = 0.1f;

    static bool Register(GLEnum::SceneType type, Factory make);
    // For this application only: a test puts its own scene in the place of the game's.
    void ReplaceScene(GLEnum::SceneType type, Factory make) { m_Replaced[type] = std::move(make); }

    // A second request replaces the first; the time already waited counts. Scenes use their LaunchNextScene.
    void LaunchScene(GLEnum::SceneType nextScene, float delayTime, bool isReload);
    // Has the current scene leave for a fresh one of this type. It also works in the middle of a switch.
    void Reload(GLEnum::SceneType type);

    GLEnum::SceneType PrevSceneType() const { return m_PrevSceneType; }
    GLEnum::SceneType CurrSceneType() const { return m_CurrSceneType; }
    GLEnum::SceneType NextSceneType() const { return m_NextSceneType; }
    // None before the first scene, and in the middle of a switch.
    Ref<SceneBase> CurrScene() const { return m_CurrScene; }

    // Told of every request: the type that was pending, and the one asked for.
    Event<GLEnum::SceneType, GLEnum::SceneType> SceceUpdateCallback;

private:
    void OnUpdate() override;
    void OnGUI() override;
    void OnPause(bool paused) override;
    void OnQuit() override;
    void OnDestroy() override;

    void Tell(void (SceneBase::*step)(), std::string_view name);
    void StepScene();
    void StepSwitch();
    void DropScene();
    void LoadNextScene();
    std::shared_ptr<SceneBase> CreateScene(GLEnum::SceneType type) const;
    Routine LateLoadInterval();

    std::map<GLEnum::SceneType, Factory> m_Replaced;
    std::shared_ptr<SceneBase> m_CurrScene;
    GLEnum::SceneType m_PrevSceneType = GLEnum::SceneType::None;
    GLEnum::SceneType m_CurrSceneType = GLEnum::SceneType::None;
    GLEnum::SceneType m_NextSceneType = GLEnum::SceneType::None;
    float m_DelayTime = 0;
    float m_DelayDeltaTime = 0;
    bool m_IsReload = false;
    bool m_IsLateLoadCalled = false;
    bool m_IsLateLoadCalledInGUIPass = false;
    bool m_IsUnloading = false;
};

SceneManager& SceneMgr();
