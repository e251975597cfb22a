#include "Project/Network/Http/Protocol/Mail.h"
#include "Project/Data/Battle/BattleLogInfoData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Tests/Project/Data/Lord/LordTest.h"

using namespace GLEnum;
using namespace HeaderIDs;
using testing::ElementsAre;

namespace
{
struct MailTest : LordTest
{
    static std::vector<int64_t> Inbox() { return IDs(User().GetUserMessageDataList(), &UserMessageData::m_MessageID); }
    static std::vector<int64_t> Kept()
    {
        return IDs(User().GetKeepingMessageDataList(), &UserMessageData::m_MessageID);
    }
    static UserMessageData& Mail(int64_t id) { return *Edit(User().GetUserMessageData(id)); }
    static int Unread() { return User().GetMessageCount(MessageState::New); }
};

const std::string PAGE = R"({"CountPerPage": 20, "MessageCount": 43, "MessageList": [
    {"MessageID": 1, "SenderNickNameValue": "\"Cao\"", "MessageGiftList": [{"GiftType": 2, "GiftCount": 100},
        {"GiftType": 6, "GiftCount": 30}, {"GiftType": 2, "GiftCount": 7}]},
    {"MessageID": 2}, {"MessageID": 3}],
    "MessageCountList": [{"MessageGroupType": 0, "MessageType": 1, "MessageState": 0, "MessageCount": 2},
        {"MessageGroupType": 0, "MessageType": 1, "MessageState": 0, "MessageCount": 4},
        {"MessageGroupType": 1, "MessageType": 1, "MessageState": 0, "MessageCount": 1},
        {"MessageGroupType": 1, "MessageType": 2, "MessageState": 0, "MessageCount": 2},
        {"MessageGroupType": 1, "MessageType": 2, "MessageState": 2, "MessageCount": 9}]})";
} // namespace

TEST_F(MailTest, TheNewestComesFirstAndASeparatorHeadsEachFurtherDay)
{
    EditUser().ExtractUserMessageList(Parsed(R"({"MessageList": [
        {"MessageID": 1, "CreatedTime": "2030-05-08 12:00:00"}, {"MessageID": 2, "CreatedTime": "2030-05-10 12:00:00"},
        {"MessageID": 3, "CreatedTime": "2030-05-10 12:00:00"}, {"MessageID": 4, "CreatedTime": "2030-05-09 12:00:00"},
        {"MessageID": 5, "CreatedTime": "2030-05-09 12:00:01"}]})"));
    EXPECT_THAT(Inbox(), ElementsAre(3, 2, 0, 5, 4, 0, 1));
    const Ptr<UserMessageData> separator = User().GetUserMessageDataList()[2];
    EXPECT_EQ(separator->m_MessageType, MessageType::DateSplite);
    EXPECT_EQ(separator->m_CreatedTime, Mail(5).m_CreatedTime);

    for (const auto& [from, isNext, to] : std::vector<std::tuple<int, bool, int>>{
             {2, true, 5}, {5, false, 2}, {3, false, -1}, {1, true, -1}, {99, true, 2}, {99, false, -1}})
    {
        const Ptr<UserMessageData> neighbour = User().GetNextUserMessageData(MessageKeepFlag::Normal, from, isNext);
        EXPECT_EQ(neighbour ? neighbour->m_MessageID : -1, to) << from << " " << isNext;
    }
    EXPECT_FALSE(User().GetNextUserMessageData(MessageKeepFlag::Keep, 2, true));
}

TEST_F(MailTest, AWaitingHeroCanBeGivenBackByWhoHasHimAlready)
{
    UserMessageData mail(Parsed(R"({"MessageGiftList": [{"GiftType": 2}, {"GiftType": 9, "GiftTarget": 105}]})"));
    const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(105);
    EXPECT_EQ(mail.MessageHeroID(), 105);
    EXPECT_FALSE(mail.CanHSellHeroGiftToReceive());
    Holding().AddHeroData(MakePtr<TerritoryHeroData>(*hero, Holding()));
    EXPECT_TRUE(mail.CanHSellHeroGiftToReceive());
    EXPECT_EQ(mail.GetDiaFromSellHeroGift(), DM::Inst().ManageData()->GetChangeTempleHeroData(hero->m_Grade));
    mail.SetGiftReceived();
    EXPECT_FALSE(mail.CanHSellHeroGiftToReceive() || mail.HasGiftToReceive() || mail.IsNew());
    EXPECT_EQ(mail.GetDiaFromSellHeroGift(), 0);
    EXPECT_TRUE(mail.HasHeroGift());
}

