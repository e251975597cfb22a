#include "Programs/Support/Samples.h"

#include "Engine/Scene/Application.h"
#include "LocalServer/Server.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/Player.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Popup/Town/BuffInfoPopup/BuffInfoPopup.h"
#include "Project/Popup/Town/ResourceInfoPopup/ResourceInfoPopup.h"
#include "Project/Scenes/MainUI/FeedbackUI.h"
#include "Project/Scenes/MainUI/MainTitleUI.h"
#include "Project/Scenes/MainUI/MainUIManager.h"

using GLEnum::BuffEffectType;
using GLEnum::BuffInfoType;

namespace
{
// Previews the first technology that has this effect.
std::function<void()> Preview(BuffInfoType layout, BuffEffectType effect, int level = 1)
{
    return [=]
    {
        const Ptr<TerritoryData> holding = CurrTerritory();
        BuffInfoPopup& popup = Samples::Show<BuffInfoPopup>();
        popup.m_BuffInfoType = layout;
        popup.m_TechData = DM::Inst().GetTechList(effect).at(0);
        popup.m_CurTechLevel = level;
        popup.m_ArmUnitTechBuffData = holding->GetTechArmSectionEffect(*popup.m_TechData, level);
    };
}

void ShowTitleAndArrows()
{
    MainUIManager& display = MainUIManager::Inst();
    display.Part<MainTitleUI>()->ShowTitle("Jing Province", "Tax Rate : 5%");
    for (const MapArrow arrow : {MapArrow::Left, MapArrow::Right, MapArrow::Top, MapArrow::Bottom})
        display.ShowArrow(arrow, true);
}

void ShowArmyBase()
{
    int64_t baseID = 0;
    LocalServing::TheServer().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            for (const auto& [id, holding] : seat.realm.Holdings)
                if (holding.OwnerID == seat.lord.ID && holding.Kind == GLEnum::KingdomLandType::ArmyBaseCapital)
                    baseID = id;
        });
    HoldingSwitch::RequestSetCurrentArmyBase(baseID);
    Player().Until("LandProfileUI");
}

void ShowReport()
{
    FeedbackMgr().UpdateReportData(4, 12345, 1);
    App().StepFor(1);
}

const Samples::List MAIN_SCREEN({
    {"UI/MainUIPanel.World", ShowTitleAndArrows, "veteran"},
    {"UI/MainUIPanel.ArmyBase", ShowArmyBase, "veteran"},
    {"UI/FeedbackUI.Banner", [] { FeedbackMgr().ShowFeedbackPatrolUI(); }, "veteran"},
    {"UI/FeedbackUI.Report", ShowReport, "veteran"},
    {"Popup/ResourceInfoPopup", Samples::Show<ResourceInfoPopup>, "veteran"},
    {"Popup/BuffInfoPopup", Preview(BuffInfoType::DomesticBuff, BuffEffectType::IncreasingResGold), "veteran"},
    {"Popup/BuffInfoPopup.Limits", Preview(BuffInfoType::DomesticSubBuff, BuffEffectType::SettlementMaxCount),
     "veteran"},
    {"Popup/BuffInfoPopup.Units", Preview(BuffInfoType::ArmUnitBuff, BuffEffectType::IncreasingATKPoint), "veteran"},
    {"Popup/BuffInfoPopup.Text", Preview(BuffInfoType::EtcBuff, BuffEffectType::IntelligencePoint, 0), "veteran"},
});
} // namespace
