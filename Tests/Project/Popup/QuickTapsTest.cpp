// Tests of quick taps. In some places, each tap must count. In others, a tap must be ignored if what is under the
// finger has just changed.

#include "Engine/Input/Input.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Camera.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/Army/ArmPresetData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomAddressData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Scene/CurrSceneType.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Army/ArmHealingPopup/ArmHealingPopup.h"
#include "Project/Popup/Equipment/HeroItemActionPopup/HeroItemActionPopup.h"
#include "Project/Popup/Growth/HeroAttrTransPopup/HeroAttrTransPopup.h"
#include "Project/Popup/Growth/HeroSkillTransPopup/HeroSkillTransActionPopup.h"
#include "Project/Popup/Guild/GuildBuildingMngPopup/GuildBuildingMngPopup.h"
#include "Project/Popup/Heroes/HeroHealingPopup/HeroHealingPopup.h"
#include "Project/Popup/Lands/QuickMovePopup/QuickMovePopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Marches/AllExplorePopup/AllExplorePopup.h"
#include "Project/Popup/Quests/QuestListPopup/QuestListPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/LordSelectPopup/LordSelectPopup.h"
#include "Project/Popup/Town/TempleInfoPopup/TempleInfoPopup.h"
#include "Project/Scenes/MapScene.h"
#include "Tests/Support/SignedInTest.h"

using namespace GLEnum;

namespace
{
constexpr float QUICK = 0.15f;
constexpr int MILITIA = 101, SHIELD_BEARER = 103, DRILL_FIELD = 13, LITTLE_DOU = 105, HE_QU = 702;

class QuickTapsTest : public SignedInTest
{
protected:
    void SetUp() override { SignInAs("veteran"); }

    // Otherwise its next mission, which has no reward yet, would stay at the top of the list of quests.
    void EndStory()
    {
        Server().WithLord(
            [](const LocalServer::Seat& seat)
            {
                constexpr int STORY = 1, LAST_MISSION = 25;
                LocalServer::QuestLog& log = seat.realm.QuestLogs[seat.lord.ID];
                LocalServer::Offer(seat, log, STORY, LAST_MISSION);
                for (auto& [id, mission] : log.Missions)
                    if (mission.QuestID == STORY)
                        mission.Progress = QuestProgressType::Finish;
            });
    }

    static TerritoryData& Town() { return *Edit(CurrTerritory()); }
    size_t Sent(int protocolID) { return Server().Requests(protocolID).size(); }

    // Taps at a fixed pace, whether or not the game has reacted.
    void TapInPassing(std::string_view path, int taps = 1)
    {
        const Vec2 place = Camera::ViewOf().WorldToScreen(m_Player.Find(path)->WorldPosition());
        for (int tap = 0; tap < taps; ++tap)
        {
            App().Single<Input>().FingerDown(place), WaitAnswered(0.06f);
            App().Single<Input>().FingerUp(), WaitAnswered(0.19f);
        }
    }
    void TapTwice(std::string_view path)
    {
        m_Player.Until(path);
        TapInPassing(path, 2);
    }

    // `button` has just changed, and now starts a new task. It must ignore taps for a moment, since they may be meant
    // for the old button.
    void ExpectBegunOnlyOnceSeen(std::string_view button, int request)
    {
        const size_t before = Sent(request);
        ASSERT_TRUE(StepUntil([&] { return m_Player.Sees(button); }, 60));
        WaitAnswered(0.33f);
        TapInPassing(button);
        EXPECT_EQ(Sent(request), before);
        m_Player.Tap(button);
        WaitAnswered(QUICK);
        EXPECT_EQ(Sent(request), before + 1);
    }
    static void SkipToTheEndOf(const auto& work) { Skip(TimeSpan::FromSeconds(double(work.RemainingSeconds()))); }

