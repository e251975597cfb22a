// The rules of the realm, played on the server alone.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Seasons.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Army.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Fight.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Rules.h"
#include "Project/Data/DM.h"
#include "Project/Data/Event/EventData.h"
#include "Tests/Support/ServerTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using Action = KingdomActionType;

class RealmTest : public ServerTest
{
protected:
    void TearDown() override { EXPECT_THAT(TakeWarnings(), Not(Contains(HasSubstr("errand")))); }

    void Begin(const std::string& start)
    {
        StartAs(start);
        LogInAsGuest();
    }

    void With(const std::function<void(const Seat&)>& act) { Server().WithLord(act); }

    // Null for a request that is turned away as a bad one.
    static Json Play(const Seat& seat, int protocolID, std::initializer_list<Json::Member> fields = {})
    {
        try
        {
            return *Rules::Play(seat, protocolID, Json::Object(fields));
        }
        catch (const BadRequest&)
        {
            return {};
        }
    }

    static Seat Other(const Seat& seat, const char* name) { return AtHome(seat, *LordNamed(seat, name)); }

    static Hero& HeroOf(const Seat& seat, int heroID)
    {
        return std::ranges::find(seat.holding.Heroes, heroID, [](const auto& entry) { return entry.second.HeroID; })
            ->second;
    }

    static Obstacle Send(const Seat& seat, Action type, Place to, std::initializer_list<int> heroIDs,
                         const Json& more = {})
    {
        std::vector<int64_t> ids;
        for (const int heroID : heroIDs)
            ids.push_back(HeroOf(seat, heroID).ID);
        Json request = MarchRequest(type, to, ids);
        request.Merge(more);
        return Rules::Play(seat, KINGDOM_ACTION_START, request)->GetEnum<Obstacle>("ActionResCode");
    }

    static const Mail& LastMail(const Seat& seat)
    {
        return seat.realm.Mailboxes.at(seat.lord.ID).Mails.rbegin()->second;
    }

    static Mission& MissionOf(const Seat& seat, int questID)
    {
        auto& missions = RenewQuests(seat).Missions;
        return std::find_if(missions.rbegin(), missions.rend(),
                            [&](const auto& entry) { return entry.second.QuestID == questID; })
            ->second;
    }
};

constexpr int STUMBLE = 99001;

void Stumble(Turn& turn)
{
    turn.holding.Greeting = "Half done";
    throw std::out_of_range("it stumbled");
}

const Rules STUMBLING = {{STUMBLE, Stumble}};

TEST_F(RealmTest, AnErrandThatThrowsLeavesNothingAndHoldsUpNoOther)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            SendOnErrand(seat, seat.now, CHANGE_LORD_HERO_GREETING, Json::Object({{"LordHeroGreeting", "Whole"}}));
            SendOnErrand(seat, seat.now, STUMBLE, Json::Object());
            SendOnErrand(Other(seat, "Lady Mei"), seat.now, CHANGE_LORD_HERO_GREETING,
                         Json::Object({{"LordHeroGreeting", "After it"}}));
        });
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(seat.holding.Greeting, "Whole");
            EXPECT_EQ(Other(seat, "Lady Mei").holding.Greeting, "After it");
        });
    EXPECT_THAT(TakeWarnings(), Contains(HasSubstr("it stumbled")).Times(1));
}

// Something is always due for the lords of these names: it fails, it never ends, or it can't be told.
const Settling ODD_LORDS(
    [](const Moment& moment, Agenda& agenda)
    {
        if (Lord* lord = LordNamed(moment, "Trap"))
            agenda.Add(lord->LastLogin, lord->ID,
                       [lord](const Moment&)
                       {
                           lord->Name = "Half done";
                           throw std::out_of_range("it stumbled");
                       });
        if (const Lord* lord = LordNamed(moment, "Echo"))
            agenda.Add(lord->LastLogin, lord->ID, [](const Moment&) {});
        if (LordNamed(moment, "Riddle"))
            throw std::out_of_range("a riddle");
    });

TEST_F(RealmTest, WhatFailsAsItFallsDueLeavesNothingAndHoldsUpNobody)
{
    int64_t lostID = NONE;
    Begin("settled");
    With(
        [&](const Seat& seat)
        {
            ASSERT_EQ(Send(seat, Action::Attack, {103, 38}, {203, 201}), Obstacle::None);
            March& march = seat.realm.Marches.begin()->second;
            march.HomeID = lostID = seat.NewID();
            Other(seat, "Lady Mei").lord.Name = "Trap";
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [&](const Seat& seat)
        {
            EXPECT_TRUE(LordNamed(seat, "Trap"));
            EXPECT_THAT(seat.realm.Marches, IsEmpty());
            EXPECT_EQ(HeroOf(seat, 203).Post.Kind, PostKind::Idle);
        });
    EXPECT_THAT(TakeErrors(), UnorderedElementsAre(HasSubstr("it stumbled"), HasSubstr(std::to_string(lostID))));
    Restart();
    LogInAsGuest();
}

TEST_F(RealmTest, ADamagedRecordKeepsNobodyOutAndHoldsUpNoOtherFamily)
{
    int64_t lostID = NONE;
    Begin("settled");
    With(
        [&](const Seat& seat)
        {
            ASSERT_EQ(Send(seat, Action::Attack, {103, 38}, {203, 201}), Obstacle::None);
            Other(seat, "Lady Mei").lord.Name = "Riddle";
        });
    Skip(TimeSpan::FromHours(1));
    With([](const Seat& seat) { EXPECT_THAT(seat.realm.Marches, IsEmpty()); });
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("a riddle")));

    With(
        [&](const Seat& seat)
        {
            seat.realm.Personas[seat.lord.ID].LastVisit = {};
            seat.holding.Shield = {};
            Lord& neighbor = *LordNamed(seat, "Riddle");
            neighbor.Name = "Lady Mei";
            neighbor.PrimaryID = lostID = seat.NewID();
        });
    TakeErrors();
    LogInAsGuest();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(std::to_string(lostID))));
}

TEST_F(RealmTest, AWrongTimeBringsNoEndlessPast)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            Other(seat, "Lady Mei").lord.Name = "Echo";
            seat.realm.Midnight = DateTime(1, 1, 2);
        });
    With([](const Seat& seat) { EXPECT_GT(seat.realm.Midnight, seat.now); });
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("again and again")));
}

TEST_F(RealmTest, AnAttackGoesItsWholeWayWhenItsInterceptionIsNoMore)
{
    constexpr int NEW_START = 406;
    Begin("settled");
    int64_t seconds = 0, wholeWay = 0;
    const auto intercept = [&](const Seat& seat)
    {
        seat.holding.Shield = {};
        const Seat rival = Other(seat, "Dugu Xin");
        Grant(rival, Resource::Food, 1e5);
        ASSERT_EQ(Send(rival, Action::Attack, seat.holding.Place, {205}), Obstacle::None);
        March& attack = seat.realm.Marches.begin()->second;
        wholeWay = attack.Leg.Seconds;
        ASSERT_EQ(Send(seat, Action::Intercept, {}, {203}, Json::Object({{"Value", std::to_string(attack.ID)}})),
                  Obstacle::None);
        seconds = attack.Leg.Seconds;
        EXPECT_LT(seconds, wholeWay);
    };
    With(
        [&](const Seat& seat)
        {
            intercept(seat);
            seat.lord.Purse[Resource::Diamond] = 10'000;
            ASSERT_EQ(Play(seat, SHOPITEM_BUY,
                           {{"ShopItemID", NEW_START},
                            {"TerritoryID", NONE},
                            {"StringValue", "Shen Er"},
                            {"ExtensionCount", -1}})["BuyItemResCode"],
                      Json(0));
            EXPECT_THAT(seat.realm.Marches, SizeIs(1));
            EXPECT_EQ(seat.realm.Marches.begin()->second.Leg.Seconds, wholeWay);
        });
    Skip(TimeSpan::FromDays(1));
    // A world in which the attack still waits for it.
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

TEST_F(RealmTest, WhoIsToGiveAPropertyIsKeptAndTakesItAlongFromADesertedTown)
{
    constexpr int GIVER = 404, TARGET = 306;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Holding& town = *seat.realm.HoldingsOf(seat.lord)[1];
            const Seat there{seat, seat.lord, town};
            const int64_t giver = HeroOf(there, GIVER).ID, target = HeroOf(there, TARGET).ID;
            HeroOf(there, TARGET).Post = {};
            seat.lord.Transmission = {target, 4, giver, 4};

            EXPECT_EQ(Play(there, DELETE_TERRITORY_HERO, {{"HiredID", giver}})["DeleteResCode"], Json(1));
            EXPECT_EQ(Play(there, UNION_TERRITORY_HERO,
                           {{"TargetHiredID", target}, {"UnionHiredIDList", std::vector{giver}}})["UnionResCode"],
                      Json(1));
            EXPECT_EQ(Play(there, TRANS_HERO_SKILL,
                           {{"TargetHiredID", target}, {"TransHiredID", giver}, {"PaymentType", 0}})["TransResCode"],
                      Json(11));

            // While the two are apart it bars no town, and can't be lost.
            const auto place = [&] { return Play(seat, TERRITORY_INFO).GetLong("AttrTransTerritoryID"); };
            EXPECT_EQ(place(), town.ID);
            Rehouse(town, giver, seat.holding);
            EXPECT_EQ(place(), NONE);
            EXPECT_EQ(Play(there, HERO_ATTRIBUTE_TRANS_CANCEL)["CancelResCode"], Json(3));
            Rehouse(seat.holding, giver, town);

            ASSERT_EQ(
                Play(seat, KINGDOM_TERR_ABANDON,
                     {{"KingdomID", town.Place.KingdomID}, {"KingdomLandID", town.Place.LandID}})["AbandonResCode"],
                Json(0));
            EXPECT_EQ(place(), seat.lord.PrimaryID);
            EXPECT_EQ(Play(seat, DELETE_TERRITORY_HERO, {{"HiredID", giver}})["DeleteResCode"], Json(1));
            EXPECT_EQ(Play(seat, HERO_ATTRIBUTE_TRANS_CANCEL)["CancelResCode"], Json(0));
            EXPECT_EQ(Play(seat, DELETE_TERRITORY_HERO, {{"HiredID", giver}})["DeleteResCode"], Json(0));
        });
}

