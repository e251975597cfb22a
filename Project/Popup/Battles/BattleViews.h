#pragma once
// Functions that the two kinds of replay and the text log share. `side` is an attack flag: 1 is the attacker, on the
// left.

#include "Engine/Interface/Tween.h"
#include "Project/Data/Battle/BattleLogInfoData.h"
#include "Project/Popup/Common/View.h"

class Sprite;

inline constexpr std::array BATTLE_SIDES = {1, 0};

// The sign of x in this side's half of the screen.
constexpr float HalfOf(int side)
{
    return side != 0 ? -1 : 1;
}
// Returns "LeftUser" or "RightUser" for the part "User".
std::string OfSide(int side, std::string_view part);

// The timing of an animation in a replay. The animation follows the replay's speed, and stops while the replay is
// paused.
inline TweenTiming InGameTime(float duration, float delay = 0, Ease ease = Ease::Linear)
{
    return {.duration = duration, .delay = delay, .ease = ease, .clock = Clock::Game};
}

// Returns a random index, but never the last one unless `count` is 1. `count` must not be 0.
size_t PickBeforeLast(size_t count);
GLEnum::WeaponType PickWeapon(int unitType);

// HeroName and CommanderName return a name whose formatting marks are already escaped, so a label can show it.
std::string HeroName(const BattleSide& side, int heroID);
std::string CommanderName(const BattleSide& side);
// If `heroID` is unknown, `face` doesn't change.
void ShowHeroFace(Sprite& face, int heroID);
// Sets "WeatherSprite" and "FieldSprite".
void ShowWeatherAndTerrain(View view, const BattleLogInfoData& log);

// ---- Showing a battle's heroes, strategies and shouts
// These functions fill the templates Shout, StrategyLines and HeroBoard of "BattleScene".

void FitShout(View bubble, const std::string& message);
void ShowStrategyLines(View view, const std::vector<BattleStrategy>& strategies);
// Replaces the heroes on the board, and returns the new ones, with the commanders first. The new heroes are hidden
// until the caller shows them.
std::vector<Ref<SceneObject>> PlaceHeroes(View board, const BattleLogInfoData& log);
