// Tests of lands that are won, shielded, given up or lost, and of what happens to everything there.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Realm/Wording.h"
#include "Tests/Support/RealmTest.h"
#include "Tests/Support/WorldFaults.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class LandsTest : public RealmTest
{
protected:
    void SetUp() override
    {
        RealmTest::SetUp();
        Begin("veteran");
    }

    // Sends hero 801 to attack this place. The march takes a minute each way.
    static void Attack(const Seat& seat, Place place)
    {
        Grant(seat, Resource::Food, 1e6);
        HeroOf(seat, 801).Units = {{204, 5000}};
        ASSERT_EQ(Send(seat, Action::Attack, place, {801}), 0);
        seat.realm.Marches.rbegin()->second.Leg.Seconds = 60;
    }

    static Holding& SecondTown(const Seat& seat) { return *seat.realm.HoldingsOf(seat.lord)[1]; }

    static int64_t LettersOfDisbanding(const Seat& seat)
    {
        return std::ranges::count_if(seat.realm.Mailboxes.at(seat.lord.ID).Mails,
                                     [](const auto& entry) { return entry.second.Title == Say(Says::DisbandedTitle); });
    }
};

TEST_F(LandsTest, ADesertedTownCanBePlunderedThreeTimesAndIsASiteAgain)
{
    Place ruin;
    With(
        [&](const Seat& seat)
        {
            ruin = SecondTown(seat).Place;
            ASSERT_EQ(Code(seat, KINGDOM_TERR_ABANDON, {{"KingdomID", ruin.KingdomID}, {"KingdomLandID", ruin.LandID}}),
                      0);
        });
    for (int visit = 0; visit < 3; ++visit)
    {
        With(
            [&](const Seat& seat)
            {
                EXPECT_EQ(LandAt(seat, ruin).type, KingdomLandType::AbandonTerritory);
                Attack(seat, ruin);
            });
        Skip(TimeSpan::FromMinutes(3));
        With([](const Seat& seat) { EXPECT_GT(LastMail(seat).Counts.at(MessageItemType::Wood), 0); });
    }
    With([&](const Seat& seat) { EXPECT_EQ(LandAt(seat, ruin).type, KingdomLandType::Territory); });
}

TEST_F(LandsTest, TheSecondTradingVillageOfACityCanBeWonLikeTheFirst)
{
    constexpr Place VILLAGE{103, 20};
    With([&](const Seat& seat) { Attack(seat, VILLAGE); });
    Skip(TimeSpan::FromMinutes(3));
    With([&](const Seat& seat) { EXPECT_EQ(LandAt(seat, VILLAGE).holding->OwnerID, seat.lord.ID); });
}

TEST_F(LandsTest, AVillageThatIsGivenUpAndTakenAgainHasNothingLeftForHalfAnHour)
{
    constexpr Place VILLAGE{104, 16};
    for (const auto& [minutesLater, isWorthIt] : {std::pair(0, true), {1, false}, {30, true}})
    {
        Skip(TimeSpan::FromMinutes(minutesLater));
        With([&](const Seat& seat) { Attack(seat, VILLAGE); });
        Skip(TimeSpan::FromSeconds(90));
        With(
            [&](const Seat& seat)
            {
                const March& back = seat.realm.Marches.at(HeroOf(seat, 801).Post.Target);
                EXPECT_EQ(SumOf(back.Load) > 0, isWorthIt) << minutesLater << " minutes later";
                EXPECT_EQ(Code(seat, KINGDOM_VIL_ABANDON,
                               {{"KingdomID", VILLAGE.KingdomID}, {"KingdomLandID", VILLAGE.LandID}}),
                          0);
            });
    }
}

TEST_F(LandsTest, AnArmyTurnsBackBeforeAShieldThatWasRaisedMeanwhile)
{
    Units before;
    With(
        [&](const Seat& seat)
        {
            Holding& town = Other(seat, "Murong Ba").holding;
            before = town.Units;
            Attack(seat, town.Place);
            town.Shield = Task::From(seat.now, 3600);
            EXPECT_EQ(Send(seat, Action::Attack, town.Place, {702}), Obstacle::ACTION_FAIL_ATTACK_SHIELD);
        });
    Skip(TimeSpan::FromMinutes(2));
    With([&](const Seat& seat) { EXPECT_EQ(Other(seat, "Murong Ba").holding.Units, before); });
}

TEST_F(LandsTest, NothingElseGoesWithALandThatIsLost)
{
    With(
        [](const Seat& seat)
        {
            const Seat palace = Palace(seat);
            const std::vector<Holding*> own = seat.realm.HoldingsOf(seat.lord);
            const int64_t villageID = (*std::ranges::find_if(own, &Holding::IsVillage))->ID;
            // Prepares explorers, a technology, a march and a caravan. They must all stay when another land is lost.
            seat.lord.CurrentID = palace.holding.ID;
            Lead(palace, PartyOf(palace), HeroOf(seat, 105));
            seat.lord.Arts.begin()->second.HoldingID = SecondTown(seat).ID;
            const int64_t marchID = seat.NewID(), caravanID = seat.NewID();
            seat.realm.Marches[marchID] = {
                .ID = marchID, .LordID = seat.lord.ID, .HomeID = SecondTown(seat).ID, .From = {BasesOf(0), 1}};
            seat.realm.Caravans[caravanID] = {
                .ID = caravanID, .FromID = seat.holding.ID, .ToID = Other(seat, "Old Kuang").holding.ID};

            for (const int64_t lostID : {villageID, BaseID({BasesOf(0), 14})})
            {
                Holding& lost = seat.realm.Holdings.at(lostID);
                Realm rest = seat.realm;
                rest.Holdings.erase(lostID);
                if (lost.IsArmyBase())
                    rest.FindHero(lost.GovernorID)->Post = {};
                GiveUp(seat, lost);
                rest.Channels = seat.realm.Channels; // this differs, since the land's lord gets an alert
                EXPECT_TRUE(seat.realm == rest) << lostID;
            }
        });
}

