// Tests of both kinds of replay, with cards and on a battlefield. The server writes their battle logs for made-up
// armies.

#include "Engine/Core/Format.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Fight.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/BattleLog.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Battle/BattleLogInfoData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Battles/BattleViews.h"
#include "Project/Scenes/BattleFieldScene/UI/BattleBoardManager.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
using namespace GLEnum;
using LocalServer::Side;
using LocalServer::Sides;

Side Army(int commanderID, int64_t count, HeroFormation formation = HeroFormation::Wedge)
{
    Side side{.Name = "\"Liu\"", .Formation = formation, .CommanderHeroID = commanderID};
    if (commanderID != -1)
        side.Fighters.push_back({.HeroID = commanderID, .HitPoints = 300, .Attack = 40, .WallAttack = 5});
    for (const int unitType : {101, 201, 301, 401, 501})
        side.Fighters.push_back({.UnitType = unitType,
                                 .Section = DM::Inst().GetArmUnitData(unitType)->m_ArmSectionType,
                                 .AttackType = DM::Inst().GetArmUnitData(unitType)->m_AttackType,
                                 .Count = count += count / 3,
                                 .HitPoints = 20,
                                 .Attack = 10,
                                 .WallAttack = 2});
    return side;
}

class ReplayTest : public SignedInTest
{
protected:
    ReplayTest() { SignInAs("settled"); }

    void Watch(
        const Sides& sides, SceneType scene, const std::function<void(Json&)>& change = [](Json&) {})
    {
        Json reply = Json::Object();
        Server().WithLord([&](const LocalServer::Seat& seat) { WriteBattleLog(reply, sides, seat.book); });
        change(reply);
        BattleLogDataExtractor::ExtractBattleLogInfoData(1, BattleResultType::Win, reply);
        Log().m_NextSceneType = SceneType::TerritoryScene;
        SceneMgr().Reload(scene);
        ASSERT_TRUE(StepUntilScene(scene));
        Tap("StartBtn");
    }

    static void Attack(const LocalServer::Seat& seat, LocalServer::Place target, const std::vector<int64_t>& hiredIDs)
    {
        LocalServer::Rules::Play(seat, HeaderIDs::KINGDOM_ACTION_START,
                                 LocalServer::MarchRequest(KingdomActionType::Attack, target, hiredIDs));
    }

    // Starts the attack, watches the replay of another battle, and leaves the replay after an hour of game time.
    void WatchDuring(const std::function<void(const LocalServer::Seat&)>& attack)
    {
        Server().WithLord(attack);
        const SceneType home = SceneMgr().CurrSceneType();
        Watch({Army(801, 900), Army(502, 300)}, SceneType::BattleScene);
        Log().m_NextSceneType = home;
        Skip(TimeSpan::FromHours(1));
        WaitAnswered(10);
        m_Player.Back();
    }

    static BattleLogInfoData& Log() { return *DM::Inst().BattleLogInfoData(); }

    void ExpectTheLogsEnd()
    {
        for (int frame = 0; frame < 6000 && !m_Player.Sees("ResultTexture"); ++frame)
            App().Step(0.1f);
        ASSERT_TRUE(m_Player.Sees("ResultTexture"));
        const Ptr<BattleRoundData> last = Log().GetBattleRoundData(Log().GetBattleRoundIndexList().back());
        EXPECT_EQ(m_Player.Read("LeftTotal"), StringUtil::GetCountString(last->GetCorpsTotalArmUnit(1)));
        EXPECT_EQ(m_Player.Read("RightTotal"), StringUtil::GetCountString(last->GetCorpsTotalArmUnit(0)));
    }
};

