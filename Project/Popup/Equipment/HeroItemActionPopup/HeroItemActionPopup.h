#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <set>

class PlainListUI;
struct ITerritoryHeroItemData;
struct TerritoryHeroData;

// Gives items of the warehouse to the hero whom the player chooses.
class HeroItemActionPopup : public Main2FramePopupBase
{
public:
    void DestroyPopup() override;

    // Whether the hero's inventory has enough space for the items. An item that joins one of the hero's stacks needs no
    // space.
    bool CanTake(const TerritoryHeroData& hero) const;
    int64_t SelectHiredID() const { return m_SelectHiredID; }
    // Selects the hero, unless the hero's inventory has too little space.
    void SelectHeroCallBack(int64_t hiredID);
    void OnHeroClick(const TerritoryHeroData& hero);

    // The `m_ItemGainedID` of each item that the player gives to the hero.
    std::set<int64_t> m_SelectGaindIDSet;
    // Called when the popup is gone, but only if the server has answered the request to move the items.
    Handler<> m_CloseParentPopupCallBack;

private:
    void SetCommonFrameUIData() override;
    void UpdateUIData();
    void OnOKButtonClick();
    void OnAnswer(bool isMoved);

    Ref<PlainListUI> m_List;
    std::vector<Ptr<ITerritoryHeroItemData>> m_SelectedStorageItemList;
    int64_t m_SelectHiredID = -1;
    bool m_CloseParent = false;
};
