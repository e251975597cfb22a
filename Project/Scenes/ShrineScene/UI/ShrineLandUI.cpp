#include "Project/Scenes/ShrineScene/UI/ShrineLandUI.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Tween.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/MainUI/MainUIManager.h"
#include "Project/Scenes/TerritoryScene/UI/BuildingMenuUI.h"

namespace
{
std::string SpriteOfHall(const TerritoryLandData& land)
{
    constexpr int GREATEST = 20;
    return SNConst::GetBLDGSpriteNameLV(land.m_BuildingData->m_BuildingType,
                                        land.IsBuildingMaxLevel() ? GREATEST : land.m_BuildingLevel);
}

std::string NameOfHall(const TerritoryLandData& land)
{
    const std::string name = land.m_BuildingData->Name();
    if (!land.Holds(GLEnum::BuildingType::HellGate) || land.m_BuildingLevel <= 0)
        return name;
    return Format("{0}  {1}", name,
                  StringUtil::Colored(CLConst::BNAMELABEL_LEVELTEXT_COLOR, std::to_string(land.m_BuildingLevel)));
}
} // namespace

void ShrineLandUI::ShowHall(const View& view, const TerritoryLandData& land)
{
    view.SetSprite("BuildingSprite", SpriteOfHall(land));
    view.SetText("NameLabel", NameOfHall(land));
}

void ShrineLandUI::OnCreate()
{
    const TerritoryData& shrine = *m_TerritoryData;
    for (const Event<>* change : {&shrine.TerritoryBuildingStatusChangedCallBack, &shrine.ResearchCompleteCallBack,
                                  &shrine.ArmUnitCountUpdatedCallBack, &shrine.ShrineExplorationDataUpdateCallBack})
        change->Add(HANDLER(Draw));
    if (BuiltLand())
        View(Node()).OnTap("", HANDLER(OnClick));
    Draw();
}

Ptr<TerritoryLandData> ShrineLandUI::BuiltLand() const
{
    // `land` may be null, since a shrine may have fewer lands than its map has places.
    const auto index = ValueOf<GLEnum::TerritoryLandIndex>(Node().Name());
    const Ptr<TerritoryLandData> land = m_TerritoryData->m_LandDataDict.Get(*index);
    return land && land->m_BuildingData ? land : nullptr;
}

void ShrineLandUI::Draw()
{
    const View view = Node();
    const Ptr<TerritoryLandData> land = BuiltLand();
    view.Show("DecoSprite", !land);
    view.Show("Building", bool(land));
    if (!land)
        return;
    const GLEnum::BuildingType type = land->m_BuildingData->m_BuildingType;
    ShowHall(view, *land);
    view.Show("PopInfoUI", m_TerritoryData->IsShowBuildingPopInfo(type));
    for (const Ref<SceneObject>& effect : view["EffectUI"]->Children())
        effect->SetActive(effect->Name() == NameOf(type));
}

void ShrineLandUI::EnableBuildingEffects()
{
    View(Node()).Show("EffectUI", true);
}

void ShrineLandUI::DisableBuildingEffects()
{
    View(Node()).Show("EffectUI", false);
}

void ShrineLandUI::OnClick()
{
    const Ptr<TerritoryLandData> land = BuiltLand();
    if (!land)
        return;
    const Ref<Tween> bounce = View(Node()).Get<Tween>("BuildingSprite");
    bounce->Rewind();
    bounce->PlayForward();
    MainUIManager::Inst().Part<BuildingMenuUI>()->ShowMenu(land);
}
