#include "Project/Network/Http/Protocol/Session.h"

#include "Project/Data/Event/LoginEventData.h"
#include "Project/Network/Http/Protocol/Family.h"

void HttpNetworkManager::CreateSession(SystemLanguage lang, NetCallBack callBack)
{
    Send(HeaderIDs::CREATE_SESSION, {{"LangType", int(lang)}}, callBack,
         [](const Json& reply, CreateSessionCBData& result)
         {
             result.LastNoticeID = reply.GetLong("NoticeID");
             result.LastClientVersion = reply.GetString("LastClientVersion");
             result.MarketURL = reply.GetString("MarketURL");
         });
}

// The reply says whether the player is banned from the chat.
void HttpNetworkManager::CheckSession(NetCallBack callBack)
{
    Send(HeaderIDs::CHECK_SESSION, {}, callBack,
         [](const Json& reply, CheckSessionCBData&) { EditUser().ExtractChatMessageBlock(reply); },
         {.role = Role::Aside});
}

void HttpNetworkManager::ServerTime(NetCallBack callBack, bool isForced)
{
    if (!isForced && RefuseDuplicate(HeaderIDs::SERVER_TIME, callBack))
        return;
    Send(HeaderIDs::SERVER_TIME, {}, callBack,
         [](const Json& reply, ServerTimeCBData& result)
         { result.CurrServerTime = TimeManager::ParseExact(reply.GetString("ServerTime")); },
         {.role = Role::Aside});
}

void HttpNetworkManager::UserInfo(NetCallBack callBack)
{
    Send(HeaderIDs::USER_INFO, {}, callBack,
         [](const Json& reply, UserInfoCBData&) { UserInfoData::ExtractUserInfo(reply); }, {.role = Role::News});
}

void HttpNetworkManager::UserInfoRefresh(NetCallBack callBack)
{
    Send(HeaderIDs::USER_INFO, {}, callBack,
         [](const Json& reply, UserInfoCBData&) { EditUser().RefreshUserInfo(reply); }, {.role = Role::News});
}

void HttpNetworkManager::LoginEventInfo(NetCallBack callBack)
{
    Send(HeaderIDs::LOGIN_EVENT_INFO, {}, callBack,
         [](const Json& reply, LoginEventInfoCBData& result)
         {
             result.LoginEventData = MakePtr<LoginEventData>(reply);
             result.InfoResCode = result.LoginEventData->InfoResCode;
         });
}

void HttpNetworkManager::NewNoticeInfo(NetCallBack callBack)
{
    Send(HeaderIDs::NEW_NOTICE_INFO, {}, callBack,
         [](const Json& reply, NewNoticeInfoCBData& result)
         {
             result.NoticeResCode = reply.GetInt("NoticeResCode");
             if (result.NoticeResCode != NewNoticeInfoCBData::NOTICE_SUCCESS)
                 return;
             result.Title = reply.GetString("NoticeTitle");
             result.Contents = reply.GetString("NoticeContents");
             result.NoticeURL = reply.GetString("NoticeURL");
         });
}

void HttpNetworkManager::CustomerMessage(GLEnum::CustomerMessagePopupType customMsgType, const std::string& nickName,
                                         const std::string& email, const std::string& title,
                                         const std::string& contents, const std::string& deviceID, NetCallBack callBack)
{
    Send(HeaderIDs::CUSTOMER_MESSAGE,
         {{"MessageType", int(customMsgType)},
          {"NickName", nickName},
          {"Email", email},
          {"MessageTitle", title},
          {"MessageContents", contents},
          {"DeviceID", deviceID}},
         callBack,
         [](const Json& reply, CustomerMessageCBData& result) { result.SendResCode = reply.GetInt("SendResCode"); });
}
