#include "Project/Popup/Common/Buildings/BuildingWidgets.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Common/Buildings/PopupCommonBuildingHeroUI.h"
#include "Project/Popup/Common/Buildings/PopupCommonBuildingItemUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/BuildingProfilePopup/BuildingProfilePopup.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonBuildingProfileUI, "building-portrait");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonBuildingInfoUI, "building-info");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonBuildingStateUI, "building-state");

namespace
{
constexpr float SCREEN_MARGIN = 40;

Ptr<TerritoryLandData> LandOf(const BuildingData& building)
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    return holding ? holding->GetLandData(building.m_BuildingType) : nullptr;
}

bool CanDemolish(GLEnum::BuildingType type)
{
    using enum GLEnum::BuildingType;
    constexpr GLEnum::BuildingType KINDS[] = {BarracksPrimary, BarracksSecondary, Laboratory,  Market,
                                              Temple,          TradingPost,       TrainingHero};
    return std::ranges::count(KINDS, type) > 0;
}

// Returns the largest scale at which the building's picture fits into the state tab, but at most LARGEST.
float ScaleOfBuilding(const AtlasSprite& building)
{
    constexpr float LARGEST = 1.6f, BESIDE = 730, HEIGHT = 200;
    const Vec2 size = building.size * building.pixelSize;
    return std::min({LARGEST, (GL::Inst().UICameraScreenSize().x - BESIDE) / size.x, HEIGHT / size.y});
}
} // namespace

// ---- Picture of a building

void PopupCommonBuildingProfileUI::SetData(const Ptr<BuildingData>& building)
{
    m_BuildingData = building;
    if (!ShowIf(bool(building)))
        return;
    const Ptr<TerritoryLandData> land = LandOf(*building);
    m_ProfileSprite->SetSpriteName(SNConst::GetBLDGProfileSpriteName(building->m_BuildingType));
    SetName(building->Name());
    SetLevel(building->IsDummy() ? "" : std::to_string(land ? land->m_BuildingLevel : 0));
}

void PopupCommonBuildingProfileUI::ShowProfilePopup()
{
    PopupMgr().ShowPopup<BuildingProfilePopup>()->m_SelectedBuildingData = m_BuildingData;
}

// ---- A building's picture, name and description

void PopupCommonBuildingInfoUI::SetData(const Ptr<BuildingData>& building, const Ptr<TerritoryLandData>& land)
{
    Node().SetActive(bool(building));
    if (!building)
        return;
    std::string name = building->Name();
    if (land)
        name += "  " + StringUtil::Colored(CLConst::BNAMELABEL_LEVELTEXT_COLOR, std::to_string(land->m_BuildingLevel));
    const View view = Node();
    view.SetSprite("ProfileSprite", SNConst::GetBLDGProfileSpriteName(building->m_BuildingType));
    view.SetText("NameLabel", name);
    view.SetText("DescLabel", building->Description());
}

// ---- Tab for upgrading or demolishing a building

void PopupCommonBuildingStateUI::SetData(const Ptr<BuildingData>& building)
{
    const View view = Node();
    m_BuildingData = building;
    m_BuildingHeroUI = view.Get<PopupCommonBuildingHeroUI>("BuildingHeroUI");
    m_DestroyBtn = view["Destroy"];
    view.SetText("BuildingDescUI/DescLabel", building->Description());
    view.OnTap("Destroy", {this, [this] { m_OnAction(BuildingAction::Destroy); }});

    m_BuildingItemUI = view["BuildingItemUI"]->Add<PopupCommonBuildingItemUI>();
    m_BuildingItemUI->m_StretchXWidth = GL::Inst().UICameraScreenSize().x - SCREEN_MARGIN;
    m_BuildingItemUI->m_OnAction = {this, [this](BuildingAction action, Ptr<BuildingData>) { m_OnAction(action); }};
    m_BuildingItemUI->m_UpdateItemUIStateCallBack = HANDLER(UpdateItemUIState);
    UpdateItemUIState();
    m_BuildingItemUI->Node().SetActive(true);

    const TerritoryData& holding = *CurrTerritory();
    for (const Event<>* const change : {&holding.BuildingCompleteCallBack, &holding.HeroDeployBuildingUpdateCallBack,
                                        &holding.BuyItemDataCallBack, &holding.ArmUnitCountUpdatedCallBack})
        change->Add(HANDLER(UpdateItemUIState));
    holding.HeroStatResetCallBack.Add(HANDLER(UpdateItemUIState));
}

void PopupCommonBuildingStateUI::UpdateItemUIState()
{
    const Ptr<TerritoryLandData> land = LandOf(*m_BuildingData);
    m_BuildingItemUI->UpdateItemUI(m_BuildingData);
    m_DestroyBtn->SetActive(land && !land->IsRunning() && CanDemolish(m_BuildingData->m_BuildingType));
    m_BuildingHeroUI->SetData(m_BuildingData);
    const int level = land ? land->m_BuildingLevel : 0;
    const View view = View(Node()).At("BuildingDescUI");
    view.SetSprite("BuildingSprite", SNConst::GetBLDGSpriteNameLV(m_BuildingData->m_BuildingType, level));
    if (const AtlasSprite* building = view.Get<Sprite>("BuildingSprite")->Entry())
        view["Building"]->SetScale(ScaleOfBuilding(*building));
}
