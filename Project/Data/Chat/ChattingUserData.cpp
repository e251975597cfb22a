#include "Project/Data/Chat/ChattingUserData.h"

#include "Engine/Data/Json.h"
#include "Project/Data/Guild/GuildRecords.h"

ChattingUserData::ChattingUserData(std::string nickName, const Json& reply)
    : m_UserID(reply.GetLong("UserID")), m_UserNickName(std::move(nickName)),
      m_ReputationValue(reply.GetInt("ReputationValue")), m_ReputationNameFmID(reply.GetLong("ReputationNameFmID")),
      m_GuildID(reply.GetLong("GuildID")), m_GuildMarkID(reply.GetInt("GuildMarkID")),
      m_GuildPositionFmID(reply.GetString("GuildPositionFmID")), m_FamilyState(reply.GetInt("FamilyState")),
      m_BlockFlag(reply.GetInt("BlockFlag") > 0), m_KingdomType(reply.GetEnum<GLEnum::KingdomType>("KingdomType")),
      m_InviteGuildFlag(reply.GetInt("InviteGuildFlag") > 0),
      m_GuildMasterBaseData(MakePtr<GuildMasterBaseData>(reply)),
      m_IsBankruptcy(reply.GetInt("GuildBankruptcyState") > 0)
{
}

std::string ChattingUserData::ReputationName() const
{
    return FormatText(m_ReputationNameFmID);
}

std::string ChattingUserData::GuildPositionName() const
{
    return FormatText(m_GuildPositionFmID);
}
