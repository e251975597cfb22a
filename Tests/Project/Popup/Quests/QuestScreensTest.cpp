#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Formulas/Economy.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Quests/CollectionPopup/CollectionPopup.h"
#include "Project/Popup/Quests/PremiumQuestPopup/PremiumQuestPopup.h"
#include "Project/Popup/Quests/QuestActions.h"
#include "Project/Popup/Quests/QuestListPopup/QuestListPopup.h"
#include "Project/Popup/Quests/RollBookPopup/NextRollbookItemPopup.h"
#include "Project/Popup/Quests/SpecialQuestPopup/SpecialQuestPopup.h"
#include "Tests/Support/SignedInTest.h"

using namespace GLEnum;
using LocalServer::Seat;
using End = QuestProgressEndCBData;

namespace
{
constexpr int MAIN = 1, RICE = 121, SPEARS = 124, BLACK_STONES = 205, HELMET = 401, PREMIUM = 501, TIMED = 1001;
constexpr int LITTLE_DOU = 105;

class QuestScreensTest : public SignedInTest
{
protected:
    // Accepts the lord's latest mission of this quest, or the quest's first mission if the lord has none. Returns the
    // quest as the client has it.
    Ptr<UserQuestData> Taken(int questID)
    {
        int64_t orderedID = 0;
        Server().WithLord(
            [&](const Seat& seat)
            {
                LocalServer::QuestLog& log = RenewQuests(seat);
                LocalServer::Mission* open = nullptr;
                for (auto& [id, mission] : log.Missions)
                    if (mission.QuestID == questID)
                        open = &mission;
                open = open ? open : &Offer(seat, log, questID, 1);
                TakeMission(seat, log, *open);
                orderedID = open->ID;
            });
        ASK(QuestList(callBack));
        return User().GetUserQuestData(orderedID);
    }

    int EndCode(const Ptr<UserQuestData>& quest)
    {
        return ASK(QuestProgressEnd(quest->m_OrderedID, callBack)).As<End>()->QuestResCode;
    }

    // Little Dou reaches the level that his quest asks for, and is dismissed. The quest can still be finished.
    void DismissExperiencedDou()
    {
        Server().WithLord(
            [](const Seat& seat)
            {
                LocalServer::Hero& littleDou = *HiredAs(seat, LITTLE_DOU);
                GainExperience(seat, littleDou, 1'000'000);
                LetGo(seat, littleDou);
            });
    }

