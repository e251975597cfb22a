#include "Project/Popup/Lands/FamilyPopup/FamilyPopup.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Family/FamilyData.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Popup/Community/Invitations.h"
#include "Project/Popup/Lands/FamilyListItemUI.h"
#include "Project/Popup/Lands/FamilyRegPopup/FamilyRegPopup.h"
#include "Project/Popup/Lands/LordViews.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

using namespace LordViews;
using enum Message;
using GLEnum::FamilyType;

namespace
{
constexpr float BUFF_SPACE = 440;

struct FamilyRegItemUI : RecyclerRow<FamilyMgrReqData>
{
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        View(Node()).OnTap("CancelBtn", {this, [this] { m_OnCancel(m_Data->m_UserID); }});
        View(Node()).OnTap("ApproveBtn", {this, [this] { m_OnApprove(m_Data->m_UserID); }});
        View(Node()).OnTap("RefuseBtn", {this, [this] { m_OnRefuse(m_Data->m_UserID); }});
    }

    void SetUIData() override
    {
        const View view = Node();
        ShowVIP(view, m_Data->m_VIPPoint);
        view.SetText("LordNameLabel", Literal(m_Data->m_UserNickName));
        view.SetText("ReputationLabel", m_Data->ReputationName());
        view.Show("CancelBtn", !m_Data->m_IsReqFamily);
        view.Show("ApproveBtn", m_Data->m_IsReqFamily);
        view.Show("RefuseBtn", m_Data->m_IsReqFamily);
    }

    Handler<int64_t> m_OnCancel, m_OnApprove, m_OnRefuse;
};
} // namespace

void FamilyPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::FamilyPopup, int(FamilyType::Count));
    Config().SetFamilySeen(CurrTerritory()->m_LastReqFamilyTime);

    const View view = Contents();
    m_List = PlainListUI::On(view["ListUI"]);
    m_Pager = view.Get<PagerUI>("Pager");
    m_Pager->m_Ask = HANDLER(AskForPage);
    view.OnTap("FamilyReq", HANDLER(OnFamilyRegClick));
    view.OnTap("FamilyDelete", HANDLER(OnFamilyDeleteClick));
    view.OnTap("FamilyMessage", MessageListPopup::WriteToFamily);
}

void FamilyPopup::DestroyPopup()
{
    if (m_IsDataChange)
        Report(m_DataChangeCallBack);
    TabbedFramePopupBase::DestroyPopup();
}

bool FamilyPopup::ShowsMembers() const
{
    return ActiveTab() == int(FamilyType::FamilyList);
}

void FamilyPopup::OnTabShown(int tabIndex)
{
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::FamilyPopup, tabIndex));
    m_CommonFrameUI->SetTipSpace(ShowsMembers() ? BUFF_SPACE : 0);
    const View view = Contents();
    view.Show("FamilyDelete", ShowsMembers());
    view.Show("BuffUI", ShowsMembers());
    view.Show("MemberTitles", ShowsMembers());
    view.Show("FamilyReq", !ShowsMembers());
    view.Show("RequestTitles", !ShowsMembers());
    view.Show("FamilyMessage", false);
    m_SelectedIDs.clear();
    m_List->Clear();
    m_List->m_EmptyMessage = ShowsMembers() ? NoInfoFamilyList : NoInfoFamilyRegList;
    ShowRequestCount();
    AskForPage(0);
}

void FamilyPopup::AskForPage(int64_t page)
{
    const auto onMembers = [this, page](const FamilyMgrListCBData& result)
    {
        if (result.FamilyCount == 0 && std::exchange(m_IsFirstLoad, false))
            SetActiveTab(int(FamilyType::FamilyRegister));
        else if (m_Pager->Arrived(page, result.FamilyCount, result.CountPerPage))
            ShowMembers(result.FamilyCount > 0 && (page + 1) * result.CountPerPage >= result.FamilyCount);
    };
    const auto onRequests = [this, page](const FamilyMgrReqListCBData& result)
    {
        m_IsFirstLoad = false;
        const int64_t shownPage = m_Pager->Page();
        if (!m_Pager->Arrived(page, result.FamilyRequestCount, result.CountPerPage))
            return;
        if (m_Pager->Page() != shownPage)
            m_List->Clear();
        ShowRequests();
    };
    if (ShowsMembers())
        HttpNetMgr().FamilyMgrList(int(page),
                                   Reply<FamilyMgrListCBData>().Then({this, onMembers}).Failed(HANDLER(ClosePopup)));
    else
        HttpNetMgr().FamilyMgrReqList(
            int(page), Reply<FamilyMgrReqListCBData>().Then({this, onRequests}).Failed(HANDLER(ClosePopup)));
}

void FamilyPopup::Reload()
{
    m_Pager->Reload();
}

void FamilyPopup::ReloadChanged()
{
    m_IsDataChange = true;
    Reload();
}

