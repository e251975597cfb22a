#include "Project/Popup/Trade/ReportInfoPopup/ReportInfoPopup.h"

#include "Engine/Core/Text.h"
#include "Project/Data/Kingdom/KingdomAddressData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"
#include "Project/Popup/Lands/QuickMovePopup/QuickMovePopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/HeroPatrolPopup/HeroPatrolPopup.h"
#include "Project/Scenes/TerritoryScene/TerritoryScene.h"

#include <charconv>

using GLEnum::BuildingType;
using GLEnum::ReportInfoType;

namespace
{
constexpr float REFRESH_SECONDS = 0.2f;
constexpr float ROW_STEP = 38;
constexpr float BUTTON_STEP = 78;
constexpr int BANDIT_CAMP = 1;

using SecondsLeftOf = int64_t (TerritoryData::*)() const;
// Indexed by ReportInfoType.
constexpr SecondsLeftOf EVENTS[] = {
    &TerritoryData::GetUpdateTradeRemainSeconds,           &TerritoryData::GetUpdateTempleHeroListRemainSeconds,
    &TerritoryData::GetUpdateHeroDrillRemainSeconds,       &TerritoryData::GetShieldRemainSeconds,
    &TerritoryData::GetRecentFinishConstructRemainSeconds, &TerritoryData::GetRecentFinishArmUnitRemainSeconds,
    &TerritoryData::GetRecentFinishTechRemainSeconds};

void AimAt(BuildingType building, int tab, int subTab = 0)
{
    GL::Inst().SetTargetBuildingType(building);
    GL::Inst().SetTargetTabIndex(tab);
    GL::Inst().SetTargetSubTabIndex(subTab);
}

// Opens the popup of a building in the current holding. If the holding's map isn't open, opens the map first.
void OpenBuilding(BuildingType building)
{
    constexpr int WORK_TAB = 1;
    if (const Ref<TerrShriScene> scene = TerrShriScene::Current())
        return scene->ShowBuilding(building, WORK_TAB);
    AimAt(building, WORK_TAB);
    HoldingSwitch::RequestTerritoryInfo();
}

// The server may send the number as a string. Returns 0 if it can't be parsed.
int64_t NumberIn(const Json& values, std::string_view key)
{
    const std::string text = values[key].IsString() ? values[key].AsString() : values[key].ToText();
    int64_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

void GoToCamp(const TerritoryETCFunctionCBData& found)
{
    if (found.FuncType != GLEnum::FuncType::LandSearch)
        return;
    const int64_t kingdom = NumberIn(found.FuncValues, "KingdomAddress"), land = NumberIn(found.FuncValues, "LandID");
    if (land < -1 || land >= (kingdom == -1 ? 0 : int(GLEnum::KingdomLandIndex::Count)))
        return GL::Inst().ShowAlertPopup(Message::InvalidInputTitle, Message::InvalidInputMessage);
    QuickMovePopup::Go({int(NumberIn(found.FuncValues, "WorldID")), kingdom, int(land)}, true);
}

void SearchForCamp()
{
    HttpNetMgr().TerritoryETCFunction(
        GLEnum::FuncType::LandSearch, Json::Object({{"TargetLandType", BANDIT_CAMP}}),
        Reply(&TerritoryETCFunctionCBData::FuncResCode)
            .Then(GoToCamp)
            .Otherwise([] { GL::Inst().ShowAlertPopup(Message::ResponceFailTitle, Message::ResponceFailLandSearch); }));
}
} // namespace

void ReportInfoPopup::UpdatePopupHeight(float height)
{
    SetPopupSize(m_PopupWidth, height);
    ChangePopupSize(m_PopupWidth, height);
}

void ReportInfoPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ReportInfoPopup);
    m_TerritoryData = CurrTerritory();
    const View view = Contents();
    view.SetText("TipLabel", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::ReportInfoPopup, 0));
    view.Show("ReportUI", !m_TerritoryData->IsShrine());
    if (m_TerritoryData->IsShrine())
        view["SubUI"]->SetY(view["ReportUI"]->Position().y);
    SetUpButtons();
    StartRoutine(this, KeepCurrent());
}

