#include "Project/Global/Managers/Network/ServerConfig.h"

#include "Engine/Data/Json.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/AppTest.h"

using GLEnum::LoginType;

namespace
{
class ServerConfigTest : public AppTest
{
protected:
    void List(const std::string& servers) { m_Config.SetServerData(*Json::Parse("{\"ServerList\":" + servers + "}")); }

    ServerConfig m_Config;
};

TEST_F(ServerConfigTest, OnlyActiveServersAreOfferedButAllAreNamed)
{
    List(R"([{"Active": 1, "ServerID": 5, "ServerName": "East", "ServerNames": [{"French": "Est"}, {"Korean": "동"}],
              "FileServerUrl": "http://files", "BundlePath": "/b/", "VideoPath": "/v/", "SupportLoginType": 9},
             {"Active": 0, "ServerID": 6, "ServerName": "West", "ServerState": "never read"}])");
    ASSERT_EQ(m_Config.ServerDataList().size(), 1u);
    const ServerConfig::ServerData& east = *m_Config.GetServerData(5);
    EXPECT_EQ(east.BundleUrl() + " " + east.VideoUrl(), "http://files/b/ http://files/v/");
    for (int type = int(LoginType::None); type <= int(LoginType::AppleID); ++type)
        EXPECT_EQ(east.IsSupportLoginType(LoginType(type)), type == 0 || type == 3) << type;
    EXPECT_TRUE(east.HasCustomerSupport);
    EXPECT_FALSE(m_Config.GetServerData(6));
    EXPECT_EQ(m_Config.GetServerName(5) + m_Config.GetServerName(6) + m_Config.GetServerName(7), "EastWest");
    DM::Inst().ConfigData().LanguageCode.Set(SystemLanguage::Korean);
    EXPECT_EQ(east.ServerName(), "동");

    List(R"([{"Active": 1, "ServerID": 6}])");
    EXPECT_EQ(m_Config.GetServerName(5), "");
}

TEST_F(ServerConfigTest, AClosedServerTellsWhyAndHowLong)
{
    const auto at = [](const char* time)
    { return "[" + TimeMgr().DateTimeShortString(TimeManager::ParseExact(time)) + "]"; };
    List(R"([{"Active": 1, "ServerID": 1, "ServerName": "East", "ServerState": 2,
              "StateStartTime": "2030-05-01 12:00:00", "StateDurationTime": 3600},
             {"Active": 1, "ServerID": 2, "ServerState": 11, "StateStartTime": "2030-05-01 12:00:00"},
             {"Active": 1, "ServerID": 3, "ServerState": -2, "StateStartTime": 17}])");
    EXPECT_EQ(m_Config.GetServerData(1)->NoticeMessage(),
              "Server East is under routine maintenance.\nWe are sorry for the inconvenience.\n" +
                  at("2030-05-01 12:00:00") + "~" + at("2030-05-01 13:00:00"));
    EXPECT_THAT(m_Config.GetServerData(2)->NoticeMessage(), testing::EndsWith(at("2030-05-01 12:00:00") + "~"));
    EXPECT_TRUE(m_Config.GetServerData(3)->IsOpen());
}

TEST_F(ServerConfigTest, ABrokenListIsRefusedWholeAndTheOldOneStays)
{
    List(R"([{"Active": 1, "ServerID": 9}])");
    for (const char* broken :
         {R"([{"ServerID": 1}, {"ServerID": 1}])", R"([{"ServerID": 1}, {"ServerID": "2"}])",
          R"([{"ServerNames": [{"Gibberish": "x"}]}])", R"([{"ServerNames": [{"French": "x"}, {"French": "y"}]}])"})
    {
        EXPECT_THROW(List(broken), JsonError) << broken;
        EXPECT_TRUE(m_Config.GetServerData(9));
    }
}
} // namespace
