#include "Project/Scenes/ShrineScene/ShrineScene.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Widget.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/HellArmy.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Rules.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildRecords.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Mail.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Network/Http/Protocol/Marches.h"
#include "Project/Network/Http/Protocol/Shop.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"
#include "Project/Popup/Shrines/TaxOfficeInfoPopup/TaxOfficeTaxRateUI.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::BuildingType;
using GLEnum::SceneType;
using LocalServer::Resource;
using LocalServer::Seat;
using namespace HeaderIDs;
using namespace testing;

namespace
{
class ShrineSceneTest : public SignedInTest
{
protected:
    void SetUp() override
    {
        SignedInTest::SetUp();
        SignInAs("veteran");
        Samples::EnterShrine();
    }

    static void OpenHall(BuildingType hall, int tab)
    {
        TerrShriScene::Current()->ShowBuildingInfoPopup(hall, CurrTerritory()->GetLandData(hall), tab);
        Settle();
    }
    // Sends a request straight to its rule, and returns the result code that the reply has under `key`.
    static int CodeOf(const Seat& seat, int protocolID, const std::string& request, const char* key)
    {
        return LocalServer::Rules::Play(seat, protocolID, *Json::Parse(request))->GetInt(key);
    }
};

struct Deed
{
    std::string name;
    BuildingType hall;
    int tab;
    std::vector<std::string> taps;
};

struct LostShrineTest : ShrineSceneTest, WithParamInterface<Deed>
{
};

TEST_P(LostShrineTest, TheNextDeedIsRefusedAndLeadsToThePrimaryTown)
{
    const Deed& deed = GetParam();
    OpenHall(deed.hall, deed.tab);
    m_Player.Until(deed.taps.front());
    std::vector<std::pair<LocalServer::Holding, int64_t>> seen;
    const auto lookAtPrimary = [&](const Seat& seat)
    { seen.emplace_back(seat.realm.Holdings.at(seat.lord.PrimaryID), seat.lord.Purse.at(Resource::Diamond)); };
    Server().WithLord(
        [&](const Seat& seat)
        {
            GiveUp(seat, seat.holding);
            lookAtPrimary(seat);
        });

    for (const std::string& button : deed.taps)
        m_Player.Tap(button);
    m_Player.Expect("AlertPopup", "has changed");
    Server().WithLord(lookAtPrimary);
    EXPECT_TRUE(seen[0] == seen[1]) << "it was done in the primary town instead";

    m_Player.Tap("AlertPopup/Btn00");
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    EXPECT_EQ(User().m_CurrTerritoryID, User().m_PrimaryTerritoryID);
    Server().WithLord([](const Seat& seat) { EXPECT_FALSE(seat.lord.IsAtLostShrine); });
}

INSTANTIATE_TEST_SUITE_P(
    , LostShrineTest,
    Values(Deed{"Lord", BuildingType::Shrine, 1, {"[Bai Yin]/HireBtn"}},
           Deed{"Rate", BuildingType::TaxOffice, 0, {"RateSlider", "TaxRateUI/OKBtn"}},
           Deed{"Tax", BuildingType::TaxOffice, 1, {"TaxItemUI0/ReceiveBtn"}},
           Deed{"Exchange",
                BuildingType::TaxOffice,
                2,
                {"MarketItemUI1/ResourceItemUI1/ProfileUI", "MarketItemUI1/Buy", "AlertPopup/Btn00"}},
           Deed{"Quest", BuildingType::HellGate, 1, {"[Bars for the Manor]/Accept"}},
           Deed{"Drill", BuildingType::BarracksPrimary, 1, {"[Militia]/Drill", "[+100]", "ArmUnitDrillPopup/OK"}},
           Deed{"Visitors", BuildingType::Temple, 1, {"UpdateListBtn", "AlertPopup/Btn00"}}),
    [](const auto& info) { return info.param.name; });

TEST_F(ShrineSceneTest, OnlyTheHellgateShowsALevelAndItIsThePresentOne)
{
    const auto title = [this] { return m_Player.Read("StateTab/CommonBuildingInfoUI/NameLabel"); };
    OpenHall(BuildingType::Delphi, 0);
    EXPECT_EQ(title(), CurrTerritory()->GetLandData(BuildingType::Delphi)->m_BuildingData->Name());
    m_Player.Back();
    Settle();
    OpenHall(BuildingType::HellGate, 0);
    Edit(CurrTerritory()->GetLandData(BuildingType::HellGate))->m_BuildingLevel = 7;
    CurrTerritory()->TerritoryBuildingStatusChangedCallBack.Raise();
    EXPECT_THAT(title(), EndsWith(" 7"));
}

TEST_F(ShrineSceneTest, TheStatusBoardsButtonsCloseTheGapOfThoseThatOnlyATownHas)
{
    m_Player.Tap("Btn05_Report");
    m_Player.Until("ReportInfoPopup/Attack");
    const auto boxOf = [this](const char* button) { return m_Player.Find(button)->Get<Widget>()->WorldRect(); };
    EXPECT_LT(boxOf("ReportInfoPopup/ReadyBtn").min.y - boxOf("ReportInfoPopup/Attack").max.y, 20);
}

TEST_F(ShrineSceneTest, NeitherAGiftNorAMarchOfALostShrineCountsForThePrimaryTown)
{
    const auto march = MakePtr<KingdomActionReqData>();
    march->m_ActionType = GLEnum::KingdomActionType::TotalExploration;
    march->SetStartTerritory(CurrTerritory());
    march->RegisterCorpsHero(CurrTerritory()->GetMovableHeroDataList(false).at(0));
    int64_t mailID = 0;
    Server().WithLord(
        [&](const Seat& seat)
        {
            mailID = SendMail(seat, seat.lord.ID, {.Gifts = {{Resource::Wood, 500}}}).ID;
            GiveUp(seat, seat.holding);
        });
    const double wood = CurrTerritory()->Count(Stock::Wood);
    const auto marches = AllMarches().TotalActionCount();

    EXPECT_EQ(ASK(MessageGift(mailID, 0, callBack)).As<MessageGiftCBData>()->GiftResCode,
              MessageGiftCBData::GIFT_FAIL_INVALIDSHRINE);
    EXPECT_EQ(ASK(KingdomActionStart(march, callBack)).As<KingdomActionStartCBData>()->ActionResCode,
              KingdomActionStartCBData::ACTION_FAIL_ABNORMAL);
    EXPECT_EQ(CurrTerritory()->Count(Stock::Wood), wood);
    EXPECT_EQ(AllMarches().TotalActionCount(), marches);

    // The game calls this function after the server has refused a march.
    HoldingSwitch::RefreshCurrTerritoryInfo();
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    EXPECT_EQ(ASK(MessageGift(mailID, 0, callBack)).As<MessageGiftCBData>()->GiftResCode, 0);
}

TEST_F(ShrineSceneTest, ANameBoughtForALostShrineIsNotGivenToThePrimaryTown)
{
    constexpr int TOWN_NAME = 404, LORD_NAME = 403;
    std::string name;
    Server().WithLord(
        [&](const Seat& seat)
        {
            GiveUp(seat, seat.holding);
            name = seat.realm.Holdings.at(seat.lord.PrimaryID).NameValue;
        });
    const int64_t diamonds = User().m_DiamondCount;
    EXPECT_EQ(ASK(BuyShopItem(TOWN_NAME, -1, "Cloud Hall", -1, callBack)).As<BuyShopItemCBData>()->BuyItemResCode,
              BuyShopItemCBData::BUY_FAIL_INVALID);
    EXPECT_EQ(User().m_DiamondCount, diamonds);
    Server().WithLord([&](const Seat& seat)
                      { EXPECT_EQ(seat.realm.Holdings.at(seat.lord.PrimaryID).NameValue, name); });
    EXPECT_EQ(ASK(BuyShopItem(LORD_NAME, -1, "Wanderer", -1, callBack)).As<BuyShopItemCBData>()->BuyItemResCode, 0);
}

TEST_F(ShrineSceneTest, ThePrimaryTownPaysNeitherTheGiftsNorTheMercenariesOfALostShrine)
{
    const auto gift = MakePtr<GuildResourceData>(GuildResourceData{GLEnum::GuildResourceType::Gold, 1000});
    const Ptr<KingdomLandData> village = User().GetUserTerrKLandList(GLEnum::KingdomLandType::FarmVil).at(0);
    constexpr int MERCENARY = 203;
    const auto storesOf = [](const Seat& seat)
    {
        const Seat town = AtHome(seat, seat.lord);
        return AmountOf(town, Resource::Gold) + AmountOf(town, Resource::Food);
    };
    double before = 0;
    Server().WithLord(
        [&](const Seat& seat)
        {
            GiveUp(seat, seat.holding);
            before = storesOf(seat);
        });
    EXPECT_EQ(ASK(GuildResourceDonation({gift}, callBack)).As<GuildResourceDonationCBData>()->DonationResCode,
              GuildResourceDonationCBData::DONATION_FAIL_INVALIDDATA);
    EXPECT_EQ(
        ASK(KingdomVilRecruit(village->m_Kingdom.m_KingdomID, village->m_LandIndex, MERCENARY, 50, nullptr, callBack))
            .As<KingdomVilRecruitCBData>()
            ->RecruitResCode,
        KingdomVilRecruitCBData::RECRUIT_FAIL_OTHERS);
    Server().WithLord([&](const Seat& seat) { EXPECT_NEAR(storesOf(seat), before, 20); });
}

TEST_F(ShrineSceneTest, WhoComesBackFromAPauseToAFallenShrineIsLedHome)
{
    Server().WithLord([](const Seat& shrine)
                      { CallHellArmy(shrine, shrine.holding, shrine.realm.Lords.begin()->first); });
    Skip(TimeSpan::FromHours(2));
    WaitAnswered(15);
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    EXPECT_EQ(User().m_CurrTerritoryID, User().m_PrimaryTerritoryID);
}

TEST_F(ShrineSceneTest, ABankruptLeagueSetsNoTax)
{
    Server().WithLord([](const Seat& seat) { GuildOf(seat)->BankruptcyTime = seat.now; });
    ASK(MyGuildInfo(callBack));
    OpenHall(BuildingType::TaxOffice, 0);
    m_Player.Expect("TaxRateUI", "bankruptcy");
    EXPECT_FALSE(m_Player.Sees("TaxRateUI/OKBtn"));
    EXPECT_EQ(ASK(SetShrineTaxRate(0.1f, callBack)).As<SetShrineTaxRateCBData>()->ChangeResCode,
              SetShrineTaxRateCBData::CHANGE_FAIL_INVALIDRATE);
}

TEST(TaxRateTest, AWholePercentageReadsAsItselfAndTheRestIsCutOff)
{
    for (int percent = 0; percent <= 100; ++percent)
        EXPECT_EQ(TaxOfficeTaxRateUI::GetTaxRatePercentValue(float(percent) / 100), percent);
    EXPECT_EQ(TaxOfficeTaxRateUI::GetTaxRatePercentValue(0.0259f), 2);
}

TEST_F(ShrineSceneTest, APromotionThatRanOutIsReadAnewWhenItsEditOrExtensionIsRefused)
{
    const auto showOneThatRanOut = [this]
    {
        ASK(SetShrineMessage("Good land.", callBack));
        OpenHall(BuildingType::Delphi, 1);
        m_Player.Until("PromoUI/EditBtn");
        Server().WithLord([](const Seat& seat) { seat.realm.Kingdoms[seat.holding.Place.KingdomID].MessageTerm = {}; });
        return User().m_DiamondCount;
    };
    const auto expectRefusal = [this](int64_t diamonds)
    {
        m_Player.Expect("AlertPopup", "already expired");
        m_Player.Tap("AlertPopup/Btn00");
        m_Player.Expect("ActionBtn", "Promote");
        EXPECT_EQ(User().m_DiamondCount, diamonds);
    };
    int64_t diamonds = showOneThatRanOut();
    for (const char* button : {"PromoUI/EditBtn", "AlertPopup/Btn00"})
        m_Player.Tap(button);
    m_Player.Until("InputPopup/OK");
    m_Player.Type("InputPopup/Input", "Better land.");
    m_Player.Tap("InputPopup/OK");
    expectRefusal(diamonds);

    m_Player.Back();
    Settle();
    diamonds = showOneThatRanOut();
    for (const char* button : {"ActionBtn", "AlertPopup/Btn00"})
        m_Player.Tap(button);
    expectRefusal(diamonds);
}

TEST_F(ShrineSceneTest, WordsWhoseReplyWasLostAreShownAndNotPaidForAgain)
{
    const auto diamonds = [this]
    {
        int64_t count = 0;
        Server().WithLord([&](const Seat& seat) { count = seat.lord.Purse.at(Resource::Diamond); });
        return count;
    };
    ASK(SetShrineMessage("Good land.", callBack));
    const int64_t left = diamonds() - Tuning().m_ShrineNoticeDiaCount - Tuning().m_ShrineMessageChangeDiaCount;
    OpenHall(BuildingType::Delphi, 0);
    Server().Spoil(SHRINE_NOTICE, Fault::Drop());
    Gateway().SetShrineNotice("Pay your tax.", Reply());
    AnswerDialog();
    m_Player.Expect("NoticeLabel", "Pay your tax.");
    ASK(SetShrineNotice("Pay your tax.", callBack));

    m_Player.Tap("TabButtons/Btn01");
    Server().Spoil(SHRINE_MESSAGE_EDIT, Fault::Drop());
    for (const char* button : {"PromoUI/EditBtn", "AlertPopup/Btn00"})
        m_Player.Tap(button);
    m_Player.Until("InputPopup/OK");
    m_Player.Erase("InputPopup/Input");
    m_Player.Type("InputPopup/Input", "Better land.");
    m_Player.Tap("InputPopup/OK");
    AnswerDialog();
    m_Player.Expect("PromoTab/MessageLabel", "Better land.");
    ASK(ShrineMessageChange("Better land.", callBack));
    EXPECT_EQ(diamonds(), left);

    Server().Spoil(SHRINE_MESSAGE_DELETE, Fault::Drop());
    for (const char* button : {"PromoTab/CancelBtn", "AlertPopup/Btn00"})
        m_Player.Tap(button);
    AnswerDialog();
    m_Player.Expect("ActionBtn", "Promote");
}

TEST_F(ShrineSceneTest, TheServerRefusesWhatNoClientOffers)
{
    Server().WithLord(
        [](const Seat& shrine)
        {
            using Taxing = SetShrineTaxRateCBData;
            const std::string own =
                Format(R"({{"KingdomID": {0}, "KingdomLandID": 0}})", shrine.holding.Place.KingdomID);
            const std::tuple<int, std::string, const char*, int> cases[] = {
                {SHRINE_TAXRATE, R"({"TaxRate": 0.16})", "ChangeResCode", Taxing::CHANGE_FAIL_INVALIDRATE},
                {SHRINE_TAXRATE, R"({"TaxRate": 0.01})", "ChangeResCode", Taxing::CHANGE_FAIL_INVALIDRATE},
                {SHRINE_TAXRATE, R"({"TaxRate": 0.15})", "ChangeResCode", 0},
                {SHRINE_TAXRATE, R"({"TaxRate": 0.02})", "ChangeResCode", Taxing::CHANGE_FAIL_TIME},
                {SHRINE_NOTICE, R"({"Notice": "x"})", "ChangeResCode", SetShrineNoticeCBData::CHANGE_FAIL_INVALIDINPUT},
                {SHRINE_MESSAGE_DELAY, "{}", "DelayResCode", ShrineMessageDelayCBData::DELAY_FAIL_INVALIDINPUT},
                {SHRINE_MESSAGE, R"({"Message": "Come"})", "ChangeResCode", 0},
                {SHRINE_MESSAGE, R"({"Message": "Come"})", "ChangeResCode",
                 SetShrineMessageCBData::CHANGE_FAIL_ALREADY},
                {SHRINE_TAX_RECEIVE, R"({"TaxTerritoryID": -1})", "ReceiveResCode",
                 ShrineTradeTaxReceiveCBData::RECV_FAIL_INVALIDTARGET},
                {KINGDOM_ACTION_CALL, own, "CallResCode", KingdomShrineCorpsCallCBData::CALL_FAIL_INVALID}};
            for (const auto& [id, request, key, code] : cases)
                EXPECT_EQ(CodeOf(shrine, id, request, key), code) << id << " " << request;

            // The lord can't scout this army, since it marches on somebody else's shrine.
            CallHellArmy(shrine, *LandAt(shrine, {LocalServer::KingdomID(0, 0), 0}).holding);
            const std::string scouting = Format(R"({{"FuncType": 1, "FuncValues": {{"ActionID": {0}}}}})",
                                                shrine.realm.HellArmies.begin()->first);
            EXPECT_EQ(CodeOf(shrine, TERRITORY_ETC_FUNCTION, scouting, "FuncResCode"),
                      TerritoryETCFunctionCBData::FUNC_FAIL_INVALIDTARGET);
        });
}

TEST_F(ShrineSceneTest, ATaxIsPaidOnceAndAtTheRateOfItsTime)
{
    const auto owed = [&]
    {
        ASK(ShrineTradeTaxList(callBack));
        return CurrTerritory()->GetNeighborTaxKLandDataList().front();
    };
    const auto collect = [&](int64_t townID)
    {
        // Wait for other replies, since one that comes later could bring back the old stock.
        WaitAnswered(1);
        const double before = CurrTerritory()->Count(Stock::Gold);
        Answer answer;
        Gateway().ShrineTradeTaxReceive(townID, answer);
        EXPECT_TRUE(StandStillUntil([&] { return bool(answer); }));
        return int64_t(CurrTerritory()->Count(Stock::Gold) - before);
    };
    ASK(SetShrineTaxRate(0.15f, callBack));
    const auto debtor = owed();
    EXPECT_EQ(collect(debtor->m_TerritoryID), debtor->m_TaxGoldCount);
    EXPECT_EQ(collect(debtor->m_TerritoryID), 0);
    // After three days, only one day's tax is due. But it is three times as high, since the tax rate is now 15 %
    // instead of 5 %.
    Skip(TimeSpan::FromHours(72));
    EXPECT_NEAR(collect(debtor->m_TerritoryID), 3 * debtor->m_TaxGoldCount, 0.1 * debtor->m_TaxGoldCount);
}

TEST_F(ShrineSceneTest, ADesertedShrineIsTakenAgainAfterItsWaitAndBeginsAnew)
{
    const int64_t shrineID = CurrTerritory()->m_TerritoryID, kingdomID = CurrTerritory()->m_KingdomID;
    // Give a hero an army that the guards of a free shrine can't withstand.
    Server().WithLord(
        [](const Seat& seat)
        {
            for (auto& [id, hero] : seat.realm.Holdings.at(seat.lord.PrimaryID).Heroes)
                if (hero.HeroID == 801)
                    hero.Units = {{202, 20'000}};
        });
    HoldingSwitch::GoToPrimary();
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    HoldingSwitch::RequestTargetKingdomMap(User().GetUserTerrKLandData(shrineID));
    ASSERT_TRUE(StepUntilScene(SceneType::KingdomScene));
    const auto play = [&](std::initializer_list<const char*> buttons)
    {
        for (const char* button : buttons)
        {
            m_Player.Tap(button);
            Settle();
        }
    };
    const char* const yes = "AlertPopup/Btn00";
    play({"Land00", "KingdomLandInfoPopup/TerritoryAbandon", yes, yes});
    m_Player.UntilGone("Land00/NoticeUI");

    play({"Land00", "KingdomLandInfoPopup/Attack", "[Han Tie-qi]/Select", "CorpsUI/OkBtn", "ResUI/LordBtn",
          "[Master He-yu]/Select", "CorpsUI/OkBtn", "ResUI/OkBtn"});
    m_Player.Expect("AlertPopup", "cooldown");
    play({yes, yes, "ResUI/OkBtn", yes});
    Skip(TimeSpan::FromMinutes(10));
    WaitAnswered(3);

    Samples::EnterShrine();
    EXPECT_EQ(CurrTerritory()->m_KingdomID, kingdomID);
    EXPECT_EQ(CurrTerritory()->GetLordHero()->m_ID, 802);
    m_Player.Expect("Land01/NameLabel", "Phantom Manor  1");
    OpenHall(BuildingType::TaxOffice, 0);
    // A conquered shrine starts with the lowest tax rate.
    m_Player.Expect("CurrentLabel", ": 2%");
    play({"RateSlider", "TaxRateUI/OKBtn", "TabButtons/Btn01"});
    m_Player.Until("TaxItemUI0/NothingBtn");
}

TEST_F(ShrineSceneTest, AShrineThatTheTurbansTakeIsNobodysAndItsHeroesGoHome)
{
    LocalServer::Place place;
    int64_t governorID = 0;
    Server().WithLord(
        [&](const Seat& shrine)
        {
            place = shrine.holding.Place;
            governorID = shrine.holding.GovernorID;
            CallHellArmy(shrine, shrine.holding, shrine.realm.Lords.begin()->first);
        });
    UserInfoData::KingdomActionDataUpdate();
    WaitAnswered(1);
    Skip(TimeSpan::FromMinutes(59.9));
    WaitAnswered(8);
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    EXPECT_TRUE(CurrTerritory()->GetHeroData(governorID));
    Server().WithLord(
        [&](const Seat& seat)
        {
            EXPECT_FALSE(LandAt(seat, place).holding);
            EXPECT_EQ(seat.realm.HomeOf(governorID)->ID, seat.lord.PrimaryID);
            EXPECT_EQ(DecreesOf(seat, place.KingdomID).TaxRate, 0);
        });
}

TEST_F(ShrineSceneTest, SupportForAPalaceThatHasFallenMeanwhileBarsNoAttackOnABanditsCamp)
{
    constexpr int CAMP = 21;
    HoldingSwitch::GoToPrimary();
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    Server().WithLord(
        [](const Seat& seat)
        {
            const LocalServer::Place palace{LocalServer::KingdomID(0, 0), LocalServer::SHRINE_LAND};
            const auto hero =
                std::ranges::find(seat.holding.Heroes, 105, [](const auto& entry) { return entry.second.HeroID; });
            LocalServer::Grant(seat, Resource::Food, 100'000);
            const Json request =
                LocalServer::MarchRequest(GLEnum::KingdomActionType::Dispatch, palace, {hero->second.ID});
            ASSERT_EQ(LocalServer::Rules::Play(seat, KINGDOM_ACTION_START, request)->GetInt("ActionResCode"), 0);
            GiveUp(seat, *LandAt(seat, palace).holding);
        });
    m_Player.Tap("ButtonPanel/Kingdom");
    ASSERT_TRUE(StepUntilScene(SceneType::KingdomScene));
    const auto marches = AllMarches().GetActionDataList().size();
    Open<KingdomLandInfoPopup>(
        [](auto& popup)
        { popup.m_SelectedLandData = User().CurrKingdomData()->GetLandDataAtIndex(GLEnum::KingdomLandIndex(CAMP)); });
    for (const char* button : {"KingdomLandInfoPopup/Attack", "[Han Tie-qi]/Select", "CorpsUI/OkBtn", "ResUI/OkBtn"})
        m_Player.Tap(button);
    EXPECT_TRUE(StepUntil([&] { return AllMarches().GetActionDataList().size() > marches; })) << m_Player.Tree();
}
} // namespace
