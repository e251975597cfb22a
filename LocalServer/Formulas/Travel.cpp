#include "LocalServer/Formulas/Travel.h"

#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/Map.h"

#include <cmath>

namespace LocalServer
{
namespace
{
struct Distance
{
    double overLand = 0;
    double betweenWorlds = 0;
};

Distance DistanceOf(const Book& book, Place from, Place to)
{
    const double kingdom = book.manage.GetDouble("KingdomDistance");
    const double world = book.manage.GetDouble("WorldDistance");
    const double kingdoms = kingdom * CitiesBetween(from, to);
    // Every army base counts as one world away, even from the kingdoms of its own world.
    if (IsOfBases(from.KingdomID) || IsOfBases(to.KingdomID))
        return {kingdoms + world};
    const Position a = PositionOf(book, from), b = PositionOf(book, to);
    const float lands = std::sqrt(float((a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y)));
    return {kingdoms + lands, world * std::abs(WorldOf(from.KingdomID) - WorldOf(to.KingdomID))};
}

} // namespace

Journey JourneyOf(const Seat& seat, const std::vector<Hero*>& heroes, std::optional<Place> target)
{
    if (heroes.empty())
        return {};
    const Command command = CommandOf(seat, *heroes.front());
    Journey journey;
    int64_t speed = INT64_MAX;
    double hunger = 0;
    const auto add = [&](const CombatValues& values, int64_t count)
    {
        speed = std::min(speed, std::max<int64_t>(values.moving, 1));
        hunger += values.food * double(count);
        journey.capacity += values.convoy * count;
    };
    for (const Hero* hero : heroes)
    {
        for (const auto& [type, count] : hero->Units)
            add(ValuesOf(seat, type, command), count);
        add(ValuesOf(seat, *hero), 1);
    }

    const auto timeFor = [&](double distance, double rate = 1) { return std::ceil(distance / double(speed) * rate); };
    if (target)
    {
        const Distance distance = DistanceOf(seat.book, seat.holding.Place, *target);
        journey.seconds =
            int64_t(timeFor(distance.overLand) + timeFor(distance.betweenWorlds, DimensionTimeRate(seat)));
    }
    else
        journey.seconds =
            int64_t(std::ceil(ExplorationTimeRate(seat) * timeFor(seat.book.manage.GetDouble("ExploreDistance"))));
    journey.food =
        int64_t(std::ceil(hunger * seat.book.manage.GetFloat("ActionReqFoodRate") * double(journey.seconds)));
    return journey;
}

std::vector<Hero*> HeroesAt(const Moment& moment, PostKind kind, int64_t target)
{
    std::vector<Hero*> heroes;
    for (auto& [holdingID, home] : moment.realm.Holdings)
        for (auto& [id, hero] : home.Heroes)
            if (hero.Post.Kind == kind && hero.Post.Target == target)
                heroes.push_back(&hero);
    return heroes;
}

std::vector<Hero*> HeroesOf(const Moment& moment, const March& march)
{
    std::vector<Hero*> heroes = HeroesAt(moment, PostKind::March, march.ID);
    std::ranges::stable_partition(heroes, [&](const Hero* hero) { return hero->ID == march.LeaderID; });
    return heroes;
}

const Holding* BaseOf(const Moment& moment, const Hero& hero)
{
    if (hero.Post.Kind == PostKind::Base)
        return Find(moment.realm.Holdings, hero.Post.Target);
    const March* march = hero.Post.Kind == PostKind::March ? Find(moment.realm.Marches, hero.Post.Target) : nullptr;
    return march && IsOfBases(march->From.KingdomID) ? LandAt(moment, march->From).holding : nullptr;
}

std::set<Place> OwnPlaces(const Seat& seat)
{
    std::set<Place> places;
    for (const Holding* holding : seat.realm.HoldingsOf(seat.lord))
    {
        places.insert(holding->Place);
        for (const auto& [id, hero] : holding->Heroes)
            if (const Holding* base = BaseOf(seat, hero))
                places.insert(base->Place);
    }
    return places;
}

Caravan* CaravanBetween(const Moment& moment, int64_t townID, int64_t otherID)
{
    for (auto& [id, caravan] : moment.realm.Caravans)
        if ((caravan.FromID == townID && caravan.ToID == otherID) ||
            (caravan.FromID == otherID && caravan.ToID == townID && !caravan.IsAccepted))
            return &caravan;
    return nullptr;
}
} // namespace LocalServer
