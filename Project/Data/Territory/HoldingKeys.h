#pragma once
// The groups of single values that come both with a whole holding and with the replies about one piece of it.

#include "Engine/Core/DateTime.h"
#include "Engine/Data/Json.h"

class TerritoryData;
struct ArmUnitDrillData;
struct TechResearchData;
struct TerritoryLandData;

// Reads keys into fields, by the type of the field. A field whose key is missing stays as it is.
class HoldingKeys
{
public:
    // A missing key warns, unless the reply is a refusal.
    explicit HoldingKeys(const Json& row) : m_Row(row) {}

    // One of its own result codes is not 0.
    static bool IsRefusal(const Json& reply);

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
