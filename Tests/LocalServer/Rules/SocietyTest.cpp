// Trade and mail between lords.

#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using SocietyTest = RealmTest;

TEST_F(SocietyTest, ATownWithAutomaticTradePaysAtOnceAndTheReplyTellsIt)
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
            EXPECT_EQ(deal.GetLong("TradeGoldCount"), seat.lord.TradeGold);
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
            // In worlds saved earlier each town has its own.
            other.holding.TradeGold = 70;
            FitToTables(seat.realm, seat.book);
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

TEST_F(SocietyTest, WhatNobodyReadsDoesNotPileUp)
{
    LogInAsGuest();
    With(
        [](const Seat& seat)
        {
            const int64_t local = LordNamed(seat, "Lady Mei")->ID;
            for (int letter = 0; letter < 120; ++letter)
                for (const int64_t reader : {seat.lord.ID, local})
                    SendMail(seat, reader, {.Type = MessageType::User, .Title = {0, std::to_string(letter)}});
            EXPECT_THAT(seat.realm.Mailboxes.at(seat.lord.ID).Mails, SizeIs(100));
            EXPECT_THAT(seat.realm.Mailboxes.at(local).Mails, SizeIs(1));
        });
}
} // namespace
} // namespace LocalServer
