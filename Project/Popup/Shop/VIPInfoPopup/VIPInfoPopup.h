#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct VIPInfoData;

// The player's VIP level and what it grants. He can page down to the lowest, and a few levels up.
class VIPInfoPopup : public MiniFramePopupBase
{
    void InitDefaults() override { SetPopupSize(750, 600); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    void ShowOwnLevel();
    void ShowLevel(const Ptr<VIPInfoData>& level);
    // By one level, or as far as it goes.
    void Page(int direction, bool toTheEnd);

    Ptr<VIPInfoData> m_MyVIPData;
    Ptr<VIPInfoData> m_CurrVIPData;
};
