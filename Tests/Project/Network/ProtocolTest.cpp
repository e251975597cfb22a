#include "Engine/Core/Format.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "Engine/Net/DownloadCache.h"
#include "Engine/Net/HttpClient.h"
#include "Project/Data/Chat/ChattingData.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/PlainLoads.h"
#include "Project/Network/Http/Protocol/Session.h"
#include "Project/Network/Http/ReplyReader.h"
#include "Tests/Support/ServerTest.h"

#include <arpa/inet.h>
#include <linux/filter.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <unistd.h>

using namespace HeaderIDs;
using namespace testing;
using enum ::Message;

namespace
{
const std::string KEY = "000102030405060708090a0b0c0d0e0f";

// A port of this machine on which no server listens, but only the test.
class Port
{
public:
    explicit Port(int longestQueue)
    {
        socklen_t size = sizeof m_Address;
        EXPECT_EQ(bind(m_Listening, Name(), size) | listen(m_Listening, longestQueue) |
                      getsockname(m_Listening, Name(), &size),
                  0);
        url = "http://127.0.0.1:" + std::to_string(ntohs(m_Address.sin_port));
    }
    Port(const Port&) = delete;
    ~Port() { close(m_Listening); }

    std::string url;

protected:
    sockaddr* Name() { return reinterpret_cast<sockaddr*>(&m_Address); }

    sockaddr_in m_Address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    const int m_Listening = socket(AF_INET, SOCK_STREAM, 0);
};

// A port whose queue is full, so that it accepts no further connection.
class DeafPort : public Port
{
public:
    DeafPort() : Port(0) { EXPECT_EQ(connect(m_Queued, Name(), sizeof m_Address), 0); }
    ~DeafPort() { close(m_Queued); }

private:
    const int m_Queued = socket(AF_INET, SOCK_STREAM, 0);
};

Bytes WholeReply(const Bytes& body)
{
    return Format("HTTP/1.1 200 OK\r\nContent-Length: {0}\r\n\r\n{1}", body.size(), body);
}

// A host that tells over which connection each request has come. Its replies hold no values.
class CountingHost : public Port
{
public:
    const Bytes reply = WholeReply(Ciphers::EncryptEcb(Ciphers::Gzip("{}"), *Ciphers::FromHex(KEY)));

    CountingHost() : Port(9) {}
    ~CountingHost()
    {
        for (const int connection : m_Connections)
            close(connection);
    }

    // Answers the request that has come. Returns the number of its connection, from 0, or -1 if none has come.
    int Serve()
    {
        if (pollfd waiting{.fd = m_Listening, .events = POLLIN}; poll(&waiting, 1, 0) > 0)
        {
            // Otherwise the system holds back a second reply until the next request comes.
            const int sendAtOnce = 1;
            m_Connections.push_back(accept(m_Listening, nullptr, nullptr));
            setsockopt(m_Connections.back(), IPPROTO_TCP, TCP_NODELAY, &sendAtOnce, sizeof sendAtOnce);
        }
        char bytes[4096];
        for (size_t i = 0; i < m_Connections.size(); ++i)
            if (recv(m_Connections[i], bytes, sizeof bytes, MSG_DONTWAIT) > 0)
            {
                const std::string wrong = std::exchange(wrongReply, "");
                Send(int(i), wrong.empty() ? reply : wrong);
                return wrong.empty() ? int(i) : -1;
            }
        return -1;
    }

    void Send(int connection, std::string_view bytes)
    {
        send(m_Connections.at(size_t(connection)), bytes.data(), bytes.size(), MSG_NOSIGNAL);
    }

    // From now on, nothing that the game sends over this connection arrives.
    void GoDeaf(int connection) { DropAll(m_Connections.at(size_t(connection))); }
    // From now on, nothing arrives at all.
    void GoDeaf()
    {
        std::ranges::for_each(m_Connections, DropAll);
        DropAll(m_Listening);
    }

    // If this isn't empty, the next request gets it instead of its reply, and `Serve` doesn't count that request.
    std::string wrongReply;

private:
    static void DropAll(int socket)
    {
        sock_filter dropAll = BPF_STMT(BPF_RET | BPF_K, 0);
        const sock_fprog program{1, &dropAll};
        setsockopt(socket, SOL_SOCKET, SO_ATTACH_FILTER, &program, sizeof program);
    }

