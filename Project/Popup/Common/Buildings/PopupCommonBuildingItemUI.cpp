#include "Project/Popup/Common/Buildings/PopupCommonBuildingItemUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/Buildings/BuildingWidgets.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/TimedTaskUI.h"
#include "Project/Popup/Screen.h"

namespace
{
Ptr<TerritoryLandData> ConstructionOf(const TerritoryData& holding, const BuildingData& building)
{
    const Ptr<TerritoryLandData> land = holding.GetLandData(building.m_BuildingType);
    return land && land->IsRunning() ? land : nullptr;
}

DisplayText EffectOf(const Ptr<BuildingData::LevelData>& level)
{
    return level ? DisplayText(level->BuffInfo()) : Caption::NullTextMark;
}
} // namespace

void PopupCommonBuildingItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    m_BuildingProfileUI = view.Get<PopupCommonBuildingProfileUI>("ProfileUI");
    m_TaskUI = view.Get<TimedTaskUI>("UnderConstUI");
    m_CostRow = view.Get<CostRowUI>("ResourceUI");
    m_NextUI = view["NextUI"];
    m_CompleteUI = view["CompleteUI"];
    m_BuildBtn = view["Building"];
    m_LackBtn = view["Lack"];
    m_LackNote = view["LackLabel"];
    m_NameLabel = view.Get<Label>("ProfileUI/NameLabel");
    m_NowLabel = view.Get<Label>("NowLabel");
    m_AfterLabel = view.Get<Label>("AfterLabel");
    m_TimeLabel = view.Get<Label>("TimeLabel");
    m_TaskTitleLabel = view.Get<Label>("UnderConstUI/TitleLabel");
    m_CompleteLabel = view.Get<Label>("CompleteUI/InfoLabel");

    m_BuildingProfileUI->OpenProfileOnTap();
    view.OnTap("Building", HANDLER(OnBuildBtnClick));
    view.OnTap("Lack", HANDLER(OnLackBtnClick));
    const auto report = [this](BuildingAction action) -> Handler<> {
        return {this, [this, action] { m_OnAction(action, m_Data); }};
    };
    m_TaskUI->m_OnFinish = report(BuildingAction::Immediate);
    m_TaskUI->m_OnShorten = report(BuildingAction::Reduce);
    m_TaskUI->m_OnCancel = report(BuildingAction::Cancel);

    CurrTerritory()->ResCountUpdatedCallBack.Add(HANDLER(SetUIData));
    CurrTerritory()->BuildingCompleteCallBack.Add(HANDLER(SetUIData));
}

void PopupCommonBuildingItemUI::SetUIData()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (!holding || !m_Data)
        return;
    const Ptr<TerritoryLandData> land = holding->GetLandData(m_Data->m_BuildingType);
    const int level = land ? land->m_BuildingLevel : 0;
    const Ptr<BuildingData::LevelData> current = m_Data->GetLevelData(level);
    const Ptr<BuildingData::LevelData> next = m_Data->GetLevelData(level + 1);

    const bool wasBusy = bool(std::exchange(m_Construction, ConstructionOf(*holding, *m_Data)));
    const bool isBusy = m_TaskUI->SetData(m_Construction, Text::Replace(EffectOf(current), "\n", ", "));
    m_BuildingProfileUI->SetData(m_Data);
    m_BGSprite->SetSpriteName(isBusy ? "Row_Busy" : "Row");
    m_NameLabel->Node().SetActive(!isBusy);
    m_NextUI->SetActive(!isBusy && next);
    m_CompleteUI->SetActive(!isBusy && !next);
    if (isBusy)
        m_TaskTitleLabel->SetText(land->GetTaskDescriptionWithTitle());
    else if (next)
    {
        m_NowLabel->SetText(current ? EffectOf(current) : Message::NotStartBuilding);
        DrawNextLevel(*next);
    }
    else
        m_CompleteLabel->SetText(EffectOf(current));

    if (isBusy != wasBusy)
        m_UpdateItemUIStateCallBack();
}

void PopupCommonBuildingItemUI::DrawNextLevel(const BuildingData::LevelData& next)
{
    const TerritoryData& holding = *CurrTerritory();
    m_ReqTimeCount = RoundToLong(holding.BuildingTimeEffectValue(next.m_ReqTime));
    m_TimeLabel->SetText(StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(m_ReqTimeCount)));
    m_AfterLabel->SetText(next.BuffInfo());
    m_CostRow->SetData(CostsOf(next));

    const NextLevelCheck check = holding.CheckCanBuildNextLevel(*m_Data);
    m_BuildBtn->SetActive(check.CanBegin());
    m_LackBtn->SetActive(!check.CanBegin());
    m_LackNote->SetActive(!check.canCondition);
}

void PopupCommonBuildingItemUI::OnUpdate()
{
    if (const Ptr<TerritoryData> holding = CurrTerritory();
        holding && m_Data && ConstructionOf(*holding, *m_Data) != m_Construction)
        SetUIData();
}

void PopupCommonBuildingItemUI::OnBuildBtnClick()
{
    const auto build = [this, building = m_Data]
    {
        GL::Inst().SetEffectPosition(m_BuildBtn->WorldPosition());
        m_OnAction(BuildingAction::Build, building);
    };
    if (!TimeManager::IsTimeOverOneMonth(m_ReqTimeCount))
        return build();
    GL::Inst().ShowOverOneMonthConfirmPopup(Words(Message::OverOneMonthTypeBuild, m_Data->Name()),
                                            OnYes({this, build}));
}

void PopupCommonBuildingItemUI::OnLackBtnClick()
{
    const NextLevelCheck check = CurrTerritory()->CheckCanBuildNextLevel(*m_Data);
    if (!check.canCondition)
        m_BuildingProfileUI->ShowProfilePopup();
    else if (!check.canElement)
        GL::Inst().ShowLackElementPopup();
    else if (!check.canResource)
        GL::Inst().ShowLackResourceConfirmPopup();
    else
        SetUIData(); // the holding has received enough resources meanwhile
}
