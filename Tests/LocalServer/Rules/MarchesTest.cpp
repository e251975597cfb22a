// Tests of what a march costs, of interceptions, and of heroes who support another lord and are captured or called
// home.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/Errands.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
class MarchesTest : public RealmTest
{
protected:
    void SetUp() override { Begin("veteran"); }

    // Calls `act` on a copy of the realm. `luck` replaces all random numbers; with 0, every chance succeeds.
    void Suppose(const std::function<void(const Seat&)>& act, double luck = 0)
    {
        With(
            [&](const Seat& seat)
            {
                Realm realm = seat.realm;
                Conditions conditions = seat.conditions;
                conditions.luck = luck;
                act(Moment{seat.world, realm, seat.book, conditions, seat.now}.At(realm.Lords.at(seat.lord.ID)));
            });
    }
};

TEST_F(MarchesTest, CaptivesComeHomeLateAndWithFewerSoldiers)
{
    constexpr int GUEST = 406;
    // The host tries to capture a guest hero. The hero may escape, even if the host has many soldiers.
    for (const double luck : {0.0, 0.95})
        Suppose(
            [&](const Seat& seat)
            {
                using Result = DispatchedHeroCaptureCBData;
                const bool isCaught = luck == 0;
                const Hero& guest = HeroOf(Other(seat, "Old Kuang"), GUEST);
                const int64_t soldiers = TotalOf(guest.Units);
                EXPECT_EQ(
                    Code(seat, DISPATCHED_HERO_CAPTURE, {{"ActionID", NONE}, {"HiredIDList", std::vector{guest.ID}}}),
                    isCaught ? Result::CAPTURE_SUCCESS : Result::CAPTURE_FAIL);
                EXPECT_EQ(seat.realm.Marches.at(guest.Post.Target).Leg.Seconds > 3600, isCaught);
                EXPECT_EQ(TotalOf(guest.Units) < soldiers, isCaught);
            },
            luck);
}

TEST_F(MarchesTest, ALordCallsThoseHomeTogetherWhoStayWithOneHost)
{
    constexpr int ONE = 801, TWO = 702;
    With(
        [](const Seat& seat)
        {
            const auto stay = [&](int heroID, const char* host) {
                HeroOf(seat, heroID).Post = {PostKind::Guest, Other(seat, host).holding.ID, seat.now};
            };
            const auto callHome = [&] { return Send(seat, Action::DispatchBack, seat.holding.Place, {ONE, TWO}); };
            stay(ONE, "Lady Mei");
            stay(TWO, "Old Kuang");
            EXPECT_EQ(callHome(), Obstacle::ACTION_FAIL_INVALIDINPUT);
            stay(TWO, "Lady Mei");
            EXPECT_EQ(callHome(), 0);
            EXPECT_EQ(HeroOf(seat, ONE).Post, HeroOf(seat, TWO).Post);
        });
}

TEST_F(MarchesTest, OnlyWhoAttacksANeighborOrAFriendLosesRepute)
{
    constexpr int LEADER = 801, GUARD = 805, WAGON = 702;
    const auto lose = [&](const char* what, int64_t repute, const std::function<void(const Seat&)>& act)
    {
        Suppose(
            [&](const Seat& seat)
            {
                for (auto& [id, holding] : seat.realm.Holdings)
                    holding.Shield = {};
                Grant(seat, Resource::Food, 1e6);
                const int64_t before = CountOf(seat.lord.Purse, Resource::Reputation);
                act(seat);
                EXPECT_EQ(before - CountOf(seat.lord.Purse, Resource::Reputation), repute) << what;
            });
    };
    const auto go = [](const Seat& seat, Action type, const Holding& target, int heroID = LEADER)
    { EXPECT_EQ(Send(seat, type, target.Place, {heroID}), 0); };
    lose("a neighbor", 10, [&](const Seat& seat) { go(seat, Action::Attack, Other(seat, "Tao Qian").holding); });
    lose("looked at", 0, [&](const Seat& seat) { go(seat, Action::Scouting, Other(seat, "Tao Qian").holding); });
    lose("helped", 0, [&](const Seat& seat) { go(seat, Action::Dispatch, Other(seat, "Old Kuang").holding); });
    lose("a stranger", 0, [&](const Seat& seat) { go(seat, Action::Attack, Other(seat, "Tian Chou").holding); });
    lose("a friend's village nearby", 100,
         [&](const Seat& seat)
         { go(seat, Action::Attack, *seat.realm.HoldingsOf(Other(seat, "Gongsun Yi").lord).back()); });
    lose("a neighbor of his palace", 0,
         [&](const Seat& seat) { go(Palace(seat), Action::Attack, Other(seat, "Tao Qian").holding, GUARD); });
    lose("a friend's army base", 100,
         [&](const Seat& seat)
         {
             AddUnits(HeroOf(seat, LEADER).Units, WAGON, 300);
             std::vector<int64_t> legion = {HeroOf(seat, LEADER).ID};
             for (const auto& [position, id] : seat.holding.CorpsOf(legion[0])->Positions)
                 legion.push_back(id);
             const Json request = MarchRequest(Action::BaseAttack, {BasesOf(0), 12}, legion);
             EXPECT_EQ(CodeIn(*Rules::Play(seat, ARMY_BASE_ACTION_START, request)), 0);
         });
}

