#include "Project/Popup/Lands/VillageYields.h"

#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Popup/Screen.h"

#include <cmath>

namespace
{
constexpr float YIELD_STEP = 132;
constexpr int64_t MAX_RES_COUNT = 9'999'999;
constexpr int64_t MAX_DAILY_COUNT = 9'999;

using Yields = std::vector<std::pair<GLEnum::ReqResourceType, int>>;

void ShowYields(View group, Yields yields, const std::function<std::string(GLEnum::ReqResourceType, int)>& wording)
{
    std::erase_if(yields, [](const auto& yield) { return yield.second <= 0; });
    group.Show("MessageLabel", yields.empty());
    group.Repeat("ItemUI", yields.size(), {YIELD_STEP, 0},
                 [&](View cell, size_t i)
                 {
                     cell.SetSprite("IconSprite", SNConst::GetResourceIconSpriteName(yields[i].first));
                     cell.SetText("TitleLabel", wording(yields[i].first, yields[i].second));
                 });
}
} // namespace

void ShowVillageYields(View view, const KingdomLandData& village)
{
    using enum GLEnum::ReqResourceType;
    const Ptr<ManageInfoData::TerritoryInfoData> yield = Tuning().GetTerritoryInfoData(village.m_LandType);
    if (!yield)
    {
        ShowYields(view["ReportResUI"], {}, {});
        return ShowYields(view["DailyResUI"], {}, {});
    }
    const float prosperity = float(User().GetArmyBaseProsperity(village.m_Kingdom.m_WorldID));
    const float factor = 1 + yield->m_IncreaseRateByProsperity * prosperity;
    ShowYields(view["ReportResUI"],
               {{Gold, yield->m_GoldCountPerReport},
                {Food, yield->m_FoodCountPerReport},
                {Wood, yield->m_WoodCountPerReport},
                {Iron, yield->m_IronCountPerReport}},
               [&](auto, int count)
               { return StringUtil::GetCountString(MAX_RES_COUNT, int64_t(std::floor(factor * float(count)))); });
    ShowYields(view["DailyResUI"],
               {{Water, yield->m_WaterCountPerDay},
                {Fire, yield->m_FireCountPerDay},
                {Light, yield->m_LightCountPerDay},
                {Wind, yield->m_WindCountPerDay},
                {Earth, yield->m_EarthCountPerDay}},
               [](auto type, int count)
               {
                   return Words(Message::DailyItemFormat, StringUtil::GetResourceString(type),
                                StringUtil::GetCountString(MAX_DAILY_COUNT, count));
               });
}
