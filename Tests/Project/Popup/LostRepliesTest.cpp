// Tests of requests that the server carries out although the reply is lost. The player is told that there is no
// connection.

#include "LocalServer/Turn.h"
#include "Programs/Support/Samples.h"
#include "Tests/Support/SignedInTest.h"

using namespace HeaderIDs;

namespace
{
// A hero whom the lord has hired, and one whom the lord hasn't.
constexpr int QIAN_SUAN = 402, OLD_GENG = 202;

class LostRepliesTest : public SignedInTest
{
protected:
    void SetUp() override { SignInAs("veteran"); }

    // The lord's diamonds, elements and points, the town's wounded units, and the town's items.
    auto Belongings()
    {
        std::tuple<std::map<LocalServer::Resource, int64_t>, LocalServer::Units, std::vector<LocalServer::Item>> all;
        Server().WithLord([&](const LocalServer::Seat& seat)
                          { all = std::tuple(seat.lord.Purse, seat.holding.Wounded, seat.holding.Items); });
        return all;
    }
};
} // namespace

TEST_F(LostRepliesTest, WhoTriesAgainPaysNothingTwice)
{
    InviteToTavern({QIAN_SUAN});
    struct Case
    {
        const char* sample;
        int request;
        std::vector<std::string> order;
        // What the player does before tapping the buttons in `order`. Each step is a button, or an "Input" in which a
        // count is typed.
        std::vector<std::string> way = {};
    };
    for (const Case& lost : std::initializer_list<Case>{
             {"Popup/ShopItemExtensionPopup", SHOPITEM_BUY, {"ShopItemExtensionPopup/OK", "Btn00"}},
             {"Popup/ShopItemListPopup.Event", SHOPITEM_PACKAGE, {"[A Good Harvest]/Buy", "Btn00"}},
             {"Popup/GuildDonatePopup", GUILD_RESOURCE_DONATION, {"DonateBtn", "Btn00"}, {"DonateItemUI2/Input"}},
             {"Popup/ArmUnitProfilePopup", DELETE_ARMUNIT, {"ContentsUI/OK", "Btn00"}, {"Dismiss", "Count/Input"}},
             {"Popup/HeroItemMovePopup", HERO_ITEM_DELETE, {"HeroItemMovePopup/OK", "Btn00"}},
             {"Popup/TempleInfoPopup", CHANGE_TEMPLE_HERO, {"[Qian Suan]/ChangeBtn", "Btn00"}}})
    {
        SCOPED_TRACE(lost.sample);
        const auto give = [&]
        {
            for (const std::string& button : lost.order)
                m_Player.Tap(button);
        };
        const auto before = Belongings();
        Server().Spoil(lost.request, Fault::Drop());
        Samples::Find(lost.sample)->open();
        for (const std::string& step : lost.way)
        {
            m_Player.Until(step);
            step.ends_with("Input") ? m_Player.Type(step, "5\n") : m_Player.Tap(step);
        }
        give();
        AnswerDialog();
        const auto after = Belongings();
        EXPECT_NE(after, before);

        EXPECT_THROW(give(), Player::Failure) << "the same order is still open";
        WaitAnswered(1);
        EXPECT_EQ(Belongings(), after);
        EXPECT_FALSE(Covered());
        PopupMgr().CloseAllPopup();
    }
}

TEST_F(LostRepliesTest, GuestsWhoMayBeCapturedAreNotShownAnyLonger)
{
    Server().Spoil(DISPATCHED_HERO_CAPTURE, Fault::Drop());
    Samples::Find("Popup/DispatchActionPopup")->open();
    Tap("[Capture]");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("DispatchActionPopup");
}

TEST_F(LostRepliesTest, WhatWasSaidInTheChatIsNotLeftToBeSaidAgain)
{
    Tap("ChattingPreviewUI/BGSprite");
    m_Player.Until("SendBtn");
    Server().Spoil(CHAT_MESSAGE_SEND, Fault::Drop());
    m_Player.Type("ContentsInput", "Who sells salt?\n");
    AnswerDialog();
    m_Player.Expect("ChattingPopup/ListUI", "Who sells salt?");
    EXPECT_TRUE(StepUntil([&] { return m_Player.Read("ContentsInput").empty(); }));
}

