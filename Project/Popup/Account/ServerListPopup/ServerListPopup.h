#pragma once

#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Popup/Account/ServerListPopup/ChoiceList.h"
#include "Project/Popup/Base/FramePopupBase.h"

class ServerDescUI;
struct LoadServerConfigCBData;

// Where the player picks a server, or another language.
class ServerListPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 750;
    static constexpr float POPUP_HEIGHT = 620;

    void LateLoadPopup() override;
    void DestroyPopup() override;

    Ptr<LoadServerConfigCBData> ServerConfigData;
    // Once, when it is gone: with the server that the player confirmed, or with none after the back key. After a change
    // of language the game starts anew instead.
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
