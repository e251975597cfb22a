#include "LocalServer/Server.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Ciphers.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/DataCheck.h"
#include "LocalServer/Listener.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Site.h"
#include "LocalServer/WorldClock.h"
#include "LocalServer/WorldFile.h"

#include <condition_variable>
#include <deque>

namespace LocalServer
{
namespace
{
constexpr std::string_view SESSION_COOKIE = "JadeSession=";
constexpr size_t MOST_RECORDED = 1000;

std::string SessionKeyOf(const Request& request)
{
    // Some proxies write the names of headers in small letters.
    const auto header = std::ranges::find_if(request.headers, [](const auto& entry)
                                             { return Text::EqualsIgnoringCase(entry.first, "Cookie"); });
    if (header != request.headers.end())
        for (const std::string& cookie : Text::Split(header->second, "; "))
            if (cookie.starts_with(SESSION_COOKIE))
                return cookie.substr(SESSION_COOKIE.size());
    return "";
}
} // namespace

struct Server::Parts
{
    using Lock = std::unique_lock<std::mutex>;

    struct Spoiling
    {
        Target target;
        Fault fault;
        int times;
    };

    Call CallOf(const Json& request, int serverID)
    {
        return {request, clock.Now(), serverID, address, start, conditions, world, tables};
    }

    void Listen()
    {
        const Lock lock(mutex);
        if (listener)
            return;
        isDown = false;
        if (world.Door.empty())
            world.Door = Ciphers::ToHex(Ciphers::RandomBytes(16));
        Log::Mask(world.Door);
        const std::string door = "/" + world.Door;
        listener = std::make_unique<Listener>(world.Port, door, [this](const HttpCall& call) { return Answer(call); });
        address = "http://127.0.0.1:" + std::to_string(listener->Port()) + door;
        world.Port = listener->Port();
        file.Commit();
    }

    Request Read(const HttpCall& call) const
    {
        Request request{.path = call.path, .body = call.body, .headers = call.headers};
        if (!call.isPost)
            return request;
        request.fields = Json::Parse(Ciphers::DecryptEcb(call.body, options.bodyKey).value_or("")).value_or(Json());
        if (const Json* id = request.fields.Find("ProtocolID"); id && id->IsInteger())
            request.protocolID = id->AsInt();
        return request;
    }

    HttpAnswer Answer(const HttpCall& call)
    {
        const Request request = Read(call);
        Lock lock(mutex);
        if (options.keepsRequests)
            record.push_back(request);
        if (record.size() > MOST_RECORDED)
            record.pop_front();
        const Fault fault = TakeFault(request);
        const int released = releases + fault.isHeld;
        changed.wait_for(lock, std::chrono::duration<float>(fault.delay), [&] { return isDown; });
        changed.wait(lock, [&] { return isDown || releases >= released; });

        HttpAnswer answer;
        if (fault.status != 0 || isDown)
            answer.status = isDown ? 503 : fault.status;
        else if (fault.body)
            answer.body = *fault.body;
        else if (fault.reply)
            answer.body = call.isPost ? Pack(*fault.reply) : fault.reply->ToText();
        else
            answer = call.isPost ? Play(request) : Serve(request, lock);
        if (fault.pieces > 1 || fault.sentShare < 1)
            answer.pace = Pace(fault, answer.body.size(), released);
        return answer;
    }

    Fault TakeFault(const Request& request)
    {
        const auto due = std::ranges::find_if(spoilings, [&](const Spoiling& s) { return s.target.Matches(request); });
        if (due == spoilings.end())
            return {};
        const Fault fault = due->fault;
        if (due->times != ALWAYS && --due->times <= 0)
            spoilings.erase(due);
        return fault;
    }

    std::function<size_t(size_t)> Pace(const Fault& fault, size_t size, int released)
    {
        return [=, this, piece = 0](size_t) mutable
        {
            Lock lock(mutex);
            if (piece < fault.pieces)
            {
                changed.wait(lock, [&] { return isDown || releases >= released + piece; });
                ++piece;
            }
            return isDown ? 0 : size_t(double(size) * fault.sentShare * piece / fault.pieces);
        };
    }

    Bytes Pack(const Json& reply) const { return Ciphers::EncryptEcb(Ciphers::Gzip(reply.ToText()), options.bodyKey); }

    // Packing a file takes a while and doesn't use the world, so other requests are answered in the meantime.
    HttpAnswer Serve(const Request& request, Lock& lock) const
    {
        const Site site(options, address, conditions);
        lock.unlock();
        std::optional<Bytes> file = site.Get(request.path);
        return file ? HttpAnswer{.body = std::move(*file)} : HttpAnswer{.status = 404};
    }

    HttpAnswer Play(const Request& request)
    {
        if (!request.path.starts_with(Site::GAME_PATH))
            return {.status = 404};
        if (request.protocolID < 0)
            return {.status = 400};
        const std::string server = Text::Split(request.path.substr(Site::GAME_PATH.size()), '/').front();
        Call call = CallOf(request.fields, Text::ParseInt(server).value_or(0));
        std::string key = SessionKeyOf(request);
        const auto known = sessions.find(key);
        if (known != sessions.end())
            call.session = known->second;

        HttpAnswer answer{.body = Pack(Rules::Answer(call, file))};
        if (!call.session)
            return answer;
        if (known == sessions.end())
        {
            key = Ciphers::ToHex(Ciphers::RandomBytes(16));
            answer.headers["Set-Cookie"] = std::string(SESSION_COOKIE) + key + "; Path=/; HttpOnly";
        }
        sessions[key] = *call.session;
        if (call.session->accountID != 0)
            lastLord = call.session;
        return answer;
    }