TEST_F(LandsTest, WhoMovesLeavesHisLegionAndThoseWhoseLeaderMovesAreInNone)
{
    const auto move = [&](int heroID)
    {
        With(
            [=](const Seat& seat)
            {
                Grant(seat, Resource::Food, 1e6);
                ASSERT_EQ(Send(seat, Action::Moving, SecondTown(seat).Place, {heroID}), 0);
            });
        Skip(TimeSpan::FromHours(3));
    };
    const auto legion = [&]
    {
        std::vector<int> members;
        With(
            [&](const Seat& seat)
            {
                if (const Corps* corps = seat.realm.CorpsOf(HeroOf(seat, 704).ID))
                    for (const auto& [position, id] : corps->Positions)
                        members.push_back(seat.realm.FindHero(id)->HeroID);
            });
        return members;
    };
    move(702);
    EXPECT_THAT(legion(), ElementsAre(701, 602, 704));
    move(602);
    EXPECT_THAT(legion(), ElementsAre(701, 704));
    move(801);
    EXPECT_THAT(legion(), IsEmpty());
}

TEST_F(LandsTest, ALegionThatMovesAsAWholeStaysOne)
{
    Corps before;
    With(
        [&](const Seat& seat)
        {
            Grant(seat, Resource::Food, 1e6);
            before = *seat.holding.CorpsOf(HeroOf(seat, 801).ID);
            ASSERT_EQ(Send(seat, Action::Moving, Palace(seat).holding.Place, {702, 701, 602, 704, 801}), 0);
        });
    Skip(TimeSpan::FromHours(3));
    With(
        [&](const Seat& seat)
        {
            const Corps* corps = Palace(seat).holding.CorpsOf(before.MasterID);
            ASSERT_TRUE(corps);
            EXPECT_EQ(corps->Positions, before.Positions);
            EXPECT_EQ(corps->Formation, before.Formation);
            EXPECT_THAT(FaultsOf(seat.world), IsEmpty());
        });
}

TEST_F(LandsTest, ALegionForWhichATownHasNoRoomEndsThereAndTheLordGetsALetter)
{
    With(
        [&](const Seat& seat)
        {
            Grant(seat, Resource::Food, 1e6);
            ASSERT_EQ(SecondTown(seat).Corps.size(), size_t(CorpsLimit(seat.At(SecondTown(seat)))));
            ASSERT_EQ(Send(seat, Action::Moving, SecondTown(seat).Place, {801, 701}), 0);
        });
    Skip(TimeSpan::FromHours(3));
    With(
        [&](const Seat& seat)
        {
            for (const int heroID : {801, 701, 602})
                EXPECT_FALSE(seat.realm.CorpsOf(HeroOf(seat, heroID).ID)) << heroID;
            EXPECT_EQ(LettersOfDisbanding(seat), 1);
            EXPECT_THAT(FaultsOf(seat.world), IsEmpty());
        });
}

TEST_F(LandsTest, OfALostTownsLegionsThoseThatAreAwayRemainWhileTheMainTownHasRoom)
{
    With(
        [](const Seat& seat)
        {
            Holding& town = SecondTown(seat);
            const int64_t atHomeID = seat.NewID(), leaderlessID = seat.NewID();
            town.Corps[atHomeID] = {.ID = atHomeID, .MasterID = HeroOf(seat.At(town), 404).ID, .Flag = 2};
            town.Corps[leaderlessID] = {.ID = leaderlessID, .Flag = 3};
            const size_t away = town.Corps.size() - 2, room = size_t(CorpsLimit(seat)) - seat.holding.Corps.size();
            ASSERT_EQ(away, 2u);
            ASSERT_EQ(room, 1u);
            GiveUp(seat, town);
            EXPECT_EQ(seat.holding.Corps.size(), size_t(CorpsLimit(seat)));
            EXPECT_FALSE(seat.holding.Corps.contains(atHomeID));
            EXPECT_EQ(LettersOfDisbanding(seat), 1);
            EXPECT_THAT(FaultsOf(seat.world), IsEmpty());
        });
}

TEST_F(LandsTest, AGuestWhoRetreatsFromAnArmyBaseTakesNobodyElseAlong)
{
    constexpr Place BASE{BasesOf(0), 6};
    With(
        [&](const Seat& seat)
        {
            const Holding& base = *LandAt(seat, BASE).holding;
            const int64_t hostID = base.GovernorID;
            const Holding* hosts = seat.realm.HomeOf(hostID);
            HeroOf(seat.At(SecondTown(seat)), 506).Post.Target = base.ID;
            ASSERT_EQ(Code(seat, ARMY_BASE_ABANDON, {{"KingdomID", BASE.KingdomID}, {"KingdomLandID", BASE.LandID}}),
                      0);
            EXPECT_EQ(seat.realm.HomeOf(hostID), hosts);
            EXPECT_TRUE(seat.realm.FindHero(hostID)->Post.IsIn(base.ID));
        });
}
} // namespace
} // namespace LocalServer
