#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct TerritorySimpleData;

// Lists heroes in four tabs:
// - the heroes of all the player's holdings or, if the player has chosen that, only of the current one
// - the current holding's heroes who support another holding or take part in a shrine's raid
// - the heroes from elsewhere who support the current holding
// - the player's heroes at army bases
class HeroActionPopup : public TabbedFramePopupBase
{
public:
    using Tab = GLEnum::HeroActionType;

    static HeroActionPopup& Show(Tab tab = Tab::Management);

    // If true, the first tab lists only the heroes of the current holding who could march now.
    bool m_IsOnlyReadyHero = false;
    // The list scrolls to this hero. On the first tab, the hero's card opens too.
    int64_t m_TargetHiredID = -1;

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    Tab CurrentTab() const { return Tab(ActiveTab()); }
    void Fetch();
    void ShowList();
    void SetHeroManageListItem();
    void SetDispatchListItem();
    void SetArmyBaseListItem();
    template <class Record>
    void Focus(std::string_view rowName, const std::vector<Ptr<Record>>& records);
    Routine OpenCardSoon(int64_t hiredID);
    void OnSortBtnClick();

    Ref<PlainListUI> m_List;
    // What the server has sent since the popup was opened. `m_TerritorySimpleData` is null until it has arrived; the
    // other fields say whether a list has arrived.
    Ptr<TerritorySimpleData> m_TerritorySimpleData;
    bool m_LoadTerritoryHeroList = false;
    bool m_IsDispatchListLoaded = false;
    bool m_LoadArmyBaseData = false;
};
