#include "Project/Popup/Shop/BuyItemManager.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Device/Analytics.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"
#include "Project/Popup/Options/FlagCreatePopup/FlagCreatePopup.h"
#include "Project/Popup/Quests/PremiumQuestPopup/PremiumQuestConfirmPopup.h"
#include "Project/Popup/Quests/PremiumQuestPopup/PremiumQuestPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/CoffeePopups/CoffeePopups.h"
#include "Project/Popup/Shop/ShopItemInfoPopup/ShopItemInfoPopup.h"
#include "Project/Scenes/MapScene.h"

using GLEnum::ShopItemPayType;
using GLEnum::ShopItemTabType;
using GLEnum::ShopItemType;

namespace BuyItemManager
{
namespace
{
void ShowLackOfDiamonds(const Order& order)
{
    GL::Inst().ShowAlertPopup(Message::BuyItemLackDiamondTitle, Message::BuyItemLackDiamondMessage,
                              [moveTab = order.moveTab]
                              {
                                  if (moveTab)
                                      moveTab.CallIfAlive(ShopItemTabType::Cash);
                                  else
                                      GL::Inst().ShowLackDiamondConfirmPopup();
                              });
}

void BuyPremuimQuestResult(const Ptr<UserQuestData>& quest)
{
    if (!quest || !quest->m_QuestData)
        return;
    HttpNetMgr().QuestCount({});
    PopupMgr().EnqueuePopup<PremiumQuestPopup>()->m_UserQuestData = quest;
}

// ---- Buying packages

template <class Result>
Reply<Result> ClaimReply(const Order& order)
{
    return Reply<Result>(&Result::BuyItemResCode)
        .Invalid({Result::BUY_FAIL_INVALID}, HoldingSwitch::FollowServer)
        .On(Result::BUY_FAIL_PAYMENT, [order] { ShowLackOfDiamonds(order); })
        .Alert(Result::BUY_FAIL_SHIELD, Message::BuyItemFailShieldTitle, Message::BuyItemFailShieldMessage)
        .Alert(Result::BUY_FAIL_ALREADY, Message::BuyItemFailAlreadyTitle, Message::BuyItemFailAlreadyMessage,
               HoldingSwitch::FollowServer)
        .Alert(Result::BUY_FAIL_RESTRICTSHIELD, Message::BuyItemFailShieldTitle,
               Message::BuyItemFailShieldRestrictMessage);
}

// If the player has ordered the package of an event, switches the shop to the tab with the boosts, which shows the
// boosts from the package.
void ShowBoostsOf(const Order& order)
{
    if (order.item->m_Category == GLEnum::ShopItemCategory::Event)
        order.moveTab.CallIfAlive(ShopItemTabType::Buff);
}

void BuyPackage(const Order& order)
{
    const auto onBought = [order]
    {
        GL::Inst().ShowInstantMessage(Message::BuyItemSucceedMessage);
        ShowBoostsOf(order);
    };
    const auto onFailed = [order] { ShowBoostsOf(order); };
    HttpNetMgr().BuyShopItemPackage(order.item->m_ID,
                                    ClaimReply<BuyShopItemPackageCBData>(order).Then(onBought).Failed(onFailed));
}

// ---- Telling the player that a paid item has arrived

void OnDelivered(const Order& order, const BuyShopItemHeroCBData& result)
{
    ShowBoostsOf(order);
    if (order.item->m_ItemType == ShopItemType::CoffeePackage)
        PopupMgr().EnqueuePopup<CoffeeCompletePopup>();
    else
        GL::Inst().ShowInstantMessage(Message::BuyItemSucceedMessage);
    BuyPremuimQuestResult(result.userQuestData);
    if (const Ptr<HeroUnitData> hero = result.HeroID < 0 ? nullptr : DM::Inst().GetHeroUnitData(result.HeroID))
        PopupMgr().EnqueuePopup<NewHeroInfoPopup>()->m_HeroUnitData = hero;
}

// ---- Checking, confirming and buying an item

void OnBought(ShopItemType type, const BuyShopItemCBData& result)
{
    GL& gl = GL::Inst();
    switch (type)
    {
    case ShopItemType::PremiumQuest: BuyPremuimQuestResult(result.userQuestData); break;
    case ShopItemType::ChangeNickName:
        ChattingMgr().UpdateMessageList();
        gl.ShowInstantMessage(Message::ChangeNickSuccessMessage);
        break;
    case ShopItemType::ChangeTerrName: gl.ShowInstantMessage(Message::ChangeTerrSuccessMessage); break;
    case ShopItemType::NewStart:
        gl.ShowAlertPopup(Message::NewStartCompleteTitle, Message::NewStartCompleteMessage,
                          [] { GL::Inst().DefaultSessionTimeoutCallBack(); });
        break;
    case ShopItemType::ChangeUserSymbol: break;
    default: gl.ShowInstantMessage(Message::BuyItemSucceedMessage);
    }
    App().Single<Analytics>().LogEvent("spend_virtual_currency", {{"item_name", NameOf(type)}});
}

void Buy(const Order& order, const std::string& text = {})
{
    HttpNetMgr().BuyShopItem(
        order.item->m_ID, -1, text, -1,
        BuyShopItemReply()
            .Then([type = order.item->m_ItemType](const BuyShopItemCBData& result) { OnBought(type, result); })
            .On(BuyShopItemCBData::BUY_FAIL_PAYMENT, [order] { ShowLackOfDiamonds(order); }));
}

void AskForName(const Order& order)
{
    const ManageInfoData& limits = Tuning();
    const bool isTown = order.item->m_ItemType == ShopItemType::ChangeTerrName;
    const std::string oldName = isTown ? order.holding->Name() : User().m_NickName;

    const Ref<InputPopup> input = PopupMgr().ShowPopup<InputPopup>();
    input->SetInputTitle(DisplayText(isTown ? Caption::OptTerritoryName : Caption::OptNickName));
    input->SetMinCharCount(isTown ? limits.m_MinCharTerrName : limits.m_MinCharNickName);
    input->SetMaxCharCount(isTown ? limits.m_MaxCharTerrName : limits.m_MaxCharNickName);
    input->SetFilterText(limits.NameFilterText());
    input->SetDefaultValue(order.item->m_ItemType == ShopItemType::NewStart ? "" : oldName);
    input->SetInputEndingCallBack(
        [=](bool isEntered, const std::string& name)
        {
            if (isEntered && name != oldName)
                Buy(order, name);
            else if (isEntered)
                GL::Inst().ShowAlertPopup(isTown ? Message::CantSameTerrTitle : Message::CantSameNickTitle,
                                          isTown ? Message::CantSameTerrMessage : Message::CantSameNickMessage);
        });
}

void AskForSymbol(const Order& order)
{
    PopupMgr().ShowPopup<FlagCreatePopup>()->m_ChangeUserSymbolCallback =
        [order](int markID, int markColor, int flagID, int flagColor)
    {
        Buy(order, Json::Object(
                       {{"MarkID", markID}, {"MarkColorID", markColor}, {"FlagID", flagID}, {"FlagColorID", flagColor}})
                       .ToText());
    };
}

void ConfirmNewStart(const Order& order)
{
    GL::Inst().ShowDetailConfirmPopup(Message::NewStartTitle, Message::NewStartMessage, Message::NewStartDetail,
                                      Caption::NewStart, {}, OnYes([order] { AskForName(order); }));
}

void OnConfirmed(const Order& order)
{
    const ShopItemData& item = *order.item;
    if (User().m_DiamondCount < ToLong(item.m_PayCount))
        return ShowLackOfDiamonds(order);
    if (item.m_ItemType == ShopItemType::TerritoryProtection && !CheckBarrier())
        return;
    if (item.m_PackageFlag)
        return BuyPackage(order);

    switch (item.m_ItemType)
    {
    case ShopItemType::ChangeNickName:
    case ShopItemType::ChangeTerrName: return AskForName(order);
    case ShopItemType::ChangeUserSymbol: return AskForSymbol(order);
    case ShopItemType::NewStart: return MapScene::PastTheBeginnersGate([order] { ConfirmNewStart(order); });
    default: return Buy(order);
    }
}

// Returns a warning if the player couldn't start another construction, research or unit drill even with this item.
// Otherwise returns an empty string.
std::string NoLineFreeText(ShopItemType type, const TerritoryData& holding)
{
    using enum GLEnum::BuildingType;
    const auto text = [](int busy, DisplayText work, DisplayText line, int count)
    { return Words(Message::BuySpecialItemConfirmMessage, busy, std::string(work), std::string(line), count); };

    if (type == ShopItemType::ConstructionLineCount && !holding.CheckConstructionLineCount(true))
        return text(holding.GetUnderConstructionCount(), Message::BuyItemBuilding1, Message::BuyItemBuilding2,
                    holding.GetMaxConstructionCount(true));
    if (type == ShopItemType::TechResearchLineCount && !holding.CheckTechResearchingLineCount(true))
        return text(holding.GetUnderResearchingCount(), Message::BuyItemResearch1, Message::BuyItemResearch2,
                    holding.GetMaxResearchingCount(true));
    if (type == ShopItemType::ArmUnitDrillLineCount && !holding.CheckArmUnitDrillLineCount(BarracksPrimary, true) &&
        !holding.CheckArmUnitDrillLineCount(BarracksSecondary, true))
        return text(holding.GetUnderDrillingCount(BarracksPrimary) + holding.GetUnderDrillingCount(BarracksSecondary),
                    Message::BuyItemArmUnitDrill1, Message::BuyItemArmUnitDrill2,
                    2 * holding.GetArmUnitDrillLineCount(true));
    return {};
}

// Returns a refusal if the town lacks the building without which this item has no effect. Otherwise returns an empty
// string.
std::string NoUseText(ShopItemType type, const TerritoryData& holding)
{
    using enum GLEnum::BuildingType;
    const auto unlessItHas = [&](std::initializer_list<GLEnum::BuildingType> anyOf) -> std::string
    {
        const auto stands = [&](GLEnum::BuildingType building) { return holding.HasBuilding(building); };
        // What is bought in an army base helps the main town.
        if (holding.IsArmyBase() || std::ranges::any_of(anyOf, stands))
            return {};
        return Words(Message::BuyItemNoUseMessage, DM::Inst().GetBuildingData(*anyOf.begin())->Name());
    };

    switch (type)
    {
    case ShopItemType::IncreasingTradeGoods: return unlessItHas({TradingPost});
    case ShopItemType::ReducingDrillTime:
    case ShopItemType::ArmUnitDrillLineCount: return unlessItHas({BarracksPrimary, BarracksSecondary});
    // A lord with several towns may study in another one.
    case ShopItemType::TechResearchLineCount:
        return User().GetUserTerrKLandCount(GLEnum::KingdomLandType::Territory) > 1 ? "" : unlessItHas({Laboratory});
    default: return {};
    }
}

void RequestBuyGameItem(const Order& order)
{
    const ShopItemData& item = *order.item;
    if (item.m_PayType == ShopItemPayType::ETC)
        return order.moveTab.CallIfAlive(ShopItemTabType::Cash);
    if (item.m_PayType == ShopItemPayType::Cash && order.holding->IsUnprocItem(item.m_ID))
        return Claim(order);
    // The item may have been delivered since the player tapped on it.
    if (order.holding->IsHideItem(item.m_ID))
        return GL::Inst().ShowAlertPopup(Message::BuyItemFailAlreadyTitle, Message::BuyItemFailAlreadyMessage);
    if (order.product)
        return RequestBuyCashItem(order);
    if (item.m_PayType != ShopItemPayType::Diamond)
        return;

    const bool isTimed = item.m_DurationTime > 0;
    if (const std::string noUse = isTimed ? NoUseText(item.m_ItemType, *order.holding) : ""; !noUse.empty())
        return GL::Inst().ShowAlertPopup(Message::BuyItemConfirmTitle, noUse);
    const std::string noLineFree = isTimed ? NoLineFreeText(item.m_ItemType, *order.holding) : "";
    if (noLineFree.empty())
        Confirm(Message::BuyItemConfirmTitle, Words(Message::BuyItemConfirmMessage, item.Name()),
                [order] { OnConfirmed(order); });
    else
        Confirm(Message::BuyItemConfirmTitle, noLineFree,
                [order] { order.moveTab.CallIfAlive(ShopItemTabType::Special); });
}

template <class Popup>
void Introduce(const Order& order, void (*onYes)(const Order&))
{
    const Ref<Popup> popup = PopupMgr().ShowPopup<Popup>();
    popup->m_ShopItemData = order.item;
    popup->m_CloseAction = OnYes([=] { onYes(order); });
}

void RequestBuyGameItemCheck(const Order& order)
{
    const ShopItemData& item = *order.item;
    if (order.holding->IsShrine() && !item.m_IsShrinePurchase)
        GL::Inst().ShowAlertPopup(Message::BuyItemFailShrineTitle, item.m_PackageFlag
                                                                       ? Message::BuyItemFailShrinePkgMessage
                                                                       : Message::BuyItemFailShrineMessage);
    else if (item.m_ItemType == ShopItemType::PremiumQuest)
        Introduce<PremiumQuestConfirmPopup>(order, OnConfirmed);
    else if (item.m_ItemType == ShopItemType::CoffeePackage)
        Introduce<ShopItemInfoPopup>(order, RequestBuyGameItem);
    else
        RequestBuyGameItem(order);
}
} // namespace

// ---- Starting a purchase, and delivering its item

void RequestBuyItem(const Ptr<IShopItemData>& item, const Ptr<TerritoryData>& holding, TabMover moveTab)
{
    if (const Ptr<ShopItemData> gameItem = item.As<ShopItemData>())
        RequestBuyGameItemCheck({gameItem, gameItem->GetShopItemCashData(), holding, std::move(moveTab)});
    else if (const Ptr<ShopItemCashData> product = item.As<ShopItemCashData>())
        RequestBuyCashItem({nullptr, product, holding, std::move(moveTab)});
}

void Deliver(const Order& order)
{
    using Result = BuyShopItemHeroCBData;
    Reply<Result> reply = ClaimReply<Result>(order).Then([order](const Result& result) { OnDelivered(order, result); });
    const auto tellItHasCome = []
    {
        GL::Inst().ShowInstantMessage(Message::BuyItemFailAlreadyMessage);
        HoldingSwitch::FollowServer();
    };
    if (order.wasCredited)
        reply.On(Result::BUY_FAIL_INVALID, tellItHasCome).On(Result::BUY_FAIL_ALREADY, tellItHasCome);
    HttpNetMgr().BuyShopHeroItem(order.item->m_ID, reply);
}

// ---- Checking whether a barrier can be raised

bool CheckBarrier()
{
    const TerritoryData& holding = *CurrTerritory();
    DisplayText obstacle;
    if (AllMarches().HasAttackScoutingAction(holding.m_TerritoryID))
        obstacle = Message::BuyItemFailShieldMessage;
    else if (holding.IsRestrictProtect())
        obstacle = Words(Message::BuyItemFailShieldRestrict2Message,
                         StringUtil::TimeInWords(TimeManager::GetTimeSpan(holding.RestrictProtectRemainingSeconds())));
    else
        return true;
    GL::Inst().ShowAlertPopup(Message::BuyItemFailShieldTitle, obstacle);
    return false;
}

// ---- Alerts when the server refuses a purchase

Reply<BuyShopItemCBData> BuyShopItemReply()
{
    using Result = BuyShopItemCBData;
    return Reply<Result>(&Result::BuyItemResCode)
        .Invalid({Result::BUY_FAIL_INVALID})
        .Alert(Result::BUY_FAIL_PAYMENT, Message::BuyItemLackDiamondTitle, Message::BuyItemLackDiamondMessage)
        .Alert(Result::BUY_FAIL_SHIELD, Message::BuyItemFailShieldTitle, Message::BuyItemFailShieldMessage)
        .Alert(Result::BUY_INVALID_TERRNAME, Message::InvalidInputTitle, Message::InvalidInputMessage)
        .Alert(Result::BUY_INVALID_INPUT, Message::InvalidInputTitle, Message::InvalidInputMessage)
        .Alert(Result::BUY_INVALID_NICKNAME, Message::AlreadyExistedNickTitle, Message::AlreadyExistedNickMessage)
        .Alert(Result::BUY_FAIL_OVER, Message::BuyItemFailCountOverTitle, Message::BuyItemFailCountOverMessage)
        .Alert(Result::BUY_FAIL_BEGINNER, Message::BuyItemFailBeginnerTitle, Message::BuyItemFailBeginnerMessage)
        .Alert(Result::BUY_FAIL_PREMIUMQUEST, Message::BuyItemFailPremiumQuestTitle,
               Message::BuyItemFailPremiumQuestMessage)
        .Alert(Result::BUY_FAIL_RESTRICTSHIELD, Message::BuyItemFailShieldTitle,
               Message::BuyItemFailShieldRestrictMessage);
}
} // namespace BuyItemManager
