// The rules for a guild's buildings and its statue. Some buildings help only the members who activate them.

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"

#include <cmath>

namespace LocalServer
{
namespace
{
using Category = GuildBuildingCategory;

constexpr int LONGEST_TERM_DAYS = 30;
constexpr int64_t SECONDS_A_DAY = 86'400;

struct Prerequisite
{
    int ReqBuildingType = 0, ReqBuildingLevel = 0;
    OPTIONAL_FIELDS(ReqBuildingType, ReqBuildingLevel)
};

// The price of a building's level, or of one day of a statue's bonus.
struct PriceRow
{
    int Level = 0, ReqShrineCount = 0, ReqContribution = 0;
    int64_t ReqTime = 0, ReqGold = 0, ReqWater = 0, ReqFire = 0, ReqLight = 0, ReqWind = 0, ReqEarth = 0;
    std::vector<Prerequisite> ReqBuildingList;
    OPTIONAL_FIELDS(Level, ReqShrineCount, ReqContribution, ReqTime, ReqGold, ReqWater, ReqFire, ReqLight, ReqWind,
                    ReqEarth, ReqBuildingList)
};

struct Plan
{
    const PriceRow* LevelRow(int level) const
    {
        const auto found = std::ranges::find(LevelDataList, level, &PriceRow::Level);
        return found == LevelDataList.end() ? nullptr : &*found;
    }

    Category BuildingCategory = Category::None;
    std::vector<PriceRow> LevelDataList, UsingDataList;
    OPTIONAL_FIELDS(BuildingCategory, LevelDataList, UsingDataList)
};

struct PlanBook
{
    explicit PlanBook(CodeTables& tables)
    {
        const Json& table = tables.Reply(GUILD_CODE_DATA);
        for (const Json& row : table.GetList("GuildBuildingDataList"))
            plans.emplace(row.GetInt("BuildingType"), FromJson<Plan>(row));
        for (const Json& row : table.GetList("GuildBuildingPeriodDiscountList"))
            discounts[row.GetInt("UsingPeriod")] = row.GetDouble("DiscountRate");
    }

