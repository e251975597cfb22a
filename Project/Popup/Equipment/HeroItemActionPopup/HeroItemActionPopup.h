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

    // Whether his inventory has room for them. What joins a stack of his takes none.
    bool CanTake(const TerritoryHeroData& hero) const;
    int64_t SelectHiredID() const { return m_SelectHiredID; }
    // Unless he has no room.
    void SelectHeroCallBack(int64_t hiredID);
    void OnHeroClick(const TerritoryHeroData& hero);

    // The opener sets these. The callback comes when the popup is gone, if the server had answered.
    std::set<int64_t> m_SelectGaindIDSet;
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
