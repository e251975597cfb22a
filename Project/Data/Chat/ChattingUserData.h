#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"

class Json;
struct GuildMasterBaseData;

// What the chat's popup shows about a player.
struct ChattingUserData
{
    static constexpr int FAMILY_NOT = -1;
    static constexpr int FAMILY_ING = 0;
    static constexpr int FAMILY_IS = 1;

    ChattingUserData(std::string nickName, const Json& reply);

    std::string ReputationName() const;
    std::string GuildPositionName() const;

    int64_t m_UserID;
    std::string m_UserNickName;
    int m_ReputationValue;
    int64_t m_ReputationNameFmID;
    // 0 or less without a guild.
    int64_t m_GuildID;
    int m_GuildMarkID;
    std::string m_GuildPositionFmID;
    int m_FamilyState;
    bool m_BlockFlag;
    GLEnum::KingdomType m_KingdomType;
    bool m_InviteGuildFlag;
    Ptr<GuildMasterBaseData> m_GuildMasterBaseData;
    bool m_IsBankruptcy;
};
