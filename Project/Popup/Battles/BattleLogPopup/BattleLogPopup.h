#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class BattleLogInfoData;
class BattleLogLinesUI;
class PagerUI;

// A battle as text, with a page for each round: the heroes on both sides, the number of units before the round, and
// every attack.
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