TEST_F(MailTest, ALetterKeepsItsLinesButItsTitleIsOne)
{
    UserMessageData letter(Parsed(R"({"MessageType": 1, "TitleValue": "Wine\nfrom Cao"})"));
    letter.ExtractDetailInfo(Parsed(R"({"ContentsFmList": [{"FmValue": "Come.\nBring cups."}]})"));
    EXPECT_EQ(letter.Title(), "Wine from Cao");
    EXPECT_EQ(letter.Contents(), "Come.\nBring cups.");

    // Another server may put the letter into a sentence of its own.
    EditDM().Extractor().Extract(CodeTable::Format,
                                 Parsed(R"({"FormatDataList": [{"FID": 5, "Val": "To all: {0}"}]})"));
    letter.ExtractDetailInfo(Parsed(R"({"ContentsFmList": [{"FmID": 5, "FmValue": "\"Come.\nBring cups.\""}]})"));
    EXPECT_EQ(letter.Contents(), "To all: Come.\nBring cups.");
}

TEST_F(MailTest, Requests)
{
    Hear(User().UserMessageCountUpdatedCallBack, "counts");
    Hear(User().UserMessageListUpdatedCallBack, "list");
    const char* first = R"({"MessageID": 1, "MessageKeepFlag": 0})";
    const char* deleted = R"({"MessageIDList": [3, 2, 99], "MessageKeepFlag": 1})";
    const char* letter = R"({"TargetNickName": "Cao", "MessageTitle": "Wine", "MessageContents": "Come."})";
    ExpectRequests({
        {MESSAGE_LIST, CALL(MessageList(2, MessageGroupType::Important, NormalMessageType::All, callBack)),
         R"({"PageIndex": 2, "MessageGroupType": 1, "NormalMessageType": 0})", PAGE,
         RESULT(MessageListCBData, EXPECT_EQ(result.CountPerPage, 20); EXPECT_EQ(result.TotalMessageCount, 43);
                EXPECT_EQ(TakeHeard(), "counts list"); EXPECT_EQ(Mail(1).SenderNickName(), "Cao");
                EXPECT_EQ(Unread(), 7);
                EXPECT_EQ(User().GetMessageCount(MessageGroupType::Important, MessageState::New), 3))},
        {MESSAGE_GIFT, CALL(MessageGift(1, 0, callBack)), first, R"({"GiftResCode": 1})",
         RESULT(MessageGiftCBData, EXPECT_EQ(result.GiftResCode, 1); EXPECT_TRUE(Mail(1).HasGiftToReceive());
                EXPECT_EQ(User().m_DiamondCount, 20))},
        {MESSAGE_GIFT, CALL(MessageGift(1, 0, callBack)), first, R"({"HiredLogID": 6})",
         RESULT(MessageGiftCBData, EXPECT_EQ(result.HiredLogID, 6); EXPECT_FALSE(Mail(1).HasGiftToReceive());
                EXPECT_EQ(User().m_DiamondCount, 50); EXPECT_EQ(Holding().Count(Stock::Gold), 100))},
        {MESSAGE_GIFT_RESELL, CALL(MessageGiftResell(1, 0, callBack)), first, R"({"DiamondCount": 80})",
         RESULT(MessageGiftResellCBData, EXPECT_EQ(User().m_DiamondCount, 80))},
        {MESSAGE_KEEP, CALL(MessageKeep(2, callBack)), R"({"MessageID": 2})", R"({"KeepResCode": 1})",
         RESULT(MessageKeepCBData, EXPECT_THAT(Inbox(), ElementsAre(3, 2, 1)))},
        {MESSAGE_KEEP, CALL(MessageKeep(2, callBack)), R"({"MessageID": 2})", "{}",
         RESULT(MessageKeepCBData, EXPECT_THAT(Inbox(), ElementsAre(3, 1));
                EXPECT_TRUE(User().GetKeepingMessageData(2)->IsKeepingMessage()))},
        {MESSAGE_DELETE, CALL(MessageDelete({3, 2, 99}, 1, callBack)), deleted, R"({"DeleteResCode": 1})",
         RESULT(MessageDeleteCBData, EXPECT_THAT(Kept(), ElementsAre(2)); EXPECT_EQ(Unread(), 7))},
        {MESSAGE_DELETE, CALL(MessageDelete({3, 2, 99}, 1, callBack)), deleted, "{}",
         RESULT(MessageDeleteCBData, EXPECT_THAT(Inbox(), ElementsAre(1)); EXPECT_TRUE(Kept().empty());
                EXPECT_EQ(Unread(), 0); EXPECT_EQ(TakeHeard(), "list counts list"))},
        {MESSAGE_COUNT, CALL(MessageCount(callBack)), "{}", PAGE, RESULT(MessageCountCBData, EXPECT_EQ(Unread(), 7))},
        {MESSAGE_KEEP_LIST, CALL(MessageKeepList(callBack)), "{}", R"({"MessageList": [{"MessageID": 8}]})",
         RESULT(MessageKeepListCBData, EXPECT_TRUE(User().GetKeepingMessageData(8)->IsKeepingMessage()))},
        {MESSAGE_DETAIL_INFO, CALL(MessageDetailInfo(8, 1, callBack)), R"({"MessageID": 8, "MessageKeepFlag": 1})",
         R"({"MessageState": 2, "LogID": -1, "RequestType": 2, "RequestValue1": 5,
             "ContentsFmList": [{"FmID": 0, "FmValue": "Come."}],
             "MessageItemList": [{"MessageItemType": 2, "MessageItemCount": 9000000000}]})",
         RESULT(MessageDetailInfoCBData, const UserMessageData& mail = *User().GetKeepingMessageData(8);
                EXPECT_TRUE(mail.m_IsContentsLoaded && mail.IsOld() && !mail.HaveBattleLog());
                EXPECT_EQ(mail.Contents(), "Come."); EXPECT_EQ(mail.m_RequestType, MessageReqType::InviteGuild);
                EXPECT_EQ(mail.GetItemData(MessageItemType::Gold), 9000000000); EXPECT_EQ(Unread(), 0))},
        {MESSAGE_BATTLE_LOG_INFO, CALL(MessageBattleLogInfo(12, 0, BattleResultType::Win, callBack)),
         R"({"LogID": 12, "MessageKeepFlag": 0})", "{}",
         RESULT(MessageBattleLogInfoCBData, EXPECT_EQ(DM::Inst().BattleLogInfoData()->m_LogID, 12);
                EXPECT_EQ(DM::Inst().BattleLogInfoData()->m_BattleResult, BattleResultType::Win))},
        {MESSAGE_SEND, CALL(MessageSend("Cao", "Wine", "Come.", callBack)), letter,
         R"({"SendResCode": 3, "MessageEndTime": "2030-05-11 12:00:00", "ChattingEndTime": "2030-05-10 12:00:00"})",
         RESULT(MessageSendCBData, EXPECT_FALSE(User().CanMessage()); EXPECT_TRUE(User().CanChatting()))},
        {MESSAGE_SEND, CALL(MessageSend("Cao", "Wine", "Come.", callBack)), letter, R"({"SendResCode": 1})",
         RESULT(MessageSendCBData, EXPECT_EQ(result.SendResCode, 1); EXPECT_FALSE(User().CanMessage()))},
        {MESSAGE_FOWARDING, CALL(MessageForwarding(1, "Wu", 8, 1, callBack)),
         R"({"TargetType": 1, "TargetValue": "Wu", "MessageID": 8, "MessageKeepFlag": 1})",
         R"({"ForwardingResCode": 3})", RESULT(MessageForwardingCBData, EXPECT_EQ(result.ForwardingResCode, 3))},
    });
}

