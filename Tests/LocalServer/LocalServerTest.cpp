#include "Engine/Core/Text.h"
#include "Engine/Data/Files.h"
#include "Engine/Net/DownloadCache.h"
#include "Engine/Net/HttpClient.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Global/Managers/Security/SecurityUtil.h"
#include "Project/Network/Http/ReplyReader.h"
#include "Tests/Support/ServerTest.h"

#include <arpa/inet.h>
#include <unistd.h>

#include <thread>

using namespace testing;

namespace
{
class LocalServerTest : public ServerTest
{
protected:
    MutablePtr<HttpRequest> Fetch(const std::string& url, std::optional<Bytes> body = {},
                                  std::vector<std::pair<std::string, std::string>> headers = {})
    {
        bool isFinished = false;
        const MutablePtr<HttpRequest> request = App().Single<HttpClient>().Send(
            {.url = url, .body = body, .headers = headers, .onFinished = [&](HttpRequest&) { isFinished = true; }});
        EXPECT_TRUE(StepUntil([&] { return isFinished; }));
        return request;
    }

    int CodeOf(int protocolID, std::vector<Json::Member> fields = {})
    {
        return ASK(Send(protocolID, fields, callBack, [](const Json&, CommonCBData&) {}))->ResCode;
    }

    // Starts a server with a world file of this name while the machine's clock shows `clock`, signs in, and returns the
    // time in that world.
    DateTime TimeInWorld(const std::string& name, DateTime clock, TimeSpan skipped = {})
    {
        LocalServer::Options options = LocalServing::OptionsOfThisBuild();
        options.worldFile += name;
        options.clock = [=] { return clock; };
        LocalServer::Server server(options);
        server.Skip(skipped);
        Gateway().SetServerUrl(server.GameUrl());
        EXPECT_EQ(CodeOf(HeaderIDs::CREATE_SESSION), 0);
        EXPECT_EQ(CodeOf(HeaderIDs::LOGIN, {{"LoginType", 0}, {"LoginID", "guest"}, {"ServerType", 1}}), 0);
        return server.Now();
    }

    // A connection that bypasses the game's own client.
    int Connect()
    {
        const std::string address = Server().Address();
        const sockaddr_in host{.sin_family = AF_INET,
                               .sin_port = htons(uint16_t(std::stoi(address.substr(address.rfind(':') + 1)))),
                               .sin_addr = {htonl(INADDR_LOOPBACK)}};
        const int connection = socket(AF_INET, SOCK_STREAM, 0);
        EXPECT_EQ(connect(connection, reinterpret_cast<const sockaddr*>(&host), sizeof host), 0);
        return connection;
    }

    Json FirstListedServer()
    {
        const Bytes file = Fetch(Server().Address() + "/JadeCrown/config/JadeCrown_Config.cfg")->reply;
        return Json::Parse(file).value().GetList("ServerList").at(0);
    }
};
} // namespace

TEST_F(LocalServerTest, TheListLeadsToTheGameAndTellsOfMaintenance)
{
    Gateway().SetServerUrl(FirstListedServer().GetString("ServerUrl"));
    EXPECT_EQ(CodeOf(HeaderIDs::CREATE_SESSION), 0);

    Server().Change([](LocalServer::Conditions& now) { now.listedStates[1] = {2, DateTime(2030, 1, 1), 3600}; });
    const Json listed = FirstListedServer();
    EXPECT_EQ(std::tuple(listed.GetInt("ServerState"), listed.GetString("StateStartTime")),
              std::tuple(2, "2030-01-01 00:00:00"));
    EXPECT_EQ(CodeOf(HeaderIDs::CREATE_SESSION), CommonCBData::MAINTENANCE);
    ChooseServer(2);
    EXPECT_EQ(CodeOf(HeaderIDs::CREATE_SESSION), 0);
}

TEST_F(LocalServerTest, TheArchivesOfItsTableCanBeDownloadedAndOpened)
{
    const Json listed = FirstListedServer();
    const Json table = LocalServing::OptionsOfThisBuild().describeArchives();
    const Json& row = table.GetList("BundleDataList").back();
    const std::string name = NameOf(row.GetEnum<GLEnum::BundleType>("BundleType")) + "_Android.zip?ver=1";

    const MutablePtr<ArchiveLoad> load = App().Single<DownloadCache>().Load(
        listed.GetString("FileServerUrl") + listed.GetString("BundlePath") + name, row.GetInt("BundleVersion"));
    ASSERT_TRUE(StepUntil([&] { return load->done; }));
    EXPECT_EQ(load->error, "");
}

