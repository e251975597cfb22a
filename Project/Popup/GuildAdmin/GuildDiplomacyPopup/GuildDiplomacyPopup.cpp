#include "Project/Popup/GuildAdmin/GuildDiplomacyPopup/GuildDiplomacyPopup.h"

#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Guilds/GuildSearch.h"
#include "Project/Popup/Common/Guilds/PopupCommonDiplomacyUI.h"
#include "Project/Popup/Guild/GuildInfoPopup/GuildInfoPopup.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/GuildAdmin/AdminViews.h"
#include "Project/Popup/GuildAdmin/GuildActionPopup/GuildActionPopup.h"
#include "Project/Popup/GuildAdmin/GuildChoicePopup/GuildChoicePopup.h"
#include "Project/Popup/GuildAdmin/GuildHistoryPopup/GuildHistoryPopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;
using Status = GLEnum::GuildDiplomacyStatus;
using Tab = GLEnum::GuildDiplomacyType;

namespace
{
constexpr auto POPUP_TYPE = GLEnum::PopupType::GuildDiplomacyPopup;
constexpr int64_t POINT_MAX = 99'999'999'999;

void ShowRankedGuild(View row, const Ptr<GuildBaseData>& guild)
{
    const bool isTop = guild->m_Ranking >= 1 && guild->m_Ranking <= 3;
    AdminViews::ShowGuild(row, guild);
    row.Show("RankLabel", !isTop);
    row.Show("TopRankIcon", isTop);
    if (isTop)
        row.SetSprite("TopRankIcon", SNConst::GetRankIconSpriteName(guild->m_Ranking));
    row.SetSprite("BGSprite", guild->IsMyGuild() ? "Row_Busy" : "Row");
}

void ShowStatus(View row, Status status)
{
    AdminViews::ShowIcon(row, "StatusIcon", GuildData::GetGuildDiplomacyIconType(status));
    row.SetText("Status", GuildData::GetDiplomacyStatus(status));
}

// If the player's guild can't send a diplomatic message to the other guild now, returns the caption that is shown
// instead of the button. Otherwise returns nothing.
std::optional<Caption> HindranceOf(const GuildListData& other, const MyGuildData& own)
{
    const Status status = other.DiplomacyStatus();
    if (other.IsMyGuild() || status == Status::Dependency || other.m_IsSlave ||
        (own.IsSlaveGuild() && status != Status::Master))
        return Caption::GuildStateBlock;
    if (own.DiplomacyRemainingSeconds() > 0 || (!own.IsSlaveGuild() && !other.m_IsDiplomacy))
        return Caption::GuildStateWait;
    if (!own.IsSlaveGuild() && (own.m_IsBankruptcy || other.m_IsBankruptcy))
        return Caption::GuildStateBlock;
    return std::nullopt;
}

void ShowListedGuild(View row, const Ptr<GuildListData>& guild, const MyGuildData& own)
{
    const std::optional<Caption> hindrance = HindranceOf(*guild, own);
    ShowRankedGuild(row, guild);
    ShowStatus(row, guild->DiplomacyStatus());
    row.SetText("NickName", Literal(guild->m_MasterNickName));
    row.SetText("ActionLabel", hindrance ? DisplayText(*hindrance) : DisplayText());
    row.Show("ActionBtn", !hindrance);
    row.OnTap("BGSprite", [guild] { GuildInfoPopup::Show(guild); });
    row.OnTap("ActionBtn",
              [guild] { GuildManagerPopup::ShowDiplomacy(guild, guild->DiplomacyStatus(), guild->m_DiplomacyTime); });
}
} // namespace

