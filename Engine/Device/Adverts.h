// Adverts. Here none is ever shown, so a video never rewards.
#pragma once

#include "Engine/Device/Service.h"

class Adverts
{
public:
    virtual ~Adverts() = default;

    // Begins to load them. A second call does nothing.
    virtual void Start() {}
    virtual void ShowBanner(bool /*shown*/) {}
    virtual void ShowInterstitial() {}
    virtual bool IsVideoLoaded() const { return false; }
    // Answers whether the player watched enough of it to earn the reward.
    virtual void ShowVideo(Handler<bool> done) { AnswerLater(done, false); }
};
