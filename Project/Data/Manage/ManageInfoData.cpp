#include "Project/Data/Manage/ManageInfoData.h"

#include "Project/Data/Common/Store.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/UserInfoData.h"

#include <cmath>

using namespace GLEnum;

namespace
{
template <class Record>
std::vector<int> IDsOf(const std::vector<Ptr<Record>>& records, int Record::*id)
{
    std::vector<int> ids;
    for (const Ptr<Record>& record : records)
        ids.push_back((*record).*id);
    return ids;
}

std::vector<Ptr<HeroUnitData>> HeroesOf(int collectionType, std::string_view who)
{
    std::vector<Ptr<HeroUnitData>> heroes = DM::Inst().GetCollectionHeroUnitList(collectionType);
    if (heroes.empty())
        Log::Warning(Format("ManageInfoData::{0} {1} is not listed heros.", who, collectionType));
    return heroes;
}

Ptr<HeroCollectionData> FirstUncollected(const std::vector<Ptr<HeroCollectionData>>& steps)
{
    for (const Ptr<HeroCollectionData>& step : steps)
        if (!User().IsCollectionCollectionData(step->m_CollectionType, step->m_CollectionStep))
            return step;
    return nullptr;
}
} // namespace

std::vector<KingdomActionType> ManageInfoData::GetActionTypeList(KingdomLandType landType,
                                                                 KingdomLandHoldingType holdingType) const
{
    const auto found = m_ActionTypeDict.find({landType, holdingType});
    return found == m_ActionTypeDict.end() ? std::vector<KingdomActionType>() : found->second;
}

std::vector<KingdomActionType> ManageInfoData::GetActionTypeList(const KingdomLandData& land) const
{
    using enum KingdomLandHoldingType;
    if (land.IsEmpty())
        return GetActionTypeList(land.m_LandType, Empty);
    if (!land.IsMine())
        return GetActionTypeList(land.m_LandType, Other);
    return GetActionTypeList(land.m_LandType, land.IsCurrentTerritory() ? Curr : Mine);
}

Ptr<ManageInfoData::TerritoryInfoData> ManageInfoData::GetTerritoryInfoData(KingdomLandType landType) const
{
    return m_TerritoryInfoDataDict.Get(landType);
}

double ManageInfoData::GetPrimaryTerrEffectData(BuffEffectType type) const
{
    return m_PrimaryTerritoryEffectDict.Get(type);
}

std::vector<BuffEffectType> ManageInfoData::GetPrimaryTerrEffectDataList() const
{
    return m_PrimaryTerritoryEffectDict.Keys();
}

float ManageInfoData::GetBigCrackProbIncData(int level) const
{
    float best = 0;
    for (const auto& [rowLevel, probability] : m_BigCrackProbIncDataDict)
    {
        if (rowLevel > level)
            break;
        best = std::max(best, probability);
    }
    return best;
}

int ManageInfoData::RealWorldCount() const
{
    return static_cast<int>(m_RealWorldDataDict.Count());
}

std::vector<int> ManageInfoData::RealWorldIDList() const
{
    return m_RealWorldDataDict.Keys();
}

std::string ManageInfoData::RealWorldName(int worldID) const
{
    const int64_t* name = m_RealWorldDataDict.Find(worldID);
    return name ? FormatText(*name) : "";
}

std::vector<Ptr<ManageInfoData::WeatherInfoData>> ManageInfoData::GetWeatherInfoDataList(EventSeasonType season) const
{
    return m_WeatherBySeason.Get(season);
}

Ptr<ArmyBaseCodeData> ManageInfoData::GetArmyBaseCodeData(int worldID, int landIndex) const
{
    return m_ArmyBaseCodeDataDict.Get(ArmyBaseTypeKey(worldID, landIndex));
}

Ptr<ArmyBaseCodeData> ManageInfoData::GetArmyBaseCapitalCodeData(int worldID) const
{
    return FirstOf(m_CapitalsByWorld, worldID);
}

std::vector<Ptr<ArmyBaseRouteData>> ManageInfoData::GetArmyBaseRouteDataList(int worldID, int landIndex) const
{
    return m_RoutesByLand.Get(ArmyBaseTypeKey(worldID, landIndex)).Values();
}

ManageInfoData::TerrainShares ManageInfoData::GetArmyBaseFieldType(int worldID) const
{
    TerrainShares sum;
    float total = 0;
    for (const auto& [key, base] : m_ArmyBaseCodeDataDict)
    {
        if (base->m_WorldID != worldID)
            continue;
        sum.flatLand += base->m_FlatlandProbability;
        sum.mountain += base->m_MountainProbability;
        sum.river += base->m_RiverProbability;
        total += base->m_FlatlandProbability + base->m_MountainProbability + base->m_RiverProbability;
    }
    if (total == 0)
        return {};
    return {sum.flatLand / total, sum.mountain / total, sum.river / total};
}

Ptr<ManageInfoData::SkillTransPaymentData> ManageInfoData::GetSkillTransPaymentData(int grade, int slotID) const
{
    return GetUnderPair(m_SkillTransPaymentDataDict, grade, slotID, "ManageInfoData::GetSkillTransPaymentData");
}

std::vector<Store<int, ManageInfoData::SkillTransPaymentData>> ManageInfoData::GetSkillTransPaymentDataList() const
{
    return m_SkillTransPaymentDataDict.Values();
}

int ManageInfoData::GetAttributeTransDiaCount(HeroAttrTransType type) const
{
    return m_AttributeTransPaymentDict.Get(type);
}

