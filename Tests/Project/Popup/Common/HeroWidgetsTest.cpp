#include "Engine/Interface/Sprite.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsHeroUI.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsSlotUI.h"
#include "Project/Popup/Common/Heroes/CommonSkillSlotUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroWithUnitUI.h"
#include "Project/Popup/Common/Items/ItemGridUI.h"
#include "Project/Popup/Common/Items/PopupCommonItemUI.h"
#include "Project/Popup/Common/View.h"
#include "Tests/Support/ScriptedServices.h"
#include "Tests/Support/SignedInTest.h"

using namespace GLEnum;

namespace
{
class HeroWidgetsTest : public SignedInTest
{
protected:
    void Show(const std::string& sample)
    {
        SignInAs("veteran");
        Samples::Find(sample)->open();
        App().StepFor(1.3f);
    }

    static TerritoryData& Holding() { return *Edit(CurrTerritory()); }
    static Ptr<TerritoryHeroData> Hired(int heroID) { return Holding().GetHeroDataByHeroID(heroID); }
    static bool HasMoves(int heroID) { return Holding().MovesOf(Hired(heroID)->m_HiredID).IsExistHeroItemTransData(); }

    template <class T>
    Ref<T> Get(std::string_view path) const
    {
        return m_Player.Find(path)->Get<T>();
    }

    // The item's ID in the table, or 0 for an empty slot.
    int ItemIn(std::string_view slot) const
    {
        const Ref<PopupCommonItemUI> item = Get<PopupCommonItemSlotUI>(slot)->GetItem();
        return item ? item->Definition()->m_ItemID : 0;
    }

    std::string SlotOf(const std::string& grid, int itemID) const
    {
        for (const Ref<PopupCommonItemSlotUI>& slot : Get<ItemGridUI>(grid)->Slots())
            if (const std::string path = grid + "/" + slot->Node().Name(); ItemIn(path) == itemID)
                return path;
        return "nowhere";
    }

    void DropItem(const std::string& slot, std::string_view target) { Drop(slot + "/CommonItemUI", target); }
    void Drop(const std::string& path, std::string_view target)
    {
        m_Player.Drop(path, target);
        Settle();
    }

    int HeroIn(std::string_view slot) const
    {
        const Ptr<TerritoryHeroData> hero = Get<PopupCommonCorpsSlotUI>(slot)->Hero();
        return hero ? hero->m_ID : 0;
    }

    void Dress(int heroID)
    {
        for (const char* grid : {"Equipment", "Inventory", "Storage"})
            Get<ItemGridUI>(grid)->SetData(Hired(heroID));
    }
};

constexpr int LORD = 902, COMMANDER = 801, FOLLOWER = 701, IDLE = 406;
constexpr int WORN_HELMET = 1093, SPARE_HELMET = 1091, SPARE_ARMOUR = 1111, RICE = 2003, CHEST = 2301;
} // namespace

TEST_F(HeroWidgetsTest, APortraitIsFilledAgainAndAgainAlsoWhileHidden)
{
    Show("Samples/HeroWidgets");
    const Ref<PopupCommonHeroProfileUI> portrait = Get<PopupCommonHeroProfileUI>("Nobody");
    const View view = portrait->Node();
    const auto stars = [&] { return view["HeroStarsUI"]->AllBelow<Sprite>(); };
    EXPECT_TRUE(m_Player.Sees("Nobody/ProfileEmptySprite"));

    const auto hero = MakePtr<HeroUnitData>(*Hired(COMMANDER));
    hero->m_Grade = 12;
    hero->m_Level = 1000;
    hero->m_ProfileSpriteName = "Unpainted";
    portrait->Node().SetActive(false);
    portrait->SetData(hero);
    portrait->Node().SetActive(true);
    EXPECT_FALSE(m_Player.Sees("Nobody/Star0")) << "the stars wait a moment";
    App().StepFor(1.3f);
    ASSERT_EQ(stars().size(), 10);
    EXPECT_EQ(stars().back()->Alpha(), 1);
    EXPECT_GE(stars().back()->WorldRect().min.x, view.Get<Sprite>("HeroLevelUI")->WorldRect().max.x);
    EXPECT_GT(stars()[5]->WorldRect().min.y, stars()[0]->WorldRect().Center().y) << "two rows of five";
    EXPECT_EQ(view.Get<Sprite>("ProfileFGSprite")->SpriteName(), "ProfileFG_9");
    EXPECT_EQ(view.Get<Sprite>("ProfileSprite")->SpriteName(), "None_02");

    hero->m_CardType = HeroCardType::Player;
    hero->m_Grade = 2;
    portrait->SetForeign(hero, "[b]Lu");
    EXPECT_EQ(stars().size(), 2);
    EXPECT_EQ(m_Player.Read("Nobody/HeroNameLabel"), "[b]Lu");

    int taps = 0;
    portrait->SetData(nullptr);
    portrait->SetProfileClickCallback([&] { ++taps; });
    m_Player.Tap("Nobody");
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(stars().empty());
    EXPECT_FALSE(m_Player.Sees("Nobody/HeroLevelUI"));
}

