#include "Project/Scenes/TerritoryScene/UI/BuildingMenuUI.h"

#include "Engine/Core/Easing.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tween.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Common/Buildings/PopupCommonBuildingHeroUI.h"
#include "Project/Popup/Common/TimedTaskActions.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/BuildingProfilePopup/BuildingProfilePopup.h"
#include "Project/Scenes/TerritoryScene/TerritoryScene.h"

#include <cmath>

using GLEnum::BuildingType;
using GLEnum::BuildState;

namespace
{
constexpr float MENU_EFFECT_TIME = 0.2f;
constexpr float ROTATION_MENU_ANGLE = 50;
constexpr float BG_ALPHA = 0.68f;

constexpr Vec2 DEPLOY_PLACE{0, 170};
constexpr Vec2 BUILD_PLACE{0, -170};
constexpr Vec2 TAB_PLACES[] = {{-150, 80}, {150, -70}, {-150, -70}, {150, 80}};
// Don't move the second button: the template has the face of the hero in training beside it.
constexpr Vec2 TRAINING_TAB_PLACES[] = {{-150, 80}, {150, 80}, {150, -80}};

struct Tabs
{
    // The popup whose tabs these are. It determines their captions.
    GLEnum::PopupType popup;
    std::vector<std::string> icons;
};

Tabs TabsOf(BuildingType type, const TerritoryData& holding)
{
    using enum BuildingType;
    using Popup = GLEnum::PopupType;
    const std::string info = "Icon_BuildingInfo";
    switch (type)
    {
    case BarracksPrimary:
    case BarracksSecondary:
    case AngelHoly:
        return {Popup::BarracksInfoPopup,
                {info, holding.GetUnderDrillingCount(type) ? "Icon_Training2" : "Icon_Training"}};
    case Castle: return {Popup::CastleInfoPopup, {info, "Icon_Internal", "Icon_LordInfo", "Icon_TerritorySet"}};
    case Laboratory: return {Popup::LaboratoryPopup, {info, "Icon_Basic", "Icon_Industry", "Icon_Military"}};
    case Market: return {Popup::MarketInfoPopup, {info, "Icon_Buy", "Icon_Sell", "Icon_Shop"}};
    case Temple: return {Popup::TempleInfoPopup, {info, "Icon_Recruit"}};
    case TradingPost:
        return {Popup::TradePostInfoPopup, {info, "Icon_Trade", "Icon_Neighbor", "Icon_PresentCondition"}};
    case TrainingHero: return {Popup::TrainingHeroInfoPopup, {info, "Icon_TrainingHero", "Icon_HeroMix"}};
    case Warehouse: return {Popup::WarehouseInfoPopup, {info, "Icon_Resources", "Icon_Item", "Icon_Safety"}};
    case Shrine: return {Popup::ShrineInfoPopup, {info, "Icon_Internal", "Icon_LordInfo"}};
    case HellGate: return {Popup::HellgateInfoPopup, {info, "Icon_Quest", "Icon_Exploration"}};
    case TaxOffice: return {Popup::TaxOfficeInfoPopup, {"Icon_TaxChange", "Icon_TaxCollect", "Icon_Buy", "Icon_Sell"}};
    case Delphi: return {Popup::DelphiInfoPopup, {"Icon_Notice", "Icon_Public"}};
    default: return {Popup::BuildingInfoPopup, {info}};
    }
}
} // namespace

void BuildingMenuUI::OnCreate()
{
    m_BuildingPanelObj = Node().Find("BuildingPanel");
    View(m_BuildingPanelObj).On(ButtonTrigger::OnClick, "BGSprite", HANDLER(CloseMenu));
}

void BuildingMenuUI::OnHoldingChanged()
{
    m_Unfolding.Stop();
    m_Flipping.Stop();
    m_IsShow = false;
    m_BuildingPanelObj->SetActive(false);
    if (m_Holding)
        Listen(m_Holding->BuildingCompleteCallBack, HANDLER(UpdateBuildState));
}

Ptr<TerritoryLandData> BuildingMenuUI::Land() const
{
    return m_Holding->GetLandData(m_LandIndex);
}

// ---- Opening and closing the menu

