#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class TerritoryData;
struct TerritoryHeroData;

// Lists the injured heroes of a holding, and the countdowns after recent healings. A hero is healed at once. The
// countdowns only limit how many heroes can be healed in a short time.
class HeroHealingPopup : public TabbedFramePopupBase
{
public:
    // Null stands for the current holding.
    Ptr<TerritoryData> m_TerritoryData;
    // The list scrolls to this hero.
    int64_t m_TargetHiredID = -1;

private:
    void SetCommonFrameUIData() override;
    void ResetHealingListItem();
    // Whether the client knows how many heroes can be healed at a time. For an army base, only the server knows that.
    bool KnowsLines() const;
    void Heal(const Ptr<TerritoryHeroData>& hero);
    void OnAllHealBtnClick();

    Ref<PlainListUI> m_List;
};
