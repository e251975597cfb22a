#include "Project/Data/UserInfoData.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Json.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/Kingdom/KingdomDataSerializer.h"
#include "Project/Data/March/ActionDataSerializer.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/World/WorldData.h"
#include "Project/Global/Managers/DataRefresh/DataRefreshManager.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"

using namespace GLEnum;
using namespace KingdomDataSerializer;

namespace
{
constexpr std::string_view ADD_OWN_LAND = "UserInfoData::AddUserTerrKLandData";

// When a holding is lost, the device must no longer notify the player of the tasks that ran there. Villages have no
// tasks.
void Replace(Store<int64_t, KingdomLandData>& own, Store<int64_t, KingdomLandData> lands)
{
    const Store<int64_t, KingdomLandData> former = std::exchange(own, std::move(lands));
    const auto isLost = [&](const KingdomLandData& land)
    { return !land.IsResourceVil() && !own.Contains(land.m_TerritoryID); };
    if (!Where(former, isLost).empty())
        NotifyMgr().UpdateNotifySetting();
}
} // namespace

// ---- Loaded holdings

void UserInfoData::SetCurrTerritoryID(int64_t territoryID)
{
    m_CurrTerritoryID = territoryID;
    m_CurrHolding = CurrTerritoryData();
}

void UserInfoData::AddTerritoryData(const Ptr<TerritoryData>& holding)
{
    if (!m_TerritoryDataDict.Add(holding->m_TerritoryID, holding, "UserInfoData::AddTerritoryData"))
        return;
    Edit(holding)->m_HasUser = true;
    m_CurrHolding = CurrTerritoryData();
}

void UserInfoData::ClearTerritoryData()
{
    m_TerritoryDataDict.Clear();
    SetCurrTerritoryID(-1);
}

Ptr<TerritoryData> UserInfoData::GetTerritoryData(int64_t territoryID) const
{
    return m_TerritoryDataDict.Get(territoryID, "UserInfoData::GetTerritoryData");
}

std::vector<Ptr<TerritoryData>> UserInfoData::GetTerritoryList() const
{
    return m_TerritoryDataDict.Values();
}

Ptr<TerritoryData> UserInfoData::CurrTerritoryData() const
{
    return m_TerritoryDataDict.Get(m_CurrTerritoryID);
}

std::string UserInfoData::PrimaryTerritoryName() const
{
    if (m_PrimaryTerritoryID == m_CurrTerritoryID)
        return CurrTerritoryData() ? CurrTerritoryData()->Name() : "";
    const Ptr<KingdomLandData> land = GetUserTerrKLandData(m_PrimaryTerritoryID);
    return land ? land->TerritoryName() : "";
}

// ---- Heroes dispatched from the player's holdings

void UserInfoData::ExtractDispatchingHiredIDData(const Json& reply)
{
    OrderedMap<int64_t, int64_t> away;
    for (const Json& hiredID : reply.GetList("DispatchingHiredIDList"))
        away.Add(hiredID.AsLong(), hiredID.AsLong(), "TerritoryData::AddDispatchingHiredID");
    if (const Edit<TerritoryData> holding = CurrTerritoryData())
        holding->m_DispatchingHiredIDDataDict = std::move(away);
}

// ---- Loaded kingdoms and worlds

void UserInfoData::AddKingdomData(const Ptr<KingdomData>& kingdom)
{
    m_KingdomDataDict.Add(kingdom->m_KingdomID, kingdom, "UserInfoData::AddKingdomData");
}

void UserInfoData::ClearKingdomData()
{
    m_KingdomDataDict.Clear();
    m_CurrKingdomID = -1;
}

Ptr<KingdomData> UserInfoData::GetKingdomData(int64_t kingdomID) const
{
    return m_KingdomDataDict.Get(kingdomID, "UserInfoData::GetKingdomData");
}

std::vector<Ptr<KingdomData>> UserInfoData::GetKingdomList() const
{
    return m_KingdomDataDict.Values();
}

