#include "Project/Data/UserInfoData.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"

using namespace GLEnum;

namespace
{
// Adds with 32 bits, as the server does, so that both get the same result.
int Plus(int count, int64_t more)
{
    return Low32(int64_t(count) + Low32(more));
}

void GiveToLord(UserInfoData& lord, const CommonRewardBase& reward)
{
    const auto addTo = [&](int& count) { count = Plus(count, reward.RewardCount()); };
    switch (reward.m_RewardType)
    {
    case QuestRewardType::Reputation: return addTo(lord.m_ReputationValue);
    case QuestRewardType::Water: return addTo(lord.m_WaterCount);
    case QuestRewardType::Fire: return addTo(lord.m_FireCount);
    case QuestRewardType::Light: return addTo(lord.m_LightCount);
    case QuestRewardType::Wind: return addTo(lord.m_WindCount);
    case QuestRewardType::Earth: return addTo(lord.m_EarthCount);
    case QuestRewardType::VIPPoint: return lord.SetVIPPoint(Plus(lord.m_VIPPoint, reward.RewardCount()));
    case QuestRewardType::Diamond:
        lord.SetDiamondCount(Plus(lord.m_DiamondCount, reward.RewardCount()));
        if (lord.m_DiamondCount < 0)
            lord.SetDiamondCount(0);
        return;
    default: return;
    }
}

std::optional<Stock> ResourceOf(QuestRewardType type)
{
    switch (type)
    {
    case QuestRewardType::Gold: return Stock::Gold;
    case QuestRewardType::Food: return Stock::Food;
    case QuestRewardType::Wood: return Stock::Wood;
    case QuestRewardType::Iron: return Stock::Iron;
    default: return std::nullopt;
    }
}

void GiveToHolding(TerritoryData& holding, const CommonRewardBase& reward)
{
    const int64_t count = reward.RewardCount();
    if (const std::optional<Stock> resource = ResourceOf(reward.m_RewardType))
        holding.SetCount(*resource, std::max(holding.Count(*resource) + double(count), 0.0));
    else if (reward.m_RewardType == QuestRewardType::TradeGoods)
        holding.AddCount(Stock::Goods, double(count));
    else if (reward.m_RewardType == QuestRewardType::HeroDrillCard)
        holding.AddCount(Stock::HeroDrill, double(count));
    else if (reward.m_RewardType == QuestRewardType::ArmUnit)
    {
        holding.AddArmUnitCount(reward.m_RewardTarget, count);
        holding.UpdateTotalArmUnitDataCount(
            reward.m_RewardTarget, SaturatedSum(holding.GetTotalArmUnitDataCount(reward.m_RewardTarget), count));
        holding.ArmUnitCountUpdatedCallBack.Raise();
    }
}
} // namespace

void UserInfoData::ExtractCommonRewardData(const std::vector<Ptr<CommonRewardBase>>& rewards)
{
    const Edit<TerritoryData> holding = CurrTerritoryData();
    bool hasResources = false;
    bool hasGoods = false;
    for (const Ptr<CommonRewardBase>& reward : rewards)
    {
        GiveToLord(*this, *reward);
        if (reward->IsHeroCard())
            EditDM().AddCollectedHero(reward->m_RewardTarget);
        if (!holding)
            continue;
        GiveToHolding(*holding, *reward);
        hasResources |= ResourceOf(reward->m_RewardType).has_value();
        hasGoods |= reward->m_RewardType == QuestRewardType::TradeGoods;
    }
    if (hasResources)
        holding->ResCountUpdatedCallBack.Raise();
    if (hasGoods)
        holding->GoodsCountUpdatedCallBack.Raise();
}

void UserInfoData::ExtractHeroItemRewardData(const HeroItemData& item)
{
    std::vector<Ptr<CommonRewardBase>> rewards;
    for (const Ptr<HeroItemData::RewardData>& row : item.m_RewardList)
        if (item.m_ItemType == ItemType::InfinityBuff)
            m_UserVIPEffectDict[VIPBuffEffectType(row->m_RewardVal1)] += double(row->m_RewardVal2);
        else if (item.m_ItemType == ItemType::Message)
        {
            const auto reward = MakePtr<CommonRewardBase>(QuestRewardType(row->m_RewardVal1), row->m_RewardVal2);
            reward->m_RewardTarget = row->m_RewardVal3;
            reward->m_ReplaceTarget = row->m_RewardVal4;
            rewards.push_back(reward);
        }
    ExtractCommonRewardData(rewards);
}

void UserInfoData::ExtractBuyShopItemData(int shopItemID)
{
    const Edit<ShopItemData> item = DM::Inst().GetShopItemData(shopItemID);
    if (!item)
        return;
    item->m_IsPurchase = true;
    const Ptr<TerritoryData> holding = CurrTerritoryData();
    if (item->m_ItemType != ShopItemType::TerritoryProtection || !holding)
        return;
    if (const Ptr<ItemUsingData> shield = holding->GetItemUsingData(shopItemID))
        ChangeTerritoryState(m_CurrTerritoryID, KingdomLandState::Abnormal, shield->m_StartTime, shield->m_ReqTime);
}

int UserInfoData::MaxHeroLevelCollectionReward() const
{
    int level = 1;
    for (const int grade : m_HeroCollectionRewardList)
        for (const auto& reward : Tuning().GetHeroGradeCollectRewardDataList(grade))
            if (reward->m_RewardType == QuestRewardType::OpenCollectHeroSkill)
                level = std::max(level, reward->m_RewardTarget);
    return level;
}