TEST_F(LocalServerTest, WhatMakesNoSenseIsRefused)
{
    EXPECT_EQ(Fetch(Server().GameUrl(), "not enciphered")->status, 400);
    EXPECT_EQ(Fetch(Server().Address() + "/JadeCrown/archives/..%2F..%2Fbuild.ini")->status, 404);

    ChooseServer();
    EXPECT_EQ(CodeOf(HeaderIDs::LOGIN), CommonCBData::SESSION_TIMEOUT);
    OpenSession();
    EXPECT_EQ(CodeOf(HeaderIDs::DELETE_USER), CommonCBData::SESSION_TIMEOUT);
    EXPECT_EQ(CodeOf(HeaderIDs::LOGIN, {{"LoginType", "guest"}}), CommonCBData::FAIL);
    EXPECT_EQ(CodeOf(77777), CommonCBData::UNDEFINED_PROTOCOL);
}

TEST_F(LocalServerTest, ASessionGoesOnBehindAProxyThatWritesHeadersInSmallLetters)
{
    ChooseServer();
    OpenSession();
    EXPECT_EQ(CodeOf(HeaderIDs::CODE_DATA_HASH_LIST), 0);
    const LocalServer::Request request = Server().Requests().back();
    // The client adds no cookie of its own here, since it knows the host by another name.
    const std::string url = Text::Replace(Server().GameUrl(), "127.0.0.1", "localhost");
    const Bytes reply = Fetch(url, request.body, {{"cookie", request.headers.at("Cookie")}})->reply;
    EXPECT_EQ(Json::Parse(App().Single<SecurityUtil>().DecodeReply(reply).value()).value().GetInt("ResCode"), 0);
}

TEST_F(LocalServerTest, OnlyTheGameIsHeard)
{
    const std::string address = Server().Address(), machine = address.substr(0, address.rfind('/'));
    const std::string file = "/JadeCrown/config/JadeCrown_Config.cfg", game = "/JadeCrown/game/1";
    EXPECT_EQ(Fetch(address + file)->status, 200);
    EXPECT_EQ(Fetch(address + game, "x")->status, 400);
    // Other users of the machine can see the port, and may guess the secret part of the address.
    for (const std::string& guess :
         {machine, machine + "/" + std::string(32, '0'), address.substr(0, address.size() - 1)})
    {
        EXPECT_EQ(Fetch(guess + file)->status, 403) << guess;
        EXPECT_EQ(Fetch(guess + game, "x")->status, 403) << guess;
    }
    const std::vector<std::pair<std::string, std::string>> headers(100, {"Accept", std::string(1000, 'x')});
    EXPECT_EQ(Fetch(machine, {}, headers)->status, 431) << "they would fill the memory";
}

