#include "Engine/Device/DeviceFacts.h"
#include "LocalServer/Server.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/Current.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Data/Territory/TerritoryData.h"

#include <chrono>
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

// Only a new lord begins as the one whom --lord names.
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

// What he takes off waits for his card to close. A phone may end a game that it has paused, and a line may be dead.
TEST(GameRun, SeesTheLastOrdersThroughButDoesNotWaitForEver)
{
    using WallClock = std::chrono::steady_clock;
    std::optional<GameRun> run(std::in_place, DeviceFacts{});
    run->StartAs("veteran");
    const Ptr<TerritoryHeroData> hero = CurrTerritory()->GetHeroDataByHeroID(801);
    const auto takeOff = [&]
    {
        const auto worn = hero->GetEquipItemDataList().front();
        CurrTerritory()
            ->MovesOf(hero->m_HiredID)
            .TransItemPosition(*worn, GLEnum::ItemStoreType::Inventory, 1,
                               CurrTerritory()->GetEmptySlotID(hero.Get(), GLEnum::ItemStoreType::Inventory));
    };
    const auto wears = [&]
    {
        int64_t count = 0;
        LocalServing::TheServer().WithLord(
            [&](const LocalServer::Seat& seat)
            {
                count = std::ranges::count(seat.OwnHero(hero->m_HiredID)->Items, GLEnum::ItemStoreType::Equiped,
                                           &LocalServer::Item::Store);
            });
        return count;
    };

    const int64_t before = wears();
    ASSERT_GT(before, 1);
    takeOff();
    App().SetPaused(true);
    EXPECT_EQ(wears(), before - 1);

    App().SetPaused(false);
    takeOff();
    LocalServing::TheServer().Spoil({}, LocalServer::Fault::Hold(), LocalServer::Server::ALWAYS);
    const WallClock::time_point start = WallClock::now();
    run.reset();
    EXPECT_LT(WallClock::now() - start, std::chrono::seconds(10));
}
