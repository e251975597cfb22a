#include "Project/Popup/Marches/AllExplorePopup/AllExplorePopup.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Marches.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroWithUnitUI.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MapScene.h"

using namespace HeroViews;
using GLEnum::AllExplorePopupType;
using enum Message;

namespace
{
constexpr int64_t COUNT_MAX = 999'999'999;
constexpr int64_t COUNT_MAX_HP = 99'999;
constexpr Vec2 HERO_STEP{122, -152};

// The food that the march needs, in another colour if the holding has less.
std::string FoodText(const KingdomActionReqData& march)
{
    const int64_t food = march.ActionReqFood();
    const std::string text = StringUtil::GetCountString(COUNT_MAX, food);
    const bool isLacking = march.StartTerritory()->Count(Stock::Food) < double(food);
    return isLacking ? StringUtil::Colored(CLConst::LACK_CONDITION_COLOR, text) : text;
}

// Shows the figures that are on both pages.
void ShowStrength(View figures, const KingdomActionReqData& march)
{
    figures.SetText("Attack", Titled(Caption::AllExploreAttackTotal, march.GetCorpsAttackPoint(), COUNT_MAX));
    figures.SetText("Armor", Titled(Caption::AllExploreDefenceTotal, march.GetCorpsArmorPoint(), COUNT_MAX));
    figures.SetText("Convoy", Titled(Caption::AllExploreConveyTotal, march.GetCorpsConvoyPoint(), COUNT_MAX));
    figures.SetText("Food", Titled(Caption::AllExploreFoodTotal, FoodText(march)));
}
} // namespace

void AllExplorePopup::SetCommonFrameUIData()
{
    m_TerritoryHeroList = CurrTerritory()->GetMovableHeroDataList(false);
    m_ActionReqData = MakePtr<KingdomActionReqData>();
    m_ActionReqData->m_ActionType = GLEnum::KingdomActionType::TotalExploration;
    m_ActionReqData->SetStartTerritory(CurrTerritory());
    FormMarch(FirstCommander(), m_TerritoryHeroList);

    const View view = m_PopupPanelObj;
    view.OnTap("SelectAllBtn", {this, [this]
                                {
                                    FormMarch(m_ActionReqData->MasterHero(), m_TerritoryHeroList);
                                    ShowHeroes();
                                }});
    view.OnTap("ChangeBtn", HANDLER(ShowCommanderUI));
    view.OnTap("ExploreBtn", HANDLER(OnExploreBtnClick));
    view.OnTap("BackBtn", HANDLER(OnCommanderBackBtnClick));
    view.OnTap("OkBtn", HANDLER(OnCommanderOkBtnClick));
    view.Get<PopupCommonHeroProfileUI>("Master")->SetProfileClickCallback(HANDLER(OnMasterHeroClick));
    m_List = PlainListUI::On(view["ListUI"]);
    const TerritoryData& holding = *CurrTerritory();
    holding.HeroCountUpdatedCallBack.Add(HANDLER(OnRosterChanged));
    holding.HeroDataUpdatedCallBack.Add(HANDLER(OnHeroesChanged));
    holding.ArmUnitCountUpdatedCallBack.Add(HANDLER(OnHeroesChanged));
    holding.HeroStatResetCallBack.Add(HANDLER(OnHeroesChanged));
    ShowSelectUI();
}

void AllExplorePopup::OnHiding()
{
    if (m_ActionReqData)
        m_ActionReqData->ClearHeroCollaboHeroList();
}

// Removes heroes who can't go any more: the player may have dismissed them through their card, or they may have been
// defeated when the town was attacked.
void AllExplorePopup::OnRosterChanged()
{
    const std::vector<Hero> free = CurrTerritory()->GetMovableHeroDataList(false);
    const auto mustStay = [&](const Hero& hero)
    { return !FirstWith(free, &TerritoryHeroData::m_HiredID, hero->m_HiredID); };
    if (IsPopupClosed() || std::erase_if(m_TerritoryHeroList, mustStay) == 0)
        return;
    std::vector<Hero> going = m_ActionReqData->HeroList();
    std::erase_if(going, mustStay);
    FormMarch(going.empty() ? FirstCommander() : going.front(), going);
    ShowSelectUI();
}

// Called when heroes have changed, for instance their levels, equipment or units.
void AllExplorePopup::OnHeroesChanged()
{
    if (IsPopupClosed())
        return;
    m_ActionReqData->ReloadArmUnitList();
    const View view = m_PopupPanelObj;
    if (view["CommanderUI"]->IsActive())
        return ShowCandidates();
    for (const Ref<PopupCommonHeroWithUnitUI>& portrait : view["SelectUI"]->AllBelow<PopupCommonHeroWithUnitUI>())
        portrait->UpdateUI();
    ShowTotals();
}

