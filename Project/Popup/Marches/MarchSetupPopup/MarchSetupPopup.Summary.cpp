#include "Project/Popup/Marches/MarchSetupPopup/MarchSetupPopup.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Lands/LandPortraits.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Marches/ForceDetailPopups/ForceDetailPopups.h"
#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using GLEnum::KingdomActionType;

namespace
{
constexpr int64_t COUNT_MAX = 999'999'999;
constexpr int64_t COUNT_MAX_HP = 99'999;
constexpr float CELL_STEP = 124;

// Whether another hero must go along to govern the holding that this march gains. The commander of a corps can't do
// that.
bool NeedsLord(const KingdomActionReqData& march)
{
    const bool gainsHolding = march.m_ActionType == KingdomActionType::Settlement ||
                              (march.m_ActionType == KingdomActionType::Attack && march.m_TargetLandData->IsShrine());
    return gainsHolding && march.StartTerritory()->IsHeroCorpsMaster(march.MasterHero()->m_HiredID);
}

// How long the march takes to its target, or to the place where it meets the attack that it intercepts.
int64_t SecondsOnTheWay(const KingdomActionReqData& march, const Ptr<ActionData>& attack)
{
    const int64_t seconds = march.ActionReqSeconds();
    return attack ? attack->RemainingSeconds() * seconds / std::max(seconds + attack->m_ReqTime, int64_t(1)) : seconds;
}

Ref<PopupCommonLandProfileUI> ShowLand(View view, const Ptr<KingdomLandData>& land)
{
    const Ref<PopupCommonLandProfileUI> portrait = view.Get<PopupCommonLandProfileUI>();
    portrait->SetData(land);
    view.SetText("AddrLabel", land ? land->AddrString() : "");
    return portrait;
}
} // namespace

void MarchSetupPopup::BindSummary()
{
    const View view(m_ResUIObj);
    const Handler<> chooseLord{this, [this] { SetContentsType(Page::Lord); }};
    view.OnTap("BackBtn", {this, [this] { SetContentsType(Page::Corps); }});
    view.OnTap("LordBtn", chooseLord);
    view.Get<PopupCommonHeroProfileUI>("LordUI/ProfileUI")->SetProfileClickCallback(chooseLord);
    view.OnTap("ResBtn", HANDLER(OnResBtnClick));
    view.OnTap("OkBtn", HANDLER(OnOkBtnClick));
    view.OnTap("DetailBtn",
               {this, [this] { PopupMgr().ShowPopup<KingdomActionDetailPopup>()->m_ActionReqData = m_ActionReqData; }});
    view.Get<Panel>("ArmItemPanel")->SetDepth(m_PopupPanel->Depth() + 1);
}

