// Tests of how lords join the realm and leave it.

#include "LocalServer/Realm/Found.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Realm/HellArmy.h"
#include "Tests/Support/RealmTest.h"
#include "Tests/Support/WorldFaults.h"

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

TEST_F(FoundTest, TwoLordsWhoBeginAlikeShareNoLeagueMateAndNoVassal)
{
    StartAs("veteran");
    LogInAsGuest("the first");
    LogInAsGuest("the second");
    With(
        [](const Seat& seat)
        {
            EXPECT_THAT(FaultsOf(seat.world), IsEmpty());
            std::map<int64_t, int> applications, masters;
            std::set<std::string> names;
            for (const auto& [id, guild] : seat.realm.Guilds)
            {
                EXPECT_TRUE(names.insert(guild.Name).second) << guild.Name;
                for (const auto& [lordID, candidate] : guild.Candidates)
                    EXPECT_LE(applications[lordID] += !candidate.IsInvitation, GuildOf(seat, lordID) ? 0 : 1) << lordID;
            }
            for (const auto& [id, treaty] : seat.realm.Treaties)
                if (treaty.Status == GuildDiplomacyStatus::Dependency && !treaty.IsProposal)
                    EXPECT_EQ(++masters[treaty.ToID], 1);
        });
    TakeWarnings(); // discards the warnings that some attacks were refused
}

TEST_F(FoundTest, LordsWhoBeginAlikeHaveNamesThatPlayersCouldChoose)
{
    StartAs("veteran");
    std::set<std::string> names;
    for (const char* guest : {"a", "b", "c", "d", "e", "f"})
    {
        LogInAsGuest(guest);
        With(
            [&](const Seat& seat)
            {
                const std::string& league = GuildOf(seat)->Name;
                EXPECT_TRUE(names.insert(seat.lord.Name).second && IsFitName(seat.book, seat.lord.Name, "NickName"))
                    << seat.lord.Name;
                EXPECT_TRUE(names.insert(league).second && IsFitGuildName(seat.book, league)) << league;
            });
    }
    TakeWarnings(); // discards the warnings that some attacks were refused
}

TEST_F(FoundTest, ALordWhoBeginsTakesNoHeroFromAMarch)
{
    StartAs("veteran");
    LogInAsGuest("the first");
    With([](const Seat& seat) { LeaveAllBases(seat, Other(seat, "Red Pang").lord.ID); });
    LogInAsGuest("the second");
    With(
        [](const Seat& seat)
        {
            EXPECT_FALSE(seat.realm.Marches.empty());
            for (const auto& [id, march] : seat.realm.Marches)
                EXPECT_THAT(HeroesOf(seat, march), Not(IsEmpty())) << id;
        });
    TakeWarnings(); // discards the warnings that some attacks were refused
}

TEST_F(FoundTest, NoTwoPalacesAreCalledAlike)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            std::set<std::string> names;
            for (const auto& [id, holding] : seat.realm.Holdings)
                if (holding.IsShrine())
                    EXPECT_TRUE(names.insert(holding.NameValue).second) << holding.NameValue;
            EXPECT_GT(names.size(), 3u);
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
            EXPECT_EQ(Buy(seat, NEW_START, "Nobody"), 0);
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

TEST_F(FoundTest, WhoComesAndGoesLeavesTheWorldAsItWas)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            // Records of every kind that belong to other lords. They must stay when the newcomer is removed.
            const Seat palace = Palace(seat), friendly = Other(seat, "Lady Mei");
            Exploration& party = PartyOf(palace);
            Lead(palace, party, HeroOf(seat, 105));
            Enlist(seat, party, friendly.holding.Heroes.rbegin()->second);
            CallHellArmy(seat, palace.holding, Other(seat, "Dugu Xin").lord.ID);
            SendOnErrand(friendly, seat.now.AddDays(1), FAMILY_REQUEST, Json::Object(), seat.lord.ID);

            Realm before = seat.realm;
            const Json description = DescriptionOf("settled");
            Lord& guest = MakeLord(seat, description, PlacerFrom(seat));
            const Seat there = seat.At(guest);
            Welcome(there, description);
            SendOnErrand(there, seat.now, TERRITORY_REPORT, Json::Object());
            SendOnErrand(friendly, seat.now, FAMILY_REQUEST, Json::Object(), guest.ID);
            Announce(seat, {}, ChattingMessageClass::User, Say(Says::SmallTalk), guest.ID);
            Enlist(seat, party, HeroOf(there, 105));
            const int64_t commentID = seat.NewID();
            seat.realm.Comments[commentID] = {.ID = commentID, .HeroID = 105, .LordID = guest.ID, .Text = "Mine."};
            RemoveLord(there);
            EXPECT_TRUE(seat.realm == before);
        });
}

