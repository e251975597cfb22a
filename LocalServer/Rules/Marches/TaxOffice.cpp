// The tax that a shrine takes on the trade in its kingdom: setting its rate, listing what each town owes, and
// collecting it.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Pages.h"
#include "Project/Network/Http/Protocol/Shrines.h"

namespace LocalServer
{
namespace
{
SetShrineTaxRateCBData::Code ChangeRate(const Seat& seat, float rate)
{
    using Result = SetShrineTaxRateCBData;
    // Allows for rounding errors, since the limits are sums of effects, and the rate was sent as a decimal number.
    constexpr float LEEWAY = 0.0001f;
    if (!seat.holding.IsShrine())
        return Result::CHANGE_FAIL_INVALIDSHRINE;
    const bool isAllowed = rate >= Effect(seat, BuffEffectType::MinTradeTaxRate) - LEEWAY &&
                           rate <= Effect(seat, BuffEffectType::MaxTradeTaxRate) + LEEWAY;
    if (!isAllowed || IsInBankruptcy(seat, seat.lord.ID))
        return Result::CHANGE_FAIL_INVALIDRATE;
    const DateTime changed = DecreesOf(seat, seat.holding.Place.KingdomID).TaxRateTime;
    if (seat.now < changed.AddSeconds(seat.book.manage.GetDouble("TaxRateUpdateTime")))
        return Result::CHANGE_FAIL_TIME;
    Kingdom& kingdom = Levy(seat);
    kingdom.TaxRate = rate;
    kingdom.TaxRateTime = seat.now;
    return Result::CHANGE_SUCCESS;
}

void SetRate(Turn& turn)
{
    turn.reply["ChangeResCode"] = ChangeRate(turn, float(turn.request.GetDouble("TaxRate")));
    turn.reply["KingdomTaxRateUpdateTime"] = TimeText(DecreesOf(turn, turn.holding.Place.KingdomID).TaxRateTime);
}

// Returns the towns of other lords in the shrine's kingdom, except those of beginners. Also returns those towns of
// the shrine's own lord that owe taxes.
std::vector<Holding*> Taxpayers(const Seat& seat)
{
    if (!seat.holding.IsShrine())
        return {};
    const Kingdom& kingdom = Levy(seat);
    std::vector<Holding*> towns = NeighborsOf(seat);
    for (Holding* own : seat.realm.HoldingsOf(seat.lord))
        if (CountOf(kingdom.Taxes, own->ID) > 0)
            towns.push_back(own);
    return towns;
}

void List(Turn& turn)
{
    turn.reply["TradeTaxList"] = ListOf(Taxpayers(turn),
                                        [&](Holding* town)
                                        {
                                            Json row = LandRow(turn, LandOf(*town));
                                            row["TaxGoldCount"] =
                                                CountOf(DecreesOf(turn, town->Place.KingdomID).Taxes, town->ID);
                                            return row;
                                        });
}

void Collect(Turn& turn)
{
    using Result = ShrineTradeTaxReceiveCBData;
    const int64_t townID = turn.request.GetLong("TaxTerritoryID");
    const bool isTaxpayer = std::ranges::count(Taxpayers(turn), townID, &Holding::ID) > 0;
    turn.reply["ReceiveResCode"] = !turn.holding.IsShrine() ? Result::RECV_FAIL_INVALIDSHRINE
                                   : isTaxpayer             ? Result::RECV_SUCCESS
                                                            : Result::RECV_FAIL_INVALIDTARGET;
    if (!isTaxpayer)
        return;
    const int64_t gold = std::exchange(turn.realm.Kingdoms[turn.holding.Place.KingdomID].Taxes[townID], 0);
    Grant(turn, Resource::Gold, double(gold));
    turn.reply["TaxGoldCount"] = gold;
    WriteResources(turn.reply, turn);
}

const Rules RULES = {{SHRINE_TAXRATE, SetRate}, {SHRINE_TAX_LIST, List}, {SHRINE_TAX_RECEIVE, Collect}};
} // namespace
} // namespace LocalServer
