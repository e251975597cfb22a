#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"
#include "Project/Scenes/MainUI/QuickButtonTaskUI.h"

// Two icons: one for the holding's running boosts of reputation, and one for its other running boosts. A tap on an icon
// opens the list of these boosts.
class SubInfoUI : public MainUIPart
{
    void OnCreate() override;
    void OnHoldingChanged() override;
    bool HandleBackKey() override { return m_List->Close(); }
    void CheckState();
    QuickButtonTaskUI::Tasks Boosts(bool isReputation) const;

    Ref<QuickButtonTaskUI> m_List;
};
