// The sums of effects from which nearly every number of a holding is computed. The client computes the same sums by
// itself, so the terms must be added in the same order and rounded alike.
#pragma once

#include "LocalServer/Turn.h"
#include "Project/Data/GLEnum/Guilds.h"

namespace LocalServer
{
// The effects of buildings and technologies, and the bonus of the primary holding. A new level of a building or
// technology already counts while the work on it is in progress.
double TownEffect(const Seat& seat, BuffEffectType type);
// The sum of `TownEffect` and `GovernorSkillEffect`.
double Effect(const Seat& seat, BuffEffectType type);

// What heroes add to the holding. `PostedEffect` is what the heroes posted in buildings add, and `HeroesEffect` is the
// sum of the other three.
double GovernorSkillEffect(const Seat& seat, BuffEffectType type);
double GovernorItemEffect(const Seat& seat, BuffEffectType type);
double PostedEffect(const Seat& seat, BuffEffectType type);
double HeroesEffect(const Seat& seat, BuffEffectType type);

// Returns the hero's skills of this kind, by skill ID. Skills that need a higher level are left out.
std::map<int, const SkillRow*> OpenSkills(const Book& book, const Hero& hero, HeroSkillType kind);
// What a hero's passive skills and equipment add to the hero's own values.
double OwnEffect(const Seat& seat, const Hero& hero, BuffEffectType type);
// Three bonuses for one type of unit: from the lord's technologies, from the units' commander, and from the formation.
double ArtsEffect(const Seat& seat, BuffEffectType type, int unitType);
double CommanderEffect(const Seat& seat, const Hero& commander, BuffEffectType type, int unitType);
double FormationEffect(const Book& book, HeroFormation formation, BuffEffectType type, int unitType);

// 0 if the lord has no guild.
double GuildBonus(const Seat& seat, GuildBuffEffectType type, int unitType = -1);
// `VipLevelEffect` is the effect of the lord's VIP level alone. `VipEffect` also includes what the lord's items have
// added.
double VipLevelEffect(const Seat& seat, VIPBuffEffectType type);
double VipEffect(const Seat& seat, VIPBuffEffectType type);
// The sum of `Boost::Count` over all boosts of this type that the holding or the lord has.
double BoostCount(const Seat& seat, ShopItemType type);
} // namespace LocalServer