TEST_F(RealmTest, NewLordsGetSitesOfTheirOwnAmongSixNeighbors)
{
    std::vector<int64_t> kingdoms;
    for (const char* guest : {"a", "b", "c", "d", "e", "f", "g"})
    {
        LogInAsGuest(guest);
        With([&](const Seat& seat) { kingdoms.push_back(seat.holding.Place.KingdomID); });
    }
    EXPECT_THAT(kingdoms, ElementsAre(103, 103, 103, 103, 104, 104, 105));
    LogInAsGuest("a");
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(NeighborsOf(seat).size(), 6u);
            std::set<Place> places;
            for (const auto& [id, holding] : seat.realm.Holdings)
                EXPECT_TRUE(places.insert(holding.Place).second) << holding.NameValue;
            for (const auto& [id, quest] : seat.book.Chapter<QuestBook>().quests)
                for (const MissionRow& mission : quest.MissionDataList)
                    for (const ConditionRow& condition : mission.EndConditionList)
                        EXPECT_TRUE(IsKnown(condition.ConditionType)) << NameOf(condition.ConditionType);
        });
}

TEST_F(RealmTest, ACampIsBeatenPlunderedAndBackInHalfAnHour)
{
    constexpr Place CAMP{103, 38};
    Begin("settled");
    int64_t seconds = 0;
    With(
        [&](const Seat& seat)
        {
            // What he beat before the mission was offered does not count, what he beat before he took it does.
            Count(seat, QuestEndType::CrackCount, 5);
            QuestLog& log = RenewQuests(seat);
            log.Missions.erase(MissionOf(seat, 103).ID);
            RenewQuests(seat);
            Count(seat, QuestEndType::CrackCount);
            TakeMission(seat, log, MissionOf(seat, 103));
            EXPECT_EQ(StateOf(seat, MissionOf(seat, 103)), QuestProgressType::Ordered);
            ASSERT_EQ(Send(seat, Action::Attack, CAMP, {203, 201}), Obstacle::None);
            EXPECT_EQ(Send(seat, Action::Attack, CAMP, {203}), Obstacle::Invalid);
            EXPECT_TRUE(seat.holding.Shield.IsRunning);
            seconds = seat.realm.Marches.begin()->second.Leg.Seconds;
        });
    Skip(TimeSpan::FromSeconds(double(seconds)));
    With(
        [&](const Seat& seat)
        {
            const Mail& report = LastMail(seat);
            const int64_t lost = -report.Counts.at(MessageItemType::ArmUnit);
            EXPECT_EQ(report.Image, MessageImageType::BattleGreatWin);
            EXPECT_GT(lost, 0);
            EXPECT_EQ(TotalOf(HeroOf(seat, 203).Units) + TotalOf(HeroOf(seat, 201).Units), 90 - lost);
            EXPECT_EQ(TotalOf(seat.holding.Wounded), lost / 2);
            EXPECT_EQ(AmountOf(seat, Resource::Diamond), 420 + report.Counts.at(MessageItemType::Dia));
            EXPECT_EQ(seat.realm.Marches.begin()->second.Load.at(Resource::Iron),
                      report.Counts.at(MessageItemType::Iron));
            EXPECT_EQ(StateOf(seat, MissionOf(seat, 103)), QuestProgressType::Reward);
            EXPECT_EQ(Send(seat, Action::Attack, CAMP, {105}), Obstacle::CampBeaten);
        });
    Skip(TimeSpan::FromMinutes(30));
    With(
        [&](const Seat& seat)
        {
            EXPECT_THAT(seat.realm.Marches, IsEmpty());
            EXPECT_EQ(Send(seat, Action::Attack, CAMP, {203}), Obstacle::None);
        });
    Skip(TimeSpan::FromDays(1));
    With([&](const Seat& seat) { EXPECT_EQ(MissionOf(seat, 103).Progress, QuestProgressType::New); });
}

TEST_F(RealmTest, TheSmallestCampIsTooMuchForAChampionAloneButNotForTwentyMilitia)
{
    Begin("settled");
    for (const int militia : {0, 20})
    {
        With(
            [&](const Seat& seat)
            {
                Hero& captain = HeroOf(seat, 203);
                captain.Level = 1;
                captain.HitPoints = int(ValuesOf(seat, captain).hitPoints);
                captain.Units.clear();
                AddUnits(captain.Units, 101, militia);
                ASSERT_EQ(Send(seat, Action::Attack, {103, 31}, {203}), Obstacle::None);
            });
        Skip(TimeSpan::FromMinutes(10));
        With(
            [&](const Seat& seat) {
                EXPECT_EQ(LandAt(seat, {103, 31}).closed.IsRunning, militia > 0) << militia << " Militia";
            });
    }
}

TEST_F(RealmTest, ACampYieldsASpecialResourceAndAnItemWhileTheCommandersBagHasRoom)
{
    Begin("settled");
    Server().Change([](Conditions& conditions) { conditions.luck = 0; });
    const auto raid = [&]
    {
        std::map<MessageItemType, int64_t> found;
        With([](const Seat& seat) { ASSERT_EQ(Send(seat, Action::Attack, {103, 38}, {203, 201}), Obstacle::None); });
        Skip(TimeSpan::FromHours(1));
        With([&](const Seat& seat) { found = LastMail(seat).Counts; });
        return found;
    };
    const auto found = raid();
    EXPECT_EQ(found.at(MessageItemType::HeroItem), 1);
    With(
        [&](const Seat& seat)
        {
            EXPECT_EQ(AmountOf(seat, Resource::Water), 10 + found.at(MessageItemType::Water));
            std::vector<Item>& carried = HeroOf(seat, 203).Items;
            EXPECT_EQ(std::ranges::count(carried, ItemStoreType::Inventory, &Item::Store), 1);
            while (std::ssize(carried) < BAG_SLOTS)
                carried.push_back({.ID = seat.NewID(), .ItemID = 1010, .Store = ItemStoreType::Inventory});
        });
    EXPECT_FALSE(raid().contains(MessageItemType::HeroItem));
}

TEST_F(RealmTest, TheSearchLeadsFromTheWeakestCampOfTheCityToTheStrongestAndThenToTheNextCity)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const auto find = [&]
            {
                const Json found = Play(seat, TERRITORY_ETC_FUNCTION, {{"FuncType", 0}})["FuncValues"];
                return Place{KingdomID(found.GetInt("WorldID"), found.GetInt("KingdomAddress")),
                             found.GetInt("LandID")};
            };
            int64_t soldiers = 0;
            int camps = 0;
            for (; find().KingdomID == seat.holding.Place.KingdomID && camps < LANDS_IN_A_KINGDOM; ++camps)
            {
                const Land camp = LandAt(seat, find());
                EXPECT_EQ(camp.type, KingdomLandType::Crack);
                EXPECT_GE(TotalOf(WildsOf(seat.book, camp).units), soldiers);
                soldiers = TotalOf(WildsOf(seat.book, camp).units);
                Change(seat, camp.place, {camp.type, true, Task::From(seat.now, 3600)});
            }
            EXPECT_EQ(camps, 18);
            EXPECT_EQ(LandAt(seat, find()).type, KingdomLandType::Crack) << "no fortress while a camp stands";
        });
}

