#include "Project/Data/Manage/ManageInfoData.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Common/TableReading.h"

namespace
{
// Reads RRGGBB, or RRGGBBAA if there are exactly eight digits. A text that isn't a colour gives a transparent one.
Color MakeColor(std::string_view text)
{
    const std::optional<Color> color = Color::Parse(text.size() == 8 ? text : text.substr(0, 6));
    if (!color && !text.empty())
        Log::Warning(Format("ManageInfoData::MakeColor({0}): this is no colour.", text));
    return color.value_or(Color{0, 0, 0, 0});
}

// Returns an empty list if the table has no list with this name. The tables of older servers lack some lists.
std::vector<TableRow> OptionalList(const TableRow& table, std::string_view list)
{
    if (table.Has(list))
        return table.List(list);
    Log::Warning(Format("manageInfoCodeData.{0} null", list));
    return {};
}
} // namespace

ManageInfoData::BoardData::BoardData(const TableRow& row)
{
    READ_FIELDS(row, m_BoardID, m_BoardType, m_BoardTitleFmID, m_BoardURLFmID, m_DescriptionFmID, m_ProfileSpriteName);
}

ManageInfoData::SignalLightData::SignalLightData(const TableRow& row)
{
    READ_FIELDS(row, m_SignalLightType, m_LoginMinDurationTime, m_LoginMaxDurationTime);
}

ManageInfoData::SkillTransPaymentData::SkillTransPaymentData(const TableRow& row)
{
    READ_FIELDS(row, m_HeroGrade, m_SkillSlotID, m_GoldCount, m_DiamondCount);
}

ManageInfoData::HeroGradeCollectRewardData::HeroGradeCollectRewardData(const TableRow& row) : CommonRewardBase(row)
{
    READ_FIELDS(row, m_Grade);
}

ManageInfoData::DizedRewardData::DizedRewardData(const TableRow& row) : CommonRewardBase(row)
{
    READ_FIELDS(row, m_InvitationCount);
}

ManageInfoData::FacebookBoastData::FacebookBoastData(const TableRow& row) : CommonRewardBase(row)
{
    READ_FIELDS(row, m_FBBoastID, m_ImageURL, m_ConditionType, m_Condition1, m_Condition2, m_Condition3);
}

ManageInfoData::UserSymbolData::UserSymbolData(const TableRow& row)
{
    READ_FIELDS(row, m_SymbolID, m_SymbolType, m_ProfileSpriteName);
}

ManageInfoData::UserSymbolColorData::UserSymbolColorData(const TableRow& row)
{
    READ_FIELDS(row, m_SymbolColorID, m_SymbolType);
    m_Color = MakeColor(row.Text("ColorValue"));
}

ManageInfoData::TerritoryInfoData::TerritoryInfoData(const TableRow& row)
{
    READ_FIELDS(row, m_KingdomLandType, m_GoldCountPerReport, m_FoodCountPerReport, m_WoodCountPerReport,
                m_IronCountPerReport, m_WaterCountPerDay, m_FireCountPerDay, m_LightCountPerDay, m_WindCountPerDay,
                m_EarthCountPerDay, m_IncreaseRateByProsperity);
}

ManageInfoData::WeatherInfoData::WeatherInfoData(const TableRow& row)
{
    READ_FIELDS(row, m_SeasonType, m_WeatherType, m_Probability);
}

ManageInfoData::ManageInfoData(const TableRow& table) : ManageConstants(table)
{
    ReadHeroPrices(table);
    ReadHeroCollections(table);
    ReadCommunity(table);
    ReadArmyBases(table);
    ReadLands(table);
}

ManageInfoData::~ManageInfoData() = default;

void ManageInfoData::ReadLands(const TableRow& table)
{
    for (const TableRow& row : table.List("KingdomActionTypeList"))
    {
        const std::pair land(row.Enum<GLEnum::KingdomLandType>("KingdomLandType"),
                             row.Enum<GLEnum::KingdomLandHoldingType>("LandHoldingType"));
        m_ActionTypeDict[land].push_back(row.Enum<GLEnum::KingdomActionType>("ActionType"));
    }
    m_TerritoryInfoDataDict = ReadStore<TerritoryInfoData>(
        table, "TerritoryInfoList", &TerritoryInfoData::m_KingdomLandType, "ManageInfoData::AddTerritoryInfoData");
    m_PrimaryTerritoryEffectDict =
        ReadBuffEffects(table, "PrimaryTerrEffectList", "ManageInfoData::AddPrimaryTerrEffectData");
    for (const TableRow& row : table.List("BigCrackProbIncList"))
        m_BigCrackProbIncDataDict.Add(row.Int("HeroLevel"), row.Float("Probability"),
                                      "ManageInfoData::AddBigCrackProbIncData");
    for (const TableRow& row : table.List("RealWorldList"))
        m_RealWorldDataDict.Add(row.Int("WorldID"), row.Long("WorldNameFmID"), "ManageInfoData::AddRealWorldData");
    for (const TableRow& row : OptionalList(table, "WeatherInfoList"))
    {
        const Ptr<WeatherInfoData> weather = MakePtr<WeatherInfoData>(row);
        m_WeatherBySeason[weather->m_SeasonType].push_back(weather);
    }
}

