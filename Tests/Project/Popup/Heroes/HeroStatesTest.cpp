// Tests of what lists and cards show about a hero's state.

#include "Engine/Interface/TouchArea.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Turn.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"
#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleInfoPopup.h"
#include "Project/Popup/Town/LordSelectPopup/LordSelectPopup.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::BuildingType;

namespace
{
// Heroes of the main town of the lord "veteran".
constexpr int COMMANDER = 801, MINISTER = 702, MANAGER = 902, WOUNDED = 703, IDLE = 105, MARCHING = 706,
              SENT_AWAY = 406;

class HeroStatesTest : public SignedInTest
{
protected:
    void SetUp() override { SignInAs("veteran"); }

    static Ptr<TerritoryHeroData> Hero(int heroID) { return CurrTerritory()->GetHeroDataByHeroID(heroID); }
    static std::string Row(int heroID) { return "[" + Hero(heroID)->Name() + "]/"; }
};

TEST_F(HeroStatesTest, WhoIsPostedShortlyBeforeAReportIsQueuedForTheNextUnlessTheLordStaysAway)
{
    std::optional<int> told;
    HoldingNews::Inst().Report.Add([&](int posted, int, int) { told = posted; });
    const Ptr<TerritoryLandData> mine = CurrTerritory()->GetLandData(BuildingType::Mine);
    const int before = int(CurrTerritory()->GetTotalDeployHeroCount());
    Open<CastleInfoPopup>(
        [](CastleInfoPopup& popup)
        {
            popup.m_SelectedLandData = CurrTerritory()->GetLandData(BuildingType::Castle);
            popup.SetActiveTab(int(CastleInfoPopup::Tab::BuildingHero));
        });
    const std::string row = "[" + mine->m_BuildingData->Name() + "]/";
    for (const auto& [away, count] : {std::pair(0.4, before), {5, before + 1}})
    {
        Skip(CurrTerritory()->m_ReportUpdateTime.AddMinutes(-20) - TimeMgr().ServerTime());
        for (const int64_t hiredID : {int64_t(-1), Hero(IDLE)->m_HiredID})
            ASK(HeroBuildingDeploy(mine->m_LandIndex, hiredID, callBack));
        m_Player.ScrollTo("CastleInfoPopup/ListUI", row + "Posted");
        m_Player.Until(row + "PostedReadyUI");
        told.reset();
        Skip(TimeSpan::FromHours(away));
        ASSERT_TRUE(StepUntil([&] { return told.has_value(); }));
        EXPECT_EQ(told, count) << "after " << away << " hours";
        m_Player.UntilGone(row + "PostedReadyUI");
    }
}

TEST_F(HeroStatesTest, WhoRecoversAtMidnightIsSeenToBeWell)
{
    const auto health = [] { return Hero(IDLE)->m_HitPoint; };
    Skip(TimeMgr().ServerTime().Date().AddDays(1).AddMinutes(-2) - TimeMgr().ServerTime());
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            seat.holding.Heroes.at(Hero(IDLE)->m_HiredID).HitPoints = 1;
            Alert(seat, seat.lord.ID);
        });
    ASSERT_TRUE(StepUntil([&] { return health() == 1; }));
    // This skip must be short. After a long skip, the hourly report would reload the heroes anyway.
    Skip(TimeMgr().ServerTime().Date().AddDays(1).AddSeconds(-5) - TimeMgr().ServerTime());
    EXPECT_TRUE(StepUntil([&] { return health() == Hero(IDLE)->HitPointMax(); }, 60));
}

TEST_F(HeroStatesTest, WhatAReportTeachesIsSeenAtOnce)
{
    const auto experience = [] { return Hero(MANAGER)->m_ExpPoint; };
    Skip(CurrTerritory()->m_ReportUpdateTime.AddSeconds(-60) - TimeMgr().ServerTime());
    WaitAnswered(30);
    const int64_t before = experience();
    EXPECT_TRUE(StepUntil([&] { return experience() > before; }, 90));
}

TEST_F(HeroStatesTest, ThePickerNamesTheTownsManager)
{
    Open<HeroSelectPopup>();
    EXPECT_EQ(m_Player.Read(Row(MANAGER) + "LordMark"), "Manager");
    EXPECT_EQ(m_Player.Read(Row(MANAGER) + "StateLabel"), "Manager");
}

TEST_F(HeroStatesTest, WhoPicksACommanderIsToldSo)
{
    Open<HeroSelectPopup>([](HeroSelectPopup& picker)
                          { picker.m_HeroSelectionType = GLEnum::HeroSelectionType::CorpsComdHero; });
    m_Player.Expect("HeroSelectPopup/TipLabel", "command the legion");
}

