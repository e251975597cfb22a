#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class VNReplayListPopupContentsUI;

// The chapters whose stories the player may watch again; its tabs are a VNReplayListType. The second, on a test server
// only, plays any story of the table without a quest.
class VNReplayListPopup : public TabbedFramePopupBase
{
private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    Ref<VNReplayListPopupContentsUI> m_ContentsUI;
};