int ManageInfoData::GetChangeTempleHeroData(int grade) const
{
    return m_ChangeTempleHeroDataDict.Get(grade, "ManageInfoData::GetChangeTempleHeroData");
}

std::vector<int> ManageInfoData::GetChangeTempleHeroDataList() const
{
    return m_ChangeTempleHeroDataDict.Keys();
}

float ManageInfoData::GetHeroStatRelativeValue(float relativeValue) const
{
    if (m_HeroStatRelativeDict.empty())
        return 0;
    const float least = m_HeroStatRelativeDict.begin()->second;
    // `relativeValue` is one hero's stats divided by another hero's. 0 / 0 is not a number.
    return std::isnan(relativeValue) ? least : ValueAtOrBelow(m_HeroStatRelativeDict, relativeValue, least);
}

std::vector<Ptr<ManageInfoData::HeroGradeCollectRewardData>>
ManageInfoData::GetHeroGradeCollectRewardDataList(int grade) const
{
    return m_HeroGradeCollectRewardDict.Get(grade).Values();
}

std::vector<Ptr<HeroCollectionData>> ManageInfoData::GetHeroCollectionDataList() const
{
    std::vector<Ptr<HeroCollectionData>> list;
    for (const auto& [type, steps] : m_HeroCollectionDataDict)
    {
        if (HeroesOf(type, "GetHeroCollectionDataList").empty())
            continue;
        const Ptr<HeroCollectionData> open = FirstUncollected(steps);
        // Always set `m_Complete`. It may still be true from a player who was signed in before.
        Edit(steps.back())->m_Complete = !open;
        list.push_back(open ? open : steps.back());
    }
    return Sorted(list);
}

std::vector<Ptr<HeroCollectionData>> ManageInfoData::GetNewCompleteHeroCollectionDataList(int heroID) const
{
    const DM& dm = DM::Inst();
    std::vector<Ptr<HeroCollectionData>> list;
    for (const auto& [type, steps] : m_HeroCollectionDataDict)
    {
        const std::vector<Ptr<HeroUnitData>> heroes = HeroesOf(type, "GetNewCompleteHeroCollectionDataList");
        const Ptr<HeroCollectionData> step = FirstUncollected(steps);
        const auto hasLevel = [&](const Ptr<HeroUnitData>& hero)
        { return dm.GetCollectionHeroLevel(hero->m_ID) >= step->m_LevelLimit; };
        if (step && dm.IsCollectionHeroUnitList(heroID, type) && std::ranges::all_of(heroes, hasLevel))
            list.push_back(step);
    }
    return Sorted(list);
}

Ptr<ManageInfoData::BoardData> ManageInfoData::GetBoardData(int boardID) const
{
    return m_BoardDataDict.Get(boardID);
}

Ptr<ManageInfoData::BoardData> ManageInfoData::GetBoardData(ManageBoardType type) const
{
    return FirstOf(m_BoardsByType, type);
}

std::vector<Ptr<ManageInfoData::BoardData>> ManageInfoData::GetBoardList() const
{
    return m_BoardDataDict.Values();
}

std::vector<Ptr<ManageInfoData::BoardData>> ManageInfoData::GetBoardList(ManageBoardType type) const
{
    return m_BoardsByType.Get(type);
}

std::vector<Ptr<ManageInfoData::SignalLightData>> ManageInfoData::GetLightList() const
{
    return m_LightDataDict.Values();
}

std::vector<int> ManageInfoData::GetDizedRewardInvitationList() const
{
    return m_DizedRewardDict.Keys();
}

Ptr<ManageInfoData::DizedRewardData> ManageInfoData::GetDizedRewardData(int invitationCount) const
{
    return m_DizedRewardDict.Get(invitationCount);
}

Ptr<ManageInfoData::FacebookBoastData> ManageInfoData::GetFacebookBoastData(FacebookShareType type, int condition) const
{
    const auto* ofType = m_Boasts.Find(type);
    return ofType ? FirstOf(*ofType, condition) : nullptr;
}

Ptr<ManageInfoData::UserSymbolData> ManageInfoData::GetUserSymbolData(int symbolID) const
{
    return m_UserSymbolDataDict.Get(symbolID);
}

Ptr<ManageInfoData::UserSymbolData> ManageInfoData::GetUserSymbolData(UserSymbolType type) const
{
    return FirstOf(m_SymbolsByType, type);
}

std::vector<Ptr<ManageInfoData::UserSymbolData>> ManageInfoData::GetUserSymbolDataList(UserSymbolType type) const
{
    return m_SymbolsByType.Get(type);
}

std::vector<int> ManageInfoData::GetUserSymbolDataIDList(UserSymbolType type) const
{
    return IDsOf(GetUserSymbolDataList(type), &UserSymbolData::m_SymbolID);
}

Ptr<ManageInfoData::UserSymbolColorData> ManageInfoData::GetUserSymbolColorData(int colorID) const
{
    return m_UserSymbolColorDataDict.Get(colorID);
}

Ptr<ManageInfoData::UserSymbolColorData> ManageInfoData::GetUserSymbolColorData(UserSymbolType type) const
{
    return FirstOf(m_ColorsByType, type);
}

std::vector<Ptr<ManageInfoData::UserSymbolColorData>>
ManageInfoData::GetUserSymbolColorDataList(UserSymbolType type) const
{
    return m_ColorsByType.Get(type);
}

std::vector<int> ManageInfoData::GetUserSymbolColorDataIDList(UserSymbolType type) const
{
    return IDsOf(GetUserSymbolColorDataList(type), &UserSymbolColorData::m_SymbolColorID);
}
