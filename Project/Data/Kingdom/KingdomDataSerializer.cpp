#include "Project/Data/Kingdom/KingdomDataSerializer.h"

#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/Kingdom/LandReader.h"
#include "Project/Data/Territory/NeighborData.h"

using namespace GLEnum;

namespace
{
bool GetFlag(const Json& data, std::string_view key)
{
    return data.GetInt(key) > 0;
}

// Reads into a copy, and replaces the record only if nothing has thrown.
template <class Record, class Read>
void ReadAside(Record& record, Read read)
{
    Record copy = record;
    read(copy);
    record = std::move(copy);
}

LandReader ReadLand(const Json& data, KingdomLandData& land)
{
    land.m_LandType = data.GetEnum<KingdomLandType>("LandType");
    land.m_LandNameValue = data.GetString("LandNameValue");
    return LandReader(data, land).Holding();
}

// Reads a land from a list, where each land names its own kingdom.
LandReader ReadListedLand(const Json& data, KingdomLandData& land)
{
    land.m_Kingdom = LandReader::ReadKingdom(data);
    land.m_LandIndex = data.GetEnum<KingdomLandIndex>("LandID");
    return ReadLand(data, land);
}

LandReader ReadMapLand(const Json& data, KingdomLandData& land)
{
    return ReadLand(data, land).Holder().Guild().Symbol("User").Value();
}

void ReadOwnLand(const Json& data, KingdomLandData& land)
{
    ReadListedLand(data, land).Guild();
    land.m_LordHeroHiredID = data.GetLong("LordHeroHiredID");
    land.m_RestrictStartTime = GetTime(data, "RestrictStartTime");
    land.m_BuildingCount = data.GetInt("BuildingCount");
    land.m_DrillCount = data.GetInt("DrillCount");
    land.m_TradeCount = data.GetInt("TradeCount");
    land.m_TradePossibleCount = data.GetInt("TradePossibleCount");
    land.m_GoodsCount = data.GetDouble("GoodsCount");
    land.m_ItemStorageCount = data.GetInt("ItemStorageCount");
    // Only the local server sends the keys that are read below.
    if (!data.Has("CorpsIDList"))
        return;
    land.m_CorpsMaxCount = data.GetInt("CorpsMaxCount");
    land.m_CorpsIDs.clear();
    for (const Json& corpsID : data.GetList("CorpsIDList"))
        land.m_CorpsIDs.insert(corpsID.AsLong());
    land.m_CorpsFollowers.clear();
    for (const Json& hiredID : data.GetList("CorpsFollowerList"))
        land.m_CorpsFollowers.insert(hiredID.AsLong());
}

template <class Land>
MutablePtr<Land> ReadOthersLand(const Json& data)
{
    const auto land = MakePtr<Land>();
    ReadListedLand(data, *land).Holder().Guild().Family();
    return land;
}

template <class Land>
void ReadTradePartner(const Json& data, Land& land)
{
    land.m_VIPPoint = data.GetInt("VIPPoint");
    land.m_PreferPoint = data.GetInt("PreferPoint");
    land.m_ShopItemIncGoldFlag = GetFlag(data, "ShopItemIncGoldFlag");
    land.m_ShopItemAutoTradeFlag = GetFlag(data, "ShopItemAutoTradeFlag");
    land.m_PrimaryTerritoryFlag = GetFlag(data, "PrimaryTerritoryFlag");
}

ArmyBaseOccupation ReadOccupation(const Json& data)
{
    return {.m_GuildID = data.GetLong("GuildID"),
            .m_GuildName = data.GetString("GuildName"),
            .m_GuildRanking = data.GetLong("GuildRanking"),
            .m_GuildMarkID = data.GetInt("GuildMarkID"),
            .m_LordHeroID = data.GetInt("LordHeroID"),
            .m_LordMarkID = data.GetInt("LordMarkID"),
            .m_LordMarkColorID = data.GetInt("LordMarkColorID"),
            .m_LordFlagID = data.GetInt("LordFlagID"),
            .m_LordFlagColorID = data.GetInt("LordFlagColorID"),
            .m_GuildPositionFmID = data.GetString("GuildPositionFmID"),
            .m_LordCorpsFlagID = data.GetInt("LordCorpsFlagID"),
            .m_OccupiedPct = data.GetInt("OccupiedPct"),
            .m_UnitCount = data.GetLong("UnitCount"),
            .m_CorpsCount = data.GetInt("CorpsCount"),
            .m_FoodCount = data.GetDouble("FoodCount"),
            .m_HeroInBaseFlag = data.GetInt("HeroInBaseFlag") == 1};
}

ArmyBaseLandData ReadArmyBaseLand(const Json& data)
{
    ArmyBaseLandData land;
    land.Place({.m_WorldID = data.GetInt("WorldID"),
                .m_WorldAddress = data.GetInt("WorldAddress"),
                .m_KingdomID = data.GetLong("KingdomID"),
                .m_KingdomAddress = data.GetLong("KingdomAddress")},
               data.GetEnum<KingdomLandIndex>("LandID"), data.GetEnum<KingdomLandType>("LandType"));
    land.m_TerritoryID = data.GetLong("TerritoryID");
    land.m_LandNameValue = data.GetString("LandNameValue");
    static_cast<ArmyBaseOccupation&>(land) = ReadOccupation(data);
    land.m_UserID = data.GetLong("UserID");
    land.m_UserNickName = data.GetString("LordUserNickName");
    land.m_LordHeroData = DM::Inst().GetHeroUnitData(land.m_LordHeroID);
    return land;
}
} // namespace