    std::vector<int> m_Connections;
};

class ProtocolTest : public ServerTest
{
protected:
    ProtocolTest()
    {
        App().Single<BuildSettings>().Set("BodyKey", KEY);
        OpenSession();
        Server().ForgetRequests();
    }

    template <class... Args>
    static std::string Say(::Message message, const Args&... args)
    {
        return LocalStringMgr().GetMessageString(message, args...);
    }

    // Sends a request whose reply is read, but changes no model.
    static Answer Send(int headerID, std::vector<Json::Member> fields = {}, Delivery delivery = {})
    {
        const Answer answer;
        Gateway().Send(
            headerID, fields, answer, [](const Json& reply, CommonCBData&) { reply["Count"].AsInt(); }, delivery);
        return answer;
    }

    // The output of a shell command that gets these bytes as its input.
    static Bytes Through(const std::string& command, const Bytes& input)
    {
        const Files& files = App().Single<Files>();
        files.Write("in", input);
        const std::string folder = files.Folder();
        EXPECT_EQ(std::system(("cd '" + folder + "' && (" + command + ") <in >out").c_str()), 0) << command;
        return files.Read("out").value_or("");
    }
};
} // namespace

TEST_F(ProtocolTest, TheBytesAreThoseOfTheOpensslAndGzipCommands)
{
    const std::string cipher = "openssl enc -aes-128-ecb -K " + KEY;
    App().Device().SetLocalNow(DateTime(2020, 1, 1));
    Server().Spoil(CHECK_SESSION,
                   Fault::Body(Through("gzip | " + cipher, R"({"ResCode": 4, "ResMessage": "쉬는 날"})")));

    EXPECT_EQ(ASK(CheckSession(callBack))->ResMessage, "쉬는 날");

    const LocalServer::Request request = Server().Requests().at(0);
    EXPECT_EQ(
        request.body,
        Through(cipher, R"({"ProtocolID":1002,"MarketType":-1,"ClientVersion":"Ver.1.0.36","CodeDataVersion":-1})"));
    EXPECT_EQ(DateTime(std::stoll(request.headers.at("Time"))).Date(), DateTime(2020, 1, 1));
    EXPECT_FALSE(request.headers.contains("Content-Type"));
}

TEST_F(ProtocolTest, TheServersTablesUnpackAndDigestWithTheCommands)
{
    for (int id = BUILDING_CODE_DATA; id <= EVENT_CODE_DATA; ++id)
        Server().ReplaceTable(id, Json::Object({{"TechDataList", Json::List()}}));
    std::string hash;
    Ask(
        [&](NetCallBack callBack)
        {
            Gateway().Send(CODE_DATA_HASH_LIST, {}, callBack,
                           [&](const Json& reply, CommonCBData&)
                           { hash = reply.GetList("CodeDataHashList").at(3).GetString("CodeDataHash"); });
        });
    ASK(TechCodeData(callBack, false));

    const Bytes cached = App().Single<Files>().Read("TechCodeData.bytes").value_or("");
    EXPECT_EQ(Through("openssl enc -d -aes-128-ecb -K " + KEY + " | gzip -d | openssl md5 -r | cut -c-32", cached),
              hash + "\n");
}

