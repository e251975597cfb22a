#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class NeighborListUI;
class PlainListUI;
struct FamilyLandData;

// The current holding among the others: neighbours, promotions, the family, the boards. Its tabs are DiplomacyType's.
class DiplomacyPopup : public TabbedFramePopupBase
{
public:
    // The first tab lists only this neighbour, unless it is -1.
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
    // Of the other three tabs. The promotions and the family grow by a page when they are pulled past their end.
    Ref<PlainListUI> m_List;
    int m_NextPage = 0;
    int m_CountPerPage = 0;
    int64_t m_TotalCount = 0;
    std::vector<Ptr<FamilyLandData>> m_Family;
};
