#include "Project/Popup/Army/ArmUnitProfilePopup/ArmUnitProfilePopup.h"

#include "Engine/Interface/Label.h"
#include "Project/Data/Army/ArmAttackData.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/WeaponData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Popup/Army/ArmyFigures.h"
#include "Project/Popup/Army/CountChoiceUI.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr int64_t COUNT_MAX = 999'999;
constexpr int64_t UNIT_COUNT_MAX = 999'999'999;

void ShowDetail(const View& view, const TerritoryData& holding, const ArmUnitData& unit)
{
    const LocalStringManager& texts = LocalStringMgr();
    const Ptr<ArmAttackData> attack = DM::Inst().GetArmAttackData(unit.m_AttackType);
    const auto [light, heavy, magic] = holding.GetUnitBuffArmorPoints(nullptr, unit, false);
    view.SetText("AttackTypeLabel",
                 texts.GetButtonString(Caption::ArmUnitAtkType,
                                       attack ? attack->AttackTypeName() : StringUtil::GetNoInfoSimbol()));
    view.SetText("HeavyArmorLabel",
                 texts.GetButtonString(Caption::ArmUnitHeavyDef, StringUtil::GetCountString(COUNT_MAX, heavy)));
    view.SetText("MagicArmorLabel",
                 texts.GetButtonString(Caption::ArmUnitMagicDef, StringUtil::GetCountString(COUNT_MAX, magic)));

    view.SetText("WeaponLabel", Caption::ArmUnitWeapon);
    view["Weapons"]->SetX(view.Get<Label>("WeaponLabel")->PrintedSize().x);
    view.Repeat("Weapon", unit.m_WeaponList.size(), {38, 0},
                [&](View icon, size_t index)
                {
                    const Ptr<WeaponData> weapon = DM::Inst().GetWeaponData(unit.m_WeaponList[index]);
                    icon.SetSprite("", weapon ? weapon->m_ProfileSpriteName : "");
                });
}

std::string GetConditionText(const TerritoryData& holding, const ArmUnitData& unit)
{
    const std::string buildings = StringUtil::GetReqBuildingString(holding, unit.m_ReqBuildingDict);
    const std::string arts = StringUtil::GetReqTechString(holding, unit.m_ReqTechDict, true);
    return buildings + (buildings.empty() || arts.empty() ? "" : StringUtil::GetLineFeedSimbol()) + arts;
}
} // namespace

void ArmUnitProfilePopup::InitScripts()
{
    m_TerritoryData = CurrTerritory();
    m_TerritoryData->ArmUnitCountUpdatedCallBack.Add(HANDLER(UpdateUIData));
    m_TerritoryData->BuildingCompleteCallBack.Add(HANDLER(UpdateUIData));
    m_TerritoryData->ResearchCompleteCallBack.Add(HANDLER(UpdateUIData));

    const View view = Contents();
    m_Count = view.Get<CountChoiceUI>("Count");
    view.SetText("TipLabel", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::ArmUnitProfilePopup, 0));
    view.OnTap("Dismiss", {this, [this] { ShowDismissal(true); }});
    view.OnTap("Cancel", {this, [this] { ShowDismissal(false); }});
    view.OnTap("OK", HANDLER(OfferDismissal));
    ShowDismissal(false);
    UpdateUIData();
    MiniFramePopupBase::InitScripts();
}

void ArmUnitProfilePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(m_SelectedArmUnitData->Name());
}

int64_t ArmUnitProfilePopup::Count() const
{
    // For wounded units, `m_SelectedArmCorpsData` may be out of date, so ask the holding for their number.
    if (m_ArmUnitDeleteType == GLEnum::ArmUnitDeleteType::InjuredUnit)
        return m_TerritoryData->GetArmUnitInjuredCount(m_SelectedArmUnitData->m_UnitType);
    return m_AdditionalCount +
           (m_SelectedArmCorpsData ? m_SelectedArmCorpsData->GetArmUnitCount(m_SelectedArmUnitData->m_UnitType) : 0);
}

void ArmUnitProfilePopup::UpdateUIData()
{
    const View view = Contents();
    const auto portrait = view.Get<PopupCommonArmUnitProfileUI>("Portrait");
    if (m_SelectedArmCorpsData || m_AdditionalCount > 0)
        portrait->SetData(m_SelectedArmUnitData, Count());
    else
        portrait->SetData(m_SelectedArmUnitData);
    ShowUnitValues(view["Values"], *m_TerritoryData, *m_SelectedArmUnitData, 1, COUNT_MAX);
    ShowDetail(view["Detail"], *m_TerritoryData, *m_SelectedArmUnitData);
    view.SetText("ConditionLabel", GetConditionText(*m_TerritoryData, *m_SelectedArmUnitData));
}

// ---- Dismissing units

void ArmUnitProfilePopup::ShowDismissal(bool isShown)
{
    const View view = Contents();
    view.Show("Dismissal", isShown);
    view.Show("Detail", !isShown);
    view.Show("Dismiss", m_ArmUnitDeleteType == GLEnum::ArmUnitDeleteType::InjuredUnit);
    if (isShown)
        m_Count->SetRange(0, Count(), 0);
}

void ArmUnitProfilePopup::OfferDismissal()
{
    const int64_t count = m_Count->Count();
    if (count > 0)
        Confirm(ArmUnitDeleteTitle,
                Words(ArmUnitDeleteMessage, m_SelectedArmUnitData->Name(),
                      StringUtil::GetCountString(UNIT_COUNT_MAX, count)),
                {this, [this, count] { DeleteArmUnit(count); }});
}

void ArmUnitProfilePopup::DeleteArmUnit(int64_t count)
{
    using Result = DeleteArmUnitCBData;
    const auto onDismissed = [this, count]
    {
        GL::Inst().ShowInstantMessage(Words(ArmUnitDeleteSucceedMessage, m_SelectedArmUnitData->Name(), count));
        HidePopup();
    };
    HttpNetMgr().DeleteArmUnit(m_ArmUnitDeleteType, m_SelectedArmUnitData->m_UnitType, count,
                               Reply(&Result::DeleteResCode)
                                   .Then({this, onDismissed})
                                   .Failed(HANDLER(HidePopup))
                                   .Invalid({Result::DELETE_FAIL_UNITCOUNT})
                                   .Invalid({Result::DELETE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine));
}
