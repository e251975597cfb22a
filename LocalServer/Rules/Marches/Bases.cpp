// What a lord can do in an army base: retreat from it, or appoint another commander. A world's capital is an army base
// too. Its lord can also set the tax and write the notice.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Lands.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"

namespace LocalServer
{
namespace
{
// Writes the base as it is now, and the marches, heroes and units that may have changed with it.
void WriteHandover(Turn& turn, Place base)
{
    // Don't use `turn.holding` here. If it was an army base, it may no longer exist.
    const Seat seat = turn.At(turn.lord);
    WriteBaseLand(turn.reply, seat, LandAt(seat, base), Ranking(seat, RankingType::Guild));
    for (const auto write : {WriteMarches, WriteItems, WriteHeroes, WriteUnits})
        write(turn.reply, seat);
}

// Makes the primary town the home of these heroes, since the player was told that all of them return there. A corps
// keeps its old home if the primary town can't have another corps.
void MoveToMainTown(const Turn& turn, const std::vector<Hero*>& garrison)
{
    const Seat town = AtHome(turn, turn.lord);
    std::map<int64_t, std::vector<Hero*>> byCorps;
    for (Hero* hero : garrison)
    {
        const Corps* corps = turn.realm.CorpsOf(hero->ID);
        byCorps[corps ? corps->ID : NONE].push_back(hero);
    }
    for (const auto& [corpsID, heroes] : byCorps)
        if (corpsID == NONE || HasRoomForCorps(town))
            RehouseAll(town, heroes);
}

void Retreat(Turn& turn)
{
    using Result = ArmyBaseAbandonCBData;
    const Place place{turn.request.GetLong("KingdomID"), turn.request.GetInt("KingdomLandID")};
    Holding* base = BaseRows(turn.book).contains(place) ? LandAt(turn, place).holding : nullptr;
    const std::vector<Hero*> garrison = base ? HeroesAt(turn, PostKind::Base, base->ID) : std::vector<Hero*>();
    std::vector<Hero*> own = garrison;
    std::erase_if(own, [&](const Hero* hero) { return !turn.OwnHero(hero->ID); });
    const bool isLeavingOthers = base && base->OwnerID == turn.lord.ID && own.size() < garrison.size();
    const Result::Code code = !base             ? Result::ABANDON_FAIL_EXCEPTION
                              : own.empty()     ? Result::ABANDON_FAIL_NOTMINE
                              : isLeavingOthers ? Result::ABANDON_FAIL_EXISTOTHERS
                                                : Result::ABANDON_SUCCESS;
    turn.reply["BaseRetreatResCode"] = code;
    if (code != Result::ABANDON_SUCCESS)
        return;
    MoveToMainTown(turn, own);
    LeaveBase(turn, *base, turn.lord.ID);
    WriteHandover(turn, place);
}

// Makes this hero the commander of the base. The base then belongs to the hero's lord.
ArmyBaseHireLordHeroCBData::Code Appoint(const Seat& seat, int64_t hiredID)
{
    using Result = ArmyBaseHireLordHeroCBData;
    Holding& base = seat.holding;
    if (!base.IsArmyBase() || base.OwnerID != seat.lord.ID)
        return Result::HIRELORD_FAIL_NOTMINE;
    const Hero* hero = seat.realm.FindHero(hiredID);
    if (!hero || !hero->Post.IsIn(base.ID))
        return Result::HIRELORD_FAIL_INVAILDHERO;
    if (!MayCommand(seat, *hero))
        return Result::HIRELORD_FAIL_NOTCORPS;
    if (hiredID == base.GovernorID)
        return Result::HIRELORD_FAIL_SAME;
    if (seat.now < base.GovernorLockedUntil)
        return Result::HIRELORD_FAIL_UNKNOWNFAIL;
    PutInCommand(seat, base, hiredID);
    base.GovernorLockedUntil = seat.now.AddSeconds(seat.book.rules.GetDouble("GovernorTermSeconds"));
    return Result::HIRELORD_SUCCESS;
}

void ChangeCommander(Turn& turn)
{
    const ArmyBaseHireLordHeroCBData::Code refusal = Appoint(turn, turn.request.GetLong("NewLordHeroHiredID"));
    turn.reply["BaseChangeHeroResCode"] = refusal;
    if (refusal)
        return;
    WriteGovernor(turn.reply, turn);
    WriteHandover(turn, turn.holding.Place);
}

// ---- Setting the capital's public notice and tax rate

using DecreeCode = ArmyBaseManageCBData::Code;

DecreeCode PostNotice(const Seat& seat, const std::string& notice)
{
    const Json& manage = seat.book.manage;
    if (Text::Length(notice) < manage.GetInt("ShrineNoticeMinChar") ||
        Text::Length(notice) > manage.GetInt("ShrineNoticeMaxChar"))
        return DecreeCode::MANAGE_FAIL_INPUT;
    // Posting the same notice again is free, since the reply may have been lost after the player paid for it.
    std::string& posted = seat.realm.Kingdoms[seat.holding.Place.KingdomID].Notice;
    if (posted != notice && !PayDiamonds(seat, manage.GetLong("ShrineNoticeDiaCount")))
        return DecreeCode::MANAGE_FAIL_LACKDIA;
    posted = notice;
    return DecreeCode::MANAGE_SUCCESS;
}

DecreeCode SetTax(const Seat& seat, float rate)
{
    const Json& manage = seat.book.manage;
    if (!(rate >= manage.GetFloat("ArmyBaseTaxRateMinValue") && rate <= manage.GetFloat("ArmyBaseTaxRateMaxValue")))
        return DecreeCode::MANAGE_FAIL_TAXINVALID;
    Kingdom& decrees = seat.realm.Kingdoms[seat.holding.Place.KingdomID];
    if (seat.now < decrees.TaxRateTime.AddSeconds(manage.GetDouble("TaxRateUpdateTime")))
        return DecreeCode::MANAGE_FAIL_TIMEINTERVAL;
    SetCapitalTax(seat, WorldOf(seat.holding.Place.KingdomID), rate);
    decrees.TaxRateTime = seat.now;
    return DecreeCode::MANAGE_SUCCESS;
}

void Decree(Turn& turn)
{
    const Holding& capital = turn.holding;
    const bool isItsLord = capital.Kind == KingdomLandType::ArmyBaseCapital && capital.OwnerID == turn.lord.ID;
    const bool isTax = turn.request.GetEnum<ArmyBaseManageType>("RequestType") == ArmyBaseManageType::Tax;
    turn.reply["BaseManageResCode"] = !isItsLord ? DecreeCode::MANAGE_FAIL_NOTCOMMANDER
                                      : isTax    ? SetTax(turn, turn.request.GetFloat("TaxRate"))
                                                 : PostNotice(turn, turn.request.GetString("Notice"));
    WritePlace(turn.reply, turn);
    WriteDiamonds(turn.reply, turn);
}

// ---- Requests and the functions that answer them

const Rules RULES = {{ARMY_BASE_ABANDON, Retreat}, {ARMY_BASE_LORDSELECT, ChangeCommander}, {ARMY_BASE_MANAGE, Decree}};
} // namespace
} // namespace LocalServer
