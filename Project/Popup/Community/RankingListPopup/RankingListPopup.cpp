#include "Project/Popup/Community/RankingListPopup/RankingListPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Lord/UserRankingData.h"
#include "Project/Network/Http/Protocol/Community.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Common/Guilds/GuildListItemUI.h"
#include "Project/Popup/Common/Guilds/GuildSearch.h"
#include "Project/Popup/Community/CountryFlag.h"
#include "Project/Popup/List/ColumnTitleUI.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;
using GLEnum::RankingDataType;
using GLEnum::RankingType;

namespace
{
constexpr int64_t POINT_MAX = 99'999'999'999;
constexpr int64_t CASTLE_POINT_MAX = 999;
constexpr int64_t NO_PLAYER = -1;
constexpr Vec2 KIND_STEP{200, 0};

struct KindInfo
{
    RankingType type;
    Caption name;
    Caption valueTitle = Caption::None;
};

// The rankings on each tab.
const std::vector<KindInfo> KINDS[] = {{{RankingType::User, Caption::RankUser, Caption::RankReputation},
                                        {RankingType::Guild, Caption::RankGuild},
                                        {RankingType::Castel, Caption::RankCastel, Caption::RankCastelCount},
                                        {RankingType::Collect, Caption::RankCollect, Caption::RankCollect}},
                                       {{RankingType::Diplomacy, Caption::RankDiplomacy, Caption::RankDiplomacyCount},
                                        {RankingType::War, Caption::RankWar, Caption::RankWarCount},
                                        {RankingType::Plunder, Caption::RankPlunder, Caption::RankPlunderCount},
                                        {RankingType::Score, Caption::RankScore, Caption::RankScoreCount},
                                        {RankingType::Raid, Caption::RankRaid, Caption::RankRaidCount}}};

std::vector<Ptr<UserRankingData>> Entries(RankingType kind, RankingDataType which)
{
    return User().GetUserRankingDataList(kind, which).value_or(std::vector<Ptr<UserRankingData>>());
}

class RankingListItemUI : public RecyclerRow<UserRankingData>
{
public:
    RankingType m_RankingType = RankingType::User;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        View(Node()).OnTap("Mail", {this, [this] { MessageListPopup::WriteTo(m_Data->m_NickName); }});
    }

    void SetUIData() override
    {
        const View view(Node());
        const UserRankingData& entry = *m_Data;
        const bool isPlayer = entry.m_UserID != NO_PLAYER;
        ShowRankingPlace(view, entry.m_RankingID);
        ShowCountryFlag(view.At("CountryIcon"), entry.m_Country);
        view.SetSprite("RankChangeIcon", SNConst::GetRankChangeIconSpriteName(entry.m_ChangePoint));
        view.SetText("RankChangeLabel", StringUtil::GetRankString(std::abs(entry.m_ChangePoint)));
        view.SetText("NickNameLabel", Literal(isPlayer ? entry.m_NickName : FormatText(entry.m_NickName)));
        view.SetText("GuildNameLabel",
                     entry.m_GuildName.empty() ? StringUtil::GetNoInfoSimbol() : Literal(entry.m_GuildName));
        view.Show("Mail", isPlayer);
        view.Show("OwnMark", entry.m_UserID == User().m_UserID);

        const bool isGrade = m_RankingType == RankingType::Castel;
        view.Show("Grade", isGrade);
        view.Show("RepLabel", !isGrade);
        view.SetText("RepLabel", m_RankingType == RankingType::User
                                     ? entry.ReputationName()
                                     : StringUtil::GetCountString(POINT_MAX, entry.m_RankingPoint));
        if (!isGrade)
            return;
        view.SetSprite("RankIcon", SNConst::GetRankSpriteName(entry.m_PositionGrade));
        view.SetText("GradeLabel", entry.PositionGradeName());
        view.SetText("PointLabel", StringUtil::GetCountString(CASTLE_POINT_MAX, entry.m_RankingPoint));
    }
};
} // namespace

void RankingListPopup::InitScripts()
{
    const View view = Contents();
    m_List = PlainListUI::On(view["ListUI"], NoInfoRankingDataMessage);
    m_Pager = view.Get<PagerUI>("Pager");
    m_Pager->m_Ask = HANDLER(AskForPage);
    view.OnTap("MyInfo", HANDLER(OnMyInfoClick));
    view.OnTap("MyGuild", HANDLER(OnMyGuildClick));
    view.OnTap("GuildSearch", {this, [this] { SearchGuilds({this, [this] { ShowGuilds(true); }}); }});
    view.OnTap("SearchEnd", {this, [this] { ShowGuilds(false); }});
    TabbedFramePopupBase::InitScripts();
}

void RankingListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::RankingListPopup, int(std::size(KINDS)));
    SetActiveTip(false);
}

void RankingListPopup::OnTabShown(int)
{
    ShowKind(Kind());
}

