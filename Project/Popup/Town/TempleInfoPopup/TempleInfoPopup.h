#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class PlainListUI;
struct HeroUnitData;

// The temple: its state, and the heroes who are visiting it until the list is renewed.
class TempleInfoPopup : public BuildingInfoPopupBase
{
public:
    using Tab = GLEnum::TempleInfoType;

    TempleInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::TempleInfoPopup, int(Tab::Count)) {}

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void FetchVisitors();
    void FollowVisitors();
    void ResetTempleHeroListItem();
    void ShowVisitors();
    void SetHireInfoUIData();
    void DrawRefreshPrice() const;
    Routine Renew();

    void OnUpdateListBtnClick();
    void Refresh(GLEnum::TempleUpdateType type, int64_t price);
    void OnCountPlusBtnClick();
    void BuyHiringLine(int64_t price);

    // Don't move these functions to the rows of the list: the server's reply destroys the rows before the callbacks are
    // called.
    void Hire(const Ptr<HeroUnitData>& hero, bool onlyCollects);
    void OfferChange(const Ptr<HeroUnitData>& hero);
    void Change(const Ptr<HeroUnitData>& hero);

    Ref<PlainListUI> m_List;
    RoutineHandle m_Renewal;
    // Only the first use of a ticket after the popup was opened asks the player for confirmation.
    bool m_IsFirstFreeUpdate = true;
};
