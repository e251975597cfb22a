// The application's one worker thread, App().Single<Worker>(). Jobs run one after the other, in the order given.
#pragma once

#include "Engine/Core/Handler.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

class Application;

class Worker
{
public:
    Worker();
    // Waits for the job that is running, and drops the rest.
    ~Worker();

    // The job may use files, ciphers and the log, but neither App() nor the scene. `done` is called on the main thread
    // after the job has ended, even by an exception, and can read everything that the job has written.
    void Run(std::function<void()> job, Handler<> done = {});

    // Like Run, but passes the job's result to `done`, or Result() if the job ends by an exception.
    template <class Result>
    void Compute(std::function<Result()> job, Handler<Result> done)
    {
        const auto result = std::make_shared<Result>();
        Run([result, job = std::move(job)] { *result = job(); }, [result, done] { done(std::move(*result)); });
    }

private:
    struct Task
    {
        std::function<void()> job;
        Handler<> done;
        std::shared_ptr<void> busy;
    };

    void Work(std::stop_token stop);

    Application& m_Application;
    std::mutex m_Mutex;
    std::condition_variable_any m_Wake;
    std::deque<Task> m_Tasks;
    std::jthread m_Thread;
};
