#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class BattleLogInfoData;
class BattleLogLinesUI;
class PagerUI;

// A battle in writing, a page for each round: the line-up, the counts before it, and every blow.
class BattleLogPopup : public MainFramePopupBase
{
public:
    MutablePtr<BattleLogInfoData> m_BattleLogInfoData;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ShowPage(int64_t page);

    Ref<BattleLogLinesUI> m_Lines;
    Ref<PagerUI> m_Pager;
};
