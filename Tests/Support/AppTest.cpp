#include "Tests/Support/AppTest.h"

#include "Engine/Scene/Templates.h"

#include <cstdlib>
#include <iostream>

AppTest::AppTest()
{
    Log::Listen(
        [this](Log::Level level, const std::string& message)
        {
            const std::lock_guard lock(m_LogMutex);
            m_WholeLog += message + "\n";
            if (level != Log::Level::Info)
                (level == Log::Level::Error ? m_Errors : m_Warnings).push_back(message);
        });
    m_Application = std::make_unique<Application>(DeviceFacts{.dataFolder = m_Folder.path});
}

AppTest::~AppTest()
{
    m_Application.reset();
    for (const std::string& error : TakeErrors())
        ADD_FAILURE() << "the log tells of an error: " << error;
    Log::Listen({});
    if (std::getenv("JADE_LOG"))
        std::cerr << m_WholeLog;
}

void AppTest::Restart()
{
    const DeviceFacts facts = App().Device();
    m_Application.reset();
    m_Application = std::make_unique<Application>(facts);
}

void AppTest::Step(int frames)
{
    for (int frame = 0; frame < frames; ++frame)
        App().Step();
}

bool AppTest::StepUntil(const std::function<bool()>& condition, float limit)
{
    return App().StepUntil(condition, limit);
}

Ref<SceneObject> AppTest::Build(const std::string& xml)
{
    const std::string path = "Test" + std::to_string(++m_Templates);
    App().Single<Templates>().Define(path, xml);
    return App().Root().Load(path);
}

std::vector<std::string> AppTest::TakeErrors()
{
    const std::lock_guard lock(m_LogMutex);
    return std::exchange(m_Errors, {});
}

std::vector<std::string> AppTest::TakeWarnings()
{
    const std::lock_guard lock(m_LogMutex);
    return std::exchange(m_Warnings, {});
}

std::string AppTest::WholeLog() const
{
    const std::lock_guard lock(m_LogMutex);
    return m_WholeLog;
}
