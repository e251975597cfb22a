#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "Engine/Net/DownloadCache.h"
#include "Engine/Net/Ping.h"
#include "LocalServer/Listener.h"
#include "Tests/Support/AppTest.h"

#include <dlfcn.h>
#include <netdb.h>
#include <netinet/in.h>
#include <unistd.h>

#include <atomic>
#include <thread>

using LocalServer::HttpAnswer;
using LocalServer::HttpCall;
using LocalServer::Listener;

namespace
{
// A host that accepts one connection but never reads from it. Every further connection has to wait.
struct DeafHost
{
    explicit DeafHost(in_addr_t place = INADDR_LOOPBACK, int port = 0)
    {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(place)}};
        socklen_t size = sizeof address;
        EXPECT_EQ(bind(descriptor, reinterpret_cast<sockaddr*>(&address), size), 0);
        listen(descriptor, 0);
        getsockname(descriptor, reinterpret_cast<sockaddr*>(&address), &size);
        url = "127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    }
    ~DeafHost() { close(descriptor); }

    int descriptor = socket(AF_INET, SOCK_STREAM, 0);
    std::string url;
};

// The addresses of the host "far.test".
std::vector<std::string> farAddresses;

class NetTest : public AppTest
{
protected:
    HttpAnswer Answer(const HttpCall& call)
    {
        if (call.path == "/moved")
            return {.status = 307, .headers = {{"Location", "/echo"}}};
        if (call.path.starts_with("/files/"))
        {
            ++m_Downloads;
            return {.body = call.path == "/files/broken" ? m_Zip.substr(0, 99) : m_Zip};
        }
        if (call.path != "/echo" || !call.isPost)
            return {.status = 404};
        HttpAnswer echo{.body = call.body, .headers = {{"Set-Cookie", "session=7"}}};
        for (const char* name : {"Time", "Cookie", "Content-Type"})
        {
            const auto header = call.headers.find(name);
            echo.body += "|" + (header == call.headers.end() ? "" : header->second);
        }
        return echo;
    }

    static MutablePtr<HttpRequest> Send(HttpRequest request)
    {
        return App().Single<HttpClient>().Send(std::move(request));
    }

    MutablePtr<HttpRequest> Ask(HttpRequest request)
    {
        int calls = 0;
        request.onFinished = [&](HttpRequest&) { ++calls; };
        const MutablePtr<HttpRequest> running = Send(request);
        EXPECT_EQ(calls, 0);
        EXPECT_TRUE(StepUntil([&] { return calls > 0; }));
        Step(2);
        EXPECT_EQ(calls, 1);
        return running;
    }

    static DownloadCache& Cache() { return App().Single<DownloadCache>(); }
    bool IsStored(const std::string& path) { return Cache().MarkAsUsed(m_Url + path, 1); }

    MutablePtr<ArchiveLoad> Load(const std::string& path, int version = 1)
    {
        const MutablePtr<ArchiveLoad> load = Cache().Load(m_Url + path, version);
        EXPECT_TRUE(StepUntil([&] { return load->done; }));
        return load;
    }

    const Bytes m_Zip = Archive::FromResources({"AudioClips/EFM_Logo.ogg"})->ToZip();
    std::atomic<int> m_Downloads = 0;
    Listener m_Server{0, "", [this](const HttpCall& call) { return Answer(call); }};
    const std::string m_Url = "http://127.0.0.1:" + std::to_string(m_Server.Port());
    const std::string m_FarUrl = "http://far.test:" + std::to_string(m_Server.Port());
};
} // namespace

// The HTTP library calls this instead of the system's function.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* hints, addrinfo** found)
{
    static const auto ask = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (!host || host != std::string_view("far.test"))
        return ask(host, service, hints, found);
    int error = 0;
    for (const std::string& address : farAddresses)
        if ((error = ask(address.c_str(), service, hints, found)) == 0)
            found = &(*found)->ai_next;
    return error;
}

