// Tests of trade and mail between lords.

#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Realm/Settling.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Network/Http/Protocol/Mail.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class SocietyTest : public RealmTest
{
protected:
    // The two lords write to each other, and `other` forwards a mail. Returns the mails that `seat` then has.
    static const std::map<int64_t, Mail>& ExchangeMail(const Seat& seat, const Seat& other)
    {
        Mailbox& box = seat.realm.Mailboxes[seat.lord.ID];
        box.Mails.clear();
        for (const auto& [from, reader] : {std::pair(&seat, &other), {&other, &seat}})
            EXPECT_EQ(
                Code(*from, MESSAGE_SEND,
                     {{"TargetNickName", reader->lord.Name}, {"MessageTitle", "Hail"}, {"MessageContents", "Come"}}),
                0);
        EXPECT_EQ(Code(other, MESSAGE_FOWARDING,
                       {{"MessageID", SendMail(other, other.lord.ID, {.Body = {{0, "News"}}}).ID},
                        {"TargetType", int(MessageTarget::User)},
                        {"TargetValue", seat.lord.Name}}),
                  0);
        EXPECT_THAT(box.Mails, SizeIs(3));
        return box.Mails;
    }
};

constexpr int AUTO_TRADE = 332;

TEST_F(SocietyTest, ATownWithAutomaticTradePaysAtOnceAndTheReplyTellsIt)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Seat partner = Other(seat, "Dugu Xin");
            GrantBoost(partner, AUTO_TRADE);
            Grant(seat, Resource::TradeGoods, 1);
            const Json deal = Play(seat, REQUEST_TRADE, {{"RTerritoryID", partner.holding.ID}});
            const int64_t paid = seat.lord.TradeGold;
            EXPECT_GT(paid, 0);
            EXPECT_EQ(deal.GetLong("TradeGoldCount"), paid);
            Moment then = seat;
            then.now = seat.now.AddSeconds(60);
            LocalServer::Settle(then);
            EXPECT_EQ(seat.lord.TradeGold, paid) << "once";
        });
}

TEST_F(SocietyTest, ABetterTradePostGetsMoreForAGood)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Seat partner = seat.At(*NeighborsOf(seat).front());
            GrantBoost(partner, AUTO_TRADE);
            const auto profitAt = [&](int level)
            {
                seat.realm.Caravans.clear();
                seat.holding.SlotOf(BuildingType::TradingPost)->Level = level;
                Grant(seat, Resource::TradeGoods, 1);
                return Play(seat, REQUEST_TRADE, {{"RTerritoryID", partner.holding.ID}}).GetLong("TradeGoldCount");
            };
            EXPECT_GT(profitAt(2), profitAt(1));
        });
}

TEST_F(SocietyTest, TradingEverywhereIsPaidOnlyForTheTownsThatHaveSomethingToTrade)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const int64_t price = seat.book.manage.GetLong("AllTradeDiaCount");
            const auto paid = [&]
            {
                const int64_t before = seat.lord.Purse.at(Resource::Diamond);
                EXPECT_EQ(Code(seat, TERR_ALL_TRADE), 0);
                return before - seat.lord.Purse.at(Resource::Diamond);
            };
            seat.realm.Caravans.clear();
            for (Holding* town : seat.realm.HoldingsOf(seat.lord))
                town->Stocks[Resource::TradeGoods].Count = 0;
            const Seat partner = seat.At(*NeighborsOf(seat).front());
            Grant(partner, Resource::TradeGoods, 1);
            EXPECT_EQ(Code(partner, REQUEST_TRADE, {{"RTerritoryID", seat.holding.ID}}), 0);
            EXPECT_EQ(paid(), price) << "for the caravan that waits";
            EXPECT_TRUE(seat.realm.Caravans.begin()->second.IsAccepted);
            Grant(seat, Resource::TradeGoods, 1);
            EXPECT_EQ(paid(), price) << "for the one that leaves";
        });
}

