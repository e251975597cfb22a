#pragma once
// A corps: a commander, a flag, a formation and the heroes on its positions. A disbanded corps has no commander. Its
// flag stays reserved until `AssignRemainTime` is over.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"

#include <optional>

class Json;
class TerritoryData;
struct TerritoryHeroData;

struct HeroCorpsData
{
    enum class State
    {
        None = -1,
        Normal
    };
    using SectionBuffs = OrderedMap<GLEnum::ArmSectionType, float>;

    HeroCorpsData() = default;
    explicit HeroCorpsData(const Json& corps);

    State CorpsState() const { return m_MasterHiredID == -1 ? State::None : State::Normal; }
    // The time until the player can change the corps, or form it again if it is disbanded. Negative after that.
    TimeSpan AssignRemainTime() const;

    // Puts a hero on a free position. If the position is taken or the hero is already in the corps, nothing changes.
    void AddPositionData(int posID, int64_t hiredID);
    void RemovePositionData(int posID);
    void ClearPositionData() { m_PostionDataDict.Clear(); }

    // `IsCorpsHero` and `CorpsHiredIDList` include the commander. The list begins with the commander.
    bool IsCorpsHero(int64_t hiredID) const;
    std::vector<int64_t> CorpsHiredIDList() const;
    bool IsCorpsMaster(const TerritoryHeroData& hero) const;
    // The members who are neither exploring, nor dispatched, nor on a march.
    std::vector<Ptr<TerritoryHeroData>> HeroesHere(const TerritoryData& holding) const;
    // The average level of the members. Members without a record in the current holding are left out.
    int GetAvgLevel() const;

    // Computes the corps' bonus for each army section, where 0.1 is 10%. It raises the attack of the section's units,
    // or the load of transport units. The bonus is higher if the heroes suit the corps well (see `Goodness`).
    const SectionBuffs& GetSectionBuff() const;
    // The result of the last call of `GetSectionBuff`.
    const SectionBuffs& GetArmSectionBuffData() const { return m_ArmSectionBuffDict; }
    float GetArmSectionBuffData(GLEnum::ArmSectionType section) const { return m_ArmSectionBuffDict.Get(section); }
    // What the hero's stats would add to the section's bonus if the hero suited the corps perfectly.
    static float CalAppendStat(GLEnum::ArmSectionType section, const TerritoryHeroData& hero);

    // How well a hero suits a corps, from 0 to 1. `position` is empty for the commander. `fellows` are the members
    // other than the commander.
    static float Goodness(const TerritoryHeroData& hero, std::optional<GLEnum::HeroLikePosition> position,
                          const TerritoryHeroData& commander, const std::vector<Ptr<TerritoryHeroData>>& fellows);

    // Sorts disbanded corps last; the others by flag, commander and ID.
    int CompareTo(const HeroCorpsData& other) const;
    // Whether both records have the same corps ID, commander and members.
    bool Equals(const HeroCorpsData& other) const;
    int64_t GetHashCode() const { return m_CorpsID; }

    int64_t m_CorpsID = 0;
    int64_t m_MasterHiredID = -1;
    int m_CorpsFlagID = 0;
    GLEnum::HeroFormation m_FormationID = GLEnum::HeroFormation::NoFormation;
    DateTime m_CreatedTime;                     // when the player last formed, changed or disbanded the corps
    OrderedMap<int, int64_t> m_PostionDataDict; // hired IDs by position

private:
    mutable SectionBuffs m_ArmSectionBuffDict;
};
