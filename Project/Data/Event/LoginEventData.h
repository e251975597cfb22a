#pragma once

#include "Engine/Core/DateTime.h"

#include <vector>

class Json;

// The player's logins, and the rewards for them, as the attendance book shows them.
struct LoginEventData
{
    // The reward for signing in on `DailyLoginCount` days in a row.
    struct RewardData
    {
        int DailyLoginCount = 0;
        int RewardType = 0;
        int64_t RewardCount = 0;
        int RewardTarget = 0;
        int ReplaceTarget = 0;
    };

    explicit LoginEventData(const Json& reply);

    // How many days in a row the reward requires.
    int DailyRewardTotalCount() const { return DailyRewardList.empty() ? 1 : DailyRewardList.front().DailyLoginCount; }

    int InfoResCode;
    // Keys of `EventData::m_LoginTotalRewardDataDict`: the first reward on the page of the attendance book, today's
    // reward, and the next reward.
    int StartIndex;
    int CurrentIndex;
    int NextIndex;
    DateTime LoginRewardTime;
    int TotalLoginCount;
    int DailyLoginCount;
    std::vector<RewardData> DailyRewardList;
};
