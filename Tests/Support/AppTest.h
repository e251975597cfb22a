#pragma once

#include "Engine/Data/Files.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/SceneObject.h"

#include <gmock/gmock.h>

// A fresh application with a fresh data folder, without window or sound device. An error in the log (an exception in a
// hook or handler, a call through an empty Ref, a broken template) fails the test unless it calls `TakeErrors`.
class AppTest : public testing::Test
{
protected:
    AppTest();
    ~AppTest() override;

    // Ends the application and starts it again. Its data folder and `App().Device()` stay the same.
    virtual void Restart();

    void Step(int frames = 1);
    [[nodiscard]] bool StepUntil(const std::function<bool()>& condition, float limit = 20);

    // Loads an object from this template text, below the root object.
    Ref<SceneObject> Build(const std::string& xml);

    // The errors or warnings that were logged since the last call.
    std::vector<std::string> TakeErrors();
    std::vector<std::string> TakeWarnings();
    // Every message of every level, a line each.
    std::string WholeLog() const;

private:
    mutable std::mutex m_LogMutex;
    std::vector<std::string> m_Errors;
    std::vector<std::string> m_Warnings;
    std::string m_WholeLog;
    int m_Templates = 0;
    const TemporaryFolder m_Folder;
    std::unique_ptr<Application> m_Application;
};
