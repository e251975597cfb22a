#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Device/SystemLanguage.h"
#include "Project/Data/GLEnum/Application.h"

#include <map>

class Json;

// The game servers from the configuration file. Each download of that file replaces the whole list.
class ServerConfig
{
public:
    // One server, as the file describes it. For an inactive server, only the ID, the names and the order are read.
    struct ServerData
    {
        explicit ServerData(const Json& entry);

        // The name in the player's language.
        std::string ServerName() const;
        std::string BundleUrl() const { return FileServerUrl + BundlePath; }
        std::string VideoUrl() const { return FileServerUrl + VideoPath; }
        bool IsSupportLoginType(GLEnum::LoginType loginType) const;
        int CompareTo(const ServerData& other) const;

        // A busy or full server is open; one under any kind of maintenance is not.
        bool IsOpen() const { return ServerState < GLEnum::ServerState::Maintenance; }
        DateTime StateEndTime() const { return StateStartTime.AddSeconds(double(StateDurationTime)); }
        // Why the server is closed, and for how long.
        std::string NoticeMessage() const;

        bool ActiveServer = false;
        int ServerID = 0;
        int ServerOrder = 0;
        std::string ServerUrl;
        std::string ChatServerUrl;
        std::string FileServerUrl;
        std::string BundlePath;
        std::string VideoPath;
        std::string Ping;
        int64_t BundleMaxSize = 0;
        // In seconds.
        int CodeDataRequestTimeout = 0;
        int RequestTimeout = 0;
        // One bit for each login type.
        int SupportLoginType = 0;
        // Whether somebody reads the messages that players write to customer support. True unless the file says
        // otherwise.
        bool HasCustomerSupport = true;
        GLEnum::ServerState ServerState = GLEnum::ServerState::Normal;
        DateTime StateStartTime;
        // In seconds; 0 means that the end is unknown.
        int64_t StateDurationTime = 0;
        bool IsNewServer = false;

    private:
        void AddServerName(const std::string& serverLang, const std::string& serverName);
        void ReadActiveServer(const Json& entry);
        std::string GetServerStatusText() const;
        std::string GetStateTimeText() const;

        std::string m_ServerDefName;
        std::map<SystemLanguage, std::string> m_ServerNamesDict;
    };

    // What the server list shows about a server. There is a file with these texts for each language.
    struct ServerDescData
    {
        std::string IconName;
        std::string ServerName;
        std::string ServerDesc;
    };

    // If `reply` has a wrong format, throws a JsonError and keeps the current servers.
    void SetServerData(const Json& reply);

    // These two know only the active servers.
    std::vector<Ptr<ServerData>> ServerDataList() const;
    Ptr<ServerData> GetServerData(int serverID) const;
    // "" for an unknown ID.
    std::string GetServerName(int serverID) const;
    // Both functions are about the server that the player has chosen. If that server is unknown, both return true.
    bool IsSupportLoginType(GLEnum::LoginType loginType) const;
    bool HasCustomerSupport() const;

private:
    OrderedMap<int, Ptr<ServerData>> m_ServerDataDict;
};

ServerConfig& ServerCfg();
