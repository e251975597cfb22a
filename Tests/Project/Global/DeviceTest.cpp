#include "Engine/Data/Ciphers.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/UserInfoData.h"
#include "Project/ETC/SimpleLogic/RealTimeDeltaCalc.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/ISO3166Util.h"
#include "Project/Global/InAppLink.h"
#include "Project/Global/Utils.h"
#include "Tests/Support/AppTest.h"
#include "Tests/Support/ScriptedServices.h"

using testing::ElementsAre;

using DeviceTest = AppTest;

TEST_F(DeviceTest, AMadeIDLastsUntilTheDeviceHasItsOwn)
{
    const std::string made = Build::DeviceUniqueID();
    EXPECT_EQ(made.size(), 36u);
    Step();
    Restart();
    EXPECT_EQ(Build::DeviceUniqueID(), made);

    App().Device().deviceID = "phone";
    Restart();
    EXPECT_EQ(Build::DeviceUniqueID(), "phone");
    EXPECT_EQ(DM::Inst().ConfigData().GetDeviceUUID(), "");
}

TEST_F(DeviceTest, LevelAndMarketFollowTheStartValues)
{
    for (const auto& [system, level] : {std::pair("Android OS 9 / API-28 (x)", 28), {"API-", 16}, {"Linux 6", 16}})
    {
        App().Device().systemText = system;
        EXPECT_EQ(Build::GetAndroidSDKVer(), level) << system;
    }
    EXPECT_EQ(Build::ClientMarket(), GLEnum::MarketType::None);
    App().Device().platform = Platform::Android;
    EXPECT_EQ(Build::ClientMarket(), GLEnum::MarketType::GooglePlay);
    App().Device().market = "OneStore";
    EXPECT_EQ(Build::ClientMarket(), GLEnum::MarketType::OneStore);
}

TEST_F(DeviceTest, ABarIsRedrawnTwoHundredTimesButNotMoreThanOnceAFrame)
{
    EXPECT_FLOAT_EQ(GL::ProgressIntevalTime(100), 0.5f);
    EXPECT_FLOAT_EQ(GL::ProgressIntevalTime(1), 1 / 60.f);
}

TEST_F(DeviceTest, OnlyTheServersWebLinksLearnWhoThePlayerIs)
{
    const ScriptedLinks& links = InstallService<ScriptedLinks>();
    EditUser().m_UserID = 17;
    GL::Inst().OpenCustomURL("https://a.test/?u={SID,UID}&v={Nick}", LinkSource::Server);
    GL::Inst().OpenCustomURL("HTTP://a.test/{UID}", LinkSource::Player);
    GL::Inst().OpenCustomURL("http://a.test/}{UID", LinkSource::Server);
    for (const char* other : {"", "file:///etc/passwd", "market://a", "a.test", "voreljadecrown://event?name=Shop"})
        GL::Inst().OpenCustomURL(other, LinkSource::Server);

    const std::string facts = Ciphers::ToBase64(R"({"UserID":17,"ServerID":-1})");
    EXPECT_THAT(links.calls,
                ElementsAre("https://a.test/?u=" + facts + "&v={Nick}", "HTTP://a.test/{UID}", "http://a.test/}{UID"));
}

TEST_F(DeviceTest, InAppLinksAskForTheirScreen)
{
    using enum GLEnum::ShopItemTabType;
    const std::pair<const char*, std::optional<InAppLink>> cases[] = {
        {"VORELJADECROWN://POPUP?name=Shop&tab=buff", InAppLink{.tab = Buff}},
        {"voreljadecrown://popup/?id=1201&x&name=Shop", InAppLink{.shopItemID = 1201}},
        {"voreljadecrown://popup?name=Shop&tab=2&id=12x", InAppLink{.tab = Special, .shopItemID = 0}},
        {"voreljadecrown://popup?name=LoginReward#top", InAppLink{.screen = InAppLink::Screen::LoginReward}},
        {"voreljadecrown://popup?name=shop", {}},
        {"voreljadecrown://popup?name=Shop&tab=Count", {}},
        {"voreljadecrown://popups?name=Shop", {}},
        {"voreljadecrown://popup", {}},
    };
    std::optional<InAppLink> asked;
    GL::Inst().OnScreenAsked.Add([&](const InAppLink& link) { asked = link; });
    for (const auto& [url, expected] : cases)
    {
        asked.reset();
        GL::Inst().OpenCustomURL(url, LinkSource::Player);
        EXPECT_EQ(asked, expected) << url;
    }
}

TEST_F(DeviceTest, RealTimeComesInWholeMillisecondsAndLosesNone)
{
    App().Time().SetScale(0);
    RealTimeDeltaCalc calc;
    EXPECT_EQ(calc.UpdateRealTimeDelta(), 0);
    App().Step(0.0164f);
    EXPECT_FLOAT_EQ(calc.UpdateRealTimeDelta(), 0.016f);
    App().Step(0.0164f);
    EXPECT_FLOAT_EQ(calc.UpdateRealTimeDelta(), 0.017f);
    EXPECT_EQ(calc.UpdateRealTimeDelta(), 0);
}

TEST(UtilsTest, CountriesAreFoundByTheirExactCode)
{
    for (const auto& [code, number] : {std::pair("KR", 410), {"AD", 20}, {"ZW", 716}, {"kr", 0}, {"XK", 0}, {"", 0}})
        EXPECT_EQ(ISO3166Util::NumericIsoCode(code), number) << code;
}

TEST(UtilsTest, VectorAndKeyAreFilledOrCutToOneBlock)
{
    const Bytes cipher = Utils::AES_CBC_Encodeing("jade", "0123456789abcdefXYZ", "key");
    EXPECT_EQ(Ciphers::DecryptCbc(cipher, "key             ", "0123456789abcdef"), "jade");
    EXPECT_EQ(Utils::AES_CBC_Decoding(cipher, "0123456789abcdef", "key"), "jade");
}
