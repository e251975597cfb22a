#include "Project/Popup/Common/Buildings/PopupCommonBuildingHeroUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Common/Buildings/HeroPosts.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/HeroDeployBuildingPopup/HeroDeployBuildingPopup.h"
#include "Project/Popup/Town/HeroPatrolPopup/HeroPatrolPopup.h"
#include "Project/Popup/Town/LordSelectPopup/LordSelectPopup.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonBuildingHeroProfileUI, "building-hero-portrait");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonBuildingHeroUI, "building-hero");

namespace
{
constexpr int64_t COUNT_MAX_INFO = 99'999;
constexpr int64_t COUNT_MAX_INFO_UNIT = 999;

void ShowPage(const View& view, const TerritoryHeroData& lord, bool isMilitary)
{
    const int64_t countMax = isMilitary ? COUNT_MAX_INFO_UNIT : COUNT_MAX_INFO;
    std::vector<std::string> titles, values;
    for (const HeroPosts::Figure& figure : HeroPosts::LordFigures(lord, isMilitary))
    {
        titles.push_back(DisplayText(figure.title));
        values.push_back(StringUtil::GetCountString(countMax, ToLong(std::floor(figure.value))));
    }
    view.SetText("PageTitle", isMilitary ? Caption::CastleMilTitle : Caption::CastleResTitle);
    view.SetText("PageLabel", Text::Join(titles, "\n"));
    view.SetText("FiguresLabel", Text::Join(values, "\n"));
}

// Fits the height of the object "Slate" to its text. If the text is too long, it scrolls. `above` is the distance from
// the top of "Slate" to the text.
void FitSlate(const View& view, const char* text, float above)
{
    constexpr float BELOW = 16, HIGHEST = 320;
    const Ref<Widget> slate = view.Get<Widget>("Slate");
    const float lines = view.Get<Label>(text)->PrintedSize().y;
    slate->SetSize({slate->Size().x, std::min(above + lines + BELOW, HIGHEST)});
}

void ShowLordSelectPopup()
{
    PopupMgr().ShowPopup<LordSelectPopup>();
}
} // namespace

// ---- Portrait of the hero in a building

void PopupCommonBuildingHeroProfileUI::SetData(const Ptr<BuildingData>& building)
{
    if (!m_Portrait)
    {
        m_Portrait = Node().Get<PopupCommonHeroProfileUI>();
        m_Portrait->SetProfileClickCallback(HANDLER(OnProfileClick));
    }
    m_BuildingData = building;
    m_HeroUnitData =
        building && CurrTerritory() ? CurrTerritory()->GetDeployLandHeroData(building->m_BuildingType) : nullptr;
    m_Portrait->SetData(m_HeroUnitData);
}

void PopupCommonBuildingHeroProfileUI::OnProfileClick()
{
    if (m_HeroUnitData)
        PopupCommonHeroProfileUI::ShowProfilePopup(CurrTerritory(), m_HeroUnitData);
    else if (m_BuildingData)
        ShowDeployPopup(m_BuildingData);
}

void PopupCommonBuildingHeroProfileUI::ShowDeployPopup(const Ptr<BuildingData>& building)
{
    if (building->m_BuildingType == GLEnum::BuildingType::Castle ||
        building->m_BuildingType == GLEnum::BuildingType::Shrine)
        ShowLordSelectPopup();
    else if (building->m_BuildingType == GLEnum::BuildingType::Patrol)
        PopupMgr().ShowPopup<HeroPatrolPopup>();
    else
        PopupMgr().ShowPopup<HeroDeployBuildingPopup>()->m_BuildingData = building;
}

// ---- Panel with the hero's portrait, effects and buttons

void PopupCommonBuildingHeroUI::OnStart()
{
    const View view = Node();
    view.Get<Panel>("BuffPanel")->SetDepth(Panel::DepthAt(Node()) + 1);
    view.Get<ScrollView>("BuffPanel")->ResetPosition();
    view.OnTap("ReleaseBtn", {this, [this] { HeroPosts::OfferRelease(m_BuildingData); }});
    view.OnTap("ChangeBtn", {this, [this] { PopupCommonBuildingHeroProfileUI::ShowDeployPopup(m_BuildingData); }});
    view.OnTap("LordBtn", {this, ShowLordSelectPopup});
    view.On(ButtonTrigger::OnClick, "TabUI", HANDLER(TurnPage));
}

void PopupCommonBuildingHeroUI::SetData(const Ptr<BuildingData>& building)
{
    m_BuildingData = building;
    SetUIData();
}

void PopupCommonBuildingHeroUI::SetUIData()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (!holding)
        return;
    const View view = Node();
    const auto portrait = view.Get<PopupCommonBuildingHeroProfileUI>("Profile");
    portrait->SetData(m_BuildingData);
    const Ptr<TerritoryHeroData> hero = portrait->Hero();
    const GLEnum::BuildingType type = m_BuildingData->m_BuildingType;
    const bool isLord = type == GLEnum::BuildingType::Castle || type == GLEnum::BuildingType::Shrine;

    const Caption changeLord = holding->IsShrine() ? Caption::ChangeLord : Caption::ChangeHead;
    view.SetText("Title", type == GLEnum::BuildingType::Castle ? changeLord : Caption::SetHero);
    view.SetText("LordBtn", changeLord);
    view.Show("LordBtn", isLord);
    view.Show("ReleaseBtn", hero && !isLord);
    view.Show("ChangeBtn", hero && !isLord);
    view.Show("MessageLabel", !hero);
    view.Show("TabUI", hero && isLord);
    if (hero && isLord)
        ShowPage(view, *hero, m_ShowsMilitary);
    view.Show("BuffTitle", hero && !isLord);
    view.SetText("BuffLabel", hero && !isLord ? HeroPosts::EffectsOf(*hero, *m_BuildingData) : "");
    view.Get<ScrollView>("BuffPanel")->ResetPosition();
    if (!hero)
        FitSlate(view, "MessageLabel", 14);
    else
        FitSlate(view, isLord ? "PageLabel" : "BuffLabel", isLord ? 64 : 70);

    m_ReadyUI = view["ReadyUI"];
    m_DeployTime = holding->GetDeployLandDeployTime(type);
    OnUpdate();
}

// Shows "ReadyUI" if the hero was assigned too late to count in the holding's next report.
void PopupCommonBuildingHeroUI::OnUpdate()
{
    if (const Ptr<TerritoryData> holding = CurrTerritory(); holding && m_ReadyUI)
        m_ReadyUI->SetActive(m_DeployTime > holding->m_ReportUpdateTime);
}

void PopupCommonBuildingHeroUI::TurnPage()
{
    m_ShowsMilitary = !m_ShowsMilitary;
    SetUIData();
}
