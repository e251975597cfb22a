#pragma once
// What a rule of the server is written against. A source in Rules/ lists its own:
//
//     const Rules RULES = {{1011, Needs::Lord, UserInfo}};

#include "Engine/Data/Json.h"
#include "LocalServer/Conditions.h"

namespace LocalServer
{
class CodeTables;
class World;
struct Account;
struct Lord;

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

// Where a client is sent for a newer version.
inline constexpr char MARKET_PATH[] = "/JadeCrown/market";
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
    Lord& TheLord() const;
    // The reply that turns this account away while it is banned, or none.
    std::optional<Json> Ban(int64_t accountID) const;

    const Json& request;
    DateTime now;
    // The server of the list that was asked, and the address of them all.
    int serverID;
    const std::string& address;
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

struct Rule
{
    int protocolID;
    Needs needs;
    // Gives the reply; "ResCode" 0 is added unless it has one. A JsonError for a bad request makes it 99.
    Json (*answer)(Call&);
};

struct Rules
{
    Rules(std::initializer_list<Rule> rules);

    // The reply to a request, by its rule or else from the file Replies/PROTOCOLID.json.
    static Json Answer(Call& call);
};
} // namespace LocalServer
