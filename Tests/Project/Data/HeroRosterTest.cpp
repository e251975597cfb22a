#include "Tests/Project/Data/HeroesTown.h"

#include "Project/Data/Building/DeployBuildingData.h"
#include "Project/Data/Common/News.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Global/SNConst.h"
#include "Tests/Project/Data/DataTest.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
enum : int64_t
{
    LORD = 1,
    IDLE,
    HURT,
    POSTED,
    PATROL,
    PUPIL,
    MARCHER,
    SENT,
    EXPLORER,
    MASTER,
    FOLLOWER,
    ABROAD,
    STORY
};

struct HeroRosterTest : DataTest, HeroesTown
{
    using HeroesTown::IDs;

    // Hires one hero for each state that a hero can be in.
    void HireEverybody()
    {
        for (int64_t id = LORD; id <= STORY; ++id)
            Hire(id)->SetArmUnitCount(1, 10);
        m_Town->SetLordHeroHiredID(LORD);
        m_Town->SetLordLandData(LORD, NOON);
        Edit(m_Town->GetHeroData(HURT))->m_HitPoint = 0;
        m_Town->SetHeroLandData(TerritoryLandIndex::Land01, POSTED, NOON);
        m_Town->m_PatrolMasterHiredID = PATROL;
        m_Town->m_TrainingHiredID = PUPIL;
        March(MARCHER);
        Dispatch(1, SENT, 99);
        m_Town->m_DispatchingHiredIDDataDict.Set(SENT, SENT);
        Edit(m_Town->m_HeroShrineExpDataDict.Set(1, MakePtr<HeroShrineExpData>()))->m_HiredID = EXPLORER;
        FormCorps(1, 0, {MASTER, FOLLOWER});
        Edit(m_Town->GetHeroData(ABROAD))->m_TerritoryID = 12;
        Edit(m_Town->GetHeroData(STORY))->m_HeroSection = HeroSectionType::NPC;
    }
};
} // namespace

TEST_F(HeroRosterTest, EachListTakesTheHeroesWhoAreFreeForItsPurpose)
{
    HireEverybody();
    const TerritoryData& town = *m_Town;
    TerritorySimpleData summary;
    summary.m_DispatchingHiredIDHashSet = {SENT};
    summary.m_TerritoryDataDict.Set(12, MakePtr<TerritorySimpleData::TerrInfoData>());
    const HeroCorpsData* corps = town.GetHeroCorpsData(FOLLOWER).Get();

    const std::pair<TerritoryData::HeroList, std::vector<int64_t>> lists[] = {
        {town.GetTerritoryHeroDataList(true), {POSTED, PATROL, PUPIL, MARCHER, SENT, EXPLORER}},
        {town.GetMovableHeroDataList(true), {LORD, IDLE, MASTER, FOLLOWER, STORY}},
        {town.GetConsumableHeroDataList(IDLE), {HURT, MASTER, FOLLOWER}},
        {town.GetItemReceiveHeroDataList(false), {IDLE, HURT, MASTER, FOLLOWER, STORY}},
        {town.GetTrainingableHeroDataList(true), {IDLE, HURT, STORY}},
        {town.GetMovableHeroDataListWithCorpsMaster(11), {IDLE, MASTER, STORY}},
        {town.GetMovableHeroDataListWithCorpsMasterIgnoreHP(12), {ABROAD}},
        {town.GetMovablePatrolableHeroDataList(true), {IDLE, PATROL, MASTER, FOLLOWER, STORY}},
        {town.GetTerritoryPatrolableHeroDataList(true), {LORD, POSTED, PUPIL, MARCHER, SENT, EXPLORER}},
        {town.GetTerritoryHeroDataExceptDeployBuildingList(true), {PATROL, PUPIL, MARCHER, SENT, EXPLORER}},
        {town.GetActionHeroDataList(true), {LORD, IDLE, MASTER, STORY}},
        {town.GetActionLordHeroDataList(), {IDLE, STORY}},
        {town.GetTerritoryCorpsCommanderDataList(false), {MASTER}},
        {town.GetTerritoryCorpsCommanderableHeroDataList(nullptr, true), {LORD, IDLE, STORY}},
        {town.GetTerritoryCorpsCommanderableHeroDataList(town.GetHeroData(MASTER).Get(), false),
         {IDLE, MASTER, FOLLOWER, STORY}},
        {town.GetTerritoryCorpsHeroDataList(corps, true), {IDLE, MASTER, FOLLOWER, STORY}},
        {town.GetTerritoryHeroDataList(summary, true), {MARCHER, SENT, EXPLORER}},
        {town.GetTerritoryAllHeroDataList(summary, false), {ABROAD}},
        {town.GetTerritoryMovableHeroDataList(summary, false, true, false),
         {LORD, IDLE, POSTED, PATROL, PUPIL, MASTER, STORY}},
        {town.GetTerritoryMovableHeroDataList(summary, true, false, true), {IDLE, MARCHER, SENT, EXPLORER, STORY}}};
    for (int row = 0; const auto& [list, expected] : lists)
        EXPECT_EQ(IDs(list), expected) << "row " << row++;

    for (int64_t id = LORD; id <= STORY; ++id)
        EXPECT_EQ(town.CanHeroSetArmunit(id), id != POSTED && id != PATROL && id != PUPIL && id != FOLLOWER) << id;

    KingdomLandData land;
    land.m_TerritoryID = 11;
    EXPECT_EQ(town.GetTerritoryHeroCount(land, false), 12);
    EXPECT_EQ(town.GetTerritoryHeroCount(land, true), 3);
    EXPECT_EQ(town.GetTerritoryHurtHeroCount(land), 1);
    EXPECT_EQ(town.GetTerritoryHeroAllUnitCount(11), 100);
    land.m_TerritoryID = 12;
    land.m_LordHeroHiredID = ABROAD;
    EXPECT_EQ(town.GetTerritoryHeroCount(land, true), 0);

    EXPECT_EQ(town.GetArmyBaseArmyCount(), 60);
    March(MASTER);
    EXPECT_EQ(town.GetArmyBaseCorpsCount(), 0);
    EXPECT_EQ(town.GetArmyBaseArmUnitCountInfo().total, 10);
    EXPECT_EQ(town.GetArmyBaseCorpsCountInfo().cur, 0);
}

