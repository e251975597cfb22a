#include "LocalServer/WorldFile.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/JsonRecord.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace LocalServer
{
// Keeps a second server from using the same file. The system releases the lock even if the process crashes.
class WorldFile::Lock
{
public:
    explicit Lock(const std::filesystem::path& world)
    {
        std::error_code ignored;
        std::filesystem::create_directories(world.parent_path(), ignored);
        const std::string file = world.string() + ".lock";
        // A network disk can lock the file only if it is open for writing. If the file can't be opened for writing,
        // open it for reading, which is enough for a lock on a local disk.
        m_Descriptor = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        if (m_Descriptor < 0)
            m_Descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
        if (m_Descriptor < 0)
            throw std::runtime_error("nothing can be kept in " + world.parent_path().string());
        // EWOULDBLOCK and, on Windows shares, EACCES mean that another process has the lock. Any other error means that
        // the disk has no locks; then the game runs without one.
        if (flock(m_Descriptor, LOCK_EX | LOCK_NB) == 0 || (errno != EWOULDBLOCK && errno != EACCES))
            return;
        close(m_Descriptor);
        throw std::runtime_error("another game is running on " + world.string() +
                                 "; --data gives this one its own folder");
    }
    Lock(const Lock&) = delete;
    ~Lock() { close(m_Descriptor); }

private:
    int m_Descriptor;
};

struct WorldFile::Text
{
    std::string whole;
    std::map<int64_t, Text> parts;
};

namespace
{
using Text = WorldFile::Text;

// Raise this only when saved data changes its meaning. A new field doesn't need it.
constexpr int FORMAT = 1;

void StartMember(std::string& out, std::string_view name)
{
    out.append(out.back() == '{' ? "\"" : ",\"").append(name).append("\":");
}

// Appends `value` as JSON. `old` is what `value` was at the last commit, or null. Formatting is slow, so a record that
// hasn't changed reuses its text from the last commit.
template <class T>
void Print(const T& value, const T* old, Text& text, std::string& out)
{
    if constexpr (JsonMap<T>)
    {
        std::erase_if(text.parts, [&](const auto& part) { return !value.contains(typename T::key_type(part.first)); });
        out += '{';
        for (const auto& [key, record] : value)
        {
            StartMember(out, std::to_string(int64_t(key)));
            Print(record, old ? Find(*old, key) : nullptr, text.parts[int64_t(key)], out);
        }
        out += '}';
    }
    else if constexpr (std::same_as<T, World> || std::same_as<T, Realm>)
    {
        int64_t index = 0;
        out += '{';
        value.VisitFields(
            [&](std::string_view names, const auto&... fields)
            {
                (old ? *old : value)
                    .VisitFields(
                        [&](const char*, const auto&... oldFields)
                        {
                            ((StartMember(out, JsonField::TakeName(names)),
                              Print(fields, old ? &oldFields : nullptr, text.parts[index++], out)),
                             ...);
                        });
            });
        out += '}';
    }
    else
    {
        if (!old || text.whole.empty() || !(value == *old))
            text.whole = ToJson(value).ToText();
        out += text.whole;
    }
}

// When the file was last written, or the earliest time if it doesn't exist.
std::filesystem::file_time_type TimeOf(const std::filesystem::path& file)
{
    std::error_code ignored;
    return std::filesystem::last_write_time(file, ignored);
}

// Returns the latest time at which a holding's stock was counted. Older files have no `World::LastChange`, so this time
// is used instead.
DateTime LatestCount(const World& world)
{
    DateTime latest;
    for (const auto& [realmID, realm] : world.Realms)
        for (const auto& [holdingID, holding] : realm.Holdings)
            for (const auto& [resource, stock] : holding.Stocks)
                latest = std::max(latest, stock.Time);
    return latest;
}
} // namespace

WorldFile::WorldFile(std::filesystem::path path, int64_t seed)
    : m_Path(std::move(path)), m_World{.Format = FORMAT, .Seed = seed}, m_Text(std::make_unique<Text>())
{
    if (!m_Path.empty())
    {
        m_Lock = std::make_unique<Lock>(m_Path);
        Load();
    }
    m_Committed = m_World;
}

WorldFile::~WorldFile() = default;

bool WorldFile::Commit(DateTime now)
{
    if (m_World == m_Committed)
        return true;
    m_World.LastChange = std::max(m_World.LastChange, now);
    if (!m_Path.empty() && !Save())
    {
        *m_Text = {};
        Undo();
        return false;
    }
    m_Committed = m_World;
    return true;
}

bool WorldFile::Save()
{
    if (!KeepReplacement())
        return false;
    m_Printed.clear();
    Print(m_World, &m_Committed, *m_Text, m_Printed);
    if (!WriteFile(m_Path, m_Printed))
        return false;
    m_FileTime = TimeOf(m_Path);
    return true;
}

bool WorldFile::KeepReplacement() const
try
{
    if (TimeOf(m_Path) == m_FileTime)
        return true;
    // A network disk may change the file's time later, so only its text tells whether it is another game.
    const std::optional<Bytes> text = ReadFile(m_Path);
    if (!text || *text == m_Printed)
        return true;
    const std::optional<std::filesystem::path> copy = WriteCopy(m_Path.string() + ".other", *text);
    if (copy)
        Log::Warning(Format("Another program has replaced the saved game while it was open. The open game goes on, and "
                            "the other one is kept as {0}. To play that one instead, close the game, also on other "
                            "computers, and rename this file to {1}",
                            copy->string(), m_Path.filename().string()));
    return copy.has_value();
}
catch (const UnreadableFile& failure)
{
    Log::Warning(failure.what());
    return false;
}

void WorldFile::KeepCopy(const std::string& missing) const
{
    const std::optional<std::filesystem::path> copy = WriteCopy(m_Path.string() + ".before", ReadFile(m_Path).value());
    if (!copy)
        throw std::runtime_error("the saved game would lose what is no longer in LocalServer/Tables (" + missing +
                                 "), and can't be copied first");
    Log::Warning(
        Format("The saved game has lost what is no longer in LocalServer/Tables: {0}. The game as it was is kept as "
               "{1}. If this was a mistake, close the game, correct the tables, and rename this file to {2}",
               missing, copy->string(), m_Path.filename().string()));
}

void WorldFile::Undo()
{
    m_World = m_Committed;
}

void WorldFile::Load()
{
    m_FileTime = TimeOf(m_Path);
    const std::optional<Bytes> text = ReadFile(m_Path);
    if (!text)
        return;
    m_Printed = *text;
    try
    {
        std::optional<Json> saved = Json::Parse(*text);
        if (!saved || !saved->Has("Accounts"))
            throw JsonError("it is no world");
        if ((*saved)["Format"].AsInt() == FORMAT)
        {
            m_World = FromJson<World>(*saved);
            if (m_World.LastChange.IsNone())
                m_World.LastChange = LatestCount(m_World);
            return;
        }
        m_World.Accounts = FromJson<std::vector<Account>>(saved->GetValue("Accounts"));
        m_World.LastID = saved->GetLong("LastID");
        for (Account& account : m_World.Accounts)
            account.LordIDs.clear();
        PutAside(*text, ".old", "it is of another version, and only its accounts stay");
    }
    catch (const JsonError& error)
    {
        PutAside(*text, ".damaged", error.what());
    }
}

void WorldFile::PutAside(const std::string& text, const char* ending, const char* reason) const
{
    const std::optional<std::filesystem::path> aside = WriteCopy(m_Path.string() + ending, text);
    if (!aside)
        throw std::runtime_error(m_Path.string() + " can neither be used nor put aside");
    Log::Warning(
        Format("The local server starts a new world, and keeps the old one as {0}: {1}", aside->string(), reason));
}
} // namespace LocalServer