TEST_F(NetTest, PostsRawBytesWithOwnHeadersAndCookies)
{
    const Bytes body("a\0\xFF", 3);
    EXPECT_EQ(Ask({.url = m_Url + "/echo", .body = body, .headers = {{"Time", "42"}}})->reply, body + "|42||");
    EXPECT_EQ(Ask({.url = m_Url + "/echo", .body = ""})->reply, "||session=7|");
}

TEST_F(NetTest, ABodyGoesToNoOtherPlaceThanItsOwn)
{
    EXPECT_EQ(Ask({.url = m_Url + "/moved", .body = "secret"})->status, 307);
    EXPECT_EQ(Ask({.url = m_Url + "/moved"})->status, 404) << "followed, to where there is nothing to get";
}

TEST_F(NetTest, ALongReplyComesWholeButNotInOneFrame)
{
    constexpr int64_t MEGABYTE = 1 << 20;
    const Bytes body = Ciphers::RandomBytes(8 * MEGABYTE);
    int64_t before = 0, mostInAFrame = 0;
    const auto onProgress = [&](HttpRequest&, int64_t received, int64_t)
    {
        mostInAFrame = std::max(mostInAFrame, received - std::exchange(before, received));
        // A slow frame, during which the server sends as much as it can.
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    };
    EXPECT_TRUE(Ask({.url = m_Url + "/echo", .body = body, .onProgress = onProgress})->reply == body + "|||");
    EXPECT_LT(mostInAFrame, 3 * MEGABYTE);
}

TEST_F(NetTest, WhatIsAskedInAFrameReachesANearHostBeforeTheNext)
{
    App().Single<HttpClient>();
    const Handler<> ask = [&] { Send({.url = m_Url + "/files/new"}); };
    App().OnDeliver.Add(ask);
    Step();
    for (int waited = 0; m_Downloads == 0 && waited < 5000; ++waited)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(m_Downloads, 1);
}

TEST_F(NetTest, AnyStatusIsAReplyAndAllElseAnError)
{
    const MutablePtr<HttpRequest> missing = Ask({.url = m_Url + "/missing"});
    EXPECT_EQ(std::tuple(missing->state, missing->status, missing->reason),
              std::tuple(HttpState::Finished, 404, "Not Found"));

    EXPECT_EQ(Ask({.url = m_Url + "/echo", .body = "jade", .longestReply = 7})->state, HttpState::Finished);
    EXPECT_EQ(Ask({.url = m_Url + "/echo", .body = "jade", .longestReply = 6})->state, HttpState::Error);

    for (const std::string& url : {DeafHost().url + "/closed", std::string("file:///etc/hostname"), std::string()})
    {
        const MutablePtr<HttpRequest> failed = Ask({.url = url});
        EXPECT_EQ(failed->state, HttpState::Error) << url;
        EXPECT_NE(failed->error, "");
    }
}

TEST_F(NetTest, WhatFollowsABodyDoesNotFillTheMemory)
{
    const DeafHost host;
    const std::jthread server(
        [&]
        {
            const int connection = accept(host.descriptor, nullptr, nullptr);
            char request[4096];
            recv(connection, request, sizeof request, 0);
            std::string lines = "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n0\r\n";
            for (int count = 0; count < 1'000'000; ++count)
                lines += "X: a\r\n";
            send(connection, (lines + "\r\n").data(), lines.size() + 2, MSG_NOSIGNAL);
            close(connection);
        });
    EXPECT_EQ(Ask({.url = host.url})->state, HttpState::Error);
}

