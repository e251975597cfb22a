// Functions that write mail and chat into a reply.
#pragma once

#include "LocalServer/Acts/Tidings.h"

namespace LocalServer
{
// Writes "MessageCountList": how many mails of each kind are in the inbox. Kept mails don't count.
void WriteMailCounts(Json& reply, const Seat& seat);
Json MailRow(const Mail& mail);
void WriteMailDetail(Json& reply, const Mail& mail);
// Writes the time until which the player is banned from the chat.
void WriteSilence(Json& reply, const Conditions& conditions);
// Writes "MessageList": the channel's lines that came after the line `lastID`.
void WriteChat(Json& reply, const Moment& moment, ChannelName channel, int64_t lastID);
} // namespace LocalServer
