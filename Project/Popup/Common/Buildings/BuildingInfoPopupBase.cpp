#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Common/Buildings/BuildingWidgets.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/ShrineScene/UI/ShrineLandUI.h"

const TerritoryData& BuildingInfoPopupBase::Holding() const
{
    return *m_SelectedLandData->m_TerritoryData;
}

void BuildingInfoPopupBase::FindObjects()
{
    const Ptr<BuildingData> building = m_SelectedLandData->m_BuildingData;
    m_Name = building->Name();
    m_Tip = building->Tip();

    m_StateTabObj = m_PopupPanelObj->Load("Prefabs/Popup/Common/BuildingStateTab")->Find("Anchor_TL/Offset/StateTab");
    View(m_StateTabObj).Show("HallUI", Holding().IsShrine());
    if (Holding().IsShrine())
    {
        m_HallInfo = GL::LoadCommonBuildingInfoUI(m_StateTabObj)->Get<PopupCommonBuildingInfoUI>();
        const auto redraw = [this]
        {
            if (ActiveTab() == STATE_TAB)
                BuildingInfoPopupBase::OnTabShown(STATE_TAB);
        };
        Holding().TerritoryBuildingStatusChangedCallBack.Add({this, redraw});
    }
    else
    {
        const auto state = GL::LoadCommonBuildingStateUI(m_StateTabObj)->Get<PopupCommonBuildingStateUI>();
        state->m_OnAction = HANDLER(OnBuildingAction);
        state->SetData(building);
    }
    // The building may already be gone, for example after a demolition whose reply was lost.
    const auto closeIfGone = [this]
    {
        if (!Holding().GetLandData(m_SelectedLandData->m_LandIndex)->m_BuildingData)
            ClosePopup();
    };
    Holding().BuildingCompleteCallBack.Add({this, closeIfGone});
    TabbedFramePopupBase::FindObjects();
}

void BuildingInfoPopupBase::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(m_Type, m_TabCount);
    m_CommonFrameUI->SetTitle(m_Name);
}

void BuildingInfoPopupBase::OnTabShown(int tabIndex)
{
    m_StateTabObj->SetActive(tabIndex == STATE_TAB);
    m_CommonFrameUI->SetTip(m_Tip);
    // Read the land again, since a quest may have raised the building's level.
    if (tabIndex == STATE_TAB && m_HallInfo)
    {
        const Ptr<TerritoryLandData> land = Holding().GetLandData(m_SelectedLandData->m_LandIndex);
        const bool hasLevel = land->Holds(GLEnum::BuildingType::HellGate);
        m_HallInfo->SetData(land->m_BuildingData, hasLevel ? land : nullptr);
        ShrineLandUI::ShowHall(View(m_StateTabObj).At("HallUI"), *land);
    }
}

void BuildingInfoPopupBase::OnBuildingAction(BuildingAction action)
{
    if (auto* const town = dynamic_cast<IBuildingActions*>(SceneMgr().CurrScene().Get()))
        town->OnBuildingAction(action, Holding().GetLandData(m_SelectedLandData->m_LandIndex), this);
}
