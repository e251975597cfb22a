#include "Project/Network/Http/Protocol/Items.h"

#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Network/Http/Protocol/HeroSteps.h"

using namespace HeroSteps;

namespace
{
// Gives the units of all members of a corps to the commander, who leads them.
void PoolUnits(const HeroCorpsData& corps)
{
    const Edit<TerritoryHeroData> commander = Holding()->GetHeroData(corps.m_MasterHiredID);
    if (!commander)
        return;
    for (const Ptr<TerritoryHeroData>& member : Holding()->GetHeroData(corps.m_PostionDataDict.Values()))
    {
        for (const auto& [unitType, count] : member->m_ArmCorpsData.m_ArmUnitDict)
            commander->AddArmUnitCount(unitType, count);
        Edit(member)->ClearArmUnitList();
    }
}

void LeaveUnitsBehind(int64_t hiredID)
{
    Holding()->ReleaseTotalArmUnitFromHero(hiredID);
    Holding()->ArmUnitCountUpdatedCallBack.Raise();
}

void TellOfPosts()
{
    Holding()->HeroDeployBuildingUpdateCallBack.Raise();
    Holding()->TerritoryBuildingStatusChangedCallBack.Raise();
    Holding()->HeroDataUpdatedCallBack.Raise();
}
} // namespace

void HttpNetworkManager::HeroCorpsAssign(int64_t corpsID, int64_t masterHiredID, int corpsFlagID, int formationID,
                                         const OrderedMap<int, int64_t>& corpsHeroDict, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_CORPS_ASSIGN,
         {{"CorpsID", corpsID},
          {"MasterHiredID", masterHiredID},
          {"CorpsFlagID", corpsFlagID},
          {"FormationID", formationID},
          {"PositionList", RowsOf(corpsHeroDict, "PositionID", "HiredID")}},
         callBack,
         [=](const Json& reply, HeroCorpsAssignCBData& result)
         {
             result.AssignResCode = reply.GetInt("AssignResCode");
             if (result.AssignResCode != result.CORPS_SUCCESS)
                 return;
             const auto corps = MakePtr<HeroCorpsData>();
             corps->m_CorpsID = reply.GetLong("CorpsID");
             corps->m_CreatedTime = GetTime(reply, "CreatedTime");
             corps->m_MasterHiredID = masterHiredID;
             corps->m_CorpsFlagID = corpsFlagID;
             corps->m_FormationID = GLEnum::HeroFormation(formationID);
             if (masterHiredID != -1)
                 for (const auto& [positionID, hiredID] : corpsHeroDict)
                     corps->AddPositionData(positionID, hiredID);
             PoolUnits(*corps);

             const Edit<TerritoryData> holding = Holding();
             holding->UpdateHeroCorpsData(corps);
             holding->ArmUnitCountUpdatedCallBack.Raise();
             holding->HeroCorpsDataUpdateCallBack.Raise();
             holding->HeroDataUpdatedCallBack.Raise();
         });
}

void HttpNetworkManager::HeroBuildingDeploy(GLEnum::TerritoryLandIndex landID, int64_t heroHiredID,
                                            NetCallBack callBack)
{
    Send(HeaderIDs::HERO_BUILDING_DEPLOY, {{"LandID", int(landID)}, {"HiredID", heroHiredID}}, callBack,
         [landID, heroHiredID](const Json& reply, HeroBuildingDeployCBData& result)
         {
             result.DeployResCode = reply.GetInt("DeployResCode");
             const bool isDone = result.DeployResCode == result.DEPLOY_SUCCESS;
             if (isDone && heroHiredID != -1)
                 result.DeployTime = GetTime(reply, "DeployTime");
             ReadWhole(
                 [&](UserInfoData&, const TerritoryDataExtractor& holding)
                 {
                     holding.ExtractResourceData(reply);
                     if (isDone)
                         holding.ExtractHiringHeroLineData(reply);
                 });
             if (isDone && heroHiredID == -1)
                 Holding()->RemoveHeroLandData(landID);
             else if (isDone)
             {
                 Holding()->SetHeroLandData(landID, heroHiredID, result.DeployTime);
                 LeaveUnitsBehind(heroHiredID);
             }
             TellOfPosts();
         });
}