void BuildingMenuUI::ShowMenu(const Ptr<TerritoryLandData>& land)
{
    m_LandIndex = land->m_LandIndex;
    m_IsShow = true;
    m_Openness = 0;
    for (const Item& item : std::exchange(m_MenuItemList, {}))
        Destroy(item.object);

    const View view = m_BuildingPanelObj;
    view.SetSprite("BuildingProfileSprite", Format("Circle_{0}_Profile", land->m_BuildingData->m_BuildingType));
    view.SetText("BuildingNameLabel", land->m_BuildingData->Name());
    if (!m_Holding->IsShrine())
        AddItem("DeployItem", DEPLOY_PLACE, "Icon_HeroDeploy",
                DisplayText(land->IsLordsSeat() ? Caption::ChangeHead : Caption::SetHero), HANDLER(OnDeployClick));
    m_BuildState = CurrentBuildState();
    if (m_BuildState != BuildState::None)
    {
        AddItem("BuildItem", BUILD_PLACE, "", "", HANDLER(OnBuildClick));
        DrawBuildButton();
    }
    AddTabItems();

    m_BuildingPanelObj->SetActive(true);
    m_Unfolding.Stop();
    m_Unfolding = StartRoutine(Unfold(true));
}

void BuildingMenuUI::AddTabItems()
{
    const BuildingType type = Land()->m_BuildingData->m_BuildingType;
    const Tabs tabs = TabsOf(type, *m_Holding);
    const Vec2* const places = type == BuildingType::TrainingHero ? TRAINING_TAB_PLACES : TAB_PLACES;
    for (int tab = 0; tab < int(tabs.icons.size()); ++tab)
        AddItem(Format("MenuItem{0:00}", tab), places[tab], tabs.icons[size_t(tab)],
                LocalStringMgr().GetPopupTabTitle(tabs.popup, tab), [this, tab] { ClickMenuIndex(tab); });
}

void BuildingMenuUI::AddItem(const std::string& name, Vec2 place, const std::string& icon, const std::string& caption,
                             Handler<> onTap)
{
    const Ref<SceneObject> item = View(m_BuildingPanelObj)["MenuItem"]->Copy();
    item->SetName(name);
    const View view = item;
    view.SetSprite("IconSprite", icon);
    view.SetText("ButtonLabel", caption);
    view.On(ButtonTrigger::OnClick, "Disc",
            {this, [this, onTap]
             {
                 if (m_IsShow && !m_Flipping.IsRunning() && Land()->m_BuildingData)
                     onTap();
             }});
    item->SetActive(true);
    m_MenuItemList.push_back({item, place});
}

void BuildingMenuUI::ShowFace(std::string_view name, int64_t hiredID)
{
    const View view = View(m_BuildingPanelObj).At(name);
    const Ptr<TerritoryHeroData> hero = m_Holding->GetHeroData(hiredID);
    view.Show("", true);
    view.Show("ProfileSprite", bool(hero));
    if (hero)
        view.Get<Sprite>("ProfileSprite")
            ->SetSprite(GL::Inst().LoadResMgrHeroProfileAtlas(hero->m_ProfileSpriteName), hero->m_ProfileSpriteName);
    for (const Ref<Tween>& entrance : view[""]->GetAll<Tween>())
    {
        entrance->Rewind();
        entrance->PlayForward();
    }
}

void BuildingMenuUI::CloseMenu()
{
    if (!m_IsShow || m_Flipping.IsRunning())
        return;
    m_IsShow = false;
    m_Unfolding.Stop();
    m_Unfolding = StartRoutine(Unfold(false));
}

bool BuildingMenuUI::HandleBackKey()
{
    const bool wasShown = m_IsShow;
    CloseMenu();
    return wasShown;
}

Routine BuildingMenuUI::Unfold(bool opens)
{
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, GLEnum::GlobalSound::EFM_Action_Attack);
    View(m_BuildingPanelObj).Show("DeployFace", false);
    View(m_BuildingPanelObj).Show("TrainingFace", false);
    for (Pose(m_Openness); m_Openness != (opens ? 1 : 0);)
    {
        // A second tap at the place of the building must neither close the menu nor start a construction.
        if (opens)
            App().Single<Input>().SkipTapsAt(App().Single<Input>().LastTap());
        co_await NextFrame();
        Pose(Clamp01(m_Openness + (opens ? 1 : -1) * App().Time().Delta(Clock::Real) / MENU_EFFECT_TIME));
    }

    m_BuildingPanelObj->SetActive(opens);
    if (opens && !m_Holding->IsShrine())
        ShowFace("DeployFace", Land()->m_HiredID);
    if (opens && Land()->Holds(BuildingType::TrainingHero))
        ShowFace("TrainingFace", m_Holding->m_TrainingHiredID);
}

