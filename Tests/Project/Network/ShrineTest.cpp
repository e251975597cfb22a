#include "Project/Data/Common/News.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Tests/Project/Data/GuildTest.h"
#include "Tests/Support/GameTables.h"

using namespace GLEnum;
using namespace HeaderIDs;
using testing::ElementsAre;
using ShrineTest = GuildTest;

TEST_F(ShrineTest, AnExplorationThatIsOverIsClaimedOnceAndAgainOnlyAfterAPause)
{
    int toasts = 0;
    News::Inst().Toast.Add({Body(), [&] { ++toasts; }});
    const auto hero = MakePtr<HeroShrineExpData>();
    hero->m_ExplorationID = 4;
    Holding().m_HeroShrineExpDataDict.Set(4, hero);
    const auto play = [&](float seconds)
    {
        for (float time = 0; time < seconds; time += Application::FRAME)
        {
            Holding().Update();
            Holding().Update();
            WaitAnswered(0.001f);
        }
        return Server().Requests(SHRINE_EXPLORATION_REWARD).size();
    };
    Play(SHRINE_EXPLORATION_START, CALL(ShrineExplorationStart(4, callBack)), R"({"EndTime": "2026-01-01 12:05:00"})");
    EXPECT_EQ(play(0.1f), 0);

    AnswerWith(SHRINE_EXPLORATION_REWARD, R"({"RewardResCode": 1})");
    Server().Spoil(SHRINE_EXPLORATION_REWARD, Fault::Drop());
    AnswerWith(SHRINE_EXPLORATION_REWARD, "{}");
    AnswerWith(MESSAGE_COUNT, "{}");
    SetClock(301);
    EXPECT_EQ(play(1), 1);
    EXPECT_EQ(play(1), 2);
    EXPECT_EQ(toasts, 0);
    EXPECT_EQ(play(5), 3);
    EXPECT_EQ(toasts, 1);
    EXPECT_EQ(Server().Requests(SHRINE_EXPLORATION_REWARD).at(0).fields["ExplorationID"], 4);
    EXPECT_EQ(Server().Requests(MESSAGE_COUNT).size(), 1);
    EXPECT_TRUE(Holding().m_HeroShrineExpDataDict.IsEmpty());
}

TEST_F(ShrineTest, ALeaderTakesTheFormerOnesPlaceAndFixesTheLevel)
{
    using Hero = ShrineExplorationInfoData::ExploreHeroData;
    LoadGameTables({CodeTable::Hero});
    ShrineExplorationInfoData exploration;
    exploration.m_HellgateBuildingLevel = 3;
    EXPECT_EQ(exploration.HellgateExploreLevel(), 0) << "that of the holding";

    const auto member = MakePtr<Hero>();
    member->m_HiredID = 5;
    member->m_ParticipatedFlag = true;
    exploration.AddExploreHeroData(member);
    for (const int hiredID : {6, 7})
    {
        const auto leader = MakePtr<TerritoryHeroData>(*DM::Inst().GetHeroUnitData(105), Holding());
        leader->m_HiredID = hiredID;
        exploration.SetLeaderHeroData(leader);
    }
    EXPECT_THAT(Each(exploration.ExploreHeroList(true), &Hero::m_HiredID), ElementsAre(5, 7));
    EXPECT_THAT(exploration.ExploreHeroList(false), ElementsAre(member));
    EXPECT_THAT(exploration.JoinHeroList(true), ElementsAre(member));
    EXPECT_EQ(exploration.HellgateExploreLevel(), 3);
    EXPECT_EQ(exploration.GetLeaderHeroData()->m_ID, 105);
}

