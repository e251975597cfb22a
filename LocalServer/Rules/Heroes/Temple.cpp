// The temple: the heroes on offer, hiring them, and healing.
#include "Project/Network/Http/Protocol/Temple.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Acts/Works.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Heroes.h"

namespace LocalServer
{
namespace
{
// ---- Heroes for hire in the temple

bool TakeTicket(const Seat& seat)
{
    for (auto* boosts : {&seat.lord.Boosts, &seat.holding.Boosts})
        for (auto& [id, boost] : *boosts)
            if (boost.Count >= 1 &&
                Get(seat.book.shop, boost.ShopItemID).ItemType == ShopItemType::TempleHeroFreeUpdate)
            {
                --boost.Count;
                return true;
            }
    return false;
}

UpdateTempleHeroListCBData::Code TryToRefresh(const Turn& turn)
{
    using Result = UpdateTempleHeroListCBData;
    if (!turn.holding.SlotOf(BuildingType::Temple))
        return Result::UPDATE_FAIL_INVALIDSHRINE;
    const auto left = int64_t(std::max(0.0, (turn.holding.VisitorsLeave - turn.now).TotalSeconds()));
    const bool isFree = turn.request.GetInt("UpdateType") == int(TempleUpdateType::FreeUpdate);
    if (isFree && left > 0 && !TakeTicket(turn))
        return Result::UPDATE_FAIL_FREECOUNT;
    if (!isFree && !PayDiamonds(turn, SkippingPrice(turn.book, Wait::Temple, left)))
        return Result::UPDATE_FAIL_DIACOUNT;
    RenewTemple(turn);
    return Result::UPDATE_SUCCESS;
}

void Refresh(Turn& turn)
{
    turn.reply["TempleHeroResCode"] = TryToRefresh(turn);
    WriteDiamonds(turn.reply, turn);
    WriteTemple(turn.reply, turn);
}

void HireOrCollect(Turn& turn)
{
    using Result = HireTempleHeroCBData;
    const int heroID = turn.request.GetInt("HeroID");
    const bool onlyCollects = turn.request.GetInt("HireType") == Result::COLLECT;

    Result::Code code = Result::HIRE_SUCCESS;
    if (std::ranges::count(turn.holding.TempleOffers, heroID) == 0)
        code = Result::HIRE_FAIL_INVALIDHERO;
    else if (HasHired(turn, heroID))
        code = Result::HIRE_FAIL_ALREADYHIRED;
    else if (!onlyCollects && HiredCount(turn) >= HiringLimit(turn))
        code = Result::HIRE_FAIL_EXCEEDCOUNT;

    if (code == Result::HIRE_SUCCESS)
    {
        std::erase(turn.holding.TempleOffers, heroID);
        turn.lord.Collection.emplace(heroID, 1);
        turn.reply["HiredLogID"] = turn.NewID();
        if (!onlyCollects)
        {
            WriteHero(turn.reply, turn.holding, Hire(turn, heroID));
            Count(turn, QuestEndType::HiredHeroGrade, 1, Get(turn.book.heroes, heroID).Grade);
        }
    }
    turn.reply["HireResCode"] = code;
    WriteTemple(turn.reply, turn);
}

// Another hero of the same grade who isn't on offer, if possible one whom the lord doesn't have. -1 if there is none.
int StandInFor(const Seat& seat, int heroID)
{
    const int grade = Get(seat.book.heroes, heroID).Grade;
    const std::vector<int> away = TempleHeroes(seat.book, grade, seat.holding.TempleOffers);
    std::vector<int> strangers = away;
    std::erase_if(strangers, [&](int id) { return HasHired(seat, id); });
    const std::vector<int>& choice = strangers.empty() ? away : strangers;
    return choice.empty() ? -1 : choice[seat.Pick(choice.size(), seat.NewID(), "stand-in")];
}

int64_t ChangePrice(const Book& book, int heroID)
{
    for (const Json& row : book.manage.GetList("ChangeTempleHeroList"))
        if (row.GetInt("HeroGrade") == Get(book.heroes, heroID).Grade)
            return row.GetLong("DiamondCount");
    return 0;
}

ChangeTempleHeroCBData::Code TryToChange(const Turn& turn, int heroID, int standIn)
{
    using Result = ChangeTempleHeroCBData;
    if (standIn == -1)
        return Result::CHANGE_FAIL_INVALIDHERO;
    if (!PayDiamonds(turn, ChangePrice(turn.book, heroID)))
        return Result::CHANGE_FAIL_DIACOUNT;
    *std::ranges::find(turn.holding.TempleOffers, heroID) = standIn;
    return Result::CHANGE_SUCCESS;
}

void ChangeVisitor(Turn& turn)
{
    const int heroID = turn.request.GetInt("TempleHero");
    // After `VisitorsLeave` all offers are replaced anyway, and the player would pay for nothing.
    const bool canGo = turn.now < turn.holding.VisitorsLeave &&
                       std::ranges::count(turn.holding.TempleOffers, heroID) > 0 && HasHired(turn, heroID);
    const int standIn = canGo ? StandInFor(turn, heroID) : -1;
    Write(turn.reply, {{"TempleHeroResCode", TryToChange(turn, heroID, standIn)}, {"TempleHero", standIn}});
    WriteDiamonds(turn.reply, turn);
    WriteTemple(turn.reply, turn);
}

// ---- Healing heroes

using HealingCode = StartHeroHealingCBData::Code;

HealingCode HealOne(const Seat& seat, Hero* hero)
{
    if (!hero || hero->HitPoints > 0)
        return HealingCode::HEALING_FAIL_INVALIDHERO;
    // At an army base, the lord's primary town decides how many heroes can be healed at once.
    if (std::ssize(seat.holding.Healings) >= TempleOfferCount(Boosted(seat)))
        return HealingCode::HEALING_FAIL_LIMITCOUNT;
    hero->HitPoints = int(ValuesOf(seat, *hero).hitPoints);
    const int64_t seconds =
        seat.book.rules["Temple"].GetLong("HealingSecondsAStar") * Get(seat.book.heroes, hero->HeroID).Grade;
    seat.holding.Healings[seat.NewID()] = {hero->HeroID, Task::From(seat.now, seconds)};
    return HealingCode::HEALING_SUCCESS;
}

// Heals all heroes in this holding at once for diamonds. The limit on simultaneous healings doesn't matter for this.
// Heroes in training are left out, since the client doesn't list them as wounded.
HealingCode HealAll(const Seat& seat)
{
    std::vector<Hero*> patients;
    for (Holding* home : seat.realm.HoldingsOf(seat.lord))
        for (auto& [id, hero] : home->Heroes)
            if (hero.HitPoints < 1 && hero.Post.Kind != PostKind::Training && seat.OwnHeroHere(id))
                patients.push_back(&hero);
    if (patients.empty())
        return HealingCode::HEALING_FAIL_INVALIDHERO;
    if (!PayDiamonds(seat, seat.book.manage.GetInt("AllHeroHealingDiaCount")))
        return HealingCode::HEALING_FAIL_LACKDIA;
    for (Hero* patient : patients)
        patient->HitPoints = int(ValuesOf(seat, *patient).hitPoints);
    return HealingCode::HEALING_SUCCESS;
}

void Heal(Turn& turn)
{
    Hero* hero = turn.OwnHeroHere(turn.request.GetLong("HiredID"));
    const bool isForAll = turn.request.GetInt("HealingType") == StartHeroHealingCBData::ALL_HEROES;
    turn.reply["HealingResCode"] = isForAll ? HealAll(turn) : HealOne(turn, hero);
    WriteDiamonds(turn.reply, turn);
    WriteHealings(turn.reply, turn);
}

void FreeLine(Turn& turn)
{
    using Result = ImmediateHealingCBData;
    Healing* line = Find(turn.holding.Healings, turn.request.GetLong("HeroHealingID"));
    turn.reply["HealingResCode"] = !line || !line->Work.IsRunning ? Result::HEALING_FAIL_INVALIDTARGET
                                   : FinishWork(turn, line->Work) ? Result::HEALING_SUCCESS
                                                                  : Result::HEALING_FAIL_DIACOUNT;
    WriteDiamonds(turn.reply, turn);
    WriteHealings(turn.reply, turn);
}

// ---- Requests and the functions that answer them

const Rules RULES = {
    {UPDATE_TEMPLE_LIST, Refresh, {"TempleHeroResCode", UpdateTempleHeroListCBData::UPDATE_FAIL_INVALIDSHRINE}},
    {HIRE_TEMPLE_HERO, HireOrCollect, {"HireResCode", HireTempleHeroCBData::HIRE_FAIL_INVALIDSHRINE}},
    {CHANGE_TEMPLE_HERO, ChangeVisitor, {"TempleHeroResCode", ChangeTempleHeroCBData::CHANGE_FAIL_INVALIDSHRINE}},
    {START_HERO_HEALING, Heal, {"HealingResCode", StartHeroHealingCBData::HEALING_FAIL_INVALIDHERO}},
    {IMMEDIATE_HEALING, FreeLine, {"HealingResCode", ImmediateHealingCBData::HEALING_FAIL_INVALIDSHRINE}}};
} // namespace
} // namespace LocalServer
