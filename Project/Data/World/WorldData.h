#pragma once
// One page of a world's map: the kingdoms on it, and the state of the world's capital.

#include "Project/Data/Common/Record.h"

class Json;
struct HeroUnitData;

struct WorldKingdomData
{
    explicit WorldKingdomData(const Json& data);

    std::string Name() const { return FormatText(m_NameValue); }
    bool HasNotice() const { return !m_KingdomNotice.empty(); }
    bool IsBankruptcy() const { return m_ShrineGuildBankruptcyState > 0; }
    int CompareTo(const WorldKingdomData& other) const { return Compare(m_KingdomAddress, other.m_KingdomAddress); }

    int64_t m_KingdomID;
    int64_t m_KingdomAddress;
    std::string m_NameValue;
    float m_KingdomTaxRate;
    std::string m_KingdomNotice;
    std::string m_KingdomMessage;
    GLEnum::KingdomType m_KingdomType;
    // The holder of the kingdom's shrine. The name is empty if the shrine has no holder.
    std::string m_ShrineNickName;
    int m_ShrineMarkID;
    int m_ShrineMarkColorID;
    int m_ShrineFlagID;
    int m_ShrineFlagColorID;
    std::string m_ShrineGuildName;
    int64_t m_ShrineGuildID;
    int m_ShrineGuildMarkID;
    int m_ShrineGuildBankruptcyState;
    int m_ShrineLordHeroID;
    int m_CrackCount;
    int m_BigCrackCount;
    int m_AbanTerrCount;
};

struct WorldData
{
    WorldData() = default;
    explicit WorldData(const Json& reply);

    // The kingdom at this address, or null if it isn't loaded.
    Ptr<WorldKingdomData> GetKingdomData(int64_t kingdomAddress) const { return m_KingdomDataDict.Get(kingdomAddress); }
    // Sorted by `m_KingdomAddress`.
    std::vector<Ptr<WorldKingdomData>> GetKingdomDataList() const;
    // How many pages the world's kingdoms fill, with `countPerPage` on each page; at least 1.
    int64_t PageCount(int countPerPage) const;

    std::string CapitalName() const { return FormatText(m_CapitalNameFmID); }
    bool IsGuild() const { return m_GuildID != -1; }
    Ptr<HeroUnitData> LordUserHeroData() const;
    // The player who holds the capital for a guild. If no guild holds it, the hero who rules there.
    std::string LordName() const;

    int m_WorldID = 0;
    int m_WorldAddress = 0;
    std::string m_Name;
    int64_t m_TotalKingdomCount = 0;

    // Whether the reply contained the capital. All fields from here on describe the capital.
    bool m_BaseInfo = false;
    std::string m_CapitalNameFmID;
    int m_LordUserHeroID = -1;
    std::string m_LordUserNickName;
    int m_LordMarkID = -1;
    int m_LordMarkColorID = -1;
    int m_LordFlagID = -1;
    int m_LordFlagColorID = -1;
    int64_t m_GuildID = -1;
    std::string m_GuildName;
    int m_GuildMarkID = 0;
    std::string m_LordUserPosition; // the lord's office in the guild; `FormatText` returns its name
    int m_OccupiedPct = 0;
    float m_BaseTaxRate = 0; // 0.05 is 5 %
    int m_BasePeopleMind = 0;
    int m_BasePublicSecurity = 0;
    int m_BaseProsperity = 0;
    std::string m_BaseNotice;

private:
    void ReadCapital(const Json& capital);

    Store<int64_t, WorldKingdomData> m_KingdomDataDict; // by `m_KingdomAddress`
};
