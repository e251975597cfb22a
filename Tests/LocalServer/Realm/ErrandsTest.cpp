// Tests of the lords whom the server plays ("locals"): what they do by themselves, and how they answer requests.

#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/HellArmy.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using ErrandsTest = RealmTest;

constexpr int STUMBLE = 99001;

void Stumble(Turn& turn)
{
    turn.holding.Greeting = "Half done";
    throw std::out_of_range("it stumbled");
}

const Rules STUMBLING = {{STUMBLE, Stumble}};

TEST_F(ErrandsTest, AnErrandThatThrowsLeavesNothingAndHoldsUpNoOther)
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
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("it stumbled")));
}

TEST_F(ErrandsTest, OtherLordsAnswerByTheirTemper)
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
            // Lords can't accept their own requests.
            EXPECT_EQ(Play(seat, FAMILY_APPROVE, {{"RUserID", LordNamed(seat, "Tao Qian")->ID}})["ApproveResCode"],
                      Json(FamilyApproveCBData::APPROVE_FAIL_NODATA));
            Grant(seat, Resource::TradeGoods, 1);
            Play(seat, REQUEST_TRADE, {{"RTerritoryID", Other(seat, "Dugu Xin").holding.ID}});
        });
    EXPECT_THAT(states(), Each(FamilyState::Wait));
    Skip(TimeSpan::FromSeconds(10));
    EXPECT_THAT(states(), ElementsAre(FamilyState::Family, FamilyState::None, FamilyState::Wait));
    With([](const Seat& seat) { EXPECT_GT(seat.lord.TradeGold, 0); });
}

TEST_F(ErrandsTest, EachAnswerComesAsOneLetterHoweverLongTheLordWasAway)
{
    Begin("settled");
    const auto answers = [&]
    {
        Skip(TimeSpan::FromDays(10));
        std::vector<Says> titles;
        With(
            [&](const Seat& seat)
            {
                for (const auto& [id, mail] : std::exchange(seat.realm.Mailboxes[seat.lord.ID].Mails, {}))
                    if (mail.Type == MessageType::RequestSubmit && mail.RequestID == NONE)
                        titles.push_back(Says(mail.Title.FormatID));
            });
        return titles;
    };
    const auto apply = [&](const char* league)
    {
        With(
            [=](const Seat& seat)
            {
                const int64_t leagueID = GuildNamed(seat, league)->ID;
                EXPECT_EQ(Code(seat, GUILD_JOIN_REQUEST, {{"GuildID", leagueID}}), 0);
            });
    };
    With(
        [](const Seat& seat)
        {
            seat.realm.Mailboxes.erase(seat.lord.ID);
            for (const char* name : {"Lady Mei", "Dugu Xin", "Tao Qian"})
                EXPECT_EQ(Code(seat, FAMILY_REQUEST, {{"NickName", name}}), 0);
        });
    EXPECT_THAT(answers(), ElementsAre(Says::NewFriend, Says::NoFriend)) << "and one says nothing";
    apply("Steppe Wind");
    EXPECT_THAT(answers(), ElementsAre(Says::TurnedDown));
    apply("Plum Garden");
    EXPECT_THAT(answers(), ElementsAre(Says::TakenIn));
    With(
        [](const Seat& seat)
        {
            GuildOf(seat)->MasterID = seat.lord.ID;
            for (const char* name : {"Wen Pin", "Red Pang"})
                EXPECT_EQ(Code(seat, GUILD_INVITE_MEMBER, {{"NickName", name}}), 0);
        });
    EXPECT_THAT(answers(), ElementsAre(Says::GuestJoined, Says::GuestDeclined));
    With(
        [](const Seat& seat)
        {
            const int64_t proudID = GuildNamed(seat, "Steppe Wind")->ID;
            EXPECT_EQ(Code(seat, GUILD_DIPLOMACY_REQ,
                           {{"RGuildID", proudID}, {"DiplomacyType", int(GuildDiplomacyStatus::Peace)}}),
                      0);
        });
    EXPECT_THAT(answers(), ElementsAre(Says::EnvoysDeclined));
}

TEST_F(ErrandsTest, NobodyAnswersARequestThatWasTakenBack)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            Play(Other(seat, "Old Kuang"), FAMILY_REQUEST, {{"NickName", "Lady Mei"}}); // schedules Lady Mei's answer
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