void GuildDiplomacyPopup::SetCommonFrameUIData()
{
    const GuildData& guilds = Guilds();
    m_CommonFrameUI->SetTexts(POPUP_TYPE, int(Tab::Count));
    m_MyGuildData = guilds.MyGuild();
    if (!m_MyGuildData)
        return ClosePopup();

    const View view = m_PopupPanelObj;
    m_Guilds = PlainListUI::On(view["Guilds/ListUI"], NoInfoGuildDataMessage);
    m_Embassy = PlainListUI::On(view["Embassy/ListUI"], NoInfoGuildDiplomacyDataMessage);
    m_Vassals = PlainListUI::On(view["Vassals/ListUI"], NoInfoGuildDependencyDataMessage);
    m_Pager = view.Get<PagerUI>("Pager");
    m_Pager->m_Ask = HANDLER(RequestGuildList);
    view.Get<PopupCommonDiplomacyUI>("Relations")->m_DiplomacyMenu = true;
    view.OnTap("Search", {this, [this] { SearchGuilds({this, [this] { ShowGuilds(true); }}); }});
    view.OnTap("SearchEnd", {this, [this] { ShowGuilds(false); }});
    view.OnTap("MyGuild", HANDLER(OnMyGuildClick));
    view.OnTap("HistoryBtn", {this, [this] { GuildHistoryPopup::Show(m_MyGuildData); }});
    HallViews::CloseWithGuild(*this);
    guilds.MyGuildResetDiplomacyCallBack.Add(HANDLER(ResetTabData));
    guilds.MyGuildChangeDiplomacyCallBack.Add(HANDLER(UpdateUIData));
}

void GuildDiplomacyPopup::OnTabShown(int tabIndex)
{
    if (!m_MyGuildData)
        return;
    if (const Ptr<MyGuildData>& current = Guilds().MyGuild())
        m_MyGuildData = current;
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(POPUP_TYPE, tabIndex));
    m_CommonFrameUI->SetTipSpace(Tab(tabIndex) == Tab::Diplomacy ? 200 : 0);
    // The contents of a tab appear when its list has arrived.
    for (const char* part : {"Guilds", "Embassy", "Relations", "HistoryBtn", "Vassals"})
        View(m_PopupPanelObj).Show(part, false);
    switch (Tab(tabIndex))
    {
    case Tab::GuildList: return RequestGuildList(0);
    case Tab::Embassy: return RequestEmbassyList();
    case Tab::Diplomacy: return RequestDiplomacyList();
    default: return RequestDependencyList();
    }
}

// Called after the player has sent a diplomatic message to another guild.
void GuildDiplomacyPopup::UpdateUIData()
{
    if (Tab(ActiveTab()) == Tab::GuildList)
        ShowGuilds(m_IsSearch);
    else if (Tab(ActiveTab()) == Tab::Diplomacy)
        RequestDiplomacyList();
}

// ---- The list of all guilds

void GuildDiplomacyPopup::RequestGuildList(int64_t page)
{
    const auto onListed =
        [=, this, isFinding = std::exchange(m_IsFindingMyGuildItem, false)](const GuildListCBData& list)
    {
        m_CountPerPage = list.CountPerPage;
        if (!m_Pager->Arrived(page, list.GuildCount, list.CountPerPage))
            return;
        m_Guilds->Clear();
        ShowGuilds(false);
        if (isFinding)
            ScrollToMyGuild();
    };
    // If the page can't be loaded, rows that are already shown stay. Without any rows, the popup closes.
    const bool hasRows = View(m_PopupPanelObj)["Guilds"]->IsActiveSelf();
    const Handler<> onFailed = hasRows ? Handler<>() : Handler<>(HANDLER(ClosePopup));
    HttpNetMgr().GuildList(page, Reply<GuildListCBData>().Then({this, onListed}).Failed(onFailed));
}

void GuildDiplomacyPopup::ShowGuilds(bool isSearch)
{
    const std::vector<Ptr<GuildListData>> guilds =
        isSearch ? Guilds().GetGuildSearchDataList() : Guilds().GetGuildListDataList();
    const View view = View(m_PopupPanelObj)["Guilds"];
    if (std::exchange(m_IsSearch, isSearch) != isSearch)
        m_Guilds->Clear();
    view.Show("", true);
    for (const char* control : {"Pager", "Search", "MyGuild"})
        view.Show(control, !isSearch && !guilds.empty());
    view.Show("SearchEnd", isSearch);
    ShowFilledRows(*m_Guilds, "Row", guilds,
                   [this](View row, const Ptr<GuildListData>& guild) { ShowListedGuild(row, guild, *m_MyGuildData); });
    ShowCoolDown();
}

