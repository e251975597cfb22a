#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Scene/FrameTime.h"
#include "Engine/Scene/Routine.h"

#include <atomic>
#include <mutex>

struct DeviceFacts;
class Scene;
class SceneObject;

// One run of the program: the scene tree, the clocks, and all objects that exist only once. Each call of Step is a
// frame, whether the game loop, a test or a benchmark makes it. There is one application at a time, App().
class Application
{
public:
    static constexpr float FRAME = 1.f / 60;

    explicit Application(DeviceFacts device);
    ~Application();

    void Step(float seconds = FRAME);
    // Calls Step until the condition is true, or until `limit` seconds of `Clock::Real` have passed. Returns whether
    // the condition became true. While the application is busy (see Busy), `Clock::Real` runs no faster than the wall
    // clock. Otherwise, requests would time out too early.
    bool StepUntil(const std::function<bool()>& condition, float limit);
    void StepFor(float seconds);

    // These four events are raised in every frame. ARCHITECTURE.md lists the steps of a frame.
    Event<> OnInput;      // step 1
    Event<> OnDeliver;    // step 2, after the posted calls
    Event<> OnFrameEnded; // after step 8
    Event<> OnDraw;       // step 9

    // From any thread: the call is made on the main thread, in step 2 of the next frame.
    void Post(std::function<void()> call);
    // The application counts as busy until the returned pointer is released. Hold it, on any thread, while another
    // thread or a server is working for the application.
    std::shared_ptr<void> Busy();

    void SetPaused(bool paused);
    bool IsPaused() const { return m_Paused; }
    Event<bool> OnPause;

    // Calls OnQuit of the active components, and makes the game loop end.
    void Quit();
    bool HasQuit() const { return m_Quit; }

    FrameTime& Time() { return m_Time; }
    DeviceFacts& Device() { return *m_Device; }
    SceneObject& Root();
    Scene& Tree() { return *m_Scene; }
    RoutineRunner& Routines() { return m_Routines; }

    // The only T of this application. The first call creates it as an object of the class `Default`, unless Provide has
    // set another object. These objects are destroyed after the scene tree, the newest first.
    template <class T, class Default = T>
    T& Single()
    {
        const size_t slot = SlotOf<T>();
        if (slot >= m_Singles.size() || !m_Singles[slot])
            Make(slot, typeid(T), []() -> std::shared_ptr<void> { return std::shared_ptr<T>(new Default); });
        return *static_cast<T*>(m_Singles[slot]);
    }
    template <class T>
    void Provide(std::type_identity_t<std::shared_ptr<T>> single)
    {
        Keep(SlotOf<T>(), std::move(single));
    }

private:
    static size_t NextSlot();
    template <class T>
    static size_t SlotOf()
    {
        static const size_t slot = NextSlot();
        return slot;
    }
    void Make(size_t slot, const std::type_info& type, std::shared_ptr<void> (*make)());
    void Keep(size_t slot, std::shared_ptr<void> single);
    void RunPosted();

    std::unique_ptr<DeviceFacts> m_Device;
    FrameTime m_Time;
    std::unique_ptr<Scene> m_Scene;
    RoutineRunner m_Routines;
    bool m_Paused = false;
    bool m_Quit = false;

    std::vector<void*> m_Singles;
    std::vector<std::pair<size_t, std::shared_ptr<void>>> m_SinglesByAge;
    std::vector<size_t> m_BeingMade;

    std::mutex m_PostedMutex;
    std::vector<std::function<void()>> m_Posted;
    std::shared_ptr<void> m_Busy = std::make_shared<char>();
};

Application& App();
