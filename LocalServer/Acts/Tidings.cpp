#include "LocalServer/Acts/Tidings.h"

#include "Engine/Core/Text.h"
#include "LocalServer/Formulas/Society.h"

namespace LocalServer
{
namespace
{
// The mailbox promises to keep mails for 14 days. In that time, a busy lord with three towns gets about 500.
constexpr int MOST_MAILS = 500;
constexpr size_t MOST_LINES = 100;

// Deletes the oldest mails if there are too many. Mails that the player has chosen to keep are never deleted, nor are
// gifts that the player hasn't taken yet. `hasReader` is false for a lord whom the server plays.
void MakeRoom(Mailbox& box, const Mail& next, bool hasReader)
{
    const auto mayGo = [&](const auto& entry)
    {
        const Mail& mail = entry.second;
        return !mail.IsKept && mail.Gifts.empty() == next.Gifts.empty() && !(hasReader && HasGift(mail));
    };
    for (int64_t count = std::ranges::count_if(box.Mails, mayGo); count >= (hasReader ? MOST_MAILS : 1); --count)
        box.Mails.erase(std::ranges::find_if(box.Mails, mayGo));
}

bool IsLetter(const Mail& mail)
{
    return mail.Type == MessageType::User || mail.Type == MessageType::Foward;
}
} // namespace

Mail& SendMail(const Moment& moment, int64_t lordID, Mail mail)
{
    Mailbox& box = moment.realm.Mailboxes[lordID];
    MakeRoom(box, mail, !PersonaOf(moment, lordID).IsLocal());
    mail.ID = moment.NewID();
    mail.Time = moment.now;
    if (mail.Sender.empty())
        mail.Sender = Named(Says::Steward);
    return box.Mails.emplace(mail.ID, mail).first->second;
}

void SendGift(const Seat& seat, Says title, const Reward& gift, MessageImageType image)
{
    SendMail(seat, seat.lord.ID,
             {.Type = MessageType::Notice,
              .Image = image,
              .Title = Say(title),
              .Body = {Say(Says::GiftEnclosed)},
              .Gifts = {gift}});
}

Mail MailFrom(const Lord& sender, MessageType type, Phrase title, std::vector<Phrase> body)
{
    return {.Type = type,
            .SenderID = sender.ID,
            .Sender = Quoted(sender.Name),
            .Title = std::move(title),
            .Body = std::move(body)};
}

void Rename(const Seat& seat, const std::string& name)
{
    const std::string former = std::exchange(seat.lord.Name, name);
    for (auto& [readerID, box] : seat.realm.Mailboxes)
        for (auto& [mailID, mail] : box.Mails)
        {
            const bool isAddressee = mail.Addressee == former;
            if (isAddressee)
                mail.Addressee = name;
            if (isAddressee || (mail.Type == MessageType::User && mail.SenderID == seat.lord.ID))
                mail.Sender = Quoted(name);
        }
}

void SendAnswer(const Seat& from, int64_t lordID, Says title, const std::vector<std::string>& names)
{
    SendMail(from, lordID, MailFrom(from.lord, MessageType::RequestSubmit, Say(title, names), {Say(title + 1, names)}));
    Alert(from, lordID);
}

bool IsImportant(const Mail& mail)
{
    return IsLetter(mail) || mail.Type == MessageType::RequestSubmit || mail.Type == MessageType::AttackEnemy;
}

bool HasGift(const Mail& mail)
{
    return !mail.Gifts.empty() && !mail.IsGiftTaken;
}

MessageState StateOf(const Mail& mail)
{
    const bool isWaiting = HasGift(mail) || mail.RequestID != NONE || IsLetter(mail);
    return mail.State == MessageState::Listed && !isWaiting ? MessageState::Old : mail.State;
}

void CloseRequest(const Moment& moment, int64_t lordID, MessageReqType request, int64_t requestID)
{
    if (Mailbox* box = Find(moment.realm.Mailboxes, lordID))
        for (auto& [id, mail] : box->Mails)
            if (mail.Request == request && mail.RequestID == requestID)
                mail.RequestID = NONE;
}

std::optional<ChannelName> ChannelName::Parse(std::string_view text)
{
    if (text.size() < 3 || text[1] != '_')
        return std::nullopt;
    const std::optional<ChattingChannel> letter = ValueOf<ChattingChannel>(text.substr(0, 1));
    const std::optional<int> number = Text::ParseInt(text.substr(2));
    if (!letter || !number || *number < 0)
        return std::nullopt;
    return ChannelName{*letter, *number};
}

void Announce(const Moment& moment, ChannelName channel, ChattingMessageClass type, Phrase text, int64_t lordID)
{
    std::vector<ChatLine>& lines = moment.realm.Channels[channel.Key()].Lines;
    lines.push_back({moment.NewID(), type, lordID, std::move(text), moment.now});
    // `moment.now` can be in the past, so sort the lines by time. The IDs must stay in order too, because clients ask
    // for all lines after a certain ID.
    for (size_t i = lines.size() - 1; i > 0 && lines[i].Time < lines[i - 1].Time; --i)
    {
        std::swap(lines[i], lines[i - 1]);
        std::swap(lines[i].ID, lines[i - 1].ID);
    }
    if (lines.size() > MOST_LINES)
        lines.erase(lines.begin());
}

void Alert(const Moment& moment, int64_t lordID)
{
    if (PersonaOf(moment, lordID).IsLocal())
        return;
    // One new line in the lord's private channel is enough to alert the client, so the older lines are removed.
    const ChannelName channel{ChattingChannel::P, lordID};
    moment.realm.Channels.erase(channel.Key());
    Announce(moment, channel, ChattingMessageClass::ActionCheck, {0, Quoted("")});
}
} // namespace LocalServer
