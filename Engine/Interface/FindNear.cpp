#include "Engine/Interface/FindNear.h"

#include "Engine/Core/Log.h"

Ref<SceneObject> FindNear(const SceneObject& from, std::string_view path)
{
    if (path.empty())
        return nullptr;
    for (const SceneObject* object = &from; object; object = object->Parent().Get())
        if (const Ref<SceneObject> found = object->Find(path))
            return found;
    Log::Error(from.Path() + " names " + std::string(path) + ", which is nowhere near it");
    return nullptr;
}

Handler<> FindHandlerNear(const SceneObject& from, std::string_view name)
{
    for (const SceneObject* object = &from; object; object = object->Parent().Get())
        for (const Ref<Component>& component : object->GetAll<Component>())
            if (Handler<> handler = FindHandler(*component, name))
                return handler;
    return {};
}
