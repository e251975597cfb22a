#include "Project/Data/Hero/TerritoryHeroData.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/Hero/BuffSums.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Territory/TerritoryData.h"

#include <climits>

using namespace GLEnum;

namespace
{
using Learned = TerritoryHeroData::LearnedSkillData;
using LearnedSkills = TerritoryHeroData::LearnedSkills;
using ItemList = TerritoryData::ItemList;

LearnedSkills OpenAt(const Store<int, Learned>& entries, int level)
{
    return Where(entries, [level](const Learned& entry) { return entry.m_HeroLevel <= level; });
}

// Calls `visit` with the definition of each unlocked skill of the hero, then of each unlocked property.
template <class Visit>
void ForEachOpenSkill(const TerritoryHeroData& hero, Visit visit)
{
    for (const auto* entries : {&hero.m_LearnedSkillDataDict, &hero.m_LearnedPropertyDataDict})
        for (const auto& [id, entry] : *entries)
            if (entry->m_HeroLevel <= hero.m_Level)
                if (const Ptr<HeroSkillData> skill = entry->HeroSkillData())
                    visit(*skill);
}

template <class Test>
bool HasInOtherSlot(const LearnedSkills& entries, int slotID, Test test)
{
    return std::ranges::any_of(entries,
                               [&](const Ptr<Learned>& entry)
                               {
                                   const Ptr<HeroSkillData> skill = entry->HeroSkillData();
                                   return skill && entry->m_SlotID != slotID && test(*skill);
                               });
}

int CountSkillsBeyond(const TerritoryHeroData& hero, HeroSkillCategory category, std::span<const BuffEffectType> shown)
{
    int count = 0;
    ForEachOpenSkill(hero, [&](const HeroSkillData& skill)
                     { count += skill.m_SkillCategory == category && !skill.IsOnlyIncludeBuffEffectType(shown); });
    return count;
}

// The hero's equipment, as if the pending item moves were already done.
ItemList WornBy(const TerritoryHeroData& hero)
{
    return hero.m_TerritoryData ? hero.m_TerritoryData->GetHeroEquipItemDataList(hero) : ItemList();
}

// The sum of the equipment's effects. Effects for which `counts` returns false are left out.
template <class Test>
BuffSums EquipSums(const TerritoryHeroData& hero, const ItemList& worn, Test counts)
{
    BuffSums sums;
    for (const Ptr<ITerritoryHeroItemData>& entry : worn)
    {
        const ItemGainedData& item = *entry->m_ItemGainedData;
        if (!item.m_HeroItemData || item.m_HeroItemData->m_ItemCategory != ItemCategory::Equipment)
            continue;
        for (const Ptr<HeroItemData::EffectData>& effect : item.m_HeroItemData->m_EffectList)
        {
            if (!counts(*effect))
                continue;
            const double base = effect->m_EffectValue + effect->CollaboHeroEffectValue(hero.m_ID);
            const double factor = item.m_EnchantValue > 0 ? effect->EnchantFactor(item.m_EnchantValue) : 1;
            sums.Add(effect->m_BuffEffectType, RoundEven(base * factor, 3));
        }
    }
    return sums;
}

BuffSums EquipSumsForHero(const TerritoryHeroData& hero, const ItemList& worn, bool isLord)
{
    using enum HeroItemEffectCategory;
    return EquipSums(hero, worn,
                     [isLord](const HeroItemData::EffectData& effect) {
                         return effect.m_HeroItemEffectCategory == Passive ||
                                (isLord && effect.m_HeroItemEffectCategory == Domestic);
                     });
}

BuffSums OwnSums(const TerritoryHeroData& hero, const ItemList& worn)
{
    BuffSums sums = hero.SkillBuffSums(HeroSkillType::HeroOwnPassive, {});
    sums.Add(EquipSumsForHero(hero, worn, hero.m_TerritoryData && hero.m_TerritoryData->IsLordHero(hero)));
    return sums;
}

BuffSums EquipSumsForUnit(const TerritoryHeroData& hero, int unitType)
{
    using enum HeroItemEffectCategory;
    return EquipSums(hero, WornBy(hero),
                     [unitType](const HeroItemData::EffectData& effect)
                     {
                         const HeroItemEffectCategory category = effect.m_HeroItemEffectCategory;
                         return (category == Passive || category == Milittary) && effect.HasEffecteeData(unitType);
                     });
}
} // namespace

// ---- Skills and properties (talents)

