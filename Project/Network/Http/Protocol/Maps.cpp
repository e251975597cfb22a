#include "Project/Network/Http/Protocol/Maps.h"

#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/Kingdom/KingdomDataSerializer.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Data/World/WorldData.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/MarchWire.h"

using GLEnum::KingdomLandIndex;

namespace
{
// The IDs of a land and of its kingdom, as a request sends them.
struct Site
{
    std::vector<Json::Member> Fields() const { return {{"KingdomID", kingdomID}, {"KingdomLandID", int(landID)}}; }

    void ReadLand(UserInfoData& user, const Json& reply) const
    {
        if (!Tells(reply, "LandType"))
            return;
        // These two lines throw an exception if the land is malformed. `ExtractKingdomLandData` may skip that check.
        KingdomLandData trial;
        KingdomDataSerializer::DoJsonDeserializeKingdomLandData(trial, reply);
        user.ExtractKingdomLandData(kingdomID, landID, reply);
    }

    void ReadAbandoned(UserInfoData& user, const Json& reply) const
    {
        user.ExtractUserTerrKLandData(reply);
        ReadLand(user, reply);
    }

    int64_t kingdomID;
    KingdomLandIndex landID;
};

// The client keeps only one kingdom at a time.
void ReadKingdom(const Json& reply)
{
    const Ptr<KingdomData> kingdom = KingdomDataSerializer::DoJsonDeserialize(reply);
    const int prosperity = reply.GetInt("CapitalProsperity");
    ReadWhole(
        [&](UserInfoData& user, const auto&)
        {
            user.AddArmyBaseProsperityData(kingdom->m_WorldID, prosperity);
            user.ClearKingdomData();
            user.AddKingdomData(kingdom);
            user.m_CurrKingdomID = kingdom->m_KingdomID;
            user.ExtractKingdomActionData(reply);
        });
}

// The client keeps only one page of one world at a time.
void ReadWorldPage(const Json& reply, int countPerPage, int64_t pageIndex, int64_t previousPageIndex)
{
    const Ptr<WorldData> world = MakePtr<WorldData>(reply);
    ReadWhole(
        [&](UserInfoData& user, const auto&)
        {
            user.ClearWorldData();
            user.AddWorldData(world);
            user.m_CurrWorldID = world->m_WorldID;
            user.m_PrevWorldPageIndex = previousPageIndex;
            user.m_CurrWorldPageIndex = pageIndex;
            user.m_CurrWorldPageCount = world->PageCount(countPerPage);
            user.ExtractKingdomActionData(reply);
        });
}

// Reads the reply to giving up a town or a shrine.
ReplyReader AbandonReader(Site site, bool isShrine)
{
    return [=](const Json& reply, KingdomTerrAbandonCBData& result)
    {
        result.AbandonResCode = reply.GetInt("AbandonResCode");
        ReadWhole(
            [&](UserInfoData& user, const auto& holding)
            {
                user.ExtractDiaCount(reply);
                site.ReadAbandoned(user, reply);
                ReadMarches(user, reply);
                ReadHomecoming(holding, reply);
                holding.ExtractHiringHeroLineData(reply);
            });
        if (isShrine && result.AbandonResCode == 0)
            EditUser().m_ShrineActionTime = TimeMgr().ServerTime();
    };
}

// Reads the server's reply after the player has paid diamonds to end a waiting time.
ReplyReader ResetReader(void (UserInfoData::*extractTime)(const Json&))
{
    return [extractTime](const Json& reply, KingdomShrineActResetCBData& result)
    {
        result.ResetResCode = reply.GetInt("ResetResCode");
        ReadWhole(
            [&](UserInfoData& user, const auto&)
            {
                user.ExtractDiaCount(reply);
                (user.*extractTime)(reply);
            });
    };
}

// Reads how many units of each type the player has in total.
void ReadUnitTotals(const TerritoryDataExtractor& extractor, const Json& reply)
{
    const Edit<TerritoryData> holding = extractor.GetCurrTerritoryData();
    // Prefer "TotalArmUnitList", because "ArmUnitList" has only the units in one village.
    for (const Json& row : reply.GetList(reply.Has("TotalArmUnitList") ? "TotalArmUnitList" : "ArmUnitList"))
        if (holding)
            holding->UpdateTotalArmUnitDataCount(row.GetInt("UnitType"), row.GetLong("UnitCount"));
}
} // namespace

