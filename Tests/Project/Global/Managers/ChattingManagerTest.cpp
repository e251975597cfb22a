#include "Project/Global/Managers/Chatting/ChattingManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Draw/Marks.h"
#include "Project/Data/Chat/ChattingMessageData.h"
#include "Project/Data/Chat/ChattingUserData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildRecords.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Chat.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/RequestTest.h"

using enum GLEnum::ChattingMessageType;
using Class = GLEnum::ChattingMessageClass;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr int POLL = HeaderIDs::CHAT_MESSAGE_LIST;
constexpr int SEND = HeaderIDs::CHAT_MESSAGE_SEND;

Json Line(int64_t id, const std::string& nickName = "Cao", Class messageClass = Class::User,
          const std::string& contents = "Hello")
{
    return Json::Object({{"MessageID", id},
                         {"NickName", nickName},
                         {"MessageClass", int(messageClass)},
                         {"Contents", contents},
                         {"CreatedTime", "2030-05-01 12:00:00"}});
}

Json NewsOf(const std::string& channel, const std::vector<Json>& lines)
{
    const Json entry = Json::Object({{"ChattingChannel", channel}, {"MessageList", lines}});
    return Json::Object({{"ChattingDataList", Json::List({entry})}});
}

class ChattingManagerTest : public RequestTest
{
protected:
    ChattingManagerTest()
    {
        App().Device().country = "KR";
        App().Device().utcOffset = TimeSpan::FromHours(TimeManager::SERVER_TIME_OFFSET);
        SignIn();
    }

    void SignIn()
    {
        ChooseServer();
        EditUser().m_UserID = 7;
        EditUser().m_NickName = "Liu";
        Chat().SetIsLoggedInToChatServer(true);
    }

    void StartAgain()
    {
        Step();
        Restart();
        SignIn();
    }

    void Configure(int state = 1)
    {
        Play(HeaderIDs::CHAT_CONFIG_DATA, CALL(ChatConfigData(callBack)),
             Format(R"({{"ChatServerState": {0}, "PrevUpdateInterval": 10, "ChatUpdateInterval": 2.5,
                         "SendMessageInterval": 3, "MaxListItemCount": 50, "MaxMessageCharCount": 14}})",
                    state));
    }

    // The seconds until the next poll, which gets this reply. 0 if there is no poll within half a minute.
    int SecondsUntilPoll(const Json& reply = Json::Object())
    {
        Server().ForgetRequests();
        Server().Spoil(POLL, Fault::Answer(reply));
        for (int seconds = 1; seconds <= 30; ++seconds)
        {
            App().Step(1);
            EXPECT_TRUE(StandStillUntil([] { return PendingRequests() == 0; }));
            if (!Server().Requests(POLL).empty())
                return seconds;
        }
        Server().Mend();
        return 0;
    }

    // Calls `act`. Returns the channels that the game polls right after that, each with the ID of its last known
    // message.
    std::string Polled(const std::function<void()>& act)
    {
        Server().ForgetRequests();
        AnswerWith(POLL, "{}");
        act();
        WaitAnswered(0.01f);
        Server().Mend();
        return Asked();
    }

    std::string Asked()
    {
        std::string channels;
        for (const LocalServer::Request& poll : Server().Requests(POLL))
            for (const Json& entry : poll.fields.GetList("ChattingReqList"))
                channels += Format("{0}:{1} ", entry.GetString("ChattingChannel"), entry.GetLong("LastMessageID"));
        return channels;
    }

    static std::vector<int64_t> Shown(GLEnum::ChattingMessageType type = Common)
    {
        std::vector<int64_t> ids;
        for (const Ptr<ChattingMessageData>& message : Chat().GetMessageDataList(type))
            ids.push_back(message->m_MessageID);
        return ids;
    }

    static ChattingManager& Chat() { return ChattingMgr(); }
};
} // namespace

