// Tests of army bases: how to get there, who may stay in them, and what they yield.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Army.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Realm/Wording.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Shop.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class BasesTest : public RealmTest
{
protected:
    // Heroes of the lord "veteran": the commander of the army base that he holds, the leaders of two other corps there,
    // and the leader of a corps at home.
    static constexpr int SHI = 601, DOU = 401, LIANG = 506, HAN = 801;

    void SetUp() override
    {
        RealmTest::SetUp();
        Begin("veteran");
    }

    static Place Base(int landID, int world = 0) { return {BasesOf(world), landID}; }

    static Seat At(const Seat& seat, int landID) { return {seat, seat.lord, *LandAt(seat, Base(landID)).holding}; }

    static Hero& Own(const Seat& seat, int heroID)
    {
        for (Holding* home : seat.realm.HoldingsOf(seat.lord))
            for (auto& [id, hero] : home->Heroes)
                if (hero.HeroID == heroID)
                    return hero;
        throw std::logic_error("he has no such hero");
    }

    // Allows the main town four corps: its own two, and two that move there from another town.
    static void MakeRoomForAllCorps(const Seat& town)
    {
        town.lord.Arts[TechnologyType::HorseRiding].Level = 2;
        ASSERT_EQ(CorpsLimit(town), 4);
    }

    // Sends the hero's whole corps on a march, and returns the reply's code.
    static int Order(const Seat& seat, Action type, Place to, int heroID, const Json& more = {},
                     int protocolID = ARMY_BASE_ACTION_START)
    {
        std::vector<int64_t> ids = {Own(seat, heroID).ID};
        if (const Corps* corps = seat.realm.CorpsOf(ids[0]))
            for (const auto& [position, id] : corps->Positions)
                ids.push_back(id);
        Json request = MarchRequest(type, to, ids);
        request.Merge(more);
        return Rules::Play(seat, protocolID, request)
            ->GetInt(protocolID == ARMY_BASE_ACTION_START ? "BaseActionResCode" : "ActionResCode");
    }

    static int Retreat(const Seat& seat, int landID)
    {
        return Play(seat, ARMY_BASE_ABANDON, {{"KingdomID", BasesOf(0)}, {"KingdomLandID", landID}})
            .GetInt("BaseRetreatResCode");
    }

    static int Appoint(const Seat& seat, int64_t hiredID)
    {
        return Play(seat, ARMY_BASE_LORDSELECT, {{"NewLordHeroHiredID", hiredID}}).GetInt("BaseChangeHeroResCode");
    }
};

TEST_F(BasesTest, OnlyAWholeCorpsOfAGuildGoesAndOnlyWhereAWayLeads)
{
    With(
        [](const Seat& town)
        {
            using Result = ArmyBaseActionStartCBData;
            const Seat capital = At(town, 1);
            const Json alone = Json::Object({{"HeroHiredIDList", std::vector{Own(town, HAN).ID}}});
            const auto load = [](const char* key, int count) { return Json::Object({{key, count}}); };
            EXPECT_EQ(Order(town, Action::Attack, Base(7), HAN), Result::ACTION_FAIL_INVALIDACTION);
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7), 702), Result::ACTION_FAIL_NOCORPS);
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7), DOU), Result::ACTION_FAIL_INVAIDHERO)
                << "he is at the capital";
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7, 1), HAN), Result::ACTION_FAIL_INVALIDWORLD);
            EXPECT_EQ(Order(town, Action::BaseScouting, Base(4), HAN), Result::ACTION_FAIL_UNABLEFROMTERRITORY)
                << "a stronghold";
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7), HAN, alone), Result::ACTION_FAIL_INVALIDCORPS);
            EXPECT_EQ(Order(capital, Action::BaseAttack, Base(7), SHI), Result::ACTION_FAIL_COMMANDER);
            EXPECT_EQ(Order(capital, Action::BaseConvoy, Base(6), LIANG, load("FoodCount", 900'000)),
                      Result::ACTION_FAIL_LACKRESOURCE);
            EXPECT_EQ(Order(capital, Action::BaseConvoy, Base(6), LIANG, load("WoodCount", 1)),
                      Result::ACTION_FAIL_RESONLYFOOD);
            EXPECT_EQ(Order(capital, Action::BaseAttack, Base(8), DOU), Result::ACTION_FAIL_INVALIDROUTE);
            EXPECT_EQ(Order(capital, Action::BaseAttack, Base(6), DOU), Result::ACTION_FAIL_UNABLEATKSCOUT)
                << "a guild mate's";
            EXPECT_EQ(Order(capital, Action::BaseMoving, Base(7), DOU), Result::ACTION_FAIL_UNABLEMOVCON);
            EXPECT_EQ(Order(capital, Action::BaseConvoy, Base(6), DOU, load("FoodCount", 100'000)),
                      Result::ACTION_FAIL_LACKCONVOY);
            EXPECT_EQ(Order(capital, Action::Attack, {103, 21}, DOU, {}, KINGDOM_ACTION_START),
                      Obstacle::ACTION_FAIL_ABNORMAL)
                << "a camp, from a base";
            EXPECT_EQ(Order(town, Action::BaseAttack, {103, 21}, HAN, {}, KINGDOM_ACTION_START),
                      Obstacle::ACTION_FAIL_ABNORMAL)
                << "a camp is no base";
            Guild &own = *GuildOf(town), &rivals = *GuildOf(Other(town, "Murong Ba"));
            Conclude(town, own, rivals, GuildDiplomacyStatus::Dependency);
            EXPECT_EQ(Order(capital, Action::BaseAttack, Base(2), DOU), Result::ACTION_FAIL_UNABLEATKSCOUT)
                << "a vassal's";
            Conclude(town, rivals, own, GuildDiplomacyStatus::Dependency);
            EXPECT_EQ(Order(capital, Action::BaseAttack, Base(2), DOU), Result::ACTION_FAIL_UNABLEATKSCOUT)
                << "the master's";
            LeaveGuild(town, own, town.lord.ID);
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7), HAN), Result::ACTION_FAIL_NOGUILD);
        });
}

