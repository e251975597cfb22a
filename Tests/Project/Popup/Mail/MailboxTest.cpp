#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Mail.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Network/Http/Protocol/Mail.h"
#include "Project/Popup/Lands/FamilyPopup/FamilyPopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Trade/DiplomacyPopup/DiplomacyPopup.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
using namespace GLEnum;
using LocalServer::Mail;
using LocalServer::Seat;

class MailboxTest : public SignedInTest
{
protected:
    MailboxTest()
    {
        SignInAs("settled");
        Server().WithLord([](const Seat& seat) { seat.realm.Mailboxes.erase(seat.lord.ID); });
    }

    int64_t Deliver(const std::string& title, Mail mail = {})
    {
        mail.Title = {0, title};
        if (mail.Body.empty())
            mail.Body = {{0, "Text"}};
        int64_t id = 0;
        Server().WithLord([&](const Seat& seat) { id = SendMail(seat, seat.lord.ID, mail).ID; });
        return id;
    }

    // Returns the ID of the lord who asks.
    int64_t ReceiveFamilyRequest(const char* lordName)
    {
        int64_t lordID = 0;
        Server().WithLord(
            [&](const Seat& seat)
            {
                LocalServer::Lord& other = *LordNamed(seat, lordName);
                lordID = other.ID;
                LocalServer::Rules::Play(AtHome(seat, other), int(HeaderIDs::FAMILY_REQUEST),
                                         Json::Object({{"NickName", seat.lord.Name}}));
            });
        return lordID;
    }

    void OpenFamilyRequest(const std::string& lordName)
    {
        MessageListPopup::ShowInbox();
        Tap("[Notable]");
        Tap("[A Crew request from " + lordName + "]/BGSprite");
        m_Player.Until("MessageDetailPopup/Accept");
    }

    bool IsFamilyMarkedAsNew()
    {
        Open<DiplomacyPopup>();
        m_Player.Until("DiplomacyPopup/TabButtons/Btn02");
        const bool isMarked = m_Player.Sees("DiplomacyPopup/TabButtons/Btn02/NewMark");
        Tap("DiplomacyPopup/CloseBtn");
        m_Player.UntilGone("DiplomacyPopup");
        return isMarked;
    }

    void OpenMail(const std::string& title)
    {
        MessageListPopup::ShowInbox();
        Tap("[" + title + "]/BGSprite");
        m_Player.Until("MessageDetailPopup/Keep");
    }
};

TEST_F(MailboxTest, APageTurnsOnlyWhenItArrivesAndAnEmptiedOneIsLeft)
{
    for (int number = 13; number > 0; --number)
        Deliver("Mail " + std::to_string(number));
    MessageListPopup::ShowInbox();
    m_Player.Expect("InfoLabel", "1-12 of 13");
    Server().Spoil(HeaderIDs::MESSAGE_LIST, Fault::Drop());
    Tap("Pager/Next");
    AnswerDialog();
    EXPECT_EQ(m_Player.Read("PageLabel"), "1 / 2");

    // Mail 13 is on the second page, Mail 12 on the first. The buttons `Prev` and `Next` lead from one to the other.
    Tap("Pager/Next");
    Tap("[Mail 13]/BGSprite");
    Tap("MessageDetailPopup/Prev");
    m_Player.Expect("SubjectLabel", "Mail 12");
    Tap("MessageDetailPopup/Next");
    m_Player.Expect("SubjectLabel", "Mail 13");
    Tap("MessageDetailPopup/Delete");
    m_Player.Expect("InfoLabel", "1-12 of 12");
}

