#pragma once
// What the tiles and the armies of the kingdom, the world and the army bases wear.

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Common/View.h"

class Sprite;
struct ActionData;
struct HeroUnitData;

struct GuildSign
{
    int64_t id = -1;
    std::string name;
    int markID = 0;
    bool isBankrupt = false;
};

// What lies on the map under this area of the interface.
Rect OnMap(const Rect& area);

// Puts a sign at its place, or as near to it as the main display doesn't cover. Out of sight it stays at its place.
void PlaceInTheClear(SceneObject& sign, Vec2 place);

// Fills a "UI/MapName".
void ShowLandName(View sign, const std::string& name);

// Fills a "UI/MapGuildSign": the name in the colour of the player's relation to that guild, and its mark or the two
// signs of its bankruptcy. Without a guild it is hidden.
void ShowGuildSign(View sign, const GuildSign& guild);

// Fills a "UI/MapNotice", or hides it.
void ShowNotice(View notice, const std::string& text);

// Faces of one atlas share a depth, from `depth` on and less than 10 more, so that they are drawn together. Without a
// hero the face is hidden.
void ShowMapFace(Sprite& face, const Ptr<HeroUnitData>& hero, int depth);

// Fills a "UI/MapBadge" with the soonest of these marches, or hides it. Only the player's own count down.
void ShowMarchBadge(View badge, const std::vector<Ptr<ActionData>>& marches);

// Gives a "UI/MapArmy" its commander, its kind and its lord's flag.
void ShowArmy(View army, const ActionData& march, bool isHeadingRight);