void ReportInfoPopup::SetUpButtons()
{
    using enum GLEnum::TrainingHeroInfoType;
    const View view = Contents();
    view.OnTap("ReadyBtn", [] { HeroActionPopup::Show().m_IsOnlyReadyHero = true; });
    view.OnTap("Deploy", [] { OpenBuilding(BuildingType::Patrol); });
    view.OnTap("Patrol", [] { PopupMgr().ShowPopup<HeroPatrolPopup>(); });
    view.OnTap("Attack", SearchForCamp);
    view.OnTap("Training", {this, [this] { OpenTraining(Training, 1); }});
    view.OnTap("SpecialTraining", {this, [this] { OpenTraining(ExpOrSkillTrans, 0); }});
    view.OnTap("GoBtn", [] { OpenBuilding(BuildingType::Temple); });

    const bool isTown = !m_TerritoryData->IsShrine();
    const bool trains = isTown && m_TerritoryData->HasBuilding(BuildingType::TrainingHero);
    const std::pair<const char*, bool> actions[] = {{"Deploy", isTown},
                                                    {"Patrol", isTown},
                                                    {"Attack", !User().IsBeginnerKingdom()},
                                                    {"Training", trains},
                                                    {"SpecialTraining", trains}};
    // Hidden buttons leave no gap.
    float y = view["ReadyBtn"]->Position().y;
    for (const auto& [button, isShown] : actions)
    {
        view.Show(button, isShown);
        if (isShown)
            view[button]->SetY(y -= BUTTON_STEP);
    }
}

Routine ReportInfoPopup::KeepCurrent()
{
    for (;;)
    {
        ShowReport();
        ShowEvents();
        co_await RealSeconds(REFRESH_SECONDS);
    }
}

void ReportInfoPopup::ShowReport() const
{
    const TerritoryData& holding = *m_TerritoryData;
    const View view = Contents();
    view.SetText("ReportTimeLabel",
                 StringUtil::GetBuildTimeString(holding.m_ReportUpdateTime - TimeMgr().ServerTime()));
    view.SetText("PatrolLabel", Words(Caption::PatrolReport, holding.GetPatrolReportHeroCount(),
                                      holding.GetHeroPatrolAllHeroDataList().size()));
    view.SetText("BuildLabel",
                 Words(Caption::BuildingReport, holding.GetDeployReportHeroCount(), holding.GetTotalDeployHeroCount()));
    view.SetText("ReadyBtn", Words(Caption::ReportReadyHero,
                                   holding.GetMovableHeroDataListWithCorpsMaster(holding.m_TerritoryID).size()));
}

void ReportInfoPopup::ShowEvents()
{
    const TerritoryData& holding = *m_TerritoryData;
    const auto secondsTo = [&](ReportInfoType event) { return (holding.*EVENTS[int(event)])(); };
    std::vector<ReportInfoType> events;
    for (int event = 0; event < std::ssize(EVENTS); ++event)
        if (secondsTo(ReportInfoType(event)) > 0)
            events.push_back(ReportInfoType(event));

    const View view = Contents().At("SubUI");
    const bool heroesWait = holding.IsTemple() && secondsTo(ReportInfoType::Temple) <= 0;
    view.Show("ItemGoUI", heroesWait);
    view.Show("MessageLabel", events.empty() && !heroesWait);
    view["Rows"]->SetY(heroesWait ? -ROW_STEP : 0);
    if (std::exchange(m_Events, events) != events)
        view.Repeat("ItemUI", events.size(), {0, -ROW_STEP},
                    [&](View row, size_t i)
                    {
                        row.SetSprite("IconSprite", SNConst::GetReportIconSpiteName(events[i]));
                        row.SetText("InfoLabel", StringUtil::GetReportString(events[i]));
                    });
    for (size_t i = 0; i < events.size(); ++i)
        view.SetText(Format("ItemUI{0}/TimeLabel", i),
                     StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(secondsTo(events[i]))));
}

void ReportInfoPopup::OpenTraining(GLEnum::TrainingHeroInfoType tab, int subTab)
{
    if (const Ref<TerritoryScene> town = TerritoryScene::Current())
        return town->SwapTrainingInfoPopup(tab, subTab, this);
    AimAt(BuildingType::TrainingHero, int(tab), subTab);
    HoldingSwitch::RequestSetCurrentTerritory(User().m_CurrTerritoryID);
}
