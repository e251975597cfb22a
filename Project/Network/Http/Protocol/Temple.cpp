#include "Project/Network/Http/Protocol/Temple.h"

#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Network/Http/Protocol/HeroSteps.h"

using namespace HeroSteps;

// ---- Heroes offered by the temple

void HttpNetworkManager::TempleHeroList(NetCallBack callBack)
{
    Send(HeaderIDs::TEMPLE_HERO_LIST, {}, callBack,
         [](const Json& reply, TempleHeroListCBData&)
         {
             DM::Inst().TerritoryDataExtractor().ExtractTempleHeroList(reply);
             DM::Inst().TerritoryDataExtractor().TerritoryBuildingStatusChanged();
         },
         {.role = Role::News});
}

void HttpNetworkManager::UpdateTempleHeroList(GLEnum::TempleUpdateType updateType, NetCallBack callBack)
{
    Send(HeaderIDs::UPDATE_TEMPLE_LIST, {{"UpdateType", int(updateType)}}, callBack,
         [updateType](const Json& reply, UpdateTempleHeroListCBData& result)
         {
             result.UpdateListResCode = reply.GetInt("TempleHeroResCode");
             result.UpdateType = updateType;
             ReadWhole(
                 [&](UserInfoData& user, const TerritoryDataExtractor& holding)
                 {
                     user.ExtractDiaCount(reply);
                     holding.ExtractTempleHeroUpdateCount(reply);
                     holding.ExtractTempleHeroList(reply);
                 });
         });
}

void HttpNetworkManager::ChangeTempleHero(int64_t targetHeroHiredID, NetCallBack callBack)
{
    Send(HeaderIDs::CHANGE_TEMPLE_HERO, {{"TempleHero", targetHeroHiredID}}, callBack,
         [heroID = int(targetHeroHiredID)](const Json& reply, ChangeTempleHeroCBData& result)
         {
             result.ChangeResCode = reply.GetInt("TempleHeroResCode");
             ReadWhole(
                 [&](UserInfoData& user, const TerritoryDataExtractor& holding)
                 {
                     user.ExtractDiaCount(reply);
                     if (result.ChangeResCode != result.CHANGE_SUCCESS)
                         return;
                     user.ExtractTempleHeroUpdateTimeData(reply);
                     holding.ExtractTempleHero(heroID, reply);
                 });
         });
}

void HttpNetworkManager::HireTempleHero(int heroID, int hireType, NetCallBack callBack)
{
    Send(HeaderIDs::HIRE_TEMPLE_HERO, {{"HeroID", heroID}, {"HireType", hireType}}, callBack,
         [heroID, hireType](const Json& reply, HireTempleHeroCBData& result)
         {
             result.HireResCode = reply.GetInt("HireResCode");
             const ReplySteps offer = [&](UserInfoData&, const TerritoryDataExtractor& holding)
             { holding.ExtractTempleHeroList(reply); };
             Rehearse(offer);
             if (result.HireResCode == result.HIRE_SUCCESS)
             {
                 result.HiredLogID = reply.GetLong("HiredLogID");
                 if (hireType == result.HIRE)
                     DM::Inst().TerritoryDataExtractor().HireTerritoryHero(heroID, reply);
                 EditDM().AddCollectedHero(heroID);
             }
             ReadWhole(offer);
         },
         {.deeds = {QuestEndType::HeroCount, QuestEndType::HiredHeroGrade, QuestEndType::CollectedHeroGrade}});
}

// ---- The hero who governs the holding

void HttpNetworkManager::HireLordHero(int64_t heroHiredID, NetCallBack callBack)
{
    Send(HeaderIDs::HIRE_LORD_HERO, {{"HiredID", heroHiredID}}, callBack,
         [](const Json& reply, HireLordHeroCBData& result)
         {
             result.HireLordResCode = reply.GetInt("HireLordResCode");
             const ReplySteps yield = [&](UserInfoData&, const TerritoryDataExtractor& holding)
             {
                 holding.ExtractResourceData(reply);
                 holding.ExtractHiringHeroLineData(reply);
             };
             Rehearse(yield);
             DM::Inst().TerritoryDataExtractor().HireLordHero(reply);
             // If the server has refused, this is still the old lord.
             if (const Ptr<TerritoryHeroData> lord = Holding()->GetLordHero())
                 EditMarches().UpdateKingdomLordHero(lord);
             ReadWhole(yield);
         });
}

void HttpNetworkManager::ChangeLordHeroGreeting(const std::string& lordHeroGreeting, NetCallBack callBack)
{
    Send(HeaderIDs::CHANGE_LORD_HERO_GREETING, {{"LordHeroGreeting", lordHeroGreeting}}, callBack,
         OWN_CODE(ChangeLordHeroGreetingCBData, ChangeResCode,
                  [=] { Holding()->m_LordHeroGreeting = lordHeroGreeting; }));
}

// ---- Dismissing and merging heroes

void HttpNetworkManager::DeleteTerritoryHero(int64_t heroHiredID, NetCallBack callBack)
{
    Send(HeaderIDs::DELETE_TERRITORY_HERO, {{"HiredID", heroHiredID}}, callBack,
         OWN_CODE(DeleteTerritoryHeroCBData, DeleteResCode, [heroHiredID] { LetGo(heroHiredID); }));
}

void HttpNetworkManager::UnionTerritoryHero(int64_t targetHeroHiredID, IDList unionHeroHiredIDList,
                                            NetCallBack callBack)
{
    Send(HeaderIDs::UNION_TERRITORY_HERO,
         {{"TargetHiredID", targetHeroHiredID}, {"UnionHiredIDList", unionHeroHiredIDList}}, callBack,
         [=](const Json& reply, UnionTerritoryHeroCBData& result)
         {
             result.UnionResCode = reply.GetInt("UnionResCode");
             if (result.UnionResCode != result.UNION_SUCCESS)
                 return;
             if (const Edit<TerritoryHeroData> target = Holding()->GetHeroData(targetHeroHiredID))
                 HeroUnitData::UpdateStat(reply).ApplyTo(*target);
             std::ranges::for_each(unionHeroHiredIDList, LetGo);
         },
         {.deeds = {QuestEndType::HeroLevel}});
}

// ---- Rewards for hero collections

void HttpNetworkManager::RewardHeroGradeCollect(int type, int step, NetCallBack callBack)
{
    Send(HeaderIDs::REWARD_HERO_GRADE_COLLECT, {{"Type", type}, {"Step", step}}, callBack,
         [type, step](const Json& reply, RewardHeroGradeCollectCBData& result)
         {
             result.ReceiveResCode = reply.GetInt("ReceiveResCode");
             if (result.ReceiveResCode != result.RECEIVE_SUCCESS)
                 return;
             UserInfoData& user = EditUser();
             user.ExtractCollectionPointData(reply);
             user.AddCollectionCollectionData(type, step);
             UserInfoData::UpdateQuestCount();
         });
}
