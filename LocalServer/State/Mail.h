#pragma once

#include "LocalServer/Book.h"
#include "LocalServer/State/Battle.h"
#include "LocalServer/State/Phrase.h"
#include "Project/Data/GLEnum/Community.h"

namespace LocalServer
{
struct Mail
{
    int64_t ID = NONE;
    MessageType Type{};
    MessageImageType Image = MessageImageType::None;
    MessageState State{};
    bool IsKept = false;
    DateTime Time;
    int64_t SenderID = NONE;
    // A text in double quotes, or the ID of a text in the client's format table.
    std::string Sender;
    std::string Addressee;
    Phrase Title;
    std::vector<Phrase> Body;
    // The amounts that a report lists, such as the gold won or the units lost.
    std::map<MessageItemType, int64_t> Counts;
    // At most one gift of each type.
    std::vector<Reward> Gifts;
    bool IsGiftTaken = false;
    // The question that the reader can answer, and the ID of the lord, guild or exploration that it is about.
    MessageReqType Request = MessageReqType::None;
    int64_t RequestID = NONE;
    std::optional<Sides> Battle;
    RECORD(Mail, ID, Type, Image, State, IsKept, Time, SenderID, Sender, Addressee, Title, Body, Counts, Gifts,
           IsGiftTaken, Request, RequestID, Battle)
};

struct Mailbox
{
    std::map<int64_t, Mail> Mails;
    RECORD(Mailbox, Mails)
};
} // namespace LocalServer