TEST_F(ErrandsTest, NeighborsGreetANewcomerAndCallOnHimOnceADay)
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
            // The neighbours' requests to the lord are already scheduled. They must reach him under his new name.
            constexpr int NEW_NAME = 403;
            EXPECT_EQ(Play(seat, SHOPITEM_BUY,
                           {{"ShopItemID", NEW_NAME},
                            {"TerritoryID", NONE},
                            {"StringValue", "XunGuan"},
                            {"ExtensionCount", -1}})["BuyItemResCode"],
                      Json(0));
        });
    Skip(TimeSpan::FromHours(1));
    EXPECT_THAT(mail(), ElementsAre(User, Trade, RequestSubmit, RequestSubmit));
    With(
        [](const Seat& seat)
        {
            const int64_t guildID =
                Play(seat, GUILD_INVITE_LIST, {{"PageIndex", 0}})["GuildInvitationList"].Items().at(0).GetLong(
                    "GuildID");
            EXPECT_EQ(Play(seat, GUILD_INVITE_APPROVE, {{"GuildID", guildID + 1}})["ApproveResCode"],
                      Json(GuildInviteApproveCBData::APPROVE_FAIL_INVALIDUSER));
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
    // No neighbour sends a second caravan before the first is accepted. This lord accepts none, so each `Trade` mail is
    // from a different neighbour.
    EXPECT_THAT(visitAfter(22), ElementsAre(Trade, Trade)) << "shielded";
    EXPECT_THAT(visitAfter(24), UnorderedElementsAre(Trade, RequestSubmit, Dispatch)) << "his first days are quiet";
    EXPECT_EQ(linesSaid(), 2u) << "one a day";
    EXPECT_THAT(visitAfter(1), IsEmpty());
    EXPECT_EQ(linesSaid(), 0u);
    With([](const Seat& seat) { seat.holding.Units[104] = 5000; });
    EXPECT_THAT(visitAfter(24), AllOf(Contains(AttackEnemy), Not(Contains(Dispatch)))) << "his helper is still there";
    EXPECT_THAT(visitAfter(24), Not(Contains(AttackEnemy))) << "and so are those after an attack, though it failed";

    const auto visitUnder = [&](GuildDiplomacyStatus treaty)
    {
        With(
            [=](const Seat& seat)
            {
                seat.realm.Personas[seat.lord.ID].LastAssault = {};
                Guild& own = *GuildOf(seat);
                for (auto& [id, guild] : seat.realm.Guilds)
                    if (id != own.ID)
                        Conclude(seat, guild, own, treaty);
            });
        return visitAfter(24);
    };
    EXPECT_THAT(visitUnder(GuildDiplomacyStatus::War), Contains(AttackEnemy));
    for (const GuildDiplomacyStatus friendly : {GuildDiplomacyStatus::Peace, GuildDiplomacyStatus::Alliance})
        EXPECT_THAT(visitUnder(friendly), Not(Contains(AttackEnemy)));
}

TEST_F(ErrandsTest, WhoeverSettlesWhereNobodyLivesIsGreetedFromAfarButGetsNoCaravan)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            seat.lord.IsReal = false;
            seat.holding.Place = {120, 1};
            ASSERT_THAT(NeighborsOf(seat), IsEmpty());
            seat.realm.Mailboxes.erase(seat.lord.ID);
            Play(seat, CHECK_KINGDOMTYPE);
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [](const Seat& seat)
        {
            std::vector<MessageType> letters;
            for (const auto& [id, mail] : seat.realm.Mailboxes[seat.lord.ID].Mails)
                letters.push_back(mail.Type);
            EXPECT_THAT(letters,
                        ElementsAre(MessageType::User, MessageType::RequestSubmit, MessageType::RequestSubmit));
        });
}

TEST_F(ErrandsTest, NobodyInvitesANewcomerToALeagueThatIsNotHisToOpen)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            // Only Gongsun Yi and Old Kuang would invite the lord to a guild. Prevent that.
            seat.realm.Personas[LordNamed(seat, "Gongsun Yi")->ID].Temper = Temper::Silent;
            GuildOf(seat, LordNamed(seat, "Gongsun Yi")->ID)->Members.at(LordNamed(seat, "Old Kuang")->ID).Rights = 0;
            seat.lord.IsReal = false;
            Play(seat, CHECK_KINGDOMTYPE);
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [](const Seat& seat) {
            EXPECT_EQ(Play(seat, GUILD_INVITE_LIST, {{"PageIndex", 0}}).GetList("GuildInvitationList").size(), 0u);
        });
}

