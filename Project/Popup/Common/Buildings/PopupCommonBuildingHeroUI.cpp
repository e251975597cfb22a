#include "Project/Popup/Common/Buildings/PopupCommonBuildingHeroUI.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/NotBuiltYet.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/View.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonBuildingHeroProfileUI, "building-hero-portrait");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonBuildingHeroUI, "building-hero");

namespace
{
using Caption = GLEnum::ButtonStringType;
using Message = GLEnum::MessageStringType;

constexpr int64_t COUNT_MAX_INFO = 99'999;
constexpr int64_t COUNT_MAX_INFO_UNIT = 999;

Ptr<TerritoryData> Holding()
{
    const Ptr<UserInfoData>& user = DM::Inst().UserInfoData();
    return user ? user->CurrTerritoryData() : nullptr;
}

std::string Figures(int64_t countMax, std::initializer_list<std::pair<Caption, double>> figures)
{
    std::vector<std::string> lines;
    for (const auto& [caption, value] : figures)
        lines.push_back(Format("{0}   [ff9c00]{1}[-]", std::string(DisplayText(caption)),
                               StringUtil::GetCountString(countMax, ToLong(std::floor(value)))));
    return Text::Join(lines, "\n");
}

std::string ResourcePage(const TerritoryHeroData& lord)
{
    return Figures(COUNT_MAX_INFO, {{Caption::CastleResGold, lord.LordGoldCountPerHour()},
                                    {Caption::CastleResFood, lord.LordFoodCountPerHour()},
                                    {Caption::CastleResWood, lord.LordWoodCountPerHour()},
                                    {Caption::CastleResIron, lord.LordIronCountPerHour()},
                                    {Caption::CastleResTrade, lord.LordGoodsCountPerDay()},
                                    {Caption::CastleResEtc, lord.LordResourceSkillCount()}});
}

std::string MilitaryPage(const TerritoryHeroData& lord)
{
    using enum GLEnum::ArmSectionType;
    const auto points = [&](GLEnum::ArmSectionType section) { return lord.GetArmSectionAtkArmorTotalPoint(section); };
    return Figures(COUNT_MAX_INFO_UNIT, {{Caption::CastleMilInfantry, points(Infantry)},
                                         {Caption::CastleMilCavalry, points(Cavalry)},
                                         {Caption::CastleMilWizardry, points(Wizardry)},
                                         {Caption::CastleMilArchery, points(Archery)},
                                         {Caption::CastleMilSiegeUnit, points(SiegeUnit)},
                                         {Caption::CastleMilSpecialForces, points(SpecialForces)},
                                         {Caption::CastleMilTransport, points(Transport)},
                                         {Caption::CastleMilEtc, lord.LordMilitarySkillCount()}});
}

DisplayText EffectsOf(const TerritoryHeroData& hero, const BuildingData& building)
{
    std::vector<std::string> effects = building.BuildHeroSkillDescList(&hero);
    if (std::string byStats = building.BuildBuff(hero); !byStats.empty())
        effects.insert(effects.begin(), std::move(byStats));
    return effects.empty() ? DisplayText(Message::NoEffectDeployHeroMsg) : Text::Join(effects, "\n");
}

void ShowLordSelectPopup()
{
    NotBuiltYet("LordSelectPopup");
}
} // namespace

// ---- The portrait

void PopupCommonBuildingHeroProfileUI::SetData(const Ptr<BuildingData>& building)
{
    if (!m_Portrait)
    {
        m_Portrait = Node().Get<PopupCommonHeroProfileUI>();
        m_Portrait->SetProfileClickCallback(HANDLER(OnProfileClick));
    }
    m_BuildingData = building;
    m_HeroUnitData = building && Holding() ? Holding()->GetDeployLandHeroData(building->m_BuildingType) : nullptr;
    m_Portrait->SetData(m_HeroUnitData);
}

void PopupCommonBuildingHeroProfileUI::OnProfileClick()
{
    if (m_HeroUnitData)
        PopupCommonHeroProfileUI::ShowProfilePopup(Holding(), m_HeroUnitData);
    else if (m_BuildingData)
        ShowDeployPopup(m_BuildingData);
}

void PopupCommonBuildingHeroProfileUI::ShowDeployPopup(const Ptr<BuildingData>& building)
{
    if (building->m_BuildingType == GLEnum::BuildingType::Castle)
        ShowLordSelectPopup();
    else if (building->m_BuildingType == GLEnum::BuildingType::Patrol)
        NotBuiltYet("HeroPatrolPopup");
    else
        NotBuiltYet("HeroDeployBuildingPopup");
}

// ---- The panel

void PopupCommonBuildingHeroUI::OnStart()
{
    const View view = Node();
    view.Get<Panel>("BuffPanel")->SetDepth(Panel::DepthAt(Node()) + 1);
    view.Get<ScrollView>("BuffPanel")->ResetPosition();
    const auto offerRelease = [this]
    { Confirm(Message::HeroReleaseBuildingTitle, Message::HeroReleaseBuildingMessage, HANDLER(Release)); };
    view.OnTap("ReleaseBtn", {this, offerRelease});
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
    const Ptr<TerritoryData> holding = Holding();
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
    {
        view.SetText("PageTitle", m_ShowsMilitary ? Caption::CastleMilTitle : Caption::CastleResTitle);
        view.SetText("PageLabel", m_ShowsMilitary ? MilitaryPage(*hero) : ResourcePage(*hero));
    }
    view.SetText("BuffLabel", hero && !isLord ? EffectsOf(*hero, *m_BuildingData) : "");
    view.Get<ScrollView>("BuffPanel")->ResetPosition();

    m_ReadyUI = view["ReadyUI"];
    m_DeployTime = holding->GetDeployLandDeployTime(type);
    OnUpdate();
}

// A hero who has just come is in effect from the next report on.
void PopupCommonBuildingHeroUI::OnUpdate()
{
    if (const Ptr<TerritoryData> holding = Holding(); holding && m_ReadyUI)
        m_ReadyUI->SetActive(m_DeployTime > holding->m_ReportUpdateTime);
}

void PopupCommonBuildingHeroUI::TurnPage()
{
    m_ShowsMilitary = !m_ShowsMilitary;
    SetUIData();
}

void PopupCommonBuildingHeroUI::Release()
{
    using enum Message;
    using Result = HeroBuildingDeployCBData;
    if (const Ptr<TerritoryLandData> land = Holding()->GetLandData(m_BuildingData->m_BuildingType))
        HttpNetMgr().HeroBuildingDeploy(
            land->m_LandIndex, -1,
            Reply(&Result::DeployResCode)
                .Alert(Result::DEPLOY_FAIL_INVALID, InvalidTargetTitle, InvalidTargetMessage)
                .Alert(Result::DEPLOY_FAIL_INVALIDHERO, InvalidTargetTitle, HeroCorpsErrorInvalidHero)
                .Alert(Result::DEPLOY_FAIL_UNABLEHERO, InvalidTargetTitle, CantLordOrDeployedHeroMessage)
                .Alert(Result::DEPLOY_FAIL_CORPSHERO, InvalidTargetTitle, CorpsHeroUnableMessage));
}
