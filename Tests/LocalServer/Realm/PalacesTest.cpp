// Tests of palaces that change hands, and of lords who hold several.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/HellArmy.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class PalacesTest : public RealmTest
{
protected:
    void SetUp() override
    {
        RealmTest::SetUp();
        Begin("veteran");
    }

    static Seat Found(const Seat& seat, Place place)
    {
        return seat.At(FoundHolding(seat, seat.lord, KingdomLandType::Shrine, place, ""));
    }
};

TEST_F(PalacesTest, EachPalaceHasItsOwnQuestsAndBeginsAnewWithItsNextLord)
{
    With(
        [](const Seat& seat)
        {
            const auto isNew = [](const Seat& palace, int questID)
            {
                const Json reply = Play(palace, SHRINE_QUEST_LIST);
                for (const Json& quest : reply.GetList("ShrineQuestList"))
                    if (quest.GetInt("QuestID") == questID)
                        return quest.GetEnum<QuestProgressType>("ProgressType") == QuestProgressType::New;
                throw std::logic_error("it has no such quest");
            };
            constexpr int IRON = 602;
            const Seat first = Palace(seat);
            const Place place = first.holding.Place;
            ASSERT_TRUE(isNew(first, IRON));
            const int64_t id = MissionOf(first, IRON).ID;
            ASSERT_EQ(Code(first, SHRINE_QUEST_PROGRESS_ORDER, {{"OrderedID", id}}), 0);

            const Seat second = Found(seat, {107, SHRINE_LAND});
            EXPECT_TRUE(isNew(second, IRON));
            EXPECT_EQ(Code(second, SHRINE_QUEST_PROGRESS_END, {{"OrderedID", id}}),
                      ShrineQuestProgressEndCBData::END_FAIL_INVAILDTARGET)
                << "the other's";
            EXPECT_FALSE(isNew(first, IRON));
            ASSERT_EQ(Code(first, SHRINE_QUEST_PROGRESS_END, {{"OrderedID", id}}), 0);

            GiveUp(seat, first.holding);
            EXPECT_TRUE(isNew(Found(seat, place), IRON));
        });
}

TEST_F(PalacesTest, ANeighboursTaxIsCollectedOnce)
{
    With(
        [](const Seat& seat)
        {
            const Seat palace = Palace(seat);
            const Holding& neighbor = *NeighborsOf(palace).front();
            Play(palace, SHRINE_TAX_LIST); // adds the taxes that are due, so that none is added to the 700 below
            seat.realm.Kingdoms[palace.holding.Place.KingdomID].Taxes[neighbor.ID] = 700;
            const double silver = AmountOf(palace, Resource::Gold);
            for (const int tax : {700, 0})
            {
                const Json reply = Play(palace, SHRINE_TAX_RECEIVE, {{"TaxTerritoryID", neighbor.ID}});
                EXPECT_EQ(reply["TaxGoldCount"], Json(tax));
                EXPECT_EQ(AmountOf(palace, Resource::Gold), silver + 700);
            }
        });
}

TEST_F(PalacesTest, ItsLordSeesWhatHisPromotionSaysAndHowLong)
{
    With(
        [](const Seat& seat)
        {
            const Seat palace = Palace(seat);
            const auto promotion = [&]
            {
                const Json reply = Play(palace, SHRINE_MESSAGE_INFO);
                return std::pair(reply.GetString("KingdomMessage"), reply.GetLong("DurationTime") > 0);
            };
            EXPECT_EQ(promotion(), std::pair(std::string(), false));
            ASSERT_EQ(Code(palace, SHRINE_MESSAGE, {{"Message", "Settle here"}}), 0);
            EXPECT_EQ(promotion(), std::pair(std::string("Settle here"), true));
        });
}

