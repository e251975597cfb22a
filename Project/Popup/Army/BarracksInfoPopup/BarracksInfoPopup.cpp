#include "Project/Popup/Army/BarracksInfoPopup/BarracksInfoPopup.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Popup/Army/ArmUnitDrillPopup/ArmUnitDrillPopup.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Common/TimedTaskUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;
using enum Message;

namespace
{
class BarracksArmItemUI : public RecyclerRow<ArmUnitData>
{
public:
    Ptr<TerritoryData> m_TerritoryData;
    Handler<const Ptr<ArmUnitData>&> m_OnDrill;
    Handler<> m_OnDrillEnd;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        m_Portrait = view.Get<PopupCommonArmUnitProfileUI>("Portrait");
        m_Portrait->OpenProfileOnTap();
        m_Task = view.Get<TimedTaskUI>("Task");
        m_Task->m_OnEnd = m_OnDrillEnd;
        view.OnTap("Drill", {this, [this] { m_OnDrill(m_Data); }});
        view.OnTap("Lack", {this, [this] { m_Portrait->ShowProfilePopup(); }});
    }

    void SetUIData() override
    {
        const View view = Node();
        const bool isBusy = m_Task->SetData(m_TerritoryData->GetArmUnitDrillData(m_Data->m_UnitType));
        const bool canDrill = m_TerritoryData->CheckCanDrillArmUnit(*m_Data);
        m_Portrait->SetData(m_Data, m_TerritoryData);
        view.SetSprite("BGSprite", isBusy ? "Row_Busy" : "Row");
        view.SetText("DescLabel", isBusy ? "" : m_Data->Description());
        view.Show("Drill", !isBusy && canDrill);
        view.Show("Lack", !isBusy && !canDrill);
    }

    Ref<PopupCommonArmUnitProfileUI> m_Portrait;
    Ref<TimedTaskUI> m_Task;
};
} // namespace

BarracksInfoPopup::BarracksInfoPopup()
    : BuildingInfoPopupBase(PopupType::BarracksInfoPopup, int(BarracksInfoType::Count))
{
}

void BarracksInfoPopup::InitScripts()
{
    m_TerritoryData = CurrTerritory();
    m_BuildingType = m_SelectedLandData->m_BuildingData->m_BuildingType;
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ContentsUI/ListUI"], NoDrillableArmUnit);
    m_TerritoryData->ArmUnitCountUpdatedCallBack.Add(HANDLER(UpdateItemUIStates));
    m_TerritoryData->BuildingCompleteCallBack.Add(HANDLER(UpdateItemUIStates));
    m_TerritoryData->ResearchCompleteCallBack.Add(HANDLER(UpdateItemUIStates));
    BuildingInfoPopupBase::InitScripts();
}

// The order of the units is set only here, so that a row doesn't move when its drill begins or ends.
void BarracksInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    m_Units = DM::Inst().GetArmUnitList(m_BuildingType);
    m_List->Clear();
    UpdateItemUIStates();
}

void BarracksInfoPopup::UpdateItemUIStates()
{
    if (ActiveTab() == STATE_TAB)
        return;
    std::vector<Ptr<ArmUnitData>> units = m_Units;
    std::erase_if(units,
                  [this](const Ptr<ArmUnitData>& unit)
                  {
                      const Ptr<ArmUnitDrillData> drill = m_TerritoryData->GetArmUnitDrillData(unit->m_UnitType);
                      return !(drill && drill->IsRunning()) && !m_TerritoryData->CheckCanViewDrillArmUnit(*unit);
                  });
    m_List->Show<BarracksArmItemUI>("BarracksArmItemUI", units,
                                    [this](BarracksArmItemUI& row)
                                    {
                                        row.m_TerritoryData = m_TerritoryData;
                                        row.m_OnDrill = HANDLER(ChooseCount);
                                        row.m_OnDrillEnd = HANDLER(UpdateItemUIStates);
                                    });
}

// ---- Starting a drill

bool BarracksInfoPopup::HasFreeLine() const
{
    return m_TerritoryData->CheckArmUnitDrillLineCount(m_BuildingType, false);
}

void BarracksInfoPopup::ChooseCount(const Ptr<ArmUnitData>& unit)
{
    if (!HasFreeLine())
        return GL::Inst().ShowExceedLineCountConfirmPopup(ExceedArmUnitDrillLineConfirmTitle,
                                                          ExceedArmUnitDrillLineConfirmMessage);
    const auto popup = PopupMgr().ShowPopup<ArmUnitDrillPopup>();
    popup->m_ArmUnitData = unit;
    popup->m_ArmUnitDrillCallBack = {this, [this, unit](int64_t count) { StartArmUnitDrill(*unit, count); }};
}

void BarracksInfoPopup::StartArmUnitDrill(const ArmUnitData& unit, int64_t count)
{
    if (!HasFreeLine())
        return GL::Inst().ShowAlertPopup(ExceedArmUnitDrillLineTitle, ExceedArmUnitDrillLineMessage);
    using Result = StartArmUnitDrillCBData;
    HttpNetMgr().StartArmUnitDrill(
        unit.m_UnitType, count,
        Reply(&Result::DrillResCode)
            .Then(HANDLER(Shout))
            .Alert(Result::DRILL_FAIL_RESCOUNT, LackResourcesTitle, LackResourcesMessage)
            .Alert(Result::DRILL_FAIL_CONDITION, LackConditionsTitle, LackConditionsMessage)
            .Alert(Result::DRILL_FAIL_LIMITCOUNT, ExceedArmUnitDrillLineTitle, ExceedArmUnitDrillLineMessage)
            .Alert(Result::DRILL_FAIL_ALREADY, AlreadyExistedTitle, AlreadyExistedMessage)
            .Invalid({Result::DRILL_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine));
}

void BarracksInfoPopup::Shout() const
{
    if (!Config().VoiceEffectOn())
        return;
    if (m_TerritoryData->IsShrine())
        SoundMgr().PlaySceneSound(SoundPlayType::OneShot, ShrineSceneSound::EFM_Drill_SH_01,
                                  ShrineSceneSound::EFM_Drill_SH_02);
    else
        SoundMgr().PlaySceneSound(SoundPlayType::OneShot, TerritorySceneSound::EFM_Drill_01,
                                  TerritorySceneSound::EFM_Drill_02);
}
