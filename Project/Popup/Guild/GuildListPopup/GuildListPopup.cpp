#include "Project/Popup/Guild/GuildListPopup/GuildListPopup.h"

#include "Project/Data/GLEnum/Popups.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Common/Guilds/GuildListItemUI.h"
#include "Project/Popup/Common/Guilds/GuildSearch.h"
#include "Project/Popup/Guild/GuildBuildingMngPopup/GuildBuildingMngPopup.h"
#include "Project/Popup/Guild/GuildBuildingPopup/GuildBuildingPopup.h"
#include "Project/Popup/Guild/GuildCreatePopup/GuildCreatePopup.h"
#include "Project/Popup/Guild/GuildInfoUI.h"
#include "Project/Popup/Guild/GuildQuestListPopup/GuildQuestListPopup.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/GuildAdmin/GuildBlockUserListPopup/GuildBlockUserListPopup.h"
#include "Project/Popup/GuildAdmin/GuildDiplomacyPopup/GuildDiplomacyPopup.h"
#include "Project/Popup/GuildAdmin/GuildDiplomacyStatePopup/GuildDiplomacyStatePopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerListPopup/GuildManagerListPopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"
#include "Project/Popup/GuildAdmin/GuildResourcePopup/GuildResourcePopup.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;
using namespace HallViews;

namespace
{
void FillMenuRow(const View& row, const std::string& picture, const std::string& title, const std::string& description)
{
    row.SetSprite("ProfileSprite", picture);
    row.SetText("TitleLabel", title);
    row.SetText("DescLabel", description);
}

void OpenStatus(GuildStatusType type)
{
    switch (type)
    {
    case GuildStatusType::Quest: PopupMgr().ShowPopup<GuildQuestListPopup>(); break;
    case GuildStatusType::Resource: PopupMgr().ShowPopup<GuildResourcePopup>(); break;
    case GuildStatusType::Diplomacy: PopupMgr().ShowPopup<GuildDiplomacyStatePopup>(); break;
    case GuildStatusType::Building: PopupMgr().ShowPopup<GuildBuildingPopup>(); break;
    case GuildStatusType::DeathNote: PopupMgr().ShowPopup<GuildBlockUserListPopup>(); break;
    default: break;
    }
}

void WriteToAllMembers()
{
    if (const Ptr<MyGuildData>& guild = Guilds().MyGuild())
        MessageListPopup::WriteToGuild(guild->m_GuildID, guild->m_GuildName);
}

// Does nothing while the guild hall (GuildListPopup) is open, since the hall loads the player's guild itself.
void OnNotices(const std::set<ChattingMessageType>& channels)
{
    if (!PopupMgr().IsExistPopup<GuildListPopup>())
        Guilds().UpdateMyGuildData(channels);
}

const AtLaunch LISTEN([] { ChattingMgr().ChatNoticeMessageCallBack.Add(OnNotices); });
} // namespace

void GuildListPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    m_Table = PlainListUI::On(view["TableUI"]);
    m_Menu = PlainListUI::On(view["MenuUI"]);
    m_Pager = view.Get<PagerUI>("Pager");
    m_Pager->m_Ask = HANDLER(AskForPage);
    view.OnTap("Create", HANDLER(OnCreateClick));
    view.OnTap("Search", {this, [this] { SearchGuilds({this, [this] { ShowGuilds(true); }}); }});
    view.OnTap("SearchEnd", {this, [this] { ShowGuilds(false); }});
    view.OnTap("AllMessage", {this, [] { WriteToAllMembers(); }});
    TabbedFramePopupBase::InitScripts();
}

void GuildListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::GuildListPopup);
    Guilds().MyGuildAuthorityUpdateCallBack.Add(HANDLER(ShowManageRows));
    Guilds().MyGuildDataChangeCallBack.Add(HANDLER(FollowMembership));
    Guilds().MyGuildDataUpdateCallBack.Add(HANDLER(UpdateGuildInfoUI));
    Guilds().MyGuildNoticeUpdateCallBack.Add(HANDLER(UpdateGuildInfoUI));
    ResetGuildInfo();
}

// ---- Loading the player's guild and showing the tabs

GuildListType GuildListPopup::Tab() const
{
    return size_t(ActiveTab()) < m_Tabs.size() ? m_Tabs[ActiveTab()] : GuildListType::None;
}

void GuildListPopup::ResetGuildInfo()
{
    ReadOwnGuild(HANDLER(OnOwnGuildRead));
}

void GuildListPopup::ReadOwnGuild(Handler<const MyGuildInfoCBData&> next)
{
    m_Tabs.clear();
    HttpNetMgr().MyGuildInfo(Reply<MyGuildInfoCBData>().Then(std::move(next)).Failed(HANDLER(ClosePopup)));
}

