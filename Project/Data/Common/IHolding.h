#pragma once
// What the tables' lists and orders ask of the holding that the player looks at.

#include "Project/Data/GLEnum/Buildings.h"

struct ArmUnitData;
struct BuildingData;
struct TechnologyData;

// How far a holding is with one building, technology or kind of unit.
struct Standing
{
    GLEnum::BuildingStatus status = GLEnum::BuildingStatus::Completed; // also when it was never begun
    bool canAdvance = false;                                           // all is there for the next level, or a drill
    int level = 0;

    // Work under way first, then what can be begun now, then the lower level.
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
    // Its view condition is met and its hide condition is not.
    virtual bool IsTechShown(const TechnologyData& tech) const = 0;
    // 0 when the hero is not there.
    virtual int HeroLevel(int heroID) const = 0;
};

// None before the player has one.
const IHolding* CurrentHolding();

// All stand alike without a holding.
template <class Record>
int CompareStanding(const Record& a, const Record& b)
{
    const IHolding* holding = CurrentHolding();
    return holding ? holding->StandingOf(a).CompareTo(holding->StandingOf(b)) : 0;
}