TEST_F(ProtocolTest, WhateverGoesWrongTheCallerGetsOneResultThatCanBeShown)
{
    const auto packed = [](std::string_view text)
    { return Ciphers::EncryptEcb(Ciphers::Gzip(text), *Ciphers::FromHex(KEY)); };
    const auto header = [](const char* text) { return Fault::Answer(*Json::Parse(text)); };
    const std::string unreachable = Say(NTMSG_ErrorNetwork, "|");
    const std::string broken = Say(NTMSG_ErrorServer);
    struct Case
    {
        const char* name;
        Fault fault;
        int code;
        Matcher<std::string> message;
    };
    const Case cases[] = {
        {"404", Fault::Status(404), 99, broken},
        {"405", Fault::Status(405), 99, broken},
        {"500", Fault::Status(500), 99, broken},
        {"503", Fault::Status(503), 1, Say(NTMSG_ErrorService)},
        {"502", Fault::Status(502), 99, Say(NTMSG_ErrorNetwork, "Bad Gateway")},
        {"403", Fault::Status(403), 99, Say(NTMSG_ErrorNetwork, "Forbidden")},
        {"304, which has no body", Fault::Status(304), 99, broken},
        {"empty", Fault::Body(""), 99, broken},
        {"15 bytes", Fault::Body(Bytes(15, 'x')), 99, broken},
        {"not packed", Fault::Body(Ciphers::EncryptEcb("{}", *Ciphers::FromHex(KEY))), 99, broken},
        {"cut text", Fault::Body(packed(R"({"ResCode":0,"Ser)")), 99, broken},
        {"no object", Fault::Body(packed("[]")), 99, broken},
        {"a wrong kind in the reply", header(R"({"ServerTime":5})"), 99, broken},
        {"a wrong kind in the header", header(R"({"ResCode":"0"})"), 99, broken},
        {"a wrong kind in an error", header(R"({"ResCode":4,"State":"soon"})"), 99, broken},
        {"closed half way", Fault::Cut(), 99, StartsWith(unreachable.substr(0, unreachable.find('|')))},
        {"closed at once", Fault::Drop(), 99, StartsWith(unreachable.substr(0, unreachable.find('|')))},
        {"session", Fault::Refuse(1, "x"), 1, Say(NTMSG_ErrorSession)},
        {"client", Fault::Refuse(2, "x"), 2, Say(NTMSG_ErrorClientVersion)},
        {"tables", Fault::Refuse(3, "x"), 3, Say(NTMSG_ErrorCodeDataVersion)},
        {"maintenance", Fault::Refuse(4, "Back at noon"), 4, "Back at noon"},
        {"a ban",
         header(R"({"ResCode":10,"State":11,"StateStartTime":"2020-01-01 00:00:00","StateDurationTime":3600})"), 10,
         EndsWith("[2020-01-01 00:00:00] ~ [2020-01-01 01:00:00]")},
        {"a ban for ever", header(R"({"ResCode":10,"State":12})"), 10, Say(NTMSG_ErrorBannedUser_Permanent)},
        {"failure", Fault::Refuse(99, "x"), 99, broken},
        {"planned", Fault::Refuse(100, "2031-05-06 12:00:00"), 100,
         Say(NTMSG_ErrorNotReadyFunction, TimeMgr().DateTimeShortString(DateTime(2031, 5, 6, 12)))},
        {"unknown", Fault::Refuse(101, "x"), 101, broken},
        {"a code of the transport", Fault::Refuse(-2), 99, Say(NTMSG_ErrorTimeout)},
        {"no header at all", header("{}"), 0, ""},
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        Server().Spoil(SERVER_TIME, c.fault);
        const Ptr<CommonCBData> result = ASK(ServerTime(callBack, false));
        EXPECT_EQ(result->ResCode, c.code);
        EXPECT_THAT(result->ResMessage, c.message);
        EXPECT_EQ(bool(result.As<ServerTimeCBData>()), c.code == 0);
        EXPECT_EQ(PendingRequests(), 0u);
    }
}

TEST_F(ProtocolTest, AFaultOfTheClientItselfStillAnswersOnce)
{
    const auto faultyReader = [](const Json&, CommonCBData&) { throw std::logic_error("no such holding"); };
    EXPECT_EQ(ASK(Send(SERVER_TIME, {}, callBack, faultyReader))->ResCode, 99);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no such holding")));

    int calls = 0;
    Gateway().CheckSession([&](const Ptr<CommonCBData>&) { throw std::logic_error(std::to_string(++calls)); });
    ASSERT_TRUE(StepUntil([] { return PendingRequests() == 0; }));
    EXPECT_EQ(calls, 1);
    EXPECT_THAT(TakeErrors(), SizeIs(1));

    AppTest::Restart();
    App().Single<BuildSettings>().Set("BodyKey", "abcd");
    ChooseServer();
    EXPECT_EQ(ASK(CheckSession(callBack))->ResCode, 99);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("BodyKey")));
}

TEST_F(ProtocolTest, OnlyFailuresWithoutAStatusAreReported)
{
    Server().Spoil({}, Fault::Status(500));
    ASK(CheckSession(callBack));
    EXPECT_THAT(WholeLog(), Not(HasSubstr("event network")));

    Server().GoDown();
    EXPECT_EQ(ASK(CheckSession(callBack))->ResCode, 99);
    // The log hides the secret part of the server's address.
    EXPECT_THAT(WholeLog(), HasSubstr("/***/JadeCrown/game/1 State=Error"));
    Server().ComeBack();
    EXPECT_EQ(ASK(CheckSession(callBack))->ResCode, 0);
}

