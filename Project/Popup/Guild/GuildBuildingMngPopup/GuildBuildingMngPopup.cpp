#include "Project/Popup/Guild/GuildBuildingMngPopup/GuildBuildingMngPopup.h"

#include "Engine/Input/Input.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Guild/BuildingViews.h"
#include "Project/Popup/Guild/GuildShrineActivePopup/GuildShrineActivePopup.h"
#include "Project/Popup/List/ColumnTitleUI.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/Screen.h"

using namespace HallViews;
using GLEnum::GuildBuildingActiveType;
using GLEnum::PopupType;
using StringUtil::GetCountString;
using Tab = GLEnum::GuildBuildingMngType;
using enum Message;

namespace
{
constexpr int64_t COUNT_MAX_DIA = 999'999;

void ShowOnly(const View& row, std::initializer_list<std::string_view> shown)
{
    for (const char* part :
         {"After", "Costs", "TimeLabel", "ProgressBar", "StateLabel", "Build", "Lack", "Immediate", "Stop", "MaxLabel"})
        row.Show(part, std::ranges::count(shown, part) > 0);
}

// The button "Lack" replaces "Build" if a condition isn't met or the guild can't pay. A tap on it tells the player why.
void BindLack(const View& row, bool hasConditions, Message lack)
{
    const auto portrait = row.Get<PopupCommonGuildBuildingProfileUI>("ProfileUI");
    row.OnTap("Lack", {&*portrait, [=] {
                           hasConditions ? GL::Inst().ShowAlertPopup(GuildBuildingLackTitle, lack)
                                         : portrait->ShowProfilePopup();
                       }});
}

std::string FinishPriceText(int64_t seconds)
{
    return GetCountString(COUNT_MAX_DIA, GuildTable().GetRequiredDiaCount(seconds));
}
} // namespace

void GuildBuildingMngPopup::InitScripts()
{
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], NoGuildBuildingDataMessage);
    TabbedFramePopupBase::InitScripts();
}

void GuildBuildingMngPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::GuildBuildingMngPopup, int(Tab::Count));
    Guilds().MyGuildBuildingUpdateCallBack.Add(HANDLER(Redraw));
    CloseWithGuild(*this);
    HttpNetMgr().GuildBuildingList(Reply().Then(HANDLER(OnListRead)).Failed(HANDLER(ClosePopup)));
}

void GuildBuildingMngPopup::OnListRead()
{
    m_MyGuildData = Guilds().MyGuild();
    OnTabShown(ActiveTab());
}

void GuildBuildingMngPopup::OnTabShown(int tabIndex)
{
    m_CommonFrameUI->SetTipSpace(Tab(tabIndex) == Tab::Shrine ? 0 : 160);
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::GuildBuildingMngPopup, tabIndex));
    m_List->Clear();
    m_Rows.clear();
    Redraw();
}

std::vector<Ptr<GuildBuildingData>> GuildBuildingMngPopup::BuildingsOfTab() const
{
    using Category = GLEnum::GuildBuildingCategory;
    const Building statue = PlacedStatue(*m_MyGuildData);
    switch (Tab(ActiveTab()))
    {
    case Tab::Passive: return m_Rows.empty() ? GuildTable().GetGuildBuildingDataList(Category::Passive) : m_Rows;
    case Tab::Active: return m_Rows.empty() ? GuildTable().GetGuildBuildingDataList(Category::Active) : m_Rows;
    case Tab::Shrine: return statue ? std::vector{statue} : GuildTable().GetGuildBuildingDataList(Category::Shrine);
    default: break;
    }
    std::vector<Building> rows = GuildTable().GetConstructingGuildBuildingDataList();
    if (statue && std::ranges::count(rows, statue) == 0)
        rows.insert(rows.begin(), statue);
    return rows;
}

void GuildBuildingMngPopup::Redraw()
{
    if (!m_MyGuildData)
        return;
    const View view = m_PopupPanelObj;
    const bool isStatueTab = Tab(ActiveTab()) == Tab::Shrine;
    view.Show("BuildersLabel", !isStatueTab);
    view.Get<ColumnTitleUI>("BuildersLabel")->SetTitle(BuildersText(*m_MyGuildData));
    ShowStock();
    ShowStatueDesc(isStatueTab ? PlacedStatue(*m_MyGuildData) : nullptr);
    m_Rows = BuildingsOfTab();
    ShowFilledRows(*m_List, "BuildingItemUI", m_Rows, std::bind_front(&GuildBuildingMngPopup::FillRow, this));
}

