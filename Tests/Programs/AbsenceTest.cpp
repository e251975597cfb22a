// Tests of a player who stays away for a week while tasks of every kind are under way.

#include "Engine/Interface/Label.h"
#include "LocalServer/Formulas/Seasons.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Rules.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/SignedInTest.h"

using namespace testing;

namespace
{
using LocalServer::Seat;
using Works = std::set<std::string>;

const TimeSpan WEEK = TimeSpan::FromHours(7 * 24);
const Works KNOWN_IN_TOWN = {"building", "research", "drill", "healing", "march", "caravan", "guild work"};

// The kinds of tasks that run on the server and started at `then` or earlier.
Works UnderWayOnServer(const Seat& seat, DateTime then)
{
    Works works;
    const auto note = [&](const char* kind, const LocalServer::Task& task)
    {
        if (task.IsRunning && task.Start <= then)
            works.insert(kind);
    };
    for (const LocalServer::Holding* holding : seat.realm.HoldingsOf(seat.lord))
    {
        for (const LocalServer::Slot& slot : holding->Slots)
            note("building", slot.Work);
        for (const auto& [type, drill] : holding->Drills)
            note("drill", drill.Work);
        for (const auto& [id, healing] : holding->Healings)
            note("healing", healing.Work);
    }
    for (const auto& [type, art] : seat.lord.Arts)
        note("research", art.Work);
    for (const auto& [id, march] : seat.realm.Marches)
        note("march", march.Leg);
    for (const auto& [id, caravan] : seat.realm.Caravans)
        note("caravan", caravan.Term);
    for (const auto& [id, guild] : seat.realm.Guilds)
        for (const auto& [type, building] : guild.Buildings)
            note("guild work", building.Work);
    // Count explorations no matter when they started.
    for (const auto& [id, party] : seat.realm.Explorations)
        if (party.Status == GLEnum::ExplorationStatus::Exploring && seat.OwnHolding(party.ShrineID))
            works.insert("exploration");
    return works;
}

Works UnderWayInGame()
{
    const UserInfoData& user = User();
    const TerritoryData& town = *user.CurrTerritoryData();
    Works works;
    const auto note = [&](const char* kind, int64_t count) { count > 0 ? void(works.insert(kind)) : void(); };
    note("building", town.GetUnderConstructionCount());
    note("research", town.GetUnderResearchingCount());
    note("drill", town.GetUnderDrillingCount(GLEnum::BuildingType::BarracksPrimary));
    note("healing", town.GetUnderHeroHealingCount());
    note("march", user.m_KingdomActionData->ActionCount());
    // When a caravan has been accepted, its status is `Completed` and its cool-down runs.
    for (const Ptr<TradeData>& caravan : town.GetNeighborTradeDataList())
        note("caravan", caravan->m_Status == GLEnum::BuildingStatus::Completed);
    note("guild work", Guilds().MyGuild()->GuildBuildingContructingCount());
    return works;
}

class AbsenceTest : public SignedInTest
{
protected:
    // The starting point "veteran" has most kinds of tasks under way. The rest is begun on the server, and the game
    // learns of it by signing in again.
    void SetUp() override
    {
        SignInAs("veteran");
        Server().WithLord(
            [](const Seat& seat)
            {
                LocalServer::Hero& fallen =
                    seat.holding.Heroes.at(seat.holding.HeroAt(LocalServer::PostKind::Idle)->ID);
                fallen.HitPoints = 0;
                LocalServer::Rules::Play(seat, int(HeaderIDs::START_HERO_HEALING),
                                         Json::Object({{"HiredID", fallen.ID}, {"HealingType", 0}}));
                for (LocalServer::Holding* holding : seat.realm.HoldingsOf(seat.lord))
                    if (holding->IsShrine())
                        Explore(seat.At(*holding));
            });
        Restart();
        SignInAs("veteran");
        WaitAnswered(5);

        m_Left = Server().Now();
        Works all = KNOWN_IN_TOWN;
        all.insert("exploration");
        Server().WithLord(
            [&](const Seat& seat)
            {
                ASSERT_EQ(UnderWayOnServer(seat, m_Left), all);
                m_Trained = TrainingOf(seat);
            });
        ASSERT_EQ(UnderWayInGame(), KNOWN_IN_TOWN);
        TakeWarnings();
    }

    void ExpectAllSettled()
    {
        WaitAnswered(10);
        EXPECT_THAT(UnderWayInGame(), IsEmpty());
        Server().WithLord(
            [&](const Seat& seat)
            {
                EXPECT_THAT(UnderWayOnServer(seat, m_Left), IsEmpty());
                EXPECT_GT(TrainingOf(seat), m_Trained);
            });

        // The attendance book may be open. No other popup may be.
        if (PopupMgr().IsExistPopup("RollBookPopup"))
            m_Player.Back();
        WaitAnswered(5);
        EXPECT_FALSE(PopupMgr().HasPopup()) << m_Player.Tree();
        EXPECT_EQ(SettledScene(), GLEnum::SceneType::TerritoryScene);
        for (const auto& label : App().Root().AllBelow<Label>())
            if (label->IsVisible())
                EXPECT_THAT(label->PrintedText(), Not(ContainsRegex("00:00:00|-[0-9]+:[0-9]"))) << label->Node().Path();

        // The game must not repeat requests for tasks whose time is up. Only its regular polls are left.
        Server().ForgetRequests();
        WaitAnswered(20);
        EXPECT_THAT(Server().Requests().size(), Lt(10u));
        EXPECT_THAT(TakeWarnings(), IsEmpty());
    }

private:
    static void Explore(const Seat& shrine)
    {
        LocalServer::Exploration& party = PartyOf(shrine);
        for (auto& [id, hero] : shrine.holding.Heroes)
            if (party.LeaderID == LocalServer::NONE && IsFreeToExplore(shrine, hero))
                Lead(shrine, party, hero);
        SetOut(shrine, party);
    }

    static std::pair<int, int64_t> TrainingOf(const Seat& seat)
    {
        const LocalServer::Hero* hero = seat.holding.HeroAt(LocalServer::PostKind::Training);
        return hero ? std::pair(hero->Level, hero->Experience) : std::pair(0, int64_t(0));
    }

    DateTime m_Left;
    std::pair<int, int64_t> m_Trained;
};

TEST_F(AbsenceTest, TheGameOpensWithEverythingSettled)
{
    Restart();
    Server().Skip(WEEK);
    SignInAs("veteran");
    ExpectAllSettled();
}

TEST_F(AbsenceTest, SoDoesOneThatLayInTheBackground)
{
    const int version = Config().CodeDataVersion();
    App().SetPaused(true);
    Server().Skip(WEEK);
    App().SetPaused(false);
    ExpectAllSettled();

    WaitAnswered(TimeManager::UPDATE_SERVERTIME_INTERVAL);
    EXPECT_EQ(DM::Inst().EventData()->GetActiveWeeklyEventSeasonType(), LocalServer::SeasonOf(Server().Now()));
    EXPECT_EQ(Config().CodeDataVersion(), version);
}
} // namespace
