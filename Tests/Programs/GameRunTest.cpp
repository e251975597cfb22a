#include "Engine/Device/DeviceFacts.h"
#include "LocalServer/Server.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"

#include <csignal>
#include <gmock/gmock.h>
#include <unistd.h>

TEST(GameRun, OutlivesItsTerminal)
{
    std::signal(SIGPIPE, SIG_DFL);
    const GameRun run(DeviceFacts{});
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    close(ends[0]);
    EXPECT_EQ(write(ends[1], "a warning", 9), -1);
    close(ends[1]);
}

// `--lord` chooses the lord with whom a new game starts. If the folder already contains a saved game, `--lord` is
// ignored, and a message says so.
TEST(GameRun, SaysWhenTheLordWhoIsAskedForDoesNotCome)
{
    const TemporaryFolder folder;
    const auto play = [&](const std::string& lord)
    {
        testing::internal::CaptureStderr();
        GameRun run({.dataFolder = folder.path}, {.lord = lord});
        const std::string words = testing::internal::GetCapturedStderr();
        run.StartAs("new");
        return words;
    };
    EXPECT_EQ(play("veteran"), "");
    EXPECT_THAT(play("veteran"), testing::HasSubstr("plays on"));
    EXPECT_EQ(play(""), "");
}

TEST(GameRun, DoesNotWaitForEverForTheLastOrders)
{
    std::optional<GameRun> run(std::in_place, DeviceFacts{});
    run->StartAs("veteran");
    LocalServing::TheServer().Spoil({}, LocalServer::Fault::Hold(), LocalServer::Server::ALWAYS);
    HttpNetMgr().MyGuildInfo(Reply());
    // The frames' own time: on a busy machine, they take much longer by the clock.
    const double start = App().Time().Now(Clock::Real);
    double end = start;
    App().OnFrameEnded.Add([&] { end = App().Time().Now(Clock::Real); });
    run.reset();
    EXPECT_LT(end - start, 10);
}
