// Tests of who leads an army, and of what a battle leaves behind.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Army.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using ArmiesTest = RealmTest;

TEST_F(ArmiesTest, WhoGovernsATownCommandsItsDefence)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            for (const int governor : {902, 702})
            {
                seat.holding.GovernorID = HeroOf(seat, governor).ID;
                EXPECT_EQ(Army::Defending(seat, LandOf(seat.holding)).GetSide().CommanderHeroID, governor);
            }
        });
}

TEST_F(ArmiesTest, ChampionsLearnMoreFromAnEnemyAtWar)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Army own = Army::Defending(seat, LandOf(seat.holding));
            const auto learn = [&](const char* enemy)
            {
                Side beaten = Army::Defending(seat, LandOf(Other(seat, "Murong Ba").holding)).GetSide();
                beaten.LordID = Other(seat, enemy).lord.ID;
                return own.Learn(seat, beaten, std::vector<int64_t>(beaten.Fighters.size()));
            };
            EXPECT_GT(learn("Dugu Xin"), learn("Wei Zi")) << "the first is at war with him";
        });
}

TEST_F(ArmiesTest, ADayAfterTheFirstBattleAnotherLordsTownIsAsItWasBefore)
{
    const auto garrison = [&]
    {
        std::pair<Units, std::map<int64_t, Hero>> found;
        With(
            [&](const Seat& seat)
            {
                const Holding& town = Other(seat, "Dugu Xin").holding;
                found = {town.Units, town.Heroes};
            });
        return found;
    };
    const auto attack = [&]
    {
        With(
            [](const Seat& seat)
            {
                Grant(seat, Resource::Food, 1e6);
                HeroOf(seat, 203).Units = {{104, 3000}};
                HeroOf(seat, 203).HitPoints = 500;
                ASSERT_EQ(Send(seat, Action::Attack, Other(seat, "Dugu Xin").holding.Place, {203}), 0);
            });
        Skip(TimeSpan::FromHours(2));
    };
    Begin("settled");
    const auto before = garrison();
    attack();
    EXPECT_LT(TotalOf(garrison().first), TotalOf(before.first));
    Skip(TimeSpan::FromHours(18));
    attack();
    EXPECT_FALSE(garrison() == before);
    Skip(TimeSpan::FromHours(6));
    EXPECT_TRUE(garrison() == before);
}
} // namespace
} // namespace LocalServer
