// A town's hourly report: a mail with gifts, which are the yields of the lord's villages and of the town's patrol.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Regions.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Items.h"

namespace LocalServer
{
namespace
{
using Yield = std::map<Resource, double>;

constexpr double HOURS_A_DAY = 24;

// Adds the hourly yield of a village, or of a hero on patrol if `source` is `Territory`. The yield is multiplied by
// `times`.
void AddYield(Yield& yield, const Seat& seat, KingdomLandType source, double times, int64_t prosperity)
{
    for (const Json& row : seat.book.manage.GetList("TerritoryInfoList"))
    {
        if (row.GetEnum<KingdomLandType>("KingdomLandType") != source)
            continue;
        const double rate = times * (1 + FamilyRate(seat, seat.lord.ID));
        const double plenty = 1 + row["IncreaseRateByProsperity"].AsDouble() * double(prosperity);
        for (const Resource resource : CARGO)
            yield[resource] += rate * plenty * row[NameOf(resource) + "CountPerReport"].AsDouble();
        for (const Resource element : ELEMENTS)
            yield[element] += rate * row[NameOf(element) + "CountPerDay"].AsDouble() / HOURS_A_DAY;
    }
}

// The number of hours for which the village adds its yield to this report: the time since the last report, but at least
// one hour and at most a day. The time before the lord took the village, or made this town the primary one, doesn't
// count.
double HoursKept(const Turn& turn, const Holding& village)
{
    const DateTime lastReport = turn.holding.NextReport.AddSeconds(-turn.book.rules.GetDouble("ReportSeconds"));
    const DateTime since = std::max({lastReport, village.Occupied, turn.lord.PrimaryChanged});
    return std::clamp((turn.now - since).TotalHours(), 1.0, HOURS_A_DAY);
}

// Turns one of the kingdom's camps into a fortress, with the chance `odds`. Returns whether there is a new fortress.
bool FindFortress(const Seat& seat, float odds, int64_t reportID)
{
    if (!seat.lord.IsReal || !seat.Chance(odds, reportID, "fortress"))
        return false;
    const int64_t kingdomID = seat.holding.Place.KingdomID;
    // Leave out camps that an army is marching on, since the army was sent to fight a camp, not a fortress.
    std::vector<Place> camps;
    for (int index = 0; index < LANDS_IN_A_KINGDOM; ++index)
        if (const Land land = WildLandAt(seat, {kingdomID, index});
            land.type == KingdomLandType::Crack && !land.closed.IsRunning && !IsMarchedOn(seat, land.place))
            camps.push_back(land.place);
    // Only the stronger half of the camps can become a fortress. The others are left for beginners.
    if (camps.size() < 2)
        return false;
    std::ranges::stable_sort(camps, {}, [&](Place camp) { return WildsOf(seat.book, WildLandAt(seat, camp)).loot; });
    Change(seat, camps[camps.size() - 1 - seat.Pick(camps.size() / 2, reportID, "camp")], {KingdomLandType::BigCrack});
    Announce(seat, {ChattingChannel::K, kingdomID}, ChattingMessageClass::BigCrack,
             Say(Says::NewsOfFortress, {KingdomName(seat.book, kingdomID)}));
    return true;
}

void WriteReport(Turn& turn)
{
    int posted = 0, patrols = 0, patrolLevels = 0, villages = 0;
    for (auto& [id, hero] : turn.holding.Heroes)
    {
        const PostKind post = hero.Post.Kind;
        const bool governs = id == turn.holding.GovernorID;
        const bool patrolled = post == PostKind::Patrol || post == PostKind::PatrolMaster;
        const bool trained = post == PostKind::Training;
        if ((!governs && !patrolled && !trained && post != PostKind::Building) ||
            (governs ? turn.holding.GovernorSince : hero.Post.Since) > turn.now)
            continue;
        patrols += patrolled;
        posted += !patrolled && !trained;
        patrolLevels += patrolled ? hero.Level : 0;
        const double experience = turn.book.rules.GetDouble(trained ? "TrainingExperience" : "ReportExperience");
        GainExperience(turn, hero, int64_t(experience * ExperienceRate(turn)));
    }
    Yield yield;
    // A patrol brings one hour's yield, however late the report is.
    AddYield(yield, turn, KingdomLandType::Territory, patrols * YieldRate(turn, WorldOf(turn.holding.Place.KingdomID)),
             Prosperity(turn.book, turn.holding));
    // The yield of a village grows with the prosperity of its world.
    for (const Holding* holding : turn.realm.HoldingsOf(turn.lord))
        if (turn.IsPrimary() && holding->IsVillage())
        {
            const int world = WorldOf(holding->Place.KingdomID);
            AddYield(yield, turn, holding->Kind, HoursKept(turn, *holding) * YieldRate(turn, world),
                     RegionOf(turn, world).Prosperity);
            ++villages;
        }

    const int64_t reportID = turn.NewID();
    Mail mail{.Type = MessageType::Report,
              .Image = MessageImageType::TerritoryReport,
              .Title = Say(Says::ReportTitle, {turn.holding.NameValue}),
              .Body = {Say(Says::Report, {Figure(posted), Figure(patrols), Figure(villages)})}};
    // A fraction is a chance of one more: 2.3 gives 3 with a chance of 0.3, otherwise 2.
    for (const auto& [resource, amount] : yield)
        if (const int64_t count = int64_t(amount + turn.Roll(reportID, NameOf(resource))); count > 0)
            mail.Gifts.push_back({resource, count});
    if (FindFortress(turn, FortressOdds(turn, patrolLevels / std::max(patrols, 1), patrols), reportID))
        mail.Body.push_back(Say(Says::FortressFound));
    Count(turn, QuestEndType::ReceiveReport);
    Count(turn, QuestEndType::ExplorationCount, patrols);
    turn.reply["PresentCount"] = mail.Gifts.size();
    turn.reply["DeployReportCount"] = posted;
    turn.reply["PatrolReportCount"] = patrols;
    if (posted + patrols + villages > 0)
        SendMail(turn, turn.lord.ID, std::move(mail));
}

// Writes a single report, however long the lord was away.
void Report(Turn& turn)
{
    using Result = TerritoryReportCBData;
    const bool isDue = turn.holding.IsTown() && turn.holding.NextReport <= turn.now;
    if (isDue)
    {
        // Some quests count the player's reports. Renew the quests first, so that today's quests count this report.
        RenewQuests(turn);
        WriteReport(turn);
        turn.holding.NextReport = turn.now.AddSeconds(turn.book.rules.GetDouble("ReportSeconds"));
    }
    turn.reply["ReportResCode"] = isDue ? Result::REPORT_SUCCESS : Result::REPORT_FAIL;
    turn.reply["ReportUpdateTime"] = TimeText(turn.holding.NextReport);
    WriteReputation(turn.reply, turn);
    WriteDiamonds(turn.reply, turn);
}

const Rules RULES = {{TERRITORY_REPORT, Report}};
} // namespace
} // namespace LocalServer
