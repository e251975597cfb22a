#pragma once
// What the tiles of the kingdom and of the world both wear.

#include "Project/Popup/Common/View.h"

class Sprite;
struct HeroUnitData;

struct GuildSign
{
    int64_t id = -1;
    std::string name;
    int markID = 0;
    bool isBankrupt = false;
};

// Fills a "UI/MapGuildSign": the name in the colour of the player's relation to that guild, and its mark or the two
// signs of its bankruptcy. Without a guild it is hidden.
void ShowGuildSign(View sign, const GuildSign& guild);

// Fills a "UI/MapNotice", or hides it.
void ShowNotice(View notice, const std::string& text);

// Faces of one atlas share a depth, from `depth` on and less than 10 more, so that they are drawn together. Without a
// hero the face is hidden.
void ShowMapFace(Sprite& face, const Ptr<HeroUnitData>& hero, int depth);
