#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

#include <set>

class PagerUI;
class PlainListUI;

// Shows the members of the player's family and the open requests, one page at a time. The tabs are those of FamilyType.
class FamilyPopup : public TabbedFramePopupBase
{
public:
    void DestroyPopup() override;

    // Called after the popup has closed, if somebody may have joined or left the family.
    Handler<> m_DataChangeCallBack;

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    bool ShowsMembers() const;
    void AskForPage(int64_t page);
    void ShowRequestCount() const;

    void ShowMembers(bool isLastPage);
    void OnFamilyDeleteClick();

    void ShowRequests();
    void OnFamilyRegClick();
    void RequestFamily(const std::string& nickName, Handler<bool> answer);
    void Withdraw(int64_t userID);
    void Approve(int64_t userID);
    void Refuse(int64_t userID);
    void Reload();
    void ReloadChanged();

    Ref<PlainListUI> m_List;
    Ref<PagerUI> m_Pager;
    std::set<int64_t> m_SelectedIDs;
    // If true and the family has no members, the popup switches to the tab of requests. It does this only once.
    bool m_IsFirstLoad = true;
    bool m_IsDataChange = false;
};