    std::map<int, Plan> plans;
    // The discounts for buying a statue's bonus for many days. The key is the smallest number of days that gets the
    // discount.
    std::map<int, double> discounts;
};

const Plan& PlanOf(const Book& book, int type)
{
    return Get(book.Chapter<PlanBook>().plans, type);
}

[[nodiscard]] bool PayForWorks(Guild& guild, const PriceRow& row, int64_t times, double factor = 1)
{
    using enum GuildResourceType;
    std::map<GuildResourceType, int64_t> stock = guild.Stock;
    for (const auto& [type, each] : {std::pair(Gold, row.ReqGold),
                                     {Water, row.ReqWater},
                                     {Fire, row.ReqFire},
                                     {Light, row.ReqLight},
                                     {Wind, row.ReqWind},
                                     {Earth, row.ReqEarth}})
        if ((stock[type] -= int64_t(double(each * times) * factor)) < 0)
            return false;
    guild.Stock = std::move(stock);
    return true;
}

// The building's finished level, without the one under construction.
int StandingLevel(const Guild& guild, int type)
{
    const GuildBuilding* building = Find(guild.Buildings, type);
    return building ? building->Level - building->Work.IsRunning : 0;
}

int64_t ShrinesOf(const Moment& moment, const Guild& guild)
{
    return std::ranges::count_if(HoldingsOf(moment, guild), &Holding::IsShrine);
}

bool HasRoomForStatues(const Moment& moment, const Guild& guild, int count)
{
    return count >= 1 && count <= ShrinesOf(moment, guild) &&
           count <= GuildRules(moment.book).GetInt("ShrineBuildingMaxCount");
}

// The building type of the guild's statue, or -1 if it has none.
int PlacedStatue(const Book& book, const Guild& guild)
{
    for (const auto& [type, building] : guild.Buildings)
        if (PlanOf(book, type).BuildingCategory == Category::Shrine)
            return type;
    return -1;
}

bool HasFreeBuilder(const Moment& moment, const Guild& guild)
{
    const auto busy =
        std::ranges::count_if(guild.Buildings, [](const auto& entry) { return entry.second.Work.IsRunning; });
    return busy < GuildRules(moment.book).GetInt("ConstructionLineCount") +
                      std::lrint(GuildEffect(moment, guild, NONE, GuildBuffEffectType::PlusGuildConstructionLineCount));
}

void WriteWork(Json& reply, int type, const GuildBuilding& building)
{
    reply["BuildingType"] = type;
    reply["BuildingLevel"] = building.Level;
    reply["BuildingStatus"] =
        int(building.Work.IsRunning ? GuildBuildingStatus::Building : GuildBuildingStatus::Completed);
    reply["BuildStartTime"] = TimeText(building.Work.Start);
    reply["BuildReqTime"] = building.Work.Seconds;
}

// Like `AnswerWithStock`, but also writes the lord's resources and temple, since the guild's bonuses affect them.
void AnswerWithYield(Turn& turn, const char* codeKey, int code)
{
    AnswerWithStock(turn, codeKey, code);
    WriteResources(turn.reply, turn);
    WriteTemple(turn.reply, turn);
    if (const Guild* guild = GuildOf(turn))
        turn.reply["UsableContribution"] = guild->Members.at(turn.lord.ID).UsableContribution;
}

// ---- Constructing guild buildings

GuildStartConstructionCBData::Code Construct(Turn& turn)
{
    using Result = GuildStartConstructionCBData;
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Building);
    if (!guild)
        return GuildOf(turn) ? Result::CONST_FAIL_AUTH : Result::CONST_FAIL_EXISTGUILD;
    const int type = turn.request.GetInt("BuildingType");
    const Plan& plan = PlanOf(turn.book, type);
    const bool isStatue = plan.BuildingCategory == Category::Shrine;
    const int count = isStatue ? turn.request.GetInt("BuildingCount") : 1;
    const PriceRow* next = plan.LevelRow(StandingLevel(*guild, type) + 1);
    const auto isLacking = [&](const Prerequisite& other)
    { return other.ReqBuildingType != 0 && StandingLevel(*guild, other.ReqBuildingType) < other.ReqBuildingLevel; };
    if (const GuildBuilding* building = Find(guild->Buildings, type); building && building->Work.IsRunning)
        return Result::CONST_FAIL_ALREADY;
    if (!next)
        return Result::CONST_FAIL_MAXLEVEL;
    if (isStatue && PlacedStatue(turn.book, *guild) != -1)
        return Result::CONST_FAIL_LIMITACTIVE;
    if (isStatue && !HasRoomForStatues(turn, *guild, count))
        return Result::CONST_FAIL_LIMITSHRINE;
    if (ShrinesOf(turn, *guild) < next->ReqShrineCount || std::ranges::any_of(next->ReqBuildingList, isLacking))
        return Result::CONST_FAIL_REQUIRE;
    if (!HasFreeBuilder(turn, *guild))
        return Result::CONST_FAIL_LIMIT;
    if (!PayForWorks(*guild, *next, count))
        return Result::CONST_FAIL_RESOURCE;

    const double haste = GuildEffect(turn, *guild, NONE, GuildBuffEffectType::ReducingGuildBuildingTime);
    guild->Buildings[type] = {next->Level, count,
                              Task::From(turn.now, int64_t(std::ceil(double(next->ReqTime) * (1 - haste))))};
    RenewRates(turn, *guild);
    WriteWork(turn.reply, type, guild->Buildings[type]);
    return Result::CONST_SUCCESS;
}

void Build(Turn& turn)
{
    AnswerWithStock(turn, "ConstResCode", Construct(turn));
    if (const Guild* guild = GuildOf(turn))
        WriteGuildLimits(turn.reply, turn, *guild);
}

GuildImmediateConstCBData::Code FinishNow(Turn& turn)
{
    using Result = GuildImmediateConstCBData;
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Building);
    if (!guild)
        return GuildOf(turn) ? Result::CONST_FAIL_AUTH : Result::CONST_FAIL_EXISTGUILD;
    const int type = turn.request.GetInt("BuildingType");
    GuildBuilding* building = Find(guild->Buildings, type);
    if (!building || !building->Work.IsRunning)
        return Result::CONST_FAIL_TARGET;
    const int64_t rate = GuildRules(turn.book).GetLong("TaskSecondsPerDiamond");
    if (!PayFromStock(*guild, rate < 1 ? 0 : building->Work.SecondsLeft(turn.now) / rate + 1))
        return Result::CONST_FAIL_DIAMOND;
    building->Work.IsRunning = false;
    WriteWork(turn.reply, type, *building);
    return Result::CONST_SUCCESS;
}