TEST_F(BasesTest, ACorpsMovesIntoAMatesBaseWithItsLoadAsFoodAndCanBeGivenItsCommand)
{
    double food = 0;
    With(
        [&](const Seat& town)
        {
            food = AmountOf(At(town, 6), Resource::Food);
            AddUnits(Own(town, HAN).Units, 702, 300);
            town.realm.Regions[0].PublicSecurity = 500;
            Grant(town, Resource::Food, 200'000);
            EXPECT_EQ(
                Order(town, Action::BaseMoving, Base(6), HAN, Json::Object({{"WoodCount", 700}, {"GoldCount", 50}})),
                0);
            EXPECT_EQ(Own(town, HAN).Units.at(702), 285) << "half the peace, and half of the most that can be lost";
        });
    Skip(TimeSpan::FromHours(5));
    With(
        [&](const Seat& town)
        {
            using Result = ArmyBaseHireLordHeroCBData;
            const Seat guest = At(town, 6), host = town.At(guest.holding);
            EXPECT_EQ(AmountOf(guest, Resource::Food), food + 665 + 47);
            EXPECT_EQ(AmountOf(guest, Resource::Wood), 0);
            EXPECT_TRUE(Own(town, HAN).Post.IsIn(guest.holding.ID));
            EXPECT_NO_THROW(Play(town, SET_CURR_TERRITORY, {{"TerritoryID", guest.holding.ID}}));
            EXPECT_EQ(town.At(town.lord).holding.ID, guest.holding.ID);
            EXPECT_THROW(Play(town, SET_CURR_TERRITORY, {{"TerritoryID", BaseID(Base(2))}}), BadRequest) << "a rival's";

            EXPECT_THAT(Play(host, ARMY_BASE_OTHERUSER).GetList("ArmyBaseOtherUserInfoList"), SizeIs(1))
                << "of a corps, its master";
            EXPECT_EQ(Retreat(host, 6), ArmyBaseAbandonCBData::ABANDON_FAIL_EXISTOTHERS)
                << "a commander doesn't leave his mates behind";
            EXPECT_EQ(Appoint(guest, Own(town, HAN).ID), Result::HIRELORD_FAIL_NOTMINE);
            EXPECT_EQ(Appoint(host, Own(town, DOU).ID), Result::HIRELORD_FAIL_INVAILDHERO);
            EXPECT_EQ(Appoint(host, Own(town, 701).ID), Result::HIRELORD_FAIL_NOTCORPS);
            EXPECT_EQ(Appoint(host, NONE), Result::HIRELORD_FAIL_INVAILDHERO);
            const int64_t former = host.holding.GovernorID;
            EXPECT_EQ(Appoint(host, Own(town, HAN).ID), 0);
            EXPECT_EQ(guest.holding.OwnerID, town.lord.ID);
            EXPECT_EQ(Appoint(guest, former), Result::HIRELORD_FAIL_UNKNOWNFAIL) << "too soon";

            // A lord who leaves the guild loses his army bases. A base goes to a guild mate who has heroes there, or
            // else to nobody.
            LeaveGuild(town, *GuildOf(town), town.lord.ID);
            EXPECT_EQ(guest.holding.GovernorID, former);
            EXPECT_EQ(guest.holding.OwnerID, host.lord.ID);
            EXPECT_FALSE(LandAt(town, Base(1)).holding);
            EXPECT_TRUE(town.At(town.lord).IsPrimary());
            EXPECT_EQ(town.realm.Marches.at(Own(town, HAN).Post.Target).Type, Action::BaseReturn);
        });
}

TEST_F(BasesTest, ABeatenGarrisonGoesHomeAndSoDoesWhoeverWasOutFromALostBase)
{
    int64_t defenderID = NONE;
    With(
        [&](const Seat& town)
        {
            Holding& fort = *LandAt(town, Base(2)).holding;
            defenderID = fort.GovernorID;
            fort.Units.clear();
            town.realm.FindHero(defenderID)->Units.clear();
            EXPECT_EQ(Order(At(town, 1), Action::BaseAttack, Base(2), DOU), 0);
            EXPECT_EQ(Order(At(town, 1), Action::BaseScouting, Base(3), LIANG), 0);
            EXPECT_EQ(Retreat(town, 2), ArmyBaseAbandonCBData::ABANDON_FAIL_NOTMINE);
            EXPECT_EQ(Retreat(town, 7), ArmyBaseAbandonCBData::ABANDON_FAIL_EXCEPTION) << "nobody's";
            EXPECT_EQ(Retreat(town, 1), 0);
            EXPECT_EQ(DecreesOf(town, BasesOf(0)).Notice, "");
        });
    Skip(TimeSpan::FromHours(8));
    With(
        [&](const Seat& town)
        {
            const Holding& fort = At(town, 2).holding;
            EXPECT_EQ(fort.OwnerID, town.lord.ID);
            EXPECT_EQ(fort.GovernorID, Own(town, DOU).ID);
            EXPECT_THAT(HeroesAt(town, PostKind::Base, fort.ID), SizeIs(1));
            for (const Hero* hero : {town.realm.FindHero(defenderID), &Own(town, LIANG), &Own(town, SHI)})
                EXPECT_EQ(hero->Post.Kind, PostKind::Idle);
        });
}

TEST_F(BasesTest, OfAFallenBaseOnlyThoseCountAsWoundedWhoLieAtTheirHomes)
{
    With(
        [](const Seat& town)
        {
            const Holding& base = At(town, 6).holding;
            Own(town, LIANG).Post.Target = base.ID;
            Own(town, LIANG).Units = {{103, 300}};
            const Seat rival = Other(town, "Murong Ba");
            Hero& general = rival.holding.Heroes.begin()->second;
            general.Units = {{104, 60'000}};
            general.Post = {PostKind::March, town.NewID(), town.now};
            March march{.ID = general.Post.Target,
                        .Type = Action::BaseAttack,
                        .LordID = rival.lord.ID,
                        .HomeID = rival.holding.ID,
                        .LeaderID = general.ID,
                        .From = rival.holding.Place,
                        .To = base.Place};
            ASSERT_TRUE(Clash(rival, march, LandAt(town, base.Place)));
            const std::vector<Phrase>& report = LastMail(town).Body;
            EXPECT_THAT(report, Contains(Say(Says::Wounded, {Figure(240)})));
            EXPECT_EQ(report.back().FormatID, int64_t(Says::Fallen)) << "the wounded are part of the losses before";
        });
}

TEST_F(BasesTest, ACommanderWhoIsHurtAndStandsIsWellAfterANightInHisBase)
{
    With([](const Seat& town) { Own(town, SHI).HitPoints = 1; });
    Skip(TimeSpan::FromDays(1));
    With(
        [](const Seat& town)
        {
            const Hero& commander = Own(town, SHI);
            ASSERT_EQ(At(town, 1).holding.GovernorID, commander.ID);
            EXPECT_EQ(commander.HitPoints, ValuesOf(town, commander).hitPoints);
        });
}

TEST_F(BasesTest, TheSoldiersOfALordWhoLeavesHisBaseMakeItsNextLordsDrillsNoDearer)
{
    With(
        [](const Seat& town)
        {
            const Holding& base = At(town, 6).holding;
            ASSERT_GT(base.Units.at(103), 0);
            Own(town, LIANG).Post.Target = base.ID;
            const Price before = DrillPrice(town, 103, 100);
            LeaveGuild(town, *GuildOf(town), base.OwnerID);
            ASSERT_EQ(base.OwnerID, town.lord.ID);
            EXPECT_EQ(DrillPrice(town, 103, 100), before);
        });
}

TEST_F(BasesTest, WhoeverRetreatsFromABaseGoesToTheMainTown)
{
    int64_t corpsID = NONE;
    With(
        [&](const Seat& town)
        {
            ASSERT_NE(town.realm.HomeOf(Own(town, LIANG).ID), &town.holding);
            corpsID = town.realm.CorpsOf(Own(town, LIANG).ID)->ID;
            MakeRoomForAllCorps(town);
            EXPECT_EQ(Retreat(town, 1), 0);
        });
    Skip(TimeSpan::FromHours(8));
    With(
        [&](const Seat& town)
        {
            for (const int heroID : {SHI, DOU, LIANG})
            {
                EXPECT_EQ(town.realm.HomeOf(Own(town, heroID).ID), &town.holding) << heroID;
                EXPECT_EQ(Own(town, heroID).Post.Kind, PostKind::Idle) << heroID;
            }
            ASSERT_TRUE(town.holding.Corps.contains(corpsID));
            EXPECT_EQ(town.holding.Corps.at(corpsID).MasterID, Own(town, LIANG).ID);
        });
}

TEST_F(BasesTest, WhoStartsAnewLeavesHisBaseToTheMatesWhoStandInIt)
{
    With(
        [](const Seat& town)
        {
            Hero& mate = *town.realm.FindHero(At(town, 6).holding.GovernorID);
            mate.Post.Target = At(town, 1).holding.ID;
            town.lord.CurrentID = At(town, 10).holding.ID;
            town.lord.Purse[Resource::Diamond] = 5000;
            EXPECT_EQ(Buy(town, NEW_START, "Nobody"), 0);
            ASSERT_TRUE(LandAt(town, Base(1)).holding);
            EXPECT_EQ(LandAt(town, Base(1)).holding->GovernorID, mate.ID);
            for (const int heroID : {SHI, DOU})
                EXPECT_EQ(Own(town, heroID).Post.Kind, PostKind::Idle) << heroID;
            EXPECT_TRUE(town.At(town.lord).IsPrimary()) << "he was looking at another mate's base";
        });
}

TEST_F(BasesTest, ItsLordTakesTheFoodOfABaseHomeUnlessAMateTakesItOver)
{
    struct Case
    {
        const char* end;
        std::function<void(const Seat&)> act;
        // Whether the lord takes the food home even if guild mates have heroes in the base.
        bool takesItInAnyCase = false;
    };
    const Case cases[] = {
        {"a retreat", [](const Seat& town) { Retreat(town, 1); }},
        {"he leaves the league", [](const Seat& town) { Play(town, GUILD_LEAVE); }},
        {"a new start",
         [](const Seat& town)
         {
             town.lord.Purse[Resource::Diamond] = 5000;
             Buy(town, NEW_START, "Nobody");
         }},
        {"a bankruptcy", [](const Seat& town) { Play(town, GUILD_BANKRUPTCY); }, true},
    };
    With(
        [&](const Seat& player)
        {
            for (const Case& one : cases)
                for (const bool hasMates : {false, true})
                {
                    Realm realm = player.realm;
                    const Seat town = Moment{player.world, realm, player.book, player.conditions, player.now}.At(
                        realm.Lords.at(player.lord.ID));
                    const Seat own = At(town, 1), mates = At(town, 6);
                    ASSERT_NE(own.holding.OwnerID, mates.holding.OwnerID);
                    if (hasMates)
                    {
                        realm.FindHero(mates.holding.GovernorID)->Post.Target = own.holding.ID;
                        Own(town, LIANG).Post.Target = mates.holding.ID;
                    }
                    const double food = AmountOf(own, Resource::Food), before = AmountOf(town, Resource::Food);
                    one.act(town);
                    EXPECT_DOUBLE_EQ(AmountOf(AtHome(town, town.lord), Resource::Food) - before,
                                     hasMates && !one.takesItInAnyCase ? 0 : food)
                        << one.end << ", with mates: " << hasMates;
                }
        });
}

TEST_F(BasesTest, ABaseStaysItsLordsWhenAnotherLeagueIsBankruptOrAGuestLeavesHis)
{
    With(
        [](const Seat& town)
        {
            const int64_t baseID = At(town, 6).holding.ID, owner = At(town, 6).holding.OwnerID;
            const auto soldiers = [&]
            {
                const Holding* base = Find(town.realm.Holdings, baseID);
                return base ? TotalOf(base->Units) : 0;
            };
            const int64_t before = soldiers();
            ASSERT_GT(before, 0);
            Guild& guild = *GuildOf(town);
            const Member member = guild.Members.at(owner);
            guild.Members.erase(owner);
            ASSERT_EQ(Code(town, GUILD_BANKRUPTCY), 0);
            EXPECT_EQ(soldiers(), before);

            guild.Members[owner] = member;
            Own(town, HAN).Post = {PostKind::Base, baseID};
            ASSERT_EQ(Code(town, GUILD_LEAVE), 0);
            EXPECT_EQ(soldiers(), before);
        });
}

TEST_F(BasesTest, AFallenCommanderLeadsNobody)
{
    With(
        [](const Seat& town)
        {
            const Land fort = LandAt(town, Base(2));
            const auto defenders = [&] { return Army::Defending(town, fort).GetSide(); };
            EXPECT_GT(defenders().Leadership, 0);
            town.realm.FindHero(fort.holding->GovernorID)->HitPoints = 0;
            EXPECT_EQ(defenders().CommanderHeroID, -1);
            EXPECT_EQ(defenders().Leadership, 0);
            EXPECT_THAT(defenders().CommanderSkills, IsEmpty());
        });
}

TEST_F(BasesTest, WhoFallsInABaseIsHealedThereByTheTempleOfHisTown)
{
    With(
        [](const Seat& town)
        {
            using Result = StartHeroHealingCBData;
            const Seat capital = At(town, 1);
            const auto heal = [&](int64_t hiredID, int type = Result::ONE_HERO) {
                return Play(capital, START_HERO_HEALING, {{"HiredID", hiredID}, {"HealingType", type}})
                    .GetInt("HealingResCode");
            };
            town.lord.Purse[Resource::VIPPoint] = 0;
            Hero &standing = Own(town, DOU), &fallen = Own(town, LIANG), &atHome = Own(town, HAN);
            Hero& mate = *town.realm.FindHero(At(town, 6).holding.GovernorID);
            for (Hero* hero : {&fallen, &atHome, &mate})
                hero->HitPoints = 0;
            mate.Post.Target = capital.holding.ID;
            for (const Hero* hero : {&standing, &atHome, &mate})
                EXPECT_EQ(heal(hero->ID), Result::HEALING_FAIL_INVALIDHERO);
            EXPECT_EQ(heal(fallen.ID), 0);
            EXPECT_GT(fallen.HitPoints, 0);

            fallen.HitPoints = 0;
            for (int line = 1; line < TempleOfferCount(town); ++line)
                capital.holding.Healings[town.NewID()] = {fallen.HeroID, Task::From(town.now, 600)};
            EXPECT_EQ(heal(fallen.ID), Result::HEALING_FAIL_LIMITCOUNT);
            EXPECT_EQ(heal(NONE, Result::ALL_HEROES), 0);
            EXPECT_GT(fallen.HitPoints, 0);
            EXPECT_EQ(atHome.HitPoints + mate.HitPoints, 0);
            EXPECT_EQ(heal(NONE, Result::ALL_HEROES), Result::HEALING_FAIL_INVALIDHERO);
        });
}

TEST_F(BasesTest, TheAttributesOfWhoStandsInABaseCanBeRerolledThere)
{
    With(
        [](const Seat& town)
        {
            const auto reroll = [&](int heroID) {
                return Play(At(town, 1), RESET_HERO_STATS, {{"HiredID", Own(town, heroID).ID}})
                    .GetInt("StatResetResCode");
            };
            const Stats before = Own(town, LIANG).Plus;
            EXPECT_EQ(reroll(LIANG), 0);
            EXPECT_NE(Own(town, LIANG).Plus, before);
            EXPECT_EQ(reroll(HAN), HeroStatResetCBData::RESET_FAIL_INVALIDHERO) << "he is at home";
        });
}

TEST_F(BasesTest, AGuestEatsInHisHostsBaseAndCarriesNothingOff)
{
    With(
        [](const Seat& town)
        {
            const Seat guest = At(town, 6);
            Own(town, LIANG).Post.Target = guest.holding.ID;
            const double before = AmountOf(guest, Resource::Food);
            EXPECT_EQ(Order(guest, Action::BaseConvoy, Base(1), LIANG, Json::Object({{"FoodCount", 10}})),
                      ArmyBaseActionStartCBData::ACTION_FAIL_LACKRESOURCE);
            EXPECT_EQ(AmountOf(guest, Resource::Food), before);
            EXPECT_EQ(Order(guest, Action::BaseMoving, Base(1), LIANG), 0);
            EXPECT_LT(AmountOf(guest, Resource::Food), before);
        });
}

TEST_F(BasesTest, AGuildThatIsBankruptByTheArrivalTakesNoBase)
{
    With(
        [](const Seat& town)
        {
            ASSERT_EQ(Order(At(town, 1), Action::BaseAttack, Base(7), DOU), 0);
            GuildOf(town)->BankruptcyTime = town.now;
        });
    Skip(TimeSpan::FromHours(8));
    With(
        [](const Seat& town)
        {
            EXPECT_FALSE(LandAt(town, Base(7)).holding);
            EXPECT_TRUE(Own(town, DOU).Post.IsIn(At(town, 1).holding.ID));
        });
}

TEST_F(BasesTest, WhoLeavesTheLeagueTakesNoBaseAndReturnsToNoneOfIts)
{
    With(
        [](const Seat& town)
        {
            const Seat mates = At(town, 6);
            Own(town, LIANG).Post.Target = mates.holding.ID;
            Own(town, LIANG).Units = {{204, 50'000}};
            Grant(mates, Resource::Food, 1e7);
            ASSERT_EQ(Order(mates, Action::BaseAttack, Base(2), LIANG), 0);
            ASSERT_EQ(Code(town, GUILD_LEAVE), 0);
        });
    Skip(TimeSpan::FromDays(1));
    With(
        [](const Seat& town)
        {
            EXPECT_NE(At(town, 2).holding.OwnerID, town.lord.ID);
            EXPECT_EQ(Own(town, LIANG).Post.Kind, PostKind::Idle);
        });
}

TEST_F(BasesTest, ACorpsForWhichTheMainTownHasNoRoomRetreatsToItsOwnTown)
{
    With(
        [](const Seat& town)
        {
            const Holding* former = town.realm.HomeOf(Own(town, LIANG).ID);
            ASSERT_EQ(Retreat(town, 1), 0);
            EXPECT_EQ(town.holding.Corps.size(), size_t(CorpsLimit(town)));
            EXPECT_EQ(town.realm.HomeOf(Own(town, DOU).ID), &town.holding);
            EXPECT_EQ(town.realm.HomeOf(Own(town, LIANG).ID), former);
            EXPECT_TRUE(town.realm.CorpsOf(Own(town, LIANG).ID));
        });
}

TEST_F(BasesTest, ACorpsThatIsAwayOutlastsItsTown)
{
    With(
        [](const Seat& town)
        {
            const Place deserted = town.realm.HomeOf(Own(town, LIANG).ID)->Place;
            MakeRoomForAllCorps(town);
            TakeNews(town);
            ASSERT_EQ(Play(town, KINGDOM_TERR_ABANDON,
                           {{"KingdomID", deserted.KingdomID}, {"KingdomLandID", deserted.LandID}})["AbandonResCode"],
                      Json(0));
            std::multiset<int> flags;
            for (const auto& [id, corps] : town.holding.Corps)
                flags.insert(corps.Flag);
            EXPECT_THAT(flags, ElementsAre(0, 1, 2, 3));
            EXPECT_TRUE(TakeNews(town)) << "his client has to ask for them";
            EXPECT_EQ(Order(At(town, 1), Action::BaseAttack, Base(7), LIANG), 0);
        });
}

TEST_F(BasesTest, ACorpsThatIsOutFromABaseReturnsThereThoughItsTownIsNoMore)
{
    With(
        [](const Seat& town)
        {
            const Place deserted = town.realm.HomeOf(Own(town, LIANG).ID)->Place;
            ASSERT_EQ(Order(At(town, 1), Action::BaseScouting, Base(3), LIANG), 0);
            ASSERT_EQ(Play(town, KINGDOM_TERR_ABANDON,
                           {{"KingdomID", deserted.KingdomID}, {"KingdomLandID", deserted.LandID}})["AbandonResCode"],
                      Json(0));
        });
    Skip(TimeSpan::FromHours(8));
    With([](const Seat& town) { EXPECT_TRUE(Own(town, LIANG).Post.IsIn(At(town, 1).holding.ID)); });
}

TEST_F(BasesTest, WhoIsOutAloneStaysInHisTownWhenHisCorpsRetreatsToTheMainOne)
{
    With(
        [](const Seat& town)
        {
            const Holding& other = *town.realm.HomeOf(Own(town, LIANG).ID);
            ASSERT_EQ(Code(town, SET_PRIM_TERRITORY, {{"TerritoryID", other.ID}}), 0);
            const Json alone = Json::Object({{"HeroHiredIDList", std::vector{Own(town, 502).ID}}});
            ASSERT_EQ(Order(At(town, 1), Action::Convoy, other.Place, SHI, alone, KINGDOM_ACTION_START), 0);
            ASSERT_EQ(Retreat(town, 1), 0);
            const Corps* corps = town.realm.CorpsOf(Own(town, SHI).ID);
            ASSERT_TRUE(corps);
            EXPECT_TRUE(corps->Has(Own(town, 505).ID));
            EXPECT_FALSE(corps->Has(Own(town, 502).ID));
        });
}

TEST_F(BasesTest, OtherLordsHoldTheirFortsAndCapitalsWithAnArmy)
{
    const auto garrisons = [&]
    {
        std::map<KingdomLandType, int64_t> fewest;
        With(
            [&](const Seat& seat)
            {
                for (const auto& [id, base] : seat.realm.Holdings)
                    if (base.IsArmyBase() && base.OwnerID != seat.lord.ID)
                        fewest[base.Kind] =
                            std::min(fewest.contains(base.Kind) ? fewest[base.Kind] : 1'000'000, TotalOf(base.Units));
            });
        return fewest;
    };
    const std::map<KingdomLandType, int64_t> fewest = garrisons();
    EXPECT_GT(fewest.at(KingdomLandType::ArmyBaseStronghold), 2000);
    EXPECT_GT(fewest.at(KingdomLandType::ArmyBaseCapital), 5000);
    With(
        [](const Seat& seat)
        {
            for (auto& [id, base] : seat.realm.Holdings)
                if (base.Kind == KingdomLandType::ArmyBaseCapital && base.OwnerID != seat.lord.ID)
                    base.Units = {{103, 500}, {302, 400}}; // as in worlds of older versions
        });
    Skip(TimeSpan::FromDays(1));
    EXPECT_EQ(garrisons(), fewest);

    const auto isMannedAgain = [&](bool isMarchedOn)
    {
        With(
            [&](const Seat& seat)
            {
                for (auto& [id, base] : seat.realm.Holdings)
                    if (base.Kind == KingdomLandType::ArmyBaseStronghold && base.OwnerID != seat.lord.ID)
                    {
                        base.Units = {{103, 500}};
                        seat.realm.Marches[id] = {.ID = id,
                                                  .Type = Action::BaseAttack,
                                                  .LordID = seat.lord.ID,
                                                  .HomeID = seat.holding.ID,
                                                  .LeaderID = Own(seat, HAN).ID,
                                                  .From = seat.holding.Place,
                                                  .To = base.Place,
                                                  .IsReturning = !isMarchedOn,
                                                  .Leg = Task::From(seat.now, 30 * 3600)};
                    }
            });
        Skip(TimeSpan::FromDays(1));
        const bool isManned = garrisons() == fewest;
        With([](const Seat& seat) { seat.realm.Marches.clear(); });
        return isManned;
    };
    EXPECT_FALSE(isMannedAgain(true)) << "whoever marches on a fort meets those whom his scouts have seen";
    EXPECT_TRUE(isMannedAgain(false));
}

TEST_F(BasesTest, TheWayToABaseTiresNobodyHoweverFarHisCityLies)
{
    With(
        [](const Seat& town)
        {
            Own(town, HAN).Units = {{103, 1000}, {703, 100}}; // the second type carries the food for the way
            ASSERT_EQ(Order(town, Action::BaseAttack, Base(7), HAN), 0);
            town.realm.Marches.rbegin()->second.From.KingdomID = 120;
        });
    Skip(TimeSpan::FromDays(3));
    With(
        [](const Seat& town)
        {
            const auto& mails = town.realm.Mailboxes.at(town.lord.ID).Mails;
            const auto report = std::find_if(mails.rbegin(), mails.rend(),
                                             [](const auto& entry) { return entry.second.Battle.has_value(); });
            ASSERT_NE(report, mails.rend());
            EXPECT_EQ(report->second.Battle->Attacker.LordID, town.lord.ID);
            EXPECT_EQ(report->second.Battle->AttackRate, 1);
        });
}

TEST_F(BasesTest, FromATownACorpsAlsoMovesToTheCapital)
{
    With(
        [](const Seat& town)
        {
            Grant(town, Resource::Food, 200'000);
            AddUnits(Own(town, HAN).Units, 702, 300);
            EXPECT_EQ(Order(town, Action::BaseMoving, Base(1), HAN), 0);
        });
}

TEST_F(BasesTest, FromABaseACorpsReturnsToItsOwnTownWhole)
{
    With(
        [](const Seat& town)
        {
            for (const int commander : {DOU, LIANG})
                EXPECT_EQ(Order(At(town, 1), Action::Moving, town.realm.HomeOf(Own(town, commander).ID)->Place,
                                commander, {}, KINGDOM_ACTION_START),
                          0)
                    << commander;
        });
    Skip(TimeSpan::FromHours(3));
    With(
        [](const Seat& town)
        {
            EXPECT_EQ(Own(town, LIANG).Post.Kind, PostKind::Idle);
            EXPECT_TRUE(town.realm.CorpsOf(Own(town, LIANG).ID));
        });
}

TEST_F(BasesTest, TheCapitalsGuildTaxesEachDealOfItsWorldAndEachDaysUnseenTrade)
{
    const auto collected = [](const Seat& seat)
    { return std::exchange(GuildOf(seat)->Stock[GuildResourceType::BloodTax], 0); };
    int64_t ofADay = 0;
    With(
        [&](const Seat& town)
        {
            collected(town);
            std::map<GuildResourceType, int64_t>& stock = GuildOf(town)->Stock;
            const int64_t silver = stock[GuildResourceType::Gold];
            EXPECT_EQ(PayCapitalTax(town, 0, 1000), 50);
            EXPECT_EQ(stock[GuildResourceType::Gold], silver + 50) << "which can be spent";
            EXPECT_GT(PayCapitalTax(town, 1, 1000), 0) << "to the guild of that world";
            EXPECT_EQ(collected(town), 50);
            town.realm.Errands.clear();
            Grant(town, Resource::TradeGoods, 1);
            Play(town, REQUEST_TRADE, {{"RTerritoryID", Other(town, "Lady Mei").holding.ID}});
        });
    Skip(TimeSpan::FromMinutes(1));
    With([&](const Seat& town) { EXPECT_GT(collected(town), 0) << "of a caravan"; });
    Skip(TimeSpan::FromHours(25));
    With(
        [&](const Seat& town)
        {
            ofADay = collected(town);
            EXPECT_GT(ofADay, 1000);
            Play(At(town, 1), ARMY_BASE_MANAGE, {{"RequestType", 1}, {"TaxRate", 0.1}});
        });
    Skip(TimeSpan::FromHours(48));
    With(
        [&](const Seat& town)
        {
            EXPECT_NEAR(collected(town), 4 * ofADay, ofADay / 20) << "two days at twice the rate, of towns that grow";
            Retreat(town, 1);
        });
    Skip(TimeSpan::FromHours(48));
    With([&](const Seat& town) { EXPECT_EQ(collected(town) + PayCapitalTax(town, 0, 1000), 0); });
}

TEST_F(BasesTest, AVillageYieldsByItsRegionAndByTheHour)
{
    With(
        [](const Seat& town)
        {
            for (auto& [id, hero] : town.holding.Heroes)
                hero.Post = {};
            const auto hold = [&](double hours)
            {
                for (Holding* holding : town.realm.HoldingsOf(town.lord))
                    holding->Occupied = town.now.AddHours(-hours);
            };
            // The gifts in the last mail: the sum of the four basic resources, and the sum of the elements.
            const auto gifts = [&]
            {
                std::pair<double, double> sums;
                for (const Reward& gift : LastMail(town).Gifts)
                    (std::ranges::count(CARGO, gift.RewardType) ? sums.first : sums.second) += double(gift.RewardCount);
                return sums;
            };
            // Requests the town's next report, and returns its gifts.
            const auto yield = [&](int sentiment, int prosperity, double hours = 1)
            {
                town.realm.Regions[0] = {.PeopleMind = sentiment, .Prosperity = prosperity};
                town.holding.NextReport = town.now.AddHours(1 - hours);
                Play(town, TERRITORY_REPORT);
                return gifts();
            };
            hold(100);
            const double plain = yield(0, 0).first;
            EXPECT_GE(plain, 400);
            EXPECT_NEAR(yield(0, 1000).first, plain * 1.2, 8);
            EXPECT_NEAR(yield(1000, 0).first, plain * 1.2, 8);
            EXPECT_NEAR(yield(0, 0, 8).first, plain * 8, 16) << "a night's, as its page tells of an hour";
            EXPECT_NEAR(yield(0, 0, 72).first, plain * 24, 48) << "but no more than a day's";
            EXPECT_LE(yield(0, 0).second, 2);
            EXPECT_NEAR(yield(0, 0, 24).second, 12, 2) << "6 a day from each of two";
            EXPECT_NEAR(yield(0, 0, 72).second, 12, 2) << "and no more";

            town.lord.PrimaryChanged = town.now.AddHours(-3);
            EXPECT_NEAR(yield(0, 0, 8).first, plain * 3, 8) << "the rest went to the former main town";
            hold(2);
            EXPECT_NEAR(yield(0, 0, 8).first, plain * 2, 8) << "nothing from before it was his";
            hold(-1);
            EXPECT_NEAR(yield(0, 0, 8).first, plain, 4)
                << "but each report brings an hour's, also in the past that a new lord starts with";
            Own(town, HAN).Post = {PostKind::Patrol, NONE, town.now.AddHours(-8)};
            EXPECT_NEAR(yield(0, 0, 8).first, yield(0, 0).first, 8) << "a patrol has made one round";

            Own(town, HAN).Post = {};
            hold(100);
            town.holding.NextReport = town.now.AddHours(-2);
            const std::vector<Holding*> holdings = town.realm.HoldingsOf(town.lord);
            ASSERT_EQ(Code(town, SET_PRIM_TERRITORY, {{"TerritoryID", holdings[1]->ID}}), 0);
            EXPECT_NEAR(gifts().first, plain * 3, 8) << "three hours', though another town becomes the main one";

            holdings[1]->NextReport = town.now;
            const Place village = (*std::ranges::find_if(holdings, &Holding::IsVillage))->Place;
            ASSERT_EQ(
                Code(town, KINGDOM_VIL_ABANDON, {{"KingdomID", village.KingdomID}, {"KingdomLandID", village.LandID}}),
                0);
            EXPECT_NEAR(gifts().first, plain, 8) << "both villages', though one of them is given up";
        });
}

TEST_F(BasesTest, SentimentSinksByTheWeekAndRisesWithTheQuestsOfGuilds)
{
    const auto sentiment = [](const Seat& town) { return town.realm.Regions.at(0).PeopleMind; };
    With([&](const Seat& town) { EXPECT_EQ(sentiment(town), 620); });
    Skip(TimeSpan::FromDays(15));
    With(
        [&](const Seat& town)
        {
            EXPECT_EQ(sentiment(town), 559);
            QuestLog& log = town.realm.QuestLogs[GuildOf(town)->ID];
            log.Missions.clear();
            Mission& mission = Offer(town, log, 901, 1);
            TakeMission(town, log, mission);
            EXPECT_EQ(Play(town, GUILD_QUEST_PROGRESS_END, {{"OrderedID", mission.ID}})["QuestResCode"], Json(0));
            EXPECT_EQ(sentiment(town), 599);
        });
}

TEST_F(BasesTest, WhoBuysAtAMatesBasePaysForHisOwnTown)
{
    constexpr int BUILDERS = 312, DAYS_SILVER = 321, SHIELD = 301, TOWN_NAME = 404;
    With(
        [](const Seat& town)
        {
            const Seat guest = At(town, 6);
            Lord& mate = town.At(guest.holding).lord;
            ASSERT_NE(mate.ID, town.lord.ID);
            town.lord.CurrentID = guest.holding.ID;
            const auto diamonds = [&] { return AmountOf(town, Resource::Diamond); };
            const auto buy = [&](int id, const char* text = "")
            {
                return Play(guest, SHOPITEM_BUY,
                            {{"ShopItemID", id}, {"TerritoryID", NONE}, {"StringValue", text}, {"ExtensionCount", -1}});
            };
            const double before = diamonds(), silver = town.holding.Stocks.at(Resource::Gold).Rate;
            const Lord untouched = mate;
            const int lines = LineLimit(town, Line::Construction);
            EXPECT_EQ(buy(BUILDERS)["BuyItemResCode"], Json(0));
            EXPECT_EQ(diamonds(), before - 600);
            EXPECT_EQ(LineLimit(town, Line::Construction), lines + 1);
            EXPECT_EQ(buy(BUILDERS)["BuyItemResCode"], Json(0));
            EXPECT_EQ(diamonds(), before - 600 - 1200) << "the second is dearer";
            EXPECT_EQ(buy(TOWN_NAME, "Sand Fort")["BuyItemResCode"], Json(BuyShopItemCBData::BUY_FAIL_INVALID));

            town.holding.Boosts.clear();
            RenewRates(town);
            const double plain = town.holding.Stocks.at(Resource::Gold).Rate;
            EXPECT_LT(plain, silver);
            EXPECT_THAT(buy(DAYS_SILVER)["ItemUsingList"].Items(), SizeIs(town.lord.Boosts.size() + 1));
            EXPECT_EQ(town.holding.Stocks.at(Resource::Gold).Rate, silver) << "from now on, though he is away";
            EXPECT_EQ(buy(SHIELD)["BuyItemResCode"], Json(0));
            EXPECT_TRUE(town.holding.Shield.IsRunning);
            EXPECT_FALSE(guest.holding.Shield.IsRunning);
            EXPECT_THAT(guest.holding.Boosts, IsEmpty());
            EXPECT_EQ(mate, untouched);
        });
}

TEST_F(BasesTest, OnlyTheCapitalsLordDecreesAndItsGiftsGoToHisTown)
{
    With(
        [](const Seat& town)
        {
            using Result = ArmyBaseManageCBData;
            const Seat capital = At(town, 1);
            const auto tax = [](const Seat& seat, double rate) {
                return Play(seat, ARMY_BASE_MANAGE, {{"RequestType", 1}, {"TaxRate", rate}})
                    .GetInt("BaseManageResCode");
            };
            const auto post = [&](const char* notice) {
                return Play(capital, ARMY_BASE_MANAGE, {{"RequestType", 0}, {"Notice", notice}})
                    .GetInt("BaseManageResCode");
            };
            EXPECT_EQ(tax(town, 0.02), Result::MANAGE_FAIL_NOTCOMMANDER);
            EXPECT_EQ(tax(At(Other(town, "Lady Mei"), 1), 0.02), Result::MANAGE_FAIL_NOTCOMMANDER);
            EXPECT_EQ(tax(capital, 0.11), Result::MANAGE_FAIL_TAXINVALID);
            EXPECT_EQ(tax(capital, 0.1), 0);
            EXPECT_EQ(tax(capital, 0.01), Result::MANAGE_FAIL_TIMEINTERVAL);
            EXPECT_EQ(post("x"), Result::MANAGE_FAIL_INPUT);
            town.lord.Purse[Resource::Diamond] = 19;
            EXPECT_EQ(post("Paid"), 0);
            EXPECT_EQ(post("Paid"), 0) << "what hangs there already is free";
            EXPECT_EQ(post("Unpaid"), Result::MANAGE_FAIL_LACKDIA);
            EXPECT_EQ(DecreesOf(town, BasesOf(0)).Notice, "Paid");

            const size_t heroes = town.holding.Heroes.size();
            Grant(capital, Reward{Resource::TakeHeroCard, 1, 102});
            EXPECT_EQ(town.holding.Heroes.size(), heroes + 1);
        });
}
} // namespace
} // namespace LocalServer
