#pragma once
// The groups of keys in which replies describe a land. Each kind of list carries some of them; a march carries two
// lands, and tells them apart by a prefix.

#include <string>

class Json;
struct KingdomHeader;
struct KingdomLandData;

class LandReader
{
public:
    LandReader(const Json& data, KingdomLandData& land, std::string prefix = {})
        : m_Data(data), m_Land(land), m_Prefix(std::move(prefix))
    {
    }

    static KingdomHeader ReadKingdom(const Json& data, const std::string& prefix = {});

    // What is told of every land: its holding, its lord hero, its shield and where it lies.
    const LandReader& Holding() const;
    const LandReader& Holder() const;
    const LandReader& Guild() const;
    const LandReader& Family() const;
    const LandReader& Value() const;
    // The holder's mark and flag; `owner` begins each of the four keys.
    const LandReader& Symbol(const std::string& owner = {}) const;

private:
    const Json& m_Data;
    KingdomLandData& m_Land;
    std::string m_Prefix;
};
