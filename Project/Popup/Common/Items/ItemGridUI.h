#pragma once

#include "Project/Popup/Common/Items/PopupCommonItemSlotUI.h"

class TerritoryData;
struct HeroUnitData;

// A grid with all slots of one item store, for example a hero's equipment. The player can drag items within a grid and
// between grids, even those of two popups. These moves must be sent to the server when the popup closes (see
// ItemMoves).
//
//   <widget name="Inventory" item-grid="inventory" size="345 138" columns="5"/>
//   <widget name="Equipment" item-grid="equiped" size="207 276"/>
//   <use template="Popup/Common/CommonListUI" name="Storage" item-grid="storage" slots="ItemPanel" size="700 400"/>
//
//   view.Get<ItemGridUI>("Inventory")->SetData(hero);
//
// `slots` names the child to which the slots are added. Without it, they are added to the widget itself. The slots are
// 5 apart, and `slot-size` is 64 by default. Without `columns`, there are as many columns as fit. Equipment slots
// always have the same arrangement.
class ItemGridUI : public UIHeroItemContainer
{
public:
    // `hero` is the hero whose card is open, or null in WarehouseInfoPopup. A hero whom the player doesn't own has
    // empty slots. Also works while the grid is hidden.
    void SetData(Ptr<HeroUnitData> hero);
    void UpdateUIData();
    const std::vector<Ref<PopupCommonItemSlotUI>>& Slots() const { return m_Slots; }

    void CheckContainerItemChange() override { m_ItemSlotDataChangeCallBack.CallIfAlive(); }
    void Read(const Attributes& attributes) override;

    // Called when an item has been dragged into or out of a slot.
    Handler<> m_ItemSlotDataChangeCallBack;
    // Called at a tap on an item. If not set, the tap opens the item's profile.
    Handler<Ptr<ITerritoryHeroItemData>, Ptr<HeroItemData>> m_ItemClickInfoCallBack;

private:
    void OnCreate() override;
    void MakeSlots(size_t count);
    Vec2 PlaceOf(size_t slotID) const;

    Ptr<HeroUnitData> m_HeroUnitData;
    Ptr<TerritoryData> m_TerritoryData; // when this holding's items change, the grid redraws
    std::vector<Ref<PopupCommonItemSlotUI>> m_Slots;
    std::string m_SlotsPath;
    int m_Columns = 0;
    float m_SlotSize = 64;
};
