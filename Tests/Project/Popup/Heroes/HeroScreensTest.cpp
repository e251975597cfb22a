#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Rules.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Project/Popup/Army/MilitaryCorpsPopup/MilitaryCorpsPopup.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"
#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"
#include "Project/Popup/Heroes/HeroHealingPopup/HeroHealingPopup.h"
#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"
#include "Project/Popup/Marches/AllExplorePopup/AllExplorePopup.h"
#include "Project/Popup/Quests/QuestActions.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleInfoPopup.h"
#include "Project/Popup/Town/HeroDeployBuildingPopup/HeroDeployBuildingPopup.h"
#include "Project/Popup/Town/HeroPatrolPopup/HeroPatrolPopup.h"
#include "Project/Popup/Town/TempleInfoPopup/TempleInfoPopup.h"
#include "Tests/Support/SignedInTest.h"

using namespace testing;
using Card = HeroCardProfilePopup;

namespace
{
// Heroes of the main town of the lord "veteran".
constexpr int LORD = 902, COMMANDER = 801, FOLLOWER = 701, IDLE_WITH_UNITS = 702, IDLE = 105, FARMER = 101,
              SENT_AWAY = 406;

class HeroScreensTest : public SignedInTest
{
protected:
    void SetUp() override { SignInAs("veteran"); }

    static Ptr<TerritoryHeroData> Hero(int heroID) { return CurrTerritory()->GetHeroDataByHeroID(heroID); }
    static std::string RowOf(int heroID) { return "[" + Hero(heroID)->Name() + "]/"; }
    size_t Sent(int protocolID) { return Server().Requests(protocolID).size(); }

    // Dismisses the hero through his card, which opens from the list that shows him.
    void DismissThroughCard(int heroID)
    {
        const std::string portrait = RowOf(heroID) + "Portrait";
        for (const std::string& path : {portrait, std::string("UnhireBtn"), std::string("AlertPopup/Btn00")})
            Tap(path);
        m_Player.UntilGone(portrait);
    }

    // Sends one hero to another lord's exploration, and one on a march of type `TotalExploration`. The town already has
    // heroes in most other states.
    void SendOutOneOnEachErrand()
    {
        Server().WithLord(
            [](const LocalServer::Seat& town)
            {
                LocalServer::Hero& raider = *town.OwnHero(Hero(IDLE_WITH_UNITS)->m_HiredID);
                raider.Units.clear();
                Enlist(town, *HostExploration(town, *LordNamed(town, "Murong Ba"), town.lord), raider);
                for (auto& [id, hero] : town.holding.Heroes)
                {
                    hero.IsLocked = false;
                    ++hero.Plus[0];
                }
            });
        SendOnTotalPatrol(IDLE);
        ASK(KingdomActionCheck(callBack, true));
    }

    static TerritoryData::HeroList HeroesHere()
    {
        TerritoryData::HeroList heroes = CurrTerritory()->GetUserHeroDataList(false);
        std::erase_if(heroes, [](const auto& hero) { return hero->m_TerritoryID != CurrTerritory()->m_TerritoryID; });
        return heroes;
    }

    // Tries the request on the server, and then restores the holding and the lord. Returns the reply's field `code`.
    int WouldAnswer(int protocolID, const char* code, int64_t hiredID)
    {
        int answer = -1;
        Server().WithLord(
            [&](const LocalServer::Seat& town)
            {
                const LocalServer::Holding holding = town.holding;
                const LocalServer::Lord lord = town.lord;
                answer = LocalServer::Rules::Play(town, protocolID, Json::Object({{"HiredID", hiredID}}))->GetInt(code);
                town.holding = holding;
                town.lord = lord;
            });
        return answer;
    }

    // Whether the player can dismiss the hero through the hero's card. A dialog with only one button is a refusal.
    bool OffersDismissal()
    {
        if (!m_Player.Sees("UnhireBtn"))
            return false;
        Tap("UnhireBtn");
        m_Player.Until("AlertPopup/Btn00");
        const bool isAsked = m_Player.Sees("AlertPopup/Btn01");
        Tap(isAsked ? "AlertPopup/Btn01" : "AlertPopup/Btn00");
        m_Player.UntilGone("AlertPopup");
        return isAsked;
    }

