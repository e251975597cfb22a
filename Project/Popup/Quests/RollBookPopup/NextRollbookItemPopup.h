#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct HeroItemData;

// Tells the player which gift there will be for signing in tomorrow.
class NextRollbookItemPopup : public MiniFramePopupBase
{
public:
    Ptr<HeroItemData> m_HeroItemData;

private:
    void InitDefaults() override { SetPopupSize(720, 460); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