TEST_F(MailboxTest, WhoReadsOnAndBackMeetsEachMailOnceThoughOthersComeMeanwhile)
{
    constexpr int FIRST = 101, LAST = 130;
    for (int number = LAST; number >= FIRST; --number)
        Deliver("Mail " + std::to_string(number));
    OpenMail("Mail 101");
    const auto read = [&](const char* button, int number)
    {
        if (number % 2 == 0)
            Deliver("News");
        Tap(button);
        m_Player.Expect("SubjectLabel", "Mail " + std::to_string(number));
        m_Player.Expect("MessageDetailPopup/ContentsLabel", "Text");
        WaitAnswered(0.5f);
        EXPECT_FALSE(m_Player.Sees("AlertPopup")) << number;
    };
    for (int number = FIRST + 1; number <= LAST; ++number)
        read("MessageDetailPopup/Next", number);
    for (int number = LAST - 1; number >= FIRST; --number)
        read("MessageDetailPopup/Prev", number);
}

TEST_F(MailboxTest, TheMailButtonLearnsOfEachHourlyReportAlsoWhenItsReplyIsLost)
{
    // Without heroes on patrol, the reports have no gifts.
    Server().WithLord(
        [](const Seat& seat)
        {
            for (auto& [id, hero] : seat.holding.Heroes)
                hero.Post.Kind = LocalServer::PostKind::Building;
        });
    for (const char* reports : {"1", "2"})
    {
        Skip(TimeSpan::FromHours(1));
        m_Player.Expect("Btn01_Mail/CountBadge", reports);
        Server().Spoil(HeaderIDs::TERRITORY_REPORT, Fault::Drop());
    }
}

TEST_F(MailboxTest, AMailNoLongerCountsOnceItsGiftIsTakenOrItsQuestionIsAnsweredElsewhere)
{
    ReceiveFamilyRequest("Murong Ba");
    const int64_t whoAsks = ReceiveFamilyRequest("Luo Fu");
    for (const char* title : {"Rich", "Forgotten"})
        Deliver(title, {.Gifts = {{QuestRewardType::Diamond, 30}}});
    Deliver("Twin", {.Gifts = {{QuestRewardType::TakeHeroCard, 1, 203}}});
    MessageListPopup::ShowInbox();
    Tap("[Notable]");
    m_Player.Until("[Luo Fu]");
    Tap("[Champions]");
    Tap("[Rich]/Gift");
    m_Player.Expect("Btn01_Mail/CountBadge", "4");
    Tap("[Twin]/Gift");
    Tap("AlertPopup/Btn00");
    m_Player.Expect("Btn01_Mail/CountBadge", "3");
    ASK(FamilyRefuse(whoAsks, callBack));
    m_Player.Expect("Btn01_Mail/CountBadge", "2");
    // The server takes this request as a yes to the other lord's.
    ASK(FamilyRequest("Murong Ba", callBack));
    m_Player.Expect("Btn01_Mail/CountBadge", "1");
}

TEST_F(MailboxTest, TheCrewIsMarkedAsNewUntilEachRequestIsAnsweredByLetter)
{
    const auto accept = [this](const std::string& lordName)
    {
        OpenFamilyRequest(lordName);
        Tap("MessageDetailPopup/Accept");
        Tap("AlertPopup/Btn00");
        m_Player.UntilGone("MessageDetailPopup/Accept");
    };
    for (const char* lordName : {"Murong Ba", "Luo Fu"})
    {
        ReceiveFamilyRequest(lordName);
        Skip(TimeSpan::FromMinutes(1));
    }
    ASK(TerritoryInfo(callBack));
    ReceiveFamilyRequest("Dugu Xin");
    EXPECT_TRUE(IsFamilyMarkedAsNew());
    accept("Dugu Xin");
    EXPECT_TRUE(IsFamilyMarkedAsNew()) << "two lords are waiting";
    accept("Luo Fu");
    ASK(TerritoryInfo(callBack));
    EXPECT_TRUE(IsFamilyMarkedAsNew()) << "one lord is waiting";
    accept("Murong Ba");
    EXPECT_FALSE(IsFamilyMarkedAsNew());
}

