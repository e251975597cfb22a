#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class NeighborListUI;
class PlainListUI;
class ScrollView;
struct FamilyLandData;

// Has four tabs: neighbours, advertisements of shrines, the player's family, and links to web pages.
class DiplomacyPopup : public TabbedFramePopupBase
{
public:
    // If not -1, the first tab lists only this neighbour.
    int64_t m_TargetTerritoryID = -1;

private:
    using Tab = GLEnum::DiplomacyType;

    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    Tab CurrentTab() const { return Tab(ActiveTab()); }
    void StartList();
    void OnDragFinished(Vec2 overshoot);
    void RequestNextPage();
    void CountPage(int64_t total, int perPage);

    void SetFamilyListItem();
    void ShowFamily();
    void UpdateFamilyListItem();
    void OnFamilyManagerBtnClick();

    Ref<NeighborListUI> m_Neighbors;
    // The list on every tab except the first. Shrines and family members are loaded page by page, each time the player
    // drags the list past its end.
    Ref<PlainListUI> m_List;
    Ref<ScrollView> m_Scroll;
    int m_NextPage = 0;
    int m_CountPerPage = 0;
    int64_t m_TotalCount = 0;
    std::vector<Ptr<FamilyLandData>> m_Family;
};
