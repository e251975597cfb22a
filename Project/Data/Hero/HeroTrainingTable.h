#pragma once
// The gold and items that the player pays for using a drill card on a hero. They depend on the hero's grade and level.
// The table is in Resources/table/hero_training.json.

#include "Engine/Data/JsonRecord.h"

#include <optional>

class TerritoryData;
struct HeroUnitData;

class HeroTrainingTable
{
public:
    struct LevelData
    {
        int level = 0;
        int64_t gold = 0;
        int item_id = 0; // 0 for none
        int item_count = 0;
        JSON_FIELDS(level, gold, item_id, item_count)
    };
    struct GradeData
    {
        int grade = 0;
        std::vector<LevelData> levels;
        JSON_FIELDS(grade, levels)
    };
    // The lists are indexed by grade and by level. Both start at 1, so the first element of each list isn't used.
    struct Table
    {
        std::string name;
        std::vector<GradeData> grades;
        JSON_FIELDS(name, grades)
    };

    HeroTrainingTable();
    static const HeroTrainingTable& Inst();

    bool InValidRange(int heroGrade, int heroLevel) const;
    // The cost of using one drill card on a hero of this grade and level. Empty if the table has no such row. The gold
    // is the table's value times a factor that the server sets.
    std::optional<LevelData> GetResourcePerTraining(int heroGrade, int heroLevel) const;

private:
    Table m_Table;
};

// The result and the cost of using several drill cards on a hero. The hero may reach a new level with each card, which
// changes the cost of the next card.
struct DrillPlan
{
    struct ItemCountInfo
    {
        int id = 0;
        int count = 0;
    };
    enum class LIMIT_CAUSE
    {
        CARD,
        GOLD,
        ITEM,
        LEVEL
    };
    struct Limit
    {
        int cards = 0;
        LIMIT_CAUSE cause = LIMIT_CAUSE::CARD;
    };

    // Computes the result of using `cardCount` cards. Stops early at a level for which the table has no cost.
    DrillPlan(const HeroUnitData& hero, int cardCount);
    // The highest number of cards that can be used on the hero now, and what limits it.
    static Limit LimitFor(const HeroUnitData& hero, const TerritoryData& holding);

    int level = 0;
    int64_t expPoint = 0;
    int64_t gainedExp = 0;
    int64_t gold = 0;
    std::vector<ItemCountInfo> items; // the items that the player pays

private:
    bool AddCard(const HeroUnitData& hero);
};
