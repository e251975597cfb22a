#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class View;
struct LoginEventData;

// The attendance book: a page of daily gifts with today's stamp, and the reward for several days in a row. The event
// LordNews::AttendanceBook opens it. By then, the server has already sent the gifts by mail.
class RollBookPopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<LoginEventData> m_LoginEventData;
    // Whether an advert for the shop may open when this popup closes.
    bool m_OpenCoffeeAD = false;

private:
    void InitDefaults() override { SetPopupSize(1000, 680); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    // Whether the player has just received today's gift.
    bool IsGetReward() const;
    void ShowCalendar(const View& view);
    void SetContinueRewardUI(const View& view);
};
