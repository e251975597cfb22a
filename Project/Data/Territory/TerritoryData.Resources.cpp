// The stocks of a holding, and the rates and capacities that result from its buffs.

#include "Project/Data/Territory/TerritoryData.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <cmath>

using Effect = GLEnum::BuffEffectType;
using GuildEffect = GLEnum::GuildBuffEffectType;
using Boost = GLEnum::ShopItemType;

namespace
{
constexpr double HOUR = 3600;
constexpr double DAY = 86400;

struct ResourceBuffs
{
    Effect make;
    Effect increase;
    GuildEffect guild;
    Boost boost;
};

// The buffs of the four resources, in the order of `Stock`.
constexpr std::array<ResourceBuffs, 4> RESOURCE_BUFFS = {{
    {Effect::MakeResGoldPerHour, Effect::IncreasingResGold, GuildEffect::IncreasingResGold, Boost::IncreasingResGold},
    {Effect::MakeResFoodPerHour, Effect::IncreasingResFood, GuildEffect::IncreasingResFood, Boost::IncreasingResFood},
    {Effect::MakeResWoodPerHour, Effect::IncreasingResWood, GuildEffect::IncreasingResWood, Boost::IncreasingResWood},
    {Effect::MakeResIronPerHour, Effect::IncreasingResIron, GuildEffect::IncreasingResIron, Boost::IncreasingResIron},
}};

int64_t Shown(double count)
{
    return std::max<int64_t>(ToLong(count), 0);
}

// How much of this resource the holding produces per hour. The lord's equipment can raise the production of a single
// resource, but the lord's skills always raise that of all resources.
double HourlyRate(const TerritoryData& holding, Stock stock, TerritoryData::Hero lord, TechAt preview)
{
    const auto built = [&](Effect type) { return holding.GetBuffEffectValueBuildingTech(type, preview); };
    const auto worn = [&](Effect type) { return holding.GetLordItemBuffEffectValue(type, lord); };
    const auto skilled = [&](Effect type) { return holding.GetBuffEffectValueLord(type, lord); };
    const auto deployed = [&](Effect type) { return holding.GetBuffEffectValueDeployedHero(type, lord); };
    const auto guild = [](GuildEffect type) { return Guilds().GetGuildBuffEffectValue(type); };

    const auto [make, increase, guildIncrease, boost] = RESOURCE_BUFFS.at(size_t(stock));
    constexpr Effect MAKE_ALL = Effect::MakeResAllPerHour;
    constexpr Effect INCREASE_ALL = Effect::IncreasingResAll;
    constexpr auto VIP = GLEnum::VIPBuffEffectType::IncreasingResCountPerHour;
    return (built(make) + built(MAKE_ALL) + worn(make) + skilled(MAKE_ALL) + deployed(make) + deployed(MAKE_ALL)) *
           (1 + built(increase) + built(INCREASE_ALL)) *
           (1 + worn(increase) + skilled(INCREASE_ALL) + deployed(increase) + deployed(INCREASE_ALL) +
            (lord ? lord->DomesticIncRate() : 0)) *
           (1 + guild(guildIncrease) + guild(GuildEffect::IncreasingResCountPerHour)) *
           (1 + holding.GetItemUsingCount(boost) + holding.GetVIPBuffEffectValue(VIP) +
            holding.GetUserVIPBuffEffectValue(VIP));
}
} // namespace

double TerritoryData::Count(Stock stock) const
{
    StockState& state = m_Stocks[size_t(stock)];
    const DateTime now = TimeMgr().ServerTime();
    const double count = CountAt(stock, now);
    // A full stock doesn't grow. Store the present time, or the stock would jump when its capacity rises.
    if (count >= Capacity(stock))
        state = {count, now, state.rate};
    return count;
}

double TerritoryData::CountAt(Stock stock, DateTime time) const
{
    const StockState& state = m_Stocks[size_t(stock)];
    const double capacity = Capacity(stock);
    if (state.count >= capacity)
        return state.count;
    const double seconds = std::max((time - state.updatedTime).TotalSeconds(), 0.0);
    return std::min(state.count + state.rate / (stock < Stock::Goods ? HOUR : DAY) * seconds, capacity);
}

int64_t TerritoryData::UICount(Stock stock) const
{
    return Shown(Count(stock));
}

void TerritoryData::SetCount(Stock stock, double count)
{
    SetCount(stock, count, TimeMgr().ServerTime());
}

void TerritoryData::SetCount(Stock stock, double count, DateTime updatedTime)
{
    m_Stocks[size_t(stock)] = {count, updatedTime, Rate(stock)};
}

int64_t TerritoryData::UIRate(Stock stock) const
{
    return Shown(Rate(stock));
}