TEST_F(RealmTest, ANewStartFindsASiteEvenWhenTheWholeWorldIsSettled)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const int world = WorldOf(seat.holding.Place.KingdomID);
            Lord& settler = Other(seat, "Murong Ba").lord;
            for (int address = 0; address < KINGDOMS_IN_A_WORLD; ++address)
                for (int index = 0; index < LANDS_IN_A_KINGDOM; ++index)
                    if (const Land land = LandAt(seat, {KingdomID(world, address), index});
                        land.type == KingdomLandType::Territory && !land.holding)
                        FoundHolding(seat, settler, land.type, land.place, "Another Town");
            const Place before = seat.holding.Place;
            seat.lord.Purse[Resource::Diamond] = 5000;
            EXPECT_EQ(
                Play(seat, SHOPITEM_BUY,
                     {{"ShopItemID", 406}, {"StringValue", "Nobody"}, {"ExtensionCount", -1}, {"TerritoryID", NONE}})
                    .GetInt("BuyItemResCode"),
                0);
            EXPECT_NE(seat.holding.Place, before);
            EXPECT_EQ(std::ranges::count(seat.realm.Holdings, seat.holding.Place,
                                         [](const auto& entry) { return entry.second.Place; }),
                      1);
        });
}

TEST_F(RealmTest, TheBestChampionsComeToTheTavernToo)
{
    Begin("settled");
    Server().Change([](Conditions& conditions) { conditions.luck = 0.9999999; });
    With([](const Seat& seat) { EXPECT_EQ(Get(seat.book.heroes, DrawHero(seat, HeroSectionType::Temple)).Grade, 10); });
}

TEST_F(RealmTest, ChestsHoldEachPieceOfEquipmentAndTheKeyABestOne)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const auto use = [&](int itemID)
            {
                seat.holding.Items.clear();
                GrantItem(seat, itemID);
                return Play(seat, HERO_ITEM_CONSUME,
                            {{"HiredID", NONE},
                             {"ConsumeType", int(ItemStoreType::Storage)},
                             {"ItemGainedID", seat.holding.Items[0].ID},
                             {"ItemCount", 1}});
            };
            std::set<int> missing;
            for (const auto& [id, row] : seat.book.items)
                if (row.ItemCategory == GLEnum::ItemCategory::Equipment)
                    missing.insert(id);
            for (int opened = 0; opened < 3000 && !missing.empty(); ++opened)
                missing.erase(use(opened % 2 ? 2301 : 2302).GetInt("ItemID"));
            EXPECT_THAT(missing, IsEmpty());
            EXPECT_EQ(Get(seat.book.items, use(3001).GetInt("ItemID")).Grade, GLEnum::ItemGrade::Legend);
            const double silver = AmountOf(seat, Resource::Gold);
            use(3002);
            EXPECT_GT(AmountOf(seat, Resource::Gold), silver) << "the peddler pays for a Black Stone";
        });
}

TEST_F(RealmTest, TheFirstArmyBeatsTheCampBesideAnyTownOnAnyGroundInAnyWeather)
{
    Begin("new");
    With(
        [](const Seat& seat)
        {
            Hero& captain = Hire(seat, 203, HeroSectionType::NPC);
            captain.Units = {{101, 20}, {301, 10}};
            const March march{.ID = seat.NewID()};
            captain.Post = {PostKind::March, march.ID};
            const Side army = Army::Marching(seat, march).GetSide();
            const auto landsOf = [&](KingdomLandType type)
            {
                std::vector<Place> places;
                for (int landID = 0; landID < LANDS_IN_A_KINGDOM; ++landID)
                    if (WildLandAt(seat, {103, landID}).type == type)
                        places.push_back({103, landID});
                return places;
            };
            for (const Place town : landsOf(KingdomLandType::Territory))
            {
                const auto distance = [&](Place camp)
                {
                    const Position from = PositionOf(seat.book, town), to = PositionOf(seat.book, camp);
                    return std::hypot(to.x - from.x, to.y - from.y);
                };
                const Place camp = std::ranges::min(landsOf(KingdomLandType::Crack), {}, distance);
                const Side bandits = Army::Defending(seat, LandAt(seat, camp)).GetSide();
                for (int day = 0; day < 3 * 4; ++day)
                {
                    const Sides sides{army, bandits, 0, BattleTerrainType(day / 4), BattleWeatherType(day % 4)};
                    EXPECT_TRUE(Fight(sides, seat.book.Chapter<Tactics>()).IsWon()) << "camp " << camp.LandID;
                }
            }
        });
}

TEST_F(RealmTest, AMarchThatIsRefusedCostsNothing)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Place neighbor = Other(seat, "Lady Mei").holding.Place;
            const Place site{103, 10};
            const Realm before = seat.realm;
            const auto load = [](double gold) { return Json::Object({{"GoldCount", gold}}); };
            EXPECT_EQ(Send(seat, Action::Attack, seat.holding.Place, {203}), Obstacle::OwnLand);
            EXPECT_EQ(Send(seat, Action::Attack, site, {203}), Obstacle::Invalid);
            EXPECT_EQ(Send(seat, Action::Attack, neighbor, {203, 203}), Obstacle::Invalid);
            EXPECT_EQ(Send(seat, Action::Scouting, neighbor, {203, 201}), Obstacle::ScoutsInCompany);
            EXPECT_EQ(Send(seat, Action::Moving, neighbor, {203}), Obstacle::AnothersLand);
            EXPECT_EQ(Send(seat, Action::Settlement, neighbor, {203}), Obstacle::SiteTaken);
            EXPECT_EQ(Send(seat, Action::Settlement, site, {203}), Obstacle::TownLimit);
            EXPECT_EQ(Send(seat, Action::TotalExploration, {}, {203}), Obstacle::NeedsArt);
            EXPECT_EQ(Send(seat, Action::Convoy, neighbor, {203}, load(1e6)), Obstacle::Resources);
            EXPECT_EQ(Send(seat, Action::Convoy, neighbor, {203}, load(2000)), Obstacle::Capacity);
            EXPECT_THROW(Send(seat, Action::Convoy, neighbor, {203}, load(-500)), BadRequest);
            EXPECT_THROW(Send(seat, Action::Attack, {103, 41}, {203}), BadRequest);
            const int64_t theirs = Other(seat, "Lady Mei").holding.Heroes.rbegin()->first;
            EXPECT_EQ(
                Send(seat, Action::Attack, {103, 21}, {}, Json::Object({{"HeroHiredIDList", Json::List({theirs})}})),
                Obstacle::Invalid);
            EXPECT_TRUE(seat.realm == before);

            EXPECT_EQ(Send(seat, Action::Scouting, neighbor, {201}), Obstacle::None);
            EXPECT_FALSE(seat.holding.Shield.IsRunning);
        });
}

TEST_F(RealmTest, LandsChangeHands)
{
    Begin("veteran");
    const Place shrine{100, SHRINE_LAND}, garrison{103, 14};
    With(
        [&](const Seat& seat)
        {
            HeroOf(seat, 801).Units = {{204, 20000}, {502, 900}};
            Grant(seat, Resource::Food, 1e6);
            ASSERT_EQ(Send(seat, Action::Attack, shrine, {701, 801}), Obstacle::None);
            // A garrison that he has beaten is a town site now.
            seat.lord.Arts[TechnologyType::Physics].Level = 2;
            ASSERT_EQ(Send(seat, Action::Settlement, garrison, {602, 704}, Json::Object({{"Value", "New Hope"}})),
                      Obstacle::None);
            Conclude(seat, *GuildOf(seat, seat.lord.ID), *GuildOf(seat, Other(seat, "Murong Ba").lord.ID),
                     GuildDiplomacyStatus::War);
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
            const int64_t own = GuildOf(seat, seat.lord.ID)->ID, theirs = GuildOf(seat, loser.lord.ID)->ID;
            EXPECT_THAT(TreatyBetween(seat, own, theirs)->BeatenIDs, ElementsAre(theirs));
            EXPECT_EQ(loser.holding.Heroes.size(), 5u) << "the shrine's governor has fled to the primary town";
        });
}

TEST_F(RealmTest, TheYellowTurbansAreSetOnAShrineOnce)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto call = [&] {
                return Play(seat, KINGDOM_ACTION_CALL,
                            {{"KingdomID", 100}, {"KingdomLandID", SHRINE_LAND}})["CallResCode"];
            };
            EXPECT_EQ(call(), Json(0));
            const Lord paid = seat.lord;
            EXPECT_EQ(call(), Json(3));
            EXPECT_EQ(seat.lord, paid);
            EXPECT_THAT(seat.realm.HellArmies, SizeIs(1));
        });
}

