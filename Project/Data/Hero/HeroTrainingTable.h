#pragma once
// What a drill card costs beside itself, by the hero's grade and level: Resources/table/hero_training.json.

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
    // Grades and levels are found by their places; the first of each is not used.
    struct Table
    {
        std::string name;
        std::vector<GradeData> grades;
        JSON_FIELDS(name, grades)
    };

    HeroTrainingTable();
    static const HeroTrainingTable& Inst();

    bool InValidRange(int heroGrade, int heroLevel) const;
    // With the server's factor on the gold; none outside the table.
    std::optional<LevelData> GetResourcePerTraining(int heroGrade, int heroLevel) const;

private:
    Table m_Table;
};

// Cards spent on a hero one after the other, each at the level that the last has left him at.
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

    // As far as the table goes.
    DrillPlan(const HeroUnitData& hero, int cardCount);
    // The most cards that can be spent on him now, and why no more.
    static Limit LimitFor(const HeroUnitData& hero, const TerritoryData& holding);

    int level = 0;
    int64_t expPoint = 0;
    int64_t gainedExp = 0;
    int64_t gold = 0;
    std::vector<ItemCountInfo> items; // in the order of their first use

private:
    bool AddCard(const HeroUnitData& hero);
};
