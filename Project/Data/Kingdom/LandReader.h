#pragma once
// Reads a land from a reply. Each function reads some of the land's keys, since few replies have all of them. If the
// reply describes two lands, the keys of each land begin with a prefix, such as "S_".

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

    // Reads the keys that every land has, such as the holder's ID, the name, the lord hero, the shield and the
    // position.
    const LandReader& Holding() const;
    const LandReader& Holder() const;
    const LandReader& Guild() const;
    const LandReader& Family() const;
    const LandReader& Value() const;
    // The holder's mark and flag. `owner` is a prefix of their keys, such as "User" in "UserMarkID".
    const LandReader& Symbol(const std::string& owner = {}) const;

private:
    const Json& m_Data;
    KingdomLandData& m_Land;
    std::string m_Prefix;
};
