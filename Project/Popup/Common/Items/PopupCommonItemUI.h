#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Label;
class Sprite;
struct HeroItemData;
struct ITerritoryHeroItemData;
struct TerritoryHeroData;

// An item's portrait, with the count if there is one. The background depends on the item's attribute and grade. If the
// player owns the item, the portrait also shows the enchant level, and a mark if the item is new. The portrait is 64
// wide, unless the template sets another `size`. It ignores taps.
//
//   <use template="Popup/Common/CommonItemProfileUI" name="Item" size="112 112"/>
//   view.Get<PopupCommonItemProfileUI>("Item")->SetData(definition);      or SetOwned(entry)
class PopupCommonItemProfileUI : public Component
{
public:
    static constexpr int64_t MAX_ITEM_COUNT = 9999;

    // Shows an item and its count. If `definition` is null, shows an empty slot. If `count` is 0, shows no count.
    void SetData(Ptr<HeroItemData> definition, int64_t count = 0);
    // Shows an item of the current holding. `hero` is the hero whose items the screen shows, or null.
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

// An item in a slot of an ItemGridUI. The player can drag it.
class PopupCommonItemUI : public PopupCommonItemProfileUI
{
public:
    // Opens the item's profile. From then on the item doesn't count as new.
    void OnItemProfileClick();

private:
    void OnCreate() override;
    void OnItemClick();
};
