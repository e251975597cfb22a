// The rows of the list of holdings.
#pragma once

#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Popup/List/RecyclerRow.h"

struct HoldingEntry
{
    explicit HoldingEntry(Ptr<KingdomLandData> holding) : land(std::move(holding)) {}

    mutable Ptr<KingdomLandData> land;
    // Which of its row's panels the player has turned to.
    mutable int panel = 0;
};

// A town or a shrine. A tap turns through three panels: its works, its forces, and what can be done with it.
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

// A village and what it yields.
class TerritoryListResItemUI : public RecyclerRow<KingdomLandData>
{
    void SetUIData() override;
};

// A land of the army bases. One of the player's guild has a second panel, with its garrison.
class TerritoryListBaseItemUI : public RecyclerRow<ArmyBaseLandData>
{
public:
    // The map behind the list is moving to this base.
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
