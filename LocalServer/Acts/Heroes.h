// Heroes come, grow, and are offered at the temple.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Where he comes from when he is simply given.
HeroSectionType SectionOf(const HeroRow& row);
// Into the holding (from an army base, into the primary one), rested, and into the lord's collection. The limit is the
// caller's to check.
Hero& Hire(const Seat& seat, int heroID, HeroSectionType section = HeroSectionType::Temple, int level = 1);
// He leaves for good, and his items with him. His units stay.
void LetGo(const Seat& seat, const Hero& hero);
// The one in the lord's service who is this hero of the table, wherever he is at home; or none.
Hero* HiredAs(const Seat& seat, int heroID);
bool HasHired(const Seat& seat, int heroID);
// The hero that the request names by HiredID, or null unless he belongs to this holding and is there.
Hero* AskedHeroAtHome(const Turn& turn);
// The points that his levels have brought fall anew.
void SpreadStatsAnew(const Seat& seat, Hero& hero);
// No hero has two skills of a kind. Of what stands in an emptied slot it is 0.
int KindOf(const Book& book, int skillID);
// He becomes another row of the table, with its skills and properties. He keeps all else, also the skills that he has:
// others may have passed them on to him, which was paid for. An elite hero may then be given a property of another.
void Evolve(const Seat& seat, Hero& hero, int heroID);
// At his home. Exactly this amount, unless his experience is locked; a level brings stats and may open a skill. Gives
// what he has gained.
int64_t GainExperience(const Seat& seat, Hero& hero, int64_t amount);
// What VIP level, guild, boosts and season make of experience that is earned.
double ExperienceRate(const Seat& seat);

// One of those who come from this section, drawn by the odds of the grades; -1 when only excluded ones are left.
int DrawHero(const Seat& seat, HeroSectionType section, const std::vector<int>& excluded = {}, int leastGrade = 1);
// The heroes of this grade who could visit a temple, without the excluded ones.
std::vector<int> TempleHeroes(const Book& book, int grade, const std::vector<int>& excluded);
// New heroes are on offer at this holding's temple, and the wait for the next ones begins anew.
void RenewTemple(const Seat& seat);
} // namespace LocalServer