// ---- Activating and resetting bonuses from guild buildings

GuildBuildingActivateCBData::Code Activate(Turn& turn)
{
    using Result = GuildBuildingActivateCBData;
    Guild* guild = GuildOf(turn);
    if (!guild)
        return Result::ACTIVE_FAIL_GUILD;
    const int type = turn.request.GetInt("BuildingType");
    if (!guild->Buildings.contains(type) || PlanOf(turn.book, type).BuildingCategory != Category::Active)
        return Result::ACTIVE_FAIL_BUILDING;
    Member& member = guild->Members.at(turn.lord.ID);
    const PriceRow* next = PlanOf(turn.book, type).LevelRow(CountOf(member.Activated, type) + 1);
    if (!next)
        return Result::ACTIVE_FAIL_MAXLEVEL;
    if (StandingLevel(*guild, type) < next->Level)
        return Result::ACTIVE_FAIL_NOTCONSTRUCT;
    if (member.UsableContribution < next->ReqContribution)
        return Result::ACTIVE_FAIL_CONTRIBUTION;
    member.UsableContribution -= next->ReqContribution;
    member.Activated[type] = next->Level;
    turn.reply["BuildingType"] = type;
    turn.reply["BuildingLevel"] = next->Level;
    return Result::ACTIVE_SUCCESS;
}

GuildActiveBuildingResetCBData::Code ResetActivations(const Turn& turn)
{
    using Result = GuildActiveBuildingResetCBData;
    Guild* guild = GuildOf(turn);
    if (!guild)
        return Result::RESET_FAIL_GUILD;
    Member& member = guild->Members.at(turn.lord.ID);
    if (member.Activated.empty())
        return Result::RESET_FAIL_TARGET;
    if (!PayDiamonds(turn, turn.book.manage.GetLong("GuildActiveBuildingResetDiaCount")))
        return Result::RESET_FAIL_DIAMOND;
    for (const auto& [type, level] : std::exchange(member.Activated, {}))
        for (const PriceRow& row : PlanOf(turn.book, type).LevelDataList)
            if (row.Level <= level)
                member.UsableContribution += row.ReqContribution;
    return Result::RESET_SUCCESS;
}

// ---- The guild's statue

// The guild's statue, or null if the request names another building or the statue isn't finished.
GuildBuilding* StatueAskedFor(const Turn& turn, Guild& guild)
{
    const int type = turn.request.GetInt("BuildingType");
    return type == PlacedStatue(turn.book, guild) && StandingLevel(guild, type) > 0 ? &guild.Buildings.at(type)
                                                                                    : nullptr;
}

GuildShrinePeriodSetCBData::Code BuyDays(Turn& turn)
{
    using Result = GuildShrinePeriodSetCBData;
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Building);
    if (!guild)
        return Result::CHANGE_FAIL_AUTH;
    GuildBuilding* statue = StatueAskedFor(turn, *guild);
    const int days = turn.request.GetInt("UsingPeriod");
    if (days < 1 || days > LONGEST_TERM_DAYS)
        throw BadRequest("no such term");
    if (!statue)
        return Result::CHANGE_FAIL_BUILDING;
    if (statue->Term.IsRunning)
        return Result::CHANGE_FAIL_ALREADY;
    if (!HasRoomForStatues(turn, *guild, statue->Count))
        return Result::CHANGE_FAIL_LIMIT;
    const std::map<int, double>& discounts = turn.book.Chapter<PlanBook>().discounts;
    const auto longer = discounts.upper_bound(days);
    const double discount = longer == discounts.begin() ? 0 : std::prev(longer)->second;
    const std::vector<PriceRow>& day = PlanOf(turn.book, turn.request.GetInt("BuildingType")).UsingDataList;
    if (!day.empty() && !PayForWorks(*guild, day.front(), statue->Count * days, 1 - discount))
        return Result::CHANGE_FAIL_RESOURCE;
    statue->Term = Task::From(turn.now, days * SECONDS_A_DAY);
    RenewRates(turn, *guild);
    WriteGuildBuildings(turn.reply, guild);
    return Result::CHANGE_SUCCESS;
}