namespace KingdomDataSerializer
{
Ptr<KingdomData> DoJsonDeserialize(const Json& reply)
{
    KingdomHeader header = LandReader::ReadKingdom(reply);
    header.m_KingdomTaxRate = reply.GetFloat("KingdomTaxRate");
    header.m_KingdomNotice = reply.GetString("KingdomNotice");
    const auto kingdom = MakePtr<KingdomData>();
    static_cast<KingdomHeader&>(*kingdom) = header;
    kingdom->m_KingdomMessage = reply.GetString("KingdomMessage");
    kingdom->m_HellgateBuildingLevel = reply.GetInt("HellgateBuildingLevel");
    for (const Json& data : reply.GetList("LandList"))
    {
        const auto land = MakePtr<KingdomLandData>();
        land->m_Kingdom = header;
        land->m_LandIndex = data.GetEnum<KingdomLandIndex>("LandID");
        land->m_UserGuildBuildingType = data.GetInt("GuildBuildingType");
        ReadMapLand(data, *land).Family();
        kingdom->AddLandData(land);
    }
    return kingdom;
}

void DoJsonDeserializeKingdomLandData(KingdomLandData& land, const Json& data)
{
    ReadAside(land, [&](KingdomLandData& copy) { ReadMapLand(data, copy); });
}

// ---- Reading the player's own holdings

Ptr<KingdomLandData> DoJsonDeserializeTerrKingdomLandData(const Json& data)
{
    const auto land = MakePtr<KingdomLandData>();
    ReadOwnLand(data, *land);
    return land;
}

void DoJsonDeserializeTerrKingdomLandDataForUpdate(KingdomLandData& land, const Json& data)
{
    ReadAside(land, [&](KingdomLandData& copy) { ReadOwnLand(data, copy); });
}

void DoJsonDeserializeTerrKingdomLandDispatchedArmUnitData(KingdomLandData& land, const Json& data)
{
    ReadAside(land.m_DispathedArmUnitDict,
              [&](OrderedMap<int64_t, int64_t>& dispatched)
              {
                  for (const Json& row : data.GetList("DispatchedArmUnitList"))
                      dispatched.Set(row.GetLong("HiredID"), row.GetLong("UnitCount"));
              });
}

void DoJsonDeserializeTerrKingdomLandArmUnitData(KingdomLandData& land, const Json& data)
{
    ArmCorpsData garrison;
    for (const Json& row : data.GetList("ArmUnitList"))
        garrison.AddArmUnitCount(row.GetInt("UnitType"), row.GetLong("UnitCount"));
    *Edit(land.m_ArmCorpsData) = garrison;
}

void DoJsonDeserializeTerrKingdomLandDeployedAndPatrolHero(KingdomLandData& land, const Json& data)
{
    std::vector<int64_t> patrol;
    for (const Json& hiredID : data.GetList("HeroPatrolList"))
        patrol.push_back(hiredID.AsLong());
    OrderedMap<BuildingType, int64_t> deployed;
    for (const Json& row : data.GetList("LandList"))
        deployed.Set(row.GetEnum<BuildingType>("BuildingType"), row.GetLong("HiredID"));

    land.m_HeroTrainingHiredID = data.GetLong("HeroTrainingHiredID");
    land.m_HeroPatrolList = std::move(patrol);
    land.m_DeployHeroDataDict = std::move(deployed);
}

// ---- Reading other lords' holdings

Ptr<NeighborLandData> DoJsonDeserializeNeighborKingdomLandData(const Json& data, bool isNeighborData)
{
    const auto land = ReadOthersLand<NeighborLandData>(data);
    if (isNeighborData)
    {
        ReadTradePartner(data, *land);
        land->m_LordHeroGreeting = data.GetString("LordHeroGreeting");
    }
    return land;
}

Ptr<NeighborTaxLandData> DoJsonDeserializeNeighborTaxKingdomLandData(const Json& data)
{
    const auto land = ReadOthersLand<NeighborTaxLandData>(data);
    land->m_VIPPoint = data.GetInt("VIPPoint");
    land->m_TaxGoldCount = data.GetLong("TaxGoldCount");
    return land;
}

Ptr<TradePromotionData> DoJsonDeserializeTradePromotionData(const Json& data)
{
    const auto land = ReadOthersLand<TradePromotionData>(data);
    land->m_VIPPoint = data.GetInt("VIPPoint");
    land->m_KingdomMessage = data.GetString("KingdomMessage");
    return land;
}

Ptr<TradeStatusData> DoJsonDeserializeTradeStatusData(const Json& data)
{
    const auto land = ReadOthersLand<TradeStatusData>(data);
    ReadTradePartner(data, *land);
    land->m_LastTradeGoldCount = data.GetLong("LastTradeGoldCount");
    land->m_DailyTradingCount = data.GetInt("PrevDailyTradingCount");
    return land;
}

Ptr<FamilyLandData> DoJsonDeserializeFamilyData(const Json& data)
{
    const auto land = MakePtr<FamilyLandData>();
    ReadListedLand(data, *land).Holder();
    land->m_FamilyState = FamilyState::Family;
    if (land->m_LordHeroData)
    {
        // The family list shows no level. Clear it in a copy, since the code table's own record must keep the level.
        const auto hero = MakePtr<HeroUnitData>(*land->m_LordHeroData);
        hero->m_Level = 0;
        land->m_LordHeroData = hero;
    }
    land->m_VIPPoint = data.GetInt("VIPPoint");
    land->m_Contribution = data.GetInt("Contribution");
    land->m_RankingID = data.GetLong("RankingID");
    land->m_BonusDiaCount = data.GetInt("BonusDiaCount");
    land->m_IsBeginnerFlag = GetFlag(data, "IsBeginnerFlag");
    land->m_IsReqFamilyFlag = data.GetInt("ReqFamilyFlag") == 0;
    return land;
}

// ---- Reading army bases

void JsonDeserializeArmyBaseAddrLandData(const Json& reply, ArmyBaseData& armyBase)
{
    std::vector<Ptr<ArmyBaseLandData>> lands;
    for (const Json& data : reply.GetList("ArmyBaseList"))
        lands.push_back(MakePtr<ArmyBaseLandData>(ReadArmyBaseLand(data)));
    armyBase.SetLands(lands);
}

void JsonDeserializeArmyBaseLandInfoData(const Json& data, ArmyBaseLandData& land)
{
    land = ReadArmyBaseLand(data);
}

void JsonDeserializeArmyBaseSub(const Json& reply, ArmyBaseData& armyBase)
{
    std::tie(armyBase.m_KingdomNotice, armyBase.m_ArmyBaseTaxRate, armyBase.m_ResourceDecrease,
             armyBase.m_PublicSecurity) =
        std::tuple(reply.GetString("KingdomNotice"), reply.GetFloat("ArmyBaseTaxRate"),
                   reply.GetFloat("ResourceDecrease"), reply.GetInt("PublicSecurity"));
}
} // namespace KingdomDataSerializer
