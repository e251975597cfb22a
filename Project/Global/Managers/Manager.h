#pragma once

#include "Engine/Scene/Application.h"
#include "Engine/Scene/SceneObject.h"

// The scene object that holds all managers. Null once the application has ended.
Ref<SceneObject> ManagerScripts();

// The application's only manager of this class, created and initialised on first use. Each manager's header declares a
// short function that calls this one, such as TimeMgr().
template <class T>
T& Manager()
{
    Ref<T>& manager = App().Single<Ref<T>>();
    if (!manager && ManagerScripts())
    {
        manager = ManagerScripts()->Add<T>();
        if constexpr (requires { manager->Init(); })
            manager->Init();
    }
    return *manager;
}
