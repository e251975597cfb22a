#pragma once
// Reads values of a holding from a reply. The reply may contain the whole holding or only a part of it.

#include "Project/Data/Common/ReplyReading.h"

class TerritoryData;
struct ArmUnitDrillData;
struct TechResearchData;
struct TerritoryLandData;

class HoldingKeys
{
public:
    explicit HoldingKeys(const Json& row) : m_Row(row) {}

    // Reads the value of a key into a field.
    template <class T>
    void Read(std::string_view key, T& field) const
    {
        field = NewValue(m_Row, key, field);
    }

    void ReadPlace(TerritoryData& holding) const;
    void ReadStocks(TerritoryData& holding) const;
    void ReadConstruction(TerritoryLandData& land) const;
    void ReadResearch(TechResearchData& research) const;
    void ReadDrill(ArmUnitDrillData& drill) const;

private:
    const Json& m_Row;
};
