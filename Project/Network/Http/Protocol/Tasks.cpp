// The requests about constructions, researches and units. Most replies contain the task and the resources as the server
// has them, even if the request is refused.

#include "Project/Network/Http/Protocol/Tasks.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Common/News.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

using GLEnum::CompleteType;
using GLEnum::TerritoryLandIndex;
using Holding = const TerritoryDataExtractor&;

namespace
{
// The construction of a building, the research of a technology, or the drill of units.
struct Task
{
    void Read(Holding holding, const Json& reply) const
    {
        if (kind == CompleteType::Building)
            holding.ExtractLandData(TerritoryLandIndex(id), reply);
        else if (kind == CompleteType::Research)
            holding.ExtractTechResearchData(id, reply);
        else
            holding.ExtractArmUnitDrillData(id, reply);
    }

    // Removes the task's notification, and adds the next one of the same kind if the reply has one. `startTime` and
    // `reqTime` must be the values from before the request, since they identify the old notification.
    void MoveNotice(Holding holding, const Json& reply) const
    {
        holding.ResetNotifyTimer(kind, startTime, reqTime, reply);
    }

    CompleteType kind;
    int id; // the land, the technology or the unit type
    DateTime startTime = {};
    int64_t reqTime = 0;
};

Edit<TerritoryData> Current()
{
    return DM::Inst().TerritoryDataExtractor().GetCurrTerritoryData();
}

void StatusChanged()
{
    DM::Inst().TerritoryDataExtractor().TerritoryBuildingStatusChanged();
}

void TellCancelled(Message message, const std::string& name)
{
    News::Inst().Toast.Raise(Words(message, name));
}

// The functions ReadOutcome, ReadStart, ReadHastened and ReadRefund return whether the server has accepted the request.

bool ReadOutcome(int code, const ReplySteps& always, const ReplySteps& onSuccess)
{
    ReadWhole(
        [&](UserInfoData& user, Holding holding)
        {
            always(user, holding);
            if (code == 0)
                onSuccess(user, holding);
        });
    return code == 0;
}

bool ReadStart(const Json& reply, int code, const Task& task)
{
    return ReadOutcome(
        code,
        [&](UserInfoData& user, Holding holding)
        {
            task.Read(holding, reply);
            holding.ExtractResourceData(reply);
            user.ExtractSpecialRes(reply);
        },
        [&](UserInfoData&, Holding holding)
        {
            if (task.kind != CompleteType::ArmUnitDrill)
                holding.ExtractHiringHeroLineData(reply);
            holding.SetNotifyTimer(task.kind, task.id);
            holding.TerritoryBuildingStatusChanged();
        });
}

// Reads the reply to a request that finishes or shortens a task for diamonds.
bool ReadHastened(const Json& reply, int code, const Task& task)
{
    return ReadOutcome(
        code,
        [&](UserInfoData& user, Holding holding)
        {
            user.ExtractDiaCount(reply);
            task.Read(holding, reply);
        },
        [&](UserInfoData&, Holding holding) { task.MoveNotice(holding, reply); });
}

// Reads the reply to a request that cancels a construction or research, or gives up a technology's level.
bool ReadRefund(const Json& reply, int code, const Task& task, bool wasRunning)
{
    return ReadOutcome(
        code,
        [&](UserInfoData&, Holding holding)
        {
            task.Read(holding, reply);
            holding.ExtractResourceData(reply);
        },
        [&](UserInfoData&, Holding holding)
        {
            holding.ExtractHiringHeroLineData(reply);
            if (wasRunning)
                task.MoveNotice(holding, reply);
            holding.TerritoryBuildingStatusChanged();
        });
}
} // namespace

// ---- Construction

