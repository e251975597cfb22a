#pragma once

#include "LocalServer/State/Guild.h"
#include "LocalServer/State/Lord.h"
#include "LocalServer/State/Mail.h"
#include "LocalServer/State/Map.h"
#include "LocalServer/State/March.h"
#include "LocalServer/State/Quest.h"
#include "LocalServer/State/Society.h"

namespace LocalServer
{
// All that goes on on one server of the list. A commit writes anew only those entries of its maps that have changed.
struct Realm
{
    // The oldest first.
    std::vector<Holding*> HoldingsOf(const Lord& lord);
    // Whoever has hired him. None when there is no such hero.
    Holding* HomeOf(int64_t hiredID);
    Hero* FindHero(int64_t hiredID);
    // It lies in his home, wherever he is.
    const Corps* CorpsOf(int64_t hiredID);

    std::map<int64_t, Lord> Lords;
    std::map<int64_t, Holding> Holdings;
    // By kingdom; by land; by world.
    std::map<int64_t, Kingdom> Kingdoms;
    std::map<int64_t, WildLand> WildLands;
    std::map<int, Region> Regions;
    std::map<int64_t, March> Marches;
    std::map<int64_t, HellArmy> HellArmies;
    std::map<int64_t, Caravan> Caravans;
    std::map<int64_t, Exploration> Explorations;
    std::map<int64_t, Guild> Guilds;
    std::map<int64_t, Treaty> Treaties;
    std::map<int64_t, FamilyTie> FamilyTies;
    std::map<int64_t, Comment> Comments;
    std::map<int64_t, Channel> Channels;
    std::map<int64_t, Errand> Errands;
    // By lord; a quest log also by guild.
    std::map<int64_t, Persona> Personas;
    std::map<int64_t, Mailbox> Mailboxes;
    std::map<int64_t, QuestLog> QuestLogs;
    // When the present day ends; none in a world that has not seen one end.
    DateTime Midnight;
    // What failed as it fell due, and is left out since: its time and its ID.
    std::set<std::pair<DateTime, int64_t>> Failures;
    RECORD(Realm, Lords, Holdings, Kingdoms, WildLands, Regions, Marches, HellArmies, Caravans, Explorations, Guilds,
           Treaties, FamilyTies, Comments, Channels, Errands, Personas, Mailboxes, QuestLogs, Midnight, Failures)
};
} // namespace LocalServer