void GuildDiplomacyPopup::ShowCoolDown()
{
    const View view = View(m_PopupPanelObj)["Guilds"];
    const int64_t left = m_MyGuildData->DiplomacyRemainingSeconds();
    view.Show("ActionTitle", left <= 0);
    view.Show("CoolDown", left > 0);
    if (left <= 0)
        return;
    const DateTime start =
        m_MyGuildData->IsSlaveGuild() ? m_MyGuildData->m_SlaveDiplomacyTime : m_MyGuildData->m_DiplomacyReqTime;
    const auto passed = int64_t(std::ceil(TimeMgr().GetProgressTime(start).TotalSeconds()));
    view.Get<CountdownUI>("CoolDown")->Start(start, passed + left, HANDLER(ResetTabData));
}

void GuildDiplomacyPopup::OnMyGuildClick()
{
    if (!Guilds().HasJoinedGuild())
        return GL::Inst().ShowInstantMessage(NoInfoMyGuildDataMessage);
    if (m_MyGuildData->m_Ranking <= 0)
        return GL::Inst().ShowInstantMessage(NoInfoMyGuildRankingMessage);
    const int64_t page = m_CountPerPage > 0 ? (m_MyGuildData->m_Ranking - 1) / m_CountPerPage : 0;
    if (page == m_Pager->Page())
        return ScrollToMyGuild();
    m_IsFindingMyGuildItem = true;
    RequestGuildList(page);
}

void GuildDiplomacyPopup::ScrollToMyGuild()
{
    const std::vector<Ptr<GuildListData>> guilds = Guilds().GetGuildListDataList();
    for (size_t index = 0; index < guilds.size(); ++index)
        if (guilds[index]->IsMyGuild())
            m_Guilds->ScrollTo("Row", index);
}

// ---- Diplomacy requests (the embassy tab)

void GuildDiplomacyPopup::RequestEmbassyList()
{
    HttpNetMgr().GuildDiplomacyReqList(Reply().Then(HANDLER(ShowEmbassy)).Failed(HANDLER(ClosePopup)));
}

void GuildDiplomacyPopup::FollowEmbassy()
{
    if (Tab(ActiveTab()) == Tab::Embassy)
        HttpNetMgr().GuildDiplomacyReqList(Reply().Then(HANDLER(ShowEmbassy)).Unasked(HANDLER(FollowEmbassy)));
}

void GuildDiplomacyPopup::ShowEmbassy()
{
    if (Tab(ActiveTab()) != Tab::Embassy)
        return;
    const auto fill = [this](View row, const Ptr<DiplomacyReqData>& request)
    {
        const bool isWar = request->DiplomacyStatus() == Status::War;
        const auto answer = [&](bool isAccept) -> Handler<> {
            return {this, [=, this] { GuildActionPopup::Answer(request, isAccept, {}, HANDLER(RequestEmbassyList)); }};
        };
        ShowRankedGuild(row, request);
        ShowStatus(row, request->DiplomacyStatus());
        row.Get<CountdownUI>("LimitTime")
            ->Start(request->m_DiplomacyTime, GuildTable().m_DiplomacyReqDurationTime,
                    {this, [=, this] { OnRequestExpired(request); }});
        row.Show("ChoiceBtn", isWar);
        row.Show("ApproveBtn", !isWar);
        row.Show("RefuseBtn", !isWar);
        row.OnTap("ChoiceBtn", {this, [=, this] { ChooseSide(request); }});
        row.OnTap("ApproveBtn", answer(true));
        row.OnTap("RefuseBtn", answer(false));
        row.OnTap("Mail", {this, [=] { MessageListPopup::WriteTo(request->m_NickName); }});
    };
    View(m_PopupPanelObj).Show("Embassy", true);
    ShowFilledRows(*m_Embassy, "Row", Guilds().GetDiplomacyReqDataList(), fill);
}

