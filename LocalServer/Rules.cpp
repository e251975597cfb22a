#include "LocalServer/Rules.h"

#include "Engine/Core/Text.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/World.h"

namespace LocalServer
{
namespace
{
constexpr int SERVER_TIME = 1003;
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

// "Ver.1.0.36" as 0, 1, 0, 36.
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

// What stands against any request.
std::optional<Json> TurnAway(const Call& call)
{
    if (const std::optional<Period> maintenance = MaintenanceOf(call))
        return Refusal(ResCode::MAINTENANCE, *maintenance);
    const std::string& oldest = call.conditions.oldestClient;
    if (NumbersOf(call.request["ClientVersion"].AsString()) >= NumbersOf(oldest))
        return std::nullopt;
    Json reply = Refusal(ResCode::CLIENT_VERSION);
    reply["ClientVersion"] = oldest;
    reply["MarketURL"] = call.address + MARKET_PATH;
    return reply;
}

std::optional<Json> Lack(Needs needs, const Call& call)
{
    if (needs != Needs::Nothing && !call.session)
        return Refusal(ResCode::SESSION_TIMEOUT);
    if (needs != Needs::Lord)
        return std::nullopt;
    Account* account = call.world.Find(call.session->accountID);
    if (!account || !account->LordOn(call.session->serverID))
        return Refusal(ResCode::SESSION_TIMEOUT);
    const int version = call.request["CodeDataVersion"].AsInt();
    if (version != NO_TABLES && version != call.tables.Version())
        return Refusal(ResCode::CODEDATA_VERSION);
    return call.Ban(account->ID);
}

Json Apply(Call& call)
{
    const int id = call.request["ProtocolID"].AsInt();
    // Who waits for the end of a maintenance needs the time.
    if (std::optional<Json> refusal = id == SERVER_TIME ? std::nullopt : TurnAway(call))
        return *refusal;
    if (const auto rule = AllRules().find(id); rule != AllRules().end())
    {
        std::optional<Json> refusal = Lack(rule->second.needs, call);
        return refusal ? *refusal : rule->second.answer(call);
    }
    if (const std::optional<Json> stored = FindData("Replies/" + std::to_string(id) + ".json"))
        return Lack(Needs::Lord, call).value_or(*stored);
    return Refusal(ResCode::UNDEFINED_PROTOCOL);
}
} // namespace

Account& Call::TheAccount() const
{
    return *world.Find(session->accountID);
}

Lord& Call::TheLord() const
{
    return *TheAccount().LordOn(session->serverID);
}

std::optional<Json> Call::Ban(int64_t accountID) const
{
    const Account* account = world.Find(accountID);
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
        AllRules().emplace(rule.protocolID, rule);
}

Json Rules::Answer(Call& call)
{
    try
    {
        Json reply = Json::Object({{"ResCode", 0}});
        reply.Merge(Apply(call));
        return reply;
    }
    catch (const JsonError& error)
    {
        return Refusal(ResCode::FAIL, error.what());
    }
}
} // namespace LocalServer
