#pragma once

#include "Engine/Scene/Component.h"

// The chat's corner, where a video earns a reward: "RecvBtn" when one is due, else "WaitBtn" with the time left.
class ADRewardUI : public Component
{
public:
    // Only where videos can be shown.
    static bool IsOffered();

private:
    void OnCreate() override;
    void UpdateADUIData();
    void OnWaitBtnClick();
    void AskForOffer();
    void ShowOffer();
    void OnAnswer(bool isOK);
    static void Claim();

    // The player has declined the last offer, and may see it again while he waits.
    bool m_IsADWaitNext = false;
};
