#include "Project/Popup/Heroes/HeroActionPopup/HeroActionRows.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Network/Http/Protocol/Marches.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreatePopup.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"
#include "Project/Popup/Marches/DispatchActionPopup/DispatchActionPopup.h"
#include "Project/Popup/Marches/ForceDetailPopups/ForceDetailPopups.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/TerrShriScene.h"

using namespace HeroViews;
using GLEnum::BuildingType;
using GLEnum::HeroActionType;

namespace
{
constexpr int64_t COUNT_MAX_UNITS = 9'999'999;
constexpr int64_t COUNT_MAX_PROP = 999'999'999;
constexpr int64_t COUNT_MAX_HP = 999'999;
// The index of the tab that shows the heroes who work in a castle, a shrine or the training hall.
constexpr int POSTS_TAB = 1;

void ShowBuilding(BuildingType type, int tab, int subTab = 0)
{
    if (const Ref<TerrShriScene> scene = TerrShriScene::Current())
        scene->ShowBuilding(type, tab, subTab);
}

// If the player is on a map, the next holding that opens will show the building in which the hero works.
void AimAtPostOf(const TerritoryHeroData& hero)
{
    if (TerrShriScene::Current())
        return;
    GL::Inst().SetTargetBuildingType(CurrTerritory()->GetHeroLandBuildingType(hero.m_HiredID));
    if (CurrTerritory()->IsTrainingHero(hero.m_HiredID))
    {
        GL::Inst().SetTargetTabIndex(POSTS_TAB);
        GL::Inst().SetTargetSubTabIndex(1);
    }
}

// Returns a handler that goes to the hero's holding, where the roster opens again at the hero's row.
Handler<> Follow(const TerritoryHeroData& hero, void (*switchTo)(int64_t))
{
    return [hiredID = hero.m_HiredID, place = hero.m_TerritoryID, switchTo]
    {
        GL::Inst().SetTargetHeroHiredID(hiredID);
        switchTo(place);
    };
}

std::string NameAndAddress(Caption title, const std::string& name, const std::string& address)
{
    return Titled(title, name) + (address.empty() ? "" : "     " + Titled(Caption::KingdomAddrShort, address));
}

void ShowMark(const View& mark, const std::string& picture)
{
    mark.Show("", true);
    mark.SetSprite("", picture);
}
} // namespace

// ---- Rows of the player's heroes

void HeroActionHeroItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    view.On(ButtonTrigger::OnClick, "BGSprite", HANDLER(ShowProfileAction));
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetProfileClickCallback(HANDLER(ShowProfileAction));
    view.OnTap("ArmUnitBtn", {this, [this] { ShowUnitsOf(m_Data, IsAtArmyBase()); }});
    view.OnTap("ActionBtn", {this, [this] { ChooseAction().value_or(Action()).act(); }});
}

void HeroActionHeroItemUI::SetUIData()
{
    const View view = Node();
    ShowHeroRow(view, m_Data);
    ShowState(view.At("State"), SNConst::GetHeroStateIconSpriteName(*m_Data),
              StringUtil::GetHeroStateDescString(*m_Data));
    for (const char* mark : {"LandMark", "BuildingMark", "FlagMark"})
        view.Show(mark, false);
    IsHere() ? DrawPost(view) : DrawHome(view);

    view.Show("ArmUnitBtn", MayOrganize());
    view.SetText("ArmUnitBtn", IsAtArmyBase() ? Caption::ArmInfoView : Caption::MilitaryCorps);
    const std::optional<Action> action = ChooseAction();
    view.Show("ActionBtn", action.has_value());
    view.SetText("ActionBtn", action ? action->caption : "");
}