TEST_F(RealmTest, WayAndTreatiesChangeAnAttackAndGoingAgainstFriendsCostsRepute)
{
    Begin("veteran");
    Skip(TimeSpan::FromDays(1)); // all his armies are back
    const auto attack = [&](const std::function<Place(const Seat&)>& target, double rate, int64_t repute)
    {
        With(
            [&](const Seat& seat)
            {
                Grant(seat, Resource::Food, 1e6);
                const int64_t before = CountOf(seat.lord.Purse, Resource::Reputation);
                ASSERT_EQ(Send(seat, Action::Attack, target(seat), {706}), Obstacle::None);
                EXPECT_EQ(before - CountOf(seat.lord.Purse, Resource::Reputation), repute);
                HeroOf(seat, 706).HitPoints = 1;
            });
        Skip(TimeSpan::FromHours(12));
        With(
            [&](const Seat& seat)
            {
                const auto& mails = seat.realm.Mailboxes.at(seat.lord.ID).Mails;
                const auto report =
                    std::find_if(mails.rbegin(), mails.rend(),
                                 [](const auto& entry) { return entry.second.Type == MessageType::AttackSelf; });
                EXPECT_DOUBLE_EQ(report->second.Battle->AttackRate, rate);
            });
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
    attack(of("Dugu Xin"), 1.1, 0); // at war, and on the hit list
    attack([](const Seat&) { return Place{111, 31}; }, 0.75, 0);
}

TEST_F(RealmTest, ScoutsSeeAsMuchAsLuckAndInformersLetThem)
{
    Begin("settled");
    const auto scout = [&](double luck)
    {
        Server().Change([=](Conditions& conditions) { conditions.luck = luck; });
        With([](const Seat& seat) { ASSERT_EQ(Send(seat, Action::Scouting, {103, 38}, {105}), Obstacle::None); });
        Skip(TimeSpan::FromHours(1));
        Mail report;
        With([&](const Seat& seat) { report = LastMail(seat); });
        return report;
    };
    using enum MessageImageType;
    constexpr std::tuple<double, MessageImageType, size_t> OUTCOMES[] = {{0.999, ScoutingFail, 0},
                                                                         {0.8, ScoutingSuccessMore, 1},
                                                                         {0.6, ScoutingSuccessNormal, 5},
                                                                         {0.4, ScoutingSuccessGreat, 5},
                                                                         {0, ScoutingSuccessPerfect, 5}};
    for (const auto& [luck, image, counts] : OUTCOMES)
    {
        const Mail report = scout(luck);
        EXPECT_EQ(std::tuple(report.Image, report.Counts.size()), std::tuple(image, counts)) << luck;
    }
    With([](const Seat& seat) { seat.lord.Arts[TechnologyType::Intelligence].Level = 5; });
    EXPECT_EQ(scout(0.999).Image, ScoutingSuccessMore);
}

TEST_F(RealmTest, AFarPalaceIsReachedThroughTheYellowTurbans)
{
    Begin("veteran");
    Skip(TimeSpan::FromDays(1)); // all his armies are back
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
                ASSERT_EQ(Send(seat, Action::Attack, palace, {701, 801}), Obstacle::None);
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
            const auto& mails = seat.realm.Mailboxes.at(seat.lord.ID).Mails;
            const auto report =
                std::find_if(mails.rbegin(), mails.rend(),
                             [](const auto& entry) { return entry.second.Type == MessageType::AttackSelf; });
            EXPECT_EQ(report->second.Battle->Defender.Fighters.front().UnitType, 106) << "people, not bones";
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

TEST_F(RealmTest, ATotalPatrolFightsTheCampThatItFindsUnderItsCommander)
{
    Begin("veteran");
    Skip(TimeSpan::FromDays(1)); // all his armies are back
    for (const double luck : {0.999, 0.0})
    {
        Server().Change([=](Conditions& conditions) { conditions.luck = luck; });
        With(
            [](const Seat& seat) {
                ASSERT_EQ(Send(seat, Action::TotalExploration, {}, {701, 801, 602}), Obstacle::None);
            });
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
                EXPECT_THAT(places, testing::ElementsAre(-1, 0, 1)) << "who is in no legion stands beside it";
            });
    }

    // Beaten there, they bring nothing home.
    With(
        [](const Seat& seat)
        {
            for (const int heroID : {701, 801, 602})
            {
                HeroOf(seat, heroID).Units.clear();
                HeroOf(seat, heroID).HitPoints = 1;
            }
            ASSERT_EQ(Send(seat, Action::TotalExploration, {}, {701, 801, 602}), Obstacle::None);
        });
    Skip(TimeSpan::FromHours(12));
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(LastMail(seat).Type, MessageType::AttackSelf);
            EXPECT_EQ(LastMail(seat).Image, MessageImageType::BattleLose);
        });
}

TEST_F(RealmTest, AFightGoesByTheRules)
{
    Begin("new");
    With(
        [](const Seat& seat)
        {
            const auto stack = [](ArmSectionType section, int64_t count) {
                return Fighter{
                    .UnitType = 1, .Section = section, .Count = count, .HitPoints = 100, .Attack = 20, .WallAttack = 1};
            };
            const auto fight = [&](std::vector<Fighter> attackers, std::vector<Fighter> defenders, int64_t wall = 0) {
                return Fight({{.Fighters = attackers}, {.Fighters = defenders}, wall}, seat.book.Chapter<Tactics>());
            };
            using enum ArmSectionType;
            using Result = BattleResultType;
            EXPECT_EQ(fight({stack(Infantry, 100)}, {stack(Infantry, 10)}).result, Result::GreatWin);
            EXPECT_EQ(fight({stack(Infantry, 100)}, {stack(Infantry, 60)}).result, Result::Win);
            EXPECT_EQ(fight({stack(Infantry, 100)}, {stack(Infantry, 82)}).result, Result::TacticalWin);
            EXPECT_EQ(fight({stack(Infantry, 10)}, {stack(Infantry, 100)}).result, Result::DisgracefulLose);
            EXPECT_THAT(fight({stack(Infantry, 1)}, {}, 500).rounds, IsEmpty());

            const Battle siege = fight({stack(Infantry, 1000)}, {stack(Infantry, 5)}, 1'000'000);
            EXPECT_EQ(siege.result, Result::Draw);
            EXPECT_EQ(siege.rounds.size(), 12u);
            EXPECT_THAT(siege.left.defender, ElementsAre(5));

            // Archers shoot first, and at the infantry although the carriers are more. The hero is spared.
            const Fighter hero{.HeroID = 105, .Section = Transport, .HitPoints = 5000, .Attack = 1};
            const Strike first =
                fight({stack(Archery, 100)}, {hero, stack(Transport, 90), stack(Infantry, 80)}).rounds[0].strikes[0];
            EXPECT_EQ(std::tuple(first.isAttacker, first.target, first.lost), std::tuple(true, 2, 30));

            // A feat doubles three blows in ten. The better leader has three more rounds for his attack.
            const Fighter duelist{.HeroID = 801, .HitPoints = 1000, .Attack = 10, .Feats = {{451, 0.3, 1}}};
            Sides sides{{.Leadership = 90, .Fighters = {duelist}}, {.Leadership = 60, .Fighters = {hero}}};
            const Battle duel = Fight(sides, seat.book.Chapter<Tactics>());
            EXPECT_EQ(duel.rounds.size(), 15u);
            int feats = 0;
            for (const Round& round : duel.rounds)
            {
                EXPECT_EQ(round.strikes[0].lost, round.strikes[0].feats.empty() ? 10 : 20);
                feats += !round.strikes[0].feats.empty();
            }
            EXPECT_THAT(feats, AllOf(Ge(4), Le(5)));
            std::swap(sides.Attacker.Leadership, sides.Defender.Leadership);
            EXPECT_EQ(Fight(sides, seat.book.Chapter<Tactics>()).rounds.size(), 12u);
        });
}

TEST_F(RealmTest, OtherLordsAnswerByTheirTemper)
{
    Begin("settled");
    const auto states = [&]
    {
        std::vector<FamilyState> found;
        With(
            [&](const Seat& seat)
            {
                for (const char* name : {"Lady Mei", "Dugu Xin", "Tao Qian"})
                    found.push_back(FamilyStateOf(seat, seat.lord.ID, LordNamed(seat, name)->ID));
            });
        return found;
    };
    With(
        [](const Seat& seat)
        {
            for (const char* name : {"Lady Mei", "Dugu Xin", "Tao Qian"})
                Play(seat, FAMILY_REQUEST, {{"NickName", name}});
            // He can't answer his own request.
            EXPECT_EQ(Play(seat, FAMILY_APPROVE, {{"RUserID", LordNamed(seat, "Tao Qian")->ID}})["ApproveResCode"],
                      Json(1));
            Grant(seat, Resource::TradeGoods, 1);
            Play(seat, REQUEST_TRADE, {{"RTerritoryID", Other(seat, "Dugu Xin").holding.ID}});
        });
    EXPECT_THAT(states(), Each(FamilyState::Wait));
    Skip(TimeSpan::FromSeconds(10));
    EXPECT_THAT(states(), ElementsAre(FamilyState::Family, FamilyState::None, FamilyState::Wait));
    With([](const Seat& seat) { EXPECT_GT(seat.holding.TradeGold, 0); });
}

