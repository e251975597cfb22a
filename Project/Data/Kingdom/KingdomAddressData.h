#pragma once
// The last places that the player has opened by address. They are saved in the settings, for each server.

#include "Engine/Core/Ptr.h"
#include "Engine/Data/JsonRecord.h"
#include "Project/Data/GLEnum.h"
#include "Project/Global/DisplayText.h"

struct KingdomData;
struct KingdomLandData;

// The address of a world, of a kingdom in it, or of a land in that kingdom. Parts that aren't given are -1.
struct MapAddress
{
    bool IsWorld() const { return m_AddrKingdom == -1; }
    bool IsLand() const { return m_AddrTerritory != -1; }
    bool operator==(const MapAddress&) const = default;
    bool Equals(const MapAddress& other) const { return *this == other; }
    int64_t GetHashCode() const { return m_AddrKingdom; }

    int m_AddrWorld = 0;
    int64_t m_AddrKingdom = -1;
    int m_AddrTerritory = -1;
};

struct KingdomAddressData
{
    static constexpr size_t MAX_SAVE_LIST = 5;

    struct Address : MapAddress
    {
        // The place's name in the current language; a name that was saved as plain text stays as it is.
        std::string LandName() const;

        std::string m_LandName;
        std::string m_LordName;
        std::string m_VisitTime;
        GLEnum::HistoryNameType m_NameType = GLEnum::HistoryNameType::String;
        std::string m_FmID;
        Message m_MessageStringType{};
        std::vector<std::string> m_MessageStringArgs;
        JSON_FIELDS(m_LandName, m_LordName, m_VisitTime, m_AddrWorld, m_AddrKingdom, m_AddrTerritory, m_NameType,
                    m_FmID, m_MessageStringType, m_MessageStringArgs)
    };

    // These functions read and change the list that is saved in the settings. GetAddressList returns the newest address
    // first.
    static std::vector<Ptr<Address>> GetAddressList();
    static void SaveWorld(int worldAddress, const std::string& name);
    static void SaveKingdom(const KingdomData& kingdom);
    static void SaveLand(const KingdomLandData& land);
    static void RemoveAddress(const MapAddress& address);
    // Index 0 is the oldest address.
    static void RemoveAddress(int index);

    // The oldest first.
    std::vector<Address> m_AddressList;
    JSON_FIELDS(m_AddressList)
};
