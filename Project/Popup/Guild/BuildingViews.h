#pragma once
// Functions for the screens of the guild's buildings and statues.

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Guild/HallViews.h"

namespace HallViews
{
// The price of a building lists the gold first; that of a statue lists it last.
enum class CostOrder
{
    GoldFirst,
    GoldLast
};
// Returns how much of each resource the guild must pay and how much it has. `times` and `factor` multiply the cost.
Costs CostsOf(const MyGuildData& guild, const GuildBuildingData::UsingData& cost, CostOrder order, int64_t times = 1,
              double factor = 1);

bool IsStatue(const GuildBuildingData& building);
// The definition of the one statue that the guild has placed, or null.
Ptr<GuildBuildingData> PlacedStatue(const MyGuildData& guild);
// The effect of a level, or a dash if the building has no such level.
std::string BuffOf(const GuildBuildingData& building, int level);
// Returns "2 / 3" if 2 of the guild's 3 shrines have the statue. `count` is red if it is greater than `limit`.
std::string ShrineCountText(int64_t count, int64_t limit);
std::string BuildersText(const MyGuildData& guild);

// Fills the row's "ProfileUI". A tap on it opens the building's card.
void ShowPortrait(const View& row, const Ptr<GuildBuildingData>& building, int level);
// Both functions fill the row's "ProgressBar". `ShowWork` shows the remaining time of a construction, or hides the bar
// if `work` is null. `ShowPeriod` shows how long a building's effect still lasts, or hides the bar if it has ended.
void ShowWork(const View& row, const Ptr<BuildingConstructData>& work, Handler<> onEnd = {});
void ShowPeriod(const View& row, const Ptr<BuildingUsingData>& period, Handler<> onEnd = {});

// The callback of a request about buildings. `refusals` are the messages for the request's codes. After a refusal the
// guild's data is requested again, since another officer has probably changed it.
template <class Result>
Reply<Result> WorksReply(int Result::*code, Handler<> onDone,
                         std::initializer_list<std::pair<typename Result::Code, Message>> refusals)
{
    Reply<Result> reply(code);
    reply.Then({onDone.Owner(), [onDone] { onDone(); }});
    for (const auto& [refusal, message] : refusals)
        reply.Alert(refusal, Message::GuildBuildingErrorTitle, message, GuildData::ReadMyGuild);
    return reply;
}

// Starts the construction of a building or a statue. `count` is the number of shrines that get the statue. For a
// building, it is 1.
void StartConstruction(int buildingType, int count, Handler<> onDone);
} // namespace HallViews