void BuildingMenuUI::Pose(float openness)
{
    m_Openness = openness;
    const float eased = MathUtil::SinusoidalOut(openness);
    const float angle = ROTATION_MENU_ANGLE * (1 - eased);
    m_BuildingPanelObj->Find("BGSprite")->SetAlpha(BG_ALPHA * openness);
    m_BuildingPanelObj->Find("BuildingProfileSprite")->SetScale(std::lerp(0.6f, 1.f, eased));
    m_BuildingPanelObj->Find("Menu")->SetAngles({0, 0, angle});
    m_BuildingPanelObj->Find("Menu/RingSprite")->SetScale(std::lerp(0.5f, 1.f, eased));
    // The buttons stay upright while the ring turns.
    for (const auto& [object, place] : m_MenuItemList)
    {
        object->SetPosition(place * eased);
        object->SetAlpha(openness);
        object->SetAngles({0, 0, -angle});
    }
}

// ---- The build button

BuildState BuildingMenuUI::CurrentBuildState() const
{
    const TerritoryLandData& land = *Land();
    if (m_Holding->IsShrine() || !land.m_BuildingData)
        return BuildState::None;
    if (land.IsRunning())
        return BuildState::Doing;
    if (!land.m_BuildingData->GetLevelData(land.m_BuildingLevel + 1))
        return BuildState::None;
    return m_Holding->CheckCanBuildNextLevel(*land.m_BuildingData).CanBegin() ? BuildState::Enable : BuildState::Unable;
}

void BuildingMenuUI::DrawBuildButton()
{
    const View view = View(m_BuildingPanelObj).At("BuildItem");
    const bool isDoing = m_BuildState == BuildState::Doing, isEnabled = m_BuildState == BuildState::Enable;
    view.SetSprite("IconSprite", isDoing ? "Icon_Building" : "Icon_Build");
    view.SetText("ButtonLabel", isDoing ? Caption::DoingBuild : isEnabled ? Caption::DoBuild : Caption::UnableBuild);
    view.Show("EffectItem", isEnabled);
    view.Show("EffectItem2", isDoing);
}

void BuildingMenuUI::UpdateBuildState()
{
    if (!m_IsShow || m_BuildState == BuildState::None || m_Flipping.IsRunning())
        return;
    const BuildState state = CurrentBuildState();
    if (state == BuildState::None)
        CloseMenu();
    else if (std::exchange(m_BuildState, state) != state)
        m_Flipping = StartRoutine(Flip());
}

Routine BuildingMenuUI::Flip()
{
    const Ref<SceneObject> button = View(m_BuildingPanelObj)["BuildItem"];
    for (const float from : {0.f, -90.f})
    {
        // The button's meaning may change in the middle of the flip, from finishing this level to building the next, so
        // ignore quick taps on it.
        App().Single<Input>().SkipTaps(button);
        for (float share = 0; share < 1;)
        {
            co_await NextFrame();
            share = Clamp01(share + App().Time().Delta(Clock::Real) / (MENU_EFFECT_TIME / 2));
            button->SetAngles({from + 90 * share, 0, 0});
        }
        DrawBuildButton();
    }
}

// ---- Handling taps on the menu's buttons

void BuildingMenuUI::OnBuildClick()
{
    const Ptr<TerritoryLandData> land = Land();
    if (m_BuildState == BuildState::Enable)
        TerritoryScene::StartConstruction(*land, *land->m_BuildingData, HANDLER(CloseMenu));
    else if (m_BuildState == BuildState::Doing)
        TimedTaskActions::FinishNow(land);
    else if (m_Holding->CheckCanBuildNextLevel(*land->m_BuildingData).canCondition)
        ClickMenuIndex(0);
    else
        PopupMgr().ShowPopup<BuildingProfilePopup>()->m_SelectedBuildingData = land->m_BuildingData;
}

void BuildingMenuUI::OnDeployClick()
{
    PopupCommonBuildingHeroProfileUI::ShowDeployPopup(Land()->m_BuildingData);
    CloseMenu();
}

void BuildingMenuUI::ClickMenuIndex(int tabIndex)
{
    if (const Ref<TerrShriScene> scene = TerrShriScene::Current())
        scene->ShowBuildingInfoPopup(Land()->m_BuildingData->m_BuildingType, Land(), tabIndex);
    CloseMenu();
}
