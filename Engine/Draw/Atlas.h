#pragma once

#include "Engine/Draw/Texture.h"

#include <map>

// One sprite of an atlas, in pixels of its page; Art/README.md tells what the values mean.
struct AtlasSprite
{
    struct Sides
    {
        float left = 0, top = 0, right = 0, bottom = 0;
    };

    size_t page = 0;
    Vec2 place;
    Vec2 size;
    Sides padding;
    Sides border;
    bool tilesX = false;
    bool tilesY = false;
    float pixelSize = 1;

    // The size with the padding, in whole interface units.
    Vec2 NaturalSize() const;
};

// Named sprites on shared pages. A page is read when it is first drawn.
class Atlas
{
public:
    static constexpr std::string_view INTERFACE = "Interface";

    // Finds a built-in atlas, Resources/Atlases/NAME.json, or returns null. It is unloaded some time after its last
    // user has released it.
    static std::shared_ptr<Atlas> Find(std::string_view name);
    // Calls `files` to read NAME.json. Returns null if that file is missing or broken. Other threads call `files` later
    // to read the atlas's pages, so `files` must be thread-safe.
    static std::shared_ptr<Atlas> FromFiles(const std::string& name, const Texture::Files& files);
    // Unloads the built-in atlases that are not in use, at the end of the next frame.
    static void UnloadUnused();
    static bool IsUnloading();

    const std::string& Name() const { return m_Name; }
    // Null for a name that is no sprite.
    const AtlasSprite* Entry(std::string_view name) const;
    std::vector<std::string> SpriteNames() const;
    size_t PageCount() const { return m_Pages.size(); }
    // A page whose file is missing or broken draws nothing.
    const std::shared_ptr<Texture>& Page(size_t index) const;

    // Removes all sprites and pages, for instance when their archive is closed. Widgets that still use them draw
    // nothing.
    void Close();

private:
    std::string m_Name;
    std::vector<std::shared_ptr<Texture>> m_Pages;
    std::map<std::string, AtlasSprite, std::less<>> m_Sprites;
};

// False if `atlas` is null.
bool HasSprite(const std::shared_ptr<Atlas>& atlas, std::string_view name);
