// Requests about mail, chat, trade and family that the server must refuse, including some that no honest client sends.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Map.h"
#include "Project/Network/Http/Protocol/Chat.h"
#include "Project/Network/Http/Protocol/Community.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Network/Http/Protocol/Mail.h"
#include "Project/Network/Http/Protocol/Trade.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
using Gift = MessageGiftCBData;
using Resell = MessageGiftResellCBData;

constexpr int SERVES = 105, STRANGER = 102;

class SocietyRefusalsTest : public RealmTest
{
protected:
    void SetUp() override { Begin("veteran"); }

    static Json Letter(const Seat& reader, Reward gift)
    {
        return Json::Object({{"MessageID", SendMail(reader, reader.lord.ID, {.Gifts = {gift}}).ID}});
    }
    static Json Champion(const Seat& reader, int heroID) { return Letter(reader, {Resource::TakeHeroCard, 1, heroID}); }
};

TEST_F(SocietyRefusalsTest, ALettersGiftIsHadOnceAndByItsReader)
{
    With(
        [](const Seat& seat)
        {
            const Json silver = Letter(seat, {Resource::Gold, 100}),
                       theirs = Letter(Other(seat, "Lady Mei"), {Resource::Gold, 100});
            const Json known = Champion(seat, SERVES), unknown = Champion(seat, STRANGER);
            const int64_t sycees = seat.lord.Purse.at(Resource::Diamond);
            Expect(seat,
                   {{"another's", MESSAGE_GIFT, theirs, Gift::GIFT_FAIL_INVALID},
                    {"sold by him", MESSAGE_GIFT_RESELL, theirs, Resell::RESELL_FAIL_NOREWARD},
                    {"silver", MESSAGE_GIFT, silver, Gift::GIFT_SUCCESS},
                    {"twice", MESSAGE_GIFT, silver, Gift::GIFT_FAIL_ALREADY},
                    {"a champion twice", MESSAGE_GIFT, known, Gift::GIFT_FAIL_DUPLICATEHERO},
                    {"thrown away", MESSAGE_DELETE, Json::Object({{"MessageIDList", std::vector{known["MessageID"]}}}),
                     MessageDeleteCBData::DELETE_FAIL_INVALID},
                    {"silver for Sycees", MESSAGE_GIFT_RESELL, silver, Resell::RESELL_FAIL_NOREWARD},
                    {"one who doesn't serve", MESSAGE_GIFT_RESELL, unknown, Resell::RESELL_FAIL_CANTSELL},
                    {"one who does", MESSAGE_GIFT_RESELL, known, Resell::RESELL_SUCCESS},
                    {"sold twice", MESSAGE_GIFT_RESELL, known, Resell::RESELL_FAIL_ALREADY},
                    {"had after his sale", MESSAGE_GIFT, known, Gift::GIFT_FAIL_ALREADY}});
            EXPECT_EQ(seat.lord.Purse.at(Resource::Diamond), sycees + 5) << "as for any of one star";
            Expect(Palace(seat),
                   {{"what a palace can't keep", MESSAGE_GIFT, Letter(seat, {Resource::TradeGoods, 5}),
                     Gift::GIFT_FAIL_RECEVEDSHRINE},
                    {"what it can", MESSAGE_GIFT, Letter(seat, {Resource::Gold, 5}), Gift::GIFT_SUCCESS}});
            while (HiredCount(seat) < HiringLimit(seat))
                Hire(seat, SERVES);
            Expect(seat, {{"one too many", MESSAGE_GIFT, unknown, Gift::GIFT_FAIL_UNABLEHIREHERO}});
        });
}

