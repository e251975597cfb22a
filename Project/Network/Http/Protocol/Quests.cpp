#include "Project/Network/Http/Protocol/Quests.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Network/Http/Protocol/Family.h"

namespace
{
void ReadQuestEnd(int64_t orderedID, const Json& reply, QuestProgressEndCBData& result)
{
    const auto readItems = [&](const TerritoryDataExtractor& holding)
    {
        holding.ExtractItemUsingDataListOnly(reply);
        holding.ExtractHeroItemDataList(reply);
    };
    // A malformed reply must throw before any reward is given.
    TerritoryDataExtractor::Rehearse(readItems);
    if (UserQuestData::IsCarriedBy(reply))
        UserQuestData{orderedID, reply};

    result.QuestResCode = reply.GetInt("QuestResCode");
    if (result.QuestResCode == QuestProgressEndCBData::QUEST_END_SUCCESS)
    {
        result.HiredLogID = reply.GetLong("HiredLogID");
        // Give the rewards of the current mission first, since the reply may start the quest's next mission.
        // `MissionData` is null if the client's tables lack the mission.
        const Ptr<UserQuestData> quest = User().GetUserQuestData(orderedID);
        if (const Ptr<QuestMissionData> mission = quest ? quest->MissionData() : nullptr)
            EditUser().ExtractCommonRewardData(mission->GetCommonRewardDataList());
    }
    EditUser().ExtractUserQuestEndData(orderedID, reply);
    readItems(DM::Inst().TerritoryDataExtractor());
    if (const Ptr<TerritoryData> holding = CurrTerritory())
        holding->SetNewHeroItemUIData();
}

// Gives the rewards of a story's scene. The reply doesn't contain them; they are in the story that is being played.
void GiveSceneRewards(int sceneID)
{
    const Ptr<VisualNovelData> story = Stories().CurrVisualNovelData();
    const Ptr<VNSceneData> scene = story ? story->GetSceneData(sceneID) : nullptr;
    if (scene && scene->m_SceneMode == GLEnum::VNSceneMode::Reward)
        EditUser().ExtractCommonRewardData(scene->GetCommonRewardDataList());
}
} // namespace

void HttpNetworkManager::QuestList(NetCallBack callBack)
{
    Send(HeaderIDs::QUEST_LIST, {}, callBack,
         [](const Json& reply, QuestListCBData&)
         {
             EditUser().ExtractUserQuestList(reply);
             Config().SetNextQuestDate();
         },
         {.role = Role::News});
}

void HttpNetworkManager::QuestInfo(int64_t orderedID, NetCallBack callBack)
{
    Send(HeaderIDs::QUEST_INFO, {{"OrderedID", orderedID}}, callBack,
         [=](const Json& reply, QuestInfoCBData&) { EditUser().ExtractUserQuestData(orderedID, reply); });
}

void HttpNetworkManager::QuestCount(NetCallBack callBack)
{
    Send(HeaderIDs::QUEST_COUNT, {}, callBack,
         [](const Json& reply, QuestCountCBData&) { EditUser().ExtractUserQuestCount(reply); }, {.role = Role::Aside});
}

void HttpNetworkManager::QuestProgressOrder(int64_t orderedID, GLEnum::QuestProgressType progressType,
                                            NetCallBack callBack)
{
    Send(HeaderIDs::QUEST_PROG_ORDER, {{"OrderedID", orderedID}, {"ProgressType", int(progressType)}}, callBack,
         [=](const Json& reply, QuestProgressOrderCBData& result)
         {
             result.QuestResCode = reply.GetInt("QuestResCode");
             result.ProgressType = progressType;
             result.MarketURL = reply.GetString("MarketURL");
             EditUser().ExtractUserQuestData(orderedID, reply);
         });
}

void HttpNetworkManager::QuestProgressEnd(int64_t orderedID, NetCallBack callBack)
{
    Send(HeaderIDs::QUEST_PROG_END, {{"OrderedID", orderedID}}, callBack,
         [=](const Json& reply, QuestProgressEndCBData& result) { ReadQuestEnd(orderedID, reply, result); });
}

