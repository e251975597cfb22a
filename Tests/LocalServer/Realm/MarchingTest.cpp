// Tests of armies, scouts and patrols on their way.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Wording.h"
#include "LocalServer/Wire/Lands.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class MarchingTest : public RealmTest
{
protected:
    // Sends a hero to support this place. The hero arrives within an hour.
    static void SendSupporters(const Seat& seat, Place place)
    {
        Grant(seat, Resource::Food, 1e6);
        ASSERT_EQ(Send(seat, Action::Dispatch, place, {801}), 0);
    }

    // Gives this palace to the lord Dugu Xin while marches are on their way there.
    void LoseToDuguXin(Place palace)
    {
        Skip(TimeSpan::FromSeconds(5));
        With(
            [&](const Seat& seat)
            {
                GiveUp(seat, *LandAt(seat, palace).holding);
                FoundHolding(seat, Other(seat, "Dugu Xin").lord, KingdomLandType::Shrine, palace, "");
            });
    }

    static constexpr Place NEW_SITE{104, 10};

    // Sends pioneers from the town Plum Hollow to NEW_SITE, and then gives up Plum Hollow.
    static void SettleFromATownGivenUp(const Seat& seat)
    {
        seat.lord.Arts[TechnologyType::Physics].Level = 2;
        const Seat there = seat.At(*LandAt(seat, {104, 9}).holding);
        Grant(there, Resource::Food, 1e6);
        const int pioneer = Hire(there, 203).HeroID;
        ASSERT_EQ(Send(there, Action::Settlement, NEW_SITE, {pioneer}, Json::Object({{"Value", "New Hope"}})), 0);
        GiveUp(seat, there.holding);
    }

    // How many lines of the public chat tell of an army that turned back from a palace.
    static int64_t NewsOfRetreats(const Moment& moment)
    {
        return std::ranges::count(moment.realm.Channels.at(ChannelName().Key()).Lines,
                                  ChattingMessageClass::Shrine_Attack_Back, &ChatLine::Class);
    }

    // The outcomes of the attacks on the lord, as his battle reports tell them.
    static std::vector<Says> OutcomesFor(const Seat& seat)
    {
        std::vector<Says> outcomes;
        for (const auto& [id, mail] : seat.realm.Mailboxes.at(seat.lord.ID).Mails)
            if (mail.Type == MessageType::AttackEnemy)
                outcomes.push_back(Says(mail.Body.front().FormatID));
        return outcomes;
    }

    // Sends a rival's attack on the lord, with more soldiers than the lord can beat. Returns the attack's ID as text,
    // since an order to intercept the attack needs it in this form.
    static Json SufferAttack(const Seat& seat)
    {
        seat.holding.Shield = {};
        const Seat rival = Other(seat, "Dugu Xin");
        HeroOf(rival, 205).Units = {{102, 1000}};
        Grant(rival, Resource::Food, 1e6);
        EXPECT_EQ(Send(rival, Action::Attack, seat.holding.Place, {205}), 0);
        return std::to_string(seat.realm.Marches.begin()->first);
    }

    static void MeetAnAttack(const Seat& seat)
    {
        const Json attackID = SufferAttack(seat);
        ASSERT_EQ(Send(seat, Action::Intercept, {}, {203}, Json::Object({{"Value", attackID}})), 0);
    }
};

// The report of the last attack by the lord. With `AttackEnemy`, the report of the last attack on the lord.
const Mail& LastAttack(const Seat& seat, MessageType type = MessageType::AttackSelf)
{
    const auto& mails = seat.realm.Mailboxes.at(seat.lord.ID).Mails;
    return std::find_if(mails.rbegin(), mails.rend(), [=](const auto& entry) { return entry.second.Type == type; })
        ->second;
}

TEST_F(MarchingTest, AMarchThatIsRefusedCostsNothing)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Place neighbor = Other(seat, "Lady Mei").holding.Place;
            const Place site{103, 10};
            const Realm before = seat.realm;
            const auto load = [](double gold) { return Json::Object({{"GoldCount", gold}}); };
            EXPECT_EQ(Send(seat, Action::Attack, seat.holding.Place, {203}), Obstacle::ACTION_FAIL_ATTACK_OWN);
            EXPECT_EQ(Send(seat, Action::Attack, site, {203}), Obstacle::ACTION_FAIL_ABNORMAL);
            EXPECT_EQ(Send(seat, Action::Attack, neighbor, {203, 203}), Obstacle::ACTION_FAIL_ABNORMAL);
            EXPECT_EQ(Send(seat, Action::Scouting, neighbor, {203, 201}), Obstacle::ACTION_FAIL_SCOUT_MULTICORPS);
            EXPECT_EQ(Send(seat, Action::Moving, neighbor, {203}), Obstacle::ACTION_FAIL_MOVING_OTHER);
            EXPECT_EQ(Send(seat, Action::Settlement, neighbor, {203}), Obstacle::ACTION_FAIL_SETTLEMENT_OTHER);
            EXPECT_EQ(Send(seat, Action::Settlement, site, {203}), Obstacle::ACTION_FAIL_SETTLEMENT_COUNT);
            EXPECT_EQ(Send(seat, Action::TotalExploration, {}, {203}), Obstacle::ACTION_FAIL_RESEARCH);
            EXPECT_EQ(Send(seat, Action::Convoy, neighbor, {203}, load(1e6)), Obstacle::ACTION_FAIL_RESCOUNT);
            EXPECT_EQ(Send(seat, Action::Convoy, neighbor, {203}, load(2000)), Obstacle::ACTION_FAIL_CONVOYCOUNT);
            EXPECT_THROW(Send(seat, Action::Convoy, neighbor, {203}, load(-500)), BadRequest);
            EXPECT_THROW(Send(seat, Action::Attack, {103, 41}, {203}), BadRequest);
            const int64_t theirs = Other(seat, "Lady Mei").holding.Heroes.rbegin()->first;
            EXPECT_EQ(
                Send(seat, Action::Attack, {103, 21}, {}, Json::Object({{"HeroHiredIDList", Json::List({theirs})}})),
                Obstacle::ACTION_FAIL_ABNORMAL);
            EXPECT_TRUE(seat.realm == before);

            const int hitPoints = std::exchange(HeroOf(seat, 201).HitPoints, 0);
            EXPECT_EQ(Send(seat, Action::Scouting, neighbor, {201}), Obstacle::ACTION_FAIL_ABNORMAL) << "he has fallen";
            HeroOf(seat, 201).HitPoints = hitPoints;
            EXPECT_EQ(Send(seat, Action::Scouting, neighbor, {201}), 0);
            EXPECT_FALSE(seat.holding.Shield.IsRunning);
        });
}

