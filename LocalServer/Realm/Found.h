// How lords are added to a realm, and removed from it.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Fills a new realm with the lords, guilds, chat lines and comments of Data/Realm.json.
void FoundRealm(const Moment& moment);
// Translates all texts by locals into the language of the player who signs in. Texts by players stay as they are.
void SpeakToPlayer(const Moment& moment, std::string_view language);
// Applies what a new player's description contains besides the holdings, such as "Missions", "Guild", "Mail" and
// "Errands".
void Welcome(const Seat& seat, const Json& description);
// Removes everything that refers to a lord who is being deleted. Call it before the lord's own records are removed.
void ForgetLord(const Seat& seat);
} // namespace LocalServer
