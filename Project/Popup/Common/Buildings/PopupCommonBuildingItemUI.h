#pragma once

#include "Project/Data/Building/BuildingData.h"
#include "Project/Popup/Common/Buildings/BuildingActions.h"
#include "Project/Popup/List/RecyclerRow.h"

class CostRowUI;
class Label;
class PopupCommonBuildingProfileUI;
class TimedTaskUI;

// One kind of building in the current holding: the effect and the costs of its next level, or its construction, or a
// note that it has reached the highest level. It redraws by itself when the building or the holding's resources change.
// Its owner handles the taps. This sets up a list with a row for each kind of building:
//
//     <object name="ItemPanel"> <use template="Popup/Common/CommonBuildingItemUI" name="BuildingItemUI"/> </object>
//     SetRecyclerView<PopupCommonBuildingItemUI>(panel, panel->Find("BuildingItemUI"), buildings,
//                                                [this](auto& row) { row.m_OnAction = HANDLER(OnAction); });
class PopupCommonBuildingItemUI : public RecyclerRow<BuildingData>
{
public:
    // Called with every action except Destroy. A construction of a month or more is reported only after the player has
    // confirmed it. Before it reports Build, the row passes the position of its button to GL::SetEffectPosition.
    Handler<BuildingAction, Ptr<BuildingData>> m_OnAction;
    // Called when the construction of this building has begun or ended.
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
