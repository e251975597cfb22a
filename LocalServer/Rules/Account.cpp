// Logging in, and changing an account. The server can't ask a platform whether a token is genuine, so it accepts any.

#include "Project/Network/Http/Protocol/Account.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Ciphers.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Found.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/State/World.h"

namespace LocalServer
{
namespace
{
enum LoginType
{
    GUEST,
    OWN_ID,
    DIZED,
    GOOGLE_PLAY,
    GAME_CENTER,
    FACEBOOK,
    APPLE
};

constexpr int NO_SERVER = -1;

using LoginCode = LoginCBData::Code;

// Whether the text is neither too short nor too long. `what` is "GameID" or "Password".
bool FitsLimits(const Call& call, const std::string& what, std::string_view text)
{
    const Json& limits = call.tables.Reply(MANAGEINFO_CODE_DATA);
    return Text::Length(text) >= limits.GetInt("MinChar" + what) &&
           Text::Length(text) <= limits.GetInt("MaxChar" + what);
}

std::string NewToken(Account& account)
{
    const std::string token = Ciphers::ToHex(Ciphers::RandomBytes(16));
    account.Token = Secret::OfToken(token);
    return token;
}

// The game has no form to register with, so signing in with a new ID opens an account. Players can't see a slip in the
// password, and nobody can send them a new one. So the ID and the password must be given twice.
bool IsGivenTwice(Session& session, const std::string& id, const std::string& password)
{
    const std::string both = id + '\n' + password;
    if (session.newcomer.Matches(both))
        return true;
    session.newcomer = Secret::Of(both);
    return false;
}

LoginCode AskDized(const std::optional<DizedService>& dized, const std::string& id)
{
    if (!dized)
        return LoginCode::LOGIN_FAIL_APP;
    if (dized->isDown)
        return LoginCode::LOGIN_FAIL_SERVER;
    if (dized->blocked.contains(id))
        return LoginCode::LOGIN_FAIL_BLOCK;
    return dized->users.contains(id) ? LoginCode::LOGIN_SUCCESS : LoginCode::LOGIN_FAIL_EMPTY;
}

// `account` is null if the ID is new.
LoginCode CheckCredentials(const Call& call, Account* account, const SignIn& signIn, const std::string& password)
{
    if (signIn.LoginID.empty() || Text::Length(signIn.LoginID) > LONGEST_ADDRESS)
        return LoginCode::LOGIN_FAIL_PARAM;
    switch (signIn.LoginType)
    {
    case GUEST:
    case GAME_CENTER: return LoginCode::LOGIN_SUCCESS;
    case OWN_ID:
        if (!account)
            return FitsLimits(call, "GameID", signIn.LoginID) && FitsLimits(call, "Password", password)
                       ? LoginCode::LOGIN_SUCCESS
                       : LoginCode::LOGIN_FAIL_INVALIDDATA;
        return account->SignInOf(OWN_ID)->Password.Matches(password) ? LoginCode::LOGIN_SUCCESS
                                                                     : LoginCode::LOGIN_FAIL_PW;
    case GOOGLE_PLAY:
    case FACEBOOK: return password.empty() ? LoginCode::LOGIN_FAIL_TOKEN : LoginCode::LOGIN_SUCCESS;
    case APPLE:
        // `param0` is Apple's identity token. Without it, the client sends the token of the last login as the password.
        return !call.request["param0"].AsString().empty() || (account && account->Token.Matches(password))
                   ? LoginCode::LOGIN_SUCCESS
                   : LoginCode::LOGIN_FAIL_TOKEN;
    case DIZED: return AskDized(call.conditions.dized, signIn.LoginID);
    default: return LoginCode::LOGIN_FAIL_PARAM;
    }
}

LoginCode CheckServer(const Call& call, int serverID, bool hasLord)
{
    const Json servers = ReadData("Data/Servers.json");
    const auto listed = call.conditions.listedStates.find(serverID);
    const int state = listed == call.conditions.listedStates.end() ? 0 : listed->second.state;
    if (state > 0 || std::ranges::none_of(servers.Items(),
                                          [&](const Json& server) { return server.GetInt("ServerID") == serverID; }))
        return LoginCode::LOGIN_FAIL_LOGINSERVER;
    return state == ListedState::FULL && !hasLord ? LoginCode::LOGIN_FAIL_NEWID : LoginCode::LOGIN_SUCCESS;
}

// The servers on which the account has a lord, for the player to choose. The server of the oldest lord comes first.
Json OfferServers(const World& world, const Account& account)
{
    std::map<int64_t, Json> rows;
    for (const auto& [serverID, lordID] : account.LordIDs)
    {
        const Lord& lord = Get(Get(world.Realms, serverID).Lords, lordID);
        rows[lordID] = Json::Object(
            {{"ServerType", serverID}, {"NickName", lord.Name}, {"LastLoginTime", lord.LastLogin.ToString()}});
    }
    Json servers = Json::List();
    for (const auto& [lordID, row] : rows)
        servers.Add(row);
    return Json::Object({{"LoginResCode", LoginCode::LOGIN_MULTI_TYPE}, {"ServerTypeList", servers}});
}

// Whether this player would begin a new game by mistake: his lords are all on other servers, and he hasn't chosen this
// one. Unless he chooses, the client asks for the title screen's server or for that of the last login. Either may be
// somebody else's choice.
bool WouldMissHisLords(const Call& call, const Account& account, int serverID)
{
    const bool hasChosen =
        call.session->hasSwitched || (serverID != call.serverID && serverID != call.session->serverID);
    return !hasChosen && !account.LordIDs.empty() && !account.LordIDs.contains(serverID);
}

Account& OpenAccount(World& world, SignIn signIn, const std::string& password)
{
    if (signIn.LoginType == OWN_ID)
        signIn.Password = Secret::Of(password);
    return world.Accounts.emplace_back(Account{.ID = world.NewID(), .SignIns = {std::move(signIn)}});
}

int64_t NewLord(const Call& call, int serverID)
{
    const bool isFirst = call.world.Realms.try_emplace(serverID).second;
    const Moment moment = call.In(serverID);
    if (isFirst)
        FoundRealm(moment);
    const Json description = DescriptionOf(call.start);
    Lord& lord = MakeLord(moment, description, PlacerFrom(moment));
    Welcome(moment.At(lord), description);
    return lord.ID;
}

Json Admit(Call& call, Account& account, int serverID)
{
    if (!account.LordIDs.contains(serverID))
        account.LordIDs[serverID] = NewLord(call, serverID);
    call.session->accountID = account.ID;
    call.session->serverID = serverID;
    call.session->hasSwitched = false;
    call.TheSeat().lord.LastLogin = call.now;
    SetCountry(call.TheSeat(), call.request["Country"].AsString());
    CatchUp(call.In(serverID));
    SpeakToPlayer(call.In(serverID), call.session->language);
    CallOn(call.TheSeat());
    const std::string token = NewToken(account);
    Json types = Json::List();
    for (const SignIn& signIn : account.SignIns)
        types.Add(signIn.LoginType);
    return Json::Object({{"LoginResCode", LoginCode::LOGIN_SUCCESS}, {"LoginTypeList", types}, {"token", token}});
}

// Returns the account with this ID, or null if the ID is new. Players type the game's own IDs by hand, so capitals and
// accents may differ. Older save files may have both "José" and "Jose", so the closest match is preferred.
Account* FindAccount(World& world, const SignIn& signIn)
{
    Account* exact = world.FindAccount(signIn.LoginType, signIn.LoginID);
    if (exact || signIn.LoginType != OWN_ID)
        return exact;
    for (const auto isSame : {Text::EqualsIgnoringCase, Text::EqualsIgnoringAccents})
        for (Account& account : world.Accounts)
            if (const SignIn* own = account.SignInOf(OWN_ID); own && isSame(own->LoginID, signIn.LoginID))
                return &account;
    return nullptr;
}

Json Login(Call& call)
{
    const SignIn signIn{call.request["LoginType"].AsInt(), call.request["LoginID"].AsString()};
    const std::string& password = call.request["Password"].AsString();
    const int asked = call.request["ServerType"].AsInt();
    const int serverID = asked == NO_SERVER ? call.serverID : asked;
    call.session->accountID = 0;

    Account* account = FindAccount(call.world, signIn);
    // A guest whose device has a new ID sends the old ID as the password.
    if (!account && signIn.LoginType == GUEST)
        account = call.world.FindAccount(GUEST, password);

    LoginCode result = CheckCredentials(call, account, signIn, password);
    if (result == LoginCode::LOGIN_SUCCESS && account)
    {
        if (const std::optional<Json> ban = call.Ban(account->ID))
            return *ban;
        if ((asked == NO_SERVER && account->LordIDs.size() > 1) || WouldMissHisLords(call, *account, serverID))
            return OfferServers(call.world, *account);
    }
    if (result == LoginCode::LOGIN_SUCCESS)
        result = CheckServer(call, serverID, account && account->LordIDs.contains(serverID));
    if (result == LoginCode::LOGIN_SUCCESS && !account && signIn.LoginType == OWN_ID &&
        !IsGivenTwice(*call.session, signIn.LoginID, password))
        result = LoginCode::LOGIN_FAIL_ID;
    if (result != LoginCode::LOGIN_SUCCESS)
        return Json::Object({{"LoginResCode", result}});

    if (account)
        account->SignInOf(signIn.LoginType)->LoginID = signIn.LoginID;
    return Admit(call, account ? *account : OpenAccount(call.world, signIn, password), serverID);
}

using LinkCode = LinkAccountIDCBData::Code;

LinkCode CheckLink(const Call& call, const SignIn& signIn)
{
    if (signIn.LoginType < GOOGLE_PLAY || signIn.LoginType > APPLE || signIn.LoginID.empty() ||
        Text::Length(signIn.LoginID) > LONGEST_ADDRESS)
        return LinkCode::LINK_FAIL_PARAM;
    if (signIn.LoginType != GAME_CENTER && call.request["AccessToken"].AsString().empty())
        return LinkCode::LINK_FAIL_TOKEN;
    // The ID may already be linked to this account, if the first reply was lost and the player tries again.
    if (const Account* owner = call.world.FindAccount(signIn.LoginType, signIn.LoginID))
        return owner == &call.TheAccount() ? LinkCode::LINK_SUCCESS : LinkCode::LINK_FAIL_ALREADYEXIST;
    return call.TheAccount().SignInOf(signIn.LoginType) ? LinkCode::LINK_FAIL_REG : LinkCode::LINK_SUCCESS;
}

Json LinkAccountID(Call& call)
{
    const SignIn signIn{call.request["LoginType"].AsInt(), call.request["GameID"].AsString()};
    if (const LinkCode result = CheckLink(call, signIn); result != LinkCode::LINK_SUCCESS)
        return Json::Object({{"LinkResCode", result}});
    if (!call.TheAccount().SignInOf(signIn.LoginType))
        call.TheAccount().SignIns.push_back(signIn);
    const std::string token = NewToken(call.TheAccount());
    return Json::Object({{"LinkResCode", LinkCode::LINK_SUCCESS}, {"token", token}});
}

Json ChangeGameIDInfo(Call& call)
{
    using Result = ChangeGameIDInfoCBData;
    const std::string& password = call.request["Password"].AsString();
    const std::string& email = call.request["Email"].AsString();
    SignIn* signIn = call.TheAccount().SignInOf(OWN_ID);
    if (!signIn || !FitsLimits(call, "Password", password) || !Text::Contains(email, "@") ||
        Text::Length(email) > LONGEST_ADDRESS)
        return Json::Object({{"ChangeResCode", Result::CHANGE_FAIL_INVALIDDATA}});
    signIn->Password = Secret::Of(password);
    call.TheAccount().Email = email;
    return Json::Object({{"ChangeResCode", Result::CHANGE_SUCCESS}});
}

// The player was told that all data will be deleted, so the lords on all servers are removed.
Json DeleteUser(Call& call)
{
    for (const auto& [serverID, lordID] : call.TheAccount().LordIDs)
    {
        const Moment moment = call.In(serverID);
        CatchUp(moment);
        RemoveLord(moment.At(Get(moment.realm.Lords, lordID)));
    }
    std::erase_if(call.world.Accounts, [&](const Account& account) { return account.ID == call.session->accountID; });
    return Json::Object();
}

const Rules RULES = {
    {LOGIN, Needs::Session, Login},
    {LINK_ACCOUNTID, Needs::Lord, LinkAccountID},
    {CHANGE_GAMEID_INFO, Needs::Lord, ChangeGameIDInfo},
    {DELETE_USER, Needs::Lord, DeleteUser},
};
} // namespace
} // namespace LocalServer