TEST_F(HeroRosterTest, AHeroShowsWhatHeIsDoing)
{
    HireEverybody();
    using enum Message;
    const std::tuple<int64_t, DisplayText, std::string> states[] = {{LORD, HeroIsHead, "Lord"},
                                                                    {IDLE, HeroIsWaiting, "StandBy"},
                                                                    {HURT, HeroIsHurt, "LostBase"},
                                                                    {POSTED, HeroIsInBuilding, "Building"},
                                                                    {PATROL, HeroIsPatrol, "Exploration"},
                                                                    {MARCHER, Caption::HeroStateAttack, "Attack"},
                                                                    {SENT, HeroIsDispatched, "Dispatch"},
                                                                    {EXPLORER, HeroIsExploreReady, "Exploration"},
                                                                    {FOLLOWER, HeroIsCorpsMember, "Exploration"},
                                                                    {ABROAD, HeroIsNotThisTerr, "Scouting"}};
    for (const auto& [id, state, icon] : states)
    {
        const TerritoryHeroData& hero = *m_Town->GetHeroData(id);
        EXPECT_EQ(hero.GetStateInfo(), std::string(state)) << id;
        EXPECT_EQ(SNConst::GetHeroStateIconSpriteName(hero), "ArmIcon_" + icon) << id;
        EXPECT_EQ(hero.IsExistInTerritory(), id != MARCHER && id != SENT && id != EXPLORER) << id;
    }
    March(HURT, KingdomActionType::BaseAttack);
    EXPECT_EQ(m_Town->GetHeroData(HURT)->GetStateInfo(), DisplayText(Caption::HeroStateAttack)) << "on an army base";
    March(IDLE, KingdomActionType::Trade);
    EXPECT_FALSE(m_Town->GetHeroData(IDLE)->IsStandBy());
    EXPECT_EQ(m_Town->GetHeroData(IDLE)->GetStateInfo(), DisplayText(HeroIsMoving)) << "it has no word of its own";

    TerritorySimpleData::TerrInfoData there;
    there.m_HeroTrainingHiredID = ABROAD;
    EXPECT_EQ(SNConst::GetHeroStateIconSpriteName(there, *m_Town->GetHeroData(ABROAD), false), "ArmIcon_Move");
    EXPECT_EQ(SNConst::GetHeroStateIconSpriteName(there, *m_Town->GetHeroData(MARCHER), false), "ArmIcon_Attack");
}

