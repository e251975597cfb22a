#pragma once

#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "Tests/Support/ServerTest.h"

namespace LocalServer
{
// The rules, played on the server alone: what a lord asks goes straight to its rule.
class RealmTest : public ServerTest
{
protected:
    using Action = KingdomActionType;

    // No errand may have been refused.
    void TearDown() override;

    // A lord at a starting point; what he does and finds there.
    void Begin(const std::string& start);
    void With(const std::function<void(const Seat&)>& act) { Server().WithLord(act); }

    // Throws BadRequest as the rule does.
    static Json Play(const Seat& seat, int protocolID, std::initializer_list<Json::Member> fields = {});
    // The reply's own code beside the common one, or -1.
    static int CodeIn(const Json& reply);
    static int Code(const Seat& seat, int protocolID, std::initializer_list<Json::Member> fields = {})
    {
        return CodeIn(Play(seat, protocolID, fields));
    }
    static constexpr int NEW_START = 406;
    // For where he is. The text is a new name.
    static int Buy(const Seat& seat, int shopItemID, const std::string& text = "");
    // Requests, one after the other, and the code of each: ResCode::FAIL for what no honest client sends. What is
    // refused changes nothing.
    struct Try
    {
        const char* what;
        int protocolID;
        Json request;
        int code;
    };
    static void Expect(const Seat& seat, const std::vector<Try>& tries);
    static Obstacle Send(const Seat& seat, Action type, Place to, std::initializer_list<int> heroIDs,
                         const Json& more = {});

    // Another lord, at his primary holding.
    static Seat Other(const Seat& seat, const char* name);
    // His first palace.
    static Seat Palace(const Seat& seat);
    static Hero& HeroOf(const Seat& seat, int heroID);
    static const Mail& LastMail(const Seat& seat);
    // Whether his client was told, since the last call, to ask for news.
    static bool TakeNews(const Seat& seat);
    // The one that was offered last.
    static Mission& MissionOf(const Seat& seat, int questID);
};
} // namespace LocalServer
