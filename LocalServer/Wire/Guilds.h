// What a reply tells of guilds and quests.
#pragma once

#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Wire/Values.h"

namespace LocalServer
{
// What anybody may know of a guild; also of none.
void WriteGuild(Json& reply, const Moment& moment, const Guild* guild, const Ranking& guilds);
// The lord's own, with his place in it. One who has only applied learns nothing of what is inside.
void WriteOwnGuild(Json& reply, const Seat& seat);
// "GuildResourceList" and "GuildDiaCount".
void WriteGuildStock(Json& reply, const Guild& guild);
// A request's own code, and the stock if the lord has a guild.
void AnswerWithStock(Turn& turn, const char* codeKey, int code);
// Levels, works and terms.
void WriteGuildBuildings(Json& reply, const Guild* guild);

// The lists of shrine quests and guild quests number the states in their own way.
enum class Numbering
{
    Ordinary,
    ShrineAndGuild
};

void WriteQuest(Json& reply, const Seat& seat, const Mission& mission, Numbering numbering = Numbering::Ordinary);
} // namespace LocalServer
