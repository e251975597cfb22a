#include "LocalServer/Realm/Regions.h"

#include "LocalServer/Realm/Settling.h"

namespace LocalServer
{
namespace
{
struct Figure
{
    int Region::*value;
    const char* limitKey;
};

const std::map<Resource, Figure> FIGURES = {
    {Resource::BasePeopleMind, {&Region::PeopleMind, "PeopleMindMaxValue"}},
    {Resource::BasePublicSecurity, {&Region::PublicSecurity, "PublicSecurityMaxValue"}},
    {Resource::BaseProsperity, {&Region::Prosperity, "ProsperityMaxValue"}},
};

// One of the `FIGURES` of the region, such as its prosperity, as a share of its highest possible value.
double ShareOf(const Moment& moment, int world, Resource kind)
{
    const Figure& figure = FIGURES.at(kind);
    return RegionOf(moment, world).*figure.value / moment.book.manage.GetDouble(figure.limitKey);
}

double Rule(const Moment& moment, const char* key)
{
    return moment.book.rules["Region"].GetDouble(key);
}

void BeginWeek(const Moment& moment, Region& region)
{
    if (!region.NextWeek.IsNone())
        region.PeopleMind = int(region.PeopleMind * (1 - Rule(moment, "SentimentLossAWeek")));
    region.NextWeek = moment.now.AddDays(7);
}

// A new region has no `NextWeek`, so its first week begins at once.
const Settling WEEKS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [world, region] : moment.realm.Regions)
            agenda.Add(region.NextWeek.IsNone() ? moment.now : region.NextWeek, world,
                       [&region](const Moment& then) { BeginWeek(then, region); });
    });
} // namespace

double YieldRate(const Moment& moment, int world)
{
    return 1 + Rule(moment, "YieldBySentiment") * ShareOf(moment, world, Resource::BasePeopleMind);
}

double CampPauseRate(const Moment& moment, int world)
{
    return 1 + Rule(moment, "CampPauseByPeace") * ShareOf(moment, world, Resource::BasePublicSecurity);
}

double RoadLoss(const Moment& moment, int world)
{
    return Rule(moment, "RoadLossWithoutPeace") * (1 - ShareOf(moment, world, Resource::BasePublicSecurity));
}

void Improve(const Moment& moment, int world, Resource figure, int64_t by)
{
    if (const Figure* found = Find(FIGURES, figure))
    {
        int& value = moment.realm.Regions[world].*found->value;
        value = int(std::clamp<int64_t>(value + by, 0, moment.book.manage.GetInt(found->limitKey)));
    }
}
} // namespace LocalServer
