#include "Project/Popup/Army/MilitaryCorpsPopup/MilitaryCorpsPopup.h"

#include "Project/Data/Army/ArmPresetData.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitEdit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Popup/Army/ArmSettingPopup/ArmSettingPopup.h"
#include "Project/Popup/Army/ArmUnitDeployPopup/ArmUnitDeployPopup.h"
#include "Project/Popup/Army/ArmUnitGridUI.h"
#include "Project/Popup/Army/ArmyFigures.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreatePopup.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/Screen.h"

using enum Message;

void MilitaryCorpsPopup::InitDefaults()
{
    // While another popup of this class is open, this one can only be viewed. Saving here would change the numbers that
    // the other popup shows and sends.
    if (PopupMgr().IsExistPopup<MilitaryCorpsPopup>())
        m_EditMode = Mode::ViewOnly;
}

void MilitaryCorpsPopup::InitScripts()
{
    if (!m_TerritoryData)
        m_TerritoryData = CurrTerritory();
    if (m_EditMode == Mode::None)
        m_EditMode = m_TerritoryData->IsArmyBase() || !m_SelectedHeroData->IsHere() ? Mode::ViewOnly : Mode::Normal;
    m_Edit = MakePtr<ArmUnitEdit>(m_TerritoryData, m_SelectedHeroData, m_CommnaderHeroHiredID);
    m_ArmPresetData = MakePtr<ArmPresetData>();

    const View view = Contents();
    if (IsEditable())
        for (const char* units : {"Pool", "Assigned"})
            view.Get<ArmUnitGridUI>(units)->m_OnTap = HANDLER(ChooseCount);
    view.Show("Buttons", IsEditable());
    view.OnTap("AllSet", {this, [this] { Edit(&ArmUnitEdit::AssignAll); }});
    view.OnTap("Release", {this, [this] { Edit(&ArmUnitEdit::ReleaseAll); }});
    view.OnTap("Save", {this, [this] { ArmSettingPopup::AskName("", HANDLER(SavePreset)); }});
    view.OnTap("List", HANDLER(ShowPresets));
    view.OnTap("Corps", HANDLER(ShowCorps));
    view.OnTap("OK", HANDLER(OnOKBtnClick));
    OnHeroesChanged();

    m_TerritoryData->HeroDataUpdatedCallBack.Add(HANDLER(OnHeroesChanged));
    m_TerritoryData->ArmUnitCountUpdatedCallBack.Add(HANDLER(OnUnitsChanged));
    m_TerritoryData->HeroStatResetCallBack.Add(HANDLER(DrawHero));
    MainFramePopupBase::InitScripts();
}

void MilitaryCorpsPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::MilitaryCorpsPopup);
    if (!IsEditable())
        m_CommonFrameUI->SetTitle(DisplayText(Caption::ArmInfoView));
    SetActiveTip(false);
}

bool MilitaryCorpsPopup::CanArmSet() const
{
    return m_TerritoryData->CanHeroSetArmunit(m_SelectedHeroData->m_HiredID);
}

// ---- Drawing the hero and the units

void MilitaryCorpsPopup::Redraw()
{
    const View view = Contents();
    const Ptr<ArmCorpsData> pool = m_Edit->GetArmUnitList();
    const Ptr<ArmCorpsData> assigned = m_Edit->GetHeroArmUnitList();
    view.Get<ArmUnitGridUI>("Pool")->SetData(pool);
    view.Get<CommonListUI>("Pool")->ShowEmptyMessage(pool->m_ArmUnitDict.IsEmpty(), NoInfoArmUnitMessage);
    view.Get<ArmUnitGridUI>("Assigned")->SetData(assigned);
    view.Show("AllSet", !pool->m_ArmUnitDict.IsEmpty());
    view.Show("Release", !assigned->m_ArmUnitDict.IsEmpty());
    ShowSectionTotals(view["Totals"], *assigned);
    DrawHero();
}

void MilitaryCorpsPopup::DrawHero()
{
    ShowHeroArmy(View(m_PopupPanelObj)["Hero"], m_Edit->Hero(),
                 {m_Edit->AttackPoint(), m_Edit->MovingPoint(), m_Edit->GetHeroArmUnitList()->GetAllArmUnitCount()});
}

void MilitaryCorpsPopup::OnHeroesChanged()
{
    if (IsEditable() && HeroViews::HasLeft(m_SelectedHeroData))
        return Dismiss();
    const View view = Contents();
    const bool isInCorps = m_TerritoryData->IsHeroCorpsData(m_SelectedHeroData->m_HiredID);
    view.Show("Corps", isInCorps || m_TerritoryData->CanCreateCorps());
    view.SetText("Corps", isInCorps ? Caption::EditCorps : Caption::CreateCorps);
    view.Show("NoticeLabel", IsEditable() && !CanArmSet());
    OnUnitsChanged();
}

