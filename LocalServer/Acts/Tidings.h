// Sends mail, and lines for the chat.
#pragma once

#include "LocalServer/Realm/Wording.h"

namespace LocalServer
{
// Puts the mail into the lord's mailbox, with a new ID and the time `moment.now`. A mail without a sender comes from
// the steward. If the mailbox is full, old mails are deleted.
Mail& SendMail(const Moment& moment, int64_t lordID, Mail mail);
void SendGift(const Seat& seat, Says title, const Reward& gift, MessageImageType image = MessageImageType::None);
Mail MailFrom(const Lord& sender, MessageType type, Phrase title, std::vector<Phrase> body);
// Gives the lord a new name, also in all letters from and to the lord, since the client answers by name.
void Rename(const Seat& seat, const std::string& name);
// Sends a lord the answer to an application, an invitation or a request. `title` is the phrase for the mail's title.
// The phrase that follows it in the enumeration `Says` is the mail's text.
void SendAnswer(const Seat& from, int64_t lordID, Says title, const std::vector<std::string>& names);
// Whether the client lists the mail as important: a letter, a request, an answer to one, or the report of an attack on
// the lord.
bool IsImportant(const Mail& mail);
// Whether the mail has a gift that isn't taken yet.
bool HasGift(const Mail& mail);
// The mail's state for the client. Most mails count as read (`Old`) once the client has listed them. Letters, and mails
// with a gift or a question, stay unread until the player opens them.
MessageState StateOf(const Mail& mail);
// Removes a question from the lord's mails, so that the lord can no longer answer it. `requestID` is the guild, lord or
// party that the question is about.
void CloseRequest(const Moment& moment, int64_t lordID, MessageReqType request, int64_t requestID);

struct ChannelName
{
    // Reads a name such as "K_103". Returns nothing if the text is no such name.
    static std::optional<ChannelName> Parse(std::string_view text);
    int64_t Key() const { return number * int(ChattingChannel::Count) + int(letter); }

    ChattingChannel letter = ChattingChannel::C;
    int64_t number = 0;
};

void Announce(const Moment& moment, ChannelName channel, ChattingMessageClass type, Phrase text, int64_t lordID = NONE);
// Makes the lord's client reload the lord's marches, stocks, heroes and number of new mails.
void Alert(const Moment& moment, int64_t lordID);
} // namespace LocalServer