TEST_F(MarchesTest, EachTownMeetsTheArmyThatComesForIt)
{
    With(
        [](const Seat& seat)
        {
            const Seat rival = Other(seat, "Dugu Xin"), neighbor = Other(seat, "Old Kuang");
            Grant(rival, Resource::Food, 1e6);
            const auto attack = [&](const Seat& target, int heroID) -> const March&
            {
                target.holding.Shield = {};
                EXPECT_EQ(Send(rival, Action::Attack, target.holding.Place, {heroID}), 0);
                return seat.realm.Marches.rbegin()->second;
            };
            const auto meet = [](const Seat& by, const March& march, int heroID, Action type = Action::Intercept)
            {
                EXPECT_EQ(Send(by, type, march.From, {heroID}, Json::Object({{"Value", std::to_string(march.ID)}})), 0);
                return march.OpponentID != NONE;
            };
            const March &first = attack(neighbor, 205), &second = attack(seat, 406);
            EXPECT_TRUE(meet(neighbor, first, 402));
            EXPECT_FALSE(meet(seat, second, 105, Action::Scouting)) << "scouts stop nobody";
            EXPECT_TRUE(meet(seat, second, 801));
        });
}

TEST_F(MarchesTest, WhoMeetsAnArmyFightsItThoughItsTargetIsGivenUpMeanwhile)
{
    constexpr int RIDER = 404;
    With(
        [](const Seat& seat)
        {
            const Seat town = seat.At(*seat.realm.HoldingsOf(seat.lord).at(1)), rival = Other(seat, "Dugu Xin");
            town.holding.Shield = {};
            Grant(rival, Resource::Food, 1e6);
            ASSERT_EQ(Send(rival, Action::Attack, town.holding.Place, {205}), 0);
            const int64_t attack = seat.realm.Marches.rbegin()->first;
            ASSERT_EQ(Send(town, Action::Intercept, {}, {RIDER}, Json::Object({{"Value", std::to_string(attack)}})), 0);
            GiveUp(seat, town.holding);
        });
    Skip(TimeSpan::FromDays(1));
    With([](const Seat& seat) { EXPECT_TRUE(LastMail(seat).Battle); });
}

TEST_F(MarchesTest, NobodyWaylaysALegionBetweenArmyBases)
{
    constexpr int RIDER = 401;
    With(
        [](const Seat& seat)
        {
            const auto at = [&](int landID) -> Holding& {
                return *LandAt(seat, {BasesOf(0), landID}).holding;
            };
            Hero& rider = HeroOf(seat.At(*seat.realm.HoldingsOf(seat.lord).at(1)), RIDER);
            const Units before = rider.Units;
            EXPECT_EQ(CodeIn(*Rules::Play({seat, seat.lord, at(1)}, ARMY_BASE_ACTION_START,
                                          MarchRequest(Action::BaseMoving, at(6).Place, {rider.ID}))),
                      0);
            EXPECT_EQ(rider.Units, before);
        });
}
} // namespace
} // namespace LocalServer