TEST_F(ChattingManagerTest, ItPollsFasterAfterNewsAndSlowerWhenAllIsQuiet)
{
    Configure(0);
    EXPECT_EQ(SecondsUntilPoll(), 0);
    Configure();
    Configure();
    EXPECT_EQ(SecondsUntilPoll(NewsOf("C_0", {Line(1)})), 11) << "a second configuration starts no second count";
    EXPECT_EQ(SecondsUntilPoll(), 6);
    EXPECT_EQ(SecondsUntilPoll(Parsed(R"({"ResCode": 99})")), 8);
    EXPECT_EQ(SecondsUntilPoll(), 8);
    EXPECT_EQ(SecondsUntilPoll(), 10);
    EXPECT_EQ(SecondsUntilPoll(), 11);
    Chat().m_IsChatPopupOpened = true;
    EXPECT_EQ(SecondsUntilPoll(), 3);

    for (const ConfigData::Flag& channel : {Config().ChatCommonOn, Config().ChatKingdomOn, Config().ChatGuildOn})
        channel.Set(false);
    Chat().UpdateChattingStateFromConfig();
    EXPECT_THAT(Shown(), IsEmpty());
    EXPECT_EQ(SecondsUntilPoll(), 3);
    EXPECT_EQ(Asked(), "P_7:-1 ") << "who has switched it off hears of marches alone";
    Configure();
    EXPECT_EQ(SecondsUntilPoll(), 3) << "as the game starts, too";

    Config().ChatGuildOn.Set(true);
    EXPECT_EQ(Polled([] { Chat().UpdateChattingStateFromConfig(); }), "C_0:-1 F_410:-1 P_7:-1 ");
    Chat().SetIsLoggedInToChatServer(false);
    EXPECT_EQ(SecondsUntilPoll(), 0);
}

TEST_F(ChattingManagerTest, TheFirstChannelThatIsOnAndHisIsCurrentOnceAnotherIsGone)
{
    const auto join = [](const char* guild) { EditDM().GuildData().ExtractMyGuildInfo(Parsed(guild)); };
    const auto current = [](std::vector<ConfigData::Flag> off)
    {
        for (const ConfigData::Flag& channel : off)
            channel.Set(false);
        Chat().UpdateChattingStateFromConfig();
        return Chat().GetCurrentMessageType();
    };
    join(R"({"GuildID": 55, "JoinState": 1})");
    EXPECT_EQ(current({Config().ChatCommonOn, Config().ChatKingdomOn}), Guild);
    join(R"({"GuildID": 56, "JoinState": 1})");
    EXPECT_EQ(Chat().GetCurrentMessageType(), Guild);
    join("{}");
    EXPECT_EQ(Chat().GetCurrentMessageType(), Country);
    EXPECT_EQ(current({Config().ChatCountryOn}), Guild) << "he has nothing else on";
    EXPECT_EQ(current({Config().ChatGuildOn}), None);
}

TEST_F(ChattingManagerTest, APollNamesThePlayersChannelsWithTheirNewestMessages)
{
    Chat().ExtractMessageData(NewsOf("F_410", {Line(9), Line(4), Line(9)}));
    EXPECT_THAT(Shown(Country), ElementsAre(4, 9));
    EXPECT_EQ(Polled([] { Chat().UpdateMessageList(); }), "");
    EXPECT_EQ(Polled([] { Chat().SetCurrentMessageType(Common), Chat().UpdateMessageList(); }),
              "C_0:-1 F_410:9 P_7:-1 ");
    EXPECT_EQ(Polled([] { Chat().OnHoldingChanged(); }), "");

    const auto holding = MakePtr<TerritoryData>();
    holding->m_KingdomID = 103;
    EditUser().AddTerritoryData(holding);
    EditUser().SetCurrTerritoryID(holding->m_TerritoryID);
    EditDM().GuildData().ExtractMyGuildInfo(Parsed(R"({"GuildID": 55, "JoinState": 1})"));
    Chat().SetCurrentMessageTypeQuietly(Kingdom);
    EXPECT_EQ(Polled([] { Chat().OnHoldingChanged(); }), "C_0:-1 K_103:-1 G_55:-1 F_410:9 P_7:-1 ");
}

// When the player's name changes, the chat lines that he has already written must show the new name.
TEST_F(ChattingManagerTest, ThePlayersLinesFollowHisNameAndNoOthersDo)
{
    const auto poll = [] { Chat().UpdateMessageList(); };
    Chat().SetCurrentMessageTypeQuietly(Common);
    Polled(poll);
    Chat().ExtractMessageData(NewsOf("C_0", {Line(1, "Liu"), Line(2, "Cao"), Line(3, "", Class::ActionCheck)}));
    EditUser().ChangeUserNickName("Guan");
    EXPECT_EQ(Polled(poll), "C_0:3 F_410:-1 P_7:-1 ");
    std::vector<std::string> speakers;
    for (const Ptr<ChattingMessageData>& message : Chat().GetMessageDataList(Common))
        speakers.push_back(message->m_UserNickName);
    EXPECT_THAT(speakers, ElementsAre("Guan", "Cao", ""));
}

