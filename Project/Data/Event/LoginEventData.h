#pragma once

#include "Engine/Core/DateTime.h"

#include <vector>

class Json;

// How often the player has come by, as the attendance book shows it.
struct LoginEventData
{
    // For coming so many days in a row.
    struct RewardData
    {
        int DailyLoginCount = 0;
        int RewardType = 0;
        int64_t RewardCount = 0;
        int RewardTarget = 0;
        int ReplaceTarget = 0;
    };

    explicit LoginEventData(const Json& reply);

    // The days in a row that the reward needs.
    int DailyRewardTotalCount() const { return DailyRewardList.empty() ? 1 : DailyRewardList.front().DailyLoginCount; }

    int InfoResCode;
    // In the event table's list of rewards for the total of logins: the first that the book shows, today's, the next.
    int StartIndex;
    int CurrentIndex;
    int NextIndex;
    DateTime LoginRewardTime;
    int TotalLoginCount;
    int DailyLoginCount;
    std::vector<RewardData> DailyRewardList;
};