TEST_F(RealmTest, ATownWithAutomaticTradePaysAtOnceAndTheReplyTellsIt)
{
    static constexpr int AUTO_TRADE = 332;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Seat partner = Other(seat, "Dugu Xin");
            GrantBoost(partner, AUTO_TRADE);
            Grant(seat, Resource::TradeGoods, 1);
            const Json deal = Play(seat, REQUEST_TRADE, {{"RTerritoryID", partner.holding.ID}});
            EXPECT_GT(deal.GetLong("TradeGoldCount"), 0);
            EXPECT_EQ(deal.GetLong("TradeGoldCount"), seat.holding.TradeGold);
        });
}

TEST_F(RealmTest, AShieldItemIsKeptWhileHeAttacksALordAndForAWhileAfter)
{
    static constexpr int SHIELD = 2101, FROM_THE_WAREHOUSE = 2, ATTACKING = 6, TOO_SOON = 10;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            GrantItem(seat, SHIELD);
            const int64_t id = std::ranges::find(seat.holding.Items, SHIELD, &Item::ItemID)->ID;
            const auto use = [&]
            {
                return Play(seat, HERO_ITEM_CONSUME,
                            {{"HiredID", NONE},
                             {"ItemGainedID", id},
                             {"ConsumeType", FROM_THE_WAREHOUSE},
                             {"ItemCount", 1}})
                    .GetInt("ConsumeResCode");
            };
            ASSERT_EQ(Send(seat, Action::Attack, Other(seat, "Dugu Xin").holding.Place, {203}), Obstacle::None);
            EXPECT_EQ(use(), ATTACKING);
            for (auto& [marchID, march] : seat.realm.Marches)
                march.IsReturning = true;
            EXPECT_EQ(use(), TOO_SOON);
            EXPECT_FALSE(seat.holding.Shield.IsRunning);

            seat.holding.RestrictStart =
                seat.now.AddSeconds(-seat.book.manage.GetDouble("TerrProtectionRestrictInterval"));
            EXPECT_EQ(use(), 0);
            EXPECT_TRUE(seat.holding.Shield.IsRunning);
        });
}

TEST_F(RealmTest, WhatARewardHasPutBeyondTheWarehousesSlotsTakesThoseThatComeFree)
{
    static constexpr int SWORD = 1010;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const int slots = WarehouseLimit(seat);
            GrantItem(seat, SWORD, slots + 1 - std::ssize(seat.holding.Items));
            const Item hidden = seat.holding.Items.back(), dropped = seat.holding.Items.front();
            ASSERT_EQ(hidden.Slot, slots);
            const Json row = Json::Object({{"ItemGainedID", dropped.ID}, {"ItemCount", dropped.Count}});
            Play(seat, HERO_ITEM_DELETE,
                 {{"HiredID", NONE},
                  {"DeleteType", int(ItemStoreType::Storage)},
                  {"DeleteItemList", Json::List({row})}});
            EXPECT_EQ(seat.holding.Items.back().ID, hidden.ID);
            EXPECT_EQ(seat.holding.Items.back().Slot, dropped.Slot);
        });
}

TEST_F(RealmTest, NobodyAnswersARequestThatWasTakenBack)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const size_t errands = seat.realm.Errands.size();
            for (const char* name : {"Lady Mei", "Dugu Xin"})
                Play(seat, FAMILY_REQUEST, {{"NickName", name}});
            for (const auto& [name, left] : {std::pair("Dugu Xin", 1u), {"Lady Mei", 0u}})
            {
                Play(seat, FAMILY_REQUEST_CANCEL, {{"RUserID", LordNamed(seat, name)->ID}});
                EXPECT_EQ(seat.realm.Errands.size(), errands + left) << name;
            }
        });
}

TEST_F(RealmTest, NeighborsGreetANewcomerAndCallOnHimOnceADay)
{
    const auto mail = [&]
    {
        std::vector<MessageType> types;
        With(
            [&](const Seat& seat)
            {
                for (const auto& [id, one] : seat.realm.Mailboxes[seat.lord.ID].Mails)
                    types.push_back(one.Type);
                seat.realm.Mailboxes.erase(seat.lord.ID);
            });
        return types;
    };
    using enum MessageType;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            seat.lord.IsReal = false;
            Play(seat, CHECK_KINGDOMTYPE);
        });
    Skip(TimeSpan::FromHours(1));
    EXPECT_THAT(mail(), ElementsAre(User, Trade, RequestSubmit, RequestSubmit));
    With(
        [](const Seat& seat)
        {
            const int64_t guildID =
                Play(seat, GUILD_INVITE_LIST, {{"PageIndex", 0}})["GuildInvitationList"].Items().at(0).GetLong(
                    "GuildID");
            EXPECT_EQ(Play(seat, GUILD_INVITE_APPROVE, {{"GuildID", guildID + 1}})["ApproveResCode"], Json(1));
            Play(seat, GUILD_INVITE_APPROVE, {{"GuildID", guildID}});
            EXPECT_EQ(Play(seat, MY_GUILD_INFO)["Name"], Json("Plum Garden"));
        });

    const auto linesSaid = [&]
    {
        size_t lines = 0;
        With(
            [&](const Seat& seat)
            {
                const ChannelName city{ChattingChannel::K, seat.holding.Place.KingdomID};
                const Channel said = std::exchange(seat.realm.Channels[city.Key()], {});
                lines = size_t(std::ranges::count(said.Lines, ChattingMessageClass::User, &ChatLine::Class));
            });
        return lines;
    };
    linesSaid();
    const auto visitAfter = [&](double hours)
    {
        Skip(TimeSpan::FromHours(hours));
        LogInAsGuest();
        Skip(TimeSpan::FromHours(1));
        return mail();
    };
    // Of his four friends one has sent a caravan already, and none sends a second before the first is accepted.
    EXPECT_THAT(visitAfter(22), ElementsAre(Trade, Trade)) << "shielded";
    EXPECT_THAT(visitAfter(24), UnorderedElementsAre(Trade, RequestSubmit, Dispatch)) << "his first days are quiet";
    EXPECT_EQ(linesSaid(), 2u) << "one a day";
    EXPECT_THAT(visitAfter(1), IsEmpty());
    EXPECT_EQ(linesSaid(), 0u);
    With([](const Seat& seat) { seat.holding.Units[104] = 5000; });
    EXPECT_THAT(visitAfter(24), Contains(AttackEnemy));
    EXPECT_THAT(visitAfter(24), Not(Contains(AttackEnemy))) << "and so are those after an attack, though it failed";

    const auto visitUnder = [&](GuildDiplomacyStatus treaty)
    {
        With(
            [=](const Seat& seat)
            {
                seat.realm.Personas[seat.lord.ID].LastAssault = {};
                Guild& own = *GuildOf(seat, seat.lord.ID);
                for (auto& [id, guild] : seat.realm.Guilds)
                    if (id != own.ID)
                        Conclude(seat, guild, own, treaty);
            });
        return visitAfter(24);
    };
    EXPECT_THAT(visitUnder(GuildDiplomacyStatus::War), Contains(AttackEnemy));
    EXPECT_THAT(visitUnder(GuildDiplomacyStatus::Peace), Not(Contains(AttackEnemy)));
}

