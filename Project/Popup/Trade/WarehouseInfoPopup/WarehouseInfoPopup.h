#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Global/DisplayText.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

struct HeroItemData;
struct ITerritoryHeroItemData;

// The warehouse: its state, the five elements, the stored items, and what it hides from looters. The tabs are those of
// WarehouseInfoType.
class WarehouseInfoPopup : public BuildingInfoPopupBase
{
public:
    WarehouseInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::WarehouseInfoPopup, int(Tab::Count)) {}

private:
    using Tab = GLEnum::WarehouseInfoType;

    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void OnHiding() override;
    void ShowElements();
    void ShowProtection();

    void ShowCapacity();
    void LeaveItems();
    void OnItemProfileClick(Ptr<ITerritoryHeroItemData> item, Ptr<HeroItemData> definition);
    void ManageItems(GLEnum::ItemManagePopupType tab, Message title);

    Ptr<TerritoryData> m_TerritoryData;
    bool m_IsOpenItem = false;
};