void GuildListPopup::OnOwnGuildRead(const MyGuildInfoCBData& result)
{
    if (Guilds().HasJoinedGuild())
        HttpNetMgr().GuildBuildingList(Reply().Then(HANDLER(RebuildTab)).Failed(HANDLER(ClosePopup)));
    else
    {
        RebuildTab();
        if (CurrTerritory()->IsArmyBase())
            HoldingSwitch::ReturnBaseAlert();
    }
    if (result.GuildIDChange)
        HttpNetMgr().KingdomActionCheck({this, [] {}}, false);
}

// Called when the data of the player's guild has been loaded again. If the player has joined or left a guild, replaces
// the tabs.
void GuildListPopup::FollowMembership()
{
    if (!m_Tabs.empty() && Guilds().HasJoinedGuild() != (m_Tabs.front() == GuildListType::GuildInfo))
        RebuildTab();
}

void GuildListPopup::RebuildTab()
{
    using Type = GuildListType;
    m_IsGuildMemberLoaded = m_IsGuildInviteLoaded = false;
    m_Tabs = Guilds().HasJoinedGuild()
                 ? std::vector{Type::GuildInfo, Type::GuildMember, Type::GuildStatus, Type::GuildManage}
                 : std::vector{Type::GuildList, Type::GuildInvite};
    std::vector<std::string> titles;
    for (const Type tab : m_Tabs)
        titles.push_back(LocalStringMgr().GetPopupTabTitle(PopupType::GuildListPopup, int(tab)));
    m_CommonFrameUI->SetTabTitles(titles);
    SetActiveTab(0);
}

void GuildListPopup::OnTabShown(int)
{
    const View view = m_PopupPanelObj;
    m_Table->Clear();
    m_Menu->Clear();
    for (const char* part : {"GuildTitles", "InviteTitles", "MemberTitles", "GuildButtons", "AllMessage", "InfoUI"})
        view.Show(part, false);
    view.Show("MenuUI", Tab() >= GuildListType::GuildStatus);
    view.Show("TableUI", Tab() < GuildListType::GuildStatus && Tab() != GuildListType::GuildInfo);
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::GuildListPopup, int(Tab())));
    switch (Tab())
    {
    case GuildListType::GuildList: return m_Pager->Reload();
    case GuildListType::GuildInvite: return ShowInvitations();
    case GuildListType::GuildInfo: return view.Get<GuildInfoUI>("InfoUI")->ShowOwnGuild();
    case GuildListType::GuildMember: return ShowMembers();
    case GuildListType::GuildStatus: return ShowStatusRows();
    case GuildListType::GuildManage: return ShowManageRows();
    default: return;
    }
}

// While the player's request to join a guild is pending, a tap on a tab first reads the player's guild again, since the
// guild may have answered the request.
void GuildListPopup::OnTabBtnClick(int tabIndex)
{
    if (!Guilds().IsMyGuild() || Guilds().HasJoinedGuild())
        return TabbedFramePopupBase::OnTabBtnClick(tabIndex);
    PlayButtonSound();
    ReadAndShowTab(tabIndex);
}

// Reads the player's guild again. Then shows this tab with new data or, if the player is in a guild by now, the guild.
void GuildListPopup::ReadAndShowTab(int tabIndex)
{
    const auto onRead = [=, this](const MyGuildInfoCBData& result)
    {
        if (Guilds().HasJoinedGuild())
            return OnOwnGuildRead(result);
        m_IsGuildInviteLoaded = false;
        SetActiveTab(tabIndex);
    };
    HttpNetMgr().MyGuildInfo(Reply<MyGuildInfoCBData>().Then({this, onRead}).Failed(HANDLER(ClosePopup)));
}

void GuildListPopup::UpdateGuildInfoUI()
{
    m_IsGuildMemberLoaded = false;
    if (Tab() == GuildListType::GuildInfo)
        View(m_PopupPanelObj).Get<GuildInfoUI>("InfoUI")->ShowOwnGuild();
    // The player's rights may have changed.
    ShowManageRows();
}

// ---- The list of guilds

void GuildListPopup::AskForPage(int64_t page)
{
    const auto onRead = [this, page](const GuildListCBData& result) { OnPageRead(page, result); };
    HttpNetMgr().GuildList(page, Reply<GuildListCBData>().Then({this, onRead}).Failed(HANDLER(ClosePopup)));
}

void GuildListPopup::OnPageRead(int64_t page, const GuildListCBData& result)
{
    if (m_Pager->Arrived(page, result.GuildCount, result.CountPerPage))
        ShowGuilds(false);
}

