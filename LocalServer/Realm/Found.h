// How lords are added to a realm, and removed from it.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Fills a new realm with the lords, guilds, chat lines and comments of Data/Realm.json.
void FoundRealm(const Moment& moment);
// Translates the texts that were written by lords whom the server plays. `language` is that of the player who signs in.
void SpeakToPlayer(const Moment& moment, std::string_view language);
// Gives a new player the guild, the missions, the mails and so on that are in `description`, a file from Data/Lords.
void Welcome(const Seat& seat, const Json& description);
// Removes everything that refers to a lord who is being deleted. Call it before the lord's own records are removed.
void ForgetLord(const Seat& seat);
} // namespace LocalServer
