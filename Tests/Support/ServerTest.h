#pragma once

#include "LocalServer/Server.h"
#include "Programs/Support/SteppedClock.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Tests/Support/GameTest.h"

// Calls a function of `Gateway()` and waits for the result: ASK(CheckSession(callBack))->ResCode.
#define ASK(call) Ask([&](NetCallBack callBack) { Gateway().call; })

// A fresh application, and a local server with a fresh world. The game gets its configuration from this server.
class ServerTest : public GameTest
{
protected:
    using Fault = LocalServer::Fault;

    // A callback that keeps the result. A second call fails the test.
    class Answer
    {
    public:
        operator NetCallBack() const;
        explicit operator bool() const { return bool(*m_Result); }
        const Ptr<CommonCBData>& Result() const { return *m_Result; }

    private:
        std::shared_ptr<Ptr<CommonCBData>> m_Result = std::make_shared<Ptr<CommonCBData>>();
    };

    ServerTest();

    // Restarts the game and the server. The server keeps only its saved world.
    void Restart() override;

    LocalServer::Server& Server() { return *m_Server; }
    static HttpNetworkManager& Gateway();

    // Lords that are made from now on begin at this starting point, a file of LocalServer/Data/Lords.
    void StartAs(const std::string& start) { Server().StartAs(start); }
    // Moves the clocks of the server and the game forward. Both clocks also advance with each frame.
    static void Skip(TimeSpan span);

    // For tests that don't go through the title screen. Each function includes the one before it.
    void ChooseServer(int serverID = 1);
    void OpenSession(int serverID = 1);
    void LogInAsGuest(const std::string& loginID = "guest", int serverID = 1);

    // Waits for the result. Throws if none comes.
    Ptr<CommonCBData> Await(const Answer& answer);
    Ptr<CommonCBData> Ask(const std::function<void(NetCallBack)>& send);
    // Waits until the server has received `count` requests that match `target`. Requests before this call are included,
    // except those before the last `Server().ForgetRequests()`.
    [[nodiscard]] bool Arrived(const LocalServer::Target& target, size_t count = 1);
    static size_t PendingRequests();

    // Steps frames in which no time passes, so that the outcome doesn't depend on how busy the machine is.
    [[nodiscard]] static bool StandStillUntil(const std::function<bool()>& condition);
    // Lets this much time pass. In each frame, waits until every request is answered. Fails while the test holds back
    // a reply with `Fault::Hold`.
    static void WaitAnswered(float seconds);

private:
    void StartServer();

    SteppedClock m_Clock;
    std::unique_ptr<LocalServer::Server> m_Server;
};