TEST_F(NetTest, TimeOutsFollowTheApplicationsClockAndAreToldApart)
{
    const DeafHost host;
    const MutablePtr<HttpRequest> unanswered = Send({.url = host.url});
    ASSERT_TRUE(StepUntil([&] { return unanswered->state == HttpState::Processing; }));
    const MutablePtr<HttpRequest> unconnected = Send({.url = host.url});
    const MutablePtr<HttpRequest> aborted = Send({.url = host.url});
    App().Single<HttpClient>().Abort(*aborted);
    const Ping ping(host.url);
    const MutablePtr<HttpRequest> paused = Send({.url = host.url, .connectTimeout = 0.01});
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    App().Step(0);
    EXPECT_EQ(paused->state, HttpState::Queued);

    App().Step(9);
    EXPECT_EQ(unconnected->state, HttpState::Queued);
    App().Step(1);
    EXPECT_EQ(unconnected->state, HttpState::ConnectionTimedOut);
    App().Step(19);
    EXPECT_EQ(unanswered->state, HttpState::Processing);
    App().Step(1);
    EXPECT_EQ(unanswered->state, HttpState::TimedOut);
    EXPECT_EQ(aborted->state, HttpState::Aborted);
    EXPECT_FALSE(ping.IsDone());
}

TEST_F(NetTest, AHostIsReachedThoughItsFirstAddressIsDead)
{
    const DeafHost dead(INADDR_LOOPBACK + 1, m_Server.Port());
    const MutablePtr<HttpRequest> first = Send({.url = "127.0.0.2:" + std::to_string(m_Server.Port())});
    ASSERT_TRUE(StepUntil([&] { return first->state == HttpState::Processing; }));
    farAddresses = {"127.0.0.2", "127.0.0.1"};
    EXPECT_EQ(Ask({.url = m_FarUrl, .timeout = 2})->state, HttpState::Finished);
}

TEST_F(NetTest, AfterAFailureTheAddressIsLookedUpAnew)
{
    farAddresses = {"127.0.0.3"};
    EXPECT_EQ(Ask({.url = m_FarUrl})->state, HttpState::Error);
    farAddresses = {"127.0.0.1"};
    EXPECT_EQ(Ask({.url = m_FarUrl})->state, HttpState::Finished);
}

TEST_F(NetTest, OfARequestThatWasGivenUpNothingMoreIsSent)
{
    const DeafHost host;
    int ending = 0;
    const auto onFinished = [&]
    {
        const int connection = accept(host.descriptor, nullptr, nullptr);
        Bytes piece(1 << 20, '\0');
        ssize_t count = 0;
        do
            count = recv(connection, piece.data(), piece.size(), MSG_DONTWAIT);
        while (count > 0);
        ending = count < 0 ? errno : 0;
        close(connection);
    };
    // The body is larger than the host's system buffers. So the rest of it waits to be sent, as it does when the
    // network is gone.
    const MutablePtr<HttpRequest> order =
        Send({.url = host.url, .body = Bytes(32 << 20, 'x'), .onFinished = onFinished});
    ASSERT_TRUE(StepUntil([&] { return order->state == HttpState::Processing; }));
    App().StepFor(1);
    App().Step(30);
    ASSERT_EQ(order->state, HttpState::TimedOut);
    EXPECT_EQ(ending, ECONNRESET);
}

TEST_F(NetTest, ARequestThatIsSentAtTheLastMomentGetsTimeToArrive)
{
    // A request is sent when a frame begins or ends, if its connection has been established since.
    for (const bool isSentAtTheEnd : {false, true})
    {
        const DeafHost host;
        const MutablePtr<HttpRequest> request = Send({.url = host.url, .timeout = 5});
        if (isSentAtTheEnd)
            App().OnFrameEnded.Raise();
        App().Step(5);
        App().Step(2);
        EXPECT_EQ(request->state, HttpState::Processing);
        App().Step(1);
        EXPECT_EQ(request->state, HttpState::TimedOut);
    }
}

