#include "Project/Data/Lord/UserRankingData.h"

#include "Engine/Data/Json.h"

UserRankingData::UserRankingData(const Json& entry)
    : m_RankingID(entry.GetLong("RankingID")), m_UserID(entry.GetLong("UserID")),
      m_NickName(entry.GetString("NickName")), m_RankingPoint(entry.GetLong("RankingPoint")),
      m_ReputationValue(entry.GetInt("ReputationValue")), m_ReputationNameFmID(entry.GetLong("ReputationNameFmID")),
      m_DataType(entry.GetEnum<GLEnum::RankingDataType>("RankingDataType")),
      m_ChangePoint(entry.GetLong("RankingChangePoint")), m_GuildName(entry.GetString("GuildName")),
      m_Country(entry.GetString("Country")), m_PositionGrade(entry.GetInt("PositionGrade")),
      m_PositionGradeFmID(entry.GetString("PositionGradeFmID"))
{
}
