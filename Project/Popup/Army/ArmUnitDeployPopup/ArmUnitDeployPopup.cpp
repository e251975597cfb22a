#include "Project/Popup/Army/ArmUnitDeployPopup/ArmUnitDeployPopup.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitEdit.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Popup/Army/ArmyFigures.h"
#include "Project/Popup/Army/CountChoiceUI.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"

namespace
{
constexpr int64_t COUNT_MAX_PROP = 9'999'999'999;
}

void ArmUnitDeployPopup::InitScripts()
{
    const View view = Contents();
    view.SetText("MessageLabel", m_SelectedArmUnitData->Name() + " " + DisplayText(Message::DoDeployment));
    view.Get<PopupCommonArmUnitProfileUI>("Portrait")->OpenProfileOnTap();
    view.OnTap("OK", {this, [this] { OnDeployClick(m_Count->Count()); }});
    view.OnTap("Cancel", {this, [this] { OnDeployClick(0); }});

    m_Count = view.Get<CountChoiceUI>("Count");
    m_Count->m_OnChange = HANDLER(Draw);
    m_Count->SetRange(0, MaxCount(), m_Edit->HeroCount(m_SelectedArmUnitData->m_UnitType));
    m_Edit->Holding().ArmUnitCountUpdatedCallBack.Add({this, [this] { m_Count->SetMost(MaxCount()); }});
    MiniFramePopupBase::InitScripts();
}

void ArmUnitDeployPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ArmUnitDeployPopup);
}

int64_t ArmUnitDeployPopup::MaxCount() const
{
    return m_Edit->MaxCount(m_SelectedArmUnitData->m_UnitType);
}

// `count` is how many units the hero would have. The portrait shows how many would remain in the holding's pool.
void ArmUnitDeployPopup::Draw(int64_t count)
{
    const View view = Contents();
    view.Get<PopupCommonArmUnitProfileUI>("Portrait")->SetData(m_SelectedArmUnitData, MaxCount() - count);
    ShowUnitValues(view["Values"], m_Edit->Holding(), *m_SelectedArmUnitData, count, COUNT_MAX_PROP);
}

void ArmUnitDeployPopup::OnDeployClick(int64_t count)
{
    m_DeployCount = count;
    HidePopup();
}

void ArmUnitDeployPopup::DestroyPopup()
{
    if (m_DeployCount)
        Report(m_ArmUnitDeployCallBack, *m_DeployCount);
    MiniFramePopupBase::DestroyPopup();
}
