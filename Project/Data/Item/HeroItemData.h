#pragma once
// An item: equipment for heroes, something to use, or material.

#include "Project/Data/Common/Record.h"

struct HeroItemData
{
    static constexpr int64_t MAX_COUNT = 999'999'999;

    struct EffectData
    {
        explicit EffectData(const TableRow& row);

        std::string Description() const { return FormatText(m_DescriptionFmID); }
        // The description with its values filled in.
        std::string EnchantDescription(int enchantLevel) const;
        double EnchantFactor(int enchantLevel) const;
        double CollaboHeroEffectValue(int64_t heroID) const;
        bool HasEffecteeData(int unitType) const;

        int m_EquipEffectType = 0;
        GLEnum::BuffEffectType m_BuffEffectType{};
        GLEnum::HeroItemEffectCategory m_HeroItemEffectCategory{};
        double m_EffectValue = 0;
        int m_CollaboHeroID = 0; // the hero who also gets m_CollaboEffectValue; negative for none
        double m_CollaboEffectValue = 0;
        int64_t m_DescriptionFmID = 0;
        float m_Correction = 0; // the description shows the effect's value times this factor
        bool m_PercentFlag = false;
        std::vector<int> m_EffectArmUnitList;
    };

    // What using the item gives. The meaning of the values depends on the item's type.
    struct RewardData
    {
        explicit RewardData(const TableRow& row);

        int m_RewardVal1 = 0;
        int64_t m_RewardVal2 = 0;
        int m_RewardVal3 = 0;
        int m_RewardVal4 = 0;
    };

    struct EquipEffectData
    {
        explicit EquipEffectData(const TableRow& row);

        int m_EquipEffectType = 0;
        float m_EnchantIncRate = 0;
        std::string m_ProfileSpriteName;
    };

    // The cost and the chance of reaching this enchant level, for items of one grade.
    struct EnchantData
    {
        explicit EnchantData(const TableRow& row);

        int m_EnchantValue = 0;
        GLEnum::ItemGrade m_Grade{};
        int m_ReqEssence = 0;
        float m_Probability = 0;
        int m_PlusReqDiamond = 0;
        float m_PlusProbability = 0;
    };

    // One line of text about a reward that the player gets by using an item.
    struct RewardResult
    {
        static constexpr int64_t MAX_COUNT = 9'999'999;

        std::string Description() const;

        GLEnum::ItemRewardItemType m_ItemType{};
        GLEnum::ItemRewardPosition m_PositionType{};
        std::string m_RewardTitle;
        int64_t m_RewardValue = 0;
        bool m_IsTimeType = false; // the value is in seconds
    };

    explicit HeroItemData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    // The resource that enchanting the item costs, and that breaking it yields.
    GLEnum::ItemEnchantResourceType ItemEnchantResourceType() const;
    // What using the item gives, in one line for each reward. Resources with the same amount may share a line.
    std::vector<RewardResult> RewardDescList() const;
    std::string RewardDesciption() const;
    // Like `RewardDesciption`, but if using the item gives nothing, the text says that the item itself is in the
    // warehouse now.
    std::string RewardItemDesciption() const;
    // The popup with the item's rewards also shows a tip. Returns the index of the tip that suits the first reward.
    int TipIndex() const;
    // Sorts by category, type, grade, attribute, name and ID.
    int CompareTo(const HeroItemData& other) const;

    int m_ItemID = 0;
    GLEnum::ItemCategory m_ItemCategory{};
    GLEnum::ItemType m_ItemType{};
    GLEnum::ItemGrade m_ItemGrade{};
    GLEnum::ItemAttribute m_ItemAttribute{};
    int m_Value = 0;
    int64_t m_NameFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    std::vector<Ptr<EffectData>> m_EffectList;
    std::vector<Ptr<RewardData>> m_RewardList;
};
