#pragma once

#include "Project/Data/GLEnum/Popups.h"

// A link that opens a screen of the game: voreljadecrown://popup?name=Shop&tab=Buff&id=1201
struct InAppLink
{
    enum class Screen
    {
        Shop,
        LoginReward
    };

    // Empty if the text isn't such a link, or if the game doesn't have the screen or tab that the link names.
    static std::optional<InAppLink> Parse(std::string_view url);

    Screen screen = Screen::Shop;
    GLEnum::ShopItemTabType tab = GLEnum::ShopItemTabType::Cash;
    // The item that the shop scrolls to.
    int shopItemID = -1;

    friend bool operator==(const InAppLink&, const InAppLink&) = default;
};
