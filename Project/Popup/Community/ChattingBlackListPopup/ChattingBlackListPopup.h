#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

#include <set>

class PagerUI;
class PlainListUI;

// Those whose chat the player does not see, a page at a time. The ticked ones are unblocked together.
class ChattingBlackListPopup : public Mini2FramePopupBase
{
private:
    void InitDefaults() override { SetPopupSize(860, 670); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ShowPage(int64_t page);
    void Unblock();

    Ref<PlainListUI> m_List;
    Ref<PagerUI> m_Pager;
    std::set<std::string> m_Ticked;
};
