#include "Project/Data/Territory/Tasks.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Draw/Marks.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <cmath>

namespace
{
constexpr int64_t LARGEST_SHOWN_DRILL = 99'999'999;

// Returns a text such as "From level 2 to level 3".
template <class... Title>
std::string LevelStep(Message message, int level, const Title&... title)
{
    const std::string mark = LocalStringMgr().GetButtonString(Caption::LevelMark);
    return LocalStringMgr().GetMessageString(message, title..., mark, int64_t(level) - 1, mark, level);
}

int LevelOf(const TechResearchData& research)
{
    const HoldingRef& holding = research.m_TerritoryData;
    return holding ? holding->GetTechnologyLevel(research.m_TechData->m_TechnologyType) : 0;
}

// The price after this many purchases: `first`, then `first + step`, then always the sum of the last two prices.
// INT64_MAX on overflow.
int64_t FibonacciPrice(int64_t first, int64_t step, double purchases)
{
    if (purchases < 0)
        return 0;
    constexpr double ALWAYS_OVERFLOWS = 200;
    int64_t before = step;
    int64_t price = first;
    for (int left = FloorToInt(std::min(purchases, ALWAYS_OVERFLOWS)); left > 0; --left)
        if (__builtin_add_overflow(std::exchange(before, price), price, &price))
            return INT64_MAX;
    return price;
}

// Removes the task, unless a reply has replaced it with another one in the meantime.
template <class Task>
void Leave(Store<int64_t, Task>& tasks, int64_t id, const Task& task, const Event<>& changed)
{
    if (tasks.Get(id).Get() != &task)
        return;
    tasks.Remove(id);
    changed.Raise();
}
} // namespace

float TimedTask::ProgressValue() const
{
    return IsRunning() ? TimeMgr().GetTimeProgressValue(m_StartTime, double(m_ReqTime)) : 1;
}

std::string TimedTask::GetTaskRemainingTime() const
{
    return StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(RemainingSeconds()));
}

void TimedTask::DoManualComplete()
{
    if (RemainingSeconds() <= 0)
        DoManualImmediateComplete();
}

void TimedTask::DoManualImmediateComplete()
{
    if (IsRunning())
        m_Status = GLEnum::BuildingStatus::Completed;
}

// ---- Construction and research tasks

bool TerritoryLandData::Holds(GLEnum::BuildingType type) const
{
    return m_BuildingData && m_BuildingData->m_BuildingType == type;
}

bool TerritoryLandData::IsLordsSeat() const
{
    return Holds(GLEnum::BuildingType::Castle) || Holds(GLEnum::BuildingType::Shrine);
}

bool TerritoryLandData::IsBuildingMaxLevel() const
{
    return m_BuildingData && m_BuildingLevel >= m_BuildingData->m_MaxLevel && ProgressValue() >= 1;
}

bool TerritoryLandData::CheckBuildingResources(const BuildingData& building) const
{
    const Ptr<BuildingData::LevelData> next = building.GetLevelData(Low32(m_BuildingLevel + 1LL));
    return next && m_TerritoryData && m_TerritoryData->Count(Stock::Gold) >= next->m_ReqGold &&
           m_TerritoryData->Count(Stock::Food) >= next->m_ReqFood &&
           m_TerritoryData->Count(Stock::Wood) >= next->m_ReqWood &&
           m_TerritoryData->Count(Stock::Iron) >= next->m_ReqIron;
}

std::string TerritoryLandData::GetTaskTitle() const
{
    return m_BuildingData ? m_BuildingData->Name() : "";
}

std::string TerritoryLandData::GetTaskDescription() const
{
    return LevelStep(Message::UnderConstructionInfo, m_BuildingLevel);
}

std::string TerritoryLandData::GetTaskDescriptionWithTitle() const
{
    return LevelStep(Message::UnderConstructionInfoWithTitle, m_BuildingLevel, GetTaskTitle());
}

std::string TechResearchData::GetTaskTitle() const
{
    return m_TechData->Name();
}

std::string TechResearchData::GetTaskDescription() const
{
    return LevelStep(Message::UnderResearchingInfo, LevelOf(*this));
}

std::string TechResearchData::GetTaskDescriptionWithTitle() const
{
    return LevelStep(Message::UnderResearchingInfoWithTitle, LevelOf(*this), GetTaskTitle());
}

// ---- Drill, healing and caravan tasks

