#include "LocalServer/Acts/Heroes.h"

#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Seasons.h"

#include <algorithm>
#include <cmath>

namespace LocalServer
{
namespace
{
// A new level raises random stats. Stats that are high in the hero table rise more often.
void RaiseLevel(const Seat& seat, Hero& hero, const HeroRow& row)
{
    ++hero.Level;
    const std::vector<double> gifts(row.BasicStats.begin(), row.BasicStats.end());
    const int points = seat.book.rules.GetInt("StatPointsPerLevel");
    for (int point = 0; point < points; ++point)
        ++hero.Plus[seat.Pick(gifts, hero.ID, "stat " + std::to_string(hero.Level * points + point))];
}

void RestAndCollect(const Seat& seat, Hero& hero)
{
    hero.HitPoints = int(ValuesOf(seat, hero).hitPoints);
    seat.lord.Collection[hero.HeroID] = std::max(hero.Level, CountOf(seat.lord.Collection, hero.HeroID));
}
} // namespace

HeroSectionType SectionOf(const HeroRow& row)
{
    return row.ComingSectionList.empty() ? HeroSectionType::Draw : row.ComingSectionList.front();
}

Hero& Hire(const Seat& seat, int heroID, HeroSectionType section, int level)
{
    const HeroRow& row = Get(seat.book.heroes, heroID);
    const int64_t id = seat.NewID();
    Holding& home = seat.holding.IsArmyBase() ? Get(seat.realm.Holdings, seat.lord.PrimaryID) : seat.holding;
    Hero& hero = home.Heroes[id] = {.ID = id, .HeroID = heroID, .Section = section, .Hired = seat.now};
    for (const HeroRow::SkillSlot& skill : row.SkillList)
        hero.Skills.push_back({seat.NewID(), skill.SkillID, skill.SlotID, skill.HeroLevel, seat.now});
    while (hero.Level < level)
        RaiseLevel(seat, hero, row);
    RestAndCollect(seat, hero);
    return hero;
}

void LetGo(const Seat& seat, const Hero& hero)
{
    const int64_t id = hero.ID;
    for (auto& [partyID, party] : seat.realm.Explorations)
        std::erase(party.AbsentIDs, id);
    AddUnits(seat.holding.Units, hero.Units);
    seat.holding.Heroes.erase(id);
}

Hero* HiredAs(const Seat& seat, int heroID)
{
    for (Holding* holding : seat.realm.HoldingsOf(seat.lord))
        for (auto& [id, hero] : holding->Heroes)
            if (hero.HeroID == heroID)
                return &hero;
    return nullptr;
}

bool HasHired(const Seat& seat, int heroID)
{
    return HiredAs(seat, heroID) != nullptr;
}

Hero* AskedHeroAtHome(const Turn& turn)
{
    Hero* hero = Find(turn.holding.Heroes, turn.request.GetLong("HiredID"));
    return hero && hero->Post.IsAtHome() ? hero : nullptr;
}

void SpreadStatsAnew(const Seat& seat, Hero& hero)
{
    const Stats& basics = Get(seat.book.heroes, hero.HeroID).BasicStats;
    const std::vector<double> gifts(basics.begin(), basics.end());
    const int64_t draw = seat.NewID();
    const bool wasWell = hero.HitPoints >= ValuesOf(seat, hero).hitPoints;
    int points = 0;
    for (int& plus : hero.Plus)
        points += std::exchange(plus, 0);
    for (; points > 0; --points)
        ++hero.Plus[seat.Pick(gifts, draw, "stat " + std::to_string(points))];

    const int most = int(ValuesOf(seat, hero).hitPoints);
    hero.HitPoints = wasWell ? most : std::min(hero.HitPoints, most);
}

int KindOf(const Book& book, int skillID)
{
    const SkillRow* row = Find(book.skills, skillID);
    return row && row->SkillType != HeroSkillType::None ? row->SkillTransType : 0;
}

void Evolve(const Seat& seat, Hero& hero, int heroID)
{
    const HeroRow& row = Get(seat.book.heroes, heroID);
    const std::vector<Skill> before = hero.Skills;
    hero.HeroID = heroID;
    hero.MayEvolve = false;
    for (const HeroRow::SkillSlot& skill : row.SkillList)
    {
        std::erase_if(hero.Skills, [&](const Skill& known) { return known.Slot == skill.SlotID; });
        hero.Skills.push_back({seat.NewID(), skill.SkillID, skill.SlotID, skill.HeroLevel, seat.now});
    }
    const auto kindOf = [&](const Skill& skill) { return KindOf(seat.book, skill.SkillID); };
    const auto isNew = [&](const Skill& skill) { return std::ranges::count(before, kindOf(skill), kindOf) == 0; };
    for (const Skill& known : before)
    {
        if (known.Slot >= FIRST_PROPERTY || kindOf(known) == 0)
            continue;
        // The hero has just got new skills. If one of them is a lower level of an old skill, keep the old level, which
        // has the higher ID.
        if (const auto same = std::ranges::find(hero.Skills, kindOf(known), kindOf); same != hero.Skills.end())
            same->SkillID = std::max(same->SkillID, known.SkillID);
        else if (const auto other = std::ranges::find_if(hero.Skills, isNew); other != hero.Skills.end())
            other->SkillID = known.SkillID;
    }
    if (SectionOf(row) == HeroSectionType::Unique)
    {
        hero.Section = HeroSectionType::Unique;
        // Offer to transfer a property (a kind of skill) to this hero. Don't replace a transfer that the player has
        // already paid for.
        if (!seat.lord.Transmission.IsPaid())
            seat.lord.Transmission = {.TargetID = hero.ID};
    }
    RestAndCollect(seat, hero);
}

int64_t GainExperience(const Seat& seat, Hero& hero, int64_t amount)
{
    if (hero.IsExperienceLocked || amount <= 0)
        return 0;
    const HeroRow& row = Get(seat.book.heroes, hero.HeroID);
    const int levelBefore = hero.Level;
    const int64_t wounds = std::max<int64_t>(0, ValuesOf(seat, hero).hitPoints - hero.HitPoints);
    const bool isDown = hero.HitPoints == 0;
    hero.Experience += amount;
    while (hero.Level < seat.book.manage.GetInt("HeroMaxLevel") && hero.Experience >= ExperienceNeeded(row, hero.Level))
    {
        hero.Experience -= ExperienceNeeded(row, hero.Level);
        RaiseLevel(seat, hero, row);
        if (std::ranges::count(hero.Skills, hero.Level, &Skill::OpensAtLevel) > 0)
            seat.holding.SkillNotices[seat.NewID()] = {hero.HeroID, hero.Level};
    }
    if (hero.Level > levelBefore)
    {
        // A new level doesn't heal the hero, who keeps the same wounds.
        RestAndCollect(seat, hero);
        hero.HitPoints = isDown ? 0 : hero.HitPoints - int(wounds);
    }
    return amount;
}

double ExperienceRate(const Seat& seat)
{
    return 1 + VipEffect(seat, VIPBuffEffectType::PlusHeroExpPoint) +
           GuildBonus(seat, GuildBuffEffectType::IncreasingHeroExpPoint) +
           BoostCount(seat, ShopItemType::IncreasingHeroExpPoint) + SeasonBonus(seat, Bonus::Experience);
}

int DrawHero(const Seat& seat, HeroSectionType section, const std::vector<int>& excluded, int leastGrade)
{
    // Each grade is rarer than the one below it by the factor `step`. A better temple brings this factor closer to 1.
    const Json& rules = seat.book.rules["Temple"];
    const double favour = TownEffect(seat, BuffEffectType::TempleHeroProbabilityCoef) +
                          HeroesEffect(seat, BuffEffectType::TempleHeroProbabilityCoef) +
                          VipEffect(seat, VIPBuffEffectType::PlusTempleHeroProbability);
    const double step = std::min(rules.GetDouble("BestGradeOdds"), rules.GetDouble("GradeOdds") * (1 + favour));
    std::vector<int> heroIDs;
    std::vector<double> weights;
    for (const auto& [id, row] : seat.book.heroes)
        if (row.Grade >= leastGrade && std::ranges::count(row.ComingSectionList, section) > 0 &&
            std::ranges::count(excluded, id) == 0)
        {
            heroIDs.push_back(id);
            weights.push_back(std::pow(step, row.Grade));
        }
    return heroIDs.empty() ? -1 : heroIDs[seat.Pick(weights, seat.NewID(), "hero")];
}

std::vector<int> TempleHeroes(const Book& book, int grade, const std::vector<int>& excluded)
{
    std::vector<int> heroIDs;
    for (const auto& [id, row] : book.heroes)
        if (row.Grade == grade && std::ranges::count(row.ComingSectionList, HeroSectionType::Temple) > 0 &&
            std::ranges::count(excluded, id) == 0)
            heroIDs.push_back(id);
    return heroIDs;
}

void RenewTemple(const Seat& seat)
{
    std::vector<int>& offers = seat.holding.TempleOffers;
    offers.clear();
    std::vector<int> drawn;
    for (const int count = TempleOfferCount(seat); std::ssize(offers) < count;)
    {
        const int heroID = DrawHero(seat, HeroSectionType::Temple, drawn);
        if (heroID == -1)
            break;
        drawn.push_back(heroID);
        // The player can pay to exchange a hero on offer for another of the same grade. So at least one hero of each
        // grade must not be on offer.
        if (!TempleHeroes(seat.book, Get(seat.book.heroes, heroID).Grade, drawn).empty())
            offers.push_back(heroID);
    }
    // The heroes whom the lord can still hire come first.
    std::ranges::stable_partition(offers, [&](int heroID) { return !HasHired(seat, heroID); });
    const double seconds = seat.book.rules["Temple"].GetDouble("RenewalSeconds") *
                           (1 - GuildBonus(seat, GuildBuffEffectType::ReducingTempleHeroUpdateInterval));
    seat.holding.VisitorsLeave = seat.now.AddSeconds(std::ceil(seconds));
}
} // namespace LocalServer
