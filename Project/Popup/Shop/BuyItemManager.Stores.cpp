// Purchases with real money.
#include "Project/Popup/Shop/BuyItemManager.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Purchase/InAppManager.h"
#include "Project/Global/Managers/Scene/CurrSceneType.h"
#include "Project/Popup/Screen.h"

namespace BuyItemManager
{
namespace
{
// Covers the screen until the store has replied. It also stays during an error alert, or the player could buy the same
// thing again meanwhile.
class StoreCover
{
public:
    void Lift() const { m_Hold->reset(); }

private:
    std::shared_ptr<std::shared_ptr<void>> m_Hold =
        std::make_shared<std::shared_ptr<void>>(GL::Inst().HoldLoadingPopup());
};

void ShowCashItemInfoFailMessage(const std::string& error)
{
    GL::Inst().ShowInstantMessage(Words(Message::BuyCashItemInfoFailMessage, error), 3);
}

bool CheckPayments()
{
    if (InAppMgr().CanMakePayments())
        return true;
    ShowCashItemInfoFailMessage(DisplayText(Message::RestrictedIAP));
    return false;
}

// Saves a new purchase to the disk at once, so that it can't be lost. If `save` is empty, the store keeps the purchase.
void Keep(const PaidPurchase& purchase)
{
    if (!purchase.save)
        return;
    purchase.save();
    Config().SetIsPurchaseData(true);
    Config().Save();
}

// Returns the item that the player gets for this store product, or null if the player gets diamonds. If several items
// are sold as this product, returns `chosen`, or null if `chosen` isn't one of them.
Ptr<ShopItemData> ItemPaidBy(const std::string& productID, const Ptr<ShopItemData>& chosen)
{
    const auto isPaid = [&](const Ptr<ShopItemData>& item)
    {
        const Ptr<ShopItemCashData> product = item ? item->GetShopItemCashData() : nullptr;
        return product && product->m_MarketItemID == productID;
    };
    if (isPaid(chosen))
        return chosen;
    std::vector<Ptr<ShopItemData>> items = DM::Inst().GetShopItemList();
    std::erase_if(items, std::not_fn(isPaid));
    return items.size() == 1 ? items.front() : nullptr;
}

void HandOver(const PaidPurchase& purchase, Order order)
{
    const UserInfoData& user = User();
    order.item = ItemPaidBy(purchase.productID, order.item);
    order.holding = user.CurrTerritoryData();
    if (!order.item)
    {
        GL::Inst().ShowInstantMessage(Message::BuyItemSucceedMessage);
        return user.CheckQuestEndCondition(GLEnum::QuestEndType::Diamond);
    }
    // Don't deliver this item to a shrine, or the player would lose it together with the shrine. It waits in the shop.
    if (order.holding && order.holding->IsShrine() && !order.item->m_IsShrinePurchase)
    {
        GL::Inst().ShowInstantMessage(Message::BuyItemSucceedMessage);
        return HoldingSwitch::FollowServer();
    }
    if (order.holding && !order.wasCredited && !order.holding->IsUnprocItem(order.item->m_ID))
        order.holding->AddUnprocItem(order.item->m_ID);
    Deliver(order);
}

// Tells the store that the purchase is finished. Even if that fails, the player gets the item.
void Consume(const PaidPurchase& purchase, const Order& order)
{
    const StoreCover cover;
    const auto handOver = [=]
    {
        cover.Lift();
        HandOver(purchase, order);
    };
    InAppMgr().Consume(purchase.consumeKey, handOver,
                       [=](const std::string& error)
                       {
                           ShowCashItemInfoFailMessage(error);
                           handOver();
                       });
}

// Asks the server to credit the purchase. When the server has answered, deletes the copy of the purchase on the disk.
void Credit(const PaidPurchase& purchase, const Order& order)
{
    using Result = StoreCreditCBData;
    Order again = order;
    again.wasCredited = true;
    const auto seeToTheRest = [] { InAppMgr().ReportPending(); };
    const auto isDelayed = std::make_shared<bool>();
    const NetCallBack reply =
        Reply<Result>(&Result::BuyItemResCode)
            .Then([=] { Consume(purchase, order); })
            .On(Result::BUY_FAIL_ALREADY, [=] { Consume(purchase, again); })
            .On(Result::BUY_FAIL_INVALID,
                [purchase]
                {
                    InAppMgr().Consume(purchase.consumeKey, {}, {});
                    GL::Inst().ShowAlertPopup(Message::BuyCashItemInvalidTitle, Message::BuyCashItemInvalidMessage);
                })
            .Alert(Result::BUY_FAIL_SERVER_ERROR, Message::BuyCashItemServerErrorTitle,
                   Message::BuyCashItemServerErrorMessage, seeToTheRest)
            .Failed(
                [=]
                {
                    if (*isDelayed)
                        GL::Inst().ShowAlertPopup(Message::BuyCashItemNTErrorTitle, Message::BuyCashItemNTErrorMessage);
                    else
                        seeToTheRest();
                });
    InAppMgr().Credit(purchase,
                      [reply, isDelayed](const Ptr<CommonCBData>& result)
                      {
                          *isDelayed = result->ResCode == CommonCBData::FAIL;
                          if (result->ResCode == CommonCBData::SUCCESS)
                              Config().SetIsPurchaseData(false);
                          reply(result);
                      });
}

void Offer(const PaidPurchase& purchase, const Order& order)
{
    GL::Inst().ShowAlertPopup(Message::BuyItemAlreadyBoughtTitle, Message::BuyItemAlreadyBoughtMessage,
                              [=] { Credit(purchase, order); });
}

void CheckInventory(const Order& order, Handler<> ifEmpty = {})
{
    const StoreCover cover;
    InAppMgr().QueryInventory(
        [=](const std::optional<PaidPurchase>& purchase)
        {
            purchase ? Offer(*purchase, order) : ifEmpty();
            cover.Lift();
        },
        [=](const std::string& error)
        {
            cover.Lift();
            ShowCashItemInfoFailMessage(error);
        });
}

// Credits the purchase that is saved in the settings. If that purchase can't be used any more, deletes it and looks for
// a purchase in the store instead. An unusable purchase would block all later ones.
void SendPurchaseData(const Order& order)
{
    if (!InAppMgr().IsInitialized())
        return;
    const std::optional<PaidPurchase> purchase = InAppMgr().LoadPurchaseData();
    if (!purchase)
        Config().SetIsPurchaseData(false);
    if (CheckPayments())
        purchase ? Offer(*purchase, order) : CheckInventory(order);
}

void RequestMarketPurchase(const Order& order, const std::string& payload)
{
    const auto leaveStore = [cover = StoreCover()]
    {
        GL::Inst().SetIsExternalProcessing(false);
        cover.Lift();
    };
    GL::Inst().SetIsExternalProcessing(true);
    InAppMgr().Purchase(
        *order.product, payload,
        [=](const PaidPurchase& purchase)
        {
            Keep(purchase);
            Credit(purchase, order);
            leaveStore();
        },
        [=](const std::string& error)
        {
            leaveStore();
            GL::Inst().ShowInstantMessage(Words(Message::BuyCashItemCanceledMessage, error), 2.5f);
        });
}

void InAppPayloadCallBack(const Order& order, const InAppPayloadCBData& result)
{
    Config().IAPPayload.Set(result.Payload);
    const Handler<> pay = [order, payload = result.Payload] { RequestMarketPurchase(order, payload); };
    if (order.item && result.IsBuyItem)
        Deliver(order);
    else if (result.BuyDiamondCount != 0 || !order.product->m_IsItemShow)
        pay();
    else
        Confirm(Message::BuyCashItemDoubleEventTitle, Message::BuyCashItemDoubleEventMessage, pay);
}

void InitiatePurchase(const Order& order)
{
    if (CheckPayments())
        HttpNetMgr().InAppPayload(order.product->m_ID,
                                  Reply<InAppPayloadCBData>().Then([order](const InAppPayloadCBData& result)
                                                                   { InAppPayloadCallBack(order, result); }));
}

// During the sign-in, the purchase is only saved in the settings. It is credited later, through the shop.
void OnReported(const PaidPurchase& purchase)
{
    using enum GLEnum::SceneType;
    Keep(purchase);
    if (CurrSceneType() != LogoScene && CurrSceneType() != LoginScene && CurrTerritory())
        Credit(purchase, {});
}

void StartBilling()
{
    InAppMgr().Reported.Add(OnReported);
    DM::Inst().CashItemsLoadedCallBack.Add([] { InAppMgr().Initialize(); });
}

const AtLaunch START_BILLING(StartBilling);
} // namespace

void RequestBuyCashItem(const Order& order)
{
    if (GL::Inst().IsExternalProcessing())
        return;
    if (!InAppMgr().IsInitialized())
    {
        InAppMgr().Initialize();
        return GL::Inst().ShowInstantMessage(Message::BuyCashItemNaverNotInitMessage);
    }
    if (Config().IsPurchaseData())
        SendPurchaseData(order);
    else
        CheckInventory(order, [order] { InitiatePurchase(order); });
}

void Claim(const Order& order)
{
    const auto waiting = Config().IsPurchaseData() ? InAppMgr().LoadPurchaseData() : std::nullopt;
    if (waiting && order.product && waiting->productID == order.product->m_MarketItemID)
        Credit(*waiting, order);
    else
        Deliver(order);
}

void CheckCashItem()
{
    if (Config().IsPurchaseData())
        SendPurchaseData({});
    else if (CheckPayments())
        CheckInventory({});
}

std::vector<Ptr<ShopItemCashData>> GetShopItemCashList()
{
    std::vector<Ptr<ShopItemCashData>> products = DM::Inst().GetShopItemCashList(true);
    std::erase_if(products, [](const Ptr<ShopItemCashData>& product) { return !InAppMgr().Sells(*product); });
    return products;
}
} // namespace BuyItemManager
