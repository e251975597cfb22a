#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class VNReplayListPopupContentsUI;

// Lists the chapters whose stories the player may watch again. On a test server, a second tab lists all stories.
class VNReplayListPopup : public TabbedFramePopupBase
{
private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    Ref<VNReplayListPopupContentsUI> m_ContentsUI;
};