void HttpNetworkManager::HeroPatrolDeploy(bool isDeploy, IDList hiredIDList, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_PATROL_DEPLOY, {{"DeployFlag", int(isDeploy)}, {"HeroHiredIDList", hiredIDList}}, callBack,
         [isDeploy, hiredIDList](const Json& reply, HeroPatrolDeployCBData& result)
         {
             result.DeployResCode = reply.GetInt("DeployResCode");
             if (result.DeployResCode != result.DEPLOY_SUCCESS)
                 return;
             const Edit<TerritoryData> holding = Holding();
             TerritoryDataSerializer::JsonDeserializeHeroPatrolData(reply, *holding);
             if (isDeploy)
                 for (const int64_t hiredID : hiredIDList)
                     holding->ReleaseTotalArmUnitFromHero(hiredID);
             holding->HeroDeployBuildingUpdateCallBack.Raise();
             holding->HeroDataUpdatedCallBack.Raise();
         },
         {.deeds = {QuestEndType::Patrol}});
}

void HttpNetworkManager::HeroTrainingDeploy(int64_t heroHiredID, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_TRAINING_DEPLOY, {{"HiredID", heroHiredID}}, callBack,
         [heroHiredID](const Json& reply, HeroTrainingDeployCBData& result)
         {
             result.DeployResCode = reply.GetInt("DeployResCode");
             if (result.DeployResCode == result.DEPLOY_SUCCESS)
             {
                 const Edit<TerritoryData> holding = Holding();
                 holding->m_TrainingDeployTime = GetTime(reply, "DeployTime");
                 holding->m_TrainingHiredID = heroHiredID;
                 if (heroHiredID != -1)
                     LeaveUnitsBehind(heroHiredID);
             }
             TellOfPosts();
         });
}

void HttpNetworkManager::TerritoryReport(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_REPORT, {}, callBack,
         [townID = Holding()->m_TerritoryID](const Json& reply, TerritoryReportCBData& result)
         {
             // On a slow connection the player may be in another town by now. This report must not change that town.
             const Edit<TerritoryData> town = Holding()->m_TerritoryID == townID ? Holding() : MakePtr<TerritoryData>();
             result.ReportResCode = reply.GetInt("ReportResCode");
             const auto readReport = [&](UserInfoData& user, TerritoryData& holding)
             {
                 user.ExtractDiaCount(reply);
                 TerritoryDataSerializer::JsonDeserializeReportUpdateTimeData(reply, holding);
                 if (result.ReportResCode == result.REPORT_SUCCESS)
                     TerritoryDataSerializer::JsonDeserializeReportData(reply, holding);
             };
             // Read into blank records first, since a malformed reply must change nothing.
             readReport(*MakePtr<UserInfoData>(), *MakePtr<TerritoryData>());
             EditUser().ExtractReputationData(reply);
             readReport(EditUser(), *town);
             // The report arrives as a new mail, so ask for the number of mails.
             UserInfoData::UpdateMessageCount();
             // A refusal can mean that an earlier request succeeded but its reply was lost. That request may have
             // finished a quest.
             if (result.ReportResCode != result.REPORT_SUCCESS)
                 UserInfoData::UpdateQuestCount();
         },
         {.deeds = {QuestEndType::ReceiveReport, QuestEndType::ExplorationCount, QuestEndType::HeroLevel}});
}

namespace
{
void TakeScouting(int64_t actionID, const Json& values)
{
    const Edit<ActionData> march = AllMarches().FindEnemyData(actionID);
    if (march && values.Has("ScoutCount"))
        march->m_Value = std::to_string(values.GetInt("ScoutCount"));
    if (values.Has("DiamondCount"))
        EditUser().SetDiamondCount(values.GetInt("DiamondCount"));
    User().ActionDataItemUpdatedCallBack.Raise(actionID);
}
} // namespace

void HttpNetworkManager::TerritoryETCFunction(GLEnum::FuncType funcType, const Json& funcValue, NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_ETC_FUNCTION, {{"FuncType", int(funcType)}, {"FuncValues", funcValue}}, callBack,
         [=](const Json& reply, TerritoryETCFunctionCBData& result)
         {
             result.FuncResCode = reply.GetInt("FuncResCode", result.FuncResCode);
             result.FuncType = reply.GetEnum("FuncType", result.FuncType);
             if (reply["FuncValues"].IsObject())
                 result.FuncValues = reply["FuncValues"];
             if (result.FuncResCode == 0 && result.FuncType == GLEnum::FuncType::HellScout)
                 TakeScouting(funcValue.GetLong("ActionID"), result.FuncValues);
         },
         {.bringsMarches = true});
}