TEST_F(MailboxTest, ACrewRequestThatWasTakenBackIsNoLongerMarkedAsNewOnceHisLetterSaysSo)
{
    ReceiveFamilyRequest("Wen Pin");
    ASK(TerritoryInfo(callBack));
    OpenFamilyRequest("Wen Pin");
    Server().WithLord(
        [](const Seat& seat)
        {
            LocalServer::Rules::Play(AtHome(seat, *LordNamed(seat, "Wen Pin")), int(HeaderIDs::FAMILY_REQUEST_CANCEL),
                                     Json::Object({{"RUserID", seat.lord.ID}}));
        });
    Tap("MessageDetailPopup/Accept");
    AnswerDialog();
    EXPECT_EQ(AnswerDialog(), Printed(Message::NoInfoFamilyMessage));
    m_Player.UntilGone("MessageDetailPopup/Accept");
    EXPECT_FALSE(IsFamilyMarkedAsNew());
}

TEST_F(MailboxTest, ACrewRequestThatHeHasSeenInTheListIsNotMarkedAsNewLater)
{
    ReceiveFamilyRequest("Luo Fu");
    Open<FamilyPopup>([](FamilyPopup& family) { family.SetActiveTab(int(FamilyType::FamilyRegister)); });
    m_Player.Until("[Luo Fu]/ApproveBtn");
    PopupMgr().CloseAllPopup();
    ASK(TerritoryInfo(callBack));
    EXPECT_FALSE(IsFamilyMarkedAsNew());
}

TEST_F(MailboxTest, ALetterToALeagueHasNobodyToAnswer)
{
    int64_t league = 0;
    Server().WithLord(
        [&](const Seat& seat)
        {
            LocalServer::Guild& guild = seat.realm.Guilds.begin()->second;
            JoinGuild(seat, guild, seat.lord.ID);
            league = guild.ID;
        });
    const auto send = [this](const char* title)
    {
        m_Player.Until("Title/Field");
        m_Player.Type("Title/Field", title);
        m_Player.Type("Contents/Field", "Come all.");
        Tap("Send");
        Settle();
        Tap("MessageListPopup/CloseBtn");
        m_Player.UntilGone("MessageListPopup");
    };
    MessageListPopup::WriteToGuild(league, "Ours");
    send("Feast");
    MessageListPopup::ShowInbox();
    Tap("[Feast]/BGSprite");
    m_Player.Until("MessageDetailPopup/Keep");
    EXPECT_FALSE(m_Player.Sees("Reply"));
    m_Player.Back();
    m_Player.UntilGone("MessageDetailPopup");
    EXPECT_FALSE(m_Player.Sees("Replay"));
    Tap("MessageListPopup/CloseBtn");
    m_Player.UntilGone("MessageListPopup");

    MessageListPopup::WriteTo("Lady Mei");
    send("Tea");
    MessageListPopup::ShowInbox();
    Tap("[Tea]/Replay");
    m_Player.Expect("Receiver/Field", "Lady Mei");
}

TEST_F(MailboxTest, ALateCountMarksNoMailThatWasReadMeanwhile)
{
    // A mail with a gift still counts as unread after the mailbox has listed it.
    for (const char* title : {"Rich", "Twin"})
        Deliver(title, {.Gifts = {{QuestRewardType::Diamond, 30}}});
    ASK(MessageCount(callBack));
    for (const auto& [title, left] : {std::pair("Rich", 1), std::pair("Twin", 0)})
    {
        Server().ForgetRequests();
        Server().Spoil(HeaderIDs::MESSAGE_COUNT, Fault::Trickle(2));
        UserInfoData::UpdateMessageCount();
        ASSERT_TRUE(Arrived(HeaderIDs::MESSAGE_COUNT));
        OpenMail(title);
        Server().Release();
        WaitAnswered(1);
        EXPECT_EQ(User().GetMessageCount(MessageState::New) + User().GetMessageCount(MessageState::Listed), left);
    }
}

