#include "Project/Scenes/ShrineScene/ShrineScene.h"

#include "Engine/Interface/Picture.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Army/BarracksInfoPopup/BarracksInfoPopup.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Shrines/DelphiInfoPopup/DelphiInfoPopup.h"
#include "Project/Popup/Shrines/HellgateInfoPopup/HellgateInfoPopup.h"
#include "Project/Popup/Shrines/ShrineInfoPopup/ShrineInfoPopup.h"
#include "Project/Popup/Shrines/TaxOfficeInfoPopup/TaxOfficeInfoPopup.h"
#include "Project/Popup/Town/BuildingInfoPopup/BuildingInfoPopup.h"
#include "Project/Popup/Town/TempleInfoPopup/TempleInfoPopup.h"
#include "Project/Scenes/ShrineScene/UI/ShrineLandUI.h"
#include "Project/Scenes/TerritoryScene/UI/TerritoryWeatherUI.h"

REGISTER_SCENE(ShrineScene);

using GLEnum::BuildingType;

namespace
{
constexpr int STATE_TAB = BuildingInfoPopupBase::STATE_TAB;
constexpr int WORK_TAB = 1;

template <std::derived_from<BuildingInfoPopupBase> Popup>
void Open(const Ptr<TerritoryLandData>& land, int tab, int usualTab = STATE_TAB)
{
    const Ref<Popup> popup = PopupMgr().ShowPopup<Popup>();
    popup->m_SelectedLandData = land;
    popup->SetActiveTab(tab == TerrShriScene::DEFAULT_TAB ? usualTab : tab);
}
} // namespace

void ShrineScene::LoadScene()
{
    TerrShriScene::LoadScene();
    LoadMap("Prefabs/ShrineScene/ShrineRoot", "ShrineCamera", "ShrineBG");
    m_BGTexture->SetTexture(GL::Inst().LoadResMgrInGameBGTexture("Shrine_BG"));

    const View view = m_RootObj;
    for (const Ref<SceneObject>& court : view["LandUI"]->Children())
        court->Add<ShrineLandUI>([this](ShrineLandUI& ui) { ui.m_TerritoryData = m_TerritoryData; });
    view["EffectFX"]->Add<TerritoryWeatherUI>([](TerritoryWeatherUI& ui) { ui.m_IsShrine = true; });
}

Ref<SceneObject> ShrineScene::FindFocusObject()
{
    const Ptr<TerritoryLandData> palace = m_TerritoryData->GetLandData(BuildingType::Shrine);
    const Ref<SceneObject> land = palace ? View(m_RootObj)["LandUI"]->Find(NameOf(palace->m_LandIndex)) : nullptr;
    const Ref<SceneObject> forecourt = land ? land->Find("Forecourt") : nullptr;
    return forecourt ? forecourt : land;
}

void ShrineScene::ShowBuildingInfoPopup(BuildingType type, const Ptr<TerritoryLandData>& land, int tabIndex, int)
{
    using enum BuildingType;
    switch (type)
    {
    case BarracksPrimary:
    case BarracksSecondary:
    case AngelHoly: return Open<BarracksInfoPopup>(land, tabIndex, WORK_TAB);
    case Temple: return Open<TempleInfoPopup>(land, tabIndex, WORK_TAB);
    case HellGate: return Open<HellgateInfoPopup>(land, tabIndex);
    case Shrine: return Open<ShrineInfoPopup>(land, tabIndex);
    case TaxOffice: return Open<TaxOfficeInfoPopup>(land, tabIndex);
    case Delphi: return Open<DelphiInfoPopup>(land, tabIndex);
    default: return Open<BuildingInfoPopup>(land, STATE_TAB);
    }
}
