#pragma once

#include "Engine/Scene/Application.h"

#include <filesystem>

namespace LocalServer
{
class Server;
}

// One run of the game as the programs set it up: the application, and what it needs around it.
class GameRun
{
public:
    // Without a data folder it gets a fresh one, which ends with it.
    explicit GameRun(DeviceFacts device);
    ~GameRun();

    // The game begins with the next frame. A build that names no configuration host gets the local server.
    void StartGame();
    // Steps past the logo into a scene with nothing in it, and opens a session if the server is the local one.
    void StartInEmptyScene();

private:
    std::filesystem::path m_PassingFolder;
    std::unique_ptr<Application> m_Application;
    std::unique_ptr<LocalServer::Server> m_Server;
};
