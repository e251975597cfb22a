#pragma once

#include "Project/Popup/Common/Items/PopupCommonItemSlotUI.h"

class TerritoryData;
struct HeroUnitData;

// All slots of one store of the current holding, with its items in them. The player drags items within and between
// grids, also those of two popups. The moves wait in the holding, and the screen sends them (ItemMoves). The grid
// redraws by itself when the holding's items change.
//
//   <widget name="Inventory" item-grid="inventory" size="345 138" columns="5"/>
//   <widget name="Equipment" item-grid="equiped" size="207 276"/>
//   <use template="Popup/Common/CommonListUI" name="Storage" item-grid="storage" slots="ItemPanel" size="700 400"/>
//
//   view.Get<ItemGridUI>("Inventory")->SetData(hero);
//
// The slots are "Slot0", "Slot1"... from the widget's upper left corner, and what is dropped between them finds a
// place by itself. There are as many columns as fit, and `slot-size` is 64, unless given; a slot takes 5 more.
class ItemGridUI : public UIHeroItemContainer
{
public:
    // The warehouse has no hero, and a hero who is not owned has empty slots. It works also while the grid is hidden.
    void SetData(Ptr<HeroUnitData> hero);
    void UpdateUIData();
    const std::vector<Ref<PopupCommonItemSlotUI>>& Slots() const { return m_Slots; }

    void CheckContainerItemChange() override { m_ItemSlotDataChangeCallBack.CallIfAlive(); }
    void Read(const Attributes& attributes) override;

    // A drop has changed what lies in it.
    Handler<> m_ItemSlotDataChangeCallBack;
    // A tap on an item, in place of its profile.
    Handler<Ptr<ITerritoryHeroItemData>, Ptr<HeroItemData>> m_ItemClickInfoCallBack;

private:
    void OnCreate() override;
    void MakeSlots(size_t count);
    Vec2 PlaceOf(size_t slotID) const;

    Ptr<HeroUnitData> m_HeroUnitData;
    Ptr<TerritoryData> m_TerritoryData; // the one that it listens to
    std::vector<Ref<PopupCommonItemSlotUI>> m_Slots;
    std::string m_SlotsPath;
    int m_Columns = 0;
    float m_SlotSize = 64;
};
