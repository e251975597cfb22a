#include "Project/Popup/Common/TimedTaskActions.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Slider.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Tests/Support/PopupTest.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
using enum Message;

struct TimedTasksTest : SignedInTest
{
    void SetUp() override { SignInAs("veteran"); }

    static TerritoryData& Holding() { return *Edit(User().CurrTerritoryData()); }
    static Ptr<TimedTask> Construction() { return Holding().GetLandData(GLEnum::BuildingType::Mine); }
    template <class Tasks>
    static Ptr<TimedTask> Running(const Tasks& tasks)
    {
        for (const auto& task : tasks.Values())
            if (task->IsRunning())
                return task;
        return nullptr;
    }
    static Ptr<TimedTask> Healing()
    {
        const auto healing = MakePtr<HeroHealingData>();
        healing->m_StartTime = TimeMgr().ServerTime();
        healing->m_ReqTime = 100'000;
        return healing;
    }
};

TEST_F(TimedTasksTest, ALongWaitIsShortenedAndOnlyAResearchHasADiscount)
{
    Edit(DM::Inst().ManageData())->m_TaskSecondsRedDefaultDiaCount = 100;
    const struct
    {
        Ptr<TimedTask> task;
        int64_t seconds;
        int64_t price;
        bool shortens;
    } cases[] = {
        {MakePtr<TerritoryLandData>(), 5999, 100, false}, {MakePtr<TerritoryLandData>(), 6000, 101, true},
        {MakePtr<ArmUnitDrillData>(), 6000, 101, true},   {MakePtr<TechResearchData>(), 6000, 98, false},
        {MakePtr<TechResearchData>(), 61, 0, false},      {MakePtr<HeroHealingData>(), 6000, 101, false},
    };
    for (const auto& [task, seconds, price, shortens] : cases)
    {
        Edit(task)->m_StartTime = TimeMgr().ServerTime();
        Edit(task)->m_ReqTime = seconds;
        EXPECT_EQ(TimedTaskActions::FinishPrice(*task), price);
        EXPECT_EQ(TimedTaskActions::OffersShorten(*task), shortens) << price;
    }
}

TEST_F(TimedTasksTest, EachKindSendsItsOwnRequestAndTellsItsRefusal)
{
    using namespace TimedTaskActions;
    constexpr int UNKNOWN = 3;
    const Ptr<TimedTask> research = Running(Holding().m_ResearchDataDict);
    const Ptr<TimedTask> drill = Running(Holding().m_ArmUnitDrillDict);
    // Shortening is free in this test. At its usual price, it would cost more than finishing these tasks, and the game
    // would offer to finish them instead.
    Edit(DM::Inst().ManageData())->m_TaskSecondsRedDiaCount = 0;
    const struct
    {
        decltype(&Cancel) act;
        Ptr<TimedTask> task;
        int id;
        const char* key;
        int code;
        Message told;
    } cases[] = {
        {FinishNow, Construction(), HeaderIDs::IMMEDIATE_CONST, "ConstResCode",
         ImmediateConstructionCBData::CONST_FAIL_DIACOUNT, LackDiamondMessage},
        {Shorten, Construction(), HeaderIDs::REDUCE_CONST, "ReduceResCode",
         ReduceConstructionCBData::REDUCE_FAIL_INVALIDTARGET, InvalidTargetMessage},
        {Cancel, Construction(), HeaderIDs::CANCEL_CONST, "CancelResCode",
         CancelConstructionCBData::CANCEL_FAIL_INVALIDTARGET, InvalidTargetMessage},
        {FinishNow, research, HeaderIDs::IMMEDIATE_RESEARCH, "ResearchResCode", UNKNOWN, CantFoundResCodeMessage},
        {Shorten, research, HeaderIDs::REDUCE_RESEARCH, "ReduceResCode", ReduceResearchCBData::REDUCE_FAIL_DIACOUNT,
         LackDiamondMessage},
        {Cancel, research, HeaderIDs::CANCEL_TECH_RESEARCH, "CancelResCode",
         CancelTechResearchCBData::CANCEL_FAIL_INVALIDTARGET, InvalidTargetMessage},
        {FinishNow, drill, HeaderIDs::IMMEDIATE_DRILL, "DrillResCode", ImmediateDrillCBData::DRILL_FAIL_INVALIDSHRINE,
         InvalidTargetMessage},
        {Shorten, drill, HeaderIDs::REDUCE_DRILL, "ReduceResCode", ReduceDrillCBData::REDUCE_FAIL_INVALIDSHRINE,
         InvalidTargetMessage},
        {Cancel, drill, HeaderIDs::CANCEL_ARMUNIT_DRILL, "CancelResCode",
         CancelArmUnitDrillCBData::CANCEL_FAIL_INVALIDSHRINE, InvalidTargetMessage},
        {FinishNow, Healing(), HeaderIDs::IMMEDIATE_HEALING, "HealingResCode",
         ImmediateHealingCBData::HEALING_FAIL_INVALIDTARGET, InvalidTargetMessage},
    };
    for (const auto& [act, task, id, key, code, told] : cases)
    {
        SCOPED_TRACE(id);
        Server().Spoil(id, Fault::Answer(Json::Object({{key, code}})));
        act(task, [] { ADD_FAILURE() << "a refusal passed for a success"; });
        AnswerDialog();
        EXPECT_EQ(AnswerDialog(), Printed(told));
        EXPECT_EQ(Server().Requests(id).size(), 1u);
    }
}

