#pragma once

#include "Engine/Scene/Component.h"

// The part of the chat where the player can watch a video for a reward. Shows "RecvBtn" if a reward is available,
// otherwise "WaitBtn" with the time left.
class ADRewardUI : public Component
{
public:
    // Whether the player can earn such rewards on this device.
    static bool IsOffered();

private:
    void OnCreate() override;
    void UpdateADUIData();
    void OnWaitBtnClick();
    void AskForOffer();
    void ShowOffer();
    void OnAnswer(bool isOK);
    static void Claim();

    // Whether the player has declined the last offer. If so, a tap on "WaitBtn" shows the offer again.
    bool m_IsADWaitNext = false;
};
