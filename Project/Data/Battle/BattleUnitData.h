#pragma once
// What one card of a replay shows: a stack of units, a side's heroes under their commander, or the wall. The replay
// reduces the card's hit points.

#include "Project/Data/Battle/BattleRecords.h"

struct ArmUnitData;

struct BattleUnitData
{
    struct BattleHeroAtlasInfo
    {
        std::string AtlasName;
        std::string SpriteName;
    };

    static MutablePtr<BattleUnitData> Wall(int hitPoint);
    // Makes an empty card for a side's heroes. Add every hero with `AddBattleHeroData`, including the commander.
    static MutablePtr<BattleUnitData> Heroes(int commanderID);
    static MutablePtr<BattleUnitData> Units(const BattleLogCorpsData& corps, const ArmUnitData& unit);

    void AddBattleHeroData(const BattleLogHeroData& hero);
    void AddHeroProfileInfo(int heroID, BattleHeroAtlasInfo portrait);
    bool IsExistHero(int heroID) const;
    // Whether this card on the battle screen is for this hero or, if `heroID` is -1, for this unit type.
    bool Holds(int heroID, int unitType) const
    {
        return heroID == -1 ? m_HeroID == -1 && m_ArmUnitType == unitType : IsExistHero(heroID);
    }
    // Returns the hero's portrait, and makes the card show this hero. If the card doesn't contain the hero, returns an
    // empty record and doesn't change the card.
    BattleHeroAtlasInfo GetHeroProfileInfo(int heroID);
    BattleHeroAtlasInfo GetMainHeroProfileInfo() const { return m_HeroAtlasInfoDict.Get(m_CurMainHeroID); }

    // Applies the hit, and returns the hit points or units that it took. When a hero falls, the card shows the first
    // hero who still stands.
    int64_t SetDamageData(const TurnAttackTargetData& hit);
    // How full the card's gauge is: at most 1.
    float Progress() const;
    int CompareTo(const BattleUnitData& other) const { return Compare(m_Priority, other.m_Priority); }

    std::string m_Name;
    GLEnum::BattleUnitType m_BattleUnitType = GLEnum::BattleUnitType::None;
    GLEnum::ArmSectionType m_ArmSectionType = GLEnum::ArmSectionType::None;
    GLEnum::ArmAttackType m_ArmAttackType = GLEnum::ArmAttackType::Normal;
    int m_HeroID = -1; // the commander
    int m_ArmUnitType = -1;
    int64_t m_HP = 0; // for units: their count
    int64_t m_MaxHP = 0;
    int m_Priority = 0;
    std::vector<int> m_HeroIDList;

private:
    void CheckMainHeroProfile();

    OrderedMap<int, int64_t> m_HeroHPDict;
    OrderedMap<int, BattleHeroAtlasInfo> m_HeroAtlasInfoDict;
    int m_CurMainHeroID = -1;
};

// How many units of each section a side still has while the replay runs.
class BattleArmInfoData
{
public:
    void InitAddArmUnit(GLEnum::ArmSectionType section, int64_t unitCount);
    // Adds `value` units to the section; negative for losses. Does nothing if the side has no such section.
    void AddArmUnit(GLEnum::ArmSectionType section, int64_t value);
    int64_t GetArmUnitCount(GLEnum::ArmSectionType section) const { return m_ArmUnitTotalDict.Get(section); }
    int64_t GetTotalArmUnitCount() const;
    // The share of the units that is left; 0 for a side without units.
    float GetTotalArmUnitProgress() const;

private:
    UnitsBySection m_ArmUnitTotalDict;
    int64_t m_StartCount = 0;
};
