#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct HoldingEntry;

// All that the player holds: shrines and towns, villages, and the army bases of his world. Its tabs are
// TerritoryListType's.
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

    // Anew from the model, with the current holding in view.
    void ResetTerritoryItemList();
    // Rows that stay keep their place, and the panel that the player has turned to.
    void OnHoldingsUpdated();
    // The same rows, drawn again.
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