    template <class Popup>
    static void OpenBuilding(GLEnum::BuildingType type, typename Popup::Tab tab)
    {
        Open<Popup>(
            [&](Popup& popup)
            {
                popup.m_SelectedLandData = CurrTerritory()->GetLandData(type);
                popup.SetActiveTab(int(tab));
            });
    }
};

// These tests run once for each screen on which the player chooses heroes. The parameter is the name of a sample.
class EveryChoiceOfHeroes : public HeroScreensTest, public WithParamInterface<const char*>
{
protected:
    bool Shows(int64_t hiredID) const
    {
        return std::ranges::any_of(m_Player.Find("GameUIRoot")->AllBelow<PopupCommonHeroProfileUI>(),
                                   [=](const auto& portrait)
                                   {
                                       const auto hero = portrait->Hero().template As<TerritoryHeroData>();
                                       return hero && hero->m_HiredID == hiredID && portrait->Node().IsActive();
                                   });
    }
};

TEST_P(EveryChoiceOfHeroes, LetsGoOfWhoIsDismissedThroughHisCard)
{
    Server().WithLord(
        [](const LocalServer::Seat& town)
        {
            for (auto& [id, hero] : town.holding.Heroes)
                hero.IsLocked = false;
        });
    ASK(TerritoryHeroList(callBack));
    Samples::Find(GetParam())->open();
    WaitAnswered(1);
    const TerritoryData::HeroList heroes = HeroesHere();
    const auto leaving =
        std::ranges::find_if(heroes,
                             [this](const auto& hero)
                             {
                                 return Shows(hero->m_HiredID) && WouldAnswer(HeaderIDs::DELETE_TERRITORY_HERO,
                                                                              "DeleteResCode", hero->m_HiredID) == 0;
                             });
    ASSERT_NE(leaving, heroes.end());
    Card::Show(*leaving);
    for (Tap("HeroCardProfilePopup/UnhireBtn"); PopupMgr().IsExistPopup<Card>(); Settle())
        if (m_Player.Sees("AlertPopup/Btn00"))
            Tap("AlertPopup/Btn00");
    EXPECT_TRUE(StepUntil([&] { return !Shows((*leaving)->m_HiredID); }));
}

INSTANTIATE_TEST_SUITE_P(, EveryChoiceOfHeroes,
                         Values("Popup/AllExplorePopup", "Popup/AllExplorePopup.Commander", "Popup/HeroAttrTransPopup",
                                "Popup/HeroDeployBuildingPopup", "Popup/HeroItemActionPopup", "Popup/HeroPatrolPopup",
                                "Popup/HeroSelectPopup", "Popup/HeroSelectPopup.Commander",
                                "Popup/HeroSkillTransActionPopup", "Popup/HeroSkillTransPopup", "Popup/HeroUnionPopup",
                                "Popup/KingdomActionPopup", "Popup/LordSelectPopup", "Popup/MilitaryPopup.Heroes",
                                "Popup/TrainingHeroInfoPopup", "Popup/TrainingHeroInfoPopup.Union"));

TEST_F(HeroScreensTest, ThePickerHandsBackNoHeroWhoseUnitsWereNotDropped)
{
    Ptr<TerritoryHeroData> chosen;
    const auto pick = [&](const Fault& fault)
    {
        Open<HeroSelectPopup>(
            [&](HeroSelectPopup& picker)
            {
                picker.m_HeroSelectionType = GLEnum::HeroSelectionType::NoArmCorp;
                picker.SelectHeroCallBack = [&](const Ptr<TerritoryHeroData>& hero) { chosen = hero; };
            });
        Server().Spoil(HeaderIDs::DEPLOY_HERO_ARMUNIT_LIST, fault);
        Tap("[" + Hero(IDLE_WITH_UNITS)->Name() + "]/SelectBtn");
        AnswerDialog();
    };

    pick(Fault::Refuse(CommonCBData::FAIL));
    AnswerDialog();
    Tap("HeroSelectPopup/CloseBtn");
    m_Player.UntilGone("HeroSelectPopup");
    Settle();
    EXPECT_FALSE(chosen);

    pick(Fault::Answer(Json::Object({{"ResCode", 0}, {"DeployResCode", 0}})));
    m_Player.UntilGone("HeroSelectPopup");
    Settle();
    ASSERT_EQ(chosen, Hero(IDLE_WITH_UNITS));
    EXPECT_EQ(chosen->GetAllArmUnitCount(), 0);
}

TEST_F(HeroScreensTest, ACardShowsNoOtherHerosCommentsAndFollowsANewRecord)
{
    const ::Ref<Card> first = Card::Show(Hero(COMMANDER));
    m_Player.Until("Comment0");
    first->ClosePopup();
    Settle();

    Server().Spoil(HeaderIDs::HERO_COMMENT_LIST, Fault::Refuse(CommonCBData::FAIL));
    const ::Ref<Card> card = Card::Show(Hero(IDLE));
    ASSERT_TRUE(Arrived(HeaderIDs::HERO_COMMENT_LIST, 2));
    WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("Comments/AuthorLabel"));
    card->SetRightActiveTab(Card::RightTab::Detail);
    Settle();
    card->SetRightActiveTab(Card::RightTab::Info);
    EXPECT_TRUE(Arrived(HeaderIDs::HERO_COMMENT_LIST, 3));