void TerritoryHeroData::Learn(const Ptr<Learned>& entry)
{
    if (entry->m_SlotID < GLConst::SKILL_SLOT_COUNT)
        m_LearnedSkillDataDict.Add(entry->m_SkillID, entry, "TerritoryHeroData::AddLearnedSkillData");
    else
        m_LearnedPropertyDataDict.Add(entry->m_SkillID, entry, "TerritoryHeroData::AddLearnedPropertyData");
}

LearnedSkills TerritoryHeroData::GetLearnedSkillDataList(bool opened) const
{
    return OpenAt(m_LearnedSkillDataDict, opened ? m_Level : INT_MAX);
}

LearnedSkills TerritoryHeroData::GetLearnedPropertyDataList(bool opened) const
{
    return OpenAt(m_LearnedPropertyDataDict, opened ? m_Level : INT_MAX);
}

LearnedSkills TerritoryHeroData::GetLearnedSkillPropertyDataList(bool opened) const
{
    LearnedSkills entries = GetLearnedSkillDataList(opened);
    std::ranges::move(GetLearnedPropertyDataList(opened), std::back_inserter(entries));
    return entries;
}

int TerritoryHeroData::GetLearnedSkillDataCount(bool opened) const
{
    return int(GetLearnedSkillDataList(opened).size());
}

int TerritoryHeroData::GetLearnedPropertyDataCount(bool opened) const
{
    return int(GetLearnedPropertyDataList(opened).size());
}

Ptr<Learned> TerritoryHeroData::GetLearnedSkillDataByID(int skillID, bool opened) const
{
    return FirstWith(GetLearnedSkillDataList(opened), &Learned::m_SkillID, skillID);
}

Ptr<Learned> TerritoryHeroData::GetLearnedSkillDataBySlot(int slotID, bool opened) const
{
    return FirstWith(GetLearnedSkillDataList(opened), &Learned::m_SlotID, slotID);
}

Ptr<Learned> TerritoryHeroData::GetLearnedPropertyDataBySlot(int slotID, bool opened) const
{
    return FirstWith(GetLearnedPropertyDataList(opened), &Learned::m_SlotID, slotID);
}

bool TerritoryHeroData::HasLearnedSkillData(int skillTransType, int excludeSlotID, bool opened) const
{
    // Ignore the placeholder skill of an empty slot. Its m_SkillTransType is the slot ID, and not a kind of skill.
    return HasInOtherSlot(GetLearnedSkillDataList(opened), excludeSlotID,
                          [&](const HeroSkillData& skill) {
                              return skill.m_SkillType != HeroSkillType::None &&
                                     skill.m_SkillTransType == skillTransType;
                          });
}

bool TerritoryHeroData::HasLearnedPropertyData(int skillTransType, int excludeSlotID, bool opened) const
{
    return HasInOtherSlot(GetLearnedPropertyDataList(opened), excludeSlotID,
                          [&](const HeroSkillData& skill) { return skill.m_SkillTransType == skillTransType; });
}

void TerritoryHeroData::SwapLearnedSkillData(const Learned& removeSkillData, const Learned& newSkillData)
{
    const Ptr<Learned> old = m_LearnedSkillDataDict.Get(removeSkillData.m_SkillID);
    if (!m_LearnedSkillDataDict.Remove(removeSkillData.m_SkillID))
        Log::Warning(Format("TerritoryHeroData::SwapLearnedSkillData {0} is not Contains.", removeSkillData.m_SkillID));
    if (m_LearnedSkillDataDict.Contains(newSkillData.m_SkillID))
        return Log::Warning(
            Format("TerritoryHeroData::SwapLearnedSkillData {0} is already SkillID.", newSkillData.m_SkillID));

    const Edit<Learned> entry = m_LearnedSkillDataDict.Set(newSkillData.m_SkillID, MakePtr<Learned>(newSkillData));
    entry->m_SlotID = old ? old->m_SlotID : 0;
    entry->m_HeroLevel = old ? old->m_HeroLevel : 0;
}

void TerritoryHeroData::ChangeLearnedSkillData(int befSkillID, int aftSkillID)
{
    const Ptr<Learned> entry = m_LearnedSkillDataDict.Get(befSkillID);
    if (!entry)
        return Log::Warning(Format("TerritoryHeroData::ChangeLearnedSkillData {0} is not Contains.", befSkillID));
    if (m_LearnedSkillDataDict.Contains(aftSkillID))
        return Log::Warning(Format("TerritoryHeroData::ChangeLearnedSkillData {0} is already SkillID.", aftSkillID));
    m_LearnedSkillDataDict.Set(aftSkillID, entry);
    m_LearnedSkillDataDict.Remove(befSkillID);
}

