#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class TerritoryData;
struct TerritoryHeroData;

// The fallen heroes of a holding, and the temple's lines. A hero is well at once, and his line stays busy for a while.
class HeroHealingPopup : public TabbedFramePopupBase
{
public:
    // None is the current holding.
    Ptr<TerritoryData> m_TerritoryData;
    // The list begins at this hero.
    int64_t m_TargetHiredID = -1;

private:
    void SetCommonFrameUIData() override;
    void ResetHealingListItem();
    // The lines for an army base are those of the main town, which only the server counts.
    bool KnowsLines() const;
    void Heal(const Ptr<TerritoryHeroData>& hero);
    void OnAllHealBtnClick();

    Ref<PlainListUI> m_List;
};
