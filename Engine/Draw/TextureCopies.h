#pragma once

#include "Engine/Draw/Texture.h"

#include <future>
#include <map>

// What a target keeps for each texture that it has drawn, for as long as the texture lives and there is room. A Copy
// is made from the texture's pixels, which are kept nowhere else.
template <class Copy>
class TextureCopies
{
public:
    // Beyond it, what has been idle the longest goes, to be unpacked anew when it is shown again.
    static constexpr size_t ROOM_BYTES = 176 << 20;

    // Whether Get would answer at once. The first call sets a thread to unpack the texture.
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

    // After each picture.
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
                // What is shown has more holders than its owner and this loop.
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
