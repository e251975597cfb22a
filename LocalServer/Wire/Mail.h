// What a reply tells of mail and chat.
#pragma once

#include "LocalServer/Acts/Tidings.h"

namespace LocalServer
{
// "MessageCountList".
void WriteMailCounts(Json& reply, const Seat& seat);
Json MailRow(const Mail& mail);
void WriteMailDetail(Json& reply, const Mail& mail);
// "ChattingEndTime" and "MessageEndTime": only the chat can be barred.
void WriteSilence(Json& reply, const Conditions& conditions);
// "MessageList": the channel's lines after this one.
void WriteChat(Json& reply, const Moment& moment, ChannelName channel, int64_t lastID);
} // namespace LocalServer
