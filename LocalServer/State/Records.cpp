// Defines the functions that Record.h, Hero.h, Holding.h and Realm.h declare.

#include "LocalServer/State/Realm.h"

#include <algorithm>

namespace LocalServer
{
void AddUnits(Units& units, int type, int64_t count)
{
    if ((units[type] += count) <= 0)
        units.erase(type);
}

void AddUnits(Units& units, const Units& more)
{
    for (const auto& [type, count] : more)
        AddUnits(units, type, count);
}

int64_t TotalOf(const Units& units)
{
    int64_t total = 0;
    for (const auto& [type, count] : units)
        total += count;
    return total;
}

bool Corps::Has(int64_t hiredID) const
{
    return MasterID == hiredID || std::ranges::any_of(Positions, [&](const auto& at) { return at.second == hiredID; });
}

const Slot* Holding::SlotOf(BuildingType building) const
{
    const auto found = std::ranges::find(Slots, building, &Slot::Building);
    return found == Slots.end() ? nullptr : &*found;
}

Slot* Holding::SlotOf(BuildingType building)
{
    return const_cast<Slot*>(std::as_const(*this).SlotOf(building));
}

Slot& Holding::SlotAt(int64_t index)
{
    if (index < 0 || index >= std::ssize(Slots))
        throw BadRequest("there is no slot " + std::to_string(index));
    return Slots[size_t(index)];
}

const Hero* Holding::HeroAt(PostKind kind, int64_t target) const
{
    for (const auto& [id, hero] : Heroes)
        if (hero.Post.Kind == kind && hero.Post.Target == target)
            return &hero;
    return nullptr;
}

const Hero* Holding::HeroIn(size_t slot) const
{
    const BuildingType building = Slots.at(slot).Building;
    const bool isSeat = building == BuildingType::Castle || building == BuildingType::Shrine;
    return isSeat ? Find(Heroes, GovernorID) : HeroAt(PostKind::Building, int64_t(slot));
}

const Corps* Holding::CorpsOf(int64_t hiredID) const
{
    for (const auto& [id, corps] : Corps)
        if (corps.Has(hiredID))
            return &corps;
    return nullptr;
}

std::vector<Holding*> Realm::HoldingsOf(const Lord& lord)
{
    std::vector<Holding*> own;
    for (auto& [id, holding] : Holdings)
        if (holding.OwnerID == lord.ID)
            own.push_back(&holding);
    return own;
}

Holding* Realm::HomeOf(int64_t hiredID)
{
    for (auto& [id, holding] : Holdings)
        if (holding.Heroes.contains(hiredID))
            return &holding;
    return nullptr;
}

const Corps* Realm::CorpsOf(int64_t hiredID)
{
    const Holding* home = HomeOf(hiredID);
    return home ? home->CorpsOf(hiredID) : nullptr;
}

Hero* Realm::FindHero(int64_t hiredID)
{
    Holding* home = HomeOf(hiredID);
    return home ? &home->Heroes.at(hiredID) : nullptr;
}
} // namespace LocalServer