double TerritoryData::Capacity(Stock stock) const
{
    if (stock < Stock::Goods)
        return m_ResStorageCount;
    return float(stock == Stock::Goods ? TradeGoodsStorageCount() : m_HeroDrillStorageCount);
}

int64_t TerritoryData::UIResStorageCount() const
{
    return Shown(m_ResStorageCount);
}

int TerritoryData::TradeGoodsStorageCount() const
{
    return ToInt(double(m_GoodsStorageCount) + (m_HasUser ? User()->m_TradeGoodsStoragePlus : 0));
}

int64_t TerritoryData::SecondsToNextUnit(Stock stock) const
{
    const double count = Count(stock);
    if (Rate(stock) <= 0 || count >= Capacity(stock))
        return 0;
    return ToLong(std::ceil((1 - (count - std::floor(count))) / (Rate(stock) / DAY)));
}

// ---- Production and capacities with buffs

double TerritoryData::RateFromEffectValue(Stock stock, Hero lord) const
{
    if (IsShrine() || IsArmyBase())
        return 0;
    if (stock != Stock::Goods)
        return HourlyRate(*this, stock, lord, {});

    constexpr Effect MAKE = Effect::MakeTradeGoodsPerDay;
    const double increase = 1 + GetBuffEffectValueBuildingTech(Effect::IncreasingTradeGoods);
    return BoostedGoods(PlusHeroes(GetBuffEffectValueBuildingTech(MAKE) * increase, MAKE, lord), lord);
}

// Here, `increase` also raises the trade goods that heroes make. In the function above, it doesn't.
double TerritoryData::RateFromEffectValue(Stock stock, TechAt preview) const
{
    if (stock != Stock::Goods)
        return HourlyRate(*this, stock, Lord(), preview);
    if (IsShrine() || IsArmyBase())
        return 0;

    constexpr Effect MAKE = Effect::MakeTradeGoodsPerDay;
    const double increase = 1 + GetBuffEffectValueBuildingTech(Effect::IncreasingTradeGoods, preview);
    return BoostedGoods(PlusHeroes(GetBuffEffectValueBuildingTech(MAKE, preview), MAKE, Lord()) * increase, Lord());
}

double TerritoryData::BoostedGoods(double goods, Hero lord) const
{
    return goods * PlusHeroes(1, Effect::IncreasingTradeGoods, lord) * Guilds().GetIncreasingTradeGoodsEffectValue() *
           (1 + GetItemUsingCount(Boost::IncreasingTradeGoods));
}

double TerritoryData::ResStorageCountFromEffectValue() const
{
    return GetBuffEffectValue(Effect::ResStorageMaxCount) * (1 + GetBuffEffectValue(Effect::IncreasingResStorage));
}

int64_t TerritoryData::ProtectResStorageCount(TechAt preview) const
{
    return HiddenStorage(GetBuffEffectValueBuildingTech(Effect::ResSecretStorageCount, preview),
                         GetBuffEffectValueLord(Effect::ResSecretStorageCount, Lord()), preview);
}

int64_t TerritoryData::SecretStorageCount(TechAt preview) const
{
    return HiddenStorage(GetBuffEffectValueBuildingTech(Effect::ResSecretStorageCount, preview) +
                             GetBuffEffectValueBuildingTech(Effect::TradeSecretStorageCount, preview),
                         GetBuffEffectValueLord(Effect::ResSecretStorageCount, Lord()) +
                             GetBuffEffectValueLord(Effect::TradeSecretStorageCount, Lord()),
                         preview);
}

// The capacity of the hidden storage: fixed amounts, plus fractions of the capacity of the normal storage.
int64_t TerritoryData::HiddenStorage(double byBuildings, double byLord, TechAt preview) const
{
    return ToLong(std::floor(byBuildings +
                             GetBuffEffectValueBuildingTech(Effect::ResSecretRate, preview) * m_ResStorageCount +
                             byLord + GetLordItemBuffEffectValue(Effect::ResSecretRate, Lord()) * m_ResStorageCount));
}

// ---- Price increase of drills

double TerritoryData::GetArmUnitDrillResIncRateForUnit(TechAt preview) const
{
    return GetArmUnitDrillResIncRateForUnit(Lord(), preview);
}

double TerritoryData::GetArmUnitDrillResIncRateForUnit(Hero lord, TechAt preview) const
{
    constexpr Effect TYPE = Effect::PlusArmUnitDrillResIncRate;
    const double rate = Tuning().m_ArmUnitDrillResIncRate;
    return (PlusHeroes(0, TYPE, lord) * rate + (1 + GetBuffEffectValueAllBuildingTech(TYPE, preview)) * rate) *
           Guilds().GetIncreasingArmUnitDrillResIncRateEffectValue();
}
