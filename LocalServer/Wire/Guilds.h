// Functions that write guilds and quests into a reply.
#pragma once

#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Wire/Values.h"

namespace LocalServer
{
// Writes what anybody may know of a guild. `guild` can be null.
void WriteGuild(Json& reply, const Moment& moment, const Guild* guild, const Ranking& guilds);
// Writes the lord's guild, and the lord's position in it. While the lord has only asked to join, the reply contains
// nothing that only members may know.
void WriteOwnGuild(Json& reply, const Seat& seat);
// Writes "GuildResourceList" and "GuildDiaCount".
void WriteGuildStock(Json& reply, const Guild& guild);
// Writes how many members the guild may have and how much each may donate a day. Both depend on its togetherness.
void WriteGuildLimits(Json& reply, const Moment& moment, const Guild& guild);
// Writes the result `code` under `codeKey`, and the guild's stock if the lord has a guild.
void AnswerWithStock(Turn& turn, const char* codeKey, int code);
// Writes the levels of the guild's buildings, the current constructions, and the statues whose bonus is active. `guild`
// can be null.
void WriteGuildBuildings(Json& reply, const Guild* guild);

// Which numbers a reply uses for the state of a mission. Replies about shrine and guild quests use different ones,
// except at the end of a shrine quest.
enum class Numbering
{
    Ordinary,
    ShrineAndGuild
};

void WriteQuest(Json& reply, const Seat& seat, const Mission& mission, Numbering numbering = Numbering::Ordinary);
} // namespace LocalServer