void HeroActionHeroItemUI::DrawHome(const View& view) const
{
    const auto home = m_TerritorySimpleData->GetTerrInfoData(m_Data->m_TerritoryID);
    view.SetText("DetailLabel",
                 home ? NameAndAddress(Caption::KingdomTerrNameShort, Literal(home->Name()), home->Address()) : "");
    if (!home)
        return;
    ShowMark(view.At("LandMark"), SNConst::GetTerritoryLandProfileSpriteName(home->m_LandType));
    if (IsAtArmyBase() && !AllMarches().IsMovingHero(*m_Data))
        ShowState(view.At("State"), SNConst::HERO_STATE_ICON_ARMYBASE,
                  StringUtil::GetArmyBaseStateMessage(home->m_LandType));
}

void HeroActionHeroItemUI::DrawPost(const View& view) const
{
    const TerritoryData& holding = *CurrTerritory();
    const int64_t id = m_Data->m_HiredID;
    DrawMark(view);

    std::string detail = Titled(Caption::ArmUnitCount, m_Data->GetAllArmUnitCount(), COUNT_MAX_UNITS);
    if (IsPosted() && !AllMarches().IsMovingHero(*m_Data))
    {
        const auto home = m_TerritorySimpleData->GetTerrInfoData(m_Data->m_TerritoryID);
        detail = NameAndAddress(Caption::BuildingName, StringUtil::GetBuildingName(holding.GetHeroLandBuildingType(id)),
                                home && !holding.IsLordHero(*m_Data) ? home->Address() : "");
    }
    else if (holding.IsCorpsFollower(id))
        detail = Words(Caption::CorpsHero, holding.GetHeroCorpsData(id)->m_CorpsFlagID + 1);
    view.SetText("DetailLabel", detail);
}

void HeroActionHeroItemUI::DrawMark(const View& view) const
{
    const TerritoryData& holding = *CurrTerritory();
    if (const Ptr<HeroCorpsData> corps = holding.GetHeroCorpsData(m_Data->m_HiredID))
    {
        ShowMark(view.At("FlagMark"), SNConst::GetCorpFlagSpriteName(corps->m_CorpsFlagID));
        view.SetText("FlagMark/LevelLabel", std::to_string(corps->GetAvgLevel()));
        return;
    }
    BuildingType post = holding.GetHeroLandBuildingType(m_Data->m_HiredID);
    if (holding.IsShrine())
        post = holding.IsLordHero(*m_Data) ? BuildingType::Shrine : BuildingType::None;
    if (post != BuildingType::None)
        ShowMark(view.At("BuildingMark"), SNConst::GetBLDGProfileSpriteName(post));
}

bool HeroActionHeroItemUI::IsHere() const
{
    return m_Data->m_TerritoryID == CurrTerritory()->m_TerritoryID;
}

bool HeroActionHeroItemUI::IsPosted() const
{
    return CurrTerritory()->GetHeroLandBuildingType(m_Data->m_HiredID) != BuildingType::None;
}

bool HeroActionHeroItemUI::IsAtArmyBase() const
{
    return m_TerritorySimpleData->IsArmyBaseHero(m_Data->m_HiredID);
}

bool HeroActionHeroItemUI::MayOrganize() const
{
    const TerritoryData& holding = *CurrTerritory();
    const TerritoryHeroData& hero = *m_Data;
    const bool isAway = AllMarches().IsMovingHero(hero) || holding.IsDispatchingHero(hero) ||
                        m_TerritorySimpleData->IsDispatchHero(hero.m_HiredID) || holding.IsShirineExploreHero(hero);
    return IsHere() && !isAway && (!IsPosted() || holding.IsLordHero(hero)) && !holding.IsCorpsFollower(hero.m_HiredID);
}

