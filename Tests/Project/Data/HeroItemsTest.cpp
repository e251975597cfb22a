#include "Tests/Project/Data/HeroesTown.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Tests/Support/RequestTest.h"

using namespace GLEnum;
using enum ItemStoreType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr int HELMET = 1, SWORD = 2, POTION = 3;

struct HeroItemsTest : RequestTest, HeroesTown
{
    // The items as text, such as "7@0 9@2": for each item its gained ID and its slot.
    static std::string Shown(const TerritoryData::ItemList& view)
    {
        std::string text;
        for (const auto& item : view)
            text += Format("{0}{1}@{2}", text.empty() ? "" : " ", item->m_ItemGainedID, item->m_CurSlotID);
        return text;
    }

    // The items in the hero's equipment, in the hero's inventory and in the warehouse, as text.
    std::string Stores(const TerritoryHeroData& hero) const
    {
        return Shown(m_Town->GetHeroEquipItemDataList(hero)) + " | " +
               Shown(m_Town->GetHeroInventoryItemDataList(hero)) + " | " +
               Shown(m_Town->GetTerritoryStorageItemDataList(&hero));
    }
    std::string Stores() const { return Stores(*m_Hero); }

    ItemMoves& Moves(int64_t hiredID = 5) { return m_Town->MovesOf(hiredID); }

    void Answered()
    {
        ASSERT_TRUE(StandStillUntil([] { return PendingRequests() == 0; }));
    }

    MutablePtr<TerritoryHeroData> m_Hero = Hire(5);
};
} // namespace

TEST_F(HeroItemsTest, MovesShowInAllThreeStoresAndGoOutInOneRequest)
{
    StartInBareScene();
    const auto helmet = Put(1, HELMET, Equiped, 0, m_Hero.Get());
    const auto carried = Put(2, SWORD, Inventory, 3, m_Hero.Get());
    const auto stored = Put(3, SWORD, Storage, 1);
    const auto potions = Put(4, POTION, Storage, 0, nullptr, 6);
    std::vector<bool> results;
    const Handler<bool> note = [&](bool ok) { results.push_back(ok); };

    Moves().TransItemPosition(*carried, Storage, 1, 4);
    Moves().TransItemPosition(*carried, Inventory, 1, 3);
    Moves().CheckHeroItemTransData(note);
    EXPECT_EQ(PendingRequests(), 0u);
    EXPECT_EQ(m_Hero->Strength(), 115);

    Moves().TransItemPosition(*helmet, Inventory, 1, 7);
    Moves().TransItemPosition(*helmet, Storage, 1, 2);
    Moves().TransItemPosition(*carried, Equiped, 1, m_Town->GetEquipableSlotID(m_Hero.Get(), *carried));
    EXPECT_EQ(m_Town->GetEquipableSlotID(m_Hero.Get(), *stored), 2);
    Moves().TransItemPosition(*stored, Inventory, 1, 0);
    Moves().TransItemPosition(*potions, Storage, 6, 3);
    EXPECT_EQ(Shown(m_Town->GetTerritoryStorageItemDataList(nullptr)), "4@0 3@1");
    EXPECT_EQ(Stores(), "2@1 | 3@0 | 1@2 4@3");
    EXPECT_EQ(m_Hero->Strength(), 100);

    AnswerWith(HeaderIDs::HERO_ITEM_TRANSFER, R"({"HitPoint": 150, "ItemList": [{"ItemGainedID": 2, "SlotID": 2}],
        "InvenList": [{"ItemGainedID": 3, "SlotID": 0}], "ItemStorageList": [{"ItemGainedID": 1, "SlotID": 2}]})");
    Moves().CheckHeroItemTransData(note);
    Answered();
    const auto requests = Server().Requests(HeaderIDs::HERO_ITEM_TRANSFER);
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_THAT(requests[0].fields.ToText(),
                testing::HasSubstr(R"("HiredID":5,"ItemStorageList":[{"ItemGainedID":1,"SlotID":2,"ItemCount":1},)"
                                   R"({"ItemGainedID":4,"SlotID":3,"ItemCount":6}],)"
                                   R"("ItemList":[{"ItemGainedID":2,"SlotID":1,"ItemCount":1}],)"
                                   R"("InvenList":[{"ItemGainedID":3,"SlotID":0,"ItemCount":1}],)"));
    EXPECT_EQ(Stores(), "2@2 | 3@0 | 1@2");
    EXPECT_EQ(m_Hero->m_HitPoint, 150);
    EXPECT_EQ(Heard(), "items heroes");
    EXPECT_THAT(results, ElementsAre(true));
}

