#pragma once

#include "Project/Network/Http/Protocol/Account.h"
#include "Project/Popup/Account/ServerListPopup/ChoiceList.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Asks a player who has lords on several servers which of these lords to play.
class LoginServerPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 660;
    static constexpr float POPUP_HEIGHT = 480;

    void DestroyPopup() override;

    std::vector<LoginServerData> m_LoginServerDataList;
    // Called when the popup is gone, with the ID of the server that the player has ticked and confirmed, or -1 if there
    // is none.
    Handler<int> m_ServerListEndingCallBack;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnBGClick() override {}

    void AddRow(const LoginServerData& server);
    void SelectServerData(int serverID);
    void OnOKBtnClick();

    ChoiceList m_List;
    int m_SelectedServerID = -1;
    bool m_IsConfirmed = false;
};
