#include "Project/Scenes/MainUI/QuickButtonUI.h"

#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Quest/QuestStateData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Army/ArmHealingPopup/ArmHealingPopup.h"
#include "Project/Popup/Army/MilitaryMovementPopup/MilitaryMovementPopup.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"
#include "Project/Popup/Heroes/HeroHealingPopup/HeroHealingPopup.h"
#include "Project/Popup/Lands/QuickMovePopup/QuickMovePopup.h"
#include "Project/Popup/Quests/SpecialQuestPopup/SpecialQuestPopup.h"
#include "Project/Popup/Trade/DiplomacyPopup/DiplomacyPopup.h"
#include "Project/Popup/Trade/ReportInfoPopup/ReportInfoPopup.h"
#include "Project/Scenes/MainUI/CountBadge.h"

namespace
{
using Tasks = QuickButtonTaskUI::Tasks;

constexpr float BUTTON_XPOS_GAB = -85;

// Places the buttons of one row, from the right.
class Row
{
public:
    explicit Row(View view) : m_View(std::move(view)) {}

    void Plain(std::string_view button, bool isShown = true)
    {
        m_View.Show(button, isShown);
        if (isShown)
            m_View[button]->SetX(BUTTON_XPOS_GAB * float(m_ShownCount++));
    }
    void Counted(std::string_view button, int64_t count)
    {
        Plain(button, count > 0);
        ShowCountBadge(m_View[button], std::to_string(count));
    }

private:
    View m_View;
    int m_ShownCount = 0;
};

Tasks Drills(const TerritoryData& holding)
{
    using enum GLEnum::BuildingType;
    Tasks drills;
    for (const GLEnum::BuildingType building : {BarracksPrimary, BarracksSecondary, AngelHoly})
        std::ranges::copy(holding.GetUnderDrillingList(building), std::back_inserter(drills));
    return drills;
}
} // namespace

void QuickButtonUI::OnCreate()
{
    const View view(Node());
    m_TaskList = view["QuickButtonTaskUI"]->Add<QuickButtonTaskUI>();
    ListOnTap("Btn01_Building", [](const TerritoryData& holding) { return holding.GetUnderConstructionList(); });
    ListOnTap("Btn03_MilitaryDrill", Drills);
    ListOnTap("Btn04_Research", [](const TerritoryData& holding) { return holding.GetUnderResearchingList(); });

    view.OnTap("Btn00_Hero", {this, [] { HeroActionPopup::Show().m_IsOnlyReadyHero = true; }});
    view.OnTap("Btn02_MilitaryMove",
               {this, [] {
                    PopupMgr().ShowPopup<MilitaryMovementPopup>()->SetActiveTab(int(Config().LastMilitaryMovementTab));
                }});
    for (const char* trade : {"Btn05_Trade", "Btn06_AutoTrade"})
        view.OnTap(trade, {this, [] { PopupMgr().ShowPopup<DiplomacyPopup>(); }});

    view.OnTap("Btn00_InjuredHero", {this, [] { PopupMgr().ShowPopup<HeroHealingPopup>(); }});
    view.OnTap("Btn01_InjuredUnit", {this, [] { PopupMgr().ShowPopup<ArmHealingPopup>(); }});
    view.OnTap("Btn02_DispatchedHero", {this, [] { HeroActionPopup::Show(HeroActionPopup::Tab::Dispatched); }});
    view.OnTap("Btn03_DispatchingHero", {this, [] { HeroActionPopup::Show(HeroActionPopup::Tab::Dispatching); }});
    view.OnTap("Btn04_MilitaryCoord", {this, [] { PopupMgr().ShowPopup<QuickMovePopup>(); }});
    view.OnTap("Btn05_Report", {this, [] { PopupMgr().ShowPopup<ReportInfoPopup>(); }});
    view.OnTap("Btn06_Trade", {this, [] { PopupMgr().ShowPopup<SpecialQuestPopup>(); }});
}