TEST_F(HeroItemsTest, MovesFallBackWhenTheServerSaysNoButNotWhenItIsSilent)
{
    StartInBareScene();
    const auto sword = Put(1, SWORD, Inventory, 0, m_Hero.Get());
    for (const auto& [fault, stores] :
         {std::pair(Fault::Drop(), " |  | 1@2"),
          {Fault::Refuse(CommonCBData::FAIL), " | 1@0 | "},
          {Fault::Body("?"), " | 1@0 | "},
          {Fault::Answer(Parsed(R"({"HitPoint": 1, "ItemStorageList": [], "InvenList": 3})")), " | 1@0 | "}})
    {
        Moves().TransItemPosition(*sword, Storage, 1, 2);
        Server().Spoil(HeaderIDs::HERO_ITEM_TRANSFER, fault);
        ASK(HeroItemTransfer(5, {}, {}, {}, callBack));
        EXPECT_EQ(Stores(), stores);
    }
    EXPECT_EQ(m_Hero->m_HitPoint, 200);
    EXPECT_EQ(sword->m_CurItemStoreType, Inventory);

    std::optional<bool> result;
    AnswerWith(HeaderIDs::HERO_ITEM_TRANSFER, R"({"TransResCode": 4})");
    Moves().TransItemPosition(*sword, Storage, 1, 2);
    Moves().CheckHeroItemTransData([&](bool ok) { result = ok; });
    Answered();
    m_Player.Until("Btn00");
    EXPECT_EQ(m_Player.Read("SimpleUI"), "Either inventory or storage is full.");
    EXPECT_FALSE(result);
    m_Player.Press("Btn00");
    ASSERT_TRUE(StepUntil([&] { return result.has_value(); }));
    EXPECT_FALSE(*result);
    EXPECT_EQ(Stores(), " | 1@0 | ");
}

TEST_F(HeroItemsTest, EachHeroKeepsHisMovesWhateverArrivesMeanwhile)
{
    StartInBareScene();
    const auto helmet = Put(1, HELMET, Storage, 0);
    const auto sword = Put(2, SWORD, Storage, 1);
    const Ptr<TerritoryHeroData> other = Hire(6);
    Moves(5).TransItemPosition(*helmet, Equiped, 1, 0);
    Moves(6).TransItemPosition(*helmet, Inventory, 1, 4);
    Moves(6).TransItemPosition(*sword, Inventory, 1, 3);
    EXPECT_EQ(Stores(*m_Hero), "1@0 |  | 2@1");
    EXPECT_EQ(Stores(*other), " | 2@3 1@4 | ");
    EXPECT_EQ(std::pair(m_Hero->Strength(), other->Strength()), std::pair(115, 100));

    // The reply to a march check contains the heroes again. The client must update their records and not replace them,
    // since screens may hold them. Item moves that the client hasn't sent yet must stay.
    Edit(other)->SetCommanderHiredID(5);
    Play(HeaderIDs::KINGDOM_ACTION_CHECK, CALL(KingdomActionCheck(callBack, true)), R"({
        "HeroList": [{"HiredID": 5, "HeroID": 2, "HitPoint": 77}, {"HiredID": 6, "HeroID": 2}],
        "ItemGainedList": [{"ItemGainedID": 1, "ItemID": 1}, {"ItemGainedID": 2, "ItemID": 2}]})");
    EXPECT_EQ(m_Town->GetHeroData(5), m_Hero);
    EXPECT_EQ(std::pair(m_Hero->m_HitPoint, other->CommanderHiredID()), std::pair(77, int64_t(5)));
    EXPECT_EQ(Stores(*m_Hero), "1@0 |  | 2@1");

    // The other hero cancels his move of the helmet (1). So he gets only the sword (2).
    Moves(6).RemoveHeroTransItemData(1);
    AnswerWith(HeaderIDs::HERO_ITEM_TRANSFER, R"({"InvenList": [{"ItemGainedID": 2, "SlotID": 3}],
        "ItemStorageList": [{"ItemStorageID": 8, "ItemGainedID": 1}]})");
    Moves(6).CheckHeroItemTransData();
    Answered();
    EXPECT_THAT(Server().Requests(HeaderIDs::HERO_ITEM_TRANSFER).back().fields["ItemStorageList"].ToText(),
                testing::HasSubstr(R"("ItemGainedID":1,)"));
    EXPECT_EQ(Stores(*m_Hero), "1@0 |  | ");
    EXPECT_EQ(Stores(*other), " | 2@3 | 1@0");

    // The reply to the first hero's moves is lost. They are undone, but the other hero's new move is not.
    Moves(6).TransItemPosition(*m_Town->GetCurrectHeroItemData(other.Get(), Inventory, 2), Equiped, 1, 1);
    Server().Spoil(HeaderIDs::HERO_ITEM_TRANSFER, Fault::Drop());
    Moves(5).CheckHeroItemTransData();
    m_Player.Until("Btn00");
    m_Player.Press("Btn00");
    ASSERT_TRUE(StepUntil([&] { return !Moves(5).IsExistHeroItemTransData(); }));
    EXPECT_EQ(Stores(*m_Hero), " |  | 1@0");
    EXPECT_EQ(Stores(*other), "2@1 |  | 1@0");
}

