#include "Tests/Support/AppTest.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Scene/Templates.h"

#include <cstdlib>
#include <iostream>

namespace
{
// The build settings that tests rely on. Without these, an operator's own Resources/build.ini would make tests fail, or
// lead them to his hosts.
constexpr std::pair<const char*, const char*> BUILD[] = {
    {"ConfigHost", ""},
    {"SecondConfigHost", ""},
    {"BodyKey", "000102030405060708090a0b0c0d0e0f"},
    {"PackageIdentifier", "com.rodevodava.JadeCrown"},
    {"SettingsSalt", "Pw4hZs9GkR2mXc7L"},
    {"AdmobAppID", "jade-crown"},
    {"GamesServicePrefix", "jade-crown/"},
    {"PinwheelIconUrl", ""},
    {"PinwheelAppKey", "jadecrown01"},
    {"IsDized", "no"},
    {"IsFBGameroom", "no"},
};

std::unique_ptr<Application> StartApplication(const DeviceFacts& facts)
{
    auto application = std::make_unique<Application>(facts);
    for (const auto& [name, value] : BUILD)
        App().Single<BuildSettings>().Set(name, value);
    return application;
}
} // namespace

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
    m_Application = StartApplication({.dataFolder = m_Folder.path});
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
    m_Application = StartApplication(facts);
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
