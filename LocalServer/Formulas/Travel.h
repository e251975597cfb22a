// How long a march takes and what it eats. The client shows the same before it asks.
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

// Of heroes who leave this holding under the first of them. Without a target they search the wilds.
Journey JourneyOf(const Seat& seat, const std::vector<Hero*>& heroes, std::optional<Place> target);

// The heroes with this post, wherever their homes are.
std::vector<Hero*> HeroesAt(const Moment& moment, PostKind kind, int64_t target);
// Its leader first.
std::vector<Hero*> HeroesOf(const Moment& moment, const March& march);
// The army base where he stands, or that he is out from; else none.
const Holding* BaseOf(const Moment& moment, const Hero& hero);
// Where others' marches concern him: his holdings, and the army bases where his heroes are.
std::set<Place> OwnPlaces(const Seat& seat);
// The one that keeps the first town from sending: its own, or one that it has yet to accept.
Caravan* CaravanBetween(const Moment& moment, int64_t townID, int64_t otherID);
} // namespace LocalServer