TEST_F(HeroRosterTest, HeroesAreOrderedAsThePlayerChoseAndTheHurtByTheirWounds)
{
    Hire(1, 1)->m_Level = 9;
    Hire(2, 2)->m_Level = 2;
    Hire(3, 2)->m_Level = 5;
    Hire(4, 1)->m_Level = 3;
    March(2)->m_StartTime = NOON;
    March(3)->m_StartTime = NOON.AddSeconds(1);
    March(5)->m_HeroHiredIDList.clear();
    const std::vector<int64_t> orders[] = {{3, 2, 1, 4}, {1, 3, 4, 2}, {1, 4, 3, 2}, {2, 3, 1, 4}};
    for (int choice = 0; choice < 4; ++choice)
    {
        Config().SortOrder(SortOrderType::TerritoryHero).Set(choice);
        EXPECT_EQ(IDs(m_Town->GetUserHeroDataList(true)), orders[choice]) << choice;
    }

    for (const auto& [id, hitPoint] : {std::pair(6, 0), {7, 0}, {8, -1}})
        Hire(id)->m_HitPoint = hitPoint;
    m_Town->SetHeroLandData(TerritoryLandIndex::Land01, 7, NOON);
    EXPECT_THAT(IDs(m_Town->GetHealingHeroDataList()), ElementsAre(8, 7, 6));
}

TEST_F(HeroRosterTest, ADismissedHeroLeavesHisUnitsAndHisRoom)
{
    HireEverybody();
    m_Town->m_HiringHeroLineCount = 10;
    Boost(ShopItemType::HiringHeroLineCount, 2);
    EXPECT_EQ(std::pair(m_Town->HiredHeroCount(), m_Town->HiringHeroMaxCount()), std::pair(12, 12));
    EXPECT_EQ(m_Town->CurrHeroMaxPlusDiaCount(), 225);

    Heard();
    m_Town->UnhireHero(IDLE);
    m_Town->UnhireHero(IDLE);
    EXPECT_EQ(Heard(), "count heroes");
    EXPECT_EQ(m_Town->GetArmUnitCount(1), 10);
    EXPECT_EQ(m_Town->HiredHeroCount(), 11);
}

TEST_F(HeroRosterTest, ADisbandedCorpsKeepsItsFlagUntilItsRestIsOver)
{
    Hire(1)->m_Level = 10;
    Hire(2)->m_Level = 11;
    Hire(3);
    const Ptr<HeroCorpsData> corps = FormCorps(5, 2, {1, 2, 77});
    FormCorps(6, 0, {-1});
    FormCorps(7, 1, {3});
    const auto flags = [&] { return DataTest::IDs(m_Town->GetHeroCorpsList(), &HeroCorpsData::m_CorpsFlagID); };
    EXPECT_THAT(flags(), ElementsAre(1, 2, 0));
    EXPECT_THAT(IDs(m_Town->GetCorpsMasterHeroDataList()), ElementsAre(3, 1));
    EXPECT_FALSE(m_Town->CanCreateCorps());

    SetServerTime(NOON.AddSeconds(60));
    EXPECT_THAT(flags(), ElementsAre(1, 2));
    EXPECT_THAT(m_Town->GetCorpsFlagList(), IsEmpty());
    SetServerTime(NOON.AddSeconds(61));
    EXPECT_THAT(m_Town->GetCorpsFlagList(), ElementsAre(0));
    EXPECT_TRUE(m_Town->CanCreateCorps());

    EXPECT_EQ(corps->GetAvgLevel(), 10);
    EXPECT_TRUE(m_Town->CanHeroKingdomAction(*corps));
    Edit(m_Town->GetHeroData(2))->m_HitPoint = 0;
    EXPECT_FALSE(m_Town->CanHeroKingdomAction(*corps));

    Json row = *Json::Parse(R"({"CorpsID": 5, "MasterHiredID": 1, "PositionList": [{"PositionID": 0, "HiredID": 1},
        {"PositionID": 1, "HiredID": 77}, {"PositionID": 1, "HiredID": 3}, {"PositionID": 2, "HiredID": 77}, {"PositionID": 3, "HiredID": 2}]})");
    EXPECT_THAT(HeroCorpsData(row).CorpsHiredIDList(), ElementsAre(1, 77, 2));
    EXPECT_TRUE(HeroCorpsData(row).Equals(*corps));
    row["MasterHiredID"] = -1;
    EXPECT_THAT(HeroCorpsData(row).CorpsHiredIDList(), IsEmpty());
}

