// Reading mail, and writing a letter.

#include "LocalServer/Wire/Mail.h"

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/BattleLog.h"
#include "LocalServer/Wire/Pages.h"

namespace LocalServer
{
namespace
{
constexpr int LONGEST_TITLE = 100;
constexpr int LONGEST_LETTER = 2000;

// The newest first.
template <class Keep>
std::vector<Mail*> MailOf(const Seat& seat, Keep keep)
{
    std::vector<Mail*> mails;
    if (Mailbox* box = Find(seat.realm.Mailboxes, seat.lord.ID))
        for (auto& [id, mail] : box->Mails)
            if (keep(mail))
                mails.push_back(&mail);
    std::ranges::sort(mails, std::greater(), [](const Mail* mail) { return std::pair(mail->Time, mail->ID); });
    return mails;
}

Mail& OwnMail(const Turn& turn, std::string_view key)
{
    return Get(Get(turn.realm.Mailboxes, turn.lord.ID).Mails, turn.request.GetLong(key));
}

void Counts(Turn& turn)
{
    WriteMailCounts(turn.reply, turn);
}

void Inbox(Turn& turn)
{
    const bool isImportant = turn.request.GetEnum<MessageGroupType>("MessageGroupType") == MessageGroupType::Important;
    WritePage(turn.reply, turn.request, "MessageList", "MessageCount",
              MailOf(turn, [&](const Mail& mail) { return !mail.IsKept && IsImportant(mail) == isImportant; }),
              [](Mail* mail)
              {
                  // This once it is still shown as new.
                  Json row = MailRow(*mail);
                  mail->State = std::max(mail->State, MessageState::Listed);
                  return row;
              });
    WriteMailCounts(turn.reply, turn);
}

void Kept(Turn& turn)
{
    turn.reply["MessageList"] = ListOf(MailOf(turn, [](const Mail& mail) { return mail.IsKept; }),
                                       [](const Mail* mail) { return MailRow(*mail); });
}

void Read(Turn& turn)
{
    Mail& mail = OwnMail(turn, "MessageID");
    mail.State = MessageState::Old;
    WriteMailDetail(turn.reply, mail);
    WriteMailCounts(turn.reply, turn);
}

void BattleLog(Turn& turn)
{
    const Mail& mail = OwnMail(turn, "LogID");
    if (!mail.Battle)
        throw BadRequest("the mail tells of no battle");
    WriteBattleLog(turn.reply, *mail.Battle, turn.book.Chapter<Tactics>());
}

int Send(const Turn& turn)
{
    enum
    {
        DONE,
        NO_SUCH_LORD,
        BAD_TEXT,
        BLOCKED
    };
    Lord* reader = LordNamed(turn, turn.request.GetString("TargetNickName"));
    const std::string title = Text::Trim(turn.request.GetString("MessageTitle"));
    const std::string text = Text::Trim(turn.request.GetString("MessageContents"));
    if (!reader)
        return NO_SUCH_LORD;
    if (title.empty() || text.empty() || Text::Length(title) > LONGEST_TITLE || Text::Length(text) > LONGEST_LETTER)
        return BAD_TEXT;
    if (std::ranges::count(PersonaOf(turn, reader->ID).BlockedIDs, turn.lord.ID))
        return BLOCKED;

    Mail letter = MailFrom(turn.lord, MessageType::User, {0, title}, {{0, text}});
    letter.Addressee = reader->Name;
    SendMail(turn, reader->ID, letter);
    letter.Type = MessageType::Sended;
    letter.State = MessageState::Old;
    SendMail(turn, turn.lord.ID, letter);
    const auto isNear = [&](const Holding* town) { return town->Place.KingdomID == turn.holding.Place.KingdomID; };
    if (reader != &turn.lord && std::ranges::any_of(turn.realm.HoldingsOf(*reader), isNear))
        Count(turn, QuestEndType::MsgSendSameKingdomCount);
    return DONE;
}

void Write(Turn& turn)
{
    turn.reply["SendResCode"] = Send(turn);
    WriteSilence(turn.reply);
}

const Rules RULES = {{2000, Counts}, {2001, Inbox}, {2002, Read}, {2005, BattleLog}, {2010, Write}, {2020, Kept}};
} // namespace
} // namespace LocalServer