TEST_F(ErrandsTest, NobodyCallsOnWhoeverIsStillInHisStory)
{
    Begin("new");
    Skip(TimeSpan::FromDays(4));
    LogInAsGuest();
    Skip(TimeSpan::FromHours(1));
    With(
        [](const Seat& seat)
        {
            ASSERT_FALSE(seat.lord.IsReal);
            EXPECT_THAT(seat.realm.Mailboxes[seat.lord.ID].Mails, IsEmpty());
            EXPECT_THAT(HeroesAt(seat, PostKind::Guest, seat.holding.ID), IsEmpty());
        });
}

TEST_F(ErrandsTest, ANewLeagueHearsFromLordsWhoHaveNoneAndFromTheMastersOfOthers)
{
    StartAs("settled");
    LogInAsGuest("another");
    LogInAsGuest();
    With(
        [](const Seat& seat)
        {
            Guild &herons = *GuildNamed(seat, "Night Herons"), &tigers = *GuildNamed(seat, "Iron Tigers");
            // A lord can apply to one guild at a time. After this loop, only Wen Pin can apply to the guild New Moon.
            for (const auto& [id, lord] : seat.realm.Lords)
                if (PersonaOf(seat, id).IsLocal() && !GuildOf(seat, id) && lord.Name != "Wen Pin")
                    herons.Candidates[id] = {false, seat.now};
            // The Iron Tigers become vassals of the Salt Road. So they can't propose a treaty to New Moon.
            Conclude(seat, *GuildNamed(seat, "Salt Road"), tigers, GuildDiplomacyStatus::Dependency);
            seat.lord.Purse[Resource::Diamond] = 10'000;
            ASSERT_EQ(Code(seat, GUILD_CREATE, {{"GuildName", "New Moon"}, {"Description", ""}, {"MarkID", 49}}), 0);
        });
    Skip(TimeSpan::FromMinutes(20));
    With(
        [](const Seat& seat)
        {
            const Guild& own = *GuildOf(seat);
            EXPECT_THAT(own.Candidates, ElementsAre(testing::Key(LordNamed(seat, "Wen Pin")->ID)));
            std::vector<std::pair<std::string, GuildDiplomacyStatus>> proposals;
            for (const auto& [id, treaty] : seat.realm.Treaties)
                if (treaty.ToID == own.ID && treaty.IsProposal)
                    proposals.emplace_back(seat.realm.Guilds.at(treaty.FromID).Name, treaty.Status);
            EXPECT_THAT(proposals, ElementsAre(Pair("Plum Garden", GuildDiplomacyStatus::Alliance),
                                               Pair("Steppe Wind", GuildDiplomacyStatus::Dependency)));
        });
}

TEST_F(ErrandsTest, ANeighborSpeaksInTheGeneralChatOnlyIfNobodyElseHasToday)
{
    Begin("settled");
    for (const bool isQuiet : {true, false})
    {
        Skip(TimeSpan::FromDays(1));
        size_t count = 0;
        With(
            [&](const Seat& seat)
            {
                if (!isQuiet)
                    Announce(seat, {}, ChattingMessageClass::User, {0, "Good morning"}, seat.lord.ID);
                count = seat.realm.Channels.at(ChannelName().Key()).Lines.size();
                CallOn(seat);
            });
        Skip(TimeSpan::FromSeconds(1));
        With([&](const Seat& seat)
             { EXPECT_THAT(seat.realm.Channels.at(ChannelName().Key()).Lines, SizeIs(count + isQuiet)); });
    }
}

