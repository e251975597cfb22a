#include "Project/Popup/Guild/BuildingViews.h"

#include "Project/Data/Current.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"

using StringUtil::GetCountString;

namespace HallViews
{
namespace
{
constexpr int64_t COUNT_MAX = 999;

void ShowTask(const View& row, DateTime start, int64_t seconds, Handler<> onEnd)
{
    row.Show("ProgressBar", true);
    row.Get<CountdownUI>("ProgressBar")->Start(start, seconds, std::move(onEnd));
}
} // namespace

Costs CostsOf(const MyGuildData& guild, const GuildBuildingData::UsingData& cost, CostOrder order, int64_t times,
              double factor)
{
    using enum GLEnum::GuildResourceType;
    std::vector<std::pair<GLEnum::GuildResourceType, int64_t>> parts = {
        {Gold, cost.m_ReqGold}, {Fire, cost.m_ReqFire},   {Light, cost.m_ReqLight},
        {Wind, cost.m_ReqWind}, {Earth, cost.m_ReqEarth}, {Water, cost.m_ReqWater}};
    if (order == CostOrder::GoldLast)
        std::ranges::rotate(parts, parts.begin() + 1);
    Costs costs;
    for (const auto& [type, each] : parts)
        if (each > 0)
            costs.push_back({SNConst::GetGuildBuildingResourceIconSpriteName(type),
                             int64_t(double(each * times) * factor), guild.GetGuildResCount(type)});
    return costs;
}

bool IsStatue(const GuildBuildingData& building)
{
    return building.m_BuildingCategory == GLEnum::GuildBuildingCategory::Shrine;
}

Ptr<GuildBuildingData> PlacedStatue(const MyGuildData& guild)
{
    const Ptr<BuildingLevelData> placed = guild.GetGuildShrineData();
    return placed ? GuildTable().GetGuildBuildingData(placed->m_BuildingType) : nullptr;
}

std::string BuffOf(const GuildBuildingData& building, int level)
{
    const Ptr<GuildBuildingData::LevelData> row = building.GetLevelData(level);
    return row ? row->BuffInfo() : StringUtil::GetNoInfoSimbol();
}

std::string ShrineCountText(int64_t count, int64_t limit)
{
    return Words(limit < count ? Caption::GuildShrineCountOver : Caption::GuildShrineCount,
                 GetCountString(COUNT_MAX, count), GetCountString(COUNT_MAX, limit));
}

std::string BuildersText(const MyGuildData& guild)
{
    return Words(Caption::GuildBuildCraneState, GetCountString(COUNT_MAX, guild.GuildBuildingContructingCount()),
                 GetCountString(COUNT_MAX, guild.GuildBuildingContructMaxCount()));
}

void ShowPortrait(const View& row, const Ptr<GuildBuildingData>& building, int level)
{
    const auto portrait = row.Get<PopupCommonGuildBuildingProfileUI>("ProfileUI");
    portrait->SetData(building, building->GetLevelData(level));
    portrait->OpenProfileOnTap();
}

void ShowWork(const View& row, const Ptr<BuildingConstructData>& work, Handler<> onEnd)
{
    if (work)
        ShowTask(row, work->m_BuildStartTime, work->m_BuildReqTime, std::move(onEnd));
    else
        row.Show("ProgressBar", false);
}

void ShowPeriod(const View& row, const Ptr<BuildingUsingData>& period, Handler<> onEnd)
{
    if (period && period->RemainingSeconds() > 0)
        ShowTask(row, period->m_UsingStartTime, period->m_DurationTime, std::move(onEnd));
    else
        row.Show("ProgressBar", false);
}

void StartConstruction(int buildingType, int count, Handler<> onDone)
{
    using enum Message;
    using Result = GuildStartConstructionCBData;
    HttpNetMgr().GuildStartConstruction(buildingType, count,
                                        WorksReply(&Result::ConstResCode, std::move(onDone),
                                                   {{Result::CONST_FAIL_EXISTGUILD, GuildBuildingErrorNoGuild},
                                                    {Result::CONST_FAIL_AUTH, GuildBuildingErrorAuth},
                                                    {Result::CONST_FAIL_RESOURCE, GuildBuildingErrorLackResource},
                                                    {Result::CONST_FAIL_REQUIRE, GuildBuildingErrorLackCondition},
                                                    {Result::CONST_FAIL_LIMIT, GuildBuildingErrorExceedConsturction},
                                                    {Result::CONST_FAIL_LIMITACTIVE, GuildBuildingErrorExceedActive},
                                                    {Result::CONST_FAIL_LIMITSHRINE, GuildBuildingErrorExceedShrine},
                                                    {Result::CONST_FAIL_ALREADY, GuildBuildingErrorAlearyConstuct},
                                                    {Result::CONST_FAIL_MAXLEVEL, GuildBuildingErrorMaxLevel}}));
}
} // namespace HallViews
