#include "Project/Popup/Account/ServerListPopup/ServerListItemUI.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Net/Ping.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/DisplayText.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/SNConst.h"

using GLEnum::ServerState;

namespace
{
std::string StateText(ServerState state)
{
    if (state == ServerState::Normal)
        return StringUtil::Colored(CLConst::DEFAULT_CONDITION_COLOR, DisplayText(Caption::Server_Normal));
    const Caption text = state == ServerState::Busy   ? Caption::Server_Busy
                         : state == ServerState::Full ? Caption::Server_Full
                                                      : Caption::Server_Check;
    return StringUtil::Colored(CLConst::LACK_CONDITION_COLOR, DisplayText(text));
}
} // namespace

void ServerListItemUI::OnCreate()
{
    Node().SetName(Format("Server{0}", m_ServerData->ServerID));
    Node().Find<Sprite>("IconSprite")->SetSpriteName(SNConst::GetServerIconName(m_ServerData->ServerID));
    Node().Find("NewSprite")->SetActive(m_ServerData->IsNewServer);
    Node().Find<Label>("LabelOffset/StatusLabel")->SetText(StateText(m_ServerData->ServerState));
    if (!m_ServerData->IsOpen())
        return Node().Find<Label>("LabelOffset/LatencyLabel")->SetText("-");

    SetLatencyText(Caption::Server_LatencyCheck);
    if (!m_ServerData->Ping.empty())
        StartRoutine(CheckSpeed());
}

// A server that hasn't answered within TIMEOUT is shown as slow. If it answers later, its real speed is shown.
Routine ServerListItemUI::CheckSpeed()
{
    // If the server list names a host without a port, connect to the game server instead, since port 80 may be closed.
    const bool hasPort = m_ServerData->Ping.find(':') != std::string::npos;
    const Ping ping(hasPort ? m_ServerData->Ping : m_ServerData->ServerUrl);
    const double limit = App().Time().Now() + TIMEOUT;
    co_await Until([&] { return ping.IsDone() || App().Time().Now() >= limit; });
    if (!ping.IsDone())
        SetLatencyText(Caption::Server_Slow);
    co_await Until([&] { return ping.IsDone(); });
    SetLatencyText(ping.Milliseconds() < FAST_LATENCY ? Caption::Server_Fast : Caption::Server_Slow);
}

void ServerListItemUI::SetLatencyText(Caption text) const
{
    Node().Find<Label>("LabelOffset/LatencyLabel")->SetText(DisplayText(text));
}
