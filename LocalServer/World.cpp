#include "LocalServer/World.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"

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

Lord* Account::LordOn(int serverID)
{
    return FirstOf(Lords, [&](const Lord& lord) { return lord.ServerID == serverID; });
}

SignIn* Account::SignInOf(int loginType)
{
    return FirstOf(SignIns, [&](const SignIn& signIn) { return signIn.LoginType == loginType; });
}

World::World(std::filesystem::path file) : m_File(std::move(file))
{
    const std::optional<Bytes> text = ReadFile(m_File);
    if (!text)
        return;
    try
    {
        ReadJson(Json::Parse(*text).value_or(Json::Object()));
        m_Committed = WriteJson();
    }
    catch (const JsonError&)
    {
        const std::string aside = m_File.string() + ".damaged";
        Log::Warning("The local server can't read its world, and starts a new one. The old file is now " + aside);
        WriteFile(aside, *text);
        ReadJson(m_Committed);
    }
}

bool World::Commit()
{
    Json now = WriteJson();
    if (!m_File.empty() && !WriteFile(m_File, now.ToText()))
    {
        ReadJson(m_Committed);
        return false;
    }
    m_Committed = std::move(now);
    return true;
}

Account* World::Find(int64_t accountID)
{
    return FirstOf(Accounts, [&](const Account& account) { return account.ID == accountID; });
}

Account* World::Find(int loginType, std::string_view loginID)
{
    return FirstOf(Accounts,
                   [&](Account& account)
                   {
                       const SignIn* signIn = account.SignInOf(loginType);
                       return signIn && signIn->LoginID == loginID;
                   });
}
} // namespace LocalServer
