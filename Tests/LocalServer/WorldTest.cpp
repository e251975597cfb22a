#include "Engine/Data/Files.h"
#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/WorldFile.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Network/Http/ReplyReader.h"
#include "Tests/Support/ServerTest.h"

using namespace testing;
namespace fs = std::filesystem;

namespace LocalServer
{
namespace
{
constexpr int PAY_AND_FAIL = 990'001;

void PayAndFail(Turn& turn)
{
    Grant(turn, Resource::Diamond, -100);
    turn.holding.SlotAt(99);
}

const Rules RULES = {{PAY_AND_FAIL, PayAndFail}};

class WorldTest : public ServerTest
{
protected:
    static fs::path File() { return App().Device().dataFolder / "LocalServer" / "World.json"; }
    static fs::path OtherFile() { return App().Device().dataFolder / "Other.json"; }

    // Sends the request. Returns the reply, or only its "ResCode" if that is not 0.
    Json Send(int protocolID, std::vector<Json::Member> fields = {})
    {
        Json reply;
        const int code =
            ASK(Send(protocolID, fields, callBack, [&](const Json& all, CommonCBData&) { reply = all; }))->ResCode;
        return code == 0 ? reply : Json(code);
    }

    void SignInAs(const char* start, const char* loginID = "guest")
    {
        StartAs(start);
        LogInAsGuest(loginID);
    }
};

TEST_F(WorldTest, WhatWasAnsweredIsOnTheDiskAndAskingAgainWritesNothing)
{
    SignInAs("veteran");
    Skip(TimeSpan::FromHours(30));
    const Json holding = Send(TERRITORY_INFO);
    World live;
    Server().WithLord([&](const Seat& seat) { live = seat.world; });
    fs::copy(File(), OtherFile());
    EXPECT_TRUE(WorldFile(OtherFile(), 0).TheWorld() == live) << "a field is not named in its RECORD";

    fs::remove(File());
    Skip({});
    for (const int id : {USER_INFO, TERRITORY_LIST, TERRITORY_INFO, LORDINFO, TERRITORY_ITEMUSING_LIST})
        Send(id);
    EXPECT_FALSE(fs::exists(File()));

    fs::copy(OtherFile(), File());
    Restart();
    LogInAsGuest();
    EXPECT_EQ(Send(TERRITORY_INFO)["HeroList"], holding["HeroList"]);
    EXPECT_GE(Server().Now(), DateTime(2026, 4, 16, 16)) << "what was skipped stays skipped";
}

TEST_F(WorldTest, ARuleThatFailsLeavesNothingBehind)
{
    LogInAsGuest();
    EXPECT_EQ(Send(PAY_AND_FAIL), Json(ResCode::FAIL));
    EXPECT_EQ(Send(USER_INFO)["DiamondCount"], Json(300));

    const Json nested = *Json::Parse(std::string(126, '[') + std::string(126, ']'));
    EXPECT_EQ(Send(CHANGE_GAMEID_INFO, {{"Password", "plum-blossom"}, {"Email", nested}}), Json(ResCode::FAIL));
    EXPECT_THROW(Rules({{PAY_AND_FAIL, PayAndFail}}), std::logic_error);
}

TEST_F(WorldTest, AnAddressIsNoLongerThanAFormTakes)
{
    OpenSession();
    const std::vector<Json::Member> endless = {{"LoginType", 0}, {"LoginID", std::string(255, 'a')}, {"ServerType", 1}};
    EXPECT_NE(Send(LOGIN, endless)["LoginResCode"], Json(0));
}

TEST_F(WorldTest, AFileThatIsInUseOrCannotBeReadIsLeftAlone)
{
    EXPECT_THAT([] { WorldFile(File(), 0); }, ThrowsMessage<std::runtime_error>(HasSubstr("another game")));
    fs::create_directories(OtherFile() / "in the way");
    EXPECT_THROW(WorldFile(OtherFile(), 0), UnreadableFile);
}

TEST_F(WorldTest, AGameThatAnotherProgramPutsThereIsNotWrittenOver)
{
    const std::string other = OtherFile().string() + ".other";
    WriteFile(OtherFile(), R"({"Format": 1, "Accounts": []})");
    WorldFile file(OtherFile(), 0);
    const auto save = [&]
    {
        file.TheWorld().NewID();
        return file.Commit();
    };
    const auto replaceBy = [](const std::string& text, int hoursAgo)
    {
        WriteFile(OtherFile(), text);
        fs::last_write_time(OtherFile(), fs::file_time_type::clock::now() - std::chrono::hours(hoursAgo));
    };
    for (const int hoursAgo : {1, -1})
    {
        replaceBy(ReadFile(OtherFile()).value(), hoursAgo);
        EXPECT_TRUE(save() && save());
    }
    EXPECT_FALSE(fs::exists(other)) << "a network disk may change the time of the same game";

    replaceBy("a newer game", 0);
    EXPECT_TRUE(save() && save());
    replaceBy("a backup", 1);
    EXPECT_TRUE(save());
    EXPECT_EQ(ReadFile(other), "a newer game");
    EXPECT_EQ(ReadFile(other + "2"), "a backup");
    EXPECT_THAT(TakeWarnings(), ElementsAre(HasSubstr(other), HasSubstr(other + "2")));

    fs::create_directory(other + "3");
    replaceBy("a third game", 1);
    EXPECT_FALSE(save()) << "it can't be kept elsewhere";
    EXPECT_EQ(ReadFile(OtherFile()), "a third game");
}

TEST_F(WorldTest, TheLockIsOpenForWritingSinceANetworkDiskKnowsNoOther)
{
    const fs::path lock = File().string() + ".lock";
    std::error_code ignored;
    fs::perms access{};
    for (const fs::directory_entry& open : fs::directory_iterator("/proc/self/fd"))
        if (fs::read_symlink(open, ignored) == lock)
            access = open.symlink_status().permissions();
    EXPECT_NE(access & fs::perms::owner_write, fs::perms::none);
}

TEST_F(WorldTest, AWorldOfAnEarlierVersionKeepsWhatStillMeansTheSame)
{
    WriteFile(OtherFile(), R"({"Format": 1, "Accounts": [{"ID": 7}], "Realms": {"2": {
        "Lords": {"8": {"Name": "Liu"}}, "Holdings": {"9": {"Stocks": {"Food": {"Time": "2026-04-16 10:00:00"}}}}}}})");
    const World world = WorldFile(OtherFile(), 0).TheWorld();
    EXPECT_EQ(world.Realms.at(2).Lords.at(8).Name, "Liu");
    EXPECT_EQ(world.LastChange, DateTime(2026, 4, 16, 10)) << "so that it doesn't stand still until then";

    const std::string first =
        R"({"LastID": 1002, "Accounts": [{"ID": 1001, "Email": "liu@shu.cn", "Lords": [{"ServerID": 1}]}]})";
    WriteFile(OtherFile(), first);
    WorldFile file(OtherFile(), 0);
    EXPECT_EQ(file.TheWorld().FindAccount(1001)->Email, "liu@shu.cn");
    EXPECT_EQ(file.TheWorld().NewID(), 1003);
    EXPECT_EQ(ReadFile(OtherFile() += ".old"), first);
}