void HttpNetworkManager::StartConstruction(TerritoryLandIndex landID, GLEnum::BuildingType buildingType,
                                           NetCallBack callBack)
{
    Send(HeaderIDs::START_CONST, {{"LandID", int(landID)}, {"BuildingType", int(buildingType)}}, callBack,
         [=](const Json& reply, StartConstructionCBData& result)
         {
             result.ConstResCode = reply.GetInt("ConstResCode");
             result.ConstBuildingType = buildingType;
             if (ReadStart(reply, result.ConstResCode, {CompleteType::Building, int(landID)}))
                 Current()->CheckCanGoingWorld();
         });
}

void HttpNetworkManager::ImmediateConstruction(TerritoryLandIndex landID, DateTime startTime, int64_t reqTime,
                                               NetCallBack callBack)
{
    Send(HeaderIDs::IMMEDIATE_CONST, {{"LandID", int(landID)}}, callBack,
         [=](const Json& reply, ImmediateConstructionCBData& result)
         {
             result.ConstResCode = reply.GetInt("ConstResCode");
             if (ReadHastened(reply, result.ConstResCode, {CompleteType::Building, int(landID), startTime, reqTime}))
                 Current()->DoBuildingComplete(Current()->GetLandData(landID));
         });
}

void HttpNetworkManager::ReduceConstruction(TerritoryLandIndex landID, DateTime startTime, int64_t reqTime,
                                            NetCallBack callBack)
{
    Send(HeaderIDs::REDUCE_CONST, {{"LandID", int(landID)}}, callBack,
         [=](const Json& reply, ReduceConstructionCBData& result)
         {
             result.ReduceResCode = reply.GetInt("ReduceResCode");
             if (ReadHastened(reply, result.ReduceResCode, {CompleteType::Building, int(landID), startTime, reqTime}))
                 StatusChanged();
         });
}

void HttpNetworkManager::CancelConstruction(TerritoryLandIndex landID, DateTime startTime, int64_t reqTime,
                                            NetCallBack callBack)
{
    // The reply may no longer name the building, so note its name now.
    const Ptr<TerritoryLandData> land = Current()->GetLandData(landID);
    const std::string name = land ? land->GetTaskTitle() : "";
    const bool wasTrainingHall = land && land->Holds(GLEnum::BuildingType::TrainingHero);

    Send(HeaderIDs::CANCEL_CONST, {{"LandID", int(landID)}}, callBack,
         [=](const Json& reply, CancelConstructionCBData& result)
         {
             result.CancelResCode = reply.GetInt("CancelResCode");
             if (!ReadRefund(reply, result.CancelResCode, {CompleteType::Building, int(landID), startTime, reqTime},
                             true))
                 return;
             if (reply.GetInt("BuildingLevel") == 0)
             {
                 DM::Inst().TerritoryDataExtractor().RemoveLandData(landID);
                 if (wasTrainingHall)
                 {
                     Current()->RemoveTrainingHero();
                     Current()->HeroDataUpdatedCallBack.Raise();
                 }
             }
             TellCancelled(Message::BuildingCancelComplete, name);
         });
}

void HttpNetworkManager::DestroyConstruction(TerritoryLandIndex landID, GLEnum::BuildingType, NetCallBack callBack)
{
    Send(HeaderIDs::DESTROY_CONST, {{"LandID", int(landID)}}, callBack,
         [=](const Json& reply, DestroyConstructionCBData& result)
         {
             result.ConstResCode = reply.GetInt("DestroyResCode");
             ReadOutcome(
                 result.ConstResCode, [&](UserInfoData&, Holding holding) { holding.ExtractResourceData(reply); },
                 [&](UserInfoData&, Holding holding)
                 {
                     holding.ExtractHiringHeroLineData(reply);
                     holding.RemoveLandData(landID);
                     holding.TerritoryBuildingStatusChanged();
                 });
         });
}

// ---- Research

void HttpNetworkManager::StartTechResearch(int techType, NetCallBack callBack)
{
    Send(HeaderIDs::START_RESEARCH, {{"TechType", techType}}, callBack,
         [=](const Json& reply, StartTechResearchCBData& result)
         {
             result.ResearchResCode = reply.GetInt("ResearchResCode");
             result.KingdomSettleMaxCount = reply.GetInt("KingdomSettleMaxCount");
             ReadStart(reply, result.ResearchResCode, {CompleteType::Research, techType});
         });
}

