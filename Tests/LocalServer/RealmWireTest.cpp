// Checks that the client's readers and formulas agree with what the server sends about the realm.

#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Map.h"
#include "Project/Data/Battle/BattleLogInfoData.h"
#include "Project/Data/Chat/ChattingData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/ServerTest.h"

using namespace testing;
using namespace GLEnum;
using LocalServer::Seat;

// Makes the request. It must succeed, and the client must log no warning while it reads the reply.
#define READ(call)                                                                                                     \
    {                                                                                                                  \
        const Ptr<CommonCBData> result_ = ASK(call);                                                                   \
        EXPECT_EQ(result_->ResCode, 0) << #call << result_->ResMessage;                                                \
        EXPECT_THAT(TakeWarnings(), IsEmpty()) << #call;                                                               \
    }

namespace
{
// Fixture that logs a client in to a local server and sends it request after request through READ,
// so that the client's own readers parse each reply. READ uses EXPECT, so one bad reply is
// reported and the requests after it still run. Tests call Begin first, since the other helpers
// work on the session and the user data that it sets up. WithLord gives direct access to the
// server's state, from which the tests take IDs or into which they put posts that the client then
// reads back.
class RealmWireTest : public ServerTest
{
protected:
    // The start names the prepared state to play from, "new" or "veteran" in the tests below.
    // Tables are loaded before the login, and the READs then give the client its basic data before
    // a test looks at User().
    void Begin(const std::string& start)
    {
        using enum CodeTable;
        LoadGameTables(
            {Building, Hero, ArmUnit, Tech, VisualNovel, Quest, ShopItem, ManageInfo, VIPInfo, Guild, Format});
        StartAs(start);
        LogInAsGuest();
        Skip({});
        READ(UserInfo(callBack));
        READ(KingdomActionList(callBack));
        READ(TerritoryList(callBack));
        READ(MyGuildInfo(callBack));
        READ(GuildBuildingList(callBack));
        READ(TerritoryInfo(callBack));
        READ(QuestList(callBack));
    }

    // Asks DM on each call instead of keeping the pointer, so a test sees whatever the latest
    // reply has left there.
    static Ptr<UserInfoData> User() { return DM::Inst().UserInfoData(); }

    // Makes the lord's holding of this kind the client's current territory. Requests that name no
    // holding, such as ShrineQuestList or ArmyBaseInfo, come after it for that reason.
    void Visit(KingdomLandType kind)
    {
        // The loop keeps the last match, so of two shrines the later one in HoldingsOf is visited.
        // Without a match the ID stays at -1 and the request is sent with that.
        int64_t id = -1;
        Server().WithLord(
            [&](const Seat& seat)
            {
                for (const LocalServer::Holding* holding : seat.realm.HoldingsOf(seat.lord))
                    id = holding->Kind == kind ? holding->ID : id;
            });
        READ(SetCurrentTerritory(id, callBack));
    }