    void Deliver(const std::string& title, const std::vector<LocalServer::Reward>& gifts = {})
    {
        Server().WithLord(
            [&](const LocalServer::Seat& seat)
            { SendMail(seat, seat.lord.ID, {.Title = {0, title}, .Body = {{0, "Text"}}, .Gifts = gifts}); });
    }
};

// ---- Taps ignored after another tap, or after the screen has changed

TEST_F(QuickTapsTest, AsAStudyEndsNoTapBeginsTheOneThatMovesThere)
{
    Tap("Land05");
    Tap("MenuItem03");
    const auto third = [this] { return m_Player.Read("TechItemUI2/NameLabel"); };
    m_Player.Until("[Stirrups]/Research");
    const std::string before = third();
    for (const Ptr<TechResearchData>& research : Town().m_ResearchDataDict.Values())
        if (research->IsRunning())
            SkipToTheEndOf(*research);
    ASSERT_TRUE(App().StepUntil([&] { return third() != before; }, 60));
    ExpectBegunOnlyOnceSeen("TechItemUI2/Research", HeaderIDs::START_RESEARCH);
}

TEST_F(QuickTapsTest, AsABuildingIsFinishedNoTapBeginsItsNextLevel)
{
    Tap("Land01");
    Tap("MenuItem00");
    m_Player.Until("BuildingInfoPopup/Immediate");
    SkipToTheEndOf(*Town().GetLandData(BuildingType::Mine));
    ExpectBegunOnlyOnceSeen("BuildingInfoPopup/NextUI/Building", HeaderIDs::START_CONST);
}

TEST_F(QuickTapsTest, AsABuildingIsFinishedNoTapInItsMenuBeginsItsNextLevel)
{
    Tap("Land01");
    m_Player.Expect("BuildItem", "Finish");
    SkipToTheEndOf(*Town().GetLandData(BuildingType::Mine));
    m_Player.Expect("BuildItem", "Build");
    ExpectBegunOnlyOnceSeen("BuildItem", HeaderIDs::START_CONST);
}

TEST_F(QuickTapsTest, QuickTapsOnABuildingOpenItsMenuAndNoMore)
{
    // Each land is tapped three times, and the first tap opens its menu. On Land11, the other taps fall on the menu's
    // build button, which must ignore them. On Land04, they fall beside the menu, which must stay open.
    Edit(Town().GetLandData(BuildingType::Warehouse))->m_BuildingLevel = 10;
    for (const char* land : {"Land11", "Land04"})
    {
        m_Player.Until(land);
        TapInPassing(land, 3);
        WaitAnswered(0.5f);
        EXPECT_EQ(Sent(HeaderIDs::START_CONST), 0u) << land;
        EXPECT_TRUE(m_Player.Sees("BuildItem")) << land;
        m_Player.Back();
        m_Player.UntilGone("BuildingPanel");
    }
}

TEST_F(QuickTapsTest, TwoTapsOnTheWorksLeaveTheirListOpen)
{
    TapTwice("Btn01_Building");
    EXPECT_TRUE(m_Player.Sees("QuickButtonTaskUI/TaskItemUI0"));
    Tap("Btn01_Building");
    m_Player.UntilGone("QuickButtonTaskUI/TaskItemUI0");
}

TEST_F(QuickTapsTest, WhoConfirmsTwiceThatALegacyStayedPaysForNoOtherTry)
{
    Server().Change([](LocalServer::Conditions& conditions) { conditions.luck = 0.999; });
    HeroSkillTransActionPopup& popup = *PopupMgr().ShowPopup<HeroSkillTransActionPopup>();
    static_cast<HeroTransmission&>(popup) = {Town().GetHeroDataByHeroID(HE_QU), Town().GetHeroDataByHeroID(LITTLE_DOU), 0,
                                             0};
    popup.m_SelectedPaymentType = SkillTransPayType::Gold;
    m_Player.Tap("OKBtn");
    TapTwice("ResetBtn");
    WaitAnswered(0.5f);
    EXPECT_EQ(Sent(HeaderIDs::TRANS_HERO_SKILL), 1u);
    m_Player.Tap("OKBtn");
    m_Player.Until("ResetBtn");
    EXPECT_EQ(Sent(HeaderIDs::TRANS_HERO_SKILL), 2u);
}

TEST_F(QuickTapsTest, AsATextHasArrivedNoTapOnItsOKMeetsWhatLayBelow)
{
    Samples::Find("Popup/GuildManagerPopup.Manager")->open();
    Tap("[Rename]");
    m_Player.Until("InputPopup/OK");
    m_Player.Type("InputPopup/Input", "Jadeites");
    const Vec2 place = Camera::ViewOf().WorldToScreen(m_Player.Find("InputPopup/OK")->WorldPosition());
    Tap("InputPopup/OK");
    m_Player.UntilGone("InputPopup");
    WaitAnswered(0.33f);
    App().Single<Input>().FingerDown(place), WaitAnswered(0.06f);
    App().Single<Input>().FingerUp(), WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("InputPopup"));
}

