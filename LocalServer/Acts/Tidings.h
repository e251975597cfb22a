// How lords hear of things: mail and chat.
#pragma once

#include "LocalServer/Realm/Wording.h"

namespace LocalServer
{
// It gets its ID and time, and the steward as its sender unless it has one. The oldest that are not kept make room.
Mail& SendMail(const Moment& moment, int64_t lordID, Mail mail);
void SendGift(const Seat& seat, Says title, const Reward& gift, MessageImageType image = MessageImageType::None);
// With a lord as its sender.
Mail MailFrom(const Lord& sender, MessageType type, Phrase title, std::vector<Phrase> body);
// Tells that lord how the sender has answered his application, invitation or request. The phrase after `title` is the
// text of the letter.
void SendAnswer(const Seat& from, int64_t lordID, Says title, const std::vector<std::string>& names);
// Letters, requests and attacks suffered.
bool IsImportant(const Mail& mail);
// One that still waits.
bool HasGift(const Mail& mail);
// What was listed is old, unless it holds a gift or a question, or is a letter that was never opened.
MessageState StateOf(const Mail& mail);
// Those who carry this request can be answered no more.
void CloseRequest(const Moment& moment, int64_t lordID, MessageReqType request, int64_t requestID);

struct ChannelName
{
    // None when the text is no such name as "K_103".
    static std::optional<ChannelName> Parse(std::string_view text);
    int64_t Key() const { return number * int(ChattingChannel::Count) + int(letter); }

    ChattingChannel letter = ChattingChannel::C;
    int64_t number = 0;
};

void Announce(const Moment& moment, ChannelName channel, ChattingMessageClass type, Phrase text, int64_t lordID = NONE);
// Makes the lord's client ask for its marches and count its mail.
void Alert(const Moment& moment, int64_t lordID);
} // namespace LocalServer
