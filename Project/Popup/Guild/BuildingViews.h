#pragma once
// What the screens of the guild's buildings and statues share.

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Guild/HallViews.h"

namespace HallViews
{
// A building's price begins with the silver, a statue's ends with it.
enum class CostOrder
{
    GoldFirst,
    GoldLast
};
// So many times this cost, less a discount, against the guild's stock. For 0 times it lists the same kinds.
Costs CostsOf(const MyGuildData& guild, const GuildBuildingData::UsingData& cost, CostOrder order, int64_t times = 1,
              double factor = 1);

bool IsStatue(const GuildBuildingData& building);
// The definition of the one statue that the guild has placed, or none.
Ptr<GuildBuildingData> PlacedStatue(const MyGuildData& guild);
// A dash for a level that the building lacks.
std::string BuffOf(const GuildBuildingData& building, int level);
// "2 / 3", and red when the statue counts more shrines than there are.
std::string ShrineCountText(int64_t count, int64_t limit);
std::string BuildersText(const MyGuildData& guild);

// On "ProfileUI"; a tap opens the building's card.
void ShowPortrait(const View& row, const Ptr<GuildBuildingData>& building, int level);
// On "ProgressBar", which is hidden without a task.
void ShowWork(const View& row, const Ptr<BuildingConstructData>& work, Handler<> onEnd = {});
void ShowPeriod(const View& row, const Ptr<BuildingUsingData>& period, Handler<> onEnd = {});

// The refusals of a request about buildings, by its codes from 1 on. Mostly another officer was faster.
template <class Result>
Reply<Result> WorksReply(int Result::*code, Handler<> onDone, std::initializer_list<Message> refusals)
{
    Reply<Result> reply(code);
    reply.Then({onDone.Owner(), [onDone] { onDone(); }});
    int number = 0;
    for (const Message message : refusals)
        reply.Alert(++number, Message::GuildBuildingErrorTitle, message, GuildData::ReadMyGuild);
    return reply;
}

// Of a building, or of a statue in so many shrines.
void StartConstruction(int buildingType, int count, Handler<> onDone);
} // namespace HallViews