// clang-format off
TEST_F(ShrineTest, TheTaxAndTheWordsToTheKingdom)
{
    const auto message = [] { return std::pair(Holding().m_PromotionData->m_KingdomMessage, int(Holding().m_PromotionData->m_DurationTime)); };
    using Message = decltype(message());
    ExpectRequests({
        {SHRINE_TAXRATE, CALL(SetShrineTaxRate(0.07f, callBack)), R"({"TaxRate": 0.07})", R"({"KingdomTaxRateUpdateTime": "2026-01-01 12:00:00"})",
         RESULT(SetShrineTaxRateCBData, EXPECT_EQ(Holding().m_KingdomTaxRateUpdateTime, NOON))},
        {SHRINE_TAXRATE, CALL(SetShrineTaxRate(0.5f, callBack)), R"({"TaxRate": 0.5})", R"({"ChangeResCode": 3})",
         RESULT(CommonCBData, EXPECT_EQ(Holding().m_KingdomTaxRate, 0.07f))},
        {SHRINE_TAX_LIST, CALL(ShrineTradeTaxList(callBack)), "{}", R"({"TradeTaxList": [{"TerritoryID": 3}]})",
         RESULT(CommonCBData, EXPECT_EQ(Holding().GetNeighborTaxKLandDataList().size(), 1))},
        {SHRINE_TAX_RECEIVE, CALL(ShrineTradeTaxReceive(3, callBack)), R"({"TaxTerritoryID": 3})", R"({"TaxGoldCount": 7, "GoldCount": 17})",
         RESULT(ShrineTradeTaxReceiveCBData, EXPECT_EQ(result.TaxGoldCount, 7); EXPECT_EQ(Holding().Count(Stock::Gold), 17))},
        {SHRINE_NOTICE, CALL(SetShrineNotice("Pay", callBack)), R"({"Notice": "Pay"})", R"({"DiamondCount": 9})",
         RESULT(SetShrineNoticeCBData, EXPECT_EQ(Holding().m_KingdomNotice, "Pay"); EXPECT_EQ(User().m_DiamondCount, 9))},
        {SHRINE_NOTICE, CALL(SetShrineNotice("Flee", callBack)), R"({"Notice": "Flee"})", R"({"ChangeResCode": 3})",
         RESULT(CommonCBData, EXPECT_EQ(Holding().m_KingdomNotice, "Pay"))},
        {SHRINE_MESSAGE_INFO, CALL(ShrineMessageInfo(callBack)), "{}", R"({"KingdomMessage": "Old", "DurationTime": 5})"},
        {SHRINE_MESSAGE, CALL(SetShrineMessage("Come", callBack)), R"({"Message": "Come"})", R"({"ChangeResCode": 4, "DiamondCount": 8})",
         RESULT(SetShrineMessageCBData, EXPECT_EQ(message(), Message("Old", 5)); EXPECT_EQ(User().m_DiamondCount, 8))},
        {SHRINE_MESSAGE, CALL(SetShrineMessage("Come", callBack)), R"({"Message": "Come"})"},
        {SHRINE_MESSAGE_DELAY, CALL(ShrineMessageDelay(callBack)), "{}", "{}",
         RESULT(ShrineMessageDelayCBData, EXPECT_EQ(message(), Message("Come", 200)))},
        {SHRINE_MESSAGE_DELAY, CALL(ShrineMessageDelay(callBack)), "{}", R"({"DelayResCode": 2})",
         RESULT(CommonCBData, EXPECT_EQ(message(), Message("Come", 200)))},
        {SHRINE_MESSAGE_EDIT, CALL(ShrineMessageChange("Stay", callBack)), R"({"Message": "Stay"})",
         R"({"ChangeResCode": 3})",
         RESULT(CommonCBData, EXPECT_EQ(message(), Message("Come", 200)))},
        {SHRINE_MESSAGE_EDIT, CALL(ShrineMessageChange("Go", callBack)), R"({"Message": "Go"})", "{}",
         RESULT(ShrineMessageChangeCBData, EXPECT_EQ(message(), Message("Go", 200)))},
        {SHRINE_MESSAGE_DELETE, CALL(ShrineMessageDelete(callBack)), "{}", "{}",
         RESULT(ShrineMessageDeleteCBData, EXPECT_EQ(message(), Message("", 0)))},
    });
}

