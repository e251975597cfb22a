#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct HoldingEntry;

// Lists the player's towns and shrines, the player's villages, and the army bases of the world. The tabs are those of
// TerritoryListType.
class TerritoryListPopup : public TabbedFramePopupBase
{
private:
    using Tab = GLEnum::TerritoryListType;

    void InitDefaults() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    Tab CurrentTab() const { return Tab(ActiveTab()); }
    void RequestTerritoryList();
    void RequestArmyBaseData();

    // Builds the list again from the model, and scrolls to the current holding.
    void ResetTerritoryItemList();
    // Redraws the list, and keeps the scroll position if the holdings are still the same.
    void OnHoldingsUpdated();
    // Only draws the rows again.
    void UpdateTerritoryItemList();
    void OnRenamed();
    void OnSortBtnClick();
    void FilterBases(bool onlyMyGuild);

    Ref<PlainListUI> m_List;
    std::vector<Ptr<HoldingEntry>> m_Holdings;
    bool m_TerritoryListLoaded = false;
    bool m_ArmyBaseListLoaded = false;
    bool m_ShowOnlyMyGuild = false;
};
