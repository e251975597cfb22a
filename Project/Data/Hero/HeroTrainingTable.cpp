#include "Project/Data/Hero/HeroTrainingTable.h"

#include "Engine/Data/Resources.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"

#include <cmath>

// ---- Costs of training a hero

HeroTrainingTable::HeroTrainingTable()
    : m_Table(FromJson<Table>(Json::Parse(Resources::Read("table/hero_training.json").value()).value()))
{
}

const HeroTrainingTable& HeroTrainingTable::Inst()
{
    return App().Single<HeroTrainingTable>();
}

bool HeroTrainingTable::InValidRange(int heroGrade, int heroLevel) const
{
    return heroGrade >= 1 && heroLevel >= 1 && heroGrade < std::ssize(m_Table.grades) &&
           heroLevel < std::ssize(m_Table.grades[size_t(heroGrade)].levels);
}

std::optional<HeroTrainingTable::LevelData> HeroTrainingTable::GetResourcePerTraining(int heroGrade,
                                                                                      int heroLevel) const
{
    if (!InValidRange(heroGrade, heroLevel))
        return std::nullopt;
    LevelData cost = m_Table.grades[size_t(heroGrade)].levels[size_t(heroLevel)];
    cost.gold = int64_t(std::floor(float(cost.gold) * Tuning().m_HeroDrillReqGoldCoef));
    return cost;
}

// ---- Experience gained from drill cards, and their cost (`DrillPlan`)

DrillPlan::DrillPlan(const HeroUnitData& hero, int cardCount) : level(hero.m_Level), expPoint(hero.m_ExpPoint)
{
    while (cardCount > 0 && AddCard(hero))
        --cardCount;
}

bool DrillPlan::AddCard(const HeroUnitData& hero)
{
    const auto cost = HeroTrainingTable::Inst().GetResourcePerTraining(hero.m_Grade, level);
    if (!cost)
        return false;
    const float rate = Tuning().m_HeroDrillExpPointRate;
    const auto gain = int64_t(std::floor(rate * float(hero.ExpPointMaxWithLevel(level))));
    const HeroUnitData::ExpProgress next = hero.NextInfoAppendExp(level, expPoint, gain);
    level = next.level;
    expPoint = next.expPoint;
    gainedExp += gain;
    gold += cost->gold;
    if (cost->item_id < 1 || cost->item_count < 1)
        return true;
    if (const auto known = std::ranges::find(items, cost->item_id, &ItemCountInfo::id); known != items.end())
        known->count += cost->item_count;
    else
        items.push_back({cost->item_id, cost->item_count});
    return true;
}

DrillPlan::Limit DrillPlan::LimitFor(const HeroUnitData& hero, const TerritoryData& holding)
{
    const auto isLacking = [&](const ItemCountInfo& item)
    { return holding.GetTerritoryStorageItemCount(item.id) < item.count; };
    DrillPlan plan(hero, 0);
    for (int cards = 0;; ++cards)
    {
        if (plan.level >= Tuning().m_HeroMaxLevel)
            return {cards, LIMIT_CAUSE::LEVEL};
        if (cards >= holding.UICount(Stock::HeroDrill) || !plan.AddCard(hero))
            return {cards, LIMIT_CAUSE::CARD};
        if (holding.Count(Stock::Gold) < double(plan.gold))
            return {cards, LIMIT_CAUSE::GOLD};
        if (std::ranges::any_of(plan.items, isLacking))
            return {cards, LIMIT_CAUSE::ITEM};
    }
}
