#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct TerritorySimpleData;

// The roster: the player's heroes, those whom he has sent out, his guests, and those at army bases.
class HeroActionPopup : public TabbedFramePopupBase
{
public:
    using Tab = GLEnum::HeroActionType;

    static HeroActionPopup& Show(Tab tab = Tab::Management);

    // The first tab lists only those of the current holding who could march now.
    bool m_IsOnlyReadyHero = false;
    // The list begins at this hero, and on the first tab his card opens.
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
    // What the server has told while the popup is open.
    Ptr<TerritorySimpleData> m_TerritorySimpleData;
    bool m_LoadTerritoryHeroList = false;
    bool m_IsDispatchListLoaded = false;
    bool m_LoadArmyBaseData = false;
};
