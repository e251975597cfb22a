#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PagerUI;
class PlainListUI;
struct HeroUnitData;

// All comments on a hero, a page at a time, the newest first. The code that opens the popup sets the fields.
class HeroCommentListPopup : public MainFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<HeroUnitData> m_UnitData;
    // Called when the popup is gone, if a comment was written, deleted or liked meanwhile.
    Handler<> m_ReloadCallBack;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ReqHeroCommentList(int64_t page);
    void ShowComments();
    void OnCommentChanged();

    Ref<PlainListUI> m_List;
    Ref<PagerUI> m_Pager;
    bool m_IsReload = false;
};
