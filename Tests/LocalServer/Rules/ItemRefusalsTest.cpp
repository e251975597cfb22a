// Tests that the server refuses wrong requests about items, and accepts similar requests that are correct.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
using enum ItemStoreType;

constexpr int GOVERNOR = 902, OWNER = 801, UNARMED = 702, AWAY = 706, IN_A_BASE = 502, IN_ANOTHER_TOWN = 504;
constexpr int SWORD = 1012, SPEAR = 1021, HELMET = 1091, RING = 1163, OWNERS_SPEAR = 1024;
constexpr int PROVISIONS = 2003, SHIELD = 2101, CHEST = 2301, LETTER = 2401;

class ItemRefusalsTest : public RealmTest
{
protected:
    void SetUp() override
    {
        Begin("veteran");
        With([](const Seat& seat) { ASSERT_TRUE(PackItem(seat, HeroOf(seat, AWAY), SWORD)); });
    }

    // The first item with this `ItemID` in a warehouse, or among a hero's items.
    static Item& ItemOf(std::vector<Item>& items, int itemID)
    {
        return *std::ranges::find(items, itemID, &Item::ItemID);
    }

    // The lord's hero, in any of the lord's holdings.
    static Hero& Own(const Seat& seat, int heroID) { return *HiredAs(seat, heroID); }

    static Json Row(const Item& item, int count)
    {
        return Json::Object({{"ItemGainedID", item.ID}, {"SlotID", item.Slot}, {"ItemCount", count}});
    }
    // A request to move items, which lists where each item shall be. `change` edits this list first. It may also make
    // changes that no honest client would send.
    static Json Moved(const Seat& seat, int heroID, const std::function<void(std::vector<Item>&)>& change)
    {
        const Hero& hero = Own(seat, heroID);
        std::vector<Item> items = seat.holding.Items;
        items.insert(items.end(), hero.Items.begin(), hero.Items.end());
        change(items);
        Json request = Json::Object({{"HiredID", hero.ID}});
        for (const auto& [store, key] :
             {std::pair(Storage, "ItemStorageList"), std::pair(Equiped, "ItemList"), std::pair(Inventory, "InvenList")})
        {
            request[key] = Json::List();
            for (const Item& item : items)
                if (item.Store == store)
                    request[key].Add(Row(item, item.Count));
        }
        return request;
    }
    static void PackTheSword(std::vector<Item>& items) { ItemOf(items, SWORD).Store = Inventory; }

    // The arguments of a request to use this item.
    static Json Used(const Item& item, int64_t hiredID = NONE, int count = 1)
    {
        return Json::Object(
            {{"HiredID", hiredID}, {"ConsumeType", int(item.Store)}, {"ItemGainedID", item.ID}, {"ItemCount", count}});
    }
};

