#include "LocalServer/Wire/Mail.h"

#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Wire/Pages.h"

namespace LocalServer
{
namespace
{
// Sent in place of a log's ID if there was no fight, because nobody defended the land.
constexpr int64_t WON_UNFOUGHT = -2;
constexpr int64_t LOST_UNFOUGHT = -3;

int64_t LogOf(const Mail& mail)
{
    if (!mail.Battle)
        return NONE;
    if (!mail.Battle->Defender.Fighters.empty())
        return mail.ID;
    return mail.Type == MessageType::AttackEnemy ? LOST_UNFOUGHT : WON_UNFOUGHT;
}
} // namespace

void WriteMailCounts(Json& reply, const Seat& seat)
{
    std::map<std::array<int, 3>, int> counts;
    if (const Mailbox* box = Find(seat.realm.Mailboxes, seat.lord.ID))
        for (const auto& [id, mail] : box->Mails)
            if (!mail.IsKept)
                ++counts[{IsImportant(mail), int(mail.Type), int(StateOf(mail))}];
    reply["MessageCountList"] = ListOf(counts,
                                       [](const auto& entry)
                                       {
                                           return Json::Object({{"MessageGroupType", entry.first[0]},
                                                                {"MessageType", entry.first[1]},
                                                                {"MessageState", entry.first[2]},
                                                                {"MessageCount", entry.second}});
                                       });
}

Json MailRow(const Mail& mail)
{
    const auto giftRow = [&](const Reward& gift)
    {
        return Json::Object({{"GiftType", int(gift.RewardType)},
                             {"GiftCount", gift.RewardCount},
                             {"GiftTarget", gift.RewardTarget},
                             {"GiftReplaceTarget", gift.ReplaceTarget},
                             {"GiftState", int(mail.IsGiftTaken)}});
    };
    return Json::Object({{"MessageID", mail.ID},
                         {"MessageType", int(mail.Type)},
                         {"MessageState", int(StateOf(mail))},
                         {"SenderID", mail.SenderID},
                         {"SenderNickNameValue", mail.Sender},
                         {"TargetNickName", mail.Addressee},
                         {"TitleFmID", mail.Title.FormatID},
                         {"TitleValue", mail.Title.Value},
                         {"CreatedTime", TimeText(mail.Time)},
                         {"MessageGiftList", ListOf(mail.Gifts, giftRow)}});
}

void WriteMailDetail(Json& reply, const Mail& mail)
{
    reply["MessageImageType"] = int(mail.Image);
    reply["MessageState"] = int(mail.State);
    reply["LogID"] = LogOf(mail);
    reply["RequestType"] = int(mail.Request);
    reply["RequestValue1"] = mail.RequestID;
    reply["ContentsFmList"] = ListOf(mail.Body,
                                     [](const Phrase& phrase) {
                                         return Json::Object({{"FmID", phrase.FormatID}, {"FmValue", phrase.Value}});
                                     });
    reply["MessageItemList"] =
        ListOf(mail.Counts,
               [](const auto& entry) {
                   return Json::Object({{"MessageItemType", int(entry.first)}, {"MessageItemCount", entry.second}});
               });
}

void WriteSilence(Json& reply, const Conditions& conditions)
{
    reply["ChattingEndTime"] = TimeText(conditions.chatBanEnd);
    reply["MessageEndTime"] = TimeText({});
}

void WriteChat(Json& reply, const Moment& moment, ChannelName name, int64_t lastID)
{
    reply["MessageList"] = Json::List();
    const Channel* channel = Find(moment.realm.Channels, name.Key());
    if (!channel)
        return;
    for (const ChatLine& line : channel->Lines)
    {
        if (line.ID <= lastID)
            continue;
        const Lord* lord = Find(moment.realm.Lords, line.LordID);
        const int grade = lord ? PositionGrade(moment, *lord) : -1;
        reply["MessageList"].Add(Json::Object({{"MessageID", line.ID},
                                               {"NickName", lord ? lord->Name : ""},
                                               {"Country", PersonaOf(moment, line.LordID).Country},
                                               {"MessageClass", int(line.Class)},
                                               {"ContentsFmID", line.Text.FormatID},
                                               {"Contents", line.Text.Value},
                                               {"CreatedTime", TimeText(line.Time)},
                                               {"PositionGrade", grade},
                                               {"PositionGradeFmID", lord ? Named(Says::Grade + grade) : ""}}));
    }
}
} // namespace LocalServer
