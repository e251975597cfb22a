// The rules for training heroes with drill cards, and for passing experience and skills from one hero to another.

#include "Engine/Data/Resources.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Temple.h"

#include <algorithm>
#include <cmath>

namespace LocalServer
{
namespace
{
struct GrowthBook
{
    explicit GrowthBook(CodeTables& tables)
        : training(Json::Parse(Resources::Read("table/hero_training.json").value()).value())
    {
        for (const Json& row : tables.Reply(HEROUNIT_CODE_DATA).GetList("HeroSkillDataList"))
            if (row.GetEnum<HeroSkillType>("SkillType") == HeroSkillType::None)
                blanks.emplace(row.GetInt("SkillTransType"), row.GetInt("SkillID"));
    }

    // The client's table of what it costs to train a hero with a drill card, by the hero's grade and level.
    Json training;
    // The IDs of the skills that stand for an empty skill slot. The keys are the numbers of the slots, which the table
    // stores as "SkillTransType".
    std::map<int, int> blanks;
};

Hero* IdleHero(const Seat& seat, int64_t hiredID)
{
    Hero* hero = Find(seat.holding.Heroes, hiredID);
    return hero && hero->Post.Kind == PostKind::Idle ? hero : nullptr;
}

bool BelongsToTheStory(const Hero& hero)
{
    return hero.Section == HeroSectionType::NPC || hero.Section == HeroSectionType::Unique;
}

// Whether the player has paid to move a skill from this hero to another, but hasn't confirmed the move yet.
bool IsPromised(const Seat& seat, const Hero& hero)
{
    return hero.ID == seat.lord.Transmission.GiverID;
}

void CapHitPoints(const Seat& seat, Hero& hero)
{
    hero.HitPoints = std::min(hero.HitPoints, int(ValuesOf(seat, hero).hitPoints));
}

// ---- A hero's experience

int64_t TotalExperience(const Book& book, const Hero& hero)
{
    int64_t total = hero.Experience;
    for (int level = 1; level < hero.Level; ++level)
        total += ExperienceNeeded(Get(book.heroes, hero.HeroID), level);
    return total;
}

// Gives the hero experience that the player has paid for, even if the hero's experience is locked. `SkillNotices` stays
// as it is, since the client shows the new skills by itself.
void Teach(const Seat& seat, Hero& hero, int64_t amount)
{
    const auto notices = seat.holding.SkillNotices;
    const bool isLocked = std::exchange(hero.IsExperienceLocked, false);
    GainExperience(seat, hero, amount);
    hero.IsExperienceLocked = isLocked;
    seat.holding.SkillNotices = notices;
}

// Takes experience from the hero. For each lost level the hero also loses stat points, always from the stat that has
// gained the most.
void Forget(const Seat& seat, Hero& hero, int64_t amount)
{
    for (hero.Experience -= amount; hero.Experience < 0 && hero.Level > 1;)
    {
        hero.Experience += ExperienceNeeded(Get(seat.book.heroes, hero.HeroID), --hero.Level);
        for (int point = seat.book.rules.GetInt("StatPointsPerLevel"); point > 0; --point)
            if (int& most = *std::ranges::max_element(hero.Plus); most > 0)
                --most;
    }
    CapHitPoints(seat, hero);
}

HeroDrillCBData::Code SpendCards(Turn& turn)
{
    using Result = HeroDrillCBData;
    Hero* hero = IdleHero(turn, turn.request.GetLong("HiredID"));
    const int cards = turn.request.GetInt("HeroDrillCount");
    if (!hero)
        return Result::HERODRILL_INVALIDHERO;
    if (hero == turn.Governor())
        return Result::HERODRILL_ALREADYLORD;
    if (cards < 1 || !CanPay(turn, {{Resource::HeroDrillCard, cards}}))
        return Result::HERODRILL_CARDCOUNT;

    // Trains only a copy of the hero, to add up the costs. The player may be unable to pay them.
    const Json& manage = turn.book.manage;
    const HeroRow& row = Get(turn.book.heroes, hero->HeroID);
    const std::vector<Json>& levels =
        turn.book.Chapter<GrowthBook>().training.GetList("grades").at(size_t(row.Grade)).GetList("levels");
    Hero pupil = *hero;
    int64_t gold = 0, experience = 0;
    std::map<int, int64_t> items;
    for (int card = 0; card < cards; ++card)
    {
        if (pupil.Level >= std::min(manage.GetInt("HeroMaxLevel"), int(levels.size())))
            return Result::HERODRILL_MAXLEVEL;
        const Json& cost = levels[size_t(pupil.Level)];
        gold += int64_t(float(cost.GetLong("gold")) * manage.GetFloat("HeroDrillReqGoldCoef"));
        items[cost.GetInt("item_id")] += cost.GetInt("item_count");
        const auto gain = int64_t(manage.GetFloat("HeroDrillExpPointRate") * float(ExperienceNeeded(row, pupil.Level)));
        experience += gain;
        for (pupil.Experience += gain; pupil.Experience >= ExperienceNeeded(row, pupil.Level); ++pupil.Level)
            pupil.Experience -= ExperienceNeeded(row, pupil.Level);
    }

    const std::vector<Item> warehouse = turn.holding.Items;
    const bool hasItems =
        std::ranges::all_of(items, [&](const auto& need) { return TakeItem(turn, need.first, need.second); });
    if (!hasItems || !Pay(turn, {{Resource::Gold, gold}, {Resource::HeroDrillCard, cards}}))
    {
        turn.holding.Items = warehouse;
        return hasItems ? Result::HERODRILL_RESCOUNT : Result::HERODRILL_LACK_ITEM;
    }
    Teach(turn, *hero, experience);
    Count(turn, QuestEndType::HeroDrill, cards);
    WriteHeroStats(turn.reply, *hero);
    return Result::HERODRILL_SUCCESS;
}

void DrillWithCards(Turn& turn)
{
    turn.reply["DrillResCode"] = SpendCards(turn);
    WriteResources(turn.reply, turn);
    WriteHiringLines(turn.reply, turn);
}

UnionTerritoryHeroCBData::Code Unite(Turn& turn)
{
    using Result = UnionTerritoryHeroCBData;
    Hero* target = IdleHero(turn, turn.request.GetLong("TargetHiredID"));
    std::set<const Hero*> givers;
    for (const Json& id : turn.request.GetList("UnionHiredIDList"))
    {
        const Hero* giver = IdleHero(turn, id.AsLong());
        if (!giver || giver == target || !givers.insert(giver).second)
            return Result::UNION_FAIL_INVALIDHERO;
        if (giver == turn.Governor() || turn.holding.CorpsOf(giver->ID) || IsPromised(turn, *giver))
            return Result::UNION_FAIL_LORDHERO;
        if (BelongsToTheStory(*giver) || giver->IsLocked)
            return giver->IsLocked ? Result::UNION_FAIL_LOCKHERO : Result::UNION_FAIL_DEFAULTHERO;
    }
    if (!target || givers.empty())
        return Result::UNION_FAIL_INVALIDHERO;

    const double rate =
        Effect(turn, BuffEffectType::UnionExpPointRate) + BoostCount(turn, ShopItemType::IncreasingHeroUnionPoint);
    int64_t experience = 0;
    for (const Hero* giver : givers)
    {
        experience += int64_t(rate * double(TotalExperience(turn.book, *giver)));
        LetGo(turn, *giver);
    }
    Teach(turn, *target, experience);
    WriteHeroStats(turn.reply, *target);
    return Result::UNION_SUCCESS;
}

// ---- Passing on a hero's skill

Skill* OpenSlot(Hero& hero, int slot)
{
    const auto skill = std::ranges::find(hero.Skills, slot, &Skill::Slot);
    return skill != hero.Skills.end() && skill->OpensAtLevel <= hero.Level ? &*skill : nullptr;
}

// Whether the hero would have two skills of the same kind if `given` were in this slot, or has the same skill there
// already, at this level or a higher one (which has a higher ID). Ordinary skills and properties are compared
// separately.
bool Clashes(const Book& book, const Hero& hero, int slot, const Skill& given)
{
    return std::ranges::any_of(hero.Skills,
                               [&](const Skill& own)
                               {
                                   return (own.Slot != slot || own.SkillID >= given.SkillID) &&
                                          (own.Slot < FIRST_PROPERTY) == (slot < FIRST_PROPERTY) &&
                                          KindOf(book, own.SkillID) == KindOf(book, given.SkillID);
                               });
}

void Learn(const Seat& seat, Hero& hero, Skill& slot, int skillID)
{
    slot.SkillID = skillID;
    slot.Learned = seat.now;
    CapHitPoints(seat, hero);
}

// Passes a skill from one hero to another. For diamonds, this always works. For gold, it may fail, and after a success
// the hero who gave the skill usually leaves the lord.
HeroSkillTransmissionCBData::Code PassSkill(Turn& turn)
{
    using Result = HeroSkillTransmissionCBData;
    Hero* target = IdleHero(turn, turn.request.GetLong("TargetHiredID"));
    Hero* giver = IdleHero(turn, turn.request.GetLong("TransHiredID"));
    const bool paysGold = turn.request.GetEnum<SkillTransPayType>("PaymentType") == SkillTransPayType::Gold;
    if (!target || !giver || target == giver)
        return Result::TRANS_FAIL_INVALIDHERO;
    if (target == turn.Governor() || giver == turn.Governor() || (paysGold && turn.holding.CorpsOf(giver->ID)) ||
        IsPromised(turn, *giver))
        return Result::TRANS_FAIL_LORDHERO;
    if (giver->IsLocked || (paysGold && BelongsToTheStory(*giver)))
        return giver->IsLocked ? Result::TRANS_FAIL_LOCKHERO : Result::TRANS_FAIL_DEFAULTHERO;

    const GrowthBook& book = turn.book.Chapter<GrowthBook>();
    Skill* replaced = OpenSlot(*target, turn.request.GetInt("TargetSlotID"));
    Skill* given = OpenSlot(*giver, turn.request.GetInt("TransSlotID"));
    if (!replaced || !given || replaced->Slot >= FIRST_PROPERTY || KindOf(turn.book, given->SkillID) == 0)
        return Result::TRANS_FAIL_INVALIDSLOT;
    const std::vector<Json>& prices = turn.book.manage.GetList("SkillTransPaymentList");
    const auto price = std::ranges::find(prices, std::pair(Get(turn.book.heroes, giver->HeroID).Grade, given->Slot),
                                         [](const Json& row)
                                         { return std::pair(row.GetInt("HeroGrade"), row.GetInt("SkillSlotID")); });
    if (price == prices.end())
        return Result::TRANS_FAIL_INVALIDSLOT;
    if (Clashes(turn.book, *target, replaced->Slot, *given))
        return Result::TRANS_FAIL_INVALIDSKILL;
    if (!(paysGold ? Pay(turn, {{Resource::Gold, price->GetLong("GoldCount")}})
                   : PayDiamonds(turn, price->GetLong("DiamondCount"))))
        return Result::TRANS_FAIL_LACKPAYMENT;

    const double roll = paysGold ? turn.Roll(turn.NewID(), "skill") : 0;
    if (roll >= turn.book.manage.GetDouble("SkillTransSuccessProb"))
        return Result::TRANS_SUCCESS_BAD;
    Learn(turn, *target, *replaced, given->SkillID);
    Learn(turn, *giver, *given, Get(book.blanks, given->Slot));
    if (roll < turn.book.rules.GetDouble("SkillGiverStaysOdds"))
        return Result::TRANS_SUCCESS_GREATE;
    LetGo(turn, *giver);
    return Result::TRANS_SUCCESS_GOOD;
}

// ---- Passing on a property (talent) to another hero

Transmission AskedTransmission(const Turn& turn)
{
    return {turn.request.GetLong("TargetHiredID"), turn.request.GetInt("TargetSlotID"),
            turn.request.GetLong("TransHiredID"), turn.request.GetInt("TransSlotID")};
}

// Checks the two heroes of a transfer. `Result` is the record of the request, which either pays for the transfer or
// carries it out.
template <class Result>
typename Result::Code JudgeHeroes(const Seat& seat, const Transmission& asked)
{
    const Hero* target = Find(seat.holding.Heroes, asked.TargetID);
    const Hero* giver = Find(seat.holding.Heroes, asked.GiverID);
    if (!target || !target->Post.IsAtHome() || !giver || !giver->Post.IsAtHome())
        return Result::TRANS_FAIL_TERRITORY;
    if (giver == seat.Governor())
        return Result::TRANS_FAIL_LORD;
    if (giver == target || giver->Post.Kind != PostKind::Idle || BelongsToTheStory(*giver) ||
        seat.holding.CorpsOf(giver->ID))
        return Result::TRANS_FAIL_INVALIDHERO;
    if (giver->IsLocked)
        return Result::TRANS_FAIL_LOCKHERO;
    return target->Section == HeroSectionType::Unique ? Result::TRANS_SUCCESS : Result::TRANS_FAIL_NOTUNIQUE;
}

// Chooses the property to pass on and the one that it will replace, and takes the price. A slot of -1 leaves the choice
// to chance, which costs less.
HeroAttributeTransInfoCBData::Code PrepareProperty(Turn& turn)
{
    using Result = HeroAttributeTransInfoCBData;
    const Transmission asked = AskedTransmission(turn);
    if (turn.lord.Transmission.IsPaid())
        return Result::TRANS_FAIL_ALREADY;
    if (const Result::Code refusal = JudgeHeroes<Result>(turn, asked))
        return refusal;

    const auto offered = [](const Hero& hero, const Skill& skill, int askedSlot)
    {
        return skill.Slot >= FIRST_PROPERTY && skill.OpensAtLevel <= hero.Level &&
               (askedSlot < 0 || askedSlot == skill.Slot);
    };
    const Hero &target = turn.holding.Heroes.at(asked.TargetID), &giver = turn.holding.Heroes.at(asked.GiverID);
    Result::Code refusal = Result::TRANS_FAIL_INVALIDSLOT;
    std::vector<Transmission> choices;
    for (const Skill& replaced : target.Skills)
        for (const Skill& given : giver.Skills)
            if (offered(target, replaced, asked.TargetSlot) && offered(giver, given, asked.GiverSlot))
            {
                refusal = Result::TRANS_FAIL_SKILLTRANSTYPE;
                if (!Clashes(turn.book, target, replaced.Slot, given))
                    choices.push_back({target.ID, replaced.Slot, giver.ID, given.Slot});
            }
    if (choices.empty())
        return refusal;

    const std::vector<Json>& prices = turn.book.manage.GetList("AttributeTransPaymentList");
    const auto price = std::ranges::find(prices, (asked.TargetSlot >= 0) + (asked.GiverSlot >= 0),
                                         [](const Json& row) { return row.GetInt("TransType"); });
    if (price == prices.end() || !PayDiamonds(turn, price->GetLong("DiamondCount")))
        return Result::TRANS_FAIL_DIACOUNT;
    const Transmission& fixed = turn.lord.Transmission = choices[turn.Pick(choices.size(), turn.NewID(), "property")];
    turn.reply["TargetSlotID"] = fixed.TargetSlot;
    turn.reply["TransSlotID"] = fixed.GiverSlot;
    return Result::TRANS_SUCCESS;
}

HeroAttributeTransmissionCBData::Code PassProperty(Turn& turn)
{
    using Result = HeroAttributeTransmissionCBData;
    const Transmission asked = AskedTransmission(turn);
    if (asked != turn.lord.Transmission || !asked.IsPaid())
        return Result::TRANS_FAIL_INVALIDPROPERTY;
    if (const Result::Code refusal = JudgeHeroes<Result>(turn, asked))
        return refusal;
    Hero &target = turn.holding.Heroes.at(asked.TargetID), &giver = turn.holding.Heroes.at(asked.GiverID);
    Skill *replaced = OpenSlot(target, asked.TargetSlot), *given = OpenSlot(giver, asked.GiverSlot);
    if (!replaced || !given)
        return Result::TRANS_FAIL_INVALIDSLOT;
    Learn(turn, target, *replaced, given->SkillID);
    LetGo(turn, giver);
    turn.lord.Transmission = {};
    return Result::TRANS_SUCCESS;
}

HeroAttributeTransCancelCBData::Code CancelProperty(Turn& turn)
{
    using Result = HeroAttributeTransCancelCBData;
    if (!turn.lord.Transmission.IsPaid())
        return Result::CANCEL_FAIL_INVALIDPROPERTY;
    Hero* giver = Find(turn.holding.Heroes, turn.lord.Transmission.GiverID);
    if (!giver)
        return Result::CANCEL_FAIL_TERRITORY;
    turn.lord.Transmission = {};
    const double share = turn.book.manage.GetDouble("HeroAttrTransExpPointRedRate");
    Forget(turn, *giver, int64_t(share * double(TotalExperience(turn.book, *giver))));
    WriteHeroStats(turn.reply, *giver);
    return Result::CANCEL_SUCCESS;
}

// ---- Requests and the functions that answer them

void Answer(Turn& turn, const char* codeKey, int code)
{
    turn.reply[codeKey] = code;
    WriteDiamonds(turn.reply, turn);
}

const Rules RULES = {
    {HERO_DRILL, DrillWithCards},
    {UNION_TERRITORY_HERO, [](Turn& turn) { Answer(turn, "UnionResCode", Unite(turn)); }},
    {TRANS_HERO_SKILL, [](Turn& turn) { Answer(turn, "TransResCode", PassSkill(turn)); }},
    {HERO_ATTRIBUTE_TRANS_INFO, [](Turn& turn) { Answer(turn, "InfoResCode", PrepareProperty(turn)); }},
    {HERO_ATTRIBUTE_TRANSMISSION, [](Turn& turn) { Answer(turn, "TransResCode", PassProperty(turn)); }},
    {HERO_ATTRIBUTE_TRANS_CANCEL, [](Turn& turn) { Answer(turn, "CancelResCode", CancelProperty(turn)); }}};
} // namespace
} // namespace LocalServer