void HttpNetworkManager::AddEvolveQuestForHero(int64_t heroHiredID, NetCallBack callBack)
{
    Send(HeaderIDs::ADD_EVOLVE_QUEST_FOR_HERO, {{"HiredID", heroHiredID}}, callBack,
         [=](const Json& reply, EvolveQuestForHeroCBData& result)
         {
             result.EvolveQuestResCode = reply.GetInt("EvolveQuestResCode");
             if (result.EvolveQuestResCode == EvolveQuestForHeroCBData::EVOLVEQUEST_SUCCESS)
                 result.UserQuestData = UserQuestData::StartedBy(reply);
             const Edit<TerritoryHeroData> hero = CurrTerritory() ? CurrTerritory()->GetHeroData(heroHiredID) : nullptr;
             if (hero && result.UserQuestData && result.UserQuestData->m_QuestData)
                 hero->m_AllowEvolveFlag = true;
         });
}

// ---- Stories (visual novels)

void HttpNetworkManager::VisualNovelLogList(int visualNovelID, NetCallBack callBack)
{
    Send(HeaderIDs::VN_LOGLIST, {{"VisualNovelID", visualNovelID}}, callBack,
         [](const Json& reply, VisualNovelLogListCBData&) { EditStories().ExtractVisualNovelLogList(reply); });
}

void HttpNetworkManager::VisualNovelSceneDataList(int visualNovelID, NetCallBack callBack)
{
    Send(HeaderIDs::VN_SCENE_DATA_LIST, {{"VisualNovelID", visualNovelID}}, callBack,
         [=](const Json& reply, VisualNovelSceneDataListCBData&)
         {
             if (const Edit<VisualNovelData> story = Stories().GetVisualNovelData(visualNovelID))
                 story->ExtractVNSceneData(reply);
         });
}

void HttpNetworkManager::VisualNovelSceneLog(int visualNovelSceneID, int branchNodeID, NetCallBack callBack)
{
    Send(HeaderIDs::VN_SCENE_LOG, {{"SceneID", visualNovelSceneID}, {"BranchNodeID", branchNodeID}}, callBack,
         [=](const Json& reply, VisualNovelSceneLogCBData& result)
         {
             result.SceneLogResCode = reply.GetInt("SceneLogResCode");
             const bool isLogged = result.SceneLogResCode == VisualNovelSceneLogCBData::SCENE_LOG_SUCCESS;
             if (isLogged)
                 result.HiredLogID = reply.GetLong("HiredLogID");
             DM::Inst().TerritoryDataExtractor().ExtractItemUsingDataListOnly(reply);
             if (isLogged)
                 GiveSceneRewards(visualNovelSceneID);
         });
}

void HttpNetworkManager::VNChangeNickName(int visualNovelSceneID, const std::string& nickName, NetCallBack callBack)
{
    Send(HeaderIDs::VN_CHANGE_NICKNAME, {{"SceneID", visualNovelSceneID}, {"NickName", nickName}}, callBack,
         OWN_CODE(VNChangeNickNameCBData, ChangeResCode, [=] { EditUser().ChangeUserNickName(nickName); }));
}

void HttpNetworkManager::VNChangeTerrName(int visualNovelSceneID, const std::string& territoryName,
                                          NetCallBack callBack)
{
    Send(
        HeaderIDs::VN_CHANGE_TERRNAME, {{"SceneID", visualNovelSceneID}, {"TerritoryName", territoryName}}, callBack,
        OWN_CODE(VNChangeTerrNameCBData, ChangeResCode, [=] { EditUser().ChangePrimaryTerritoryName(territoryName); }));
}

void HttpNetworkManager::VNChangeUserSymbol(int visualNovelSceneID, int markID, int markColorID, int flagID,
                                            int flagColorID, NetCallBack callBack)
{
    Send(HeaderIDs::VN_CHANGE_KINGDOMFLAG,
         {{"SceneID", visualNovelSceneID},
          {"MarkID", markID},
          {"MarkColorID", markColorID},
          {"FlagID", flagID},
          {"FlagColorID", flagColorID}},
         callBack,
         OWN_CODE(VNChangeUserSymbolCBData, ChangeResCode,
                  [=] { EditUser().ChangeUserSymbolData(markID, markColorID, flagID, flagColorID); }));
}
