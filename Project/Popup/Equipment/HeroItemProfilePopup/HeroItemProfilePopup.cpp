#include "Project/Popup/Equipment/HeroItemProfilePopup/HeroItemProfilePopup.h"

#include "Engine/Interface/Sprite.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Popup/Common/FlourishUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/StackUI.h"
#include "Project/Popup/Equipment/HeroItemActionPopup/HeroItemActionPopup.h"
#include "Project/Popup/Equipment/HeroItemBreakPopup/HeroItemBreakPopup.h"
#include "Project/Popup/Equipment/HeroItemEnchantPopup/HeroItemEnchantPopup.h"
#include "Project/Popup/Equipment/HeroItemMovePopup/HeroItemMovePopup.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/ItemUseResultPopup/ItemUseResultPopup.h"

using namespace HeroViews;
using enum Message;
using GLEnum::ItemButtonType;
using GLEnum::ItemCategory;
using GLEnum::ItemStoreType;

namespace
{
constexpr Vec2 BUTTON_STEP{276, -72};

bool IsAtPost(const TerritoryData& holding, const TerritoryHeroData& hero)
{
    return holding.IsHeroDeployedBuilding(hero.m_HiredID) || holding.IsPatrolHero(hero.m_HiredID);
}

void TellOfNoRoom(ItemStoreType store)
{
    GL::Inst().ShowInstantMessage(store == ItemStoreType::Equiped         ? ItemTransFailFindEquipSlot
                                  : store == ItemStoreType::Inventory     ? ItemTransFailInvenFull
                                  : CurrTerritory()->IsExistItemStorage() ? ItemTransFailStorageFull
                                                                          : ItemTransFailNotExistStorage);
}

// Each button is a copy of a hidden button in the template. Returns the name of the hidden button for this type.
const char* OriginalOf(ItemButtonType type)
{
    using enum ItemButtonType;
    switch (type)
    {
    case Equip:
    case Unequip:
    case Use:
    case Close: return "Jade";
    case Drop:
    case Decomp: return "Cinnabar";
    case Enchant: return "Gold";
    default: return "Stone";
    }
}
} // namespace

HeroItemProfilePopup& HeroItemProfilePopup::Show(Ptr<HeroItemData> definition, Ptr<ITerritoryHeroItemData> entry,
                                                 Ptr<TerritoryHeroData> hero)
{
    HeroItemProfilePopup& popup = *PopupMgr().ShowPopup<HeroItemProfilePopup>();
    static_cast<OwnedItem&>(popup) = {std::move(definition), std::move(entry), std::move(hero)};
    return popup;
}

// ---- Showing the item and its buttons

void HeroItemProfilePopup::InitScripts()
{
    View(m_PopupPanelObj).OnTap("CloseBtn", HANDLER(ClosePopup));
    if (m_TerritoryHeroItemData)
    {
        CurrTerritory()->HeroDataUpdatedCallBack.Add(HANDLER(UpdateUIData));
        CurrTerritory()->HeroItemDataUpdatedCallBack.Add(HANDLER(UpdateUIData));
    }
    SetUIData();
    ScalablePopupBase::InitScripts();
}

void HeroItemProfilePopup::SetUIData()
{
    const View view = m_PopupPanelObj;
    const HeroItemData& item = *m_HeroItemData;
    const Ref<PopupCommonItemProfileUI> portrait = view.Get<PopupCommonItemProfileUI>("Item");
    m_TerritoryHeroItemData ? portrait->SetOwned(m_TerritoryHeroItemData) : portrait->SetData(m_HeroItemData);
    view.SetText("NameLabel", EnchantedName());
    view.SetText("AttributeLabel", StringUtil::GetItemAttriName(item.m_ItemAttribute));
    view.SetText("DescLabel", item.Description());

    view.Show("Effects", !item.m_EffectList.empty());
    view.Repeat("Effect", item.m_EffectList.size(), {},
                [&](View line, size_t index)
                {
                    ItemActions::ShowEffectIcon(line, *item.m_EffectList[index]);
                    line.SetText("", item.m_EffectList[index]->EnchantDescription(EnchantValue()));
                });
    SetButtonUIData();

    view.Get<StackUI>("Page")->Arrange();
    view["Page"]->SetY(view.Get<Widget>("Page")->Size().y / 2);
}

