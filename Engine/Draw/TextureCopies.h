#pragma once

#include "Engine/Draw/Texture.h"

#include <map>

// What a target keeps for each texture that it has drawn, for as long as the texture lives.
template <class Copy>
class TextureCopies
{
public:
    Copy& operator[](const std::shared_ptr<Texture>& texture) { return m_Copies[texture]; }

    void DropUnused()
    {
        std::erase_if(m_Copies, [](const auto& copy) { return copy.first.expired() || copy.first.lock()->IsClosed(); });
    }

private:
    std::map<std::weak_ptr<Texture>, Copy, std::owner_less<>> m_Copies;
};