TEST_F(RealmTest, WhoTakesATownByStormFindsOnlyWhatItsStorageDoesNotHideAndTheLetterTellsIt)
{
    Begin("settled");
    int64_t soldiers = 0;
    With(
        [&](const Seat& seat)
        {
            seat.holding.Shield = {};
            soldiers = TotalOf(UnitsOf(seat.holding));
            const Seat rival = Other(seat, "Dugu Xin");
            HeroOf(rival, 205).Units = {{102, 5000}, {501, 200}};
            Grant(rival, Resource::Food, 1e6);
            ASSERT_EQ(Send(rival, Action::Attack, seat.holding.Place, {205}), Obstacle::None);
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [&](const Seat& seat)
        {
            const Mail& letter = LastMail(seat);
            EXPECT_LT(letter.Counts.at(MessageItemType::Wood), 0);
            EXPECT_EQ(letter.Counts.at(MessageItemType::ArmUnit), -soldiers);
            EXPECT_EQ(letter.Body.back().FormatID, int64_t(Says::Wounded));
            EXPECT_GE(AmountOf(seat, Resource::Wood), double(ProtectedAmount(seat)));
            EXPECT_GT(ProtectedAmount(seat), 0);
            EXPECT_GT(TotalOf(seat.holding.Wounded), soldiers / 3);
            // What was raised for the march does not swell the rival's garrison.
            EXPECT_LT(TotalOf(Other(seat, "Dugu Xin").holding.Wounded), 10);
        });
}

TEST_F(RealmTest, WhoWorksOrPatrolsTakesNoPartInTheDefence)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Army army = Army::Defending(seat, LandAt(seat, seat.holding.Place));
            for (const auto& [id, hero] : seat.holding.Heroes)
                if (hero.Post.IsAtHome())
                    EXPECT_EQ(std::ranges::count(army.Heroes(), &hero), hero.Post.Kind == PostKind::Idle)
                        << hero.HeroID;
        });
}

TEST_F(RealmTest, WhoIsHurtAndStandsIsWellAfterADayAtHome)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            HeroOf(seat, 203).HitPoints = 1;
            HeroOf(seat, 201).HitPoints = 0;
        });
    Skip(TimeSpan::FromDays(1));
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(HeroOf(seat, 203).HitPoints, ValuesOf(seat, HeroOf(seat, 203)).hitPoints);
            EXPECT_EQ(HeroOf(seat, 201).HitPoints, 0);
        });
}

TEST_F(RealmTest, TheSeasonTurnsOnMondaysWithItsEventsAndItsWeather)
{
    std::vector<EventSeasonType> seasons;
    std::vector<bool> hasSnow;
    std::set<double> bonuses;
    Begin("settled");
    for (int week = 0; week < 6; ++week)
    {
        ASK(CodeDataHashList(callBack));
        ASK(EventCodeData(callBack, false));
        seasons.push_back(DM::Inst().EventData()->GetActiveWeeklyEventSeasonType());
        With(
            [&](const Seat& seat)
            {
                int snowy = 0;
                for (int64_t battle = 0; battle < 100; ++battle)
                    snowy += WeatherOf(seat, battle) == BattleWeatherType::Snow;
                hasSnow.push_back(snowy > 0);
                bonuses.insert(SeasonBonus(seat, Bonus::Profit));
            });
        Skip(TimeSpan::FromDays(7));
    }
    using enum EventSeasonType;
    EXPECT_THAT(seasons, ElementsAre(Spring, Summer, Fall, Winter, GLEnum::EventSeasonType::Bonus, Spring));
    EXPECT_THAT(hasSnow, ElementsAre(false, false, false, true, false, false));
    EXPECT_THAT(bonuses, SizeIs(5));
}

TEST_F(RealmTest, RankingsTellWhoHasRisenSinceYesterdayAndTheWeeklyOnesBeginAnewOnMondays)
{
    const auto standing = [&]
    {
        std::pair<int64_t, int64_t> placeAndRise;
        With(
            [&](const Seat& seat)
            {
                const Json reply =
                    Play(seat, USER_RANKING_LIST, {{"RankType", int(RankingType::Raid)}, {"PageIndex", 0}});
                const Json& mine = reply["RankingList"].Items().back();
                placeAndRise = {mine.GetLong("RankingID"), mine.GetLong("RankingChangePoint")};
            });
        return placeAndRise;
    };
    Begin("settled");
    const int64_t place = standing().first;
    With([](const Seat& seat) { seat.realm.Personas[seat.lord.ID].Points[RankingType::Raid] = 1'000'000; });
    EXPECT_EQ(standing(), std::pair(int64_t(1), place - 1));
    Skip(TimeSpan::FromDays(4));
    EXPECT_EQ(standing(), std::pair(int64_t(1), int64_t(0))) << "on a Sunday";
    Skip(TimeSpan::FromDays(1));
    EXPECT_GT(standing().first, 1);
    EXPECT_LT(standing().second, 0);
}

TEST_F(RealmTest, AnEliteHeroWhoEvolvesMayBeGivenAProperty)
{
    constexpr int YOUNG = 105, ELITE = 401, GIVER = 201;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            Hero& hero = HeroOf(seat, YOUNG);
            for (Hero* pupil : {&hero, &HeroOf(seat, GIVER)})
                GainExperience(seat, *pupil, 10'000);
            Evolve(seat, hero, ELITE);
            EXPECT_EQ(seat.lord.Transmission, (Transmission{.TargetID = hero.ID}));
            EXPECT_EQ(Play(seat, HERO_ATTRIBUTE_TRANS_INFO,
                           {{"TargetHiredID", hero.ID},
                            {"TargetSlotID", -1},
                            {"TransHiredID", HeroOf(seat, GIVER).ID},
                            {"TransSlotID", -1}})["InfoResCode"],
                      Json(0));
        });
}

TEST_F(RealmTest, AListedMailStaysInTheNumberOnlyWhileItHoldsAGiftOrAQuestion)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const auto unread = [&]
            {
                int64_t count = 0;
                const Json reply = Play(seat, MESSAGE_COUNT);
                for (const Json& row : reply.GetList("MessageCountList"))
                    if (row.GetEnum<MessageState>("MessageState") != MessageState::Old)
                        count += row.GetLong("MessageCount");
                return count;
            };
            seat.realm.Mailboxes.erase(seat.lord.ID);
            SendMail(seat, seat.lord.ID, {.Type = MessageType::Notice});
            const int64_t gift =
                SendMail(seat, seat.lord.ID, {.Type = MessageType::Notice, .Gifts = {{Resource::Food, 1}}}).ID;
            SendMail(seat, seat.lord.ID,
                     {.Type = MessageType::Notice, .Request = MessageReqType::ReqFamily, .RequestID = 1});
            EXPECT_EQ(unread(), 3);
            Play(seat, MESSAGE_LIST, {{"PageIndex", 0}, {"MessageGroupType", int(MessageGroupType::Normal)}});
            EXPECT_EQ(unread(), 2);
            Play(seat, MESSAGE_GIFT, {{"MessageID", gift}});
            EXPECT_EQ(unread(), 1);
            CloseRequest(seat, seat.lord.ID, MessageReqType::ReqFamily, 1);
            EXPECT_EQ(unread(), 0);
        });
}

TEST_F(RealmTest, ThereIsOneReportHoweverLongTheAbsence)
{
    Begin("settled");
    With([](const Seat& seat) { EXPECT_EQ(Play(seat, TERRITORY_REPORT)["ReportResCode"], Json(1)); });
    Skip(TimeSpan::FromDays(3));
    Server().Change([](Conditions& conditions) { conditions.luck = 0; });
    With(
        [](const Seat& seat)
        {
            const Json report = Play(seat, TERRITORY_REPORT);
            EXPECT_EQ(report["PatrolReportCount"], Json(1));
            EXPECT_EQ(report["DeployReportCount"], Json(1)) << "who governs is at his post";
            EXPECT_EQ(Play(seat, TERRITORY_REPORT)["ReportResCode"], Json(1));
            // It came before he could take the quests of its day.
            TakeMission(seat, RenewQuests(seat), MissionOf(seat, 105));
            EXPECT_EQ(StateOf(seat, MissionOf(seat, 105)), QuestProgressType::Reward);
            EXPECT_EQ(seat.realm.Mailboxes.at(seat.lord.ID).Mails.size(), 1u);
            EXPECT_EQ(LastMail(seat).Gifts.size(), 4u);
            EXPECT_EQ(LandAt(seat, {103, 24}).type, KingdomLandType::BigCrack);
        });
}

TEST_F(RealmTest, AnAlmanacBringsOneOfTheDaysQuestsBack)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const auto finish = [&](int questID)
            {
                MissionOf(seat, questID).Progress = QuestProgressType::Finish;
                return std::ranges::count(RenewQuests(seat).Missions, questID,
                                          [](const auto& entry) { return entry.second.QuestID; });
            };
            EXPECT_EQ(finish(101), 1);
            seat.lord.Perks[VIPBuffEffectType::PlusDailyQuestCount] = 1;
            EXPECT_EQ(finish(101), 2);
            EXPECT_EQ(finish(101), 2);
            EXPECT_EQ(finish(102), 1);

            // The day's bonus doesn't wait for it.
            constexpr int BONUS = 110;
            seat.lord.Perks[VIPBuffEffectType::PlusDailyQuestCount] = 2;
            for (const int questID : {103, 104, 105})
                finish(questID);
            TakeMission(seat, RenewQuests(seat), MissionOf(seat, BONUS));
            EXPECT_EQ(StateOf(seat, MissionOf(seat, BONUS)), QuestProgressType::Reward);
        });
}

