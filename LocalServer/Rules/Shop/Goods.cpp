// Buying in the shop with diamonds, and exchanging resources at the market.

#include "LocalServer/Rules/Shop/Goods.h"
#include "LocalServer/Wire/Guilds.h"

#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Shop.h"

#include <cmath>

namespace LocalServer
{
ShopBook::ShopBook(CodeTables& tables)
{
    const Json& table = tables.Reply(SHOPITEM_CODE_DATA);
    for (const Json& row : table.GetList("ShopItemDataList"))
        offers.emplace(row.GetInt("ShopItemID"), FromJson<OfferRow>(row));
    for (const Json& row : table.GetList("ShopItemCashDataList"))
        products.emplace(row.GetInt("ShopItemID"), FromJson<ProductRow>(row));
    for (const Json& row : table.GetList("ShopItemPeriodDiscountList"))
        discounts.emplace(row.GetInt("ExtensionCount"), row.GetFloat("DiscountRate"));
}

const OfferRow* ShopBook::OfferPaidBy(const ProductRow& product) const
{
    for (const auto& [id, offer] : offers)
        if (offer.PayType == ShopItemPayType::Cash && int(offer.ItemVariable1) == product.ItemGroupID)
            return &offer;
    return nullptr;
}

ShieldObstacle ObstacleToShield(const Seat& seat)
{
    for (const auto& [id, march] : seat.realm.Marches)
        if (march.HomeID == seat.holding.ID && !march.IsReturning &&
            (march.Type == KingdomActionType::Attack || march.Type == KingdomActionType::Scouting))
            if (const Land target = LandAt(seat, march.To); target.holding && !target.IsVillage())
                return ShieldObstacle::Attacking;
    const Task bar = Task::From(seat.holding.ShieldGivenUp, seat.book.manage.GetLong("TerrProtectionRestrictInterval"));
    return !bar.Start.IsNone() && bar.SecondsLeft(seat.now) > 0 ? ShieldObstacle::TooSoon : ShieldObstacle::None;
}

std::vector<int> Unpack(const Seat& seat, const OfferRow& package)
{
    const Json& contents = seat.book.rules["ShopPackages"][std::to_string(package.ShopItemID)];
    if (!contents["Rewards"].IsNull())
        for (const Json& row : contents.GetList("Rewards"))
        {
            const Reward reward{ByName<Resource>(row.GetString("Type")), row.GetLong("Count"), row["Target"].AsInt()};
            Grant(seat, reward);
            // The reply to the purchase doesn't list the lord's items. So alert the client, which then asks for them.
            if (reward.RewardType == Resource::HeroItem)
                Alert(seat, seat.lord.ID);
        }
    std::vector<int> boosts;
    if (!contents["Boosts"].IsNull())
        for (const Json& id : contents.GetList("Boosts"))
            GrantBoost(seat, boosts.emplace_back(id.AsInt()));
    return boosts;
}

namespace
{
// ---- Shop prices

// Returns gold, food, wood, iron or diamonds, whichever has the same name as `kind`. For anything else, returns `None`.
template <class Enum>
Resource ResourceOf(Enum kind)
{
    using enum QuestRewardType;
    for (const Resource resource : {Gold, Food, Wood, Iron, Diamond})
        if (NameOf(resource) == NameOf(kind))
            return resource;
    return None;
}

double OwnedCount(const Seat& seat, const OfferRow& offer)
{
    for (const auto* boosts : {&Boosted(seat).holding.Boosts, &seat.lord.Boosts})
        for (const auto& [id, boost] : *boosts)
            if (boost.ShopItemID == offer.ShopItemID)
                return boost.Count;
    return 0;
}

// An item with a `DurationTime` is sold in periods, and many periods at once are cheaper.
double PriceOf(const Seat& seat, const OfferRow& offer, int periods)
{
    const double base = std::trunc(offer.PayCount);
    if (offer.DurationTime > 0)
    {
        const std::map<int, float>& steps = seat.book.Chapter<ShopBook>().discounts;
        const auto above = steps.upper_bound(periods);
        const int percent = above == steps.begin() ? 0 : int(std::prev(above)->second * 100);
        return std::trunc((100 - percent) * periods * base / 100);
    }
    // An item of the category `Period` without a `DurationTime` is permanent. It costs more with each purchase.
    const double owned = offer.ItemCategory == ShopItemCategory::Period ? OwnedCount(seat, offer) : 0;
    const double grown = base * std::pow(1 + offer.ItemVariable1, owned);
    // The client's temple popup also sells this item, and shows the price rounded down.
    if (offer.ItemType == ShopItemType::HiringHeroLineCount)
        return std::floor(grown + 1e-6);
    if (offer.PayCalcType != ShopPayCalcType::Fibo)
        return std::nearbyint(grown);
    double price = base, next = base + std::trunc(offer.ItemVariable1);
    for (int unit = 0; unit < int(owned); ++unit)
        price = std::exchange(next, price + next);
    return price;
}

bool PayFor(const Seat& seat, const OfferRow& offer, int periods)
{
    if (!PayDiamonds(seat, int64_t(std::min<double>(PriceOf(seat, offer, periods), 1e18))))
        return false;
    Grant(seat, Resource::VIPPoint, double(offer.VIPPoint) * periods);
    return true;
}

const OfferRow* OnSale(const Seat& seat, int id, bool isPackage)
{
    const OfferRow* offer = Find(seat.book.Chapter<ShopBook>().offers, id);
    const bool isSold = offer && offer->PayType == ShopItemPayType::Diamond && (offer->PackageFlag > 0) == isPackage &&
                        !seat.lord.SoldOut.contains(id) && (offer->ShrinePurchaseFlag > 0 || !seat.holding.IsShrine());
    return isSold ? offer : nullptr;
}

// ---- Checks before a purchase

using BuyCode = BuyShopItemCBData::Code;

BuyCode CheckShield(const Seat& seat)
{
    const ShieldObstacle obstacle = ObstacleToShield(seat);
    if (obstacle == ShieldObstacle::None)
        return BuyCode::BUY_SUCCESS;
    return obstacle == ShieldObstacle::Attacking ? BuyCode::BUY_FAIL_SHIELD : BuyCode::BUY_FAIL_RESTRICTSHIELD;
}

BuyCode CheckNickName(const Seat& seat, const std::string& name)
{
    if (!IsFitName(seat.book, name, "NickName"))
        return BuyCode::BUY_INVALID_INPUT;
    // A lord may change the case or the spaces of their own name, but not buy exactly the same name again.
    const Lord* namesake = LordNamed(seat, name);
    const bool isTaken = namesake && (namesake != &seat.lord || name == seat.lord.Name);
    return isTaken ? BuyCode::BUY_INVALID_NICKNAME : BuyCode::BUY_SUCCESS;
}

Symbol SymbolOf(const std::string& text)
{
    const std::optional<Json> symbol = Json::Parse(text);
    return symbol && symbol->IsObject() ? FromJson<Symbol>(*symbol) : Symbol{.MarkID = -1};
}

// The lord's last mission of this premium quest, or null if the lord has never bought the quest.
Mission* LastMissionOf(QuestLog& log, int questID)
{
    Mission* last = nullptr;
    for (auto& [id, mission] : log.Missions)
        if (mission.QuestID == questID)
            last = &mission;
    return last;
}

// Returns the premium quests that the lord can buy now. While a premium quest is running, there are none. Quests that
// the lord gave up are sold again only when no new ones are left.
std::vector<const QuestRow*> PremiumQuestsLeft(const Seat& seat)
{
    QuestLog& log = RenewQuests(seat);
    std::vector<const QuestRow*> unknown, givenUp;
    for (const auto& [id, quest] : seat.book.Chapter<QuestBook>().quests)
    {
        if (quest.QuestType != QuestType::Premium)
            continue;
        const Mission* mission = LastMissionOf(log, id);
        if (!mission && !IsDue(seat, log, id))
            continue;
        if (!mission)
            unknown.push_back(&quest);
        else if (mission->Progress == QuestProgressType::Abandon)
            givenUp.push_back(&quest);
        else if (mission->Progress != QuestProgressType::Finish)
            return {};
    }
    return unknown.empty() ? givenUp : unknown;
}

BuyCode Check(const Seat& seat, const OfferRow& offer, const std::string& text)
{
    switch (offer.ItemType)
    {
    // No lord can attack a beginner, and no caravans come to one.
    case ShopItemType::TerritoryProtection:
        return seat.lord.IsReal ? CheckShield(Boosted(seat)) : BuyCode::BUY_FAIL_BEGINNER;
    case ShopItemType::AutoTrade: return seat.lord.IsReal ? BuyCode::BUY_SUCCESS : BuyCode::BUY_FAIL_BEGINNER;
    case ShopItemType::ChangeNickName: return CheckNickName(seat, text);
    case ShopItemType::ChangeTerrName:
        // An army base has the name of its land and can't be renamed.
        return seat.holding.IsArmyBase()                ? BuyCode::BUY_FAIL_INVALID
               : IsFitName(seat.book, text, "TerrName") ? BuyCode::BUY_SUCCESS
                                                        : BuyCode::BUY_INVALID_TERRNAME;
    case ShopItemType::ChangeUserSymbol:
        return IsFitSymbol(seat.book, SymbolOf(text)) ? BuyCode::BUY_SUCCESS : BuyCode::BUY_INVALID_INPUT;
    case ShopItemType::NewStart: return seat.lord.IsReal ? CheckNickName(seat, text) : BuyCode::BUY_FAIL_BEGINNER;
    case ShopItemType::PremiumQuest:
        return PremiumQuestsLeft(seat).empty() ? BuyCode::BUY_FAIL_PREMIUMQUEST : BuyCode::BUY_SUCCESS;
    default: return BuyCode::BUY_SUCCESS;
    }
}

// ---- Purchases and their effects

// Finds a free town site in another kingdom of the same world. Prefers kingdoms where the player can trade with a
// friendly lord whom the server plays. If the other kingdoms are full, takes any free site.
std::optional<Place> SiteToStartAnew(const Moment& moment, const Holding& town)
{
    const auto trades = [&](const auto& entry, int64_t kingdomID)
    {
        const Holding& other = entry.second;
        return other.IsTown() && other.Place.KingdomID == kingdomID &&
               PersonaOf(moment, other.OwnerID).Temper == Temper::Friendly;
    };
    std::vector<Place> lonely, lively;
    for (int address = 0; address < KINGDOMS_IN_A_WORLD; ++address)
    {
        const int64_t kingdomID = KingdomID(WorldOf(town.Place.KingdomID), address);
        const auto site = PlacerFrom(moment, kingdomID)(Json::Object(), KingdomLandType::Territory, nullptr);
        if (kingdomID != town.Place.KingdomID && site && site->KingdomID == kingdomID)
            (std::ranges::any_of(moment.realm.Holdings, [&](const auto& entry) { return trades(entry, kingdomID); })
                 ? lively
                 : lonely)
                .push_back(*site);
    }
    const std::vector<Place>& sites = lively.empty() ? lonely : lively;
    if (sites.empty())
        return PlacerFrom(moment, town.Place.KingdomID)(Json::Object(), KingdomLandType::Territory, nullptr);
    return sites[moment.Pick(sites.size(), moment.NewID(), "new start")];
}

// The lord keeps the primary town and the heroes, and moves to another kingdom. All other holdings and all units are
// lost.
void StartAnew(const Moment& moment, Lord& lord)
{
    Holding& town = Get(moment.realm.Holdings, lord.PrimaryID);
    // The lord's heroes leave all army bases. If a guild mate has a hero in one of the lord's own bases, the guild mate
    // becomes the lord of that base.
    LeaveAllBases(moment, lord.ID);
    lord.CurrentID = lord.PrimaryID;
    for (Holding* holding : moment.realm.HoldingsOf(lord))
        if (holding != &town)
            GiveUp(moment, *holding);
    // The player may have sent everything from the other towns to this one, so the loads on the way are kept.
    for (const auto& [id, march] : moment.realm.Marches)
        if (march.LordID == lord.ID)
            for (const auto& [resource, count] : march.Load)
                Grant(moment.At(town), resource, double(count));
    DropMarches(moment, lord.ID);
    Vacate(moment, town);
    for (auto& [id, hero] : town.Heroes)
    {
        hero.Units.clear();
        if (hero.Post.Kind == PostKind::March)
            hero.Post = {};
    }
    town.Units.clear();
    town.Wounded.clear();
    town.Drills.clear();
    town.Place = SiteToStartAnew(moment, town).value_or(town.Place);
}

void BeginPremiumQuest(const Seat& seat, Json& reply)
{
    const std::vector<const QuestRow*> quests = PremiumQuestsLeft(seat);
    const QuestRow& quest = *quests.at(seat.Pick(quests.size(), seat.NewID(), "premium quest"));
    QuestLog& log = RenewQuests(seat);
    // A quest that was given up continues with the same mission.
    Mission* mission = LastMissionOf(log, quest.QuestID);
    if (!mission)
        mission = &Offer(seat, log, quest.QuestID, quest.MissionDataList.at(0).MissionID);
    TakeMission(seat, log, *mission);
    WriteQuest(reply, seat, *mission);
}

void HandOver(const Seat& seat, const OfferRow& offer, const std::string& text, int periods, Json& reply)
{
    if (const Resource resource = ResourceOf(offer.ItemType); resource != Resource::None)
        return Grant(seat, Reward{resource, int64_t(offer.ItemCount)});
    switch (offer.ItemType)
    {
    case ShopItemType::NewStart: StartAnew(seat, seat.lord); [[fallthrough]];
    case ShopItemType::ChangeNickName: return Rename(seat, text);
    case ShopItemType::ChangeTerrName: seat.holding.NameValue = Quoted(text); return;
    case ShopItemType::ChangeUserSymbol: seat.lord.Symbol = SymbolOf(text); return;
    case ShopItemType::PremiumQuest: return BeginPremiumQuest(seat, reply);
    default: return GrantBoost(seat, offer.ShopItemID, periods);
    }
}

BuyCode Buy(const Seat& seat, const Json& request, Json& reply)
{
    const OfferRow* offer = OnSale(seat, request.GetInt("ShopItemID"), false);
    const std::string text = request.GetString("StringValue");
    const int asked = request.GetInt("ExtensionCount");
    const int periods = asked == -1 ? 1 : asked;
    const std::map<int, float>& steps = seat.book.Chapter<ShopBook>().discounts;
    if (!offer || periods < 1)
        return BuyCode::BUY_FAIL_INVALID;
    if (periods > 1 && (offer->DurationTime <= 0 || steps.empty() || periods > steps.rbegin()->first))
        return BuyCode::BUY_FAIL_OVER;
    if (const BuyCode refusal = Check(seat, *offer, text))
        return refusal;
    if (!PayFor(seat, *offer, periods))
        return BuyCode::BUY_FAIL_PAYMENT;
    HandOver(seat, *offer, text, periods, reply);
    return BuyCode::BUY_SUCCESS;
}

// The client assumes that the resources in a reply belong to its current holding. So they are written only if the
// purchase was for that holding.
void WriteBought(Json& reply, const Seat& seat, int code)
{
    reply["BuyItemResCode"] = code;
    WriteDiamonds(reply, seat);
    WriteVip(reply, seat);
    WriteBoosts(reply, seat);
    // The purchase may have changed how fast resources grow. Both `RenewRates` and `WriteResources` update that.
    if (seat.holding.ID != seat.lord.CurrentID)
        return RenewRates(seat, seat.lord);
    WriteResources(reply, seat);
    reply["TotalTradeGoldCount"] = seat.lord.TradeGold;
}

// Returns true if the player buys something for a shrine that the lord has lost. The client may still show that shrine.
// Without this check, the primary town would get the shrine's new name or goods.
bool IsForLostShrine(const Turn& turn)
{
    const ShopRow* item = Find(turn.book.shop, turn.request.GetInt("ShopItemID"));
    return turn.lord.IsAtLostShrine && turn.request.GetLong("TerritoryID") == NONE && item &&
           item->ItemRange == ShopItemRangeType::CurrTerritory;
}

void BuyItem(Turn& turn)
{
    const int64_t targetID = turn.request.GetLong("TerritoryID");
    Holding* target = targetID == NONE ? &turn.holding : turn.OwnHolding(targetID);
    turn.reply["QuestID"] = -1;
    const bool isFit = target && (target->IsTown() || target->IsShrine() || targetID == NONE) && !IsForLostShrine(turn);
    const BuyCode code = isFit ? Buy({turn, turn.lord, *target}, turn.request, turn.reply) : BuyCode::BUY_FAIL_INVALID;
    // The shop item `NewStart` removes all holdings except the primary town. So `target` may no longer exist here.
    Holding* other = targetID == NONE ? nullptr : turn.OwnHolding(targetID);
    WriteBought(turn.reply, other ? turn.At(*other) : turn.At(turn.lord), code);
}

BuyShopItemPackageCBData::Code TakePackage(Turn& turn)
{
    using Result = BuyShopItemPackageCBData;
    const OfferRow* offer = OnSale(turn, turn.request.GetInt("ShopItemID"), true);
    if (!offer)
        return Result::BUY_FAIL_INVALID;
    if (!PayFor(turn, *offer, 1))
        return Result::BUY_FAIL_PAYMENT;
    turn.reply["ItemBuyList"] = Unpack(turn, *offer);
    return Result::BUY_SUCCESS;
}

void BuyPackage(Turn& turn)
{
    turn.reply["ItemBuyList"] = Json::List();
    WriteBought(turn.reply, turn, TakePackage(turn));
}

// Exchanges all items of the request or none. This needs a market, except at a shrine.
BuyShopItemListCBData::Code Exchange(const Turn& turn)
{
    using Result = BuyShopItemListCBData;
    if (!turn.holding.IsShrine() && !turn.holding.SlotOf(BuildingType::Market))
        return Result::BUY_FAIL_INVALID;
    Price paid, received;
    for (const Json& id : turn.request.GetList("ShopItemIDList"))
    {
        const OfferRow* offer = Find(turn.book.Chapter<ShopBook>().offers, id.AsInt());
        if (!offer || offer->ItemCategory != ShopItemCategory::Resource ||
            !std::ranges::count(STOCKS, ResourceOf(offer->PayType)))
            return Result::BUY_FAIL_INVALID;
        paid[ResourceOf(offer->PayType)] += int64_t(offer->PayCount);
        received[ResourceOf(offer->ItemType)] += int64_t(offer->ItemCount);
    }
    if (!Pay(turn, paid))
        return Result::BUY_FAIL_PAYMENT;
    for (const auto& [resource, count] : received)
        Grant(turn, resource, double(count));
    return Result::BUY_SUCCESS;
}

void BuyBasket(Turn& turn)
{
    turn.reply["BuyItemResCode"] = Exchange(turn);
    WriteResources(turn.reply, turn);
}

// ---- Requests and the functions that answer them

const Rules RULES = {{SHOPITEM_BUY, BuyItem},
                     {SHOPITEM_BUY_LIST, BuyBasket, {"BuyItemResCode", BuyShopItemListCBData::BUY_FAIL_INVALID}},
                     {SHOPITEM_PACKAGE, BuyPackage}};
} // namespace
} // namespace LocalServer
