// The sums of effects that nearly every number of a holding is made of. The client computes the same by itself, so the
// order of the terms and their rounding are part of the wire.
#pragma once

#include "LocalServer/Turn.h"
#include "Project/Data/GLEnum/Guilds.h"

namespace LocalServer
{
// Buildings and arts, with the levels under way, and the primary holding's bonus.
double TownEffect(const Seat& seat, BuffEffectType type);
// That, and the governor's skills: what limits and the stats of heroes go by.
double Effect(const Seat& seat, BuffEffectType type);

// The governor's skills; his equipment; the heroes in the buildings; and all three.
double GovernorSkillEffect(const Seat& seat, BuffEffectType type);
double GovernorItemEffect(const Seat& seat, BuffEffectType type);
double PostedEffect(const Seat& seat, BuffEffectType type);
double HeroesEffect(const Seat& seat, BuffEffectType type);

// The rows of a hero's opened skills of one kind, by their IDs.
std::map<int, const SkillRow*> OpenSkills(const Book& book, const Hero& hero, HeroSkillType kind);
// A hero's passive skills and his equipment, for himself.
double OwnEffect(const Seat& seat, const Hero& hero, BuffEffectType type);
// For one type of unit.
double ArtsEffect(const Seat& seat, BuffEffectType type, int unitType);
double CommanderEffect(const Seat& seat, const Hero& commander, BuffEffectType type, int unitType);
double FormationEffect(const Book& book, HeroFormation formation, BuffEffectType type, int unitType);

// 0 without a guild.
double GuildBonus(const Seat& seat, GuildBuffEffectType type, int unitType = -1);
// Of his VIP level alone, and with what items have added.
double VipLevelEffect(const Seat& seat, VIPBuffEffectType type);
double VipEffect(const Seat& seat, VIPBuffEffectType type);
// The counts of the holding's and the lord's boosts.
double BoostCount(const Seat& seat, ShopItemType type);
} // namespace LocalServer
