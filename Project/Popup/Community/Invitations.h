#pragma once
// Asking a lord into the family or the guild, and answering a guild, as the lists, the chat, the map and the mail all
// do it. The player is told of success and refusal here; the handlers only redraw.

#include "Engine/Core/Handler.h"

namespace Invitations
{
// What may turn out to be so; all but `asked` follow the alert that tells it.
struct FamilyOutcomes
{
    Handler<> asked;
    Handler<> askedBefore;
    Handler<> isFamily;
    Handler<> isNoOtherLord;
};
void AskIntoFamily(const std::string& nickName, const FamilyOutcomes& outcomes);

void InviteToGuild(const std::string& nickName, Handler<> onDone = {});
void Withdraw(int64_t userID, Handler<> onDone = {});
void Accept(int64_t guildID, Handler<> onDone);
void Decline(int64_t guildID, Handler<> onDone);
} // namespace Invitations
