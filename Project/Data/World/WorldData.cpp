/*
 * Turns one JSON reply into a page of kingdoms and the state of the capital. The `WorldData`
 * constructor fills the kingdom store first, then calls `ReadCapital` only if the reply has a
 * `CapitalInfo` object. Otherwise the capital fields keep their defaults from the header and
 * `m_BaseInfo` stays false. The getters compute their results from these fields on each call.
 */
#include "Project/Data/World/WorldData.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"

WorldKingdomData::WorldKingdomData(const Json& data)
    : m_KingdomID(data.GetLong("KingdomID")), m_KingdomAddress(data.GetLong("KingdomAddress")),
      m_NameValue(data.GetString("KingdomNameValue")), m_KingdomTaxRate(data.GetFloat("KingdomTaxRate")),
      m_KingdomNotice(data.GetString("KingdomNotice")), m_KingdomMessage(data.GetString("KingdomMessage")),
      m_KingdomType(data.GetEnum<GLEnum::KingdomType>("KingdomType")),
      m_ShrineNickName(data.GetString("ShrineNickName")), m_ShrineMarkID(data.GetInt("ShrineMarkID")),
      m_ShrineMarkColorID(data.GetInt("ShrineMarkColorID")), m_ShrineFlagID(data.GetInt("ShrineFlagID")),
      m_ShrineFlagColorID(data.GetInt("ShrineFlagColorID")), m_ShrineGuildName(data.GetString("ShrineGuildName")),
      m_ShrineGuildID(data.GetLong("ShrineGuildID")), m_ShrineGuildMarkID(data.GetInt("ShrineGuildMarkID")),
      m_ShrineGuildBankruptcyState(data.GetInt("ShrineGuildBankruptcyState")),
      m_ShrineLordHeroID(data.GetInt("ShrineLordHeroID")), m_CrackCount(data.GetInt("CrackCount")),
      m_BigCrackCount(data.GetInt("BigCrackCount")), m_AbanTerrCount(data.GetInt("AbanTerrCount"))
{
}

// The store is keyed by `m_KingdomAddress`, which is also what `CompareTo` orders by.
// `m_TotalKingdomCount` comes from its own field, not from the size of `KingdomList`, so
// `PageCount` can cover kingdoms that aren't on this page.
WorldData::WorldData(const Json& reply)
    : m_WorldID(reply.GetInt("WorldID")), m_WorldAddress(reply.GetInt("WorldAddress")),
      m_Name(reply.GetString("WorldName")), m_TotalKingdomCount(reply.GetLong("TotalKingdomCount")),
      m_KingdomDataDict(ReadStore<WorldKingdomData>(reply, "KingdomList", &WorldKingdomData::m_KingdomAddress,
                                                    "WorldData::AddKingdomData"))
{
    if (const Json* capital = reply.GetObject("CapitalInfo"))
        ReadCapital(*capital);
}

void WorldData::ReadCapital(const Json& capital)
{
    m_BaseInfo = true;
    m_CapitalNameFmID = capital.GetString("CapitalNameFmID");
    m_LordMarkID = capital.GetInt("LordMarkID");
    m_LordMarkColorID = capital.GetInt("LordMarkColorID");
    m_LordFlagID = capital.GetInt("LordFlagID");
    m_LordFlagColorID = capital.GetInt("LordFlagColorID");
    // The fallback must be -1: `IsGuild` takes any other value, even 0, for a guild.
    m_GuildID = capital.GetLong("GuildID", -1);
    m_GuildName = capital.GetString("GuildName");
    m_GuildMarkID = capital.GetInt("GuildMarkID");
    // The same -1 as the member's default, so a capital without a lord's hero looks the same as a
    // reply without a capital.
    m_LordUserHeroID = capital.GetInt("LordUserHeroID", -1);
    m_LordUserNickName = capital.GetString("LordUserNickName");
    m_LordUserPosition = capital.GetString("LordUserPosition");
    m_OccupiedPct = capital.GetInt("OccupiedPct");
    m_BaseTaxRate = capital.GetFloat("ArmyBaseTaxRate");
    m_BasePeopleMind = capital.GetInt("PeopleMind");
    m_BasePublicSecurity = capital.GetInt("PublicSecurity");
    m_BaseProsperity = capital.GetInt("Prosperity");
    m_BaseNotice = capital.GetString("BaseNotice");
}

std::vector<Ptr<WorldKingdomData>> WorldData::GetKingdomDataList() const
{
    return Sorted(m_KingdomDataDict.Values());
}

int64_t WorldData::PageCount(int countPerPage) const
{
    // Rounds up: with 20 per page, 40 kingdoms give 39 / 20 + 1 = 2 pages, and 41 give 40 / 20 + 1
    // = 3. The first test also prevents a division by zero.
    return countPerPage > 0 && m_TotalKingdomCount > 0 ? (m_TotalKingdomCount - 1) / countPerPage + 1 : 1;
}

Ptr<HeroUnitData> WorldData::LordUserHeroData() const
{
    return DM::Inst().GetHeroUnitData(m_LordUserHeroID);
}

std::string WorldData::LordName() const
{
    // `GetHeroUnitName` gets the nickname along with the hero that `LordUserHeroData` looks up by
    // ID.
    return IsGuild() ? m_LordUserNickName : DM::GetHeroUnitName(LordUserHeroData(), m_LordUserNickName);
}
