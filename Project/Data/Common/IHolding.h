#pragma once
// An interface to the player's current holding. The code tables use it to sort and filter their records.

#include "Project/Data/GLEnum/Buildings.h"

struct ArmUnitData;
struct BuildingData;
struct TechnologyData;

// The state of one building, technology or kind of unit in a holding.
struct Standing
{
    GLEnum::BuildingStatus status = GLEnum::BuildingStatus::Completed; // `Completed` if no work is in progress
    bool canAdvance = false;                                           // the next level, or a drill, can begin
    int level = 0;

    // Sorts work in progress first, then what can begin now, then by level.
    int CompareTo(const Standing& other) const;
};

class IHolding
{
public:
    virtual ~IHolding() = default;

    virtual std::string Name() const = 0;
    virtual bool IsShrine() const = 0;
    virtual bool IsArmyBase() const { return false; }
    virtual Standing StandingOf(const BuildingData& building) const = 0;
    virtual Standing StandingOf(const TechnologyData& tech) const = 0;
    virtual Standing StandingOf(const ArmUnitData& unit) const = 0;
    virtual bool HasBuilding(GLEnum::BuildingType type) const = 0;
    // Whether the technology's view condition is met and its hide condition is not.
    virtual bool IsTechShown(const TechnologyData& tech) const = 0;
    // 0 if the holding doesn't have the hero.
    virtual int HeroLevel(int heroID) const = 0;
};

// Null before the player has a holding.
const IHolding* CurrentHolding();

template <class Record>
int CompareStanding(const Record& a, const Record& b)
{
    const IHolding* holding = CurrentHolding();
    return holding ? holding->StandingOf(a).CompareTo(holding->StandingOf(b)) : 0;
}