TEST_F(MarchingTest, AVeteransMarchThatIsRefusedCostsNothingEither)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            constexpr Place SITE{103, 10}, CAMP{103, 21};
            constexpr int GOVERNOR = 902, GUEST = 406;
            const Holding &town = *seat.realm.HoldingsOf(seat.lord)[1], &rival = Other(seat, "Murong Ba").holding;
            GuildOf(seat, rival.OwnerID)->BankruptcyTime = seat.now;
            const Realm before = seat.realm;
            EXPECT_EQ(Send(seat, Action::Dispatch, rival.Place, {801}), Obstacle::ACTION_FAIL_BANKRUPTCYLANDDISPATCH);
            EXPECT_EQ(Send(Palace(seat), Action::Settlement, SITE, {805}), Obstacle::ACTION_FAIL_SETTLEMENT_SHRINE);
            EXPECT_EQ(Send(seat, Action::Convoy, CAMP, {801}), Obstacle::ACTION_FAIL_ABNORMAL);
            EXPECT_EQ(Send(seat, Action::BaseMoving, town.Place, {GOVERNOR}), Obstacle::ACTION_FAIL_ABNORMAL)
                << "that is no base";
            const int64_t own = HeroOf(seat, GUEST).ID, another = HeroOf(Other(seat, "Old Kuang"), GUEST).ID;
            for (const std::vector<int64_t>& guests : {std::vector{own, another}, {NONE}})
                EXPECT_EQ(Send(seat, Action::DispatchBack, {}, {}, Json::Object({{"HeroHiredIDList", guests}})),
                          Obstacle::ACTION_FAIL_INVALIDINPUT);
            EXPECT_TRUE(seat.realm == before);
            EXPECT_EQ(Send(seat, Action::Scouting, rival.Place, {105}), 0) << "scouts may go to anybody";
        });
}

TEST_F(MarchingTest, AVillageHasOnlyMercenariesAndNobodyThereIsWounded)
{
    static constexpr int HORSE_ARCHER = 203;
    Begin("veteran");
    const auto village = [](const Seat& seat) -> Holding&
    {
        const std::vector<Holding*> own = seat.realm.HoldingsOf(seat.lord);
        return **std::ranges::find_if(own, &Holding::IsVillage);
    };
    With(
        [&](const Seat& seat)
        {
            const Place place = village(seat).Place;
            EXPECT_EQ(Send(seat, Action::Moving, place, {801}), Obstacle::ACTION_FAIL_MOVING_OTHER);
            EXPECT_EQ(Send(seat, Action::Dispatch, place, {801}), Obstacle::ACTION_FAIL_ABNORMAL);
            EXPECT_EQ(Send(seat, Action::Convoy, place, {801}), Obstacle::ACTION_FAIL_ABNORMAL);

            village(seat).Units = {{HORSE_ARCHER, 1000}};
            const Seat rival = Other(seat, "Dugu Xin");
            Grant(rival, Resource::Food, 1e6);
            HeroOf(rival, 205).Units = {{302, 500}};
            ASSERT_EQ(Send(rival, Action::Attack, place, {205}), 0);
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [&](const Seat& seat)
        {
            EXPECT_LT(CountOf(village(seat).Units, HORSE_ARCHER), 1000);
            EXPECT_THAT(village(seat).Wounded, IsEmpty());
            for (const Phrase& line : LastAttack(seat, MessageType::AttackEnemy).Body)
                EXPECT_NE(line.FormatID, int64_t(Says::Wounded)) << "nobody can heal them";
        });
}

TEST_F(MarchingTest, AnArmyTurnsBackFromAVillageTooManyAndSaysWhy)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            Grant(seat, Resource::Food, 1e6);
            const int64_t city = seat.holding.Place.KingdomID;
            FoundHolding(seat, seat.lord, KingdomLandType::FarmVil, {city, 19}, "");
            ASSERT_EQ(VillageLimit(seat), 2);
            // Both may set out, since there is still room for one village.
            for (const auto& [heroID, land] : {std::pair(203, 15), {201, 16}})
            {
                HeroOf(seat, heroID).Units = {{504, 500}};
                ASSERT_EQ(Send(seat, Action::Attack, {city, land}, {heroID}), 0);
            }
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(EstateOf(seat, seat.lord).villages, 2);
            EXPECT_EQ(LastMail(seat).Body.front().FormatID, int64_t(Says::VillageTooMany));
        });
}

