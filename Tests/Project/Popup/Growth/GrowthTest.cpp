#include "Engine/Interface/Label.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Popup/Equipment/HeroItemActionPopup/HeroItemActionPopup.h"
#include "Project/Popup/Equipment/HeroItemEnchantPopup/HeroItemEnchantPopup.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Growth/HeroAttrTransPopup/HeroAttrTransPopup.h"
#include "Project/Popup/Growth/HeroSkillTransPopup/HeroSkillTransActionPopup.h"
#include "Project/Popup/Growth/HeroTrainingPopup/HeroTrainingPopup.h"
#include "Project/Popup/Growth/TrainingHeroInfoPopup/TrainingHeroInfoPopup.h"
#include "Project/Popup/Screen.h"
#include "Tests/Support/SignedInTest.h"

#include <random>

using namespace GrowthViews;
using enum GLEnum::ItemStoreType;
using LocalServer::Fault;
using LocalServer::Seat;

namespace
{
class GrowthTest : public SignedInTest
{
protected:
    // Each item's store, slot, ID (`m_ItemGainedID`) and count.
    using Layout = std::set<std::tuple<GLEnum::ItemStoreType, int, int64_t, int>>;

    static Hero Owned(int heroID) { return CurrTerritory()->GetHeroDataByHeroID(heroID); }

    static TerritoryData::ItemList AllItems(const Hero& hero)
    {
        TerritoryData::ItemList all = CurrTerritory()->GetTerritoryStorageItemDataList(hero.Get());
        std::ranges::copy(CurrTerritory()->GetHeroInventoryItemDataList(*hero), std::back_inserter(all));
        std::ranges::copy(CurrTerritory()->GetHeroEquipItemDataList(*hero), std::back_inserter(all));
        return all;
    }

    static OwnedItem ItemOf(const Hero& hero, int itemID, GLEnum::ItemStoreType store)
    {
        for (const auto& entry : AllItems(hero))
            if (entry->m_ItemGainedData->m_ItemID == itemID && entry->m_ItemStoreType == store)
                return {entry->m_ItemGainedData->m_HeroItemData, entry, hero};
        throw std::logic_error("no such item");
    }

    static std::map<int, int> Totals(const Hero& hero)
    {
        std::map<int, int> totals;
        for (const auto& entry : AllItems(hero))
            totals[entry->m_ItemGainedData->m_ItemID] += entry->m_ItemCount;
        return totals;
    }

    void Luck(double luck)
    {
        Server().Change([=](LocalServer::Conditions& conditions) { conditions.luck = luck; });
    }

    // Expects client and server to agree on the hero, his items, the storage, the diamonds and the gold.
    void ExpectAgreement(const Hero& hero)
    {
        Layout shown, kept;
        for (const auto& entry : AllItems(hero))
            shown.emplace(entry->m_CurItemStoreType, entry->m_CurSlotID, entry->m_ItemGainedID, entry->m_ItemCount);
        Server().WithLord(
            [&](const Seat& seat)
            {
                const LocalServer::Hero& twin = seat.holding.Heroes.at(hero->m_HiredID);
                for (const auto& items : {seat.holding.Items, twin.Items})
                    for (const LocalServer::Item& item : items)
                        kept.emplace(item.Store, item.Slot, item.ID, item.Count);
                EXPECT_EQ(std::tuple(hero->m_Level, hero->m_ExpPoint, hero->m_HitPoint),
                          std::tuple(twin.Level, twin.Experience, twin.HitPoints));
                for (const LocalServer::Skill& skill : twin.Skills)
                    if (const auto known = hero->GetLearnedSkillDataBySlot(skill.Slot, false))
                        EXPECT_EQ(known->m_SkillID, skill.SkillID);
                EXPECT_EQ(User().m_DiamondCount, seat.lord.Purse[LocalServer::Resource::Diamond]);
                EXPECT_NEAR(CurrTerritory()->Count(Stock::Gold),
                            LocalServer::AmountOf(seat, LocalServer::Resource::Gold), 10);
            });
        EXPECT_EQ(shown, kept);
    }

