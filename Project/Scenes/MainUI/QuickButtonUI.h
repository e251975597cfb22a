#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"
#include "Project/Scenes/MainUI/QuickButtonTaskUI.h"

// Two rows of buttons that count what the holding has under way and what needs the player. One without a count is
// left out, and the rest close up to the right.
class QuickButtonUI : public MainUIPart
{
    void OnCreate() override;
    void OnHoldingChanged() override;
    void UpdateButtonState();
    void UpdateTopButtonState();
    void UpdateBottomButtonState();
    void ListOnTap(std::string_view button, QuickButtonTaskUI::Tasks (*tasks)(const TerritoryData&));

    Ref<QuickButtonTaskUI> m_TaskList;
};