TEST_F(LostRepliesTest, ATextStaysInItsFieldUntilTheServerHasIt)
{
    struct Case
    {
        const char* sample;
        const char* edit;
        const char* popup;
        const char* field;
        int request;
        const char* shown;
    };
    for (const Case& text :
         std::initializer_list<Case>{{"Popup/GuildListPopup", "InfoUI/Edit", "InputContentsPopup", "Contents/BGSprite",
                                      GUILD_CHANGE_NOTICE, "InfoUI/TextLabel"},
                                     {"Popup/CastleInfoPopup.Lord", "LordRow/ChangeBtn", "InputWithTipPopup", "Input",
                                      CHANGE_LORD_HERO_GREETING, "LordRow/GreetingUI"}})
    {
        SCOPED_TRACE(text.popup);
        const std::string popup = text.popup + std::string("/");
        const auto write = [&](const std::string& words, const Fault& fault)
        {
            Tap(text.edit);
            m_Player.Until(popup + "OK");
            m_Player.Type(popup + text.field, words);
            Server().Spoil(text.request, fault);
            Tap(popup + "OK");
            AnswerDialog();
        };
        Samples::Find(text.sample)->open();
        write("We muster at dawn.", Fault::Status(500));
        WaitAnswered(1);
        m_Player.Expect(text.popup, "We muster at dawn.");
        // The server hasn't saved the text. So the popup must stay open, whatever the player types, even the old text.
        for (const std::string& words : {m_Player.Read(text.shown), std::string("We muster at dawn.")})
        {
            m_Player.Erase(popup + text.field);
            m_Player.Type(popup + text.field, words);
            WaitAnswered(1);
        }
        Tap(popup + "OK");
        m_Player.Expect(text.shown, "We muster at dawn.");
        m_Player.UntilGone(text.popup);
        m_Player.UntilGone("InstantMessageEffect");
        // This time the server saves the text, and only the reply is lost.
        write("We muster at dusk.", Fault::Drop());
        m_Player.UntilGone(text.popup);
        m_Player.Expect(text.shown, "We muster at dusk.");
        PopupMgr().CloseAllPopup();
    }
}

TEST_F(LostRepliesTest, AVisitorWhoHasBeenHiredLeavesTheTavern)
{
    InviteToTavern({OLD_GENG});
    Server().Spoil(HIRE_TEMPLE_HERO, Fault::Drop());
    Samples::Find("Popup/TempleInfoPopup")->open();
    Tap("[Old Geng]/HireBtn");
    AnswerDialog();
    m_Player.UntilGone("[Old Geng]");
}

TEST_F(LostRepliesTest, ATaxThatWasCollectedIsNotOfferedAgain)
{
    Samples::Find("Popup/TaxOfficeInfoPopup.Collection")->open();
    Server().Spoil(SHRINE_TAX_RECEIVE, Fault::Drop());
    Tap("[Gongsun Yi]/ReceiveBtn");
    AnswerDialog();
    m_Player.UntilGone("[Gongsun Yi]/ReceiveBtn");
}

TEST_F(LostRepliesTest, ATotalPatrolThatHasLeftIsNotSentAgain)
{
    Samples::Find("Popup/AllExplorePopup")->open();
    Server().Spoil(KINGDOM_ACTION_START, Fault::Drop());
    Tap("SelectUI/ExploreBtn");
    AnswerDialog();
    m_Player.UntilGone("AllExplorePopup");
}

TEST_F(LostRepliesTest, AnItemThatWasUsedIsNoLongerCounted)
{
    Samples::Find("Popup/ItemUseResultPopup")->open();
    m_Player.Expect("ItemUseResultPopup/UseBtn", "(4)");
    Server().Spoil(HERO_ITEM_CONSUME, Fault::Drop());
    Tap("ItemUseResultPopup/UseBtn");
    AnswerDialog();
    m_Player.Expect("ItemUseResultPopup/UseBtn", "(3)");
}

TEST_F(LostRepliesTest, ABoostThatWasBoughtIsCountedOnTheMainScreen)
{
    Samples::Find("Popup/ShopItemListPopup")->open();
    ASSERT_EQ(m_Player.Read("PeriodIcon/CountBadge"), "2");
    Server().Spoil(SHOPITEM_BUY, Fault::Drop());
    Tap("[Timely Rain]/Buy");
    AnswerDialog();
    AnswerDialog();
    m_Player.Expect("PeriodIcon/CountBadge", "3");
    EXPECT_TRUE(m_Player.Sees("[Timely Rain]/Extend"));
}

TEST_F(LostRepliesTest, ANewTaxRateIsShownAndCanNotBeChangedAtOnce)
{
    Samples::Find("Popup/TaxOfficeInfoPopup")->open();
    m_Player.Until("RateInput");
    m_Player.Type("RateInput", "9\n");
    Server().Spoil(SHRINE_TAXRATE, Fault::Drop());
    Tap("TaxRateUI/OKBtn");
    AnswerDialog();
    m_Player.Expect("TaxRateUI/CurrentLabel", "9%");
    EXPECT_TRUE(m_Player.Sees("TaxRateUI/WaitingBtn"));
}

