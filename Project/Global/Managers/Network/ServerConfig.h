#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Device/SystemLanguage.h"
#include "Project/Data/GLEnum/Application.h"

#include <map>

class Json;

// The servers of the configuration file, ServerCfg(). Each fetch of the file replaces them all.
class ServerConfig
{
public:
    // One server, as its entry describes it. Of an inactive one only the ID, the names and the order are read.
    struct ServerData
    {
        explicit ServerData(const Json& entry);

        // In the player's language.
        std::string ServerName() const;
        std::string BundleUrl() const { return FileServerUrl + BundlePath; }
        std::string VideoUrl() const { return FileServerUrl + VideoPath; }
        bool IsSupportLoginType(GLEnum::LoginType loginType) const;
        int CompareTo(const ServerData& other) const;

        // A busy or full server is open; one under any kind of maintenance is not.
        bool IsOpen() const { return ServerState < GLEnum::ServerState::Maintenance; }
        DateTime StateEndTime() const { return StateStartTime.AddSeconds(double(StateDurationTime)); }
        // Why it is closed, and for how long.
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
        // A bit for each login type.
        int SupportLoginType = 0;
        // Whether somebody reads what players write to support. Only who has nobody needs to say so.
        bool HasCustomerSupport = true;
        GLEnum::ServerState ServerState = GLEnum::ServerState::Normal;
        DateTime StateStartTime;
        // In seconds; 0 is open-ended.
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

    // What the server list tells of a server; it comes from a file of its own for each language.
    struct ServerDescData
    {
        std::string IconName;
        std::string ServerName;
        std::string ServerDesc;
    };

    // Throws JsonError for a file that breaks the format, and then keeps the servers that it had.
    void SetServerData(const Json& reply);

    // These two know only the active servers.
    std::vector<Ptr<ServerData>> ServerDataList() const;
    Ptr<ServerData> GetServerData(int serverID) const;
    // "" for an unknown ID.
    std::string GetServerName(int serverID) const;
    // Of the chosen server. One that isn't listed may have them all.
    bool IsSupportLoginType(GLEnum::LoginType loginType) const;
    bool HasCustomerSupport() const;

private:
    OrderedMap<int, Ptr<ServerData>> m_ServerDataDict;
};

ServerConfig& ServerCfg();
