#pragma once

#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <set>

class PlainListUI;
class View;

// The heroes who have joined an exploration. The player ticks those who will go, and can invite more. Once the
// exploration has started, the popup only lists the heroes, including those who stayed behind.
class HellgateUserMngPopup : public MainFramePopupBase
{
public:
    static HellgateUserMngPopup& Show(const Ptr<ShrineExplorationInfoData>& party);
    void DestroyPopup() override;

    // Called when the popup has closed, if the party on the server may have changed.
    Handler<> m_ExplorationDataUpdateCallBack;

private:
    using Explorer = ShrineExplorationInfoData::ExploreHeroData;

    void SetCommonFrameUIData() override;
    // Whether the player may still choose who goes.
    bool IsGathering() const;
    bool IsOut() const;
    int Places() const;
    std::set<int64_t> ChosenBefore() const;
    void ShowRows();
    void FillRow(View row, const Ptr<Explorer>& explorer);
    void SortClick(size_t column);
    void Toggle(int64_t hiredID);
    void OnSelectAllBtnClick();
    void OnInviteBtnClick();
    void OnSelectBtnClick();

    Ptr<ShrineExplorationInfoData> m_Party;
    Ref<PlainListUI> m_List;
    // In the order shown.
    std::vector<Ptr<Explorer>> m_ExploreHeroList;
    std::set<int64_t> m_ChosenIDs;
    size_t m_SortColumn = 0;
    bool m_IsDesc = false;
    bool m_IsExplorationDataUpdate = false;
};
