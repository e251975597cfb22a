// The quests at a shrine's hell gate. Each finished quest raises the gate by a level.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Realm/HellArmy.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Shrines.h"

namespace LocalServer
{
namespace
{
void List(Turn& turn)
{
    turn.reply["ShrineQuestList"] = Json::List();
    for (const auto& [id, mission] : RenewQuests(turn).Missions)
        if (mission.ShrineID == turn.holding.ID)
            WriteQuest(turn.reply["ShrineQuestList"].Add(Json::Object()), turn, mission, Numbering::ShrineAndGuild);
}

Mission* NamedMission(const Turn& turn, QuestLog& log)
{
    Mission* mission = Find(log.Missions, turn.request.GetLong("OrderedID"));
    return mission && mission->ShrineID == turn.holding.ID ? mission : nullptr;
}

void Take(const Seat& seat, QuestLog& log, Mission& mission)
{
    TakeMission(seat, log, mission);
    if (CallsHellArmy(RowOf(seat.book, mission)))
        CallHellArmies(seat);
}

void Order(Turn& turn)
{
    using Result = ShrineQuestProgressOrderCBData;
    QuestLog& log = RenewQuests(turn);
    Mission* mission = NamedMission(turn, log);
    const bool isNew = mission && mission->Progress == QuestProgressType::New;
    const Result::Code code = !turn.holding.IsShrine() ? Result::ORDER_FAIL_INVAILDSHRINE
                              : isNew                  ? Result::ORDER_SUCCESS
                                                       : Result::ORDER_FAIL_INVAILDTARGET;
    if (code == Result::ORDER_SUCCESS)
        Take(turn, log, *mission);
    turn.reply["QuestResCode"] = code;
    if (mission)
        WriteQuest(turn.reply, turn, *mission, Numbering::ShrineAndGuild);
}

// Translates a result of `FinishMission` into the codes for shrine quests.
ShrineQuestProgressEndCBData::Code CodeOf(QuestProgressEndCBData::Code ending)
{
    using Result = ShrineQuestProgressEndCBData;
    using Ordinary = QuestProgressEndCBData;
    switch (ending)
    {
    case Ordinary::QUEST_END_SUCCESS: return Result::END_SUCCESS;
    case Ordinary::QUEST_END_FAIL_TIMEOVER: return Result::END_FAIL_TIMEOUT;
    case Ordinary::QUEST_END_FAIL_DUPLICATEHERO: return Result::END_FAIL_DUPLICATEHERO;
    case Ordinary::QUEST_END_FAIL_RECEVEDSHRINE: return Result::END_FAIL_UNABLESHRINE;
    default: return Result::END_FAIL_INVAILDTARGET;
    }
}

void RaiseGate(Turn& turn)
{
    const auto gate = std::ranges::find(turn.holding.Slots, BuildingType::HellGate, &Slot::Building);
    if (Get(turn.book.buildings, BuildingType::HellGate).Levels.contains(gate->Level + 1))
        ++gate->Level;
    turn.reply["LandID"] = int(gate - turn.holding.Slots.begin());
    WriteSlot(turn.reply, *gate);
}

void End(Turn& turn)
{
    using Result = ShrineQuestProgressEndCBData;
    Mission* mission = NamedMission(turn, RenewQuests(turn));
    const Result::Code code = !turn.holding.IsShrine() ? Result::END_FAIL_INVAILDSHRINE
                              : mission                ? CodeOf(FinishMission(turn, *mission))
                                                       : Result::END_FAIL_INVAILDTARGET;
    if (code == Result::END_SUCCESS)
        RaiseGate(turn);
    Write(turn.reply, {{"QuestResCode", code}, {"HiredLogID", NONE}});
    if (mission)
        WriteQuest(turn.reply, turn, *mission);
    WriteBoosts(turn.reply, turn);
}

const Rules RULES = {{SHRINE_QUEST_LIST, List}, {SHRINE_QUEST_PROGRESS_ORDER, Order}, {SHRINE_QUEST_PROGRESS_END, End}};
} // namespace
} // namespace LocalServer