TEST_F(HeroItemsTest, OfTwoCardsThatCloseTogetherTheNewerReplyComesLast)
{
    StartInBareScene();
    Hire(6);
    Moves(5).TransItemPosition(*Put(1, HELMET, Storage, 0), Inventory, 1, 0);
    Moves(6).TransItemPosition(*Put(2, SWORD, Storage, 1), Inventory, 1, 0);
    Fault older = Fault::Answer(Parsed(R"({"ItemStorageList": [{"ItemGainedID": 2, "SlotID": 1}]})"));
    older.delay = 0.1f;
    Server().Spoil(HeaderIDs::HERO_ITEM_TRANSFER, older);
    AnswerWith(HeaderIDs::HERO_ITEM_TRANSFER, R"({"ItemStorageList": []})");
    Moves(5).CheckHeroItemTransData();
    Moves(6).CheckHeroItemTransData();
    Answered();
    EXPECT_EQ(Shown(m_Town->GetTerritoryStorageItemDataList(nullptr)), "");
}

TEST_F(HeroItemsTest, AMoveIsVoidOnceItsItemIsGone)
{
    const auto sword = Put(1, SWORD, Storage, 0);
    Moves().TransItemPosition(*sword, Inventory, 1, 0);
    m_Town->RemoveHeroItemData(*sword, nullptr);
    EXPECT_FALSE(Moves().IsExistHeroItemTransData());
    EXPECT_THAT(m_Town->GetInvenItemInfoList(*m_Hero), IsEmpty());

    Moves().CheckHeroItemTransData();
    EXPECT_EQ(PendingRequests(), 0u);
    Put(1, SWORD, Storage, 0);
    EXPECT_EQ(Stores(), " |  | 1@0") << "it came back, the move didn't";
}

TEST_F(HeroItemsTest, AStackIsSplitAndJoinsItsLike)
{
    using Entry = HeroTransItemInfoData;
    const auto carried = Put(1, POTION, Inventory, 2, m_Hero.Get(), 10);
    Put(1, POTION, Storage, 3, nullptr, 4);
    int askedSlot = -1;
    HeroNews::Inst().AskMoveCount.Add([&](const HeroNews::StackMove& move) { askedSlot = move.slotID; });
    m_Town->MoveHeroItemTransData(carried, m_Hero, Storage, 3);
    EXPECT_EQ(askedSlot, 3);
    EXPECT_FALSE(Moves().IsExistHeroItemTransData());

    Moves().TransItemPosition(*carried, Storage, 5, 3);
    EXPECT_THAT(m_Town->GetInvenItemInfoList(*m_Hero), ElementsAre(Entry{1, 2, 5}));
    EXPECT_THAT(m_Town->GetStorageItemInfoList(m_Hero.Get()), ElementsAre(Entry{1, 3, 9}));
    Moves().TransItemPosition(*carried, Storage, 10, 3);
    EXPECT_FALSE(m_Hero->HaveCurrentItem());

    EXPECT_EQ(m_Town->AddTerritoryStorageItemCount(POTION, -1), 3);
    EXPECT_EQ(m_Town->AddTerritoryStorageItemCount(POTION, -3), 0);
    EXPECT_FALSE(m_Town->HaveStorageItem());
}

TEST_F(HeroItemsTest, AFullWarehouseStillTakesMoreOfWhatItHolds)
{
    const auto potion = Put(1, POTION, Inventory, 0, m_Hero.Get());
    const auto helmet = Put(2, HELMET, Inventory, 1, m_Hero.Get());
    const auto room = [&](const Ptr<ITerritoryHeroItemData>& item)
    {
        const auto [canSend, slotID, isExistItem] = m_Town->CanSendToItem(Storage, m_Hero.Get(), *item);
        return std::tuple(canSend, slotID, isExistItem);
    };
    Put(10, SWORD, Storage, 0);
    Put(11, SWORD, Storage, 1);
    Put(13, POTION, Storage, 3);
    EXPECT_EQ(room(helmet), std::tuple(true, 2, false));
    Put(12, SWORD, Storage, 2);
    Put(14, SWORD, Storage, 4);
    EXPECT_EQ(room(helmet), std::tuple(false, -1, false));
    EXPECT_EQ(room(potion), std::tuple(true, 3, true));
    Put(15, SWORD, Storage, 5);
    EXPECT_EQ(room(potion), std::tuple(false, 3, true));

    EXPECT_EQ(m_Town->FindMoveSlotID(m_Hero.Get(), *helmet, Inventory), 1);
    m_Town->RemoveHeroItemData(*potion, m_Hero.Get());
    EXPECT_EQ(m_Town->GetEmptySlotID(m_Hero.Get(), Inventory), 0);
    for (int i = 0; i < 10; ++i)
        Put(20 + i, SWORD, Inventory, i, m_Hero.Get());
    EXPECT_EQ(m_Hero->GetInvenItemDataCount(), 10);
}