    const Options options;

    // The mutex protects all members below.
    std::mutex mutex;
    WorldFile file{options.worldFile, options.seed};
    World& world = file.TheWorld();
    WorldClock clock{world, options.clock};
    std::string start = options.start;
    CodeTables tables{options};
    Conditions conditions;
    std::map<std::string, Session> sessions;
    std::optional<Session> lastLord;
    std::deque<Request> record;
    std::vector<Spoiling> spoilings;
    std::condition_variable changed;
    int releases = 0;
    bool isDown = true;
    std::string address;
    std::unique_ptr<Listener> listener;
};

bool Target::Matches(const Request& request) const
{
    return protocolID ? *protocolID == request.protocolID : Text::Contains(request.path, pathPart);
}

Server::Server(Options options) : m_Parts(new Parts{std::move(options)})
{
    // Otherwise a player would be the first to meet a mistake in a file.
    CheckData();
    m_Parts->tables.ReadAll();
    DescriptionOf(m_Parts->start);
    try
    {
        TryFirstLogin(m_Parts->tables.TheBook(), m_Parts->start);
    }
    catch (const JsonError& error)
    {
        if (m_Parts->world.Realms.empty())
            throw;
        Log::Warning(Format("The saved game goes on, but a new one may not start: {0}", error.what()));
    }
    std::set<std::string> missing;
    for (auto& [id, realm] : m_Parts->world.Realms)
        missing.merge(BringUpToDate(realm, m_Parts->tables.TheBook()));
    if (!missing.empty())
        m_Parts->file.KeepCopy(Text::Join({missing.begin(), missing.end()}, ", "));
    m_Parts->Listen();
}

Server::~Server()
{
    GoDown();
}

std::string Server::Address() const
{
    const Parts::Lock lock(m_Parts->mutex);
    return m_Parts->address;
}

std::string Server::GameUrl(int serverID) const
{
    return Address() + std::string(Site::GAME_PATH) + std::to_string(serverID);
}

void Server::Change(const std::function<void(Conditions&)>& change)
{
    Parts::Lock lock(m_Parts->mutex);
    Conditions conditions = m_Parts->conditions;
    // `change` may call functions of the server that lock the mutex, such as `Now`.
    lock.unlock();
    change(conditions);
    lock.lock();
    m_Parts->conditions = std::move(conditions);
}

DateTime Server::Now() const
{
    const Parts::Lock lock(m_Parts->mutex);
    return m_Parts->clock.Now();
}

void Server::Skip(TimeSpan span)
{
    const Parts::Lock lock(m_Parts->mutex);
    m_Parts->file.Commit(m_Parts->clock.Skip(span));
}

void Server::StartAs(const std::string& start)
{
    DescriptionOf(start);
    const Parts::Lock lock(m_Parts->mutex);
    m_Parts->start = start;
}

void Server::WithLord(const std::function<void(const Seat&)>& act)
{
    const Parts::Lock lock(m_Parts->mutex);
    const Json noRequest;
    Call call = m_Parts->CallOf(noRequest, m_Parts->lastLord.value().serverID);
    call.session = m_Parts->lastLord;
    CatchUp(call.In(call.serverID));
    act(call.TheSeat());
    m_Parts->file.Commit();
}

void Server::ReplaceTable(int protocolID, Json table)
{
    const Parts::Lock lock(m_Parts->mutex);
    m_Parts->tables.Replace(protocolID, table);
}

void Server::EndSessions()
{
    const Parts::Lock lock(m_Parts->mutex);
    m_Parts->sessions.clear();
}

void Server::Spoil(Target target, Fault fault, int times)
{
    const Parts::Lock lock(m_Parts->mutex);
    m_Parts->spoilings.push_back({std::move(target), std::move(fault), times});
}

void Server::Release()
{
    const Parts::Lock lock(m_Parts->mutex);
    ++m_Parts->releases;
    m_Parts->changed.notify_all();
}

void Server::Mend()
{
    const Parts::Lock lock(m_Parts->mutex);
    m_Parts->spoilings.clear();
}

void Server::GoDown()
{
    // The listener's destructor waits for requests in progress, and these need the mutex. So `leaving` is declared
    // before the lock, and destroyed after it.
    std::unique_ptr<Listener> leaving;
    const Parts::Lock lock(m_Parts->mutex);
    leaving = std::move(m_Parts->listener);
    m_Parts->isDown = true;
    m_Parts->changed.notify_all();
}

void Server::ComeBack()
{
    m_Parts->Listen();
}

std::vector<Request> Server::Requests(const Target& target) const
{
    const Parts::Lock lock(m_Parts->mutex);
    std::vector<Request> matching;
    std::ranges::copy_if(m_Parts->record, std::back_inserter(matching),
                         [&](const Request& request) { return target.Matches(request); });
    return matching;
}

void Server::ForgetRequests()
{
    const Parts::Lock lock(m_Parts->mutex);
    m_Parts->record.clear();
}
} // namespace LocalServer
