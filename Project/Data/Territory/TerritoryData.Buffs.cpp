// Adds up a holding's buffs, in the same order as the server, since the order affects the last digit.

#include "Project/Data/Territory/TerritoryData.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/UserInfoData.h"

#include <cmath>

using Effect = GLEnum::BuffEffectType;

namespace
{
double Bounded(double timeRate)
{
    return std::max(timeRate, double(0.01f));
}

// The sum of one type of effect. Each function adds one source.
class EffectSum
{
public:
    EffectSum(const TerritoryData& holding, Effect type) : m_Holding(holding), m_Type(type) {}

    double Value() const { return m_Sum; }

    EffectSum& Lands()
    {
        for (const auto& [index, land] : m_Holding.m_LandDataDict)
            AddBuilding(land->m_BuildingData, land->m_BuildingLevel);
        return *this;
    }

    EffectSum& OtherBuildings()
    {
        for (const Ptr<TotalLandData>& land : m_Holding.m_TotalLandList)
            AddBuilding(land->m_BuildingData, land->m_BuildingLevel);
        return *this;
    }

    EffectSum& Technologies(TechAt preview, std::optional<int> unitType = {})
    {
        const DM& dm = DM::Inst();
        for (const auto& [type, level] : m_Holding.m_TechLevelDict)
        {
            const Ptr<TechnologyData> tech = dm.GetTechData(type);
            const bool isPreviewed = preview.tech && preview.tech->m_TechnologyType == type;
            if (tech && !isPreviewed && (!unitType || tech->HasEffecteeData(*unitType)))
                Add(tech->m_EffectDict, level);
        }
        if (preview.tech)
            Add(preview.tech->m_EffectDict, preview.level);
        return *this;
    }

    EffectSum& PrimaryBonus()
    {
        if (m_Holding.IsPrimaryTerritory())
            m_Sum += RoundEven(Tuning().GetPrimaryTerrEffectData(m_Type), 3);
        return *this;
    }

    EffectSum& DeployedHeroes(TerritoryData::Hero lord)
    {
        for (const auto& [index, land] : m_Holding.m_LandDataDict)
        {
            const TerritoryData::Hero hero = HeroOn(*land, lord);
            if (!hero || !land->m_BuildingData)
                continue;
            m_Sum += land->m_BuildingData->GetBuildDeployEffectValue(m_Type, *hero);
            for (const Ptr<HeroSkillData>& skill : land->m_BuildingData->HelpingSkills(*hero))
                Add(skill->m_BuffEffectDict);
        }
        return *this;
    }

    EffectSum& LordSkills(TerritoryData::Hero lord)
    {
        if (!lord)
            return *this;
        for (const auto& learned : lord->GetLearnedSkillPropertyDataList(true))
        {
            const Ptr<HeroSkillData> skill = learned->HeroSkillData();
            if (skill && skill->m_SkillType == GLEnum::HeroSkillType::HeroLordDomesticBuff)
                Add(skill->m_BuffEffectDict);
        }
        return *this;
    }

private:
    // Returns the hero who would be in this land's building if `lord` governed the holding. `lord` would then be at the
    // lord's seat, and in no other building.
    TerritoryData::Hero HeroOn(const TerritoryLandData& land, TerritoryData::Hero lord) const
    {
        if (land.IsLordsSeat())
            return lord;
        return lord && lord->m_HiredID == land.m_HiredID ? nullptr : m_Holding.GetHeroData(land.m_HiredID).Get();
    }

    void Add(const BuffEffects& effects, int times = 1)
    {
        if (const double* value = effects.Find(m_Type))
            m_Sum += RoundEven(*value, 3) * times;
    }

    void AddBuilding(const Ptr<BuildingData>& building, int level)
    {
        if (const auto* row = building ? building->m_LevelDataDict.Find(level) : nullptr)
            Add((*row)->m_EffectDict);
    }

    const TerritoryData& m_Holding;
    Effect m_Type;
    double m_Sum = 0;
};
} // namespace

double TerritoryData::GetBuffEffectValueBuildingTech(Effect type, TechAt preview) const
{
    return EffectSum(*this, type).Lands().Technologies(preview).PrimaryBonus().Value();
}

double TerritoryData::GetBuffEffectValueAllBuildingTech(Effect type, TechAt preview) const
{
    return EffectSum(*this, type).Lands().OtherBuildings().Technologies(preview).PrimaryBonus().Value();
}

double TerritoryData::GetBuffEffectValue(Effect type, TechAt preview) const
{
    return GetBuffEffectValue(type, Lord(), preview);
}

double TerritoryData::GetBuffEffectValue(Effect type, Hero lord, TechAt preview) const
{
    return EffectSum(*this, type).Lands().Technologies(preview).LordSkills(lord).PrimaryBonus().Value();
}

double TerritoryData::GetBuffEffectValueLord(Effect type, Hero lord) const
{
    return EffectSum(*this, type).LordSkills(lord).Value();
}

double TerritoryData::GetLordItemBuffEffectValue(Effect type, Hero lord)
{
    return lord ? lord->GetEquipEffectValue(type, true) : 0;
}

double TerritoryData::GetItemBuffEffectValue(Effect type, Hero hero)
{
    return hero ? hero->GetEquipEffectValue(type, false) : 0;
}

double TerritoryData::GetBuffEffectValueDeployedHero(Effect type, Hero lord) const
{
    return EffectSum(*this, type).DeployedHeroes(lord).Value();
}

