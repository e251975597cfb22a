#include "Project/Popup/Guild/GuildBuildingPopup/GuildBuildingPopup.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Guild/BuildingViews.h"
#include "Project/Popup/List/ColumnTitleUI.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/Screen.h"

using namespace HallViews;
using GLEnum::PopupType;
using StringUtil::GetCountString;
using enum Message;

namespace
{
constexpr int64_t COUNT_DIA_MAX = 999;
constexpr int64_t COUNT_CONTRIBUTION_MAX = 99'999;
constexpr int64_t COUNT_CONST_MAX = 999'999;
constexpr int MOST_LEVEL_MARKS = 6;
constexpr float AT_EDGE = -36, BESIDE_RESET = -232;

int ResetPrice()
{
    return Tuning().m_GuildActiveBuildingResetDiaCount;
}

void ShowLevelMarks(const View& row, const GuildBuildingData& building, int activated, int built)
{
    const int first = std::max(activated, 1);
    const auto fill = [&](View mark, size_t index)
    {
        const int level = first + int(index);
        const Ptr<GuildBuildingData::LevelData> data = building.GetLevelData(level);
        mark.SetText("LevelLabel", DisplayText(Caption::GuildBuildingLevelMark) + GetCountString(level));
        mark.SetText("InfoLabel", level == activated ? DisplayText(Caption::GuildBuildingActivated)
                                                     : DisplayText(GetCountString(COUNT_CONTRIBUTION_MAX,
                                                                                  data ? data->m_ReqContribution : 0)));
        if (level == activated)
            mark.SetSprite("", "Row_Busy");
    };
    row.Repeat("LevelMark", std::clamp(built - first + 1, 0, MOST_LEVEL_MARKS), {104, 0}, fill);
}
} // namespace

void GuildBuildingPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    m_List = PlainListUI::On(view["ListUI"], NoGuildBuildingMessage);
    view.SetText("ResetBtn/PriceLabel", GetCountString(COUNT_DIA_MAX, ResetPrice()));
    view.OnTap("ResetBtn", HANDLER(OnResetClick));
    TabbedFramePopupBase::InitScripts();
}

void GuildBuildingPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::GuildBuildingPopup, int(GLEnum::GuildBuildingPopupType::Count));
    Guilds().MyGuildBuildingUpdateCallBack.Add(HANDLER(Redraw));
    CloseWithGuild(*this);
    HttpNetMgr().GuildBuildingList(Reply().Then(HANDLER(OnListRead)).Failed(HANDLER(ClosePopup)));
}

void GuildBuildingPopup::OnListRead()
{
    m_MyGuildData = Guilds().MyGuild();
    OnTabShown(ActiveTab());
}

bool GuildBuildingPopup::IsStateTab() const
{
    return ActiveTab() == int(GLEnum::GuildBuildingPopupType::State);
}

void GuildBuildingPopup::OnTabShown(int tabIndex)
{
    m_CommonFrameUI->SetTipSpace(IsStateTab() ? 160 : 470);
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::GuildBuildingPopup, tabIndex));
    m_List->Clear();
    m_Activable = GuildTable().GetActivableGuildBuildingDataList();
    Redraw();
}

void GuildBuildingPopup::Redraw()
{
    if (!m_MyGuildData)
        return;
    const View view = m_PopupPanelObj;
    const MyGuildData& guild = *m_MyGuildData;
    view.Show("BuildersLabel", IsStateTab());
    view.Show("ContributionLabel", !IsStateTab());
    view.Show("ResetBtn", !IsStateTab() && guild.IsGuildBuildingdActive());
    view["ContributionLabel"]->SetX(guild.IsGuildBuildingdActive() ? BESIDE_RESET : AT_EDGE);
    view.Get<ColumnTitleUI>("BuildersLabel")->SetTitle(BuildersText(guild));
    view.Get<ColumnTitleUI>("ContributionLabel")
        ->SetTitle(Words(Caption::GuildBuildingContribute,
                         GetCountString(COUNT_CONTRIBUTION_MAX, ToLong(guild.m_UsableContribution)),
                         GetCountString(COUNT_CONTRIBUTION_MAX, ToLong(guild.m_Contribution))));
    if (!IsStateTab())
        return ShowFilledRows(*m_List, "ActiveItemUI", m_Activable,
                              std::bind_front(&GuildBuildingPopup::FillActiveRow, this));
    GuildCodeData::BuildingList buildings = GuildTable().GetContructedGuildBuildingDataList();
    if (const Ptr<GuildBuildingData> statue = PlacedStatue(guild))
        buildings.insert(buildings.begin(), statue);
    ShowFilledRows(*m_List, "StateItemUI", buildings, std::bind_front(&GuildBuildingPopup::FillStateRow, this));
}

