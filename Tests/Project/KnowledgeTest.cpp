// Tests that the running client learns of changes that it hasn't made itself. It must know the same as a client that
// signs in again.

#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Rules.h"
#include "Project/Data/Current.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Tests/Support/SignedInTest.h"

using namespace LocalServer;

namespace
{
using Facts = std::map<std::string, std::string>;

constexpr int SPEARMEN = 103;

Facts Known()
{
    const TerritoryData& town = *CurrTerritory();
    return {{"hiring limit", std::to_string(town.HiringHeroMaxCount())},
            {"legions", std::to_string(town.HeroCorpsCount())},
            {"spearmen", std::to_string(town.GetTotalArmUnitDataCount(SPEARMEN))},
            {"profit", std::to_string(town.m_TotalTradeGoldCount)},
            {"title", User().ReputationName()}};
}

Holding& OtherTown(const Seat& seat)
{
    for (Holding* holding : seat.realm.HoldingsOf(seat.lord))
        if (holding->IsTown() && holding != &seat.holding)
            return *holding;
    throw std::runtime_error("he has one town");
}

void MoveOut(const Seat& seat)
{
    Rehouse(seat.holding, seat.holding.Corps.begin()->second.MasterID, OtherTown(seat));
    Alert(seat, seat.lord.ID);
}

void LoseBattle(const Seat& seat)
{
    AddUnits(seat.holding.Units, SPEARMEN, -200);
    Alert(seat, seat.lord.ID);
}

void LoseTown(const Seat& seat)
{
    GiveUp(seat, OtherTown(seat));
    Alert(seat, seat.lord.ID);
}

void TakeHisCaravans(const Seat& seat)
{
    for (const auto& [id, caravan] : seat.realm.Caravans)
        if (caravan.FromID == seat.holding.ID && !caravan.IsAccepted)
            Rules::Play(seat.At(Get(seat.realm.Holdings, caravan.ToID)), int(HeaderIDs::RECEIVE_TRADE),
                        Json::Object({{"TradeID", id}}));
}

void Honour(const Seat& seat)
{
    Grant(seat, Resource::Reputation, 20'000);
}
} // namespace

class KnowledgeTest : public SignedInTest
{
};

TEST_F(KnowledgeTest, ARunningClientKnowsWhatOneThatSignsInIsTold)
{
    SignInAs("veteran");
    const std::pair<const char*, void (*)(const Seat&)> events[] = {{"legions", MoveOut},
                                                                    {"spearmen", LoseBattle},
                                                                    {"hiring limit", LoseTown},
                                                                    {"profit", TakeHisCaravans},
                                                                    {"title", Honour}};
    int corpsChanges = 0;
    CurrTerritory()->HeroCorpsDataUpdateCallBack.Add([&] { ++corpsChanges; });
    for (const auto& [fact, event] : events)
    {
        const std::string before = Known()[fact];
        Server().WithLord(event);
        EXPECT_TRUE(StepUntil([&] { return Known()[fact] != before; }, 60)) << fact << " " << before;
    }
    // Only `MoveOut` and `LoseTown` change the corps of this town.
    EXPECT_EQ(corpsChanges, 2) << "a march that is being set up starts over at each";
    const Facts running = Known();
    Restart();
    SignInAs("veteran");
    EXPECT_EQ(running, Known());
}

TEST_F(KnowledgeTest, AutomaticTradeIsKnownFromItsPurchaseToItsEnd)
{
    static constexpr int AUTO_TRADE = 332;
    SignInAs("veteran");
    ASK(BuyShopItem(AUTO_TRADE, -1, "", -1, callBack));
    EXPECT_TRUE(CurrTerritory()->m_AutoTradeFlag);
    Skip(TimeSpan::FromHours(24));
    EXPECT_TRUE(StepUntil([] { return !CurrTerritory()->m_AutoTradeFlag; }, 60));
}

TEST_F(KnowledgeTest, ALookAtTheEventsBringsNoQuestsOfYesterdayBack)
{
    SignInAs("veteran");
    const std::string yesterday = m_Player.Read("Btn00_Quest/CountBadge");
    Skip(TimeSpan::FromHours(24));
    ASK(QuestCount(callBack));
    const std::string today = m_Player.Read("Btn00_Quest/CountBadge");
    ASSERT_NE(today, yesterday);
    LordNews::Inst().Seen.Raise(LordNews::Novelty::Event);
    EXPECT_EQ(m_Player.Read("Btn00_Quest/CountBadge"), today);
}
