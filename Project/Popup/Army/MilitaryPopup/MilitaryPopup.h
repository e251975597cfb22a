#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class TerritoryData;
class View;
struct TerritoryHeroListAllCBData;
struct TerritorySimpleData;

// The army of the current holding. Its tabs are those of MilitaryType: the units in the pool, the idle heroes, the
// corps and the marches.
class MilitaryPopup : public TabbedFramePopupBase
{
private:
    void InitScripts() override;
    // Shows the army of the current holding. Called when the popup opens, and when the current holding changes.
    void TakeCurrentHolding();
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void ShowUnits(const View& grid);
    void Refresh();
    void ShowHeroes();
    void ShowCorps();
    void TakeSummary(const TerritoryHeroListAllCBData& result);

    Ptr<TerritoryData> m_TerritoryData;
    // Says in which holding each commander is. The tab that lists the corps requests it. Null until the reply arrives.
    Ptr<TerritorySimpleData> m_TerritorySimpleData;
    Ref<PlainListUI> m_List;
};