TEST_F(TimedTasksTest, ThePriceIsThatOfTheYesAndWhatHasEndedIsNotBought)
{
    int64_t price = User().m_DiamondCount;
    std::vector<int64_t> paid;
    const auto ask = [&]
    {
        ConfirmPrice(
            "", ImmediateTastConfirmMessage, [&] { return price; }, [&](int64_t due) { paid.push_back(due); });
    };
    ask();
    ++price;
    AnswerDialog();
    EXPECT_EQ(AnswerDialog(), Printed(Words(ImmediateTastConfirmMessage, StringUtil::GetCountString(price))))
        << "a higher price is asked anew";
    EXPECT_EQ(AnswerDialog(false), Printed(LackDiamondConfirmMessage));
    ask();
    price = 7;
    AnswerDialog();
    EXPECT_EQ(paid, std::vector<int64_t>{7});

    for (const int64_t left : {0, 1})
    {
        int64_t seconds = 1;
        ConfirmSkip(
            "", ImmediateTastConfirmMessage, WaitKind::Action, [&] { return seconds; },
            [&](int64_t due) { paid.push_back(due); });
        seconds = left;
        AnswerDialog();
    }
    EXPECT_EQ(paid, (std::vector<int64_t>{7, 1})) << "a wait that had ended was bought";

    const Edit<TimedTask> healing = Healing();
    TimedTaskActions::FinishNow(healing);
    healing->m_Status = GLEnum::BuildingStatus::Completed;
    AnswerDialog();
    EXPECT_FALSE(Covered());
    EXPECT_TRUE(Server().Requests(HeaderIDs::IMMEDIATE_HEALING).empty());

    // The drill's time is up, but the server's reply that the drill has ended is still missing.
    const Edit<TimedTask> drill = Running(Holding().m_ArmUnitDrillDict);
    drill->m_IsCheckingComplete = true;
    for (const auto act : {TimedTaskActions::Shorten, TimedTaskActions::FinishNow})
    {
        act(drill, {});
        const int64_t seconds = std::exchange(drill->m_ReqTime, 0);
        AnswerDialog();
        EXPECT_FALSE(Covered() || m_Player.Sees("AlertPopup"));
        drill->m_ReqTime = seconds;
    }
    EXPECT_TRUE(Server().Requests(HeaderIDs::IMMEDIATE_DRILL).empty());
}

TEST_F(TimedTasksTest, WhoThinksForHoursAboutShorteningMayFinishForLess)
{
    const Edit<TimedTask> mine = Construction();
    mine->m_ReqTime += 100'000;
    TimedTaskActions::Shorten(mine);
    mine->m_ReqTime -= 100'000;
    const int64_t price = TimedTaskActions::FinishPrice(*mine);
    AnswerDialog();
    EXPECT_EQ(AnswerDialog(), Printed(Words(ImmediateTastConfirmMessage, price)));
    EXPECT_TRUE(StepUntil([&] { return !Construction()->IsRunning(); }));
    EXPECT_TRUE(Server().Requests(HeaderIDs::REDUCE_CONST).empty());
}

using CountdownTest = PopupTest;

TEST_F(CountdownTest, ItFollowsTheServersClockAndEndsOnce)
{
    const DateTime start = TimeManager::ParseExact("2026-04-15 10:00:00");
    TimeMgr().SetServerTime(start);
    const Ref<SceneObject> bar = Gl().GameUIRootObj()->Load("Prefabs/Kit/Bar", false);
    const Ref<CountdownUI> countdown = bar->Add<CountdownUI>();
    int drawings = 0, ends = 0;
    countdown->m_OnSecond = [&] { ++drawings; };
    countdown->Until(start.AddSeconds(100), [&] { ++ends; });
    EXPECT_EQ(bar->Find<Label>("Label")->Text(), "00:01:40");

    bar->SetActive(true);
    App().StepFor(2.5f);
    EXPECT_EQ(drawings, 3);
    TimeMgr().SetServerTime(start.AddSeconds(75));
    Step();
    EXPECT_EQ(bar->Find<Label>("Label")->Text(), "00:00:25");
    EXPECT_NEAR(bar->Get<Slider>()->Value(), 0.75f, 0.01f);
    EXPECT_EQ(ends, 0);

    TimeMgr().SetServerTime(start.AddSeconds(200));
    App().StepFor(2);
    EXPECT_EQ(bar->Find<Label>("Label")->Text(), "00:00:00");
    EXPECT_EQ(ends, 1);
}
} // namespace
