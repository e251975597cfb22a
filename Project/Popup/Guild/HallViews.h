#pragma once
// What the screens of the guild hall share.

#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/DisplayText.h"

class PopupBase;

namespace HallViews
{
// For a screen of the own guild: it closes when it turns out that the player is no longer a member.
void CloseWithGuild(PopupBase& popup);
// Who has been through a bankruptcy can neither found nor join a guild for a while. False after telling him how long.
bool CheckBankruptcyWait(Message detailMessage);
// The server's refusal for the same reason, with the length of that wait.
std::string BankruptcyRefusal(Message message);
} // namespace HallViews