    int Transfer(const Hero& hero)
    {
        const TerritoryData& holding = *CurrTerritory();
        const auto send = [&](NetCallBack callBack)
        {
            Gateway().HeroItemTransfer(hero->m_HiredID, holding.GetStorageItemInfoList(hero.Get()),
                                       holding.GetEquipItemInfoList(*hero), holding.GetInvenItemInfoList(*hero),
                                       callBack);
        };
        return Ask(send).As<HeroItemTransferCBData>()->TransResCode;
    }

    static Ptr<HeroItemConsumeCBData> Use(const OwnedItem& item)
    {
        Ptr<HeroItemConsumeCBData> used;
        ItemActions::Use(item,
                         [&](const HeroItemConsumeCBData& result) { used = MakePtr<HeroItemConsumeCBData>(result); });
        WaitAnswered(1);
        return used;
    }
};

TEST_F(GrowthTest, NoSequenceOfMovesLosesOrDoublesAnItem)
{
    SignInAs("stocked");
    const Hero hero = Owned(706);
    const std::map<int, int> totals = Totals(hero);
    std::mt19937 dice(7);
    std::set<int> codes;
    for (int round = 0; round < 40; ++round)
    {
        for (int moves = 1 + int(dice() % 3); moves > 0; --moves)
        {
            const TerritoryData::ItemList items = AllItems(hero);
            ITerritoryHeroItemData& item = *Edit(items[dice() % items.size()]);
            CurrTerritory()
                ->MovesOf(hero->m_HiredID)
                .TransItemPosition(item, GLEnum::ItemStoreType(dice() % 3), 1 + int(dice() % item.m_ItemCount),
                                   int(dice() % 10));
        }
        codes.insert(Transfer(hero));
        ExpectAgreement(hero);
        ASSERT_EQ(Totals(hero), totals);
    }
    EXPECT_THAT(codes, testing::IsSupersetOf({0, 3}));
    TakeWarnings();
}

TEST_F(GrowthTest, WhatHasJustComeIntoTheWarehouseOrLeftItHindersNoMove)
{
    SignInAs("stocked");
    const Hero hero = Owned(706);
    const int64_t rice = ItemOf(hero, 2003, Storage).m_TerritoryHeroItemData->m_ItemGainedID;
    const int riceCount = CurrTerritory()->GetTerritoryStorageItemData(rice)->m_ItemCount;
    const int64_t sword = ItemOf(hero, 1010, Storage).m_TerritoryHeroItemData->m_ItemGainedID;
    constexpr int64_t SPEAR = 999'999;
    Server().WithLord(
        [&](const Seat& seat)
        {
            std::ranges::find(seat.holding.Items, rice, &LocalServer::Item::ID)->Count += 3;
            seat.holding.Items.push_back({.ID = SPEAR, .ItemID = 1022, .Slot = 20});
            std::erase_if(seat.holding.Items, [=](const LocalServer::Item& item) { return item.ID == sword; });
        });
    CurrTerritory()
        ->MovesOf(hero->m_HiredID)
        .TransItemPosition(*ItemOf(hero, 1022, Inventory).m_TerritoryHeroItemData, Equiped, 1, 4);
    EXPECT_EQ(Transfer(hero), 0);
    EXPECT_EQ(CurrTerritory()->GetTerritoryStorageItemData(rice)->m_ItemCount, riceCount + 3);
    EXPECT_TRUE(CurrTerritory()->GetTerritoryStorageItemData(SPEAR));
    EXPECT_FALSE(CurrTerritory()->GetTerritoryStorageItemData(sword));
}

TEST_F(GrowthTest, EquipmentCountsAtOnceAndSurvivesTheUseOfAStackThatWasMoved)
{
    SignInAs("stocked");
    const Hero hero = Owned(706);
    const int attack = hero->AttackPoint();
    CurrTerritory()
        ->MovesOf(hero->m_HiredID)
        .TransItemPosition(*ItemOf(hero, 1022, Inventory).m_TerritoryHeroItemData, Equiped, 1, 4);
    CurrTerritory()
        ->MovesOf(hero->m_HiredID)
        .TransItemPosition(*ItemOf(hero, 2001, Inventory).m_TerritoryHeroItemData, Inventory, 2, 9);
    EXPECT_GT(hero->AttackPoint(), attack);
    ASSERT_TRUE(Use(ItemOf(hero, 2001, Inventory)));
    EXPECT_EQ(Transfer(hero), 0);
    ExpectAgreement(hero);

    const Hero lord = Owned(105);
    CurrTerritory()
        ->MovesOf(lord->m_HiredID)
        .TransItemPosition(*ItemOf(lord, 1010, Equiped).m_TerritoryHeroItemData, Inventory, 1, 0);
    EXPECT_EQ(Transfer(lord), HeroItemTransferCBData::TRANSFER_FAIL_LORD);
}

TEST_F(GrowthTest, ChestsLettersAndBarriersGiveWhatTheyPromise)
{
    SignInAs("stocked");
    const Hero hero = Owned(706);
    for (const auto& [luck, drawn] : {std::pair(0.0, 2001), {0.999, 1300026}})
    {
        Luck(luck);
        EXPECT_EQ(Use(ItemOf(hero, 2301, Storage))->RewardHeroItemData->m_ItemID, drawn);
        ExpectAgreement(hero);
    }
    EXPECT_GE(DM::Inst().GetHeroUnitData(Use(ItemOf(hero, 2401, Storage))->HeroID)->m_Grade, 3);
    ASSERT_TRUE(CurrTerritory()->IsNormalState());
    ASSERT_TRUE(Use(ItemOf(hero, 2101, Storage)));
    EXPECT_NEAR(CurrTerritory()->GetShieldRemainSeconds(), 8 * 3600, 5);
}

TEST_F(GrowthTest, SeveralItemsGoToOneHeroAndJoinHisStack)
{
    SignInAs("stocked");
    const Hero hero = Owned(706);
    bool isParentClosed = false;
    Open<HeroItemActionPopup>(
        [&](HeroItemActionPopup& popup)
        {
            for (const int itemID : {1010, 2003, 2301})
                popup.m_SelectGaindIDSet.insert(ItemOf(hero, itemID, Storage).m_TerritoryHeroItemData->m_ItemGainedID);
            popup.m_CloseParentPopupCallBack = [&] { isParentClosed = true; };
        });
    m_Player.Tap("OKBtn");
    EXPECT_FALSE(CurrTerritory()->MovesOf(hero->m_HiredID).IsExistHeroItemTransData());
    m_Player.Tap("[Hei Sha]/BGSprite");
    m_Player.Tap("OKBtn");
    m_Player.UntilGone("HeroItemActionPopup");
    EXPECT_TRUE(isParentClosed);
    EXPECT_EQ(hero->GetInvenItemDataCount(), 7);
    EXPECT_EQ(ItemOf(hero, 2003, Inventory).m_TerritoryHeroItemData->m_ItemCount, 10);
    ExpectAgreement(hero);
}

TEST_F(GrowthTest, AFailedEnchantCostsItsPriceAndALostReplyLeavesTheButtonsAlive)
{
    SignInAs("veteran");
    const OwnedItem spear = ItemOf(Owned(801), 1024, Equiped);
    const int silk = User().m_WindCount;
    HeroItemEnchantPopup::Show(spear);
    Server().Spoil(HeaderIDs::HERO_ITEM_ENCHANT, Fault::Refuse(CommonCBData::FAIL));
    m_Player.Tap("NormalBtn");
    AnswerDialog();
    AnswerDialog();

    Luck(0.999);
    m_Player.Tap("SpecialBtn");
    AnswerDialog();
    m_Player.Until("FailSprite");
    EXPECT_EQ(spear.EnchantValue(), 5);
    EXPECT_EQ(silk - User().m_WindCount, DM::Inst().GetItemEnchantData(6, GLEnum::ItemGrade::Legend)->m_ReqEssence);
    ExpectAgreement(Owned(801));
}

TEST_F(GrowthTest, AfterALostReplyAnItemShowsItsNewLevelAndPrice)
{
    SignInAs("veteran");
    Luck(0);
    HeroItemEnchantPopup::Show(ItemOf(Owned(801), 1024, Equiped));
    m_Player.Expect("HeroItemEnchantPopup/NameLabel", "+5");
    Server().Spoil(HeaderIDs::HERO_ITEM_ENCHANT, Fault::Drop());
    m_Player.Tap("NormalBtn");
    AnswerDialog();
    AnswerDialog();
    m_Player.Expect("HeroItemEnchantPopup/NameLabel", "+6");
    m_Player.Expect("NormalBtn/Costs",
                    std::to_string(DM::Inst().GetItemEnchantData(7, GLEnum::ItemGrade::Legend)->m_ReqEssence));
}

TEST_F(GrowthTest, ADrillEndsWhereItsItemsDoAndTakesThemFromTheWarehouse)
{
    SignInAs("veteran");
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            for (auto& [id, own] : seat.holding.Heroes)
                if (own.HeroID == 602)
                    own.Level = 30, own.Experience = 0; // at this level, using a drill card also costs an item
        });
    Restart();
    SignInAs("veteran");
    const Hero hero = Owned(602);
    const DrillPlan::Limit limit = DrillPlan::LimitFor(*hero, *CurrTerritory());
    EXPECT_EQ(std::pair(limit.cards, limit.cause), std::pair(3, DrillPlan::LIMIT_CAUSE::ITEM));
    EXPECT_EQ(Ask([&](NetCallBack callBack) { Gateway().HeroDrill(hero->m_HiredID, 4, callBack); })
                  .As<HeroDrillCBData>()
                  ->DrillResCode,
              HeroDrillCBData::HERODRILL_LACK_ITEM);

    const DrillPlan plan(*hero, 3);
    Open<HeroTrainingPopup>([&](HeroTrainingPopup& popup) { popup.m_HeroUnitData = hero; });
    m_Player.Tap("MaxBtn");
    m_Player.Tap("DrillOK");
    EXPECT_TRUE(StepUntil([&] { return hero->m_ExpPoint == plan.expPoint; }));
    EXPECT_EQ(CurrTerritory()->GetTerritoryStorageItemCount(1300026), 0);
    ExpectAgreement(hero);
}

