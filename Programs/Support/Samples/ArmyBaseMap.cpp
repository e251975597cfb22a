#include "Programs/Support/Samples.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Popup/ArmyBases/ArmyBaseInfoPopup/ArmyBaseInfoPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseIntroPopup/ArmyBaseIntroPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseSummaryPopup/ArmyBaseSummaryPopup.h"

namespace
{
template <class Popup>
void OfHomeWorld()
{
    const auto isAnswered = std::make_shared<bool>();
    HttpNetMgr().WorldKingdomList(0, 1, 0, [isAnswered] { *isAnswered = true; });
    while (!*isAnswered)
        App().Step(0);
    Samples::Show<Popup>().m_WorldData = DM::Inst().UserInfoData()->CurrWorldData();
}

// Until the veteran comes, nobody holds its capital.
const Samples::List ARMY_BASE_MAP({
    {"Popup/ArmyBaseIntroPopup", OfHomeWorld<ArmyBaseIntroPopup>, "veteran"},
    {"Popup/ArmyBaseSummaryPopup", OfHomeWorld<ArmyBaseSummaryPopup>, "veteran"},
    {"Popup/ArmyBaseSummaryPopup.Wild", OfHomeWorld<ArmyBaseSummaryPopup>, "settled"},
    {"Popup/ArmyBaseInfoPopup", OfHomeWorld<ArmyBaseInfoPopup>, "veteran"},
    {"Popup/ArmyBaseInfoPopup.Wild", OfHomeWorld<ArmyBaseInfoPopup>, "settled"},
});
} // namespace
