#pragma once

#include "Engine/Core/TimeSpan.h"
#include "Engine/Data/Files.h"
#include "Engine/Scene/Application.h"
#include "Programs/Support/SteppedClock.h"

namespace LocalServer
{
class Server;
}

// What a run asks of the local server.
struct LocalPlay
{
    // What a new lord starts as; without it, as a new one.
    std::string lord;
    TimeSpan skip;
    // Else the server's time is that of the frames, which are stepped by hand.
    bool keepsWallTime = false;
};

// One run of the game as the programs set it up: the application, and what it needs around it.
class GameRun
{
public:
    // Without a data folder it gets a fresh one, which ends with it.
    explicit GameRun(DeviceFacts device, LocalPlay play = {});
    ~GameRun();

    // The game begins with the next frame. A build that names no configuration host gets the local server.
    void StartGame();
    // In its place: signed in as this starting point, in the first scene.
    void StartAs(const std::string& lord);
    // Or past the logo, in a scene with nothing in it.
    void StartInBareScene();
    bool IsStarted() const { return m_IsStarted; }
    // Quits, and comes back signed in.
    void Restart();
    // The same in a fresh data folder, and so as a new lord in a new world.
    void StartOver();
    // In a restart, before the first frame of the new application.
    Event<> OnRestart;

private:
    void StartLocalServer();
    void End();
    void ComeBack(DeviceFacts device);

    LocalPlay m_Play;
    SteppedClock m_Clock;
    bool m_IsStarted = false;
    std::optional<TemporaryFolder> m_TemporaryFolder;
    std::unique_ptr<Application> m_Application;
    std::unique_ptr<LocalServer::Server> m_Server;
};