void GuildBuildingMngPopup::ShowStock() const
{
    using enum GLEnum::GuildResourceType;
    Costs stock;
    for (const GLEnum::GuildResourceType type : {Diamond, Fire, Light, Wind, Earth, Water, Gold})
    {
        const int64_t count = m_MyGuildData->GetGuildResCount(type);
        stock.push_back({SNConst::GetGuildBuildingResourceIconSpriteName(type), count, count});
    }
    const View view = View(m_PopupPanelObj).At("StockUI");
    view.Show("", true);
    view.Get<CostRowUI>("Stock")->SetData(stock);
    view.SetText("ShrineLabel",
                 Format("{0} / {1}", m_MyGuildData->m_ShrineCount, GuildTable().m_ShrineBuildingMaxCount));
}

void GuildBuildingMngPopup::FillRow(View row, const Building& building)
{
    const Ptr<BuildingConstructData> work = m_MyGuildData->GetBuildingConstructData(building->m_BuildingType);
    ShowPortrait(row, building, m_MyGuildData->GetBuildingLevel(building->m_BuildingType));
    const bool isBusy = work && work->IsBuilding();
    // If the construction has just ended, the button for the next level replaces "Finish". Ignore taps that were meant
    // for "Finish".
    if (std::exchange(row.Get<CountdownUI>("ProgressBar")->m_OnSecond, {}) && !isBusy)
        App().Single<Input>().SkipTaps(row[""]);
    if (isBusy)
        FillWorkRow(row, building);
    else if (IsStatue(*building))
        FillStatueRow(row, building);
    else
        FillBuildingRow(row, building);
}

// ---- Guild buildings and their construction

void GuildBuildingMngPopup::FillWorkRow(const View& row, const Building& building)
{
    const int type = building->m_BuildingType;
    ShowOnly(row, {"StateLabel", "Immediate"});
    row.SetText("StateLabel", Caption::GuildBuildingConstInfo);
    row.SetText("NowLabel", BuffOf(*building, m_MyGuildData->GetBuildingLevel(type)));
    row.Get<CountdownUI>("ProgressBar")->m_OnSecond = {
        this, [row](int64_t seconds) { row.SetText("Immediate/PriceLabel", FinishPriceText(seconds)); }};
    ShowWork(row, m_MyGuildData->GetBuildingConstructData(type));
    row.OnTap("Immediate", {this, [this, type] { OfferFinish(type); }});
}

void GuildBuildingMngPopup::FillBuildingRow(const View& row, const Building& building)
{
    const int type = building->m_BuildingType;
    const int level = m_MyGuildData->GetBuildingLevel(type);
    const Ptr<GuildBuildingData::LevelData> next = building->GetLevelData(level + 1);
    row.SetText("NowLabel", BuffOf(*building, level));
    if (!next)
        return ShowOnly(row, {"MaxLabel"});
    const MyGuildData::NextLevel check = m_MyGuildData->CheckCanBuildNextLevel(*building);
    const auto seconds = int64_t(std::ceil(next->m_ReqTime * Guilds().GetReducingGuildBuildingTimeEffectValue()));
    ShowOnly(row, {"After", "Costs", "TimeLabel", check.CanBuild() ? "Build" : "Lack",
                   check.canCondition ? "" : "StateLabel"});
    row.SetText("StateLabel", LackBuildingCondition);
    row.SetText("AfterLabel", next->BuffInfo());
    row.SetText("TimeLabel", StringUtil::GetBuildTimeString(TimeSpan::FromSeconds(double(seconds))));
    row.Get<CostRowUI>("Costs")->SetData(CostsOf(*m_MyGuildData, *next, CostOrder::GoldFirst));
    row.SetText("Build", Caption::CanBuild);
    row.OnTap("Build", {this, [this, type] { Build(type); }});
    BindLack(row, check.canCondition, GuildBuildingLackResourceMessage);
}

void GuildBuildingMngPopup::Build(int buildingType)
{
    if (Guilds().CheckGuildConstructionLineCount())
        StartConstruction(buildingType, 1, HANDLER(Redraw));
    else
        GL::Inst().ShowAlertPopup(GuildExceedConstructionLineTitle, GuildExceedConstructionLineMessage);
}

void GuildBuildingMngPopup::OfferFinish(int buildingType)
{
    using Result = GuildImmediateConstCBData;
    const Ptr<BuildingConstructData> work = m_MyGuildData->GetBuildingConstructData(buildingType);
    if (!work)
        return;
    // If the construction ends before the player confirms, send nothing. A late request could pay for the next level.
    const auto finish = [this, buildingType, work]
    {
        if (work->RemainingSeconds() <= 0)
            return;
        HttpNetMgr().GuildImmediateConst(buildingType,
                                         WorksReply(&Result::ConstResCode, HANDLER(Redraw),
                                                    {{Result::CONST_FAIL_EXISTGUILD, GuildBuildingErrorNoGuild},
                                                     {Result::CONST_FAIL_AUTH, GuildBuildingErrorAuth},
                                                     {Result::CONST_FAIL_DIAMOND, GuildBuildingErrorLackGuildDiamond},
                                                     {Result::CONST_FAIL_TARGET, GuildBuildingErrorNoTarget}}));
    };
    Confirm(ImmediateTaskConfirmTitle, Words(ImmediateTastConfirmMessage, FinishPriceText(work->RemainingSeconds())),
            {this, finish});
}