void FamilyPopup::ShowRequestCount() const
{
    Contents().SetText("FamilyReq",
                       Words(Caption::FamilyReg, User().m_CurrFamilyReqCount, User().CurrFamilyMaxCount()));
}

// ---- Family members

void FamilyPopup::ShowMembers(bool isLastPage)
{
    using enum GLEnum::SignalLightType;
    const FamilyData& family = *User().m_FamilyData;
    const View view = Contents();
    view.SetText("BuffIncResRate", Format("{0}%", family.IncResRate()));
    view.SetText("BuffGreen", std::to_string(family.GetSignalLightData(Green) + BoughtFamilyLines()));
    view.SetText("BuffOrange", std::to_string(family.GetSignalLightData(Orange)));
    view.SetText("BuffRed", std::to_string(family.GetSignalLightData(Red)));

    std::vector<Ptr<FamilyMgrData>> members = family.GetFamilyMgrDataList();
    for (int line = 1; isLastPage && line <= BoughtFamilyLines(); ++line)
        members.push_back(MakePtr<FamilyMgrData>(line));
    view.Show("FamilyMessage", !members.empty());
    m_SelectedIDs.clear();
    m_List->Clear();
    m_List->Show<FamilyListItemUI>("FamilyListItemUI", Sorted(std::move(members)),
                                   [this](FamilyListItemUI& row) { row.m_SelectedIDs = &m_SelectedIDs; });
}

void FamilyPopup::OnFamilyDeleteClick()
{
    if (m_SelectedIDs.empty())
        return;
    const auto remove = [this, ids = std::vector(m_SelectedIDs.begin(), m_SelectedIDs.end())]
    {
        using Result = FamilyDeleteCBData;
        HttpNetMgr().FamilyDelete(ids, Reply(&Result::DeleteResCode)
                                           .Then(HANDLER(ReloadChanged))
                                           .Alert(Result::DELETE_FAIL_NODATA, NoInfoFamilyTitle, NoInfoFamilyMessage,
                                                  HANDLER(ReloadChanged)));
    };
    Confirm(FamilyDeleteTitle, FamilyDeleteMessage, {this, remove});
}

// ---- Family invitations, sent and received

void FamilyPopup::ShowRequests()
{
    const auto asking = [this](Message question, void (FamilyPopup::*send)(int64_t)) -> Handler<int64_t>
    {
        return {this, [=, this](int64_t userID) {
                    Confirm(FamilyReqTitle, question, {this, [=, this] { (this->*send)(userID); }});
                }};
    };
    const std::vector<Ptr<FamilyMgrReqData>> requests = Sorted(User().m_FamilyData->GetFamilyMgrReqDataList());
    // The list may contain requests that have come since the holding was loaded.
    for (const Ptr<FamilyMgrReqData>& request : requests)
        if (request->m_IsReqFamily)
            Config().SetFamilySeen(request->m_CreatedTime);
    ShowRequestCount();
    m_List->Show<FamilyRegItemUI>("FamilyRegItemUI", requests,
                                  [asking](FamilyRegItemUI& row)
                                  {
                                      row.m_OnCancel = asking(FamilyReqCancelMessage, &FamilyPopup::Withdraw);
                                      row.m_OnApprove = asking(FamilyReqApproveMessage, &FamilyPopup::Approve);
                                      row.m_OnRefuse = asking(FamilyReqRefuseMessage, &FamilyPopup::Refuse);
                                  });
}

void FamilyPopup::OnFamilyRegClick()
{
    const auto askForName = [this]
    {
        ShowRequestCount();
        FamilyRegPopup::Ask(GLEnum::PopupType::FamilyRegPopup, Caption::FamilyRegTitle, HANDLER(RequestFamily));
    };
    Invitations::WithFreeFamilyRequest({this, askForName});
}

void FamilyPopup::RequestFamily(const std::string& nickName, Handler<bool> answer)
{
    if (nickName == User().m_NickName)
        return GL::Inst().ShowAlertPopup(NoInfoFamilyTitle, NotReqMySelfFamilyMessage);
    // Closes the dialog where the player has typed the name. If no lord has this name, the dialog stays open.
    const Handler<> done{this, [=, this]
                         {
                             answer.CallIfAlive(true);
                             // Not `Reload`: the other lord may accept the request while this popup is open.
                             ReloadChanged();
                         }};
    Invitations::AskIntoFamily(nickName, {.asked = done, .askedBefore = done, .isFamily = done, .isAtLimit = done});
}

void FamilyPopup::Withdraw(int64_t userID)
{
    Invitations::WithdrawFromFamily(userID, HANDLER(Reload), HANDLER(ReloadChanged));
}

void FamilyPopup::Approve(int64_t userID)
{
    Invitations::AnswerFamily(userID, true, HANDLER(ReloadChanged), HANDLER(ReloadChanged));
}

void FamilyPopup::Refuse(int64_t userID)
{
    Invitations::AnswerFamily(userID, false, HANDLER(Reload), HANDLER(ReloadChanged));
}
