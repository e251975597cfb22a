#pragma once
// For tests of the client's requests. The test itself writes the replies, so the server's game logic doesn't run.
//
//     const auto left = Play(HeaderIDs::GUILD_LEAVE, CALL(GuildLeave(callBack)), R"({"LeaveResCode": 2})");
//     EXPECT_EQ(left.As<GuildLeaveCBData>().LeaveResCode, 2);
//
//     ExpectRequests({
//         {HeaderIDs::GUILD_INFO, CALL(GuildInfo(7, callBack)), R"({"GuildID": 7})"},
//         {HeaderIDs::GUILD_JOIN_REFUSE, CALL(GuildJoinRefuse(9, callBack)), R"({"MemberUserID": 9})",
//          R"({"RefuseResCode": 3})", RESULT(GuildJoinRefuseCBData, EXPECT_EQ(result.RefuseResCode, 3))},
//     });
//
// After the test each `CALL` is repeated with broken forms of its reply: a missing key, a value of the wrong type, a
// huge or negative number, an unknown ID. Each call must be answered once, without an error in the log, and a call that
// fails must leave the client's data unchanged. By default ten forms of each reply are tried; with JADE_THOROUGH=1 all
// are.

#include "Tests/Support/ServerTest.h"

// Wraps a call of the gateway, so that it can be made later.
#define CALL(...)                                                                                                      \
    RequestTest::Repeatable                                                                                            \
    {                                                                                                                  \
        [=, this](NetCallBack callBack) mutable { this->Gateway().__VA_ARGS__; }                                       \
    }
// Makes the `check` of a `RequestCase` from statements. They can use `result`, the request's result as a `Class`. The
// check fails if the request has failed.
#define RESULT(Class, ...)                                                                                             \
    [&](const Exchange& exchange)                                                                                      \
    {                                                                                                                  \
        [[maybe_unused]] const Class& result = exchange.As<Class>();                                                   \
        __VA_ARGS__;                                                                                                   \
    }

class RequestTest : public ServerTest
{
protected:
    using Call = std::function<void(NetCallBack)>;

    // A call that is repeated after the test's body has returned. So it must hold copies of the body's local variables.
    struct Repeatable
    {
        void operator()(NetCallBack callBack) const { call(std::move(callBack)); }

        Call call;
    };

    struct Exchange
    {
        // Throws unless the request succeeded with a result of this class.
        template <class Result>
        const Result& As() const
        {
            return *result.As<Result>();
        }

        // The request's fields in their order, without "UpdatedTime" and the fields that every request has.
        Json sent;
        Ptr<CommonCBData> result;
    };

    struct RequestCase
    {
        int headerID;
        Call call;
        // The fields that the request must send, as JSON. The order of the keys counts.
        std::string sent = "{}";
        std::string reply = "{}";
        // Checks the result. If empty, the request must succeed.
        std::function<void(const Exchange&)> check = {};
    };

    struct OrderCase
    {
        int headerID;
        Call call;
        // The key of the order's result code in the reply, such as "DrillResCode".
        const char* code;
        std::function<bool()> isDone;
    };

    // Chooses a server, so that requests can be sent.
    RequestTest();
    void TearDown() override;

    // The owner for handlers that use the test's local variables. These handlers are removed when the test's body ends.
    Object* Body() const { return m_Body.get(); }

    // Throws if the text is not valid JSON.
    static Json Parsed(std::string_view text);

    // Sets the reply to the next `times` requests with this ID. Use it for requests that the client sends by itself.
    void AnswerWith(int headerID, std::string_view reply, int times = 1);
    // Makes the call and waits for its result. Throws if the call sends no request of this ID.
    Exchange Play(int headerID, const Call& call, std::string_view reply = "{}");
    // Plays the cases in order, without resetting the client's data between them.
    void ExpectRequests(const std::vector<RequestCase>& cases);
    // Plays each order twice. The server refuses it the first time and accepts it the second time.
    void ExpectDoneOnlyWhenAccepted(const std::vector<OrderCase>& orders, std::string_view reply);

private:
    void PlayBroken(const RequestCase& played, const Json& reply);

    std::shared_ptr<Object> m_Body = std::make_shared<Object>();
    std::vector<RequestCase> m_Played;
};