TEST_F(QuickTapsTest, AsACompanionIsAnnouncedNoTapOnTheStoryBelowClosesThePage)
{
    Samples::Find("Popup/FacebookSharePopup.Heroine")->open();
    WaitAnswered(0.5f);
    TapInPassing("FacebookSharePopup/OKBtn");
    WaitAnswered(0.5f);
    ASSERT_TRUE(m_Player.Sees("FacebookSharePopup"));
    Tap("FacebookSharePopup/OKBtn");
    m_Player.UntilGone("FacebookSharePopup");
}

TEST_F(QuickTapsTest, AsALeaguesBuildingIsFinishedNoTapBeginsItsNextLevel)
{
    Open<GuildBuildingMngPopup>();
    Tap("[Library]/Immediate");
    AnswerDialog();
    Tap("[Grace]");
    Tap("[Drill Field]/Build");
    m_Player.Until("BuildingItemUI0/Immediate");
    SkipToTheEndOf(*Guilds().MyGuild()->GetBuildingConstructData(DRILL_FIELD));
    ExpectBegunOnlyOnceSeen("BuildingItemUI0/Build", HeaderIDs::GUILD_START_CONSTRUCTION);
}

TEST_F(QuickTapsTest, GetTappedTwiceDeletesNoLetter)
{
    Deliver("Gift", {{QuestRewardType::Diamond, 30}});
    MessageListPopup::ShowInbox();
    Tap("[Gift]/BGSprite");
    TapTwice("MessageDetailPopup/Gift");
    Settle();
    EXPECT_TRUE(m_Player.Sees("MessageDetailPopup/Delete"));
}

TEST_F(QuickTapsTest, AcceptTappedTwiceGivesNoGoodsAway)
{
    Open<QuestListPopup>();
    WaitAnswered(1);
    m_Player.ScrollTo("QuestListPopup/ListUI", "[The Box]/Accept");
    WaitAnswered(1);
    TapTwice("[Westward]/Accept");
    EXPECT_EQ(Sent(HeaderIDs::QUEST_PROG_ORDER), 1u);
    EXPECT_EQ(Sent(HeaderIDs::QUEST_PROG_END), 0u);
}

TEST_F(QuickTapsTest, OKTappedTwiceSendsNobodyOut)
{
    Open<AllExplorePopup>();
    Tap("ChangeBtn");
    TapTwice("CommanderUI/OkBtn");
    EXPECT_EQ(Sent(HeaderIDs::KINGDOM_ACTION_START), 0u);
    Tap("SelectUI/ExploreBtn");
    WaitAnswered(QUICK);
    EXPECT_EQ(Sent(HeaderIDs::KINGDOM_ACTION_START), 1u);
}

TEST_F(QuickTapsTest, HealTappedTwiceHealsNobodyElse)
{
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            for (auto& [id, hero] : seat.holding.Heroes)
                hero.HitPoints = 0;
        });
    HttpNetMgr().TerritoryHeroList({});
    WaitAnswered(QUICK);
    Open<HeroHealingPopup>();
    ASSERT_TRUE(m_Player.Sees("HealingItemUI2/HealingBtn"));
    TapTwice("HealingItemUI0/HealingBtn");
    EXPECT_EQ(Sent(HeaderIDs::START_HERO_HEALING), 1u);
}

TEST_F(QuickTapsTest, HealTappedTwiceHealsAsManySoldiersAsChosen)
{
    Open<ArmHealingPopup>();
    m_Player.Type("ArmHealingItemUI0/Input", "5");
    TapTwice("ArmHealingItemUI0/Heal");
    EXPECT_EQ(Sent(HeaderIDs::START_ARMUNIT_HEALING), 1u);
}

