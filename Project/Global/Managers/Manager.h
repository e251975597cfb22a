#pragma once

#include "Engine/Scene/Application.h"
#include "Engine/Scene/SceneObject.h"

// The object that carries all managers; none once the application ends.
Ref<SceneObject> ManagerScripts();

// The one manager of this class, made and initialised when it is first asked for: so a test of a model has the clock
// and the texts without the interface. Each manager's header offers a function that calls this: TimeMgr(), PopupMgr().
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
