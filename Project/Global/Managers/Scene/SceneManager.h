#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"
#include "Project/Scenes/SceneBase.h"

#include <map>

// Used in the source of a scene: registers the class for the scene type that has the same name.
#define REGISTER_SCENE(Class)                                                                                          \
    [[maybe_unused]] static const bool REGISTERED_##Class =                                                            \
        SceneManager::Register(GLEnum::SceneType::Class, [] { return std::make_shared<Class>(); })

// Runs the current scene and switches to the next one. Before it loads the next scene, it destroys the old one, and
// frees the assets that nobody uses any more.
class SceneManager : public Component
{
public:
    using Factory = std::function<std::shared_ptr<SceneBase>()>;
    static constexpr float WAIT_INTERVAL = 0.1f;

    static bool Register(GLEnum::SceneType type, Factory make);
    // Replaces a scene in this application only, so that a test can use its own.
    void ReplaceScene(GLEnum::SceneType type, Factory make) { m_Replaced[type] = std::move(make); }

    // Switches to `nextScene` after `delayTime` seconds. If an earlier request is still waiting, this one replaces it,
    // and the time already waited counts. While a scene is running, call its LaunchNextScene instead.
    void LaunchScene(GLEnum::SceneType nextScene, float delayTime, bool isReload);
    // Leaves the current scene and opens a new one of this type, even if the current scene has the same type. Also
    // works during a switch.
    void Reload(GLEnum::SceneType type);

    GLEnum::SceneType PrevSceneType() const { return m_PrevSceneType; }
    GLEnum::SceneType CurrSceneType() const { return m_CurrSceneType; }
    GLEnum::SceneType NextSceneType() const { return m_NextSceneType; }
    // Null before the first scene, and between two scenes.
    Ref<SceneBase> CurrScene() const { return m_CurrScene; }

    // Raised when a change of scene is requested. The second argument is the requested type. The first is the type of
    // an earlier request that this one replaces, or `None`.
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
