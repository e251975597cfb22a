// SavedWorld.json.gz is a world that an earlier version saved while its two lords, who play on both servers, had all
// under way at once: armies on the road, supporters in palaces, legions in army bases, soldiers in villages, a raid,
// drills, boosts, barriers, statues, and more than a hundred letters.

#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Resources.h"
#include "Engine/Device/DeviceFacts.h"
#include "LocalServer/Acts/Wealth.h"
#include "Tests/Support/ServerTest.h"
#include "Tests/Support/WorldFaults.h"

using namespace testing;

namespace LocalServer
{
namespace
{
// Soldiers wherever they are, champions, things, trade profit that waits, and Sycees.
using Means = std::array<int64_t, 5>;

Means MeansOf(const Seat& seat)
{
    Means means{0, 0, 0, seat.lord.TradeGold, CountOf(seat.lord.Purse, Resource::Diamond)};
    auto& [soldiers, champions, things, profit, sycees] = means;
    const auto add = [&](const Units& units, const std::vector<Item>& items)
    {
        soldiers += TotalOf(units);
        for (const Item& item : items)
            things += item.Count;
    };
    for (const Holding* holding : seat.realm.HoldingsOf(seat.lord))
    {
        add(holding->Units, holding->Items);
        add(holding->Wounded, {});
        for (const auto& [type, drill] : holding->Drills)
            soldiers += drill.Count;
        for (const auto& [id, hero] : holding->Heroes)
            add(hero.Units, hero.Items);
        champions += std::ssize(holding->Heroes);
    }
    return means;
}

using SavedWorldTest = ServerTest;

TEST_F(SavedWorldTest, ItsLordsHaveAllThatTheyHadAndWhatWasUnderWayEnds)
{
    const std::filesystem::path saved = Resources::Folder().parent_path() / "Tests/LocalServer/SavedWorld.json.gz";
    ASSERT_TRUE(WriteFile(App().Device().dataFolder / "LocalServer" / "World.json",
                          Ciphers::Gunzip(ReadFile(saved).value()).value()));
    Restart();
    const std::tuple<const char*, int, Means> LORDS[] = {{"first", 1, {16014, 28, 96, 2099, 13965}},
                                                         {"second", 1, {17671, 28, 96, 10016, 23961}},
                                                         {"first", 2, {13700, 28, 97, 7294, 4866}},
                                                         {"second", 2, {13922, 28, 98, 7303, 4865}}};
    for (const auto& [name, server, means] : LORDS)
    {
        LogInAsGuest(name, server);
        Server().WithLord(
            [&](const Seat& seat)
            {
                EXPECT_EQ(MeansOf(seat), means) << name << " on server " << server;
                for (const Holding* holding : seat.realm.HoldingsOf(seat.lord))
                    EXPECT_TRUE(!holding->IsVillage() || holding->Units.empty())
                        << "soldiers whom nobody can call back";
            });
    }

    Skip(TimeSpan::FromDays(7));
    for (const auto& [name, server, means] : LORDS)
    {
        LogInAsGuest(name, server);
        Server().WithLord(
            [&](const Seat& seat)
            {
                EXPECT_EQ(MeansOf(seat)[1], means[1]) << "champions of " << name << " on server " << server;
                for (const auto& [id, march] : seat.realm.Marches)
                    EXPECT_NE(march.LordID, seat.lord.ID) << "an army that never arrives";
                EXPECT_THAT(FaultsOf(seat.world), IsEmpty());
                EXPECT_THAT(seat.realm.Failures, IsEmpty());
            });
    }
}
} // namespace
} // namespace LocalServer
