#include "Tests/Support/GameTables.h"

#include "Engine/Core/Text.h"
#include "LocalServer/CodeTables.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"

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

Json WithAllLists(std::string_view table)
{
    Json json = Json::Parse(table).value();
    AddMissingLists(json);
    return json;
}

void LoadGameTables(std::initializer_list<CodeTable> tables)
{
    const LocalServer::Options options = LocalServing::OptionsOfThisBuild();
    LocalServer::CodeTables served(options);
    for (const CodeTable table : tables)
        EditDM().Extractor().Extract(table, served.Reply(served.FIRST + int(table), "English"));
}