void HeroItemProfilePopup::SetButtonUIData()
{
    const View view = View(m_PopupPanelObj).At("Buttons");
    const std::vector<ButtonType> types = Buttons();
    DestroyChildren(view[""]);
    float height = 0;
    for (size_t place = 0; place < types.size(); ++place)
    {
        const ButtonType type = types[place];
        if (type == ButtonType::None)
            continue;
        const Ref<SceneObject> button = view[OriginalOf(type)]->Copy();
        const float column = types.size() == 1 ? 0 : float(place % 2) - 0.5f;
        button->SetName(NameOf(type) + "Btn");
        button->SetPosition(button->Position() + BUTTON_STEP * Vec2{column, float(place / 2)});
        button->SetActive(true);
        std::string icon, ground;
        SNConst::GetItemButtonSpriteName(type, icon, ground);
        View(button).SetSprite("Icon", icon);
        View(button).SetText("Label", StringUtil::GetItemButtonLabelName(type));
        View(button).OnTap("", {this, [this, type] { OnButtonCallBack(type); }});
        height = -BUTTON_STEP.y * float(place / 2 + 1);
    }
    view.Get<Widget>()->SetHeight(int(height));
    view[""]->SetAlpha(m_IsShowingUse ? 0.5f : 1);
}

std::vector<ItemButtonType> HeroItemProfilePopup::Buttons() const
{
    using enum ItemButtonType;
    const Hero& hero = m_TerritoryHeroData;
    if (!m_TerritoryHeroItemData || (hero && !hero->IsHere()))
        return {Close};

    const TerritoryData& holding = *CurrTerritory();
    const ItemStoreType place = holding.GetCurrectHeroItemStoreType(hero.Get(), *m_TerritoryHeroItemData);
    const bool isPosted = hero && (holding.IsLordHero(*hero) || IsAtPost(holding, *hero));
    const bool isEquipment = m_HeroItemData->m_ItemCategory == ItemCategory::Equipment;
    const bool canEquip = isEquipment && hero && !isPosted;
    const ItemButtonType discard = isEquipment ? Decomp : Drop;
    if (place == ItemStoreType::Equiped)
        return isPosted ? std::vector{Close} : std::vector{discard, Storage, isEquipment ? Enchant : None, Unequip};

    const ItemButtonType move = place == ItemStoreType::Storage ? SendHero : Storage;
    if (place == ItemStoreType::Inventory && holding.IsArmyBase() && !canEquip)
        return {discard, move};
    if (isEquipment)
        return {discard, move, Enchant, canEquip ? Equip : None};
    if (m_HeroItemData->m_ItemCategory == ItemCategory::Item)
        return {discard, move, m_TerritoryHeroItemData->m_ItemCount > 1 ? ContinuousUse : None, Use};
    return {discard, move};
}

void HeroItemProfilePopup::UpdateUIData()
{
    FindAgain();
    if (m_IsChange || (!m_TerritoryHeroItemData && m_HeroItemData->m_ItemCategory != ItemCategory::Item))
        ClosePopup();
    else
        SetUIData();
}

// ---- Button handlers

void HeroItemProfilePopup::OnButtonCallBack(ButtonType type)
{
    if (m_IsShowingUse || IsPopupClosed())
        return;
    using enum ItemButtonType;
    switch (type)
    {
    case Equip: return MoveItemPosition(ItemStoreType::Equiped);
    case Unequip: return MoveItemPosition(ItemStoreType::Inventory);
    case Storage: return MoveItemPosition(ItemStoreType::Storage);
    case SendHero:
        if (m_ItemButtonOption != GLEnum::ItemButtonOption::WareHouse && m_TerritoryHeroData)
            return MoveItemPosition(ItemStoreType::Inventory);
        PopupMgr().ShowPopup<HeroItemActionPopup>()->m_SelectGaindIDSet = {m_TerritoryHeroItemData->m_ItemGainedID};
        return;
    case Use:
    case ContinuousUse: return UseItem(type == ContinuousUse);
    case Drop: return HeroItemDelete();
    case Enchant: return EnchantItem();
    case Decomp: HeroItemBreakPopup::Show(*this, {m_TerritoryHeroItemData->m_ItemGainedID}); return;
    default: return ClosePopup();
    }
}

// Returns whether the hero's items can be changed now. If not, an alert says why. `putsOn`: whether the hero would put
// the item on.
bool HeroItemProfilePopup::MayTake(bool putsOn) const
{
    const ItemStoreType store = putsOn ? ItemStoreType::Equiped : m_TerritoryHeroItemData->m_ItemStoreType;
    return !m_TerritoryHeroData || ItemActions::CheckChange(*m_TerritoryHeroData, store, putsOn);
}