Ptr<KingdomData> UserInfoData::CurrKingdomData() const
{
    return m_KingdomDataDict.Get(m_CurrKingdomID);
}

void UserInfoData::ExtractKingdomLandData(int64_t kingdomID, KingdomLandIndex landID, const Json& reply)
{
    const Edit<KingdomData> kingdom = kingdomID == m_CurrKingdomID ? CurrKingdomData() : nullptr;
    const Edit<KingdomLandData> land = kingdom ? kingdom->GetLandData(landID) : nullptr;
    if (!land)
        return;
    const int64_t formerHolder = land->m_UserID;
    DoJsonDeserializeKingdomLandData(*land, reply);
    if (land->m_UserID == formerHolder)
        return;
    // These values belong to the former holder. Those of the new holder come only with the reply for the whole kingdom.
    land->m_FamilyState = GLEnum::FamilyState::None;
    land->m_UserGuildBuildingType = -1;
    if (land->IsShrine())
    {
        kingdom->m_KingdomNotice.clear();
        kingdom->m_HellgateBuildingLevel = 0;
    }
}

void UserInfoData::AddWorldData(const Ptr<WorldData>& world)
{
    m_WorldDataDict.Add(world->m_WorldID, world, "UserInfoData::AddWorldData");
}

void UserInfoData::ClearWorldData()
{
    m_WorldDataDict.Clear();
    m_CurrWorldID = -1;
}

Ptr<WorldData> UserInfoData::GetWorldData(int worldID) const
{
    return m_WorldDataDict.Get(worldID, "UserInfoData::GetWorldData");
}

std::vector<Ptr<WorldData>> UserInfoData::GetWorldList() const
{
    return m_WorldDataDict.Values();
}

Ptr<WorldData> UserInfoData::CurrWorldData() const
{
    return m_WorldDataDict.Get(m_CurrWorldID);
}

// ---- The player's lands on the maps

void UserInfoData::AddUserTerrKLandData(const Ptr<KingdomLandData>& land)
{
    m_UserTerrKingdomLandDataDict.Add(land->m_TerritoryID, land, ADD_OWN_LAND);
}

Ptr<KingdomLandData> UserInfoData::GetUserTerrKLandData(int64_t territoryID) const
{
    return m_UserTerrKingdomLandDataDict.Get(territoryID);
}

UserInfoData::LandList UserInfoData::GetUserTerrKLandList(KingdomLandType landType) const
{
    return Sorted(
        Where(m_UserTerrKingdomLandDataDict, [&](const KingdomLandData& land) { return land.m_LandType == landType; }));
}

UserInfoData::LandList UserInfoData::GetUserTerrKLandResourceVilList() const
{
    return Sorted(Where(m_UserTerrKingdomLandDataDict, std::mem_fn(&KingdomLandData::IsResourceVil)));
}

int UserInfoData::GetUserTerrKLandCount(KingdomLandType landType) const
{
    return int(GetUserTerrKLandList(landType).size());
}

int UserInfoData::GetUserTerrKLandResourceVilCount() const
{
    return int(GetUserTerrKLandResourceVilList().size());
}

// The server doesn't send the player's own name and reputation with the lands.
void UserInfoData::SignAsMine(KingdomLandData& land) const
{
    land.m_UserNickName = m_NickName;
    land.m_ReputationValue = m_ReputationValue;
    land.m_ReputationNameFmID = m_ReputationNameFmID;
}

void UserInfoData::ExtractUserTerrKLandDataInTerritoryList(const Json& reply)
{
    Store<int64_t, KingdomLandData> lands;
    for (const Json& entry : reply.GetList("TerritoryList"))
    {
        const Edit<KingdomLandData> land = DoJsonDeserializeTerrKingdomLandData(entry);
        SignAsMine(*land);
        DoJsonDeserializeTerrKingdomLandDispatchedArmUnitData(*land, entry);
        DoJsonDeserializeTerrKingdomLandArmUnitData(*land, entry);
        DoJsonDeserializeTerrKingdomLandDeployedAndPatrolHero(*land, entry);
        lands.Add(land->m_TerritoryID, land, ADD_OWN_LAND);
    }
    Replace(m_UserTerrKingdomLandDataDict, std::move(lands));
    UserTerrKLandDataUpdatedCallBack.Raise();
}