TEST_F(QuickTapsTest, OfTwoTapsOnOnePlaceOnlyTheFirstIsObeyed)
{
    const struct
    {
        std::string screen, button;
        int order;
        // The request that a second tap on the same place would send.
        int next;
    } CASES[] = {
        {"DiplomacyPopup", "TradeItemUI0/Receive", HeaderIDs::RECEIVE_TRADE, HeaderIDs::REQUEST_TRADE},
        {"DiplomacyPopup.Family", "FamilyItemUI0/Receive", HeaderIDs::FAMILY_DIA_RECEIVE, HeaderIDs::KINGDOM_ADDR_INFO},
        {"HeroCardProfilePopup", "ProtectBox", HeaderIDs::HERO_LOCK, HeaderIDs::HERO_LOCK},
        {"TechProfilePopup", "HideUI", HeaderIDs::TECH_INACTIVATE, HeaderIDs::TECH_INACTIVATE},
    };
    for (const auto& [screen, button, order, next] : CASES)
    {
        SCOPED_TRACE(screen);
        Samples::Find("Popup/" + screen)->open();
        WaitAnswered(1);
        TapTwice(button);
        EXPECT_EQ(Sent(order), 1u);
        EXPECT_EQ(Sent(next), order == next);
        PopupMgr().CloseAllPopup();
        WaitAnswered(1);
    }
}

TEST_F(QuickTapsTest, AsARowLeavesNoTapMeetsWhoMovesThere)
{
    using namespace LocalServer;
    Server().WithLord(
        [](const Seat& seat)
        {
            for (const char* name : {"Murong Ba", "Dugu Xin", "Gongsun Yi"})
            {
                const int64_t id = seat.NewID();
                seat.realm.FamilyTies[id] = {id, LordNamed(seat, name)->ID, seat.lord.ID, false, seat.now};
            }
        });
    const struct
    {
        std::string screen, first, next;
    } CASES[] = {{"GuildManagerListPopup.Requests", "Row0/CancelBtn", "Row1/RefuseBtn"},
                 {"GuildQuestListPopup", "QuestItemUI0/ChangeBtn", "QuestItemUI3/ChangeBtn"},
                 {"FamilyPopup.Requests", "FamilyRegItemUI0/RefuseBtn", "FamilyRegItemUI2/RefuseBtn"}};
    for (const auto& [screen, first, next] : CASES)
    {
        SCOPED_TRACE(screen);
        Samples::Find("Popup/" + screen)->open();
        WaitAnswered(1);
        const std::string row = first.substr(0, first.find('/'));
        const std::string before = m_Player.Tree(row);
        Tap(first);
        m_Player.Tap("AlertPopup/Btn00");
        ASSERT_TRUE(StepUntil([&] { return !m_Player.Sees("AlertPopup") && m_Player.Tree(row) != before; }));
        // By now the rows have faded in, but the player can't have read them yet.
        WaitAnswered(0.25f);
        TapInPassing(next);
        WaitAnswered(1);
        EXPECT_FALSE(m_Player.Sees("AlertPopup"));
        PopupMgr().CloseAllPopup();
        WaitAnswered(1);
    }
}

TEST_F(QuickTapsTest, AsThePresetsJumpToTheirStartNoTapMeetsWhoStandsThere)
{
    for (const char* name : {"Third", "Fourth", "Fifth", "Sixth"})
        ArmPresetData().SetArmPreset(name, Town().m_ArmCorpsData->m_ArmUnitDict);
    Samples::Find("Popup/ArmSettingPopup")->open();
    m_Player.ScrollTo("ArmSettingPopup/ListUI", "[Sixth]/Delete");
    Tap("[Sixth]/Delete");
    AnswerDialog();
    ASSERT_TRUE(StepUntil([&] { return !m_Player.Sees("AlertPopup"); }));
    TapInPassing("ArmPresetItem1/Delete");
    WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
    Tap("ArmPresetItem1/Delete");
    EXPECT_TRUE(StepUntil([&] { return m_Player.Sees("AlertPopup"); }));
}

TEST_F(QuickTapsTest, WhoForgetsTwoPlacesLosesNoThird)
{
    for (const int world : {3, 2, 1})
        KingdomAddressData::SaveWorld(world, "Region");
    Open<QuickMovePopup>();
    const Vec2 second = Camera::ViewOf().WorldToScreen(m_Player.Find("AddrItemUI1/DeleteBtn")->WorldPosition());
    TapInPassing("AddrItemUI0/DeleteBtn");
    App().Single<Input>().FingerDown(second), WaitAnswered(0.06f);
    App().Single<Input>().FingerUp(), WaitAnswered(QUICK);
    const auto left = KingdomAddressData::GetAddressList();
    ASSERT_EQ(left.size(), 2u);
    EXPECT_EQ(left[0]->m_AddrWorld, 2);
}

// ---- Quick taps that all count: taxes, quests, rewards and letters

