#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/ScalablePopupBase.h"
#include "Project/Popup/Equipment/OwnedItem.h"

struct HeroItemConsumeCBData;

// Shows one item, with buttons for what the player can do with it in its present place. If the player moves equipment,
// this popup only records the move in the holding's `ItemMoves`. The screen below this popup sends the recorded moves.
class HeroItemProfilePopup : public ScalablePopupBase, public OwnedItem
{
public:
    static HeroItemProfilePopup& Show(Ptr<HeroItemData> definition, Ptr<ITerritoryHeroItemData> entry = {},
                                      Ptr<TerritoryHeroData> hero = {});

    // If this is WareHouse, the button "to a hero" lets the player choose a hero. Otherwise the item goes to the hero
    // whose card is open.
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

    // Whether this popup has moved the item. If so, it closes at the next change of the holding's heroes or items.
    bool m_IsChange = false;
    bool m_IsShowingUse = false;
};