TEST_F(GrowthTest, TheTicketsChosenForADrillStayWhenABoostEnds)
{
    SignInAs("veteran");
    Samples::Find("Popup/HeroTrainingPopup")->open();
    m_Player.Tap("MaxBtn");
    const std::string chosen = m_Player.Read("HeroTrainingPopup/CountLabel");
    ASSERT_NE(chosen, "x 1");
    // The request that the game sends when a boost ends.
    ASK(TerritoryItemUsingList(callBack));
    EXPECT_EQ(m_Player.Read("HeroTrainingPopup/CountLabel"), chosen);
}

TEST_F(GrowthTest, ADrillThatThePlayerCannotPayShowsWhatIsLackingInRed)
{
    SignInAs("veteran");
    const auto isRed = [this](std::string_view label)
    {
        const Ref<Label> count = m_Player.Find(label)->Get<Label>();
        return count->Text() == StringUtil::Colored(CLConst::LACK_RESOURCES_COLOR, count->PrintedText());
    };
    Edit(CurrTerritory())->SetCount(Stock::Gold, 100);
    Edit(CurrTerritory())->AddTerritoryStorageItemCount(1300026, -3);
    Open<HeroTrainingPopup>([](HeroTrainingPopup& popup) { popup.m_HeroUnitData = Owned(602); });
    EXPECT_TRUE(isRed("Gold/AfterLabel"));
    EXPECT_TRUE(isRed("HeroTrainingPopup/count_after"));
    EXPECT_FALSE(isRed("Card/AfterLabel"));
}