TEST_F(MarchingTest, AnAttackGoesItsWholeWayWhenItsInterceptionIsNoMore)
{
    Begin("settled");
    int64_t seconds = 0, wholeWay = 0;
    const auto intercept = [&](const Seat& seat)
    {
        seat.holding.Shield = {};
        const Seat rival = Other(seat, "Dugu Xin");
        Grant(rival, Resource::Food, 1e5);
        ASSERT_EQ(Send(rival, Action::Attack, seat.holding.Place, {205}), 0);
        March& attack = seat.realm.Marches.begin()->second;
        wholeWay = attack.Leg.Seconds;
        ASSERT_EQ(Send(seat, Action::Intercept, {}, {203}, Json::Object({{"Value", std::to_string(attack.ID)}})), 0);
        seconds = attack.Leg.Seconds;
        EXPECT_LT(seconds, wholeWay);
    };
    With(
        [&](const Seat& seat)
        {
            intercept(seat);
            seat.lord.Purse[Resource::Diamond] = 10'000;
            ASSERT_EQ(Buy(seat, NEW_START, "Shen Er"), 0);
            EXPECT_THAT(seat.realm.Marches, SizeIs(1));
            EXPECT_EQ(seat.realm.Marches.begin()->second.Leg.Seconds, wholeWay);
        });
    Skip(TimeSpan::FromDays(1));
    // In worlds of older versions, an attack may still refer to an interception that no longer exists. The test makes
    // such an attack.
    LogInAsGuest("another");
    With(
        [&](const Seat& seat)
        {
            EXPECT_THAT(seat.realm.Marches, IsEmpty());
            intercept(seat);
            seat.realm.Marches.erase(std::prev(seat.realm.Marches.end()));
            HeroOf(seat, 203).Post = {};
        });
    Skip(TimeSpan::FromSeconds(double(seconds)));
    With([&](const Seat& seat)
         { EXPECT_EQ(seat.realm.Marches.begin()->second.Leg.SecondsLeft(seat.now), wholeWay - seconds); });
}

TEST_F(MarchingTest, WhoIsCalledBackTurnsWhereHeStands)
{
    Begin("veteran");
    Task way;
    const auto hero = [](const Seat& seat) -> March& { return Get(seat.realm.Marches, HeroOf(seat, 801).Post.Target); };
    for (const double share : {0.01, 0.5, 0.99})
    {
        With(
            [&](const Seat& seat)
            {
                Grant(seat, Resource::Food, 1e6);
                ASSERT_EQ(Send(seat, Action::Convoy, {104, 9}, {801}, Json::Object({{"WoodCount", 20}})), 0);
                way = hero(seat).Leg;
            });
        const auto marched = int64_t(share * double(way.Seconds));
        Skip(TimeSpan::FromSeconds(double(marched)));
        With(
            [&](const Seat& seat)
            {
                Play(seat, KINGDOM_ACTION_BACK, {{"ActionID", hero(seat).ID}});
                const Task& wayBack = hero(seat).Leg;
                EXPECT_NEAR(wayBack.SecondsLeft(seat.now), marched, 1);
                EXPECT_EQ(wayBack.Seconds, way.Seconds) << "so the client shows him this far from home";
            });
        Skip(TimeSpan::FromSeconds(double(marched + 1)));
        With([&](const Seat& seat) { EXPECT_EQ(HeroOf(seat, 801).Post.Kind, PostKind::Idle); });
    }
}

TEST_F(MarchingTest, AnInterceptionIsReportedFromTheRoadAndNotFromTheTown)
{
    Begin("settled");
    With(MeetAnAttack);
    Skip(TimeSpan::FromDays(1));
    With([](const Seat& seat) { EXPECT_THAT(OutcomesFor(seat), ElementsAre(Says::LostOnRoad, Says::Lost)); });
}

TEST_F(MarchingTest, AnInterceptionIsReportedWithTheAttackedPlaceThoughItsTownIsGone)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            MeetAnAttack(seat);
            seat.lord.PrimaryID = FoundHolding(seat, seat.lord, KingdomLandType::Territory, {103, 10}, "").ID;
            GiveUp(seat, seat.holding);
        });
    Skip(TimeSpan::FromDays(1));
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(LastAttack(seat, MessageType::AttackEnemy).Body.front().Value,
                      Named(Says::Land + int(KingdomLandType::Territory)));
        });
}

TEST_F(MarchingTest, ADrawOnTheRoadStopsNoAttack)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            MeetAnAttack(seat);
            for (Hero* hero : {&HeroOf(seat, 203), &HeroOf(Other(seat, "Dugu Xin"), 205)})
            {
                hero->Units.clear();
                hero->HitPoints = 1'000'000;
            }
        });
    Skip(TimeSpan::FromDays(1));
    With([](const Seat& seat) { EXPECT_THAT(OutcomesFor(seat), ElementsAre(Says::DrawnOnRoad, _)); });
}