TEST_F(ErrandsTest, TheMasterOfAPlayersLeagueAcceptsItsQuestsAndWaitsForTheirBetterRewardUntilTheWeekIsNearlyOver)
{
    constexpr int TUESDAY = 2;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const int64_t leagueID = GuildNamed(seat, "Plum Garden")->ID;
            EXPECT_EQ(Code(seat, GUILD_JOIN_REQUEST, {{"GuildID", leagueID}}), 0);
        });
    DateTime now;
    do
    {
        Skip(TimeSpan::FromDays(1));
        With([&](const Seat& seat) { now = seat.now; });
    } while (now.DayOfWeek() != TUESDAY);

    // Days are counted from Tuesday, when the quests change. Whoever fulfils a quest's better mission has fulfilled the
    // other one too.
    struct Week
    {
        int doneOn;
        bool isBetterDone;
        int collectedOn;
    };
    for (const Week& week : {Week{0, true, 0}, Week{5, true, 5}, Week{1, false, 5}, Week{6, false, 6}})
        for (int day = 0; day < 7; ++day)
        {
            // Each week has at least one of the quests for trades and for beaten camps. Both give wine for the better
            // mission, and salt for the other one.
            const auto reward = week.isBetterDone ? GuildResourceType::Light : GuildResourceType::Fire;
            int64_t before = 0;
            With(
                [&](const Seat& member)
                {
                    const Guild& guild = *GuildOf(member);
                    // A league that a player led until today can have such missions.
                    if (day == 0)
                        for (auto& [id, mission] : RenewGuildQuests(member, guild).Missions)
                            mission.Progress = QuestProgressType::New;
                    for (const auto& [id, mission] : RenewGuildQuests(member, guild).Missions)
                        EXPECT_NE(mission.Progress, QuestProgressType::New);
                    if (day == week.doneOn)
                    {
                        Count(member, QuestEndType::TradeCount, week.isBetterDone ? 100 : 30);
                        Count(member, QuestEndType::CrackCount, 20);
                        Count(member, QuestEndType::BigCrackCount, week.isBetterDone ? 3 : 0);
                    }
                    before = CountOf(guild.Stock, reward);
                });
            Skip(TimeSpan::FromDays(1));
            With(
                [&](const Seat& member)
                {
                    EXPECT_EQ(CountOf(GuildOf(member)->Stock, reward) > before, day == week.collectedOn)
                        << "done on day " << week.doneOn << ", after day " << day;
                });
        }
}

TEST_F(ErrandsTest, RaidersAreAboutAsManyAsTheSoldiersAtHomeAndOnlyWhoIsAtHomeSetsOut)
{
    Begin("settled");
    const auto visit = [&](const std::function<bool(const Holding&, const Hero&)>& isAway)
    {
        Skip(TimeSpan::FromDays(4));
        With(
            [&](const Seat& seat)
            {
                seat.holding.Units = {{101, 10}};
                HeroOf(seat, 201).Units.clear();
                HeroOf(seat, 203).Units = {{104, 5000}};
                HeroOf(seat, 203).Post = {PostKind::Guest, Other(seat, "Tao Qian").holding.ID};
                for (auto& [id, town] : seat.realm.Holdings)
                    if (town.IsTown() && town.OwnerID != seat.lord.ID)
                        for (auto& [heroID, hero] : town.Heroes)
                            hero.Post =
                                isAway(town, hero) ? Post{PostKind::Guest, Other(seat, "Ban Zhao").holding.ID} : Post();
            });
        LogInAsGuest();
        Skip(TimeSpan::FromMinutes(4));
        std::vector<std::pair<Action, int64_t>> marches;
        With(
            [&](const Seat& seat)
            {
                for (const auto& [id, march] : seat.realm.Marches)
                    if (march.To == seat.holding.Place)
                    {
                        Units soldiers = seat.realm.FindHero(march.LeaderID)->Units;
                        soldiers.erase(501); // rams don't count
                        marches.emplace_back(march.Type, TotalOf(soldiers));
                    }
            });
        return marches;
    };
    const auto governs = [](const Holding& town, const Hero& hero) { return hero.ID == town.GovernorID; };
    EXPECT_THAT(visit([](const Holding&, const Hero&) { return true; }), IsEmpty());
    EXPECT_THAT(visit(governs), ElementsAre(Pair(Action::Attack, Le(20))));
}