void HeroItemProfilePopup::MoveItemPosition(ItemStoreType target)
{
    if (!MayTake(target == ItemStoreType::Equiped))
        return;
    if (m_HeroItemData->m_ItemCategory == ItemCategory::Equipment)
        return MoveEquipment(target);

    const TerritoryData& holding = *CurrTerritory();
    const TerritoryData::ItemRoom room =
        holding.CanSendToItem(target, m_TerritoryHeroData.Get(), *m_TerritoryHeroItemData);
    if (!room.canSend)
        return TellOfNoRoom(target);
    if (m_TerritoryHeroItemData->m_ItemCount > 1)
        return HeroItemMovePopup::ShowMove(*this, target, room.slotID);
    ItemMoves& moves = holding.MovesOf(HiredID());
    moves.TransItemPosition(*m_TerritoryHeroItemData, target, 1, room.slotID);
    moves.CheckHeroItemTransData({this, [this](bool isMoved) { m_IsChange = isMoved; }});
}

void HeroItemProfilePopup::MoveEquipment(ItemStoreType target)
{
    const TerritoryData& holding = *CurrTerritory();
    const TerritoryData::Hero hero = m_TerritoryHeroData.Get();
    const int slotID = target == ItemStoreType::Equiped ? holding.GetEquipableSlotID(hero, *m_TerritoryHeroItemData)
                                                        : holding.GetEmptySlotID(hero, target);
    if (slotID < 0 || (target == ItemStoreType::Storage && !holding.CheckItemMoveToStorage(hero)))
        return TellOfNoRoom(target);
    holding.MovesOf(HiredID()).TransItemPosition(*m_TerritoryHeroItemData, target, m_TerritoryHeroItemData->m_ItemCount,
                                                 slotID);
    m_IsChange = true;
    holding.HeroItemDataUpdatedCallBack.Raise();
}

void HeroItemProfilePopup::HeroItemDelete()
{
    if (!MayTake(false))
        return;
    if (m_TerritoryHeroItemData->m_ItemCount > 1)
        return HeroItemMovePopup::ShowDelete(*this);

    const auto drop = [this, hiredID = CarrierID(), entry = m_TerritoryHeroItemData]
    {
        OrderedMap<int64_t, int> counts;
        counts.Set(entry->m_ItemGainedID, 1);
        ItemActions::Drop(hiredID, entry->m_ItemStoreType, counts, HANDLER(ClosePopup));
    };
    const auto askAgain = [this, drop]
    {
        ConfirmIf(m_HeroItemData->m_ItemGrade >= GLEnum::ItemGrade::Rare, ItemDeleteConfirmTitle,
                  ItemDeleteConfirmLastMessage, {this, drop});
    };
    Confirm(ItemDeleteConfirmTitle, ItemDeleteConfirmMessage, {this, askAgain});
}

void HeroItemProfilePopup::EnchantItem()
{
    if (DM::Inst().GetItemEnchantData(EnchantValue() + 1, m_HeroItemData->m_ItemGrade))
        HeroItemEnchantPopup::Show(*this);
    else
        GL::Inst().ShowAlertPopup(ItemEnchantTitle, ItemEnchantUnable);
}

// ---- Using the item

void HeroItemProfilePopup::UseItem(bool isRepeat)
{
    const auto onUsed = [this, isRepeat](const HeroItemConsumeCBData& result)
    { StartRoutine(this, ShowEffect(MakePtr<HeroItemConsumeCBData>(result), isRepeat)); };
    ItemActions::Use(*this, {this, onUsed});
}

Routine HeroItemProfilePopup::ShowEffect(Ptr<HeroItemConsumeCBData> result, bool isRepeat)
{
    const Ref<FlourishUI> flourish = View(m_PopupPanelObj).Get<FlourishUI>("EffectUI");
    m_IsShowingUse = true;
    SetButtonUIData();
    flourish->Play(Flourish::Smoke);
    co_await Seconds(0.5f);
    flourish->Play(Flourish::Firework);
    co_await Seconds(ItemActions::ShowRewards(*result, flourish->Node().WorldPosition() + Vec2{0, 40}));

    m_IsShowingUse = false;
    SetButtonUIData();
    if (result->RewardHeroItemData)
        ItemUseResultPopup::ShowUse(*this, result->RewardHeroItemData, isRepeat);
    ItemActions::AnnounceHeroAndQuest(*result);
}