TEST_F(RealmTest, AnAttackerAlsoTakesWhatLiesInTheTradePost)
{
    Begin("veteran");
    int64_t before = 0;
    With(
        [&](const Seat& seat)
        {
            const Seat rival = Other(seat, "Dugu Xin");
            rival.holding.Units.clear();
            before = rival.holding.TradeGold = 10 * ProtectedAmount(rival);
            ASSERT_EQ(Send(seat, Action::Attack, rival.holding.Place, {801, 701, 602, 704}), Obstacle::None);
        });
    Skip(TimeSpan::FromHours(3));
    With([&](const Seat& seat) { EXPECT_LT(Other(seat, "Dugu Xin").holding.TradeGold, before); });
}

TEST_F(RealmTest, TheChatKeepsToTheOrderOfItsTimesAlsoWhenAPastIsToldLater)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            for (const auto& [key, channel] : seat.realm.Channels)
            {
                EXPECT_TRUE(std::ranges::is_sorted(channel.Lines, {}, &ChatLine::Time));
                EXPECT_TRUE(std::ranges::is_sorted(channel.Lines, {}, &ChatLine::ID));
            }
        });
}

TEST_F(RealmTest, NobodyReadsWhatIsAnothers)
{
    Begin("veteran");
    With(
        [](const Seat& veteran)
        {
            const Seat stranger = Other(veteran, "Wei Zi"), member = Other(veteran, "Lady Mei");
            const Guild& guild = *GuildOf(veteran, veteran.lord.ID);
            const auto& mails = veteran.realm.Mailboxes.at(veteran.lord.ID).Mails;
            const int64_t reportID =
                std::ranges::find_if(mails, [](const auto& mail) { return bool(mail.second.Battle); })->first;
            const int64_t marchID = Play(veteran, KINGDOM_ACTION_LIST)["ActionIDList"].Items().at(0).AsLong();
            const auto listen = [](char letter, int64_t number) -> Json::Member
            {
                const std::string name = letter + ("_" + std::to_string(number));
                return {"ChattingReqList",
                        Json::List({Json::Object({{"ChattingChannel", name}, {"LastMessageID", -1}})})};
            };
            const Json::Member firstPage{"PageIndex", 0};
            struct Case
            {
                const Seat& asker;
                int protocolID;
                Json request;
                const char* key;
            };
            const Case cases[] = {
                {member, MESSAGE_DETAIL_INFO, Json::Object({{"MessageID", reportID}}), "ContentsFmList"},
                {member, MESSAGE_BATTLE_LOG_INFO, Json::Object({{"LogID", reportID}}), "BattleLogList"},
                {member, KINGDOM_ACTION_INFO, Json::Object({{"ActionID", marchID}}), "CorpsHeroList"},
                {member, QUEST_INFO, Json::Object({{"OrderedID", MissionOf(veteran, 1).ID}}), "EndConditionList"},
                {member, KINGDOM_LANDVIL_INFO, Json::Object({{"KingdomID", 103}, {"KingdomLandID", 19}}),
                 "ArmUnitList"},
                {member, GUILD_REQUEST_LIST, Json::Object({firstPage}), "GuildRequestList"},
                {member, GUILD_MEMBERMGR_LIST, Json::Object({firstPage}), "MemberList"},
                {member, CHAT_MESSAGE_LIST, Json::Object({listen('P', veteran.lord.ID)}), "ChattingDataList"},
                {stranger, CHAT_MESSAGE_LIST, Json::Object({listen('G', guild.ID)}), "ChattingDataList"},
                {stranger, CHAT_MESSAGE_LIST, Json::Object({listen('K', 103)}), "ChattingDataList"},
                {Other(veteran, "Widow Ba"), GUILD_TRADETAX_LIST, Json::Object(), "GuildTradeTaxList"},
            };
            const auto rows = [](const Seat& seat, const Case& row) -> size_t
            {
                try
                {
                    return (*Rules::Play(seat, row.protocolID, row.request))[row.key].Items().size();
                }
                catch (const BadRequest&)
                {
                    return 0;
                }
            };
            for (const Case& row : cases)
            {
                EXPECT_GT(rows(veteran, row), 0u) << row.protocolID;
                EXPECT_EQ(rows(row.asker, row), 0u) << row.protocolID;
            }

            const Seat applicant = Other(veteran, "Helian Bo");
            EXPECT_EQ(Play(applicant, MY_GUILD_INFO)["Name"], Json(guild.Name));
            EXPECT_EQ(Play(applicant, MY_GUILD_INFO)["Notice"], Json(""));
            EXPECT_EQ(Play(applicant, MY_GUILD_INFO)["GuildDiaCount"], Json(0));
            EXPECT_EQ(Play(member, GUILD_INVITE_MEMBER, {{"NickName", "Wei Zi"}})["InviteResCode"], Json(2));
            EXPECT_TRUE(Play(stranger, FAMILY_INFO, {{"TargetUserID", veteran.lord.ID}}).IsNull());
            const auto strength = [](const Seat& seat) {
                return Play(seat, ARMY_BASE_ADDR_INFO, {{"WorldID", 0}})["ArmyBaseList"].Items().at(0).GetLong(
                    "UnitCount");
            };
            EXPECT_GT(strength(member), 0);
            EXPECT_EQ(strength(stranger), 0);
            for (const int64_t page : {int64_t(-1), INT64_MAX})
                EXPECT_THAT(Play(stranger, GUILD_LIST, {{"PageIndex", page}})["GuildList"].Items(), IsEmpty());
        });
}

TEST_F(RealmTest, ADeletedLordLeavesNoLooseEnds)
{
    Begin("veteran");
    With(
        [](const Seat& veteran)
        {
            const Moment moment = veteran;
            RemoveLord(veteran);
            for (auto& [id, lord] : moment.realm.Lords)
                for (const int protocolID : {TERRITORY_INFO, TERRITORY_NEIGHBOR_LIST, MY_GUILD_INFO, GUILD_MEMBER_LIST,
                                             GUILD_REQUEST_LIST, FAMILY_LIST, FAMILY_MGR_REQ_LIST})
                    EXPECT_FALSE(Play(moment.At(lord), protocolID, {{"PageIndex", 0}}).IsNull())
                        << lord.Name << protocolID;
            EXPECT_EQ(moment.realm.Guilds.rbegin()->second.MasterID, LordNamed(moment, "Lady Mei")->ID);
        });
    // A march that was on its way to him finds an empty site.
    Skip(TimeSpan::FromDays(1));
    StartAs("new");
    LogInAsGuest("the next");
    With([](const Seat& seat) { EXPECT_EQ(seat.holding.Place, (Place{103, 7})); });
}

// ---- Army bases

class BasesTest : public RealmTest
{
protected:
    // The veteran's commander, the two other corps at his capital, and the one at home.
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

