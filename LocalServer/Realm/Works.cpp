// What happens when constructions, research, drills, healings and boosts end. The level of a building or technology
// isn't raised here, but when the work on it begins.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Settling.h"

namespace LocalServer
{
namespace
{
constexpr auto NOTHING_MORE = [](const Moment&) {};

void EndDrill(const Seat& seat, int unitType)
{
    const int64_t count = std::exchange(seat.holding.Drills.at(unitType).Count, 0);
    AddUnits(seat.holding.Units, unitType, count);
    Count(seat, QuestEndType::ArmUnit, count, unitType);
}

void EndBoost(const Moment& then, Holding& holding, int64_t boostID)
{
    holding.Boosts.erase(boostID);
    RenewRates(then.At(holding));
}

void EndBoost(const Moment& then, Lord& lord, int64_t boostID)
{
    lord.Boosts.erase(boostID);
    RenewRates(then, lord);
}

void ListBoosts(auto& owner, Agenda& agenda)
{
    for (auto& [id, boost] : owner.Boosts)
        agenda.Add(boost.Term, id, [&owner, id](const Moment& then) { EndBoost(then, owner, id); });
}

void ListWorks(Holding& holding, Agenda& agenda)
{
    agenda.Add(holding.Shield, holding.ID, NOTHING_MORE);
    for (Slot& slot : holding.Slots)
        agenda.Add(slot.Work, holding.ID,
                   [&holding, &slot](const Moment& then)
                   {
                       Count(then.At(holding), QuestEndType::ConstructionCount);
                       then.realm.Personas[holding.OwnerID].Points[RankingType::Score] += slot.Level;
                   });
    for (auto& [type, drill] : holding.Drills)
        agenda.Add(drill.Work, holding.ID, [&holding, type](const Moment& then) { EndDrill(then.At(holding), type); });
    for (auto& [id, healing] : holding.Healings)
        agenda.Add(healing.Work, id, [&holding, id](const Moment&) { holding.Healings.erase(id); });
    ListBoosts(holding, agenda);
}

void ListAll(const Moment& moment, Agenda& agenda)
{
    for (auto& [id, holding] : moment.realm.Holdings)
        ListWorks(holding, agenda);
    for (auto& [id, lord] : moment.realm.Lords)
    {
        for (auto& [type, art] : lord.Arts)
            agenda.Add(art.Work, id, NOTHING_MORE);
        ListBoosts(lord, agenda);
    }
}

const Settling WORKS(ListAll);
} // namespace
} // namespace LocalServer
