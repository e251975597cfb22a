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

int TakeGifts(const Turn& turn)
{
    enum
    {
        DONE,
        TAKEN,
        NO_GIFT,
        HERO_SERVES = 4,
        NOT_IN_A_SHRINE,
        NO_STORAGE,
        NO_LINE
    };
    Mail* mail = FindMail(turn, turn.request.GetLong("MessageID"));
    if (!mail || mail->Gifts.empty())
        return NO_GIFT;
    if (mail->IsGiftTaken)
        return TAKEN;
    if (turn.holding.IsShrine() && std::ranges::any_of(mail->Gifts, NeedsTown, &Reward::RewardType))
        return NOT_IN_A_SHRINE;
    // If the lord is at an army base, the item goes to the lord's primary town, so the room is needed there.
    if (const Reward* item = GiftOf(*mail, Resource::HeroItem); item && !HasRoomFor(Boosted(turn), item->RewardTarget))
        return NO_STORAGE;
    if (const Reward* hero = GiftOf(*mail, Resource::TakeHeroCard))
    {
        if (HasHired(turn, hero->RewardTarget))
            return HERO_SERVES;
        if (HiredCount(turn) >= HiringLimit(turn))
            return NO_LINE;
        Count(turn, QuestEndType::HiredHeroGrade, 1, Get(turn.book.heroes, hero->RewardTarget).Grade);
    }
    mail->IsGiftTaken = true;
    Grant(turn, mail->Gifts);
    return DONE;
}

void Gift(Turn& turn)
{
    turn.reply["GiftResCode"] = TakeGifts(turn);
    turn.reply["HiredLogID"] = turn.request.GetLong("MessageID");
    WriteBoosts(turn.reply, turn);
    WriteItems(turn.reply, turn);
}

// ---- Exchanging a hero for diamonds

int ExchangeHero(const Turn& turn)
{
    enum
    {
        DONE,
        NO_HERO,
        TAKEN,
        DOES_NOT_SERVE
    };
    Mail* mail = FindMail(turn, turn.request.GetLong("MessageID"));
    const Reward* hero = mail ? GiftOf(*mail, Resource::TakeHeroCard) : nullptr;
    if (!hero)
        return NO_HERO;
    if (mail->IsGiftTaken)
        return TAKEN;
    if (!HasHired(turn, hero->RewardTarget))
        return DOES_NOT_SERVE;
    mail->IsGiftTaken = true;
    for (const Json& row : turn.book.manage.GetList("ChangeTempleHeroList"))
        if (row.GetInt("HeroGrade") == Get(turn.book.heroes, hero->RewardTarget).Grade)
            Grant(turn, Resource::Diamond, row.GetInt("DiamondCount"));
    return DONE;
}

void Exchange(Turn& turn)
{
    turn.reply["ResellResCode"] = ExchangeHero(turn);
    WriteDiamonds(turn.reply, turn);
}

// ---- Keeping and deleting mail

int KeepMail(const Turn& turn)
{
    enum
    {
        DONE,
        FULL,
        NO_SUCH_MAIL
    };
    Mail* mail = FindMail(turn, turn.request.GetLong("MessageID"));
    if (!mail || mail->IsKept)
        return NO_SUCH_MAIL;
    if (std::ssize(MailOf(turn, std::mem_fn(&Mail::IsKept))) >= turn.book.manage.GetInt("MessageMaxCountToKeep"))
        return FULL;
    mail->IsKept = true;
    return DONE;
}

void Keep(Turn& turn)
{
    turn.reply["KeepResCode"] = KeepMail(turn);
}

