#pragma once
// One row of a ranking of lords.

#include "Project/Data/Common/Record.h"

class Json;

struct UserRankingData
{
    explicit UserRankingData(const Json& entry);

    std::string ReputationName() const { return FormatText(m_ReputationNameFmID); }
    std::string PositionGradeName() const { return FormatText(m_PositionGradeFmID); }

    int64_t m_RankingID; // the rank; below 1 for none
    // If this is -1, the row isn't about a player, and FormatText must translate `m_NickName`.
    int64_t m_UserID;
    std::string m_NickName;
    int64_t m_RankingPoint;
    int m_ReputationValue;
    int64_t m_ReputationNameFmID;
    GLEnum::RankingDataType m_DataType;
    int64_t m_ChangePoint; // places gained since the previous ranking
    std::string m_GuildName;
    std::string m_Country;
    int m_PositionGrade;
    std::string m_PositionGradeFmID;
};
