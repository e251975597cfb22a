#pragma once

#include "LocalServer/State/Realm.h"

namespace LocalServer
{
// A password or a token is stored as a salted digest, which can check a text but doesn't reveal the original.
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

// The maximum length of an e-mail address or a login ID. The server refuses longer ones.
inline constexpr int LONGEST_ADDRESS = 254;

// One of the ways to sign in to an account.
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
    // The account's lord on each server, by server ID.
    std::map<int, int64_t> LordIDs;
    RECORD(Account, ID, SignIns, Token, Email, LordIDs)
};

// Everything that the server saves.
struct World
{
    Account* FindAccount(int64_t accountID);
    Account* FindAccount(int loginType, std::string_view loginID);
    int64_t NewID() { return ++LastID; }

    int Format = 0;
    // The server uses the same port again if it can, since the client caches downloads by their address.
    int Port = 0;
    // A random part of the server's address, which only the game knows. Other users of the machine can see the port,
    // but can't send requests without this part.
    std::string Door;
    int64_t LastID = 1000;
    int64_t Seed = 0;
    // The world's time is the time of the machine's clock plus these seconds.
    int64_t SkippedSeconds = 0;
    // The number of seconds by which the machine's clock was last put back, if that was more than a week. When the
    // clock is put forward again, the server doesn't count these seconds as passed time, and subtracts them here.
    int64_t Setback = 0;
    // When a request last changed something. The world's time never goes back before this.
    DateTime LastChange;
    std::vector<Account> Accounts;
    // The keys are server IDs. A realm is created at the first login on its server.
    std::map<int, Realm> Realms;
    RECORD(World, Format, Port, Door, LastID, Seed, SkippedSeconds, Setback, LastChange, Accounts, Realms)
};
} // namespace LocalServer
