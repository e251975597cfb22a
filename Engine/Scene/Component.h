#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/FrameTime.h"
#include "Engine/Scene/Routine.h"

class Attributes;
class SceneObject;

// A behaviour or a look of a scene object. Its constructor may only set fields and use PUBLISH (see Handler.h). All
// other work is done in OnCreate, OnEnable and the other virtual functions. ARCHITECTURE.md tells when each of them is
// called.
class Component : public Object
{
public:
    // What has changed about the object, either directly or because a parent has changed.
    enum class Change
    {
        Transform,
        Alpha,
        // The object's parent or layer has changed, or a panel above it was added or removed. What a component has
        // found by searching the parents may be out of date.
        Ancestry
    };

    // The object that this component belongs to. If the component has been freed, returns a dummy object with default
    // values, so that a late call does no harm.
    SceneObject& Node() const;

    // A disabled component acts as if its object were hidden.
    bool IsEnabled() const { return m_Enabled; }
    void SetEnabled(bool enabled);
    // True between OnEnable and OnDisable.
    bool IsActive() const { return m_Active; }

    RoutineHandle StartRoutine(Routine routine) { return ::StartRoutine(this, std::move(routine)); }

    // Reads the attributes of a template or a style. Settings that they don't contain stay as they are.
    virtual void Read(const Attributes&) {}

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void OnStart() {}
    virtual void OnDestroy() {}
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}
    // Also called while the object is hidden. It may only mark what must be updated, but not change the tree.
    virtual void OnChanged(Change) {}

    // Called in each frame while active, in this order. A hook that a class doesn't override costs nothing.
    virtual void OnUpdate() {}
    virtual void OnAnimate() {}
    virtual void OnLayout() {}
    virtual void OnGUI() {}

protected:
    // The length of this frame in seconds, by which timers and tweens advance. It is 0 in the frame in which the
    // component was added, since the component didn't exist yet when that frame began.
    float StepSeconds(Clock clock) const;

private:
    friend class Scene;
    friend class SceneObject;

    // Updates m_Active, and calls OnCreate, OnEnable and OnDisable as needed.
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

// A bit for each per-frame hook that the class T overrides: 1 for OnUpdate, 2 for OnAnimate, 4 for OnLayout and 8 for
// OnGUI.
template <class T>
constexpr unsigned FrameHooksOf()
{
    // `&T::OnUpdate` has the type `Inherited` only if T doesn't override OnUpdate. The same holds for the other hooks.
    using Inherited = void (Component::*)();
    const bool update = !requires { requires std::same_as<decltype(&T::OnUpdate), Inherited>; };
    const bool animate = !requires { requires std::same_as<decltype(&T::OnAnimate), Inherited>; };
    const bool layout = !requires { requires std::same_as<decltype(&T::OnLayout), Inherited>; };
    const bool gui = !requires { requires std::same_as<decltype(&T::OnGUI), Inherited>; };
    return update * 1u + animate * 2u + layout * 4u + gui * 8u;
}
