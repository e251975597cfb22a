#pragma once

#include "Engine/Scene/SceneObject.h"

// Finds an object by a path such as "Page/List". Searches for the path below `from`, then below its parent, and so on
// upwards. An empty path gives null. If nothing is found, logs an error and returns null.
Ref<SceneObject> FindNear(const SceneObject& from, std::string_view path);
template <class T>
Ref<T> FindNear(const SceneObject& from, std::string_view path)
{
    const Ref<SceneObject> found = FindNear(from, path);
    return found ? found->Get<T>() : nullptr;
}

// Finds a handler that a component has published under this name (see PUBLISH). Searches the components of the object
// itself, then those of its parent, and so on upwards. If nothing is found, returns an empty handler.
Handler<> FindHandlerNear(const SceneObject& from, std::string_view name);