// ---- Loading a kingdom and its lands

void HttpNetworkManager::KingdomInfo(int64_t kingdomID, NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_INFO, {{"KingdomID", kingdomID}}, callBack,
         [](const Json& reply, KingdomInfoCBData&) { ReadKingdom(reply); },
         {.role = Role::Load, .bringsMarches = true});
}

void HttpNetworkManager::KingdomAddrInfo(int worldAddress, int64_t kingdomAddress, NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_ADDR_INFO, {{"WorldAddress", worldAddress}, {"KingdomAddress", kingdomAddress}}, callBack,
         [](const Json& reply, KingdomAddrInfoCBData& result)
         {
             result.AddrResCode = reply.GetInt("AddressResCode");
             if (result.AddrResCode == 0)
                 ReadKingdom(reply);
         },
         {.role = Role::Load, .bringsMarches = true});
}

void HttpNetworkManager::KingdomLandList(int64_t kingdomID, KingdomLandIndex landID, NetCallBack callBack)
{
    KingdomLandList(kingdomID, std::vector{landID}, std::move(callBack));
}

void HttpNetworkManager::KingdomLandList(int64_t kingdomID, const std::vector<KingdomLandIndex>& landIDList,
                                         NetCallBack callBack)
{
    Json landIDs = Json::List();
    for (const KingdomLandIndex landID : landIDList)
        landIDs.Add(int(landID));
    Send(HeaderIDs::KINGDOM_LAND_LIST, {{"KingdomID", kingdomID}, {"LandIDList", landIDs}}, callBack,
         [kingdomID](const Json& reply, KingdomLandListCBData&)
         {
             ReadWhole(
                 [&](UserInfoData& user, const auto&)
                 {
                     for (const Json& land : reply.GetList("LandList"))
                         Site{kingdomID, land.GetEnum<KingdomLandIndex>("LandID")}.ReadLand(user, land);
                 });
         },
         {.role = Role::News});
}

// ---- Village details

void HttpNetworkManager::KingdomLandVilInfo(int64_t kingdomID, KingdomLandIndex landID, NetCallBack callBack)
{
    const Site site{kingdomID, landID};
    Send(HeaderIDs::KINGDOM_LANDVIL_INFO, site.Fields(), callBack,
         [site](const Json& reply, KingdomLandVilInfoCBData& result)
         {
             result.VilInfoResCode = reply.GetInt("InfoResCode");
             if (result.VilInfoResCode == KingdomLandVilInfoCBData::VILINFO_MINE)
             {
                 const auto village = MakePtr<TerritoryData>();
                 TerritoryDataExtractor(village).ExtractArmUnitData(reply);
                 result.VilTerritoryData = village;
             }
             UserInfoData& user = EditUser();
             site.ReadLand(user, reply);
             if (result.VilTerritoryData)
                 user.ExtractUserTerrKLandArmUnitData(site.kingdomID, site.landID, reply);
         },
         {.role = Role::Load});
}

// ---- Recruiting units in a village

void HttpNetworkManager::KingdomVilRecruit(int64_t kingdomID, KingdomLandIndex landID, int unitType, int64_t unitCount,
                                           const Ptr<TerritoryData>& vilTerritoryData, NetCallBack callBack)
{
    std::vector<Json::Member> fields = Site{kingdomID, landID}.Fields();
    fields.insert(fields.end(), {{"UnitType", unitType}, {"UnitCount", unitCount}});
    Send(HeaderIDs::KINGDOM_VIL_RECRUIT, std::move(fields), callBack,
         [=](const Json& reply, KingdomVilRecruitCBData& result)
         {
             result.RecruitResCode = reply.GetInt("RecruitResCode");
             TerritoryDataExtractor::Rehearse([&](const auto& blank) { blank.ExtractArmUnitData(reply); });
             const TerritoryDataExtractor& holding = DM::Inst().TerritoryDataExtractor();
             holding.ExtractResourceData(reply);
             if (vilTerritoryData)
                 TerritoryDataExtractor(Edit(vilTerritoryData)).ExtractArmUnitData(reply);
             ReadUnitTotals(holding, reply);
             if (Tells(reply, "ArmUnitList"))
                 EditUser().ExtractUserTerrKLandArmUnitData(kingdomID, landID, reply);
         });
}

