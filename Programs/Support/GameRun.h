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
    // The starting point of a new player: the name of a file in LocalServer/Data/Lords. If empty, it is "new".
    std::string lord;
    TimeSpan skip;
    // If true, the server uses the wall clock. If false, its clock advances with the game's frames.
    bool keepsWallTime = false;
};

// A running game: the application, its data folder and the local server.
class GameRun
{
public:
    // If `device.dataFolder` is empty, the run uses a temporary folder.
    explicit GameRun(DeviceFacts device, LocalPlay play = {});
    ~GameRun();

    // Launches the game, which begins with the next frame. Starts the local server if `ConfigHost` in
    // Resources/build.ini is empty.
    void StartGame();
    // Instead of StartGame: launches the game, signs in, and waits until the first scene is shown. `lord` is the
    // starting point of a new player: the name of a file in LocalServer/Data/Lords.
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