TEST_F(QuickTapsTest, EachCollectCountsWhereTheNextDebtorComes)
{
    Samples::Find("Popup/TaxOfficeInfoPopup.Collection")->open();
    WaitAnswered(1);
    TapInPassing("TaxItemUI0/ReceiveBtn", 3);
    EXPECT_EQ(Sent(HeaderIDs::SHRINE_TAX_RECEIVE), 3u);
}

TEST_F(QuickTapsTest, EachAcceptDownTheListOfQuestsCounts)
{
    Open<QuestListPopup>();
    Tap("[Daily]");
    WaitAnswered(1);
    for (const char* row : {"QuestItemUI1", "QuestItemUI2"})
        TapInPassing(Format("{0}/Accept", row));
    EXPECT_EQ(Sent(HeaderIDs::QUEST_PROG_ORDER), 2u);
}

TEST_F(QuickTapsTest, EachRewardDownTheListOfQuestsIsTaken)
{
    Open<QuestListPopup>();
    WaitAnswered(1);
    Server().ForgetRequests();
    for (const char* row : {"QuestItemUI0", "QuestItemUI1", "QuestItemUI2"})
    {
        TapInPassing(Format("{0}/Reward", row));
        // With this pause, the animation of the first reward ends before the third tap.
        WaitAnswered(0.1f);
    }
    EXPECT_EQ(Sent(HeaderIDs::QUEST_PROG_END), 3u);
    EXPECT_EQ(Sent(HeaderIDs::QUEST_LIST), 0u);
    WaitAnswered(1);
    EXPECT_EQ(Sent(HeaderIDs::QUEST_LIST), 1u) << "when all have landed";
}

TEST_F(QuickTapsTest, EachRewardThatComesToTheTopIsTakenAsSoonAsItIsThere)
{
    EndStory();
    Open<QuestListPopup>();
    WaitAnswered(1);
    Server().ForgetRequests();
    for (size_t taken = 1; taken <= 4; ++taken)
    {
        ASSERT_TRUE(StepUntil([&] { return m_Player.Sees("QuestItemUI0/Reward"); }));
        // A player who has waited for the button needs this long to tap it.
        WaitAnswered(0.2f);
        TapInPassing("QuestItemUI0/Reward");
        EXPECT_EQ(Sent(HeaderIDs::QUEST_PROG_END), taken);
    }
}

TEST_F(QuickTapsTest, NobodyWhoTapsHisWayThroughHisRewardsGivesGoodsAway)
{
    EndStory();
    Open<QuestListPopup>();
    m_Player.ScrollTo("QuestListPopup/ListUI", "[Westward]/Accept");
    WaitAnswered(1);
    Tap("[Westward]/Accept");
    WaitAnswered(1);
    PopupMgr().CloseAllPopup();
    WaitAnswered(1);
    Open<QuestListPopup>();
    const auto top = [this] { return m_Player.Read("QuestItemUI0/TitleLabel"); };
    for (std::string taken = top(); taken != "Westward"; taken = top())
    {
        Tap("QuestItemUI0/Reward");
        ASSERT_TRUE(StepUntil([&] { return top() != taken; }));
    }
    Server().ForgetRequests();
    WaitAnswered(0.2f);
    TapInPassing("QuestItemUI0/Reward");
    EXPECT_EQ(Sent(HeaderIDs::QUEST_PROG_END), 0u);
}

TEST_F(QuickTapsTest, WhatFollowsARewardWaitsForWhoeverLeavesAtOnce)
{
    Open<QuestListPopup>();
    WaitAnswered(1);
    Server().ForgetRequests();
    TapInPassing("QuestItemUI2/Reward");
    MapScene::Current()->GoToKingdom(Town().m_KingdomID);
    WaitAnswered(0.1f);
    EXPECT_TRUE(Arrived(HeaderIDs::QUEST_LIST));
    EXPECT_EQ(CurrSceneType(), SceneType::KingdomScene);
}

TEST_F(QuickTapsTest, WhatFollowsARewardIsNotToldToAnotherLord)
{
    Open<QuestListPopup>();
    WaitAnswered(1);
    Server().ForgetRequests();
    TapInPassing("QuestItemUI2/Reward");
    EXPECT_EQ(Sent(HeaderIDs::QUEST_PROG_END), 1u);
    const int64_t lord = User().m_UserID;
    // The button "Change Server" takes these two steps.
    Config().ServerID.Set(ConfigData::SERVER_ID_NONE);
    SceneMgr().Reload(SceneType::LoginScene);
    PickServer(2);
    AnswerDialog();
    SignedInAs();
    WaitAnswered(2);
    EXPECT_NE(User().m_UserID, lord);
    EXPECT_EQ(Sent(HeaderIDs::QUEST_LIST), 1u) << "on his way in";
}