TEST_F(PalacesTest, WhoGivesAPalaceUpWaitsForTheNextAndOnlyATownLeavesARuin)
{
    With(
        [](const Seat& seat)
        {
            const auto abandon = [&](int protocolID, bool (Holding::*isOfKind)() const)
            {
                const std::vector<Holding*> own = seat.realm.HoldingsOf(seat.lord);
                const Holding& holding = **std::ranges::find_if(own, isOfKind);
                const Place place = holding.Place;
                const KingdomLandType kind = holding.Kind;
                EXPECT_EQ(Code(seat, protocolID, {{"KingdomID", place.KingdomID}, {"KingdomLandID", place.LandID}}), 0);
                EXPECT_EQ(LandAt(seat, place).type, kind);
            };
            seat.lord.ShrineAction = {};
            abandon(KINGDOM_VIL_ABANDON, &Holding::IsVillage);
            EXPECT_TRUE(seat.lord.ShrineAction.IsNone());
            abandon(KINGDOM_SHRINE_ABANDON, &Holding::IsShrine);
            EXPECT_EQ(seat.lord.ShrineAction, seat.now);
        });
}

TEST_F(PalacesTest, TurbansSpareAPalaceWhileItsLeagueIsBankrupt)
{
    const auto falls = [&](bool isBankrupt)
    {
        Place palace;
        With(
            [&](const Seat& seat)
            {
                GuildOf(seat)->BankruptcyTime = isBankrupt ? seat.now : DateTime();
                seat.realm.HellArmies.clear();
                CallHellArmy(seat, Palace(seat).holding);
                seat.realm.HellArmies.begin()->second.Units = {{504, 20'000}};
                palace = Palace(seat).holding.Place;
            });
        Skip(TimeSpan::FromHours(1));
        bool isGone = false;
        With([&](const Seat& seat) { isGone = !LandAt(seat, palace).holding; });
        return isGone;
    };
    EXPECT_FALSE(falls(true));
    EXPECT_TRUE(falls(false));
}

TEST_F(PalacesTest, WhoHasPaidForTheTurbansHearsAtOnceHowItEnded)
{
    With(
        [](const Seat& seat)
        {
            Place palace;
            for (const auto& [id, holding] : seat.realm.Holdings)
                if (holding.IsShrine() && holding.OwnerID != seat.lord.ID)
                    palace = holding.Place;
            CallHellArmy(seat, *LandAt(seat, palace).holding, seat.lord.ID);
            seat.realm.HellArmies.begin()->second.Units = {{504, 20'000}};
        });
    Skip(TimeSpan::FromMinutes(59));
    With([](const Seat& seat) { TakeNews(seat); });
    Skip(TimeSpan::FromMinutes(1));
    With(
        [](const Seat& seat)
        {
            EXPECT_TRUE(TakeNews(seat));
            EXPECT_EQ(LastMail(seat).Body.front().FormatID, int64_t(Says::TurbansWon));
            EXPECT_EQ(seat.realm.Channels.at(ChannelName().Key()).Lines.back().Text.FormatID,
                      int64_t(Says::NewsOfShrineFallen));
        });
}

TEST_F(PalacesTest, OnlyTurbansWhoFightFulfilTheQuestThatDrawsThem)
{
    const auto palaceIs = [&](QuestProgressType expected)
    {
        With(
            [=](const Seat& seat)
            {
                const Seat palace = Palace(seat);
                EXPECT_EQ(StateOf(palace, MissionOf(palace, 603)), expected);
            });
    };
    With([](const Seat& seat) { CallHellArmy(seat, Palace(seat).holding); });
    Skip(TimeSpan::FromMinutes(30));
    With(
        [](const Seat& seat)
        {
            const Seat palace = Palace(seat);
            palace.holding.Occupied = seat.now;
            palace.holding.Units = {{204, 20'000}};
            EXPECT_EQ(Code(palace, SHRINE_QUEST_PROGRESS_ORDER, {{"OrderedID", MissionOf(palace, 603).ID}}), 0);
        });
    Skip(TimeSpan::FromMinutes(45));
    palaceIs(QuestProgressType::Ordered);
    Skip(TimeSpan::FromMinutes(30));
    palaceIs(QuestProgressType::Reward);
}
} // namespace
} // namespace LocalServer