TEST_F(GrowthTest, ADrillWhoseReplyWasLostIsNotOfferedAgain)
{
    SignInAs("veteran");
    const Hero hero = Owned(602);
    Open<HeroTrainingPopup>([&](HeroTrainingPopup& popup) { popup.m_HeroUnitData = hero; });
    m_Player.Tap("HeroTrainingPopup/Pack1");
    ASSERT_EQ(m_Player.Read("HeroTrainingPopup/CountLabel"), "x 5");
    Server().Spoil(HeaderIDs::HERO_DRILL, Fault::Drop());
    const int64_t before = hero->TotalExpPoint();
    m_Player.Tap("DrillOK");
    AnswerDialog();
    ASSERT_TRUE(StepUntil([&] { return hero->TotalExpPoint() > before; }));
    EXPECT_EQ(m_Player.Read("HeroTrainingPopup/CountLabel"), "x 1");
}

TEST_F(GrowthTest, WhoClosesTheDrillBeforeTheBarIsFullStillReadsWhatTheChampionHasLearned)
{
    SignInAs("veteran");
    const Hero hero = Owned(602);
    Edit(hero)->m_Level = 9; // the next legacy comes at level 10
    Open<HeroTrainingPopup>([&](HeroTrainingPopup& popup) { popup.m_HeroUnitData = hero; });
    m_Player.Tap("DrillOK");
    m_Player.Until("HeroTrainingPopup/InfoLabel");
    m_Player.Press("DrillCancel");
    m_Player.Expect("HeroNewSkillInfoPopup", "Drillmaster");
}

