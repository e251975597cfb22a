#include "Project/Popup/GuildAdmin/GuildBlockUserListPopup/GuildBlockUserListPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildMembers.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/Screen.h"

using enum Message;

void GuildBlockUserListPopup::SetCommonFrameUIData()
{
    const View view = m_PopupPanelObj;
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::GuildBlockUserListPopup);
    m_List = PlainListUI::On(view["ListUI"], GuildBlockUserNoDataMessage);
    view.OnTap("Delete", HANDLER(OnDeleteClick));
    Guilds().MyGuildDataChangeCallBack.Add(HANDLER(RequestList));
    HallViews::CloseWithGuild(*this);
    RequestList();
}

void GuildBlockUserListPopup::RequestList()
{
    HttpNetMgr().GuildBlockUserList(
        Reply<GuildBlockUserListCBData>().Then(HANDLER(TakeList)).Failed(HANDLER(ClosePopup)));
}

void GuildBlockUserListPopup::TakeList(const GuildBlockUserListCBData& list)
{
    m_DeleteAuth = Guilds().IsAllowAccess(GLEnum::GuildAuthorityType::Personnel);
    m_BlockUserListDataList = list.BlockUserList.value_or(std::vector<Ptr<BlockUserData>>());
    m_Selected = {};
    ShowList();
}

void GuildBlockUserListPopup::ShowList()
{
    const auto fill = [this](View row, const Ptr<BlockUserData>& lord)
    {
        const auto toggle = [=, this]
        {
            m_Selected = m_Selected == lord ? Ptr<BlockUserData>() : lord;
            ShowList();
        };
        row.SetText("NickName", Literal(lord->m_NickName));
        row.SetText("GuildName",
                    lord->m_GuildName.empty() ? StringUtil::GetNoInfoSimbol() : Literal(lord->m_GuildName));
        row.SetText("Reputation", lord->ReputationName());
        row.SetText("Date", lord->BlockTimeText());
        row.SetText("Registerer", Literal(lord->m_MemberNickName));
        row.Show("Box", m_DeleteAuth);
        row.Show("Tick", m_Selected == lord);
        if (m_DeleteAuth)
            row.On(ButtonTrigger::OnClick, "BGSprite", {this, toggle});
    };
    View(m_PopupPanelObj).Show("Delete", m_DeleteAuth && !m_BlockUserListDataList.empty());
    ShowFilledRows(*m_List, "Row", m_BlockUserListDataList, fill);
}

void GuildBlockUserListPopup::OnDeleteClick()
{
    if (m_Selected)
        Confirm(GuildBlockUserDeleteTitle, Words(GuildBlockUserDeleteConfirmMessage, Literal(m_Selected->m_NickName)),
                {this, [this, lord = m_Selected] { Delete(lord); }});
}

void GuildBlockUserListPopup::Delete(Ptr<BlockUserData> lord)
{
    using Result = GuildDeleteBlockUserCBData;
    const auto onDeleted = [=, this]
    {
        GL::Inst().ShowAlertPopup(GuildBlockUserDeleteTitle,
                                  Words(GuildBlockUserDeleteSuccessMessage, Literal(lord->m_NickName)));
        std::erase_if(m_BlockUserListDataList, [&](const auto& other) { return other->m_UserID == lord->m_UserID; });
        m_Selected = {};
        ShowList();
    };
    HttpNetMgr().GuildDeleteBlockUser(lord->m_UserID,
                                      Reply(&Result::DeleteResCode)
                                          .Then({this, onDeleted})
                                          .Alert(Result::BLOCK_DELETE_FAIL_INVALID, GuildBlockUserDeleteTitle,
                                                 GuildBlockUserFailInvalid, GuildData::ReadMyGuild)
                                          .Alert(Result::BLOCK_DELETE_FAIL_AUTH, GuildBlockUserDeleteTitle,
                                                 GuildBlockUserFailAuth, GuildData::ReadMyGuild));
}