TEST_F(ReplayTest, EveryKindOfBattlePlaysToTheNumbersOfItsLog)
{
    const Sides battles[] = {
        {Army(801, 900), Army(502, 300), 12'000, BattleTerrainType::None, BattleWeatherType::Fog},
        {Army(801, 700), Army(502, 600, HeroFormation::None), 0, BattleTerrainType::River, BattleWeatherType::Rain},
        {Army(801, 300), Army(-1, 900), 0, BattleTerrainType::Mountain, BattleWeatherType::Snow},
        {Army(801, 90'000), Army(-1, 3), 0, BattleTerrainType::Flatland, BattleWeatherType::None}};
    for (int speedTaps = 0; const Sides& sides : battles)
    {
        Watch(sides, SceneType::BattleFieldScene);
        EXPECT_TRUE(m_Player.Sees("BGPanel/BGSprite")) << "what a wide screen shows beside it";
        ExpectTheLogsEnd();
        EXPECT_EQ(m_Player.Sees("BrokenBG"), sides.Wall > 0);
        Watch(sides, SceneType::BattleScene);
        for (int tap = 0; tap < speedTaps; ++tap)
            Tap("SpeedBtn");
        EXPECT_EQ(App().Time().Scale(), (std::array{1.f, 2.f, 0.5f, 1.f}[speedTaps++]));
        ExpectTheLogsEnd();
        EXPECT_FALSE(m_Player.Sees("WallSprite"));
    }
    EXPECT_EQ(Log().m_BattleLogList.size(), 1u);
}

TEST_F(ReplayTest, AReplayStartsFromTheBeginningAndPassesOverAnEmptyEntry)
{
    Watch({Army(801, 900), Army(502, 100), 0, BattleTerrainType::Flatland}, SceneType::BattleScene,
          [](Json& reply)
          {
              reply["BattleLogList"].Add(Json::Object({{"TurnIndex", 40},
                                                       {"TurnATKStrategyList", Json::List()},
                                                       {"TurnCommanderSkillList", Json::List()},
                                                       {"TurnList", Json::List()}}));
          });
    const std::string start = m_Player.Read("RightTotal");
    ExpectTheLogsEnd();
    Tap("StartBtn");
    EXPECT_EQ(m_Player.Read("RightTotal"), start);
    EXPECT_EQ(m_Player.Find("LeftHeroes/Formation")->ChildCount(), 1u);
    m_Player.Until("PauseBtn");
    ExpectTheLogsEnd();
}

TEST_F(ReplayTest, AStrategyThatGoesOnStandsBesideTheBoardOnce)
{
    Watch({Army(801, 900), Army(502, 800)}, SceneType::BattleFieldScene);
    m_Player.Expect("RoundLabel", "2");
    const size_t acting = Log().StrategiesOf(Log().m_BattleLogList.at(1)).size();
    ASSERT_GT(acting, 0u);
    size_t lines = 0;
    for (const char* side : {"LeftStrategy", "RightStrategy"})
        lines += m_Player.Find(side)->ChildCount() - 1;
    EXPECT_EQ(lines, acting);
}

TEST_F(ReplayTest, TenStrategiesASideStayReadable)
{
    using enum BattleStrategyType;
    std::vector<BattleStrategy> strategies;
    for (const int side : {0, 1})
        for (int index = 0; index < 10; ++index)
            strategies.push_back({side, index < 5 ? BattleStrategyType(index) : Commander, "Commander Skill Activated",
                                  index % 2 ? "Round +3" : "Thunder of Hooves III"});
    const auto expectReadable = [&](const char* screen)
    {
        SCOPED_TRACE(screen);
        ShowStrategyLines(m_Player.Find(screen), strategies);
        Step();
        for (const char* side : {"LeftStrategy", "RightStrategy"})
        {
            const std::vector<Ref<Label>> labels = View(m_Player.Find(screen)).At(side)[""]->AllBelow<Label>();
            for (size_t line = 2; line < labels.size(); ++line)
                EXPECT_EQ(labels[line]->PrintedSize().y, labels[1]->PrintedSize().y) << "all of one size";
        }
        ExpectTidy(*m_Player.Find("StrategyLines"));
    };
    Watch({Army(801, 900), Army(502, 800)}, SceneType::BattleScene);
    expectReadable("BattleRoot");
    Watch({Army(801, 900), Army(502, 800)}, SceneType::BattleFieldScene);
    expectReadable("BattleFieldRoot");
    Tap("LogBtn");
    m_Player.Until("BattleLogPopup/ListUI");
    expectReadable("BattleLogPopup");
}

TEST_F(ReplayTest, ADeepArmyStandsInTheViewUntilItAdvances)
{
    for (const HeroFormation formation : {HeroFormation::Wedge, HeroFormation::Delivery})
    {
        Watch({Army(801, 900, formation), Army(502, 300, formation), 0, BattleTerrainType::Flatland},
              SceneType::BattleFieldScene);
        ExpectTheLogsEnd();
        Step(60);
        const float edge = GL::Inst().UICameraScreenSize().x / 2;
        for (const char* army : {"LeftArmy", "RightArmy"})
            for (const Ref<SceneObject>& troop : m_Player.Find(army)->Find("MainPoint")->Children())
                EXPECT_LE(std::abs(troop->WorldPosition().x), edge - 50) << army << " " << NameOf(formation);
    }
}

TEST_F(ReplayTest, WhoAttacksFromBehindStandsOnTheBoardNotOnItsFrame)
{
    constexpr float FRAME = 15;
    Watch({Army(801, 900), Army(502, 900), 0, BattleTerrainType::Flatland}, SceneType::BattleFieldScene);
    const Ref<BattleBoardManager> board = m_Player.Find("Board")->Get<BattleBoardManager>();
    board->SetPosition(0, ArmSectionType::Archery, BattleFormation::BackAmbush);
    App().StepFor(0.31f);
    const float edge = m_Player.Find("BoardSprite")->Get<Widget>()->WorldRect().min.x + FRAME;
    for (const Ref<SceneObject>& chip : m_Player.Find("RightTactics/TacticParent")->Children())
        EXPECT_GE(chip->Get<Widget>()->WorldRect().min.x, edge);
}

TEST_F(ReplayTest, ASectionTakesItsPlacesInEveryFormation)
{
    Watch({Army(801, 900), Army(502, 900), 0, BattleTerrainType::Flatland}, SceneType::BattleFieldScene);
    const Ref<BattleBoardManager> board = m_Player.Find("Board")->Get<BattleBoardManager>();
    using enum BattleFormation;
    const std::tuple<ArmSectionType, BattleFormation, const char*> cases[] = {
        {ArmSectionType::Cavalry, None, "129,0,0 129,0,0 129,0,0 "},
        {ArmSectionType::Cavalry, Normal, "129,0,0 129,-30,0 129,30,0 "},
        {ArmSectionType::Cavalry, WideNormal, "129,25,0 129,-25,0 129,25,0 "},
        {ArmSectionType::Cavalry, Surround, "129,0,0 124,-30,-10 124,30,10 "},
        {ArmSectionType::Cavalry, DoubleArrow, "129,25,-10 129,-25,10 129,25,-10 "},
        {ArmSectionType::Cavalry, Arrow, "129,0,0 134,-30,10 134,30,-10 "},
        {ArmSectionType::Infantry, Normal, "24,15,0 24,-15,0 "},
        {ArmSectionType::Infantry, Surround, "24,15,10 24,-15,-10 "},
        {ArmSectionType::Infantry, Arrow, "24,25,-10 24,-25,10 "}};
    for (const auto& [section, formation, expected] : cases)
    {
        board->SetPosition(0, section, formation);
        App().StepFor(0.31f);
        std::string places;
        for (const Ref<Sprite>& icon : m_Player.Find("RightTactics/TacticParent")->AllBelow<Sprite>())
            if (icon->SpriteName() == SNConst::GetArmMarkSpriteName(section))
            {
                const SceneObject& chip = *icon->Node().Parent();
                places += Format("{0:0},{1:0},{2:0} ", chip.Position().x, chip.Position().y, chip.Angles().z);
            }
        EXPECT_EQ(places, expected) << NameOf(section) << " " << NameOf(formation);
    }
}

TEST_F(ReplayTest, TimeRunsAgainHoweverAPausedReplayIsLeft)
{
    const std::function<void()> ways[] = {[&] { m_Player.Back(); },
                                          [] { SceneMgr().LaunchScene(SceneType::TerritoryScene, 0, true); }};
    for (const SceneType scene : {SceneType::BattleScene, SceneType::BattleFieldScene})
        for (const auto& leave : ways)
        {
            Watch({Army(801, 900), Army(502, 300)}, scene);
            Tap("PauseBtn");
            ASSERT_EQ(App().Time().Scale(), 0);
            leave();
            EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
            EXPECT_EQ(App().Time().Scale(), 1);
        }
}

TEST_F(ReplayTest, WhatHappensInTheTownMeanwhileIsKnownOnTheCitysMap)
{
    Tap("ButtonPanel/Kingdom");
    ASSERT_TRUE(StepUntilScene(SceneType::KingdomScene));
    WatchDuring(
        [](const LocalServer::Seat& seat)
        {
            seat.holding.Shield = {};
            const LocalServer::Seat rival = AtHome(seat, *LordNamed(seat, "Dugu Xin"));
            LocalServer::Hero& captain = rival.holding.Heroes.rbegin()->second;
            captain.Units = {{102, 5000}, {501, 200}};
            Grant(rival, LocalServer::Resource::Food, 1e6);
            Attack(rival, seat.holding.Place, {captain.ID});
        });
    ASSERT_TRUE(StepUntilScene(SceneType::KingdomScene));
    EXPECT_TRUE(StepUntil([] { return CurrTerritory()->GetArmUnitInjuredCount(101) > 0; }));
}

TEST_F(ReplayTest, NobodyWaitsForTheNewsAfterwardsOrHearsThatTheyFailed)
{
    for (const Fault& fault : {Fault::Hold(), Fault::Drop()})
    {
        Watch({Army(801, 900), Army(502, 300)}, SceneType::BattleScene);
        Server().ForgetRequests();
        Server().Spoil(HeaderIDs::KINGDOM_ACTION_CHECK, fault);
        m_Player.Back();
        ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
        ASSERT_TRUE(Arrived(HeaderIDs::KINGDOM_ACTION_CHECK));
        EXPECT_FALSE(Covered());
        Server().Release();
        WaitAnswered(1);
        EXPECT_FALSE(m_Player.Sees("AlertPopup"));
    }
}

TEST_F(ReplayTest, AVillageThatIsTakenMeanwhileIsAmongTheLands)
{
    WatchDuring(
        [](const LocalServer::Seat& seat)
        {
            std::vector<int64_t> army;
            for (const auto& [id, hero] : seat.holding.Heroes)
                if (!hero.Units.empty())
                    army.push_back(id);
            Attack(seat, {seat.holding.Place.KingdomID, 16}, army);
        });
    EXPECT_TRUE(StepUntil([] { return User().GetUserTerrKLandResourceVilCount() == 1; }));
}
} // namespace