TEST_F(HeroWidgetsTest, TapsSelectAHeroOnlyForAListenerAndCloseASkill)
{
    Show("Samples/HeroWidgets");
    CommonSkillSlotUI::Show(Hired(COMMANDER)->GetLearnedSkillDataList(true).front()->HeroSkillData(), {630, 350});
    const Rect panel = Get<Widget>("SubInfo/CommonSkillSlotUI")->WorldRect();
    EXPECT_LT(panel.max.x, Gl().UICameraScreenSize().x / 2);
    EXPECT_LT(panel.max.y, 350);

    m_Player.Tap("Unselected");
    m_Player.UntilGone("SubInfo/CommonSkillSlotUI");
    EXPECT_TRUE(m_Player.Sees("Unselected/MaskSprite"));
    bool isSelected = false;
    Get<PopupCommonHeroWithUnitUI>("Unselected")->m_MaskClickCallBack = [&](Ptr<TerritoryHeroData>, bool is)
    { isSelected = is; };
    m_Player.Tap("Unselected");
    EXPECT_TRUE(isSelected);
    EXPECT_FALSE(m_Player.Sees("Unselected/MaskSprite"));
}

TEST_F(HeroWidgetsTest, TheAlbumOpensAtTheBestGradeAndLeavesBlanksForStrangers)
{
    Show("Samples/HeroCollection");
    m_Player.Expect("GradeHeading", "8");
    m_Player.Expect("HeroListUI", Hired(COMMANDER)->Name());
    EXPECT_TRUE(m_Player.Sees("HeroListUI/ProfileEmptySprite"));
    m_Player.Tap("NextEnd");
    m_Player.Expect("GradeHeading", "1");
    m_Player.Expect("HeroListUI", Hired(101)->Name());
}

TEST_F(HeroWidgetsTest, EquipmentSwapsOrFindsItsSlotAndARefusedDropChangesNothing)
{
    Show("Samples/Dragging");
    const std::string spare = SlotOf("Storage", SPARE_HELMET);
    DropItem(spare, spare);
    DropItem(spare, "Position1");
    DropItem(SlotOf("Inventory", RICE), "Equipment/Slot0");
    DropItem("Equipment/Slot0", "Equipment/Slot2");
    EXPECT_EQ(ItemIn(spare), SPARE_HELMET);
    EXPECT_EQ(ItemIn("Equipment/Slot0"), WORN_HELMET);
    EXPECT_FALSE(HasMoves(COMMANDER));

    // A helmet that is dropped on the armour's slot goes to the slot for the head.
    DropItem(spare, "Equipment/Slot2");
    EXPECT_EQ(ItemIn("Equipment/Slot0"), SPARE_HELMET);
    EXPECT_EQ(ItemIn(spare), WORN_HELMET);
    DropItem(spare, "Equipment/Slot0");
    EXPECT_FALSE(HasMoves(COMMANDER)) << "both are back";

    // Rice can't be worn, so the helmet doesn't change places with it. The helmet goes to a free slot.
    DropItem("Equipment/Slot0", SlotOf("Inventory", RICE));
    EXPECT_EQ(ItemIn("Inventory/Slot2"), WORN_HELMET);
    EXPECT_TRUE(m_Player.Sees("Equipment/Slot0/EmptyUI"));
    DropItem("Inventory/Slot2", SlotOf("Storage", SPARE_ARMOUR));
    Holding().HeroItemDataUpdatedCallBack.Raise();
    EXPECT_EQ(ItemIn("Inventory/Slot2"), SPARE_ARMOUR) << "the holding knows of the moves";
    EXPECT_EQ(ItemIn("Equipment/Slot0"), 0);
}

