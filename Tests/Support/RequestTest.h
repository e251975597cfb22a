#pragma once
// Requests against replies that the test spells out: no rule of the server runs, and no session is needed.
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
// When the test is over, each of its calls is made again and again against broken forms of its reply: a key dropped, a
// value of the wrong kind, a huge or negative number, an unknown ID. Each must be answered once, without an error in
// the log, and one that fails must leave the models as they were. JADE_THOROUGH=1 breaks every value in every way.

#include "Tests/Support/ServerTest.h"

// A call of the gateway, to be made later.
#define CALL(...)                                                                                                      \
    RequestTest::Repeatable                                                                                            \
    {                                                                                                                  \
        [=, this](NetCallBack callBack) mutable { this->Gateway().__VA_ARGS__; }                                       \
    }
// Statements about `result`, which must be a success of this class, and about the model.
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

    // A call that holds all it needs, so that it can outlast the test's body.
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

        // The request's own fields in their order: without those that every request carries, and "UpdatedTime".
        Json sent;
        Ptr<CommonCBData> result;
    };

    struct RequestCase
    {
        int headerID;
        Call call;
        // As JSON; the order of the keys counts.
        std::string sent = "{}";
        std::string reply = "{}";
        // Without it, the request must just succeed.
        std::function<void(const Exchange&)> check = {};
    };

    struct OrderCase
    {
        int headerID;
        Call call;
        // Its own code in the reply.
        const char* code;
        std::function<bool()> isDone;
    };

    // A server is chosen.
    RequestTest();
    void TearDown() override;

    // The owner of handlers that refer to the test's own variables: they end with its body.
    Object* Body() const { return m_Body.get(); }

    // Throws when the text is no JSON.
    static Json Parsed(std::string_view text);

    // The next so many requests of this ID get this reply: for those that the client sends by itself.
    void AnswerWith(int headerID, std::string_view reply, int times = 1);
    // Makes the call, and waits for its result. Throws when it sends no request of this ID.
    Exchange Play(int headerID, const Call& call, std::string_view reply = "{}");
    // Plays the cases in their order, each on the model that the one before has left.
    void ExpectRequests(const std::vector<RequestCase>& cases);
    // Each order is refused and then accepted, by replies that are otherwise the same.
    void ExpectDoneOnlyWhenAccepted(const std::vector<OrderCase>& orders, std::string_view reply);

private:
    void PlayBroken(const RequestCase& played, const Json& reply);

    std::shared_ptr<Object> m_Body = std::make_shared<Object>();
    std::vector<RequestCase> m_Played;
};