int TerritoryHeroData::LordResourceSkillCount() const
{
    using enum BuffEffectType;
    constexpr BuffEffectType SHOWN[] = {MakeResGoldPerHour, MakeResFoodPerHour, MakeResWoodPerHour,  MakeResIronPerHour,
                                        MakeResAllPerHour,  IncreasingResGold,  IncreasingResFood,   IncreasingResWood,
                                        IncreasingResIron,  IncreasingResAll,   MakeTradeGoodsPerDay};
    return CountSkillsBeyond(*this, HeroSkillCategory::Domestic, SHOWN);
}

int TerritoryHeroData::LordMilitarySkillCount() const
{
    using enum BuffEffectType;
    constexpr BuffEffectType SHOWN[] = {IncreasingATKPoint,    PlusATKPoint,    IncreasingArmorPoint,  PlusArmorPoint,
                                        IncreasingLArmorPoint, PlusLArmorPoint, IncreasingHArmorPoint, PlusHArmorPoint,
                                        IncreasingMArmorPoint, PlusMArmorPoint};
    return CountSkillsBeyond(*this, HeroSkillCategory::Milittary, SHOWN);
}

// ---- Buffs from skills and equipment

BuffSums TerritoryHeroData::SkillBuffSums(HeroSkillType type, BuffSums sums) const
{
    ForEachOpenSkill(*this,
                     [&](const HeroSkillData& skill)
                     {
                         if (skill.m_SkillType == type)
                             sums.Add(skill.m_BuffEffectDict);
                     });
    return sums;
}

BuffSums TerritoryHeroData::OwnBuffSums() const
{
    return OwnSums(*this, WornBy(*this));
}

BuffSums TerritoryHeroData::OwnBuffSumsBeforeMoves() const
{
    ItemList worn;
    for (const Ptr<ItemData>& item : GetEquipItemDataList())
        if (item->m_ItemGainedData)
            worn.push_back(item);
    return OwnSums(*this, worn);
}

BuffSums TerritoryHeroData::CommanderBuffSums(int unitType) const
{
    BuffSums sums;
    ForEachOpenSkill(*this,
                     [&](const HeroSkillData& skill)
                     {
                         if (skill.m_SkillType == HeroSkillType::HeroCommanderBuff && skill.HasEffecteeData(unitType))
                             sums.Add(skill.m_BuffEffectDict);
                     });
    sums.Add(EquipSumsForUnit(*this, unitType));
    return sums;
}

double TerritoryHeroData::GetEquipEffectValue(BuffEffectType buffEffectType, bool isLordEffect) const
{
    return EquipSumsForHero(*this, WornBy(*this), isLordEffect)[buffEffectType];
}

double TerritoryHeroData::GetEquipUnitEffectValue(BuffEffectType buffEffectType, int unitType) const
{
    return EquipSumsForUnit(*this, unitType)[buffEffectType];
}

// ---- Equipment and inventory

void TerritoryHeroData::AddEquipItemData(const Ptr<ItemData>& item)
{
    m_EquipedItemDataDict.Add(item->m_SlotID, item, "TerritoryHeroData::AddEquipItemData");
}

Ptr<TerritoryHeroData::ItemData> TerritoryHeroData::GetEquipItemData(int64_t gainedID) const
{
    return FirstWith(GetEquipItemDataList(), &ItemData::m_ItemGainedID, gainedID);
}

void TerritoryHeroData::RemoveEquipItemData(int64_t gainedID)
{
    if (const Ptr<ItemData> item = LastOfItem(GetEquipItemDataList(), gainedID))
        m_EquipedItemDataDict.Remove(item->m_SlotID);
}

void TerritoryHeroData::AddInvenItemData(const Ptr<InvenData>& entry)
{
    if (IsInventoryFull())
        Log::Warning(Format("TerritoryHeroData::AddInvenItemData:: Inventory is Max ({0})", MAX_INVENTORY));
    else
        m_InvenDataList.push_back(entry);
}

Ptr<TerritoryHeroData::InvenData> TerritoryHeroData::GetInvenItemData(int64_t gainedID) const
{
    return FirstWith(m_InvenDataList, &InvenData::m_ItemGainedID, gainedID);
}

void TerritoryHeroData::RemoveInvenItemData(int64_t gainedID)
{
    std::erase(m_InvenDataList, LastOfItem(m_InvenDataList, gainedID));
}

bool TerritoryHeroData::CanItemMoveToInven() const
{
    return std::ssize(m_TerritoryData->GetHeroInventoryItemDataList(*this)) < MAX_INVENTORY;
}

bool TerritoryHeroData::HaveCurrentItem() const
{
    return !m_TerritoryData->GetInvenItemInfoList(*this).empty() ||
           !m_TerritoryData->GetEquipItemInfoList(*this).empty();
}
