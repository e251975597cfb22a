// How long a march takes and how much food it needs. The client computes the same, to show it before the march.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
struct Journey
{
    int64_t seconds = 0;
    int64_t food = 0;
    // What the heroes and their units can carry.
    int64_t capacity = 0;
};

// The journey of heroes who leave this holding. The first of them commands. Without a target they explore the wilds.
Journey JourneyOf(const Seat& seat, const std::vector<Hero*>& heroes, std::optional<Place> target);

// The heroes with this post, wherever their homes are.
std::vector<Hero*> HeroesAt(const Moment& moment, PostKind kind, int64_t target);
// The heroes of the march, its leader first.
std::vector<Hero*> HeroesOf(const Moment& moment, const March& march);
// The army base where the hero is, or from which the hero has set out; else null.
const Holding* BaseOf(const Moment& moment, const Hero& hero);
// The places of the lord's holdings, and of the army bases that `BaseOf` returns for the lord's heroes.
std::set<Place> OwnPlaces(const Seat& seat);
// The caravan that keeps the town `townID` from sending another one to `otherID`, or null. It either goes from `townID`
// to `otherID`, or comes from `otherID` and isn't accepted yet.
Caravan* CaravanBetween(const Moment& moment, int64_t townID, int64_t otherID);
} // namespace LocalServer
