#pragma once

#include "Project/Network/Http/Protocol/Account.h"
#include "Project/Popup/Account/ServerListPopup/ChoiceList.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Asks an account that has lords on several servers which of them is to play.
class LoginServerPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 660;
    static constexpr float POPUP_HEIGHT = 480;

    void DestroyPopup() override;

    std::vector<LoginServerData> m_LoginServerDataList;
    // When the popup is gone: the ID of the server that was ticked and confirmed, or -1.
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
