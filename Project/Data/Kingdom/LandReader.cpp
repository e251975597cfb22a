#include "Project/Data/Kingdom/LandReader.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"
#include "Project/Data/Kingdom/KingdomLandData.h"

KingdomHeader LandReader::ReadKingdom(const Json& data, const std::string& prefix)
{
    return {.m_WorldID = data.GetInt(prefix + "WorldID"),
            .m_WorldAddress = data.GetInt(prefix + "WorldAddress"),
            .m_KingdomID = data.GetLong(prefix + "KingdomID"),
            .m_KingdomAddress = data.GetLong(prefix + "KingdomAddress"),
            .m_NameValue = data.GetString(prefix + "KingdomNameValue")};
}

const LandReader& LandReader::Holding() const
{
    m_Land.m_UserID = m_Data.GetLong(m_Prefix + "UserID");
    m_Land.m_UserGuildName = m_Data.GetString(m_Prefix + "GuildName");
    m_Land.m_TerritoryID = m_Data.GetLong(m_Prefix + "TerritoryID");
    m_Land.m_TerritoryNameValue = m_Data.GetString(m_Prefix + "TerritoryNameValue");
    m_Land.m_LordHeroData = DM::Inst().GetHeroUnitData(m_Data.GetInt(m_Prefix + "LordHeroID", -1));
    m_Land.m_OccupyStartTime = GetTime(m_Data, m_Prefix + "OccupyStartTime");
    m_Land.m_LandState = m_Data.GetEnum<GLEnum::KingdomLandState>(m_Prefix + "LandState");
    m_Land.m_StateStartTime = GetTime(m_Data, m_Prefix + "StateStartTime");
    m_Land.m_StateDurationTime = m_Data.GetLong(m_Prefix + "StateDurationTime");
    m_Land.m_AddrX = m_Data.GetInt(m_Prefix + "AddrX");
    m_Land.m_AddrY = m_Data.GetInt(m_Prefix + "AddrY");
    return *this;
}

const LandReader& LandReader::Holder() const
{
    m_Land.m_UserNickName = m_Data.GetString(m_Prefix + "UserNickName");
    m_Land.m_ReputationValue = m_Data.GetInt(m_Prefix + "ReputationValue");
    m_Land.m_ReputationNameFmID = m_Data.GetLong(m_Prefix + "ReputationNameFmID");
    return *this;
}

const LandReader& LandReader::Guild() const
{
    m_Land.m_UserGuildID = m_Data.GetLong(m_Prefix + "GuildID");
    m_Land.m_UserGuildMarkID = m_Data.GetInt(m_Prefix + "GuildMarkID");
    m_Land.m_UserGuildBankruptcy = m_Data.GetInt(m_Prefix + "GuildBankruptcyState");
    return *this;
}

const LandReader& LandReader::Family() const
{
    m_Land.m_FamilyState = m_Data.GetEnum<GLEnum::FamilyState>(m_Prefix + "FamilyState");
    return *this;
}

const LandReader& LandReader::Value() const
{
    m_Land.m_Value1 = m_Data.GetInt(m_Prefix + "Value1");
    return *this;
}

const LandReader& LandReader::Symbol(const std::string& owner) const
{
    const auto read = [&](const char* key)
    {
        const int id = m_Data.GetInt(m_Prefix + owner + key);
        // For a land without a lord, a server may send 0 or nothing. Then the ID must be -1, since 0 is a symbol too.
        return id == 0 && m_Land.IsEmpty() ? -1 : id;
    };
    m_Land.m_MarkID = read("MarkID");
    m_Land.m_MarkColorID = read("MarkColorID");
    m_Land.m_FlagID = read("FlagID");
    m_Land.m_FlagColorID = read("FlagColorID");
    return *this;
}
