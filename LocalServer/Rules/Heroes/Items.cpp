// The rules for moving, dropping, using, enchanting and breaking items. After a stack is split, both parts have the
// same ID, since the client wouldn't learn a new ID.

#include "Project/Network/Http/Protocol/Items.h"
#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Rules/Shop/Goods.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Mail.h"

#include <algorithm>
#include <cmath>

namespace LocalServer
{
namespace
{
using enum ItemStoreType;

// ---- Item tables

struct UseRow
{
    int RewardVal1 = 0;
    int64_t RewardVal2 = 0;
    int RewardVal3 = 0;
    OPTIONAL_FIELDS(RewardVal1, RewardVal2, RewardVal3)
};

struct NatureRow
{
    ItemAttribute Attribute = ItemAttribute::NoAttribute;
    std::vector<UseRow> RewardList;
    OPTIONAL_FIELDS(Attribute, RewardList)
};

struct EnchantRow
{
    int ReqEssence = 0, PlusReqDiamond = 0;
    float Probability = 0, PlusProbability = 0;
    OPTIONAL_FIELDS(ReqEssence, PlusReqDiamond, Probability, PlusProbability)
};

struct ItemBook
{
    explicit ItemBook(CodeTables& tables)
    {
        const Json& table = tables.Reply(HEROUNIT_CODE_DATA);
        for (const Json& row : table.GetList("HeroItemDataList"))
            natures.emplace(row.GetInt("ItemID"), FromJson<NatureRow>(row));
        for (const Json& row : table.GetList("ItemEnchantDataList"))
            steps.emplace(std::pair(row.GetEnum<ItemGrade>("Grade"), row.GetInt("EnchantValue")),
                          FromJson<EnchantRow>(row));
    }

    std::map<int, NatureRow> natures;
    std::map<std::pair<ItemGrade, int>, EnchantRow> steps;
};

// ---- Cost of enchanting an item

const EnchantRow* StepOf(const Book& book, const Item& item, int level)
{
    return Find(book.Chapter<ItemBook>().steps, {Get(book.items, item.ItemID).Grade, level});
}

// The resource that enchanting the item costs, and that breaking it yields. It has the same name as the item's
// attribute. For an item without an attribute, it is diamonds.
Resource EssenceOf(const Book& book, const Item& item)
{
    const ItemAttribute attribute = Get(book.Chapter<ItemBook>().natures, item.ItemID).Attribute;
    return attribute > ItemAttribute::NoAttribute ? *ValueOf<Resource>(NameOf(attribute)) : Resource::Diamond;
}

// The amount of `essence` that this step costs. It isn't rounded, since enchanting an item rounds it up, and breaking
// one rounds it down.
float WorthOf(const Book& book, const EnchantRow& step, Resource essence)
{
    return float(step.ReqEssence) * (essence == Resource::Diamond ? book.manage.GetFloat("ItemEnchantReqDiaRate") : 1);
}

// ---- Equipment, inventory and warehouse

class Stores
{
public:
    explicit Stores(Turn& turn) : hero(turn.OwnHero(turn.request.GetLong("HiredID"))), m_Turn(turn)
    {
        if (hero)
            m_UnhurtBefore = std::max<int64_t>(1, ValuesOf(turn, *hero).hitPoints);
    }

    // Whether the items in this store can be used here. The items of a hero who is away can't.
    bool Reach(ItemStoreType store) const
    {
        if (store == Storage)
            return true;
        if (hero && hero->Post.Kind == PostKind::Base)
            return hero->Post.Target == m_Turn.holding.ID;
        return hero && hero->Post.IsAtHome() && m_Turn.holding.Heroes.contains(hero->ID);
    }
    bool IsGovernors(ItemStoreType store) const { return store == Equiped && hero == m_Turn.Governor(); }

    Item* Find(ItemStoreType store, int64_t id) const
    {
        if (hero || store == Storage)
            for (Item& item : store == Storage ? m_Turn.holding.Items : hero->Items)
                if (item.ID == id && item.Store == store)
                    return &item;
        return nullptr;
    }

