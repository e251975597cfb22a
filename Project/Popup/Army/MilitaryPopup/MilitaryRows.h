#pragma once

#include "Project/Popup/List/RecyclerRow.h"

// The rows of the army's overview.

class TerritoryData;
class View;
struct HeroCorpsData;
struct TerritoryHeroData;
struct TerritorySimpleData;

// Two idle heroes side by side; the last row may lack the second.
struct MilitaryHeroData
{
    Ptr<TerritoryHeroData> HeroData;
    Ptr<TerritoryHeroData> HeroData2;
};

class MilitaryHeroItemRowUI : public RecyclerRow<MilitaryHeroData>
{
    void SetUIData() override;
    void DrawCell(const View& cell, const Ptr<TerritoryHeroData>& hero);
};

// Shows a corps with its heroes. For a disbanded corps, shows how long the player must wait to form it again.
class MilitaryCorpsInfoItemUI : public RecyclerRow<HeroCorpsData>
{
public:
    Ptr<TerritoryData> m_TerritoryData;
    Ptr<TerritorySimpleData> m_TerritorySimpleData;
    // Called when a disbanded corps can be formed again. The popup then draws its list again.
    Handler<> m_ReloadCallBack;

private:
    void FindObjects() override;
    void SetUIData() override;
    void DrawCommander(const View& view);
    void DrawMembers(const View& view);
    bool IsBusy() const;
    bool IsAtArmyBase() const;
    void ShowProfileAction(const Ptr<TerritoryHeroData>& hero);
    void OnChangeBtnClick();

    Ptr<TerritoryHeroData> m_Commander;
};
