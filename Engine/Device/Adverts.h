// Adverts. The default implementation shows none, so no video ever earns a reward.
#pragma once

#include "Engine/Device/Service.h"

class Adverts
{
public:
    // The IDs that the advert service has given the game: one for the app, and one for each kind of advert.
    struct Account
    {
        std::string appID;
        std::string banner;
        std::string interstitial;
        std::string video;
        // Sent as "max_ad_content_rating" with every request.
        std::string maxContentRating;
    };

    virtual ~Adverts() = default;

    virtual bool IsSupported() const { return false; }
    // Starts to load the banner and the interstitial (a full-screen advert). Neither can be shown before it is loaded.
    virtual void Start(const Account&) {}
    // Shows or hides the banner at the bottom of the screen.
    virtual void ShowBanner(bool /*shown*/) {}
    virtual void ShowInterstitial() {}

    // Loads one video. It can be shown only once, so call LoadVideo before each ShowVideo.
    virtual void LoadVideo() {}
    virtual bool IsVideoLoaded() const { return false; }
    // After the video has closed, `done` is told whether the player watched enough of it to earn the reward.
    virtual void ShowVideo(float /*volume*/, Handler<bool> done) { AnswerLater(done, false); }
};