    Server().WithLord([&](const LocalServer::Seat& seat) { seat.OwnHero(Hero(IDLE)->m_HiredID)->Level = 77; });
    ASK(TerritoryHeroList(callBack));
    m_Player.Expect("HeroInfo/LevelLabel", "77");
}

TEST_F(HeroScreensTest, TheCardOfWhoHasGoneClosesAfterARefusal)
{
    const auto tryInVain = [this](int heroID, std::initializer_list<const char*> buttons)
    {
        Card::Show(Hero(heroID));
        m_Player.Until(*buttons.begin());
        Server().WithLord([&](const LocalServer::Seat& seat) { LetGo(seat, *seat.OwnHero(Hero(heroID)->m_HiredID)); });
        for (const char* button : buttons)
            Tap(button);
        AnswerDialog();
        m_Player.UntilGone("HeroCardProfilePopup");
        EXPECT_TRUE(StepUntil([&] { return !Hero(heroID); })) << "no list offers his card again";
    };
    tryInVain(IDLE, {"ProtectBox"});
    tryInVain(IDLE_WITH_UNITS, {"UnhireBtn", "AlertPopup/Btn00"});
}

TEST_F(HeroScreensTest, ACardOffersWhatTheServerDoesForAHeroWhateverHeIsDoing)
{
    SendOutOneOnEachErrand();
    std::set<std::string> states;
    for (const auto& hero : HeroesHere())
    {
        states.insert(hero->GetStateInfo());
        SCOPED_TRACE(hero->Name() + ", " + hero->GetStateInfo());
        const ::Ref<Card> card = Card::Show(hero);
        m_Player.Until("InfoTab/StateLabel");
        EXPECT_EQ(OffersDismissal(),
                  WouldAnswer(HeaderIDs::DELETE_TERRITORY_HERO, "DeleteResCode", hero->m_HiredID) == 0);
        card->SetRightActiveTab(Card::RightTab::Detail);
        m_Player.Until("DetailTab/StatusUI");
        EXPECT_EQ(m_Player.Sees("ResetBtn"),
                  WouldAnswer(HeaderIDs::RESET_HERO_STATS, "StatResetResCode", hero->m_HiredID) == 0);
        card->ClosePopup();
        m_Player.UntilGone("HeroCardProfilePopup");
    }
    EXPECT_GE(states.size(), 8u);
}

TEST_F(HeroScreensTest, ThePickerOffersForARaidWhomTheServerLetsGo)
{
    SendOutOneOnEachErrand();
    Open<HeroSelectPopup>();
    for (const auto& hero : HeroesHere())
    {
        if (CurrTerritory()->IsHeroCorpsData(hero->m_HiredID))
            continue;
        const std::string state = "[" + hero->Name() + "]/State";
        m_Player.ScrollTo("HeroSelectPopup/ListUI", state);
        bool isFree = false;
        Server().WithLord([&](const LocalServer::Seat& town)
                          { isFree = IsFreeToExplore(town, *town.OwnHero(hero->m_HiredID)); });
        EXPECT_EQ(m_Player.Find(state)->Parent()->Find("SelectBtn")->IsActive(), isFree)
            << hero->Name() << ", " << hero->GetStateInfo();
    }
}

TEST_F(HeroScreensTest, ARerollKeepsHisPointsAndClientAndServerAgree)
{
    const int points = Hero(COMMANDER)->AdditionalStatPoint();
    const HeroStats before = Hero(COMMANDER)->Stats();
    const int diamonds = User().m_DiamondCount;
    Card::Show(Hero(COMMANDER))->SetRightActiveTab(Card::RightTab::Detail);
    Tap("ResetBtn");
    AnswerDialog();
    WaitAnswered(1);

    const Ptr<TerritoryHeroData> hero = Hero(COMMANDER);
    EXPECT_EQ(hero->AdditionalStatPoint(), points);
    EXPECT_NE(hero->Stats(), before);
    EXPECT_EQ(hero->m_HitPoint, hero->HitPointMax());
    EXPECT_EQ(User().m_DiamondCount, diamonds - Tuning().m_HeroStatResetDiaCount);
    m_Player.Expect("StatusUI", std::to_string(hero->Strength()));
}

