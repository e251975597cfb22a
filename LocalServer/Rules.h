// The rules of the server: a function a request. A source in Rules/ lists its own. This one pays and writes through
// Acts/Wealth.h and Wire/Holdings.h:
//
//     void SetPrimary(Turn& turn)
//     {
//         const Holding* town = turn.OwnHolding(turn.request.GetLong("TerritoryID"));
//         if (!town)
//             throw BadRequest("no holding of his");
//         const bool isPaid = PayDiamonds(turn, 200);
//         if (isPaid)
//             turn.lord.PrimaryID = town->ID;
//         turn.reply["ChangeResCode"] = isPaid ? 0 : 1;
//         WriteDiamonds(turn.reply, turn);
//     }
//     const Rules RULES = {{SET_PRIM_TERRITORY, SetPrimary}};
//
// A rule checks owner, right, counts and price, then changes. What is due has been settled before it; its changes are
// written before the reply leaves, and undone if it throws. Sessions and accounts have rules that take the whole Call.
#pragma once

#include "LocalServer/Conditions.h"
#include "LocalServer/Turn.h"
#include "Project/Data/GLEnum/HeaderIDs.h"

namespace LocalServer
{
using namespace HeaderIDs;

class CodeTables;
class WorldFile;
struct Account;

namespace ResCode
{
inline constexpr int SESSION_TIMEOUT = 1;
inline constexpr int CLIENT_VERSION = 2;
inline constexpr int CODEDATA_VERSION = 3;
inline constexpr int MAINTENANCE = 4;
inline constexpr int BANNED_USER = 10;
inline constexpr int FAIL = 99;
inline constexpr int UNDEFINED_PROTOCOL = 101;
} // namespace ResCode

// Where a client is sent for a newer version. A browser gets to know it, so it is no page of this server.
inline constexpr char MARKET_URL[] = "http://127.0.0.1/JadeCrown/market";
inline constexpr char NOTICE_PICTURE_PATH[] = "/JadeCrown/notice/picture";

struct Session
{
    std::string language;
    // Who has logged in; 0 before that.
    int64_t accountID = 0;
    int serverID = 0;
};

// One request, and all that its rule may read and change.
struct Call
{
    // For a rule that needs a lord.
    Account& TheAccount() const;
    Seat TheSeat() const;
    // Of a server that somebody has logged in to.
    Moment In(int realmID) const;
    // The reply that turns this account away while it is banned, or none.
    std::optional<Json> Ban(int64_t accountID) const;

    const Json& request;
    DateTime now;
    // The server of the list that was asked, and the address of them all.
    int serverID;
    const std::string& address;
    // What a new lord becomes.
    const std::string& start;
    const Conditions& conditions;
    World& world;
    CodeTables& tables;
    // Without one the request came from outside any session. A rule that makes one opens it.
    std::optional<Session> session;
};

enum class Needs
{
    Nothing,
    Session,
    // Logged in, not banned, and with the current tables.
    Lord
};

// What a lord is told whose shrine has been taken while his client still shows it, so that what he orders there doesn't
// happen in his primary town instead. The rules that only a shrine has refuse by themselves.
struct LostShrineCode
{
    std::string key;
    int code = 0;
};

// "ResCode" 0 is added to a reply that has none. A JsonError or a BadRequest makes it 99.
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
    // A second rule for a request ends the program as it starts.
    Rules(std::initializer_list<Rule> rules);

    // The reply to a request, by its rule or else from the file Replies/PROTOCOLID.json.
    static Json Answer(Call& call, WorldFile& file);
    // A lord's request that comes from no client. None when no rule takes a Turn for it.
    static std::optional<Json> Play(const Seat& seat, int protocolID, const Json& request);
};
} // namespace LocalServer
