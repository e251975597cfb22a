#pragma once

#include "Project/Data/Army/ArmCorpsData.h"

class TerritoryData;
struct TerritoryHeroData;

// Lets the player move units between a holding's pool and one hero, before the change is sent to the server. This
// object stores how many units the hero should have, not how many to move. So the result stays right if a reply changes
// the units of the pool or of the hero in the meantime.
class ArmUnitEdit
{
public:
    // The moved units get the buffs of this commander; -1 for none.
    ArmUnitEdit(Ptr<TerritoryData> holding, Ptr<TerritoryHeroData> hero, int64_t commanderHiredID = -1);

    const TerritoryData& Holding() const { return *m_TerritoryData; }
    // The hero without the edits. Read anew each time, since a reply may have replaced the hero's record.
    Ptr<TerritoryHeroData> Hero() const;

    bool IsChangeData() const { return !Gains().m_ArmUnitDict.IsEmpty(); }
    // The units of the pool, and those of the hero, after the edits.
    Ptr<ArmCorpsData> GetArmUnitList() const;
    Ptr<ArmCorpsData> GetHeroArmUnitList() const;
    // How many units of each type the edits add to the pool; negative for units that the hero gets.
    OrderedMap<int, int64_t> GetUnsetUnitList() const;
    int64_t HeroCount(int unitType) const;
    // How many units of this type the pool and the hero have together.
    int64_t MaxCount(int unitType) const;
    int64_t AttackPoint() const;
    int64_t MovingPoint() const;

    // These functions change how many units the hero should have, up to `MaxCount` of each type.
    void SetHeroCount(int unitType, int64_t count);
    void AssignAll();
    void ApplyPreset(const OrderedMap<int, int64_t>& preset);
    void ReleaseAll() { ApplyPreset({}); }
    // Call this after other heroes have given units to the hero. Otherwise, the edit would take these units away again.
    // `before` contains the units that the hero had before the gift.
    void KeepHandedOver(const OrderedMap<int, int64_t>& before);

private:
    std::vector<int> UnitTypes() const;
    // How many units of each type the hero gets. Negative for units that the hero gives back to the holding.
    ArmCorpsTempData Gains() const;

    Ptr<TerritoryData> m_TerritoryData;
    Ptr<TerritoryHeroData> m_Hero;
    int64_t m_CommanderHiredID;
    OrderedMap<int, int64_t> m_Wanted;
};
