#pragma once
// The results of the chat's requests. The messages themselves go to ChattingMgr().

#include "Project/Network/Http/CommonCBData.h"

struct ChattingUserData;

struct ChatConfigDataCBData : CommonCBData
{
    // The values of "ChatServerState" in the reply.
    static constexpr int CHATTING_UNAVAILABLE = 0;
    static constexpr int CHATTING_AVAILABLE = 1;
};

struct ChatMessageListCBData : CommonCBData
{
};

struct ChatSendMessageCBData : CommonCBData
{
    enum Code : int
    {
        CHATTING_SEND_SUCCESS = 0,
        CHATTING_NOT_EXIST_PRIVATE_TARGET = 1,
        CHATTING_INVALID_MESSAGE = 2
    };

    int SendResCode = 0;
};

struct ChatUserInfoCBData : CommonCBData
{
    enum Code : int
    {
        USER_INFO_SUCCESS = 0,
        USER_NOT_EXIST = 1
    };

    int InfoResCode = 0;
    Ptr<ChattingUserData> chattingUserData;
};