    // With his whole corps.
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
            const Seat capital = At(town, 1);
            const Json alone = Json::Object({{"HeroHiredIDList", std::vector{Own(town, HAN).ID}}});
            const auto load = [](const char* key, int count) { return Json::Object({{key, count}}); };
            EXPECT_EQ(Order(town, Action::Attack, Base(7), HAN), 1);
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7), 702), 4) << "no corps";
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7), DOU), 5) << "he is at the capital";
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7, 1), HAN), 8);
            EXPECT_EQ(Order(town, Action::BaseScouting, Base(4), HAN), 9) << "a stronghold";
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7), HAN, alone), 18);
            EXPECT_EQ(Order(capital, Action::BaseAttack, Base(7), SHI), 10);
            EXPECT_EQ(Order(capital, Action::BaseConvoy, Base(6), LIANG, load("FoodCount", 900'000)), 11);
            EXPECT_EQ(Order(capital, Action::BaseConvoy, Base(6), LIANG, load("WoodCount", 1)), 12);
            EXPECT_EQ(Order(capital, Action::BaseAttack, Base(8), DOU), 13) << "no route";
            EXPECT_EQ(Order(capital, Action::BaseAttack, Base(6), DOU), 14) << "a guild mate's";
            EXPECT_EQ(Order(capital, Action::BaseMoving, Base(7), DOU), 15);
            EXPECT_EQ(Order(capital, Action::BaseConvoy, Base(6), DOU, load("FoodCount", 100'000)), 17);
            EXPECT_EQ(Order(capital, Action::Attack, {103, 21}, DOU, {}, KINGDOM_ACTION_START), 10)
                << "a camp, from a base";
            EXPECT_EQ(Order(town, Action::BaseAttack, {103, 21}, HAN, {}, KINGDOM_ACTION_START), 10)
                << "a camp is no base";
            LeaveGuild(town, *GuildOf(town, town.lord.ID), town.lord.ID);
            EXPECT_EQ(Order(town, Action::BaseAttack, Base(7), HAN), 3);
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
            const Seat guest = At(town, 6), host = town.At(guest.holding);
            EXPECT_EQ(AmountOf(guest, Resource::Food), food + 665 + 47);
            EXPECT_EQ(AmountOf(guest, Resource::Wood), 0);
            EXPECT_TRUE(Own(town, HAN).Post.IsIn(guest.holding.ID));
            EXPECT_FALSE(Play(town, SET_CURR_TERRITORY, {{"TerritoryID", guest.holding.ID}}).IsNull());
            EXPECT_EQ(town.At(town.lord).holding.ID, guest.holding.ID);
            EXPECT_TRUE(Play(town, SET_CURR_TERRITORY, {{"TerritoryID", BaseID(Base(2))}}).IsNull()) << "a rival's";

            EXPECT_THAT(Play(host, ARMY_BASE_OTHERUSER).GetList("ArmyBaseOtherUserInfoList"), SizeIs(1))
                << "of a corps, its master";
            EXPECT_EQ(Retreat(host, 6), 2) << "a commander doesn't leave his mates behind";
            EXPECT_EQ(Appoint(guest, Own(town, HAN).ID), 1);
            EXPECT_EQ(Appoint(host, Own(town, DOU).ID), 2);
            EXPECT_EQ(Appoint(host, Own(town, 701).ID), 3);
            const int64_t former = host.holding.GovernorID;
            EXPECT_EQ(Appoint(host, Own(town, HAN).ID), 0);
            EXPECT_EQ(guest.holding.OwnerID, town.lord.ID);
            EXPECT_EQ(Appoint(guest, former), 7) << "too soon";

            // Who leaves the guild leaves its bases: to a mate who is there, or to nobody.
            LeaveGuild(town, *GuildOf(town, town.lord.ID), town.lord.ID);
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
            EXPECT_EQ(Retreat(town, 2), 1);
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
            constexpr int ONE = 0, ALL = 1, HEALED = 0, NO_FREE_LINE = 1, NO_PATIENT = 3;
            const Seat capital = At(town, 1);
            const auto heal = [&](int64_t hiredID, int type = ONE) {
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
                EXPECT_EQ(heal(hero->ID), NO_PATIENT);
            EXPECT_EQ(heal(fallen.ID), HEALED);
            EXPECT_GT(fallen.HitPoints, 0);

            fallen.HitPoints = 0;
            for (int line = 1; line < TempleOfferCount(town); ++line)
                capital.holding.Healings[town.NewID()] = {fallen.HeroID, Task::From(town.now, 600)};
            EXPECT_EQ(heal(fallen.ID), NO_FREE_LINE);
            EXPECT_EQ(heal(NONE, ALL), HEALED);
            EXPECT_GT(fallen.HitPoints, 0);
            EXPECT_EQ(atHome.HitPoints + mate.HitPoints, 0);
            EXPECT_EQ(heal(NONE, ALL), NO_PATIENT);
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
            EXPECT_EQ(reroll(HAN), 1) << "he is at home";
        });
}

TEST_F(BasesTest, AGuestEatsInHisHostsBaseAndCarriesNothingOff)
{
    With(
        [](const Seat& town)
        {
            constexpr int TOO_FEW_RESOURCES = 11;
            const Seat guest = At(town, 6);
            Own(town, LIANG).Post.Target = guest.holding.ID;
            const double before = AmountOf(guest, Resource::Food);
            EXPECT_EQ(Order(guest, Action::BaseConvoy, Base(1), LIANG, Json::Object({{"FoodCount", 10}})),
                      TOO_FEW_RESOURCES);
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
            GuildOf(town, town.lord.ID)->BankruptcyTime = town.now;
        });
    Skip(TimeSpan::FromHours(8));
    With(
        [](const Seat& town)
        {
            EXPECT_FALSE(LandAt(town, Base(7)).holding);
            EXPECT_TRUE(Own(town, DOU).Post.IsIn(At(town, 1).holding.ID));
        });
}

TEST_F(BasesTest, ACorpsThatIsAwayOutlastsItsTown)
{
    With(
        [](const Seat& town)
        {
            const Place deserted = town.realm.HomeOf(Own(town, LIANG).ID)->Place;
            ASSERT_EQ(Play(town, KINGDOM_TERR_ABANDON,
                           {{"KingdomID", deserted.KingdomID}, {"KingdomLandID", deserted.LandID}})["AbandonResCode"],
                      Json(0));
            std::multiset<int> flags;
            for (const auto& [id, corps] : town.holding.Corps)
                flags.insert(corps.Flag);
            EXPECT_THAT(flags, ElementsAre(0, 1, 2, 3));
            EXPECT_EQ(Order(At(town, 1), Action::BaseAttack, Base(7), LIANG), 0);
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
                    base.Units = {{103, 500}, {302, 400}}; // as older worlds have it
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
                        if (isMarchedOn)
                            seat.realm.Marches[id] = {.ID = id,
                                                      .Type = Action::BaseAttack,
                                                      .LordID = seat.lord.ID,
                                                      .HomeID = seat.holding.ID,
                                                      .LeaderID = Own(seat, HAN).ID,
                                                      .From = seat.holding.Place,
                                                      .To = base.Place,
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
            Own(town, HAN).Units = {{103, 1000}, {703, 100}}; // who carry the food for the way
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
    { return std::exchange(GuildOf(seat, seat.lord.ID)->Stock[GuildResourceType::BloodTax], 0); };
    int64_t ofADay = 0;
    With(
        [&](const Seat& town)
        {
            collected(town);
            std::map<GuildResourceType, int64_t>& stock = GuildOf(town, town.lord.ID)->Stock;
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

TEST_F(BasesTest, AVillageYieldsByItsRegionAndByTheDay)
{
    With(
        [](const Seat& town)
        {
            for (auto& [id, hero] : town.holding.Heroes)
                hero.Post = {};
            // Of the four resources, and of the specialties.
            const auto yield = [&](int sentiment, int prosperity, double hours = 1)
            {
                town.realm.Regions[0] = {.PeopleMind = sentiment, .Prosperity = prosperity};
                town.holding.NextReport = town.now.AddHours(1 - hours);
                Play(town, TERRITORY_REPORT);
                std::pair<double, double> sums;
                for (const Reward& gift : LastMail(town).Gifts)
                    (std::ranges::count(CARGO, gift.RewardType) ? sums.first : sums.second) += double(gift.RewardCount);
                return sums;
            };
            const double plain = yield(0, 0).first;
            EXPECT_GE(plain, 400);
            EXPECT_NEAR(yield(0, 1000).first, plain * 1.2, 8);
            EXPECT_NEAR(yield(1000, 0).first, plain * 1.2, 8);
            EXPECT_LE(yield(0, 0).second, 2);
            EXPECT_NEAR(yield(0, 0, 24).second, 12, 2) << "6 a day from each of two";
            EXPECT_NEAR(yield(0, 0, 72).second, 12, 2) << "and no more";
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
            QuestLog& log = town.realm.QuestLogs[GuildOf(town, town.lord.ID)->ID];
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
            EXPECT_EQ(buy(TOWN_NAME, "Sand Fort")["BuyItemResCode"], Json(1));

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
            const Seat capital = At(town, 1);
            const auto tax = [](const Seat& seat, double rate) {
                return Play(seat, ARMY_BASE_MANAGE, {{"RequestType", 1}, {"TaxRate", rate}})
                    .GetInt("BaseManageResCode");
            };
            const auto post = [&](const char* notice) {
                return Play(capital, ARMY_BASE_MANAGE, {{"RequestType", 0}, {"Notice", notice}})
                    .GetInt("BaseManageResCode");
            };
            EXPECT_EQ(tax(town, 0.02), 2);
            EXPECT_EQ(tax(At(Other(town, "Lady Mei"), 1), 0.02), 2);
            EXPECT_EQ(tax(capital, 0.11), 10);
            EXPECT_EQ(tax(capital, 0.1), 0);
            EXPECT_EQ(tax(capital, 0.01), 12);
            EXPECT_EQ(post("x"), 1);
            town.lord.Purse[Resource::Diamond] = 19;
            EXPECT_EQ(post("Paid"), 0);
            EXPECT_EQ(post("Paid"), 0) << "what hangs there already is free";
            EXPECT_EQ(post("Unpaid"), 3);
            EXPECT_EQ(DecreesOf(town, BasesOf(0)).Notice, "Paid");

            const size_t heroes = town.holding.Heroes.size();
            Grant(capital, Reward{Resource::TakeHeroCard, 1, 102});
            EXPECT_EQ(town.holding.Heroes.size(), heroes + 1);
        });
}
} // namespace
} // namespace LocalServer
