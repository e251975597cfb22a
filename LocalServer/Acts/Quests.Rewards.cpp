// Finishing a mission: its price is taken, and its rewards are given.

#include "LocalServer/Acts/Quests.h"
#include "Engine/Core/Numbers.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Society.h"

namespace LocalServer
{
namespace
{
// A merchant gives more to members of a bankrupt guild. Compute the amounts with `float`, as the client does: otherwise
// the results may differ.
std::vector<Reward> RewardsOf(const Seat& seat, const Mission& mission)
{
    std::vector<Reward> rewards = RowOf(seat.book, mission).MissionRewardList;
    if (QuestOf(seat.book, mission).DailyQuestType != DailyQuestType::Merchant || !IsInBankruptcy(seat, seat.lord.ID))
        return rewards;
    const float factor = float(seat.book.manage.GetDouble("BkcyGuildMerchantQuestRewardIncRate")) + 1;
    for (Reward& reward : rewards)
        if (reward.RewardCount > 0)
            reward.RewardCount = RoundToLong(float(reward.RewardCount) * factor);
    return rewards;
}

bool IsHeroCard(const Reward& reward)
{
    return reward.RewardType == Resource::TakeHeroCard || reward.RewardType == Resource::UpgradeHeroCard;
}

bool IsBarredFromShrines(const Reward& reward)
{
    return IsHeroCard(reward) || (NeedsTown(reward.RewardType) && reward.RewardCount > 0);
}

// Evolves the lord's hero `ReplaceTarget` into the hero `RewardTarget`. If the lord no longer has the first, the second
// joins as a new hero.
void Upgrade(const Seat& seat, const Reward& reward)
{
    if (Hero* hero = HiredAs(seat, reward.ReplaceTarget))
        Evolve(seat, *hero, reward.RewardTarget);
    else
        Grant(seat, {Resource::TakeHeroCard, 1, reward.RewardTarget});
}

Price PriceIn(const std::vector<Reward>& rewards)
{
    Price price;
    for (const Reward& reward : rewards)
        if (reward.RewardCount < 0 && reward.RewardType != Resource::Reputation)
            price[reward.RewardType] -= reward.RewardCount;
    return price;
}
} // namespace

bool HasRunOut(const Moment& moment, const Mission& mission)
{
    const int64_t limit = RowOf(moment.book, mission).ReqTime;
    return limit > 0 && mission.Progress == QuestProgressType::Ordered &&
           mission.StartTime.AddSeconds(double(limit)) <= moment.now;
}

bool HasHiredTheReward(const Seat& seat, const MissionRow& mission)
{
    return std::ranges::any_of(mission.MissionRewardList, [&](const Reward& reward)
                               { return IsHeroCard(reward) && HasHired(seat, reward.RewardTarget); });
}

QuestProgressEndCBData::Code FinishMission(const Seat& seat, Mission& mission)
{
    using Result = QuestProgressEndCBData;
    if (HasRunOut(seat, mission))
        return Result::QUEST_END_FAIL_TIMEOVER;
    const std::vector<Reward> rewards = RewardsOf(seat, mission);
    if (StateOf(seat, mission) != QuestProgressType::Reward || !CanPay(seat, PriceIn(rewards)))
        return Result::QUEST_END_FAIL_INVALID;
    if (seat.holding.IsShrine() && std::ranges::any_of(rewards, IsBarredFromShrines))
        return Result::QUEST_END_FAIL_RECEVEDSHRINE;
    if (HasHiredTheReward(seat, RowOf(seat.book, mission)))
        return Result::QUEST_END_FAIL_DUPLICATEHERO;
    // Take the item that the player has to hand over. A mission asks for one kind of item at most, so if the player
    // lacks it, nothing has been taken yet.
    const auto taken = std::ranges::find(rewards, Resource::HeroItemTaken, &Reward::RewardType);
    if (taken != rewards.end() && !TakeItem(seat, taken->RewardTarget, taken->RewardCount))
        return Result::QUEST_END_FAIL_LACKITEM;

    for (const Reward& reward : rewards)
        if (reward.RewardType == Resource::UpgradeHeroCard)
            Upgrade(seat, reward);
        else
            Grant(seat, reward);
    mission.Progress = QuestProgressType::Finish;
    mission.EndTime = seat.now;
    const QuestRow& quest = QuestOf(seat.book, mission);
    if (quest.QuestType == QuestType::Daily && quest.DailyQuestType != DailyQuestType::Merchant)
        Count(seat, QuestEndType::DailyQuestCount);
    return Result::QUEST_END_SUCCESS;
}
} // namespace LocalServer