TEST_F(ItemRefusalsTest, NothingIsMovedThatIsNotThereOrDoesNotFit)
{
    using Moving = HeroItemTransferCBData;
    With(
        [](const Seat& seat)
        {
            const auto keep = [](std::vector<Item>&) {};
            const auto more = [](std::vector<Item>& items) { ++ItemOf(items, PROVISIONS).Count; };
            const auto less = [](std::vector<Item>& items)
            {
                Item part = ItemOf(items, PROVISIONS);
                ItemOf(items, PROVISIONS).Count += 5;
                part.Count = -5;
                items.push_back(part);
            };
            const auto wear = [](int itemID, int slot)
            {
                return [=](std::vector<Item>& items)
                {
                    ItemOf(items, itemID).Store = Equiped;
                    ItemOf(items, itemID).Slot = slot;
                };
            };
            const auto pack = [](std::vector<Item>& items)
            {
                for (Item& item : items)
                    item.Store = Inventory;
            };
            const auto undress = [](std::vector<Item>& items) { ItemOf(items, RING).Store = Storage; };
            // Adds an item that belongs to another hero.
            const auto takeAnothers = [&](std::vector<Item>& items)
            { items.push_back(HeroOf(seat, AWAY).Items.front()); };
            Json byNobody = Moved(seat, UNARMED, wear(SWORD, 4));
            byNobody["HiredID"] = NONE;
            Json storageAlone = Moved(seat, UNARMED, keep);
            storageAlone["HiredID"] = NONE;
            Expect(seat, {{"more than he has", HERO_ITEM_TRANSFER, Moved(seat, OWNER, more),
                           Moving::TRANSFER_FAIL_INVALIDITEMCNT},
                          {"fewer than none", HERO_ITEM_TRANSFER, Moved(seat, OWNER, less),
                           Moving::TRANSFER_FAIL_INVALIDITEMCNT},
                          {"another's", HERO_ITEM_TRANSFER, Moved(seat, UNARMED, takeAnothers),
                           Moving::TRANSFER_FAIL_INVALIDITEMCNT},
                          {"worn by nobody", HERO_ITEM_TRANSFER, byNobody, Moving::TRANSFER_FAIL_INVALIDITEMCNT},
                          {"with nobody", HERO_ITEM_TRANSFER, storageAlone, Moving::TRANSFER_SUCESS},
                          {"a sword as a helmet", HERO_ITEM_TRANSFER, Moved(seat, UNARMED, wear(SWORD, 0)),
                           Moving::TRANSFER_FAIL_INVALIDSLOT},
                          {"a helmet beside the head", HERO_ITEM_TRANSFER, Moved(seat, UNARMED, wear(HELMET, 1)),
                           Moving::TRANSFER_FAIL_INVALIDSLOT},
                          {"two spears at once", HERO_ITEM_TRANSFER, Moved(seat, OWNER, wear(SPEAR, 4)),
                           Moving::TRANSFER_FAIL_INVALIDSLOT},
                          {"more than a bag holds", HERO_ITEM_TRANSFER, Moved(seat, OWNER, pack),
                           Moving::TRANSFER_FAIL_INVALIDSTORAGE},
                          {"what the governor wears", HERO_ITEM_TRANSFER, Moved(seat, GOVERNOR, undress),
                           Moving::TRANSFER_FAIL_LORD},
                          {"with one on his way", HERO_ITEM_TRANSFER, Moved(seat, AWAY, keep),
                           Moving::TRANSFER_FAIL_INVALIDHERO},
                          {"with one in an army base", HERO_ITEM_TRANSFER, Moved(seat, IN_A_BASE, keep),
                           Moving::TRANSFER_FAIL_INVALIDHERO},
                          {"with one in another town", HERO_ITEM_TRANSFER, Moved(seat, IN_ANOTHER_TOWN, keep),
                           Moving::TRANSFER_FAIL_INVALIDHERO},
                          {"into the governor's bag", HERO_ITEM_TRANSFER, Moved(seat, GOVERNOR, PackTheSword),
                           Moving::TRANSFER_SUCESS}});
            const Seat base = seat.At(Get(seat.realm.Holdings, Own(seat, IN_A_BASE).Post.Target));
            Expect(base, {{"with one in an army base, from there", HERO_ITEM_TRANSFER, Moved(base, IN_A_BASE, pack),
                           Moving::TRANSFER_SUCESS}});
        });
}

TEST_F(ItemRefusalsTest, NothingLiesWhereItCannotBeSeen)
{
    With(
        [](const Seat& seat)
        {
            const auto heap = [](std::vector<Item>& items)
            {
                for (Item& item : items)
                    if (item.Store == Storage)
                        item.Slot = 0;
                PackTheSword(items);
                ItemOf(items, SWORD).Slot = BAG_SLOTS;
            };
            Expect(seat, {{"in one heap, and beyond a bag's last slot", HERO_ITEM_TRANSFER, Moved(seat, OWNER, heap),
                           HeroItemTransferCBData::TRANSFER_SUCESS}});
            std::set<int> slots;
            for (const Item& item : seat.holding.Items)
                slots.insert(item.Slot);
            EXPECT_EQ(slots.size(), seat.holding.Items.size());
            EXPECT_LT(ItemOf(HeroOf(seat, OWNER).Items, SWORD).Slot, BAG_SLOTS);
        });
}