TEST_F(HeroScreensTest, AScreenBelowTheCardShowsTheNewStatsAfterAReroll)
{
    for (const auto& [popup, heroID, figures] : {std::tuple("HeroPatrolPopup", IDLE, "Stats"),
                                                 {"HeroDeployBuildingPopup", IDLE, "EffectsLabel"},
                                                 {"BuildingInfoPopup", FARMER, "BuffLabel"}})
    {
        SCOPED_TRACE(popup);
        const int64_t id = Hero(heroID)->m_HiredID;
        Server().WithLord([&](const LocalServer::Seat& town) { town.OwnHero(id)->Plus.back() = 400; });
        ASK(TerritoryHeroList(callBack));
        Samples::Find(std::string("Popup/") + popup)->open();
        m_Player.Until(popup);
        const bool isInList = heroID == IDLE;
        const std::string place = (isInList ? RowOf(heroID) : "") + figures;
        if (isInList)
            m_Player.ScrollTo(popup, place);
        const std::string before = m_Player.Tree(place);
        ASK(HeroStatReset(id, callBack));
        Settle();
        EXPECT_NE(m_Player.Tree(place), before);
        PopupMgr().CloseAllPopup();
        m_Player.UntilGone(popup);
    }
}

TEST_F(HeroScreensTest, AnOpenScreenShowsTheLevelsThatHeroesHaveJustReached)
{
    for (const auto& [sample, figure] :
         {std::pair("Popup/AllExplorePopup", "AllExplorePopup/Commander/HeroLevelLabel"),
          {"Popup/AllExplorePopup", "AllExplorePopup/HeroItemUI0/HeroLevelLabel"},
          {"Popup/AllExplorePopup.Commander", "AllExplorePopup/CommanderHeroItemUI0/HeroLevelLabel"},
          {"Popup/CorpsCreatePopup", "CorpsCreatePopup/Commander/HeroLevelLabel"},
          {"Popup/CorpsCreatePopup.Wedge", "CorpsCreatePopup/Cards/Hero702/HeroLevelLabel"},
          {"Popup/CorpsCreatePopup.Wedge", "CorpsCreatePopup/AverageLabel"}})
    {
        SCOPED_TRACE(figure);
        Samples::Find(sample)->open();
        m_Player.Until(figure);
        const std::string before = m_Player.Read(figure);
        Server().WithLord(
            [](const LocalServer::Seat& town)
            {
                for (auto& [id, hero] : town.holding.Heroes)
                    ++hero.Level;
            });
        ASK(TerritoryHeroList(callBack));
        Settle();
        EXPECT_NE(m_Player.Read(figure), before);
        PopupMgr().CloseAllPopup();
        m_Player.UntilGone(std::string(figure, std::string_view(figure).find('/')));
    }
}

TEST_F(HeroScreensTest, WhoIsHealedWhileAMarchIsSetUpCanJoinItAtOnce)
{
    Server().WithLord(
        [](const LocalServer::Seat& town)
        {
            for (const int heroID : {FOLLOWER, IDLE_WITH_UNITS})
                town.OwnHero(Hero(heroID)->m_HiredID)->HitPoints = 0;
        });
    ASK(TerritoryHeroList(callBack));
    Samples::Find("Popup/KingdomActionPopup")->open();
    Tap(RowOf(COMMANDER) + "Select");
    AnswerDialog();
    Tap("HeroHealingPopup/AllHealBtn");
    AnswerDialog();
    WaitAnswered(1);
    m_Player.Back();
    m_Player.Expect("KingdomActionPopup/ListUI", Hero(IDLE_WITH_UNITS)->Name());
}

