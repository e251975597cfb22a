// Tests that screens show the player's items where they really are, however the items came there.

#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"
#include "Project/Popup/Screen.h"
#include "Tests/Support/SignedInTest.h"

using namespace HeaderIDs;

namespace
{
using ItemsTest = SignedInTest;
} // namespace

TEST_F(ItemsTest, WhatAPaidPackageHoldsIsSeenInTheStorage)
{
    static constexpr int BEGINNERS_PACKAGE = 501;
    SignInAs("stocked");
    Server().WithLord([](const LocalServer::Seat& seat) { seat.lord.Purchases.Undelivered.insert(BEGINNERS_PACKAGE); });
    Samples::Find("Popup/WarehouseInfoPopup.Items")->open();
    m_Player.Expect("CapacityUI", "5/30");
    ASK(BuyShopHeroItem(BEGINNERS_PACKAGE, callBack));
    m_Player.Expect("CapacityUI", "6/30");
    m_Player.Until("ItemTab/Slot5/ItemProfileSprite");
}

TEST_F(ItemsTest, WhatWasBrokenWithoutAReplyIsNotOfferedForBreaking)
{
    SignInAs("veteran");
    Samples::Find("Popup/HeroItemBreakPopup")->open();
    Server().Spoil(HERO_ITEM_BREAK, Fault::Drop());
    Tap("HeroItemBreakPopup/OK");
    for (const char* question : {"break", "Unique items", "connect"})
        EXPECT_THAT(AnswerDialog(), testing::HasSubstr(question));
    m_Player.UntilGone("HeroItemBreakPopup");
}

TEST_F(ItemsTest, AChangeOfArmourLeavesAWoundedChampionAsHealthyAsHisCardShows)
{
    using enum GLEnum::ItemStoreType;
    constexpr int COMMANDER = 801;
    SignInAs("veteran");
    const Ptr<TerritoryHeroData> hero = CurrTerritory()->GetHeroDataByHeroID(COMMANDER);
    const int wounded = Edit(hero)->m_HitPoint /= 4;
    Server().WithLord([&](const LocalServer::Seat& seat)
                      { seat.holding.Heroes.at(hero->m_HiredID).HitPoints = wounded; });

    ItemMoves& moves = CurrTerritory()->MovesOf(hero->m_HiredID);
    const auto save = [&]
    {
        const int shown = hero->HitPointAfterMoves();
        moves.CheckHeroItemTransData({});
        ASSERT_TRUE(StepUntil([&] { return !moves.IsExistHeroItemTransData(); }));
        EXPECT_EQ(hero->m_HitPoint, shown);
    };
    std::map<int64_t, int> slots;
    for (const auto& item : hero->GetEquipItemDataList())
    {
        slots[item->m_ItemGainedID] = item->m_SlotID;
        moves.TransItemPosition(*item, Inventory, 1, CurrTerritory()->GetEmptySlotID(hero.Get(), Inventory));
    }
    save();
    for (const auto& item : CurrTerritory()->GetHeroInventoryItemDataList(*hero))
        if (slots.contains(item->m_ItemGainedID))
            moves.TransItemPosition(*item, Equiped, 1, slots.at(item->m_ItemGainedID));
    save();
    EXPECT_LE(hero->m_HitPoint, wounded) << "armour heals nobody";
}

TEST_F(ItemsTest, TheBagOfWhoIsElsewhereStaysAsItIs)
{
    static constexpr int ATTACKER = 706, IN_ANOTHER_TOWN = 404, SWORD = 1010;
    SignInAs("veteran");
    for (const int heroID : {ATTACKER, IN_ANOTHER_TOWN})
    {
        const Ptr<TerritoryHeroData> hero = CurrTerritory()->GetHeroDataByHeroID(heroID);
        Server().WithLord(
            [&](const LocalServer::Seat& seat)
            {
                EXPECT_TRUE(PackItem(seat, *seat.OwnHero(hero->m_HiredID), SWORD));
                Alert(seat, seat.lord.ID);
            });
        ASSERT_TRUE(StepUntil([&] { return hero->GetInvenItemDataCount() == 1; }));
        const Ref<HeroCardProfilePopup> card = HeroCardProfilePopup::Show(hero);
        Tap("HeroCardProfilePopup/LeftTab/Btn01");
        m_Player.Until("Inventory/Slot0/ItemProfileSprite");
        EXPECT_FALSE(m_Player.Sees("ItemUI/StorageBtn"));
        m_Player.Drop("Inventory/Slot0", "Inventory/Slot5");
        EXPECT_EQ(AnswerDialog(), Printed(Message::ItemTransFailInvalidHero));
        EXPECT_FALSE(CurrTerritory()->MovesOf(hero->m_HiredID).IsExistHeroItemTransData());
        Tap("Inventory/Slot0");
        m_Player.Until("HeroItemProfilePopup/Buttons/CloseBtn");
        EXPECT_FALSE(m_Player.Sees("HeroItemProfilePopup/DecompBtn"));
        Tap("HeroItemProfilePopup/Buttons/CloseBtn");
        card->ClosePopup();
        m_Player.UntilGone("HeroCardProfilePopup");
    }
}

