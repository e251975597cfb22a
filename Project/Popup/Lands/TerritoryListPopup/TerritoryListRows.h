#pragma once

#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Popup/List/RecyclerRow.h"

struct HoldingEntry
{
    explicit HoldingEntry(Ptr<KingdomLandData> holding) : land(std::move(holding)) {}

    mutable Ptr<KingdomLandData> land;
    // The index of the panel that the row shows. A tap on the row shows the next panel.
    mutable int panel = 0;
};

// The row of a town or a shrine. A tap shows the next of three panels: constructions and trade, forces, and actions.
class TerritoryListItemUI : public RecyclerRow<HoldingEntry>
{
public:
    Handler<> m_OnRenamed;

private:
    void FindObjects() override;
    void SetUIData() override;
    void ShowCounts() const;
    void ShowTimers();
    void OnTabBtnClick();
};

// The row of a village, with its yields.
class TerritoryListResItemUI : public RecyclerRow<KingdomLandData>
{
    void SetUIData() override;
};

// The row of an army base. A base of the player's guild has a second panel, with its garrison.
class TerritoryListBaseItemUI : public RecyclerRow<ArmyBaseLandData>
{
public:
    // Called when the map behind the list moves to this base.
    Handler<> m_OnFocused;

private:
    void FindObjects() override;
    void SetUIData() override;
    void ShowFigures() const;
    void ShowMarchButtons() const;
    bool IsMyGuild() const;
    void OnVisitBtnClick();
    void OnMapBtnClick();
};
