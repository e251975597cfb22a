#pragma once
// The names, signs and badges on the maps of kingdoms, worlds and army bases.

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

// The area of the map that is visible under this area of the interface.
Rect OnMap(const Rect& area);

// Puts a sign at `place`, a position relative to the sign's parent. If a panel or menu would cover the sign there, puts
// it beside that place.
void PlaceInTheClear(SceneObject& sign, Vec2 place);

// Fills the template "UI/MapName" with the name of a land.
void ShowLandName(View sign, const std::string& name);

// Fills the template "UI/MapGuildSign" with the name and the mark of a guild. Without a guild, the sign is hidden.
void ShowGuildSign(View sign, const GuildSign& guild);

// Fills the template "UI/MapNotice". Without a text, the notice is hidden.
void ShowNotice(View notice, const std::string& text);

// The face gets a depth from `depth` to `depth` + 9, which depends on its atlas. So faces of the same atlas are drawn
// together. Without a hero the face is hidden.
void ShowMapFace(Sprite& face, const Ptr<HeroUnitData>& hero, int depth);

// Fills the template "UI/MapBadge" with the march that arrives first. Without a march, the badge is hidden. The time
// counts down only for the player's own marches.
void ShowMarchBadge(View badge, const std::vector<Ptr<ActionData>>& marches);

// Fills the template "UI/MapArmy" with the army's commander, its kind and its lord's flag.
void ShowArmy(View army, const ActionData& march, bool isHeadingRight);
