#pragma once

#include "Project/Data/Family/FamilyData.h"
#include "Project/Popup/List/RecyclerRow.h"

#include <set>

// "Popup/Lands/FamilyListItemUI": a member of the family with a check box, under "Popup/Lands/FamilyTitleUI".
class FamilyListItemUI : public RecyclerRow<FamilyMgrData>
{
public:
    // The popup's ticks, by lord. A place that was bought can't be ticked.
    std::set<int64_t>* m_SelectedIDs = nullptr;

private:
    void FindObjects() override;
    void SetUIData() override;
    void OnCheckBoxClick();
};
