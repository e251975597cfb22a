// Adverts. Here none is ever shown, so a video never rewards.
#pragma once

#include "Engine/Device/Service.h"

class Adverts
{
public:
    // What the service knows the game and its three kinds of advert by.
    struct Account
    {
        std::string appID;
        std::string banner;
        std::string interstitial;
        std::string video;
        // Every request's "max_ad_content_rating".
        std::string maxContentRating;
    };

    virtual ~Adverts() = default;

    virtual bool IsSupported() const { return false; }
    // Begins to load the banner and the interstitial. Neither shows before it has loaded.
    virtual void Start(const Account&) {}
    // At the bottom of the screen.
    virtual void ShowBanner(bool /*shown*/) {}
    virtual void ShowInterstitial() {}

    // A video plays once; the next must be loaded.
    virtual void LoadVideo() {}
    virtual bool IsVideoLoaded() const { return false; }
    // Answers when it has closed: whether the player watched enough of it to earn the reward.
    virtual void ShowVideo(float /*volume*/, Handler<bool> done) { AnswerLater(done, false); }
};
