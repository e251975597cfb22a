#include "Project/Data/Common/CommonRewardBase.h"

#include "Engine/Core/Sort.h"
#include "Project/Data/Common/TableRow.h"

CommonRewardBase::CommonRewardBase(const TableRow& row)
{
    READ_FIELDS(row, m_RewardType, m_RewardCount, m_RewardTarget, m_ReplaceTarget);
}

bool CommonRewardBase::IsHeroCard() const
{
    using enum GLEnum::QuestRewardType;
    return m_RewardType == TakeHeroCard || m_RewardType == ExchangeHeroCard || m_RewardType == UpgradeHeroCard;
}

int CommonRewardBase::RewardTypeOrder(GLEnum::QuestRewardType type)
{
    using enum GLEnum::QuestRewardType;
    // clang-format off
    static constexpr std::pair<GLEnum::QuestRewardType, int> ORDER[] = {
        {Diamond, 10}, {Gold, 20}, {Food, 30}, {Wood, 40}, {Iron, 50}, {Reputation, 60}, {PreferPoint, 70},
        {TradeGoods, 90}, {TakeHeroCard, 100}, {ExchangeHeroCard, 110}, {UpgradeHeroCard, 111}, {VIPPoint, 120},
        {TempleFreeUpdate, 130}, {HeroDrillCard, 140}, {ArmUnit, 150}};
    // clang-format on
    for (const auto& [listed, order] : ORDER)
        if (listed == type)
            return order;
    return 999;
}

int CommonRewardBase::CompareTo(const CommonRewardBase& other) const
{
    return Compare(RewardTypeOrder(m_RewardType), RewardTypeOrder(other.m_RewardType));
}