void HttpNetworkManager::ImmediateResearch(int techType, DateTime startTime, int64_t reqTime, NetCallBack callBack)
{
    Send(HeaderIDs::IMMEDIATE_RESEARCH, {{"TechType", techType}}, callBack,
         [=](const Json& reply, ImmediateResearchCBData& result)
         {
             result.ResearchResCode = reply.GetInt("ResearchResCode");
             if (!ReadHastened(reply, result.ResearchResCode, {CompleteType::Research, techType, startTime, reqTime}))
                 return;
             Current()->DoResearchComplete(DM::Inst().GetTechData(techType));
             StatusChanged();
         });
}

void HttpNetworkManager::ReduceResearch(int techType, DateTime startTime, int64_t reqTime, NetCallBack callBack)
{
    Send(HeaderIDs::REDUCE_RESEARCH, {{"TechType", techType}}, callBack,
         [=](const Json& reply, ReduceResearchCBData& result)
         {
             result.ReduceResCode = reply.GetInt("ReduceResCode");
             if (ReadHastened(reply, result.ReduceResCode, {CompleteType::Research, techType, startTime, reqTime}))
                 StatusChanged();
         });
}

void HttpNetworkManager::CancelTechResearch(int techType, DateTime startTime, int64_t reqTime, NetCallBack callBack)
{
    Send(HeaderIDs::CANCEL_TECH_RESEARCH, {{"TechType", techType}}, callBack,
         [=](const Json& reply, CancelTechResearchCBData& result)
         {
             result.CancelResCode = reply.GetInt("CancelResCode");
             if (!ReadRefund(reply, result.CancelResCode, {CompleteType::Research, techType, startTime, reqTime}, true))
                 return;
             if (const Ptr<TechnologyData> tech = DM::Inst().GetTechData(techType))
                 TellCancelled(Message::ResearchCancelComplete, tech->Name());
         });
}

void HttpNetworkManager::DowngradeTech(int techType, NetCallBack callBack)
{
    Send(HeaderIDs::DOWNGRADE_TECH, {{"TechType", techType}}, callBack,
         [=](const Json& reply, DowngradeTechCBData& result)
         {
             result.DowngradeResCode = reply.GetInt("DowngradeResCode");
             if (ReadRefund(reply, result.DowngradeResCode, {CompleteType::Research, techType}, false))
                 Current()->DoLevelDownTechComplete(DM::Inst().GetTechData(techType));
         });
}

void HttpNetworkManager::TechInactivate(int techType, NetCallBack callBack)
{
    Send(HeaderIDs::TECH_INACTIVATE, {{"TechType", techType}}, callBack,
         [=](const Json&, CommonCBData&) { EditDM().SetTechnologyInactvie(techType); });
}

// ---- Drilling, healing and dismissing units

void HttpNetworkManager::StartArmUnitDrill(int unitType, int64_t drillCount, NetCallBack callBack)
{
    Send(HeaderIDs::START_DRILL, {{"UnitType", unitType}, {"DrillCount", drillCount}}, callBack,
         [=](const Json& reply, StartArmUnitDrillCBData& result)
         {
             result.DrillResCode = reply.GetInt("DrillResCode");
             ReadStart(reply, result.DrillResCode, {CompleteType::ArmUnitDrill, unitType});
         });
}

void HttpNetworkManager::ImmediateDrill(int unitType, DateTime startTime, int64_t reqTime, NetCallBack callBack)
{
    Send(HeaderIDs::IMMEDIATE_DRILL, {{"UnitType", unitType}}, callBack,
         [=](const Json& reply, ImmediateDrillCBData& result)
         {
             result.DrillResCode = reply.GetInt("DrillResCode");
             if (!ReadHastened(reply, result.DrillResCode, {CompleteType::ArmUnitDrill, unitType, startTime, reqTime}))
                 return;
             Current()->DoArmUnitDrillComplete(DM::Inst().GetArmUnitData(unitType));
             StatusChanged();
         });
}