TEST_F(ChattingManagerTest, ActionsRunOnceAndMarksShowOnlyForWhatThisDeviceHasNotSeen)
{
    int checks = 0;
    const Handler<> check = [&] { ++checks; };
    const Json marches = NewsOf("P_7", {Line(1, "", Class::ActionCheck), Line(2, "", Class::ActionCheck)});
    Chat().RegAction(Class::ActionCheck, check);
    Chat().SetCurrentMessageTypeQuietly(Common);
    for (const Json& news : {marches, NewsOf("P_7", {Line(3)}), NewsOf("C_0", {Line(4)}), NewsOf("F_410", {Line(5)})})
        Chat().ExtractMessageData(news);
    EXPECT_EQ(checks, 1);
    EXPECT_FALSE(Chat().IsNewMessage(Common));
    EXPECT_TRUE(Chat().IsNewMessage(Country));

    StartAgain();
    Chat().SetSeen(Common);
    Chat().RegAction(Class::ActionCheck, check);
    Chat().ExtractMessageData(marches);
    Chat().ExtractMessageData(NewsOf("C_0", {Line(4)}));
    EXPECT_EQ(checks, 1);
    EXPECT_FALSE(Chat().IsNewMessage(Common));
    Chat().ExtractMessageData(NewsOf("P_7", {Line(6, "", Class::ActionCheck)}));
    EXPECT_EQ(checks, 2);

    Chat().ExtractMessageData(NewsOf("X_7", {Line(7, "", Class::ActionCheck)}));
    EXPECT_THROW(
        Chat().ExtractMessageData(NewsOf("P_7", {Line(8, "", Class::ActionCheck), Parsed(R"({"MessageID": "9"})")})),
        JsonError);
    EXPECT_EQ(checks, 2);
    EXPECT_EQ(Chat().GetLastMsgID(Personal), 6);
}

TEST_F(ChattingManagerTest, TheBlackListHidesASenderAndOutlivesTheRun)
{
    const Json talk = NewsOf("C_0", {Line(1, "Cao"), Line(2, "cao"), Line(3, "Sun")});
    for (const char* name : {"Sun", "Cao", "Sun"})
        Chat().AddChattingBlockData(name);
    StartAgain();
    Chat().ExtractMessageData(talk);
    EXPECT_EQ(Chat().GetChattingBlockDataList().size(), 2u);
    EXPECT_THAT(Shown(), ElementsAre(2));

    int changes = 0;
    Chat().ChatBlackListUpdatedCallBack.Add({Body(), [&] { ++changes; }});
    Chat().RemoveChattingBlockDataList({"Cao", "Nobody"});
    EXPECT_THAT(Shown(), ElementsAre(1, 2));
    EXPECT_EQ(changes, 1);

    EditUser().m_NickName = "Sun";
    EXPECT_THAT(Shown(), ElementsAre(1, 2, 3)) << "whom the device's other lord has blocked sees what he says himself";
}

TEST_F(ChattingManagerTest, ASendAlwaysAnswersAndMostFailuresSignOutOfChat)
{
    const auto send = [](NetCallBack callBack) { Chat().RequestSendMessage("Hail", callBack); };
    EXPECT_EQ(Ask(send)->ResCode, CommonCBData::FAIL);
    EXPECT_THAT(Server().Requests(SEND), IsEmpty());

    Chat().SetCurrentMessageTypeQuietly(Country);
    const Exchange sent =
        Play(SEND, send, Json::Object({{"SendResCode", 2}, {"MessageList", Json::List({Line(5)})}}).ToText());
    EXPECT_EQ(sent.sent.ToText(),
              R"({"ChattingChannel":"F_410","NickName":"Liu","LastMessageID":-1,"Contents":"Hail","Country":"KR"})");
    EXPECT_EQ(sent.As<ChatSendMessageCBData>().SendResCode, 2);
    EXPECT_FALSE(Chat().IsNewMessage(Country));

    EXPECT_EQ(Play(SEND, send, R"({"ResCode": 99})").result->ResCode, 99);
    EXPECT_THAT(Shown(Country), ElementsAre(5));
    EXPECT_EQ(Play(SEND, send, R"({"ResCode": 10})").result->ResCode, CommonCBData::SESSION_TIMEOUT)
        << "the game server says that the session has ended";
    EXPECT_TRUE(Chat().IsLoggedInToChatServer());
    AnswerWith(HeaderIDs::CHECK_SESSION, "{}", 2);
    const Ptr<CommonCBData> refusal = Play(SEND, send, R"({"ResCode": 10})").result;
    EXPECT_EQ(refusal->ResCode, CommonCBData::FAIL) << "the chat server must not close the game";
    EXPECT_EQ(refusal->ResMessage, Words(Message::ChatServerNotAvailableMessage));
    EXPECT_FALSE(Chat().IsLoggedInToChatServer());
    EXPECT_THAT(Shown(Country), IsEmpty());
    App().Step(60);
    EXPECT_TRUE(Chat().IsLoggedInToChatServer()) << "the chat server may only have been busy";

    Chat().SetCurrentMessageTypeQuietly(Country);
    Play(SEND, send, R"({"ResCode": 10})");
    Chat().SetIsLoggedInToChatServer(false);
    App().Step(60);
    EXPECT_FALSE(Chat().IsLoggedInToChatServer()) << "the player has signed out meanwhile";
}

