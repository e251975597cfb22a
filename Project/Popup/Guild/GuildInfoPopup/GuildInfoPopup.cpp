#include "Project/Popup/Guild/GuildInfoPopup/GuildInfoPopup.h"

#include "Project/Data/GLEnum/Popups.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Common/Guilds/PopupCommonDiplomacyUI.h"
#include "Project/Popup/Guild/GuildInfoUI.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/GuildAdmin/GuildHistoryPopup/GuildHistoryPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MapScene.h"

using namespace HallViews;
using GLEnum::GuildInfoType;
using GLEnum::PopupType;
using enum Message;

void GuildInfoPopup::Show(const Ptr<GuildMasterBaseData>& guild, Handler<bool> onEnded)
{
    const Ref<GuildInfoPopup> popup = PopupMgr().ShowPopup<GuildInfoPopup>();
    popup->m_GuildMasterBaseData = guild;
    popup->InfoEndingCallBack = std::move(onEnded);
}

void GuildInfoPopup::DestroyPopup()
{
    Report(InfoEndingCallBack, m_ResetGuildInfo);
    TabbedFramePopupBase::DestroyPopup();
}

void GuildInfoPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.OnTap("Join", HANDLER(OnJoinBtnClick));
    view.OnTap("Leave", HANDLER(ClosePopup));
    view.OnTap("History", {this, [this] { GuildHistoryPopup::Show(m_GuildMasterBaseData); }});
    TabbedFramePopupBase::InitScripts();
}

void GuildInfoPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::GuildInfoPopup, int(GuildInfoType::Count));
}

void GuildInfoPopup::OnTabShown(int tabIndex)
{
    constexpr float HISTORY_BUTTON_ROOM = 70;
    const bool isInfo = GuildInfoType(tabIndex) == GuildInfoType::GuildInfo;
    m_CommonFrameUI->SetTipSpace(isInfo ? 0 : HISTORY_BUTTON_ROOM);
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::GuildInfoPopup, tabIndex));
    for (const char* part : {"InfoUI", "Diplomacy", "History"})
        View(m_PopupPanelObj).Show(part, false);
    if (!isInfo && m_Detail)
        return RequestDiplomacyList();
    HttpNetMgr().GuildInfo(m_GuildMasterBaseData->m_GuildID,
                           Reply().Then(HANDLER(OnGuildRead)).Failed(HANDLER(ClosePopup)));
}

void GuildInfoPopup::OnGuildRead()
{
    m_Detail = Guilds().GuildInfo();
    if (!m_Detail) // dissolved meanwhile
        TellInvalidTarget(HANDLER(ClosePopup));
    else if (GuildInfoType(ActiveTab()) == GuildInfoType::GuildInfo)
        View(m_PopupPanelObj).Get<GuildInfoUI>("InfoUI")->ShowGuild(m_Detail);
    else
        RequestDiplomacyList();
}

// A vassal guild has the friends and foes of its master, so its master's list is requested.
void GuildInfoPopup::RequestDiplomacyList()
{
    const auto show = [this]
    {
        const View view = m_PopupPanelObj;
        view.Show("Diplomacy", true);
        view.Show("History", true);
        view.Get<PopupCommonDiplomacyUI>("Diplomacy")->SetData(m_Detail);
    };
    HttpNetMgr().GuildDiplomacyList(m_Detail->IsSlaveGuild() ? m_Detail->m_MasterGuildID : m_Detail->m_GuildID,
                                    m_Detail->m_MasterGuildID > 0, Reply().Then({this, show}));
}

void GuildInfoPopup::OnJoinBtnClick()
{
    const auto* listed = dynamic_cast<const GuildListData*>(&*m_GuildMasterBaseData);
    if (!Guilds().CanJoinGuild())
        GL::Inst().ShowAlertPopup(GuildJoinAlreadyTitle, GuildJoinAlreadyMessage, HANDLER(CloseWithReset));
    else if (m_Detail->m_MemberCount >= m_Detail->m_GuildMemberMaxCount)
        GL::Inst().ShowAlertPopup(GuildJoinMaxMemberTitle, GuildJoinMaxMemberMessage);
    else if (listed && !listed->m_IsJoin)
        GL::Inst().ShowAlertPopup(GuildJoinConfirmTitle, GuildCantJoinHold);
    else if ((listed && listed->m_IsBankruptcy) || m_Detail->m_IsBankruptcy)
        GL::Inst().ShowAlertPopup(GuildJoinConfirmTitle, GuildCantJoinBankruptcy);
    else if (CheckBankruptcyWait(GuildCantJoinBankruptcyUserDetail))
        MapScene::PastTheBeginnersGate(HANDLER(ConfirmJoin));
}

void GuildInfoPopup::ConfirmJoin()
{
    Confirm(GuildJoinConfirmTitle, Words(GuildJoinConfirmMessage, Literal(m_Detail->m_GuildName)),
            HANDLER(GuildRequestJoin));
}

void GuildInfoPopup::GuildRequestJoin()
{
    using Result = GuildRequestJoinCBData;
    const auto onDone = [this]
    {
        GL::Inst().ShowInstantMessage(GuildJoinSuccessMessage);
        CloseWithReset();
    };
    HttpNetMgr().GuildRequestJoin(
        m_Detail->m_GuildID,
        Reply(&Result::JoinResCode)
            .Then({this, onDone})
            .Failed(HANDLER(ClosePopup))
            .Invalid({Result::JOIN_FAIL_NOTEXIST}, HANDLER(CloseWithReset))
            .Alert(Result::JOIN_FAIL_MEMBERCOUNT, GuildJoinMaxMemberTitle, GuildJoinMaxMemberMessage)
            .Alert(Result::JOIN_FAIL_ALREADYREQUESTED, GuildJoinAlreadyTitle, GuildJoinAlreadyMessage,
                   HANDLER(CloseWithReset))
            .Alert(Result::JOIN_FAIL_ALREADYJOINED, GuildJoinAlreadyTitle, GuildJoinAlreadyMessage,
                   HANDLER(CloseWithReset))
            .Alert(Result::JOIN_FAIL_NOJOIN, GuildJoinConfirmTitle, GuildCantJoinHold)
            .Alert(Result::JOIN_FAIL_INVITE, GuildJoinConfirmTitle, GuildCantJoinAlreadyInvite, HANDLER(CloseWithReset))
            .Alert(Result::JOIN_FAIL_BANKRUPTCYGUILD, GuildErrorAbnormalTitle, GuildCantJoinBankruptcy)
            .Alert(Result::JOIN_FAIL_BANKRUPTCYUSER, GuildErrorAbnormalTitle,
                   BankruptcyRefusal(GuildCantJoinBankruptcyUser))
            .Alert(Result::JOIN_FAIL_ABNORMAL, GuildErrorAbnormalTitle, GuildErrorAbnormalMessage));
}

void GuildInfoPopup::CloseWithReset()
{
    m_ResetGuildInfo = true;
    ClosePopup();
}