TEST_F(ProtocolTest, ConnectingTimesOutAfterTenSeconds)
{
    const DeafPort deaf;
    Gateway().SetServerUrl(deaf.url);
    const Answer answer = Send(CHECK_SESSION);
    App().Step(9.9f);
    EXPECT_FALSE(answer);
    App().Step(0.2f);
    EXPECT_EQ(answer.Result()->ResMessage, Say(NTMSG_ErrorTimeout));
    EXPECT_THAT(WholeLog(), HasSubstr("State=ConnectionTimedOut"));
}

TEST_F(ProtocolTest, AnsweringTimesOutAsTheServerListSays)
{
    for (const auto& [setting, seconds] : {std::pair(0, 30.), std::pair(5, 5.)})
    {
        Gateway().SetRequestTimeout(setting);
        Server().ForgetRequests();
        Server().Spoil({}, Fault::Hold());
        const double due = App().Time().Now(Clock::Real) + seconds;
        const Answer answer = Send(CHECK_SESSION);
        ASSERT_TRUE(Arrived(CHECK_SESSION));
        App().Step(float(due - App().Time().Now(Clock::Real) - 0.1));
        EXPECT_FALSE(answer);
        App().Step(0.2f);
        EXPECT_EQ(answer.Result()->ResCode, 99);
        EXPECT_EQ(answer.Result()->ResMessage, Say(NTMSG_ErrorTimeout));
        Server().Release();
    }
}

TEST_F(ProtocolTest, TheTimeOutGrowsWhileBytesArrive)
{
    std::vector<double> shares;
    Gateway().OnSlowDownload.Add([&](int64_t, double share) { shares.push_back(share); });
    Server().Spoil({}, Fault::Trickle(4));
    const double start = App().Time().Now(Clock::Real);
    const Answer answer = Send(CHECK_SESSION);
    const auto stepTo = [&](double seconds) { App().Step(float(start + seconds - App().Time().Now(Clock::Real))); };
    const HttpClient& client = App().Single<HttpClient>();
    ASSERT_TRUE(StandStillUntil([&] { return client.BytesUnderWay() > 0; }));

    // The arriving bytes extend the timeout: first from 30 to 36 seconds, then to 43.2.
    for (const double seconds : {25, 33})
    {
        stepTo(seconds);
        const int64_t before = client.BytesUnderWay();
        Server().Release();
        ASSERT_TRUE(StandStillUntil([&] { return client.BytesUnderWay() > before; }));
        // Bytes that arrive at the end of a frame are reported in the next one.
        App().Step(0);
    }
    EXPECT_THAT(shares, ElementsAre(AllOf(Gt(0), Lt(1))));
    stepTo(43.1);
    EXPECT_FALSE(answer);
    stepTo(43.3);
    EXPECT_EQ(answer.Result()->ResMessage, Say(NTMSG_ErrorTimeout));
}

