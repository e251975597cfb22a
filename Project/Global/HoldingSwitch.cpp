#include "Project/Global/HoldingSwitch.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"
#include "Project/Scenes/KingdomScene/KingdomScene.h"

using GLEnum::SceneType;

namespace
{
constexpr float RETURN_SECONDS = 3;

bool IsInArmyBase()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    return holding && holding->IsArmyBase();
}

// Makes a holding the current one. After a failure, `failed` gets the `ResCode`.
void MakeCurrent(int64_t territoryID, Handler<> next, Handler<int> failed)
{
    if (const Ptr<TerritoryData> left = CurrTerritory())
        left->SendItemMoves();
    HttpNetMgr().SetCurrentTerritory(territoryID, Reply().Then(next).Failed(failed));
}

// Makes the holding that the player wants to visit the current one. If the request ends with the code FAIL, an alert is
// shown, and then the player goes to the primary holding, unless that is the one that couldn't be reached.
void Visit(int64_t territoryID, Handler<> next)
{
    const auto leadHome = [territoryID](int resCode)
    {
        if (resCode == CommonCBData::FAIL && territoryID != User().m_PrimaryTerritoryID)
            HoldingSwitch::GoToPrimary();
    };
    MakeCurrent(territoryID, next, leadHome);
}

// Called when the player can't stay in the current holding, because it is lost or can't be shown. The open map may then
// show another holding than the one where the player's orders would be carried out, so the player must not stay on it
// if the server refuses.
void LeaveFor(int64_t territoryID)
{
    MakeCurrent(territoryID, HoldingSwitch::RequestTerritoryInfo, HoldingSwitch::SignInIfRefused);
}

void EnterArmyBase()
{
    HttpNetMgr().ArmyBaseAddrInfo(CurrTerritory()->m_WorldID, -1,
                                  Reply(&ArmyBaseAddrInfoCBData::ArmyBaseInfoResCode)
                                      .Then([] { SceneMgr().Reload(SceneType::ArmyBaseScene); })
                                      .Otherwise(HoldingSwitch::LeaveArmyBase)
                                      .Failed(HoldingSwitch::SignInIfRefused));
}

void EnterHolding()
{
    IsInArmyBase() ? EnterArmyBase() : SceneMgr().Reload(SceneType::TerritoryScene);
}

// Whether the open map shows the current holding. It doesn't if a reply has just made another holding the current one.
bool IsCurrentHoldingShown()
{
    const Ref<MapScene> map = MapScene::Current();
    return map && map->Holding() == CurrTerritory();
}

// Called when the kingdom's map can't be opened. Opens the current holding if the open map shows another one.
void ShowCurrentHolding()
{
    if (!IsCurrentHoldingShown())
        EnterHolding();
}

bool IsOnAMap()
{
    return MapScene::Current() && SceneMgr().NextSceneType() == SceneType::None;
}

// Returns the callback for a request. If a map is open when the reply arrives, the callback calls `next`. Otherwise it
// calls `FollowServer`, which waits for a map and then sends all its requests again.
Reply<> ThenOnAMap(void (*next)())
{
    return Reply()
        .Behind(Cover::Quiet)
        .Then([next] { IsOnAMap() ? next() : HoldingSwitch::FollowServer(); })
        .Failed(HoldingSwitch::SignInIfRefused);
}

// The last step of `FollowServer`. Requests the player's quests, holdings, guild and marches. The reply about the
// marches also makes the open screens show the holding's new resources and units.
void TakeNews()
{
    HttpNetMgr().QuestList({});
    HttpNetMgr().TerritoryList({});
    Guilds().ReadMyGuild();
    if (!IsCurrentHoldingShown())
        return EnterHolding();
    MapScene::Current()->m_HoldingTries = 0;
    if (CurrTerritory()->IsShrine())
    {
        HttpNetMgr().ShrineQuestList({});
        HttpNetMgr().ShrineExplorationList(Reply().Behind(Cover::Quiet));
    }
    if (CurrTerritory()->IsArmyBase())
        HttpNetMgr().ArmyBaseAddrInfo(CurrTerritory()->m_WorldID, CurrTerritory()->m_TerritoryID, {});
    HttpNetMgr().KingdomActionCheck(Reply().Behind(Cover::Quiet), false);
}

// If the server can't describe the current holding, each "OK" only leads to the next alert. So the fourth try in a row
// goes back to the holding that the open map shows, the fifth goes home, and the sixth ends at the title.
void ReadHolding()
{
    const Ref<MapScene> map = MapScene::Current();
    const int tries = ++map->m_HoldingTries;
    if (tries < 4)
        HttpNetMgr().TerritoryInfoRefresh(ThenOnAMap(TakeNews));
    else if (tries < 6)
        LeaveFor(tries == 4 ? map->Holding()->m_TerritoryID : User().m_PrimaryTerritoryID);
    else
        SceneMgr().Reload(SceneType::LoginScene);
}

struct Reading
{
    RoutineHandle routine;
};

Routine ReadWhenAtRest()
{
    co_await Until(HoldingSwitch::IsMapAtRest);
    HttpNetMgr().UserInfoRefresh(ThenOnAMap(ReadHolding));
}

// The alert that takes the player to the primary holding when it closes.
struct Farewell
{
    Ref<AlertPopup> dialog;
};