TEST_F(HeroScreensTest, ARipeHeroTakesHisQuestOnceAndComesOutOfItAnother)
{
    constexpr int EVOLVED = 903;
    using Result = EvolveQuestForHeroCBData;
    const int64_t id = Hero(COMMANDER)->m_HiredID;
    const auto begin = [&] { return ASK(AddEvolveQuestForHero(id, callBack)).As<Result>()->EvolveQuestResCode; };
    EXPECT_NE(begin(), 0);

    int64_t rivalID = 0;
    Server().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            GainExperience(seat, *seat.OwnHero(id), 5'000'000'000);
            rivalID = Hire(seat, EVOLVED).ID;
        });
    EXPECT_EQ(begin(), Result::EVOLVEQUEST_FAIL_EXISTHERO);
    Server().WithLord([&](const LocalServer::Seat& seat) { seat.holding.Heroes.erase(rivalID); });

    ASK(TerritoryHeroList(callBack));
    Card::Show(Hero(COMMANDER));
    Tap("QuestUI/AcceptBtn");
    m_Player.Expect("PremiumQuestPopup", "The Pheasant Plumes");
    EXPECT_FALSE(m_Player.Sees("QuestUI/AcceptBtn"));
    EXPECT_NE(begin(), 0);

    Server().WithLord([](const LocalServer::Seat& seat) { Count(seat, GLEnum::QuestEndType::CrackCount, 3); });
    ASK(QuestList(callBack));
    const auto quests = User().GetUserQuestValidList(GLEnum::QuestType::CondCheck);
    const auto quest = FirstWith(quests, &UserQuestData::m_QuestData, Hero(COMMANDER)->EvolveQuestData());
    ASSERT_TRUE(quest);
    QuestActions::TakeReward(quest, {});
    m_Player.Expect("TempleNewHeroPopup/MainLabel", "Xiang Lie has grown stronger");
    ASSERT_TRUE(Hero(EVOLVED));
    EXPECT_EQ(Hero(EVOLVED)->m_HiredID, id);
    EXPECT_EQ(Hero(EVOLVED)->m_Level, 100);
    m_Player.Expect("HeroInfo/NameLabel", "Xiang Lie");
}

TEST_F(HeroScreensTest, ARefusedGreetingCanBeSentAgainAndAnEmptyOneResetsIt)
{
    OpenBuilding<CastleInfoPopup>(GLEnum::BuildingType::Castle, CastleInfoPopup::Tab::LordInfo);
    const auto greet = [&](const std::string& text)
    {
        Tap("GreetingUI");
        m_Player.Until("InputWithTipPopup/InputBGSprite");
        Settle();
        m_Player.Type("InputWithTipPopup/InputBGSprite", text);
        Tap("InputWithTipPopup/OK");
    };

    Server().Spoil(HeaderIDs::CHANGE_LORD_HERO_GREETING,
                   Fault::Answer(Json::Object(
                       {{"ResCode", 0}, {"ChangeResCode", ChangeLordHeroGreetingCBData::CHANGE_FAIL_INVALIDINPUT}})));
    greet("[b]Welcome");
    AnswerDialog();
    m_Player.Expect("GreetingUI", "A friend from afar");
    Tap("InputWithTipPopup/OK");
    m_Player.UntilGone("InputWithTipPopup");
    m_Player.Expect("GreetingUI", "[b]Welcome");

    greet("");
    AnswerDialog();
    m_Player.Expect("GreetingUI", Hero(LORD)->Greeting());
}

TEST_F(HeroScreensTest, TheTempleRenewsItselfOnceAndAVisitorIsChangedForHisLike)
{
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            RenewTemple(seat);
            seat.holding.TempleOffers = {IDLE};
        });
    OpenBuilding<TempleInfoPopup>(GLEnum::BuildingType::Temple, TempleInfoPopup::Tab::Employ);
    m_Player.Until("HeroItemUI0/ChangeBtn");
    const auto grades = []
    {
        std::multiset<int> all;
        for (const Ptr<HeroUnitData>& visitor : CurrTerritory()->m_TempleHeroList)
            all.insert(visitor->m_Grade);
        return all;
    };
    const auto visitors = CurrTerritory()->m_TempleHeroList;
    const auto gradesBefore = grades();
    Tap("HeroItemUI0/ChangeBtn");
    AnswerDialog();
    WaitAnswered(1);
    EXPECT_NE(CurrTerritory()->m_TempleHeroList, visitors);
    EXPECT_EQ(grades(), gradesBefore);

    const size_t asked = Sent(HeaderIDs::TEMPLE_HERO_LIST);
    Skip(TimeSpan::FromMinutes(4 * 60));
    WaitAnswered(5);
    EXPECT_EQ(Sent(HeaderIDs::TEMPLE_HERO_LIST), asked + 1);
    EXPECT_GT(CurrTerritory()->TempleHeroRemainingSeconds(), 3600);
}