// ---- Abandoning a land

void HttpNetworkManager::KingdomVilAbandon(int64_t kingdomID, KingdomLandIndex landID, NetCallBack callBack)
{
    const Site site{kingdomID, landID};
    Send(HeaderIDs::KINGDOM_VIL_ABANDON, site.Fields(), callBack,
         [site](const Json& reply, KingdomVilAbandonCBData& result)
         {
             result.AbandonResCode = reply.GetInt("AbandonResCode");
             ReadWhole(
                 [&](UserInfoData& user, const auto& holding)
                 {
                     site.ReadAbandoned(user, reply);
                     holding.ExtractTerritoryTotaArmUnitList(reply);
                 });
         });
}

void HttpNetworkManager::KingdomTerrAbandon(int64_t kingdomID, KingdomLandIndex landID, NetCallBack callBack)
{
    const Site site{kingdomID, landID};
    Send(HeaderIDs::KINGDOM_TERR_ABANDON, site.Fields(), callBack, AbandonReader(site, false), {.bringsMarches = true});
}

void HttpNetworkManager::KingdomShrineAbandon(int64_t kingdomID, KingdomLandIndex landID, NetCallBack callBack)
{
    const Site site{kingdomID, landID};
    Send(HeaderIDs::KINGDOM_SHRINE_ABANDON, site.Fields(), callBack, AbandonReader(site, true),
         {.bringsMarches = true});
}

// ---- Skipping the wait between shrine actions or settlements

void HttpNetworkManager::KingdomShrineActReset(NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_SHRINE_RESET, {}, callBack, ResetReader(&UserInfoData::ExtractShrineActiontime));
}

void HttpNetworkManager::KingdomSettleActReset(NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_SETTLE_RESET, {}, callBack, ResetReader(&UserInfoData::ExtractSettleActiontime));
}

// ---- Summoning an army against a shrine

void HttpNetworkManager::KingdomShrineCorpsCall(int64_t kingdomID, KingdomLandIndex landID, NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_ACTION_CALL, Site{kingdomID, landID}.Fields(), callBack,
         [](const Json& reply, KingdomShrineCorpsCallCBData& result)
         {
             result.CallResCode = reply.GetInt("CallResCode");
             ReadWhole(
                 [&](UserInfoData& user, const auto&)
                 {
                     user.ExtractDiaCount(reply);
                     user.ExtractReputationData(reply);
                 });
         });
}

// ---- Listing the kingdoms of a world

void HttpNetworkManager::WorldKingdomList(int worldID, int countPerPage, int64_t pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::WORLD_KINGDOM_LIST,
         {{"WorldID", worldID}, {"CountPerPage", countPerPage}, {"PageIndex", pageIndex}}, callBack,
         [=](const Json& reply, WorldKingdomListCBData&)
         { ReadWorldPage(reply, countPerPage, pageIndex, User().m_CurrWorldPageIndex); },
         {.role = Role::Load, .bringsMarches = true});
}

void HttpNetworkManager::WorldAddrKingdomList(int worldAddress, int countPerPage, int64_t pageIndex,
                                              NetCallBack callBack)
{
    Send(HeaderIDs::WORLD_ADDR_KINGDOM_LIST,
         {{"WorldAddress", worldAddress}, {"CountPerPage", countPerPage}, {"PageIndex", pageIndex}}, callBack,
         [=](const Json& reply, WorldAddrKingdomListCBData& result)
         {
             result.AddrResCode = reply.GetInt("AddressResCode");
             if (result.AddrResCode == 0)
                 ReadWorldPage(reply, countPerPage, pageIndex, -1);
         },
         {.role = Role::Load, .bringsMarches = true});
}
