#pragma once

#include "Engine/Scene/SceneObject.h"

// Finds the object that an element of a template names by a path such as "Page/List". Searches for the path below the
// element itself, then below its parent, and so on upwards. An empty path gives null. If nothing is found, logs an
// error and returns null.
Ref<SceneObject> FindNear(const SceneObject& from, std::string_view path);
template <class T>
Ref<T> FindNear(const SceneObject& from, std::string_view path)
{
    const Ref<SceneObject> found = FindNear(from, path);
    return found ? found->Get<T>() : nullptr;
}

// The handler of this name that the nearest component at or above the object has published, or an empty one.
Handler<> FindHandlerNear(const SceneObject& from, std::string_view name);