TEST_F(MarchingTest, TheReportsOfADrawTellWhichSideHadOnlyHeroesLeft)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            MeetAnAttack(seat);
            const Seat rival = Other(seat, "Dugu Xin");
            const March& attack = seat.realm.Marches.begin()->second;
            const March& interception = seat.realm.Marches.rbegin()->second;
            constexpr int64_t FEW = 1, MANY = 10'000'000;
            const auto expected = [](int64_t own, int64_t enemies)
            {
                const Says losses = own == 0       ? enemies == 0 ? Says::NoSoldiers : Says::NoneOfOurs
                                    : enemies == 0 ? Says::NoneOfTheirs
                                                   : Says::Losses;
                std::vector<Says> lines = {Says::DrawnOnRoad, losses};
                if (own == FEW)
                    lines.push_back(Says::OnlyHeroes);
                if (enemies == FEW)
                    lines.push_back(Says::OnlyEnemyHeroes);
                return lines;
            };
            const auto linesOf = [](const Mail& report)
            {
                std::vector<Says> lines;
                for (const Phrase& line : report.Body)
                    lines.push_back(Says(line.FormatID));
                if (lines.back() == Says::Wounded)
                    lines.pop_back();
                return lines;
            };
            for (const auto& [own, theirs] :
                 {std::pair(FEW, MANY), {MANY, FEW}, {MANY, MANY}, {0, MANY}, {MANY, 0}, {0, 0}})
            {
                for (const auto& [hero, count] : {std::pair(&HeroOf(seat, 203), own), {&HeroOf(rival, 205), theirs}})
                {
                    hero->Units = {{501, count}};
                    hero->HitPoints = 2'000'000'000;
                }
                EXPECT_FALSE(Skirmish(seat, attack, interception));
                EXPECT_EQ(linesOf(LastAttack(seat, MessageType::AttackEnemy)), expected(own, theirs));
                EXPECT_EQ(linesOf(LastAttack(rival)), expected(theirs, own));
            }
        });
}

TEST_F(MarchingTest, AnInterceptionGoesHomeWhenItsAttackIsCalledOffButNotWhenAnotherLordStartsAnew)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            MeetAnAttack(seat);
            const March& interception = seat.realm.Marches.rbegin()->second;
            const int64_t wholeWay = interception.Leg.Seconds + interception.SecondsBeyond;
            const Seat stranger = Other(seat, "Lady Mei");
            stranger.lord.Purse[Resource::Diamond] = 10'000;
            ASSERT_EQ(Buy(stranger, NEW_START, "Mei Er"), 0);
            EXPECT_NE(interception.OpponentID, NONE);
            Play(Other(seat, "Dugu Xin"), KINGDOM_ACTION_BACK, {{"ActionID", interception.OpponentID}});
            EXPECT_TRUE(interception.IsReturning);
            EXPECT_EQ(interception.Leg.Seconds, wholeWay);
        });
}

TEST_F(MarchingTest, OnceTheLeagueIsBankruptAnInterceptionIsNotFoughtOut)
{
    constexpr int GUARD = 203;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Json attackID = SufferAttack(seat);
            HeroOf(seat, GUARD).Units = {{101, 30}};
            const auto intercept = [&] {
                return Send(seat, Action::Intercept, {}, {GUARD}, Json::Object({{"Value", attackID}}));
            };
            Guild& guild = seat.realm.Guilds.begin()->second;
            JoinGuild(seat, guild, seat.lord.ID);
            guild.BankruptcyTime = seat.now;
            EXPECT_EQ(intercept(), Obstacle::ACTION_FAIL_BANKRUPTCYLANDATK);
            guild.BankruptcyTime = {};
            ASSERT_EQ(intercept(), 0);
            guild.BankruptcyTime = seat.now;
        });
    Skip(TimeSpan::FromDays(1));
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(TotalOf(HeroOf(seat, GUARD).Units), 30);
            EXPECT_EQ(HeroOf(seat, GUARD).Post.Kind, PostKind::Idle);
            EXPECT_EQ(HeroOf(Other(seat, "Dugu Xin"), 205).Post.Kind, PostKind::Idle);
        });
}

TEST_F(MarchingTest, LandsChangeHands)
{
    Begin("veteran");
    const Place shrine{100, SHRINE_LAND}, garrison{103, 14};
    With(
        [&](const Seat& seat)
        {
            HeroOf(seat, 801).Units = {{204, 20000}, {502, 900}};
            Grant(seat, Resource::Food, 1e6);
            ASSERT_EQ(Send(seat, Action::Attack, shrine, {701, 801}), 0);
            seat.lord.Arts[TechnologyType::Physics].Level = 2;
            // The lord has already beaten the garrison on this land, so he can found a town there.
            ASSERT_EQ(Send(seat, Action::Settlement, garrison, {602, 704}, Json::Object({{"Value", "New Hope"}})), 0);
            Conclude(seat, *GuildOf(seat), *GuildOf(seat, Other(seat, "Murong Ba").lord.ID), GuildDiplomacyStatus::War);
        });
    Skip(TimeSpan::FromHours(5));
    With(
        [&](const Seat& seat)
        {
            for (const auto& [place, governor] : {std::pair(shrine, 701), {garrison, 602}})
            {
                Holding* won = LandAt(seat, place).holding;
                ASSERT_TRUE(won && won->OwnerID == seat.lord.ID) << governor;
                EXPECT_EQ(seat.At(*won).Governor()->HeroID, governor);
                EXPECT_FALSE(seat.holding.CorpsOf(won->GovernorID));
            }
            EXPECT_TRUE(HeroOf(seat, 801).Post.IsAtHome());
            EXPECT_FLOAT_EQ(DecreesOf(seat, shrine.KingdomID).TaxRate, 0.02f) << "the least that his tax office takes";
            const Seat loser = Other(seat, "Murong Ba");
            EXPECT_EQ(LastMail(loser).Type, MessageType::AttackEnemy);
            const int64_t own = GuildOf(seat)->ID, theirs = GuildOf(seat, loser.lord.ID)->ID;
            EXPECT_THAT(TreatyBetween(seat, own, theirs)->BeatenIDs, ElementsAre(theirs));
            EXPECT_EQ(loser.holding.Heroes.size(), 5u) << "the shrine's governor has fled to the primary town";
        });
}

