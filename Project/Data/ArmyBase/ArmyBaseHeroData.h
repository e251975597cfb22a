#pragma once

#include "Project/Data/Common/Record.h"

struct TerritoryHeroData;
struct HeroUnitData;

// One of the player's heroes who is stationed at an army base.
struct ArmyBaseHeroData
{
    std::string ArmyBaseCapitalName() const { return FormatText(m_ArmyBaseCapitalNameFmID); }
    std::string LandName() const { return FormatText(m_LandNameFmID); }
    std::string AddrString() const;

    int CompareTo(const ArmyBaseHeroData& other) const;
    // Whether both records are about the same hero at the same base.
    bool Equals(const ArmyBaseHeroData& other) const;
    int GetHashCode() const { return int(m_HeroHiredID ^ (m_HeroHiredID >> 32)); }

    int64_t m_HeroHiredID = 0;
    Ptr<TerritoryHeroData> m_HeroUnitData; // null if the holding doesn't have the hero
    int64_t m_TerritoryID = 0;
    int m_WorldID = 0;
    int m_WorldAddress = 0;
    int64_t m_KingdomID = 0;
    int64_t m_KingdomAddress = 0;
    int m_LandID = 0;
    GLEnum::KingdomLandType m_LandType{};
    std::string m_ArmyBaseCapitalNameFmID;
    std::string m_LandNameFmID;
};

// A hero who can be chosen as the lord of an army base. The hero may belong to another player.
struct ArmyBaseOtherUserData
{
    bool Equals(const ArmyBaseOtherUserData& other) const { return m_HeroHiredID == other.m_HeroHiredID; }
    int GetHashCode() const { return int(m_HeroHiredID ^ (m_HeroHiredID >> 32)); }

    Ptr<HeroUnitData> m_HeroData;
    int m_HeroID = 0;
    int m_HeroLevel = 0;
    std::string m_UserNickName;
    bool m_IsLord = false;
    bool m_IsActionFlag = false; // out on a march
    int64_t m_HeroHiredID = 0;
    int64_t m_CorpsID = 0;
    int m_CorpsFlagID = 0;
    int64_t m_ArmUnitCount = 0;
};