std::string ArmUnitDrillData::GetTaskTitle() const
{
    return m_UnitData->Name();
}

std::string ArmUnitDrillData::GetTaskDescription() const
{
    return LocalStringMgr().GetMessageString(
        Message::UnderDrillingInfo, StringUtil::GetCountString(LARGEST_SHOWN_DRILL, m_DrillCount), GetTaskTitle());
}

void ArmUnitDrillData::DoManualImmediateComplete()
{
    if (!IsRunning())
        return;
    TimedTask::DoManualImmediateComplete();
    if (!m_TerritoryData)
        return;
    Edit(m_TerritoryData)->AddArmUnitCount(m_UnitData->m_UnitType, std::exchange(m_DrillCount, 0));
    m_TerritoryData->ArmUnitCountUpdatedCallBack.Raise();
}

std::string HeroHealingData::GetTaskTitle() const
{
    return m_HeroData ? Literal(DM::GetHeroUnitName(m_HeroData, User().m_NickName)) : "";
}

std::string HeroHealingData::GetTaskDescription() const
{
    return LocalStringMgr().GetMessageString(Message::UnderHealingInfo, GetTaskTitle());
}

void HeroHealingData::DoManualImmediateComplete()
{
    if (m_TerritoryData)
        Leave(Edit(m_TerritoryData)->m_HealingDataDict, m_HealingID, *this,
              m_TerritoryData->HeroHealingDataUpdatedCallBack);
}

float TradeData::ProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_StartTime, double(m_ReqTime));
}

bool TradeData::IsDue() const
{
    return m_Status == GLEnum::BuildingStatus::Completed && m_TerritoryData &&
           m_STerritoryID == m_TerritoryData->m_TerritoryID && RemainingSeconds() <= 0;
}

void TradeData::DoManualImmediateComplete()
{
    if (m_TerritoryData)
        Leave(Edit(m_TerritoryData)->m_NeighborTradeDataDict, m_TradeID, *this,
              m_TerritoryData->NeighborTradeDataUpdatedCallBack);
}

std::string TradeData::GetTaskDescription() const
{
    return LocalStringMgr().GetMessageString(Message::UnderTrading);
}

// ---- Shop items in use

bool ItemUsingData::Is(GLEnum::ShopItemType type) const
{
    return m_ShopItemData && m_ShopItemData->m_ItemType == type;
}

bool ItemUsingData::IsTimed() const
{
    return m_ShopItemData && m_ShopItemData->m_Category == GLEnum::ShopItemCategory::Period && m_ReqTime != 0;
}

void ItemUsingData::DoManualImmediateComplete()
{
    if (m_TerritoryData)
        Leave(Edit(m_TerritoryData)->m_ItemUsingDataDict, m_ItemUsingID, *this,
              m_TerritoryData->ItemUsingDataUpdatedCallBack);
}

int64_t ItemUsingData::ItemPayCount() const
{
    if (!m_ShopItemData)
        return 0;
    const int64_t first = ToLong(m_ShopItemData->m_PayCount);
    if (m_ShopItemData->m_Category != GLEnum::ShopItemCategory::Period)
        return first;
    if (m_ShopItemData->m_PayCalcType == GLEnum::ShopPayCalcType::Fibo)
        return FibonacciPrice(first, ToLong(m_ShopItemData->m_ItemVariable1), m_ItemCount);
    return RoundToLong(double(first) * std::pow(1 + m_ShopItemData->m_ItemVariable1, m_ItemCount));
}

std::string ItemUsingData::GetTaskTitle() const
{
    return m_ShopItemData ? m_ShopItemData->Name() : "";
}

std::string ItemUsingData::GetTaskDescription() const
{
    return LocalStringMgr().GetMessageString(Message::UnderItemUsing);
}

// ---- A shrine's advertising message

float PromotionData::ProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_PromotionStartTime, double(m_DurationTime));
}

void PromotionData::StartPromotion(std::string message)
{
    m_KingdomMessage = std::move(message);
    m_PromotionStartTime = TimeMgr().ServerTime();
    m_DurationTime = Tuning().m_ShrineMessageDurationTime;
}

void PromotionData::AddPromotionExtension()
{
    m_DurationTime += Tuning().m_ShrineMessageDurationTime;
}

void PromotionData::ResetPromoData()
{
    m_KingdomMessage.clear();
    m_PromotionStartTime = {};
    m_DurationTime = 0;
}