TEST_F(SocietyRefusalsTest, ALetterIsItsReadersAlone)
{
    using Forward = MessageForwardingCBData;
    With(
        [](const Seat& seat)
        {
            const Seat other = Other(seat, "Lady Mei");
            const Json theirs = Letter(other, {Resource::Gold, 100});
            const Json ids = Json::Object({{"MessageIDList", std::vector{theirs["MessageID"]}}});
            const auto to = [](const char* name, const Json& letter)
            {
                Json request = Json::Object({{"TargetType", int(MessageTarget::User)}, {"TargetValue", name}});
                request.Merge(letter);
                return request;
            };
            // Removes the lord's mailbox, as if he had never received a letter.
            seat.realm.Mailboxes.erase(seat.lord.ID);
            Expect(seat, {{"another's opened", MESSAGE_DETAIL_INFO, theirs, ResCode::FAIL},
                          {"kept", MESSAGE_KEEP, theirs, MessageKeepCBData::KEEP_FAIL_INVALID},
                          {"sent on", MESSAGE_FOWARDING, to("Bao Shu", theirs), Forward::FORWARD_FAIL_INVALID_MESSAGE},
                          {"thrown away", MESSAGE_DELETE, ids, MessageDeleteCBData::DELETE_SUCCESS}});
            EXPECT_TRUE(seat.realm.Mailboxes.at(other.lord.ID).Mails.contains(theirs.GetLong("MessageID")));

            const Json his = Letter(seat, {Resource::Gold, 100});
            Expect(seat,
                   {{"his own, to nobody", MESSAGE_FOWARDING, to("Nobody", his), Forward::FORWARD_FAIL_INVALID_TARGET},
                    {"read as a battle", MESSAGE_BATTLE_LOG_INFO, Json::Object({{"LogID", his["MessageID"]}}),
                     ResCode::FAIL}});
        });
}

TEST_F(SocietyRefusalsTest, NobodyGetsALetterThatNoFormCouldHold)
{
    using Sent = MessageSendCBData;
    const auto letter = [](size_t title, size_t words)
    {
        return Json::Object({{"TargetNickName", "Lady Mei"},
                             {"MessageTitle", std::string(title, 'a')},
                             {"MessageContents", std::string(words, 'a')}});
    };
    With(
        [&](const Seat& seat)
        {
            Expect(seat, {{"without a title", MESSAGE_SEND, letter(0, 1), Sent::SEND_FAIL_INVALID_CONTENTS},
                          {"without a word", MESSAGE_SEND, letter(1, 0), Sent::SEND_FAIL_INVALID_CONTENTS},
                          {"too long a title", MESSAGE_SEND, letter(101, 1), Sent::SEND_FAIL_INVALID_CONTENTS},
                          {"too many words", MESSAGE_SEND, letter(1, 2001), Sent::SEND_FAIL_INVALID_CONTENTS},
                          {"all that it holds", MESSAGE_SEND, letter(100, 2000), Sent::SEND_SUCCESS}});
        });
}

TEST_F(SocietyRefusalsTest, TheChatRefusesWhatIsBlankOrUnknownAndWhoIsSilenced)
{
    using Said = ChatSendMessageCBData;
    const auto say = [](const char* words, const char* channel = "C_0")
    {
        return Json::Object(
            {{"ChattingChannel", channel}, {"Contents", words}, {"Country", "Shu Han"}, {"LastMessageID", -1}});
    };
    With(
        [&](const Seat& seat)
        {
            const std::string country = PersonaOf(seat, seat.lord.ID).Country;
            Expect(seat, {{"nothing", CHAT_MESSAGE_SEND, say(" "), Said::CHATTING_INVALID_MESSAGE},
                          {"in no channel", CHAT_MESSAGE_SEND, say("Hail", "Hall"), ResCode::FAIL},
                          {"the card of nobody", CHAT_USER_INFO, Json::Object({{"NickName", "Nobody"}}),
                           ChatUserInfoCBData::USER_NOT_EXIST},
                          {"to all", CHAT_MESSAGE_SEND, say("Hail"), Said::CHATTING_SEND_SUCCESS}});
            EXPECT_EQ(PersonaOf(seat, seat.lord.ID).Country, country) << "it has two letters";
            const Json nowhere = Json::List({Json::Object({{"ChattingChannel", "Hall"}, {"LastMessageID", -1}})});
            EXPECT_THAT(Play(seat, CHAT_MESSAGE_LIST, {{"ChattingReqList", nowhere}}).GetList("ChattingDataList"),
                        testing::IsEmpty());
        });
    Server().Change([&](Conditions& now) { now.chatBanEnd = Server().Now().AddSeconds(3600); });
    With([&](const Seat& seat) { Expect(seat, {{"in silence", CHAT_MESSAGE_SEND, say("Hail"), ResCode::FAIL}}); });
}