TEST_F(ItemRefusalsTest, NothingIsDroppedBrokenOrEnchantedThatIsNotThere)
{
    using Dropping = HeroItemDeleteCBData;
    using Breaking = HeroItemBreakCBData;
    using Enchanting = HeroItemEnchantCBData;
    With(
        [](const Seat& seat)
        {
            const auto of = [&](Hero& hero, ItemStoreType store, const std::vector<std::pair<int, int>>& counts)
            {
                Json request = Json::Object({{"HiredID", hero.ID},
                                             {"DeleteType", int(store)},
                                             {"BreakType", int(store)},
                                             {"EnchantType", 0},
                                             {"DeleteItemList", Json::List()},
                                             {"ItemGainedIDList", Json::List()}});
                for (const auto& [itemID, count] : counts)
                {
                    const Item& item = ItemOf(store == Storage ? seat.holding.Items : hero.Items, itemID);
                    request["DeleteItemList"].Add(Row(item, count));
                    request["ItemGainedIDList"].Add(item.ID);
                    request["ItemGainedID"] = item.ID;
                }
                return request;
            };
            const auto at = [&](int heroID, ItemStoreType store, const std::vector<std::pair<int, int>>& counts)
            { return of(HeroOf(seat, heroID), store, counts); };
            const Seat other = Other(seat, "Lady Mei");
            Hero& stranger = other.holding.Heroes.begin()->second;
            ASSERT_TRUE(PackItem(other, stranger, SWORD));
            const Json anothers = of(stranger, Inventory, {{SWORD, 1}});
            ASSERT_TRUE(PackItem(seat, HeroOf(seat, GOVERNOR), CHEST));
            // The refused requests below must not heal this hero. `Expect` checks that.
            HeroOf(seat, OWNER).HitPoints = 0;
            const Json ring = at(GOVERNOR, Equiped, {{RING, 1}}), hisOwn = at(AWAY, Inventory, {{SWORD, 1}}),
                       chest = at(OWNER, Storage, {{CHEST, 1}}), sword = at(OWNER, Storage, {{SWORD, 1}});
            Json gone = sword;
            gone["ItemGainedID"] = hisOwn["ItemGainedID"];
            gone["DeleteItemList"] = hisOwn["DeleteItemList"];
            gone["ItemGainedIDList"] = hisOwn["ItemGainedIDList"];
            Expect(seat, {{"dropping more than he has", HERO_ITEM_DELETE, at(OWNER, Storage, {{CHEST, 7}}),
                           Dropping::DELETE_FAIL_INVALIDITEMCNT},
                          {"in two parts", HERO_ITEM_DELETE, at(OWNER, Storage, {{CHEST, 4}, {CHEST, 4}}),
                           Dropping::DELETE_FAIL_INVALIDITEMCNT},
                          {"fewer than none", HERO_ITEM_DELETE, at(OWNER, Storage, {{CHEST, -5}}),
                           Dropping::DELETE_FAIL_INVALIDITEMCNT},
                          {"what the governor wears", HERO_ITEM_DELETE, ring, Dropping::DELETE_FAIL_LORD},
                          {"as if he carried it", HERO_ITEM_DELETE, at(GOVERNOR, Inventory, {{RING, 1}}),
                           Dropping::DELETE_FAIL_INVALIDITEMCNT},
                          {"what he carries", HERO_ITEM_DELETE, at(GOVERNOR, Inventory, {{CHEST, 1}}),
                           Dropping::DELETE_SUCESS},
                          {"what one has with him", HERO_ITEM_DELETE, hisOwn, Dropping::DELETE_FAIL_INVALIDHERO},
                          {"what isn't there", HERO_ITEM_DELETE, gone, Dropping::DELETE_FAIL_INVALIDITEMCNT},
                          {"what isn't there", HERO_ITEM_BREAK, gone, Breaking::BREAK_FAIL_INVALIDITEM},
                          {"what isn't there", HERO_ITEM_ENCHANT, gone, Enchanting::ENCHANT_FAIL_INVALIDITEM},
                          {"another lord's", HERO_ITEM_DELETE, anothers, Dropping::DELETE_FAIL_INVALIDHERO},
                          {"another lord's", HERO_ITEM_BREAK, anothers, Breaking::BREAK_FAIL_INVALIDHERO},
                          {"another lord's", HERO_ITEM_ENCHANT, anothers, Enchanting::ENCHANT_FAIL_INVALIDITEM},
                          {"breaking one twice", HERO_ITEM_BREAK, at(OWNER, Storage, {{SWORD, 1}, {SWORD, 1}}),
                           Breaking::BREAK_FAIL_INVALIDITEM},
                          {"a chest", HERO_ITEM_BREAK, chest, Breaking::BREAK_FAIL_ONLYEQUIPITEM},
                          {"what the governor wears", HERO_ITEM_BREAK, ring, Breaking::BREAK_FAIL_LORD},
                          {"what one has with him", HERO_ITEM_BREAK, hisOwn, Breaking::BREAK_FAIL_INVALIDHERO},
                          {"enchanting a chest", HERO_ITEM_ENCHANT, chest, Enchanting::ENCHANT_FAIL_ONLYEQUIPITEM},
                          {"what the governor wears", HERO_ITEM_ENCHANT, ring, Enchanting::ENCHANT_FAIL_LORD},
                          {"what one has with him", HERO_ITEM_ENCHANT, hisOwn, Enchanting::ENCHANT_FAIL_INVALIDHERO}});
            Json surer = sword;
            surer["EnchantType"] = 1;
            ItemOf(seat.holding.Items, SWORD).Enchant = 9;
            seat.lord.Purse[Resource::Diamond] = 0;
            Expect(seat, {{"surer without Sycees", HERO_ITEM_ENCHANT, surer, Enchanting::ENCHANT_FAIL_LACKRES}});
            seat.lord.Purse.clear();
            Expect(seat, {{"without essence", HERO_ITEM_ENCHANT, sword, Enchanting::ENCHANT_FAIL_LACKRES}});
            ItemOf(seat.holding.Items, SWORD).Enchant = 100;
            Expect(seat, {{"beyond the highest", HERO_ITEM_ENCHANT, sword, Enchanting::ENCHANT_FAIL_INVALIDITEM}});
        });
}

