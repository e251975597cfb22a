#include "Programs/Support/Samples.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/DM.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Town/BuffInfoPopup/BuffInfoPopup.h"
#include "Project/Popup/Town/ResourceInfoPopup/ResourceInfoPopup.h"
#include "Project/Scenes/MainUI/FeedbackUI.h"
#include "Project/Scenes/MainUI/MainTitleUI.h"
#include "Project/Scenes/MainUI/MainUIManager.h"

using GLEnum::BuffEffectType;
using GLEnum::BuffInfoType;

namespace
{
// Of the first technology that has this effect.
std::function<void()> Preview(BuffInfoType layout, BuffEffectType effect)
{
    return [=]
    {
        const Ptr<TerritoryData> holding = DM::Inst().UserInfoData()->CurrTerritoryData();
        BuffInfoPopup& popup = Samples::Show<BuffInfoPopup>();
        popup.m_BuffInfoType = layout;
        popup.m_TechData = DM::Inst().GetTechList(effect).at(0);
        popup.m_CurTechLevel = 1;
        popup.m_ArmUnitTechBuffData = holding->GetTechArmSectionEffect(*popup.m_TechData, 1);
    };
}

void ShowTitleAndArrows()
{
    MainUIManager& display = MainUIManager::Inst();
    display.Part<MainTitleUI>()->ShowTitle("Jing Province", "Tax Rate : 5%");
    for (const MapArrow arrow : {MapArrow::Left, MapArrow::Right, MapArrow::Top, MapArrow::Bottom})
        display.ShowArrow(arrow, true);
}

void ShowReport()
{
    FeedbackMgr().UpdateReportData(4, 12345, 1);
    App().StepFor(1);
}

const Samples::List MAIN_SCREEN({
    {"UI/MainUIPanel.World", ShowTitleAndArrows, "veteran"},
    {"UI/FeedbackUI.Banner", [] { FeedbackMgr().ShowFeedbackPatrolUI(); }, "veteran"},
    {"UI/FeedbackUI.Report", ShowReport, "veteran"},
    {"Popup/ResourceInfoPopup", Samples::Show<ResourceInfoPopup>, "veteran"},
    {"Popup/BuffInfoPopup", Preview(BuffInfoType::DomesticBuff, BuffEffectType::IncreasingResGold), "veteran"},
    {"Popup/BuffInfoPopup.Limits", Preview(BuffInfoType::DomesticSubBuff, BuffEffectType::SettlementMaxCount),
     "veteran"},
    {"Popup/BuffInfoPopup.Units", Preview(BuffInfoType::ArmUnitBuff, BuffEffectType::IncreasingATKPoint), "veteran"},
    {"Popup/BuffInfoPopup.Text", Preview(BuffInfoType::EtcBuff, BuffEffectType::IncreasingResGold), "veteran"},
});
} // namespace
