#include "Project/Popup/Lands/TerritoryListPopup/TerritoryListRows.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Button.h"
#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/ArmyBases/ArmyBaseActionPopup/ArmyBaseActionPopup.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Lands/LandPortraits.h"
#include "Project/Popup/Lands/HoldingActions.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"
#include "Project/Popup/Lands/LordViews.h"
#include "Project/Popup/Lands/VillageYields.h"
#include "Project/Popup/Marches/KingdomActionPopup/KingdomActionPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MapScene.h"

using GLEnum::KingdomActionType;
using GLEnum::KingdomLandType;
using LordViews::NameAndAddress;

namespace
{
using Land = Ptr<KingdomLandData>;

constexpr int64_t MAX_COUNT_SEVEN = 9'999'999;
constexpr int64_t MAX_COUNT_FIVE = 99'999;
constexpr std::array PANELS = {"InfoUI", "SubInfoUI", "FuncUI"};

// If both support and an attack are on their way, only the mark for support shows.
void ShowMarchMarks(View row, const Land& land)
{
    bool isAttacked = false, isSupported = false;
    for (const Ptr<ActionData>& march : AllMarches().GetEnemyDataList())
    {
        if (!land->IsSameTerritory(march->m_TargetLandData))
            continue;
        const KingdomActionType type = march->m_ActionType;
        isAttacked |= type == KingdomActionType::Attack || type == KingdomActionType::CallHellArmUnit;
        isSupported |= type == KingdomActionType::Dispatch;
    }
    row.Show("AttackMark", isAttacked && !isSupported);
    row.Show("DispatchMark", isSupported);
}

void ShowInformation(const Land& land)
{
    const Ref<KingdomLandInfoPopup> info = PopupMgr().ShowPopup<KingdomLandInfoPopup>();
    info->m_SelectedLandData = land;
    info->m_IsOpenFromList = true;
}

void SetUpMarch(const Land& land, KingdomActionType action)
{
    const Ref<KingdomActionPopup> setUp = PopupMgr().ShowPopup<KingdomActionPopup>();
    setUp->m_SelectedLandData = land;
    setUp->m_SelectedActionType = action;
}

void OpenKingdomMap(const Land& land)
{
    MapScene::PastTheBeginnersGate([land] { HoldingSwitch::RequestTerritoryKingdomMap(land); });
}
} // namespace

// ---- Rows of towns and shrines

void TerritoryListItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    const auto bind = [&](std::string_view button, void (*act)(const Land&)) {
        view.OnTap(button, {this, [this, act] { act(m_Data->land); }});
    };
    view.On(ButtonTrigger::OnClick, "Properties", HANDLER(OnTabBtnClick));
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetProfileClickCallback({this, [this] {
                                                                                 ShowInformation(m_Data->land);
                                                                             }});
    view.OnTap("Current", HoldingSwitch::RequestTerritoryInfo);
    bind("Visit", [](const Land& land) { HoldingSwitch::RequestSetCurrentTerritory(land->m_TerritoryID); });
    bind("Convoy", [](const Land& land) { SetUpMarch(land, KingdomActionType::Convoy); });
    bind("Moving", [](const Land& land) { SetUpMarch(land, KingdomActionType::Moving); });
    bind("Kingdom", OpenKingdomMap);
    bind("Abandon", [](const Land& land) { HoldingActions::Desert(land); });
    bind("Shield", HoldingActions::Protect);
    bind("AppendUI", HoldingActions::ExtendBarrier);
    bind("Primary", HoldingActions::MakePrimary);
    view.OnTap("Rename", {this, [this] { HoldingActions::Rename(m_Data->land, m_OnRenamed); }});
}

void TerritoryListItemUI::SetUIData()
{
    const KingdomLandData& land = *m_Data->land;
    const View view = Node();
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetForeign(land.m_LordHeroData, land.m_UserNickName);
    view.SetText("TextLabel",
                 NameAndAddress(land.LandNameForUI(),
                                User().IsBeginnerKingdom() ? Words(Message::InvalidAddrBeginner) : land.AddrString()));
    view.SetSprite("KindIcon", land.IsShrine()             ? "Icon_Shrine_Primary"
                               : land.IsPrimaryTerritory() ? "Icon_Territory_Primary"
                                                           : "Icon_Territory_Multi");
    view.Show("Current", land.IsCurrentTerritory());
    view.Show("Visit", !land.IsCurrentTerritory());
    const bool isInReach = CurrTerritory()->IsArmyBase() ? land.IsCurrentWorld() : !land.IsCurrentTerritory();
    view.Show("Convoy", isInReach);
    view.Show("Moving", isInReach);
    for (const char* ofTowns : {"BuildLabel", "TradeLabel", "GoodsLabel", "TownFunctions"})
        view.Show(ofTowns, !land.IsShrine());
    view.SetSprite("TabBtnSprite", Format("Icon_TerrTab{0}", m_Data->panel + 1));
    for (int panel = 0; panel < std::ssize(PANELS); ++panel)
        view.Show(PANELS[size_t(panel)], panel == m_Data->panel);
    ShowMarchMarks(view, m_Data->land);
    ShowCounts();
    ShowTimers();
}

