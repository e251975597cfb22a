#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class PlainListUI;
struct NeighborTaxLandData;

// The tax office of a shrine: the rate, what each town owes, and resources bought and sold for silver.
class TaxOfficeInfoPopup : public BuildingInfoPopupBase
{
public:
    using Tab = GLEnum::TaxOfficeInfoType;

    TaxOfficeInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::TaxOfficeInfoPopup, int(Tab::Count)) {}

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void RequestTaxList();
    void ResetTaxListItem();
    // The animation of the silver starts at `countPosition`.
    void Collect(Ptr<NeighborTaxLandData> town, Vec2 countPosition);

    Ref<PlainListUI> m_List;
};
