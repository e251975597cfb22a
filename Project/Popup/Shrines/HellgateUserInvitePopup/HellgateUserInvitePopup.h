#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <set>

class PagerUI;
class PlainListUI;
struct ShrineExplorationInfoData;

// Invites members of the family to an exploration. The player can choose members on several pages.
class HellgateUserInvitePopup : public MainFramePopupBase
{
public:
    // Set by the caller.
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
