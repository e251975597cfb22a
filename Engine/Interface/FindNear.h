#pragma once

#include "Engine/Scene/SceneObject.h"

// How one element of a template names another: by a slash path from itself or, failing that, from the nearest parent
// at which the path leads somewhere. The empty path names nothing; one that leads nowhere is an error.
Ref<SceneObject> FindNear(const SceneObject& from, std::string_view path);
template <class T>
Ref<T> FindNear(const SceneObject& from, std::string_view path)
{
    const Ref<SceneObject> found = FindNear(from, path);
    return found ? found->Get<T>() : nullptr;
}

// The same for a handler: the one that the nearest component at or above the object has published, or none.
Handler<> FindHandlerNear(const SceneObject& from, std::string_view name);
