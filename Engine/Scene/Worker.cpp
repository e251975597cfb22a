#include "Engine/Scene/Worker.h"

#include "Engine/Core/Log.h"
#include "Engine/Scene/Application.h"

Worker::Worker() : m_Application(App()), m_Thread([this](std::stop_token stop) { Work(stop); }) {}

Worker::~Worker() = default;

void Worker::Run(std::function<void()> job, Handler<> done)
{
    const std::lock_guard lock(m_Mutex);
    m_Tasks.push_back({std::move(job), std::move(done), m_Application.Busy()});
    m_Wake.notify_one();
}

void Worker::Work(std::stop_token stop)
{
    std::unique_lock lock(m_Mutex);
    while (m_Wake.wait(lock, stop, [this] { return !m_Tasks.empty(); }) && !stop.stop_requested())
    {
        Task task = std::move(m_Tasks.front());
        m_Tasks.pop_front();
        lock.unlock();
        try
        {
            task.job();
        }
        catch (const std::exception& error)
        {
            Log::Error(std::string("Worker: a job failed: ") + error.what());
        }
        // Move the whole task to the main thread, so that the objects that it holds are released there too.
        m_Application.Post([task = std::move(task)] { task.done(); });
        lock.lock();
    }
}