// While the player has unsaved changes, the shown numbers stay as they are.
void MilitaryCorpsPopup::OnUnitsChanged()
{
    if (!m_Edit->IsChangeData() && !IsPopupClosed())
        Redraw();
}

// ---- Changing the hero's units

void MilitaryCorpsPopup::Edit(const std::function<void(ArmUnitEdit&)>& change)
{
    change(*m_Edit);
    Redraw();
}

void MilitaryCorpsPopup::ChooseCount(const Ptr<ArmUnitData>& unit)
{
    const auto deploy = [this, unit](int64_t count)
    {
        if (CanArmSet())
            Edit([&](ArmUnitEdit& edit) { edit.SetHeroCount(unit->m_UnitType, count); });
        else if (count != m_Edit->HeroCount(unit->m_UnitType))
            TellUnitsAreFixed();
    };
    const auto popup = PopupMgr().ShowPopup<ArmUnitDeployPopup>();
    popup->m_Edit = m_Edit;
    popup->m_SelectedArmUnitData = unit;
    popup->m_ArmUnitDeployCallBack = {this, deploy};
}

// ---- Saving and choosing unit presets

void MilitaryCorpsPopup::SavePreset(const std::string& name)
{
    if (m_ArmPresetData->SetArmPreset(name, m_Edit->GetHeroArmUnitList()->m_ArmUnitDict))
        GL::Inst().ShowInstantMessage(ArmPresetSaveSuccess);
    else
        GL::Inst().ShowAlertPopup(ArmPreset, ArmPresetSaveFail);
}

void MilitaryCorpsPopup::ShowPresets()
{
    const auto popup = PopupMgr().ShowPopup<ArmSettingPopup>();
    popup->m_ArmPresetData = m_ArmPresetData;
    popup->m_OnPresetSelectCallBack = {this, [this](const ArmPresetData::Units& units)
                                       { Edit([&](ArmUnitEdit& edit) { edit.ApplyPreset(units); }); }};
}

// ---- Opening the hero's corps

void MilitaryCorpsPopup::ShowCorps()
{
    const auto popup = PopupMgr().ShowPopup<CorpsCreatePopup>();
    popup->m_HeroCorpsData = m_TerritoryData->GetHeroCorpsData(m_SelectedHeroData->m_HiredID);
    popup->m_CorpsMasterHeroUnitData = m_Edit->Hero();
    popup->SetDestroyCallBack({this, [this, before = m_Edit->Hero()->m_ArmCorpsData.m_ArmUnitDict]
                               { Edit([&](ArmUnitEdit& edit) { edit.KeepHandedOver(before); }); }});
}

// ---- Saving the hero's units

void MilitaryCorpsPopup::OnOKBtnClick()
{
    if (!m_Edit->IsChangeData())
        HidePopup();
    else if (CanArmSet())
        SaveHeroArmUnitData();
    else
        TellUnitsAreFixed();
}

void MilitaryCorpsPopup::TellUnitsAreFixed()
{
    GL::Inst().ShowAlertPopup(InvalidTargetTitle, HeroCorpsArmunitOnlyCommander);
}

void MilitaryCorpsPopup::HidePopup()
{
    if (!m_Edit || !m_Edit->IsChangeData() || IsPopupClosed())
        return MainFramePopupBase::HidePopup();
    GL::Inst().ShowConfirmPopup(DeployMilitaryCorpsTitle, DeployMilitaryCorpsMessage,
                                {this, [this](bool saves) { saves ? SaveHeroArmUnitData() : Dismiss(); }});
}

void MilitaryCorpsPopup::SaveHeroArmUnitData()
{
    using Result = DeployHeroArmUnitListCBData;
    HttpNetMgr().DeployHeroArmUnitList(
        m_SelectedHeroData->m_HiredID, m_Edit->GetHeroArmUnitList()->m_ArmUnitDict, m_Edit->GetUnsetUnitList(),
        Reply(&Result::DeployResCode)
            .Then(HANDLER(OnSaved))
            .Invalid({Result::DEPLOY_FAIL_UNITCOUNT, Result::DEPLOY_FAIL_INVALIDHERO})
            .Alert(Result::DEPLOY_FAIL_CORPSNOTCOMMANDERHERO, InvalidTargetTitle, HeroCorpsArmunitOnlyCommander));
}

void MilitaryCorpsPopup::OnSaved()
{
    Dismiss();
    GL::Inst().ShowInstantMessage(DeployMilitaryCorpsSuccess);
}
