// What a holding does each frame. The handler of an event may replace the holding's records. So a loop that raises
// events copies the pointer to each record.

#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Common/News.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Global/Reply.h"

using GLEnum::BuildingStatus;
using GLEnum::QuestEndType;

namespace
{
// Returns true only when the state begins, and not again while it lasts.
bool HasBegun(bool& state, bool isNow)
{
    return !std::exchange(state, isNow) && isNow;
}

void Announce(const TerritoryData& holding, Message message, const std::string& name,
              const std::vector<QuestEndType>& deeds)
{
    News::Inst().TaskDone.Raise(LocalStringMgr().GetMessageString(message, name));
    if (const UserInfoData* user = holding.User())
        user->CheckQuestEndCondition(deeds);
}
} // namespace

void TerritoryData::Update()
{
    UpdateLandData();
    UpdateArmUnitDrillData();
    UpdateResearchData();
    UpdateHeroHealingData();
    UpdateTempleState();
    UpdateNeighborTradeData();
    UpdateItemUsingData();
    UpdateHellgateState();
    UpdateHeroShrineExploreData();
    UpdateTerritoryReport();
}

// ---- Ending constructions and research
// When their time is up, the client completes them without asking the server.

void TerritoryData::UpdateLandData()
{
    for (auto [index, land] : m_LandDataDict)
        if (land->IsDue())
        {
            Edit(land)->DoManualImmediateComplete();
            DoBuildingComplete(land);
        }
}

void TerritoryData::UpdateResearchData()
{
    for (auto [type, research] : m_ResearchDataDict)
        if (research->IsDue())
        {
            Edit(research)->DoManualImmediateComplete();
            DoResearchComplete(research->m_TechData);
        }
}

// ---- Ending drills, healings, caravans and shop items
// When their time is up, the client asks the server for the result. The player doesn't wait for the reply, so a failure
// isn't shown.

bool TerritoryData::ShouldAskAbout(const TimedTask& task) const
{
    return !task.m_IsCheckingComplete && task.IsDue() && m_Patience.MayAsk(task.End());
}

NetCallBack TerritoryData::AwaitAnswer(const Ptr<TimedTask>& task, Handler<bool> conclude)
{
    Edit(task)->m_IsCheckingComplete = true;
    return [holding = Link(), task, end = task->End(), conclude](const Ptr<CommonCBData>& result)
    {
        Edit(task)->m_IsCheckingComplete = false;
        if (!holding)
            return;
        Edit(holding)->m_Patience.OnAnswer(end);
        conclude(result->ResCode != CommonCBData::SUCCESS);
    };
}

void TerritoryData::UpdateArmUnitDrillData()
{
    for (const auto& [type, drill] : m_ArmUnitDrillDict)
        if (ShouldAskAbout(*drill))
        {
            const auto conclude = [this, drill, wasRunning = drill->IsRunning()](bool failed)
            {
                Edit(drill)->m_IsCountUnsure = failed;
                if (wasRunning)
                    ConcludeDrill(drill, failed);
            };
            HttpNetMgr().TerritoryArmUnitInfo(type, AwaitAnswer(drill, conclude));
        }
}

void TerritoryData::ConcludeDrill(const Ptr<ArmUnitDrillData>& drill, bool failed)
{
    if (failed)
    {
        if (GetArmUnitDrillData(drill->m_UnitData->m_UnitType) != drill || !drill->IsRunning() || !drill->IsDue())
            return;
        Edit(drill)->DoManualImmediateComplete();
    }
    if (drill->m_Status == BuildingStatus::Completed)
        DoArmUnitDrillComplete(drill->m_UnitData);
}

// In the next three functions, `DoManualComplete` ends the task if the request has failed. After a successful request,
// it does nothing, since the reply has already replaced the task.

void TerritoryData::UpdateHeroHealingData()
{
    for (const auto& [id, healing] : m_HealingDataDict)
        if (ShouldAskAbout(*healing))
            HttpNetMgr().TerritoryHealingList(AwaitAnswer(healing, [healing] { Edit(healing)->DoManualComplete(); }));
}

void TerritoryData::UpdateNeighborTradeData()
{
    for (const auto& [id, caravan] : m_NeighborTradeDataDict)
        if (ShouldAskAbout(*caravan))
            HttpNetMgr().TerritoryTradeList(AwaitAnswer(caravan, [caravan] { Edit(caravan)->DoManualComplete(); }));
}

void TerritoryData::UpdateItemUsingData()
{
    for (const auto& [id, boost] : m_ItemUsingDataDict)
        if (ShouldAskAbout(*boost))
            HttpNetMgr().TerritoryItemUsingList(AwaitAnswer(boost, [boost] { Edit(boost)->DoManualComplete(); }));
}

