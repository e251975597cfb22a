// Lords come into the realm, and leave it.

#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Formulas/Society.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using FoundTest = RealmTest;

TEST_F(FoundTest, NewLordsGetSitesOfTheirOwnAmongSixNeighbors)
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

TEST_F(FoundTest, ANewStartFindsASiteEvenWhenTheWholeWorldIsSettled)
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

TEST_F(FoundTest, TheChatKeepsToTheOrderOfItsTimesAlsoWhenAPastIsToldLater)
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

// What lords write has one language.
TEST_F(FoundTest, TheCourtsLettersAreReadInEveryLanguage)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            for (const auto& [id, mail] : seat.realm.Mailboxes[seat.lord.ID].Mails)
                EXPECT_TRUE(mail.SenderID != NONE || mail.Title.FormatID > 0) << mail.Title.Value;
        });
}

// What the other lords write stays in the language of the realm's first player.
TEST_F(FoundTest, NeighborsGreetInTheLanguageOfTheFirstLogin)
{
    ChooseServer();
    ASK(CreateSession(SystemLanguage::French, callBack));
    ASK(Login(GLEnum::LoginType::GuestID, 1, "a", "", "", "", "a", "", "", callBack));
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(Other(seat, "Lady Mei").holding.Greeting, "Essuyez vos bottes.");
            for (const auto& [id, guild] : seat.realm.Guilds)
                EXPECT_THAT(guild.Description, Not(HasSubstr("We "))) << guild.Name;
        });
}

TEST_F(FoundTest, ADeletedLordLeavesNoLooseEnds)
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
                    EXPECT_NO_THROW(Play(moment.At(lord), protocolID, {{"PageIndex", 0}})) << lord.Name << protocolID;
            EXPECT_EQ(moment.realm.Guilds.rbegin()->second.MasterID, LordNamed(moment, "Lady Mei")->ID);
        });
    // A march that was on its way to him finds an empty site.
    Skip(TimeSpan::FromDays(1));
    StartAs("new");
    LogInAsGuest("the next");
    With([](const Seat& seat) { EXPECT_EQ(seat.holding.Place, (Place{103, 7})); });
}
} // namespace
} // namespace LocalServer
