// Tests that worlds saved by earlier versions can still be opened, and that nobody loses anything. These worlds are in
// Tests/Support/Worlds/.

#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Resources.h"
#include "Engine/Device/DeviceFacts.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Rules/Shop/Goods.h"
#include "LocalServer/Wire/Values.h"
#include "Tests/Support/ServerTest.h"
#include "Tests/Support/WorldFaults.h"

using namespace testing;

namespace LocalServer
{
namespace
{
// How many soldiers, heroes and items a lord has, his uncollected trade profit, and his diamonds (Sycees).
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

class SavedWorldsTest : public ServerTest
{
protected:
    static std::filesystem::path WorldPath() { return App().Device().dataFolder / "LocalServer" / "World.json"; }

    void Open(const std::string& name)
    {
        const std::string saved =
            ReadFile(Resources::Folder().parent_path() / "Tests/Support/Worlds" / (name + ".json.gz")).value();
        WriteFile(WorldPath(), Ciphers::Gunzip(saved).value());
        Restart();
        EXPECT_FALSE(std::filesystem::exists(WorldPath() += ".before")) << "the tables have all that this world has";
    }
};

// In this world two lords, each on both servers, had everything under way at once: armies on the road, supporters in
// palaces, legions in army bases, soldiers in villages, a raid, drills, boosts, barriers, statues, and many letters.
TEST_F(SavedWorldsTest, LordsHaveAllThatTheyHadAndWhatWasUnderWayEnds)
{
    Open("all-under-way");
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

TEST_F(SavedWorldsTest, AWorldOfThisVersionOpensAsItWasLeft)
{
    static constexpr int BARRIER = 301, TALENT = 4;
    // Go to a Monday, the day on which weekly quests began in older versions.
    Skip(TimeSpan::FromDays(5));
    StartAs("veteran");
    LogInAsGuest();
    Server().WithLord(
        [](const Seat& seat)
        {
            GrantBoost(seat, BARRIER);
            RenewTemple(seat);
            const int64_t target = seat.holding.Heroes.begin()->first, giver = seat.holding.Heroes.rbegin()->first;
            for (const Transmission& pending : {Transmission{.TargetID = target}, {target, TALENT, giver, TALENT}})
            {
                seat.lord.Transmission = pending;
                const Realm before = seat.realm;
                EXPECT_THAT(BringUpToDate(seat.realm, seat.book), IsEmpty());
                EXPECT_TRUE(seat.realm == before);
            }
        });
}

// In older versions the weekly quests came on Mondays, not on Tuesdays.
TEST_F(SavedWorldsTest, AWeeksQuestsOfAnOlderWorldStayUntilTheNextOnesCome)
{
    StartAs("veteran");
    LogInAsGuest();
    Server().WithLord(
        [](const Seat& seat)
        {
            Seat then = seat;
            const auto ofTheWeek = [&]
            {
                std::vector<Mission*> missions;
                for (QuestLog* log : {&RenewQuests(then), &RenewGuildQuests(then, *GuildOf(then))})
                    for (auto& [id, mission] : log->Missions)
                        if (ComesWeekly(QuestOf(then.book, mission).QuestType))
                            missions.push_back(&mission);
                return missions;
            };
            then.now = seat.now.Date().AddDays(5);
            for (Mission* mission : ofTheWeek())
            {
                mission->CreatedTime = then.now;
                mission->Progress = QuestProgressType::Finish;
            }
            for (int day = 0; day <= 8; ++day, then.now = then.now.AddDays(1))
            {
                BringUpToDate(then.realm, then.book);
                EXPECT_THAT(ofTheWeek(), Each(Pointee(Field(&Mission::Progress, day < 8 ? QuestProgressType::Finish
                                                                                        : QuestProgressType::New))))
                    << then.now.ToString();
            }
        });
}

TEST_F(SavedWorldsTest, AQuestThatALeagueHasChangedOnSuchAMondayStaysWithTheOther)
{
    StartAs("veteran");
    LogInAsGuest();
    Server().WithLord(
        [](const Seat& seat)
        {
            Seat then = seat;
            const auto quests = [&]
            {
                std::set<int> ids;
                for (const auto& [id, mission] : RenewGuildQuests(then, *GuildOf(then)).Missions)
                    ids.insert(mission.QuestID);
                return ids;
            };
            then.now = seat.now.Date().AddDays(5);
            for (auto& [id, mission] : RenewGuildQuests(then, *GuildOf(then)).Missions)
                mission.CreatedTime = then.now;
            BringUpToDate(then.realm, then.book);
            Rules::Play(then, HeaderIDs::GUILD_QUEST_RESET, Json::Object({{"QuestID", *quests().begin()}}));
            const std::set<int> changed = quests();
            then.now = then.now.AddDays(1);
            EXPECT_EQ(quests(), changed);
        });
}

TEST_F(SavedWorldsTest, WhatTheTablesNoLongerHaveGoesAndNothingElse)
{
    static constexpr int GONE = 9999, LAST = 8, TALENT = 4;
    StartAs("veteran");
    LogInAsGuest();
    Server().WithLord(
        [](const Seat& seat)
        {
            HellArmy& army = seat.realm.HellArmies[seat.NewID()];
            const Realm before = seat.realm;
            Holding& town = *seat.realm.HoldingsOf(seat.lord)[1];
            std::ranges::find(town.Slots, BuildingType::None, &Slot::Building)->Building = BuildingType(GONE);
            army.Units[GONE] = town.Drills[GONE].Count = 1;
            town.TempleOffers.push_back(GONE);
            seat.lord.Collection[GONE] = 1;
            seat.lord.Arts[TechnologyType(GONE)].Level = 1;
            for (auto* boosts : {&town.Boosts, &seat.lord.Boosts})
                (*boosts)[seat.NewID()] = {.ShopItemID = GONE, .Count = 1};
            Hero& stays = town.Heroes.begin()->second;
            stays.Skills.push_back({.ID = seat.NewID(), .SkillID = GONE});
            for (auto* items : {&town.Items, &stays.Items})
                items->push_back({.ID = seat.NewID(), .ItemID = GONE});
            // A hero without a row in the tables, who is a member of one corps and leads another.
            const int64_t champion = seat.NewID(), legion = seat.NewID();
            town.Heroes[champion] = {.ID = champion, .HeroID = GONE};
            town.Corps.begin()->second.Positions[LAST] = champion;
            town.Corps[legion] = {.ID = legion, .MasterID = champion};
            seat.realm.QuestLogs[seat.lord.ID].Missions[seat.NewID()] = {.QuestID = GONE, .MissionID = 1};
            EXPECT_THAT(BringUpToDate(seat.realm, seat.book),
                        ElementsAre("ArmUnitType 9999", "BuildingType 9999", "HeroID 9999", "ItemID 9999",
                                    "MissionID 1 of QuestID 9999", "ShopItemID 9999", "SkillID 9999", "TechType 9999"));
            EXPECT_TRUE(seat.realm == before);

            // One hero is to pass on a property to another. If either of them no longer exists, this must be cancelled,
            // or the lord's heroes could never pass on a property again.
            for (const Transmission& paid :
                 {Transmission{champion, TALENT, stays.ID, TALENT}, Transmission{stays.ID, TALENT, champion, TALENT}})
            {
                seat.lord.Transmission = paid;
                BringUpToDate(seat.realm, seat.book);
                EXPECT_EQ(seat.lord.Transmission, Transmission());
            }
        });
}

// A wrong ID in a table must cost a saved game nothing for good, even if the designer makes another mistake later.
TEST_F(SavedWorldsTest, ACopyKeepsWhatTheTablesLack)
{
    const auto lose = [&](int heroID)
    {
        LogInAsGuest();
        Server().WithLord([&](const Seat& seat) { seat.lord.Collection[heroID] = 1; });
        const std::string whole = ReadFile(WorldPath()).value();
        Restart();
        return whole;
    };
    StartAs("settled");
    const std::string first = lose(9998);
    EXPECT_THAT(TakeWarnings(), ElementsAre(AllOf(HasSubstr("HeroID 9998. "), HasSubstr("World.json.before. "))));
    const std::string second = lose(9999);
    EXPECT_THAT(TakeWarnings(), ElementsAre(AllOf(HasSubstr("HeroID 9999. "), HasSubstr("World.json.before2. "))));

    // The designer goes back to the copy, but the table is still wrong.
    WriteFile(WorldPath(), second);
    Restart();
    EXPECT_THAT(TakeWarnings(), ElementsAre(HasSubstr("World.json.before2. ")));
    EXPECT_EQ(ReadFile(WorldPath() += ".before"), first);
    EXPECT_EQ(ReadFile(WorldPath() += ".before2"), second);
}

TEST_F(SavedWorldsTest, ThePalacesOfOtherLordsHaveNamesOfTheirOwn)
{
    Open("all-under-way");
    LogInAsGuest("first");
    Server().WithLord(
        [](const Seat& seat)
        {
            for (const auto& [id, holding] : seat.realm.Holdings)
                EXPECT_THAT(holding.NameValue, Not(HasSubstr("High Palace")));
        });
}

// In this world, some of the other lords have names that the game no longer gives.
TEST_F(SavedWorldsTest, AnotherVeteranCanStillBegin)
{
    Open("all-under-way");
    StartAs("veteran");
    LogInAsGuest("third");
}

TEST_F(SavedWorldsTest, OnlyALetterToOneLordStillNamesWhomToAnswer)
{
    StartAs("veteran");
    LogInAsGuest();
    Server().WithLord(
        [](const Seat& seat)
        {
            const std::string league = GuildOf(seat)->Name, own = seat.lord.Name;
            for (const auto& [sender, addressee, left] :
                 std::initializer_list<std::array<std::string, 3>>{{Quoted("Lady Mei"), "Lady Mei", "Lady Mei"},
                                                                   {Quoted("Renamed"), "Renamed", "Renamed"},
                                                                   {Quoted(league), league, ""},
                                                                   {Named(Says::Crew), own, ""}})
            {
                Mail& copy = SendMail(seat, seat.lord.ID, {.Type = MessageType::Sended, .Sender = sender});
                copy.Addressee = addressee;
                BringUpToDate(seat.realm, seat.book);
                EXPECT_EQ(copy.Addressee, left) << addressee;
            }
        });
}

// In this world from an older version, some soldiers are in a village, and more are on their way there. A shield that
// the lord has given up is still listed as in use.
TEST_F(SavedWorldsTest, SoldiersWhomAnOlderGameLeftInAVillageAreBack)
{
    static constexpr int MILITIA = 101, HORSE_ARCHER = 203, BOWMAN = 301, CROSSBOWMAN = 302;
    Open("soldiers-in-a-village");
    LogInAsGuest();
    Skip(TimeSpan::FromHours(1));
    Server().WithLord(
        [](const Seat& seat)
        {
            EXPECT_EQ(seat.holding.Units, (Units{{MILITIA, 40}, {BOWMAN, 20}, {CROSSBOWMAN, 863}}));
            EXPECT_EQ(seat.holding.Wounded, (Units{{MILITIA, 80}, {CROSSBOWMAN, 29}}));
            const Holding& village = *seat.realm.HoldingsOf(seat.lord).at(1);
            EXPECT_EQ(village.Units, (Units{{HORSE_ARCHER, 50}}));
            EXPECT_THAT(village.Wounded, IsEmpty());

            EXPECT_THAT(seat.realm.Marches, IsEmpty());
            Units led;
            for (const auto& [id, hero] : seat.holding.Heroes)
                AddUnits(led, hero.Units);
            EXPECT_EQ(led, (Units{{CROSSBOWMAN, 300}}));
            EXPECT_THAT(seat.holding.Boosts, IsEmpty()) << "no barrier is in use";
            EXPECT_EQ(ObstacleToShield(seat), ShieldObstacle::None) << "half an hour was enough then";
        });
}
} // namespace
} // namespace LocalServer
