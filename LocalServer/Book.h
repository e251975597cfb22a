// The rows of the code tables (see `CodeTables`) as C++ types. Their members have the names of the tables' keys. Keys
// that no rule of the server needs are left out.
#pragma once

#include "Engine/Data/Json.h"
#include "LocalServer/State/Lord.h"
#include "Project/Data/GLEnum/Army.h"

#include <memory>
#include <typeindex>

namespace LocalServer
{
class CodeTables;

struct Reward
{
    Resource RewardType = Resource::None;
    int64_t RewardCount = 0;
    // The ID of the unit type, the item or the hero.
    int RewardTarget = -1;
    int ReplaceTarget = -1;
    RECORD(Reward, RewardType, RewardCount, RewardTarget, ReplaceTarget)
};

// What a weekly event can raise. These must be amounts that only the server computes, since the client doesn't know the
// bonuses.
NAMED_ENUM(Bonus, Loot, Profit, Experience);

struct EffectRow
{
    BuffEffectType EffectType = BuffEffectType::None;
    double EffectValue = 0;
    // The fields below are only used for items and formations.
    std::vector<int> EffectArmUnitList;
    HeroItemEffectCategory EffectCategory = HeroItemEffectCategory::None;
    int EquipEffectType = 0;
    int CollaboHeroID = -1;
    double CollaboEffectValue = 0;
    OPTIONAL_FIELDS(EffectType, EffectValue, EffectArmUnitList, EffectCategory, EquipEffectType, CollaboHeroID,
                    CollaboEffectValue)
};

// What a building's level, a technology or a unit requires.
struct Requirements
{
    int Prosperity = 0;
    std::map<BuildingType, int> Buildings;
    std::map<TechnologyType, int> Arts;
};

using Weights = std::array<float, STAT_COUNT>;

struct LevelRow
{
    int64_t ReqTime = 0;
    int Prosperity = 0;
    std::vector<EffectRow> EffectList;
    OPTIONAL_FIELDS(ReqTime, Prosperity, EffectList)
    Price Cost;
    Requirements Requires;
};

struct BuildingRow
{
    TerritoryLandType LandType = TerritoryLandType::None;
    int MaxLevel = 0;
    // A hero assigned to the building increases this effect by the weighted sum of the hero's stats, divided by
    // `StatDivCoef`.
    BuffEffectType StatEffectType = BuffEffectType::None;
    float StatDivCoef = 0;
    OPTIONAL_FIELDS(LandType, MaxLevel, StatEffectType, StatDivCoef)
    Weights StatWeights{};
    std::map<int, LevelRow> Levels;
};

// A technology. The cost and the time are those of the first level. Each level adds the effects once more.
struct ArtRow
{
    int MaxLevel = 0;
    int64_t ReqTime = 0;
    float ResIncRate = 0;
    float TimeIncRate = 0;
    std::vector<EffectRow> EffectList;
    std::vector<int> EffecteeArmUnitList;
    OPTIONAL_FIELDS(MaxLevel, ReqTime, ResIncRate, TimeIncRate, EffectList, EffecteeArmUnitList)
    Price Cost;
    Requirements Requires;
};

struct UnitRow
{
    ArmSectionType ArmSection = ArmSectionType::None;
    ArmCategoryType ArmCategory = ArmCategoryType::None;
    ArmAttackType AttackType = ArmAttackType::Normal;
    int HitPoint = 0, AttackUnitPoint = 0, AttackWallPoint = 0;
    int LightArmorPoint = 0, HeavyArmorPoint = 0, MagicArmorPoint = 0;
    int MovingPoint = 0, ConvoyPoint = 0, BattleReqFood = 0;
    BuildingType DrillBuildingType = BuildingType::None;
    float DrillReqTime = 0;
    int DrillExpPoint = 0;
    OPTIONAL_FIELDS(ArmSection, ArmCategory, AttackType, HitPoint, AttackUnitPoint, AttackWallPoint, LightArmorPoint,
                    HeavyArmorPoint, MagicArmorPoint, MovingPoint, ConvoyPoint, BattleReqFood, DrillBuildingType,
                    DrillReqTime, DrillExpPoint)
    Price Cost;
    Requirements Requires;
};

struct HeroRow
{
    struct SkillSlot
    {
        int SkillID = 0, SlotID = 0, HeroLevel = 0;
        OPTIONAL_FIELDS(SkillID, SlotID, HeroLevel)
    };

    struct ItemSlot
    {
        int SlotID = 0;
        GLEnum::ItemType ItemType = GLEnum::ItemType::None;
        OPTIONAL_FIELDS(SlotID, ItemType)
    };

