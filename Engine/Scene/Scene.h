#pragma once

#include "Engine/Scene/SceneObject.h"

#include <array>

// The scene tree, and the lists of the components that each step of a frame calls. Only the engine uses this class.
class Scene
{
public:
    enum class FrameHook
    {
        Update,
        Animate,
        Layout,
        GUI
    };

    SceneObject& Root() const { return *m_Root; }

    void Enlist(const std::shared_ptr<Component>& component, unsigned frameHooks);
    void QueueStart(Component& component);
    void FreeAtEndOfFrame(std::shared_ptr<SceneObject> object);
    void FreeAtEndOfFrame(std::shared_ptr<Component> component);

    void RunStarts();
    void Run(FrameHook hook);
    void TellActive(std::string_view name, const std::function<void(Component&)>& hook);
    void FreeDestroyed();

private:
    using Components = std::vector<std::shared_ptr<Component>>;

    std::shared_ptr<SceneObject> m_Root = SceneObject::MakeRoot();
    std::array<Components, 4> m_Lists;
    Components m_Starting;
    std::vector<std::shared_ptr<SceneObject>> m_DestroyedObjects;
    Components m_DestroyedComponents;
};
