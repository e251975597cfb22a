#pragma once

#include "Project/Data/Building/BuildingData.h"
#include "Project/Popup/Common/Buildings/BuildingActions.h"
#include "Project/Popup/List/RecyclerRow.h"

class CostRowUI;
class Label;
class PopupCommonBuildingProfileUI;
class TimedTaskUI;

// A row that shows one kind of building in the current holding, for example with the costs of its next level. This sets
// up a list of such rows:
//
//     <object name="ItemPanel"> <use template="Popup/Common/CommonBuildingItemUI" name="BuildingItemUI"/> </object>
//     SetRecyclerView<PopupCommonBuildingItemUI>(panel, panel->Find("BuildingItemUI"), buildings,
//                                                [this](auto& row) { row.m_OnAction = HANDLER(OnAction); });
class PopupCommonBuildingItemUI : public RecyclerRow<BuildingData>
{
public:
    // Called with the action that the player has chosen: Build, Immediate, Reduce or Cancel.
    Handler<BuildingAction, Ptr<BuildingData>> m_OnAction;
    // Called when the row begins or stops showing a running construction.
    Handler<> m_UpdateItemUIStateCallBack;

private:
    void FindObjects() override;
    void SetUIData() override;
    void OnUpdate() override;
    void DrawNextLevel(const BuildingData::LevelData& next);
    void OnBuildBtnClick();
    void OnLackBtnClick();

    // The construction that is drawn now, or null.
    Ptr<TerritoryLandData> m_Construction;
    int64_t m_ReqTimeCount = 0;

    Ref<PopupCommonBuildingProfileUI> m_BuildingProfileUI;
    Ref<TimedTaskUI> m_TaskUI;
    Ref<CostRowUI> m_CostRow;
    Ref<SceneObject> m_NextUI;
    Ref<SceneObject> m_CompleteUI;
    Ref<SceneObject> m_BuildBtn;
    Ref<SceneObject> m_LackBtn;
    Ref<SceneObject> m_LackNote;
    Ref<Label> m_NameLabel;
    Ref<Label> m_NowLabel;
    Ref<Label> m_AfterLabel;
    Ref<Label> m_TimeLabel;
    Ref<Label> m_TaskTitleLabel;
    Ref<Label> m_CompleteLabel;
};