TEST_F(HeroScreensTest, WhoHasPaidForOtherVisitorsSeesThemThoughTheReplyWasLost)
{
    OpenBuilding<TempleInfoPopup>(GLEnum::BuildingType::Temple, TempleInfoPopup::Tab::Employ);
    m_Player.Until("HeroItemUI0");
    const auto before = CurrTerritory()->m_TempleHeroList;
    Server().Spoil(HeaderIDs::UPDATE_TEMPLE_LIST, Fault::Drop());
    Tap("UpdateListBtn");
    AnswerDialog();
    AnswerDialog();
    WaitAnswered(1);
    std::set<int> shown, offered;
    for (const Ptr<HeroUnitData>& visitor : CurrTerritory()->m_TempleHeroList)
        shown.insert(visitor->m_ID);
    Server().WithLord([&](const LocalServer::Seat& seat)
                      { offered.insert(seat.holding.TempleOffers.begin(), seat.holding.TempleOffers.end()); });
    EXPECT_NE(CurrTerritory()->m_TempleHeroList, before);
    EXPECT_EQ(shown, offered);
}

TEST_F(HeroScreensTest, VisitorsWhoComeByThemselvesBehindTheQuestionAreNotPaidFor)
{
    OpenBuilding<TempleInfoPopup>(GLEnum::BuildingType::Temple, TempleInfoPopup::Tab::Employ);
    m_Player.Until("HeroItemUI0");
    Edit(CurrTerritory())->m_TempleFreeUpdateCount = 0;
    Tap("UpdateListBtn");
    m_Player.Until("AlertPopup/Btn00");
    Skip(TimeSpan::FromMinutes(4 * 60));
    AnswerDialog();
    WaitAnswered(2);
    EXPECT_EQ(Sent(HeaderIDs::UPDATE_TEMPLE_LIST), 0u);
}

TEST_F(HeroScreensTest, AVisitorWhoLeavesByHimselfBehindTheQuestionIsNotPaidFor)
{
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            RenewTemple(seat);
            seat.holding.TempleOffers = {IDLE};
        });
    OpenBuilding<TempleInfoPopup>(GLEnum::BuildingType::Temple, TempleInfoPopup::Tab::Employ);
    Tap("HeroItemUI0/ChangeBtn");
    m_Player.Until("AlertPopup/Btn00");
    Skip(TimeSpan::FromMinutes(4 * 60));
    AnswerDialog();
    WaitAnswered(2);
    EXPECT_EQ(Sent(HeaderIDs::CHANGE_TEMPLE_HERO), 0u);
}

TEST_F(HeroScreensTest, ThePriceOfRoomForMoreIsNamedAnewWhenItHasRisen)
{
    OpenBuilding<TempleInfoPopup>(GLEnum::BuildingType::Temple, TempleInfoPopup::Tab::Employ);
    Tap("CountPlusBtn");
    m_Player.Until("AlertPopup/Btn00");
    Edit(DM::Inst().ManageData())->m_HeroMaxPlusDiaCount *= 2;
    AnswerDialog();
    EXPECT_THAT(AnswerDialog(false), HasSubstr(std::to_string(CurrTerritory()->CurrHeroMaxPlusDiaCount())));
}

TEST_F(HeroScreensTest, TheRosterOpensAtAHeroWhoIsAskedFor)
{
    CurrTerritory()->ShowTargetHeroInfo(Hero(IDLE)->m_HiredID);
    m_Player.Expect("HeroInfo/NameLabel", Hero(IDLE)->Name());
    Tap("HeroCardProfilePopup/CloseBtn");
    m_Player.Until("[" + Hero(IDLE)->Name() + "]/ActionBtn");

    Tap("[Dispatch]");
    Tap("DispatchingBtn");
    EXPECT_THAT(AnswerDialog(), HasSubstr(Hero(SENT_AWAY)->Name()));
    m_Player.UntilGone("DispatchingBtn");
    Tap("HeroActionPopup/Btn00");
    m_Player.ScrollTo("HeroActionPopup/ListUI", "[" + Hero(SENT_AWAY)->Name() + "]/ActionBtn");
    Tap("[" + Hero(SENT_AWAY)->Name() + "]/ActionBtn");
    m_Player.Until("MilitaryMovementPopup/Immediate");
}

TEST_F(HeroScreensTest, TheRosterOpensAtWhomThePlayerHasFollowedToAnArmyBase)
{
    HeroActionPopup::Show(HeroActionPopup::Tab::ArmyBase);
    Tap("[Ma Teng-yun]/Portrait");
    AnswerDialog();
    ASSERT_TRUE(StepUntilScene(GLEnum::SceneType::ArmyBaseScene));
    m_Player.Expect("HeroInfo/NameLabel", "Ma Teng-yun");
}

