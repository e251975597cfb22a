#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;

// The current and coming events, below the countdowns to the next earthquake and the next doubling of diamonds.
class EventMainPopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

private:
    void InitDefaults() override { SetPopupSize(1000, 680); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void SetEventList();

    Ref<PlainListUI> m_List;
};