void ManageInfoData::ReadArmyBases(const TableRow& table)
{
    for (const TableRow& row : OptionalList(table, "ArmyBaseDataList"))
    {
        const Ptr<ArmyBaseCodeData> base = MakePtr<ArmyBaseCodeData>(row);
        if (m_ArmyBaseCodeDataDict.Add(base->TypeKey(), base, "ManageInfoData::AddArmyBaseCodeData") &&
            base->m_LandType == GLEnum::KingdomLandType::ArmyBaseCapital)
            m_CapitalsByWorld[base->m_WorldID].push_back(base);
    }
    for (const TableRow& row : OptionalList(table, "ArmyBaseRouteList"))
    {
        const Ptr<ArmyBaseRouteData> route = MakePtr<ArmyBaseRouteData>(row);
        Store<int, ArmyBaseRouteData>& routes = m_RoutesByLand[route->TypeKey()];
        if (routes.Contains(route->m_RouteID))
            throw JsonError(
                Format("ArmyBaseRouteList: route {0} from {1} is repeated", route->m_RouteID, route->TypeKey()));
        routes.Set(route->m_RouteID, route);
    }
}

void ManageInfoData::ReadHeroPrices(const TableRow& table)
{
    for (const auto& price : ReadRecords<SkillTransPaymentData>(table, "SkillTransPaymentList"))
        AddUnderPair(m_SkillTransPaymentDataDict, price->m_HeroGrade, price->m_SkillSlotID, price,
                     "ManageInfoData::AddSkillTransPaymentData");
    for (const TableRow& row : table.List("AttributeTransPaymentList"))
    {
        const auto type = row.Enum<GLEnum::HeroAttrTransType>("TransType");
        if (m_AttributeTransPaymentDict.Contains(type))
            throw JsonError(Format("AttributeTransPaymentList: {0} is repeated", type));
        m_AttributeTransPaymentDict.Set(type, row.Int("DiamondCount"));
    }
    for (const TableRow& row : table.List("ChangeTempleHeroList"))
        m_ChangeTempleHeroDataDict.Set(row.Int("HeroGrade"), row.Int("DiamondCount"));
    for (const TableRow& row : table.List("HeroStatRelativeList"))
        AddSorted(m_HeroStatRelativeDict, row.Float("HeroStatValue"), row.Float("RelativeValue"),
                  "ManageInfoData::AddHeroStatRelativeData");
}

void ManageInfoData::ReadHeroCollections(const TableRow& table)
{
    for (const auto& reward : ReadRecords<HeroGradeCollectRewardData>(table, "HeroGradeCollectRewardList"))
        AddUnderPair(m_HeroGradeCollectRewardDict, reward->m_Grade, reward->m_RewardType, reward,
                     "ManageInfoData::AddHeroGradeCollectRewardData");
    m_HeroCollectionDataDict = GroupBy(Sorted(ReadRecords<HeroCollectionData>(table, "HeroCollectionList")),
                                       &HeroCollectionData::m_CollectionType);
}

void ManageInfoData::ReadCommunity(const TableRow& table)
{
    m_BoardDataDict =
        ReadStore<BoardData>(table, "BoardDataList", &BoardData::m_BoardID, "ManageInfoData::AddBoardData");
    m_BoardsByType = GroupBy(m_BoardDataDict.Values(), &BoardData::m_BoardType);
    m_LightDataDict = ReadStore<SignalLightData>(table, "SignalLightDataList", &SignalLightData::m_SignalLightType,
                                                 "ManageInfoData::AddLightData");
    m_DizedRewardDict = ReadStore<DizedRewardData>(
        table, "DizedInvitationRewardList", &DizedRewardData::m_InvitationCount, "ManageInfoData::AddDizedRewardData");
    for (const auto& boast : ReadRecords<FacebookBoastData>(table, "FaceBookBoastList"))
        m_Boasts[boast->m_ConditionType][boast->m_Condition1].push_back(boast);
    m_UserSymbolDataDict = ReadStore<UserSymbolData>(table, "UserSymbolList", &UserSymbolData::m_SymbolID,
                                                     "ManageInfoData::AddUserSymbolDataData");
    m_SymbolsByType = GroupBy(m_UserSymbolDataDict.Values(), &UserSymbolData::m_SymbolType);
    m_UserSymbolColorDataDict =
        ReadStore<UserSymbolColorData>(table, "UserSymbolColorList", &UserSymbolColorData::m_SymbolColorID,
                                       "ManageInfoData::AddUserSymbolColorDataData");
    m_ColorsByType = GroupBy(m_UserSymbolColorDataDict.Values(), &UserSymbolColorData::m_SymbolType);
}