void GuildBuildingPopup::FillStateRow(View row, const Ptr<GuildBuildingData>& building)
{
    const int type = building->m_BuildingType;
    const Ptr<BuildingConstructData> work = m_MyGuildData->GetBuildingConstructData(type);
    const bool isBuilding = work && work->RemainingSeconds() > 0;
    const int level = m_MyGuildData->GetBuildingLevel(type) - isBuilding;
    ShowPortrait(row, building, level + isBuilding);
    row.Show("After", isBuilding);
    if (IsStatue(*building) && !isBuilding)
    {
        const Ptr<BuildingLevelData> placed = m_MyGuildData->GetGuildBuildLevelData(type);
        row.SetText("NowLabel", StringUtil::GetShrineBuffInfoString(*building, placed ? &*placed : nullptr));
        row.SetText("StateLabel", m_MyGuildData->IsGuildBuildingUsing(type) ? Caption::GuildShrineActivity
                                                                            : Caption::GuildShrineDeactivity);
        return ShowPeriod(row, m_MyGuildData->GetGuildBuildingUsingtData(type), HANDLER(Redraw));
    }
    row.SetText("NowLabel", BuffOf(*building, level));
    row.SetText("AfterLabel", BuffOf(*building, level + 1));
    row.SetText("StateLabel",
                isBuilding ? DisplayText(Caption::GuildBuildingConstInfo)
                           : DisplayText(building->GetLevelData(level + 1) ? NotStartNextLevel : MaxLevelBuilding));
    ShowWork(row, isBuilding ? work : nullptr, HANDLER(Redraw));
}

void GuildBuildingPopup::FillActiveRow(View row, const Ptr<GuildBuildingData>& building)
{
    const int type = building->m_BuildingType;
    const int activated = m_MyGuildData->ActivatedBuildingLevel(type);
    const int built = m_MyGuildData->GetActualBuildingLevel(type);
    const Ptr<GuildBuildingData::LevelData> next = building->GetLevelData(activated + 1);
    const int price = next ? next->m_ReqContribution : 0;
    const bool canActivate = m_MyGuildData->IsAcitivableGuildBuilding(type);
    ShowPortrait(row, building, activated);
    ShowLevelMarks(row, *building, activated, built);
    row.SetText("NowLabel", BuffOf(*building, activated));
    row.SetText("AfterLabel", BuffOf(*building, activated + 1));
    row.SetText("Active/CountLabel", GetCountString(COUNT_CONST_MAX, price));
    row.Show("Active", canActivate);
    row.Show("Lack", next && !canActivate);
    row.SetText("Lack",
                activated < built ? Caption::GuildBuildingLackContribution : Caption::GuildBuildingLackCondition);
    const auto lack = activated < built ? GuildBuildingActiveLackContribution : GuildBuildingActiveLackCondition;
    row.OnTap("Lack", {this, [lack] { GL::Inst().ShowAlertPopup(GuildBuildingActiveConfirmTitle, lack); }});
    row.OnTap("Active", {this, [this, type, price] { OfferActivation(type, price); }});
}

void GuildBuildingPopup::OfferActivation(int buildingType, int contribution)
{
    using Result = GuildBuildingActivateCBData;
    const auto activate = [this, buildingType]
    {
        HttpNetMgr().GuildBuildingActivate(
            buildingType, WorksReply(&Result::ActivateResCode, HANDLER(Redraw),
                                     {{Result::ACTIVE_FAIL_GUILD, GuildBuildingErrorNoGuild},
                                      {Result::ACTIVE_FAIL_BUILDING, GuildBuildingErrorNoTarget},
                                      {Result::ACTIVE_FAIL_NOTCONSTRUCT, GuildBuildingErrorConstucting},
                                      {Result::ACTIVE_FAIL_CONTRIBUTION, GuildBuildingErrorContribution},
                                      {Result::ACTIVE_FAIL_MAXLEVEL, GuildBuildingErrorOverLevel}}));
    };
    Confirm(GuildBuildingActiveConfirmTitle, Words(GuildBuildingActiveConfirmMessage, contribution), {this, activate});
}

void GuildBuildingPopup::OnResetClick()
{
    using Result = GuildActiveBuildingResetCBData;
    const auto reset = [this]
    {
        HttpNetMgr().GuildActiveBuildingReset(WorksReply(&Result::ResetResCode, HANDLER(OnListRead),
                                                         {{Result::RESET_FAIL_GUILD, GuildBuildingErrorNoGuild},
                                                          {Result::RESET_FAIL_DIAMOND, GuildBuildingErrorLackDiamond},
                                                          {Result::RESET_FAIL_TARGET, GuildBuildingErrorNoTarget}}));
    };
    if (CheckDiamonds(ResetPrice()))
        Confirm(GuildBuildingActiveResetTitle, GuildBuildingActiveResetMessage, {this, reset});
}