TEST_F(WorldTest, RecordsOfVanishedRowsAreDroppedAtTheStart)
{
    SignInAs("settled");
    Server().WithLord(
        [](const Seat& seat)
        {
            seat.holding.Units[999] = 5;
            seat.holding.Heroes.rbegin()->second.HeroID = 9999;
            const int64_t mission = seat.NewID();
            seat.realm.QuestLogs.at(seat.lord.ID).Missions[mission] = {.ID = mission, .QuestID = 9999};
        });
    Restart();
    LogInAsGuest();
    const Json holding = Send(TERRITORY_INFO);
    EXPECT_THAT(holding["HeroList"].Items(), SizeIs(3));
    EXPECT_THAT(holding["ArmUnitList"].Items(), SizeIs(2));
    EXPECT_THAT(Send(QUEST_LIST)["QuestList"].Items(), Not(IsEmpty()));
}

TEST_F(WorldTest, WhatWasBoughtForOneTownBeforeItWasSoldForAllMovesToTheLord)
{
    constexpr int GUEST_ROOM = 317, SCHOLARS = 313, BUILDERS = 311;
    SignInAs("veteran");
    Server().WithLord(
        [&](const Seat& seat)
        {
            for (Holding* holding : seat.realm.HoldingsOf(seat.lord))
                if (holding->IsTown())
                    for (const int id : {GUEST_ROOM, SCHOLARS, BUILDERS})
                        holding->Boosts[seat.NewID()] = {
                            id, 1, Task{seat.now, id == GUEST_ROOM ? 0 : 86400, id != GUEST_ROOM}};
        });
    Restart();
    LogInAsGuest();
    Server().WithLord(
        [&](const Seat& seat)
        {
            std::map<int, double> own;
            for (const auto& [id, boost] : seat.lord.Boosts)
                own[boost.ShopItemID] += boost.Count;
            EXPECT_EQ(std::tuple(own[GUEST_ROOM], own[SCHOLARS], own[BUILDERS]), std::tuple(3, 1, 0));
            EXPECT_EQ(BoostCount(seat, ShopItemType::HiringHeroLineCount), 3);
            EXPECT_EQ(BoostCount(seat, ShopItemType::ConstructionLineCount), 1);
        });
}

