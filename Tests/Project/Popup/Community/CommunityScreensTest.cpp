#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Sprite.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Rules.h"
#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Lord/UserRankingData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Network/Http/Protocol/Chat.h"
#include "Project/Network/Http/Protocol/Community.h"
#include "Project/Popup/Community/ChattingPopup/ChattingPopup.h"
#include "Project/Popup/Community/HeroCommentListPopup/HeroCommentListPopup.h"
#include "Project/Popup/Community/RankingListPopup/RankingListPopup.h"
#include "Project/Popup/Shop/BuyItemManager.h"
#include "Tests/Support/ScriptedServices.h"
#include "Tests/Support/SignedInTest.h"

using LocalServer::Seat;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace
{
constexpr int RECRUIT = 105;

class CommunityScreensTest : public SignedInTest
{
protected:
    // Adds lines to the chat without the server's checks, and makes the client read them at once.
    void Hear(const std::string& text, int times = 1, const std::string& speaker = "Bao Shu",
              LocalServer::ChannelName channel = {})
    {
        Server().WithLord(
            [&](const Seat& seat)
            {
                for (int i = 0; i < times; ++i)
                    Announce(seat, channel, GLEnum::ChattingMessageClass::User, {0, text},
                             LordNamed(seat, speaker)->ID);
            });
        ChattingMgr().UpdateMessageList();
        WaitAnswered(0.2f);
    }

    void OpenBoard()
    {
        Open<HeroCommentListPopup>([](HeroCommentListPopup& board)
                                   { board.m_UnitData = DM::Inst().GetHeroUnitData(RECRUIT); });
    }
};

TEST_F(CommunityScreensTest, TwoAccountsHearEachOtherUnderTheirOwnNames)
{
    StartAs("settled");
    LogInAsGuest("other");
    ASK(ChatSendMessage("C_0", -1, "Emperor", "kr", "Who\nis there?", callBack));
    Restart();
    SignInAs("veteran");
    m_Player.Expect("ChattingPreviewUI", "Who");
    Open<ChattingPopup>();
    m_Player.Expect("ChattingPopup/ListUI", "] Who is there?");
    EXPECT_THAT(m_Player.Tree("ChattingPopup"), AllOf(Not(HasSubstr("Emperor")), HasSubstr("KR")));

    const auto say = [&](const std::string& channel, const std::string& text)
    {
        const Ptr<CommonCBData> result = ASK(ChatSendMessage(channel, INT64_MAX, "", "", text, callBack));
        return result->ResCode != 0 ? result->ResCode : result.As<ChatSendMessageCBData>()->SendResCode;
    };
    EXPECT_EQ(say("C_0", std::string(101, 'a')), ChatSendMessageCBData::CHATTING_INVALID_MESSAGE);
    EXPECT_EQ(say("C_0", " \n"), ChatSendMessageCBData::CHATTING_INVALID_MESSAGE);
    for (const std::string& channel :
         {std::string("G_1"), std::string("K_339"), ChattingMgr().GetChannel(GLEnum::ChattingMessageType::Personal)})
        EXPECT_EQ(say(channel, "Let me in"), CommonCBData::FAIL) << channel;
}

TEST_F(CommunityScreensTest, TheCardOfWhoHasDecidedMeanwhileCloses)
{
    SignInAs("veteran");
    Hear("Good morning", 1, "Luo Fu");
    Open<ChattingPopup>();
    Tap("[Good morning]");
    Tap("FamilyUI");
    AnswerDialog();
    m_Player.Until("FamilyCancelUI");
    Server().WithLord(
        [](const Seat& seat)
        { std::erase_if(seat.realm.FamilyTies, [](const auto& tie) { return !tie.second.IsAccepted; }); });
    Tap("FamilyCancelUI");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("ChattingUserMngPopup");

    Tap("[Good morning]");
    m_Player.Until("GuildInviteUI");
    Server().WithLord([](const Seat& seat) { JoinGuild(seat, *GuildOf(seat), LordNamed(seat, "Luo Fu")->ID); });
    Tap("GuildInviteUI");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("ChattingUserMngPopup");
}

TEST_F(CommunityScreensTest, WhoHasAskedHimIntoTheFamilyIsAskedInReturn)
{
    SignInAs("veteran");
    Server().WithLord(
        [](const Seat& seat)
        {
            LocalServer::Rules::Play(AtHome(seat, *LordNamed(seat, "Luo Fu")), int(HeaderIDs::FAMILY_REQUEST),
                                     Json::Object({{"NickName", seat.lord.Name}}));
        });
    Hear("Good morning", 1, "Luo Fu");
    Open<ChattingPopup>();
    Tap("[Good morning]");
    Tap("FamilyUI");
    AnswerDialog();
    m_Player.Expect("AlertPopup", Printed(Message::AlreadyFamilyMessage));
    EXPECT_EQ(m_Player.Read("AlertPopup/TitleUI"), Printed(Message::FamilyReqTitle)) << "no error";
    AnswerDialog();
    m_Player.UntilGone("FamilyUI");
    EXPECT_FALSE(m_Player.Sees("FamilyCancelUI"));
}

TEST_F(CommunityScreensTest, HisEarlierLinesBearHisNewName)
{
    constexpr int NEW_NAME = 403;
    SignInAs("veteran");
    Hear("Good evening", 1, User().m_NickName);
    BuyItemManager::RequestBuyItem(DM::Inst().GetShopItemData(NEW_NAME), CurrTerritory());
    AnswerDialog();
    m_Player.Until("InputPopup/OK");
    m_Player.Erase("InputBGSprite");
    m_Player.Type("InputBGSprite", "XunGuan");
    Tap("InputPopup/OK");
    m_Player.Expect("ChattingPreviewUI", "[ XunGuan ]");
    Open<ChattingPopup>();
    Tap("[Good evening]");
    m_Player.Expect("ChattingUserMngPopup", "XunGuan");
}

TEST_F(CommunityScreensTest, WhatAPlayerTypedIsPlainTextWithinItsRow)
{
    SignInAs("settled");
    Open<ChattingPopup>();
    for (const std::string& text : {std::string("[FF0000][b][url=http://a.b]x"), std::string("[-][/c][sub]y"),
                                    std::string(10'000, 'W'), std::string("😀 שלום مرحبا")})
    {
        Hear(text);
        const Ref<Label> line =
            m_Player.Find("ChattingPopup/ItemPanel")->Children().back()->Find<Label>("MessageLabel");
        EXPECT_THAT(line->PrintedText(), HasSubstr(text.substr(0, text[0] == 'W' ? 20 : text.size())));
        EXPECT_LE(line->PrintedSize().x, line->Size().x);
        EXPECT_LE(line->LineCount(), 5);
        EXPECT_EQ(m_Player.Find("ChattingPreviewUI/ContentsLabel")->Get<Label>()->LineCount(), 1);
    }
    Tap("ChattingPopup/CloseBtn");

    ASK(HeroComment(RECRUIT, "[FF0000]red\xFF", callBack));
    OpenBoard();
    m_Player.Expect("HeroCommentListPopup", "[FF0000]red\uFFFD");
}

TEST_F(CommunityScreensTest, APageOfCommentsStaysWhenTheNextDoesNotCome)
{
    constexpr int64_t FIRST = 900'000;
    SignInAs("settled");
    Server().WithLord(
        [](const Seat& seat)
        {
            for (int64_t id = FIRST; id < FIRST + 50; ++id)
                seat.realm.Comments[id] = {id, RECRUIT, seat.lord.ID, "Steady.", seat.now};
        });
    OpenBoard();
    m_Player.Expect("Pager/PageLabel", "1 / ");
    Server().Spoil(HeaderIDs::HERO_COMMENT_LIST, Fault::Drop());
    Tap("Pager/Next");
    AnswerDialog();
    WaitAnswered(1);
    EXPECT_TRUE(m_Player.Sees("[Steady.]"));
    Tap("Pager/Next");
    m_Player.Expect("Pager/PageLabel", "2 / ");
}

TEST_F(CommunityScreensTest, TheListFollowsNewLinesUnlessTheReaderHasScrolledBack)
{
    SignInAs("settled");
    Open<ChattingPopup>();
    Hear("Filler", 90);
    Hear("More", 60);
    Hear("Newest");
    EXPECT_TRUE(m_Player.Sees("[Newest]"));
    const Ref<SceneObject> panel = m_Player.Find("ChattingPopup/ItemPanel");
    EXPECT_EQ(std::ranges::count(panel->Children(), "Line", [](const Ref<SceneObject>& row) { return row->Name(); }),
              100);

    panel->Get<ScrollView>()->SetAmount(0.2f);
    const Vec2 place = panel->Position();
    Hear("Later");
    EXPECT_EQ(panel->Position(), place);
    EXPECT_TRUE(m_Player.Sees("[Filler]"));
}

TEST_F(CommunityScreensTest, ALineStaysWhereItIsReadWhenThoseOfAnotherLordGoAndComeBack)
{
    SignInAs("settled");
    Open<ChattingPopup>();
    Hear("Noise", 20, "Ban Zhao");
    Hear("Filler", 20);
    Hear("Read");
    Hear("Noise", 40, "Ban Zhao");
    Hear("Filler", 15);
    m_Player.Find("ChattingPopup/ItemPanel")->Get<ScrollView>()->SetAmount(0.4f);
    const auto place = [this] { return m_Player.Find("[Read]")->WorldPosition().y; };
    const float before = place();
    ChattingMgr().AddChattingBlockData("Ban Zhao");
    EXPECT_FALSE(m_Player.Sees("[Noise]"));
    EXPECT_NEAR(place(), before, 0.1f);
    ChattingMgr().RemoveChattingBlockDataList({"Ban Zhao"});
    EXPECT_NEAR(place(), before, 0.1f);
}

TEST_F(CommunityScreensTest, AFailedSendGivesTheTextBackAndABanHidesTheInputUntilItIsLifted)
{
    SignInAs("settled");
    Open<ChattingPopup>();
    Server().Spoil(HeaderIDs::CHAT_MESSAGE_SEND, Fault::Status(500));
    m_Player.Type("ContentsInput", "Anyone?\n");
    m_Player.Until("AlertPopup");
    AnswerDialog();
    m_Player.Expect("ContentsInput", "Anyone?");
    EXPECT_TRUE(ChattingMgr().IsChattingAvailable());
    Tap("SendBtn");
    m_Player.Expect("ChattingPopup/ListUI", "Anyone?");

    for (const DateTime end : {Server().Now().AddDays(1), DateTime()})
    {
        Server().Change([&](LocalServer::Conditions& conditions) { conditions.chatBanEnd = end; });
        ASK(CheckSession(callBack));
        m_Player.Until(end.IsNone() ? "SendBtn" : "ChattingPopup/MessageUI");
        EXPECT_EQ(m_Player.Sees("ContentsInput"), end.IsNone());
    }
}

TEST_F(CommunityScreensTest, TheNextLineIsTypedRightAfterTheReturnKeyAndALineThatFailsComesBackBeforeIt)
{
    SignInAs("settled");
    Open<ChattingPopup>();
    m_Player.Type("ContentsInput", "Good evening!\nIs anyone here?");
    m_Player.Expect("ChattingPopup/ListUI", "Good evening!");
    EXPECT_EQ(m_Player.Read("ContentsInput"), "Is anyone here?");

    struct Case
    {
        Fault fault;
        const char* line;
        const char* next;
        const char* left;
    };
    const Fault noTarget = Fault::Answer(
        Json::Object({{"ResCode", 0}, {"SendResCode", ChatSendMessageCBData::CHATTING_NOT_EXIST_PRIVATE_TARGET}}));
    for (const Case& sent : std::initializer_list<Case>{{Fault::Status(500), "Hello?", "Who", "Hello? Who"},
                                                        {noTarget, "Hello?", "Who", "Hello? Who"},
                                                        // The server gets the line, and only the reply is lost.
                                                        {Fault::Drop(), "Hi", "Hi all", "Hi all"},
                                                        {Fault::Drop(), "ok", "ok", "ok"}})
    {
        SCOPED_TRACE(sent.line);
        m_Player.Until("SendBtn");
        m_Player.Erase("ContentsInput");
        Server().Spoil(HeaderIDs::CHAT_MESSAGE_SEND, sent.fault);
        m_Player.Type("ContentsInput", std::string(sent.line) + '\n' + sent.next);
        AnswerDialog();
        WaitAnswered(0.5f);
        EXPECT_EQ(m_Player.Read("ContentsInput"), sent.left);
    }
}

TEST_F(CommunityScreensTest, WhoseSessionHasEndedReadsSoOnceAndFindsHisLineAgain)
{
    SignInAs("settled");
    Open<ChattingPopup>();
    Server().Spoil(HeaderIDs::CHAT_MESSAGE_SEND, Fault::Status(503));
    m_Player.Type("ContentsInput", "Anyone?\n");
    EXPECT_EQ(AnswerDialog(), Printed(Message::ChatServerNotAvailableMessage)) << "only the chat server is busy";
    WaitAnswered(1);

    Server().EndSessions();
    Tap("SendBtn");
    EXPECT_EQ(AnswerDialog(), Printed(Message::NTMSG_ErrorSession));
    EXPECT_TRUE(StepUntilScene(GLEnum::SceneType::LogoScene));
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
    SignedInAs();
    Open<ChattingPopup>();
    EXPECT_EQ(m_Player.Read("ContentsInput"), "Anyone?");
    Tap("SendBtn");
    m_Player.Expect("ChattingPopup/ListUI", "Anyone?");
    EXPECT_EQ(m_Player.Read("ContentsInput"), "");
}

TEST_F(CommunityScreensTest, TwoLinesThatAreTooLongForOneAreSaidOneAfterTheOther)
{
    const auto repeated = [](const std::string& word)
    {
        std::string line = word;
        for (int i = 1; i < 15; ++i)
            line += ' ' + word;
        return line;
    };
    SignInAs("settled");
    Open<ChattingPopup>();
    Server().Spoil(HeaderIDs::CHAT_MESSAGE_SEND, Fault::Status(500));
    m_Player.Type("ContentsInput", repeated("first") + '\n' + repeated("then"));
    AnswerDialog();
    Tap("SendBtn");
    m_Player.Expect("ChattingPopup/ListUI", repeated("first") + " then");
    m_Player.Until("SendBtn");
    Tap("SendBtn");
    m_Player.Expect("ChattingPopup/ListUI", "] then then");
    EXPECT_EQ(m_Player.Read("ContentsInput"), "");
}

TEST_F(CommunityScreensTest, ALineThatIsBegunStaysUntilItIsSaidAndIsThisLordsAlone)
{
    SignInAs("settled");
    const auto reopen = [this]
    {
        Tap("ChattingPopup/CloseBtn");
        m_Player.UntilGone("ChattingPopup");
        Open<ChattingPopup>();
        return m_Player.Read("ContentsInput");
    };
    Open<ChattingPopup>();
    m_Player.Type("ContentsInput", "We meet at");
    Tap("[City]");
    EXPECT_EQ(reopen(), "We meet at");

    const int64_t himself = std::exchange(EditUser().m_UserID, 1);
    EXPECT_EQ(reopen(), "");
    EditUser().m_UserID = himself;
    EXPECT_EQ(reopen(), "We meet at");
    Restart();
    SignInAs("settled");
    Open<ChattingPopup>();
    EXPECT_EQ(m_Player.Read("ContentsInput"), "We meet at");

    // The chat is closed before the request fails, so the line must be back in the input when the chat opens again. The
    // second attempt to send it succeeds.
    Server().Spoil(HeaderIDs::CHAT_MESSAGE_SEND, {.status = 500, .isHeld = true});
    Tap("SendBtn");
    Tap("ChattingPopup/CloseBtn");
    m_Player.UntilGone("ChattingPopup");
    Server().Release();
    AnswerDialog();
    Open<ChattingPopup>();
    EXPECT_EQ(m_Player.Read("ContentsInput"), "We meet at");
    Tap("SendBtn");
    m_Player.Expect("ChattingPopup/ListUI", "We meet at");
    EXPECT_EQ(reopen(), "");

    // The player closes the chat while one message is being sent and the next one is being typed. Sending fails, but
    // both texts are kept.
    Server().Spoil(HeaderIDs::CHAT_MESSAGE_SEND, {.status = 500, .isHeld = true});
    m_Player.Type("ContentsInput", "Bring a lamp\nAnd");
    App().Single<Input>().Compose("한");
    App().StepFor(0.1f);
    Tap("ChattingPopup/CloseBtn");
    m_Player.UntilGone("ChattingPopup");
    Server().Release();
    AnswerDialog();
    Open<ChattingPopup>();
    EXPECT_EQ(m_Player.Read("ContentsInput"), "Bring a lamp And한");
    m_Player.Erase("ContentsInput");

    // The line reaches the chat, though the player closes the chat before the reply comes. The chat may show the line
    // otherwise than it was sent: here, support has given the player another name.
    Server().WithLord([](const Seat& seat) { seat.lord.Name = "Xun Guan"; });
    Server().Spoil(HeaderIDs::CHAT_MESSAGE_SEND, Fault::Hold());
    m_Player.Type("ContentsInput", "At noon\n");
    Tap("ChattingPopup/CloseBtn");
    m_Player.UntilGone("ChattingPopup");
    Server().Release();
    m_Player.Expect("ChattingPreviewUI", "At noon");
    Server().Spoil(HeaderIDs::CHAT_MESSAGE_LIST, Fault::Hold());
    Open<ChattingPopup>();
    EXPECT_EQ(m_Player.Read("ContentsInput"), "");
}

// Older versions of the game saved sent and unsent lines in the same field. Only a sent line had a channel.
TEST_F(CommunityScreensTest, OfWhatAnOlderGameSavedOnlyALineThatWasNeverSaidComesBack)
{
    using enum GLEnum::ChattingMessageType;
    SignInAs("settled");
    Hear("At noon", 1, User().m_NickName);
    for (const auto& [text, channel, left] : std::initializer_list<std::tuple<const char*, int, const char*>>{
             {"At noon", int(Common), ""}, {"At night", int(Common), "At night"}, {"At noon", int(None), "At noon"}})
    {
        Config().ChatDraft().Save(Json::Object({{"text", text}, {"channel", channel}, {"lastRead", 0}}));
        Open<ChattingPopup>();
        WaitAnswered(0.2f);
        EXPECT_EQ(m_Player.Read("ContentsInput"), left);
        Tap("ChattingPopup/CloseBtn");
        m_Player.UntilGone("ChattingPopup");
    }
}

TEST_F(CommunityScreensTest, WhomALeagueHasTakenMeanwhileHearsItsChat)
{
    SignInAs("settled");
    const auto withLeague = [this](void (*act)(const Seat&, LocalServer::Guild&))
    { Server().WithLord([act](const Seat& seat) { act(seat, seat.realm.Guilds.begin()->second); }); };
    withLeague([](const Seat& seat, LocalServer::Guild& league) { league.Candidates[seat.lord.ID] = {}; });
    ASK(MyGuildInfo(callBack));
    EXPECT_TRUE(Guilds().IsMyGuild());
    withLeague([](const Seat& seat, LocalServer::Guild& league) { JoinGuild(seat, league, seat.lord.ID); });
    Open<ChattingPopup>();
    Tap("[League]");
    m_Player.Until("SendBtn");
    EXPECT_FALSE(m_Player.Sees("ClosedUI"));
}

TEST_F(CommunityScreensTest, WhatABeginnerHasReadInHisCitysChannelIsNoLongerNew)
{
    SignInAs("settled");
    EditUser().m_KingdomType = GLEnum::KingdomType::Beginner;
    const LocalServer::ChannelName city{GLEnum::ChattingChannel::K, CurrTerritory()->m_KingdomID};
    Hear("Welcome", 1, "Bao Shu", city);
    EXPECT_TRUE(m_Player.Sees("ChattingPreviewUI/NewMark"));
    Tap("ChattingPreviewUI/BGSprite");
    m_Player.Until("ChattingPopup/NewMark");
    Tap("[City]");
    EXPECT_FALSE(m_Player.Sees("ChattingPopup/NewMark"));
    Hear("Good day", 1, "Bao Shu", city);
    m_Player.Expect("ChattingPopup/ListUI", "Good day");
    EXPECT_FALSE(m_Player.Sees("ChattingPopup/NewMark"));
    Tap("ChattingPopup/CloseBtn");
    m_Player.UntilGone("ChattingPopup");
    m_Player.UntilGone("ChattingPreviewUI/NewMark");
}

TEST_F(CommunityScreensTest, EachChannelHasItsOwnWhisperUntilThatPlayerIsGone)
{
    SignInAs("settled");
    const Ref<ChattingPopup> chat = Open<ChattingPopup>();
    chat->OnPrivateNickNameInputClickCallBack(true, User().m_NickName);
    EXPECT_EQ(AnswerDialog(), Printed(Message::ChattingPrivateMyselfMessage));
    EXPECT_FALSE(m_Player.Sees("PrivateLabel"));

    chat->OnPrivateNickNameInputClickCallBack(true, "[b]Bao");
    m_Player.Expect("PrivateLabel", "[To [b]Bao]");
    Tap("[City]");
    EXPECT_FALSE(m_Player.Sees("PrivateLabel"));
    Tap("ChattingPopup/Btn00");
    m_Player.Expect("PrivateLabel", "Bao");

    Server().Spoil(HeaderIDs::CHAT_MESSAGE_SEND,
                   Fault::Answer(Json::Object(
                       {{"ResCode", 0}, {"SendResCode", ChatSendMessageCBData::CHATTING_NOT_EXIST_PRIVATE_TARGET}})));
    m_Player.Type("ContentsInput", "Are you there?\n");
    EXPECT_EQ(AnswerDialog(), Printed(Message::ChattingPrivateErrorCommonMessage));
    EXPECT_TRUE(m_Player.Sees("AllBtn"));
    EXPECT_FALSE(m_Player.Sees("PrivateLabel"));
}

TEST_F(CommunityScreensTest, AVideosRewardIsOfferedClaimedOnceAndThenWaitedFor)
{
    InstallService<ScriptedAdverts>().rewards = {true};
    SignInAs("settled");
    m_Player.Until("RewardMark");
    Tap("ChattingPreviewUI/BGSprite");
    Tap("RecvBtn");
    Tap("AlertPopup/Btn00");
    Tap("WaitBtn");
    m_Player.Until("AlertPopup");
    EXPECT_THAT(AnswerDialog(), HasSubstr(":"));
    EXPECT_EQ(Server().Requests(HeaderIDs::AD_REWARD_RECEIVE).size(), 1);

    Skip(TimeSpan::FromHours(6));
    m_Player.Until("RecvBtn");
}

TEST_F(CommunityScreensTest, OnlyItsAuthorDeletesACommentAndARefusalIsNoSuccess)
{
    SignInAs("settled");
    int64_t others = 0;
    Server().WithLord([&](const Seat& seat) { others = seat.realm.Comments.begin()->first; });
    EXPECT_EQ(ASK(HeroCommentDelete(others, callBack)).As<HeroCommentDeleteCBData>()->DeleteResCode,
              HeroCommentDeleteCBData::DELETE_FAIL_INVALIDDATA);

    ASK(HeroComment(RECRUIT, "Short-lived", callBack));
    OpenBoard();
    Tap("[Short-lived]");
    Server().WithLord([](const Seat& seat) { seat.realm.Comments.erase(std::prev(seat.realm.Comments.end())); });
    Tap("HeroCommentPopup/Remove");
    AnswerDialog();
    EXPECT_EQ(AnswerDialog(), Printed(Message::InvalidInputMessage));
    m_Player.UntilGone("[Short-lived]");
}

TEST_F(CommunityScreensTest, AReviewOpensAndARankingsKindChangesInSilence)
{
    SignInAs("settled");
    ASK(HeroComment(RECRUIT, "Bold", callBack));
    OpenBoard();
    const int before = Played("EFM_ButtonNormal");
    Tap("[Bold]");
    m_Player.Until("HeroCommentPopup/Write");
    Open<RankingListPopup>();
    m_Player.Until("MyInfo");
    Tap("Kind1/Idle");
    m_Player.Until("GuildSearch");
    EXPECT_EQ(Played("EFM_ButtonNormal"), before);
}

TEST_F(CommunityScreensTest, TheRankingsShowAPlayersFlagBeforeTheFirstWordInTheChat)
{
    App().Device().country = "KR";
    SignInAs("veteran");
    Open<RankingListPopup>();
    m_Player.Until("UserRankingItemUI0/OwnMark");
    EXPECT_EQ(m_Player.Find("UserRankingItemUI0/CountryIcon")->Get<Sprite>()->SpriteName(), "KR");
}

TEST_F(CommunityScreensTest, ALordWithoutAPlaceAsksForNoPage)
{
    SignInAs("settled");
    Open<RankingListPopup>();
    m_Player.Until("MyInfo");
    const auto mine = User().GetUserRankingDataList(GLEnum::RankingType::User, GLEnum::RankingDataType::Mine);
    Edit(mine->front())->m_RankingID = 0;
    Tap("MyInfo");
    WaitAnswered(1);
    EXPECT_EQ(Server().Requests(HeaderIDs::USER_RANKING_LIST).size(), 1);
}
} // namespace
