#include "Project/Network/Http/Protocol/GuildWorks.h"

#include "Project/Data/Guild/GuildQuestData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Network/Http/Protocol/GuildSteps.h"

namespace
{
using Status = GLEnum::GuildDiplomacyStatus;

void ConcludeDiplomacy(int code, GLEnum::GuildDiplomacyReqType type, int64_t guildID)
{
    if (code == 0)
        EditGuilds().MyGuildDiplomacyUpdate(type, guildID);
    else
        Guilds().MyGuildResetDiplomacyCallBack.Raise();
}

void AcceptTreaty(Status status, int64_t guildID, const Json& reply)
{
    const auto submit = [&](MyGuildData& guild)
    {
        guild.m_SlaveDiplomacyTime = GetTime(reply, "DiplomacyTime");
        guild.m_MasterGuildID = guildID;
        guild.SetGuildDiplomacy(guildID, status);
    };
    if (status == Status::Dependency)
        ChangeMyGuild(submit);
    else if (status == Status::Alliance || status == Status::Peace)
        Edit(Guilds().MyGuild())->SetGuildDiplomacy(guildID, status);
    else if (status == Status::Armistice)
        Edit(Guilds().MyGuild())->RemoveGuildDiplomacy(guildID);
}

void ReadConstruction(MyGuildData& guild, const Json& reply, int buildingCount)
{
    guild.SetGuildBuildLevelData(BuildingLevelData(reply, buildingCount));
    guild.SetGuildBuildingConstructData(BuildingConstructData(reply));
}

void ReadLimits(MyGuildData& guild, const Json& reply)
{
    // Only some servers send the limits after a finished mission.
    guild.m_DailyDonationMaxCount = reply.GetInt("DailyDonationMaxCount", guild.m_DailyDonationMaxCount);
    guild.m_GuildMemberMaxCount = reply.GetInt("GuildMemberMaxCount", guild.m_GuildMemberMaxCount);
}

void ReadUsableContribution(MyGuildData& guild, const Json& reply)
{
    guild.m_UsableContribution = NewValue(reply, "UsableContribution", guild.m_UsableContribution);
}

void ResetShrine(int resetType)
{
    using Result = GuildShrineBuildingResetCBData;
    const Edit<MyGuildData> guild = Guilds().MyGuild();
    if (const Ptr<BuildingLevelData> shrine = guild ? guild->GetGuildShrineData() : nullptr)
    {
        if (resetType == Result::RESET_TYPE_STOP || resetType == Result::RESET_TYPE_CANCEL)
            guild->RemoveGuildBuildingUsingtData(shrine->m_BuildingType);
        if (resetType == Result::RESET_TYPE_CANCEL)
        {
            guild->m_BuildingConstructDict.Remove(shrine->m_BuildingType);
            guild->RemoveGuildBuildLevelData(shrine->m_BuildingType);
            guild->RemoveGuildShrineStatue();
        }
    }
    Guilds().MyGuildBuildingUpdateCallBack.Raise();
}

void FinishMission(MyGuildData& guild, int64_t orderedID, const Json& reply)
{
    guild.m_Togetherness = reply.GetFloat("Togetherness");
    ReadLimits(guild, reply);
    const Ptr<GuildSubQuestData> mission = guild.ExtractGuildQuestData(orderedID, reply);
    if (!mission)
        return;
    if (mission->IsFinish())
        guild.SetGuildSubQuestStateEnd(orderedID);
    if (const Ptr<QuestMissionData> definition = mission->MissionData())
        guild.ExtractGuildRewardData(*definition);
}

void TellOfMission(int64_t orderedID)
{
    if (const Ptr<GuildQuestData> quest =
            Guilds().MyGuild() ? Guilds().MyGuild()->GetGuildQuestData(orderedID) : nullptr)
        Guilds().MyGuildQuestDataUpdateCallBack.Raise(quest->m_QuestData->m_ID);
}
} // namespace

// ---- Guild diplomacy

void HttpNetworkManager::GuildDiplomacyRequest(int64_t guildID, GLEnum::GuildDiplomacyReqType type,
                                               NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_DIPLOMACY_REQ, {{"RGuildID", guildID}, {"DiplomacyType", int(type)}}, callBack,
         [=](const Json& reply, GuildDiplomacyRequestCBData& result)
         {
             result.RequestResCode = reply.GetInt("RequestResCode");
             ConcludeDiplomacy(result.RequestResCode, type, guildID);
         });
}

void HttpNetworkManager::GuildDiplomacyDelete(int64_t guildID, GLEnum::GuildDiplomacyReqType type, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_DIPLOMACY_DELETE, {{"RGuildID", guildID}}, callBack,
         [=](const Json& reply, GuildDiplomacyDeleteCBData& result)
         {
             result.DeleteResCode = reply.GetInt("DeleteResCode");
             ConcludeDiplomacy(result.DeleteResCode, type, guildID);
         });
}

