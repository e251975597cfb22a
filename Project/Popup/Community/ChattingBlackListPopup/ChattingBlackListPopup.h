#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

#include <set>

class PagerUI;
class PlainListUI;

// The players whose chat messages are blocked, one page at a time. A button unblocks all ticked players.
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