std::optional<HeroActionHeroItemUI::Action> HeroActionHeroItemUI::ChooseAction()
{
    const TerritoryData& holding = *CurrTerritory();
    const auto showTab = [this](HeroActionType tab) { return Handler<>(this, [show = m_ShowTab, tab] { show(tab); }); };
    const bool hasCorps = holding.IsHeroCorpsData(m_Data->m_HiredID);

    if (AllMarches().IsMovingHero(*m_Data))
        return Action{Words(Caption::HeroStateMove), [hero = m_Data] { ShowMarchOf(hero); }};
    if (!IsHere() && IsAtArmyBase())
        return Action{
            LocalStringMgr().GetPopupTabTitle(GLEnum::PopupType::HeroActionPopup, int(HeroActionType::ArmyBase)),
            showTab(HeroActionType::ArmyBase)};
    if (!IsHere())
        return Action{Words(Caption::KingdomActionVisit), HANDLER(Visit)};
    if (holding.IsDispatchingHero(*m_Data))
        return Action{Words(Caption::HeroStateDispatch), showTab(HeroActionType::Dispatching)};
    if (IsAtArmyBase())
        return hasCorps ? std::optional(Action{Words(Caption::CorpsInfoView), HANDLER(ShowCorps)}) : std::nullopt;
    if (TerrShriScene::Current() && IsPosted())
        return Action{Words(Caption::VisitBuilding), HANDLER(ShowPost)};
    if (hasCorps)
        return Action{Words(Caption::EditCorps), HANDLER(ShowCorps)};
    if (!TerrShriScene::Current())
        return Action{Words(Caption::KingdomActionVisit), HANDLER(Visit)};
    if (!holding.IsShrine())
        return Action{Words(Caption::DeployBuilding), [] { ShowBuilding(BuildingType::Castle, POSTS_TAB); }};
    return {};
}

void HeroActionHeroItemUI::ShowCorps()
{
    const Ref<CorpsCreatePopup> popup = PopupMgr().ShowPopup<CorpsCreatePopup>();
    popup->m_HeroCorpsData = CurrTerritory()->GetHeroCorpsData(m_Data->m_HiredID);
    popup->m_CorpsMasterHeroUnitData = m_Data;
    popup->m_EditMode = IsAtArmyBase() ? CorpsCreatePopup::Mode::ViewOnly : CorpsCreatePopup::Mode::Normal;
}

void HeroActionHeroItemUI::ShowPost()
{
    const BuildingType type = CurrTerritory()->GetHeroLandBuildingType(m_Data->m_HiredID);
    if (CurrTerritory()->IsTrainingHero(m_Data->m_HiredID))
        ShowBuilding(type, POSTS_TAB, 1);
    else
        ShowBuilding(type, type == BuildingType::Shrine ? POSTS_TAB : 0);
}

void HeroActionHeroItemUI::Visit()
{
    AimAtPostOf(*m_Data);
    const auto home = m_TerritorySimpleData->GetTerrInfoData(m_Data->m_TerritoryID);
    if (!home || !IsArmyBaseLand(home->m_LandType))
        return HoldingSwitch::RequestSetCurrentTerritory(m_Data->m_TerritoryID);

    const auto enter = [] { SceneMgr().CurrScene()->LaunchNextScene(GLEnum::SceneType::ArmyBaseScene, true); };
    HttpNetMgr().ArmyBaseAddrInfo(home->m_WorldAddress, -1,
                                  Reply(&ArmyBaseAddrInfoCBData::ArmyBaseInfoResCode).Then({this, enter}));
}

void HeroActionHeroItemUI::ShowProfileAction()
{
    ShowCardOrOfferVisit(m_Data, Follow(*m_Data, HoldingSwitch::RequestSetCurrentTerritory));
}

// ---- Rows of dispatched and exploring heroes

namespace
{
void Withdraw(const Ptr<DispatchHeroData>& dispatch)
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    const auto march = MakePtr<KingdomActionReqData>();
    march->m_ActionType = GLEnum::KingdomActionType::DispatchBack;
    for (const Hero& hero :
         holding->GetHeroData(dispatch->IsCorps() ? holding->GetDispatchCorpsHiredIDList(dispatch->m_CorpsID)
                                                  : std::vector{dispatch->m_HiredID}))
        march->RegisterCorpsHero(hero);
    march->ClearHeroCollaboHeroList();
    if (!march->MasterHero())
        return TellInvalidTarget();