TEST_F(SocietyTest, WhoTradesAutomaticallyLearnsOfHisProfitAsItComes)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Seat partner = Other(seat, "Dugu Xin");
            GrantBoost(seat, AUTO_TRADE);
            Grant(partner, Resource::TradeGoods, 1);
            TakeNews(seat);
            EXPECT_EQ(Code(partner, REQUEST_TRADE, {{"RTerritoryID", seat.holding.ID}}), 0);
            EXPECT_GT(seat.lord.TradeGold, 0);
            EXPECT_TRUE(TakeNews(seat));
            EXPECT_EQ(LastMail(seat).Body.front().FormatID, int64_t(Says::CaravanLetIn)) << "it doesn't wait outside";
        });
}

TEST_F(SocietyTest, TheProfitOfTradeIsSharedAmongHisTowns)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Seat other = seat.At(*seat.realm.HoldingsOf(seat.lord)[1]);
            const auto profit = [](const Seat& town)
            { return Play(town, TERRITORY_INFO).GetLong("TotalTradeGoldCount"); };
            const int64_t all = profit(seat);
            EXPECT_GT(all, 0);
            EXPECT_EQ(profit(other), all);
            EXPECT_EQ(Code(other, COLLECT_TRADE_GOLD_COUNT, {{"TradeGoldCount", all - 1}}), 0);
            EXPECT_EQ(profit(seat), 1);
            // In older save files each town has its own profit.
            other.holding.TradeGold = 70;
            BringUpToDate(seat.realm, seat.book);
            EXPECT_EQ(profit(seat), 71);
        });
}

TEST_F(SocietyTest, AListedMailStaysInTheNumberWhileItHoldsAGiftOrAQuestionAndALetterUntilItIsOpened)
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
            const int64_t letter = SendMail(seat, seat.lord.ID, {.Type = MessageType::User}).ID;
            const int64_t forwarded = SendMail(seat, seat.lord.ID, {.Type = MessageType::Foward}).ID;
            EXPECT_EQ(unread(), 5);
            for (const MessageGroupType group : {MessageGroupType::Normal, MessageGroupType::Important})
                Play(seat, MESSAGE_LIST, {{"PageIndex", 0}, {"MessageGroupType", int(group)}});
            EXPECT_EQ(unread(), 4);
            for (const int64_t id : {letter, forwarded})
                Play(seat, MESSAGE_DETAIL_INFO, {{"MessageID", id}});
            EXPECT_EQ(unread(), 2);
            Play(seat, MESSAGE_GIFT, {{"MessageID", gift}});
            EXPECT_EQ(unread(), 1);
            CloseRequest(seat, seat.lord.ID, MessageReqType::ReqFamily, 1);
            EXPECT_EQ(unread(), 0);
        });
}

TEST_F(SocietyTest, ALetterToTheLeagueReachesItsMembersAndNobodyElse)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Guild& guild = *GuildOf(seat);
            seat.realm.Mailboxes.clear();
            const Json letter = Json::Object(
                {{"TargetGuildID", guild.ID}, {"MessageTitle", "Hail"}, {"MessageContents", "To the palace at dawn"}});
            Rules::Play(seat, GUILD_MESSAGE_SEND, letter);
            EXPECT_THAT(seat.realm.Mailboxes, SizeIs(guild.Members.size()));
            for (const auto& [id, box] : seat.realm.Mailboxes)
                EXPECT_TRUE(guild.Members.contains(id));
            EXPECT_EQ(CodeIn(*Rules::Play(Other(seat, "Wen Pin"), GUILD_MESSAGE_SEND, letter)),
                      GuildMessageSendCBData::SEND_FAIL_INVALIDGUILD)
                << "he is in none";
        });
}

TEST_F(SocietyTest, ALordWhoTakesANewNameCanStillBeAnswered)
{
    static constexpr int NEW_NAME = 403;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Seat other = Other(seat, "Wen Pin");
            const auto& mails = ExchangeMail(seat, other);
            Grant(other, Resource::Diamond, 10'000);
            EXPECT_EQ(Buy(other, NEW_NAME, "Wenli"), 0);
            for (const auto& [id, mail] : mails)
            {
                EXPECT_EQ(mail.Sender, "\"Wenli\"");
                // The client writes its answer to the `Addressee`, unless the mail is a letter from that lord.
                if (mail.Type != MessageType::User)
                    EXPECT_EQ(mail.Addressee, "Wenli");
            }
        });
}