void MarchSetupPopup::DrawSummary()
{
    const KingdomActionReqData& march = *m_ActionReqData;
    const TerritoryData& holding = *march.StartTerritory();
    const Hero master = march.MasterHero();
    const View view(m_ResUIObj);

    const View force = view["HeroArmUnitUI"];
    force.Get<PopupCommonHeroProfileUI>("HeroProfileUI")->SetData(master);
    ShowShare(force["ExpBar"], master->m_ExpPoint, master->ExpPointMax(), COUNT_MAX_HP);
    force.SetText("Attack/CountLabel", StringUtil::GetCountString(COUNT_MAX, march.GetCorpsAttackPoint()));
    force.SetText("Armor/CountLabel", StringUtil::GetCountString(COUNT_MAX, march.GetCorpsArmorPoint()));
    force.SetText("ArmUnit/CountLabel", StringUtil::GetCountString(COUNT_MAX, march.GetCorpsUnitCount()));
    DrawFollowers();

    const View info = view["InfoUI"];
    info.SetText("Convoy/CountLabel", StringUtil::GetKingdomActionConvoyString(march.TotalResCount(),
                                                                               march.GetCorpsConvoyPoint(), COUNT_MAX));
    info.SetText("Moving/CountLabel", StringUtil::GetCountString(COUNT_MAX, march.GetCorpsMovingPoint()));
    info.SetText("Food/CountLabel", StringUtil::GetKingdomActionFoodString(march.ActionReqFood(),
                                                                           holding.UICount(Stock::Food), COUNT_MAX));
    const int64_t seconds = SecondsOnTheWay(march, AllMarches().FindEnemyData(m_SelectedTarget));
    info.SetText("Time/CountLabel", StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(seconds)));
    info.SetText("AvgLevel", Titled(Caption::CorpsAvgLevel, std::to_string(march.HeroAvgLevel())));
    const Ptr<KingdomLandData> start = holding.IsArmyBase()
                                           ? Ptr<KingdomLandData>(ArmyBaseData::GetCurrArmyBaseLandData(holding))
                                           : holding.LandOnMap();
    ShowLand(info["StartLand"], start)->SetLord(holding.GetLordHero());
    ShowLand(info["TargetLand"], march.m_TargetLandData);

    const bool needsLord = NeedsLord(march);
    const bool lacksLord = needsLord && !march.LordHeroData();
    info.Show("LordUI", needsLord);
    info.Get<PopupCommonHeroProfileUI>("LordUI/ProfileUI")->SetData(march.LordHeroData());
    view.Show("LordBtn", lacksLord);
    view.Show("OkBtn", !lacksLord);
    // From an army base that belongs to somebody else, no resources can be taken along.
    const Ptr<ArmyBaseLandData> base = User().m_ArmyBaseData->GetCurrArmyBaseData();
    view.Show("ResBtn", !base || base->IsMine());
}

// Shows all heroes of the march except the commander, followed by the units.
void MarchSetupPopup::DrawFollowers()
{
    const KingdomActionReqData& march = *m_ActionReqData;
    const View strip = View(m_ResUIObj)["ArmItemPanel"];
    const size_t followers = march.HeroList().size() - 1;
    strip.RepeatInSight("Hero", followers, {CELL_STEP, 0},
                        [heroes = march.HeroList()](View cell, size_t i)
                        { cell.Get<PopupCommonHeroProfileUI>()->SetData(heroes[i + 1]); });
    const std::vector<Ptr<ArmUnitData>> units = march.Corps()->GetArmUnitList();
    strip["Units"]->SetX(float(followers) * CELL_STEP);
    strip.Repeat("Unit", units.size(), {CELL_STEP, 0},
                 [&](View cell, size_t i)
                 { cell.Get<PopupCommonArmUnitProfileUI>()->SetData(units[i], march.Corps()); });
    strip.Get<ScrollView>()->ResetPosition();
}

// ---- Choosing and checking the resources to carry

void MarchSetupPopup::LoadWith(KingdomActionResPopup& popup)
{
    popup.m_ActionReqData = m_ActionReqData;
    popup.SetDestroyCallBack({this, [this] { Redraw(); }});
}

bool MarchSetupPopup::CheckLoad() const
{
    if (m_ActionReqData->IsLackResources())
        GL::Inst().ShowAlertPopup(Message::CantActionLackResourcesTitle, Message::CantActionLackResourcesMessage);
    else if (m_ActionReqData->GetCorpsConvoyPoint() < m_ActionReqData->TotalResCount())
        GL::Inst().ShowAlertPopup(Message::CantActionLackConvoyTitle, Message::CantActionLackConvoyMessage);
    else
        return true;
    return false;
}

// ---- Closing the popup after the march has started

void MarchSetupPopup::OnStarted()
{
    const TerritoryData& holding = *m_ActionReqData->StartTerritory();
    m_IsCloseConfirm = true;
    ClosePopup();
    if (holding.IsArmyBase())
        User().m_ArmyBaseData->CheckUpdateArmyBaseLandData(holding.m_WorldID, holding.m_TerritoryID);
    if (const Hero master = m_ActionReqData->MasterHero())
        GL::Inst().PlayKingdomActionSound(m_SelectedActionType, master->m_Sex);
}
