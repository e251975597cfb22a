#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct TerritoryHeroData;

// The player chooses who patrols the current holding. The first whom he chooses is the master, who keeps what they
// find.
class HeroPatrolPopup : public Main2FramePopupBase
{
private:
    void SetCommonFrameUIData() override;
    void SetUIData();
    void SetInfoUIData() const;
    void ItemSelectCallBack(int64_t hiredID);
    void OnSortBtnClick();
    void OnOkBtnClick();
    void CheckHeroArmUnit();
    void Send();

    Ref<PlainListUI> m_List;
    // Hired IDs: of the patrol as it stands, and as it is chosen.
    std::vector<int64_t> m_OldSelectHeroList;
    std::vector<int64_t> m_SelectHeroList;
};