TEST_F(MarchingTest, WhoHearsOfPioneersOrAnArmyBeforeAPalaceAlsoHearsThatTheyTurnBack)
{
    using enum ChattingMessageClass;
    Begin("veteran");
    With(
        [&](const Seat& seat)
        {
            const Place palace{100, SHRINE_LAND}, site{103, 14};
            HeroOf(seat, 801).Units = {{204, 20000}};
            Grant(seat, Resource::Food, 1e6);
            seat.lord.Arts[TechnologyType::Physics].Level = 2;
            ASSERT_EQ(Send(seat, Action::Attack, palace, {701, 801}), 0);
            ASSERT_EQ(Send(seat, Action::Settlement, site, {602, 704}, Json::Object({{"Value", "New Hope"}})), 0);
            for (const auto& [id, march] : seat.realm.Marches)
                if (march.LordID == seat.lord.ID && (march.To == palace || march.To == site))
                    Play(seat, KINGDOM_ACTION_BACK, {{"ActionID", id}});
            const auto lastNews = [&](ChannelName channel)
            {
                const std::vector<ChatLine>& lines = seat.realm.Channels.at(channel.Key()).Lines;
                return std::pair(lines.at(lines.size() - 2).Class, lines.back().Class);
            };
            EXPECT_EQ(lastNews({}), std::pair(Shrine_Attack_Start, Shrine_Attack_Back));
            EXPECT_EQ(lastNews({ChattingChannel::K, site.KingdomID}), std::pair(Settle_Start, Settle_Back));

            // The chat didn't tell of the start of these marches, so it must not tell of their return.
            const Seat rival = Other(seat, "Dugu Xin");
            rival.holding.Shield = {};
            ASSERT_EQ(Send(seat, Action::Scouting, palace, {105}), 0);
            ASSERT_EQ(Send(seat, Action::Attack, rival.holding.Place, {702}), 0);
            for (const auto& [id, march] : seat.realm.Marches)
                if (march.LordID == seat.lord.ID)
                    Play(seat, KINGDOM_ACTION_BACK, {{"ActionID", id}});
            EXPECT_EQ(NewsOfRetreats(seat), 1);
        });
}

TEST_F(MarchingTest, TheChatTellsOfAnArmyThatIsBeatenOnItsWayToAPalace)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Seat palace = Palace(seat), rival = Other(seat, "Dugu Xin");
            Grant(rival, Resource::Food, 1e6);
            HeroOf(rival, 205).Units = {{101, 1}};
            ASSERT_EQ(Send(rival, Action::Attack, palace.holding.Place, {205}), 0);
            const Json attackID = std::to_string(seat.realm.Marches.rbegin()->first);
            ASSERT_EQ(Send(palace, Action::Intercept, {}, {805}, Json::Object({{"Value", attackID}})), 0);
        });
    Skip(TimeSpan::FromDays(1));
    With([](const Seat& seat) { EXPECT_EQ(NewsOfRetreats(seat), 1); });
}

TEST_F(MarchingTest, WhoStaysInAWonPalaceNoLongerLeadsTheOthersHome)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            HeroOf(seat, 701).Units = {{204, 20000}, {502, 900}};
            Grant(seat, Resource::Food, 1e6);
            ASSERT_EQ(Send(seat, Action::Attack, {100, SHRINE_LAND}, {701, 801}), 0);
            seat.realm.Marches.rbegin()->second.Leg.Seconds = 60;
        });
    Skip(TimeSpan::FromSeconds(70));
    With(
        [](const Seat& seat)
        {
            const Hero& leader = HeroOf(seat, 801);
            Json march;
            WriteMarch(march, seat, Get(seat.realm.Marches, leader.Post.Target));
            EXPECT_EQ(march.GetInt("CorpsFlagID"), seat.holding.CorpsOf(leader.ID)->Flag);
        });
}

TEST_F(MarchingTest, WhatIsSentToAFriendsPalaceIsNotForWhoeverHasTakenIt)
{
    Begin("veteran");
    const Place palace{100, SHRINE_LAND};
    With(
        [&](const Seat& seat)
        {
            SendSupporters(seat, palace);
            ASSERT_EQ(Send(seat, Action::Convoy, palace, {701}, Json::Object({{"WoodCount", 10}})), 0);
        });
    LoseToDuguXin(palace);
    Skip(TimeSpan::FromHours(5));
    With(
        [&](const Seat& seat)
        {
            EXPECT_EQ(HeroOf(seat, 801).Post.Kind, PostKind::Idle);
            EXPECT_EQ(AmountOf(seat.At(*LandAt(seat, palace).holding), Resource::Wood), 0);
        });
}