TEST_F(ProtocolTest, OnlyWhatMayArriveTwiceSharesAConnection)
{
    CountingHost host;
    Gateway().SetServerUrl(host.url);
    Gateway().SetChatServerUrl(host.url);
    const auto carrierOf = [&](const Answer& answer)
    {
        int connection = -1;
        EXPECT_TRUE(StepUntil([&] { return (connection = host.Serve()) >= 0; }));
        EXPECT_EQ(Await(answer)->ResCode, 0);
        return connection;
    };
    const auto order = [&] { return carrierOf(Send(START_DRILL)); };
    const auto reading = [&](Delivery::Role role) { return carrierOf(Send(QUEST_LIST, {}, {.role = role})); };
    const auto news = [&] { return reading(Delivery::Role::News); };
    const auto chat = [&]
    {
        const Answer answer;
        Gateway().ChatSendMessage("W", 0, "", "", "Hail!", answer);
        return carrierOf(answer);
    };
    EXPECT_EQ(order(), 0);
    EXPECT_EQ(news(), 1);
    EXPECT_EQ(reading(Delivery::Role::Aside), 1);
    EXPECT_EQ(reading(Delivery::Role::Load), 1);
    EXPECT_EQ(order(), 2);
    EXPECT_EQ(chat(), 3);
    EXPECT_EQ(news(), 1);
    host.Send(1, host.reply);
    EXPECT_EQ(order(), 4);
    EXPECT_EQ(news(), 5) << "the first connection brings a second reply";

    // The request is sent again.
    host.GoDeaf(5);
    EXPECT_EQ(news(), 6);
    host.wrongReply = "\r\n";
    EXPECT_EQ(news(), 7);
    host.wrongReply = "HTTP/1.1 408 Request Timeout\r\nContent-Length: 5\r\n\r\nLate!";
    EXPECT_EQ(news(), 8);

    App().SetPaused(true);
    App().SetPaused(false);
    int carrier = 9;
    EXPECT_EQ(news(), carrier);

    const auto fail = [&](Delivery::Role role)
    {
        const Answer answer = Send(QUEST_LIST, {}, {.role = role});
        EXPECT_TRUE(StepUntil([&] { return host.Serve() < 0 && answer; }));
        EXPECT_EQ(answer.Result()->ResCode, CommonCBData::FAIL);
    };
    for (const Bytes& wrong :
         {WholeReply("<html>Welcome to our hotel!</html>"),
          Bytes("HTTP/1.1 502 Bad Gateway\r\nContent-Length: 0\r\n\r\n"), Bytes("HTTP/1.1 204 No Content\r\n\r\n")})
    {
        host.wrongReply = wrong;
        fail(Delivery::Role::Order);
        EXPECT_EQ(news(), carrier) << "this connection is still good";
        host.wrongReply = wrong;
        fail(Delivery::Role::News);
        EXPECT_EQ(news(), carrier += 2) << "over the old connection, the same host would answer";
    }

    host.GoDeaf();
    const Answer lost = Send(QUEST_LIST, {}, {.role = Delivery::Role::News});
    App().StepFor(3);
    App().Step(7);
    EXPECT_TRUE(lost) << "it takes no longer than without a kept connection";
}

TEST_F(ProtocolTest, AfterADamagedFileTheNextTryTakesANewConnection)
{
    CountingHost host;
    Gateway().SetServerUrl(host.url);
    const auto carrier = [&]
    {
        const Answer answer = Send(QUEST_LIST, {}, {.role = Delivery::Role::News});
        int connection = -1;
        EXPECT_TRUE(StepUntil([&] { return (connection = host.Serve()) >= 0; }));
        EXPECT_EQ(Await(answer)->ResCode, 0);
        return connection;
    };
    EXPECT_EQ(carrier(), 0);
    host.wrongReply = WholeReply("damaged");
    const MutablePtr<ArchiveLoad> archive = App().Single<DownloadCache>().Load(host.url + "/archive.zip", 1);
    EXPECT_TRUE(StepUntil([&] { return host.Serve() < 0 && archive->done; }));
    EXPECT_EQ(carrier(), 1);

    host.wrongReply = WholeReply("<damaged/>");
    std::optional<bool> isLoaded;
    LocalStringMgr().LoadServerString({host.url + "/", 99, {SystemLanguage::English}}, [&](bool ok) { isLoaded = ok; });
    EXPECT_TRUE(StepUntil([&] { return host.Serve() < 0 && isLoaded; }));
    EXPECT_FALSE(*isLoaded);
    EXPECT_EQ(carrier(), 2);
}

TEST_F(ProtocolTest, AfterAPauseTheFirstRequestGoesOutAlone)
{
    App().SetPaused(true);
    App().SetPaused(false);
    Server().Spoil({}, Fault::Hold(), 3);
    const Answer answers[] = {Send(CHECK_SESSION), Send(SERVER_TIME), Send(NEW_NOTICE_INFO)};
    ASSERT_TRUE(Arrived(CHECK_SESSION));
    EXPECT_FALSE(StepUntil([&] { return Server().Requests().size() > 1; }, 0.2f));

    Server().Release();
    ASSERT_TRUE(Arrived({}, 3)) << "the others go together";
    Server().Release();
    for (const Answer& answer : answers)
        EXPECT_EQ(Await(answer)->ResCode, 0);
}

