#include "LocalServer/Formulas/Effects.h"

#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Society.h"

#include <algorithm>
#include <cmath>

namespace LocalServer
{
namespace
{
// Rounds an effect to thousandths, as the client does: a half is rounded to the even neighbour.
double Term(double value)
{
    return std::nearbyint(value * 1000) / 1000;
}

double TermOf(const std::vector<EffectRow>& effects, BuffEffectType type)
{
    const auto found = std::ranges::find(effects, type, &EffectRow::EffectType);
    return found == effects.end() ? 0 : Term(found->EffectValue);
}

bool Reaches(const std::vector<int>& unitTypes, int unitType)
{
    return std::ranges::count(unitTypes, unitType) > 0;
}

// Returns the sum of this effect over the hero's skills of this kind. Skips skills that need a higher level, and those
// for which `counts` returns false.
template <class Counts>
double SkillSum(const Book& book, const Hero* hero, HeroSkillType kind, BuffEffectType type, Counts counts)
{
    double sum = 0;
    if (hero)
        for (const Skill& skill : hero->Skills)
            if (const SkillRow* row = Find(book.skills, skill.SkillID))
                if (hero->Level >= skill.OpensAtLevel && row->SkillType == kind && counts(*row))
                    sum += TermOf(row->EffectList, type);
    return sum;
}

constexpr auto ALL = [](const SkillRow&) { return true; };

template <class Counts>
double EquipmentSum(const Book& book, const Hero& hero, BuffEffectType type, Counts counts)
{
    double sum = 0;
    for (const Item& item : hero.Items)
    {
        const ItemRow* row = item.Store == ItemStoreType::Equiped ? Find(book.items, item.ItemID) : nullptr;
        if (!row || row->ItemCategory != ItemCategory::Equipment)
            continue;
        for (const EffectRow& effect : row->EffectList)
        {
            if (effect.EffectType != type || !counts(effect))
                continue;
            const double partner = effect.CollaboHeroID == hero.HeroID ? effect.CollaboEffectValue : 0;
            const float enchantment = CountOf(book.enchantRates, effect.EquipEffectType) * float(item.Enchant);
            sum += Term((effect.EffectValue + partner) * (1.0 + enchantment));
        }
    }
    return sum;
}

double WornEffect(const Book& book, const Hero& hero, BuffEffectType type, bool governs)
{
    return EquipmentSum(book, hero, type,
                        [&](const EffectRow& effect)
                        {
                            return effect.EffectCategory == HeroItemEffectCategory::Passive ||
                                   (governs && effect.EffectCategory == HeroItemEffectCategory::Domestic);
                        });
}

double BuildingsAndArts(const Seat& seat, BuffEffectType type)
{
    double sum = 0;
    for (const Slot& slot : seat.holding.Slots)
        if (const BuildingRow* building = Find(seat.book.buildings, slot.Building))
            if (const LevelRow* level = Find(building->Levels, slot.Level))
                sum += TermOf(level->EffectList, type);
    for (const auto& [artType, art] : seat.lord.Arts)
        if (const ArtRow* row = Find(seat.book.arts, artType))
            sum += TermOf(row->EffectList, type) * art.Level;
    return sum;
}

double PrimaryBonus(const Seat& seat, BuffEffectType type)
{
    return seat.IsPrimary() ? TermOf(seat.book.primaryEffects, type) : 0;
}
} // namespace

double TownEffect(const Seat& seat, BuffEffectType type)
{
    return BuildingsAndArts(seat, type) + PrimaryBonus(seat, type);
}

double Effect(const Seat& seat, BuffEffectType type)
{
    return BuildingsAndArts(seat, type) + GovernorSkillEffect(seat, type) + PrimaryBonus(seat, type);
}

double GovernorSkillEffect(const Seat& seat, BuffEffectType type)
{
    return SkillSum(seat.book, seat.Governor(), HeroSkillType::HeroLordDomesticBuff, type, ALL);
}

double GovernorItemEffect(const Seat& seat, BuffEffectType type)
{
    const Hero* governor = seat.Governor();
    return governor ? WornEffect(seat.book, *governor, type, true) : 0;
}

double PostedEffect(const Seat& seat, BuffEffectType type)
{
    double sum = 0;
    for (size_t index = 0; index < seat.holding.Slots.size(); ++index)
    {
        const BuildingType building = seat.holding.Slots[index].Building;
        const BuildingRow* row = Find(seat.book.buildings, building);
        const Hero* hero = seat.holding.HeroIn(index);
        if (!row || !hero)
            continue;
        if (row->StatEffectType == type && row->StatDivCoef != 0)
            sum += Term(Weigh(row->StatWeights, StatsOf(seat, *hero)) / row->StatDivCoef);
        sum += SkillSum(seat.book, hero, HeroSkillType::HeroBuildingDomesticBuff, type,
                        [&](const SkillRow& skill) { return skill.DeployBuilding == building; });
    }
    return sum;
}

double HeroesEffect(const Seat& seat, BuffEffectType type)
{
    return GovernorItemEffect(seat, type) + GovernorSkillEffect(seat, type) + PostedEffect(seat, type);
}

std::map<int, const SkillRow*> OpenSkills(const Book& book, const Hero& hero, HeroSkillType kind)
{
    std::map<int, const SkillRow*> open;
    for (const Skill& skill : hero.Skills)
        if (const SkillRow* row = Find(book.skills, skill.SkillID);
            row && row->SkillType == kind && hero.Level >= skill.OpensAtLevel)
            open.emplace(skill.SkillID, row);
    return open;
}

double OwnEffect(const Seat& seat, const Hero& hero, BuffEffectType type)
{
    return SkillSum(seat.book, &hero, HeroSkillType::HeroOwnPassive, type, ALL) +
           WornEffect(seat.book, hero, type, hero.ID == seat.holding.GovernorID);
}

double ArtsEffect(const Seat& seat, BuffEffectType type, int unitType)
{
    double sum = 0;
    for (const auto& [artType, art] : seat.lord.Arts)
        if (const ArtRow* row = Find(seat.book.arts, artType); row && Reaches(row->EffecteeArmUnitList, unitType))
            sum += TermOf(row->EffectList, type) * art.Level;
    return sum;
}

double CommanderEffect(const Seat& seat, const Hero& commander, BuffEffectType type, int unitType)
{
    const auto skillReaches = [&](const SkillRow& skill) { return Reaches(skill.EffectArmUnitList, unitType); };
    const auto itemReaches = [&](const EffectRow& effect) {
        return effect.EffectCategory >= HeroItemEffectCategory::Milittary &&
               Reaches(effect.EffectArmUnitList, unitType);
    };
    return SkillSum(seat.book, &commander, HeroSkillType::HeroCommanderBuff, type, skillReaches) +
           EquipmentSum(seat.book, commander, type, itemReaches);
}

double FormationEffect(const Book& book, HeroFormation formation, BuffEffectType type, int unitType)
{
    double sum = 0;
    if (const FormationRow* row = Find(book.formations, formation))
        for (const EffectRow& effect : row->EffectList)
            if (effect.EffectType == type && Reaches(effect.EffectArmUnitList, unitType))
                sum += Term(effect.EffectValue);
    return sum;
}

double GuildBonus(const Seat& seat, GuildBuffEffectType type, int unitType)
{
    const Guild* guild = GuildOf(seat);
    return guild ? GuildEffect(seat, *guild, seat.lord.ID, type, seat.IsPrimary(), unitType) : 0;
}

double VipLevelEffect(const Seat& seat, VIPBuffEffectType type)
{
    const auto above = seat.book.vipLevels.upper_bound(CountOf(seat.lord.Purse, Resource::VIPPoint));
    return above == seat.book.vipLevels.begin() ? 0 : CountOf(std::prev(above)->second, type);
}

double VipEffect(const Seat& seat, VIPBuffEffectType type)
{
    return VipLevelEffect(seat, type) + CountOf(seat.lord.Perks, type);
}

double BoostCount(const Seat& seat, ShopItemType type)
{
    double sum = 0;
    for (const auto* boosts : {&Boosted(seat).holding.Boosts, &seat.lord.Boosts})
        for (const auto& [id, boost] : *boosts)
            if (const ShopRow* row = Find(seat.book.shop, boost.ShopItemID); row && row->ItemType == type)
                sum += boost.Count;
    return sum;
}
} // namespace LocalServer
