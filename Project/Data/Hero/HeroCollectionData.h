#pragma once
// One step of a hero collection, reached when all its heroes have the step's level.

#include "Project/Data/Common/Record.h"

struct HeroUnitData;

struct HeroCollectionData
{
    explicit HeroCollectionData(const TableRow& row);

    std::string Title() const { return FormatText(m_TitleFmID); }
    // The heroes of the collection, sorted by `HeroUnitData::CompareTo`.
    std::vector<Ptr<HeroUnitData>> GetCollectionHeroList() const;
    // Sorts unfinished collections first, then by type and step.
    int CompareTo(const HeroCollectionData& other) const;
    bool Equals(const HeroCollectionData& other) const { return CompareTo(other) == 0; }
    int GetHashCode() const { return m_CollectionType ^ m_CollectionStep; }

    int m_CollectionType = 0;
    int m_CollectionStep = 0;
    int64_t m_TitleFmID = 0;
    int m_LevelLimit = 0;
    int m_CollectPoint = 0;
    bool m_Complete = false; // true in the last step's record if the player has collected the rewards of all steps
};
