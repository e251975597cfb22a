#pragma once

#include "LocalServer/State/Realm.h"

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
    RECORD(Secret, Salt, Rounds, Digest)
};

// Of an e-mail, and of whatever else names somebody. A longer one comes from no client, and would stay in the world.
inline constexpr int LONGEST_ADDRESS = 254;

// One way into an account.
struct SignIn
{
    int LoginType = 0;
    std::string LoginID;
    Secret Password;
    RECORD(SignIn, LoginType, LoginID, Password)
};

struct Account
{
    SignIn* SignInOf(int loginType);

    int64_t ID = 0;
    std::vector<SignIn> SignIns;
    Secret Token;
    std::string Email;
    // By server.
    std::map<int, int64_t> LordIDs;
    RECORD(Account, ID, SignIns, Token, Email, LordIDs)
};

// All that outlasts a run of the server.
struct World
{
    Account* FindAccount(int64_t accountID);
    Account* FindAccount(int loginType, std::string_view loginID);
    int64_t NewID() { return ++LastID; }

    int Format = 0;
    // The client knows its downloads by their address, so the server returns to its port when it can.
    int Port = 0;
    // A random part of the server's address. Only the game is told it: other users of the machine see the port alone.
    std::string Door;
    int64_t LastID = 1000;
    int64_t Seed = 0;
    // Added to the clock.
    int64_t SkippedSeconds = 0;
    // How far the clock was last put back, in seconds, if by more than a week, without what has been put right since.
    int64_t Setback = 0;
    // When a request last changed something. The world's time never falls behind it.
    DateTime LastChange;
    std::vector<Account> Accounts;
    // By server, from its first login on.
    std::map<int, Realm> Realms;
    RECORD(World, Format, Port, Door, LastID, Seed, SkippedSeconds, Setback, LastChange, Accounts, Realms)
};
} // namespace LocalServer
