#pragma once

#include "Engine/Draw/Texture.h"

#include <future>
#include <map>

// A cache with a Copy of each texture that was drawn. A copy is dropped when its texture is gone or the cache is full.
template <class Copy>
class TextureCopies
{
public:
    // The capacity of the cache. Beyond it, the textures that were not shown for the longest time are dropped. They are
    // unpacked again when they are next shown.
    static constexpr size_t ROOM_BYTES = 176 << 20;

    // Whether Get would return at once. The first call starts a thread that unpacks the texture.
    bool IsReady(const std::shared_ptr<Texture>& texture)
    {
        Entry& entry = m_Entries[texture];
        if (!entry.copy && !entry.unpacked.valid() && texture->IsPacked())
            entry.unpacked = std::async(std::launch::async, [twin = *texture] { return twin.Pixels(); });
        return !entry.IsUnpacking();
    }

    template <class MakeCopy>
    Copy& Get(const std::shared_ptr<Texture>& texture, MakeCopy makeCopy)
    {
        Entry& entry = m_Entries[texture];
        if (!entry.copy)
            entry.copy = makeCopy(entry.unpacked.valid() ? entry.unpacked.get() : texture->Pixels());
        return *entry.copy;
    }

    // Must be called after each frame that is drawn.
    void DropUnused()
    {
        std::erase_if(m_Entries,
                      [](const auto& entry)
                      {
                          const std::shared_ptr<Texture> texture = entry.first.lock();
                          return (!texture || texture->IsClosed()) && !entry.second.IsUnpacking();
                      });
        ++m_Pictures;
        size_t bytes = 0;
        std::multimap<int64_t, std::shared_ptr<Texture>> idle;
        for (auto& [key, entry] : m_Entries)
            if (const std::shared_ptr<Texture> texture = key.lock())
            {
                bytes += BytesOf(*texture);
                // The texture's owner and this loop hold one reference each. Any other means that the texture is shown.
                if (texture.use_count() > 2 || entry.IsUnpacking())
                    entry.lastShown = m_Pictures;
                else
                    idle.emplace(entry.lastShown, texture);
            }
        for (auto idlest = idle.begin(); bytes > ROOM_BYTES && idlest != idle.end(); ++idlest)
            bytes -= m_Entries.erase(idlest->second) * BytesOf(*idlest->second);
    }

private:
    struct Entry
    {
        std::future<std::shared_ptr<const Image>> unpacked;
        std::optional<Copy> copy;
        int64_t lastShown = 0;

        bool IsUnpacking() const
        {
            return unpacked.valid() && unpacked.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
        }
    };

    static size_t BytesOf(const Texture& texture) { return sizeof(Color) * texture.Width() * texture.Height(); }

    std::map<std::weak_ptr<Texture>, Entry, std::owner_less<>> m_Entries;
    int64_t m_Pictures = 0;
};
