#pragma once
// What the two replays and the written log show alike. A side is its attack flag: 1, the attacker, stands on the left.

#include "Engine/Interface/Tween.h"
#include "Project/Data/Battle/BattleLogInfoData.h"
#include "Project/Popup/Common/View.h"

class Sprite;

inline constexpr std::array BATTLE_SIDES = {1, 0};

// The sign of x in the side's half.
constexpr float HalfOf(int side)
{
    return side != 0 ? -1 : 1;
}
// "LeftUser" or "RightUser" for "User".
std::string OfSide(int side, std::string_view part);

// What moves in a replay follows its speed, and stands still in a pause.
inline TweenTiming InGameTime(float duration, float delay = 0, Ease ease = Ease::Linear)
{
    return {.duration = duration, .delay = delay, .ease = ease, .clock = Clock::Game};
}

// By chance, and never the last of several. Not for an empty list.
size_t PickBeforeLast(size_t count);
GLEnum::WeaponType PickWeapon(int unitType);

// Literal; the card that stands for a player bears the name of the side's lord.
std::string HeroName(const BattleSide& side, int heroID);
std::string CommanderName(const BattleSide& side);
// An unknown hero leaves the picture as it is.
void ShowHeroFace(Sprite& face, int heroID);
// Into "WeatherSprite" and "FieldSprite".
void ShowWeatherAndTerrain(View view, const BattleLogInfoData& log);

// ---- The templates Shout, StrategyLines and HeroBoard of "BattleScene"

void FitShout(View bubble, const std::string& message);
void ShowStrategyLines(View view, const std::vector<BattleStrategy>& strategies);
// In place of those that stand there; all hidden, the commanders first.
std::vector<Ref<SceneObject>> PlaceHeroes(View board, const BattleLogInfoData& log);
