#pragma once

#include "Project/Data/Building/BuildingData.h"
#include "Project/Popup/Common/Buildings/BuildingActions.h"
#include "Project/Popup/List/RecyclerRow.h"

class CostRowUI;
class Label;
class PopupCommonBuildingProfileUI;
class TimedTaskUI;

// A kind of building in the current holding: what its next level gives and costs, or its construction, or that it can
// grow no more. It follows its land and the holding's stock by itself, and only reports the taps. As the row of a list:
//
//     <object name="ItemPanel"> <use template="Popup/Common/CommonBuildingItemUI" name="BuildingItemUI"/> </object>
//     SetRecyclerView<PopupCommonBuildingItemUI>(panel, panel->Find("BuildingItemUI"), buildings,
//                                                [this](auto& row) { row.m_OnAction = HANDLER(OnAction); });
class PopupCommonBuildingItemUI : public RecyclerRow<BuildingData>
{
public:
    // All but Destroy. Before Build, a construction of a month or more is confirmed, and the effect's position set.
    Handler<BuildingAction, Ptr<BuildingData>> m_OnAction;
    // Its construction has begun or ended.
    Handler<> m_UpdateItemUIStateCallBack;

private:
    void FindObjects() override;
    void SetUIData() override;
    void OnUpdate() override;
    void DrawNextLevel(const BuildingData::LevelData& next);
    void OnBuildBtnClick();
    void OnLackBtnClick();

    // What was drawn as under construction, or none.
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
