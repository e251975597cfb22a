#include "Project/Popup/Guild/GuildInfoUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Templates.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Dialogs/InputContentsPopup/InputContentsPopup.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/GuildAdmin/GuildDonatePopup/GuildDonatePopup.h"
#include "Project/Popup/GuildAdmin/GuildResourcePopup/GuildResourcePopup.h"
#include "Project/Popup/Screen.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(GuildInfoUI, "guild-info");

using namespace HallViews;
using StringUtil::GetCountString;

namespace
{
constexpr int64_t MAX_GUILD_DIA = 99'999;
constexpr int64_t MAX_CONTRIBUTION = 999'999;

void SetFact(const View& view, std::string_view label, Caption title, const std::string& value)
{
    view.SetText(label, LocalStringMgr().GetTitleValueString(title, value));
}

void SendNotice(const std::string& notice)
{
    using enum Message;
    using Result = GuildChangeNoticeCBData;
    HttpNetMgr().GuildChangeNotice(notice,
                                   Reply(&Result::ChangeResCode)
                                       .Then([] { GL::Inst().ShowInstantMessage(GuildChangeInfoSuccessMessage); })
                                       .Invalid({Result::CHANGE_FAIL_INVALIDGUILD}, GuildData::ReadMyGuild)
                                       .Alert(Result::CHANGE_FAIL_INVALIDDATA, InvalidInputTitle, InvalidInputMessage));
}
} // namespace

void GuildInfoUI::ShowBasics(const Ptr<GuildDetailData>& guild, int memberCount, const std::string& text)
{
    using enum Caption;
    const View view(Node());
    Node().SetActive(true);
    view.Get<PopupCommonGuildMarkUI>("Mark")->SetData(guild);
    view.SetText("NameLabel", Literal(guild->m_GuildName));
    view.SetText("MasterLabel", Literal(guild->m_MasterNickName));
    SetFact(view, "RankLabel", GuildInfoRank,
            guild->m_Ranking > 0 ? StringUtil::GetRankText(guild->m_Ranking) : StringUtil::GetNoInfoSimbol());
    SetFact(view, "ScoreLabel", GuildInfoScore, GetCountString(guild->m_RankingPoint));
    SetFact(view, "MemberLabel", GuildInfoMember, Format("{0} / {1}", memberCount, guild->m_GuildMemberMaxCount));
    view.SetText("TextLabel", LiteralLines(text));
    view.Get<ScrollView>("ItemPanel")->ResetPosition();
}

void GuildInfoUI::ShowOwnGuild()
{
    using enum Caption;
    if (!Guilds().HasJoinedGuild())
        return Node().SetActive(false);
    const Ptr<MyGuildData> guild = Guilds().MyGuild();
    const View view(Node());
    const std::string office = Literal(guild->AuthorityName());
    ShowBasics(guild, guild->m_MemberCount, guild->m_Notice);
    view.Show("Own", true);
    view.SetText("TextHeading", GuildNotice);
    view.SetText("DiamondLabel", GetCountString(MAX_GUILD_DIA, guild->GetGuildDiaCount()));
    view.SetText("TogethernessLabel",
                 Words(GuildTogetherness, StringUtil::GetPercentString(guild->m_Togetherness, 1, false, false)));
    SetFact(view, "OfficeLabel", GuildInfoAuthority,
            office.empty() ? DisplayText(Message::GuildActionTextEmpty) : DisplayText(office));
    SetFact(view, "ContributionLabel", GuildInfoContribution,
            GetCountString(MAX_CONTRIBUTION, ToLong(guild->m_Contribution)));
    SetFact(view, "ShrineLabel", GuildInfoShrine, GetCountString(MAX_CONTRIBUTION, guild->m_ShrineCount));
    view.Show("Edit", Guilds().IsAllowAccess(GLEnum::GuildAuthorityType::Manager));
    view.OnTap("Edit", HANDLER(OnNoticeEditClick));
    view.OnTap("Resource", {this, [] { PopupMgr().ShowPopup<GuildResourcePopup>(); }});
    view.OnTap("Donate", {this, [] { PopupMgr().ShowPopup<GuildDonatePopup>(); }});
}

void GuildInfoUI::ShowGuild(const Ptr<GuildInfoData>& guild)
{
    using enum Caption;
    const View view(Node());
    ShowBasics(guild, guild->m_MemberCount, guild->m_Description);
    view.SetText("TextHeading", GuildDesc);
    view.Show("JoinButtons", Guilds().CanJoinGuild());
    view.Show("Record", !Guilds().CanJoinGuild());
    SetFact(view, "FoundedLabel", GuildInfoCreateDate, TimeMgr().DateString(guild->m_CreatedTime));
    SetFact(view, "BreachLabel", GuildInfoDiplomacyBreak, GetCountString(guild->m_DiplomacyDeleteCount));
    SetFact(view, "WarLabel", GuildInfoDeclarationWar, GetCountString(guild->m_WarReqCount));
}

void GuildInfoUI::OnNoticeEditClick()
{
    if (!Guilds().MyGuild())
        return;
    const Ref<InputContentsPopup> input = PopupMgr().ShowPopup<InputContentsPopup>();
    input->SetInputTitle(Words(Caption::GuildNotice));
    input->SetDefaultValue(Guilds().MyGuild()->m_Notice);
    input->SetSender(SendNotice, [] { return Guilds().IsMyGuild() ? Guilds().MyGuild()->m_Notice : ""; });
}
