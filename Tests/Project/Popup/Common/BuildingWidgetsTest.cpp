#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

#include "Engine/Interface/Label.h"
#include "Programs/Support/BareScene.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/Guilds/PopupCommonDiplomacyUI.h"
#include "Project/Popup/Common/Portraits/PopupCommonQuestProfileUI.h"
#include "Project/Popup/Common/TimedTaskActions.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
using enum Message;
using GLEnum::BuildingType;

struct BuildingScene : BareScene, IBuildingActions
{
    void OnBuildingAction(BuildingAction action, const Ptr<TerritoryLandData>& land, Ref<PopupBase>) override
    {
        m_Asked.push_back(action);
        if (action == BuildingAction::Reduce)
            TimedTaskActions::Shorten(land);
    }

    std::vector<BuildingAction> m_Asked;
};

struct BuildingWidgetsTest : SignedInTest
{
    void SetUp() override
    {
        SignInAs("veteran");
        constexpr auto TYPE = GLEnum::SceneType::KingdomScene;
        SceneMgr().ReplaceScene(TYPE, [] { return std::make_shared<BuildingScene>(); });
        SceneMgr().LaunchScene(TYPE, 0, false);
        ASSERT_TRUE(StepUntilScene(TYPE));
    }

    static TerritoryData& Holding() { return *Edit(CurrTerritory()); }
    static std::vector<BuildingAction> Asked() { return SceneMgr().CurrScene().As<BuildingScene>()->m_Asked; }
    static void Show(const std::string& sample)
    {
        Samples::Find(sample)->open();
        Settle();
    }
};

TEST_F(BuildingWidgetsTest, TheStateFollowsItsLandAndItsButtonsReachTheScene)
{
    const Ptr<TerritoryLandData> mine = Holding().GetLandData(BuildingType::Mine);
    ManageInfoData& rules = *Edit(DM::Inst().ManageData());
    rules.m_TaskSecondsRedDefaultDiaCount = rules.m_TaskSecondsRedDiaCount = 0;
    Show("Popup/Common/CommonBuildingStateUI.Busy");
    const std::string hours = m_Player.Read("ProgressBar").substr(0, 5);
    Tap("UnderConstUI/Cancel");
    Tap("UnderConstUI/Reduce");
    AnswerDialog();
    WaitAnswered(1);
    EXPECT_NE(m_Player.Read("ProgressBar").substr(0, 5), hours);
    EXPECT_EQ(Asked(), (std::vector{BuildingAction::Cancel, BuildingAction::Reduce}));

    Edit(Holding().GetLandData(BuildingType::Mine))->m_Status = GLEnum::BuildingStatus::Completed;
    Step();
    EXPECT_FALSE(m_Player.Sees("UnderConstUI"));
    EXPECT_TRUE(m_Player.Sees("AfterLabel"));
    EXPECT_FALSE(m_Player.Sees("Destroy"));

    Edit(Holding().GetLandData(BuildingType::Mine))->m_BuildingLevel = mine->m_BuildingData->m_MaxLevel;
    Holding().BuildingCompleteCallBack.Raise();
    EXPECT_TRUE(m_Player.Sees("BuildEndLabel"));
    EXPECT_FALSE(m_Player.Sees("NextUI"));
}