    // Both the beginner and the veteran run this list, so a request belongs here only if it
    // succeeds without a guild, a shrine or an army base of one's own. Begin must have run,
    // because the last request needs the user's ID.
    void ReadWhatEverybodyMay()
    {
        READ(KingdomActionCheck(callBack, true));
        READ(KingdomInfo(103, callBack));
        READ(KingdomLandList(103, {KingdomLandIndex::Land00, KingdomLandIndex::Land21}, callBack));
        READ(KingdomLandVilInfo(103, KingdomLandIndex::Land19, callBack));
        READ(KingdomAddrInfo(1, 0, callBack));
        READ(WorldKingdomList(0, 32, 0, callBack));
        READ(WorldAddrKingdomList(1, 32, 1, callBack));
        READ(ArmyBaseAddrInfo(0, -1, callBack));
        READ(ArmyBaseHeroInfoList(callBack));
        READ(TerritoryDispatchList(callBack));
        READ(TerritoryNeighborList(callBack));
        READ(TerritoryTradeList(callBack));
        READ(TerrTradeStatusList(callBack));
        READ(TradePromotionList(0, callBack));
        READ(AllTradeInfo(callBack));
        READ(LordInfo(callBack));
        READ(CheckTerrKingdomType(callBack));
        READ(TerritoryReport(callBack));
        READ(QuestCount(callBack));
        READ(VisualNovelLogList(1, callBack));
        READ(GuildList(0, callBack));
        READ(GuildSearchList("iron", callBack));
        READ(GuildInvitationList(0, callBack));
        // A negative guild ID has to be answered without an error too.
        READ(GuildInfo(-7, callBack));
        READ(GuildBlockUserList(callBack));
        READ(FamilyList(0, 0, callBack));
        READ(FamilyMgrList(0, callBack));
        READ(FamilyMgrReqList(0, callBack));
        READ(MessageCount(callBack));
        READ(MessageKeepList(callBack));
        // The same hero is asked for with -1 and with 0, so both values of the second argument are
        // covered.
        READ(HeroCommentList(105, -1, callBack));
        READ(HeroCommentList(105, 0, callBack));
        READ(FBInvitationList(callBack));
        for (const RankingType type : {RankingType::User, RankingType::Castel, RankingType::Plunder})
            READ(UserRankingList(type, 1, callBack));
        for (const char* name : {"Gongsun Yi", "Wei Zi"})
            READ(ChatUserInfo(name, callBack));
        // One channel of each prefix. The private one is built from the logged in user, so user 12
        // would ask for "P_12"; K_103 uses the same number as the kingdom requests above.
        READ(ChatMessageList({{"C_0"}, {"K_103"}, {"P_" + std::to_string(User()->m_UserID)}}, callBack));
    }
};

TEST_F(RealmWireTest, ABeginnerReadsTheRealmAndStartsWithTheStory)
{
    Begin("new");
    EXPECT_TRUE(User()->GetMainQuestData());
    ReadWhatEverybodyMay();
}

TEST_F(RealmWireTest, TheVeteranReadsEverything)
{
    Begin("veteran");
    EXPECT_EQ(User()->GetLastMainMissionID(), 23);
    ReadWhatEverybodyMay();

    // These IDs belong to the server's state, so they are looked up there instead of being written
    // into the test. The lookups take the first or last entry without a check, so the veteran
    // start must contain a guild, a kinsman, a march and a mission.
    int64_t guildID = 0, rivalID = 0, kinsmanID = 0, marchID = 0, missionID = 0;
    Server().WithLord(
        [&](const Seat& seat)
        {
            guildID = GuildOf(seat)->ID;
            rivalID = seat.realm.Guilds.begin()->first;
            kinsmanID = FamilyOf(seat, seat.lord.ID).at(0)->ID;
            marchID = seat.realm.Marches.begin()->first;
            missionID = seat.realm.QuestLogs.at(seat.lord.ID).Missions.rbegin()->first;
        });
    READ(KingdomActionInfo(marchID, callBack));
    READ(QuestInfo(missionID, callBack));
    READ(FamilyInfo(kinsmanID, callBack));
    READ(GuildInfo(rivalID, callBack));
    READ(GuildMemberList(0, callBack));
    READ(GuildMemberMgrList(0, callBack));
    READ(GuildRequestList(0, callBack));
    READ(GuildDiplomacyList(guildID, false, callBack));
    READ(GuildDiplomacyReqList(callBack));
    READ(GuildAllianceInfo(rivalID, guildID, callBack));
    READ(GuildTradeTaxList(callBack));
    READ(GuildQuestList(callBack));

    Visit(KingdomLandType::Shrine);
    READ(ShrineExplorationList(callBack));
    // One of the lord's heroes joins the shrine's party, and a guild mate's hero is posted to an army base.
    Server().WithLord(
        [](const Seat& seat)
        {
            using LocalServer::PostKind;
            // A post is a kind and the ID of the place that is taken: here the exploration's own
            // ID, below the ID of the holding on the capital's land.
            seat.holding.Heroes.rbegin()->second.Post = {PostKind::Exploration, seat.realm.Explorations.begin()->first};
            AtHome(seat, *LordNamed(seat, "Lady Mei")).holding.Heroes.rbegin()->second.Post = {
                PostKind::Base, LandAt(seat, CapitalOf(seat.book, 0)).holding->ID};
        });
    // The posts were changed on the server behind the client's back, so the territory is read
    // again. ShrineExplorationList is repeated below for the same reason, which covers the party
    // both before and after the hero joins.
    READ(TerritoryInfo(callBack));
    READ(ShrineMessageInfo(callBack));
    READ(ShrineTradeTaxList(callBack));
    READ(ShrineQuestList(callBack));
    READ(ShrineExplorationList(callBack));
    EXPECT_EQ(User()->GetShrineQuestDataList().size(), 3u);

    Visit(KingdomLandType::ArmyBaseCapital);
    READ(ArmyBaseInfo(callBack));
    READ(ArmyBaseOtherUser(callBack));
    // The general list asks with -1 as the territory. Here it is the ID of the base just visited,
    // so this must stay after Visit.
    READ(ArmyBaseAddrInfo(0, User()->CurrTerritoryData()->m_TerritoryID, callBack));
    READ(KingdomActionCheck(callBack, true));
}

TEST_F(RealmWireTest, EveryMailHasItsWordsAndEveryLogAddsUp)
{
    Begin("veteran");
    // These sets and flags collect over all mails and are checked only after the loops, because no
    // single mail or battle shows every case.
    std::set<MessageType> types;
    std::set<SceneType> replays;
    bool hasBrokenGate = false, hasFeat = false;
    std::set<BattleStrategyType> strategies;
    // The first entry spells out std::pair so that the compiler can deduce the element type; the
    // plain braces after it convert to that type.
    for (const auto& page :
         {std::pair{0, MessageGroupType::Normal}, {1, MessageGroupType::Normal}, {0, MessageGroupType::Important}})
    {
        READ(MessageList(page.first, page.second, NormalMessageType::All, callBack));
        for (const Ptr<UserMessageData>& mail : User()->GetUserMessageDataList())
        {
            // Entries of this type are skipped before anything is recorded or asked for, so they
            // need no details and no text.
            if (mail->m_MessageType == MessageType::DateSplite)
                continue;
            types.insert(mail->m_MessageType);
            READ(MessageDetailInfo(mail->m_MessageID, 0, callBack));
            // A quote or an opening brace in the finished text would point to raw data or to a
            // placeholder such as {0} that was never filled in.
            for (const std::string& text : {mail->SenderNickName(), mail->Title(), mail->Contents()})
                EXPECT_THAT(text, AllOf(Not(IsEmpty()), Not(HasSubstr("\"")), Not(HasSubstr("{"))));
            // READ has already taken the warnings of the request, so what is found here was logged
            // while the three texts were put together.
            EXPECT_THAT(TakeWarnings(), IsEmpty());
            // A negative log ID means that the mail has no battle to replay.
            if (mail->m_LogID < 0)
                continue;

            // The client adds up the losses by itself. After the last round it must have as many soldiers left as the
            // server.
            const Ptr<CommonCBData> result =
                ASK(MessageBattleLogInfo(mail->m_LogID, 0, BattleResultType::Win, callBack));
            // READ accepts no warnings at all, so this request goes through ASK and is checked by
            // hand. A failure ends the test, as the code below reads the log that the reply should
            // have filled. Each also passes on an empty list, so a reply without warnings is fine.
            ASSERT_EQ(result->ResCode, 0);
            // No archives are loaded, so the heroes have no portraits.
            EXPECT_THAT(TakeWarnings(), Each(HasSubstr("GetHeroProfileAtlas")));
            const MutablePtr<BattleLogInfoData> log = DM::Inst().BattleLogInfoData();
            // The last round's index is the key to both sides of the comparison: the board with
            // the client's sums and the round data with the server's counts. The list must not be
            // empty.
            const int last = log->GetBattleRoundIndexList().back();
            const Ptr<BattleBoardData> board = log->m_BattleBoardDataDict.Get(last);
            // Corps 1 is the attacker and corps 0 the defender. If the board has 40 soldiers left
            // in a section, the round data must have 40 for that corps and section.
            for (const auto& [section, count] : board->m_AttackArmData)
                EXPECT_EQ(count, log->GetBattleRoundData(last)->GetCorpsArmUnit(1, section));
            for (const auto& [section, count] : board->m_DefenceArmData)
                EXPECT_EQ(count, log->GetBattleRoundData(last)->GetCorpsArmUnit(0, section));
            for (const int round : log->GetBattleRoundIndexList())
                hasBrokenGate |= log->GetBattleRoundData(round)->IsBrokenGate();
            replays.insert(log->GetLaunchSceneType());
            for (const auto& [turn, state] : log->m_BattleBoardDataDict)
                for (const BattleStrategy& strategy : state->m_BattleStrategyList)
                    strategies.insert(strategy.m_StrategyType);
            for (const auto& entry : log->m_BattleLogList)
                for (const auto& turn : entry.m_TurnDataList)
                    hasFeat |= !turn.m_TurnActiveSkillList.empty();
        }
    }
    using enum MessageType;
    // Other types may turn up as well, but each of these must occur at least once in the pages
    // read. The scene types below are stricter: exactly those two and no third.
    EXPECT_THAT(types, IsSupersetOf({Notice, MessageType::User, AttackSelf, AttackEnemy, ScoutingSelf, ScoutingEnemy,
                                     Convoy, Moving, Dispatch, Trade, Sended, AllExplore, RequestSubmit, Report,
                                     MessageType::Exploration}));
    EXPECT_THAT(replays, UnorderedElementsAre(SceneType::BattleScene, SceneType::BattleFieldScene));
    EXPECT_TRUE(hasBrokenGate && hasFeat);
    EXPECT_THAT(strategies, IsSupersetOf({BattleStrategyType::Commander, BattleStrategyType::DominationRound}));
}

// The client works out time and food before the march is sent, and the server's result is then
// held against that forecast.
TEST_F(RealmWireTest, AMarchTakesTheTimeAndFoodThatTheClientForetold)
{
    struct Case
    {
        KingdomActionType type;
        int world, kingdom;
        KingdomLandIndex land;
        std::vector<int> heroIDs;
    };
    // Begin runs once, so all rows share one session and the food spent by one row is missing in
    // the next. No hero appears in two rows, so none is needed again after being sent off.
    const Case cases[] = {{KingdomActionType::Attack, 0, 3, KingdomLandIndex::Land25, {801, 701, 602}},
                          {KingdomActionType::Attack, 0, 4, KingdomLandIndex::Land31, {703, 702}},
                          {KingdomActionType::Scouting, 1, 4, KingdomLandIndex::Land39, {105}},
                          {KingdomActionType::TotalExploration, 0, 3, KingdomLandIndex::None, {704}}};
    Begin("veteran");
    for (const Case& row : cases)
    {
        SCOPED_TRACE(row.heroIDs[0]);
        // This makes the row's kingdom the current one, so it must come before the target land is
        // taken from CurrKingdomData.
        READ(KingdomAddrInfo(row.world, row.kingdom, callBack));
        const Ptr<TerritoryData> holding = User()->CurrTerritoryData();
        const auto march = MakePtr<KingdomActionReqData>();
        march->m_ActionType = row.type;
        march->m_TargetLandData = User()->CurrKingdomData()->GetLandDataAtIndex(row.land);
        march->SetStartTerritory(holding);
        Server().WithLord(
            [&](const Seat& seat)
            {
                // Rows name heroes by HeroID, while the client's territory looks them up by the
                // key of the server's map. The outer loop runs over the row, so 801, 701 and 602
                // are registered in that order.
                for (const int heroID : row.heroIDs)
                    for (const auto& [id, hero] : seat.holding.Heroes)
                        if (hero.HeroID == heroID)
                            march->RegisterCorpsHero(holding->GetHeroData(id));
            });
        // Both forecasts are taken before the request, while the stock is still untouched. With
        // 1000 food and a need of 120, foodLeft is 880, and the stock after the start must be
        // within 0.01 of that.
        const int64_t seconds = march->ActionReqSeconds();
        const double foodLeft = holding->CountAt(Stock::Food, Server().Now()) - double(march->ActionReqFood());
        Answer answer;
        Gateway().KingdomActionStart(march, answer);
        // The answer turns true once the reply has come. Without it there would be no started
        // march to look up, so the test ends here if the wait fails.
        ASSERT_TRUE(StandStillUntil([&] { return bool(answer); }));
        // The started march is found by the hero who leads it. It is checked for null before its
        // time is read.
        const Ptr<ActionData> started = User()->m_KingdomActionData->GetActionData(*march->MasterHero());
        ASSERT_TRUE(started);
        EXPECT_EQ(started->m_ReqTime, seconds);
        EXPECT_NEAR(holding->CountAt(Stock::Food, Server().Now()), foodLeft, 0.01);
    }
}
} // namespace
