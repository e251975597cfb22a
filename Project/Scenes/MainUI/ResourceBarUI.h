#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

#include <array>

class Label;

// The four resources of a town or shrine, red where the warehouse is full; or the corps, units and food of an army
// base.
class ResourceBarUI : public MainUIPart
{
public:
    // Called each time the bar has updated its numbers, usually once a second.
    Handler<> m_OnCounted;

private:
    void OnCreate() override;
    void OnHoldingChanged() override;
    void Recount();
    void ShowCounts();

    std::array<Ref<Label>, 4> m_StockLabels;
};
