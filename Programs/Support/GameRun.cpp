#include "Programs/Support/GameRun.h"

#include "Engine/Device/DeviceFacts.h"
#include "Project/Global/GameStarter.h"

#include <cstdlib>

GameRun::GameRun(DeviceFacts device)
{
    if (device.dataFolder.empty())
    {
        std::string folder = std::filesystem::temp_directory_path() / "jade-crown-XXXXXX";
        if (!mkdtemp(folder.data()))
            throw std::runtime_error("the folder " + folder + " could not be made");
        device.dataFolder = m_PassingFolder = folder;
    }
    std::filesystem::create_directories(device.dataFolder);
    m_Application = std::make_unique<Application>(std::move(device));
}

GameRun::~GameRun()
{
    m_Application->Quit();
    m_Application.reset();
    std::error_code ignored;
    if (!m_PassingFolder.empty())
        std::filesystem::remove_all(m_PassingFolder, ignored);
}

void GameRun::StartGame()
{
    GameStarter::Launch();
}