TEST_F(QuickTapsTest, EachNextLeadsToALetter)
{
    for (int letter = 6; letter > 0; --letter)
        Deliver("Letter " + std::to_string(letter));
    MessageListPopup::ShowInbox();
    Tap("[Letter 1]/BGSprite");
    m_Player.Until("MessageDetailPopup/Next");
    for (int letter = 2; letter <= 6; ++letter)
        TapInPassing("MessageDetailPopup/Next");
    EXPECT_EQ(m_Player.Read("SubjectLabel"), "Letter 6");
}

// ---- Lists that are updated while open

TEST_F(QuickTapsTest, WhoComesHomeIsListedLastAmongThoseWhoCouldGovern)
{
    Open<LordSelectPopup>();
    const auto listed = [this](int row) { return m_Player.Read(Format("HeroItemUI{0}/HeroNameLabel", row)); };
    const std::string first = listed(0), second = listed(1);
    for (const Ptr<TerritoryHeroData>& hero : Town().GetMovableHeroDataList(false))
        if (hero->Name() == first)
            for (const int health : {0, 1})
            {
                Edit(hero)->m_HitPoint = float(health);
                Town().HeroDataUpdatedCallBack.Raise();
            }
    EXPECT_EQ(listed(0), second);
    m_Player.ScrollTo("LordSelectPopup/ListUI", "[" + first + "]");
}

TEST_F(QuickTapsTest, WhoComesHomeIsListedLastAmongThoseWhoTakeItemsOrAreSacrificed)
{
    constexpr int64_t JOURNEY = 99;
    const auto listed = [this](int row) { return m_Player.Read(Format("HeroItemUI{0}/NameLabel", row)); };
    const auto travel = [&]
    {
        const std::string first = listed(0), second = listed(1);
        for (const Ptr<TerritoryHeroData>& hero : Town().GetItemReceiveHeroDataList(true))
            if (hero->Name() == first)
                Edit(Town().m_DispatchDataDict.Set(JOURNEY, MakePtr<DispatchHeroData>()))->m_HiredID = hero->m_HiredID;
        Town().HeroDataUpdatedCallBack.Raise();
        EXPECT_EQ(listed(0), second);
        Town().m_DispatchDataDict.Remove(JOURNEY);
        Town().HeroDataUpdatedCallBack.Raise();
        EXPECT_EQ(listed(0), second);
    };
    Open<HeroItemActionPopup>();
    travel();
    PopupMgr().CloseAllPopup();
    m_Player.UntilGone("HeroItemActionPopup");
    Open<HeroAttrTransPopup>();
    travel();
}

TEST_F(QuickTapsTest, TheNumberToHealStaysWhoeverIsWoundedOrHealedMeanwhile)
{
    const auto change = [](int type, int64_t count)
    {
        Edit(Town().m_ArmUnitInjuredData)->AddArmUnitCount(type, count);
        Town().ArmUnitCountUpdatedCallBack.Raise();
    };
    Open<ArmHealingPopup>();
    const std::string second = m_Player.Read("ArmHealingItemUI1/NameLabel");
    m_Player.Type("ArmHealingItemUI1/Input", "5");
    change(MILITIA, 40);
    EXPECT_EQ(m_Player.Read("ArmHealingItemUI1/NameLabel"), second);
    EXPECT_EQ(m_Player.Read("ArmHealingItemUI1/Input"), "5");
    EXPECT_EQ(m_Player.Read("ArmHealingItemUI3/NameLabel"), "Militia");

    change(SHIELD_BEARER, -Town().GetArmUnitInjuredCount(SHIELD_BEARER));
    EXPECT_EQ(m_Player.Read("ArmHealingItemUI0/NameLabel"), second);
    EXPECT_EQ(m_Player.Read("ArmHealingItemUI0/Input"), "5");
}