    int Grade = 0;
    int RegionType = 0;
    ArmSectionType ArmSection = ArmSectionType::None;
    ArmAttackType AttackType = ArmAttackType::Normal;
    HeroLikePosition LikePosition = HeroLikePosition::None;
    int Formation = 0;
    int ProCourage = 0, ProIntellect = 0;
    int HitPoint = 0, AttackPoint = 0, LightArmorPoint = 0, HeavyArmorPoint = 0, MagicArmorPoint = 0;
    int MovingPoint = 0, ConvoyPoint = 0, BattleReqFood = 0;
    int64_t ExpPoint = 0;
    float ExpIncRate = 0;
    int EvolveQuestID = -1;
    int64_t NameFmID = 0;
    std::vector<HeroSectionType> ComingSectionList;
    std::vector<SkillSlot> SkillList;
    std::vector<ItemSlot> ItemList;
    OPTIONAL_FIELDS(Grade, RegionType, ArmSection, AttackType, LikePosition, Formation, ProCourage, ProIntellect,
                    HitPoint, AttackPoint, LightArmorPoint, HeavyArmorPoint, MagicArmorPoint, MovingPoint, ConvoyPoint,
                    BattleReqFood, ExpPoint, ExpIncRate, EvolveQuestID, NameFmID, ComingSectionList, SkillList,
                    ItemList)
    Stats BasicStats{};
};

struct SkillRow
{
    HeroSkillType SkillType = HeroSkillType::None;
    // All levels of a skill have the same number here, for instance "Green Thumb I" and "Green Thumb II". A dummy
    // skill, which marks an empty skill slot, has the number of the slot.
    int SkillTransType = 0;
    BuildingType DeployBuilding = BuildingType::None;
    std::vector<EffectRow> EffectList;
    std::vector<int> EffectArmUnitList;
    // If below 1: the chance that the skill raises the damage of a blow of its hero, in addition to its usual effect.
    double Probability = 1;
    OPTIONAL_FIELDS(SkillType, SkillTransType, DeployBuilding, EffectList, EffectArmUnitList, Probability)
};

struct ItemRow
{
    GLEnum::ItemCategory ItemCategory = GLEnum::ItemCategory::None;
    GLEnum::ItemType ItemType = GLEnum::ItemType::None;
    ItemGrade Grade = ItemGrade::Normal;
    std::vector<EffectRow> EffectList;
    OPTIONAL_FIELDS(ItemCategory, ItemType, Grade, EffectList)
};

struct FormationRow
{
    struct Position
    {
        int PositionID = 0;
        // The kind of units that get a bonus from the hero in this position.
        ArmSectionType ArmSection = ArmSectionType::None;
        // The bonus is higher if this is the hero's `LikePosition`.
        HeroLikePosition PostionType = HeroLikePosition::None;
        OPTIONAL_FIELDS(PositionID, ArmSection, PostionType)
    };

    std::vector<EffectRow> EffectList;
    std::vector<Position> PositionList;
    OPTIONAL_FIELDS(EffectList, PositionList)
};

struct ShopRow
{
    ShopItemType ItemType = ShopItemType::None;
    ShopItemRangeType ItemRange = ShopItemRangeType::None;
    double ItemCount = 0;
    int64_t DurationTime = 0;
    OPTIONAL_FIELDS(ItemType, ItemRange, ItemCount, DurationTime)
};

class Book
{
public:
    explicit Book(CodeTables& tables);
    ~Book();

    // Tables that only a few rules need. `T` is built from the `CodeTables` when it is first asked for.
    template <class T>
    const T& Chapter() const
    {
        std::shared_ptr<const void>& chapter = m_Chapters[typeid(T)];
        if (!chapter)
            chapter = std::make_shared<const T>(m_Tables);
        return *static_cast<const T*>(chapter.get());
    }

    // The management table, and Data/Rules.json with the server's own numbers, which the client never sees.
    Json manage;
    Json rules;

    std::map<BuildingType, BuildingRow> buildings;
    std::map<TechnologyType, ArtRow> arts;
    std::map<int, UnitRow> units;
    std::map<int, HeroRow> heroes;
    std::map<int, SkillRow> skills;
    std::map<int, ItemRow> items;
    std::map<HeroFormation, FormationRow> formations;
    std::map<int, ShopRow> shop;

    std::map<std::pair<ArmSectionType, HeroStatCoefType>, Weights> statWeights;
    // What a level of enchantment adds, by EquipEffectType.
    std::map<int, float> enchantRates;
    std::vector<EffectRow> primaryEffects;
    // How much all weekly events of a season together raise each `Bonus`: 0.1 is a tenth more.
    std::map<EventSeasonType, std::map<Bonus, double>> seasonBonuses;
    // The effects of each VIP level. The key is the number of VIP points that the level needs.
    std::map<int64_t, std::map<VIPBuffEffectType, double>> vipLevels;

private:
    CodeTables& m_Tables;
    mutable std::map<std::type_index, std::shared_ptr<const void>> m_Chapters;
};
} // namespace LocalServer