TEST_F(ShrineTest, QuestsAndExplorations)
{
    const auto quest = [] { return User().GetShrineQuestData(3); };
    constexpr auto ORDERED = R"({"OrderedID": 3})", EXPLORATION = R"({"ExplorationID": 4})";
    ExpectRequests({
        {SHRINE_QUEST_LIST, CALL(ShrineQuestList(callBack)), "{}", R"({"ShrineQuestList": [{"OrderedID": 3, "QuestID": 60, "MissionID": 1}]})"},
        {SHRINE_QUEST_PROGRESS_ORDER, CALL(ShrineQuestProgressOrder(3, callBack)), ORDERED, R"({"QuestID": 60, "MissionID": 1, "ProgressType": 2})",
         RESULT(ShrineQuestProgressOrderCBData, EXPECT_TRUE(quest()->IsReward()))},
        {SHRINE_QUEST_PROGRESS_END, CALL(ShrineQuestProgressEnd(3, callBack)), ORDERED, R"({"QuestResCode": 3})",
         RESULT(ShrineQuestProgressEndCBData, EXPECT_TRUE(quest()->IsReward()); EXPECT_EQ(User().m_DiamondCount, 0))},
        {SHRINE_QUEST_PROGRESS_END, CALL(ShrineQuestProgressEnd(3, callBack)), ORDERED,
         R"({"QuestID": 60, "MissionID": 2, "ProgressType": 4, "LandID": 0, "ItemUsingList": 1})",
         [&](const Exchange& broken) { EXPECT_EQ(broken.result->ResCode, CommonCBData::FAIL); EXPECT_TRUE(quest()->IsReward()); }},
        {SHRINE_QUEST_PROGRESS_END, CALL(ShrineQuestProgressEnd(3, callBack)), ORDERED,
         R"({"QuestID": 60, "MissionID": 2, "ProgressType": 4, "HiredLogID": 8, "LandID": 0, "BuildingType": -1})",
         RESULT(ShrineQuestProgressEndCBData, EXPECT_EQ(result.HiredLogID, 8); EXPECT_TRUE(quest()->IsFinish());
                EXPECT_EQ(User().m_DiamondCount, 20))},
        {SHRINE_EXPLORATION_LIST, CALL(ShrineExplorationList(callBack)), "{}", R"({"ShrineExplorationList": [{"ExplorationID": 4}]})",
         RESULT(CommonCBData, EXPECT_EQ(Holding().m_ShrineExplorationDataList.at(0)->m_ExplorationID, 4))},
        {SHRINE_EXPLORATION_INVITE, CALL(ShrineExplorationInvite(0, 4, {9, 8}, callBack)),
         R"({"InviteType": 0, "ExplorationID": 4, "InviteUserIDList": [9, 8]})"},
        {SHRINE_EXPINVITATION_APPROVE, CALL(ShrineExpInvitationApprove(4, 6, true, true, callBack)),
         R"({"ExplorationID": 4, "HiredID": 6, "ApproveFlag": true, "HeroMasterFlag": true})",
         R"({"ApproveResCode": 3, "HeroShrineExpList": [{"ExplorationID": 4}]})",
         RESULT(CommonCBData, EXPECT_TRUE(Holding().m_HeroShrineExpDataDict.IsEmpty()))},
        {SHRINE_EXPINVITATION_APPROVE, CALL(ShrineExpInvitationApprove(4, 6, true, true, callBack)),
         R"({"ExplorationID": 4, "HiredID": 6, "ApproveFlag": true, "HeroMasterFlag": true})",
         R"({"HellgateBuildingLevel": 2, "HeroShrineExpList": [{"ExplorationID": 4}]})",
         RESULT(ShrineExpInvitationApproveCBData, EXPECT_EQ(result.HiredID, 6);
                EXPECT_THAT(Holding().m_HeroShrineExpDataDict.Keys(), ElementsAre(4)))},
        {SHRINE_EXPLORATION_MEMBER_CHOICE, CALL(ShrineExpMemberChoice(4, {6}, callBack)), R"({"ExplorationID": 4, "HiredIDList": [6]})"},
        {SHRINE_EXPMEMBER_DELETE, CALL(ShrineExpMemberDelete(4, false, {6}, callBack)),
         R"({"ExplorationID": 4, "ShrineOwnerFlag": false, "HiredIDList": [6]})"},
        {SHRINE_EXPLORATION_START, CALL(ShrineExplorationStart(4, callBack)), EXPLORATION,
         R"({"StartResCode": 6, "EndTime": "2026-01-01 12:05:00"})",
         RESULT(ShrineExplorationStartCBData, EXPECT_EQ(result.StartResCode, 6); EXPECT_TRUE(result.EndTime.IsNone()))},
        {SHRINE_EXPLORATION_CANCEL, CALL(ShrineExplorationCancel(4, callBack)), EXPLORATION},
    });
}
// clang-format on
