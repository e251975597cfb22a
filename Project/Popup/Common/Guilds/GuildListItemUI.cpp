#include "Project/Popup/Common/Guilds/GuildListItemUI.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Guild/GuildInfoPopup/GuildInfoPopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

constexpr int64_t POINT_MAX = 99'999'999'999;

void ShowRankingPlace(const View& row, int64_t place)
{
    const bool hasMedal = place >= 1 && place <= 3;
    row.SetSprite("TopRankIcon", hasMedal ? SNConst::GetRankIconSpriteName(place) : "");
    row.SetText("RankLabel", hasMedal ? "" : StringUtil::GetRankString(place));
}

void GuildListItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view(Node());
    view.OnTap("BGSprite", {this, [this] { GuildInfoPopup::Show(m_Data, m_InfoEndingCallBack); }});
    view.On(ButtonTrigger::OnClick, "Mail", {this, [this] { MessageListPopup::WriteTo(m_Data->m_MasterNickName); }});
}

void GuildListItemUI::SetUIData()
{
    using StringUtil::GetCountString;
    const View view(Node());
    const Ptr<MyGuildData>& own = Guilds().MyGuild();
    ShowRankingPlace(view, m_Data->m_Ranking);
    view.Get<PopupCommonGuildMarkUI>("Mark")->SetMark(m_Data->m_GuildMarkID, m_Data->m_IsBankruptcy);
    view.SetSprite("LockSprite", SNConst::GetLockSpriteName(!m_Data->m_IsJoin));
    view.SetText("NameLabel", Literal(m_Data->m_GuildName));
    view.SetText("MasterLabel", Literal(m_Data->m_MasterNickName));
    view.SetText("PointLabel", GetCountString(POINT_MAX, m_Data->m_RankingPoint));
    view.SetText("MemberLabel", Format("{0}/{1}", GetCountString(m_Data->m_MemberCount),
                                       GetCountString(m_Data->m_GuildMemberMaxCount)));
    view.Show("OwnMark", own && own->m_GuildID == m_Data->m_GuildID);
}
