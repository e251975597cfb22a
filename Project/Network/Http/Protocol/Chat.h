#pragma once
// The results of the chat's requests. The messages themselves go to ChattingMgr().

#include "Project/Network/Http/CommonCBData.h"

struct ChattingUserData;

struct ChatConfigDataCBData : CommonCBData
{
    static constexpr int CHATTING_UNAVAILABLE = 0;
    static constexpr int CHATTING_AVAILABLE = 1;
};

struct ChatMessageListCBData : CommonCBData
{
};

struct ChatSendMessageCBData : CommonCBData
{
    static constexpr int CHATTING_SEND_SUCCESS = 0;
    static constexpr int CHATTING_NOT_EXIST_PRIVATE_TARGET = 1;
    static constexpr int CHATTING_INVALID_MESSAGE = 2;

    int SendResCode = 0;
};

struct ChatUserInfoCBData : CommonCBData
{
    static constexpr int USER_INFO_SUCCESS = 0;
    static constexpr int USER_NOT_EXIST = 1;

    int InfoResCode = 0;
    Ptr<ChattingUserData> chattingUserData;
};
