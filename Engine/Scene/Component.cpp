#include "Engine/Scene/Component.h"

#include "Engine/Scene/Application.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SceneObject.h"

SceneObject& Component::Node() const
{
    return m_Node ? *m_Node : Inert::Make<SceneObject>();
}

void Component::SetEnabled(bool enabled)
{
    m_Enabled = enabled;
    Refresh();
}

float Component::StepSeconds(Clock clock) const
{
    const FrameTime& time = App().Time();
    return time.Frame() == m_AddedInFrame ? 0 : time.Delta(clock);
}

void Component::Refresh()
{
    const auto isShown = [this] { return IsAlive() && m_Node && m_Node->IsActive(); };
    if (!m_Created && isShown())
    {
        m_Created = true;
        RunHook(&Component::OnCreate, "OnCreate");
    }

    // OnCreate may have hidden or destroyed the object.
    const bool active = m_Enabled && isShown();
    if (active == m_Active)
        return;
    m_Active = active;
    if (!active)
        return RunHook(&Component::OnDisable, "OnDisable");
    if (!m_Started)
        App().Tree().QueueStart(*this);
    RunHook(&Component::OnEnable, "OnEnable");
}

void Component::RunHook(void (Component::*hook)(), std::string_view name)
{
    Caller::Run(this, name, [&] { (this->*hook)(); });
}

void Component::RunDestroyHooks()
{
    Refresh();
    if (std::exchange(m_Created, false))
        RunHook(&Component::OnDestroy, "OnDestroy");
}
