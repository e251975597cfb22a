#pragma once

#include "Engine/Core/Handler.h"

// Shows adverts: a banner, a full-screen advert, and a video that earns a reward. Use it through GoogleADMgr().
class IGoogleADManager
{
public:
    virtual ~IGoogleADManager() = default;

    virtual bool IsSupported() const = 0;
    virtual bool CanReward() const = 0;
    // No advert is shown before this call. A second call does nothing.
    virtual void Init() {}
    virtual void ShowBottomBanner() {}
    virtual void HideBottomBanner() {}
    virtual void ShowInterstitialAd() {}
    // Calls back only when the player has earned the reward. If no video is loaded, the player gets the reward at once.
    // Does nothing if `CanReward` is false.
    virtual void ShowRewardVideoAd(Handler<> callBack) = 0;
};

IGoogleADManager& GoogleADMgr();
