#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"
#include "Project/Scenes/MainUI/QuickButtonTaskUI.h"

// Two icons for the holding's running boosts, those of reputation and the others. Each drops down its list.
class SubInfoUI : public MainUIPart
{
    void OnCreate() override;
    void OnHoldingChanged() override;
    void CheckState();
    QuickButtonTaskUI::Tasks Boosts(bool isReputation) const;

    Ref<QuickButtonTaskUI> m_List;
};
