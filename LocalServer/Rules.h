// The rules of the server: one function for each request. Each source in Rules/ registers its functions in a `Rules`
// object. For example, this function changes the lord's primary town for 200 diamonds:
//
//     void SetPrimary(Turn& turn)
//     {
//         using Result = SetPrimaryTerritoryCBData;
//         const Holding* town = turn.OwnHolding(turn.request.GetLong("TerritoryID"));
//         if (!town)
//             throw BadRequest("no holding of his");
//         const bool isPaid = PayDiamonds(turn, 200);
//         if (isPaid)
//             turn.lord.PrimaryID = town->ID;
//         turn.reply["ChangeResCode"] = isPaid ? Result::CHANGE_SUCCESS : Result::CHANGE_FAIL_DIACOUNT;
//         WriteDiamonds(turn.reply, turn);
//     }
//     const Rules RULES = {{SET_PRIM_TERRITORY, SetPrimary}};
//
// The request's result record names the codes (Project/Network/Http/Protocol/). Search for the record's name to find
// the rule, the screen and the tests.
//
// A rule first checks the owner, the rights, the counts and the price, and then makes its changes. When it runs, the
// world is up to date: all marches and tasks that have ended by now have been applied. The rule's changes are saved
// before the reply is sent, and undone if the rule throws. Rules for sessions and accounts take the whole `Call`
// instead of a `Turn`.
#pragma once

#include "LocalServer/Conditions.h"
#include "LocalServer/State/World.h"
#include "LocalServer/Turn.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Network/Http/CommonCBData.h"

namespace LocalServer
{
using namespace HeaderIDs;

class CodeTables;
class WorldFile;

// The codes with which the server can refuse any request.
using ResCode = CommonCBData::Code;

// The web page where players find a newer client. It opens in a browser, so its address mustn't contain the server's
// secret `World::Door`.
inline constexpr char MARKET_URL[] = "http://127.0.0.1/JadeCrown/market";
inline constexpr char NOTICE_PICTURE_PATH[] = "/JadeCrown/notice/picture";

struct Session
{
    std::string language;
    // The account that has logged in, or 0 before the login.
    int64_t accountID = 0;
    // The server of the last login. Before the first login since the game started, the server that the title screen
    // showed first.
    int serverID = 0;
    // Whether the player has switched to another server since then.
    bool hasSwitched = false;
    // The ID and the password of the last sign-in for which there was no account. If both are given again, the server
    // opens one.
    Secret newcomer;
};

// Everything that a rule needs to answer one request.
struct Call
{
    // Call `TheAccount` and `TheSeat` only if the player has logged in. In rules with `Needs::Lord`, that is certain.
    Account& TheAccount() const;
    Seat TheSeat() const;
    // The realm of the server with this ID in the server list. Throws BadRequest if nobody has logged in there yet.
    Moment In(int realmID) const;
    // The refusal that this account gets while it is banned, or nothing.
    std::optional<Json> Ban(int64_t accountID) const;

    const Json& request;
    DateTime now;
    // Which server of the server list the request is for.
    int serverID;
    // The start of the server's URLs: "http://127.0.0.1:PORT/DOOR". DOOR is the secret `World::Door`.
    const std::string& address;
    // What new lords begin with: the name of a file in Data/Lords.
    const std::string& start;
    const Conditions& conditions;
    World& world;
    CodeTables& tables;
    // The session that the request belongs to, or nothing. To start a new session, set this field.
    std::optional<Session> session;
};

enum class Needs
{
    Nothing,
    Session,
    // The player has logged in and isn't banned, and the client has the current tables.
    Lord
};

// The lord may have lost the shrine that a request refers to. Then the request is refused: the reply contains `code`
// under the name `key`. If `key` is empty, the request is carried out for the lord's primary town instead.
struct LostShrineCode
{
    std::string key;
    int code = 0;
};

// Says how one kind of request is answered: by the function `play` or `answer`. The reply's "ResCode" is 0 by default,
// and 99 if the function throws.
struct Rule
{
    Rule(int id, void (*play)(Turn&), LostShrineCode atLostShrine = {})
        : protocolID(id), needs(Needs::Lord), play(play), atLostShrine(std::move(atLostShrine))
    {
    }
    Rule(int id, Needs needs, Json (*answer)(Call&)) : protocolID(id), needs(needs), answer(answer) {}

    int protocolID;
    Needs needs;
    void (*play)(Turn&) = nullptr;
    LostShrineCode atLostShrine;
    Json (*answer)(Call&) = nullptr;
};

struct Rules
{
    // Throws if a request already has a rule. Since rules are registered when the program starts, that ends the
    // program.
    Rules(std::initializer_list<Rule> rules);

    // The reply to a request.
    static Json Answer(Call& call, WorldFile& file);
    // Answers a request that the server itself makes in a lord's name. Returns the reply, or nothing if the request has
    // no function `Rule::play`.
    static std::optional<Json> Play(const Seat& seat, int protocolID, const Json& request);
};
} // namespace LocalServer
