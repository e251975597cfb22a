// Decides what happens when an item is dragged from slot to slot.

#include "Engine/Scene/Templates.h"
#include "Project/Data/Current.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Popup/Common/Items/ItemGridUI.h"
#include "Project/Popup/Common/Items/PopupCommonItemUI.h"
#include "Project/Popup/Equipment/ItemActions.h"

using namespace GLEnum;

namespace
{
using Slot = PopupCommonItemSlotUI;

class UIHeroItemUI : public SlotDragItem
{
    bool CanLeave() override { return Icon().Definition() && MayChange(*Node().Above<Slot>(), false); }

    void DropOn(SlotContainer& target, SlotContainer& source) override
    {
        Slot& from = dynamic_cast<Slot&>(source);
        Slot* slot = dynamic_cast<Slot*>(&target);
        if (!slot || !Fits(*slot))
            return FindPlace(target, from);
        if (!slot->GetItem())
            return Place(*slot, from);

        const bool isSameStore = slot->m_ItemStoreType == from.m_ItemStoreType;
        const UIHeroItemUI& other = Occupant(*slot);
        if (IsStackable() && !isSameStore)
            Place(*slot, from);
        else if (other.Fits(from) && (isSameStore || !other.IsStackable()))
            Swap(*slot, from);
        else if (slot->m_ItemStoreType != ItemStoreType::Equiped)
            FindPlace(target, from);
    }

    // Moves the dropped item to a free slot that can take it, or to a stack of its kind. If a hero's equipment has no
    // such slot, the item changes places with one that the hero is wearing.
    void FindPlace(SlotContainer& near, Slot& from)
    {
        const Ref<ItemGridUI> grid = near.Node().Above<ItemGridUI>();
        if (!grid)
            return;
        const bool isEquipment = grid->m_ItemStoreType == ItemStoreType::Equiped;
        if (!isEquipment && grid->m_ItemStoreType == from.m_ItemStoreType)
            return;
        if (!isEquipment && IsStackable())
            return Send(*grid, std::nullopt);

        for (const Ref<Slot>& slot : grid->Slots())
            if (Fits(*slot) && (&*slot == &from || !slot->GetItem()))
                return &*slot == &from ? void() : Place(*slot, from);
        for (const Ref<Slot>& slot : grid->Slots())
            if (isEquipment && Fits(*slot) && Occupant(*slot).Fits(from))
                return Swap(*slot, from);
        grid->ShowContrainerErrorMessage();
    }

    void Place(Slot& slot, const Slot& from)
    {
        if (!MayChange(slot, true))
            return;
        if (IsStackable() && slot.m_ItemStoreType != from.m_ItemStoreType)
            Send(slot, slot.GetItem() ? std::nullopt : std::optional(slot.m_SlotID));
        else
            MoveTo(slot);
    }

    void Swap(Slot& slot, Slot& from)
    {
        if (!MayChange(slot, true) || !MayChange(from, true))
            return;
        Occupant(slot).MoveTo(from);
        MoveTo(slot);
    }

    void MoveTo(Slot& slot)
    {
        const ITerritoryHeroItemData& entry = *Icon().Entry();
        MoveInto(slot);
        const Ptr<TerritoryHeroData>& hero = Icon().Hero();
        CurrTerritory()
            ->MovesOf(hero ? hero->m_HiredID : -1)
            .TransItemPosition(entry, slot.m_ItemStoreType, entry.m_ItemCount, slot.m_SlotID);
    }

    // Asks the server to move a stackable item to another store, where it joins a stack of its kind if there is one.
    // The grids redraw after the reply.
    void Send(const UIHeroItemContainer& store, std::optional<int> freeSlot) const
    {
        const PopupCommonItemUI& icon = Icon();
        const auto [fits, slotID, joins] =
            CurrTerritory()->CanSendToItem(store.m_ItemStoreType, icon.Hero().Get(), *icon.Entry());
        if (!fits)
            return store.ShowContrainerErrorMessage();
        CurrTerritory()->MoveHeroItemTransData(icon.Entry(), icon.Hero(), store.m_ItemStoreType,
                                               joins ? slotID : freeSlot.value_or(slotID));
    }

    bool MayChange(const Slot& slot, bool putsOn) const
    {
        return !Icon().Hero() || ItemActions::CheckChange(*Icon().Hero(), slot.m_ItemStoreType, putsOn);
    }

    const PopupCommonItemUI& Icon() const { return *Node().Get<PopupCommonItemUI>(); }
    static UIHeroItemUI& Occupant(const Slot& slot) { return *slot.GetItem()->Node().Get<UIHeroItemUI>(); }
    bool Fits(const Slot& slot) const
    {
        return Icon().Definition() && slot.IsMatchItemType(Icon().Definition()->m_ItemType);
    }
    bool IsStackable() const { return Icon().Definition()->m_ItemCategory != ItemCategory::Equipment; }
};
} // namespace

REGISTER_COMPONENT(UIHeroItemUI, "hero-item-drag");
