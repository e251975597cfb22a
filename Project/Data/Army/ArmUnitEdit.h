#pragma once

#include "Project/Data/Army/ArmCorpsData.h"

class TerritoryData;
struct TerritoryHeroData;

// Units that are being moved between a holding's pool and one hero, and are not sent yet. Only how many the hero is to
// have is kept, so pool and hero add up to what the holding has, whatever arrives meanwhile, and what has been saved
// without a reply is not moved again.
class ArmUnitEdit
{
public:
    // The commander is the one whose buffs the moved units get; -1 for none.
    ArmUnitEdit(Ptr<TerritoryData> holding, Ptr<TerritoryHeroData> hero, int64_t commanderHiredID = -1);

    const TerritoryData& Holding() const { return *m_TerritoryData; }
    // As he is saved. A reply may have replaced his record.
    Ptr<TerritoryHeroData> Hero() const;

    bool IsChangeData() const { return !Gains().m_ArmUnitDict.IsEmpty(); }
    // Both after the edits.
    Ptr<ArmCorpsData> GetArmUnitList() const;
    Ptr<ArmCorpsData> GetHeroArmUnitList() const;
    // What the pool gains by them; negative where it gives.
    OrderedMap<int, int64_t> GetUnsetUnitList() const;
    int64_t HeroCount(int unitType) const;
    // Pool and hero together.
    int64_t MaxCount(int unitType) const;
    int64_t AttackPoint() const;
    int64_t MovingPoint() const;

    // Each takes no more than there is.
    void SetHeroCount(int unitType, int64_t count);
    void AssignAll();
    void ApplyPreset(const OrderedMap<int, int64_t>& preset);
    void ReleaseAll() { ApplyPreset({}); }
    // What he has been handed since he had these units, by those who joined his legion, comes on top of what he gets.
    void KeepHandedOver(const OrderedMap<int, int64_t>& before);

private:
    std::vector<int> UnitTypes() const;
    // The hero's; negative where he gives.
    ArmCorpsTempData Gains() const;

    Ptr<TerritoryData> m_TerritoryData;
    Ptr<TerritoryHeroData> m_Hero;
    int64_t m_CommanderHiredID;
    OrderedMap<int, int64_t> m_Wanted;
};