TEST_F(QuickTapsTest, ANumberToHealCanBeTypedWhoeverIsWoundedMeanwhile)
{
    Open<ArmHealingPopup>();
    for (const std::string number : {"0", "4"})
    {
        m_Player.Erase("[Shield Bearer]/Input");
        Town().ArmUnitCountUpdatedCallBack.Raise();
        App().Single<Input>().Type(number);
        App().Step();
        Town().ArmUnitCountUpdatedCallBack.Raise();
        EXPECT_EQ(m_Player.Read("[Shield Bearer]/Input"), number);
    }
}

TEST_F(QuickTapsTest, WhoHasChosenNoNumberIsOfferedAllWhoeverIsWoundedMeanwhile)
{
    Open<ArmHealingPopup>();
    Edit(Town().m_ArmUnitInjuredData)->AddArmUnitCount(SHIELD_BEARER, 20);
    Town().ArmUnitCountUpdatedCallBack.Raise();
    EXPECT_EQ(m_Player.Read("[Shield Bearer]/Input"), std::to_string(Town().GetArmUnitInjuredCount(SHIELD_BEARER)));
}

TEST_F(QuickTapsTest, TheNumberToHealIsWantedStillWhenItCanBePaidAgain)
{
    const auto injure = [](int64_t count)
    {
        Edit(Town().m_ArmUnitInjuredData)->AddArmUnitCount(SHIELD_BEARER, count);
        Town().ArmUnitCountUpdatedCallBack.Raise();
    };
    const auto store = [](int64_t gold)
    {
        Town().SetCount(Stock::Gold, double(gold));
        Town().ArmUnitCountUpdatedCallBack.Raise();
    };
    const auto proposed = [this] { return m_Player.Read("[Shield Bearer]/Input"); };
    Open<ArmHealingPopup>();
    m_Player.Type("[Shield Bearer]/Input", "5");
    store(0);
    EXPECT_EQ(proposed(), "0");
    store(100'000);
    EXPECT_EQ(proposed(), "5");

    // All the wounded are healed, and then there are new ones.
    injure(-Town().GetArmUnitInjuredCount(SHIELD_BEARER)), injure(20);
    EXPECT_EQ(proposed(), "20");
}

// ---- The tavern's list of heroes

class TavernTest : public QuickTapsTest
{
protected:
    void SetUp() override
    {
        QuickTapsTest::SetUp();
        Open<TempleInfoPopup>(
            [](TempleInfoPopup& popup)
            {
                popup.m_SelectedLandData = Town().GetLandData(BuildingType::Temple);
                popup.SetActiveTab(int(TempleInfoPopup::Tab::Employ));
            });
        m_Player.Until("HeroItemUI0");
    }
};

TEST_F(TavernTest, ItsListStaysWhereItIsScrolledToWhenAMarchComesHome)
{
    m_Player.Drag("TempleInfoPopup/ItemPanel", {0, 200});
    Settle();
    const Ref<ScrollView> list = m_Player.Find("TempleInfoPopup/ItemPanel")->Get<ScrollView>();
    const float amount = list->Amount();
    ASSERT_GT(amount, 0);
    Town().HeroDataUpdatedCallBack.Raise();
    EXPECT_EQ(list->Amount(), amount);
}

TEST_F(TavernTest, ATicketIsKeptWhenOthersComeBehindTheQuestion)
{
    ASSERT_GT(Town().m_TempleFreeUpdateCount, 0);
    Tap("UpdateListBtn");
    Skip(TimeSpan::FromSeconds(double(Town().TempleHeroRemainingSeconds())));
    WaitAnswered(5);
    AnswerDialog();
    WaitAnswered(1);
    EXPECT_EQ(Sent(HeaderIDs::UPDATE_TEMPLE_LIST), 0u);
    Tap("UpdateListBtn");
    AnswerDialog();
    WaitAnswered(1);
    EXPECT_EQ(Sent(HeaderIDs::UPDATE_TEMPLE_LIST), 1u);
}

TEST_F(TavernTest, UpdateTappedTwiceCostsOneTicket)
{
    // With this luck, only common heroes come to the tavern. Replacing rare heroes would need another confirmation.
    Server().Change([](LocalServer::Conditions& conditions) { conditions.luck = 0; });
    Tap("UpdateListBtn");
    AnswerDialog();
    WaitAnswered(1);
    ASSERT_GT(Town().m_TempleFreeUpdateCount, 1);
    TapTwice("UpdateListBtn");
    EXPECT_EQ(Sent(HeaderIDs::UPDATE_TEMPLE_LIST), 2u);
}
} // namespace
