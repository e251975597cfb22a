#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Label;
class Sprite;
struct HeroItemData;
struct ITerritoryHeroItemData;
struct TerritoryHeroData;

// An item's portrait: its picture on the ground of its attribute and grade; of an owned one also the enchant level or
// the count, and whether it is new. It is 64 wide, or any square `size`, and takes no taps.
//
//   <use template="Popup/Common/CommonItemProfileUI" name="Item" size="112 112"/>
//   view.Get<PopupCommonItemProfileUI>("Item")->SetData(definition);      or SetOwned(entry)
class PopupCommonItemProfileUI : public Component
{
public:
    static constexpr int64_t MAX_ITEM_COUNT = 9999;

    // Both work at any time, also while it is hidden; none is an empty slot. A count of 0 is not written.
    void SetData(Ptr<HeroItemData> definition, int64_t count = 0);
    // An item of the current holding, and the hero whose items are being looked at, if any.
    void SetOwned(Ptr<ITerritoryHeroItemData> entry, Ptr<TerritoryHeroData> hero = {});
    void UpdateUI();

    const Ptr<HeroItemData>& Definition() const { return m_HeroItemData; }
    const Ptr<ITerritoryHeroItemData>& Entry() const { return m_TerritoryHeroItemData; }
    const Ptr<TerritoryHeroData>& Hero() const { return m_TerritoryHeroData; }

protected:
    Ref<SceneObject> m_NewMark;

private:
    void FindObjects();

    Ptr<HeroItemData> m_HeroItemData;
    Ptr<ITerritoryHeroItemData> m_TerritoryHeroItemData;
    Ptr<TerritoryHeroData> m_TerritoryHeroData;
    int64_t m_Count = 0;
    Ref<Sprite> m_Ground, m_Picture, m_Grade, m_TypeIcon;
    Ref<Label> m_EnchantLabel, m_CountLabel;
};

// The portrait as it lies in a slot (CommonItemUI): it can be dragged, and a tap opens the item's profile. Screens get
// theirs from an ItemGridUI.
class PopupCommonItemUI : public PopupCommonItemProfileUI
{
public:
    // The item has been looked at from then on.
    void OnItemProfileClick();

private:
    void OnCreate() override;
    void OnItemClick();
};