TEST_F(MailboxTest, MailsOfTheNextPageTakeThePlaceOfThoseDeletedAndTicksStay)
{
    for (int number = 14; number > 0; --number)
        Deliver("Mail " + std::to_string(number));
    MessageListPopup::ShowInbox();
    Tap("[Mail 2]/CheckBox");
    Tap("[Mail 1]/BGSprite");
    Tap("MessageDetailPopup/Delete");
    m_Player.Expect("InfoLabel", "1-12 of 13");
    WaitAnswered(0.5f);
    Tap("DeleteSelected");
    m_Player.Expect("InfoLabel", "1-12 of 12");
    WaitAnswered(0.5f);
    m_Player.ScrollTo("MessageListPopup/ListUI", "[Mail 14]");
}

TEST_F(MailboxTest, AGiftIsNeverDeletedAndIsGivenOnce)
{
    Deliver("Plain");
    const int64_t id = Deliver(
        "Rich", {.Gifts = {{QuestRewardType::Diamond, 30}}, .Request = MessageReqType::ReqFamily, .RequestID = 5});
    const int64_t before = User().m_DiamondCount;
    MessageListPopup::ShowInbox();
    Tap("SelectAll");
    Tap("DeleteSelected");
    m_Player.Expect("InfoLabel", "1-1 of 1");
    EXPECT_EQ(ASK(MessageDelete({id}, 0, callBack)).As<MessageDeleteCBData>()->DeleteResCode,
              MessageDeleteCBData::DELETE_FAIL_INVALID);

    Tap("[Rich]/BGSprite");
    Tap("MessageDetailPopup/Gift");
    m_Player.Until("MessageDetailPopup/Delete");
    EXPECT_TRUE(m_Player.Sees("Accept"));
    EXPECT_EQ(ASK(MessageGift(id, 0, callBack)).As<MessageGiftCBData>()->GiftResCode,
              MessageGiftCBData::GIFT_FAIL_ALREADY);
    EXPECT_EQ(DM::Inst().UserInfoData()->m_DiamondCount, before + 30);
    Server().WithLord([&](const Seat& seat) { EXPECT_EQ(AmountOf(seat, QuestRewardType::Diamond), before + 30); });
}

TEST_F(MailboxTest, WhatWasDoneWithoutAReplyShowsAtOnce)
{
    const auto loseReplyTo = [this](int request, std::string_view button)
    {
        Server().Spoil(request, Fault::Drop());
        Tap(button);
        AnswerDialog();
    };
    Deliver("Rich", {.Gifts = {{QuestRewardType::Diamond, 30}}});
    Deliver("Poor");
    Deliver("Twin", {.Gifts = {{QuestRewardType::TakeHeroCard, 1, 203}}});
    OpenMail("Twin");
    Tap("MessageDetailPopup/HeroSell");
    loseReplyTo(HeaderIDs::MESSAGE_GIFT_RESELL, "AlertPopup/Btn00");
    Tap("MessageDetailPopup/Delete");
    Tap("[Rich]/BGSprite");
    loseReplyTo(HeaderIDs::MESSAGE_GIFT, "MessageDetailPopup/Gift");
    m_Player.Until("MessageDetailPopup/Delete");
    loseReplyTo(HeaderIDs::MESSAGE_KEEP, "MessageDetailPopup/Keep");
    m_Player.Expect("InfoLabel", "1-1 of 1");
    Tap("[Poor]/BGSprite");
    loseReplyTo(HeaderIDs::MESSAGE_DELETE, "MessageDetailPopup/Delete");
    m_Player.Expect("InfoLabel", "0-0 of 0");

    Tap("[Archive]");
    Tap("[Rich]/BGSprite");
    loseReplyTo(HeaderIDs::MESSAGE_DELETE, "MessageDetailPopup/Delete");
    m_Player.Expect("InfoLabel", "0-0 of 0");
}