    // Removes emptied stacks, and writes the items into the reply. If the hero's maximum of hit points has changed, the
    // hero's present hit points change in the same ratio.
    void Settle() const
    {
        const auto isEmpty = [](const Item& item) { return item.Count == 0; };
        std::erase_if(m_Turn.holding.Items, isEmpty);
        if (hero)
        {
            std::erase_if(hero->Items, isEmpty);
            if (hero->HitPoints > 0 && Reach(Equiped))
                hero->HitPoints =
                    int(std::max<int64_t>(1, hero->HitPoints * ValuesOf(m_Turn, *hero).hitPoints / m_UnhurtBefore));
            m_Turn.reply["HitPoint"] = hero->HitPoints;
            WriteHeroItems(m_Turn.reply, *hero);
        }
        WriteItems(m_Turn.reply, m_Turn);
    }

    Hero* const hero;

private:
    Turn& m_Turn;
    int64_t m_UnhurtBefore = 1;
};

ItemStoreType AskedStore(const Turn& turn, std::string_view key)
{
    const auto store = turn.request.GetEnum<ItemStoreType>(key);
    if (store != Equiped && store != Inventory && store != Storage)
        throw BadRequest("no such store");
    return store;
}

std::vector<Item> In(ItemStoreType store, std::vector<Item> items)
{
    std::erase_if(items, [store](const Item& item) { return item.Store != store; });
    std::ranges::sort(items, {}, &Item::Slot);
    return items;
}

// ---- Moving and dropping items

bool CanWear(const Book& book, const Hero& hero, const Item& item)
{
    const ItemType type = Get(book.items, item.ItemID).ItemType;
    return std::ranges::any_of(Get(book.heroes, hero.HeroID).ItemList, [&](const HeroRow::ItemSlot& slot)
                               { return slot.SlotID == item.Slot && slot.ItemType == type; });
}

// Puts the items of the list `wanted` into slots. An item whose slot is taken gets a free slot. Items of one kind
// become one stack, except equipment.
std::vector<Item> Shelve(const Book& book, std::vector<Item> wanted, const std::vector<Item>& before, int slots)
{
    // Put the items from `before` first, so that a merged stack keeps its old ID and slot.
    std::ranges::stable_partition(wanted,
                                  [&](const Item& item) { return std::ranges::count(before, item.ID, &Item::ID); });
    std::vector<Item> shelf;
    for (Item& item : wanted)
    {
        const auto stack = std::ranges::find(shelf, item.ItemID, &Item::ItemID);
        if (stack != shelf.end() && !IsEquipment(book, item.ItemID))
        {
            stack->Count += item.Count;
            continue;
        }
        if (item.Slot >= slots || std::ranges::count(shelf, item.Slot, &Item::Slot) > 0)
            item.Slot = -1;
        shelf.push_back(item);
    }
    for (Item& item : shelf)
        if (item.Slot < 0)
            item.Slot = FreeSlot(shelf, item.Store);
    return shelf;
}

// The items that the player wants to have in the warehouse, on the hero and in the hero's bag.
struct Arrangement
{
    std::vector<Item> warehouse, worn, bag;
};

// Reads from the request which items should be in each store. Returns nothing if items would be lost or duplicated.
std::optional<Arrangement> AskedArrangement(const Turn& turn, const std::vector<Item>& before, bool hasHero)
{
    std::map<int64_t, int64_t> unplaced;
    for (const Item& item : before)
        unplaced[item.ID] += item.Count;

    Arrangement after;
    const std::tuple<ItemStoreType, const char*, std::vector<Item>&> lists[] = {
        {Storage, "ItemStorageList", after.warehouse},
        {Equiped, "ItemList", after.worn},
        {Inventory, "InvenList", after.bag}};
    for (const auto& [store, key, items] : lists)
        for (const Json& row : turn.request.GetList(key))
        {
            const auto known = std::ranges::find(before, row.GetLong("ItemGainedID"), &Item::ID);
            // Ignore an item that has left the warehouse since the client last read the warehouse.
            if (known == before.end() && store == Storage)
                continue;
            if (known == before.end() || row.GetInt("ItemCount") < 1 || (!hasHero && store != Storage))
                return std::nullopt;
            Item& item = items.emplace_back(*known);
            item.Store = store;
            item.Slot = row.GetInt("SlotID");
            item.Count = row.GetInt("ItemCount");
            unplaced[item.ID] -= item.Count;
        }
    // The client may not know the newest items in the warehouse. These items stay there.
    for (Item item : turn.holding.Items)
        if (int64_t& rest = unplaced[item.ID]; rest > 0 && rest <= item.Count)
        {
            item.Count = int(std::exchange(rest, 0));
            after.warehouse.push_back(item);
        }
    if (std::ranges::any_of(unplaced, [](const auto& entry) { return entry.second != 0; }))
        return std::nullopt;
    return after;
}

HeroItemTransferCBData::Code Rearrange(Turn& turn, const Stores& stores)
{
    using Result = HeroItemTransferCBData;
    const bool hasHero = turn.request.GetLong("HiredID") != NONE;
    if (hasHero && !stores.Reach(Inventory))
        return Result::TRANSFER_FAIL_INVALIDHERO;
    std::vector<Item> before = turn.holding.Items;
    if (hasHero)
        before.insert(before.end(), stores.hero->Items.begin(), stores.hero->Items.end());
    const std::optional<Arrangement> after = AskedArrangement(turn, before, hasHero);
    if (!after)
        return Result::TRANSFER_FAIL_INVALIDITEMCNT;

    std::vector<Item> carried = In(Equiped, after->worn);
    if (carried != In(Equiped, before) && stores.IsGovernors(Equiped))
        return Result::TRANSFER_FAIL_LORD;
    for (const Item& item : carried)
        if (std::ranges::count(carried, item.Slot, &Item::Slot) > 1 ||
            !(std::ranges::count(before, item) > 0 || CanWear(turn.book, *stores.hero, item)))
            return Result::TRANSFER_FAIL_INVALIDSLOT;

    // Rewards may have overfilled the warehouse. Then a move is allowed if it doesn't make the warehouse fuller.
    const int slots = std::max(WarehouseLimit(turn), int(turn.holding.Items.size()));
    const std::vector<Item> stored = Shelve(turn.book, after->warehouse, turn.holding.Items, slots);
    const std::vector<Item> packed = Shelve(turn.book, after->bag, In(Inventory, before), BAG_SLOTS);
    if (std::ssize(stored) > slots || std::ssize(packed) > BAG_SLOTS)
        return Result::TRANSFER_FAIL_INVALIDSTORAGE;

    turn.holding.Items = stored;
    carried.insert(carried.end(), packed.begin(), packed.end());
    if (hasHero)
        stores.hero->Items = carried;
    return Result::TRANSFER_SUCESS;
}

HeroItemDeleteCBData::Code Drop(Turn& turn, const Stores& stores)
{
    using Result = HeroItemDeleteCBData;
    const ItemStoreType store = AskedStore(turn, "DeleteType");
    if (!stores.Reach(store))
        return Result::DELETE_FAIL_INVALIDHERO;
    if (stores.IsGovernors(store))
        return Result::DELETE_FAIL_LORD;
    std::map<Item*, int64_t> counts;
    for (const Json& row : turn.request.GetList("DeleteItemList"))
    {
        Item* item = stores.Find(store, row.GetLong("ItemGainedID"));
        if (!item || row.GetInt("ItemCount") < 1 || (counts[item] += row.GetInt("ItemCount")) > item->Count)
            return Result::DELETE_FAIL_INVALIDITEMCNT;
    }
    for (const auto& [item, count] : counts)
        item->Count -= int(count);
    return Result::DELETE_SUCESS;
}

// ---- Using items

using UseCode = HeroItemConsumeCBData::Code;

UseCode ShieldRefusal(const Seat& seat)
{
    // Nobody can attack a beginner anyway.
    if (!seat.holding.IsTown() || !seat.lord.IsReal)
        return UseCode::CONSUME_FAIL_INVALIDBUFF;
    const ShieldObstacle obstacle = ObstacleToShield(seat);
    if (obstacle == ShieldObstacle::None)
        return UseCode::CONSUME_SUCESS;
    return obstacle == ShieldObstacle::Attacking ? UseCode::CONSUME_FAIL_UNABLESHIELD
                                                 : UseCode::CONSUME_FAIL_RESTRICTSHIELD;
}

UseCode BoostRefusal(const Seat& seat, int shopItemID)
{
    const OfferRow& offer = Get(seat.book.Chapter<ShopBook>().offers, shopItemID);
    if (offer.ItemType == ShopItemType::TerritoryProtection)
        return ShieldRefusal(seat);
    // A boost that isn't sold in a shrine would have no use there.
    return seat.holding.IsShrine() && offer.ShrinePurchaseFlag == 0 ? UseCode::CONSUME_FAIL_INVALIDBUFF
                                                                    : UseCode::CONSUME_SUCESS;
}

UseCode StartBoosts(Turn& turn, const std::vector<UseRow>& rows)
{
    for (const UseRow& row : rows)
        if (const UseCode refusal = BoostRefusal(Boosted(turn), row.RewardVal1))
            return refusal;
    for (const UseRow& row : rows)
    {
        const int64_t term = Get(turn.book.shop, row.RewardVal1).DurationTime;
        GrantBoost(turn, row.RewardVal1, term > 0 ? std::max<int64_t>(1, row.RewardVal2 / term) : 1);
    }
    turn.reply["KeyGroupList"].Add(NameOf(InfoUpdateType::TerrResource));
    WriteResources(turn.reply, turn);
    return UseCode::CONSUME_SUCESS;
}

UseCode Apply(Turn& turn, int itemID);

// Draws an item from a chest: first one of its parts, then one of the items in that part. A part is a list of items, or
// the name of a grade, which stands for all equipment of that grade.
int DrawFrom(const Turn& turn, const std::vector<Json>& chest)
{
    const int64_t draw = turn.NewID();
    const Json& part = chest[turn.Pick(chest.size(), draw, "part of the chest")];
    std::vector<int> things;
    if (!part.IsString())
        things = FromJson<std::vector<int>>(part);
    else
        for (const auto& [id, row] : turn.book.items)
            if (row.ItemCategory == ItemCategory::Equipment && NameOf(row.Grade) == part.AsString())
                things.push_back(id);
    return things.at(turn.Pick(things.size(), draw, "chest"));
}

// Draws an item from the chest. A consumable one is used at once, and any other goes to the warehouse.
UseCode OpenChest(Turn& turn, int itemID, bool freesSlot)
{
    if (std::ssize(turn.holding.Items) - freesSlot >= WarehouseLimit(turn))
        return UseCode::CONSUME_FAIL_LACKSTORAGE;
    const std::vector<Json>& parts = turn.book.rules["Chests"].GetList(std::to_string(itemID));
    if (parts.empty())
        return UseCode::CONSUME_FAIL_INVALIDBUFF;
    const int drawn = DrawFrom(turn, parts);
    if (Get(turn.book.items, drawn).ItemCategory != ItemCategory::Item)
        GrantItem(turn, drawn);
    else if (const UseCode refusal = Apply(turn, drawn))
        return refusal;
    turn.reply["KeyGroupList"].Add(NameOf(InfoUpdateType::RandomItem));
    turn.reply["ItemID"] = drawn;
    return UseCode::CONSUME_SUCESS;
}

// A random hero who doesn't serve the lord yet and isn't waiting in the lord's mail. If there is none left, any hero.
int IntroducedHero(const Seat& seat)
{
    std::vector<int> known;
    for (const auto& [id, row] : seat.book.heroes)
        if (HasHired(seat, id))
            known.push_back(id);
    for (const auto& [id, mail] : seat.realm.Mailboxes[seat.lord.ID].Mails)
        for (const Reward& gift : mail.Gifts)
            if (gift.RewardType == Resource::TakeHeroCard && !mail.IsGiftTaken)
                known.push_back(gift.RewardTarget);
    const int leastGrade = seat.book.rules.GetInt("IntroducedHeroGrade");
    const int newcomer = DrawHero(seat, HeroSectionType::Draw, known, leastGrade);
    return newcomer != -1 ? newcomer : DrawHero(seat, HeroSectionType::Draw, {}, leastGrade);
}

// Applies the effect of a consumable item. The client adds rewards such as gold by itself, so they aren't in the reply.
UseCode Apply(Turn& turn, int itemID)
{
    const std::vector<UseRow>& rows = Get(turn.book.Chapter<ItemBook>().natures, itemID).RewardList;
    switch (Get(turn.book.items, itemID).ItemType)
    {
    case ItemType::Message:
        for (const UseRow& row : rows)
            Grant(turn, Reward{Resource(row.RewardVal1), row.RewardVal2, row.RewardVal3});
        return UseCode::CONSUME_SUCESS;
    case ItemType::InfinityBuff:
        for (const UseRow& row : rows)
            turn.lord.Perks[VIPBuffEffectType(row.RewardVal1)] += double(row.RewardVal2);
        return UseCode::CONSUME_SUCESS;
    case ItemType::Period: return StartBoosts(turn, rows);
    case ItemType::RandomHero:
    {
        if (HiredCount(turn) >= HiringLimit(turn))
            return UseCode::CONSUME_FAIL_UNABLEHIREHERO;
        const int heroID = IntroducedHero(turn);
        SendGift(turn, Says::IntroductionTitle, {Resource::TakeHeroCard, 1, heroID});
        WriteMailCounts(turn.reply, turn);
        turn.reply["KeyGroupList"].Add(NameOf(InfoUpdateType::Message));
        turn.reply["KeyGroupList"].Add(NameOf(InfoUpdateType::RandomHero));
        turn.reply["HeroID"] = heroID;
        return UseCode::CONSUME_SUCESS;
    }
    default: return UseCode::CONSUME_FAIL_INVALIDBUFF;
    }
}

UseCode Use(Turn& turn, const Stores& stores)
{
    const ItemStoreType store = AskedStore(turn, "ConsumeType");
    const int64_t id = turn.request.GetLong("ItemGainedID");
    if (!stores.Reach(store))
        return UseCode::CONSUME_FAIL_INVALIDHERO;
    if (!stores.Find(store, id) || turn.request.GetInt("ItemCount") != 1)
        return UseCode::CONSUME_FAIL_LACKITEM;
    const Item item = *stores.Find(store, id);
    const ItemRow& row = Get(turn.book.items, item.ItemID);
    if (row.ItemCategory != ItemCategory::Item)
        return UseCode::CONSUME_FAIL_INVALIDITEM;

    turn.reply["KeyGroupList"] = Json::List();
    turn.reply["KeyGroupList"].Add(NameOf(InfoUpdateType::ShopItem));
    const UseCode code = row.ItemType == ItemType::RandomItem
                             ? OpenChest(turn, item.ItemID, store == Storage && item.Count == 1)
                             : Apply(turn, item.ItemID);
    if (code == UseCode::CONSUME_SUCESS)
        --stores.Find(store, id)->Count;
    WriteBoosts(turn.reply, turn);
    return code;
}

// ---- Enchanting and breaking items

HeroItemEnchantCBData::Code Enchant(Turn& turn, const Stores& stores)
{
    using Result = HeroItemEnchantCBData;
    Item* item = nullptr;
    for (const ItemStoreType store : {Storage, Inventory, Equiped})
        item = item ? item : stores.Find(store, turn.request.GetLong("ItemGainedID"));
    if (!item)
        return Result::ENCHANT_FAIL_INVALIDITEM;
    turn.reply["EnchantValue"] = item->Enchant;
    if (!stores.Reach(item->Store))
        return Result::ENCHANT_FAIL_INVALIDHERO;
    if (stores.IsGovernors(item->Store))
        return Result::ENCHANT_FAIL_LORD;
    if (!IsEquipment(turn.book, item->ItemID))
        return Result::ENCHANT_FAIL_ONLYEQUIPITEM;
    const EnchantRow* step = StepOf(turn.book, *item, item->Enchant + 1);
    if (!step)
        return Result::ENCHANT_FAIL_INVALIDITEM;

    const bool isSpecial = turn.request.GetInt("EnchantType") == 1;
    const Resource essence = EssenceOf(turn.book, *item);
    Price price = {{essence, int64_t(std::ceil(WorthOf(turn.book, *step, essence)))}};
    price[Resource::Diamond] += isSpecial ? step->PlusReqDiamond : 0;
    if (!Pay(turn, price))
        return Result::ENCHANT_FAIL_LACKRES;

    const float odds = step->Probability + float(VipEffect(turn, VIPBuffEffectType::PlusItemEnchantProbability)) +
                       (isSpecial ? step->PlusProbability : 0);
    if (!turn.Chance(odds, turn.NewID(), "enchant"))
        return Result::ENCHANT_FAIL;
    turn.reply["EnchantValue"] = ++item->Enchant;
    return Result::ENCHANT_SUCESS;
}

int64_t YieldOf(const Turn& turn, const Item& item, Resource essence)
{
    const EnchantRow* step = StepOf(turn.book, item, item.Enchant);
    if (!step)
        return 0;
    const Json& manage = turn.book.manage;
    const float share = manage.GetFloat("ItemBreakReturnRate") * std::floor(WorthOf(turn.book, *step, essence));
    const auto least = int64_t(share * manage.GetFloat("ItemBreakReturnRateMin"));
    const auto most = int64_t(share * manage.GetFloat("ItemBreakReturnRateMax"));
    return least + int64_t(turn.Pick(size_t(most - least + 1), item.ID, "break"));
}

HeroItemBreakCBData::Code Break(Turn& turn, const Stores& stores)
{
    using Result = HeroItemBreakCBData;
    const ItemStoreType store = AskedStore(turn, "BreakType");
    if (!stores.Reach(store))
        return Result::BREAK_FAIL_INVALIDHERO;
    if (stores.IsGovernors(store))
        return Result::BREAK_FAIL_LORD;
    std::set<Item*> items;
    for (const Json& id : turn.request.GetList("ItemGainedIDList"))
    {
        Item* item = stores.Find(store, id.AsLong());
        if (!item || !items.insert(item).second)
            return Result::BREAK_FAIL_INVALIDITEM;
        if (!IsEquipment(turn.book, item->ItemID))
            return Result::BREAK_FAIL_ONLYEQUIPITEM;
    }

    Price yield;
    for (Item* item : items)
    {
        const Resource essence = EssenceOf(turn.book, *item);
        yield[essence] += YieldOf(turn, *item, essence);
        item->Count = 0;
    }
    using enum Resource;
    for (const Resource essence : {Fire, Light, Water, Wind, Earth, Diamond})
    {
        Grant(turn, essence, double(yield[essence]));
        turn.reply["Taken" + NameOf(essence) + "Count"] = yield[essence];
    }
    return Result::BREAK_SUCESS;
}

// ---- Writing the replies

template <class Code>
void Answer(Turn& turn, const char* codeKey, Code (*act)(Turn&, const Stores&), bool tellsPurse = false)
{
    const Stores stores(turn);
    const Code code = act(turn, stores);
    turn.reply[codeKey] = code;
    stores.Settle();
    if (!tellsPurse)
        return;
    WriteDiamonds(turn.reply, turn);
    WriteElements(turn.reply, turn);
}

// ---- Marking items as seen

void Look(Turn& turn)
{
    std::set<int64_t> seen;
    for (const Json& id : turn.request.GetList("ItemGainedIDList"))
        seen.insert(id.AsLong());
    const auto mark = [&](std::vector<Item>& items)
    {
        for (Item& item : items)
            item.IsSeen |= seen.contains(item.ID);
    };
    for (Holding* holding : turn.realm.HoldingsOf(turn.lord))
    {
        mark(holding->Items);
        for (auto& [id, hero] : holding->Heroes)
            mark(hero.Items);
    }
}

// ---- Items in a holding without a warehouse

// Whether the holding's items must be moved to the primary town, because the holding has no warehouse. A town loses its
// warehouse if the player cancels the construction of the first level.
bool HasStrayItems(const Moment& moment, const Holding& holding)
{
    return !holding.Items.empty() && !holding.SlotOf(BuildingType::Warehouse) &&
           holding.ID != Get(moment.realm.Lords, holding.OwnerID).PrimaryID;
}

void TakeHome(const Seat& seat)
{
    const Seat home = AtHome(seat, seat.lord);
    for (Item item : std::exchange(seat.holding.Items, {}))
        if (!IsEquipment(seat.book, item.ItemID))
            GrantItem(home, item.ItemID, item.Count);
        else
        {
            item.Slot = FreeSlot(home.holding.Items, Storage);
            home.holding.Items.push_back(item);
        }
    Alert(seat, seat.lord.ID);
}

const Settling STRAY_ITEMS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, holding] : moment.realm.Holdings)
            if (HasStrayItems(moment, holding))
                agenda.Add(moment.now, id, [&holding](const Moment& then) { TakeHome(then.At(holding)); });
    });

// ---- Requests and the functions that answer them

const Rules RULES = {{HERO_ITEM_TRANSFER, [](Turn& turn) { Answer(turn, "TransResCode", Rearrange); }},
                     {HERO_ITEM_DELETE, [](Turn& turn) { Answer(turn, "DeleteResCode", Drop); }},
                     {HERO_ITEM_CONSUME, [](Turn& turn) { Answer(turn, "ConsumeResCode", Use); }},
                     {HERO_ITEM_ENCHANT, [](Turn& turn) { Answer(turn, "EnchantResCode", Enchant, true); }},
                     {HERO_ITEM_BREAK, [](Turn& turn) { Answer(turn, "BreakResCode", Break, true); }},
                     {HERO_ITEM_LOOK, Look}};
} // namespace
} // namespace LocalServer
