#pragma once

#include "Engine/Draw/Texture.h"

#include <future>
#include <map>

// What a target keeps for each texture that it has drawn, for as long as the texture lives. A Copy is made from the
// texture's pixels, which are kept nowhere else.
template <class Copy>
class TextureCopies
{
public:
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

    void DropUnused()
    {
        std::erase_if(m_Entries,
                      [](const auto& entry)
                      {
                          const std::shared_ptr<Texture> texture = entry.first.lock();
                          return (!texture || texture->IsClosed()) && !entry.second.IsUnpacking();
                      });
    }

private:
    struct Entry
    {
        std::future<std::shared_ptr<const Image>> unpacked;
        std::optional<Copy> copy;

        bool IsUnpacking() const
        {
            return unpacked.valid() && unpacked.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
        }
    };

    std::map<std::weak_ptr<Texture>, Entry, std::owner_less<>> m_Entries;
};