TEST_F(NetTest, TheProgressHandlerCanLengthenTheTimeOut)
{
    const DeafHost host;
    std::vector<std::pair<int64_t, int64_t>> reports;
    const auto onProgress = [&](HttpRequest& request, int64_t received, int64_t announced)
    {
        reports.emplace_back(received, announced);
        request.timeout = 60;
    };
    const MutablePtr<HttpRequest> request = Send({.url = host.url, .onProgress = onProgress});
    const int connection = accept(host.descriptor, nullptr, nullptr);
    const auto say = [&](std::string_view text) { send(connection, text.data(), text.size(), 0); };

    say("HTTP/1.1 503 Busy Now\r\nContent-Length: 5\r\n\r\nab");
    ASSERT_TRUE(StepUntil([&] { return !reports.empty(); }));
    App().Step(40);
    say("cde");
    ASSERT_TRUE(StepUntil([&] { return request->state == HttpState::Finished; }));
    close(connection);
    EXPECT_THAT(reports, testing::ElementsAre(testing::Pair(2, 5), testing::Pair(5, 5)));
    EXPECT_EQ(request->reason + request->reply, "Busy Nowabcde");
}

TEST_F(NetTest, APingMeasuresAHostThatAnswers)
{
    const DeafHost host;
    const Ping ping(host.url);
    EXPECT_EQ(ping.Milliseconds(), -1);
    ASSERT_TRUE(StepUntil([&] { return ping.IsDone(); }));
    EXPECT_GE(ping.Milliseconds(), 0);
}

TEST_F(NetTest, AnArchiveIsFetchedOnceAVersion)
{
    EXPECT_TRUE(Load("/files/a?ver=1")->archive->Read("EFM_Logo.ogg"));
    Restart();
    EXPECT_TRUE(IsStored("/files/a"));
    EXPECT_FALSE(Cache().MarkAsUsed(m_Url + "/files/a", 2));
    const Ptr<Archive> stored = Load("/files/a")->archive;
    EXPECT_EQ(m_Downloads, 1);
    Load("/files/a", 2);
    EXPECT_EQ(m_Downloads, 2);

    EXPECT_TRUE(Cache().Clear());
    EXPECT_FALSE(IsStored("/files/a"));
    EXPECT_TRUE(stored->Read("EFM_Logo.ogg"));
}

TEST_F(NetTest, WhatIsDamagedDoesNotStayInTheCache)
{
    EXPECT_EQ(Load("/missing")->error, "404 Not Found");
    EXPECT_EQ(Load("/files/broken")->error, "The archive is damaged.");
    EXPECT_FALSE(IsStored("/files/broken"));

    Load("/files/a");
    WriteFile(*std::filesystem::directory_iterator(Files().Folder() / "downloads"), "rotten");
    EXPECT_TRUE(Load("/files/a")->archive->Read("EFM_Logo.ogg"));
}

TEST_F(NetTest, TheCopyUsedLongestAgoGoesFirst)
{
    Cache().SetLimit(2 * std::ssize(m_Zip));
    Load("/files/a");
    Load("/files/b");
    EXPECT_TRUE(Cache().MarkAsUsed(m_Url + "/files/a", 1));
    Load("/files/c");
    EXPECT_TRUE(IsStored("/files/a"));
    EXPECT_FALSE(IsStored("/files/b"));

    Cache().SetLimit(1);
    EXPECT_TRUE(Load("/files/too-large")->archive);
    EXPECT_TRUE(IsStored("/files/c"));
}

TEST_F(NetTest, ACopyThatWasDamagedOnTheDiskIsFetchedAgain)
{
    Load("/files/a?ver=1");
    const std::filesystem::path copy = *std::filesystem::directory_iterator(Files().Folder() / "downloads");
    Bytes flipped = m_Zip;
    flipped[flipped.size() / 2] ^= 1;
    ASSERT_TRUE(WriteFile(copy, flipped));
    EXPECT_TRUE(Load("/files/a?ver=1")->archive->Read("EFM_Logo.ogg"));
    EXPECT_EQ(m_Downloads, 2);
}
