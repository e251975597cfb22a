#include "LocalServer/Rules.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/WorldFile.h"

namespace LocalServer
{
namespace
{
constexpr int NO_TABLES = -1;

std::map<int, Rule>& AllRules()
{
    static std::map<int, Rule> rules;
    return rules;
}

Json Refusal(int resCode, std::string message = "")
{
    return Json::Object({{"ResCode", resCode}, {"ResMessage", std::move(message)}});
}

Json Refusal(int resCode, const Period& period)
{
    Json reply = Refusal(resCode, period.message);
    reply["State"] = period.state;
    reply["StateStartTime"] = period.start.ToString();
    reply["StateDurationTime"] = period.duration;
    return reply;
}

// The reply when the world couldn't be saved. Its code is MAINTENANCE, since the client then shows the server's text.
// But KINGDOM_ACTION_CHECK and CHAT_MESSAGE_SEND must not get this code: the client would stop checking its marches, or
// leave the chat.
Json RefuseUnsaved(const Call& call)
{
    const int id = call.request["ProtocolID"].AsInt();
    const std::string words = InLanguage(ReadData("Data/FullDisk.json"), call.session ? call.session->language : "");
    if (id == KINGDOM_ACTION_CHECK || id == CHAT_MESSAGE_SEND)
        return Refusal(ResCode::FAIL, words);
    return Refusal(ResCode::MAINTENANCE, {.state = Period::MAINTENANCE, .start = call.now, .message = words});
}

// Returns 0, 1, 0, 36 for "Ver.1.0.36". A part that isn't a number counts as 0.
std::vector<int> NumbersOf(std::string_view version)
{
    std::vector<int> numbers;
    for (const std::string& part : Text::Split(version, '.'))
        numbers.push_back(Text::ParseInt(part).value_or(0));
    return numbers;
}

std::optional<Period> MaintenanceOf(const Call& call)
{
    const auto listed = call.conditions.listedStates.find(call.serverID);
    if (call.conditions.maintenance || listed == call.conditions.listedStates.end() || listed->second.state < 1)
        return call.conditions.maintenance;
    Period period = listed->second;
    period.state = period.state == ListedState::EARTHQUAKE ? Period::EARTHQUAKE : Period::MAINTENANCE;
    return period;
}

// Refuses the request during maintenance, or if the client is too old. Otherwise returns nothing.
std::optional<Json> TurnAway(const Call& call)
{
    if (const std::optional<Period> maintenance = MaintenanceOf(call))
        return Refusal(ResCode::MAINTENANCE, *maintenance);
    const std::string& oldest = call.conditions.oldestClient;
    if (NumbersOf(call.request["ClientVersion"].AsString()) >= NumbersOf(oldest))
        return std::nullopt;
    Json reply = Refusal(ResCode::CLIENT_VERSION);
    reply["ClientVersion"] = oldest;
    reply["MarketURL"] = MARKET_URL;
    return reply;
}

std::optional<Json> Lack(Needs needs, const Call& call)
{
    if (needs != Needs::Nothing && !call.session)
        return Refusal(ResCode::SESSION_TIMEOUT);
    if (needs != Needs::Lord)
        return std::nullopt;
    Account* account = call.world.FindAccount(call.session->accountID);
    if (!account || !account->LordIDs.contains(call.session->serverID))
        return Refusal(ResCode::SESSION_TIMEOUT);
    const int version = call.request["CodeDataVersion"].AsInt();
    if (version != NO_TABLES && version != call.tables.Version())
        return Refusal(ResCode::CODEDATA_VERSION);
    return call.Ban(account->ID);
}

Json PlayTurn(const Rule& rule, const Seat& seat, const Json& request)
{
    Turn turn{seat, request};
    rule.play(turn);
    return std::move(turn.reply);
}

Json Follow(const Rule& rule, Call& call)
{
    if (std::optional<Json> refusal = Lack(rule.needs, call))
        return *refusal;
    if (rule.needs == Needs::Lord)
        CatchUp(call.In(call.session->serverID));
    if (!rule.play)
        return rule.answer(call);
    const Seat seat = call.TheSeat();
    if (seat.lord.IsAtLostShrine && !rule.atLostShrine.key.empty())
        return Json::Object({{rule.atLostShrine.key, rule.atLostShrine.code}});
    return PlayTurn(rule, seat, call.request);
}

Json Apply(Call& call)
{
    const int id = call.request["ProtocolID"].AsInt();
    // Never refuse SERVER_TIME: a client that waits until the maintenance is over has to know the time.
    if (std::optional<Json> refusal = id == SERVER_TIME ? std::nullopt : TurnAway(call))
        return *refusal;
    const Rule* rule = Find(AllRules(), id);
    return rule ? Follow(*rule, call) : Refusal(ResCode::UNDEFINED_PROTOCOL);
}
} // namespace

Account& Call::TheAccount() const
{
    return *world.FindAccount(session->accountID);
}

Seat Call::TheSeat() const
{
    const Moment moment = In(session->serverID);
    const Seat seat = moment.At(Get(moment.realm.Lords, Get(TheAccount().LordIDs, session->serverID)));
    // If the lord has lost the current holding, `At` returns the primary one. From now on that is the current holding,
    // even if the lord regains the lost one or chooses another primary town.
    seat.lord.CurrentID = seat.holding.ID;
    return seat;
}

Moment Call::In(int realmID) const
{
    return {world, Get(world.Realms, realmID), tables.TheBook(), conditions, now};
}

std::optional<Json> Call::Ban(int64_t accountID) const
{
    const Account* account = world.FindAccount(accountID);
    if (!account)
        return std::nullopt;
    for (const SignIn& signIn : account->SignIns)
        if (const auto ban = conditions.bans.find(signIn.LoginID); ban != conditions.bans.end())
            if (ban->second.duration == 0 || now < ban->second.start.AddSeconds(double(ban->second.duration)))
                return Refusal(ResCode::BANNED_USER, ban->second);
    return std::nullopt;
}

Rules::Rules(std::initializer_list<Rule> rules)
{
    for (const Rule& rule : rules)
        if (!AllRules().emplace(rule.protocolID, rule).second)
            throw std::logic_error("the request " + std::to_string(rule.protocolID) + " has two rules");
}

Json Rules::Answer(Call& call, WorldFile& file)
{
    const std::optional<Session> sessionBefore = call.session;
    Json reply = Json::Object({{"ResCode", 0}});
    try
    {
        const Json answer = Apply(call);
        const bool isSaved = file.Commit(call.now);
        reply.Merge(isSaved ? answer : RefuseUnsaved(call));
        if (isSaved)
            return reply;
    }
    catch (const std::exception& error)
    {
        if (!dynamic_cast<const JsonError*>(&error) && !dynamic_cast<const BadRequest*>(&error))
            Log::Error(std::string("A rule of the local server failed: ") + error.what());
        reply = Refusal(ResCode::FAIL, error.what());
        file.Undo();
    }
    call.session = sessionBefore;
    return reply;
}

std::optional<Json> Rules::Play(const Seat& seat, int protocolID, const Json& request)
{
    const Rule* rule = Find(AllRules(), protocolID);
    return rule && rule->play ? std::optional(PlayTurn(*rule, seat, request)) : std::nullopt;
}
} // namespace LocalServer
