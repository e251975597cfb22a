#include "LocalServer/TableNames.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Project/Data/GLEnum.h"
#include "Project/Data/GLEnum/QuestEndType.h"

#include <algorithm>
#include <set>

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

// Under these keys, each value must be a text, even if it looks like a number, such as "300". Under any other key, a
// number in quotes is a mistake.
constexpr std::string_view PLAIN_TEXTS[] = {
    "BundleIdentifier", "ColorValue", "DailyQuestTime", "LandNameFmID", "MarketItemID", "NickNameAliasString",
    "StartTime", "TerrNameAliasString", "FBBoastLinkURL", "ImageURL", "URLScheme",
    // Sprites.
    "CardSpriteName", "EssenceIconSpriteName", "IconSpriteName", "ItemIconSpriteName", "ProfileSpriteName",
    // In stories.
    "AN", "BI", "BN", "BS", "C1", "C2", "C3", "CB", "EN", "HE", "HF", "HN", "HS", "MN", "SN", "TN"};

// The lists whose rows have an ID, each with the key of this ID. Saved games and other rows refer to a row by its ID.
constexpr std::pair<std::string_view, std::string_view> IDS[] = {
    {"ArmUnitDataList", "ArmUnitType"},
    {"BuildingDataList", "BuildingType"},
    {"CategoryList", "CategoryID"},
    {"CharacterList", "ID"},
    {"EndConditionList", "ConditionID"},
    {"EventDataList", "EventID"},
    {"FormatDataList", "FID"},
    {"FormationDataList", "FormationID"},
    {"GuildBuildingDataList", "BuildingType"},
    {"GuildMarkDataList", "MarkID"},
    {"HeroItemDataList", "ItemID"},
    {"HeroSkillDataList", "SkillID"},
    {"HeroUnitDataList", "HeroID"},
    {"LevelDataList", "Level"},
    {"MissionDataList", "MissionID"},
    {"NPCList", "NPCID"},
    {"PositionList", "PositionID"},
    {"QuestDataList", "QuestID"},
    {"SceneDataList", "SceneID"},
    {"ShopItemCashDataList", "ShopItemID"},
    {"ShopItemDataList", "ShopItemID"},
    {"TechDataList", "TechType"},
    {"UserSymbolColorList", "SymbolColorID"},
    {"UserSymbolList", "SymbolID"},
    {"VIPDataList", "VIPID"},
    {"VisualNovelDataList", "VisualNovelID"},
    {"WeeklyDataList", "WeeklyID"},
    {"WeeklyEventDataList", "WeeklyEventID"},
};

bool IsOneOf(const auto& keys, std::string_view key)
{
    return std::ranges::find(keys, key) != std::end(keys);
}

// Whether some row has a number under this key, or a text in several languages, which becomes a number. `here` is the
// key of `value` itself.
bool HasNumber(const Json& value, std::string_view key, std::string_view here = {})
{
    if (value.IsNumber() || value.Has("English"))
        return here == key;
    if (value.IsList())
        return std::ranges::any_of(value.Items(), [&](const Json& item) { return HasNumber(item, key, here); });
    return value.IsObject() && std::ranges::any_of(value.Members(), [&](const Json::Member& member)
                                                   { return HasNumber(member.value, key, member.name); });
}

struct Translation
{
    Json Of(const Json& value, std::string_view key) const;
    Json OfString(const std::string& text, std::string_view key) const;
    Json OfList(const Json& list, std::string_view key) const;
    Json OfObject(const Json& object, std::string_view name) const;

    const Json& contents;
    std::string_view table;
    const std::function<Json(const Json& texts)>& ofText;
};

Json Translation::Of(const Json& value, std::string_view key) const
{
    if (value.IsList())
        return OfList(value, key);
    if (value.IsObject() && !value.Has("English"))
        return OfObject(value, key);
    if (value.IsString())
        return OfString(value.AsString(), key);
    const Json plain = value.IsObject() ? ofText(value) : value;
    if (plain.IsNumber() && IsOneOf(PLAIN_TEXTS, key))
        throw JsonError(Format("{0} must be a text in quotes", key));
    if (plain.GetKind() == Json::Kind::Bool && HasNumber(contents, key))
        throw JsonError(Format("{0} can't be {1}", key, plain.ToText()));
    return plain;
}

Json Translation::OfString(const std::string& text, std::string_view key) const
{
    if (const std::optional<int> number = NumberOfName(table, key, text))
        return *number;
    if (IsOneOf(PLAIN_TEXTS, key))
        return text;
    if (Text::ParseDouble(text))
        throw JsonError(Format("{0} needs no quotes: \"{1}\"", key, text));
    if (HasNumber(contents, key))
        throw JsonError(Format("{0} can't be \"{1}\"", key, text));
    return text;
}

Json Translation::OfList(const Json& list, std::string_view key) const
{
    const auto* known = std::ranges::find(IDS, key, [](const auto& entry) { return entry.first; });
    const std::string_view id = known == std::end(IDS) ? "" : known->second;
    Json translated = Json::List();
    std::set<int64_t> ids;
    for (const Json& row : list.Items())
    {
        if (!row.IsObject() || row.Members().empty())
        {
            translated.Add(Of(row, key));
            continue;
        }
        // What identifies the row in an error: its ID or, if it has none, the value that it begins with.
        const std::string name(id.empty() ? row.Members().front().name : id);
        try
        {
            const Json& added = translated.Add(Of(row, key));
            // One of the two probably has a wrong ID, and saved games would lose what has the right one.
            if (!id.empty() && !ids.insert(added[id].AsLong()).second)
                throw JsonError("two rows have this ID");
        }
        catch (const JsonError& error)
        {
            // If this value itself is wrong, the error names it already.
            if (std::string_view(error.what()).starts_with(name + " "))
                throw;
            throw JsonError(Format("{0} {1}: {2}", name, row[name].ToText(), error.what()));
        }
    }
    return translated;
}

Json Translation::OfObject(const Json& object, std::string_view name) const
{
    if (object.Has("Korean"))
        throw JsonError(Format("{0} has no English text", name));
    std::vector<Json::Member> members;
    for (const auto& [key, value] : object.Members())
    {
        if (key.ends_with("List") && !value.IsList())
            throw JsonError(key + " needs brackets: [ ]");
        members.push_back({key, Of(value, key)});
    }
    return Json(std::move(members));
}
} // namespace

std::optional<int> NumberOfName(std::string_view table, std::string_view key, std::string_view name)
{
    bool takesNames = false;
    for (const Use& use : Uses())
    {
        if (!IsOneOf(use.keys, key) || (!use.table.empty() && use.table != table))
            continue;
        if (const std::optional<int> number = use.names.Value(name))
            return number;
        takesNames = true;
        if (!use.table.empty())
            break;
    }
    if (takesNames)
        throw JsonError(Format("{0} can't be \"{1}\"", key, name));
    return std::nullopt;
}

Json Translated(const Json& contents, std::string_view table, const std::function<Json(const Json& texts)>& ofText)
{
    return Translation{contents, table, ofText}.Of(contents, {});
}
} // namespace LocalServer