// ---- The guild's statue

void GuildBuildingMngPopup::FillStatueRow(const View& row, const Building& statue)
{
    const MyGuildData& guild = *m_MyGuildData;
    const int type = statue->m_BuildingType;
    const Ptr<BuildingLevelData> placed = guild.GetGuildBuildLevelData(type);
    const Ptr<GuildBuildingData::LevelData> first = statue->GetLevelData(1);
    const std::string count = placed ? ShrineCountText(placed->m_BuildingCount, guild.m_ShrineCount) : "";
    row.SetText("NowLabel", placed ? StringUtil::GetShrineBuffInfoString(*statue, &*placed) : BuffOf(*statue, 1));
    if (guild.IsGuildBuildingUsing(type))
    {
        ShowOnly(row, {"StateLabel", "Stop"});
        row.SetText("StateLabel", DisplayText(Caption::GuildShrineActivity) + "   " + count);
        row.OnTap("Stop",
                  {this, [this, statue] { OfferReset(statue, GuildShrineBuildingResetCBData::RESET_TYPE_STOP); }});
        return ShowPeriod(row, guild.GetGuildBuildingUsingtData(type), HANDLER(Redraw));
    }
    const Ptr<GuildBuildingData::UsingData> price =
        placed ? statue->m_UsingDataInfo : Ptr<GuildBuildingData::UsingData>(first);
    if (!first || !price)
        return ShowOnly(row, {});
    const Costs costs = CostsOf(guild, *price, CostOrder::GoldLast, placed ? placed->m_BuildingCount : 1);
    const bool hasShrines = guild.CheckRequiredShrineCountCondition(first->m_ReqShrineCount);
    bool hasBuildings = true;
    for (const auto& [required, level] : first->m_ReqBuildingDict)
        hasBuildings &= required == 0 || guild.CheckRequiredBuildingCondition(required, level);
    ShowOnly(row, {"Costs", "StateLabel", hasShrines && hasBuildings && CanPay(costs) ? "Build" : "Lack"});
    row.SetText("StateLabel", count);
    row.Get<CostRowUI>("Costs")->SetData(costs);
    row.SetText("Build", placed ? Caption::GuildShrineSetPeriod : Caption::GuildShrineActive);
    const auto purchase = placed ? GuildBuildingActiveType::SetPeriod : GuildBuildingActiveType::Active;
    row.OnTap("Build", {this, [statue, purchase] { GuildShrineActivePopup::Show(statue, purchase); }});
    BindLack(row, hasBuildings, hasShrines ? GuildBuildingLackResourceMessage : GuildBuildingLackShrineMessage);
}

void GuildBuildingMngPopup::ShowStatueDesc(const Building& statue)
{
    const View view = View(m_PopupPanelObj).At("StatueDescUI");
    view.Show("", bool(statue));
    if (!statue)
        return;
    view.SetText("DescLabel", statue->Description());
    view.Show("ResetBtn", !m_MyGuildData->IsGuildBuildingUsing(statue->m_BuildingType));
    view.OnTap("ResetBtn",
               {this, [statue] { GuildShrineActivePopup::Show(statue, GuildBuildingActiveType::ShrineCountChange); }});
    view.OnTap("CancelBtn",
               {this, [this, statue] { OfferReset(statue, GuildShrineBuildingResetCBData::RESET_TYPE_CANCEL); }});
}

void GuildBuildingMngPopup::OfferReset(const Building& statue, int resetType)
{
    using Result = GuildShrineBuildingResetCBData;
    const bool isStop = resetType == Result::RESET_TYPE_STOP;
    const auto reset = [this, resetType]
    {
        HttpNetMgr().GuildShrineBuildingReset(resetType,
                                              WorksReply(&Result::ResetResCode, HANDLER(Redraw),
                                                         {{Result::RESET_FAIL_AUTH, GuildBuildingErrorAuth},
                                                          {Result::RESET_FAIL_TARGET, GuildBuildingErrorNoTarget}}));
    };
    Confirm(isStop ? GuildShrineStopConfirmTitle : GuildShrineCancelConfirmTitle,
            Words(isStop ? GuildShrineStopConfirmMessage : GuildShrineCancelConfirmMessage, statue->Name()),
            {this, reset});
}