TEST_F(LostRepliesTest, AVassalsTaxThatWasCollectedIsNotShownAsOwed)
{
    Samples::Find("Popup/GuildDiplomacyPopup.Vassals")->open();
    Server().Spoil(GUILD_RECEIVE_TRADETAX, Fault::Drop());
    Tap("Vassals/ActionBtn");
    AnswerDialog();
    EXPECT_TRUE(StepUntil([this] { return m_Player.Read("Vassals/Row0/TaxCount") == "0"; }));
}

TEST_F(LostRepliesTest, ASetWhoseRewardIsTakenGivesWayToTheNext)
{
    Server().Spoil(REWARD_HERO_GRADE_COLLECT, Fault::Drop());
    Samples::Find("Popup/CollectionPopup.Sets")->open();
    Tap("[Salt of the Earth I]/Reward");
    AnswerDialog();
    m_Player.Until("[Salt of the Earth II]");
}

TEST_F(LostRepliesTest, AScreenWhoseListDoesNotComeCloses)
{
    for (const auto& [sample, request] : std::initializer_list<std::pair<const char*, int>>{
             {"Popup/HeroActionPopup", TERRHERO_LIST_ALL},
             {"Popup/HeroActionPopup.Sent", TERRITORY_DISPATCH_LIST},
             {"Popup/MilitaryPopup.Corps", TERRHERO_LIST_ALL},
             {"Popup/TerritoryListPopup.Bases", ARMY_BASE_ADDR_INFO},
             {"Popup/GuildDiplomacyPopup.Relations", GUILD_DIPLOMACY_LIST},
             {"Popup/GuildDiplomacyPopup.Vassals", GUILD_TRADETAX_LIST},
             {"Popup/HeroCommentListPopup", HERO_COMMENT_LIST}})
    {
        Server().Spoil(request, Fault::Drop());
        Samples::Find(sample)->open();
        AnswerDialog();
        EXPECT_TRUE(StepUntil([] { return !PopupMgr().HasPopup(); })) << sample;
    }
}

TEST_F(LostRepliesTest, APatrolThatWasChangedIsNotShownAsItWas)
{
    Samples::Find("Popup/HeroPatrolPopup")->open();
    Server().Spoil(HERO_PATROL_DEPLOY, Fault::Drop());
    Tap("[Jiang Ping]/DeselectBtn");
    Tap("HeroPatrolPopup/OKBtn");
    AnswerDialog();
    m_Player.UntilGone("HeroPatrolPopup");
    WaitAnswered(1);
    Samples::Find("Popup/HeroPatrolPopup")->open();
    m_Player.Until("[Jiang Ping]/SelectBtn");
}

TEST_F(LostRepliesTest, AnItemThatWasUsedIsGoneFromTheOpenStorage)
{
    Samples::Find("Popup/WarehouseInfoPopup.Items")->open();
    m_Player.Expect("Slot11/ItemCountLabel", "12");
    Tap("Slot11");
    Server().Spoil(HERO_ITEM_CONSUME, Fault::Drop());
    Tap("HeroItemProfilePopup/UseBtn");
    AnswerDialog();
    m_Player.Expect("Slot11/ItemCountLabel", "11");
}

TEST_F(LostRepliesTest, WhatWasAnsweredIsNotAskedAnyLonger)
{
    struct Case
    {
        const char* sample;
        int request;
        std::vector<const char*> answer;
    };
    for (const Case& asked : std::initializer_list<Case>{
             {"Popup/GuildDiplomacyPopup.Embassy",
              GUILD_DIPLOMACY_APPROVE,
              {"Embassy/ApproveBtn", "GuildActionPopup/OK"}},
             {"Popup/MessageDetailPopup.Request", FAMILY_APPROVE, {"MessageDetailPopup/Accept", "AlertPopup/Btn00"}},
             {"Popup/MessageDetailPopup.Invitation",
              SHRINE_EXPINVITATION_APPROVE,
              {"MessageDetailPopup/Refuse", "AlertPopup/Btn00"}}})
    {
        Samples::Find(asked.sample)->open();
        Server().Spoil(asked.request, Fault::Drop());
        for (const char* button : asked.answer)
            Tap(button);
        AnswerDialog();
        m_Player.UntilGone(asked.answer.front());
        PopupMgr().CloseAllPopup();
    }
}
