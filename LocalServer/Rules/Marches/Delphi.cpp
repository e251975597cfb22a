// The texts that the lord of a shrine posts: the notice to the kingdom, and the promotion that other kingdoms see.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"

namespace LocalServer
{
namespace
{
enum Code
{
    DONE,
    NO_SHRINE,
    BAD_INPUT,
    TOO_FEW_DIAMONDS,
    // A promotion can only begin while no other is running, and can only be changed while it is running.
    WRONG_TIME
};

// Checks the length of the text that the player has written. `kind` is "Notice", or "Message" for a promotion.
Code TextFault(const Turn& turn, const std::string& kind)
{
    const int length = Text::Length(turn.request.GetString(kind));
    const bool fits = length >= turn.book.manage.GetInt("Shrine" + kind + "MinChar") &&
                      length <= turn.book.manage.GetInt("Shrine" + kind + "MaxChar");
    return fits ? DONE : BAD_INPUT;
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

Code TryToPay(const Turn& turn, const char* priceKey, Code fault, bool isFree)
{
    if (!turn.holding.IsShrine())
        return NO_SHRINE;
    if (fault != DONE)
        return fault;
    return isFree || PayDiamonds(turn, turn.book.manage.GetLong(priceKey)) ? DONE : TOO_FEW_DIAMONDS;
}

// Takes the price, unless there is a fault, and writes the result code. Returns the kingdom, so that the caller can
// change it. Returns null if nothing was bought.
Kingdom* Buy(Turn& turn, const char* codeKey, const char* priceKey, Code fault, bool isFree = false)
{
    const Code code = TryToPay(turn, priceKey, fault, isFree);
    turn.reply[codeKey] = int(code);
    WriteDiamonds(turn.reply, turn);
    return code == DONE ? &turn.realm.Kingdoms[turn.holding.Place.KingdomID] : nullptr;
}

void SetNotice(Turn& turn)
{
    const std::string notice = turn.request.GetString("Notice");
    if (Kingdom* kingdom = Buy(turn, "ChangeResCode", "ShrineNoticeDiaCount", TextFault(turn, "Notice"),
                               IsPosted(turn, notice, &Kingdom::Notice)))
        kingdom->Notice = notice;
}

void StartPromotion(Turn& turn)
{
    const Code fault = IsPromoted(turn) ? WRONG_TIME : TextFault(turn, "Message");
    if (Kingdom* kingdom = Buy(turn, "ChangeResCode", "ShrineMessageDiaCount", fault))
    {
        kingdom->Message = turn.request.GetString("Message");
        Levy(turn).MessageTerm = Task::From(turn.now, turn.book.manage.GetLong("ShrineMessageDurationTime"));
    }
}

void EditPromotion(Turn& turn)
{
    const Code fault = IsPromoted(turn) ? TextFault(turn, "Message") : WRONG_TIME;
    const std::string message = turn.request.GetString("Message");
    if (Kingdom* kingdom = Buy(turn, "ChangeResCode", "ShrineMessageChangeDiaCount", fault,
                               IsPosted(turn, message, &Kingdom::Message)))
        kingdom->Message = message;
}

void ExtendPromotion(Turn& turn)
{
    if (Kingdom* kingdom = Buy(turn, "DelayResCode", "ShrineMessageDelayDiaCount", IsPromoted(turn) ? DONE : BAD_INPUT))
        kingdom->MessageTerm.Seconds += turn.book.manage.GetLong("ShrineMessageDurationTime");
}

void CancelPromotion(Turn& turn)
{
    if (IsPromoted(turn))
        Levy(turn).MessageTerm = {};
    turn.reply["DeleteResCode"] = int(turn.holding.IsShrine() ? DONE : NO_SHRINE);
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

const Rules RULES = {{SHRINE_NOTICE, SetNotice},
                     {SHRINE_MESSAGE, StartPromotion},
                     {SHRINE_MESSAGE_INFO, PromotionInfo},
                     {SHRINE_MESSAGE_DELAY, ExtendPromotion},
                     {SHRINE_MESSAGE_DELETE, CancelPromotion},
                     {SHRINE_MESSAGE_EDIT, EditPromotion}};
} // namespace
} // namespace LocalServer
