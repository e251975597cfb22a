#include "LocalServer/Realm/Army.h"

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Realm/Wording.h"

namespace LocalServer
{
namespace
{
Fighter FighterOf(ArmSectionType section, ArmAttackType attackType, const CombatValues& values)
{
    return {.Section = section,
            .AttackType = attackType,
            .HitPoints = values.hitPoints,
            .Attack = values.attack,
            .WallAttack = values.attack,
            .LightArmor = values.lightArmor,
            .HeavyArmor = values.heavyArmor,
            .MagicArmor = values.magicArmor};
}

Fighter StackOf(int type, const UnitRow& row, int64_t count, const CombatValues& values)
{
    Fighter stack = FighterOf(row.ArmSection, row.AttackType, values);
    stack.UnitType = type;
    stack.Count = count;
    stack.WallAttack = row.AttackWallPoint;
    return stack;
}

std::vector<Feat> FeatsOf(const Book& book, const Hero& hero)
{
    std::vector<Feat> feats;
    for (const auto& [id, skill] : OpenSkills(book, hero, HeroSkillType::HeroOwnPassive))
        if (skill->Probability < 1)
            feats.push_back({id, skill->Probability, skill->EffectList.at(0).EffectValue});
    return feats;
}

// Whether the skill changes the combat values of units. A commander can also have other skills, for instance for the
// speed of a march.
bool HelpsInBattle(const SkillRow& skill)
{
    return std::ranges::any_of(skill.EffectList,
                               [](const EffectRow& effect)
                               {
                                   return effect.EffectType >= BuffEffectType::IncreasingHitPoint &&
                                          effect.EffectType <= BuffEffectType::PlusMArmorPoint;
                               });
}

// Gives the heroes their positions in the formation; the commander, who comes first, has none. The heroes of the
// commander's corps keep the positions that they have there, and the others take the free ones.
void TakePositions(std::vector<Fighter>& fighters, const std::vector<Hero*>& heroes, const Corps* corps)
{
    std::set<int> free = {0, 1, 2, 3, 4, 5, 6, 7, 8};
    for (size_t i = 1; corps && i < heroes.size(); ++i)
        for (const auto& [position, hiredID] : corps->Positions)
            if (hiredID == heroes[i]->ID)
            {
                fighters[i].Position = position;
                free.erase(position);
            }
    for (size_t i = 1; i < heroes.size() && !free.empty(); ++i)
        if (fighters[i].Position == -1)
            fighters[i].Position = free.extract(free.begin()).value();
}

// Whether the garrisons and heroes of this lord recover within a day after a battle. This is so only for lords whom the
// server plays.
bool Recovers(const Moment& moment, int64_t lordID)
{
    return PersonaOf(moment, lordID).IsLocal();
}

void PlanRecovery(const Moment& moment, int64_t lordID)
{
    if (!Recovers(moment, lordID))
        return;
    DateTime& recovery = moment.realm.Personas.at(lordID).Recovery;
    if (recovery.IsNone())
        recovery = moment.now.AddDays(1);
}

void Recover(const Moment& moment, int64_t lordID)
{
    moment.realm.Personas.at(lordID).Recovery = {};
    for (Holding* holding : moment.realm.HoldingsOf(Get(moment.realm.Lords, lordID)))
    {
        AddUnits(holding->Units, std::exchange(holding->Wounded, {}));
        for (auto& [id, hero] : holding->Heroes)
            hero.HitPoints = int(ValuesOf(moment.At(*holding), hero).hitPoints);
    }
}

const Settling RECOVERIES(
    [](const Moment& moment, Agenda& agenda)
    {
        for (const auto& [id, persona] : moment.realm.Personas)
            agenda.Add(persona.Recovery, id, [id = id](const Moment& then) { Recover(then, id); });
    });
} // namespace

Army::Army(const Seat& seat, std::vector<Hero*> heroes, Units* garrison)
{
    const auto first = std::ranges::find_if(heroes, [](const Hero* hero) { return hero->HitPoints > 0; });
    const Hero* commander = first == heroes.end() ? nullptr : *first;
    const Corps* corps = commander ? seat.realm.CorpsOf(commander->ID) : nullptr;
    const Symbol& symbol = seat.lord.Symbol;
    m_Side = {.LordID = seat.lord.ID,
              .Name = Quoted(seat.lord.Name),
              .LandType = seat.holding.Kind,
              .Formation = corps ? corps->Formation : HeroFormation::NoFormation,
              .CorpsFlagID = corps ? corps->Flag : -1,
              .MarkID = symbol.MarkID,
              .MarkColorID = symbol.MarkColorID,
              .FlagID = symbol.FlagID,
              .FlagColorID = symbol.FlagColorID};
    // In a village players can't heal units, so there the share stays 0.
    if (!seat.holding.IsVillage())
        m_WoundedShare = seat.book.rules["WoundedShare"].GetDouble(garrison ? "AtHome" : "Abroad");
    if (garrison)
        m_Troops.push_back({garrison, &seat.holding});
    for (Hero* hero : heroes)
    {
        Holding& home = *seat.realm.HomeOf(hero->ID);
        m_Troops.push_back({&hero->Units, &home});
        // The battle log identifies a hero by HeroID, so if two heroes have the same one, only the first fights.
        if (hero->HitPoints <= 0 || std::ranges::count(m_Heroes, hero->HeroID, &Hero::HeroID))
            continue;
        const HeroRow& row = Get(seat.book.heroes, hero->HeroID);
        Fighter fighter = FighterOf(row.ArmSection, row.AttackType, ValuesOf(seat.At(home), *hero));
        fighter.HeroID = hero->HeroID;
        fighter.HitPoints = hero->HitPoints;
        fighter.Feats = FeatsOf(seat.book, *hero);
        m_Side.Fighters.push_back(fighter);
        m_Heroes.push_back(hero);
    }
    TakePositions(m_Side.Fighters, m_Heroes, corps);
    Command command;
    if (commander)
    {
        m_Side.CommanderHeroID = commander->HeroID;
        command = CommandOf(seat, *commander);
        m_Side.Leadership = StatsOf(seat, *commander)[int(Stat::Leadership)];
        for (const auto& [id, skill] : OpenSkills(seat.book, *commander, HeroSkillType::HeroCommanderBuff))
            if (HelpsInBattle(*skill))
                m_Side.CommanderSkills.push_back(id);
    }

    Units all;
    for (const Troop& troop : m_Troops)
        AddUnits(all, *troop.units);
    for (const auto& [type, count] : all)
        m_Side.Fighters.push_back(StackOf(type, Get(seat.book.units, type), count, ValuesOf(seat, type, command)));
}

Army Army::Marching(const Seat& home, const March& march)
{
    return Army(home, HeroesOf(home, march), nullptr);
}

Army Army::Defending(const Moment& moment, const Land& land)
{
    if (Holding* held = land.holding)
    {
        std::vector<Hero*> heroes;
        for (auto& [id, hero] : held->Heroes)
            if (hero.Post.Kind == PostKind::Idle)
                heroes.push_back(&hero);
        for (const PostKind kind : {PostKind::Base, PostKind::Guest})
            std::ranges::copy(HeroesAt(moment, kind, held->ID), std::back_inserter(heroes));
        std::ranges::stable_partition(heroes, [&](const Hero* hero) { return hero->ID == held->GovernorID; });
        return Army(moment.At(*held), std::move(heroes), &held->Units);
    }
    using enum KingdomLandType;
    const bool isTurbans = land.type == BigCrack || land.type == Hell || land.type == Shrine;
    const Says name = land.type == Crack ? Says::Bandits
                      : isTurbans        ? Says::YellowTurbans
                      : land.IsVillage() ? Says::VillageWatch
                                         : Says::Guards;
    return Wild(moment.book, Named(name), land.type, WildsOf(moment.book, land).units);
}

Army Army::Wild(const Book& book, std::string nameValue, KingdomLandType home, const Units& units)
{
    Army wild;
    wild.m_Side.Name = std::move(nameValue);
    wild.m_Side.LandType = home;
    for (const auto& [type, count] : units)
    {
        const UnitRow& row = Get(book.units, type);
        wild.m_Side.Fighters.push_back(StackOf(
            type, row, count,
            {row.HitPoint, row.AttackUnitPoint, row.LightArmorPoint, row.HeavyArmorPoint, row.MagicArmorPoint}));
    }
    return wild;
}

std::map<int64_t, Army::Toll> Army::Suffer(const Moment& moment, const std::vector<int64_t>& left,
                                           const Holding* lostHome) const
{
    for (size_t i = 0; i < m_Heroes.size(); ++i)
        m_Heroes[i]->HitPoints = int(left[i]);
    PlanRecovery(moment, m_Side.LordID);
    std::map<int64_t, Toll> tolls;
    for (size_t i = m_Heroes.size(); i < left.size(); ++i)
    {
        const int type = m_Side.Fighters[i].UnitType;
        // Each troop takes a share of the losses in proportion to its size. The share is computed from the losses that
        // are left, so that the shares add up to all losses in spite of the rounding.
        int64_t present = m_Side.Fighters[i].Count;
        int64_t fallen = present - left[i];
        for (const Troop& troop : m_Troops)
        {
            const int64_t count = CountOf(*troop.units, type);
            if (count == 0)
                continue;
            PlanRecovery(moment, troop.home->OwnerID);
            const int64_t lost = int64_t(double(fallen) * double(count) / double(present));
            AddUnits(*troop.units, type, -lost);
            // If the server plays the lord, all fallen units of the garrison recover, unless the holding is lost. The
            // units of heroes don't.
            const bool isGarrison = troop.units == &troop.home->Units;
            const double share = !Recovers(moment, troop.home->OwnerID) ? m_WoundedShare : isGarrison;
            const int64_t saved = troop.home == lostHome ? 0 : int64_t(double(lost) * share);
            AddUnits(troop.home->Wounded, type, saved);
            Toll& toll = tolls[troop.home->OwnerID];
            toll.fallen += lost;
            toll.wounded += saved;
            present -= count;
            fallen -= lost;
        }
    }
    return tolls;
}

int64_t Army::Learn(const Moment& moment, const Side& enemy, const std::vector<int64_t>& enemyLeft) const
{
    int64_t points = 0;
    for (size_t i = 0; const Fighter& fighter : enemy.Fighters)
        if (const int64_t left = enemyLeft[i++]; !fighter.IsHero())
            points += (fighter.Count - left) * Get(moment.book.units, fighter.UnitType).DrillExpPoint;
    const bool isWar = StatusBetween(moment, m_Side.LordID, enemy.LordID) == GuildDiplomacyStatus::War;
    const double rate = isWar ? 1 + GuildRules(moment.book).GetDouble("WarExpPointIncRate") : 1;
    int64_t sum = 0;
    for (Hero* hero : m_Heroes)
    {
        const Seat home = moment.At(*moment.realm.HomeOf(hero->ID));
        if (PersonaOf(moment, home.lord.ID).IsLocal())
            continue;
        const int64_t share = int64_t(double(points) / double(m_Heroes.size()) * rate * ExperienceRate(home));
        sum += GainExperience(home, *hero, share);
    }
    return sum;
}
} // namespace LocalServer
