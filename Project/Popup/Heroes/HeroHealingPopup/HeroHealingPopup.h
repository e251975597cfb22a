#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class TerritoryData;
struct TerritoryHeroData;

// Lists the injured heroes of a holding, and the busy healing lines of its temple. A line heals a hero immediately, but
// then can't be used again for a while.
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
    // Whether the client knows how many healing lines are free. For an army base, only the server knows that.
    bool KnowsLines() const;
    void Heal(const Ptr<TerritoryHeroData>& hero);
    void OnAllHealBtnClick();

    Ref<PlainListUI> m_List;
};
