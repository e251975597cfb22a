#include "Programs/Support/Samples.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Popup/ArmyBases/ArmyBaseActionPopup/ArmyBaseActionPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseActionResPopup/ArmyBaseActionResPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseInfoPopup/ArmyBaseInfoPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseIntroPopup/ArmyBaseIntroPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseLandInfoPopup/ArmyBaseLandInfoPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseLordSelectPopup/ArmyBaseLordSelectPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseSummaryPopup/ArmyBaseSummaryPopup.h"
#include "Project/Popup/Lands/TerritoryListPopup/TerritoryListPopup.h"

using GLEnum::KingdomActionType;
using Samples::Show;

namespace
{
// The IDs of three lands on the map of army bases.
constexpr int CAPITAL = 1, RIVALS_STRONGHOLD = 2, WILD_LAND = 7;

void Await(const std::function<void(NetCallBack)>& ask)
{
    const auto isAnswered = std::make_shared<bool>();
    ask([isAnswered] { *isAnswered = true; });
    while (!*isAnswered)
        App().Step(0);
}

template <class Popup>
void OfHomeWorld()
{
    Await([](NetCallBack done) { HttpNetMgr().WorldKingdomList(0, 1, 0, done); });
    Show<Popup>().m_WorldData = User().CurrWorldData();
}

Ptr<ArmyBaseLandData> Base(int landID)
{
    Await([](NetCallBack done) { HttpNetMgr().ArmyBaseAddrInfo(0, -1, done); });
    return User().m_ArmyBaseData->GetArmyBaseData(0, landID);
}

std::function<void()> InTheCapital(std::function<void()> open)
{
    return [open]
    {
        Await([id = Base(CAPITAL)->m_TerritoryID](NetCallBack done) { HttpNetMgr().SetCurrentTerritory(id, done); });
        Await([](NetCallBack done) { HttpNetMgr().ArmyBaseInfo(done); });
        open();
    };
}

template <int LAND>
void LandInfo()
{
    const Ptr<ArmyBaseLandData> land = Base(LAND);
    Show<ArmyBaseLandInfoPopup>().m_ArmyBaseLandData = land;
}

void SetUpAttack()
{
    ArmyBaseActionPopup::Show(Base(WILD_LAND), KingdomActionType::BaseAttack);
}

void Supply()
{
    const Ptr<TerritoryData> town = CurrTerritory();
    const MutablePtr<KingdomActionReqData> march = MakePtr<KingdomActionReqData>();
    Edit(march)->m_ActionType = KingdomActionType::BaseConvoy;
    Edit(march)->m_TargetLandData = Base(CAPITAL);
    Edit(march)->SetStartTerritory(town);
    Edit(march)->RegisterCorpsHero(town->GetTerritoryCorpsCommanderDataList(false).at(0));
    Edit(march)->m_WoodCount = 1200;
    Show<ArmyBaseActionResPopup>().m_ActionReqData = march;
}

// The entries named "Wild" show a region whose capital nobody holds yet.
const Samples::List ARMY_BASE({
    {"Popup/ArmyBaseIntroPopup", OfHomeWorld<ArmyBaseIntroPopup>, "veteran"},
    {"Popup/ArmyBaseSummaryPopup", OfHomeWorld<ArmyBaseSummaryPopup>, "veteran"},
    {"Popup/ArmyBaseSummaryPopup.Wild", OfHomeWorld<ArmyBaseSummaryPopup>, "settled"},
    {"Popup/ArmyBaseInfoPopup", OfHomeWorld<ArmyBaseInfoPopup>, "veteran"},
    {"Popup/ArmyBaseInfoPopup.Wild", OfHomeWorld<ArmyBaseInfoPopup>, "settled"},
    {"Popup/ArmyBaseLandInfoPopup", InTheCapital(LandInfo<CAPITAL>), "veteran"},
    {"Popup/ArmyBaseLandInfoPopup.FromTown", LandInfo<CAPITAL>, "veteran"},
    {"Popup/ArmyBaseLandInfoPopup.Rival", LandInfo<RIVALS_STRONGHOLD>, "veteran"},
    {"Popup/ArmyBaseLandInfoPopup.OutOfReach", InTheCapital(LandInfo<16>), "veteran"},
    {"Popup/KingdomActionPopup.ArmyBase", InTheCapital(SetUpAttack), "veteran"},
    {"Popup/ArmyBaseActionResPopup", Supply, "veteran"},
    {"Popup/ArmyBaseLordSelectPopup", InTheCapital(Show<ArmyBaseLordSelectPopup>), "veteran"},
    {"Popup/TerritoryListPopup.ArmyBases", InTheCapital(Show<TerritoryListPopup>), "veteran"},
});
} // namespace
