// Functions that hire heroes, give them experience, and choose the heroes whom a temple offers.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// The value of `Hero::Section` for a hero who is given to a lord, not hired in a temple.
HeroSectionType SectionOf(const HeroRow& row);
// Adds a hero with full hit points to this holding, and to the lord's collection. If this holding is an army base, the
// hero joins the lord's primary holding instead. The caller has to check `HiringLimit`.
Hero& Hire(const Seat& seat, int heroID, HeroSectionType section = HeroSectionType::Temple, int level = 1);
// Removes the hero and the hero's items for good. The hero's units stay in the holding.
void LetGo(const Seat& seat, const Hero& hero);
// The lord's hero with this `HeroID`, in any of the lord's holdings, or null.
Hero* HiredAs(const Seat& seat, int heroID);
bool HasHired(const Seat& seat, int heroID);
// The hero that the request names by "HiredID". Null if the hero doesn't belong to this holding, or is away.
Hero* AskedHeroAtHome(const Turn& turn);
// Takes back the stat points that the hero has gained with levels, and distributes them anew at random.
void SpreadStatsAnew(const Seat& seat, Hero& hero);
// The kind of a skill. A hero can't have two skills of the same kind. Returns 0 for the placeholder in an empty slot.
int KindOf(const Book& book, int skillID);
// Turns the hero into the hero `heroID` of the hero table. The hero keeps the earlier skills, since the player may have
// paid for them.
void Evolve(const Seat& seat, Hero& hero, int heroID);
// Gives the hero this much experience, without applying `ExperienceRate`. Returns the amount, or 0 if the hero's
// experience is locked. A new level raises stats and may open a skill. `seat.holding` must be the hero's home.
int64_t GainExperience(const Seat& seat, Hero& hero, int64_t amount);
// The factor by which VIP level, guild, boosts and season raise the experience that heroes earn.
double ExperienceRate(const Seat& seat);

// Draws a random hero of this section. Higher grades are rarer. Returns -1 if only excluded heroes are left.
int DrawHero(const Seat& seat, HeroSectionType section, const std::vector<int>& excluded = {}, int leastGrade = 1);
// The heroes of this grade that a temple can offer, without the excluded ones.
std::vector<int> TempleHeroes(const Book& book, int grade, const std::vector<int>& excluded);
// Puts new heroes on offer at this holding's temple, and restarts the time until the next ones.
void RenewTemple(const Seat& seat);
} // namespace LocalServer