TEST_F(MailTest, ABrokenReplyChangesNeitherMailNorCounts)
{
    EditUser().ExtractUserMessageList(Parsed(PAGE));
    const auto list = CALL(MessageList(0, MessageGroupType::Normal, NormalMessageType::All, callBack));
    Play(MESSAGE_LIST, list, R"({"MessageCountList": [], "MessageList": [{"MessageID": 5}, {"MessageID": "x"}]})");
    Play(MESSAGE_LIST, list, R"({"MessageCountList": 3, "MessageList": []})");
    Play(MESSAGE_DETAIL_INFO, CALL(MessageDetailInfo(1, 0, callBack)), R"({"MessageState": 2, "MessageItemList": 3})");
    Play(MESSAGE_DETAIL_INFO, CALL(MessageDetailInfo(1, 0, callBack)), R"({"MessageState": 2, "MessageCountList": 3})");
    Play(MESSAGE_GIFT, CALL(MessageGift(1, 0, callBack)), R"({"ItemGainedList": 3})");
    EXPECT_THAT(Inbox(), ElementsAre(3, 2, 1));
    EXPECT_EQ(Unread(), 7);
    EXPECT_TRUE(Mail(1).IsNew() && Mail(1).HasGiftToReceive() && !Mail(1).m_IsContentsLoaded);
    EXPECT_EQ(User().m_DiamondCount, 20);
    TakeErrors();
}