// Returns the commander who is saved in the settings for this holding. If this hero isn't free, returns a hero with a
// high level or grade.
Hero AllExplorePopup::FirstCommander() const
{
    const int64_t remembered = Config().LoadAllExPloreCommander(CurrTerritory()->m_TerritoryID);
    Hero best;
    for (const Hero& hero : m_TerritoryHeroList)
    {
        if (hero->m_HiredID == remembered)
            return hero;
        if (!best || hero->m_Level > best->m_Level || hero->m_Grade > best->m_Grade)
            best = hero;
    }
    return best;
}

void AllExplorePopup::FormMarch(Hero commander, std::vector<Hero> going)
{
    std::vector<Hero> heroes;
    if (commander)
        heroes.push_back(commander);
    std::ranges::copy_if(m_TerritoryHeroList, std::back_inserter(heroes),
                         [&](const Hero& hero) { return hero != commander && std::ranges::count(going, hero) > 0; });
    m_ActionReqData->SetCorpsHeroes(std::move(heroes));
}

void AllExplorePopup::ShowPage(AllExplorePopupType page)
{
    const View view = m_PopupPanelObj;
    // "ExploreBtn" appears where the player has just confirmed the commander. A second tap must not start the march.
    App().Single<Input>().SkipTaps(view["SelectUI/ExploreBtn"]);
    view.Show("SelectUI", page == AllExplorePopupType::SelectHero);
    view.Show("CommanderUI", page == AllExplorePopupType::Commander);
    view.Show("MessageUI", false);
}

void AllExplorePopup::ShowMessage(Message message)
{
    const View view = View(m_PopupPanelObj).At("MessageUI");
    view.SetText("", message);
    view.Show("", true);
}

// ---- Choosing the heroes who explore

void AllExplorePopup::ShowSelectUI()
{
    SetTitile(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::AllExplorePopup));
    m_CommonFrameUI->SetTip(Words(AllHeroExploreSelectTip));
    ShowPage(AllExplorePopupType::SelectHero);
    if (m_TerritoryHeroList.empty())
        ShowMessage(NoInfoExplorationHeroMessage);
    ShowHeroes();
    View(m_PopupPanelObj).Get<ScrollView>("HeroListUI/ItemPanel")->ResetPosition();
}

void AllExplorePopup::ShowHeroes()
{
    const Hero commander = m_ActionReqData->MasterHero();
    std::vector<Hero> others = m_TerritoryHeroList;
    std::erase(others, commander);
    const auto toggle = [this](const Hero& hero, bool)
    {
        m_ActionReqData->RegisterCorpsHero(hero);
        ShowTotals();
    };
    const auto fill = [=, this](View cell, size_t index)
    {
        const auto portrait = cell.Get<PopupCommonHeroWithUnitUI>();
        portrait->m_MaskClickCallBack = {this, toggle};
        portrait->SetData(others[index], m_ActionReqData->IsCorpsHero(others[index]));
    };
    const View view = View(m_PopupPanelObj).At("SelectUI");
    view.Get<PopupCommonHeroWithUnitUI>("Commander")->SetData(commander);
    const float width = view.Get<Widget>("HeroListUI")->Size().x;
    view.RepeatInSight("HeroItemUI", others.size(), HERO_STEP, fill, size_t(std::max(width / HERO_STEP.x, 1.f)));
    ShowTotals();
}

void AllExplorePopup::ShowTotals()
{
    const KingdomActionReqData& march = *m_ActionReqData;
    const TimeSpan time = TimeManager::GetTimeSpan(march.HeroCount() > 0 ? march.ActionReqSeconds() : 0);
    const View figures = View(m_PopupPanelObj).At("SelectUI/InfoUI");
    ShowStrength(figures, march);
    figures.SetText("HeroCount", Titled(Caption::AllExploreHeroCnt, std::to_string(march.HeroCount())));
    figures.SetText("Level", Titled(Caption::AllExploreHeroLevelAvg, std::to_string(march.HeroAvgLevel())));
    figures.SetText("Time", Titled(Caption::AllExploreTime, StringUtil::GetBuildTimeString(time)));
    figures.SetText("BigCrack", OddsText(march.GetBigCrackProbability()));
}

// ---- Choosing the commander