    const auto onLeft = [march]
    {
        GL::Inst().PlayKingdomActionSound(march->m_ActionType, march->MasterHero()->m_Sex);
        AllMarches().UpdateHeroAction(march->MasterHero()->m_HiredID);
    };
    using enum Message;
    using Result = KingdomActionStartCBData;
    HttpNetMgr().KingdomActionStart(
        march, Reply(&Result::ActionResCode)
                   .Then(onLeft)
                   .Alert(Result::ACTION_FAIL_RESCOUNT, CantActionLackResourcesTitle, CantActionLackResourcesMessage)
                   .Alert(Result::ACTION_FAIL_CONVOYCOUNT, CantActionLackConvoyTitle, CantActionLackConvoyMessage)
                   .Alert(Result::ACTION_FAIL_ABNORMAL, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage));
}

void LeaveRaid(const Ptr<HeroShrineExpData>& raid)
{
    using enum Message;
    // Called if the server refuses because the party has already left or been disbanded. The client's data is then out
    // of date.
    const Handler<> readAgain = [] { HttpNetMgr().KingdomActionCheck({}, true); };
    using Result = ShrineExpMemberDeleteCBData;
    HttpNetMgr().ShrineExpMemberDelete(
        raid->m_ExplorationID, false, {raid->m_HiredID},
        Reply(&Result::DeleteResCode)
            .Invalid({Result::DELETE_FAIL_INVALIDSHRINE, Result::DELETE_FAIL_INVALIDEXPLORATION,
                      Result::DELETE_FAIL_NOTMEMBER},
                     readAgain)
            .Alert(Result::DELETE_FAIL_ALREADYEXPLORATION, ShrineExplorationCancelTitle,
                   ShrineExplorationCancelFailAlreadyStart, readAgain));
}

void TellRaidHasBegun()
{
    GL::Inst().ShowAlertPopup(Message::ShrineExplorationCancelTitle, Message::ShrineExplorationCancelFailAlreadyStart);
}
} // namespace

void HeroActionDispatchItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    view.SetText("DispatchingBtn", m_IsMine ? Caption::DispatchBack : Caption::KingdomActionAction);
    view.OnTap("BGSprite", HANDLER(OnBGClick));
    view.OnTap("DispatchingBtn", HANDLER(OnDispatchingBtnClick));
    view.OnTap("CancelBtn", HANDLER(OnReturnExploreBtnClick));
    view.OnTap("ProgressBtn", {this, TellRaidHasBegun});
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetProfileClickCallback(HANDLER(OnHeroProfileClick));
}

void HeroActionDispatchItemUI::SetUIData()
{
    const Hero hero = m_Data->TerritoryHeroData();
    if (!hero)
        return;
    const NeighborLandData& land = *m_Data->m_LandData;
    const View view = Node();
    ShowHeroRow(view, hero);
    if (!m_IsMine)
    {
        view.Get<PopupCommonHeroProfileUI>("Portrait")->SetForeign(hero, land.m_UserNickName);
        view.SetText("NameLabel", Literal(DM::GetHeroUnitName(hero, land.m_UserNickName)));
    }

    view.SetText("TownLabel", Titled(m_IsMine ? Caption::DispatchingTerritory : Caption::DispatchedTerritory,
                                     Literal(land.LandNameForUI())));
    view.SetText("LordLabel", Titled(Caption::KingdomLordName, Literal(land.m_UserNickName)));
    view.SetText("AddressLabel", Titled(Caption::KingdomAddr, land.AddrString()));
    ShowCorpsFigures(view.At("Figures"), *hero, COUNT_MAX_PROP, COUNT_MAX_HP);
    DrawButtons();
}

void HeroActionDispatchItemUI::DrawButtons()
{
    const auto raid = m_Data->m_Raid;
    m_RaidEnd = raid ? raid->m_EndTime : DateTime();
    const bool hasBegun = raid && raid->m_ExplorationStatus != GLEnum::ExplorationStatus::Ready && !m_RaidEnd.IsNone();

    const View view = Node();
    view.Show("DispatchingBtn", !raid);
    view.Show("CancelBtn", raid && !hasBegun);
    view.Show("ProgressBtn", hasBegun);
    if (hasBegun)
        view.Get<CountdownUI>("TimeLabel")->Until(m_RaidEnd);
}

