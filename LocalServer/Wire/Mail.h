// Functions that write mail and chat into a reply.
#pragma once

#include "LocalServer/Acts/Tidings.h"

namespace LocalServer
{
// Writes "MessageCountList": how many mails there are of each kind.
void WriteMailCounts(Json& reply, const Seat& seat);
Json MailRow(const Mail& mail);
void WriteMailDetail(Json& reply, const Mail& mail);
// Writes the end of a ban from the chat ("ChattingEndTime") and from mail ("MessageEndTime"). Nobody is ever banned
// from mail.
void WriteSilence(Json& reply, const Conditions& conditions);
// Writes "MessageList": the channel's lines that came after the line `lastID`.
void WriteChat(Json& reply, const Moment& moment, ChannelName channel, int64_t lastID);
} // namespace LocalServer
