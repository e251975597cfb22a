#include "Project/Data/ArmyBase/ArmyBaseData.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Scene/CurrSceneType.h"

using namespace GLEnum;

namespace
{
constexpr int LEFT_EDGE_LAND = 16;
constexpr int RIGHT_EDGE_LAND = 21;

// Returns the land in another world to which a route leads from this land: its world ID and land ID. Both are -1 if
// there is no such route.
std::pair<int, int> WayOut(const ArmyBaseLandData& land)
{
    std::pair<int, int> end(-1, -1);
    for (const auto& route : Tuning().GetArmyBaseRouteDataList(land.WorldID(), land.LandID()))
        if (route->m_TargetWorldID != land.WorldID())
            end = {route->m_TargetWorldID, route->m_TargetLandID};
    return end;
}
} // namespace

// ---- One land of an army-base map

void ArmyBaseLandData::Place(const KingdomHeader& map, KingdomLandIndex landID, KingdomLandType landType)
{
    m_Kingdom = map;
    m_LandIndex = landID;
    m_LandType = landType;
    if (const Ptr<ArmyBaseCodeData> capital = Tuning().GetArmyBaseCapitalCodeData(WorldID()))
        m_CapitalNameFmID = capital->m_LandNameFmID;
}

std::string ArmyBaseLandData::ArmyBaseKey() const
{
    return ArmyBaseTypeKey(WorldID(), LandID());
}

Ptr<ArmyBaseCodeData> ArmyBaseLandData::CodeData() const
{
    return Tuning().GetArmyBaseCodeData(WorldID(), LandID());
}

int ArmyBaseLandData::UIX() const
{
    const Ptr<ArmyBaseCodeData> row = CodeData();
    return row ? row->m_UIX : 0;
}

int ArmyBaseLandData::UIY() const
{
    const Ptr<ArmyBaseCodeData> row = CodeData();
    return row ? row->m_UIY : 0;
}

bool ArmyBaseLandData::HasRouteFrom(const TerritoryData& base) const
{
    return std::ranges::any_of(Tuning().GetArmyBaseRouteDataList(base.m_WorldID, int(base.m_KingdomLandID)),
                               [this](const auto& route) { return route->TargetTypeKey() == ArmyBaseKey(); });
}

bool ArmyBaseLandData::IsCurrBase() const
{
    return m_TerritoryID == User().m_CurrTerritoryID;
}

bool ArmyBaseLandData::IsCurrentTerritory() const
{
    return IsCurrBase() && CurrTerritory();
}

GLEnum::ArmyBaseLandHoldingType ArmyBaseLandData::ArmyBaseLandHoldingType() const
{
    using enum GLEnum::ArmyBaseLandHoldingType;
    if (Guilds().IsSameGuild(m_GuildID))
        return IsCurrBase() ? IsSelected : MyGuild;
    return IsGuild() ? OtherGuild : Empty;
}

std::string ArmyBaseLandData::AddrString() const
{
    return Format("{0}, {1}, {2}", m_Kingdom.m_WorldAddress, CapitalName(), LandID());
}

int ArmyBaseLandData::CompareTo(const ArmyBaseLandData& other) const
{
    return Compare(std::pair(m_Kingdom.m_KingdomAddress, LandID()),
                   std::pair(other.m_Kingdom.m_KingdomAddress, other.LandID()));
}

bool ArmyBaseLandData::Equals(const ArmyBaseLandData& other) const
{
    return WorldID() == other.WorldID() && LandID() == other.LandID();
}

// ---- The whole army-base map

int ArmyBaseData::CurrBaseWorldID() const
{
    return m_CapitalLandData ? m_CapitalLandData->WorldID() : -1;
}

int64_t ArmyBaseData::KingdomID() const
{
    return m_CapitalLandData ? m_CapitalLandData->m_Kingdom.m_KingdomID : -1;
}

void ArmyBaseData::SetLands(const std::vector<Land>& lands)
{
    m_ArmyBaseLandDict.Clear();
    m_LeftWorldID = m_LeftLandID = m_RightWorldID = m_RightLandID = -1;
    for (const Land& land : lands)
    {
        if (m_ArmyBaseLandDict.Contains(land->ArmyBaseKey()))
        {
            Log::Warning(Format("ArmyBaseData duplicate data : LandIndex {0}", land->LandID()));
            continue;
        }
        m_ArmyBaseLandDict.Set(land->ArmyBaseKey(), land);
        if (land->m_LandType == KingdomLandType::ArmyBaseCapital)
            m_CapitalLandData = land;
        if (land->LandID() == LEFT_EDGE_LAND)
            std::tie(m_LeftWorldID, m_LeftLandID) = WayOut(*land);
        if (land->LandID() == RIGHT_EDGE_LAND)
            std::tie(m_RightWorldID, m_RightLandID) = WayOut(*land);
    }
}

bool ArmyBaseData::UpdateArmyBaseData(const ArmyBaseLandData& land)
{
    const Edit<ArmyBaseLandData> stored = m_ArmyBaseLandDict.Get(land.ArmyBaseKey());
    if (!stored)
        return false;
    static_cast<ArmyBaseOccupation&>(*stored) = land;
    stored->m_UserID = land.m_UserID;
    stored->m_UserNickName = land.m_UserNickName;
    stored->m_LordHeroData = land.m_LordHeroData;
    return true;
}

void ArmyBaseData::CheckUpdateArmyBaseLandData(int worldID, int64_t territoryID) const
{
    if (CurrSceneType() == SceneType::ArmyBaseScene || (m_CapitalLandData && worldID == CurrBaseWorldID()))
        HttpNetMgr().ArmyBaseAddrInfo(worldID, territoryID, {});
}

ArmyBaseData::Land ArmyBaseData::GetArmyBaseData(int worldID, int landID) const
{
    return m_ArmyBaseLandDict.Get(ArmyBaseTypeKey(worldID, landID));
}

ArmyBaseData::Land ArmyBaseData::GetArmyBaseData(int64_t territoryID) const
{
    for (const auto& [key, land] : m_ArmyBaseLandDict)
        if (land->m_TerritoryID == territoryID)
            return land;
    return nullptr;
}

ArmyBaseData::Land ArmyBaseData::GetCurrArmyBaseData() const
{
    return GetArmyBaseData(User().m_CurrTerritoryID);
}

std::vector<ArmyBaseData::Land> ArmyBaseData::GetArmyBaseDataList(bool myGuild) const
{
    const GuildData& guilds = Guilds();
    const int64_t guildID = guilds.HasJoinedGuild() ? guilds.MyGuild()->m_GuildID : -1;
    return Sorted(
        Where(m_ArmyBaseLandDict, [=](const ArmyBaseLandData& land) { return !myGuild || land.m_GuildID == guildID; }));
}

ArmyBaseData::Land ArmyBaseData::GetCurrArmyBaseLandData(const TerritoryData& holding)
{
    const auto land = MakePtr<ArmyBaseLandData>();
    land->Place({.m_WorldID = holding.m_WorldID,
                 .m_WorldAddress = holding.m_WorldAddress,
                 .m_KingdomID = holding.m_KingdomID,
                 .m_KingdomAddress = holding.m_KingdomAddress},
                holding.m_KingdomLandID, holding.m_KingdomLandType);
    if (const Ptr<ArmyBaseCodeData> row = land->CodeData())
        land->m_LandNameValue = row->m_LandNameFmID;
    return land;
}
