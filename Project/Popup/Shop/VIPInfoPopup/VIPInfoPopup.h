#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct VIPInfoData;

// The player's VIP level and its benefits. The player can page down to the lowest level, and a few levels up.
class VIPInfoPopup : public MiniFramePopupBase
{
    void InitDefaults() override { SetPopupSize(750, 600); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    void ShowOwnLevel();
    void ShowLevel(const Ptr<VIPInfoData>& level);
    // Shows the next higher level (`direction` 1) or the next lower one (-1). `toTheEnd` goes as far as possible.
    void Page(int direction, bool toTheEnd);

    Ptr<VIPInfoData> m_MyVIPData;
    Ptr<VIPInfoData> m_CurrVIPData;
};
