#pragma once

#include "Engine/Core/Handler.h"

// The banner, the full-screen advert and the video that earns a reward: GoogleADMgr(). Without an advertising service
// none of them shows, and no reward comes.
class IGoogleADManager
{
public:
    virtual ~IGoogleADManager() = default;

    // Whether anything can show here, and whether the reward of a video can come.
    virtual bool IsSupported() const = 0;
    virtual bool CanReward() const = 0;
    // Nothing shows before this. A second call does nothing.
    virtual void Init() {}
    virtual void ShowBottomBanner() {}
    virtual void HideBottomBanner() {}
    virtual void ShowInterstitialAd() {}
    // Calls back when the reward is earned, and not otherwise. While no video has loaded, it is earned at once.
    virtual void ShowRewardVideoAd(Handler<> callBack) = 0;
};

IGoogleADManager& GoogleADMgr();
