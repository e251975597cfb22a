#pragma once
// Family requests and guild invitations: sending, withdrawing and answering them. The lists, the chat, the map and the
// mail share these functions. They tell the player about a refusal, so the handlers for it only have to redraw.

#include "Engine/Core/Handler.h"

namespace Invitations
{
// Handlers for the result of a family request. `asked` is called after a success. Each of the others is called after a
// refusal, when the player has closed the alert that gives the reason.
struct FamilyOutcomes
{
    Handler<> asked;
    Handler<> askedBefore;
    Handler<> isFamily;
    Handler<> isAtLimit;
    Handler<> isNoOtherLord;
};
// Calls `next` if the player can send another family request. At the limit, first reads the number of open requests
// again, because the client isn't told when others answer them.
void WithFreeFamilyRequest(Handler<> next);
void AskIntoFamily(const std::string& nickName, const FamilyOutcomes& outcomes);
// If the player can send another family request, asks for confirmation and sends it.
void OfferFamily(const std::string& nickName, const FamilyOutcomes& outcomes);
// WithdrawFromFamily withdraws the player's own request. AnswerFamily accepts or declines another lord's request. If
// the request no longer exists, an alert says so, and `onOutdated` is called after the player has closed it.
void WithdrawFromFamily(int64_t userID, Handler<> onDone, Handler<> onOutdated, Handler<> onFailed = {});
void AnswerFamily(int64_t userID, bool isAccept, Handler<> onDone, Handler<> onOutdated, Handler<> onFailed = {});

// `onOutdated` is called after a refusal which shows that the client's data is out of date, for example because the
// lord has joined a guild.
void InviteToGuild(const std::string& nickName, Handler<> onDone = {}, Handler<> onOutdated = {});
void Withdraw(int64_t userID, Handler<> onDone = {}, Handler<> onOutdated = {});
// `onDone` is also called if the request fails, since the player may have joined the guild anyway. If `onOutdated` is
// empty, `onDone` is called in its place.
void Accept(int64_t guildID, Handler<> onDone, Handler<> onOutdated = {});
void Decline(int64_t guildID, Handler<> onDone, Handler<> onFailed);
} // namespace Invitations
