#include "Project/Popup/Lands/HoldingActions.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Network/Http/Protocol/Shop.h"
#include "Project/Network/Http/Protocol/Territory.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/BuyItemManager.h"
#include "Project/Popup/Shop/ShopItemExtensionPopup/ShopItemExtensionPopup.h"

#include <cmath>

using enum Message;

namespace HoldingActions
{
namespace
{
void Abandon(const Land& land, Handler<> onEnd)
{
    using Result = KingdomTerrAbandonCBData;
    const auto done = [onEnd, wasCurrent = land->IsCurrentTerritory()]
    {
        if (wasCurrent)
            HoldingSwitch::GoToPrimary();
        onEnd.CallIfAlive();
    };
    const auto request =
        land->IsShrine() ? &HttpNetworkManager::KingdomShrineAbandon : &HttpNetworkManager::KingdomTerrAbandon;
    (HttpNetMgr().*request)(land->m_Kingdom.m_KingdomID, land->m_LandIndex,
                            Reply(&Result::AbandonResCode)
                                .Then(done)
                                .Invalid({Result::ABANDON_FAIL_INVALID}, onEnd)
                                .Alert(Result::ABANDON_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage, onEnd)
                                .Failed(onEnd));
}

void AskAboutGarrison(const Land& land, Handler<> onEnd)
{
    using Result = TerrArmUnitListCBData;
    const auto ask = [=]
    {
        const std::string heading =
            Words(TerritoryAbandonArmUnit, StringUtil::WidgetColorStartSimbol(CLConst::TERR_ABANDON_TEXT_COLOR),
                  StringUtil::WidgetColorEndSimbol(), StringUtil::WidgetColorStartSimbol(Color()));
        GL::Inst().ShowDetailConfirmPopup(TerritoryAbandonTitle, TerritoryAbandonMessage,
                                          StringUtil::GetArmUnitTypeString(heading, *User().m_ArmUnitTypeData),
                                          Caption::TerritoryAbandon, {}, OnYes([=] { Abandon(land, onEnd); }));
    };
    HttpNetMgr().TerrArmUnitList(
        land->m_Kingdom.m_KingdomID, land->m_LandIndex,
        Reply(&Result::ArmUnitResCode).Then(ask).Invalid({Result::CONST_FAIL_INVALID}, onEnd).Failed(onEnd));
}

// Offers a shop item. If the player agrees, calls `buy` with the item's ID.
void OfferItem(GLEnum::ShopItemType type, std::function<void(int)> buy)
{
    const Ptr<ShopItemData> item = DM::Inst().GetShopItemData(type);
    if (!item)
        return TellInvalidTarget();
    const int64_t price = ToLong(item->m_PayCount);
    const bool costsDiamonds = item->m_PayType == GLEnum::ShopItemPayType::Diamond;
    if (costsDiamonds && !CheckDiamonds(price))
        return;
    const auto money = costsDiamonds ? GLEnum::QuestRewardType::Diamond : GLEnum::QuestRewardType::Gold;
    const SpriteMessageData line(SNConst::GetQuestRewardIconSpriteName(money), 0.5f,
                                 Format("{0} [ff9c00]{1}[-]", StringUtil::GetRewardTypeString(money), -price));
    GL::Inst().ShowDetailConfirmPopup(BuyItemConfirmTitle, Words(BuyItemConfirmMessage, item->Name()), {line},
                                      OnYes([buy, id = item->m_ID] { buy(id); }));
}

void Buy(int itemID, const Land& town, const std::string& text, Reply<BuyShopItemCBData>::Outcome onBought)
{
    HttpNetMgr().BuyShopItem(itemID, town->IsCurrentTerritory() ? -1 : town->m_TerritoryID, text, -1,
                             BuyItemManager::BuyShopItemReply().Then(std::move(onBought)));
}

void AskForName(int itemID, const Land& town, Handler<> onRenamed)
{
    const auto renamed = [onRenamed]
    {
        onRenamed.CallIfAlive();
        GL::Inst().ShowInstantMessage(ChangeTerrSuccessMessage);
    };
    InputPopup& input = *PopupMgr().ShowPopup<InputPopup>();
    input.SetInputTitle(Words(Caption::OptTerritoryName));
    input.SetMinCharCount(Tuning().m_MinCharTerrName);
    input.SetMaxCharCount(Tuning().m_MaxCharTerrName);
    input.SetFilterText(Tuning().NameFilterText());
    input.SetDefaultValue(town->TerritoryName());
    input.SetInputEndingCallBack(
        [=](bool isOK, std::string name)
        {
            if (isOK)
                Buy(itemID, town, name, renamed);
        });
}
} // namespace

void MakePrimary(const Land& town)
{
    using Result = SetPrimaryTerritoryCBData;
    const auto move = [id = town->m_TerritoryID]
    {
        HttpNetMgr().SetPrimaryTerritory(id,
                                         Reply(&Result::ChangeResCode)
                                             .Alert(Result::CHANGE_SUCCESS, ChangePrimaryTerritorySuccessTitle,
                                                    ChangePrimaryTerritorySuccessMessage,
                                                    [id] { HoldingSwitch::RequestSetCurrentTerritory(id); })
                                             .Alert(Result::CHANGE_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                             .Alert(Result::CHANGE_FAIL_TIME, ChangePrimaryTerritoryWaitingTitle,
                                                    ChangePrimaryTerritoryWaitingMessage));
    };
    ConfirmPrice(
        ChangePrimaryTerritoryConfirmTitle, ChangePrimaryTerritoryConfirmMessage,
        [] { return User().CurrPrimaryTerrDiaCount(); }, move);
}

// Before a town is given up, the player is asked about the items that it stores, then about the price, and then about
// its units. The list of holdings is loaded first, since it has the current number of items.
void Desert(const Land& holding, Handler<> onEnd)
{
    const auto next = [=] { AskAboutGarrison(holding, onEnd); };
    if (holding->IsPrimaryTerritory())
        return GL::Inst().ShowAlertPopup(AbandonPrimaryTerritoryTitle, AbandonPrimaryTerritoryMessage);
    if (holding->IsShrine())
    {
        const double wait =
            double(Tuning().m_ShrineActionInterval) * Guilds().GetReducingShrineActionIntervalEffectValue();
        return ConfirmPrice(
            AbandonShrineConfirmTitle,
            Words(AbandonShrineConfirmMessage, Tuning().m_AbandonShrineDiaCount,
                  StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(int64_t(std::ceil(wait))))),
            [] { return Tuning().m_AbandonShrineDiaCount; }, next);
    }
    const auto askPrice = [next]
    {
        ConfirmPrice(
            AbandonTerritoryConfirmTitle, AbandonTerritoryConfirmMessage,
            [] { return Tuning().m_AbandonTerritoryDiaCount; }, next);
    };
    const auto askAboutItems = [id = holding->m_TerritoryID, askPrice]
    {
        const Land own = User().GetUserTerrKLandData(id);
        ConfirmIf(own && own->m_ItemStorageCount > 0, ItemWarningTitle, ItemWarningStorageItem, askPrice);
    };
    if (holding->IsTerritory())
        HttpNetMgr().TerritoryList(Reply().Then(askAboutItems));
}

void Protect(const Land& town)
{
    const auto raised = [] { GL::Inst().ShowInstantMessage(BuyItemSucceedMessage); };
    OfferItem(GLEnum::ShopItemType::TerritoryProtection, [=](int itemID) { Buy(itemID, town, "", raised); });
}

void ExtendBarrier(const Land& town)
{
    const Ptr<ShopItemData> barrier = DM::Inst().GetShopItemData(GLEnum::ShopItemType::TerritoryProtection);
    if (!barrier)
        return;
    ShopItemExtensionPopup& popup = *PopupMgr().ShowPopup<ShopItemExtensionPopup>();
    popup.m_ShopItemData = barrier;
    popup.m_KingdomLandData = town;
}

void Rename(const Land& town, Handler<> onRenamed)
{
    OfferItem(GLEnum::ShopItemType::ChangeTerrName, [=](int itemID) { AskForName(itemID, town, onRenamed); });
}
} // namespace HoldingActions