TEST_F(HeroWidgetsTest, AStackSwapsWithinItsStoreAndJoinsItsKindInAnother)
{
    Show("Samples/Dragging");
    const std::string rice = SlotOf("Inventory", RICE);
    const std::string chest = SlotOf("Inventory", CHEST);
    DropItem(rice, chest);
    EXPECT_EQ(ItemIn(rice), CHEST);

    std::optional<HeroNews::StackMove> asked;
    HeroNews::Inst().AskMoveCount.Add([&](const HeroNews::StackMove& move) { asked = move; });
    DropItem(chest, "Storage/Slot0");
    ASSERT_TRUE(asked);
    EXPECT_EQ("Storage/Slot" + std::to_string(asked->slotID), SlotOf("Storage", RICE));
    EXPECT_EQ(ItemIn(chest), RICE) << "until the server has moved it";
}

TEST_F(HeroWidgetsTest, SomeHeroesCannotChangeTheirEquipment)
{
    Show("Samples/Dragging");
    Edit(Hired(FOLLOWER))->m_HitPoint = 0;
    Holding().m_TrainingHiredID = Hired(COMMANDER)->m_HiredID;
    const std::tuple<int, int, Message> CASES[] = {{LORD, 1163, Message::ItemTransFailLord},
                                                   {FOLLOWER, 1033, Message::ItemUntouchableEquip}};
    for (const auto& [hero, worn, message] : CASES)
    {
        Dress(hero);
        DropItem(SlotOf("Equipment", worn), "Inventory/Slot9");
        EXPECT_EQ(AnswerDialog(), Printed(message));
        EXPECT_FALSE(HasMoves(hero));
    }
    Dress(COMMANDER);
    DropItem(SlotOf("Storage", SPARE_HELMET), "Equipment/Slot0");
    EXPECT_EQ(AnswerDialog(), Printed(Message::ItemTransFailDeployHero));
    EXPECT_FALSE(HasMoves(COMMANDER));

    DropItem("Equipment/Slot0", "Inventory/Slot9");
    EXPECT_EQ(ItemIn("Inventory/Slot9"), WORN_HELMET) << "in training he may still take it off";
}

TEST_F(HeroWidgetsTest, AnItemStaysUnderTheFingerUntilItIsGoneOrItsScreenCloses)
{
    Show("Samples/Dragging");
    const std::string slot = "Equipment/Slot0";
    const auto pickUp = [&] { return Get<DragItem>(slot + "/CommonItemUI")->StartDragging(); };
    const size_t before = App().Root().AllBelow<PopupCommonItemUI>().size();
    Ref<DragItem> carried = pickUp();
    ASK(TerritoryInfoRefresh(callBack));
    ASSERT_TRUE(carried && carried->IsDragging());
    EXPECT_EQ(App().Root().AllBelow<PopupCommonItemUI>().size(), before) << "there is no second one";
    carried->OnPress(false);
    EXPECT_EQ(ItemIn(slot), WORN_HELMET);

    carried = pickUp();
    Dress(FOLLOWER);
    EXPECT_FALSE(carried) << "the slot now shows another hero's item";

    Dress(COMMANDER);
    carried = pickUp();
    ASSERT_TRUE(carried);
    Destroy(m_Player.Find("Equipment"));
    EXPECT_FALSE(carried);
}