TEST_F(GrowthTest, WhoHasDrilledUpToTheHighestLevelReadsThat)
{
    SignInAs("veteran");
    const Hero hero = Owned(602);
    Edit(hero)->m_Level = Tuning().m_HeroMaxLevel;
    Open<HeroTrainingPopup>([&](HeroTrainingPopup& popup) { popup.m_HeroUnitData = hero; });
    m_Player.Tap("DrillOK");
    EXPECT_THAT(AnswerDialog(), testing::HasSubstr("max level"));
}

TEST_F(GrowthTest, ASkillPaidInGoldFailsOrPassesAndItsGiverMayStay)
{
    SignInAs("veteran");
    const Hero giver = Owned(702), target = Owned(105);
    const std::tuple<double, int, const char*, int, bool> TRIES[] = {
        {0.999, 0, "Fail", 251, true}, {0.0, 0, "Great Success", 212, true}, {0.5, 1, "Success", 292, false}};
    for (const auto& [luck, slotID, title, skillID, stays] : TRIES)
    {
        Luck(luck);
        HeroSkillTransActionPopup& popup = *PopupMgr().ShowPopup<HeroSkillTransActionPopup>();
        static_cast<HeroTransmission&>(popup) = {giver, target, slotID, 0};
        popup.m_SelectedPaymentType = GLEnum::SkillTransPayType::Gold;
        m_Player.Tap("OKBtn");
        m_Player.UntilGone("OKBtn");
        m_Player.Back(); // too early: the cards still spin
        m_Player.Expect("HeroSkillTransActionPopup/TitleLabel", title);
        EXPECT_EQ(SkillIn(target, 0)->m_ID, skillID);
        EXPECT_EQ(bool(Owned(702)), stays);
        ExpectAgreement(target);
        m_Player.Back();
        m_Player.UntilGone("HeroSkillTransActionPopup");
    }
}

TEST_F(GrowthTest, AClosedSlotLooksOtherThanOneThatALegacyHasLeft)
{
    SignInAs("veteran");
    ASK(HeroSkillTransmission(Owned(105)->m_HiredID, 0, Owned(702)->m_HiredID, 1, GLEnum::SkillTransPayType::Diamond,
                              callBack));
    Samples::Find("Popup/HeroSkillTransPopup")->open();
    m_Player.Until("TransHeroUI/Slot03");
    EXPECT_GT(m_Player.Find("TransHeroUI/Slot01")->Alpha(), m_Player.Find("TransHeroUI/Slot03")->Alpha());
}