TEST_F(SocietyRefusalsTest, ACommentIsItsAuthorsAndLikedByOthersOnce)
{
    using Write = HeroCommentCBData;
    using Delete = HeroCommentDeleteCBData;
    using Judge = HeroCommentActionCBData;
    With(
        [](const Seat& seat)
        {
            seat.realm.Comments.clear();
            const auto about = [](int heroID, const char* words) {
                return Json::Object({{"HeroID", heroID}, {"Contents", words}});
            };
            const auto comment = [](int64_t id, HeroCommentActionType action = HeroCommentActionType::Like) {
                return Json::Object({{"CommentID", id}, {"ActionType", int(action)}});
            };
            Expect(Other(seat, "Lady Mei"), {{"hers", HERO_COMMENT, about(SERVES, "Slow"), Write::COMMENT_SUCCESS}});
            const int64_t hers = seat.realm.Comments.begin()->first;
            Expect(seat, {{"on nobody", HERO_COMMENT, about(0, "Bold"), Write::COMMENT_FAIL_INVALIDDATA},
                          {"without a word", HERO_COMMENT, about(SERVES, " "), Write::COMMENT_FAIL_INVALIDDATA},
                          {"his", HERO_COMMENT, about(SERVES, "Bold"), Write::COMMENT_SUCCESS},
                          {"on another", HERO_COMMENT, about(STRANGER, "Shy"), Write::COMMENT_SUCCESS},
                          {"a second thought", HERO_COMMENT, about(SERVES, "Brave"), Write::COMMENT_SUCCESS}});
            EXPECT_THAT(seat.realm.Comments, testing::SizeIs(3));
            const int64_t his = seat.realm.Comments.rbegin()->first;
            Expect(seat, {{"hers deleted", HERO_COMMENT_DELETE, comment(hers), Delete::DELETE_FAIL_INVALIDDATA},
                          {"his own liked", HERO_COMMENT_ACTION, comment(his), Judge::ACTION_FAIL_MYSELF},
                          {"hers liked", HERO_COMMENT_ACTION, comment(hers), Judge::ACTION_SUCCESS},
                          {"twice", HERO_COMMENT_ACTION, comment(hers), Judge::ACTION_FAIL_ALREADY},
                          {"reported", HERO_COMMENT_ACTION, comment(hers, HeroCommentActionType::Report),
                           Judge::ACTION_SUCCESS},
                          {"his deleted", HERO_COMMENT_DELETE, comment(his), Delete::DELETE_SUCCESS},
                          {"deleted twice", HERO_COMMENT_DELETE, comment(his), Delete::DELETE_FAIL_INVALIDDATA},
                          {"liked too late", HERO_COMMENT_ACTION, comment(his), Judge::ACTION_FAIL_INVALIDDATA}});
        });
}

