// Reading mail, taking its gifts, keeping, deleting, writing and forwarding it.

#include "LocalServer/Wire/Mail.h"

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/BattleLog.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Pages.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Network/Http/Protocol/Mail.h"

namespace LocalServer
{
namespace
{
constexpr int MAILS_ON_A_PAGE = 12;
constexpr int LONGEST_TITLE = 100;
constexpr int LONGEST_LETTER = 2000;

// The lord's mails for which `keep` returns true, the newest first.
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

Mail* FindMail(const Seat& seat, int64_t id)
{
    Mailbox* box = Find(seat.realm.Mailboxes, seat.lord.ID);
    return box ? Find(box->Mails, id) : nullptr;
}

Mail& OwnMail(const Turn& turn, std::string_view key)
{
    return Get(Get(turn.realm.Mailboxes, turn.lord.ID).Mails, turn.request.GetLong(key));
}

// ---- Reading mail

void DropExpired(const Seat& seat)
{
    const DateTime oldest = seat.now.AddSeconds(-seat.book.manage.GetInt("UserMessageDurationTime"));
    if (Mailbox* box = Find(seat.realm.Mailboxes, seat.lord.ID))
        std::erase_if(box->Mails,
                      [&](const auto& entry) { return !entry.second.IsKept && entry.second.Time < oldest; });
}

void Counts(Turn& turn)
{
    DropExpired(turn);
    WriteMailCounts(turn.reply, turn);
}

void Inbox(Turn& turn)
{
    DropExpired(turn);
    const bool isImportant = turn.request.GetEnum<MessageGroupType>("MessageGroupType") == MessageGroupType::Important;
    WritePage(
        turn.reply, turn.request, "MessageList", "MessageCount",
        MailOf(turn, [&](const Mail& mail) { return !mail.IsKept && IsImportant(mail) == isImportant; }),
        [](Mail* mail)
        {
            // The row is written first, so that the mail still appears as new this time.
            Json row = MailRow(*mail);
            mail->State = std::max(mail->State, MessageState::Listed);
            return row;
        },
        MAILS_ON_A_PAGE);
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
    WriteBattleLog(turn.reply, *mail.Battle, turn.book);
}

// ---- Gifts in mail

const Reward* GiftOf(const Mail& mail, Resource type)
{
    const auto gift = std::ranges::find(mail.Gifts, type, &Reward::RewardType);
    return gift == mail.Gifts.end() ? nullptr : &*gift;
}

// Even a full warehouse takes an item that can be added to a stack.
bool HasRoomFor(const Seat& store, int itemID)
{
    return std::ssize(store.holding.Items) < WarehouseLimit(store) ||
           (!IsEquipment(store.book, itemID) && std::ranges::count(store.holding.Items, itemID, &Item::ItemID) > 0);
}

MessageGiftCBData::Code TakeGifts(const Turn& turn)
{
    using Result = MessageGiftCBData;
    Mail* mail = FindMail(turn, turn.request.GetLong("MessageID"));
    if (!mail || mail->Gifts.empty())
        return Result::GIFT_FAIL_INVALID;
    if (mail->IsGiftTaken)
        return Result::GIFT_FAIL_ALREADY;
    if (turn.holding.IsShrine() && std::ranges::any_of(mail->Gifts, NeedsTown, &Reward::RewardType))
        return Result::GIFT_FAIL_RECEVEDSHRINE;
    // If the lord is at an army base, the item goes to the lord's primary town, so the room is needed there.
    if (const Reward* item = GiftOf(*mail, Resource::HeroItem); item && !HasRoomFor(Boosted(turn), item->RewardTarget))
        return Result::GIFT_FAIL_LACKSTORAGE;
    if (const Reward* hero = GiftOf(*mail, Resource::TakeHeroCard))
    {
        if (HasHired(turn, hero->RewardTarget))
            return Result::GIFT_FAIL_DUPLICATEHERO;
        if (HiredCount(turn) >= HiringLimit(turn))
            return Result::GIFT_FAIL_UNABLEHIREHERO;
        Count(turn, QuestEndType::HiredHeroGrade, 1, Get(turn.book.heroes, hero->RewardTarget).Grade);
    }
    mail->IsGiftTaken = true;
    Grant(turn, mail->Gifts);
    return Result::GIFT_SUCCESS;
}

void Gift(Turn& turn)
{
    turn.reply["GiftResCode"] = TakeGifts(turn);
    turn.reply["HiredLogID"] = turn.request.GetLong("MessageID");
    WriteBoosts(turn.reply, turn);
    WriteItems(turn.reply, turn);
}

// ---- Exchanging a hero for diamonds

MessageGiftResellCBData::Code ExchangeHero(const Turn& turn)
{
    using Result = MessageGiftResellCBData;
    Mail* mail = FindMail(turn, turn.request.GetLong("MessageID"));
    const Reward* hero = mail ? GiftOf(*mail, Resource::TakeHeroCard) : nullptr;
    if (!hero)
        return Result::RESELL_FAIL_NOREWARD;
    if (mail->IsGiftTaken)
        return Result::RESELL_FAIL_ALREADY;
    if (!HasHired(turn, hero->RewardTarget))
        return Result::RESELL_FAIL_CANTSELL;
    mail->IsGiftTaken = true;
    for (const Json& row : turn.book.manage.GetList("ChangeTempleHeroList"))
        if (row.GetInt("HeroGrade") == Get(turn.book.heroes, hero->RewardTarget).Grade)
            Grant(turn, Resource::Diamond, row.GetInt("DiamondCount"));
    return Result::RESELL_SUCCESS;
}

void Exchange(Turn& turn)
{
    turn.reply["ResellResCode"] = ExchangeHero(turn);
    WriteDiamonds(turn.reply, turn);
}

// ---- Keeping and deleting mail

MessageKeepCBData::Code KeepMail(const Turn& turn)
{
    using Result = MessageKeepCBData;
    Mail* mail = FindMail(turn, turn.request.GetLong("MessageID"));
    if (!mail || mail->IsKept)
        return Result::KEEP_FAIL_INVALID;
    if (std::ssize(MailOf(turn, std::mem_fn(&Mail::IsKept))) >= turn.book.manage.GetInt("MessageMaxCountToKeep"))
        return Result::KEEP_FAIL_MAXCOUNT;
    mail->IsKept = true;
    return Result::KEEP_SUCCESS;
}

void Keep(Turn& turn)
{
    turn.reply["KeepResCode"] = KeepMail(turn);
}

// Deletes all these mails, or none if one of them has a gift that isn't taken yet. Mails that no longer exist are
// ignored.
void Delete(Turn& turn)
{
    using Result = MessageDeleteCBData;
    const auto& ids = turn.request.GetList("MessageIDList");
    const auto holdsGift = [&](const Json& id)
    {
        const Mail* mail = FindMail(turn, id.AsLong());
        return mail && HasGift(*mail);
    };
    const bool isRefused = std::ranges::any_of(ids, holdsGift);
    if (!isRefused)
        for (const Json& id : ids)
            turn.realm.Mailboxes[turn.lord.ID].Mails.erase(id.AsLong());
    turn.reply["DeleteResCode"] = isRefused ? Result::DELETE_FAIL_INVALID : Result::DELETE_SUCCESS;
    WriteMailCounts(turn.reply, turn);
}

// ---- Writing and forwarding mail

using Readers = std::vector<int64_t>;

Readers LordCalled(const Turn& turn, const std::string& name)
{
    const Lord* lord = LordNamed(turn, name);
    return lord ? Readers{lord->ID} : Readers{};
}

Readers GuildMates(const Turn& turn)
{
    Readers mates;
    for (const auto& [id, lord] : turn.realm.Lords)
        if (id != turn.lord.ID && AreGuildMates(turn, turn.lord.ID, id))
            mates.push_back(id);
    return mates;
}

void Deliver(const Turn& turn, const Readers& readers, const Mail& mail)
{
    for (const int64_t id : readers)
        SendMail(turn, id, mail);
}

// The letter in the request, or nothing if its title or its text is empty or too long.
std::optional<Mail> WrittenLetter(const Turn& turn)
{
    const std::string title = Text::Trim(turn.request.GetString("MessageTitle"));
    const std::string text = Text::Trim(turn.request.GetString("MessageContents"));
    if (title.empty() || text.empty() || Text::Length(title) > LONGEST_TITLE || Text::Length(text) > LONGEST_LETTER)
        return std::nullopt;
    return MailFrom(turn.lord, MessageType::User, {0, title}, {{0, text}});
}

// Sends the letter, and returns the writer's own copy. In such a copy, the client shows `Sender` as the receiver.
Mail& Send(const Turn& turn, Mail letter, const Readers& readers, const std::string& receiver)
{
    Deliver(turn, readers, letter);
    letter.Type = MessageType::Sended;
    letter.State = MessageState::Old;
    letter.Sender = receiver;
    return SendMail(turn, turn.lord.ID, letter);
}

MessageSendCBData::Code Write(const Turn& turn)
{
    using Result = MessageSendCBData;
    Lord* reader = LordNamed(turn, turn.request.GetString("TargetNickName"));
    const std::optional<Mail> letter = WrittenLetter(turn);
    if (!reader)
        return Result::SEND_FAIL_INVALID_NICKNAME;
    if (!letter)
        return Result::SEND_FAIL_INVALID_CONTENTS;
    // With an `Addressee`, the client's mail screen offers to write to the same lord again. Letters to a guild or a
    // family have no `Addressee`.
    Send(turn, *letter, {reader->ID}, Quoted(reader->Name)).Addressee = reader->Name;
    // A quest counts the letters to lords in the writer's kingdom. If the writer is at an army base, that is the
    // kingdom of the writer's primary town.
    const int64_t city = Boosted(turn).holding.Place.KingdomID;
    const auto isNear = [&](const Holding* town) { return town->Place.KingdomID == city; };
    if (reader != &turn.lord && std::ranges::any_of(turn.realm.HoldingsOf(*reader), isNear))
        Count(turn, QuestEndType::MsgSendSameKingdomCount);
    return Result::SEND_SUCCESS;
}

GuildMessageSendCBData::Code WriteToGuild(const Turn& turn)
{
    using Result = GuildMessageSendCBData;
    const Guild* guild = GuildOf(turn);
    const std::optional<Mail> letter = WrittenLetter(turn);
    if (!guild || guild->ID != turn.request.GetLong("TargetGuildID"))
        return Result::SEND_FAIL_INVALIDGUILD;
    if (!letter)
        return Result::SEND_FAIL_INVALIDDATA;
    Send(turn, *letter, GuildMates(turn), Quoted(guild->Name));
    return Result::SEND_SUCCESS;
}

FamilyMessageSendCBData::Code WriteToFamily(const Turn& turn)
{
    using Result = FamilyMessageSendCBData;
    Readers family;
    for (const Lord* kin : FamilyOf(turn, turn.lord.ID))
        family.push_back(kin->ID);
    const std::optional<Mail> letter = WrittenLetter(turn);
    if (family.empty())
        return Result::SEND_FAIL_INVALIDFAMILY;
    if (!letter)
        return Result::SEND_FAIL_INVALIDDATA;
    Send(turn, *letter, family, Named(Says::Crew));
    return Result::SEND_SUCCESS;
}

void AnswerWriter(Turn& turn, int code)
{
    turn.reply["SendResCode"] = code;
    WriteSilence(turn.reply, turn.conditions);
}

// Nobody would read the message. The server list says so, so no client sends one. Clients don't know the code 3: they
// would say that the server can't process the request, and keep what the player has written.
void WriteToSupport(Turn& turn)
{
    turn.reply["SendResCode"] = 3;
}

// Forwards a mail without its gifts, and without its question (`Mail::Request`), which only the first reader can
// answer.
MessageForwardingCBData::Code ForwardMail(const Turn& turn)
{
    using Result = MessageForwardingCBData;
    const Mail* mail = FindMail(turn, turn.request.GetLong("MessageID"));
    const Readers readers = turn.request.GetEnum<MessageTarget>("TargetType") == MessageTarget::Guild
                                ? GuildMates(turn)
                                : LordCalled(turn, turn.request.GetString("TargetValue"));
    if (readers.empty() || readers[0] == turn.lord.ID)
        return Result::FORWARD_FAIL_INVALID_TARGET;
    if (!mail)
        return Result::FORWARD_FAIL_INVALID_MESSAGE;
    if (mail->Type == MessageType::Sended || mail->Type == MessageType::RequestSubmit)
        return Result::FORWARD_FAIL_UNABLE;
    Mail copy = MailFrom(turn.lord, MessageType::Foward, mail->Title, mail->Body);
    copy.Addressee = turn.lord.Name;
    copy.Image = mail->Image;
    copy.Counts = mail->Counts;
    copy.Battle = mail->Battle;
    Deliver(turn, readers, copy);
    return Result::FORWARD_SUCCESS;
}

void Forward(Turn& turn)
{
    turn.reply["ForwardingResCode"] = ForwardMail(turn);
}

// ---- Requests and the functions that answer them

const Rules RULES = {
    {MESSAGE_COUNT, Counts},
    {MESSAGE_LIST, Inbox},
    {MESSAGE_DETAIL_INFO, Read},
    {MESSAGE_GIFT, Gift, {"GiftResCode", MessageGiftCBData::GIFT_FAIL_INVALIDSHRINE}},
    {MESSAGE_GIFT_RESELL, Exchange},
    {MESSAGE_BATTLE_LOG_INFO, BattleLog},
    {MESSAGE_SEND, [](Turn& turn) { AnswerWriter(turn, Write(turn)); }},
    {MESSAGE_DELETE, Delete},
    {MESSAGE_KEEP_LIST, Kept},
    {MESSAGE_KEEP, Keep},
    {MESSAGE_FOWARDING, Forward},
    {GUILD_MESSAGE_SEND, [](Turn& turn) { AnswerWriter(turn, WriteToGuild(turn)); }},
    {FAMILY_MSG_SEND, [](Turn& turn) { AnswerWriter(turn, WriteToFamily(turn)); }},
    {CUSTOMER_MESSAGE, WriteToSupport},
};
} // namespace
} // namespace LocalServer
