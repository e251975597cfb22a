#pragma once

#include "Engine/Data/JsonRecord.h"

#include <filesystem>

namespace LocalServer
{
// What is kept of a password or a token: enough to know it again, not to learn it.
struct Secret
{
    static Secret Of(std::string_view password);
    // A token is too long to guess, so its digest need not be slow.
    static Secret OfToken(std::string_view token);
    bool Matches(std::string_view text) const;

    std::string Salt;
    int Rounds = 0;
    std::string Digest;
    JSON_FIELDS(Salt, Rounds, Digest)
};

// One way into an account.
struct SignIn
{
    int LoginType = 0;
    std::string LoginID;
    Secret Password;
    JSON_FIELDS(LoginType, LoginID, Password)
};

// An account's player on one server of the list.
struct Lord
{
    int ServerID = 0;
    std::string LastLoginTime;
    int TotalLoginCount = 0;
    int DailyLoginCount = 0;
    // As the request for the user's information answers it.
    Json UserInfo;
    JSON_FIELDS(ServerID, LastLoginTime, TotalLoginCount, DailyLoginCount, UserInfo)
};

struct Account
{
    Lord* LordOn(int serverID);
    SignIn* SignInOf(int loginType);

    int64_t ID = 0;
    std::vector<SignIn> SignIns;
    Secret Token;
    std::string Email;
    std::vector<Lord> Lords;
    JSON_FIELDS(ID, SignIns, Token, Email, Lords)
};

// All that outlasts a run of the server.
class World
{
public:
    // Without a file the world is only in memory. A damaged file is put aside, and the world starts anew.
    explicit World(std::filesystem::path file);

    // Makes the changes last. When the file can't be written they are undone, and pointers into the world are void.
    bool Commit();

    Account* Find(int64_t accountID);
    Account* Find(int loginType, std::string_view loginID);
    int64_t NewID() { return ++LastID; }

    // The client knows its downloads by their address, so the server returns to its port when it can.
    int Port = 0;
    int64_t LastID = 1000;
    std::vector<Account> Accounts;
    // What players wrote to customer support.
    std::vector<Json> Letters;
    JSON_FIELDS(Port, LastID, Accounts, Letters)

private:
    std::filesystem::path m_File;
    Json m_Committed = WriteJson();
};
} // namespace LocalServer