// Deletes all these mails, or none if one of them has a gift that isn't taken yet. Mails that no longer exist are
// ignored.
void Delete(Turn& turn)
{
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
    turn.reply["DeleteResCode"] = int(isRefused);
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

// Sends the letter and returns the writer's copy, or null if the letter is refused. An empty `addressee` means that
// there is nobody to write to.
Mail* Send(Turn& turn, const std::string& addressee, const Readers& readers)
{
    enum
    {
        DONE,
        NOBODY,
        BAD_TEXT
    };
    const std::string title = Text::Trim(turn.request.GetString("MessageTitle"));
    const std::string text = Text::Trim(turn.request.GetString("MessageContents"));
    const bool isBad =
        title.empty() || text.empty() || Text::Length(title) > LONGEST_TITLE || Text::Length(text) > LONGEST_LETTER;
    const int code = addressee.empty() ? NOBODY : isBad ? BAD_TEXT : DONE;
    turn.reply["SendResCode"] = code;
    WriteSilence(turn.reply, turn.conditions);
    if (code != DONE)
        return nullptr;

    Mail letter = MailFrom(turn.lord, MessageType::User, {0, title}, {{0, text}});
    Deliver(turn, readers, letter);
    // This is the writer's own copy of the letter. In such a copy, the client shows `Sender` as the receiver.
    letter.Type = MessageType::Sended;
    letter.State = MessageState::Old;
    letter.Sender = Quoted(addressee);
    return &SendMail(turn, turn.lord.ID, letter);
}

void Write(Turn& turn)
{
    Lord* reader = LordNamed(turn, turn.request.GetString("TargetNickName"));
    Mail* copy = Send(turn, reader ? reader->Name : "", {reader ? reader->ID : NONE});
    if (!copy)
        return;
    // With an `Addressee`, the client's mail screen offers to write to the same lord again. Letters to a guild or a
    // family have no `Addressee`.
    copy->Addressee = reader->Name;
    if (reader == &turn.lord)
        return;
    // A quest counts the letters to lords in the writer's kingdom. If the writer is at an army base, that is the
    // kingdom of the writer's primary town.
    const int64_t city = Boosted(turn).holding.Place.KingdomID;
    const auto isNear = [&](const Holding* town) { return town->Place.KingdomID == city; };
    if (std::ranges::any_of(turn.realm.HoldingsOf(*reader), isNear))
        Count(turn, QuestEndType::MsgSendSameKingdomCount);
}

void WriteToGuild(Turn& turn)
{
    const Guild* guild = GuildOf(turn);
    Send(turn, guild && guild->ID == turn.request.GetLong("TargetGuildID") ? guild->Name : "", GuildMates(turn));
}

void WriteToFamily(Turn& turn)
{
    Readers family;
    for (const Lord* kin : FamilyOf(turn, turn.lord.ID))
        family.push_back(kin->ID);
    if (Mail* copy = Send(turn, family.empty() ? "" : turn.lord.Name, family))
        copy->Sender = Named(Says::Crew);
}

// Forwards a mail without its gifts, and without its question (`Mail::Request`), which only the first reader can
// answer.
int ForwardMail(const Turn& turn)
{
    enum
    {
        DONE,
        NOBODY,
        NO_SUCH_MAIL,
        UNABLE
    };
    const Mail* mail = FindMail(turn, turn.request.GetLong("MessageID"));
    const Readers readers = turn.request.GetEnum<MessageTarget>("TargetType") == MessageTarget::Guild
                                ? GuildMates(turn)
                                : LordCalled(turn, turn.request.GetString("TargetValue"));
    if (readers.empty() || readers[0] == turn.lord.ID)
        return NOBODY;
    if (!mail)
        return NO_SUCH_MAIL;
    if (mail->Type == MessageType::Sended || mail->Type == MessageType::RequestSubmit)
        return UNABLE;
    Mail copy = MailFrom(turn.lord, MessageType::Foward, mail->Title, mail->Body);
    copy.Addressee = turn.lord.Name;
    copy.Image = mail->Image;
    copy.Counts = mail->Counts;
    copy.Battle = mail->Battle;
    Deliver(turn, readers, copy);
    return DONE;
}

void Forward(Turn& turn)
{
    turn.reply["ForwardingResCode"] = ForwardMail(turn);
}

// ---- Requests and the functions that answer them

const Rules RULES = {{MESSAGE_COUNT, Counts},         {MESSAGE_LIST, Inbox},
                     {MESSAGE_DETAIL_INFO, Read},     {MESSAGE_GIFT, Gift, {"GiftResCode", 3}},
                     {MESSAGE_GIFT_RESELL, Exchange}, {MESSAGE_BATTLE_LOG_INFO, BattleLog},
                     {MESSAGE_SEND, Write},           {MESSAGE_DELETE, Delete},
                     {MESSAGE_KEEP_LIST, Kept},       {MESSAGE_KEEP, Keep},
                     {MESSAGE_FOWARDING, Forward},    {GUILD_MESSAGE_SEND, WriteToGuild},
                     {FAMILY_MSG_SEND, WriteToFamily}};
} // namespace
} // namespace LocalServer