TEST_F(ItemRefusalsTest, NothingIsUsedForNothing)
{
    using Using = HeroItemConsumeCBData;
    With(
        [](const Seat& seat)
        {
            std::vector<Item>& items = seat.holding.Items;
            const Hero& away = HeroOf(seat, AWAY);
            Json gone = Used(ItemOf(items, CHEST));
            gone["ItemGainedID"] = 1;
            while (HiredCount(seat) < HiringLimit(seat))
                Hire(seat, GOVERNOR);
            Expect(seat, {{"what isn't there", HERO_ITEM_CONSUME, gone, Using::CONSUME_FAIL_LACKITEM},
                          {"two at once", HERO_ITEM_CONSUME, Used(ItemOf(items, PROVISIONS), NONE, 2),
                           Using::CONSUME_FAIL_LACKITEM},
                          {"a sword", HERO_ITEM_CONSUME, Used(ItemOf(items, SWORD)), Using::CONSUME_FAIL_INVALIDITEM},
                          {"what one has with him", HERO_ITEM_CONSUME, Used(away.Items.front(), away.ID),
                           Using::CONSUME_FAIL_INVALIDHERO},
                          {"a letter for a full town", HERO_ITEM_CONSUME, Used(ItemOf(items, LETTER)),
                           Using::CONSUME_FAIL_UNABLEHIREHERO}});

            const Seat palace = Palace(seat);
            Hero& guard = palace.holding.Heroes.begin()->second;
            ASSERT_TRUE(PackItem(palace, guard, SHIELD));
            Expect(palace, {{"a shield for a palace", HERO_ITEM_CONSUME, Used(ItemOf(guard.Items, SHIELD), guard.ID),
                             Using::CONSUME_FAIL_INVALIDBUFF}});
            seat.lord.IsReal = false;
            Expect(seat, {{"a beginner's shield", HERO_ITEM_CONSUME, Used(ItemOf(items, SHIELD)),
                           Using::CONSUME_FAIL_INVALIDBUFF}});
        });
}

TEST_F(ItemRefusalsTest, AFullStorageTakesNothingMoreAndGivesWhatItHas)
{
    using Moving = HeroItemTransferCBData;
    using Using = HeroItemConsumeCBData;
    With(
        [](const Seat& seat)
        {
            std::vector<Item>& items = seat.holding.Items;
            Hero& owner = HeroOf(seat, OWNER);
            while (std::ssize(items) < WarehouseLimit(seat))
                GrantItem(seat, SWORD);
            const auto undress = [](std::vector<Item>& all) { ItemOf(all, OWNERS_SPEAR).Store = Storage; };
            Expect(seat,
                   {{"a spear", HERO_ITEM_TRANSFER, Moved(seat, OWNER, undress), Moving::TRANSFER_FAIL_INVALIDSTORAGE},
                    {"what is in one of its chests", HERO_ITEM_CONSUME, Used(ItemOf(items, CHEST)),
                     Using::CONSUME_FAIL_LACKSTORAGE},
                    {"or in the last one of a bag", HERO_ITEM_CONSUME, Used(ItemOf(owner.Items, CHEST), owner.ID),
                     Using::CONSUME_FAIL_LACKSTORAGE}});
            ItemOf(items, CHEST).Count = 1;
            Expect(seat, {{"its own last chest makes room", HERO_ITEM_CONSUME, Used(ItemOf(items, CHEST)),
                           Using::CONSUME_SUCESS}});
            // Rewards are added even to a full warehouse.
            while (std::ssize(items) < WarehouseLimit(seat) + 2)
                GrantItem(seat, SWORD);
            Expect(seat, {{"one of too many things", HERO_ITEM_TRANSFER, Moved(seat, OWNER, PackTheSword),
                           Moving::TRANSFER_SUCESS}});
        });
}
} // namespace
} // namespace LocalServer