void HttpNetworkManager::GuildDiplomacyApprove(Status diplomacyStatus, int64_t guildID, bool approveFlag,
                                               NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_DIPLOMACY_APPROVE, {{"SGuildID", guildID}, {"ApproveFlag", approveFlag}}, callBack,
         [=](const Json& reply, GuildDiplomacyApproveCBData& result)
         {
             result.ApproveResCode = reply.GetInt("ApproveResCode");
             result.ApproveFlag = approveFlag;
             if (approveFlag && result.ApproveResCode == 0 && Guilds().MyGuild())
                 AcceptTreaty(diplomacyStatus, guildID, reply);
             if (result.ApproveResCode == 0)
                 EditUser().EndMailedRequest(GLEnum::MessageReqType::DiplomacyGuild, guildID);
         });
}

void HttpNetworkManager::GuildChooseAlliance(int64_t sGuildID, int64_t dGuildID, GLEnum::WarPosition allianceFlag,
                                             NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_CHOOSE_ALLIANCE,
         {{"SGuildID", sGuildID}, {"DGuildID", dGuildID}, {"AllianceFlag", int(allianceFlag)}}, callBack,
         OWN_CODE(GuildChooseAllianceCBData, ChooseResCode));
}

void HttpNetworkManager::GuildReceiveTradeTax(int64_t guildID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_RECEIVE_TRADETAX, {{"TaxGuildID", guildID}}, callBack,
         [=](const Json& reply, GuildReceiveTradeTaxCBData& result)
         {
             result.ReceiveResCode = reply.GetInt("ReceiveResCode");
             if (result.ReceiveResCode != 0)
                 return;
             result.TaxGoldCount = reply.GetLong("TaxGoldCount");
             if (const Edit<MyGuildData> guild = Guilds().MyGuild())
                 guild->IncreaseGuildResData(GLEnum::GuildResourceType::Gold, result.TaxGoldCount);
             if (const auto vassal = FirstWith(Guilds().GetDependencyDataList(), &DependencyData::m_GuildID, guildID))
                 Edit(vassal)->m_TaxGoldCount = 0;
         });
}

void HttpNetworkManager::GuildDiplomacyList(int64_t guildID, bool isSlave, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_DIPLOMACY_LIST, {{"GuildID", guildID}, {"SlaveFlag", int(isSlave)}}, callBack,
         [=](const Json& reply, CommonCBData&) { EditGuilds().ExtractDiplomacyListData(reply, isSlave); });
}

void HttpNetworkManager::GuildDiplomacyReqList(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_DIPLOMACY_REQ_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&) { EditGuilds().ExtractDiplomacyReqListData(reply); },
         {.role = Role::News});
}

void HttpNetworkManager::GuildAllianceInfo(int64_t sGuildID, int64_t dGuildID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_ALLIANCE_INFO, {{"SGuildID", sGuildID}, {"DGuildID", dGuildID}}, callBack,
         [](const Json& reply, CommonCBData&) { EditGuilds().ExtractAllianceInfoData(reply); });
}

void HttpNetworkManager::GuildTradeTaxList(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_TRADETAX_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&) { EditGuilds().ExtractDependencyDataList(reply); });
}

// ---- Guild buildings

void HttpNetworkManager::GuildStartConstruction(int buildingType, int buildingCount, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_START_CONSTRUCTION, {{"BuildingType", buildingType}, {"BuildingCount", buildingCount}},
         callBack,
         [=](const Json& reply, GuildStartConstructionCBData& result)
         {
             result.ConstResCode = reply.GetInt("ConstResCode");
             ChangeMyGuild(
                 [&](MyGuildData& guild)
                 {
                     if (result.ConstResCode == 0)
                         ReadConstruction(guild, reply, buildingCount);
                     ReadLimits(guild, reply);
                     guild.ExtractGuildResource(reply);
                 });
         });
}

void HttpNetworkManager::GuildImmediateConst(int buildingType, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_IMMEDIATE_CONST, {{"BuildingType", buildingType}}, callBack,
         [](const Json& reply, GuildImmediateConstCBData& result)
         {
             result.ConstResCode = reply.GetInt("ConstResCode");
             ChangeMyGuild(
                 [&](MyGuildData& guild)
                 {
                     guild.ExtraGuildDiaCount(reply);
                     if (result.ConstResCode != 0)
                         return;
                     // The reply doesn't contain the building count, so keep the count from the start of construction.
                     const Ptr<BuildingLevelData> begun = guild.GetGuildBuildLevelData(reply.GetInt("BuildingType"));
                     ReadConstruction(guild, reply, begun ? begun->m_BuildingCount : 1);
                     Guilds().MyGuildBuildingCompleteCallBack.Raise();
                 });
         });
}

void HttpNetworkManager::GuildBuildingActivate(int buildingType, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_BUILDING_ACTIVATE, {{"BuildingType", buildingType}}, callBack,
         [](const Json& reply, GuildBuildingActivateCBData& result)
         {
             result.ActivateResCode = reply.GetInt("ActivateResCode");
             const auto activate = [&](MyGuildData& guild)
             {
                 ReadUsableContribution(guild, reply);
                 guild.m_BuildingActiveDict.Set(reply.GetInt("BuildingType"), reply.GetInt("BuildingLevel"));
             };
             WithNewYield(reply,
                          [&]
                          {
                              if (result.ActivateResCode == 0)
                                  ChangeMyGuild(activate);
                          });
         });
}