TEST_F(GrowthTest, ALegacyThatTheReceiverHasAlreadyIsRefusedBeforeTheQuestionOfItsPrice)
{
    SignInAs("veteran");
    Edit(Owned(702)->GetLearnedSkillDataBySlot(1, true))->m_SkillID = SkillIn(Owned(703), 0)->m_ID;
    Samples::Find("Popup/HeroSkillTransPopup")->open();
    for (const char* path : {"TransHeroUI/Slot01", "TargetHeroUI/Slot00", "BaseUI/OK"})
        m_Player.Tap(path);
    EXPECT_THAT(AnswerDialog(), testing::HasSubstr("same type of legacy"));
}

TEST_F(GrowthTest, WhoseLegacySilverCannotMoveIsTheReasonToPaySycees)
{
    SignInAs("veteran");
    Samples::Find("Popup/HeroSkillTransPopup")->open();
    for (const char* path : {"TransHeroUI/Slot01", "TargetHeroUI/Slot00", "BaseUI/OK", "HeroSkillTransConfirmPopup/OK"})
        m_Player.Tap(path);
    for (const auto section : {GLEnum::HeroSectionType::NPC, GLEnum::HeroSectionType::Unique})
    {
        Edit(Owned(702))->m_HeroSection = section;
        m_Player.Tap("AdvanceUI/Gold");
        EXPECT_THAT(AnswerDialog(), testing::HasSubstr("only with Sycees"));
    }
}

TEST_F(GrowthTest, WhoHasAPostIsNoSacrifice)
{
    SignInAs("veteran");
    const Ref<TrainingHeroInfoPopup> hall = PopupMgr().ShowPopup<TrainingHeroInfoPopup>();
    hall->m_SelectedLandData = CurrTerritory()->GetLandData(GLEnum::BuildingType::TrainingHero);
    hall->SetActiveTab(int(GLEnum::TrainingHeroInfoType::ExpOrSkillTrans));
    m_Player.Until("ExpUI");
    for (const Hero& hero : {CurrTerritory()->GetLordHero(), Owned(101)})
    {
        Edit(hero)->m_IsDeleteLock = false;
        hall->AddSource(hero);
        EXPECT_THAT(AnswerDialog(), testing::HasSubstr("assigned in Legion or Building"));
        EXPECT_FALSE(hall->IsSource(*hero));
    }

    // A hero who is sent away while the list is open gets the button "Dispatching". It opens the list of the heroes who
    // are away.
    const Hero gone = Owned(105);
    Edit(Edit(CurrTerritory())->m_DispatchDataDict.Set(99, MakePtr<DispatchHeroData>()))->m_HiredID = gone->m_HiredID;
    const std::string row = "[" + gone->Name() + "]";
    m_Player.ScrollTo("HallUI/ListUI", row + "/Dispatching");
    m_Player.Tap(row + "/Dispatching");
    m_Player.Until("HeroActionPopup");
}

TEST_F(GrowthTest, WhoHasNothingMoreToLearnTakesNoPlaceInTheAcademy)
{
    SignInAs("veteran");
    const Ref<TrainingHeroInfoPopup> hall = PopupMgr().ShowPopup<TrainingHeroInfoPopup>();
    hall->m_SelectedLandData = CurrTerritory()->GetLandData(GLEnum::BuildingType::TrainingHero);
    constexpr int TRAINING = int(GLEnum::TrainingHeroInfoType::Training);
    hall->SetSubTab(TRAINING, 1);
    hall->SetActiveTab(TRAINING);
    const Hero master = Owned(105);
    Edit(master)->m_Level = Tuning().m_HeroMaxLevel;
    m_Player.Until("SpecialUI");
    hall->ChooseTarget(master);
    m_Player.Tap("SpecialUI/TrainingBtn");
    EXPECT_THAT(AnswerDialog(), testing::HasSubstr("max level"));
}