TEST_F(WorldTest, AnotherLordsHoldingsAreOutOfReach)
{
    SignInAs("veteran", "first");
    Holding theirs;
    Server().WithLord([&](const Seat& seat) { theirs = seat.holding; });
    SignInAs("new", "second");
    for (const int64_t id : {theirs.ID, NONE, INT64_MAX})
        EXPECT_EQ(Send(SET_CURR_TERRITORY, {{"TerritoryID", id}}), Json(ResCode::FAIL));
    const Json units =
        Send(TERRITORY_ARMUNIT_LIST, {{"KingdomID", theirs.Place.KingdomID}, {"KingdomLandID", theirs.Place.LandID}});
    EXPECT_THAT(units["ArmUnitList"].Items(), IsEmpty());
    EXPECT_THAT(Send(TERRITORY_HERO_LIST)["HeroList"].Items(), SizeIs(1));
    Server().WithLord([&](const Seat& seat) { EXPECT_FALSE(seat.OwnHero(theirs.GovernorID)); });
}

TEST_F(WorldTest, ABeginnerBecomesRealWithTheLevelsUnderWay)
{
    LogInAsGuest();
    int64_t prosperity = 0;
    Server().WithLord(
        [&](const Seat& seat)
        {
            seat.lord.Arts[TechnologyType::Agriculture].Level = 1;
            AddUnits(seat.holding.Units, 101, 5000);
            prosperity = Prosperity(seat.book, seat.holding, true);
        });
    const Json check = Send(CHECK_KINGDOMTYPE);
    EXPECT_EQ(check["KingdomType"], Json(int(KingdomType::Beginner)));
    EXPECT_EQ(check["UserRankingPoint"], Json(prosperity)) << "he reads how much he has of what he needs";
    Server().WithLord(
        [](const Seat& seat)
        {
            Slot& mansion = *seat.holding.SlotOf(BuildingType::Castle);
            mansion.Work = Task::From(seat.now, 600);
            while (Prosperity(seat.book, seat.holding, true) < seat.book.manage.GetInt("KingdomTerritoryPoint"))
                ++mansion.Level;
        });
    EXPECT_EQ(Send(CHECK_KINGDOMTYPE)["KingdomType"], Json(int(KingdomType::Real)));
}

