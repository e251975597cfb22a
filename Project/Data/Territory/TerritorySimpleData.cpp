#include "Project/Data/Territory/TerritorySimpleData.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Json.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"

using TerrInfoData = TerritorySimpleData::TerrInfoData;

namespace
{
std::set<int64_t> ReadIDs(const Json& row, std::string_view list)
{
    std::set<int64_t> ids;
    for (const Json& id : row.GetList(list))
        ids.insert(id.AsLong());
    return ids;
}

Ptr<TerrInfoData> ReadInfo(const Json& row)
{
    const auto info = MakePtr<TerrInfoData>();
    info->m_TerritoryID = row.GetLong("TerritoryID");
    info->m_NameValue = row.GetString("TerritoryNameValue");
    info->m_LordHeroHiredID = row.GetLong("LordHeroHiredID");
    info->m_WorldAddress = row.GetInt("WorldAddress");
    info->m_KingdomAddress = row.GetLong("KingdomAddress");
    info->m_LandID = row.GetInt("LandID");
    info->m_LandType = row.GetEnum<GLEnum::KingdomLandType>("LandType");
    info->m_PatrolHiredIDList = ReadIDs(row, "HeroPatrolList");
    for (const Json& land : row.GetList("LandList"))
        if (const int64_t hiredID = land.GetLong("HiredID"); hiredID != -1)
            info->m_BuildDeployHeroHiredIDDict.Add(hiredID, land.GetEnum<GLEnum::BuildingType>("BuildingType"),
                                                   "TerritorySimpleData::TerrInfoData::AddDeployHiredID");
    info->m_HeroTrainingHiredID = row.GetLong("HeroTrainingHiredID", -1);
    return info;
}
} // namespace

std::string TerrInfoData::Address() const
{
    if (IsArmyBaseLand(m_LandType))
        return Format("{0}, {1}, {2}", m_WorldAddress, FormatText(m_CapitalStringFmId), m_LandID);
    return StringUtil::GetKingdomLandAddressString(m_WorldAddress, m_KingdomAddress, m_LandID);
}

GLEnum::BuildingType TerrInfoData::GetDeployBuildingType(int64_t hiredID) const
{
    const GLEnum::BuildingType* type = m_BuildDeployHeroHiredIDDict.Find(hiredID);
    return type ? *type : GLEnum::BuildingType::None;
}

bool TerrInfoData::IsReadyHero(int64_t hiredID) const
{
    return GetDeployBuildingType(hiredID) == GLEnum::BuildingType::None && !IsPatrolHero(hiredID) &&
           !IsTrainingHero(hiredID);
}

int TerrInfoData::CompareTo(const TerrInfoData& other) const
{
    const auto byKingdom = [](const TerrInfoData& h)
    { return std::tie(h.m_KingdomAddress, h.m_WorldAddress, h.m_LandID); };
    const auto byWorld = [](const TerrInfoData& h)
    { return std::tie(h.m_WorldAddress, h.m_KingdomAddress, h.m_LandID); };
    using Order = GLEnum::SortOrderKingdom;
    switch (Order(Config().SortOrder(GLEnum::SortOrderType::Kingdom).Get()))
    {
    case Order::KingdomAddress: return Compare(byKingdom(*this), byKingdom(other));
    case Order::WorldAddress: return Compare(byWorld(*this), byWorld(other));
    case Order::TerritoryName: return Text::CompareIgnoringCase(Name(), other.Name());
    default: return Compare(m_TerritoryID, other.m_TerritoryID);
    }
}

void TerritorySimpleData::ExtractTerritorySimpleData(const Json& reply)
{
    TerritorySimpleData read;
    for (const Json& row : reply.GetList("TerritoryList"))
        read.AddTerrInfoData(ReadInfo(row));
    read.m_DispatchingHiredIDHashSet = ReadIDs(reply, "DispatchingHiredIDList");
    read.m_ArmyBaseHiredIDHashSet = ReadIDs(reply, "ArmyBaseHiredIDList");
    *this = std::move(read);
}

void TerritorySimpleData::AddTerrInfoData(const Ptr<TerrInfoData>& info)
{
    if (!m_TerritoryDataDict.Contains(info->m_TerritoryID))
        m_TerritoryDataDict.Set(info->m_TerritoryID, info);
}

bool TerritorySimpleData::IsDeployHero(int64_t hiredID) const
{
    for (const auto& [id, info] : m_TerritoryDataDict)
        if (!info->IsReadyHero(hiredID))
            return true;
    return false;
}
