/*
 * Calls the components' hooks for each step of a frame, and frees what was destroyed. A component
 * enters the lists through Enlist and waits for OnStart in a queue that RunStarts empties.
 * Destroyed objects and components are handed over as shared pointers, so they still exist until
 * FreeDestroyed lets go of them.
 */
#include "Engine/Scene/Scene.h"

void Scene::Enlist(const std::shared_ptr<Component>& component, unsigned frameHooks)
{
    // Bit n of the mask chooses list n, in the order of FrameHook: 5, binary 101, chooses Update
    // and Layout.
    for (size_t hook = 0; hook < m_Lists.size(); ++hook)
        if (frameHooks >> hook & 1)
            m_Lists[hook].push_back(component);
}

void Scene::QueueStart(Component& component)
{
    m_Starting.push_back(std::static_pointer_cast<Component>(component.shared_from_this()));
}

void Scene::FreeAtEndOfFrame(std::shared_ptr<SceneObject> object)
{
    m_DestroyedObjects.push_back(std::move(object));
}

void Scene::FreeAtEndOfFrame(std::shared_ptr<Component> component)
{
    m_DestroyedComponents.push_back(std::move(component));
}

void Scene::RunStarts()
{
    // Each pass takes the whole queue, so an OnStart may queue more components, which start in the
    // next pass. An inactive one leaves the queue unstarted.
    while (!m_Starting.empty())
        for (const std::shared_ptr<Component>& component : std::exchange(m_Starting, {}))
            if (component->IsActive() && !std::exchange(component->m_Started, true))
                component->RunHook(&Component::OnStart, "OnStart");
}

void Scene::Run(FrameHook hook)
{
    static constexpr std::pair<void (Component::*)(), std::string_view> HOOKS[] = {{&Component::OnUpdate, "OnUpdate"},
                                                                                   {&Component::OnAnimate, "OnAnimate"},
                                                                                   {&Component::OnLayout, "OnLayout"},
                                                                                   {&Component::OnGUI, "OnGUI"}};
    const auto [function, name] = HOOKS[static_cast<size_t>(hook)];
    // Loops by index, since a hook may add to the list.
    const Components& list = m_Lists[static_cast<size_t>(hook)];
    // An active component that a hook adds still gets its turn in this pass. Only OnUpdate waits
    // until the component has started.
    for (size_t i = 0; i < list.size(); ++i)
        if (Component& component = *list[i]; component.IsActive() && (component.m_Started || hook != FrameHook::Update))
            component.RunHook(function, name);
}

void Scene::TellActive(std::string_view name, const std::function<void(Component&)>& hook)
{
    // The list is complete before the first hook runs, so each component is checked again at its
    // turn.
    for (const Ref<Component>& component : m_Root->AllBelow<Component>())
        if (component && component->IsActive())
            Caller::Run(component.Get(), name, [&] { hook(*component); });
}

void Scene::FreeDestroyed()
{
    // Freeing runs destructors, which may destroy more objects and components.
    while (!m_DestroyedObjects.empty() || !m_DestroyedComponents.empty())
    {
        const auto objects = std::exchange(m_DestroyedObjects, {});
        const auto components = std::exchange(m_DestroyedComponents, {});
        for (const std::shared_ptr<Component>& component : components)
            SceneObject::Free(*component);
        for (const std::shared_ptr<SceneObject>& object : objects)
            object->Free();

        // Holds the erased components until the lists are settled, so that no destructor runs
        // while erase_if is moving elements.
        Components freed;
        for (Components& list : m_Lists)
            std::erase_if(list, [&](auto& listed) { return !listed->IsAlive() && freed.emplace_back(listed); });
    }
    Inert::FreeAll();
}