TEST_F(MailboxTest, AMailIsReadInTheArchiveAlsoWhileTheInboxStillListsIt)
{
    Deliver("Kept");
    OpenMail("Kept");
    Server().Spoil(HeaderIDs::MESSAGE_KEEP, Fault::Drop());
    Server().Spoil(HeaderIDs::MESSAGE_LIST, Fault::Drop());
    Tap("MessageDetailPopup/Keep");
    AnswerDialog();
    AnswerDialog();
    m_Player.Until("[Kept]");
    Tap("[Archive]");
    Tap("[Kept]/BGSprite");
    m_Player.Expect("MessageDetailPopup/ContentsLabel", "Text");
}

TEST_F(MailboxTest, AMailWhoseTextNeverComesIsClosed)
{
    const int64_t id = Deliver("Twice");
    Json row;
    Server().WithLord(
        [&](const Seat& seat)
        {
            Mail& mail = seat.realm.Mailboxes.at(seat.lord.ID).Mails.at(id);
            mail.IsKept = true;
            row = MailRow(mail);
        });
    MessageListPopup::ShowInbox();
    Tap("[Archive]");
    m_Player.Until("[Twice]");
    // The server now lists the archived mail in the inbox as well.
    Server().Spoil(HeaderIDs::MESSAGE_LIST,
                   Fault::Answer(Json::Object({{"MessageList", Json::List({row})}, {"MessageCount", 1}})));
    Tap("[Champions]");
    m_Player.Until("[Twice]");
    Tap("[Archive]");
    Tap("[Twice]/BGSprite");
    EXPECT_EQ(AnswerDialog(), Printed(Message::InvalidTargetMessage));
    m_Player.UntilGone("MessageDetailPopup");
}

// The player may have taken a gift on another device, or somebody may have withdrawn a request.
TEST_F(MailboxTest, WhatIsGoneIsNoLongerOfferedOnceItIsRefused)
{
    constexpr int64_t ABOUT = 5;
    const std::vector<std::pair<MessageReqType, int>> requests = {
        {MessageReqType::ReqFamily, 2},
        {MessageReqType::ShrineExplore, 2},
        {MessageReqType::DiplomacyGuild, 1},
        {MessageReqType::InviteGuild, 2}};
    for (const auto& [request, dialogs] : requests)
        Deliver(std::string(NameOf(request)), {.Request = request, .RequestID = ABOUT});
    const int64_t id = Deliver("Rich", {.Gifts = {{QuestRewardType::Diamond, 30}}});
    const auto change = [&](const std::function<void(Mail&)>& how)
    { Server().WithLord([&](const Seat& seat) { how(seat.realm.Mailboxes.at(seat.lord.ID).Mails.at(id)); }); };

    OpenMail("Rich");
    change([](Mail& mail) { mail.IsGiftTaken = true; });
    Tap("MessageDetailPopup/Gift");
    AnswerDialog();
    m_Player.Until("MessageDetailPopup/Delete");
    change([](Mail& mail) { mail.IsKept = true; });
    Tap("MessageDetailPopup/Keep");
    AnswerDialog();
    m_Player.UntilGone("[Rich]");

    for (const auto& [request, dialogs] : requests)
    {
        Tap("[" + std::string(NameOf(request)) + "]/BGSprite");
        m_Player.Until("MessageDetailPopup/Accept");
        Server().WithLord([&](const Seat& seat) { CloseRequest(seat, seat.lord.ID, request, ABOUT); });
        Tap("MessageDetailPopup/Refuse");
        for (int dialog = 0; dialog < dialogs; ++dialog)
            AnswerDialog();
        m_Player.UntilGone("MessageDetailPopup/Refuse");
        Tap("MessageDetailPopup/CloseBtn");
        m_Player.UntilGone("MessageDetailPopup");
    }
}

