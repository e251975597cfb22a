#pragma once

#include "LocalServer/Server.h"
#include "Programs/Support/SteppedClock.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Tests/Support/GameTest.h"

// Makes a call of the gateway and waits for its result: ASK(CheckSession(callBack))->ResCode.
#define ASK(call) Ask([&](NetCallBack callBack) { Gateway().call; })

// A fresh application, and a local server with a fresh world that is its configuration host.
class ServerTest : public GameTest
{
protected:
    using Fault = LocalServer::Fault;

    // A callback that keeps what it is given. A second call fails the test.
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

    // The server starts anew with the game, as it does for the player: it keeps its world and nothing else.
    void Restart() override;

    LocalServer::Server& Server() { return *m_Server; }
    static HttpNetworkManager& Gateway();

    // What a lord who is made from now on starts as: a file of LocalServer/Data/Lords.
    void StartAs(const std::string& start) { Server().StartAs(start); }
    // Time jumps ahead, for the server and for the game. Both clocks also follow the frames.
    static void Skip(TimeSpan span);

    // For tests that don't go through the title screen. Each includes the one before it.
    void ChooseServer(int serverID = 1);
    void OpenSession(int serverID = 1);
    void LogInAsGuest(const std::string& loginID = "guest", int serverID = 1);

    // Throws when no result comes.
    Ptr<CommonCBData> Await(const Answer& answer);
    Ptr<CommonCBData> Ask(const std::function<void(NetCallBack)>& send);
    // Steps until the server has seen so many such requests in all.
    [[nodiscard]] bool Arrived(const LocalServer::Target& target, size_t count = 1);
    static size_t PendingRequests();

    // Frames in which no time passes, so that it makes no difference how busy the machine is.
    [[nodiscard]] static bool StandStillUntil(const std::function<bool()>& condition);
    // Lets this time pass, and every request in it is answered at once. Not while a reply is held.
    static void WaitAnswered(float seconds);

private:
    void StartServer();

    SteppedClock m_Clock;
    std::unique_ptr<LocalServer::Server> m_Server;
};
