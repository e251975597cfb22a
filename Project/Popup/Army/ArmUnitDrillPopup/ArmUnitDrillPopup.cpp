#include "Project/Popup/Army/ArmUnitDrillPopup/ArmUnitDrillPopup.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Army/ArmyFigures.h"
#include "Project/Popup/Army/CountChoiceUI.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr int64_t DRILL_COUNT_MIN = 1;
}

void ArmUnitDrillPopup::InitScripts()
{
    m_CurrTerritoryData = CurrTerritory();
    m_CorpsTerritoryData = m_Village ? m_Village : m_CurrTerritoryData;
    m_CorpsTerritoryData->ArmUnitCountUpdatedCallBack.Add(HANDLER(DrawPortrait));
    DrawPortrait();

    const View view = Contents();
    view.Show("Time", !m_Village);
    view.SetText("MessageLabel",
                 m_ArmUnitData->Name() + " " + DisplayText(m_Village ? Message::DoRecruit : Message::DoDrill));
    view.SetText("OK", m_Village ? Caption::Recruit : Caption::Drill);
    view.SetText("Cancel", m_Village ? Caption::RecruitCancel : Caption::DrillCancel);
    view.OnTap("OK", HANDLER(OnDrillOKClick));
    view.OnTap("Cancel", HANDLER(HidePopup));

    m_Count = view.Get<CountChoiceUI>("Count");
    m_Count->m_OnChange = HANDLER(DrawPrice);
    m_Count->SetRange(DRILL_COUNT_MIN,
                      DrillPrice(*m_ArmUnitData, *m_CurrTerritoryData, *m_CorpsTerritoryData).MaxCount(),
                      DRILL_COUNT_MIN);
    MiniFramePopupBase::InitScripts();
}

void ArmUnitDrillPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(m_Village ? GLEnum::PopupType::MercenaryRecruitPopup
                                        : GLEnum::PopupType::ArmUnitDrillPopup);
}

void ArmUnitDrillPopup::DrawPortrait()
{
    View(m_PopupPanelObj).Get<PopupCommonArmUnitProfileUI>("Portrait")->SetData(m_ArmUnitData, m_CorpsTerritoryData);
}

void ArmUnitDrillPopup::DrawPrice(int64_t count)
{
    const View view = Contents();
    const DrillPrice price(*m_ArmUnitData, *m_CurrTerritoryData, *m_CorpsTerritoryData);
    view.Get<CostRowUI>("Costs")->SetData(CostsOf(price.Of(count)));
    view.SetText("Tax/ValueLabel", StringUtil::GetPercentString(price.Tax(count), 0, true, false));
    view.SetText("Time/ValueLabel", StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(Seconds(count))));
}

int64_t ArmUnitDrillPopup::Seconds(int64_t count) const
{
    if (m_Village)
        return 0;
    return ToLong(
        std::ceil(m_CorpsTerritoryData->ArmUnitDrillTimeEffectValue(m_ArmUnitData->m_DrillReqTime * float(count))));
}

void ArmUnitDrillPopup::OnDrillOKClick()
{
    const int64_t count = m_Count->Count();
    if (!m_Count->IsInRange())
        return GL::Inst().ShowInstantMessage(Message::LackResourcesMessage);
    if (!TimeManager::IsTimeOverOneMonth(Seconds(count)))
        return Accept(count);
    GL::Inst().ShowOverOneMonthConfirmPopup(Words(Message::OverOneMonthTypeDrill, m_ArmUnitData->Name()),
                                            OnYes({this, [this, count] { Accept(count); }}));
}

void ArmUnitDrillPopup::Accept(int64_t count)
{
    m_DrillCount = count;
    EffectMgr().ShowCommonEffect(GLEnum::CommmonPopupEffectType::UnitDrill, View(m_PopupPanelObj)["OK"]);
    HidePopup();
}

void ArmUnitDrillPopup::DestroyPopup()
{
    if (m_DrillCount > 0)
        Report(m_ArmUnitDrillCallBack, m_DrillCount);
    MiniFramePopupBase::DestroyPopup();
}