TEST_F(SocietyTest, ALordWhoHasLeftIsNotTakenForTheNextOneOfHisName)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto& mails = ExchangeMail(seat, Other(seat, "Wen Pin"));
            RemoveLord(Other(seat, "Wen Pin"));
            const Seat namesake = Other(seat, "Bao Shu");
            Rename(namesake, "Wen Pin");
            Rename(namesake, "Wenli");
            for (const auto& [id, mail] : mails)
            {
                EXPECT_EQ(mail.Sender, "\"Wen Pin\"");
                EXPECT_EQ(mail.Addressee, "");
            }
        });
}

TEST_F(SocietyTest, WhatNobodyReadsDoesNotPileUp)
{
    LogInAsGuest();
    With(
        [](const Seat& seat)
        {
            const int64_t local = LordNamed(seat, "Lady Mei")->ID;
            for (int letter = 0; letter < 520; ++letter)
                for (const int64_t reader : {seat.lord.ID, local})
                    SendMail(seat, reader, {.Type = MessageType::User, .Title = {0, std::to_string(letter)}});
            EXPECT_THAT(seat.realm.Mailboxes.at(seat.lord.ID).Mails, SizeIs(500));
            EXPECT_THAT(seat.realm.Mailboxes.at(local).Mails, SizeIs(1));
        });
}

TEST_F(SocietyTest, WhatIsKeptStaysWhenTheOthersHaveHadTheirTime)
{
    Begin("new");
    With(
        [](const Seat& seat)
        {
            const int64_t kept = SendMail(seat, seat.lord.ID, {.Type = MessageType::User}).ID;
            SendMail(seat, seat.lord.ID, {.Type = MessageType::User});
            EXPECT_EQ(Code(seat, MESSAGE_KEEP, {{"MessageID", kept}}), 0);
            Seat later = seat;
            later.now = seat.now.AddDays(30);
            Play(later, MESSAGE_COUNT);
            EXPECT_THAT(seat.realm.Mailboxes.at(seat.lord.ID).Mails, ElementsAre(testing::Key(kept)));
        });
}

TEST_F(SocietyTest, LettersAndGiftsThatWaitStayHoweverManyGiftsCome)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            auto& mails = seat.realm.Mailboxes[seat.lord.ID].Mails;
            mails.clear();
            const auto send = [&](int count, const Mail& mail)
            {
                for (int number = 0; number < count; ++number)
                    SendMail(seat, seat.lord.ID, mail);
            };
            const Mail letter{.Type = MessageType::User};
            const Mail gift{.Type = MessageType::Report, .Gifts = {{Resource::Food, 1}}};
            const auto letters = [&] {
                return std::ranges::count(mails, MessageType::User,
                                          [](const auto& entry) { return entry.second.Type; });
            };
            send(60, letter);
            send(520, gift);
            send(2, letter);
            send(1, gift);
            EXPECT_EQ(letters(), 62);
            EXPECT_EQ(std::ranges::count_if(mails, [](const auto& entry) { return HasGift(entry.second); }), 521);
            for (const auto& [id, mail] : mails)
                if (HasGift(mail))
                    EXPECT_EQ(Code(seat, MESSAGE_GIFT, {{"MessageID", id}}), 0);
            send(1, letter);
            EXPECT_EQ(letters(), 63);
            send(500, letter);
            EXPECT_EQ(letters(), 500);
        });
}

TEST_F(SocietyTest, AFullWarehouseStillTakesAGiftThatJoinsAStack)
{
    constexpr int SCROLL = 2004, OTHER = 2005, SWORD = 1010;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            seat.holding.Items.clear();
            GrantItem(seat, SCROLL);
            GrantItem(seat, SWORD, WarehouseLimit(seat) - 1);
            const auto take = [&](int itemID)
            {
                const Mail& mail = SendMail(seat, seat.lord.ID, {.Gifts = {{Resource::HeroItem, 2, itemID}}});
                return Code(seat, MESSAGE_GIFT, {{"MessageID", mail.ID}});
            };
            EXPECT_EQ(take(SWORD), MessageGiftCBData::GIFT_FAIL_LACKSTORAGE);
            EXPECT_EQ(take(OTHER), MessageGiftCBData::GIFT_FAIL_LACKSTORAGE);
            EXPECT_EQ(take(SCROLL), 0);
            EXPECT_EQ(seat.holding.Items.front().Count, 3);
            seat.holding.Items.pop_back();
            EXPECT_EQ(take(SWORD), 0);
        });
}