TEST_F(ChattingManagerTest, WhatIsTypedIsCleanedAndFiltered)
{
    Configure();
    const std::pair<const char*, const char*> CLEANED[] = {{"[ff00AA]hello[-]", "hello"},
                                                           {"[c]hello[/c]", "[c]hello[/c]"},
                                                           {"[12345][123456", "[12345][123456"},
                                                           {"[12\n3456]a", "a"},
                                                           {"a\nbcdefghijklmnop", "abcdefghijklmn"}};
    for (const auto& [typed, clean] : CLEANED)
        EXPECT_EQ(Chat().CheckChatMessage(typed), clean);

    LoadGameTables({CodeTable::ManageInfo});
    EditDM().Extractor().Extract(CodeTable::Format, Parsed(R"({"FormatDataList": [{"FID": 5, "Val": "abc,Def,"}]})"));
    Edit(DM::Inst().ManageData())->m_ChatFilterTextFmID = 5;
    for (const auto& [typed, passes] : {std::pair("xABCx", false), {"xDefx", false}, {"xDEFx", true}, {"xdefx", true}})
        EXPECT_EQ(Chat().CheckChatMessageFilter(typed), passes) << typed;
}

TEST_F(ChattingManagerTest, OnlyTheServersLinesCarryMarksAndBreaks)
{
    EXPECT_EQ(ChattingManager::ChannelToMsgType("P_7"), Personal);
    Chat().ExtractMessageData(
        NewsOf("C_0", {Line(1, "[u]", Class::User, "[b]Hi\nCao"), Line(2, "Cao", Class::Notice, "[b]Hi\nCao")}));
    const std::vector<Ptr<ChattingMessageData>> lines = Chat().GetMessageDataList(Common);
    EXPECT_EQ(WithoutMarks(lines[0]->GetMessageContentsForUI(false, Common)), "[ [u] ] [b]Hi Cao (12:00:00)");
    EXPECT_EQ(lines[0]->GetMessageRawText(), "[ [u] ] [b]Hi\nCao - 12:00:00");
    EXPECT_EQ(lines[1]->GetMessageContentsForPreviewUI(false),
              "[c][FFD201][b]Hi\nCao[-][/c] [c][767676](12:00:00)[-][/c]");
    EXPECT_LT(lines[0]->CompareTo(*lines[1]), 0);
    Edit(lines[0])->m_TargetNickName = "Sun";
    EXPECT_EQ(WithoutMarks(lines[0]->GetPrivateMessageContentsForUI(true, Guild)), "[To Sun] [b]Hi Cao (12:00:00)");
    EXPECT_EQ(WithoutMarks(Chat().GetTitleString(Country, Class::User) + Chat().GetTitleString(Guild, Class::BigCrack)),
              "[Nation]<Notice>");
}

TEST_F(ChattingManagerTest, ACardComesOnlyForSomebodyWhoExists)
{
    const std::string asked = R"({"NickName": "Cao"})";
    ExpectRequests({
        {HeaderIDs::CHAT_USER_INFO, CALL(ChatUserInfo("Cao", callBack)), asked, R"({"InfoResCode": 1})",
         RESULT(ChatUserInfoCBData, EXPECT_FALSE(result.chattingUserData))},
        {HeaderIDs::CHAT_USER_INFO, CALL(ChatUserInfo("Cao", callBack)), asked,
         R"({"UserID": 5000000000, "BlockFlag": 2, "GuildID": 3, "Name": "Wei"})",
         RESULT(ChatUserInfoCBData, const ChattingUserData& card = *result.chattingUserData; EXPECT_EQ(
                    Format("{0} {1} {2}", card.m_UserID, card.m_UserNickName, card.m_GuildMasterBaseData->m_GuildName),
                    "5000000000 Cao Wei");
                EXPECT_TRUE(card.m_BlockFlag && !card.m_InviteGuildFlag))},
        {POLL, CALL(ChatMessageList({}, callBack)), R"({"ChattingReqList": []})"},
    });
}
