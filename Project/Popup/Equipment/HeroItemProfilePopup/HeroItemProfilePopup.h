#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/ScalablePopupBase.h"
#include "Project/Popup/Equipment/OwnedItem.h"

struct HeroItemConsumeCBData;

// One item, and what can be done with it where it lies. Moves of equipment only wait in the holding: the screen below
// sends them.
class HeroItemProfilePopup : public ScalablePopupBase, public OwnedItem
{
public:
    static HeroItemProfilePopup& Show(Ptr<HeroItemData> definition, Ptr<ITerritoryHeroItemData> entry = {},
                                      Ptr<TerritoryHeroData> hero = {});

    // From the warehouse, "to a hero" lets the player choose one.
    GLEnum::ItemButtonOption m_ItemButtonOption = GLEnum::ItemButtonOption::None;

private:
    using ButtonType = GLEnum::ItemButtonType;

    void InitScripts() override;
    void SetUIData();
    void SetButtonUIData();
    std::vector<ButtonType> Buttons() const;
    void UpdateUIData();

    void OnButtonCallBack(ButtonType type);
    bool MayTake(bool putsOn) const;
    void MoveItemPosition(GLEnum::ItemStoreType target);
    void MoveEquipment(GLEnum::ItemStoreType target);
    void HeroItemDelete();
    void EnchantItem();
    void UseItem(bool isRepeat);
    Routine ShowEffect(Ptr<HeroItemConsumeCBData> result, bool isRepeat);

    // It has moved the item, and closes as soon as the holding tells of a change.
    bool m_IsChange = false;
    bool m_IsShowingUse = false;
};