TEST_F(HeroStatesTest, ThePickerLeadsOnToAMarchAndSaysSo)
{
    Open<HeroSelectPopup>();
    for (const int heroID : {IDLE, SENT_AWAY, MARCHING})
    {
        m_Player.ScrollTo("HeroSelectPopup/ListUI", Row(heroID) + "Portrait");
        const Ref<SceneObject> state = m_Player.Find(Row(heroID) + "State");
        EXPECT_EQ(state->Get<TouchArea>()->IsEnabled(), heroID != IDLE) << heroID;
        EXPECT_EQ(state->Find("StateLabel/WayOn")->IsActive(), heroID == MARCHING) << heroID;
    }
    Tap(Row(MARCHING) + "State");
    m_Player.Until("MilitaryMovementPopup");
}

TEST_F(HeroStatesTest, WhoIsAwayShowsHisUnitsButTakesNoOthers)
{
    Open<HeroSelectPopup>();
    for (const int heroID : {IDLE, MARCHING, SENT_AWAY})
    {
        SCOPED_TRACE(heroID);
        m_Player.ScrollTo("HeroSelectPopup/ListUI", Row(heroID) + "Portrait");
        Tap(Row(heroID) + "BGSprite");
        m_Player.Expect("MilitaryCorpsPopup/TitleLabel", heroID == IDLE ? "Organize" : "Units");
        EXPECT_EQ(m_Player.Sees("MilitaryCorpsPopup/AllSet"), heroID == IDLE);
        Tap("Pool/Unit102");
        m_Player.Until(heroID == IDLE ? "ArmUnitDeployPopup" : "ArmUnitProfilePopup");
        m_Player.Back();
        Tap("MilitaryCorpsPopup/OK");
        m_Player.UntilGone("MilitaryCorpsPopup");
    }
}

TEST_F(HeroStatesTest, ACardKnowsHisWoundsThoughItemsAreBeingMovedAndThatHeIsInNoLegion)
{
    const Ptr<TerritoryHeroData> hero = Hero(WOUNDED);
    const Ptr<ITerritoryHeroItemData> item = CurrTerritory()->GetTerritoryStorageItemDataList(nullptr).front();
    CurrTerritory()->MovesOf(hero->m_HiredID).TransItemPosition(*item, GLEnum::ItemStoreType::Inventory, 1, 0);
    const Ref<HeroCardProfilePopup> card = HeroCardProfilePopup::Show(hero);
    m_Player.Expect("CorpsProfile", "No Legion");
    card->SetRightActiveTab(HeroCardProfilePopup::RightTab::Detail);
    m_Player.Expect("DetailTab/HitPointBar", Format("{0:N0}/{1:N0}", hero->m_HitPoint, hero->HitPointMax()));
}

TEST_F(HeroStatesTest, WhoHasTakenOffHisArmourIsAsHealthyOnEveryScreen)
{
    const Ptr<TerritoryHeroData> hero = Hero(COMMANDER);
    const int before = hero->HitPointMax();
    for (const auto& item : hero->GetEquipItemDataList())
        CurrTerritory()->MovesOf(hero->m_HiredID).TransItemPosition(*item, GLEnum::ItemStoreType::Storage, 1, 0);
    ASSERT_LT(hero->HitPointMax(), before);
    const std::string healthy = Format("{0:N0}/{0:N0}", hero->HitPointMax());
    HeroCardProfilePopup::Show(hero)->SetRightActiveTab(HeroCardProfilePopup::RightTab::Detail);
    m_Player.Expect("DetailTab/HitPointBar", healthy);
    HeroViews::ShowUnitsOf(hero);
    m_Player.Expect("MilitaryCorpsPopup/HitPoints", healthy);

    Edit(hero)->m_HitPoint = before / 2;
    EXPECT_EQ(hero->HitPointAfterMoves(), before / 2 * hero->HitPointMax() / before);
}

TEST_F(HeroStatesTest, ANewManagerBringsTheSilverThatHisRowHasPromised)
{
    Open<LordSelectPopup>();
    for (const int heroID : {MINISTER, IDLE, MANAGER})
    {
        m_Player.ScrollTo("LordSelectPopup/ListUI", Row(heroID) + "HireBtn");
        const std::string promised = m_Player.Read(Row(heroID) + "Figure0/Gap");
        const double before = CurrTerritory()->Rate(Stock::Gold);
        Tap(Row(heroID) + "HireBtn");
        WaitAnswered(1);
        ASSERT_TRUE(CurrTerritory()->IsLordHero(*Hero(heroID)));
        const double gain = CurrTerritory()->Rate(Stock::Gold) / before - 1;
        EXPECT_EQ(promised, Format("{0:0.00}%", std::abs(gain) * 100)) << heroID;
        Skip(TimeSpan::FromHours(1));
    }
}
} // namespace
