#include "Tests/Support/Housekeeping.h"

#include "LocalServer/Rules.h"
#include "Project/Data/GLEnum/HeaderIDs.h"

namespace LocalServer
{
using namespace HeaderIDs;

int DaysToPlay()
{
    const char* days = std::getenv("JADE_DAYS");
    return days ? std::atoi(days) : 30;
}

bool Order(const Seat& seat, int protocolID, std::string_view codeKey, std::initializer_list<Json::Member> fields)
{
    return (*Rules::Play(seat, protocolID, Json::Object(fields)))[codeKey] == Json(0);
}

void HealAll(const Seat& seat)
{
    for (const auto& [id, hero] : seat.holding.Heroes)
        Order(seat, START_HERO_HEALING, "HealingResCode", {{"HiredID", id}, {"HealingType", 0}});
    for (const auto& [type, count] : Units(seat.holding.Wounded))
        Order(seat, START_ARMUNIT_HEALING, "HealingResCode", {{"UnitType", type}, {"HealingCount", count}});
}

void Trade(const Seat& seat)
{
    for (const auto& [id, caravan] : std::map(seat.realm.Caravans))
        if (caravan.ToID == seat.holding.ID)
            Order(seat, RECEIVE_TRADE, "TradeResCode", {{"TradeID", id}});
    if (seat.lord.TradeGold > 0 && seat.holding.SlotOf(BuildingType::TradingPost))
        Order(seat, COLLECT_TRADE_GOLD_COUNT, "CollectResCode", {{"TradeGoldCount", seat.lord.TradeGold}});
}

void Drill(const Seat& seat, int64_t count)
{
    for (const int type : {104, 304, 103, 303, 302, 301, 102, 101})
        if (Order(seat, START_DRILL, "DrillResCode", {{"UnitType", type}, {"DrillCount", count}}))
            return;
}

void GrowTown(const Seat& seat)
{
    std::multimap<int, std::pair<size_t, BuildingType>> plans;
    for (size_t land = 0; land < seat.holding.Slots.size(); ++land)
        for (const auto& [type, row] : seat.book.buildings)
            if (const Slot& slot = seat.holding.Slots[land]; slot.Building == type || slot.Level == 0)
                plans.emplace(slot.Level, std::pair(land, type));
    for (const auto& [level, plan] : plans)
        if (Order(seat, START_CONST, "ConstResCode", {{"LandID", plan.first}, {"BuildingType", int(plan.second)}}))
            return;
}
} // namespace LocalServer