Ref<AlertPopup> ShowFarewell(DisplayText title, DisplayText message)
{
    const Ref<AlertPopup> dialog = PopupMgr().ShowPopup<AlertPopup>();
    dialog->SetPopupType(AlertType::Alert);
    dialog->SetTitle(std::move(title));
    dialog->SetMessage(std::move(message));
    dialog->SetAlertPopupCallBack(HoldingSwitch::GoToPrimary);
    App().Single<Farewell>().dialog = dialog;
    return dialog;
}

// Called when the player seems to have lost access to the army base. If an alert already tells the player so
// (`Farewell`), nothing else is needed: when that alert closes, the player goes to the primary holding.
void FollowOutOfBase()
{
    if (!App().Single<Farewell>().dialog)
        HoldingSwitch::FollowServer();
}

void TellOfReport()
{
    GL::Inst().ShowAlertPopup(Message::ReportTitle, Message::ReportMessage,
                              [] { SceneMgr().Reload(SceneMgr().CurrSceneType()); });
}

const AtLaunch FOLLOW_THE_MODELS(
    []
    {
        MarchNews::Inst().SentHome.Add(LeaveFor);
        MarchNews::Inst().LeftBase.Add(FollowOutOfBase);
        HeroNews::Inst().AttrTransElsewhere.Add(HoldingSwitch::RequestSetCurrentTerritory);
    });
} // namespace

// ---- Entering, reloading and leaving holdings

void HoldingSwitch::RequestSetCurrentTerritory(int64_t territoryID)
{
    Visit(territoryID, RequestTerritoryInfo);
}

void HoldingSwitch::RequestSetCurrentArmyBase(int64_t territoryID)
{
    Visit(territoryID, RequestArmyBaseInfo);
}

void HoldingSwitch::GoToPrimary()
{
    LeaveFor(User().m_PrimaryTerritoryID);
}

void HoldingSwitch::LeaveArmyBase()
{
    GL::Inst().ShowNoResCodeAlertPopup(GoToPrimary);
}

void HoldingSwitch::SignInIfRefused(int resCode)
{
    // After FAIL, `Reply` calls `FollowServer`. NT_ALREADY doesn't come from the server.
    if (resCode != CommonCBData::FAIL && resCode != CommonCBData::NT_ALREADY)
        SceneMgr().Reload(SceneType::LoginScene);
}

void HoldingSwitch::RequestTerritoryInfo()
{
    HttpNetMgr().TerritoryInfo(Reply().Then(EnterHolding).Failed(SignInIfRefused));
}

void HoldingSwitch::RequestArmyBaseInfo()
{
    HttpNetMgr().ArmyBaseInfo(Reply(&ArmyBaseInfoCBData::ArmyBaseInfoResCode)
                                  .Then(EnterArmyBase)
                                  .Otherwise(LeaveArmyBase)
                                  .Failed(SignInIfRefused));
}

void HoldingSwitch::RefreshCurrTerritoryInfo()
{
    IsInArmyBase() ? RequestArmyBaseInfo() : RequestTerritoryInfo();
}

void HoldingSwitch::RequestTerritoryInfoForReport()
{
    HttpNetMgr().TerritoryInfo(Reply().Then(TellOfReport));
}

bool HoldingSwitch::IsMapAtRest()
{
    return IsOnAMap() && !GL::Inst().IsLoading();
}

void HoldingSwitch::FollowServer()
{
    RoutineHandle& reading = App().Single<Reading>().routine;
    reading.Stop();
    reading = StartRoutine(&SceneMgr(), ReadWhenAtRest());
}

void HoldingSwitch::LeaveLostShrine()
{
    const Ptr<UserInfoData> user = DM::Inst().UserInfoData();
    if (const Ptr<TerritoryData> holding = user ? user->CurrTerritoryData() : nullptr; holding && holding->IsShrine())
        GoToPrimary();
}

void HoldingSwitch::ReturnBaseAlert()
{
    const Ref<AlertPopup> dialog = ShowFarewell(Message::PrimaryReturn, Message::PrimaryReturnMsg);
    dialog->SetAutoConfirmSeconds(RETURN_SECONDS);
    dialog->SetConfirmType(AlertPopup::AutoConfirmType::OK);
}

void HoldingSwitch::TellOfLeaving()
{
    ShowFarewell(Message::GuildLeaveConfirmTitle, Message::GuildLeaveSuccessMessage);
}

// ---- Opening a kingdom's map

void HoldingSwitch::RequestTerritoryKingdomMap(const Ptr<KingdomLandData>& targetLandData)
{
    if (!targetLandData)
        return;
    const auto openMap = [targetLandData] { RequestTargetKingdomMap(targetLandData); };
    const auto readHolding = [openMap] { HttpNetMgr().TerritoryInfo(Reply().Then(openMap).Failed(SignInIfRefused)); };
    if (targetLandData->IsCurrentTerritory())
        readHolding();
    else
        HttpNetMgr().SetCurrentTerritory(targetLandData->m_TerritoryID, Reply().Then(readHolding));
}

void HoldingSwitch::RequestTargetKingdomMap(const Ptr<KingdomLandData>& targetLandData)
{
    if (!targetLandData)
        return;
    const KingdomHeader& kingdom = targetLandData->m_Kingdom;
    KingdomScene::GoKingdomScene(kingdom.m_WorldAddress, kingdom.m_KingdomAddress, targetLandData->m_LandIndex, false,
                                 ShowCurrentHolding);
}
