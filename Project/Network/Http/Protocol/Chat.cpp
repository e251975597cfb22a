#include "Project/Network/Http/Protocol/Chat.h"

#include "Project/Data/Chat/ChattingUserData.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Network/Http/Protocol/Family.h"

void HttpNetworkManager::ChatConfigData(NetCallBack callBack)
{
    Send(HeaderIDs::CHAT_CONFIG_DATA, {}, callBack,
         [](const Json& reply, ChatConfigDataCBData&)
         {
             ChattingMgr().SettingComplete({
                 .IsChatServerAvailable = reply.GetInt("ChatServerState") == ChatConfigDataCBData::CHATTING_AVAILABLE,
                 .PrevUpdateInterval = reply.GetFloat("PrevUpdateInterval"),
                 .ChatUpdateInterval = reply.GetFloat("ChatUpdateInterval"),
                 .ChatSendMessageInterval = reply.GetFloat("SendMessageInterval"),
                 .MaxListItemCount = reply.GetInt("MaxListItemCount"),
                 .MaxMessageCharCount = reply.GetInt("MaxMessageCharCount"),
             });
         },
         {.role = Role::Aside});
}

void HttpNetworkManager::ChatUserInfo(const std::string& nickName, NetCallBack callBack)
{
    Send(HeaderIDs::CHAT_USER_INFO, {{"NickName", nickName}}, callBack,
         [nickName](const Json& reply, ChatUserInfoCBData& result)
         {
             result.InfoResCode = reply.GetInt("InfoResCode");
             if (result.InfoResCode == ChatUserInfoCBData::USER_INFO_SUCCESS)
                 result.chattingUserData = MakePtr<ChattingUserData>(nickName, reply);
         });
}

void HttpNetworkManager::ChatMessageList(const std::vector<ChattingReqData>& reqChannelList, NetCallBack callBack)
{
    if (RefuseDuplicate(HeaderIDs::CHAT_MESSAGE_LIST, callBack))
        return;
    Json channels = Json::List();
    for (const auto& [channel, lastMessageID] : reqChannelList)
        channels.Add(Json::Object({{"ChattingChannel", channel}, {"LastMessageID", lastMessageID}}));
    Send(HeaderIDs::CHAT_MESSAGE_LIST, {{"ChattingReqList", channels}}, callBack,
         [](const Json& reply, ChatMessageListCBData&) { ChattingMgr().ExtractMessageData(reply); },
         {.isToChatServer = true, .role = Role::Aside});
}

void HttpNetworkManager::ChatSendMessage(const std::string& chatChannel, int64_t lastMessageID,
                                         const std::string& nickName, const std::string& country,
                                         const std::string& contents, NetCallBack callBack)
{
    Send(HeaderIDs::CHAT_MESSAGE_SEND,
         {{"ChattingChannel", chatChannel},
          {"NickName", nickName},
          {"LastMessageID", lastMessageID},
          {"Contents", contents},
          {"Country", country}},
         callBack,
         [chatChannel](const Json& reply, ChatSendMessageCBData& result)
         {
             result.SendResCode = reply.GetInt("SendResCode");
             ChattingMgr().ExtractMessageData(chatChannel, reply);
         },
         {.isToChatServer = true, .role = Role::Aside});
}
