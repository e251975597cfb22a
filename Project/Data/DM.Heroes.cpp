#include "Project/Data/DM.h"

#include "Engine/Core/Random.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Tables/CodeTables.h"

using namespace GLEnum;

namespace
{
constexpr int NO_ID = -1;
}

Ptr<HeroUnitData> DM::GetHeroUnitData(int heroID) const
{
    return heroID == NO_ID ? nullptr : m_Tables->heroes.m_HeroUnitDataDict.Get(heroID, "DataManager::GetHeroUnitData");
}

std::vector<Ptr<HeroUnitData>> DM::GetHeroUnitList(HeroSectionType section, int count) const
{
    const auto comesFromThere = [&](const HeroUnitData& hero) { return hero.HasComingSection(section); };
    std::vector<Ptr<HeroUnitData>> heroes = Sorted(Where(m_Tables->heroes.m_HeroUnitDataDict, comesFromThere));
    while (std::ssize(heroes) > std::max(count, 0))
        heroes.erase(heroes.begin() + App().Single<Random>().Range(0, static_cast<int>(heroes.size())));
    return heroes;
}

std::string DM::GetHeroUnitName(const Ptr<HeroUnitData>& hero, const std::string& userNickName)
{
    if (!hero)
        return "";
    return hero->m_CardType == HeroCardType::Player ? userNickName : hero->Name();
}

Ptr<HeroSectionData> DM::GetHeroSectionData(ArmSectionType section, HeroStatCoefType kind) const
{
    return m_Tables->heroes.GetSection(section, kind);
}

Ptr<HeroSkillData> DM::GetHeroSkillData(int skillID) const
{
    if (skillID == NO_ID)
        return nullptr;
    return m_Tables->heroes.m_HeroSkillDataDict.Get(skillID, "DataManager::GetHeroSkillData");
}

Ptr<HeroSkillData> DM::GetEmptySkillData(int slotID) const
{
    return FirstOf(m_Tables->heroes.m_EmptySkillsBySlot, slotID);
}

Ptr<HeroRegionData> DM::GetHeroRegionData(int regionType) const
{
    return m_Tables->heroes.m_HeroRegionDataDict.Get(regionType, "DataManager::GetHeroRegionData");
}

Ptr<FormationData> DM::GetFormationData(HeroFormation formation) const
{
    // Battles use these two formations, but the table has no row for them. So a missing row logs no warning here.
    if (formation == HeroFormation::Siege || formation == HeroFormation::None)
        return m_Tables->heroes.m_FormationDataDict.Get(formation);
    return m_Tables->heroes.m_FormationDataDict.Get(formation, "DataManager::GetFormationData");
}

Ptr<HeroItemData> DM::GetHeroItemData(int itemID) const
{
    return itemID == NO_ID ? nullptr : m_Tables->heroes.m_HeroItemDataDict.Get(itemID, "DataManager::GetHeroItemData");
}

Ptr<HeroItemData::EquipEffectData> DM::GetHeroItemEquipEffectData(int equipEffectType) const
{
    return m_Tables->heroes.m_HeroItemEquipEffectDataDict.Get(equipEffectType,
                                                              "DataManager::GetHeroItemEquipEffectData");
}

Ptr<HeroItemData::EnchantData> DM::GetItemEnchantData(int enchantLevel, ItemGrade grade) const
{
    const auto* steps = m_Tables->heroes.m_HeroItemEnchantDataDict.Find(grade);
    const Ptr<HeroItemData::EnchantData> step = steps ? steps->Get(enchantLevel) : nullptr;
    // No warning for the level after the last one: it's normal that it doesn't exist.
    if (!step && !(steps && steps->Contains(enchantLevel - 1)))
        WarnMissingKey("DataManager::GetItemEnchantData", std::to_string(enchantLevel));
    return step;
}
