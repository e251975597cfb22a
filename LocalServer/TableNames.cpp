#include "LocalServer/TableNames.h"

#include "Project/Data/GLEnum.h"
#include "Project/Data/GLEnum/QuestEndType.h"

namespace LocalServer
{
namespace
{
struct Use
{
    const EnumNames& names;
    std::vector<std::string_view> keys;
    // The table that this entry is for. Empty if the entry is for all tables.
    std::string_view table = {};
};

template <class E>
const EnumNames& Of()
{
    return EnumNames::Of<E>();
}

// The table files contain names of enumeration values instead of numbers. This list says which keys use which
// enumeration. If a key occurs several times, its entries are tried in this order.
const std::vector<Use>& Uses()
{
    using namespace GLEnum;
    static const std::vector<Use> uses = {
        {Of<GuildBuffEffectType>(), {"EffectType"}, "Guild"},
        {Of<VIPBuffEffectType>(), {"EffectType"}, "VIPInfo"},
        {Of<ShopItemCategory>(), {"ItemCategory"}, "ShopItem"},
        {Of<ShopItemType>(), {"ItemType"}, "ShopItem"},
        {Of<FacebookShareType>(), {"ConditionType"}, "ManageInfo"},

        {Of<BuffEffectType>(), {"EffectType", "StatEffectType"}},
        {Of<BuildingType>(), {"BuildingType", "ReqBuildingType", "DrillBuildingType", "DeployBuilding", "Condition1"}},
        {Of<TechnologyType>(), {"TechType", "ReqTechType", "AllTradeReqTechType", "AllExpReqTechType", "Condition1"}},
        {Of<TechCategory>(), {"TechCategory"}},
        {Of<TerritoryLandType>(), {"LandType"}},

        {Of<ArmSectionType>(),
         {"ArmSection", "ATKTGSectionType1", "ATKTGSectionType2", "ATKCondASectionType1", "ATKCondASectionType2",
          "ATKCondDSectionType1", "ATKCondDSectionType2"}},
        {Of<ArmATKTGPriorityType>(), {"ATKTGPriorityType1", "ATKTGPriorityType2"}},
        {Of<ArmATKConditionType>(), {"ATKConditionType1", "ATKConditionType2"}},
        {Of<ArmCategoryType>(), {"ArmCategory"}},
        {Of<ArmAttackType>(), {"AttackType"}},
        {Of<WeaponType>(), {"WeaponType", "WeaponList"}},
        {Of<WeaponCategory>(), {"WeaponCategory"}},

        {Of<UnitSexType>(), {"Sex"}},
        {Of<UnitPersonalityType>(), {"Personality"}},
        {Of<HeroCardType>(), {"CardType"}},
        {Of<HeroSectionType>(), {"ComingSectionList"}},
        {Of<HeroLikePosition>(), {"LikePosition", "PostionType"}},
        {Of<HeroFormation>(), {"FormationID"}},
        {Of<HeroStatCoefType>(), {"StatCoefType"}},
        {Of<HeroSkillCategory>(), {"SkillCategory"}},
        {Of<HeroSkillType>(), {"SkillType"}},
        {Of<HeroAttrTransType>(), {"TransType"}},
        {Of<ItemCategory>(), {"ItemCategory"}},
        {Of<ItemType>(), {"ItemType"}},
        {Of<ItemGrade>(), {"Grade"}},
        {Of<ItemAttribute>(), {"Attribute"}},
        {Of<HeroItemEffectCategory>(), {"EffectCategory"}},

        {Of<QuestType>(), {"QuestType"}},
        {Of<DailyQuestType>(), {"DailyQuestType"}},
        {Of<QuestTargetType>(), {"QuestTarget"}},
        {Of<QuestEndType>(), {"ConditionType"}},
        {Of<QuestRewardType>(), {"RewardType", "RewardVal1", "RT"}},
        {Of<EventType>(), {"EventType"}},
        {Of<EventSeasonType>(), {"SeasonType"}},
        {Of<VNSceneMode>(), {"SM"}},
        {Of<VNSceneCharType>(), {"CT"}},
        {Of<VNSceneCharPos>(), {"CP"}},
        {Of<VNSceneEffectType>(), {"ET"}},
        {Of<VNSceneEffectStretch>(), {"ES"}},
        {Of<VNSpriteFadeType>(), {"FT"}},

        {Of<ShopItemType>(), {"HideShopItemType"}},
        {Of<ShopItemRangeType>(), {"ItemRange"}},
        {Of<ShopItemPayType>(), {"PayType"}},
        {Of<ShopPayCalcType>(), {"PayCalcType"}},
        {Of<MarketType>(), {"MarketType"}},
        {Of<ProductType>(), {"ProductType"}},
        {Of<VIPClassType>(), {"VIPClass"}},
        {Of<VIPBuffEffectType>(), {"RewardVal1"}},

        {Of<GuildBuildingCategory>(), {"BuildingCategory"}},
        {Of<GuildStatusType>(), {"StatusID"}},
        {Of<GuildManageType>(), {"ManageID"}},
        {Of<GuildResourceType>(), {"ResourceType"}},

        {Of<KingdomLandType>(), {"KingdomLandType", "LandType"}},
        {Of<KingdomLandHoldingType>(), {"LandHoldingType"}},
        {Of<KingdomActionType>(), {"ActionType"}},
        {Of<BattleWeatherType>(), {"WeatherType"}},
        {Of<ManageBoardType>(), {"BoardType"}},
        {Of<SignalLightType>(), {"SignalLightType"}},
        {Of<UserSymbolType>(), {"SymbolType"}},
    };
    return uses;
}
} // namespace

std::optional<int> NumberOfName(std::string_view table, std::string_view key, std::string_view name)
{
    for (const Use& use : Uses())
    {
        if (std::ranges::find(use.keys, key) == use.keys.end())
            continue;
        if (use.table == table)
            return use.names.Value(name);
        if (const std::optional<int> number = use.table.empty() ? use.names.Value(name) : std::nullopt)
            return number;
    }
    return std::nullopt;
}
} // namespace LocalServer
