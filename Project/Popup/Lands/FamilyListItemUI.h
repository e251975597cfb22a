#pragma once

#include "Project/Data/Family/FamilyData.h"
#include "Project/Popup/List/RecyclerRow.h"

#include <set>

// The row of a family member, with a check box. Its template is "Popup/Lands/FamilyListItemUI"; the column titles are
// in "Popup/Lands/FamilyTitleUI".
class FamilyListItemUI : public RecyclerRow<FamilyMgrData>
{
public:
    // The user IDs of the ticked lords. The popup owns this set.
    std::set<int64_t>* m_SelectedIDs = nullptr;

private:
    void FindObjects() override;
    void SetUIData() override;
    void OnCheckBoxClick();
};
