#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Network/Http/CommonCBData.h"

// Shown while the server is closed for an earthquake, the weekly event that moves the players' cities. Counts down to
// the end of the earthquake, and regularly asks the server whether it is open again.
class CrackInfoPopupContentsUI : public Component
{
public:
    // All in seconds.
    static constexpr float SERVER_CHECK_INTERVER = 60;
    static constexpr int SERVER_RETRY_INTERVER = 10;
    static constexpr float TIMEUI_UPDATE_INTERVER = 1;
    static constexpr int LONGEST_MARGIN = 29;

    // Says how long the server is closed.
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

    // Each player waits a random number of seconds longer, so that not all of them return in the same second.
    int m_PlusLeftTime = 0;
    bool m_HasSession = false;
    bool m_IsServerCheck = false;
    bool m_IsClose = false;
};
