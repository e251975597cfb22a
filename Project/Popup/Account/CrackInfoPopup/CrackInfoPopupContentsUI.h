#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Network/Http/CommonCBData.h"

// The countdown of the earthquake, and the questions to the server whether it is over.
class CrackInfoPopupContentsUI : public Component
{
public:
    // All in seconds.
    static constexpr float SERVER_CHECK_INTERVER = 60;
    static constexpr int SERVER_RETRY_INTERVER = 10;
    static constexpr float TIMEUI_UPDATE_INTERVER = 1;
    static constexpr int LONGEST_MARGIN = 29;

    // The latest refusal.
    Ptr<CommonCBData> m_CommonCBData;

private:
    void OnCreate() override;
    void SetTexts();
    void Every(float seconds, Handler<> handler);
    void OnExitBtnClick();

    TimeSpan RemainingTime() const;
    void UpdateUIData();
    void CheckServerStatus();
    void CheckSessionCallBack(const Ptr<CommonCBData>& cbData);
    void KeepWaiting(const Ptr<CommonCBData>& cbData);
    void EndWait();

    // Each player waits a little longer by chance, so that not all come back in the same second.
    int m_PlusLeftTime = 0;
    bool m_HasSession = false;
    bool m_IsServerCheck = false;
    bool m_IsClose = false;
};
