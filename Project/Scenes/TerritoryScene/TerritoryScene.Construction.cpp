// Starts and cancels constructions, and demolishes buildings. The callbacks here needn't change the holding or the map:
// the reply has already changed the holding, and each land on the map redraws itself.

#include "Project/Scenes/TerritoryScene/TerritoryScene.h"

#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/Social/ISocialManager.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Popup/Common/TimedTaskActions.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/BuildingPopup/BuildingPopup.h"
#include "Project/Scenes/TerritoryScene/UI/TerritoryUI.h"

using enum Message;

namespace
{
Handler<> Closing(const Ref<PopupBase>& popup)
{
    return [popup]
    {
        if (popup)
            popup->ClosePopup();
    };
}

Handler<> ClosingWithEffect(const Ref<PopupBase>& popup)
{
    return [close = Closing(popup)]
    {
        EffectMgr().ShowCommonEffectAtEffectPosition(GLEnum::CommmonPopupEffectType::Build);
        close();
    };
}

void DestroyConstruction(const TerritoryLandData& land, const Ref<PopupBase>& popup)
{
    using Result = DestroyConstructionCBData;
    const auto send = [index = land.m_LandIndex, type = land.m_BuildingData->m_BuildingType, popup]
    {
        HttpNetMgr().DestroyConstruction(
            index, type,
            Reply(&Result::ConstResCode).Then([close = Closing(popup)] { close(); }).Invalid({Result::DESTROY_FAIL}));
    };
    Confirm(DestroyBuildingTitle, Words(DestroyBuildingMessage, land.GetTaskTitle(), land.m_BuildingLevel),
            [send] { Confirm(DestroyBuildingTitle, DestroyBuilding2Message, send); });
}
} // namespace

bool TerritoryScene::StartConstruction(const TerritoryLandData& land, const BuildingData& building, Handler<> onStarted)
{
    if (!land.m_TerritoryData->CheckConstructionLineCount(false))
    {
        GL::Inst().ShowExceedLineCountConfirmPopup(ExceedConstructionLineConfirmTitle,
                                                   ExceedConstructionLineConfirmMessage);
        return false;
    }
    if (!land.CheckBuildingResources(building))
    {
        GL::Inst().ShowAlertPopup(LackResourcesTitle, LackResourcesMessage);
        return false;
    }

    using Result = StartConstructionCBData;
    const auto started = [town = land.m_TerritoryData, onStarted](const Result& result)
    {
        if (town && result.ConstBuildingType == GLEnum::BuildingType::Castle)
            SocialMgr().IncreaseHero(town->HiringHeroMaxCount());
        onStarted.CallIfAlive();
    };
    HttpNetMgr().StartConstruction(
        land.m_LandIndex, building.m_BuildingType,
        Reply(&Result::ConstResCode)
            .Then(started)
            .Alert(Result::CONST_FAIL_RESCOUNT, LackResourcesTitle, LackResourcesMessage)
            .Alert(Result::CONST_FAIL_CONDITION, LackConditionsTitle, LackConditionsMessage)
            .Alert(Result::CONST_FAIL_LIMITCOUNT, ExceedConstructionLineTitle, ExceedConstructionLineMessage)
            .Alert(Result::CONST_FAIL_ALREADY, AlreadyExistedTitle, AlreadyExistedMessage)
            .Alert(Result::CONST_FAIL_MAXLEVEL, ExceedMaxLevelTitle, ExceedMaxLevelMessage));
    return true;
}

void TerritoryScene::OnBuildingAction(BuildingAction action, const Ptr<TerritoryLandData>& land, Ref<PopupBase> popup)
{
    if (!land || !land->m_BuildingData)
        return;
    switch (action)
    {
    case BuildingAction::Build: StartConstruction(*land, *land->m_BuildingData, ClosingWithEffect(popup)); break;
    case BuildingAction::Immediate: TimedTaskActions::FinishNow(land); break;
    case BuildingAction::Reduce: TimedTaskActions::Shorten(land); break;
    case BuildingAction::Cancel: TimedTaskActions::Cancel(land, Closing(popup)); break;
    case BuildingAction::Destroy: DestroyConstruction(*land, popup); break;
    }
}

// ---- The list of buildings

void TerritoryScene::OnBtnBuildingClick()
{
    m_TerritoryUI->SetSelectedBuilding(nullptr);
    ShowBuildingPopup(nullptr);
}

void TerritoryScene::ShowBuildingPopup(const Ptr<TerritoryLandData>& land)
{
    const Ref<BuildingPopup> popup = PopupMgr().ShowPopup<BuildingPopup>();
    if (land)
        popup->m_SelectedLandType = land->m_LandType;
    popup->m_OnAction = {this, [this, land, popup](BuildingAction action, Ptr<BuildingData> building)
                         { OnListAction(action, building, land, popup); }};
}

void TerritoryScene::OnListAction(BuildingAction action, const Ptr<BuildingData>& building,
                                  Ptr<TerritoryLandData> emptyLand, Ref<PopupBase> popup)
{
    const Ptr<TerritoryLandData> standing = m_TerritoryData->GetLandData(building->m_BuildingType);
    // If an earlier reply was lost, there may already be a building on this land.
    if (emptyLand)
        emptyLand = m_TerritoryData->GetLandData(emptyLand->m_LandIndex);
    if (emptyLand && emptyLand->m_BuildingData)
        emptyLand = nullptr;
    if (action != BuildingAction::Build)
        OnBuildingAction(action, standing, popup);
    else if (const Ptr<TerritoryLandData> land = emptyLand ? emptyLand : standing)
    {
        if (!StartConstruction(*land, *building, ClosingWithEffect(popup)) || emptyLand)
            return;
    }
    else
    {
        popup->ClosePopup();
        m_TerritoryUI->SetSelectedBuilding(building);
    }
    FocusTerritoryCamera(*building);
}
