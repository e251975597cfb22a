#pragma once

#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Popup/Account/ServerListPopup/ChoiceList.h"
#include "Project/Popup/Base/FramePopupBase.h"

class ServerDescUI;
struct LoadServerConfigCBData;

// Lets the player choose a server, or another language.
class ServerListPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 750;
    static constexpr float POPUP_HEIGHT = 620;

    void LateLoadPopup() override;
    void DestroyPopup() override;

    Ptr<LoadServerConfigCBData> ServerConfigData;
    // Called when the popup is gone, with the server that the player has confirmed, or null if the back key has closed
    // the popup. Not called after a change of language, since that restarts the game.
    Handler<Ptr<ServerConfig::ServerData>> ServerListEndingCallBack;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnBGClick() override {}

    void SetServerListItem(const Ref<SceneObject>& original);
    void SelectServerData(const Ptr<ServerConfig::ServerData>& server);
    void OnOKBtnClick();
    void OnConfirmed();
    void OnQuitBtnClick();
    void OnLanguageBtnClick();
    void LanguageListEndingCallBack();

    ChoiceList m_List;
    Ref<ServerDescUI> m_DescUI;
    Ptr<ServerConfig::ServerData> m_SelectedServerData;
    bool m_IsConfirmed = false;
};
