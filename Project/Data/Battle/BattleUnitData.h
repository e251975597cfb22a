#pragma once
// The party behind one card of a replay: a stack of units, a side's heroes under their commander, or the wall. The
// replay wears it down.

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
    // Without heroes so far, not even the commander.
    static MutablePtr<BattleUnitData> Heroes(int commanderID);
    static MutablePtr<BattleUnitData> Units(const BattleLogCorpsData& corps, const ArmUnitData& unit);

    void AddBattleHeroData(const BattleLogHeroData& hero);
    void AddHeroProfileInfo(int heroID, BattleHeroAtlasInfo portrait);
    bool IsExistHero(int heroID) const;
    // Whether a blow by, or on, this hero or else this unit type is the party's.
    bool Holds(int heroID, int unitType) const
    {
        return heroID == -1 ? m_HeroID == -1 && m_ArmUnitType == unitType : IsExistHero(heroID);
    }
    // Turns the card to this hero. For a stranger the names are empty, and the card stays.
    BattleHeroAtlasInfo GetHeroProfileInfo(int heroID);
    BattleHeroAtlasInfo GetMainHeroProfileInfo() const { return m_HeroAtlasInfoDict.Get(m_CurMainHeroID); }

    // Gives what the hit took. When a hero falls, the card turns to the first who still stands.
    int64_t SetDamageData(const TurnAttackTargetData& hit);
    // Of the gauge: at most 1.
    float Progress() const;
    int CompareTo(const BattleUnitData& other) const { return Compare(m_Priority, other.m_Priority); }

    std::string m_Name;
    GLEnum::BattleUnitType m_BattleUnitType = GLEnum::BattleUnitType::None;
    GLEnum::ArmSectionType m_ArmSectionType = GLEnum::ArmSectionType::None;
    GLEnum::ArmAttackType m_ArmAttackType = GLEnum::ArmAttackType::Normal;
    int m_HeroID = -1; // the commander
    int m_ArmUnitType = -1;
    int64_t m_HP = 0; // of units: their count
    int64_t m_MaxHP = 0;
    int m_Priority = 0;
    std::vector<int> m_HeroIDList;

private:
    void CheckMainHeroProfile();

    OrderedMap<int, int64_t> m_HeroHPDict;
    OrderedMap<int, BattleHeroAtlasInfo> m_HeroAtlasInfoDict;
    int m_CurMainHeroID = -1;
};

// A side's units by section, as the replay wears them down.
class BattleArmInfoData
{
public:
    void InitAddArmUnit(GLEnum::ArmSectionType section, int64_t unitCount);
    // Losses are negative. A section that the side didn't bring takes none.
    void AddArmUnit(GLEnum::ArmSectionType section, int64_t value);
    int64_t GetArmUnitCount(GLEnum::ArmSectionType section) const { return m_ArmUnitTotalDict.Get(section); }
    int64_t GetTotalArmUnitCount() const;
    // The share that is left; 0 for a side without units.
    float GetTotalArmUnitProgress() const;

private:
    UnitsBySection m_ArmUnitTotalDict;
    int64_t m_StartCount = 0;
};