void AllExplorePopup::ShowCommanderUI()
{
    m_Candidates = m_ActionReqData->HeroList();
    if (m_Candidates.empty())
        return;
    SetTitile(Words(Caption::ChangeCommander));
    m_CommonFrameUI->SetTip(Words(AllHeroExploreCommanderTip));
    ShowPage(AllExplorePopupType::Commander);
    m_List->Clear();
    ShowCandidates();
}

void AllExplorePopup::ShowCandidates()
{
    const KingdomActionReqData& march = *m_ActionReqData;
    const View figures = View(m_PopupPanelObj).At("CommanderUI/InfoUI");
    figures.Get<PopupCommonHeroProfileUI>("Master")->SetData(march.MasterHero());
    figures.SetText("MasterLabel", NameOfHero(march.MasterHero()));
    ShowStrength(figures, march);
    figures.SetText("ArmUnit", Titled(Caption::ArmUnitCount, march.GetCorpsUnitCount(), COUNT_MAX));
    figures.SetText("Moving", Titled(Caption::HeroMoving, march.GetCorpsMovingPoint(), COUNT_MAX));
    ShowFilledRows(*m_List, "CommanderHeroItemUI", m_Candidates,
                   std::bind_front(&AllExplorePopup::FillCandidate, this));
}

void AllExplorePopup::FillCandidate(View row, const Hero& hero)
{
    ShowHeroRow(row, hero);
    ShowCorpsFigures(row.At("Figures"), *hero, COUNT_MAX, COUNT_MAX_HP);
    ShowShare(row.At("ExpBar"), hero->m_ExpPoint, hero->ExpPointMax(), COUNT_MAX_HP);
    row.Show("Tick", hero == m_ActionReqData->MasterHero());
    for (const char* button : {"BGSprite", "CheckBox", "SelectBtn"})
        row.OnTap(button, {this, [=, this]
                           {
                               FormMarch(hero, m_Candidates);
                               ShowCandidates();
                           }});
}

void AllExplorePopup::OnMasterHeroClick()
{
    const auto commander = std::ranges::find(m_Candidates, m_ActionReqData->MasterHero());
    m_List->ScrollTo("CommanderHeroItemUI", size_t(commander - m_Candidates.begin()));
}

void AllExplorePopup::OnCommanderOkBtnClick()
{
    Config().SaveAllExplorerCommander(m_ActionReqData->StartTerritory()->m_TerritoryID,
                                      m_ActionReqData->MasterHero()->m_HiredID);
    ShowSelectUI();
}

void AllExplorePopup::OnCommanderBackBtnClick()
{
    FormMarch(m_Candidates.front(), m_Candidates);
    ShowSelectUI();
}

// ---- Starting the exploration

void AllExplorePopup::OnExploreBtnClick()
{
    const KingdomActionReqData& march = *m_ActionReqData;
    if (march.HeroCount() == 0)
        return;
    if (march.IsLackResources())
        return GL::Inst().ShowAlertPopup(CantActionLackResourcesTitle, CantActionLackResourcesMessage);
    if (march.GetCorpsConvoyPoint() < march.TotalResCount())
        return GL::Inst().ShowAlertPopup(CantActionLackConvoyTitle, CantActionLackConvoyMessage);
    const auto go = [this] { MapScene::PastTheBeginnersGate(HANDLER(AllExploreAction)); };
    ConfirmIf(march.MasterHero()->IsInventoryFull(), ItemWarningTitle, ItemHeroInventoryFull, {this, go});
}

void AllExplorePopup::AllExploreAction()
{
    // All heroes of the march may have been defeated since the player tapped "ExploreBtn".
    if (m_ActionReqData->HeroCount() == 0)
        return;
    using Result = KingdomActionStartCBData;
    HttpNetMgr().KingdomActionStart(
        m_ActionReqData,
        Reply(&Result::ActionResCode)
            .Then(HANDLER(OnStarted))
            .Failed(HANDLER(ClosePopup))
            .Alert(Result::ACTION_FAIL_RESCOUNT, CantActionLackResourcesTitle, CantActionLackResourcesMessage)
            .Alert(Result::ACTION_FAIL_CONVOYCOUNT, CantActionLackConvoyTitle, CantActionLackConvoyMessage)
            .Alert(Result::ACTION_FAIL_RESEARCH, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage)
            .Alert(Result::ACTION_FAIL_ABNORMAL, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage));
}

void AllExplorePopup::OnStarted()
{
    EffectMgr().ShowCommonEffect(GLEnum::CommmonPopupEffectType::HeroExplore, View(m_PopupPanelObj)["ExploreBtn"]);
    GL::Inst().PlayKingdomActionSound(m_ActionReqData->m_ActionType, m_ActionReqData->MasterHero()->m_Sex);
    ClosePopup();
}