    void ExpectSameWealth()
    {
        const TerritoryData& holding = *User().CurrTerritoryData();
        Server().WithLord(
            [&](const Seat& seat)
            {
                using LocalServer::Resource;
                EXPECT_EQ(User().m_DiamondCount, AmountOf(seat, Resource::Diamond));
                EXPECT_NEAR(holding.CountAt(Stock::Food, seat.now), AmountOf(seat, Resource::Food), 2);
                EXPECT_EQ(holding.GetArmUnitCount(101), seat.holding.Units.at(101));
            });
    }
};

TEST_F(QuestScreensTest, ARewardIsGivenOnceAndOnlyForWhatIsDoneAndPaid)
{
    SignInAs("settled");
    for (const int offer : {RICE, SPEARS})
    {
        const Ptr<UserQuestData> quest = Taken(offer);
        EXPECT_EQ(EndCode(quest), 0);
        EXPECT_EQ(EndCode(quest), End::QUEST_END_FAIL_INVALID);
        ExpectSameWealth();
    }
    EXPECT_EQ(EndCode(Taken(BLACK_STONES)), End::QUEST_END_FAIL_INVALID);

    const Ptr<UserQuestData> timed = Taken(TIMED);
    Server().WithLord([](const Seat& seat) { Count(seat, QuestEndType::HiredHeroGrade, 1, 3); });
    Server().Skip(TimeSpan::FromDays(3));
    EXPECT_EQ(EndCode(timed), End::QUEST_END_FAIL_TIMEOVER);
}

TEST_F(QuestScreensTest, TheJournalPaysAPremiumQuestAndAnEventsQuest)
{
    SignInAs("veteran");
    Taken(PREMIUM);
    Taken(TIMED);
    Server().WithLord([](const Seat& seat) { Count(seat, QuestEndType::HiredHeroGrade, 1, 3); });
    Open<QuestListPopup>();
    m_Player.ScrollTo("QuestListPopup/ListUI", "[The Patron's Wager · Long Odds]/Reward");
    Tap("[The Patron's Wager · Long Odds]/Reward");
    WaitAnswered(3);
    EXPECT_EQ(User().GetUserQuestValidList(QuestType::Premium).at(0)->m_MissionID, 2);
    Tap("[Event]");
    Tap("[Guests at the Feast]/Reward");
    m_Player.UntilGone("[Guests at the Feast]");
}

TEST_F(QuestScreensTest, AQuestThatIsDoneWhileItsCardIsOpenOffersItsRewardThere)
{
    SignInAs("veteran");
    Taken(TIMED);
    Open<QuestListPopup>();
    Tap("[Event]");
    Tap("[Guests at the Feast]/ProfileSprite");
    m_Player.Until("QuestProfilePopup/Close");
    Server().WithLord([](const Seat& seat) { Count(seat, QuestEndType::HiredHeroGrade, 1, 3); });
    UserInfoData::UpdateQuestCount();
    Tap("QuestProfilePopup/Reward");
    m_Player.UntilGone("[Guests at the Feast]");
}

TEST_F(QuestScreensTest, TheCardOfAQuestThatHasLapsedCloses)
{
    SignInAs("veteran");
    Open<QuestListPopup>();
    Tap("[Daily]");
    Tap("QuestItemUI0/ProfileSprite");
    m_Player.Until("QuestProfilePopup/Close");
    Skip(TimeSpan::FromDays(1));
    UserInfoData::CheckQeustReset();
    m_Player.UntilGone("QuestProfilePopup");
}

TEST_F(QuestScreensTest, NothingLiesOverARewardWhileItFlies)
{
    constexpr char REWARD[] = "[The Jade Crown · One of Nine]/Reward";
    SignInAs("veteran");
    Open<QuestListPopup>();
    Server().Spoil(HeaderIDs::QUEST_PROG_END, Fault::Refuse(CommonCBData::FAIL));
    m_Player.Tap(REWARD);
    AnswerDialog();
    Server().ForgetRequests();
    // On a busy machine, the reply could otherwise remove the button before the second tap.
    Server().Spoil(HeaderIDs::QUEST_PROG_END, Fault::Hold());
    m_Player.Tap(REWARD);
    m_Player.Press(REWARD);
    ASSERT_TRUE(Arrived(HeaderIDs::QUEST_PROG_END));
    Server().Release();
    bool wasCovered = false;
    EXPECT_TRUE(StepUntil(
        [&]
        {
            wasCovered |= PopupMgr().IsExistPopup("LoadingPopup");
            return !m_Player.Sees(REWARD);
        }));
    EXPECT_FALSE(wasCovered);
    EXPECT_EQ(Server().Requests(HeaderIDs::QUEST_PROG_END).size(), 1u) << "a second tap claims nothing";
}

TEST_F(QuestScreensTest, APremiumQuestGoesOnToItsNextMissionAndCanBeGivenUp)
{
    SignInAs("veteran");
    const Ptr<UserQuestData> first = Taken(PREMIUM);
    const int diamonds = User().m_DiamondCount;
    QuestActions::TakeReward(first, {});
    WaitAnswered(2);
    EXPECT_EQ(User().m_DiamondCount, diamonds + 200);
    EXPECT_EQ(User().GetUserQuestValidList(QuestType::Premium).at(0)->m_MissionID, 2);

    const Ptr<UserQuestData> second = Taken(PREMIUM);
    Open<PremiumQuestPopup>([&](PremiumQuestPopup& popup) { popup.m_UserQuestData = second; });
    Tap("PremiumQuestPopup/Cancel");
    AnswerDialog();
    m_Player.UntilGone("PremiumQuestPopup");
    EXPECT_TRUE(second->IsAbandon());

    const auto refusal = ASK(QuestProgressOrder(Taken(MAIN)->m_OrderedID, QuestProgressType::Abandon, callBack));
    EXPECT_EQ(refusal.As<QuestProgressOrderCBData>()->QuestResCode, QuestProgressOrderCBData::QUEST_ORDER_FAIL_INVALID);
}

TEST_F(QuestScreensTest, AnyButTheMainStoryCanBeGivenUp)
{
    SignInAs("settled");
    const Ptr<UserQuestData> quest = Taken(BLACK_STONES);
    QuestActions::GiveUp(quest);
    WaitAnswered(0.2f);
    EXPECT_TRUE(User().GetUserQuestData(quest->m_OrderedID)->IsAbandon());
    QuestActions::GiveUp(Taken(MAIN));
    EXPECT_EQ(AnswerDialog(), Printed(Message::InvalidTargetMessage));
}

TEST_F(QuestScreensTest, AnEvolvedHeroKeepsHisLevel)
{
    SignInAs("settled");
    Server().WithLord(
        [](const Seat& seat)
        {
            for (auto& [id, hero] : seat.holding.Heroes)
                while (hero.HeroID == LITTLE_DOU && hero.Level < 20)
                    GainExperience(seat, hero, 100);
        });
    Open<QuestListPopup>();
    m_Player.ScrollTo("QuestListPopup/ListUI", "[The Helmet Fits]/Accept");
    Tap("[The Helmet Fits]/Accept");
    m_Player.ScrollTo("QuestListPopup/ListUI", "[The Helmet Fits]/Reward");
    Tap("[The Helmet Fits]/Reward");
    m_Player.Expect("FacebookSharePopup/MainLine", "Commander Dou has grown stronger");
    EXPECT_EQ(DM::Inst().GetCollectionHeroLevel(401), 20);
    Tap("FacebookSharePopup/ProfileUI");
    m_Player.Expect("HeroCardProfilePopup/LevelLabel", "20");
}

TEST_F(QuestScreensTest, AnEvolvedHeroJoinsOnlyIfTheFormerOneIsGone)
{
    SignInAs("settled");
    DismissExperiencedDou();
    QuestActions::TakeReward(Taken(HELMET), {});
    m_Player.Expect("FacebookSharePopup/MainLine", "A companion has joined you");
}

TEST_F(QuestScreensTest, AHeroHiredAnewEvolvesAtLevelOne)
{
    SignInAs("settled");
    DismissExperiencedDou();
    Server().WithLord([](const Seat& seat) { Hire(seat, LITTLE_DOU); });
    QuestActions::TakeReward(Taken(HELMET), {});
    m_Player.Expect("FacebookSharePopup/MainLine", "Commander Dou has grown stronger");
}

TEST_F(QuestScreensTest, AMissionWithAnUntoldStoryPlaysItFirstAndAJournalWithoutItsListCloses)
{
    SignInAs("settled");
    Server().Spoil(HeaderIDs::QUEST_LIST, LocalServer::Fault::Refuse(CommonCBData::FAIL));
    Open<QuestListPopup>();
    AnswerDialog();
    m_Player.UntilGone("QuestListPopup");

    Open<QuestListPopup>();
    Tap("[The Jade Crown]/Accept");
    EXPECT_TRUE(StepUntilScene(SceneType::VisualNovelScene));
}

TEST_F(QuestScreensTest, TheRewardThatEndsAChapterOffersToShareIt)
{
    SignInAs("settled");
    std::optional<LocalServer::QuestLog> whole;
    for (const auto& [lastStory, chapter] : {std::pair(5, "Chapter 1"), {12, "Chapter 2"}})
    {
        // Sets the main quest back to the mission with the chapter's last story.
        Server().WithLord(
            [&, last = lastStory](const Seat& seat)
            {
                LocalServer::QuestLog& log = RenewQuests(seat);
                log = whole.value_or(log);
                whole = log;
                std::erase_if(log.Missions,
                              [&](const auto& m) { return m.second.QuestID == MAIN && m.second.MissionID >= last; });
                Offer(seat, log, MAIN, last);
                // Mission 12 needs a mine of this level.
                seat.holding.SlotOf(BuildingType::Mine)->Level = 3;
            });
        QuestActions::TakeReward(Taken(MAIN), {});
        m_Player.Expect("FacebookSharePopup", chapter);
        m_Player.Back();
        m_Player.UntilGone("FacebookSharePopup");
    }
}

TEST_F(QuestScreensTest, AStepOfACollectionNeedsItsLevelAndCountsOnce)
{
    SignInAs("veteran");
    const int points = User().m_CollectionPoint;
    // Each pair is a step of the collection, and the server's answer to claiming its reward.
    for (const auto& [step, code] : {std::pair(2, 1), {1, 0}, {1, 2}})
        EXPECT_EQ(ASK(RewardHeroGradeCollect(1, step, callBack)).As<RewardHeroGradeCollectCBData>()->ReceiveResCode,
                  code);
    EXPECT_EQ(User().m_CollectionPoint, points + 7);
}

TEST_F(QuestScreensTest, AWholeGradesRewardIsCelebrated)
{
    SignInAs("veteran");
    const Ref<CollectionPopup> album = Open<CollectionPopup>();
    View(album->m_PopupPanelObj).Show("RewardBtn", true);
    while (!m_Player.Read("Pager").starts_with("8"))
        m_Player.Tap("Pager/Next");
    using Result = RewardHeroGradeCollectCBData;
    for (const int code : {Result::RECEIVE_FAIL_INCOMPLETE, Result::RECEIVE_SUCCESS})
    {
        Server().Spoil(HeaderIDs::REWARD_HERO_GRADE_COLLECT, Fault::Answer(Json::Object({{"ReceiveResCode", code}})));
        m_Player.Tap("RewardBtn");
        if (code != 0)
            AnswerDialog();
    }
    m_Player.Until("FacebookSharePopup");
    const Json claim = Server().Requests(HeaderIDs::REWARD_HERO_GRADE_COLLECT).back().fields;
    EXPECT_EQ(std::pair(claim.GetInt("Type"), claim.GetInt("Step")), std::pair(1, -1));
}

TEST_F(QuestScreensTest, EachNewDaySendsItsGiftAndTheSeventhInARowAnother)
{
    SignInAs("veteran");
    const auto newestMail = [&]
    {
        int64_t newest = 0;
        Server().WithLord([&](const Seat& seat)
                          { newest = seat.realm.Mailboxes.at(seat.lord.ID).Mails.rbegin()->first; });
        return newest;
    };
    // The days since the last visit, and the items that this visit sends by mail.
    for (const auto& [days, items] : {std::pair(0, std::vector<int>{}), {1, {2009}}, {1, {2007, 2007}}, {0, {}}})
    {
        Server().Skip(TimeSpan::FromDays(days));
        const int64_t before = newestMail();
        ASK(LoginEventInfo(callBack));
        std::vector<int> sent;
        Server().WithLord(
            [&, before](const Seat& seat)
            {
                for (const auto& [id, mail] : seat.realm.Mailboxes.at(seat.lord.ID).Mails)
                    if (id > before && mail.Type == MessageType::Notice)
                        sent.push_back(mail.Gifts.at(0).RewardTarget);
            });
        EXPECT_EQ(sent, items);
    }
}

TEST_F(QuestScreensTest, EventsSeenWhileTheNewWeeksArriveStaySeen)
{
    SignInAs("veteran");
    Server().ForgetRequests();
    Server().Spoil(HeaderIDs::EVENT_CODE_DATA, Fault::Hold());
    Skip(TimeSpan::FromDays(7));
    User().CheckDailyAttendance(false);
    ASSERT_TRUE(Arrived(HeaderIDs::EVENT_CODE_DATA));
    m_Player.Until("RollBookPopup");
    m_Player.Back();
    Tap("Btn02_Event");
    Tap("EventMainPopup/CloseBtn");
    m_Player.UntilGone("EventMainPopup");
    Server().Release();
    WaitAnswered(1);
    EXPECT_FALSE(Config().ShowEventPopup());
}

TEST_F(QuestScreensTest, WhoAsksForTheBookWaitsForItBehindTheCover)
{
    SignInAs("veteran");
    Tap("Btn02_Event");
    Server().Spoil(HeaderIDs::LOGIN_EVENT_INFO, Fault::Hold());
    Tap("[The Attendance Book]/InfoBtn");
    ASSERT_TRUE(Arrived(HeaderIDs::LOGIN_EVENT_INFO));
    EXPECT_TRUE(GL::Inst().IsLoading());
    Server().Release();
    m_Player.Until("RollBookPopup/OKBtn");
}

TEST_F(QuestScreensTest, WhoClosesYesterdaysBookIsShownTodays)
{
    SignInAs("veteran");
    const int stipend = DM::Inst().GetShopItemData(ShopItemType::EveryDayDia)->m_ID;
    Server().WithLord(
        [&](const Seat& seat)
        { seat.lord.Boosts[seat.NewID()] = {stipend, 50, LocalServer::Task::From(seat.now, 60 * 3600)}; });
    ASK(TerritoryInfoRefresh(callBack));
    Skip(TimeSpan::FromDays(1));
    User().CheckDailyAttendance(false);
    m_Player.Expect("RollBookPopup/TotalLabel", "38");
    Skip(TimeSpan::FromDays(1));
    Tap("RollBookPopup/OKBtn");
    m_Player.Expect("RollBookPopup/TotalLabel", "39");
    // The attendance books of two days have opened, one after the other. The popups that follow must open only once,
    // after the second book.
    EXPECT_FALSE(m_Player.Sees("ItemNoticePopup"));
    Tap("RollBookPopup/OKBtn");
    for (const char* popup : {"ItemUseResultPopup", "NextRollbookItemPopup", "ItemNoticePopup"})
    {
        m_Player.Until(popup);
        m_Player.Back();
        m_Player.UntilGone(popup);
    }

    // When the session has expired, the game returns to the title screen. It must not ask for the attendance book on
    // the way, or the player would be told of the expired session twice.
    Skip(TimeSpan::FromDays(1));
    WaitAnswered(1);
    Server().EndSessions();
    HttpNetMgr().CheckSession([](const Ptr<CommonCBData>& reply) { GL::Inst().CheckNTCommonCBData(reply); });
    m_Player.Until("AlertPopup/Btn00");
    Server().ForgetRequests();
    AnswerDialog();
    EXPECT_TRUE(StepUntilScene(SceneType::LogoScene));
    WaitAnswered(1);
    EXPECT_THAT(Server().Requests(HeaderIDs::LOGIN_EVENT_INFO), testing::IsEmpty());
}

TEST_F(QuestScreensTest, TheBookAnnouncesTomorrowsGiftWhenItIsRareAndComes)
{
    SignInAs("settled");
    // After the 25th visit the gifts start again with the first one, which isn't rare.
    for (const auto& [visits, gift] :
         {std::pair(8, ""), {9, "Lacquered Chest"}, {24, "Letter of Introduction"}, {25, ""}})
    {
        Server().WithLord([&](const Seat& seat) { seat.lord.Attendance = {seat.now, visits - 1, 0}; });
        Skip(TimeSpan::FromDays(1));
        User().CheckDailyAttendance(false);
        m_Player.Expect("RollBookPopup/TotalLabel", std::to_string(visits));
        Tap("RollBookPopup/OKBtn");
        m_Player.UntilGone("RollBookPopup");
        if (*gift)
        {
            m_Player.Expect("NextRollbookItemPopup", gift);
            Tap("NextRollbookItemPopup/OK");
            m_Player.UntilGone("NextRollbookItemPopup");
        }
        WaitAnswered(1);
        EXPECT_FALSE(PopupMgr().HasPopup()) << visits;
    }
}

TEST_F(QuestScreensTest, ABookThatComesAsAStoryBeginsWaitsForItsEnd)
{
    SignInAs("settled");
    Open<QuestListPopup>();
    Tap("[The Jade Crown]/Accept");
    EXPECT_TRUE(StepUntil([] { return SceneMgr().NextSceneType() == SceneType::VisualNovelScene; }));
    Skip(TimeSpan::FromDays(1));
    User().CheckDailyAttendance(false);
    EXPECT_TRUE(StepUntilScene(SceneType::VisualNovelScene));
    WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("RollBookPopup"));
    SceneMgr().Reload(SceneType::TerritoryScene);
    m_Player.Until("RollBookPopup");
}

