#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Global/Managers/Network/ServerConfig.h"

struct CommonCBData;

// The card above the server list, which describes the selected server. Downloads the descriptions in the player's
// language.
class ServerDescUI : public Component
{
public:
    void Select(int serverID);

    std::string m_ServerDescUrl;

private:
    void OnCreate() override;
    void LoadServerDescData();
    void LoadServerDescCallBack(const Ptr<CommonCBData>& cbData);
    bool ParseXMLData(std::string_view text);
    void UpdateServerDescUI();
    // Without a description, the card asks the player to select a server.
    void ShowServerInfo(const ServerConfig::ServerDescData* desc);

    std::map<int, ServerConfig::ServerDescData> m_Descriptions;
    bool m_IsLoading = false;
    std::optional<int> m_SelectedID;
    std::optional<int> m_ShownID;
    Ref<SceneObject> m_ShownCard;
};
