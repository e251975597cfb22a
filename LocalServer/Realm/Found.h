// Lords come into the realm, and leave it.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// The lords, guilds, chat and comments of Data/Realm.json, as ordinary records.
void FoundRealm(const Moment& moment);
// Puts what the locals have written into the language of whoever signs in. What a player wrote stays.
void SpeakToPlayer(const Moment& moment, std::string_view language);
// What a player's description has beyond his holdings: "Missions", "Guild", "Mail" and "Errands".
void Welcome(const Seat& seat, const Json& description);
// Before the records of a deleted lord go: nothing may name him afterwards.
void ForgetLord(const Seat& seat);
} // namespace LocalServer
