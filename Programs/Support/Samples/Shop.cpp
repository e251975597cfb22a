#include "Programs/Support/Samples.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Item/ItemEntries.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Shop/CoffeePopups/CoffeePopups.h"
#include "Project/Popup/Shop/ItemManagePopup/ItemManagePopup.h"
#include "Project/Popup/Shop/ItemUseResultPopup/ItemUseResultPopup.h"
#include "Project/Popup/Shop/MarketInfoPopup/MarketInfoPopup.h"
#include "Project/Popup/Shop/MiniItemStoragePopup/MiniItemStoragePopup.h"
#include "Project/Popup/Shop/ShopItemExtensionPopup/ShopItemExtensionPopup.h"
#include "Project/Popup/Shop/ShopItemInfoPopup/ShopItemInfoPopup.h"
#include "Project/Popup/Shop/ShopItemListPopup/ShopItemListPopup.h"
#include "Project/Popup/Shop/VIPInfoPopup/VIPInfoPopup.h"

using GLEnum::MarketInfoType;
using GLEnum::ShopItemTabType;
using GLEnum::ShopItemType;
using Samples::Show;

namespace
{
auto Shop(ShopItemTabType tab, int searchedID = -1)
{
    return [=]
    {
        ShopItemListPopup& shop = Show<ShopItemListPopup>();
        shop.MoveTab(tab);
        shop.m_SearchShopItemID = searchedID;
    };
}

auto Market(MarketInfoType tab)
{
    return [=]
    {
        MarketInfoPopup& market = Show<MarketInfoPopup>();
        market.m_SelectedLandData = CurrTerritory()->GetLandData(GLEnum::BuildingType::Market);
        market.SetActiveTab(int(tab));
    };
}

void OfferCoffee()
{
    CoffeeAdPopup& offer = Show<CoffeeAdPopup>();
    for (const Ptr<ShopItemData>& item : DM::Inst().GetShopItemList())
        if (item->m_ItemType == ShopItemType::CoffeePackage)
            offer.m_InfoDataList.push_back({item->Name(), "$0.99"});
}

void Remind()
{
    LordNews::Inst().SubscriptionEnding.Raise(
        {DM::Inst().GetShopItemData(ShopItemType::EveryDayDia), DisplayText(Message::ExtendSubscriptionTitle),
         DisplayText(Message::ExtendSubscriptionMainMsg), DisplayText(Message::ExtendSubscriptionSubMsg),
         Words(Message::ExtendSubscriptionInfoMsg, "2d 4h"), ""});
}

void UseItem()
{
    for (const Ptr<ITerritoryHeroItemData>& stack : CurrTerritory()->GetTerritoryStorageItemDataList(nullptr))
        if (const Ptr<HeroItemData> item = stack->m_ItemGainedData->m_HeroItemData;
            item->m_ItemType == GLEnum::ItemType::Message)
            return ItemUseResultPopup::ShowUse({item, stack}, item, false);
}

const Samples::List SHOP({
    {"Popup/ShopItemListPopup", Shop(ShopItemTabType::Buff, 321), "veteran"},
    {"Popup/ShopItemListPopup.Cash", Shop(ShopItemTabType::Cash), "veteran"},
    {"Popup/ShopItemListPopup.Special", Shop(ShopItemTabType::Special), "veteran"},
    {"Popup/ShopItemListPopup.Event", Shop(ShopItemTabType::Event), "veteran"},
    {"Popup/ShopItemExtensionPopup",
     [] { Show<ShopItemExtensionPopup>().m_ShopItemData = DM::Inst().GetShopItemData(321); }, "veteran"},
    {"Popup/ShopItemInfoPopup", [] { Show<ShopItemInfoPopup>().m_ShopItemData = DM::Inst().GetShopItemData(511); },
     "veteran"},
    {"Popup/ItemNoticePopup", Remind, "veteran"},
    {"Popup/CoffeeAdPopup", OfferCoffee, "veteran"},
    {"Popup/CoffeeCompletePopup", Show<CoffeeCompletePopup>, "veteran"},
    {"Popup/VIPInfoPopup", Show<VIPInfoPopup>, "veteran"},
    {"Popup/MarketInfoPopup", Market(MarketInfoType::BuyResource), "veteran"},
    {"Popup/MarketInfoPopup.Store", Market(MarketInfoType::MarketResource), "veteran"},
    {"Popup/MiniItemStoragePopup", Show<MiniItemStoragePopup>, "veteran"},
    {"Popup/ItemUseResultPopup", UseItem, "veteran"},
    {"Popup/ItemUseResultPopup.Attendance",
     [] { ItemUseResultPopup::ShowLoginReward(DM::Inst().GetHeroItemData(2302)); }, "veteran"},
    {"Popup/ItemManagePopup", [] { Show<ItemManagePopup>().m_ActivatedTab = GLEnum::ItemManagePopupType::Decompose; },
     "veteran"},
});
} // namespace