TEST_F(BuildingWidgetsTest, WhatLacksIsToldAndAVeryLongConstructionIsConfirmed)
{
    const Ptr<TerritoryLandData> land = Holding().GetLandData(BuildingType::Laboratory);
    BuildingData::LevelData& next = *Edit(land->m_BuildingData->GetLevelData(land->m_BuildingLevel + 1));
    next.m_ReqTime = 100'000'000;
    next.m_ReqGold = next.m_ReqFire = 1'000'000;
    Show("Popup/Common/CommonBuildingStateUI");
    Tap("Lack");
    EXPECT_EQ(AnswerDialog(), Printed(LackElementMessagse));
    next.m_ReqFire = 0;
    Tap("Lack");
    EXPECT_EQ(AnswerDialog(false), Printed(LackResourcesConfirmMessage));

    next.m_ReqGold = 1;
    Holding().ResCountUpdatedCallBack.Raise();
    for (const bool yes : {false, true})
    {
        Tap("NextUI/Building");
        AnswerDialog(yes);
    }
    Tap("Destroy");
    EXPECT_EQ(Asked(), (std::vector{BuildingAction::Build, BuildingAction::Destroy}));

    Server().Spoil(HeaderIDs::HERO_BUILDING_DEPLOY,
                   Fault::Answer(Json::Object({{"DeployResCode", HeroBuildingDeployCBData::DEPLOY_FAIL_CORPSHERO}})));
    Tap("ReleaseBtn");
    AnswerDialog();
    EXPECT_EQ(AnswerDialog(), Printed(CorpsHeroUnableMessage));
}

TEST_F(BuildingWidgetsTest, CostsArePackedAndRedWhereShort)
{
    Show("Samples/Portraits");
    const Ref<CostRowUI> row = m_Player.Find("Costs")->Get<CostRowUI>();
    const Cost plenty = {"ResourceIcon_Gold", 150'000, 200'000}, lacking = {"ResourceIcon_Iron", 99'999, 50'000};
    row->SetData({plenty, {"ResourceIcon_Food", 0, 0}, lacking});
    EXPECT_EQ(m_Player.Read("Res0"), "150K / 200K");
    EXPECT_TRUE(m_Player.Find("Res1/CountLabel")
                    ->Get<Label>()
                    ->Text()
                    .starts_with(StringUtil::Colored(CLConst::LACK_RESOURCES_COLOR, "99,999")));
    row->SetData({plenty});
    EXPECT_FALSE(m_Player.Sees("Res1"));
    EXPECT_TRUE(CanPay({plenty}));
    EXPECT_FALSE(CanPay({plenty, lacking}));
}

TEST_F(BuildingWidgetsTest, AQuestsPortraitTellsOnceThatItsTimeIsUpAndHidesWithoutAQuest)
{
    Show("Samples/Portraits");
    const auto portrait = m_Player.Find("TimedQuest")->Get<PopupCommonQuestProfileUI>();
    int ends = 0;
    portrait->m_ProgressTimerEndCallBack = [&] { ++ends; };
    EXPECT_TRUE(m_Player.Sees("TimedQuest/TimeLabel"));
    Skip(TimeSpan::FromDays(40));
    WaitAnswered(2);
    EXPECT_FALSE(m_Player.Sees("TimedQuest/TimeLabel"));
    EXPECT_EQ(ends, 1);
    portrait->SetData(nullptr);
    EXPECT_FALSE(m_Player.Sees("TimedQuest"));
}

TEST_F(BuildingWidgetsTest, ARelationOpensOnlyInTheMenuAndNotDuringTheCoolDown)
{
    Show("Popup/Common/CommonDiplomacyUI");
    m_Player.Expect("War", "Iron Tigers");
    MyGuildData& guild = *Edit(DM::Inst().GuildData().MyGuild());
    guild.m_DiplomacyReqTime = TimeMgr().ServerTime();
    const auto isAnswered = [&](std::string_view row)
    {
        Tap(row);
        Settle();
        return PopupMgr().IsExistPopup("AlertPopup");
    };
    EXPECT_FALSE(isAnswered("War/DiplomacyItemUI0"));
    m_Player.Find("Widgets")->Get<PopupCommonDiplomacyUI>()->m_DiplomacyMenu = true;
    EXPECT_FALSE(isAnswered("Dependency/DiplomacyItemUI0"));
    ASSERT_TRUE(isAnswered("War/DiplomacyItemUI0"));
    EXPECT_EQ(AnswerDialog(), Printed(GuildDiplomacyFailCollDown));
}
} // namespace