TEST_F(LocalServerTest, WhoeverHoldsConnectionsDoesNotKeepTheGameOut)
{
    const std::string file = Server().Address() + "/JadeCrown/config/JadeCrown_Config.cfg";
    Server().Spoil("Config.cfg", Fault::Hold());
    const MutablePtr<HttpRequest> asked = App().Single<HttpClient>().Send({.url = file});
    ASSERT_TRUE(Arrived("Config.cfg"));

    std::vector<int> held;
    for (int count = 0; count < 300; ++count)
    {
        send(held.emplace_back(Connect()), "POST", 4, MSG_NOSIGNAL);
        // The server needs this time to accept the connection. Otherwise the connection would only wait in the system's
        // queue.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    EXPECT_EQ(Fetch(file)->status, 200);
    Server().Release();
    EXPECT_TRUE(StepUntil([&] { return asked->status == 200; })) << "what was asked before is still answered";
    std::ranges::for_each(held, close);
}

// Sends each kind of request without its fields. The server may refuse it, but not as an unknown request.
TEST_F(LocalServerTest, EveryRequestHasARule)
{
    using namespace HeaderIDs;
    // The first three are downloads. The last two change a list that is kept on the device.
    const std::set<int> neverPosted = {LOAD_SERVERCONFIG, LOAD_LANG_XMLDATA, LOAD_SERVERDESC_XMLDATA, CHAT_USER_BLOCK,
                                       CHAT_USER_BLOCK_CANCEL};
    OpenSession();
    const EnumNames requests(DECLARATION);
    for (const auto& [name, id] : requests.Members())
        if (!neverPosted.contains(id))
            EXPECT_NE(CodeOf(id), CommonCBData::UNDEFINED_PROTOCOL) << name;
}

TEST_F(LocalServerTest, ADamagedWorldIsPutAside)
{
    const Files files = App().Single<Files>();
    files.Write("LocalServer/World.json", R"({"Accounts": [{"ID")");
    Restart();
    LogInAsGuest();
    EXPECT_EQ(files.Read("LocalServer/World.json.damaged"), R"({"Accounts": [{"ID")");

    // The copy may be all that is left of a long game, so a later damage must not replace it.
    files.Write("LocalServer/World.json", R"({"Accounts": [)");
    Restart();
    EXPECT_EQ(files.Read("LocalServer/World.json.damaged"), R"({"Accounts": [{"ID")");
    EXPECT_EQ(files.Read("LocalServer/World.json.damaged2"), R"({"Accounts": [)");
}

TEST_F(LocalServerTest, ItTakesAnotherPortWhenItsOwnIsInUse)
{
    LogInAsGuest();
    LocalServer::Options options = LocalServing::OptionsOfThisBuild();
    const std::filesystem::path original = options.worldFile;
    std::filesystem::copy(original, options.worldFile += ".copy");
    EXPECT_NE(LocalServer::Server(options).Address(), Server().Address());

    WriteFile(options.worldFile, R"({"Format": 1, "Accounts": [], "Port": 70000})");
    const std::string address = LocalServer::Server(options).Address();
    EXPECT_LE(std::stoi(address.substr(address.rfind(':') + 1)), UINT16_MAX);
    EXPECT_EQ(address.size() - address.rfind('/'), 33u) << "a world that was saved without a door gets one";
}

TEST_F(LocalServerTest, TheWorldGoesOnWhenTheMachinesClockIsPutBack)
{
    const DateTime start(2030, 4, 15, 10);
    std::atomic<int> hours = 24;
    LocalServer::Options options = LocalServing::OptionsOfThisBuild();
    options.worldFile.clear();
    options.clock = [&] { return start.AddHours(hours); };
    LocalServer::Server server(options);
    Gateway().SetServerUrl(server.GameUrl());
    ASSERT_EQ(CodeOf(HeaderIDs::CREATE_SESSION), 0);
    ASSERT_EQ(CodeOf(HeaderIDs::LOGIN, {{"LoginType", 0}, {"LoginID", "guest"}, {"ServerType", 1}}), 0);

    hours = 0;
    EXPECT_EQ(server.Now(), start.AddHours(24));
    hours = 1;
    EXPECT_EQ(server.Now(), start.AddHours(25));
    hours = 40;
    EXPECT_EQ(server.Now(), start.AddHours(64)) << "what was begun since then takes no longer";

    // A machine whose battery was empty starts with an old date: the first day that its clock knows, or the day on
    // which the system was built. Later the clock is corrected.
    for (const int days : {20 * 365, 365, 30})
    {
        hours = -24 * days;
        EXPECT_EQ(server.Now(), start.AddHours(24));
        hours = 1 - 24 * days;
        EXPECT_EQ(server.Now(), start.AddHours(25));
        hours = 2;
        EXPECT_EQ(server.Now(), start.AddHours(26)) << days;
    }
}

TEST_F(LocalServerTest, AClockThatWasAYearAheadStopsNoWorldWhileTheGameIsClosed)
{
    const DateTime start(2030, 4, 15, 10);
    constexpr int YEAR = 365 * 24;
    const auto hoursInTheWorldAt = [&](int hours, int skipped = 0)
    { return (TimeInWorld("ahead", start.AddHours(hours), TimeSpan::FromHours(skipped)) - start).TotalHours(); };
    EXPECT_EQ(hoursInTheWorldAt(YEAR), YEAR);
    EXPECT_EQ(hoursInTheWorldAt(0), YEAR);
    EXPECT_EQ(hoursInTheWorldAt(10), YEAR + 10);
    // At this start the machine's clock isn't set, so the world's time stands still. At the next start the clock is
    // right, and the world's time has caught up.
    EXPECT_EQ(hoursInTheWorldAt(-20 * YEAR), YEAR + 10);
    EXPECT_EQ(hoursInTheWorldAt(12), YEAR + 12);
    // The second argument is a number of hours to skip. They are added to the world's time, whatever the clock shows.
    EXPECT_EQ(hoursInTheWorldAt(0, 5), YEAR + 17);
    EXPECT_EQ(hoursInTheWorldAt(-20 * YEAR, 5), YEAR + 22);
    EXPECT_EQ(hoursInTheWorldAt(-20 * YEAR, YEAR), 2 * YEAR + 22);
}

// In each case, the game is opened several times. Each pair in `days` has the day that the machine's clock shows then,
// and the day that is expected in the world. Both are counted from `start`.
TEST_F(LocalServerTest, TheWorldLeapsWithNoClockThatIsPutRight)
{
    constexpr int YEAR = 365, UNSET = -20 * YEAR;
    struct Case
    {
        const char* name;
        std::vector<std::pair<int, int>> days;
    };
    const Case cases[] = {
        {"it was never set", {{UNSET, UNSET}, {UNSET, UNSET}, {0, UNSET}, {2, UNSET + 2}}},
        {"it was behind", {{0, 0}, {-2 * YEAR, 0}, {3, 3}, {4, 4}}},
        {"it is put right in steps", {{0, 0}, {-2 * YEAR, 0}, {-30, 0}, {-1, 0}, {2, 3}}},
        {"it begins each time on the same old day", {{0, 0}, {UNSET, 0}, {UNSET + 1, 1}, {UNSET, 1}, {3, 4}}},
        {"it was behind, and then still more", {{0, 0}, {-2 * YEAR, 0}, {UNSET, 0}, {3, 0}, {4, 1}}},
        {"it was ahead", {{YEAR, YEAR}, {0, YEAR}, {10, YEAR + 10}}},
        {"it was ahead and behind in turn", {{YEAR, YEAR}, {0, YEAR}, {-YEAR, YEAR}, {3, YEAR + 3}, {-1, YEAR + 3}}},
        {"it was often a little ahead", {{5, 5}, {0, 5}, {5, 10}, {0, 10}, {10, 20}}},
        {"he was away for a year", {{0, 0}, {YEAR, YEAR}}},
    };
    const DateTime start(2030, 4, 15, 10);
    for (const Case& one : cases)
        for (const auto& [clock, world] : one.days)
            EXPECT_EQ(TimeInWorld(one.name, start.AddDays(clock)), start.AddDays(world)) << one.name << ", " << clock;
}

TEST_F(LocalServerTest, ADelayedReplyComesLateAndAHeldOneDoesNotKeepTheServerUp)
{
    ChooseServer();
    Server().Spoil({}, Fault::Delay(0.1f));
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(CodeOf(HeaderIDs::SERVER_TIME), 0);
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(100));

    Server().Spoil({}, Fault::Hold());
    const Answer held;
    Gateway().CheckSession(held);
    ASSERT_TRUE(Arrived(HeaderIDs::CHECK_SESSION));
    Server().GoDown();
    EXPECT_NE(Await(held)->ResCode, 0);
}

TEST_F(LocalServerTest, AConnectionThatStallsOrCreepsDoesNotKeepTheServerUp)
{
    const int stalling = Connect();
    const int creeping = Connect();
    ASSERT_GT(write(stalling, "POST", 4), 0);
    ASSERT_GT(write(creeping, "POST", 4), 0);
    // The server accepts connections in the order in which they were opened. So once it has answered this request, it
    // has also accepted the two connections above.
    ASSERT_EQ(Fetch(Server().Address() + "/nothing")->status, 404);
    std::jthread creeper(
        [=](const std::stop_token& end)
        {
            for (int letter = 0; letter < 60 && !end.stop_requested(); ++letter)
            {
                send(creeping, "T", 1, MSG_NOSIGNAL);
                std::this_thread::sleep_for(std::chrono::milliseconds(100));
            }
        });
    const auto start = std::chrono::steady_clock::now();
    Server().GoDown();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3));
    creeper = {};
    close(stalling);
    close(creeping);
}
