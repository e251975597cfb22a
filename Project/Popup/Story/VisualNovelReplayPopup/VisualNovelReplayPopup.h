#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct VisualNovelReplayData;

// The stories of one chapter: first those that the player may watch again, then a blank for each that is still to come.
class VisualNovelReplayPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 790;
    static constexpr float POPUP_HEIGHT = 440;

    Ptr<VisualNovelReplayData> m_Chapter;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnReplayBtnClick(int visualNovelID);
    void Replay(int visualNovelID);
};