TEST_F(GrowthTest, AnItemForTownsIsNotUsedInAPalace)
{
    constexpr int GOVERNOR = 802, HIRED_BUILDERS = 2102;
    SignInAs("veteran");
    Server().WithLord(
        [&](const Seat& seat)
        {
            for (LocalServer::Holding* home : seat.realm.HoldingsOf(seat.lord))
                for (auto& [id, hero] : home->Heroes)
                    if (hero.HeroID == GOVERNOR)
                        EXPECT_TRUE(PackItem(seat, hero, HIRED_BUILDERS));
        });
    Samples::EnterShrine();
    EXPECT_FALSE(Use(ItemOf(Owned(GOVERNOR), HIRED_BUILDERS, Inventory)));
    EXPECT_THAT(AnswerDialog(), testing::HasSubstr("in a Palace"));
}

TEST_F(GrowthTest, ACancelledTransmissionCostsExperienceAlsoWhenItsPopupIsGone)
{
    SignInAs("transmitting");
    for (const char* path : {"[Hei Sha]/SelectBtn", "TransBtn", "Btn00", "TransPropertyUI/Cancel"})
        m_Player.Tap(path);
    const Hero sacrifice = Owned(706);
    const int64_t before = sacrifice->TotalExpPoint();
    Server().Spoil(HeaderIDs::HERO_ATTRIBUTE_TRANS_CANCEL, Fault::Hold());
    m_Player.Tap("Btn00");
    m_Player.UntilGone("AlertPopup");
    PopupMgr().CloseAllPopup();
    m_Player.UntilGone("HeroAttrTransPopup");
    EXPECT_TRUE(StepUntil([&] { return Server().Release(), sacrifice->TotalExpPoint() < before; }));
}

TEST_F(GrowthTest, WhoBelongsToALegionIsNoSacrificeForATalentAndThePlayerIsToldSo)
{
    SignInAs("veteran");
    Open<HeroAttrTransPopup>();
    m_Player.Tap("[Meng Biao]/SelectBtn");
    EXPECT_THAT(AnswerDialog(), testing::HasSubstr("building or legion"));
    EXPECT_FALSE(m_Player.Sees("TransBtn"));
}

TEST_F(GrowthTest, AnAttributeThatIsPaidForComesUpThoughTheReplyWasLost)
{
    SignInAs("transmitting");
    Server().Spoil(HeaderIDs::HERO_ATTRIBUTE_TRANS_INFO, Fault::Drop());
    for (const char* path : {"[Hei Sha]/SelectBtn", "TransBtn", "Btn00"})
        m_Player.Tap(path);
    AnswerDialog();
    m_Player.Until("TransPropertyUI/OK");
    EXPECT_EQ(CurrTerritory()->m_AttrTransHiredID, Owned(706)->m_HiredID);
}

TEST_F(GrowthTest, TheScreenOfATransmissionStaysBehindItsSuccess)
{
    SignInAs("transmitting");
    for (const char* path : {"[Hei Sha]/SelectBtn", "TransBtn", "Btn00", "TransPropertyUI/OK", "OKBtn"})
        m_Player.Tap(path);
    m_Player.Until("EndBtn");
    EXPECT_TRUE(m_Player.Sees("HeroAttrTransPopup"));
    m_Player.Tap("EndBtn");
    m_Player.UntilGone("HeroAttrTransPopup");
}

TEST_F(GrowthTest, ATalentThatHasBeenPassedOnStandsOnTheCardOfWhoHasItNow)
{
    SignInAs("transmitting");
    for (const char* path : {"[Hei Sha]/SelectBtn", "TransBtn", "Btn00"})
        m_Player.Tap(path);
    m_Player.Until("TransPropertyUI/OK");
    EXPECT_FALSE(m_Player.Sees("HeroAttrTransPopup/TipLabel")) << "it is about choosing";
    const std::string talent = m_Player.Read("TransHeroUI/Property0/TitleLabel");
    for (const char* path : {"TransPropertyUI/OK", "OKBtn", "EndBtn", "ButtonPanel/Hero", "[Commander Dou]/Portrait"})
        m_Player.Tap(path);
    m_Player.Expect("HeroCardProfilePopup/Properties", talent);
    ExpectAgreement(Owned(401));
}

