#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

// The newest line of the current chat channel, with a mark for new messages in the other channels, or for a video
// reward that is due. A tap opens the chat.
class ChattingPreviewUI : public MainUIPart
{
private:
    void OnCreate() override;
    void OnHoldingChanged() override;
    void SetUIData();
    void UpdateMarks();
    Routine WatchForReward();
    void ShowChattingPopup();

    bool m_ShowADReward = false;
};
