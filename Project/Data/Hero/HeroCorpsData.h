#pragma once
// A corps: a commander, a flag, a formation and the heroes on its positions. A disbanded corps has no commander, and
// keeps its flag until it may be assigned again.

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
    // Until it may be assigned again; negative after that.
    TimeSpan AssignRemainTime() const;

    // A position holds one hero, a hero holds one position, and the commander holds none.
    void AddPositionData(int posID, int64_t hiredID);
    void RemovePositionData(int posID);
    void ClearPositionData() { m_PostionDataDict.Clear(); }

    // The commander is a member too, and the first of the list.
    bool IsCorpsHero(int64_t hiredID) const;
    std::vector<int64_t> CorpsHiredIDList() const;
    bool IsCorpsMaster(const TerritoryHeroData& hero) const;
    // Those who would march with it now: a total patrol may have taken some along.
    std::vector<Ptr<TerritoryHeroData>> HeroesHere(const TerritoryData& holding) const;
    // Of the members that the current holding has.
    int GetAvgLevel() const;

    // What the corps adds to the attack of each section that it fields, and to the load of its transport: 0.1 is 10%.
    // It grows with the heroes' stats and with how well they suit their positions and one another.
    const SectionBuffs& GetSectionBuff() const;
    // As it was last computed.
    const SectionBuffs& GetArmSectionBuffData() const { return m_ArmSectionBuffDict; }
    float GetArmSectionBuffData(GLEnum::ArmSectionType section) const { return m_ArmSectionBuffDict.Get(section); }
    // What a hero in full harmony would add to the section.
    static float CalAppendStat(GLEnum::ArmSectionType section, const TerritoryHeroData& hero);

    // How well a hero suits a corps, from 0 to 1. The commander has no position; `fellows` stand on the positions.
    static float Goodness(const TerritoryHeroData& hero, std::optional<GLEnum::HeroLikePosition> position,
                          const TerritoryHeroData& commander, const std::vector<Ptr<TerritoryHeroData>>& fellows);

    // Disbanded ones last; then by flag, commander and ID.
    int CompareTo(const HeroCorpsData& other) const;
    // The same ID, commander and members.
    bool Equals(const HeroCorpsData& other) const;
    int64_t GetHashCode() const { return m_CorpsID; }

    int64_t m_CorpsID = 0;
    int64_t m_MasterHiredID = -1;
    int m_CorpsFlagID = 0;
    GLEnum::HeroFormation m_FormationID = GLEnum::HeroFormation::NoFormation;
    DateTime m_CreatedTime;                     // of its last assignment
    OrderedMap<int, int64_t> m_PostionDataDict; // hired IDs by position

private:
    mutable SectionBuffs m_ArmSectionBuffDict;
};