TEST_F(HeroRosterTest, GuestsPatrolsAndExplorationsAreListedByTheirLeaders)
{
    Dispatch(1, 21, 11, 4);
    Dispatch(2, 22, 11, 4, true);
    Dispatch(3, 23, 99);
    EXPECT_THAT(DataTest::IDs(m_Town->GetDispatchDataList(false), &DispatchHeroData::m_HiredID), ElementsAre(22));
    EXPECT_THAT(DataTest::IDs(m_Town->GetDispatchDataList(true), &DispatchHeroData::m_HiredID), ElementsAre(23));
    EXPECT_THAT(m_Town->GetDispatchCorpsHiredIDList(4), ElementsAre(22, 21));
    EXPECT_TRUE(m_Town->HasDispatchingHero(99) && !m_Town->HasDispatchingHero(11));

    Hire(1);
    Hire(2);
    m_Town->m_HeroPatrolDataList.Set(1, NOON.AddMinutes(30));
    m_Town->m_HeroPatrolDataList.Set(77, NOON.AddMinutes(10));
    EXPECT_THAT(m_Town->GetHeroPatrolAllHeroDataList(), IsEmpty());
    m_Town->m_PatrolMasterHiredID = 2;
    EXPECT_THAT(IDs(m_Town->GetHeroPatrolAllHeroDataList()), ElementsAre(2, 1));
    EXPECT_EQ(m_Town->GetPatrolMaxDepolyTime(), NOON.AddMinutes(30));

    std::vector<BuildingType> posts;
    for (const Ptr<DeployBuildingData>& post : m_Town->GetHeroDeployableBuildingDataList())
        posts.push_back(post->m_BuildingData->m_BuildingType);
    EXPECT_THAT(posts, ElementsAre(BuildingType::Castle, BuildingType::Patrol, BuildingType::BarracksPrimary));

    const auto exploration = m_Town->m_ShrineExplorationDataList.emplace_back(MakePtr<ShrineExplorationInfoData>());
    for (const auto& [start, end, canBegin] : {std::tuple(DateTime(), DateTime(), true),
                                               {{}, NOON.AddSeconds(-99), false},
                                               {{}, NOON.AddSeconds(-100), true},
                                               {NOON, {}, false}})
    {
        Edit(exploration)->m_StartTime = start;
        Edit(exploration)->m_EndTime = end;
        EXPECT_EQ(m_Town->IsShowBuildingPopInfo(BuildingType::HellGate), canBegin) << end;
    }
}

TEST_F(HeroRosterTest, ASceneIsToldWhichScreenAHeroCallsFor)
{
    HireEverybody();
    std::vector<std::string> asked;
    HeroNews& news = HeroNews::Inst();
    news.ShowHealing.Add([&] { asked.push_back("healing"); });
    news.ShowHeroAction.Add([&](int64_t, HeroActionType tab) { asked.push_back(NameOf(tab)); });
    news.AttrTransPending.Add([&](const HeroNews::AttrTransmission& pending)
                              { asked.push_back("to " + std::to_string(pending.targetHero->m_HiredID)); });
    news.AttrTransElsewhere.Add([&](int64_t holding) { asked.push_back("go " + std::to_string(holding)); });
    Handler<> closeAlert;
    News::Inst().Alert.Add(
        [&](const DisplayText&, const DisplayText&, Handler<> afterwards)
        {
            asked.push_back("alert");
            closeAlert = afterwards;
        });

    for (const int64_t id : std::vector<int64_t>{-1, HURT, SENT, IDLE})
        m_Town->ShowTargetHeroInfo(id);
    m_Town->m_AttrTargetHiredID = IDLE;
    for (const auto& [holding, slotID] : {std::pair(12, -1), {11, -1}, {11, -1}, {12, -1}, {11, 4}, {11, 4}})
    {
        m_Town->m_AttrTransTerritoryID = holding;
        m_Town->m_AttrTransSlotID = slotID;
        m_Town->OpenHeroAttrTransPopup();
    }
    closeAlert();
    const auto home = MakePtr<KingdomLandData>();
    Edit(home)->m_TerritoryID = m_Town->m_TerritoryID;
    EditUser().AddUserTerrKLandData(home);
    m_Town->m_AttrTransTerritoryID = 12;
    m_Town->OpenHeroAttrTransPopup();
    EXPECT_THAT(asked, ElementsAre("healing", "Dispatching", "Management", "alert", "to 2", "to 2", "to 2", "go 12"))
        << "an offer once, what is paid for each time, but nothing in a town that the player has lost";
}