TEST_F(GrowthTest, ATransmissionIsOverThoughTheReplyWasLost)
{
    SignInAs("transmitting");
    Server().Spoil(HeaderIDs::HERO_ATTRIBUTE_TRANSMISSION, Fault::Drop());
    for (const char* path : {"[Hei Sha]/SelectBtn", "TransBtn", "Btn00", "TransPropertyUI/OK", "OKBtn"})
        m_Player.Tap(path);
    AnswerDialog();
    m_Player.UntilGone("HeroAttrTransPopup");
    EXPECT_FALSE(Owned(706));
}

TEST_F(GrowthTest, ASacrificeWhoIsDismissedThroughHisCardIsOfferedNoLonger)
{
    SignInAs("transmitting");
    for (const char* path : {"[Hei Sha]/SelectBtn", "TransHeroUI/Portrait", "UnhireBtn", "AlertPopup/Btn00"})
        m_Player.Tap(path);
    m_Player.Until("SelectHeroUI");
}

TEST_F(GrowthTest, AGiverWhoIsDismissedThroughHisCardTakesTheScreenOfHisSkillsAlong)
{
    SignInAs("veteran");
    Samples::Find("Popup/HeroSkillTransPopup")->open();
    for (const char* path : {"BaseUI/TransHeroUI/Portrait", "UnhireBtn", "AlertPopup/Btn00"})
        m_Player.Tap(path);
    m_Player.UntilGone("HeroSkillTransPopup");
}

TEST_F(GrowthTest, AGiverWhoIsDismissedFromTheLastScreenOfHisSkillsTakesBothAlong)
{
    SignInAs("veteran");
    Samples::Find("Popup/HeroSkillTransPopup")->open();
    for (const char* path :
         {"TransHeroUI/Slot01", "TargetHeroUI/Slot00", "BaseUI/OK", "HeroSkillTransConfirmPopup/OK",
          "AdvanceUI/Diamond", "HeroSkillTransActionPopup/TransProfileUI", "UnhireBtn", "AlertPopup/Btn00"})
        m_Player.Tap(path);
    m_Player.UntilGone("HeroSkillTransActionPopup");
    m_Player.UntilGone("HeroSkillTransPopup");
}

TEST_F(GrowthTest, ASkillHasPassedThoughTheReplyWasLost)
{
    SignInAs("veteran");
    Samples::Find("Popup/HeroSkillTransPopup")->open();
    const int skillID = SkillIn(Owned(702), 1)->m_ID;
    Server().Spoil(HeaderIDs::TRANS_HERO_SKILL, Fault::Drop());
    for (const char* path : {"TransHeroUI/Slot01", "TargetHeroUI/Slot00", "BaseUI/OK", "HeroSkillTransConfirmPopup/OK",
                             "AdvanceUI/Diamond", "OKBtn"})
        m_Player.Tap(path);
    AnswerDialog();
    m_Player.UntilGone("HeroSkillTransPopup");
    EXPECT_TRUE(StepUntil([=] { return SkillIn(Owned(703), 0)->m_ID == skillID; }));
}

TEST_F(GrowthTest, AFixedTransmissionGoesWithItsSceneWithoutAQuestion)
{
    SignInAs("veteran");
    for (int popups = 0; popups < 2; ++popups)
        static_cast<HeroTransmission&>(*PopupMgr().EnqueuePopup<HeroAttrTransPopup>()) = {Owned(702), Owned(601), 4, 4};
    m_Player.Until("TransPropertyUI");
    SceneMgr().Reload(GLEnum::SceneType::TerritoryScene);
    WaitAnswered(6);
    EXPECT_FALSE(m_Player.Sees("HeroAttrTransPopup"));
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
}
} // namespace
