#include "LocalServer/State/World.h"

#include "Engine/Data/Ciphers.h"

namespace LocalServer
{
namespace
{
constexpr int PASSWORD_ROUNDS = 100'000;

std::string DigestOf(std::string_view text, std::string_view salt, int rounds)
{
    return Ciphers::ToHex(Ciphers::DeriveKey(text, salt, rounds, 20));
}

Secret Keep(std::string_view text, int rounds)
{
    const std::string salt = Ciphers::ToHex(Ciphers::RandomBytes(16));
    return {salt, rounds, DigestOf(text, salt, rounds)};
}

template <class T, class Matches>
T* FirstOf(std::vector<T>& records, Matches matches)
{
    const auto found = std::find_if(records.begin(), records.end(), matches);
    return found == records.end() ? nullptr : &*found;
}
} // namespace

Secret Secret::Of(std::string_view password)
{
    return Keep(password, PASSWORD_ROUNDS);
}

Secret Secret::OfToken(std::string_view token)
{
    return Keep(token, 1);
}

bool Secret::Matches(std::string_view text) const
{
    return Rounds > 0 && DigestOf(text, Salt, Rounds) == Digest;
}

SignIn* Account::SignInOf(int loginType)
{
    return FirstOf(SignIns, [&](const SignIn& signIn) { return signIn.LoginType == loginType; });
}

Account* World::FindAccount(int64_t accountID)
{
    return FirstOf(Accounts, [&](const Account& account) { return account.ID == accountID; });
}

Account* World::FindAccount(int loginType, std::string_view loginID)
{
    return FirstOf(Accounts,
                   [&](Account& account)
                   {
                       const SignIn* signIn = account.SignInOf(loginType);
                       return signIn && signIn->LoginID == loginID;
                   });
}
} // namespace LocalServer