void QuickButtonUI::ListOnTap(std::string_view name, Tasks (*tasks)(const TerritoryData&))
{
    const Ref<SceneObject> button = View(Node())[name];
    View(button).OnTap("", {this, [this, button, tasks] { m_TaskList->ShowTaskUI(button, tasks(*m_Holding)); }});
}

void QuickButtonUI::OnHoldingChanged()
{
    m_TaskList->Close();
    View(Node()).Show("Top", bool(m_Holding));
    View(Node()).Show("Bottom", bool(m_Holding));
    if (!m_Holding)
        return;
    const TerritoryData& holding = *m_Holding;
    for (const Event<>* change :
         {&holding.ResCountUpdatedCallBack, &holding.BuildingCompleteCallBack, &holding.ResearchCompleteCallBack,
          &holding.ArmUnitCountUpdatedCallBack, &holding.HeroCountUpdatedCallBack, &holding.HeroDataUpdatedCallBack,
          &holding.HeroHealingDataUpdatedCallBack, &holding.DispatchDataUpdatedCallBack,
          &holding.NeighborTradeDataUpdatedCallBack, &holding.HeroDeployBuildingUpdateCallBack,
          &m_User->ActionDataUpdatedCallBack, &m_User->UserQuestListUpdatedCallBack})
        Listen(*change, HANDLER(UpdateButtonState));
    Listen(LordNews::Inst().Seen, HANDLER(UpdateBottomButtonState));
    UpdateButtonState();
}

void QuickButtonUI::UpdateButtonState()
{
    UpdateTopButtonState();
    UpdateBottomButtonState();
}

void QuickButtonUI::UpdateTopButtonState()
{
    const TerritoryData& holding = *m_Holding;
    const KingdomActionData& marches = *m_User->m_KingdomActionData;
    const View view = View(Node()).At("Top");
    Row row(view);
    row.Counted("Btn04_Research", holding.GetUnderResearchingCount());
    row.Counted("Btn03_MilitaryDrill", std::ssize(Drills(holding)));
    row.Counted("Btn02_MilitaryMove", marches.TotalActionCount());
    row.Counted("Btn01_Building", holding.GetUnderConstructionCount());
    row.Counted("Btn00_Hero", std::ssize(holding.GetMovableHeroDataListWithCorpsMaster(holding.m_TerritoryID)));
    row.Counted("Btn05_Trade", holding.m_AutoTradeFlag ? 0 : holding.GetNeighborReceivingTradeDataListCount());
    row.Counted("Btn06_AutoTrade", holding.m_AutoTradeFlag ? holding.GetNeighborWaitTradeDataListCount() : 0);

    const int incoming = marches.EnemyAttackCountExceptHideAction();
    const bool areAllFriends = incoming == marches.EnemyDispatchCount();
    view.Show("AttackMark", incoming > 0 && !areAllFriends);
    view.Show("DispatchMark", incoming > 0 && areAllFriends);
}

void QuickButtonUI::UpdateBottomButtonState()
{
    const TerritoryData& holding = *m_Holding;
    const View view = View(Node()).At("Bottom");
    Row row(view);
    row.Plain("Btn05_Report", !holding.IsArmyBase());
    row.Plain("Btn04_MilitaryCoord");
    row.Plain("Btn06_Trade");
    row.Counted("Btn03_DispatchingHero",
                std::ssize(holding.GetDispatchDataList(true)) + holding.GetShirineExploreHeroCount());
    row.Counted("Btn02_DispatchedHero", std::ssize(holding.GetDispatchDataList(false)));
    row.Counted("Btn01_InjuredUnit", std::ssize(holding.m_ArmUnitInjuredData->GetArmUnitTypeList()));
    row.Counted("Btn00_InjuredHero", std::ssize(holding.GetHealingHeroDataList()));
    view.Show("Btn06_Trade/NewMark", Config().IsNewMerchantState(m_User->GetMerchantQuestState()));
}