void GuildListPopup::ShowGuilds(bool isSearchList)
{
    const View view = m_PopupPanelObj;
    const auto guilds = isSearchList ? Guilds().GetGuildSearchDataList() : Guilds().GetGuildListDataList();
    view.Show("GuildTitles", !guilds.empty());
    view.Show("GuildButtons", true);
    view.Show("Create", !isSearchList && !Guilds().IsMyGuild());
    view.Show("Search", !isSearchList && !guilds.empty());
    view.Show("Pager", !isSearchList && !guilds.empty());
    view.Show("SearchEnd", isSearchList);
    m_Table->Clear();
    m_Table->m_EmptyMessage = Message::NoInfoGuildDataMessage;
    m_Table->Show<GuildListItemUI>("GuildListItemUI", guilds,
                                   [this](GuildListItemUI& row)
                                   { row.m_InfoEndingCallBack = HANDLER(OnGuildInfoEnded); });
}

// Called when the popup of a listed guild has closed. If the player's requests and invitations may have changed
// (`hasAsked`), opens their tab, unless the player is in a guild by now.
void GuildListPopup::OnGuildInfoEnded(bool hasAsked)
{
    // Always load the requests again. After a lost reply, `hasAsked` is false although the player has asked.
    m_IsGuildInviteLoaded = false;
    const Handler<> showRequest{this, [this]
                                {
                                    if (!Guilds().HasJoinedGuild())
                                        SetActiveTab(int(GuildListType::GuildInvite));
                                }};
    // First find out which guild the player has asked to join, since the tab marks that guild.
    if (hasAsked)
        HttpNetMgr().MyGuildInfo(Reply().Then(showRequest).Failed(showRequest));
}

void GuildListPopup::OnCreateClick()
{
    using enum Message;
    if (!Guilds().CanJoinGuild())
        GL::Inst().ShowAlertPopup(GuildCreateAlreadyTitle, GuildCreateAlreadyMessage);
    else if (CheckBankruptcyWait(GuildCreateBankruptcyDetailMessage))
        PopupMgr().ShowPopup<GuildCreatePopup>()->CreateEndingCallBack = HANDLER(OnCreateEnded);
}

void GuildListPopup::OnCreateEnded(bool isCreated)
{
    const auto enter = [this]
    {
        OnOwnGuildRead({});
        if (Guilds().HasJoinedGuild())
            DM::Inst().FacebookShare(FacebookShareType::CreateGuild, Guilds().MyGuild(), Guilds().MyGuild()->m_GuildID);
    };
    if (isCreated)
        ReadOwnGuild({this, enter});
}

// ---- Menus on the tabs Status and Management

void GuildListPopup::ShowStatusRows()
{
    ShowFilledRows(*m_Menu, "MenuItemUI", GuildTable().GetGuildStatusData(),
                   [this](View row, const Ptr<GuildCodeData::GuildStatusData>& entry)
                   {
                       FillMenuRow(row, entry->m_ProfileSpriteName, entry->StatusTitle(), entry->Description());
                       row.OnTap("OpenBtn", {this, [entry] { OpenStatus(entry->m_StatusID); }});
                   });
}

void GuildListPopup::ShowManageRows()
{
    if (Tab() != GuildListType::GuildManage || !Guilds().MyGuild())
        return;
    ShowFilledRows(*m_Menu, "MenuItemUI", GuildTable().GetGuildManageData(Guilds().MyGuild()->m_AuthorityID),
                   [this](View row, const Ptr<GuildCodeData::GuildManageData>& entry)
                   {
                       FillMenuRow(row, entry->m_ProfileSpriteName, entry->ManageTitle(), entry->Description());
                       row.OnTap("OpenBtn", {this, [this, entry] { OpenManagement(entry->m_ManageID); }});
                   });
}

void GuildListPopup::OpenManagement(GuildManageType type)
{
    switch (type)
    {
    case GuildManageType::Person:
    case GuildManageType::Manager:
    case GuildManageType::Personnel:
        GuildManagerPopup::Show(GuildActionType(int(type))).m_GuildJoinChangeCallBack = HANDLER(OnManagementEnded);
        break;
    case GuildManageType::Appoint: GuildManagerListPopup::Show(GuildActionType::Appoint); break;
    case GuildManageType::Diplomacy: PopupMgr().ShowPopup<GuildDiplomacyPopup>(); break;
    case GuildManageType::Building: PopupMgr().ShowPopup<GuildBuildingMngPopup>(); break;
    default: break;
    }
}

void GuildListPopup::OnManagementEnded(bool hasLeft)
{
    if (hasLeft)
        ResetGuildInfo();
}