// Mails that no lord has sent, such as those from the court, must have texts in every language.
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

TEST_F(FoundTest, TheCourtsLettersHoldTheThingsThatTheyName)
{
    constexpr int CHEST = 2301;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto chests = [&]
            {
                int64_t count = 0;
                for (const Item& item : seat.holding.Items)
                    count += item.ItemID == CHEST ? item.Count : 0;
                return count;
            };
            int64_t expected = chests();
            for (const auto& [id, mail] : seat.realm.Mailboxes[seat.lord.ID].Mails)
                if (std::ranges::count(mail.Gifts, Resource::HeroItem, &Reward::RewardType))
                {
                    EXPECT_EQ(Code(seat, MESSAGE_GIFT, {{"MessageID", id}}), 0);
                    ++expected;
                }
            EXPECT_EQ(chests(), expected);
        });
}

// The other lords' texts are in the language of the player who is signed in, even if a player with another language has
// founded the world.
TEST_F(FoundTest, TheOtherLordsSpeakTheLanguageOfWhoeverSignsIn)
{
    ChooseServer();
    const auto textsIn = [&](SystemLanguage language)
    {
        ASK(CreateSession(language, callBack));
        ASK(Login(GLEnum::LoginType::GuestID, 1, "a", "", "", "", "a", "", "", callBack));
        std::vector<std::string> texts;
        With(
            [&](const Seat& seat)
            {
                for (const auto& [id, holding] : seat.realm.Holdings)
                    if (id != seat.holding.ID)
                        texts.push_back(holding.Greeting);
                for (const auto& [id, kingdom] : seat.realm.Kingdoms)
                    texts.insert(texts.end(), {kingdom.Notice, kingdom.Message});
                for (const auto& [id, guild] : seat.realm.Guilds)
                    texts.insert(texts.end(), {guild.Description, guild.Notice});
                for (const auto& [id, comment] : seat.realm.Comments)
                    texts.push_back(comment.Text);
            });
        std::erase(texts, "");
        return texts;
    };
    const std::vector<std::string> english = textsIn(SystemLanguage::English);
    EXPECT_THAT(english, Contains("Wipe your boots."));
    With([](const Seat& seat) { seat.holding.Greeting = "Back soon."; });
    const std::vector<std::string> french = textsIn(SystemLanguage::French);
    EXPECT_THAT(french, Contains("Essuyez vos bottes."));
    EXPECT_THAT(french, Pointwise(Ne(), english));
    With([](const Seat& seat) { EXPECT_EQ(seat.holding.Greeting, "Back soon.") << "he wrote it himself"; });
}

TEST_F(FoundTest, ADeletedLordLeavesNoLooseEnds)
{
    Begin("veteran");
    With(
        [](const Seat& veteran)
        {
            const Moment moment = veteran;
            const Seat palace = Palace(veteran);
            Lead(palace, PartyOf(palace), *VolunteerOf(veteran));
            RemoveLord(veteran);
            moment.world.Accounts.clear();
            EXPECT_THAT(FaultsOf(moment.world), IsEmpty());
            for (auto& [id, lord] : moment.realm.Lords)
                for (const int protocolID : {TERRITORY_INFO, TERRITORY_NEIGHBOR_LIST, MY_GUILD_INFO, GUILD_MEMBER_LIST,
                                             GUILD_REQUEST_LIST, FAMILY_LIST, FAMILY_MGR_REQ_LIST})
                    EXPECT_NO_THROW(Play(moment.At(lord), protocolID, {{"PageIndex", 0}})) << lord.Name << protocolID;
            EXPECT_EQ(moment.realm.Guilds.rbegin()->second.MasterID, LordNamed(moment, "Lady Mei")->ID);
        });
    // An attack on the deleted lord's town is still on its way. It arrives during this day.
    Skip(TimeSpan::FromDays(1));
    StartAs("new");
    LogInAsGuest("the next");
    With([](const Seat& seat) { EXPECT_EQ(seat.holding.Place, (Place{103, 7})); });
}
} // namespace
} // namespace LocalServer
