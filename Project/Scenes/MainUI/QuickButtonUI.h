#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"
#include "Project/Scenes/MainUI/QuickButtonTaskUI.h"

// Two rows of buttons. Most of them show a count, such as the number of constructions or of injured heroes in the
// holding. Such a button is hidden while its count is 0.
class QuickButtonUI : public MainUIPart
{
    void OnCreate() override;
    void OnHoldingChanged() override;
    bool HandleBackKey() override { return m_TaskList->Close(); }
    void UpdateButtonState();
    void UpdateTopButtonState();
    void UpdateBottomButtonState();
    void ListOnTap(std::string_view button, QuickButtonTaskUI::Tasks (*tasks)(const TerritoryData&));

    Ref<QuickButtonTaskUI> m_TaskList;
};