TEST_F(SocietyRefusalsTest, ACaravanPaysOnceAndThoseWhoseItIs)
{
    using Send = RequestTradeCBData;
    using Take = ReceiveTradeCBData;
    using Sell = QuickSaleTradeCBData;
    using Finish = ImmediateTradeCBData;
    using Cancel = CancelTradeCBData;
    using Collect = CollectTradeGoldCountCBData;
    With(
        [](const Seat& seat)
        {
            seat.realm.Caravans.clear();
            seat.realm.Personas[seat.lord.ID].Acquaintances.clear();
            Holding& neighbor = *NeighborsOf(seat).front();
            const Seat partner = seat.At(neighbor);
            const auto to = [](const Holding& town) { return Json::Object({{"RTerritoryID", town.ID}}); };
            const auto first = [&] { return Json::Object({{"TradeID", seat.realm.Caravans.begin()->first}}); };
            Expect(seat, {{"nowhere", REQUEST_TRADE, to(Holding()), Send::TRADE_FAIL_INVALIDTARGET},
                          {"to his own town", REQUEST_TRADE, to(seat.holding), Send::TRADE_FAIL_INVALIDKINGDOM},
                          {"a caravan", REQUEST_TRADE, to(neighbor), Send::TRADE_SUCCESS},
                          {"a second one", REQUEST_TRADE, to(neighbor), Send::TRADE_FAIL_ALREADY}});
            const Json gone = first();
            Expect(seat, {{"called back", CANCEL_TRADE, gone, Cancel::CANCEL_SUCCESS},
                          {"called back twice", CANCEL_TRADE, gone, Cancel::CANCEL_FAIL_INVALIDTARGET}});
            EXPECT_EQ(LikingOf(seat, seat.lord.ID, neighbor.OwnerID), 0) << "less would pay him for attacking";
            Expect(partner, {{"taken too late", RECEIVE_TRADE, gone, Take::TRADE_FAIL_INVALIDTARGET}});
            Expect(seat, {{"sent anew", REQUEST_TRADE, to(neighbor), Send::TRADE_SUCCESS}});
            Expect(Palace(seat), {{"from a palace", REQUEST_TRADE, to(neighbor), Send::TRADE_FAIL_INVALIDTARGET}});

            const Json it = first();
            Expect(seat, {{"taken by its sender", RECEIVE_TRADE, it, Take::TRADE_FAIL_INVALIDTARGET},
                          {"sold off at once", QUICKSALE_TRADE, it, Sell::TRADE_FAIL_INVALIDTIME},
                          {"no wait to end", IMMEDIATE_TRADE, it, Finish::TRADE_FAIL_INVALIDTARGET}});
            Expect(partner, {{"called back by its receiver", CANCEL_TRADE, it, Cancel::CANCEL_FAIL_INVALIDTARGET},
                             {"sold by him", QUICKSALE_TRADE, it, Sell::TRADE_FAIL_INVALIDTARGET},
                             {"spared its wait by him", IMMEDIATE_TRADE, it, Finish::TRADE_FAIL_INVALIDTARGET},
                             {"taken", RECEIVE_TRADE, it, Take::TRADE_SUCCESS},
                             {"twice", RECEIVE_TRADE, it, Take::TRADE_FAIL_ALREADY}});
            seat.lord.Purse[Resource::Diamond] = 0;
            seat.holding.Stocks[Resource::TradeGoods].Count = 0;
            Expect(seat,
                   {{"called back too late", CANCEL_TRADE, it, Cancel::CANCEL_FAIL_ALREADY},
                    {"sold too late", QUICKSALE_TRADE, it, Sell::TRADE_FAIL_ALREADY},
                    {"no wait, for nothing", IMMEDIATE_TRADE, it, Finish::TRADE_FAIL_DIACOUNT},
                    {"all towns, for nothing", TERR_ALL_TRADE, {}, TerrAllTradeCBData::ALLTRADE_FAIL_LACKDIA},
                    {"without goods", REQUEST_TRADE, to(*NeighborsOf(seat).back()), Send::TRADE_FAIL_GOODSCOUNT}});

            Grant(seat, Resource::Diamond, 1000);
            seat.realm.Caravans.clear();
            using All = TerrAllTradeCBData;
            const TechnologyType art = TechnologyType::TradingGroups;
            const Art known = std::exchange(seat.lord.Arts[art], {});
            Expect(seat, {{"not studied", TERR_ALL_TRADE, {}, All::ALLTRADE_FAIL_RESEARCH}});
            seat.lord.Arts[art] = known;
            for (Holding* town : seat.realm.HoldingsOf(seat.lord))
                town->Stocks[Resource::TradeGoods].Count = 100;
            Expect(seat, {{"all towns", TERR_ALL_TRADE, {}, All::ALLTRADE_SUCCESS},
                          {"nothing more to do", TERR_ALL_TRADE, {}, All::ALLTRADE_FAIL_INVALIDTARGET}});

            const auto profit = [](int64_t count) { return Json::Object({{"TradeGoldCount", count}}); };
            Expect(seat, {{"more than there is", COLLECT_TRADE_GOLD_COUNT, profit(seat.lord.TradeGold + 1),
                           Collect::COLLECT_FAIL_INVALIDGOLD},
                          {"less than none", COLLECT_TRADE_GOLD_COUNT, profit(-1), Collect::COLLECT_FAIL_INVALIDGOLD}});
            Expect(Palace(seat),
                   {{"in a palace", COLLECT_TRADE_GOLD_COUNT, profit(1), Collect::COLLECT_FAIL_NOBUILDING}});
            seat.realm.Caravans.clear();
            seat.lord.IsReal = false;
            Expect(seat, {{"from a beginner", REQUEST_TRADE, to(neighbor), Send::TRADE_FAIL_INVALIDTARGET}});
        });
}

