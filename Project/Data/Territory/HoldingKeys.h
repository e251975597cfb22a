#pragma once
// Reads values of a holding from a reply. The reply may contain the whole holding or only a part of it.

#include "Engine/Core/DateTime.h"
#include "Engine/Data/Json.h"

class TerritoryData;
struct ArmUnitDrillData;
struct TechResearchData;
struct TerritoryLandData;

// Reads the value of a key into a field, converted to the type of the field. If the key is missing, the field doesn't
// change.
class HoldingKeys
{
public:
    explicit HoldingKeys(const Json& row) : m_Row(row) {}

    // Logs a warning if the key is missing, unless the server has refused the request.
    template <class T>
    void Read(std::string_view key, T& field) const
    {
        const Json* value = Find(key);
        if (!value)
            return;
        if constexpr (std::same_as<T, std::string>)
            field = value->AsString();
        else if constexpr (std::floating_point<T>)
            field = T(value->AsDouble());
        else if constexpr (std::same_as<T, bool>)
            field = value->AsLong() > 0;
        else
            field = T(value->AsLong());
    }
    void Read(std::string_view key, DateTime& field) const;

    void ReadPlace(TerritoryData& holding) const;
    void ReadStocks(TerritoryData& holding) const;
    void ReadConstruction(TerritoryLandData& land) const;
    void ReadResearch(TechResearchData& research) const;
    void ReadDrill(ArmUnitDrillData& drill) const;

private:
    const Json* Find(std::string_view key) const;

    const Json& m_Row;
};