TEST_F(HeroScreensTest, WhoFallsInAnArmyBaseWaitsForATavernAtHome)
{
    using namespace LocalServer;
    Server().WithLord(
        [](const Seat& seat)
        {
            seat.lord.Purse.erase(Resource::VIPPoint); // or the VIP level would heal one hero
            seat.holding.SlotOf(BuildingType::Temple)->Building = BuildingType::None;
            for (const Holding* base : seat.realm.HoldingsOf(seat.lord))
                if (base->IsArmyBase())
                {
                    seat.lord.CurrentID = base->ID;
                    seat.realm.FindHero(base->GovernorID)->HitPoints = 0;
                }
        });
    Restart();
    SignInAs("veteran");
    PopupMgr().ShowPopup<HeroHealingPopup>();
    Tap("HealingItemUI0/HealingBtn");
    EXPECT_EQ(AnswerDialog(), Printed(::Message::InjuredHeroCantHealMessage));
}

TEST_F(HeroScreensTest, WhoLeavesOnTheTotalPatrolLeavesThoseAtHomeInTheRoster)
{
    HeroActionPopup::Show(HeroActionPopup::Tab::Management);
    const std::string row = "[" + Hero(COMMANDER)->Name() + "]/ActionBtn";
    m_Player.Until(row);
    Tap("AllExploreBtn");
    Tap("ExploreBtn");
    m_Player.UntilGone("AllExplorePopup");
    EXPECT_FALSE(m_Player.Sees(row)) << "the list begins with those at home";
}

TEST_F(HeroScreensTest, WhoFallsInARaidGoesOnNoTotalPatrol)
{
    Open<AllExplorePopup>();
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            for (auto& [id, hero] : seat.holding.Heroes)
                if (hero.HeroID != IDLE)
                    hero.HitPoints = 0;
        });
    ASK(KingdomActionCheck(callBack, true));
    Tap("ExploreBtn");
    m_Player.UntilGone("AllExplorePopup");
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            const auto heroes = HeroesOf(seat, seat.realm.Marches.rbegin()->second);
            ASSERT_EQ(heroes.size(), 1u);
            EXPECT_EQ(heroes[0]->HeroID, IDLE);
        });
}

TEST_F(HeroScreensTest, APatrolThatHasBecomeTooLargeIsNotSent)
{
    PopupMgr().ShowPopup<HeroPatrolPopup>();
    for (const int heroID : {IDLE, IDLE_WITH_UNITS})
    {
        const std::string row = "[" + Hero(heroID)->Name() + "]/SelectBtn";
        m_Player.ScrollTo("HeroPatrolPopup/ListUI", row);
        Tap(row);
    }
    Edit(DM::Inst().ManageData())->m_PatrolHeroMaxCount = 1;
    Tap("HeroPatrolPopup/OKBtn");
    EXPECT_THAT(AnswerDialog(), HasSubstr("assign 1 champion"));
    EXPECT_EQ(Sent(HeaderIDs::HERO_PATROL_DEPLOY), 0);
}

TEST_F(HeroScreensTest, TheOddsOfAPatrolAreCutButNotShort)
{
    EXPECT_THAT(HeroViews::OddsText(std::nextafter(0.075f, 0.f)), HasSubstr("]7.5%"));
    EXPECT_THAT(HeroViews::OddsText(0.12349f), HasSubstr("]12.34%"));
}

TEST_F(HeroScreensTest, ThePatrolThatStandsTakesAnotherCommander)
{
    const int64_t next = Hero(IDLE)->m_HiredID;
    ASK(HeroPatrolDeploy(true, {Hero(IDLE_WITH_UNITS)->m_HiredID, next}, callBack));
    PopupMgr().ShowPopup<HeroPatrolPopup>();
    // Remove the patrol's leader, and choose him again, so that he comes after the other hero.
    m_Player.Expect("HeroItemUI0/NameLabel", Hero(IDLE_WITH_UNITS)->Name());
    Tap("HeroItemUI0/DeselectBtn");
    Tap("HeroItemUI0/SelectBtn");
    Tap("HeroPatrolPopup/OKBtn");
    m_Player.UntilGone("HeroPatrolPopup");
    EXPECT_EQ(CurrTerritory()->m_PatrolMasterHiredID, next);
}

TEST_F(HeroScreensTest, WhoIsDismissedThroughHisCardLeavesTheChoiceOfAPatrol)
{
    PopupMgr().ShowPopup<HeroPatrolPopup>();
    for (const int heroID : {IDLE, IDLE_WITH_UNITS})
    {
        m_Player.ScrollTo("HeroPatrolPopup/ListUI", RowOf(heroID) + "SelectBtn");
        Tap(RowOf(heroID) + "SelectBtn");
    }
    DismissThroughCard(IDLE_WITH_UNITS);
    Tap("HeroPatrolPopup/OKBtn");
    m_Player.UntilGone("HeroPatrolPopup");
}

