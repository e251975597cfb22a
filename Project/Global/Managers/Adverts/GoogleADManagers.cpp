#include "Engine/Data/BuildSettings.h"
#include "Engine/Device/Adverts.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"

namespace
{
Adverts& Service()
{
    return App().Single<Adverts>();
}

class CommonGoogleADManager : public IGoogleADManager
{
public:
    bool IsSupported() const override { return true; }
    bool CanReward() const override { return true; }

    void Init() override
    {
        if (std::exchange(m_IsLoad, true))
            return;
        const BuildSettings& build = App().Single<BuildSettings>();
        Service().Start({.appID = build.Get("AdmobAppID"),
                         .banner = build.Get("AdmobBanner"),
                         .interstitial = build.Get("AdmobInterstitial"),
                         .video = build.Get("AdmobReward"),
                         .maxContentRating = "T"});
        Service().LoadVideo();
    }

    void ShowBottomBanner() override { ShowBanner(true); }
    void HideBottomBanner() override { ShowBanner(false); }

    void ShowInterstitialAd() override
    {
        if (m_IsLoad)
            Service().ShowInterstitial();
    }

    void ShowRewardVideoAd(Handler<> callBack) override
    {
        if (!Service().IsVideoLoaded())
            return callBack();
        const ConfigData& config = Config();
        Service().ShowVideo(config.BGMOn() && config.EFMOn() ? 1 : 0,
                            [callBack](bool isRewarded)
                            {
                                if (isRewarded)
                                    callBack();
                                Service().LoadVideo();
                            });
    }

private:
    void ShowBanner(bool shown) const
    {
        if (m_IsLoad)
            Service().ShowBanner(shown);
    }

    bool m_IsLoad = false;
};

struct DummyGoogleADManager : IGoogleADManager
{
    bool IsSupported() const override { return false; }
    // Testers get the reward without a video.
    bool CanReward() const override { return GL::IsTestServer(); }

    void ShowRewardVideoAd(Handler<> callBack) override
    {
        if (CanReward())
            GL::Inst().ShowAlertPopup("Test Server Only", "Reward Ad Watch Completed callback", callBack);
    }
};
} // namespace

IGoogleADManager& GoogleADMgr()
{
    if (Service().IsSupported() && Build::IsAdMobSupport())
        return App().Single<CommonGoogleADManager>();
    return App().Single<DummyGoogleADManager>();
}