TEST_F(ProtocolTest, NewsThatAnOrderHasCrossedAreAskedForAnewButNotForEver)
{
    const auto holdNews = [&](int times)
    {
        for (int i = 0; i < times; ++i)
            Server().Spoil(TERRITORY_ARMUNIT_INFO, {.reply = Json::Object({{"Count", i}}), .isHeld = true});
    };
    const auto sendNews = [&](std::vector<int>& read, const Answer& answer)
    {
        Server().ForgetRequests();
        Gateway().Send(TERRITORY_ARMUNIT_INFO, {{"UnitType", 7}}, answer,
                       [&](const Json& reply, CommonCBData&) { read.push_back(reply["Count"].AsInt()); },
                       {.role = Delivery::Role::News});
        EXPECT_TRUE(Arrived(TERRITORY_ARMUNIT_INFO));
    };
    std::vector<int> read;
    const Answer once, everBusy, lost;
    holdNews(2);
    sendNews(read, once);
    Await(Send(SERVER_TIME));
    Server().Release();
    ASSERT_TRUE(Arrived(TERRITORY_ARMUNIT_INFO, 2));
    Server().Release();
    EXPECT_EQ(Await(once)->ResCode, 0);
    EXPECT_THAT(std::exchange(read, {}), ElementsAre(1));
    const std::vector<LocalServer::Request> sent = Server().Requests(TERRITORY_ARMUNIT_INFO);
    EXPECT_EQ(sent[0].fields, sent[1].fields);

    holdNews(100);
    sendNews(read, everBusy);
    for (size_t asked = 1; !everBusy; ++asked)
    {
        ASSERT_LT(asked, 10u);
        Await(Send(SERVER_TIME));
        Server().Release();
        ASSERT_TRUE(StepUntil([&] { return everBusy || Server().Requests(TERRITORY_ARMUNIT_INFO).size() > asked; }));
    }
    EXPECT_THAT(std::exchange(read, {}), SizeIs(1));

    Server().Mend();
    Server().Spoil(TERRITORY_ARMUNIT_INFO, Fault::Hold());
    Server().Spoil(TERRITORY_ARMUNIT_INFO, Fault::Drop());
    sendNews(read, lost);
    Await(Send(SERVER_TIME));
    Server().Release();
    EXPECT_EQ(Await(lost)->ResCode, CommonCBData::FAIL);
}

TEST_F(ProtocolTest, NewsStandBackBehindAnOrderButNotUntilItsTimeOut)
{
    Server().Spoil(SERVER_TIME, Fault::Hold());
    Server().Spoil(TERRITORY_LIST, Fault::Answer(Json::Object({{"Count", 1}})));
    const Answer order = Send(SERVER_TIME);
    ASSERT_TRUE(Arrived(SERVER_TIME));
    const Answer news = Send(TERRITORY_LIST, {}, {.role = Delivery::Role::News});
    EXPECT_FALSE(StepUntil([&] { return !Server().Requests(TERRITORY_LIST).empty(); }, 1));
    EXPECT_TRUE(StepUntil([&] { return bool(news); }, 10));
    EXPECT_FALSE(order);
    EXPECT_EQ(Server().Requests(TERRITORY_LIST).size(), 1);
    Server().Release();
    EXPECT_EQ(Await(order)->ResCode, 0);
}

TEST_F(ProtocolTest, NewsWaitForAReplyThatReadsTheSameStateButNotForOtherLists)
{
    struct Case
    {
        int headerID;
        void (*send)(NetCallBack callBack);
        bool holdsNewsBack;
    };
    for (const Case& reading : std::initializer_list<Case>{
             {TERRITORY_INFO, [](NetCallBack callBack) { Gateway().TerritoryInfo(callBack); }, true},
             {GUILD_REQUEST_LIST, [](NetCallBack callBack) { Gateway().GuildRequestList(0, callBack); }, true},
             {GUILD_LIST, [](NetCallBack callBack) { Gateway().GuildList(0, callBack); }, false}})
    {
        SCOPED_TRACE(reading.headerID);
        Server().ForgetRequests();
        Server().Spoil(reading.headerID, Fault::Hold());
        const Answer answer;
        reading.send(answer);
        ASSERT_TRUE(Arrived(reading.headerID));
        const Answer news = Send(MY_GUILD_INFO, {}, {.role = Delivery::Role::News});
        EXPECT_EQ(StepUntil([&] { return !Server().Requests(MY_GUILD_INFO).empty(); }, 0.5f), !reading.holdsNewsBack);
        Server().Release();
        Await(answer);
        Await(news);
    }
}

