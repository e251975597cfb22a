#pragma once

#include "Engine/Core/TimeSpan.h"
#include "Engine/Data/Files.h"
#include "Engine/Scene/Application.h"
#include "Programs/Support/SteppedClock.h"

namespace LocalServer
{
class Server;
}

// How a run uses the local server.
struct LocalPlay
{
    // Names the file in LocalServer/Data/Lords with which a new player starts. An empty name means "new".
    std::string lord;
    TimeSpan skip;
    // If true, the server uses the wall clock. If false, its clock advances only with the game's frames.
    bool keepsWallTime = false;
};

// One run of the game as the programs set it up: the application, and what it needs around it.
class GameRun
{
public:
    // Without a data folder the run gets a temporary one.
    explicit GameRun(DeviceFacts device, LocalPlay play = {});
    ~GameRun();

    // Launches the game, which begins with the next frame. Starts the local server if the build names no configuration
    // host.
    void StartGame();
    // Instead of StartGame: signs in as this starting point, and returns in the first scene.
    void StartAs(const std::string& lord);
    // Instead of StartGame: skips the logo, and opens an empty scene.
    void StartInBareScene();
    bool IsStarted() const { return m_IsStarted; }
    // Quits, starts again and signs in.
    void Restart();
    // Quits and starts again in a fresh data folder, with a new player in a new world.
    void StartOver();
    // Raised during a restart, before the first frame of the new application.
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