void UserInfoData::ExtractUserTerrKLandData(const Json& reply)
{
    if (!reply.Has("TerritoryList"))
        return;
    const std::vector<Json>& entries = reply.GetList("TerritoryList");
    LandList listed;
    for (const Json& entry : entries)
        listed.push_back(DoJsonDeserializeTerrKingdomLandData(entry));

    Store<int64_t, KingdomLandData> lands;
    for (size_t i = 0; i < listed.size(); ++i)
    {
        Edit<KingdomLandData> land = listed[i];
        if (const Edit<KingdomLandData> known = GetUserTerrKLandData(land->m_TerritoryID))
        {
            DoJsonDeserializeTerrKingdomLandDataForUpdate(*known, entries[i]);
            land = known;
        }
        SignAsMine(*land);
        lands.Add(land->m_TerritoryID, land, ADD_OWN_LAND);
    }
    Replace(m_UserTerrKingdomLandDataDict, std::move(lands));
    UserTerrKLandDataUpdatedCallBack.Raise();
}

void UserInfoData::ExtractUserTerrKLandArmUnitData(int64_t kingdomID, KingdomLandIndex landIndex, const Json& reply)
{
    for (const auto& [territoryID, land] : m_UserTerrKingdomLandDataDict)
        if (land->m_Kingdom.m_KingdomID == kingdomID && land->m_LandIndex == landIndex)
            return DoJsonDeserializeTerrKingdomLandArmUnitData(*Edit(land), reply);
}

// ---- Marches and army bases

void UserInfoData::ExtractKingdomActionData(const Json& reply)
{
    ActionDataSerializer::DoJsonDeserialize(*Edit(m_KingdomActionData), reply);
    ActionDataUpdatedCallBack.Raise();
    // The chat server normally tells the client when marches have changed. Also check them regularly, in case the chat
    // server can't be reached.
    DataRefreshMgr().SetUpdateDateTime(RefreshDataType::KingdomAction, [] { EditMarches().CheckAll(); });
}

void UserInfoData::ExtractArmyBaseAddrLandDataList(const Json& reply)
{
    JsonDeserializeArmyBaseAddrLandData(reply, *Edit(m_ArmyBaseData));
    ArmyBaseInfoUpdatedCallBack.Raise();
}

void UserInfoData::ExtractArmyBaseLandData(const Ptr<ArmyBaseLandData>& land, const Json& reply)
{
    JsonDeserializeArmyBaseLandInfoData(reply, *Edit(land));
    if (!Edit(m_ArmyBaseData)->UpdateArmyBaseData(*land))
        return;
    TerritoryInfoUpdatedCallBack.Raise();
    ArmyBaseInfoUpdatedCallBack.Raise();
}

void UserInfoData::ExtractArmyBaseSubData(const Json& reply)
{
    JsonDeserializeArmyBaseSub(reply, *Edit(m_ArmyBaseData));
}

// The reply contains an object with the world IDs as keys. A prosperity may be a number or a string.
void UserInfoData::ExtractArmyBaseProsperityData(const Json& reply)
{
    OrderedMap<int64_t, int> prosperities;
    if (const Json& capitals = reply["AllCapitalProsperity"]; capitals.IsObject())
        for (const auto& [name, capital] : capitals.Members())
        {
            const Json* value = capital.Find("Prosperity");
            const std::optional<int64_t> worldID = Text::ParseLong(name);
            if (!value || !worldID)
                continue;
            if (const auto prosperity = value->IsString() ? Text::ParseLong(value->AsString()) : value->AsLong())
                prosperities.Set(*worldID, int(*prosperity));
        }
    m_ArmyBaseProsperityDict = std::move(prosperities);
}
