#include "Project/Network/Http/Protocol/Account.h"

#include "Project/Data/ConfigData.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Network/Http/ActionProtocolBase.h"
#include "Project/Network/Http/Protocol/Family.h"

namespace
{
// The highest `ServerType` in a login request. For a server with a higher number, the request contains this one.
constexpr int HIGHEST_SERVER_TYPE = 99;

void ReadLogin(const Json& reply, LoginCBData& result)
{
    result.LoginResCode = reply.GetInt("LoginResCode");
    if (result.LoginResCode == LoginCBData::LOGIN_MULTI_TYPE)
        for (const Json& server : reply.GetList("ServerTypeList"))
            result.LoginServerList.push_back({server.GetInt("ServerType"), server.GetString("NickName"),
                                              TimeManager::ParseExact(server.GetString("LastLoginTime"))});
    if (result.LoginResCode != LoginCBData::LOGIN_SUCCESS)
        return;
    for (const Json& type : reply.GetList("LoginTypeList"))
        result.LoginTypeList.push_back(GLEnum::LoginType(type.AsInt()));
    result.token = reply.GetString("token");
}

void RememberLink(GLEnum::LoginType type, const std::string& id, const std::string& token)
{
    ConfigData& config = Config();
    config.SetLoginType(type);
    config.LastLoginType.Set(type);
    config.LoginID.Set(id);
    config.LoginPW.Set("");
    config.LoginToken.Set(token);
}
} // namespace

void HttpNetworkManager::Login(GLEnum::LoginType type, int serverType, const std::string& id, const std::string& pw,
                               const std::string& param0, const std::string& param1, const std::string& deviceID,
                               const std::string& country, const std::string& value, NetCallBack callBack)
{
    ActionProtocolBase::ResetActionTime();
    serverType = std::min(serverType, HIGHEST_SERVER_TYPE);
    Send(HeaderIDs::LOGIN,
         {{"LoginType", int(type)},
          {"ServerType", serverType},
          {"LoginID", id},
          {"Password", pw},
          {"param0", param0},
          {"param1", param1},
          {"DeviceID", deviceID},
          {"Country", country},
          {"Value", value}},
         callBack,
         [serverType](const Json& reply, LoginCBData& result)
         {
             result.LoginServer = serverType;
             ReadLogin(reply, result);
         });
}

void HttpNetworkManager::LinkAccountID(GLEnum::LoginType type, const std::string& id, const std::string& token,
                                       const std::string& param0, const std::string& param1, NetCallBack callBack)
{
    Send(HeaderIDs::LINK_ACCOUNTID,
         {{"LoginType", int(type)}, {"GameID", id}, {"AccessToken", token}, {"param0", param0}, {"param1", param1}},
         callBack,
         [type, id](const Json& reply, LinkAccountIDCBData& result)
         {
             result.LoginType = type;
             result.LinkResCode = reply.GetInt("LinkResCode");
             if (result.LinkResCode == LinkAccountIDCBData::LINK_SUCCESS)
                 RememberLink(type, id, reply.GetString("token"));
         });
}

void HttpNetworkManager::ChangeGameIDInfo(const std::string& password, const std::string& email, NetCallBack callBack)
{
    Send(HeaderIDs::CHANGE_GAMEID_INFO, {{"Password", password}, {"Email", email}}, callBack,
         [password, email](const Json& reply, ChangeGameIDInfoCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             if (result.ChangeResCode != ChangeGameIDInfoCBData::CHANGE_SUCCESS)
                 return;
             // Save the new password here, because the popup that sent this request may already be closed.
             AccountMgr().SetPassword(password);
             EditUser().SetEmailAddr(email);
         });
}

void HttpNetworkManager::DeleteUser(NetCallBack callBack)
{
    Send(HeaderIDs::DELETE_USER, {}, callBack, [](const Json&, DeleteUserCBData&) {});
}