TEST_F(SocietyTest, TwoWhoAskEachOtherAreAFamily)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Seat other = Other(seat, "Bao Shu");
            const auto states = [&]
            {
                return std::pair(FamilyStateOf(seat, seat.lord.ID, other.lord.ID),
                                 FamilyStateOf(seat, other.lord.ID, seat.lord.ID));
            };
            Play(other, FAMILY_REQUEST, {{"NickName", seat.lord.Name}});
            EXPECT_EQ(states(), std::pair(FamilyState::None, FamilyState::Wait)) << "only one can take it back";
            const Seat friendly = Other(seat, "Lady Mei");
            const auto open = [](const Seat& reader) {
                return Play(reader, FAMILY_MGR_REQ_LIST, {{"PageIndex", 0}}).GetLong("FamilyRequestCount");
            };
            EXPECT_EQ(std::tuple(open(seat), open(other), open(friendly)), std::tuple(1, 1, 0));
            EXPECT_EQ(Code(seat, FAMILY_REQUEST, {{"NickName", other.lord.Name}}),
                      FamilyRequestCBData::REQ_FAIL_ALREADY);
            EXPECT_EQ(states(), std::pair(FamilyState::Family, FamilyState::Family));
            EXPECT_EQ(LastMail(seat).RequestID, NONE);

            // The player and `friendly` send each other a family request. This makes them family at once.
            EXPECT_EQ(Code(seat, FAMILY_REQUEST, {{"NickName", friendly.lord.Name}}), 0);
            TakeNews(seat);
            EXPECT_EQ(Code(friendly, FAMILY_REQUEST, {{"NickName", seat.lord.Name}}),
                      FamilyRequestCBData::REQ_FAIL_ALREADY);
            EXPECT_EQ(LastMail(seat).Title.FormatID, int64_t(Says::NewFriend));
            EXPECT_TRUE(TakeNews(seat)) << "his client marks the letter at once";
            EXPECT_EQ(Code(seat, FAMILY_REQUEST, {{"NickName", friendly.lord.Name}}),
                      FamilyRequestCBData::REQ_FAIL_ALREADY);
            EXPECT_FALSE(TakeNews(seat)) << "nobody has joined, so there is no other letter";
        });
    Skip(TimeSpan::FromMinutes(1));
    With([](const Seat& seat) { EXPECT_THAT(FamilyOf(seat, seat.lord.ID), SizeIs(2)); });
}

TEST_F(SocietyTest, ALetterFromAnArmyBaseIsToALordOfHisCityAndOneToTheFamilyIsNotToHimself)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto base = std::ranges::find_if(seat.realm.Holdings,
                                                   [&](const auto& entry)
                                                   {
                                                       const Holding& holding = entry.second;
                                                       return holding.IsArmyBase() && holding.OwnerID == seat.lord.ID;
                                                   });
            const Seat away = seat.At(base->second);
            const Json letter = Json::Object({{"MessageTitle", "Hail"}, {"MessageContents", "Come"}});
            const auto write = [&](int protocolID, const std::string& reader)
            {
                Json request = letter;
                request["TargetNickName"] = reader;
                Rules::Play(away, protocolID, request);
            };
            const std::map<int64_t, int64_t> before = seat.realm.QuestLogs[seat.lord.ID].Tallies;
            write(MESSAGE_SEND, seat.At(*NeighborsOf(seat).front()).lord.Name);
            const std::map<int64_t, int64_t> after = seat.realm.QuestLogs[seat.lord.ID].Tallies;
            EXPECT_NE(after, before);
            write(MESSAGE_SEND, seat.lord.Name);
            write(MESSAGE_SEND, "Nobody");
            write(MESSAGE_SEND, "Bao Shu");
            EXPECT_EQ(seat.realm.QuestLogs[seat.lord.ID].Tallies, after) << "to others it counts for nothing";
            write(FAMILY_MSG_SEND, "");
            EXPECT_EQ(LastMail(seat).Sender, Named(Says::Crew));
        });
}
} // namespace
} // namespace LocalServer
