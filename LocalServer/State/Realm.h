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
// The state of the game on one server of the server list: its lords, holdings, marches and so on.
struct Realm
{
    // The lord's holdings, the oldest first. Army bases come after all others.
    std::vector<Holding*> HoldingsOf(const Lord& lord);
    // The home holding of this hero, or null if there is no such hero.
    Holding* HomeOf(int64_t hiredID);
    Hero* FindHero(int64_t hiredID);
    // The corps that the hero belongs to, or null. It is stored in the hero's home holding.
    const Corps* CorpsOf(int64_t hiredID);

    std::map<int64_t, Lord> Lords;
    std::map<int64_t, Holding> Holdings;
    // The keys are kingdom IDs in `Kingdoms`, world IDs in `Regions`, and the results of `Place::Key` in `WildLands`.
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
    // The keys are the IDs of lords. `QuestLogs` also contains the guilds' logs, under their IDs.
    std::map<int64_t, Persona> Personas;
    std::map<int64_t, Mailbox> Mailboxes;
    std::map<int64_t, QuestLog> QuestLogs;
    // When the current day ends. Not set while a new realm is being created.
    DateTime Midnight;
    // Due events that failed and are skipped from then on: their time and ID.
    std::set<std::pair<DateTime, int64_t>> Failures;
    RECORD(Realm, Lords, Holdings, Kingdoms, WildLands, Regions, Marches, HellArmies, Caravans, Explorations, Guilds,
           Treaties, FamilyTies, Comments, Channels, Errands, Personas, Mailboxes, QuestLogs, Midnight, Failures)
};
} // namespace LocalServer
