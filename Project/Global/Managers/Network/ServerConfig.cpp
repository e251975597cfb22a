#include "Project/Global/Managers/Network/ServerConfig.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Json.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using ServerData = ServerConfig::ServerData;

namespace
{
constexpr std::pair<GLEnum::ServerState, Caption> STATUS_TEXTS[] = {
    {GLEnum::ServerState::Maintenance, Caption::Maintenance},
    {GLEnum::ServerState::Routine, Caption::Maintenance_Routine},
    {GLEnum::ServerState::Temporary, Caption::Maintenance_Temporary},
    {GLEnum::ServerState::Emergency, Caption::Maintenance_Emergency},
    {GLEnum::ServerState::Extension, Caption::Maintenance_Extension},
    {GLEnum::ServerState::Earthquake, Caption::Maintenance_Earthquake},
    {GLEnum::ServerState::Backup, Caption::Maintenance_Backup},
};
} // namespace

// ---- One entry of the server list

ServerData::ServerData(const Json& entry)
    : ActiveServer(entry.GetInt("Active") > 0), ServerID(entry.GetInt("ServerID")),
      ServerOrder(entry.GetInt("ServerOrder")), m_ServerDefName(entry.GetString("ServerName"))
{
    for (const Json& names : entry.GetList("ServerNames"))
        for (const auto& [language, name] : names.Members())
            AddServerName(language, name.AsString());
    if (ActiveServer)
        ReadActiveServer(entry);
}

void ServerData::AddServerName(const std::string& serverLang, const std::string& serverName)
{
    const std::optional<SystemLanguage> language = ValueOf<SystemLanguage>(serverLang);
    if (!language || !m_ServerNamesDict.emplace(*language, serverName).second)
        throw JsonError(Format("server {0} has an unknown or repeated language: {1}", ServerID, serverLang));
}

void ServerData::ReadActiveServer(const Json& entry)
{
    ServerUrl = entry.GetString("ServerUrl");
    ChatServerUrl = entry.GetString("ChatServerUrl");
    FileServerUrl = entry.GetString("FileServerUrl");
    BundlePath = entry.GetString("BundlePath");
    VideoPath = entry.GetString("VideoPath");
    Ping = entry.GetString("Ping");
    BundleMaxSize = entry.GetLong("BundleMaxAvailableSize");
    CodeDataRequestTimeout = entry.GetInt("CodeDataReqTimeout");
    RequestTimeout = entry.GetInt("RequestTimeout");
    SupportLoginType = entry.GetInt("SupportLoginType");
    HasCustomerSupport = entry["CustomerSupport"] != Json(0);
    IsNewServer = entry["NewServer"].AsInt() != 0;
    ServerState = entry.GetEnum<GLEnum::ServerState>("ServerState");
    if (IsOpen())
        return;
    StateStartTime = TimeManager::ParseExact(entry.GetString("StateStartTime"));
    StateDurationTime = entry.GetLong("StateDurationTime");
}

std::string ServerData::ServerName() const
{
    const auto name = m_ServerNamesDict.find(LocalStringMgr().Language());
    return name != m_ServerNamesDict.end() ? name->second : m_ServerDefName;
}

bool ServerData::IsSupportLoginType(GLEnum::LoginType loginType) const
{
    return (uint32_t(SupportLoginType) >> (int(loginType) & 31)) & 1;
}

int ServerData::CompareTo(const ServerData& other) const
{
    return (ServerOrder > other.ServerOrder) - (ServerOrder < other.ServerOrder);
}

std::string ServerData::NoticeMessage() const
{
    const LocalStringManager& texts = LocalStringMgr();
    return texts.GetButtonString(Caption::Server_Status_Message, ServerName(), GetServerStatusText()) +
           GetStateTimeText();
}

std::string ServerData::GetServerStatusText() const
{
    for (const auto& [state, text] : STATUS_TEXTS)
        if (state == ServerState)
            return Words(text);
    return "";
}

std::string ServerData::GetStateTimeText() const
{
    const auto bracketed = [](DateTime time) { return "[" + TimeMgr().DateTimeShortString(time) + "]"; };
    return bracketed(StateStartTime) + "~" + (StateDurationTime == 0 ? "" : bracketed(StateEndTime()));
}

// ---- The list of servers

void ServerConfig::SetServerData(const Json& reply)
{
    OrderedMap<int, Ptr<ServerData>> servers;
    for (const Json& entry : reply.GetList("ServerList"))
    {
        const Ptr<ServerData> server = MakePtr<ServerData>(entry);
        if (servers.Contains(server->ServerID))
            throw JsonError(Format("server {0} is listed twice", server->ServerID));
        servers.Set(server->ServerID, server);
    }
    m_ServerDataDict = std::move(servers);
}

std::vector<Ptr<ServerData>> ServerConfig::ServerDataList() const
{
    std::vector<Ptr<ServerData>> servers = m_ServerDataDict.Values();
    std::erase_if(servers, [](const Ptr<ServerData>& server) { return !server->ActiveServer; });
    return servers;
}

Ptr<ServerData> ServerConfig::GetServerData(int serverID) const
{
    const Ptr<ServerData> server = m_ServerDataDict.Get(serverID);
    return server && server->ActiveServer ? server : nullptr;
}

std::string ServerConfig::GetServerName(int serverID) const
{
    const Ptr<ServerData> server = m_ServerDataDict.Get(serverID);
    return server ? server->ServerName() : "";
}

bool ServerConfig::IsSupportLoginType(GLEnum::LoginType loginType) const
{
    const Ptr<ServerData> server = GetServerData(Config().ServerID());
    return !server || server->IsSupportLoginType(loginType);
}

bool ServerConfig::HasCustomerSupport() const
{
    const Ptr<ServerData> server = GetServerData(Config().ServerID());
    return !server || server->HasCustomerSupport;
}

ServerConfig& ServerCfg()
{
    return App().Single<ServerConfig>();
}
