// Each week is another season, for the whole world at once.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// From Tuesday on. After the four seasons comes a leap month. A season's events begin a week before it, so two weeks'
// events run side by side.
EventSeasonType SeasonOf(DateTime time);
// What the events that run add: 0.1 is a tenth more.
double SeasonBonus(const Moment& moment, Bonus bonus);
// Of a battle on this day.
BattleWeatherType WeatherOf(const Moment& moment, int64_t battleID);
} // namespace LocalServer
