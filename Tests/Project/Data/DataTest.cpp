#include "Tests/Project/Data/DataTest.h"

#include "Engine/Core/Text.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
constexpr std::string_view LISTS =
    "ArmSectionDataList ArmUnitDataList ArmyBaseDataList ArmyBaseRouteList AttackTypeDataList "
    "AttributeTransPaymentList BigCrackProbIncList BoardDataList BuildingDataList CategoryList ChangeTempleHeroList "
    "CharacterList ComingSectionList DizedInvitationRewardList EffectArmUnitList EffectDescList EffectList "
    "EffecteeArmUnitList EndConditionList EventDataList FaceBookBoastList FormationDataList GuildBuildingDataList "
    "GuildBuildingPeriodDiscountList GuildDonationResourceList GuildManageDataList GuildMarkDataList "
    "GuildMarkPaymentDataList GuildStatusDataList HeroCollectionList HeroGradeCollectRewardList HeroItemDataList "
    "HeroRegionDataList HeroSectionDataList HeroSkillDataList HeroStatRelativeList HeroUnitDataList HideTechList "
    "ItemEnchantDataList ItemEquipEffectDataList ItemList KingdomActionTypeList LevelDataList "
    "LoginTotalRewardDataList MainStartIntroList MapTypeList MissionDataList MissionRewardList NPCList PositionList "
    "PrimaryEffectList PrimaryTerrEffectList QuestDataList RealWorldList ReqBuildingList ReqTechList RewardList "
    "ShopItemCashDataList ShopItemDataList ShopItemPeriodDiscountList ShrineExplorationDataList SignalLightDataList "
    "SkillList SkillTransPaymentList TechDataList TerritoryInfoList UserSymbolColorList UserSymbolList UsingDataList "
    "VIPDataList ViewBuildingList ViewTechList VisualNovelDataList WeaponDataList WeaponList WeatherInfoList "
    "WeeklyDataList WeeklyEventDataList WeeklyEventIDList";

void AddMissingLists(Json& row)
{
    for (const std::string& name : Text::Split(LISTS, ' '))
        for (Json& entry : row[name].EditItems())
            if (entry.IsObject())
                AddMissingLists(entry);
}
} // namespace

Standing ScriptedHolding::StandingOf(const BuildingData& building) const
{
    return standings.Get(int(building.m_BuildingType));
}

Standing ScriptedHolding::StandingOf(const TechnologyData& tech) const
{
    return standings.Get(tech.m_TechnologyType);
}

Standing ScriptedHolding::StandingOf(const ArmUnitData& unit) const
{
    return standings.Get(unit.m_UnitType);
}

bool ScriptedHolding::IsTechShown(const TechnologyData& tech) const
{
    return !hiddenTechs.contains(tech.m_TechnologyType);
}

Json DataTest::WithAllLists(std::string_view table)
{
    Json json = Json::Parse(table).value();
    AddMissingLists(json);
    return json;
}

ScriptedHolding& DataTest::EnterHolding()
{
    const Ptr<ScriptedHolding> holding = MakePtr<ScriptedHolding>();
    Data().UserInfoData()->m_CurrHolding = holding;
    return *holding;
}

void DataTest::SetServerTime(DateTime time)
{
    TimeMgr().SetServerTime(time);
}
