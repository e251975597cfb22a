#include "Engine/Data/BuildSettings.h"
#include "Project/Data/ConfigData.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"
#include "Project/Global/Managers/Adverts/PinwheelManager.h"
#include "Tests/Support/LoginTest.h"
#include "Tests/Support/ScriptedServices.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
class AdvertsTest : public LoginTest
{
protected:
    void Watch()
    {
        GoogleADMgr().ShowRewardVideoAd([this] { ++m_Rewards; });
        Step(3);
    }

    int m_Rewards = 0;
};

class PinwheelTest : public ServerTest
{
protected:
    using AdList = IPinwheelManager::AdList;

    PinwheelTest()
    {
        App().Device().androidID = "a b&c";
        App().Single<BuildSettings>().Set("PinwheelClientUrl", Server().Address() + "/Pinwheel/Client/");
    }

    void Start(const std::string& reply)
    {
        Server().Spoil("GameStart.aspx", Fault::Body(reply));
        int calls = 0;
        m_Client->GameStart([&] { ++calls; });
        m_Client->GameStart([] { ADD_FAILURE() << "one is under way"; });
        ASSERT_TRUE(StepUntil([&] { return calls == 1; }));
    }

    AdList List()
    {
        std::optional<AdList> list;
        m_Client->GetAdList([&](const AdList& answer) { list = answer; });
        EXPECT_TRUE(StepUntil([&] { return list.has_value(); }));
        return list.value();
    }

    Ref<IPinwheelManager> m_Client = App().Root().Add<AndroidPinwheelManager>();
};
} // namespace

TEST_F(AdvertsTest, AVideoRewardsOnceWhenItIsWatchedToItsEnd)
{
    auto& adverts = InstallService<ScriptedAdverts>();
    GoogleADMgr().ShowBottomBanner();
    GoogleADMgr().ShowInterstitialAd();
    Gl().InitAfterManagers();
    Gl().InitAfterManagers();
    GoogleADMgr().ShowInterstitialAd();
    EXPECT_THAT(std::exchange(adverts.calls, {}), ElementsAre("Start jade-crown T", "LoadVideo", "ShowInterstitial"));

    adverts.rewards = {false, true};
    Watch();
    EXPECT_EQ(m_Rewards, 0);
    Config().EFMOn.Set(false);
    Watch();
    EXPECT_EQ(m_Rewards, 1);
    Watch();
    EXPECT_EQ(m_Rewards, 2) << "no video has loaded, and the player need not wait for one";
    EXPECT_THAT(adverts.calls, ElementsAre("ShowVideo 1", "LoadVideo", "ShowVideo 0", "LoadVideo"));
}

TEST_F(AdvertsTest, WithoutTheServiceOnlyATestServerRewards)
{
    StartInBareScene();
    Gl().InitAfterManagers();
    Watch();
    const auto& adverts = InstallService<ScriptedAdverts>();
    App().Device().systemText = "Android OS 4.0 / API-15";
    Gl().InitAfterManagers();
    Watch();
    EXPECT_THAT(adverts.calls, IsEmpty());

    ChooseServer(99);
    Watch();
    EXPECT_EQ(m_Rewards, 0);
    EXPECT_EQ(AnswerDialog(), "Reward Ad Watch Completed callback");
    EXPECT_EQ(m_Rewards, 1);
}

TEST_F(PinwheelTest, TheListIsFetchedOnlyAfterAStartWasReported)
{
    EXPECT_THAT(List(), IsEmpty());
    EXPECT_EQ(AndroidPinwheelManager::IconUrl({.IconName = "alpha.png"}), "");
    App().Single<BuildSettings>().Set("PinwheelIconUrl", "http://ads.example/Icon");
    EXPECT_EQ(AndroidPinwheelManager::IconUrl({.IconName = "my alpha"}), "http://ads.example/Icon/my%20alpha");
    Start("0|12|Invalid key");
    EXPECT_THAT(List(), IsEmpty());
    EXPECT_THAT(Server().Requests("GetList.aspx"), IsEmpty());

    Start(" 1 \r\n");
    EXPECT_EQ(Server().Requests("GameStart.aspx").back().body, "UserKey=a%20b%26c&AppKey=jadecrown01");
    Server().Spoil("GetList.aspx", Fault::Body("1| Alpha&a01&alpha.png&A game&more |a&b&c|x"));
    EXPECT_THAT(List(), ElementsAre(PinwheelAdItem{"Alpha", "a01", "alpha.png", "A game"}));
    for (const Fault& fault : {Fault::Body("0|a&b&c&d"), Fault::Body(""), Fault::Drop()})
    {
        Server().Spoil("GetList.aspx", fault);
        EXPECT_THAT(List(), IsEmpty());
    }
}