TEST_F(SocietyRefusalsTest, OnlyAFamilyGivesSyceesAndOnceADay)
{
    using Bonus = FamilyBonusDiaReceiveCBData;
    With(
        [](const Seat& seat)
        {
            const Seat other = Other(seat, "Bao Shu");
            const auto of = [](const Seat& lord) { return Json::Object({{"RUserID", lord.lord.ID}}); };
            const auto ask = [](const Seat& lord) { return Json::Object({{"NickName", lord.lord.Name}}); };
            Expect(seat, {{"nobody", FAMILY_REQUEST, Json::Object({{"NickName", "Nobody"}}),
                           FamilyRequestCBData::REQ_FAIL_UNKNOW},
                          {"himself", FAMILY_REQUEST, ask(seat), FamilyRequestCBData::REQ_FAIL_ME},
                          {"answered unasked", FAMILY_APPROVE, of(other), FamilyApproveCBData::APPROVE_FAIL_NODATA},
                          {"taken back unasked", FAMILY_REQUEST_CANCEL, of(other),
                           FamilyRequestCancelCBData::CANCEL_FAIL_NODATA},
                          {"sent away", FAMILY_DELETE, Json::Object({{"RUserIDList", std::vector{other.lord.ID}}}),
                           FamilyDeleteCBData::DELETE_FAIL_NODATA},
                          {"a stranger's", FAMILY_DIA_RECEIVE, of(other), Bonus::RECEIVE_FAIL_NODATA},
                          {"a request", FAMILY_REQUEST, ask(other), FamilyRequestCBData::REQ_SUCCESS},
                          {"asked twice", FAMILY_REQUEST, ask(other), FamilyRequestCBData::REQ_FAIL_ALREADY_REQ},
                          {"answered by himself", FAMILY_APPROVE, of(other), FamilyApproveCBData::APPROVE_FAIL_NODATA},
                          {"before the answer", FAMILY_DIA_RECEIVE, of(other), Bonus::RECEIVE_FAIL_NODATA}});
            Expect(other, {{"the answer", FAMILY_APPROVE, of(seat), FamilyApproveCBData::APPROVE_SUCCESS}});
            Expect(seat, {{"today's", FAMILY_DIA_RECEIVE, of(other), Bonus::RECEIVE_SUCCESS},
                          {"again", FAMILY_DIA_RECEIVE, of(other), Bonus::RECEIVE_FAIL_NODATA}});
            Seat tomorrow = seat;
            tomorrow.now = seat.now.AddDays(1);
            Expect(tomorrow, {{"the next day's", FAMILY_DIA_RECEIVE, of(other), Bonus::RECEIVE_SUCCESS}});
            const Seat absent = Other(seat, "Zang Ba");
            seat.realm.FamilyTies[1] = {1, seat.lord.ID, absent.lord.ID, true};
            Expect(seat, {{"of one who is never there", FAMILY_DIA_RECEIVE, of(absent), Bonus::RECEIVE_FAIL_NODATA}});
            for (int64_t id = 2; OpenFamilyRequests(seat, seat.lord.ID) < FamilyRequestLimit(seat); ++id)
                seat.realm.FamilyTies[id] = {id, seat.lord.ID, id};
            Expect(seat,
                   {{"one too many", FAMILY_REQUEST, ask(Other(seat, "Wei Zi")), FamilyRequestCBData::REQ_FAIL_MAX}});
        });
}
} // namespace
} // namespace LocalServer