void TerritoryListItemUI::OnTabBtnClick()
{
    m_Data->panel = (m_Data->panel + 1) % int(PANELS.size());
    SetUIData();
}

void TerritoryListItemUI::ShowCounts() const
{
    const KingdomLandData& land = *m_Data->land;
    const TerritoryData& here = *CurrTerritory();
    const int64_t id = land.m_TerritoryID;
    const View view = Node();
    const auto show = [&](std::string_view label, Caption title, int64_t count)
    { view.SetText(label, Titled(title, count, MAX_COUNT_FIVE)); };
    view.SetText("HeroReadyLabel",
                 Titled(Caption::KingdomLandHero, here.GetTerritoryHeroCount(land, true), MAX_COUNT_SEVEN));
    show("BuildLabel", Caption::MainQuick_Building, land.m_BuildingCount);
    show("TrainingLabel", Caption::MainQuick_ArmDrill, land.m_DrillCount);
    show("TradeLabel", Caption::MainQuick_Trade, here.m_AutoTradeFlag ? land.m_TradePossibleCount : land.m_TradeCount);
    show("GoodsLabel", Caption::KingdomGoodsCount, ToLong(land.m_GoodsCount));
    show("TerrHeroLabel", Caption::KingdomHeroCount, here.GetTerritoryHeroCount(land, false));
    show("DispatchingLabel", Caption::MainQuick_DispatchingHero,
         here.GetTerritoryDispatchingHeroCount(id) + here.GetShirineExploreHeroCount(id));
    show("DispatchedLabel", Caption::MainQuick_DispatchedHero, land.DispatchedCount());
    show("ArmyUnitLabel", Caption::KingdomUnitCount,
         here.GetTerritoryHeroAllUnitCount(id) + land.m_ArmCorpsData->GetAllArmUnitCount() +
             land.DispatchedUnitCount());
}

void TerritoryListItemUI::ShowTimers()
{
    const KingdomLandData& land = *m_Data->land;
    const View view = Node();
    const bool coolsDown = User().PrimaryTerrRemainingSeconds() > 0;
    view.Show("Primary", !land.IsPrimaryTerritory() && !coolsDown);
    view.Show("PrimaryProgress", !land.IsPrimaryTerritory() && coolsDown);
    if (coolsDown)
        view.Get<CountdownUI>("PrimaryProgress/Bar")
            ->Start(User().m_PrimaryTerrTime, Tuning().m_PrimaryTerrInterval, HANDLER(ShowTimers));

    const bool isRestricted = land.IsRestrictProtect();
    const bool isCounting = isRestricted || !land.IsNormalState();
    view.Show("Shield", !isCounting);
    view.Show("ShieldProgress", isCounting);
    if (!isCounting)
        return;
    const View progress = view.At("ShieldProgress");
    progress.SetText("TitleLabel", isRestricted ? Caption::KingdomShieldRestrict : Caption::KingdomShieldUsing);
    progress.SetSprite("Fill", SNConst::GetTerrShieldProgressBarSpriteName(!isRestricted));
    progress.Show("AppendUI", !isRestricted);
    progress.Get<CountdownUI>("Bar")->Start(
        isRestricted ? land.m_RestrictStartTime : land.m_StateStartTime,
        isRestricted ? Tuning().m_TerrProtectionRestrictInterval : land.m_StateDurationTime, HANDLER(ShowTimers));
}

// ---- Rows of villages

void TerritoryListResItemUI::SetUIData()
{
    const View view = Node();
    const Ref<PopupCommonLandProfileUI> portrait = view.Get<PopupCommonLandProfileUI>("Portrait");
    portrait->SetData(m_Data);
    portrait->OpenProfileOnTap();
    view.SetText("TextLabel", NameAndAddress(m_Data->LandNameForUI(), m_Data->AddrString()));
    view.OnTap("Manage", [land = m_Data] { ShowInformation(land); });
    ShowVillageYields(view, *m_Data);
    ShowMarchMarks(view, m_Data);
}

// ---- Rows of army bases

void TerritoryListBaseItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    view.On(ButtonTrigger::OnClick, "Properties",
            {this, [this]
             {
                 m_Data->m_CurrectTapIndex = 1 - m_Data->m_CurrectTapIndex;
                 SetUIData();
             }});
    view.Get<PopupCommonArmyBaseProfileUI>("Portrait")->OpenProfileOnTap();
    view.On(ButtonTrigger::OnClick, "Visit", HANDLER(OnVisitBtnClick));
    view.On(ButtonTrigger::OnClick, "Map", HANDLER(OnMapBtnClick));
    const auto bind = [&](std::string_view button, KingdomActionType march) {
        view.On(ButtonTrigger::OnClick, button, {this, [this, march] { ArmyBaseActionPopup::Show(m_Data, march); }});
    };
    bind("Convoy", KingdomActionType::BaseConvoy);
    bind("Moving", KingdomActionType::BaseMoving);
    bind("Attack", KingdomActionType::BaseAttack);
    bind("Scout", KingdomActionType::BaseScouting);
}