TEST_F(MailboxTest, AMailboxUnderAnotherGoesOnWithItsOwnMails)
{
    Deliver("Older");
    MessageListPopup::ShowInbox();
    m_Player.Until("[Older]/BGSprite");
    Deliver("Plain", {.Gifts = {{QuestRewardType::Diamond, 30}}});
    Deliver("Asked", {.Type = MessageType::RequestSubmit});
    MessageListPopup::ShowInbox();
    m_Player.Until("[Plain]/BGSprite");
    m_Player.Back();
    Settle();
    m_Player.Until("[Plain]/BGSprite");
    MessageListPopup::WriteToFamily();
    Tap("[Notable]");
    m_Player.Until("[Asked]/BGSprite");
    m_Player.Back();
    Tap("[Plain]/BGSprite");
    m_Player.Expect("MessageDetailPopup/ContentsLabel", "Text");
    // Opens a second mailbox on top of the open mail.
    MessageListPopup::WriteToFamily();
    Tap("[Notable]");
    m_Player.Until("[Asked]/BGSprite");
    m_Player.Back();
    Tap("MessageDetailPopup/Gift");
    m_Player.Until("MessageDetailPopup/Delete");
    Tap("MessageDetailPopup/Next");
    m_Player.Expect("SubjectLabel", "Older");
    Tap("MessageDetailPopup/CloseBtn");
    m_Player.UntilGone("MessageDetailPopup");
    Tap("SelectAll");
    Tap("DeleteSelected");
    m_Player.Until("MessageListPopup/EmptyMessageUI");
    Server().WithLord(
        [](const Seat& seat)
        {
            const auto& mails = seat.realm.Mailboxes.at(seat.lord.ID).Mails;
            ASSERT_EQ(mails.size(), 1u);
            EXPECT_EQ(mails.begin()->second.Type, MessageType::RequestSubmit);
        });
}

TEST_F(MailboxTest, AMailboxThatIsOpenedAgainHasNoTicksAndKnowsWhatIsStillAsked)
{
    constexpr int64_t GUILD = 5;
    Deliver("Join us", {.Request = MessageReqType::InviteGuild, .RequestID = GUILD});
    OpenMail("Join us");
    m_Player.Until("Accept");
    m_Player.Back();
    Tap("[Join us]/CheckBox");
    m_Player.Until("MessageListPopup/Tick");
    m_Player.Back();
    m_Player.UntilGone("MessageListPopup");
    Server().WithLord([](const Seat& seat) { CloseRequest(seat, seat.lord.ID, MessageReqType::InviteGuild, GUILD); });

    OpenMail("Join us");
    m_Player.Expect("MessageDetailPopup/ContentsLabel", "Text");
    EXPECT_FALSE(m_Player.Sees("Accept"));
    m_Player.Back();
    m_Player.UntilGone("MessageDetailPopup");
    EXPECT_FALSE(m_Player.Sees("MessageListPopup/Tick"));
}

TEST_F(MailboxTest, AnAnswerGoesToItsOneReceiverAndTypedMarksStayText)
{
    Deliver("Asked", {.Type = MessageType::RequestSubmit});
    Deliver("[b]Hi", {.Type = MessageType::User, .Sender = "\"Lady Mei\"", .Body = {{0, "[FF0000]red"}}});
    MessageListPopup::WriteToFamily();
    Tap("[Notable]");
    Tap("[Asked]/BGSprite");
    m_Player.Until("MessageDetailPopup/Keep");
    EXPECT_FALSE(m_Player.Sees("Reply") || m_Player.Sees("Forward"));
    Tap("MessageDetailPopup/Prev");
    m_Player.Expect("MessageDetailPopup/ContentsLabel", "[FF0000]red");
    EXPECT_EQ(m_Player.Read("SubjectLabel"), "[b]Hi");
    EXPECT_TRUE(m_Player.Sees("Forward"));

    Tap("Reply");
    Settle();
    m_Player.Type("Title/Field", "Yes");
    m_Player.Type("Contents/Field", "Gladly");
    Tap("Send");
    ASSERT_TRUE(Arrived(HeaderIDs::MESSAGE_SEND));
}

