#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct HeroItemData;

// Announces tomorrow's gift of the attendance book.
class NextRollbookItemPopup : public MiniFramePopupBase
{
public:
    Ptr<HeroItemData> m_HeroItemData;

private:
    void InitDefaults() override { SetPopupSize(720, 460); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
