#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <set>

class PagerUI;
class PlainListUI;
struct ShrineExplorationInfoData;

// The family, a page at a time: those who are ticked on any page are invited to an exploration.
class HellgateUserInvitePopup : public MainFramePopupBase
{
public:
    // The opener sets it.
    Ptr<ShrineExplorationInfoData> m_ShrineExplorationInfoData;

private:
    void SetCommonFrameUIData() override;
    void AskForPage(int64_t page);
    void ShowFamily();
    void OnSelectedInviteBtnClick();
    void Invite();

    Ref<PlainListUI> m_List;
    Ref<PagerUI> m_Pager;
    std::set<int64_t> m_SelectedIDs;
};
