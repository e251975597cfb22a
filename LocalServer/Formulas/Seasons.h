// The season, its events and the weather. A new season begins each week, everywhere at once.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Each season lasts a week and begins on a Tuesday. After winter comes a fifth season, `Bonus`. The events of a season
// begin a week before it and end with it.
EventSeasonType SeasonOf(DateTime time);
// How much the running events raise loot, profit or experience: 0.1 is a tenth more.
double SeasonBonus(const Moment& moment, Bonus bonus);
// The weather of a battle that takes place now. It is random, and the odds depend on the season.
BattleWeatherType WeatherOf(const Moment& moment, int64_t battleID);
} // namespace LocalServer
