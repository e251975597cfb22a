// Orders for marches that are under way, and the capture of other lords' heroes.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Lands.h"
#include "Project/Network/Http/Protocol/Marches.h"

namespace LocalServer
{
namespace
{
using Action = KingdomActionType;

March* NamedMarch(const Turn& turn)
{
    return Find(turn.realm.Marches, turn.request.GetLong("ActionID"));
}

// If the march brings support to one of this lord's holdings, returns that holding. Otherwise null.
const Holding* AwaitedAt(const Seat& seat, const March& march)
{
    const Holding* host = LandAt(seat, march.To).holding;
    return march.Type == Action::Dispatch && !march.IsReturning && host && host->OwnerID == seat.lord.ID ? host
                                                                                                         : nullptr;
}

// Makes a march turn back. If the march has just arrived or has already turned back, that is no error: the reply
// contains the current list of marches.
void Retreat(Turn& turn)
{
    if (March* march = NamedMarch(turn); march && !march->IsReturning)
    {
        if (march->LordID != turn.lord.ID && !AwaitedAt(turn, *march))
            throw BadRequest("no march of his");
        AlertBothEnds(turn, *march);
        TellOfRetreat(turn, *march);
        TurnBack(turn, *march);
    }
    WriteMarches(turn.reply, turn);
}

void HurryHome(Turn& turn)
{
    using Result = KingdomActionCancelCBData;
    March* march = NamedMarch(turn);
    Result::Code code = Result::ACTION_FAIL_INVALID;
    if (march && march->LordID == turn.lord.ID && march->IsReturning)
        code = PayDiamonds(turn, SkippingPrice(turn.book, Wait::Action, march->Leg.SecondsLeft(turn.now)))
                   ? Result::ACTION_SUCCESS
                   : Result::ACTION_FAIL_DIACOUNT;
    if (code == Result::ACTION_SUCCESS)
        ComeHome(turn, *march);
    turn.reply["ActionResCode"] = code;
    WriteDiamonds(turn.reply, turn);
    WriteMarches(turn.reply, turn);
}

// Hides an approaching army in the lord's list of marches, or shows it again. The lord's own marches can't be hidden.
void ToggleHidden(Turn& turn)
{
    using Result = KingdomActionInactivateCBData;
    const std::set<Place> ownPlaces = OwnPlaces(turn);
    March* march = NamedMarch(turn);
    HellArmy* army = Find(turn.realm.HellArmies, turn.request.GetLong("ActionID"));
    const bool isComing = march ? march->LordID != turn.lord.ID && !march->IsReturning && ownPlaces.contains(march->To)
                                : army && ownPlaces.contains(army->To);
    if (isComing)
    {
        bool& isHidden = march ? march->IsInactive : army->IsInactive;
        isHidden = !isHidden;
    }
    turn.reply["InactivateResCode"] = isComing ? Result::ACTION_SUCCESS : Result::ACTION_FAIL_INVALID;
}

// ---- Capturing guest heroes

// Another lord's heroes who are on their way to one of this lord's holdings, or stay there. `host` is that holding, or
// null if there are no such heroes.
struct Guests
{
    const Holding* host = nullptr;
    std::vector<Hero*> heroes;
    March* march = nullptr;
};

Guests GuestsOf(const Turn& turn, const std::vector<Json>& hiredIDs)
{
    if (March* march = NamedMarch(turn))
        return {AwaitedAt(turn, *march), HeroesOf(turn, *march), march};
    const std::vector<Hero*> named = GuestsNamed(turn, hiredIDs);
    if (named.empty() || turn.OwnHero(named[0]->ID))
        return {};
    return {turn.OwnHolding(named[0]->Post.Target), named};
}

// The chance to capture guests, who are heroes of another lord. The holding's soldiers raise the chance, and the
// guests' own soldiers lower it.
double CaptureChance(const Moment& moment, const Guests& guests)
{
    const double own = double(TotalOf(UnitsOf(*guests.host)));
    double all = own + 1;
    for (const Hero* hero : guests.heroes)
        all += double(TotalOf(hero->Units));
    const Json& rules = moment.book.rules["Capture"];
    return std::clamp(own / all, rules.GetDouble("LeastChance"), rules.GetDouble("MostChance"));
}

void CaptureOdds(Turn& turn)
{
    using Result = DispatchedHeroCaptureInfoCBData;
    const Guests guests = GuestsOf(turn, {turn.request["HiredID"]});
    turn.reply["InfoResCode"] = guests.host ? Result::INFO_SUCCESS : Result::INFO_FAIL_INVALID;
    turn.reply["CaptureProbability"] = guests.host ? CaptureChance(turn, guests) : 0;
    turn.reply["CapturePeriod"] = turn.book.rules["Capture"].GetLong("Seconds");
}

// Tries to capture the guests. They go home in either case, but captured ones arrive later and lose some of their
// soldiers.
bool TryToCapture(const Turn& turn, const Guests& guests)
{
    const double chance = CaptureChance(turn, guests);
    March& march = guests.march ? *guests.march : SendHome(turn, guests.heroes);
    AlertBothEnds(turn, march);
    TurnBack(turn, march);
    if (!turn.Chance(chance, march.ID, "capture"))
        return false;
    march.Type = Action::Capture;
    march.Leg.Seconds += turn.book.rules["Capture"].GetLong("Seconds");
    for (Hero* hero : guests.heroes)
        for (const auto& [type, count] : Units(hero->Units))
            AddUnits(hero->Units, type, -int64_t(double(count) * turn.book.manage.GetDouble("HeroCaptureUnitRedRate")));
    return true;
}

void Capture(Turn& turn)
{
    using Result = DispatchedHeroCaptureCBData;
    const Guests guests = GuestsOf(turn, turn.request.GetList("HiredIDList"));
    turn.reply["CaptureResCode"] = !guests.host                 ? Result::CAPTURE_FAIL_INVALID
                                   : TryToCapture(turn, guests) ? Result::CAPTURE_SUCCESS
                                                                : Result::CAPTURE_FAIL;
    WriteGuests(turn.reply, turn);
    WriteMarches(turn.reply, turn);
}

// ---- Requests and the functions that answer them

const Rules RULES = {{KINGDOM_ACTION_BACK, Retreat},
                     {KINGDOM_ACTION_CANCEL, HurryHome},
                     {KINGDOM_ACTION_INACTIVATE, ToggleHidden},
                     {DISPATCHED_HERO_CAPTURE, Capture},
                     {DISPATCHED_HERO_CAPTURE_INFO, CaptureOdds}};
} // namespace
} // namespace LocalServer
