#include "Project/Popup/Shrines/HellgateUserInvitePopup/HellgateUserInvitePopup.h"

#include "Project/Data/Shrine/ShrineExplorationData.h"
#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Lands/FamilyListItemUI.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr int INVITE_SELECTED = 0;
constexpr float COUNT_SPACE = 220;
} // namespace

void HellgateUserInvitePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::HellgateUserInvitePopup);
    m_CommonFrameUI->SetTipSpace(COUNT_SPACE);
    const ShrineExplorationInfoData& party = *m_ShrineExplorationInfoData;
    const View view = m_PopupPanelObj;
    view.SetText("MemberLabel", Words(Caption::ExploreMembers, party.GetExploreHeroCount(false),
                                      party.ShrineExplorationData()->m_MemberMaxCount));
    view.OnTap("SelectedInvite", HANDLER(OnSelectedInviteBtnClick));
    m_List = PlainListUI::On(view["ListUI"], NoInfoFamilyDataMessage);
    m_Pager = view.Get<PagerUI>("Pager");
    m_Pager->m_Ask = HANDLER(AskForPage);
    m_Pager->Reload();
}

void HellgateUserInvitePopup::AskForPage(int64_t page)
{
    const auto onPage = [this, page](const FamilyMgrListCBData& result)
    {
        if (m_Pager->Arrived(page, result.FamilyCount, result.CountPerPage))
            ShowFamily();
    };
    HttpNetMgr().FamilyMgrList(int(page), Reply<FamilyMgrListCBData>().Then({this, onPage}));
}

void HellgateUserInvitePopup::ShowFamily()
{
    const auto family = Sorted(User().m_FamilyData->GetFamilyMgrDataList());
    m_List->Clear();
    m_List->Show<FamilyListItemUI>("FamilyItemUI", family, [this](auto& row) { row.m_SelectedIDs = &m_SelectedIDs; });
}

void HellgateUserInvitePopup::OnSelectedInviteBtnClick()
{
    const TimeSpan pause = TimeManager::GetTimeSpan(Tuning().m_ShrineExpInviteInterval);
    if (!m_SelectedIDs.empty())
        Confirm(HeroInviteTitle, Words(HeroInviteSelectedFamilyConfirm2, StringUtil::GetBuildTimeString(pause)),
                HANDLER(Invite));
}

void HellgateUserInvitePopup::Invite()
{
    const Handler<> close = HANDLER(ClosePopup);
    const auto onSent = [this]
    {
        GL::Inst().ShowInstantMessage(HeroInviteSuccess);
        ClosePopup();
    };
    const auto onInvalid = [close] { TellInvalidTarget(close); };
    using Result = ShrineExplorationInviteCBData;
    HttpNetMgr().ShrineExplorationInvite(
        INVITE_SELECTED, m_ShrineExplorationInfoData->m_ExplorationID,
        std::vector(m_SelectedIDs.begin(), m_SelectedIDs.end()),
        Reply(&Result::InviteResCode)
            .Behind(Cover::Quiet)
            .Then({this, onSent})
            .Invalid({Result::INVITE_FAIL_INVAILDSHRINE}, HoldingSwitch::LeaveLostShrine)
            .Alert(Result::INVITE_FAIL_BEGINNER, InvalidTargetTitle, HeroInviteFailBeginner, close)
            .Alert(Result::INVITE_FAIL_ALREADYEXPLORATION, HeroInviteTitle, HeroInviteFailExplorationAlreadyStart,
                   close)
            .Alert(Result::INVITE_FAIL_EXPLORATIONCOOLTIME, HeroInviteTitle, HeroInviteFailExplorationRestartCooltime,
                   close)
            .Alert(Result::INVITE_FAIL_DUPLICATEUSER, HeroInviteTitle, HeroInviteFailExplorationAlreadyJoin, close)
            .Alert(Result::INVITE_FAIL_INVITECOOLTIME, HeroInviteTitle, HeroInviteFailExplorationInviteCooltime, close)
            .Alert(Result::INVITE_FAIL_FULLMEMBER, HeroInviteTitle, HeroInviteFailFullMemeber, close)
            .Otherwise({this, onInvalid}));
}
