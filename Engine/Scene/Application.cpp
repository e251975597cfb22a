#include "Engine/Scene/Application.h"

#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Scene.h"

#include <chrono>
#include <stdexcept>
#include <thread>

namespace
{
Application* current = nullptr;
}

Application& App()
{
    if (!current)
        throw std::logic_error("no application is running");
    return *current;
}

Application::Application(DeviceFacts device)
    : m_Device(std::make_unique<DeviceFacts>(std::move(device))), m_Scene(std::make_unique<Scene>())
{
    if (current)
        throw std::logic_error("an application is running already");
    current = this;
}

Application::~Application()
{
    // Destroy the newest objects first, since their destroy hooks may use older ones, such as the game's managers.
    while (Root().ChildCount() > 0)
        Destroy(Root().Child(Root().ChildCount() - 1));
    m_Routines.StopAll();
    m_Scene->FreeDestroyed();
    for (Event<>* event : {&OnInput, &OnDeliver, &OnFrameEnded, &OnDraw})
        event->Clear();
    OnPause.Clear();
    while (!m_SinglesByAge.empty())
    {
        auto [slot, single] = std::move(m_SinglesByAge.back());
        m_SinglesByAge.pop_back();
        single.reset();
        m_Singles[slot] = nullptr;
    }
    m_Posted.clear();
    m_Scene->FreeDestroyed();
    current = nullptr;
}

SceneObject& Application::Root()
{
    return m_Scene->Root();
}

void Application::Step(float seconds)
{
    m_Time.Advance(seconds);
    OnInput.Raise();
    RunPosted();
    OnDeliver.Raise();
    m_Scene->RunStarts();
    m_Scene->Run(Scene::FrameHook::Update);
    m_Routines.ResumeDue(false);
    m_Scene->Run(Scene::FrameHook::Animate);
    m_Scene->RunStarts();
    m_Scene->Run(Scene::FrameHook::Layout);
    m_Scene->Run(Scene::FrameHook::GUI);
    m_Routines.ResumeDue(true);
    m_Scene->FreeDestroyed();
    OnFrameEnded.Raise();
    OnDraw.Raise();
}

bool Application::StepUntil(const std::function<bool()>& condition, float limit)
{
    // While the application is busy (see Busy), frames last only 1 ms, so that a reply is handled soon after it
    // arrives. A device with a low frame rate keeps its long frames.
    const float frame = 1 / m_Device->frameRate;
    const float busyFrame = frame > FRAME ? frame : 0.001f;
    const double end = m_Time.Now(Clock::Real) + limit - 1e-5;
    while (!condition())
    {
        if (m_Time.Now(Clock::Real) >= end)
            return false;
        const bool busy = m_Busy.use_count() > 1;
        if (busy)
            std::this_thread::sleep_for(std::chrono::duration<float>(busyFrame));
        Step(busy ? busyFrame : frame);
    }
    return true;
}

void Application::StepFor(float seconds)
{
    StepUntil([] { return false; }, seconds);
}

void Application::Post(std::function<void()> call)
{
    const std::lock_guard lock(m_PostedMutex);
    m_Posted.push_back(std::move(call));
}

void Application::RunPosted()
{
    std::unique_lock lock(m_PostedMutex);
    const std::vector<std::function<void()>> calls = std::exchange(m_Posted, {});
    lock.unlock();
    for (const std::function<void()>& call : calls)
        Caller::Run(nullptr, "a posted call", call);
}

std::shared_ptr<void> Application::Busy()
{
    return m_Busy;
}

void Application::SetPaused(bool paused)
{
    if (std::exchange(m_Paused, paused) == paused)
        return;
    m_Scene->TellActive("OnPause", [=](Component& component) { component.OnPause(paused); });
    OnPause.Raise(paused);
}

void Application::Quit()
{
    if (!std::exchange(m_Quit, true))
        m_Scene->TellActive("OnQuit", [](Component& component) { component.OnQuit(); });
}

size_t Application::NextSlot()
{
    static std::atomic<size_t> count = 0;
    return count++;
}

void Application::Make(size_t slot, const std::type_info& type, std::shared_ptr<void> (*make)())
{
    if (std::find(m_BeingMade.begin(), m_BeingMade.end(), slot) != m_BeingMade.end())
        throw std::logic_error(ClassNameOf(type) + " is asked for while it is being made");
    m_BeingMade.push_back(slot);
    const std::shared_ptr<void> atAnyExit(nullptr, [this](void*) { m_BeingMade.pop_back(); });
    Keep(slot, make());
}

void Application::Keep(size_t slot, std::shared_ptr<void> single)
{
    m_Singles.resize(std::max(m_Singles.size(), slot + 1));
    m_Singles[slot] = single.get();
    m_SinglesByAge.emplace_back(slot, std::move(single));
}
