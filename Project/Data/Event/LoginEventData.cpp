/*
 * Copies a login reply into plain fields, parsing the reward time from text.
 */
#include "Project/Data/Event/LoginEventData.h"

#include "Engine/Data/Json.h"
#include "Project/Global/Managers/Time/TimeManager.h"

LoginEventData::LoginEventData(const Json& reply)
    : InfoResCode(reply.GetInt("InfoResCode")), StartIndex(reply.GetInt("StartIndex")),
      CurrentIndex(reply.GetInt("CurrentIndex")), NextIndex(reply.GetInt("NextIndex")),
      LoginRewardTime(TimeManager::ParseExact(reply.GetString("LoginRewardTime"))),
      TotalLoginCount(reply.GetInt("TotalLoginCount")), DailyLoginCount(reply.GetInt("DailyLoginCount"))
{
    // The braces fill RewardData in the order its fields are declared, so both orders must change
    // together. The reply's order is kept because DailyRewardTotalCount reads the first entry.
    for (const Json& reward : reply.GetList("DailyRewardList"))
        DailyRewardList.push_back({reward.GetInt("DailyLoginCount"), reward.GetInt("RewardType"),
                                   reward.GetLong("RewardCount"), reward.GetInt("RewardTarget"),
                                   reward.GetInt("ReplaceTarget")});
}