void RankingListPopup::ShowKind(RankingType kind)
{
    const View view = Contents();
    const std::vector<KindInfo>& kinds = KINDS[ActiveTab()];
    m_Kinds[size_t(ActiveTab())] = kind;
    view.Repeat("Kind", kinds.size(), KIND_STEP,
                [&](View button, size_t index)
                {
                    const KindInfo& info = kinds[index];
                    button.Show("Active", info.type == kind);
                    button.Show("Idle", info.type != kind);
                    button.SetText("Active", info.name);
                    button.SetText("Idle", info.name);
                    button.On(ButtonTrigger::OnClick, "Idle", {this, [this, type = info.type] { ShowKind(type); }});
                    if (info.type == kind && kind != RankingType::Guild)
                        view.Get<ColumnTitleUI>("LordTitles/RepLabel")
                            ->SetData(GLEnum::PopupIconType::FamilyReputation, info.valueTitle);
                });
    m_List->Clear();
    m_CountPerPage = 0;
    for (const char* part : {"LordTitles", "GuildTitles", "ButtonUI"})
        view.Show(part, false);
    AskForPage(0);
}

void RankingListPopup::RequestRankingList(int64_t page, int64_t place)
{
    const auto arrived = [this, page, place](int64_t total, int perPage)
    {
        m_CountPerPage = perPage;
        if (!m_Pager->Arrived(page, total, perPage))
            return;
        Kind() == RankingType::Guild ? ShowGuilds(false) : ShowLords();
        if (place > 0)
            ScrollToPlace(place);
    };
    // If the request fails, the current page stays. If no page of this ranking has been shown yet, the popup closes.
    const Handler<> failed = m_CountPerPage == 0 ? Handler<>(HANDLER(ClosePopup)) : Handler<>();
    if (Kind() == RankingType::Guild)
        HttpNetMgr().GuildList(page, Reply<GuildListCBData>()
                                         .Then({this, [arrived](const GuildListCBData& result)
                                                { arrived(result.GuildCount, result.CountPerPage); }})
                                         .Failed(failed));
    else
        HttpNetMgr().UserRankingList(Kind(), page,
                                     Reply<UserRankingListCBData>()
                                         .Then({this, [arrived](const UserRankingListCBData& result)
                                                { arrived(result.TotalRankingCount, result.CountPerPage); }})
                                         .Failed(failed));
}

void RankingListPopup::ShowLords()
{
    const View view = Contents();
    const std::vector<Ptr<UserRankingData>> entries = Entries(Kind(), RankingDataType::List);
    m_IsSearchList = false;
    m_List->Clear();
    m_List->Show<RankingListItemUI>("UserRankingItemUI", entries,
                                    [kind = Kind()](RankingListItemUI& row) { row.m_RankingType = kind; });
    for (const char* part : {"LordTitles", "ButtonUI", "MyInfo", "Pager"})
        view.Show(part, !entries.empty());
    for (const char* part : {"GuildSearch", "MyGuild", "SearchEnd"})
        view.Show(part, false);
}

void RankingListPopup::ShowGuilds(bool isSearchList)
{
    const View view = Contents();
    const GuildData& store = Guilds();
    const std::vector<Ptr<GuildListData>> guilds =
        isSearchList ? store.GetGuildSearchDataList() : store.GetGuildListDataList();
    m_IsSearchList = isSearchList;
    m_List->Clear();
    m_List->Show<GuildListItemUI>("GuildRankingItemUI", guilds);
    for (const char* part : {"GuildTitles", "ButtonUI", "GuildSearch"})
        view.Show(part, !guilds.empty());
    view.Show("MyInfo", false);
    view.Show("MyGuild", store.HasJoinedGuild());
    view.Show("SearchEnd", isSearchList);
    view.Show("Pager", !isSearchList);
}

// ---- Scrolling to the player, or to the player's guild

void RankingListPopup::OnMyInfoClick()
{
    const std::vector<Ptr<UserRankingData>> mine = Entries(Kind(), RankingDataType::Mine);
    if (mine.empty() || mine.front()->m_RankingID <= 0)
        return GL::Inst().ShowInstantMessage(NoInfoRankingDataMessage);
    GoToPlace(mine.front()->m_RankingID);
}

void RankingListPopup::OnMyGuildClick()
{
    const GuildData& store = Guilds();
    if (!store.HasJoinedGuild())
        return GL::Inst().ShowInstantMessage(NoInfoMyGuildDataMessage);
    if (store.MyGuild()->m_Ranking <= 0)
        return GL::Inst().ShowInstantMessage(NoInfoMyGuildRankingMessage);
    GoToPlace(store.MyGuild()->m_Ranking);
}

void RankingListPopup::GoToPlace(int64_t place)
{
    const int64_t page = m_CountPerPage > 0 ? (place - 1) / m_CountPerPage : 0;
    if (page == m_Pager->Page() && !m_IsSearchList)
        ScrollToPlace(place);
    else
        RequestRankingList(page, place);
}

void RankingListPopup::ScrollToPlace(int64_t place)
{
    m_List->ScrollTo(Kind() == RankingType::Guild ? "GuildRankingItemUI" : "UserRankingItemUI",
                     size_t(std::max<int64_t>(place - 1 - m_Pager->Page() * m_CountPerPage, 0)));
}