TEST_F(WorldTest, ABoostEndsAtItsOwnTimeHoweverLongTheAbsence)
{
    constexpr int SILVER_BOOST = 321;
    LogInAsGuest();
    Server().WithLord(
        [](const Seat& seat)
        {
            seat.holding.Slots.back() = {TerritoryLandType::Grassland, BuildingType::Warehouse, 15};
            RenewRates(seat);
            const double plainRate = seat.holding.Stocks.at(Resource::Gold).Rate;
            const double before = AmountOf(seat, Resource::Gold);
            GrantBoost(seat, SILVER_BOOST);
            GrantBoost(seat, SILVER_BOOST);
            RenewRates(seat);

            Seat then = seat;
            then.now = seat.now.AddDays(-1);
            LocalServer::Settle(then);
            EXPECT_EQ(AmountOf(then, Resource::Gold), before);
            then.now = seat.now.AddDays(3);
            LocalServer::Settle(then);
            EXPECT_NEAR(AmountOf(then, Resource::Gold), before + plainRate * (48 * 1.25 + 24), 1e-6);
            EXPECT_THAT(seat.holding.Boosts, IsEmpty());
        });
}

TEST_F(WorldTest, PayingIsAllOrNothingAndGiftsAreNeverCut)
{
    LogInAsGuest();
    Server().WithLord(
        [](const Seat& seat)
        {
            const double food = AmountOf(seat, Resource::Food);
            EXPECT_FALSE(Pay(seat, {{Resource::Food, 100}, {Resource::Diamond, 301}}));
            EXPECT_THROW((void)PayDiamonds(seat, -1), BadRequest);
            EXPECT_THROW(DrillPrice(seat, 101, INT64_MAX), BadRequest);
            EXPECT_TRUE(Pay(seat, {{Resource::Food, 100}, {Resource::Diamond, 300}}));

            Grant(seat, {{Resource::Food, 90'000},
                         {Resource::Diamond, -5},
                         {Resource::HeroItem, 2, 1010},
                         {Resource::HeroItem, 2, 2001},
                         {Resource::HeroItem, 1, 2001},
                         {Resource::ArmUnit, 1000, 101}});
            EXPECT_DOUBLE_EQ(AmountOf(seat, Resource::Food), food + 89'900);
            EXPECT_EQ(AmountOf(seat, Resource::Diamond), 0);
            EXPECT_THAT(seat.holding.Items,
                        ElementsAre(Field(&Item::Slot, 0), Field(&Item::Slot, 1), Field(&Item::Count, 3)));
            EXPECT_FALSE(TakeItem(seat, 2001, 4));
            EXPECT_TRUE(TakeItem(seat, 2001, 3));
            EXPECT_THAT(seat.holding.Items, SizeIs(2));
            Grant(seat, {{Resource::HeroItem, INT32_MAX, 2001}, {Resource::HeroItem, 1, 2001}});
            EXPECT_EQ(seat.holding.Items.back().Count, INT32_MAX);
            // A soldier costs 12 food, and 0.02% more for each soldier of this type that the lord already has. The lord
            // has 1,000 before the first of these 100, and 1,099 before the last.
            EXPECT_EQ(DrillPrice(seat, 101, 100).at(Resource::Food), 1451);
        });
}

TEST_F(WorldTest, TheTemplesOffersStayUntilTheirRenewal)
{
    SignInAs("veteran");
    const Json offers = Send(TEMPLE_HERO_LIST)["TempleHeroList"];
    EXPECT_THAT(FromJson<std::set<int>>(offers), AllOf(SizeIs(offers.Items().size()), SizeIs(Gt(3u))));
    Skip(TimeSpan::FromHours(1));
    EXPECT_EQ(Send(TEMPLE_HERO_LIST)["TempleHeroList"], offers);

    Skip(TimeSpan::FromHours(4));
    Server().Change([](Conditions& conditions) { conditions.luck = 0; });
    EXPECT_THAT(FromJson<std::vector<int>>(Send(TEMPLE_HERO_LIST)["TempleHeroList"]),
                IsSupersetOf({101, 102, 103, 105}));
}
} // namespace
} // namespace LocalServer