TEST_F(ProtocolTest, ADuplicateIsRefusedAtOnce)
{
    const Answer first, second, forced;
    Gateway().ServerTime(first, false);
    Gateway().ServerTime(second, false);
    Gateway().ServerTime(forced, true);
    EXPECT_EQ(second.Result()->ResCode, CommonCBData::NT_ALREADY);
    EXPECT_EQ(second.Result()->ResMessage, "");
    EXPECT_EQ(Await(first)->ResCode, 0);
    EXPECT_EQ(Await(forced)->ResCode, 0);
    EXPECT_THAT(Server().Requests(), SizeIs(2));

    for (const int id : {KINGDOM_ACTION_CHECK, CHAT_MESSAGE_LIST})
    {
        const Answer pending = Send(id), refused;
        EXPECT_FALSE(Gateway().RefuseDuplicate(SERVER_TIME, {}));
        EXPECT_TRUE(Gateway().RefuseDuplicate(id, refused));
        EXPECT_EQ(refused.Result()->ResCode, CommonCBData::NT_ALREADY);
        Await(pending);
        EXPECT_FALSE(Gateway().RefuseDuplicate(id, {}));
    }
}

TEST_F(ProtocolTest, TheChatHasAServerOfItsOwn)
{
    ASK(ChatMessageList({}, callBack));
    ASK(ChatSendMessage("A_1", 0, "Wu", "KR", "Hello", callBack));
    const auto is = [](int id) { return Field(&LocalServer::Request::protocolID, id); };
    EXPECT_THAT(Server().Requests("/chat"), ElementsAre(is(CHAT_MESSAGE_LIST), is(CHAT_MESSAGE_SEND)));
}

TEST_F(ProtocolTest, AnActionRequestAsksForWhatChangedSinceTheLastGoodOneWasSent)
{
    const auto sendAt = [&](int hour, Fault fault)
    {
        TimeMgr().SetServerTime(DateTime(2030, 1, 1, hour));
        Server().ForgetRequests();
        Server().Spoil({}, fault);
        const Answer answer = Send(KINGDOM_INFO, {{"KingdomID", 7}}, {.bringsMarches = true});
        EXPECT_TRUE(Arrived(KINGDOM_INFO));
        return answer;
    };
    const auto asked = [&] { return Server().Requests(KINGDOM_INFO).at(0).fields.Members().back().value.AsString(); };
    const Fault good = Fault::Answer(Json::Object());

    const Answer slow = sendAt(1, {.reply = Json::Object(), .isHeld = true});
    EXPECT_EQ(asked(), "0001-01-01 00:00:00");
    Await(sendAt(2, Fault::Refuse(99)));
    Server().Release();
    Await(slow);
    Await(sendAt(3, Fault::Answer(Json::Object({{"Count", "many"}}))));
    Await(sendAt(4, good));
    EXPECT_EQ(asked(), "2030-01-01 01:00:00");

    LogInAsGuest();
    Await(sendAt(5, good));
    EXPECT_EQ(asked(), "0001-01-01 00:00:00");
}

TEST_F(ProtocolTest, TheLogShowsNoSecret)
{
    Server().Spoil(LOGIN, Fault::Answer(*Json::Parse(R"({"token":"secret-1","Inside":[{"Password":"secret-2"}]})")));
    ASK(Login(GLEnum::LoginType::AppleID, 1, "secret-3", "secret-4", "secret-5", "secret-6", "secret-7", "KR",
              "secret-8", callBack));
    Await(Send(APPLEINAPP_BUY, {{"ProductID", "chest"}, {"TransactionReceipt", "secret-9"}}));
    Server().Spoil(AMAZONINAPP_BUY, Fault::Answer(Json::Object({{"InAppPayload", "secret-10"}})));
    Await(Send(AMAZONINAPP_BUY, {{"OrderID", "secret-11"}}));

    EXPECT_THAT(WholeLog(), AllOf(HasSubstr("SendRequest(LOGIN)"), HasSubstr("\"KR\""), HasSubstr("chest"),
                                  HasSubstr("Inside"), Not(HasSubstr("secret-")), Not(HasSubstr(KEY))));
}