bool TerritoryListBaseItemUI::IsMyGuild() const
{
    return Guilds().IsSameGuild(m_Data->m_GuildID);
}

void TerritoryListBaseItemUI::SetUIData()
{
    const ArmyBaseLandData& base = *m_Data;
    const View view = Node();
    view.Get<PopupCommonArmyBaseProfileUI>("Portrait")->SetData(m_Data);
    view.SetText("TextLabel", NameAndAddress(base.LandName(), base.AddrString()));
    view.Show("Capital", base.m_LandType == KingdomLandType::ArmyBaseCapital);
    view.Show("Stronghold", base.m_LandType == KingdomLandType::ArmyBaseStronghold);
    view.Show("Base", base.m_LandType == KingdomLandType::ArmyBaseLand);
    if (!IsMyGuild())
        base.m_CurrectTapIndex = 0;
    view.Show("TabBtnSprite", IsMyGuild());
    view.SetSprite("TabBtnSprite", Format("Icon_2Tab{0}", base.m_CurrectTapIndex + 1));
    view.Show("InfoUI", base.m_CurrectTapIndex == 0);
    view.Show("CorpsUI", base.m_CurrectTapIndex == 1);
    view.SetText("Visit",
                 base.m_TerritoryID == User().m_CurrTerritoryID ? Caption::CurrArmyBase : Caption::VisitArmyBase);
    view.Show("Visit", base.m_HeroInBaseFlag);
    view.Show("Map", !base.m_HeroInBaseFlag);
    ShowFigures();
    ShowMarchButtons();
}

void TerritoryListBaseItemUI::ShowFigures() const
{
    using StringUtil::GetCountString;
    const ArmyBaseLandData& base = *m_Data;
    const View view = Node();
    const std::string none = Words(Caption::KingdomEmpty);
    const auto show = [&](std::string_view label, Caption title, const std::string& value)
    { view.SetText(label, Titled(title, base.IsGuild() ? value : none)); };
    view.SetText("LordLabel", Titled(Caption::KingdomLordName, base.IsEmpty() ? none : Literal(base.m_UserNickName)));
    show("GuildLabel", Caption::ArmyBaseGuild, Literal(base.m_GuildName));
    show("GuildRankLabel", Caption::GuildInfoRank, StringUtil::GetRankString(base.m_GuildRanking));
    show("OccupationLabel", Caption::ArmyBaseStatus2, Format("{0}%", base.m_OccupiedPct));
    show("CorpsLabel", Caption::ArmyBaseCorps, GetCountString(MAX_COUNT_FIVE, base.m_CorpsCount));
    show("ArmUnitLabel", Caption::ArmyBaseArmUnit, GetCountString(MAX_COUNT_SEVEN, base.m_UnitCount));
    show("FoodLabel", Caption::ArmyBaseFood, GetCountString(MAX_COUNT_SEVEN, ToLong(std::floor(base.m_FoodCount))));
}

// From an army base, a march can only reach the bases to which this base has a route. From a town or a shrine, it can
// attack or scout only bases of the type ArmyBaseLand.
void TerritoryListBaseItemUI::ShowMarchButtons() const
{
    const TerritoryData& here = *CurrTerritory();
    const bool isInReach = Guilds().HasJoinedGuild() && (!here.IsArmyBase() || m_Data->HasRouteFrom(here));
    const bool isExposed = here.IsArmyBase() || m_Data->m_LandType == KingdomLandType::ArmyBaseLand;
    const View view = Node();
    view.Show("Convoy", isInReach && IsMyGuild());
    view.Show("Moving", isInReach && IsMyGuild());
    view.Show("Attack", isInReach && !IsMyGuild() && isExposed);
    view.Show("Scout", isInReach && !IsMyGuild() && isExposed);
}

void TerritoryListBaseItemUI::OnVisitBtnClick()
{
    HoldingSwitch::RequestSetCurrentArmyBase(m_Data->m_TerritoryID);
}

void TerritoryListBaseItemUI::OnMapBtnClick()
{
    if (SceneMgr().CurrSceneType() != GLEnum::SceneType::ArmyBaseScene)
        return MapScene::Current()->GoToArmyBases(m_Data->WorldID(), m_Data->LandID());
    // The map of the army bases is already open, and this base is on it. So the map only has to move to the base.
    MapScene::Current()->MoveFocusLandID(m_Data->LandID());
    m_OnFocused();
}
