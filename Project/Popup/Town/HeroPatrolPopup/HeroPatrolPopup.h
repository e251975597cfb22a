#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct TerritoryHeroData;

// The player chooses the heroes who patrol the current holding. The first chosen hero is their leader.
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
    // The heroes on patrol now, and the heroes whom the player has chosen. Both lists contain values of `m_HiredID`.
    std::vector<int64_t> m_OldSelectHeroList;
    std::vector<int64_t> m_SelectHeroList;
};