double TerritoryData::PlusHeroes(double value, Effect type, Hero lord) const
{
    return value + GetLordItemBuffEffectValue(type, lord) + GetBuffEffectValueLord(type, lord) +
           GetBuffEffectValueDeployedHero(type, lord);
}

double TerritoryData::GetUnitBuffEffectValueTech(Effect type, int unitType, TechAt preview) const
{
    return EffectSum(*this, type).Technologies(preview, unitType).Value();
}

int TerritoryData::GetMaxCorpsCountOfNewTown() const
{
    return ToInt(EffectSum(*this, Effect::PlusCreateCorpsPoint).Technologies({}).Value());
}

double TerritoryData::GetVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const
{
    return m_HasUser ? User()->GetVIPBuffEffectValue(type) : 0;
}

double TerritoryData::GetUserVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const
{
    return m_HasUser ? User()->GetUserVIPBuffEffectValue(type) : 0;
}

double TerritoryData::GetItemUsingCount(GLEnum::ShopItemType type, bool isPermanentItemOnly) const
{
    double count = 0;
    for (const auto& [id, boost] : m_ItemUsingDataDict)
        if (boost->Is(type) && (!boost->IsTimed() || (!isPermanentItemOnly && boost->RemainingSeconds() > 0)))
            count += boost->m_ItemCount;
    return count;
}

// ---- Durations with buffs

double TerritoryData::TimeRate(double byBuildings, Effect type, Hero lord, double guildFactor) const
{
    return (1 - byBuildings) * (1 - PlusHeroes(0, type, lord)) * guildFactor;
}

double TerritoryData::BuildingTimeEffectValue(double reqTime, TechAt preview) const
{
    return BuildingTimeEffectValue(reqTime, Lord(), preview);
}

double TerritoryData::BuildingTimeEffectValue(double reqTime, Hero lord, TechAt preview) const
{
    constexpr Effect TYPE = Effect::ReducingBuildingTime;
    return reqTime * Bounded(TimeRate(GetBuffEffectValueBuildingTech(TYPE, preview), TYPE, lord,
                                      Guilds().GetReducingBuildingTimeEffectValue()));
}

double TerritoryData::ResearchTimeEffectValue(double reqTime, TechAt preview) const
{
    return ResearchTimeEffectValue(reqTime, Lord(), preview);
}

double TerritoryData::ResearchTimeEffectValue(double reqTime, Hero lord, TechAt preview) const
{
    constexpr Effect TYPE = Effect::ReducingResearchTime;
    return reqTime * Bounded(TimeRate(GetBuffEffectValueAllBuildingTech(TYPE, preview), TYPE, lord,
                                      Guilds().GetReducingResearchTimeEffectValue()));
}

double TerritoryData::ArmUnitDrillTimeEffectValue(double totalDrillTime, TechAt preview) const
{
    return ArmUnitDrillTimeEffectValue(totalDrillTime, Lord(), preview);
}

double TerritoryData::ArmUnitDrillTimeEffectValue(double totalDrillTime, Hero lord, TechAt preview) const
{
    constexpr Effect TYPE = Effect::ReducingDrillTime;
    const double rate =
        TimeRate(GetBuffEffectValueBuildingTech(TYPE, preview), TYPE, lord, Guilds().GetReducingDrillTimeEffectValue());
    return totalDrillTime * Bounded(rate * (1 - GetItemUsingCount(GLEnum::ShopItemType::ReducingDrillTime)));
}

double TerritoryData::TradingTimeRateFromTotalEffectValue(TechAt preview) const
{
    return TradingTimeRateFromTotalEffectValue(Lord(), preview);
}

double TerritoryData::TradingTimeRateFromTotalEffectValue(Hero lord, TechAt preview) const
{
    constexpr Effect TYPE = Effect::ReducingTradingTime;
    return Bounded(TimeRate(GetBuffEffectValueBuildingTech(TYPE, preview), TYPE, lord,
                            Guilds().GetReducingTradingTimeEffectValue()));
}

double TerritoryData::ExplorationTimeRateFromEffectValue() const
{
    constexpr Effect TYPE = Effect::ReducingExplorationTime;
    return Bounded(
        TimeRate(GetBuffEffectValueBuildingTech(TYPE), TYPE, Lord(), Guilds().GetReducingExplorationTimeEffectValue()));
}

double TerritoryData::DimensionTimeRateFromEffectValue() const
{
    constexpr Effect TYPE = Effect::ReducingDimMovementTime;
    return Bounded(
        TimeRate(GetBuffEffectValueBuildingTech(TYPE), TYPE, Lord(), Guilds().GetReducingDimMovementTimeEffectValue()));
}

double TerritoryData::BuildingTimeRateFromEffectValue() const
{
    return 1 - GetBuffEffectValue(Effect::ReducingBuildingTime);
}

double TerritoryData::ResearchTimeRateFromEffectValue() const
{
    return 1 - GetBuffEffectValue(Effect::ReducingResearchTime);
}

// ---- Unit count used to calculate drill prices

int64_t TerritoryData::DrillTaxEffectValue(int64_t unitCount, Hero lord) const
{
    constexpr Effect TYPE = Effect::IncreasingDrillPrice;
    const auto weight = double(Tuning().m_ArmUnitWeightedValue);
    return unitCount +
           ToLong(std::floor(GetBuffEffectValueAllBuildingTech(TYPE) * weight + PlusHeroes(0, TYPE, lord) * weight));
}