// ---- New heroes in the temple

void TerritoryData::UpdateTempleState()
{
    if (HasBegun(m_IsTempleHeroNew, AreTempleHeroesDue()) && IsTemple())
        TerritoryBuildingStatusChangedCallBack.Raise();
}

bool TerritoryData::AreTempleHeroesDue() const
{
    return m_HasUser && TimeMgr().ServerTime() > User()->m_TempleHeroUpdateTime;
}

// ---- Shrine explorations

void TerritoryData::UpdateHellgateState()
{
    if (HasBegun(m_IsHellgateRested, IsCanShrineExplore()))
        TerritoryBuildingStatusChangedCallBack.Raise();
}

void TerritoryData::UpdateHeroShrineExploreData()
{
    bool anyLeft = false;
    for (auto [id, explorer] : m_HeroShrineExpDataDict)
    {
        if (explorer->m_ExplorationStatus == GLEnum::ExplorationStatus::Clear)
            anyLeft = m_HeroShrineExpDataDict.Remove(id);
        else
            Edit(explorer)->Complete();
    }
    if (!anyLeft || HeroDataUpdatedCallBack.Count() == 0)
        return;
    HeroDataUpdatedCallBack.Raise();
    if (const UserInfoData* user = User())
        user->ShrineExplorationUpdatedCallBack.Raise();
}

// ---- Announcing new reports and gifts

void TerritoryData::UpdateTerritoryReport()
{
    if (!IsCanReport() || m_IsCallTerritoryReport || m_ReportUpdateTime.IsNone() ||
        TimeMgr().ServerTime() <= m_ReportUpdateTime || !m_Patience.MayAsk(m_ReportUpdateTime))
        return;

    const HoldingRef holding = Link();
    const auto mayAskAgain = [holding, end = m_ReportUpdateTime]
    {
        if (!holding)
            return;
        Edit(holding)->m_IsCallTerritoryReport = false;
        Edit(holding)->m_Patience.OnAnswer(end);
    };
    const auto onAnswer = [holding, mayAskAgain, end = m_ReportUpdateTime]
    {
        if (!holding)
            return;
        mayAskAgain();
        holding->ShowTerritoryReport();
        // The heroes have gained experience with this report. `CheckAll` also loads the heroes again. A late server has
        // no report yet, and leaves the time as it was.
        if (holding->m_ReportUpdateTime != end)
            EditMarches().CheckAll();
    };
    // If the server refuses, the player reads an alert. To show it only once, the holding doesn't ask again until it is
    // refreshed.
    m_IsCallTerritoryReport = true;
    HttpNetMgr().TerritoryReport(Reply().Then(onAnswer).Unasked(mayAskAgain));
}

void TerritoryData::ShowTerritoryReport() const
{
    if (m_DeployReportCount != 0 || m_PatrolReportCount != 0 || m_PresentCount != 0)
        HoldingNews::Inst().Report.Raise(std::exchange(m_DeployReportCount, 0), std::exchange(m_PatrolReportCount, 0),
                                         std::exchange(m_PresentCount, 0));
}

// ---- Effects of a finished task

void TerritoryData::DoBuildingComplete(const Ptr<TerritoryLandData>& land)
{
    if (!land || !land->m_BuildingData)
        return;
    BuildingCompleteCallBack.Raise();
    BuildingCompleteCallBackWithParam.Raise(land);
    Announce(*this, Message::BuildingComplete, land->GetTaskTitle(),
             {QuestEndType::Prosperity, QuestEndType::BuildingLevel, QuestEndType::ConstructionCount});
}

void TerritoryData::DoResearchComplete(const Ptr<TechnologyData>& tech)
{
    AnnounceTechLevel(tech, Message::ResearchComplete);
}

void TerritoryData::DoLevelDownTechComplete(const Ptr<TechnologyData>& tech)
{
    AnnounceTechLevel(tech, Message::DownTechCompleteMessage);
}

void TerritoryData::AnnounceTechLevel(const Ptr<TechnologyData>& tech, Message message)
{
    if (!tech)
        return;
    ResearchCompleteCallBack.Raise();
    ResearchCompleteCallBackWithParam.Raise(tech);
    Announce(*this, message, tech->Name(), {QuestEndType::TechLevel});
}

void TerritoryData::DoArmUnitDrillComplete(const Ptr<ArmUnitData>& unit)
{
    if (unit)
        Announce(*this, Message::ArmUnitDrillComplete, unit->Name(), {QuestEndType::ArmUnit});
}

void TerritoryData::DoArmUnitHealingComplete(int unitType, int64_t count)
{
    AddArmUnitCount(unitType, count);
    AddArmUnitInjuredCount(unitType, -count);
    ArmUnitCountUpdatedCallBack.Raise();
}
