#pragma once
// Asking a lord into the family or the guild, and answering either, as the lists, the chat, the map and the mail all do
// it. The player is told of success and refusal here; the handlers only redraw.

#include "Engine/Core/Handler.h"

namespace Invitations
{
// What may turn out to be so; all but `asked` follow the alert that tells it.
struct FamilyOutcomes
{
    Handler<> asked;
    Handler<> askedBefore;
    Handler<> isFamily;
    Handler<> isAtLimit;
    Handler<> isNoOtherLord;
};
// Calls `next` if the player may ask one more lord. At the limit his requests are counted anew before he is told so:
// the others answer without his client hearing of it.
void WithFreeFamilyRequest(Handler<> next);
void AskIntoFamily(const std::string& nickName, const FamilyOutcomes& outcomes);
// Both, with a question between.
void OfferFamily(const std::string& nickName, const FamilyOutcomes& outcomes);
// Withdraws the player's own request, or answers another lord's. `onOutdated` is called when that request is gone, once
// the player has closed the alert.
void WithdrawFromFamily(int64_t userID, Handler<> onDone, Handler<> onOutdated, Handler<> onFailed = {});
void AnswerFamily(int64_t userID, bool isAccept, Handler<> onDone, Handler<> onOutdated, Handler<> onFailed = {});

// `onOutdated` follows a refusal that tells of what was decided meanwhile: he has a guild, or the invitation is gone.
void InviteToGuild(const std::string& nickName, Handler<> onDone = {}, Handler<> onOutdated = {});
void Withdraw(int64_t userID, Handler<> onDone = {}, Handler<> onOutdated = {});
// Without an `onOutdated`, `onDone` follows that too. It also follows a failed exchange, which may have let him in.
void Accept(int64_t guildID, Handler<> onDone, Handler<> onOutdated = {});
void Decline(int64_t guildID, Handler<> onDone, Handler<> onFailed);
} // namespace Invitations