TEST_F(MailboxTest, ALetterThatIsBegunStaysWithItsReceiverUntilItIsSent)
{
    using Letter = std::tuple<std::string, std::string, std::string>;
    Deliver("Asked", {.Type = MessageType::User, .Sender = "\"Lady Mei\""});
    const auto form = [&]
    {
        m_Player.Until("Title/Field");
        return Letter(m_Player.Read("Receiver/Field"), m_Player.Read("Title/Field"), m_Player.Read("Contents/Field"));
    };
    const auto write = [&](const char* title, const char* contents)
    {
        m_Player.Type("Title/Field", title);
        m_Player.Type("Contents/Field", contents);
    };
    const auto close = [&]
    {
        Tap("MessageListPopup/CloseBtn");
        m_Player.UntilGone("MessageListPopup");
    };
    const Letter news("Old Kuang", "News", "The river has risen.");
    MessageListPopup::WriteTo("Old Kuang");
    m_Player.Until("Title/Field");
    write("News", "The river has risen.");
    Tap("[Notable]");
    m_Player.Until("[Asked]/Replay");
    Tap("[Compose]");
    EXPECT_EQ(form(), news);

    // The letter to Old Kuang, the letter to the family and the reply to Lady Mei are three separate drafts.
    close();
    MessageListPopup::WriteToFamily();
    EXPECT_EQ(std::get<1>(form()), "");
    write("Feast", "Come all.");
    close();
    MessageListPopup::ShowInbox();
    Tap("[Compose]");
    EXPECT_EQ(form(), news);
    Tap("[Notable]");
    Tap("[Asked]/Replay");
    EXPECT_EQ(form(), Letter("Lady Mei", "", ""));
    write("Yes", "Gladly.");
    Tap("Send");
    ASSERT_TRUE(Arrived(HeaderIDs::MESSAGE_SEND));
    Settle();
    EXPECT_EQ(form(), Letter("", "", ""));
    Tap("[Notable]");
    Tap("[Compose]");
    EXPECT_EQ(form(), news);
    Tap("Send");
    Settle();
    EXPECT_EQ(form(), Letter("", "", ""));
    close();
    MessageListPopup::WriteToFamily();
    EXPECT_EQ(std::get<1>(form()), "Feast");

    // A letter that has only an address stays in the form until the mailbox is closed.
    close();
    MessageListPopup::WriteTo("Old");
    m_Player.Until("Title/Field");
    m_Player.Type("Receiver/Field", " Kuang");
    Tap("[Notable]");
    Tap("[Compose]");
    EXPECT_EQ(form(), Letter("Old Kuang", "", ""));
    close();
    MessageListPopup::ShowInbox();
    Tap("[Compose]");
    EXPECT_EQ(form(), Letter("", "", ""));
}

TEST_F(MailboxTest, ALongReportHasPagesAndItsBlocksOnce)
{
    std::string text;
    for (int line = 0; line <= 300; ++line)
        text += (line == 0 ? "Line " : "\nLine ") + std::to_string(line);
    Deliver("Long", {.Image = MessageImageType::BattleWin,
                     .Body = {{0, text}},
                     .Counts = {{MessageItemType::Gold, 500},
                                {MessageItemType::Food, 0},
                                {MessageItemType::Exp, 0},
                                {MessageItemType::Reputation, 0}},
                     .Battle = LocalServer::Sides{}});
    OpenMail("Long");
    const auto scrollToEnd = [&]
    { m_Player.Find("MessageDetailPopup/ContentsPanel")->Get<ScrollView>()->SetAmount(1); };
    scrollToEnd();
    Tap("Down");
    EXPECT_EQ(m_Player.Read("MessageDetailPopup/ContentsLabel"), "Line 300");
    Tap("Up");
    const std::vector<Ref<Label>> labels = m_Player.Find("ResultUI")->AllBelow<Label>();
    std::string words;
    for (const Ref<Label>& label : labels)
        words += label->Text() + " ";
    EXPECT_EQ(words, "Loot Loot +500 0 ");

    // The battle had no defenders, so there is no log.
    Tap("Log");
    m_Player.Expect("AlertPopup", "without any loss");
}