TEST_F(HeroScreensTest, WhoIsDismissedThroughHisCardIsNotSentOnTheTotalPatrol)
{
    PopupMgr().ShowPopup<AllExplorePopup>();
    Tap("ChangeBtn");
    DismissThroughCard(IDLE_WITH_UNITS);
    Tap("ExploreBtn");
    m_Player.UntilGone("AllExplorePopup");
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
}

TEST_F(HeroScreensTest, WhoIsDismissedThroughHisCardTakesTheEditorOfHisUnitsAlong)
{
    Open<MilitaryCorpsPopup>([](auto& popup) { popup.m_SelectedHeroData = Hero(IDLE_WITH_UNITS); });
    for (const char* path : {"MilitaryCorpsPopup/Portrait", "UnhireBtn", "AlertPopup/Btn00"})
        Tap(path);
    m_Player.UntilGone("MilitaryCorpsPopup");
}

TEST_F(HeroScreensTest, WhoHasGotHisPostIsSeenThereThoughTheReplyWasLost)
{
    Open<HeroDeployBuildingPopup>(
        [](auto& popup)
        { popup.m_BuildingData = CurrTerritory()->GetLandData(GLEnum::BuildingType::Mine)->m_BuildingData; });
    const std::string row = "[" + Hero(IDLE)->Name() + "]/";
    Server().Spoil(HeaderIDs::HERO_BUILDING_DEPLOY, LocalServer::Fault::Drop());
    m_Player.ScrollTo("HeroDeployBuildingPopup/ListUI", row + "SelectBtn");
    Tap(row + "SelectBtn");
    AnswerDialog();
    m_Player.Until(row + "SelectedBtn");
}

TEST_F(HeroScreensTest, WhoIsDismissedWithHisItemsIsNotCalledASacrifice)
{
    static constexpr int SWORD = 1010;
    Server().WithLord([](const LocalServer::Seat& town)
                      { EXPECT_TRUE(PackItem(town, *town.OwnHero(Hero(IDLE)->m_HiredID), SWORD)); });
    ASK(TerritoryHeroList(callBack));
    Card::Show(Hero(IDLE));
    Tap("UnhireBtn");
    EXPECT_THAT(AnswerDialog(false), HasSubstr("The champion's items"));
}

TEST_F(HeroScreensTest, TheServerPostsAndDismissesOnlyWhoIsFree)
{
    const auto mine = CurrTerritory()->GetLandData(GLEnum::BuildingType::Mine)->m_LandIndex;
    for (const auto& [heroID, posted, dismissed] :
         {std::tuple(LORD, 3, 1), {FARMER, 3, 1}, {COMMANDER, 4, 1}, {SENT_AWAY, 2, 3}})
    {
        SCOPED_TRACE(heroID);
        const int64_t id = Hero(heroID)->m_HiredID;
        EXPECT_EQ(ASK(HeroBuildingDeploy(mine, id, callBack)).As<HeroBuildingDeployCBData>()->DeployResCode, posted);
        EXPECT_EQ(ASK(HeroPatrolDeploy(true, {id}, callBack)).As<HeroPatrolDeployCBData>()->DeployResCode, posted - 1);
        EXPECT_NE(ASK(HireLordHero(id, callBack)).As<HireLordHeroCBData>()->HireLordResCode, 0);
        EXPECT_EQ(ASK(DeleteTerritoryHero(id, callBack)).As<DeleteTerritoryHeroCBData>()->DeleteResCode, dismissed);
    }

    // After posting a hero, the client must have the same numbers as after loading the town again.
    const double rate = CurrTerritory()->Rate(Stock::Iron);
    ASK(HeroBuildingDeploy(mine, Hero(IDLE_WITH_UNITS)->m_HiredID, callBack));
    const auto figures = []
    {
        const TerritoryData& town = *CurrTerritory();
        return std::tuple(town.GetCorpsUnitCount(), town.Rate(Stock::Iron),
                          town.GetDeployLandHeroData(GLEnum::BuildingType::Mine)->m_HiredID);
    };
    const auto patched = figures();
    EXPECT_GT(CurrTerritory()->Rate(Stock::Iron), rate);
    EXPECT_NEAR(CurrTerritory()->RateFromEffectValue(Stock::Iron), CurrTerritory()->Rate(Stock::Iron), 0.01);
    ASK(TerritoryInfo(callBack));
    EXPECT_EQ(figures(), patched);
}
} // namespace
