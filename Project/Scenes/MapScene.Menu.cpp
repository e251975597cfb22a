#include "Project/Scenes/MapScene.h"

#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/GLEnum/MainScreen.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Popup/Army/MilitaryPopup/MilitaryPopup.h"
#include "Project/Popup/Community/RankingListPopup/RankingListPopup.h"
#include "Project/Popup/Guild/GuildListPopup/GuildListPopup.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"
#include "Project/Popup/Lands/TerritoryListPopup/TerritoryListPopup.h"
#include "Project/Popup/Options/GameOptionPopup/GameOptionPopup.h"
#include "Project/Popup/Quests/CollectionPopup/CollectionPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/ShopItemListPopup/ShopItemListPopup.h"
#include "Project/Popup/Trade/DiplomacyPopup/DiplomacyPopup.h"

using GLEnum::MainButtonType;
using GLEnum::SceneType;

namespace
{
constexpr int KINGDOMCOUNT_PER_PAGE = 32;

Handler<> Enter(SceneType type)
{
    return [type] { SceneMgr().Reload(type); };
}

void AskForKingdom(int64_t kingdomID)
{
    HttpNetMgr().KingdomInfo(kingdomID, Reply().Then(Enter(SceneType::KingdomScene)));
}

void AskForWorld(int worldID, int64_t kingdomAddress)
{
    HttpNetMgr().WorldKingdomList(worldID, KINGDOMCOUNT_PER_PAGE, kingdomAddress / KINGDOMCOUNT_PER_PAGE,
                                  Reply().Then(Enter(SceneType::WorldScene)));
}

void ShowGuildPopup()
{
    PopupMgr().ShowPopup<GuildListPopup>();
}
} // namespace

// ---- Menu buttons

void MapScene::OnMainButtonClick(MainButtonType button)
{
    if (IsFadeOut())
        return;
    if (const Handler<> action = ActionOf(button))
    {
        PlayButtonSound();
        action();
    }
}

// Empty for a button that does nothing on this map, and so makes no sound.
Handler<> MapScene::ActionOf(MainButtonType button)
{
    switch (button)
    {
    case MainButtonType::Kingdom: return KingdomButtonAction();
    case MainButtonType::World: return WorldButtonAction();
    case MainButtonType::Building: return HANDLER(OnBtnBuildingClick);
    case MainButtonType::Territory: return [] { PopupMgr().ShowPopup<TerritoryListPopup>(); };
    case MainButtonType::Hero: return [] { HeroActionPopup::Show(); };
    case MainButtonType::Military: return [] { PopupMgr().ShowPopup<MilitaryPopup>(); };
    case MainButtonType::Trade: return [] { PopupMgr().ShowPopup<DiplomacyPopup>(); };
    case MainButtonType::Guild: return [] { PastTheBeginnersGate(ShowGuildPopup); };
    case MainButtonType::Ranking: return [] { PopupMgr().ShowPopup<RankingListPopup>(); };
    case MainButtonType::Collection: return [] { PopupMgr().ShowPopup<CollectionPopup>(); };
    case MainButtonType::Shop: return [] { PopupMgr().ShowPopup<ShopItemListPopup>(); };
    case MainButtonType::Option: return [] { PopupMgr().ShowPopup<GameOptionPopup>(); };
    case MainButtonType::Quick: return [] { GL::Inst().ShowUnderConstPopup("퀵슬롯"); };
    default: return {};
    }
}

// The kingdom button opens the map on which the player's holding lies.
Handler<> MapScene::KingdomButtonAction()
{
    const SceneType scene = SceneMgr().CurrSceneType();
    if (scene == SceneType::ArmyBaseScene)
        return {};
    if (m_TerritoryData->IsArmyBase())
        return [this] { GoToArmyBases(m_TerritoryData->m_WorldID); };
    if (scene == SceneType::KingdomScene && User().m_CurrKingdomID == m_TerritoryData->m_KingdomID)
        return {};
    return [this] { GoToKingdom(m_TerritoryData->m_KingdomID); };
}

// The world button opens the world to which the current map belongs.
Handler<> MapScene::WorldButtonAction()
{
    const auto to = [this](int worldID, int64_t address) { return [=, this] { GoToWorld(worldID, address); }; };
    switch (SceneMgr().CurrSceneType())
    {
    case SceneType::WorldScene: return {};
    case SceneType::KingdomScene:
        if (const Ptr<KingdomData> kingdom = User().CurrKingdomData())
            return to(kingdom->m_WorldID, kingdom->m_KingdomAddress);
        return {};
    case SceneType::ArmyBaseScene:
        if (const Ptr<ArmyBaseLandData> capital = User().m_ArmyBaseData->m_CapitalLandData)
            return to(capital->WorldID(), 0);
        return {};
    default: return to(m_TerritoryData->m_WorldID, m_TerritoryData->m_KingdomAddress);
    }
}

void MapScene::OfferUndeliveredPurchase()
{
    if (Config().IsPurchaseData() && Build::ClientMarket() != GLEnum::MarketType::None)
        PopupMgr().EnqueuePopup<ShopItemListPopup>(); // its first tab offers the purchase
}

// ---- Going to other maps

// The server decides when a player leaves the beginners' kingdom, so ask it before turning the player away.
void MapScene::PastTheBeginnersGate(Handler<> go)
{
    if (!User().IsBeginnerKingdom())
        return go();
    const auto check = [go]
    {
        if (User().CanGoingWorld())
            go();
    };
    HttpNetMgr().CheckTerrKingdomType(Reply().Then({go.Owner(), check}));
}

void MapScene::GoToKingdom(int64_t kingdomID)
{
    if (User().IsBeginnerKingdom())
        return PastTheBeginnersGate([] { AskForKingdom(CurrTerritory()->m_KingdomID); });
    AskForKingdom(kingdomID);
}

void MapScene::GoToWorld(int worldID, int64_t kingdomAddress)
{
    if (!User().IsBeginnerKingdom())
        return AskForWorld(worldID, kingdomAddress);
    PastTheBeginnersGate(
        []
        {
            const Ptr<TerritoryData> holding = CurrTerritory();
            AskForWorld(holding->m_WorldID, holding->m_KingdomAddress);
        });
}

void MapScene::GoToArmyBases(int worldID, int landID)
{
    if (User().IsBeginnerKingdom())
        return GoToKingdom(m_TerritoryData->m_KingdomID);
    // Set the land only when the request has succeeded. Otherwise a later visit to the army bases could open on this
    // land.
    const auto enter = [landID]
    {
        User().m_ArmyBaseData->m_TargetLandIndex = landID;
        SceneMgr().Reload(SceneType::ArmyBaseScene);
    };
    HttpNetMgr().ArmyBaseAddrInfo(worldID, -1, Reply(&ArmyBaseAddrInfoCBData::ArmyBaseInfoResCode).Then(enter));
}