void HttpNetworkManager::ReduceDrill(int unitType, DateTime startTime, int64_t reqTime, NetCallBack callBack)
{
    const Task drill{CompleteType::ArmUnitDrill, unitType, startTime, reqTime};
    Send(HeaderIDs::REDUCE_DRILL, {{"UnitType", unitType}}, callBack,
         [=](const Json& reply, ReduceDrillCBData& result)
         {
             result.ReduceResCode = reply.GetInt("ReduceResCode");
             const auto read = [&](UserInfoData& user, Holding holding)
             {
                 user.ExtractDiaCount(reply);
                 holding.ExtractReduceArmUnitDrillData(unitType, reply);
             };
             if (ReadOutcome(result.ReduceResCode, read,
                             [&](UserInfoData&, Holding holding) { drill.MoveNotice(holding, reply); }))
                 StatusChanged();
         });
}

void HttpNetworkManager::CancelArmUnitDrill(int unitType, DateTime startTime, int64_t reqTime, NetCallBack callBack)
{
    const Task drill{CompleteType::ArmUnitDrill, unitType, startTime, reqTime};
    Send(HeaderIDs::CANCEL_ARMUNIT_DRILL, {{"UnitType", unitType}}, callBack,
         [=](const Json& reply, CancelArmUnitDrillCBData& result)
         {
             result.CancelResCode = reply.GetInt("CancelResCode");
             const auto read = [&](UserInfoData&, Holding holding)
             { holding.ExtractCancelArmUnitDrillData(unitType, reply); };
             if (!ReadOutcome(result.CancelResCode, read,
                              [&](UserInfoData&, Holding holding) { drill.MoveNotice(holding, reply); }))
                 return;
             StatusChanged();
             if (const Ptr<ArmUnitData> unit = DM::Inst().GetArmUnitData(unitType))
                 TellCancelled(Message::ArmUnitDrillCancelComplete, unit->Name());
         });
}

void HttpNetworkManager::StartArmUnitHealing(int unitType, int64_t healingCount, NetCallBack callBack)
{
    Send(HeaderIDs::START_ARMUNIT_HEALING, {{"UnitType", unitType}, {"HealingCount", healingCount}}, callBack,
         [=](const Json& reply, StartArmUnitHealingCBData& result)
         {
             result.HealingResCode = reply.GetInt("HealingResCode");
             const auto pay = [&](UserInfoData& user, Holding holding)
             {
                 holding.ExtractResourceData(reply);
                 user.ExtractSpecialRes(reply);
             };
             ReadWhole(pay);
             if (result.HealingResCode != result.HEAL_SUCCESS)
                 return;
             result.HealingCount = healingCount;
             Current()->DoArmUnitHealingComplete(unitType, healingCount);
         });
}

void HttpNetworkManager::DeleteArmUnit(GLEnum::ArmUnitDeleteType deleteUnitType, int unitType, int64_t unitCount,
                                       NetCallBack callBack)
{
    Send(HeaderIDs::DELETE_ARMUNIT,
         {{"DeleteType", int(deleteUnitType)}, {"UnitType", unitType}, {"UnitCount", unitCount}}, callBack,
         [=](const Json& reply, DeleteArmUnitCBData& result)
         {
             result.DeleteResCode = reply.GetInt("DeleteResCode");
             if (result.DeleteResCode != result.DELETE_SUCCESS)
                 return;
             // Update the total first: `SetDeleteArmUnit` notifies the screens, which show the total.
             Current()->UpdateTotalArmUnitDataCount(unitType, reply.GetLong("TotalUnitCount"));
             DM::Inst().TerritoryDataExtractor().SetDeleteArmUnit(deleteUnitType, unitType, unitCount);
         });
}
