#include "Tests/Support/ServerTest.h"

#include "Programs/Support/LocalServing.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Network/Http/Protocol/Account.h"

#include <netinet/in.h>
#include <unistd.h>

#include <thread>

namespace
{
// Keeps a server's port while no server listens on it: the system then gives it to no other program that asks for any
// free port. The next server can still take it.
class PortKeeper
{
public:
    // `url` is the server's address.
    explicit PortKeeper(const std::string& url)
    {
        const int port = std::stoi(url.substr(url.rfind(':') + 1));
        const sockaddr_in address{
            .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        const int isShared = 1;
        setsockopt(m_Socket, SOL_SOCKET, SO_REUSEADDR, &isShared, sizeof isShared);
        bind(m_Socket, reinterpret_cast<const sockaddr*>(&address), sizeof address);
    }
    PortKeeper(const PortKeeper&) = delete;
    ~PortKeeper() { close(m_Socket); }

private:
    const int m_Socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
};
} // namespace

ServerTest::Answer::operator NetCallBack() const
{
    return [kept = m_Result](const Ptr<CommonCBData>& result)
    {
        EXPECT_FALSE(*kept) << "a request was answered twice";
        *kept = result;
    };
}

ServerTest::ServerTest()
{
    StartServer();
}

void ServerTest::Restart()
{
    const std::string url = m_Server->Address();
    m_Server->GoDown();
    // On another port the server would have another address, and the game would download its archives again.
    const PortKeeper keeper(url);
    m_Server.reset();
    GameTest::Restart();
    StartServer();
}

void ServerTest::StartServer()
{
    LocalServer::Options options = LocalServing::OptionsOfSteppedRun(m_Clock);
    options.keepsRequests = true;
    m_Server = std::make_unique<LocalServer::Server>(std::move(options));
    LocalServing::PointGameAt(*m_Server);
}

void ServerTest::Skip(TimeSpan span)
{
    LocalServing::Skip(span);
}

HttpNetworkManager& ServerTest::Gateway()
{
    return HttpNetMgr();
}

void ServerTest::ChooseServer(int serverID)
{
    Gateway().SetServerID(serverID);
    Gateway().SetServerUrl(Server().GameUrl(serverID));
    Gateway().SetChatServerUrl(Server().GameUrl(serverID) + "/chat");
    Gateway().SetBundleUrl(Server().Address() + "/JadeCrown/archives/");
    Gateway().SetBundleMaxSize(INT32_MAX);
}

void ServerTest::OpenSession(int serverID)
{
    ChooseServer(serverID);
    EXPECT_EQ(ASK(CreateSession(SystemLanguage::English, callBack))->ResCode, CommonCBData::SUCCESS);
}

void ServerTest::LogInAsGuest(const std::string& loginID, int serverID)
{
    OpenSession(serverID);
    const auto result =
        ASK(Login(GLEnum::LoginType::GuestID, serverID, loginID, "", "", "", loginID, "", "", callBack));
    EXPECT_EQ(result->ResCode, 0) << result->ResMessage;
    EXPECT_EQ(result.As<LoginCBData>()->LoginResCode, LoginCBData::LOGIN_SUCCESS);
}

Ptr<CommonCBData> ServerTest::Await(const Answer& answer)
{
    if (!StepUntil([&] { return bool(answer); }))
        throw std::runtime_error("a request was not answered");
    return answer.Result();
}

Ptr<CommonCBData> ServerTest::Ask(const std::function<void(NetCallBack)>& send)
{
    const Answer answer;
    send(answer);
    return Await(answer);
}

bool ServerTest::Arrived(const LocalServer::Target& target, size_t count)
{
    return StepUntil([&] { return Server().Requests(target).size() >= count; });
}

size_t ServerTest::PendingRequests()
{
    const Ref<SceneObject> requests = App().Root().Find("GlobalScripts/Protocols");
    return requests ? requests->GetAll<Component>().size() : 0;
}

bool ServerTest::StandStillUntil(const std::function<bool()>& condition)
{
    constexpr int MOST_FRAMES = 30'000;
    for (int frame = 0; frame < MOST_FRAMES && !condition(); ++frame)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        App().Step(0);
    }
    return condition();
}

void ServerTest::WaitAnswered(float seconds)
{
    const double end = App().Time().Now(Clock::Real) + seconds;
    while (App().Time().Now(Clock::Real) < end)
    {
        App().Step();
        ASSERT_TRUE(StandStillUntil([] { return PendingRequests() == 0; }));
    }
}
