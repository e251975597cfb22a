#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class View;
struct LoginEventData;

// The attendance book: a page of daily gifts with today's stamp, and the reward for coming some days in a row. It
// opens when LordNews says so. The server has sent the gifts by mail by then.
class RollBookPopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<LoginEventData> m_LoginEventData;
    // Whether the coffee offer may follow.
    bool m_OpenCoffeeAD = false;

private:
    void InitDefaults() override { SetPopupSize(1000, 680); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    // By the request that opened it.
    bool IsGetReward() const;
    void ShowCalendar(const View& view);
    void SetContinueRewardUI(const View& view);
};
