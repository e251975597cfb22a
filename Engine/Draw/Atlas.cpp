#include "Engine/Draw/Atlas.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Data/Json.h"
#include "Engine/Data/Resources.h"
#include "Engine/Scene/Application.h"

#include <array>

namespace
{
// Keeps an atlas for some time after its last user has released it, since a popup that has just closed may open again.
class BuiltInAtlases
{
public:
    BuiltInAtlases()
    {
        App().OnFrameEnded.Add([this] { DropUnused(); });
    }

    std::shared_ptr<Atlas> Find(std::string_view name)
    {
        auto found = m_Kept.find(name);
        if (found == m_Kept.end())
        {
            const auto files = [](const std::string& file) { return Resources::Read("Atlases/" + file); };
            found = m_Kept.emplace(name, Kept{Atlas::FromFiles(std::string(name), files)}).first;
        }
        found->second.lastHeld = App().Time().Now(Clock::Real);
        return found->second.atlas;
    }

    std::optional<int64_t> m_UnloadAskedIn;

private:
    static constexpr double KEPT_SECONDS = 30;

    struct Kept
    {
        std::shared_ptr<Atlas> atlas;
        double lastHeld = 0;
    };

    void DropUnused()
    {
        const double now = App().Time().Now(Clock::Real);
        const bool asked = m_UnloadAskedIn && *m_UnloadAskedIn < App().Time().Frame();
        if (asked)
            m_UnloadAskedIn.reset();
        for (auto& [name, kept] : m_Kept)
            if (kept.atlas.use_count() > 1 || name == Atlas::INTERFACE)
                kept.lastHeld = now;
            else if (asked)
                kept.lastHeld = now - 2 * KEPT_SECONDS;
        std::erase_if(m_Kept, [&](const auto& entry) { return now - entry.second.lastHeld > KEPT_SECONDS; });
    }

    std::map<std::string, Kept, std::less<>> m_Kept;
};

// The first four numbers of the list. Those that are missing count as 0.
std::array<float, 4> NumbersOf(const Json& list)
{
    std::array<float, 4> numbers{};
    for (size_t i = 0; i < std::min(numbers.size(), list.Items().size()); ++i)
        numbers[i] = list.Items()[i].AsFloat();
    return numbers;
}

// Makes the texture from its description alone. The file is read later, when the texture is unpacked, usually on
// another thread.
std::shared_ptr<Texture> ReadPage(const Json& json, const Texture::Files& files)
{
    const auto unpack = [files, name = json.GetString("file")] { return Image::Decode(files(name).value_or("")); };
    return std::make_shared<Texture>(unpack, json.GetInt("width"), json.GetInt("height"), 1);
}

AtlasSprite ReadSprite(const Json& json, float pixelSize)
{
    const auto pair = [&](std::string_view key)
    {
        const auto numbers = NumbersOf(json[key]);
        return Vec2{numbers[0], numbers[1]};
    };
    const auto sides = [&](std::string_view key)
    {
        const auto [left, top, right, bottom] = NumbersOf(json[key]);
        return AtlasSprite::Sides{left, top, right, bottom};
    };
    const std::string& tile = json["tile"].AsString();
    return {.page = size_t(json["page"].AsInt()),
            .place = pair("place"),
            .size = pair("size"),
            .padding = sides("padding"),
            .border = sides("border"),
            .tilesX = tile.starts_with('x'),
            .tilesY = tile.ends_with('y'),
            .pixelSize = json.Has("pixelSize") ? json["pixelSize"].AsFloat() : pixelSize};
}
} // namespace

Vec2 AtlasSprite::NaturalSize() const
{
    return {float(RoundEven(pixelSize * (size.x + padding.left + padding.right))),
            float(RoundEven(pixelSize * (size.y + padding.top + padding.bottom)))};
}

std::shared_ptr<Atlas> Atlas::Find(std::string_view name)
{
    return App().Single<BuiltInAtlases>().Find(name);
}

std::shared_ptr<Atlas> Atlas::FromFiles(const std::string& name, const Texture::Files& files)
{
    const std::optional<Json> json = Json::Parse(files(name + ".json").value_or(""));
    if (!json || !json->Has("sprites"))
        return nullptr;
    const auto atlas = std::make_shared<Atlas>();
    atlas->m_Name = name;
    try
    {
        const float pixelSize = json->GetFloat("pixelSize", 1);
        for (const Json& page : json->GetList("pages"))
            atlas->m_Pages.push_back(ReadPage(page, files));
        for (const auto& [sprite, values] : (*json)["sprites"].Members())
            atlas->m_Sprites.emplace(sprite, ReadSprite(values, pixelSize));
    }
    catch (const JsonError& error)
    {
        Log::Warning("the atlas " + name + " is broken: " + error.what());
        return nullptr;
    }
    return atlas;
}

void Atlas::UnloadUnused()
{
    App().Single<BuiltInAtlases>().m_UnloadAskedIn = App().Time().Frame();
}

bool Atlas::IsUnloading()
{
    return App().Single<BuiltInAtlases>().m_UnloadAskedIn.has_value();
}

const AtlasSprite* Atlas::Entry(std::string_view name) const
{
    const auto found = m_Sprites.find(name);
    return found != m_Sprites.end() ? &found->second : nullptr;
}

std::vector<std::string> Atlas::SpriteNames() const
{
    std::vector<std::string> names;
    for (const auto& [name, sprite] : m_Sprites)
        names.push_back(name);
    return names;
}

const std::shared_ptr<Texture>& Atlas::Page(size_t index) const
{
    static const std::shared_ptr<Texture> NONE;
    return index < m_Pages.size() ? m_Pages[index] : NONE;
}

void Atlas::Close()
{
    for (const std::shared_ptr<Texture>& page : std::exchange(m_Pages, {}))
        page->Close();
    m_Sprites.clear();
}

bool HasSprite(const std::shared_ptr<Atlas>& atlas, std::string_view name)
{
    return atlas && atlas->Entry(name);
}
