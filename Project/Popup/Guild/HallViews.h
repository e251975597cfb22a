#pragma once

#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/DisplayText.h"

class PopupBase;

namespace HallViews
{
// For a popup about the player's own guild: closes it if the guild has been loaded again and the player is no
// longer a member.
void CloseWithGuild(PopupBase& popup);
// Returns false if the player must still wait after a bankruptcy before founding or joining a guild. An alert then
// shows the remaining time.
bool CheckBankruptcyWait(Message detailMessage);
// Returns `message` with the time that a player must wait after a bankruptcy.
std::string BankruptcyRefusal(Message message);
} // namespace HallViews
