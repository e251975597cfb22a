// The temple: the heroes on offer, hiring them, and healing.
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Acts/Works.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"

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

void Refresh(Turn& turn)
{
    enum Code
    {
        DONE,
        LACKS_DIAMONDS,
        NO_TEMPLE,
        LACKS_TICKETS
    };
    const auto left = int64_t(std::max(0.0, (turn.holding.VisitorsLeave - turn.now).TotalSeconds()));
    Code code = NO_TEMPLE;
    if (turn.holding.SlotOf(BuildingType::Temple))
    {
        if (turn.request.GetInt("UpdateType") == int(TempleUpdateType::FreeUpdate))
            code = left == 0 || TakeTicket(turn) ? DONE : LACKS_TICKETS;
        else
            code = PayDiamonds(turn, SkippingPrice(turn.book, Wait::Temple, left)) ? DONE : LACKS_DIAMONDS;
    }
    if (code == DONE)
        RenewTemple(turn);
    turn.reply["TempleHeroResCode"] = int(code);
    WriteDiamonds(turn.reply, turn);
    WriteTemple(turn.reply, turn);
}

void HireOrCollect(Turn& turn)
{
    enum Code
    {
        DONE,
        NO_VISITOR,
        NO_ROOM,
        ALREADY
    };
    const int heroID = turn.request.GetInt("HeroID");
    const bool onlyCollects = turn.request.GetInt("HireType") == 1;

    Code code = DONE;
    if (std::ranges::count(turn.holding.TempleOffers, heroID) == 0)
        code = NO_VISITOR;
    else if (HasHired(turn, heroID))
        code = ALREADY;
    else if (!onlyCollects && HiredCount(turn) >= HiringLimit(turn))
        code = NO_ROOM;

    if (code == DONE)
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
    turn.reply["HireResCode"] = int(code);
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

int TryToChange(const Turn& turn, int heroID, int standIn)
{
    enum Code
    {
        DONE,
        LACKS_DIAMONDS,
        NO_VISITOR = 3
    };
    if (standIn == -1)
        return NO_VISITOR;
    if (!PayDiamonds(turn, ChangePrice(turn.book, heroID)))
        return LACKS_DIAMONDS;
    *std::ranges::find(turn.holding.TempleOffers, heroID) = standIn;
    return DONE;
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

enum HealingCode
{
    HEALED,
    NO_FREE_LINE,
    CANNOT_PAY,
    NO_PATIENT
};

HealingCode HealOne(const Seat& seat, Hero* hero)
{
    if (!hero || hero->HitPoints > 0)
        return NO_PATIENT;
    // At an army base, the lord's primary town decides how many heroes can be healed at once.
    if (std::ssize(seat.holding.Healings) >= TempleOfferCount(Boosted(seat)))
        return NO_FREE_LINE;
    hero->HitPoints = int(ValuesOf(seat, *hero).hitPoints);
    const int64_t seconds =
        seat.book.rules["Temple"].GetLong("HealingSecondsAStar") * Get(seat.book.heroes, hero->HeroID).Grade;
    seat.holding.Healings[seat.NewID()] = {hero->HeroID, Task::From(seat.now, seconds)};
    return HEALED;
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
        return NO_PATIENT;
    if (!PayDiamonds(seat, seat.book.manage.GetInt("AllHeroHealingDiaCount")))
        return CANNOT_PAY;
    for (Hero* patient : patients)
        patient->HitPoints = int(ValuesOf(seat, *patient).hitPoints);
    return HEALED;
}

void Heal(Turn& turn)
{
    Hero* hero = turn.OwnHeroHere(turn.request.GetLong("HiredID"));
    turn.reply["HealingResCode"] = int(turn.request.GetInt("HealingType") == 1 ? HealAll(turn) : HealOne(turn, hero));
    WriteDiamonds(turn.reply, turn);
    WriteHealings(turn.reply, turn);
}

void FreeLine(Turn& turn)
{
    Healing* line = Find(turn.holding.Healings, turn.request.GetLong("HeroHealingID"));
    turn.reply["HealingResCode"] = FinishWork(turn, line ? &line->Work : nullptr);
    WriteDiamonds(turn.reply, turn);
    WriteHealings(turn.reply, turn);
}

// ---- Requests and the functions that answer them

const Rules RULES = {{UPDATE_TEMPLE_LIST, Refresh, {"TempleHeroResCode", 2}},
                     {HIRE_TEMPLE_HERO, HireOrCollect, {"HireResCode", 4}},
                     {CHANGE_TEMPLE_HERO, ChangeVisitor, {"TempleHeroResCode", 2}},
                     {START_HERO_HEALING, Heal, {"HealingResCode", 3}},
                     {IMMEDIATE_HEALING, FreeLine, {"HealingResCode", 3}}};
} // namespace
} // namespace LocalServer