void HeroActionDispatchItemUI::OnUpdate()
{
    if (const auto raid = m_Data->m_Raid; raid && raid->m_EndTime != m_RaidEnd)
        DrawButtons();
}

void HeroActionDispatchItemUI::OnHeroProfileClick()
{
    PopupMgr().ShowPopup<KingdomLandInfoPopup>()->m_SelectedLandData = m_Data->m_LandData;
}

void HeroActionDispatchItemUI::OnBGClick()
{
    if (!m_Data->m_Dispatch)
        return;
    const Ref<DispatchDetailPopup> popup = PopupMgr().ShowPopup<DispatchDetailPopup>();
    popup->m_DispatchHeroData = m_Data->m_Dispatch;
    popup->m_IsMine = m_IsMine;
}

void HeroActionDispatchItemUI::OnDispatchingBtnClick()
{
    if (!m_IsMine)
    {
        PopupMgr().ShowPopup<DispatchActionPopup>()->m_DispatchHeroData = m_Data->m_Dispatch;
        return;
    }
    Confirm(Message::DispatchBackConfirmTitle,
            Words(Message::DispatchBackConfirmMessage, NameOfHero(m_Data->TerritoryHeroData())),
            [dispatch = m_Data->m_Dispatch] { Withdraw(dispatch); });
}

void HeroActionDispatchItemUI::OnReturnExploreBtnClick()
{
    const Hero hero = m_Data->TerritoryHeroData();
    if (hero && hero->m_TerritoryID == m_Data->m_LandData->m_TerritoryID)
        return GL::Inst().ShowAlertPopup(Message::ShrineExplorationCancelTitle, Message::ShrineExplorationCancelLeader);
    Confirm(Message::ShrineExplorationCancelTitle, Message::ShrineExplorationCancelHeroConfirm,
            [raid = m_Data->m_Raid] { LeaveRaid(raid); });
}

// ---- Rows of heroes at army bases

void HeroActionArmyBaseItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    view.On(ButtonTrigger::OnClick, "BGSprite", HANDLER(ShowProfileAction));
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetProfileClickCallback(HANDLER(ShowProfileAction));
    view.OnTap("VisitBtn", HANDLER(OnVisitBtnClick));
}

void HeroActionArmyBaseItemUI::SetUIData()
{
    const ArmyBaseHeroData& record = *m_Data;
    const View view = Node();
    ShowHeroRow(view, record.m_HeroUnitData);
    ShowState(view.At("State"), SNConst::HERO_STATE_ICON_ARMYBASE,
              StringUtil::GetArmyBaseStateMessage(record.m_LandType));
    view.SetText("DetailLabel",
                 NameAndAddress(Caption::ArmyBaseNameShort, Literal(record.LandName()), record.AddrString()));
    ShowMark(view.At("LandMark"), SNConst::GetTerritoryLandProfileSpriteName(record.m_LandType));

    const Ptr<HeroCorpsData> corps = CurrTerritory()->GetHeroCorpsData(record.m_HeroHiredID);
    view.SetSprite("CorpsSprite", corps ? SNConst::GetBattleFieldFlag(corps->m_CorpsFlagID) : "");
}

void HeroActionArmyBaseItemUI::ShowProfileAction()
{
    const Hero& hero = m_Data->m_HeroUnitData;
    ShowCardOrOfferVisit(hero, Follow(*hero, HoldingSwitch::RequestSetCurrentArmyBase));
}

void HeroActionArmyBaseItemUI::OnVisitBtnClick()
{
    AimAtPostOf(*m_Data->m_HeroUnitData);
    HoldingSwitch::RequestSetCurrentArmyBase(m_Data->m_HeroUnitData->m_TerritoryID);
}
