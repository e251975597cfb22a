// Purchases for real money. The server can't ask an app store, so it credits only the orders in
// `Conditions::paidOrders`.

#include "Engine/Data/Ciphers.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Rules/Shop/Goods.h"
#include "LocalServer/State/World.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Shop.h"

namespace LocalServer
{
namespace
{
void CloseDoubleOffer(const Seat& seat, bool isClosed)
{
    for (const auto& [id, row] : seat.book.shop)
        if (row.ItemType == ShopItemType::DiaDouble && isClosed)
            seat.lord.SoldOut.insert(id);
        else if (row.ItemType == ShopItemType::DiaDouble)
            seat.lord.SoldOut.erase(id);
}

void GivePayload(Turn& turn)
{
    const ShopBook& shop = turn.book.Chapter<ShopBook>();
    const OfferRow* offer = shop.OfferPaidBy(Get(shop.products, turn.request.GetInt("ShopItemID")));
    Write(turn.reply, {{"InAppPayload", std::to_string(turn.NewID())},
                       {"BuyDiamondCount", turn.lord.Purchases.DiamondsThisMonth},
                       {"BuyItemFlag", int(offer && turn.lord.Purchases.Undelivered.contains(offer->ShopItemID))}});
}

// ---- Granting packages and subscriptions

// Pays the diamonds that a running subscription brings each day.
void PayStipend(const Seat& seat)
{
    const double diamonds = BoostCount(seat, ShopItemType::EveryDayDia);
    Grant(seat, Resource::Diamond, diamonds);
    seat.lord.Purchases.NextStipend = diamonds > 0 ? seat.now.AddSeconds(86400) : DateTime();
}

// Gives the lord what was paid for. A package can be bought only once. Anything else is a subscription, which starts or
// is extended.
void HandOver(const Seat& seat, const OfferRow& offer)
{
    if (offer.PackageFlag > 0)
    {
        Unpack(seat, offer);
        seat.lord.SoldOut.insert(offer.ShopItemID);
    }
    else
        GrantBoost(seat, offer.ShopItemID);
    if (seat.lord.Purchases.NextStipend.IsNone())
        PayStipend(seat);
}

// ---- Crediting payments

// Whether this order was already credited to a lord on any server.
bool WasCredited(const World& world, const std::string& orderID)
{
    const std::string digest = Ciphers::Md5(orderID);
    for (const auto& [realmID, realm] : world.Realms)
        for (const auto& [lordID, lord] : realm.Lords)
            if (lord.Purchases.Orders.contains(digest))
                return true;
    return false;
}

// The order that the client wants credited, or empty if it isn't paid. A request for `MarketType::OneStore` may name
// only the product. Then any paid order for that product will do, preferably one that wasn't credited before.
std::optional<std::string> PaidOrder(const Turn& turn, MarketType market)
{
    const std::string named = turn.request.GetString("OrderID");
    std::optional<std::string> found;
    for (const auto& [orderID, productID] : turn.conditions.paidOrders)
        if (productID == turn.request.GetString("ProductID") &&
            (orderID == named || (named.empty() && market == MarketType::OneStore)) &&
            (!found || !WasCredited(turn.world, orderID)))
            found = orderID;
    return found;
}

void GrantProduct(const Seat& seat, const ProductRow& product)
{
    Purchases& purchases = seat.lord.Purchases;
    Grant(seat, Resource::VIPPoint, product.VIPPoint);
    // If the player buys an offer twice before claiming it, `Undelivered` can't store the second purchase. So hand it
    // over now.
    if (const OfferRow* offer = seat.book.Chapter<ShopBook>().OfferPaidBy(product);
        offer && !purchases.Undelivered.insert(offer->ShopItemID).second)
        HandOver(seat, *offer);

    const double doubling = std::max(1.0, seat.book.manage.GetDouble("BuyDiaBonusRate") - 1);
    const double extra = purchases.DiamondsThisMonth == 0 ? product.ItemCount * doubling : 0;
    Grant(seat, Resource::Diamond, product.ItemCount + product.BonusItemCount + extra);
    if (product.ItemCount == 0)
        return;
    purchases.DiamondsThisMonth += int64_t(product.ItemCount);
    purchases.MonthEnd = DateTime(seat.now.Year(), seat.now.Month(), 1).AddMonths(1);
    CloseDoubleOffer(seat, true);
}

template <MarketType MARKET>
void Credit(Turn& turn)
{
    using Result = StoreCreditCBData;
    const ProductRow* product = nullptr;
    for (const auto& [id, row] : turn.book.Chapter<ShopBook>().products)
        if (row.MarketType == MARKET && row.MarketItemID == turn.request.GetString("ProductID"))
            product = &row;
    const std::optional<std::string> orderID = PaidOrder(turn, MARKET);

    const Result::Code code = !product || !orderID                ? Result::BUY_FAIL_INVALID
                              : WasCredited(turn.world, *orderID) ? Result::BUY_FAIL_ALREADY
                                                                  : Result::BUY_SUCCESS;
    if (code == Result::BUY_SUCCESS)
    {
        turn.lord.Purchases.Orders.insert(Ciphers::Md5(*orderID));
        GrantProduct(turn, *product);
    }
    turn.reply["BuyItemResCode"] = code;
    WriteDiamonds(turn.reply, turn);
    WriteVip(turn.reply, turn);
    WriteResources(turn.reply, turn);
}

// ---- Delivering paid items and daily diamonds

void Deliver(Turn& turn)
{
    using Result = BuyShopItemHeroCBData;
    const int id = turn.request.GetInt("ShopItemID");
    const OfferRow* offer = Find(turn.book.Chapter<ShopBook>().offers, id);
    if (!offer || !turn.lord.Purchases.Undelivered.erase(id))
    {
        turn.reply["BuyItemResCode"] =
            turn.lord.SoldOut.contains(id) ? Result::BUY_FAIL_ALREADY : Result::BUY_FAIL_INVALID;
        return;
    }
    HandOver(turn, *offer);
    Write(turn.reply, {{"BuyItemResCode", Result::BUY_SUCCESS},
                       {"KeyGroupList", std::vector<std::string>{"ShopItem", "TerrResource", "UserInfo"}}});
    for (const auto write : {WriteBoosts, WriteResources, WriteDiamonds, WriteElements, WriteVip, WriteReputation})
        write(turn.reply, turn);
}

const Settling PURCHASES(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& entry : moment.realm.Lords)
        {
            Lord& lord = entry.second;
            // Events that are due at the same time are applied in the order of their IDs. With this high ID, the
            // payment comes last, so a subscription that has just ended brings no more diamonds.
            agenda.Add(lord.Purchases.NextStipend, INT64_MAX - 1,
                       [&lord](const Moment& then) { PayStipend(then.At(lord)); });
            agenda.Add(lord.Purchases.MonthEnd, lord.ID,
                       [&lord](const Moment& then)
                       {
                           lord.Purchases.MonthEnd = {};
                           lord.Purchases.DiamondsThisMonth = 0;
                           CloseDoubleOffer(then.At(lord), false);
                       });
        }
    });

// ---- Requests and the functions that answer them

const Rules RULES = {{SHOPITEM_HERO, Deliver},
                     {INAPP_PAYLOAD, GivePayload},
                     {GOOGLEINAPP_BUY, Credit<MarketType::GooglePlay>},
                     {FACEBOOKINAPP_BUY, Credit<MarketType::Gameroom>},
                     {APPLEINAPP_BUY, Credit<MarketType::AppleStore>},
                     {ONEINAPP_BUY, Credit<MarketType::OneStore>},
                     {AMAZONINAPP_BUY, Credit<MarketType::Amazon>}};
} // namespace
} // namespace LocalServer
