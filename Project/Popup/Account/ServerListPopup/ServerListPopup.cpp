#include "Project/Popup/Account/ServerListPopup/ServerListPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Project/Data/ConfigData.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Account/ServerListPopup/LanguageListPopup.h"
#include "Project/Popup/Account/ServerListPopup/ServerDescUI.h"
#include "Project/Popup/Account/ServerListPopup/ServerListItemUI.h"
#include "Project/Popup/Screen.h"

using Server = Ptr<ServerConfig::ServerData>;

namespace
{
constexpr std::pair<const char*, Caption> CAPTIONS[] = {
    {"ServerListUI/ItemTitle/CheckLabel", Caption::Server_Select},
    {"ServerListUI/ItemTitle/NameLabel", Caption::Server_Name},
    {"ServerListUI/ItemTitle/StatusLabel", Caption::Server_Status},
    {"ServerListUI/ItemTitle/LatencyLabel", Caption::Server_Latency},
};
}

void ServerListPopup::InitScripts()
{
    const Ref<SceneObject> contents = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset");
    for (const auto& [path, caption] : CAPTIONS)
        contents->Find<Label>(path)->SetText(DisplayText(caption));
    View(contents).OnTap("ButtonUI/OK", HANDLER(OnOKBtnClick));
    View(contents).SetText("ButtonUI/Quit", Caption::Quit);
    View(contents).OnTap("ButtonUI/Quit", HANDLER(OnQuitBtnClick));
    View(contents).SetText("ButtonUI/Language", Caption::Lang_TitleLanguage);
    View(contents).OnTap("ButtonUI/Language", HANDLER(OnLanguageBtnClick));
    contents->Find("ButtonUI/Language")->SetActive(ServerConfigData->SupportLangData.IsMultiLang());

    m_DescUI = contents->Find("ServerDescUI")
                   ->Add<ServerDescUI>([&](ServerDescUI& ui) { ui.m_ServerDescUrl = ServerConfigData->ServerDescUrl; });
    SetServerListItem(contents->Find("ServerListUI/ItemPanel/ServerItemUI"));
    MiniFramePopupBase::InitScripts();
}

void ServerListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ServerListPopup);
    m_CommonFrameUI->SetActiveCloseBtn(false);
}

void ServerListPopup::SetServerListItem(const Ref<SceneObject>& original)
{
    std::vector<Server> servers = ServerCfg().ServerDataList();
    StableSort(servers, [](const Server& a, const Server& b) { return a->CompareTo(*b); });
    m_List = ChoiceList(original, m_PopupPanel->Depth());
    for (const Server& server : servers)
        m_List.Add(server->ServerID, server->ServerName(), {this, [this, server] { SelectServerData(server); }})
            ->Add<ServerListItemUI>([&](ServerListItemUI& row) { row.m_ServerData = server; });
    if (servers.size() == 1)
        SelectServerData(servers.front());
}

void ServerListPopup::LateLoadPopup()
{
    GoogleADMgr().HideBottomBanner();
    if (const Server saved = ServerCfg().GetServerData(Config().SavedServerID()))
        SelectServerData(saved);
    MiniFramePopupBase::LateLoadPopup();
}

void ServerListPopup::SelectServerData(const Server& server)
{
    Config().SavedServerID.Set(server->ServerID);
    m_SelectedServerData = server;
    m_List.Tick(server->ServerID);
    m_DescUI->Select(server->ServerID);
}

void ServerListPopup::OnOKBtnClick()
{
    if (!m_SelectedServerData)
        return GL::Inst().ShowAlertPopup(Message::ServerSelectionTitle, Message::ServerSelectionMessage);

    const Server last = ServerCfg().GetServerData(Config().LastLoginServer());
    if (!last || last->ServerID == m_SelectedServerData->ServerID)
        return OnConfirmed();
    Confirm(Message::LastLoginCheckTitle,
            Words(Message::LastLoginServerConfirm, last->ServerName(), m_SelectedServerData->ServerName()),
            HANDLER(OnConfirmed));
}

void ServerListPopup::OnConfirmed()
{
    m_IsConfirmed = true;
    ClosePopup();
}

void ServerListPopup::OnQuitBtnClick()
{
    GL::Inst().ShowQuitConfirmPopup();
}

void ServerListPopup::OnLanguageBtnClick()
{
    const Ref<LanguageListPopup> languages = PopupMgr().ShowPopup<LanguageListPopup>();
    languages->m_SupportLangData = ServerConfigData->SupportLangData;
    languages->m_LanguageListEndingCallBack = HANDLER(LanguageListEndingCallBack);
}

void ServerListPopup::LanguageListEndingCallBack()
{
    ServerListEndingCallBack = {};
    SceneMgr().Reload(GLEnum::SceneType::LogoScene);
}

void ServerListPopup::DestroyPopup()
{
    Report(ServerListEndingCallBack, m_IsConfirmed ? m_SelectedServerData : nullptr);
    MiniFramePopupBase::DestroyPopup();
}