// Reloads the list only once for each expired request, since the new list may still contain it.
void GuildDiplomacyPopup::OnRequestExpired(Ptr<DiplomacyReqData> request)
{
    const std::pair key(request->m_GuildID, request->m_DiplomacyTime);
    if (std::ranges::count(m_Expired, key))
        return;
    m_Expired.push_back(key);
    FollowEmbassy();
}

void GuildDiplomacyPopup::ChooseSide(Ptr<DiplomacyReqData> request)
{
    const auto open = [this]
    {
        const Ptr<GuildAllianceInfo> sides = Guilds().AllianceInfo();
        const auto isGuild = [](const Ptr<GuildBaseData>& side)
        { return side && side->m_GuildID != GuildBaseData::NO_GUILD; };
        if (!sides || !isGuild(sides->m_SGuildData) || !isGuild(sides->m_DGuildData))
            return;
        const Ref<GuildChoicePopup> choice = PopupMgr().ShowPopup<GuildChoicePopup>();
        choice->m_AllianceInfo = sides;
        choice->m_ResultCallBack = OnYes(HANDLER(RequestEmbassyList));
    };
    HttpNetMgr().GuildAllianceInfo(request->m_GuildID, request->m_DGuildID, Reply().Then({this, open}));
}

// ---- Relations with other guilds

void GuildDiplomacyPopup::RequestDiplomacyList()
{
    const auto show = [this]
    {
        View(m_PopupPanelObj).Get<PopupCommonDiplomacyUI>("Relations")->SetData();
        View(m_PopupPanelObj).Show("HistoryBtn", true);
    };
    HttpNetMgr().GuildDiplomacyList(AdminViews::LiegeOf(*m_MyGuildData), m_MyGuildData->IsSlaveGuild(),
                                    Reply().Then({this, show}).Failed(HANDLER(ClosePopup)));
}

// ---- Vassal guilds and their taxes

void GuildDiplomacyPopup::RequestDependencyList()
{
    HttpNetMgr().GuildTradeTaxList(Reply().Then(HANDLER(ShowVassals)).Failed(HANDLER(ClosePopup)));
}

void GuildDiplomacyPopup::ShowVassals()
{
    const auto fill = [this](View row, const Ptr<DependencyData>& vassal)
    {
        ShowRankedGuild(row, vassal);
        row.SetText("NickName", Literal(vassal->m_MasterNickName));
        row.SetText("TaxCount", StringUtil::GetCountString(POINT_MAX, vassal->m_TaxGoldCount));
        row.OnTap("ActionBtn", {this, [=, this] { CollectTax(vassal, row["ActionBtn"]->WorldPosition()); }});
    };
    View(m_PopupPanelObj).Show("Vassals", true);
    ShowFilledRows(*m_Vassals, "Row", Guilds().GetDependencyDataList(), fill);
}

void GuildDiplomacyPopup::CollectTax(Ptr<DependencyData> vassal, Vec2 place)
{
    using Result = GuildReceiveTradeTaxCBData;
    if (vassal->m_TaxGoldCount == 0)
        return GL::Inst().ShowAlertPopup(GuildDiplomacyLackGoldTitle, GuildDiplomacyLackGoldMsg);
    const auto onCollected = [=, this](const Result& result)
    {
        ShowVassals();
        if (result.TaxGoldCount > 0)
            FlyReward({GLEnum::QuestRewardType::Gold, result.TaxGoldCount}, place, 120, {1, 1.2f}, 0.8f);
    };
    HttpNetMgr().GuildReceiveTradeTax(
        vassal->m_GuildID, Reply(&Result::ReceiveResCode)
                               .Then({this, onCollected})
                               .Failed(HANDLER(RequestDependencyList))
                               .Alert(Result::RECV_FAIL_AUTHORIZED, GuildReceiveTax, GuildDiplomacyFailAuthorized)
                               .Alert(Result::RECV_FAIL_INVALIDDATA, GuildReceiveTax, InvalidTargetMessage,
                                      HANDLER(RequestDependencyList)));
}
