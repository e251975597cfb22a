#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct TerritoryHeroData;

// The player chooses the heroes who patrol the current holding. The first one is the leader, who keeps what they find.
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
    // The hired IDs of the current patrol, and those of the new choice.
    std::vector<int64_t> m_OldSelectHeroList;
    std::vector<int64_t> m_SelectHeroList;
};