TEST_F(ErrandsTest, CaravansComeToAllTownsOfALordAndRaidersToOneWithoutABarrierThatIsNotNew)
{
    Begin("settled");
    Skip(TimeSpan::FromDays(4));
    With(
        [](const Seat& seat)
        {
            AddHolding(seat, seat.lord, Json::Object({{"Name", "New Hope"}, {"Units", Json::Object({{"101", 60}})}}),
                       PlacerFrom(seat));
        });
    // If both towns had the same odds, 0.5 would pick the new one. But the old town is much more prosperous.
    constexpr double OLD_TOWN = 0.5, NEW_TOWN = 0.999;
    const auto raidedNextDay = [&](double luck)
    {
        Skip(TimeSpan::FromDays(1));
        With([](const Seat& seat) { seat.realm.Personas[seat.lord.ID].LastAssault = {}; });
        Server().Change([=](Conditions& conditions) { conditions.luck = luck; });
        LogInAsGuest();
        Skip(TimeSpan::FromMinutes(4));
        std::vector<std::string> towns;
        With(
            [&](const Seat& seat)
            {
                for (const auto& [id, march] : seat.realm.Marches)
                    if (march.Type == Action::Attack && !march.IsReturning)
                        towns.push_back(LandAt(seat, march.To).holding->NameValue);
            });
        return towns;
    };
    EXPECT_THAT(raidedNextDay(NEW_TOWN), IsEmpty()) << "it is new";
    EXPECT_THAT(raidedNextDay(OLD_TOWN), ElementsAre("\"Willow Bend\""));
    With(
        [](const Seat& seat)
        {
            std::map<int64_t, int> caravans;
            for (const auto& [id, caravan] : seat.realm.Caravans)
                ++caravans[caravan.ToID];
            for (const Holding* town : seat.realm.HoldingsOf(seat.lord))
                EXPECT_GT(caravans[town->ID], 0) << town->NameValue;
        });

    Skip(TimeSpan::FromDays(1));
    EXPECT_THAT(raidedNextDay(NEW_TOWN), ElementsAre("\"New Hope\""));
    With([](const Seat& seat)
         { seat.realm.HoldingsOf(seat.lord).back()->Shield = Task::From(seat.now, 7 * 24 * 60 * 60); });
    EXPECT_THAT(raidedNextDay(NEW_TOWN), IsEmpty());
    EXPECT_THAT(raidedNextDay(OLD_TOWN), ElementsAre("\"Willow Bend\"")) << "a Barrier protects one town";
}

TEST_F(ErrandsTest, NobodySetsOutWhoCouldNotCarryTheFoodForSoLongAWay)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            for (const auto& [id, lord] : seat.realm.Lords)
                seat.realm.Personas[id].Temper = Temper::None;
            // The server now plays only these two lords. They live so far away that their heroes can't carry the food
            // for the march.
            seat.realm.Personas[LordNamed(seat, "Miao Shan")->ID].Temper = Temper::Friendly;
            const Seat proud = Other(seat, "Ban Zhao");
            seat.realm.Personas[proud.lord.ID].Temper = Temper::Proud;
            proud.holding.GovernorID = NONE;
        });
    Skip(TimeSpan::FromDays(4));
    LogInAsGuest();
    Skip(TimeSpan::FromMinutes(10));
    With(
        [](const Seat& seat)
        {
            EXPECT_THAT(seat.realm.Marches, IsEmpty());
            EXPECT_THAT(seat.realm.Explorations, IsEmpty()) << "only friends invite him";
        });
}

TEST_F(ErrandsTest, NobodyAttacksOrSupportsTheMembersOfABankruptLeague)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            CallHellArmy(seat, Palace(seat).holding, Other(seat, "Dugu Xin").lord.ID);
            ASSERT_EQ(Code(seat, GUILD_BANKRUPTCY), 0);
            seat.realm.Personas[seat.lord.ID].LastVisit = {};
            CallOn(seat);
        });
    Skip(TimeSpan::FromMinutes(1));
    With([](const Seat& seat) { EXPECT_THAT(seat.realm.HellArmies, SizeIs(1)) << "only those from before"; });
    Skip(TimeSpan::FromHours(1));
    With([](const Seat& seat)
         { EXPECT_TRUE(std::ranges::any_of(seat.realm.HoldingsOf(seat.lord), &Holding::IsShrine)); });
}

TEST_F(ErrandsTest, TheDailyLineOfANeighborIsNeverPutIntoAPlayersMouth)
{
    Begin("settled");
    const auto city = [](const Seat& seat) -> Channel& {
        return seat.realm.Channels[ChannelName{ChattingChannel::K, seat.holding.Place.KingdomID}.Key()];
    };
    int64_t speaker = NONE;
    With(
        [&](const Seat& seat)
        {
            city(seat) = {};
            for (auto& [id, persona] : seat.realm.Personas)
                persona.Temper = Temper::None;
            speaker = NeighborsOf(seat).back()->OwnerID;
            seat.realm.Personas[speaker].Temper = Temper::Silent;
        });
    for (int day = 0; day < 3; ++day)
    {
        Skip(TimeSpan::FromDays(1));
        LogInAsGuest();
    }
    With(
        [&](const Seat& seat)
        {
            std::vector<int64_t> speakers;
            for (const ChatLine& line : city(seat).Lines)
                if (line.Class == ChattingMessageClass::User)
                    speakers.push_back(line.LordID);
            EXPECT_THAT(speakers, ElementsAre(speaker, speaker, speaker));
        });
}
} // namespace
} // namespace LocalServer
