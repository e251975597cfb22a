#include "LocalServer/Formulas/Seasons.h"

#include "LocalServer/CodeTables.h"
#include "Project/Data/GLEnum/Army.h"

namespace LocalServer
{
namespace
{
struct WeatherBook
{
    explicit WeatherBook(CodeTables& tables)
    {
        for (const Json& row : tables.Reply(MANAGEINFO_CODE_DATA).GetList("WeatherInfoList"))
            bySeason[row.GetEnum<EventSeasonType>("SeasonType")].push_back(
                {row.GetEnum<BattleWeatherType>("WeatherType"), row.GetDouble("Probability")});
    }

    std::map<EventSeasonType, std::vector<std::pair<BattleWeatherType, double>>> bySeason;
};
} // namespace

EventSeasonType SeasonOf(DateTime time)
{
    constexpr int SEASONS = 5;
    // `DateTime()` is a Monday, and seasons begin on Tuesdays.
    const int week = ((time - DateTime()).Days() + 6) / 7;
    return EventSeasonType(week % SEASONS);
}

double SeasonBonus(const Moment& moment, Bonus bonus)
{
    double sum = 0;
    for (const DateTime time : {moment.now, moment.now.AddDays(7)})
        if (const auto* bonuses = Find(moment.book.seasonBonuses, SeasonOf(time)))
            sum += CountOf(*bonuses, bonus);
    return sum;
}

BattleWeatherType WeatherOf(const Moment& moment, int64_t battleID)
{
    const auto& weathers = Get(moment.book.Chapter<WeatherBook>().bySeason, SeasonOf(moment.now));
    double left = moment.Roll(battleID, "weather");
    for (const auto& [weather, probability] : weathers)
        if ((left -= probability) < 0)
            return weather;
    return weathers.back().first;
}
} // namespace LocalServer