void HttpNetworkManager::GuildActiveBuildingReset(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_ACTIVE_BUILDING_RESET, {}, callBack,
         [](const Json& reply, GuildActiveBuildingResetCBData& result)
         {
             result.ResetResCode = reply.GetInt("ResetResCode");
             const auto reset = [&](MyGuildData& guild)
             {
                 if (result.ResetResCode == 0)
                     guild.m_BuildingActiveDict.Clear();
                 ReadUsableContribution(guild, reply);
             };
             WithNewYield(reply, [&] { ChangeMyGuild(reset); });
             // Only some servers send the count here.
             if (reply.Has("DiamondCount"))
                 EditUser().ExtractDiaCount(reply);
         });
}

// ---- The guild's statue
// The functions call it a shrine.

void HttpNetworkManager::GuildShrinePeriodSet(int buildingType, int usingPeriod, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_SHRINE_PERIOD_SET, {{"BuildingType", buildingType}, {"UsingPeriod", usingPeriod}}, callBack,
         [=](const Json& reply, GuildShrinePeriodSetCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             const auto begin = [&](MyGuildData& guild)
             {
                 guild.ExtractGuildBuildingUsingData(reply);
                 guild.ExtractGuildResource(reply);
                 if (result.ChangeResCode == 0)
                     guild.ChangeGuildShrineStatue(buildingType);
                 else
                     guild.ShowRunningShrineStatue();
             };
             WithNewYield(reply, [&] { ChangeMyGuild(begin); });
         });
}

void HttpNetworkManager::GuildShrineCountChange(int buildingType, int buildingCount, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_SHRINE_COUNT_CHANGE, {{"BuildingType", buildingType}, {"BuildingCount", buildingCount}},
         callBack,
         [=](const Json& reply, GuildShrineCountChangeCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             const auto recount = [&](MyGuildData& guild)
             {
                 guild.ExtractGuildResource(reply);
                 const Edit<BuildingLevelData> shrine = guild.GetGuildBuildLevelData(buildingType);
                 if (shrine && result.ChangeResCode == 0)
                     shrine->m_BuildingCount = buildingCount;
             };
             WithNewYield(reply, [&] { ChangeMyGuild(recount); });
         });
}

void HttpNetworkManager::GuildShrineBuildingReset(int resetType, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_SHRINE_BUILDING_RESET, {{"ResetType", resetType}}, callBack,
         [=](const Json& reply, GuildShrineBuildingResetCBData& result)
         {
             result.ResetResCode = reply.GetInt("ResetResCode");
             WithNewYield(reply,
                          [&]
                          {
                              if (result.ResetResCode == 0)
                                  ResetShrine(resetType);
                          });
         });
}

// ---- Guild quests

void HttpNetworkManager::GuildQuestList(NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_QUEST_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&)
         {
             if (const Edit<MyGuildData> guild = Guilds().MyGuild())
                 guild->ExtractGuildQuestData(reply);
             Guilds().MyGuildQuestUpdateCallBack.Raise();
         },
         {.role = Role::News});
}

void HttpNetworkManager::GuildQuestProgressOrder(int64_t orderedID, GLEnum::GuildQuestProgressType progressType,
                                                 NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_QUEST_PROGRESS_ORDER, {{"OrderedID", orderedID}, {"ProgressType", int(progressType)}},
         callBack,
         [=](const Json& reply, GuildQuestProgressOrderCBData& result)
         {
             result.QuestResCode = reply.GetInt("QuestResCode");
             result.ProgressType = progressType;
             result.MarketURL = reply["MarketURL"].AsString();
             if (const Edit<MyGuildData> guild = Guilds().MyGuild())
                 guild->ExtractGuildQuestData(orderedID, reply);
             TellOfMission(orderedID);
         });
}

void HttpNetworkManager::GuildQuestProgressEnd(int64_t orderedID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_QUEST_PROGRESS_END, {{"OrderedID", orderedID}}, callBack,
         [=](const Json& reply, GuildQuestProgressEndCBData& result)
         {
             result.QuestResCode = reply.GetInt("QuestResCode");
             if (result.QuestResCode != 0)
                 return;
             ChangeMyGuild([&](MyGuildData& guild) { FinishMission(guild, orderedID, reply); });
             TellOfMission(orderedID);
         });
}

void HttpNetworkManager::GuildQuestReset(int questID, NetCallBack callBack)
{
    Send(HeaderIDs::GUILD_QUEST_RESET, {{"QuestID", questID}}, callBack,
         [](const Json& reply, GuildQuestResetCBData& result)
         {
             result.ResetResCode = reply.GetInt("ResetResCode");
             ChangeMyGuild(
                 [&](MyGuildData& guild)
                 {
                     guild.ExtraGuildDiaCount(reply);
                     if (result.ResetResCode == 0)
                         guild.ExtractGuildQuestData(reply);
                 });
             if (result.ResetResCode == 0)
                 Guilds().MyGuildQuestUpdateCallBack.Raise();
         });
}
