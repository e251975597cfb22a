// The bonuses that a corps gives to its units. The client computes them too, to show them before a march.

#include "LocalServer/Formulas/Combat.h"

#include "Engine/Core/Numbers.h"

namespace LocalServer
{
namespace
{
struct Member
{
    const HeroRow& row;
    Stats stats;
    // Null for the commander.
    const FormationRow::Position* position;
};

float Valour(const Stats& stats)
{
    const auto [strength, intelligence, dexterity, condition, charm, luck, leadership, statesmanship] = stats;
    return float(strength + dexterity + charm) / 3.f + float(leadership);
}

float Wisdom(const Stats& stats)
{
    const auto [strength, intelligence, dexterity, condition, charm, luck, leadership, statesmanship] = stats;
    return float(intelligence + statesmanship);
}

// How much a hero respects the commander. `ratio` is the commander's ability divided by the hero's.
Decimal Respect(const Book& book, float ratio, int pride)
{
    const std::vector<Json>& rows = book.manage.GetList("HeroStatRelativeList");
    float value = 0;
    for (const Json& row : rows)
        if (&row == &rows.front() || row.GetFloat("HeroStatValue") <= ratio)
            value = row.GetFloat("RelativeValue");
    return Decimal(value * float(pride));
}

// How well a member fits into the corps, from 0 to 1. The sum is a `Decimal` because the client's is too, so both are
// rounded alike.
float HarmonyOf(const Book& book, const std::vector<Member>& members, const Member& member)
{
    const Member& commander = members.front();
    const auto regard = [&](const Member& other, const char* countryman, const char* stranger)
    { return Decimal(book.manage.GetFloat(other.row.RegionType == member.row.RegionType ? countryman : stranger)); };
    Decimal sum = regard(commander, "SameMasterRegionATKBuff", "DifferentMasterRegionATKDeBuff");
    if (!member.position || member.position->PostionType == member.row.LikePosition)
        sum += Decimal(book.manage.GetFloat("SameLikePositionATKBuff"));
    if (member.position)
    {
        sum += Respect(book, Valour(commander.stats) / Valour(member.stats), member.row.ProCourage);
        sum += Respect(book, Wisdom(commander.stats) / Wisdom(member.stats), member.row.ProIntellect);
    }
    for (const Member& other : members)
        if (other.position && &other != &member)
            sum += regard(other, "SameHeroRegionATKBuff", "DifferentHeroRegionATKDeBuff");
    return std::clamp(sum.ToFloat(), 0.f, 1.f);
}

std::vector<Member> MembersOf(const Seat& seat, const Corps& corps, const FormationRow& formation)
{
    std::vector<Member> members;
    const auto add = [&](int64_t hiredID, const FormationRow::Position* position)
    {
        if (const Hero* hero = seat.realm.FindHero(hiredID))
            members.push_back({Get(seat.book.heroes, hero->HeroID), StatsOf(seat, *hero), position});
    };
    add(corps.MasterID, nullptr);
    for (const auto& [positionID, hiredID] : corps.Positions)
        if (const auto position =
                std::ranges::find(formation.PositionList, positionID, &FormationRow::Position::PositionID);
            position != formation.PositionList.end())
            add(hiredID, &*position);
    return members;
}

std::map<ArmSectionType, float> BonusesOf(const Seat& seat, const Corps& corps)
{
    std::map<ArmSectionType, float> bonuses;
    const FormationRow* formation = Find(seat.book.formations, corps.Formation);
    if (!formation)
        return bonuses;
    const std::vector<Member> members = MembersOf(seat, corps, *formation);
    for (const Member& member : members)
    {
        const ArmSectionType own = member.row.ArmSection;
        const ArmSectionType led = member.position ? member.position->ArmSection : own;
        const float skill = Weigh(seat.book, member.stats, led,
                                  led == ArmSectionType::Transport ? HeroStatCoefType::ConveyPassiveCoef
                                                                   : HeroStatCoefType::HeroCorpsAtkCoef);
        bonuses[led] += (led == own ? seat.book.manage.GetFloat("SameArmSectionATKBuff") : 0) +
                        skill * HarmonyOf(seat.book, members, member);
    }
    for (auto& [section, bonus] : bonuses)
        bonus = float(RoundEven(bonus, 3));
    return bonuses;
}
} // namespace

Command CommandOf(const Seat& seat, const Hero& commander)
{
    const Corps* corps = seat.realm.CorpsOf(commander.ID);
    return corps ? Command{&commander, corps->Formation, BonusesOf(seat, *corps)} : Command{&commander};
}
} // namespace LocalServer
