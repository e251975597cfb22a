#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Patience.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class PlainListUI;
struct HeroUnitData;

// Shows the temple and its visitors. The visitors are heroes whom the player can hire.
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
    Patience m_Patience;
    // True until the player uses a ticket for new visitors in this popup. The first use always needs a confirmation.
    bool m_IsFirstFreeUpdate = true;
};
