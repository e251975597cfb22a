#include "Project/Global/Managers/Scene/SceneManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"
#include "Project/Global/Managers/Scene/CurrSceneType.h"

using GLEnum::SceneType;

namespace
{
std::map<SceneType, SceneManager::Factory>& Registered()
{
    static std::map<SceneType, SceneManager::Factory> factories;
    return factories;
}
} // namespace

SceneType CurrSceneType()
{
    return SceneMgr().CurrSceneType();
}

bool IsAtTheTitle()
{
    return CurrSceneType() == SceneType::LogoScene || CurrSceneType() == SceneType::LoginScene;
}

bool SceneManager::Register(SceneType type, Factory make)
{
    return Registered().emplace(type, std::move(make)).second;
}

void SceneManager::LaunchScene(SceneType nextScene, float delayTime, bool isReload)
{
    SceceUpdateCallback.Raise(m_NextSceneType, nextScene);
    m_NextSceneType = nextScene;
    m_DelayTime = delayTime;
    m_IsReload = isReload;
    Log::Info(Format("SceneManager::LaunchScene({0}->{1}, {2:0.000})", m_CurrSceneType, nextScene, delayTime));
}

void SceneManager::Reload(SceneType type)
{
    App().Time().SetScale(1);
    if (m_CurrScene)
        m_CurrScene->LaunchNextScene(type, true);
    else
        LaunchScene(type, 0, true);
}

void SceneManager::OnUpdate()
{
    StepScene();
    // If the old scene has already been destroyed, the next scene must be loaded, whatever its type.
    const bool isAsked = m_NextSceneType != m_CurrSceneType || m_IsReload || !m_CurrScene;
    if (m_NextSceneType != SceneType::None && isAsked)
        StepSwitch();
}

void SceneManager::OnGUI()
{
    if (m_IsLateLoadCalledInGUIPass)
        Tell(&SceneBase::UpdateGUI, "UpdateGUI");
    m_IsLateLoadCalledInGUIPass = m_IsLateLoadCalled;
}

void SceneManager::OnPause(bool paused)
{
    if (m_CurrScene)
        m_CurrScene->OnPause(paused);
}

void SceneManager::OnQuit()
{
    Tell(&SceneBase::OnQuit, "OnQuit");
}

void SceneManager::OnDestroy()
{
    DropScene();
    SceceUpdateCallback.Clear();
}

// If a scene throws an exception, only this step is lost, and the player can still leave the scene.
void SceneManager::Tell(void (SceneBase::*step)(), std::string_view name)
{
    if (const std::shared_ptr<SceneBase> scene = m_CurrScene)
        Caller::Run(scene.get(), name, [&] { (*scene.*step)(); });
}

void SceneManager::StepScene()
{
    if (!m_CurrScene)
        return;
    if (std::exchange(m_IsLateLoadCalled, true))
        return Tell(&SceneBase::UpdateScene, "UpdateScene");
    Tell(&SceneBase::LateLoadScene, "LateLoadScene");
    ::StartRoutine(m_CurrScene.get(), LateLoadInterval());
}

Routine SceneManager::LateLoadInterval()
{
    co_await Seconds(WAIT_INTERVAL);
    Tell(&SceneBase::LateLoadSceneInterval, "LateLoadSceneInterval");
}

void SceneManager::StepSwitch()
{
    if (m_IsUnloading)
    {
        if (!Atlas::IsUnloading())
            LoadNextScene();
    }
    else if (m_DelayDeltaTime < m_DelayTime)
        m_DelayDeltaTime += App().Time().Delta();
    else if (m_CurrScene)
    {
        Tell(&SceneBase::DestroyScene, "DestroyScene");
        DropScene();
    }
    else
    {
        ResourceMgr().UnloadUnusedAssets();
        m_IsUnloading = true;
    }
}

void SceneManager::DropScene()
{
    if (m_CurrScene)
        std::exchange(m_CurrScene, nullptr)->EndLife();
}

void SceneManager::LoadNextScene()
{
    m_PrevSceneType = std::exchange(m_CurrSceneType, std::exchange(m_NextSceneType, SceneType::None));
    m_DelayTime = m_DelayDeltaTime = 0;
    m_IsReload = m_IsLateLoadCalled = m_IsLateLoadCalledInGUIPass = m_IsUnloading = false;
    m_CurrScene = CreateScene(m_CurrSceneType);
    Tell(&SceneBase::LoadScene, "LoadScene");
}

std::shared_ptr<SceneBase> SceneManager::CreateScene(SceneType type) const
{
    if (m_Replaced.contains(type))
        return m_Replaced.at(type)();
    if (Registered().contains(type))
        return Registered().at(type)();
    throw std::logic_error(Format("no class is registered for {0}", type));
}

SceneManager& SceneMgr()
{
    return Manager<SceneManager>();
}
