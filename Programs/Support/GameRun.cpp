#include "Programs/Support/GameRun.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Device/DeviceFacts.h"
#include "Programs/Support/BareScene.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Global/GL.h"
#include "Project/Global/GameStarter.h"
#include "Project/Global/Managers/Scene/SceneManager.h"

#include <csignal>
#include <cstdlib>
#include <iostream>
#include <malloc.h>

GameRun::GameRun(DeviceFacts device, LocalPlay play) : m_Play(std::move(play))
{
    // Give large blocks of memory back to the operating system as soon as they are freed.
    constexpr int LARGE_BLOCK = 256 << 10;
    mallopt(M_MMAP_THRESHOLD, LARGE_BLOCK);
    // Without this, the game would end when it writes a warning to a closed terminal, or data to a closed connection.
    std::signal(SIGPIPE, SIG_IGN);

    if (device.dataFolder.empty())
        device.dataFolder = m_TemporaryFolder.emplace().path;
    std::filesystem::create_directories(device.dataFolder);
    SweepDrafts(device.dataFolder);
    m_Application = std::make_unique<Application>(std::move(device));
    // If the player is already signed in, the saved game continues and `lord` is ignored.
    if (!m_Play.lord.empty() && Config().LoginType() != GLEnum::LoginType::None)
        std::cerr << "The lord of the kept game plays on; for a new one, name another folder with --data\n";
}

void GameRun::End()
{
    constexpr float PATIENCE = 2;
    m_Application->Quit();
    // Requests that are under way must still reach the server, but a dead connection must not delay the end for long.
    m_Application->StepUntil([] { return !GL::Inst().IsLoading(); }, PATIENCE);
    m_Application.reset();
    m_Server.reset();
}

GameRun::~GameRun()
{
    End();
}

void GameRun::StartGame()
{
    m_IsStarted = true;
    if (App().Single<BuildSettings>().Get("ConfigHost").empty())
        StartLocalServer();
    GameStarter::Launch();
}

void GameRun::StartAs(const std::string& lord)
{
    if (std::exchange(m_IsStarted, true))
        throw std::logic_error("the game has started already");
    m_Play.lord = lord;
    StartLocalServer();
    QuickStart(*m_Server);
}

void GameRun::Restart()
{
    DeviceFacts device = App().Device();
    End();
    ComeBack(std::move(device));
}

void GameRun::StartOver()
{
    DeviceFacts device = App().Device();
    End();
    device.dataFolder = m_TemporaryFolder.emplace().path;
    ComeBack(std::move(device));
}

void GameRun::ComeBack(DeviceFacts device)
{
    m_Application = std::make_unique<Application>(std::move(device));
    OnRestart.Raise();
    StartLocalServer();
    QuickStart(*m_Server);
}

void GameRun::StartLocalServer()
{
    LocalServer::Options options =
        m_Play.keepsWallTime ? LocalServing::OptionsOfThisBuild() : LocalServing::OptionsOfSteppedRun(m_Clock);
    if (!m_Play.lord.empty())
        options.start = m_Play.lord;
    const bool isKnownPlayer = std::filesystem::exists(options.worldFile);
    m_Server = std::make_unique<LocalServer::Server>(options);
    m_Server->Skip(std::exchange(m_Play.skip, {}));
    // Don't show the server's news window to a new player, since it would hide the progress bar.
    m_Server->Change([=](LocalServer::Conditions& conditions) { conditions.hasNotice = isKnownPlayer; });
    LocalServing::PointGameAt(*m_Server);
}

void GameRun::StartInBareScene()
{
    constexpr GLEnum::SceneType SCENE = GLEnum::SceneType::KingdomScene;
    constexpr float FADES_SECONDS = 2;
    StartGame();
    App().Step();
    GL::Inst().InitLang();
    SceneMgr().ReplaceScene(SCENE, [] { return std::make_shared<BareScene>(); });
    SceneMgr().LaunchScene(SCENE, 0, false);
    App().StepFor(FADES_SECONDS);
}