TEST_F(ItemsTest, NobodyEquipsAChampionWhoHasFallen)
{
    static constexpr int ATTENDANT = 105, SWORD = 1010;
    SignInAs("veteran");
    const Ptr<TerritoryHeroData> hero = CurrTerritory()->GetHeroDataByHeroID(ATTENDANT);
    Server().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            LocalServer::Hero& fallen = seat.holding.Heroes.at(hero->m_HiredID);
            fallen.HitPoints = 0;
            EXPECT_TRUE(PackItem(seat, fallen, SWORD));
            Alert(seat, seat.lord.ID);
        });
    ASSERT_TRUE(StepUntil([&] { return hero->IsHurt(); }));
    HeroCardProfilePopup::Show(hero);
    Tap("HeroCardProfilePopup/LeftTab/Btn01");
    Tap("Inventory/Slot0");
    Tap("HeroItemProfilePopup/EquipBtn");
    EXPECT_EQ(AnswerDialog(), Printed(Message::ItemUntouchableEquip));
}

TEST_F(ItemsTest, WhatIsBrokenOnACardCountsOnTheScreenBelow)
{
    SignInAs("veteran");
    struct Screen
    {
        const char* sample;
        const char* portrait;
        const char* figure;
        const char* broken;
    };
    for (const auto& [sample, portrait, figure, broken] :
         {Screen{"Popup/AllExplorePopup.Commander", "CommanderHeroItemUI0/Portrait", "CommanderUI/InfoUI/Attack",
                 "Equipment/Slot4"},
          {"Popup/MilitaryCorpsPopup", "MilitaryCorpsPopup/Portrait", "MilitaryCorpsPopup/HitPoints",
           "Equipment/Slot2"}})
    {
        Samples::Find(sample)->open();
        m_Player.Until(portrait);
        const std::string before = m_Player.Read(figure);
        Tap(portrait);
        Tap("HeroCardProfilePopup/LeftTab/Btn01");
        Tap(broken);
        Tap("HeroItemProfilePopup/DecompBtn");
        Tap("HeroItemBreakPopup/OK");
        for (const char* question : {"break", "Unique items"})
            EXPECT_THAT(AnswerDialog(), testing::HasSubstr(question));
        m_Player.Until("HeroItemBreakPopup/ResultLabel");
        Tap("HeroItemBreakPopup/OK");
        m_Player.UntilGone("HeroItemProfilePopup");
        Tap("HeroCardProfilePopup/CloseBtn");
        m_Player.UntilGone("HeroCardProfilePopup");
        EXPECT_NE(m_Player.Read(figure), before) << sample;
        Tap("CloseBtn");
        m_Player.UntilGone(portrait);
    }
}

TEST_F(ItemsTest, ThePlunderOfWhoComesHomeIsMarkedAtOnce)
{
    static constexpr int RAIDER = 706, SWORD = 1010;
    SignInAs("stocked");
    const Ptr<TerritoryHeroData> hero = CurrTerritory()->GetHeroDataByHeroID(RAIDER);
    m_Player.Until("ButtonPanel/Hero");
    ASSERT_FALSE(m_Player.Sees("ButtonPanel/Hero/IconSprite"));
    Server().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            EXPECT_TRUE(PackItem(seat, seat.holding.Heroes.at(hero->m_HiredID), SWORD));
            Alert(seat, seat.lord.ID);
        });
    m_Player.Until("ButtonPanel/Hero/IconSprite");
}

TEST_F(ItemsTest, ItemsGainedOnAMarchAreMarkedWhenTheHeroIsHome)
{
    SignInAs("veteran");
    m_Player.Until("ButtonPanel/Hero");
    ASSERT_FALSE(m_Player.Sees("ButtonPanel/Hero/IconSprite"));
    Skip(TimeSpan::FromHours(3));
    m_Player.Until("ButtonPanel/Hero/IconSprite");
}

TEST_F(ItemsTest, WhatHasBeenLookedAtIsNotNewAgain)
{
    static constexpr int BOOTS = 1021, BOW = 1043;
    SignInAs("stocked");
    const auto give = [this](int itemID)
    {
        Server().WithLord(
            [&](const LocalServer::Seat& seat)
            {
                GrantItem(seat, itemID);
                Alert(seat, seat.lord.ID);
            });
    };
    give(BOOTS);
    Samples::Find("Popup/WarehouseInfoPopup.Items")->open();
    m_Player.Until("ItemTab/Slot5/NewIconSprite");
    Tap("ItemTab/Slot5");
    Tap("HeroItemProfilePopup/CloseBtn");
    m_Player.UntilGone("HeroItemProfilePopup");
    give(BOW);
    m_Player.Until("ItemTab/Slot6/NewIconSprite");
    EXPECT_FALSE(m_Player.Sees("ItemTab/Slot5/NewIconSprite"));
}
