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
    std::string folder = std::filesystem::temp_directory_path() / "jade-test-XXXXXX";
    m_Application = std::make_unique<Application>(DeviceFacts{.dataFolder = mkdtemp(folder.data())});
}

AppTest::~AppTest()
{
    const std::filesystem::path folder = App().Device().dataFolder;
    m_Application.reset();
    std::filesystem::remove_all(folder);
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
