// The quests at a shrine's hell gate. Each finished quest raises the gate by a level.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Realm/HellArmy.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Holdings.h"

namespace LocalServer
{
namespace
{
enum Code
{
    DONE,
    NO_SHRINE,
    NO_MISSION,
    TIME_OVER,
    DUPLICATE_HERO,
    NOT_AT_A_SHRINE
};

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
    QuestLog& log = RenewQuests(turn);
    Mission* mission = NamedMission(turn, log);
    const Code code = !turn.holding.IsShrine()                                 ? NO_SHRINE
                      : mission && mission->Progress == QuestProgressType::New ? DONE
                                                                               : NO_MISSION;
    if (code == DONE)
        Take(turn, log, *mission);
    turn.reply["QuestResCode"] = int(code);
    if (mission)
        WriteQuest(turn.reply, turn, *mission, Numbering::ShrineAndGuild);
}

Code CodeOf(Ending ending)
{
    switch (ending)
    {
    case Ending::Rewarded: return DONE;
    case Ending::TimeOver: return TIME_OVER;
    case Ending::DuplicateHero: return DUPLICATE_HERO;
    case Ending::NotAtShrine: return NOT_AT_A_SHRINE;
    default: return NO_MISSION;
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
    Mission* mission = NamedMission(turn, RenewQuests(turn));
    const Code code = !turn.holding.IsShrine() ? NO_SHRINE
                      : mission                ? CodeOf(FinishMission(turn, *mission))
                                               : NO_MISSION;
    if (code == DONE)
        RaiseGate(turn);
    Write(turn.reply, {{"QuestResCode", int(code)}, {"HiredLogID", NONE}});
    if (mission)
        WriteQuest(turn.reply, turn, *mission);
    WriteBoosts(turn.reply, turn);
}

const Rules RULES = {{SHRINE_QUEST_LIST, List}, {SHRINE_QUEST_PROGRESS_ORDER, Order}, {SHRINE_QUEST_PROGRESS_END, End}};
} // namespace
} // namespace LocalServer