// Changes the number of shrines where the statue stands, which multiplies its bonus. That is not possible while the
// bonus is running, since its price was paid for the old number.
GuildShrineCountChangeCBData::Code Recount(const Turn& turn)
{
    using Result = GuildShrineCountChangeCBData;
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Building);
    if (!guild)
        return Result::CHANGE_FAIL_AUTH;
    GuildBuilding* statue = StatueAskedFor(turn, *guild);
    const int count = turn.request.GetInt("BuildingCount");
    if (!statue || statue->Term.IsRunning)
        return Result::CHANGE_FAIL_BUILDING;
    if (!HasRoomForStatues(turn, *guild, count))
        return Result::CHANGE_FAIL_LIMIT;
    if (!PayForWorks(*guild, PlanOf(turn.book, turn.request.GetInt("BuildingType")).LevelDataList.at(0),
                     std::max(count - statue->Count, 0)))
        return Result::CHANGE_FAIL_RESOURCE;
    statue->Count = count;
    return Result::CHANGE_SUCCESS;
}

GuildShrineBuildingResetCBData::Code StopOrDiscard(const Turn& turn)
{
    using Result = GuildShrineBuildingResetCBData;
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Building);
    if (!guild)
        return Result::RESET_FAIL_AUTH;
    const int type = PlacedStatue(turn.book, *guild);
    if (type == -1)
        return Result::RESET_FAIL_TARGET;
    if (turn.request.GetInt("ResetType") == Result::RESET_TYPE_CANCEL)
        guild->Buildings.erase(type);
    else
        guild->Buildings.at(type).Term = {};
    RenewRates(turn, *guild);
    return Result::RESET_SUCCESS;
}

// ---- End of constructions and bonuses

const Settling BUILDINGS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, guild] : moment.realm.Guilds)
            for (auto& [type, building] : guild.Buildings)
            {
                // `Add` marks the construction as finished when its time is over. Nothing else has to be done then.
                agenda.Add(building.Work, id, [](const Moment&) {});
                agenda.Add(building.Term, id, [own = &guild](const Moment& then) { RenewRates(then, *own); });
            }
    });

// ---- Requests and the functions that answer them

const Rules RULES = {
    {GUILD_START_CONSTRUCTION, Build},
    {GUILD_IMMEDIATE_CONST, [](Turn& turn) { AnswerWithStock(turn, "ConstResCode", FinishNow(turn)); }},
    {GUILD_BUILDING_ACTIVATE, [](Turn& turn) { AnswerWithYield(turn, "ActivateResCode", Activate(turn)); }},
    {GUILD_ACTIVE_BUILDING_RESET,
     [](Turn& turn)
     {
         AnswerWithYield(turn, "ResetResCode", ResetActivations(turn));
         WriteDiamonds(turn.reply, turn);
     }},
    {GUILD_SHRINE_PERIOD_SET, [](Turn& turn) { AnswerWithYield(turn, "ChangeResCode", BuyDays(turn)); }},
    {GUILD_SHRINE_COUNT_CHANGE, [](Turn& turn) { AnswerWithYield(turn, "ChangeResCode", Recount(turn)); }},
    {GUILD_SHRINE_BUILDING_RESET, [](Turn& turn) { AnswerWithYield(turn, "ResetResCode", StopOrDiscard(turn)); }},
};
} // namespace
} // namespace LocalServer
