#include "Project/Popup/Town/TechProfilePopup/TechProfilePopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/LaboratoryInfoPopup/LaboratoryTechItemUI.h"

using enum Message;

namespace
{
constexpr int DOWNGRADABLE_TECH_TYPE = 3021;
}

void TechProfilePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::TechProfilePopup);
    View(m_PopupPanelObj).On(ButtonTrigger::OnClick, "HideUI", HANDLER(OnHideBGClick));
    View(m_PopupPanelObj).OnTap("LevelDown", HANDLER(OnLevelDownClick));
    m_CurrentTerritoryData = CurrTerritory();
    m_CurrentTerritoryData->ResearchCompleteCallBack.Add(HANDLER(UpdateUIData));
    DM::Inst().TechInactiveChangedCallBack.Add(HANDLER(UpdateUIData));
    UpdateUIData();
}

void TechProfilePopup::UpdateUIData()
{
    const TechnologyData& tech = *m_SelectedTechData;
    const TerritoryData& holding = *m_CurrentTerritoryData;
    const int level = holding.GetTechnologyLevel(tech.m_TechnologyType);
    const Ptr<TechResearchData> research = holding.GetResearchData(tech.m_TechnologyType);
    const std::string conditions = StringUtil::GetReqTechString(holding, tech.m_ReqTechDict, true);

    const View view = m_PopupPanelObj;
    view.Get<PopupCommonTechProfileUI>("ProfileUI")->SetData(m_SelectedTechData);
    view.SetText("BuffInfoUI/Title", level >= tech.m_MaxLevel ? Caption::TechnologyBuff : Caption::Effect);
    view.SetText("InfoLabel", TechEffectText(tech, level));
    view.SetText("DescLabel", tech.Description());
    view.SetText("MaxLevelLabel", Words(MaxLevelResearchDesc, tech.m_MaxLevel));
    view.SetText("ConditionLabel", conditions.empty() ? DisplayText(Caption::NullTextMark) : conditions);
    view.Show("HideUI/Tick", DM::Inst().GetTechnologyInactvie(tech.m_TechnologyType));
    view.Show("LevelDown", tech.m_TechnologyType == DOWNGRADABLE_TECH_TYPE && level > 0 &&
                               (!research || research->RemainingSeconds() == 0));
}

void TechProfilePopup::OnHideBGClick()
{
    HttpNetMgr().TechInactivate(m_SelectedTechData->m_TechnologyType,
                                Reply(&CommonCBData::ResCode).Behind(Cover::Quiet));
}

void TechProfilePopup::OnLevelDownClick()
{
    Confirm(DownTechConfirmTitle, DownTechConfirmMessage,
            {this, [this] { Confirm(DownTechConfirmTitle, DownTechFinalConfirmMessage, HANDLER(LowerLevel)); }});
}

void TechProfilePopup::LowerLevel()
{
    using Result = DowngradeTechCBData;
    HttpNetMgr().DowngradeTech(m_SelectedTechData->m_TechnologyType,
                               Reply(&Result::DowngradeResCode).Invalid({Result::DOWN_FAIL_INVALIDTARGET}));
}