TEST_F(QuestScreensTest, ThePeddlerLaysOutNewGoodsWhenTheCountEnds)
{
    SignInAs("veteran");
    Open<SpecialQuestPopup>();
    Tap("[Rice for the Road]/Reward");
    AnswerDialog();
    m_Player.UntilGone("[Rice for the Road]");
    // Go to five seconds before the new offers. The end of the countdown must load them, not the refresh that the game
    // does every ten minutes.
    Skip(DM::Inst().NextDailyReset() - TimeMgr().ServerTime() - TimeSpan::FromSeconds(5));
    WaitAnswered(1);
    m_Player.Until("[Rice for the Road]");
}

TEST_F(QuestScreensTest, WhoHasSpentHisSyceesAtThePeddlersIsToldSoAtTheNextOffer)
{
    SignInAs("veteran");
    Server().WithLord([](const Seat& seat)
                      { EditUser().m_DiamondCount = int(seat.lord.Purse[LocalServer::Resource::Diamond] = 35); });
    Open<SpecialQuestPopup>();
    Tap("[Hired Spears]/Reward");
    AnswerDialog();
    EXPECT_TRUE(StepUntil([] { return User().m_DiamondCount == 10; }));
    Tap("[Rice for the Road]/Progress");
    EXPECT_EQ(AnswerDialog(false), Printed(Message::LackDiamondConfirmMessage));
}

TEST_F(QuestScreensTest, TomorrowsGiftIsNamedUntilItIsAcknowledged)
{
    SignInAs("veteran");
    const Ptr<HeroItemData> gift = DM::Inst().GetHeroItemData(2302);
    const auto popup = Open<NextRollbookItemPopup>([&](auto& opened) { opened.m_HeroItemData = gift; });
    m_Player.Expect("NextRollbookItemPopup/MainLabel", gift->Name());
    Tap("NextRollbookItemPopup/OK");
    Settle();
    EXPECT_FALSE(popup);
}
} // namespace