TEST_F(HeroItemsTest, WhatThePlayerHasSeenIsToldOnce)
{
    Put(1, SWORD, Equiped, 1, m_Hero.Get());
    Put(2, SWORD, Inventory, 0, m_Hero.Get());
    Put(3, SWORD, Storage, 0);
    Put(4, SWORD, Inventory, 0, Hire(6).Get());
    March(6);
    std::optional<bool> mark;
    HeroNews::Inst().NewItemMark.Add([&](bool isNew) { mark = isNew; });
    EXPECT_TRUE(m_Town->IsNewHeroItemInHero(-1) && m_Town->IsShowBuildingPopInfo(BuildingType::Warehouse));

    m_Town->SetLookHeroItem(*m_Hero);
    m_Town->SetLookHeroItemStorage();
    EXPECT_FALSE(m_Town->IsNewHeroItemInStorage());
    AnswerWith(HeaderIDs::HERO_ITEM_LOOK, "{}");
    m_Town->SendLookedItemGainedIDListData();
    m_Town->SendLookedItemGainedIDListData();
    Answered();
    const auto requests = Server().Requests(HeaderIDs::HERO_ITEM_LOOK);
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0].fields["ItemGainedIDList"].ToText(), "[2,1,3]");
    EXPECT_EQ(mark, false);
    EXPECT_TRUE(m_Town->IsNewHeroItemInHero(6));
    EXPECT_EQ(Heard(), "buildings items");
}

TEST_F(HeroItemsTest, AnItemTellsWhatItDoes)
{
    HeroItemData item = *DM::Inst().GetHeroItemData(HELMET);
    EXPECT_EQ(item.ItemEnchantResourceType(), ItemEnchantResourceType::Light);
    HeroItemData::EffectData effect = *item.m_EffectList[0];
    EXPECT_EQ(effect.EnchantDescription(3), "[FFBF00]13[-]/[FFBF00]19[-]");
    effect.m_EffectValue = 0;
    effect.m_Correction = 0.025f;
    effect.m_PercentFlag = true;
    EXPECT_EQ(effect.EnchantDescription(0), "[FFBF00]12.5%[-]/");
    effect.m_CollaboEffectValue = 0;
    EXPECT_EQ(effect.EnchantDescription(0), "[FF5000]0%[-]/");
    EXPECT_THAT(item.RewardItemDesciption(), testing::StartsWith("[FFBF00][Helmet] X 1[-] are"));

    const auto linesOf = [&](ItemType type, const std::vector<std::array<int, 3>>& rows)
    {
        const HeroItemData::RewardData sample = *item.m_RewardList[0];
        item.m_ItemType = type;
        item.m_RewardList.clear();
        for (const auto& [first, amount, target] : rows)
        {
            const auto reward = MakePtr<HeroItemData::RewardData>(sample);
            std::tie(reward->m_RewardVal1, reward->m_RewardVal2, reward->m_RewardVal3) =
                std::tie(first, amount, target);
            item.m_RewardList.push_back(reward);
        }
        std::vector<std::string> lines;
        for (const auto& line : item.RewardDescList())
            lines.push_back(Format("{0} {1} {2}", line.m_RewardTitle, line.m_RewardValue, line.m_PositionType));
        return lines;
    };
    const auto name = [](int type) { return StringUtil::GetRewardTypeFullString(QuestRewardType(type)); };
    EXPECT_THAT(linesOf(ItemType::Message,
                        {{14, 2}, {2, 100}, {3, 50}, {4, 100}, {5, 0}, {21, 3, HELMET}, {19, 1, 99}, {7, 1, 99}}),
                ElementsAre(name(3) + " 50 Territory", name(2) + ", " + name(4) + " 100 Territory",
                            name(14) + " 2 UserInfo", "Helmet -3 Territory"));
    EXPECT_EQ(item.TipIndex(), 4);
    EXPECT_THAT(linesOf(ItemType::Period, {{213, 86'405}, {999, 1}}), ElementsAre("Helmet 86405 UserInfo"));
    EXPECT_THAT(item.RewardDesciption(), testing::StartsWith("[FFBF00][Helmet] X 1d 5s[-]"));
    EXPECT_THAT(linesOf(ItemType::RandomItem, {{2, 100}}), IsEmpty());
}