TEST_F(MarchingTest, WhoMarchesOnAPalaceFightsWhoeverHasTakenItMeanwhile)
{
    Begin("veteran");
    const Place palace{100, SHRINE_LAND};
    With(
        [&](const Seat& seat)
        {
            Grant(seat, Resource::Food, 1e6);
            ASSERT_EQ(Send(seat, Action::Attack, palace, {801}), 0);
        });
    LoseToDuguXin(palace);
    Skip(TimeSpan::FromHours(5));
    With([&](const Seat& seat) { EXPECT_EQ(LandAt(seat, palace).holding->OwnerID, seat.lord.ID); });
}

TEST_F(MarchingTest, GoodsForATownThatIsNoMoreComeBackAsTheyWere)
{
    Begin("veteran");
    int64_t seconds = 0;
    With(
        [&](const Seat& seat)
        {
            Holding& town = *LandAt(seat, {104, 9}).holding;
            ASSERT_EQ(Send(seat, Action::Convoy, town.Place, {801}, Json::Object({{"WoodCount", 20}})), 0);
            seconds = seat.realm.Marches.rbegin()->second.Leg.Seconds;
            GiveUp(seat, town);
        });
    Skip(TimeSpan::FromSeconds(double(seconds + 1)));
    With(
        [](const Seat& seat)
        {
            seat.lord.Purse[Resource::Diamond] = 10'000;
            const double wood = AmountOf(seat, Resource::Wood);
            EXPECT_EQ(Code(seat, KINGDOM_ACTION_CANCEL, {{"ActionID", HeroOf(seat, 801).Post.Target}}), 0);
            EXPECT_EQ(AmountOf(seat, Resource::Wood), wood + 20);
        });
}

TEST_F(MarchingTest, ALordLearnsThatHisSupportersAreBackFromALostPalace)
{
    Begin("veteran");
    const Place palace{100, SHRINE_LAND};
    With([&](const Seat& seat) { SendSupporters(seat, palace); });
    Skip(TimeSpan::FromHours(1));
    With(
        [&](const Seat& seat)
        {
            ASSERT_EQ(HeroOf(seat, 801).Post.Kind, PostKind::Guest);
            TakeNews(seat);
            GiveUp(seat, *LandAt(seat, palace).holding);
            EXPECT_EQ(HeroOf(seat, 801).Post.Kind, PostKind::Idle);
            EXPECT_TRUE(TakeNews(seat));
        });
}