TEST_F(HeroWidgetsTest, HeroesSwapPlacesButTheCommanderAndTheBusyStay)
{
    Show("Samples/Dragging");
    Drop("Hero406", "Commander");
    Drop("Commander/CommonCorpsHeroUI", "Position2");
    EXPECT_EQ(HeroIn("Commander"), COMMANDER);
    Drop("Hero902", "Position2");
    EXPECT_EQ(AnswerDialog(), Printed(Message::CantLordOrDeployedHeroMessage));
    EXPECT_EQ(HeroIn("Position2"), 0);

    Drop("Hero406", "Position2");
    EXPECT_TRUE(m_Player.Sees("Position2/SuitSprite"));
    Drop("Hero406", "Position0");
    EXPECT_EQ(HeroIn("Position0"), IDLE);
    EXPECT_EQ(HeroIn("Position2"), FOLLOWER);
    Drop("Hero406", "Hero902");
    EXPECT_EQ(HeroIn("Position0"), 0);
    EXPECT_TRUE(m_Player.Sees("Cards/Hero406/HeroLevelUI"));
    EXPECT_TRUE(m_Player.Sees("Position0/EmptyUI"));
}

TEST_F(HeroWidgetsTest, TheSlotsAddUpToWhatTheCorpsWillHave)
{
    Show("Samples/Dragging");
    const Ptr<HeroCorpsData> corps = Holding().GetHeroCorpsData(Hired(COMMANDER)->m_HiredID);
    std::vector<Ref<PopupCommonCorpsSlotUI>> slots = {Get<PopupCommonCorpsSlotUI>("Commander")};
    TerritoryData::HeroList heroes;
    for (const auto& [position, hiredID] : corps->m_PostionDataDict)
    {
        heroes.push_back(Holding().GetHeroData(hiredID));
        slots.push_back(Get<PopupCommonCorpsSlotUI>("Position" + std::to_string(position)));
        slots.back()->SetHero(heroes.back());
    }
    std::map<ArmSectionType, float> totals;
    for (const Ref<PopupCommonCorpsSlotUI>& slot : slots)
    {
        slot->CheckHeroGoodness(Hired(COMMANDER), heroes);
        totals[slot->GetSectionBuff().first] += slot->GetSectionBuff().second;
    }
    ASSERT_EQ(totals.size(), corps->GetSectionBuff().Keys().size());
    for (const auto& [section, total] : totals)
        EXPECT_NEAR(total, corps->GetArmSectionBuffData(section), 0.0006);
}

TEST_F(HeroWidgetsTest, WithoutTheServiceAMomentIsCelebratedAndNoShareOffered)
{
    App().Device().market = "GooglePlay";
    SignInAs("veteran");
    ASSERT_TRUE(DM::Inst().FacebookShare(FacebookShareType::MainQuest, {}, 0));
    m_Player.Expect("MainLine", "Chapter 1");
    EXPECT_FALSE(m_Player.Sees("ShareBtn") || m_Player.Sees("RewardLine"));
}

TEST_F(HeroWidgetsTest, AnOfferToShareOpensByItselfAndStaysAfterAFailure)
{
    App().Device().market = "GooglePlay";
    InstallService<ScriptedSharing>().starts = {false};
    SignInAs("veteran");
    ASSERT_TRUE(DM::Inst().FacebookShare(FacebookShareType::MainQuest, {}, 0));
    m_Player.Expect("MainLine", "Chapter 1");
    EXPECT_EQ(Get<Sprite>("SubBGSprite")->SpriteName(), "Chapter_FB_BG_0");
    m_Player.Tap("ShareBtn");
    m_Player.Tap("Btn00");
    m_Player.Tap("DeclineBtn");
    m_Player.UntilGone("FacebookSharePopup");
}

TEST_F(HeroWidgetsTest, AShareThatIsDoneClosesTheOffer)
{
    App().Device().market = "GooglePlay";
    auto& network = InstallService<ScriptedSharing>();
    network.starts = {true};
    network.outcomes = {{}};
    SignInAs("veteran");
    ASSERT_TRUE(DM::Inst().FacebookShare(FacebookShareType::MainQuest, {}, 0));
    m_Player.Tap("ShareBtn");
    m_Player.UntilGone("FacebookSharePopup");
    EXPECT_THAT(network.calls, testing::Contains(testing::StartsWith("Share ")));
}
