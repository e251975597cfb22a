// Measures how long the local server takes to answer a request and to pack the reply.

#include "Benchmarks/Bench.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Rules.h"
#include "LocalServer/WorldFile.h"
#include "Programs/Support/LocalServing.h"

namespace
{
using namespace LocalServer;

struct SignedIn
{
    SignedIn() { Ask(Json::Object({{"ProtocolID", int(LOGIN)}, {"LoginID", "bench"}, {"ServerType", 1}})); }

    Call CallOf(const Json& request)
    {
        return {request, clock().AddDays(days), 1, address, start, conditions, file.TheWorld(), tables, session};
    }

    Bytes Ask(Json request)
    {
        request["CodeDataVersion"] = tables.Version();
        Call call = CallOf(request);
        const Json reply = Rules::Answer(call, file);
        if (reply.GetInt("ResCode") != 0)
            throw std::runtime_error(reply.ToText());
        session = call.session;
        return Ciphers::EncryptEcb(Ciphers::Gzip(reply.ToText()), options.bodyKey);
    }

    BenchApp app;
    const LocalServer::Options options = LocalServing::OptionsOfThisBuild();
    const TemporaryFolder folder;
    const std::string address, start = "veteran";
    SteppedClock clock;
    // The days since the player first signed in.
    int days = 0;
    Conditions conditions;
    CodeTables tables{options};
    WorldFile file{folder.path / "World.json", 1};
    std::optional<Session> session = Session{};
};

const Json WHOLE_HOLDING = Json::Object({{"ProtocolID", int(TERRITORY_INFO)}});

void ServerReading(benchmark::State& state)
{
    SignedIn server;
    for (auto _ : state)
        benchmark::DoNotOptimize(server.Ask(WHOLE_HOLDING));
}
BENCHMARK(ServerReading);
LIMIT(ServerReading, 10);

// Measures how long the server takes to answer when it also has to save a change.
void Change(benchmark::State& state, SignedIn& server)
{
    for (auto _ : state)
    {
        Grant(server.CallOf(WHOLE_HOLDING).TheSeat(), Resource::Gold, 1);
        benchmark::DoNotOptimize(server.Ask(WHOLE_HOLDING));
    }
}

void ServerChange(benchmark::State& state)
{
    SignedIn server;
    Change(state, server);
}
BENCHMARK(ServerChange);
LIMIT(ServerChange, 20);

constexpr int A_YEAR = 365;

// The world after a year in which the player's client has requested `WHOLE_HOLDING` once a day.
World LiveForAYear()
{
    SignedIn server;
    while (server.days < A_YEAR)
    {
        ++server.days;
        server.Ask(WHOLE_HOLDING);
    }
    return server.file.TheWorld();
}

void ServerChangeAfterAYear(benchmark::State& state)
{
    static const World grown = LiveForAYear();
    SignedIn server;
    server.days = A_YEAR;
    server.file.TheWorld() = grown;
    Change(state, server);
}
BENCHMARK(ServerChangeAfterAYear);
LIMIT(ServerChangeAfterAYear, 1.5, "ServerChange");
} // namespace