TEST_F(MarchingTest, WhoeverHasSupportersInABattleIsToldOfIt)
{
    Begin("veteran");
    int64_t supporters = 0;
    With(
        [&](const Seat& seat)
        {
            supporters = TotalOf(HeroOf(seat, 801).Units);
            SendSupporters(seat, Other(seat, "Murong Ba").holding.Place);
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [](const Seat& seat)
        {
            const Seat attacker = Other(seat, "Dugu Xin"), host = Other(seat, "Murong Ba");
            for (const Seat& either : {attacker, host})
                Grant(either, Resource::Food, 1e7);
            HeroOf(attacker, 205).Units = {{204, 100'000}, {502, 5000}};
            TakeNews(seat);
            ASSERT_EQ(Send(attacker, Action::Attack, host.holding.Place, {205}), 0);
            EXPECT_TRUE(TakeNews(seat));
            seat.realm.Mailboxes.erase(seat.lord.ID);
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [&](const Seat& seat)
        {
            const auto tellsOfIt = [](const auto& entry)
            { return Text::Contains(entry.second.Title.Value, "Dugu Xin"); };
            for (const Seat& defender : {seat, Other(seat, "Murong Ba")})
            {
                const auto& mails = seat.realm.Mailboxes.at(defender.lord.ID).Mails;
                const auto report = std::ranges::find_if(mails, tellsOfIt);
                ASSERT_NE(report, mails.end()) << defender.lord.Name;
                EXPECT_EQ(report->second.Counts.contains(MessageItemType::Food), defender.lord.ID != seat.lord.ID)
                    << "the host's stores are no loss of his";
                const int64_t fallen = -report->second.Counts.at(MessageItemType::ArmUnit);
                EXPECT_EQ(fallen == supporters, defender.lord.ID == seat.lord.ID) << "nor are the host's soldiers";
                EXPECT_THAT(report->second.Body, Contains(Say(Says::OwnLosses, {Figure(fallen)})))
                    << "beside those of both";
            }
        });
}

TEST_F(MarchingTest, APalaceThatALordOfABankruptLeagueTakesLeviesNoTax)
{
    Begin("veteran");
    const Place palace{110, SHRINE_LAND};
    With(
        [&](const Seat& seat)
        {
            GuildOf(seat)->BankruptcyTime = seat.now;
            HeroOf(seat, 801).Units = {{204, 50'000}};
            Grant(seat, Resource::Food, 1e7);
            ASSERT_EQ(Send(seat, Action::Attack, palace, {701, 801}), 0);
        });
    Skip(TimeSpan::FromDays(1));
    With(
        [&](const Seat& seat)
        {
            ASSERT_TRUE(LandAt(seat, palace).holding);
            EXPECT_EQ(DecreesOf(seat, palace.KingdomID).TaxRate, 0);
        });
}

TEST_F(MarchingTest, PioneersFoundTheirTownAlsoWhenTheOneTheyCameFromIsGivenUp)
{
    Begin("veteran");
    With([](const Seat& seat) { SettleFromATownGivenUp(seat); });
    Skip(TimeSpan::FromHours(5));
    With([](const Seat& seat) { EXPECT_TRUE(LandAt(seat, NEW_SITE).holding); });
}

TEST_F(MarchingTest, PioneersFromATownThatIsGivenUpFoundNoneBeyondTheLimit)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            SettleFromATownGivenUp(seat);
            // Meanwhile the lord has founded other towns, up to the limit.
            for (int64_t city = 110; EstateOf(seat, seat.lord).towns < TownLimit(seat); ++city)
                FoundHolding(seat, seat.lord, KingdomLandType::Territory, {city, NEW_SITE.LandID}, "");
        });
    Skip(TimeSpan::FromHours(5));
    With([](const Seat& seat) { EXPECT_FALSE(LandAt(seat, NEW_SITE).holding); });
}

TEST_F(MarchingTest, WayAndTreatiesChangeAnAttackAndGoingAgainstFriendsCostsRepute)
{
    Begin("veteran");
    Skip(TimeSpan::FromDays(1)); // all of the lord's armies are back
    const auto attack = [&](const std::function<Place(const Seat&)>& target, double rate, int64_t repute)
    {
        With(
            [&](const Seat& seat)
            {
                Grant(seat, Resource::Food, 1e6);
                HeroOf(seat, 706).HitPoints = 1;
                const int64_t before = CountOf(seat.lord.Purse, Resource::Reputation);
                ASSERT_EQ(Send(seat, Action::Attack, target(seat), {706}), 0);
                EXPECT_EQ(before - CountOf(seat.lord.Purse, Resource::Reputation), repute);
            });
        Skip(TimeSpan::FromHours(12));
        With([&](const Seat& seat) { EXPECT_DOUBLE_EQ(LastAttack(seat).Battle->AttackRate, rate); });
    };
    const auto of = [](const char* name)
    {
        return [=](const Seat& seat)
        {
            const Seat target = Other(seat, name);
            target.holding.Shield = {};
            seat.realm.Personas[seat.lord.ID].Acquaintances[target.lord.ID].Liking = 7;
            return target.holding.Place;
        };
    };
    attack(of("Old Kuang"), 0.5, 100 + 10 + 7 * 2);
    attack(of("Shi Kuang"), 0.75, 50);
    attack(of("Dugu Xin"), 1.1, 0); // costs no reputation, since Dugu Xin is on the hit list of the lord's guild
    attack([](const Seat&) { return Place{111, 31}; }, 0.75, 0);
}

TEST_F(MarchingTest, AFarPalaceIsReachedThroughTheYellowTurbans)
{
    Begin("veteran");
    Skip(TimeSpan::FromDays(1)); // all of the lord's armies are back
    const Place palace{110, SHRINE_LAND};
    const auto attack = [&](int64_t riders)
    {
        With(
            [&](const Seat& seat)
            {
                Grant(seat, Resource::Food, 1e7);
                seat.lord.ShrineAction = {};
                HeroOf(seat, 801).Units = {{204, riders}};
                HeroOf(seat, 801).HitPoints = HeroOf(seat, 701).HitPoints = 500;
                ASSERT_EQ(Send(seat, Action::Attack, palace, {701, 801}), 0);
            });
        Skip(TimeSpan::FromDays(1));
    };
    const auto attacksReported = [](const Seat& seat)
    {
        return std::ranges::count_if(seat.realm.Mailboxes.at(seat.lord.ID).Mails,
                                     [](const auto& entry) { return entry.second.Type == MessageType::AttackSelf; });
    };
    int64_t before = 0;
    With(
        [&](const Seat& seat)
        {
            FoundHolding(seat, Other(seat, "Shi Kuang").lord, KingdomLandType::Shrine, palace, "\"Far Gate\"");
            before = attacksReported(seat);
        });
    attack(10);
    With(
        [&](const Seat& seat)
        {
            EXPECT_EQ(attacksReported(seat), before + 1);
            EXPECT_EQ(LastAttack(seat).Battle->Defender.Fighters.front().UnitType, 106) << "people, not bones";
            EXPECT_EQ(LastAttack(seat).Body.front(), Say(Says::LostOnRoad, {"\"Far Gate\""}));
            EXPECT_EQ(NewsOfRetreats(seat), 1);
            EXPECT_NE(LandAt(seat, palace).holding->OwnerID, seat.lord.ID);
        });
    attack(50'000);
    With(
        [&](const Seat& seat)
        {
            EXPECT_EQ(attacksReported(seat), before + 3);
            EXPECT_EQ(LandAt(seat, palace).holding->OwnerID, seat.lord.ID);
        });
}

TEST_F(MarchingTest, EachLordSetsTheYellowTurbansOnEachPalaceOnce)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            constexpr int NEAR = 100, FAR = 110;
            const Seat rival = Other(seat, "Dugu Xin");
            FoundHolding(seat, Other(seat, "Shi Kuang").lord, KingdomLandType::Shrine, {FAR, SHRINE_LAND}, "");
            for (const Seat& caller : {seat, rival})
                for (const Resource resource : {Resource::Diamond, Resource::Reputation})
                    Grant(caller, resource, 10'000);
            const auto call = [](const Seat& caller, int city) {
                return Code(caller, KINGDOM_ACTION_CALL, {{"KingdomID", city}, {"KingdomLandID", SHRINE_LAND}});
            };
            EXPECT_EQ(call(seat, NEAR), 0);
            const Lord paid = seat.lord;
            EXPECT_EQ(call(seat, NEAR), KingdomShrineCorpsCallCBData::CALL_FAIL_INVALID);
            EXPECT_EQ(seat.lord, paid);
            EXPECT_EQ(call(seat, FAR), 0);
            EXPECT_EQ(call(rival, NEAR), 0);
            EXPECT_THAT(seat.realm.HellArmies, SizeIs(3));
        });
}

TEST_F(MarchingTest, ScoutsSeeAsMuchAsLuckAndInformersLetThem)
{
    Begin("settled");
    Place target{103, 38};
    const auto scout = [&](double luck)
    {
        Server().Change([=](Conditions& conditions) { conditions.luck = luck; });
        With([&](const Seat& seat) { ASSERT_EQ(Send(seat, Action::Scouting, target, {105}), 0); });
        Skip(TimeSpan::FromHours(1));
        Mail report;
        With([&](const Seat& seat) { report = LastMail(seat); });
        return report;
    };
    using enum MessageImageType;
    struct Case
    {
        double luck;
        MessageImageType image;
        size_t counts;
        bool namesTroops = false;
    };
    constexpr Case OUTCOMES[] = {{0.999, ScoutingFail, 0},
                                 {0.8, ScoutingSuccessMore, 1},
                                 {0.6, ScoutingSuccessNormal, 5},
                                 {0.4, ScoutingSuccessGreat, 5, true},
                                 {0, ScoutingSuccessPerfect, 5, true}};
    for (const Case& one : OUTCOMES)
    {
        const Mail report = scout(one.luck);
        EXPECT_EQ(report.Image, one.image) << one.luck;
        EXPECT_EQ(report.Counts.size(), one.counts) << one.luck;
        EXPECT_EQ(std::ranges::count(report.Body, int64_t(Says::ScoutedUnits), &Phrase::FormatID) > 0, one.namesTroops)
            << one.luck;
    }
    With([](const Seat& seat) { seat.lord.Arts[TechnologyType::Intelligence].Level = 5; });
    EXPECT_EQ(scout(0.999).Image, ScoutingSuccessMore);

    With(
        [&](const Seat& seat)
        {
            Holding& town = Other(seat, "Lady Mei").holding;
            target = town.Place;
            town.Units.clear();
            for (auto& [id, hero] : town.Heroes)
                hero.Units.clear();
        });
    for (const double luck : {0.8, 0.0})
        EXPECT_EQ(scout(luck).Body.front().FormatID, int64_t(Says::ScoutedNobody)) << luck;
}

TEST_F(MarchingTest, ATotalPatrolFightsTheCampThatItFindsUnderItsCommander)
{
    Begin("veteran");
    Skip(TimeSpan::FromDays(1)); // all of the lord's armies are back
    for (const double luck : {0.999, 0.0})
    {
        Server().Change([=](Conditions& conditions) { conditions.luck = luck; });
        With([](const Seat& seat) { ASSERT_EQ(Send(seat, Action::TotalExploration, {}, {701, 801, 602}), 0); });
        Skip(TimeSpan::FromHours(12));
        With(
            [&](const Seat& seat)
            {
                const auto& mails = seat.realm.Mailboxes.at(seat.lord.ID).Mails;
                const auto search =
                    std::find_if(mails.rbegin(), mails.rend(),
                                 [](const auto& entry) { return entry.second.Type == MessageType::AllExplore; });
                const Mail& before = std::next(search)->second;
                EXPECT_EQ(before.Type == MessageType::AttackSelf && before.Battle->Attacker.CommanderHeroID == 701 &&
                              before.Battle->Defender.Name == Named(Says::YellowTurbans),
                          luck == 0);
                if (luck > 0)
                    return;
                std::set<int> places;
                for (const Fighter& fighter : before.Battle->Attacker.Fighters)
                    if (fighter.IsHero())
                        places.insert(fighter.Position);
                EXPECT_THAT(places, ElementsAre(-1, 0, 1)) << "who is in no legion stands beside it";
            });
    }

    // A patrol that loses against a camp brings nothing home.
    With(
        [](const Seat& seat)
        {
            for (const int heroID : {701, 801, 602})
            {
                HeroOf(seat, heroID).Units.clear();
                HeroOf(seat, heroID).HitPoints = 1;
            }
            ASSERT_EQ(Send(seat, Action::TotalExploration, {}, {701, 801, 602}), 0);
        });
    Skip(TimeSpan::FromHours(12));
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(LastMail(seat).Type, MessageType::AttackSelf);
            EXPECT_EQ(LastMail(seat).Image, MessageImageType::BattleLose);
        });
}
} // namespace
} // namespace LocalServer
