#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

#include <set>

class PagerUI;
class PlainListUI;

// The family's members, and the requests that are open, a page at a time. Its tabs are FamilyType's.
class FamilyPopup : public TabbedFramePopupBase
{
public:
    void DestroyPopup() override;

    // When it has closed, if somebody has joined or left.
    Handler<> m_DataChangeCallBack;

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    bool ShowsMembers() const;
    void AskForPage(int64_t page);
    void ShowCounters() const;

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
    // Until the requests have been seen, a lord without a family is led there.
    bool m_IsFirstLoad = true;
    bool m_IsDataChange = false;
};
