// The rewards for sharing a success and for watching an advert. They come as gifts by mail, since the client doesn't
// read them from the replies.

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Rules.h"
#include "Project/Network/Http/Protocol/Community.h"

namespace LocalServer
{
namespace
{
// Gives the reward for sharing a success. The lord gets the reward for each "FBBoastID" only once.
void ClaimShare(Turn& turn)
{
    using Result = FBBoastRewardReceiveCBData;
    const int boastID = turn.request.GetInt("FBBoastID");
    const std::vector<Json>& rows = turn.book.manage.GetList("FaceBookBoastList");
    const auto boast = std::ranges::find(rows, boastID, [](const Json& row) { return row.GetInt("FBBoastID"); });

    const Result::Code code = boast == rows.end()                  ? Result::RECEIVE_FAIL_INVALID
                              : turn.lord.Boasts.contains(boastID) ? Result::RECEIVE_FAIL_ALREADY
                                                                   : Result::RECEIVE_SUCCESS;
    turn.reply["ReceiveResCode"] = code;
    if (code != Result::RECEIVE_SUCCESS)
        return;
    turn.lord.Boasts.insert(boastID);
    SendGift(turn, Says::ShareGiftTitle, FromJson<Reward>(*boast));
}

int64_t AdvertPause(const Book& book)
{
    return book.rules.GetLong("AdvertSeconds");
}

Reward AdvertReward(const Book& book)
{
    return {.RewardType = Resource::Diamond, .RewardCount = book.rules.GetLong("AdvertDiamonds")};
}

bool IsAdvertDue(const Seat& seat)
{
    return seat.lord.Advert.IsNone() || seat.now >= seat.lord.Advert.AddSeconds(double(AdvertPause(seat.book)));
}

void WriteAdvertTime(Turn& turn)
{
    Write(turn.reply, {{"ADTime", TimeText(turn.lord.Advert)}, {"ADInterval", AdvertPause(turn.book)}});
}

void OfferAdvert(Turn& turn)
{
    using Result = AdvertisementRewardInfoCBData;
    turn.reply = RewardRow(AdvertReward(turn.book));
    turn.reply["RewardResCode"] = IsAdvertDue(turn) ? Result::REWARD_SUCCESS : Result::REWARD_FAIL_COOLTIME;
    WriteAdvertTime(turn);
}

void ClaimAdvert(Turn& turn)
{
    using Result = AdvertisementRewardReceiveCBData;
    const bool isDue = IsAdvertDue(turn);
    if (isDue)
    {
        turn.lord.Advert = turn.now;
        SendGift(turn, Says::AdvertGiftTitle, AdvertReward(turn.book));
    }
    turn.reply["ReceiveResCode"] = isDue ? Result::RECEIVE_SUCCESS : Result::RECEIVE_FAIL_INVALID;
    WriteAdvertTime(turn);
}

const Rules RULES = {
    {FB_BOAST_REWARD_RECEIVE, ClaimShare}, {AD_REWARD_INFO, OfferAdvert}, {AD_REWARD_RECEIVE, ClaimAdvert}};
} // namespace
} // namespace LocalServer
