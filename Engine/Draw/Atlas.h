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

    // With its paddings, in whole units.
    Vec2 NaturalSize() const;
};

// Named sprites on shared pages. A page is read when it is first drawn.
class Atlas
{
public:
    static constexpr std::string_view INTERFACE = "Interface";

    // A built-in one (Resources/Atlases/NAME.json), or none. It is dropped some time after its last holder.
    static std::shared_ptr<Atlas> Find(std::string_view name);
    // From NAME.json and the pages that it lists; none when that is missing or broken. The atlas keeps `files`,
    // and the threads that unpack its pages call it.
    static std::shared_ptr<Atlas> FromFiles(const std::string& name, const Texture::Files& files);
    // Drops the built-in atlases that nobody holds, at the end of the next frame.
    static void UnloadUnused();
    static bool IsUnloading();

    const std::string& Name() const { return m_Name; }
    // Null for a name that is no sprite.
    const AtlasSprite* Entry(std::string_view name) const;
    std::vector<std::string> SpriteNames() const;
    size_t PageCount() const { return m_Pages.size(); }
    // If its file is missing or broken it draws nothing.
    const std::shared_ptr<Texture>& Page(size_t index) const;

    // Forgets its sprites and pages, as when its archive is closed: who still shows one draws nothing.
    void Close();

private:
    std::string m_Name;
    std::vector<std::shared_ptr<Texture>> m_Pages;
    std::map<std::string, AtlasSprite, std::less<>> m_Sprites;
};

// False for no atlas.
bool HasSprite(const std::shared_ptr<Atlas>& atlas, std::string_view name);
