#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Global/DisplayText.h"
#include "Project/Global/Managers/Network/ServerConfig.h"

// What a row of the server list shows beside the name: the server's icon, its state, and how fast it answers.
class ServerListItemUI : public Component
{
public:
    // FAST_LATENCY is in milliseconds, TIMEOUT in seconds.
    static constexpr int FAST_LATENCY = 200;
    static constexpr float TIMEOUT = 1;

    Ptr<ServerConfig::ServerData> m_ServerData;

private:
    void OnCreate() override;
    Routine CheckSpeed();
    void SetLatencyText(Caption text) const;
};
