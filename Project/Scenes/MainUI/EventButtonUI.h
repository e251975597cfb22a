#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

// The buttons for quests, mail and events. Each button has a count, and a mark if there is something new. New mail
// causes a mark only if it is important.
class EventButtonUI : public MainUIPart
{
    struct QuestCounts
    {
        int ordered = 0;
        int fresh = 0;
        int reward = 0;
    };

    void OnCreate() override;
    void OnHoldingChanged() override;
    void ShowNothing();
    void UpdateButtonState();
    void UpdateMarks();
    void UpdateMessageButton();
    void UpdateQuestButtonByList();
    void UpdateQuestButtonByCount();
    void SetQuestButtonState(QuestCounts plain, QuestCounts events);
    void UpdateEventButton();
    void SetButtonState(std::string_view button, int count, bool isNew);

    QuestCounts m_PlainQuests, m_EventQuests;
};
