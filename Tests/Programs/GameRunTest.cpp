#include "Engine/Device/DeviceFacts.h"
#include "Programs/Support/GameRun.h"

#include <csignal>
#include <gtest/gtest.h>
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