TEST_F(MailboxTest, ALongSubjectEndsBeforeTheReplyButton)
{
    Deliver("The road to the north gate is closed until the rains are over",
            {.Type = MessageType::User, .Sender = "\"Lady Mei\""});
    MessageListPopup::ShowInbox();
    Tap("[Notable]");
    Tap("MessageItemUI0/BGSprite");
    m_Player.Until("MessageDetailPopup/Reply");
    const auto rect = [&](const char* path) { return m_Player.Find(path)->Get<Widget>()->WorldRect(); };
    EXPECT_LT(rect("SubjectLabel").max.x, rect("MessageDetailPopup/Reply").min.x);
}

TEST_F(MailboxTest, ALogWithoutBlowsShowsItsBanner)
{
    Deliver("Rout", {.Image = MessageImageType::BattleLose,
                     .Battle = LocalServer::Sides{.Defender = {.Fighters = {{.UnitType = 101}}}}});
    OpenMail("Rout");
    Tap("Log");
    m_Player.Expect("AlertPopup", "nothing much to review");
}

TEST_F(MailboxTest, AHeroIsRevealedAndServes)
{
    Deliver("Wanderer", {.Gifts = {{QuestRewardType::TakeHeroCard, 1, 406}}});
    const Ptr<TerritoryData> town = CurrTerritory();
    ASSERT_FALSE(town->GetHeroDataByHeroID(406));
    MessageListPopup::ShowInbox();
    Tap("[Wanderer]/Gift");
    m_Player.Expect("TempleNewHeroPopup", DM::Inst().GetHeroUnitData(406)->Name());
    EXPECT_TRUE(town->GetHeroDataByHeroID(406));
}

TEST_F(MailboxTest, AForwardedMailGivesNothingAndNeedsAnotherLord)
{
    Deliver("Rich", {.Gifts = {{QuestRewardType::Diamond, 30}}});
    OpenMail("Rich");
    Tap("Forward");
    const auto forwardTo = [&](const std::string& name)
    {
        m_Player.Until("ForwardInputPopup/OK");
        m_Player.Erase("InputBGSprite");
        m_Player.Type("InputBGSprite", name);
        // "UserItem" is already selected. Tapping it again must not clear the typed name.
        Tap("UserItem");
        Tap("ForwardInputPopup/OK");
        return AnswerDialog();
    };
    EXPECT_EQ(forwardTo(User().m_NickName), Printed(Message::MessageForwardInvalidMyself));
    forwardTo("No body!");
    EXPECT_EQ(AnswerDialog(), Printed(Message::MessageForwardInvalidTarget));
    forwardTo(" One-Eyed Xu ");
    m_Player.UntilGone("ForwardInputPopup/OK");
    Server().WithLord(
        [](const Seat& seat)
        {
            const Mail& copy = seat.realm.Mailboxes.at(LordNamed(seat, "One-Eyed Xu")->ID).Mails.rbegin()->second;
            EXPECT_EQ(copy.Type, MessageType::Foward);
            EXPECT_TRUE(copy.Gifts.empty());
        });
}

TEST_F(MailboxTest, AnInvitationLeadsIntoTheGuild)
{
    Server().WithLord(
        [](const Seat& seat)
        {
            const LocalServer::Guild& guild = seat.realm.Guilds.begin()->second;
            LocalServer::Rules::Play(seat.At(seat.realm.Lords.at(guild.MasterID)), int(HeaderIDs::GUILD_INVITE_MEMBER),
                                     Json::Object({{"NickName", seat.lord.Name}}));
        });
    Open<MessageListPopup>([](MessageListPopup& popup) { popup.SetActiveTab(int(MessageListType::Important)); });
    Tap("ItemPanel/BGSprite");
    Tap("Accept");
    AnswerDialog();
    m_Player.UntilGone("Accept");
    EXPECT_FALSE(Covered());
    EXPECT_TRUE(DM::Inst().GuildData().HasJoinedGuild());
}
} // namespace
