#pragma once

#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "Tests/Support/ServerTest.h"

namespace LocalServer
{
// For tests of the server's rules. They call the rules directly, without the client.
class RealmTest : public ServerTest
{
protected:
    using Action = KingdomActionType;

    // Fails if the server has refused an errand (a request that it makes for a lord at a set time).
    void TearDown() override;

    // Makes a lord from the file LocalServer/Data/Lords/<start>.json.
    void Begin(const std::string& start);
    // Calls `act` with the lord whom `Begin` has made, at his current holding.
    void With(const std::function<void(const Seat&)>& act) { Server().WithLord(act); }

    // Lets the server's rules handle the request, and returns the reply. Throws BadRequest if the request's rule does.
    static Json Play(const Seat& seat, int protocolID, std::initializer_list<Json::Member> fields = {});
    // The request's own result code, such as "DrillResCode", or -1 if the reply has only the common "ResCode".
    static int CodeIn(const Json& reply);
    static int Code(const Seat& seat, int protocolID, std::initializer_list<Json::Member> fields = {})
    {
        return CodeIn(Play(seat, protocolID, fields));
    }
    static constexpr int NEW_START = 406;
    // Buys the item for the holding of `seat`. `text` is the new name, if the item changes a name.
    static int Buy(const Seat& seat, int shopItemID, const std::string& text = "");
    // A request, and the code that it must give. The code is ResCode::FAIL if the rule must throw BadRequest, as for a
    // request that no honest client sends.
    struct Try
    {
        const char* what;
        int protocolID;
        Json request;
        int code;
    };
    // Plays the requests in order. A refused one must change nothing.
    static void Expect(const Seat& seat, const std::vector<Try>& tries);
    static Obstacle Send(const Seat& seat, Action type, Place to, std::initializer_list<int> heroIDs,
                         const Json& more = {});

    // The lord of this name, at his primary holding.
    static Seat Other(const Seat& seat, const char* name);
    // The lord of `seat`, at his first palace.
    static Seat Palace(const Seat& seat);
    static Hero& HeroOf(const Seat& seat, int heroID);
    static const Mail& LastMail(const Seat& seat);
    // Returns whether a message tells the lord's client to ask for news, and deletes the message.
    static bool TakeNews(const Seat& seat);
    // The lord's latest mission of this quest.
    static Mission& MissionOf(const Seat& seat, int questID);
};
} // namespace LocalServer
