#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/FrameTime.h"
#include "Engine/Scene/Routine.h"

class Attributes;
class SceneObject;

// A behaviour or a look of a scene object. It needs a default constructor, which does nothing but set fields and
// PUBLISH handlers: the work begins in the hooks. ARCHITECTURE.md tells when each is called.
class Component : public Object
{
public:
    // What became different about the object, by itself or through a parent.
    enum class Change
    {
        Transform,
        Alpha,
        // Another parent or layer, or a call of SceneObject::Notify: whatever is looked up above may differ now.
        Ancestry
    };

    // The object that carries this component; an inert one once it is freed.
    SceneObject& Node() const;

    // A disabled component acts as if its object were hidden.
    bool IsEnabled() const { return m_Enabled; }
    void SetEnabled(bool enabled);
    // Between OnEnable and OnDisable.
    bool IsActive() const { return m_Active; }

    RoutineHandle StartRoutine(Routine routine) { return ::StartRoutine(this, std::move(routine)); }

    // Takes what a template or a style says, and keeps what it is silent about.
    virtual void Read(const Attributes&) {}

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void OnStart() {}
    virtual void OnDestroy() {}
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}
    // Also while hidden. It is for marking what must be done again, not for changing the tree.
    virtual void OnChanged(Change) {}

    // Each frame while active, in this order. A class that does not override one costs nothing for it.
    virtual void OnUpdate() {}
    virtual void OnAnimate() {}
    virtual void OnLayout() {}
    virtual void OnGUI() {}

protected:
    // This frame's seconds, but 0 in the frame that added the component: so tweens and timers keep their delays exact.
    float StepSeconds(Clock clock) const;

private:
    friend class Scene;
    friend class SceneObject;

    // Calls the hooks that bring m_Active in line with the object.
    void Refresh();
    void RunHook(void (Component::*hook)(), std::string_view name);
    void RunDestroyHooks();

    SceneObject* m_Node = nullptr;
    int64_t m_AddedInFrame = 0;
    bool m_Enabled = true;
    bool m_Active = false;
    bool m_Created = false;
    bool m_Started = false;
};

// The per-frame hooks that a class overrides, a bit each in the order of the frame.
template <class T>
constexpr unsigned FrameHooksOf()
{
    // An override has another type, or can't be reached at all.
    using Inherited = void (Component::*)();
    const bool update = !requires { requires std::same_as<decltype(&T::OnUpdate), Inherited>; };
    const bool animate = !requires { requires std::same_as<decltype(&T::OnAnimate), Inherited>; };
    const bool layout = !requires { requires std::same_as<decltype(&T::OnLayout), Inherited>; };
    const bool gui = !requires { requires std::same_as<decltype(&T::OnGUI), Inherited>; };
    return update * 1u + animate * 2u + layout * 4u + gui * 8u;
}
