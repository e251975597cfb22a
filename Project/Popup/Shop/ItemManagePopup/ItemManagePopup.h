#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <set>

class View;
struct ITerritoryHeroItemData;

// The player selects items in the warehouse to drop them, to break them up, or to give them to a hero. The caller
// chooses the action through `m_ActivatedTab`.
class ItemManagePopup : public MainFramePopupBase
{
public:
    GLEnum::ItemManagePopupType m_ActivatedTab = GLEnum::ItemManagePopupType::Drop;

private:
    using Stack = Ptr<ITerritoryHeroItemData>;

    void SetCommonFrameUIData() override;
    void SetTableUIData();
    void ShowCell(const View& cell, const Stack& stack);
    void OnActionBtnClick();
    void Drop(const std::vector<Stack>& stacks);

    std::vector<Stack> m_StorageItemList;
    std::set<int64_t> m_SelectGaindIDSet;
};
