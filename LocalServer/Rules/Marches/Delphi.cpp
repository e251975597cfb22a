// The texts that the lord of a shrine posts: the notice to the kingdom, and the promotion that other kingdoms see.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Shrines.h"

namespace LocalServer
{
namespace
{
// Whether the text that the player has written has the right length. `kind` is "Notice", or "Message" for a promotion.
bool IsFitText(const Turn& turn, const std::string& kind)
{
    const int length = Text::Length(turn.request.GetString(kind));
    return length >= turn.book.manage.GetInt("Shrine" + kind + "MinChar") &&
           length <= turn.book.manage.GetInt("Shrine" + kind + "MaxChar");
}

bool IsPromoted(const Seat& seat)
{
    return seat.holding.IsShrine() && DecreesOf(seat, seat.holding.Place.KingdomID).MessageTerm.IsRunning;
}

// Whether this text is posted already. To post it again is free, since the reply to the first request may have been
// lost.
bool IsPosted(const Turn& turn, const std::string& text, std::string Kingdom::*place)
{
    return DecreesOf(turn, turn.holding.Place.KingdomID).*place == text;
}

bool PayPrice(const Turn& turn, const char* priceKey)
{
    return PayDiamonds(turn, turn.book.manage.GetLong(priceKey));
}

Kingdom& OwnKingdom(const Turn& turn)
{
    return turn.realm.Kingdoms[turn.holding.Place.KingdomID];
}

SetShrineNoticeCBData::Code SetNotice(const Turn& turn)
{
    using Result = SetShrineNoticeCBData;
    const std::string notice = turn.request.GetString("Notice");
    if (!turn.holding.IsShrine())
        return Result::CHANGE_FAIL_INVALIDSHRINE;
    if (!IsFitText(turn, "Notice"))
        return Result::CHANGE_FAIL_INVALIDINPUT;
    if (!IsPosted(turn, notice, &Kingdom::Notice) && !PayPrice(turn, "ShrineNoticeDiaCount"))
        return Result::CHANGE_FAIL_DIAMOND;
    OwnKingdom(turn).Notice = notice;
    return Result::CHANGE_SUCCESS;
}

SetShrineMessageCBData::Code StartPromotion(const Turn& turn)
{
    using Result = SetShrineMessageCBData;
    const std::string message = turn.request.GetString("Message");
    if (!turn.holding.IsShrine())
        return Result::CHANGE_FAIL_INVALIDSHRINE;
    if (IsPromoted(turn))
        return Result::CHANGE_FAIL_ALREADY;
    if (!IsFitText(turn, "Message"))
        return Result::CHANGE_FAIL_INVALIDINPUT;
    if (!PayPrice(turn, "ShrineMessageDiaCount"))
        return Result::CHANGE_FAIL_DIAMOND;
    Kingdom& kingdom = Levy(turn);
    kingdom.Message = message;
    kingdom.MessageTerm = Task::From(turn.now, turn.book.manage.GetLong("ShrineMessageDurationTime"));
    return Result::CHANGE_SUCCESS;
}

ShrineMessageChangeCBData::Code EditPromotion(const Turn& turn)
{
    using Result = ShrineMessageChangeCBData;
    const std::string message = turn.request.GetString("Message");
    if (!turn.holding.IsShrine())
        return Result::CHANGE_FAIL_INVALIDSHRINE;
    if (!IsPromoted(turn))
        return Result::CHANGE_FAIL_NODATA;
    if (!IsFitText(turn, "Message"))
        return Result::CHANGE_FAIL_INVALIDINPUT;
    if (!IsPosted(turn, message, &Kingdom::Message) && !PayPrice(turn, "ShrineMessageChangeDiaCount"))
        return Result::CHANGE_FAIL_DIAMOND;
    OwnKingdom(turn).Message = message;
    return Result::CHANGE_SUCCESS;
}

ShrineMessageDelayCBData::Code ExtendPromotion(const Turn& turn)
{
    using Result = ShrineMessageDelayCBData;
    if (!turn.holding.IsShrine())
        return Result::DELAY_FAIL_INVALIDSHRINE;
    if (!IsPromoted(turn))
        return Result::DELAY_FAIL_INVALIDINPUT;
    if (!PayPrice(turn, "ShrineMessageDelayDiaCount"))
        return Result::DELAY_FAIL_DIAMOND;
    OwnKingdom(turn).MessageTerm.Seconds += turn.book.manage.GetLong("ShrineMessageDurationTime");
    return Result::DELAY_SUCCESS;
}

void AnswerPaid(Turn& turn, const char* key, int code)
{
    turn.reply[key] = code;
    WriteDiamonds(turn.reply, turn);
}

void CancelPromotion(Turn& turn)
{
    using Result = ShrineMessageDeleteCBData;
    if (IsPromoted(turn))
        Levy(turn).MessageTerm = {};
    turn.reply["DeleteResCode"] = turn.holding.IsShrine() ? Result::DELETE_SUCCESS : Result::DELETE_FAIL_INVALIDSHRINE;
}

void PromotionInfo(Turn& turn)
{
    const int64_t kingdomID = turn.holding.Place.KingdomID;
    const Kingdom& kingdom = DecreesOf(turn, kingdomID);
    const Task term = IsPromoted(turn) ? kingdom.MessageTerm : Task();
    int freeSites = 0, towns = 0, garrisons = 0;
    std::set<int64_t> lords;
    for (int index = 0; IsLand(kingdomID, index); ++index)
    {
        const Land land = LandAt(turn, {kingdomID, index});
        garrisons += land.type == KingdomLandType::MilitaryGarrison;
        if (land.type != KingdomLandType::Territory)
            continue;
        ++(land.holding ? towns : freeSites);
        if (land.holding)
            lords.insert(land.holding->OwnerID);
    }
    turn.reply["KingdomMessage"] = term.IsRunning ? kingdom.Message : "";
    turn.reply["PromotionStartTime"] = TimeText(term.Start);
    turn.reply["DurationTime"] = term.Seconds;
    turn.reply["EmptyTerrCount"] = freeSites;
    turn.reply["OccupyTerrCount"] = towns;
    turn.reply["OccupyGarrisonCount"] = garrisons;
    turn.reply["OccupyUserCount"] = lords.size();
}

const Settling PROMOTIONS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, kingdom] : moment.realm.Kingdoms)
            agenda.Add(kingdom.MessageTerm, id, [](const Moment&) {});
    });

const Rules RULES = {
    {SHRINE_NOTICE, [](Turn& turn) { AnswerPaid(turn, "ChangeResCode", SetNotice(turn)); }},
    {SHRINE_MESSAGE, [](Turn& turn) { AnswerPaid(turn, "ChangeResCode", StartPromotion(turn)); }},
    {SHRINE_MESSAGE_INFO, PromotionInfo},
    {SHRINE_MESSAGE_DELAY, [](Turn& turn) { AnswerPaid(turn, "DelayResCode", ExtendPromotion(turn)); }},
    {SHRINE_MESSAGE_DELETE, CancelPromotion},
    {SHRINE_MESSAGE_EDIT, [](Turn& turn) { AnswerPaid(turn, "ChangeResCode", EditPromotion(turn)); }},
};
} // namespace
} // namespace LocalServer
