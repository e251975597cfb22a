#include "Project/Data/Common/TableRow.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Social/FacebookConst.h"
#include "Project/Global/Managers/Social/FacebookSocial.h"
#include "Project/Global/Managers/Social/GoogleSignInWatch.h"
#include "Project/Global/Managers/Social/GoogleSocial.h"
#include "Project/Global/Managers/Social/IFacebookManager.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/LoginTest.h"
#include "Tests/Support/ScriptedServices.h"

using enum SocialConst::AchievementType;
using GLEnum::LoginType;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace
{
class SocialTest : public LoginTest
{
protected:
    using Calls = std::vector<std::string>;

    SocialTest()
    {
        StartInBareScene();
        OpenSession();
    }

    void SignIn(LoginType type)
    {
        InstallService<ScriptedSignIn>().results = {{.success = true, .userID = "liu", .token = "code"}};
        std::optional<bool> isSignedIn;
        AccountMgr().Login(type, [&](bool success) { isSignedIn = success; });
        ASSERT_TRUE(StepUntil([&] { return isSignedIn.has_value(); }));
        ASSERT_TRUE(*isSignedIn);
        Step(2);
    }

    static GamesService::Achievement Steps(SocialConst::AchievementType type, int current, bool isHidden = false)
    {
        return {GPGConst::GetAchievementType(type), true, current, 100, false, isHidden};
    }

    static GamesService::Achievement Unlock(SocialConst::AchievementType type, bool isCompleted = false)
    {
        return {.id = GPGConst::GetAchievementType(type), .isCompleted = isCompleted};
    }

    // The calls since the last `Reports()`, without the prefix of the achievements' IDs.
    Calls Reports()
    {
        Step(40);
        Calls calls = std::exchange(m_Games.calls, {});
        for (std::string& call : calls)
            call = Text::Replace(call, "jade-crown/", "");
        return calls;
    }

    ScriptedGamesService& m_Games = InstallService<ScriptedGamesService>();
};

class SharingTest : public SocialTest
{
protected:
    SharingTest()
    {
        LoadGameTables({CodeTable::ManageInfo});
        Edit(DM::Inst().ManageData())->m_FBBoastLinkURL = "link";
        App().Device().market = "GooglePlay";
    }

    // Shares a picture. Returns "shared", or the error.
    std::string Share()
    {
        ManageInfoData::FacebookBoastData boast{TableRow(Json::Object())};
        boast.m_FBBoastID = 4;
        boast.m_ImageURL = "picture";
        std::string outcome;
        AccountMgr().FacebookShare(boast, "title", "text", 77,
                                   [&](const FBShareResult& result)
                                   { outcome = result.IsSuccess ? "shared" : result.Error; });
        EXPECT_TRUE(StepUntil([&] { return !outcome.empty() && PopupMgr().GetPopupCount() == 0; }));
        return outcome;
    }

    void AnswerClaim(int code) { Server().Spoil(CLAIM, Fault::Answer(Json::Object({{"ReceiveResCode", code}}))); }

    static constexpr int CLAIM = HeaderIDs::FB_BOAST_REWARD_RECEIVE;
};
} // namespace

TEST_F(SocialTest, CountsBecomeSteps)
{
    m_Games.achievements = {Steps(Score1, 0),     Steps(Score2, 0),         Steps(Score3, 0),   Steps(Score4, 0, true),
                            Steps(Cavalry1, 100), Steps(Cavalry2, 0),       Steps(Archery4, 3), Steps(Infantry1, 0),
                            Steps(Infantry4, 0),  Steps(Wizardry4, 0, true)};
    SignIn(LoginType::GooglePlayID);
    EXPECT_THAT(Reports(), ElementsAre("LoadAchievements"));

    const std::tuple<SocialConst::AchievementType, int64_t, std::deque<bool>, Calls> CASES[] = {
        // Score2 isn't reported, since Score1 isn't complete. Score4 is the highest tier, which doesn't wait for the
        // lower ones. It is hidden, so it gets revealed.
        {ScoreNone,
         500,
         {true, true, true},
         {"SetStepsAtLeast Score1 50", "SetStepsAtLeast Score4 0", "ReportProgress Score4 0", "LoadAchievements"}},
        // The service refuses the report for Cavalry1. Cavalry2 must be reported all the same.
        {CavalryNone, 250, {false, true}, {"AddSteps Cavalry1 100", "SetStepsAtLeast Cavalry2 25", "LoadAchievements"}},
        {InfantryNone,
         INT64_MAX,
         {true, true},
         {"ReportProgress Infantry1 100", "ReportProgress Infantry4 100", "LoadAchievements"}},
        {WizardryNone, 20'000, {false}, {"SetStepsAtLeast Wizardry4 2", "LoadAchievements"}},
        {ArcheryNone, 30'000, {}, {}},
        // The next report waits for the answer to this one, which never comes.
        {ScoreNone, 2000, {}, {"ReportProgress Score1 100"}},
    };
    for (const auto& [kind, count, answers, reports] : CASES)
    {
        SCOPED_TRACE(Format("{0} {1}", kind, count));
        const MutablePtr<SocialBase> social = MakePtr<GoogleSocial>();
        social->Init();
        Reports();
        m_Games.accepted = answers;
        social->SetAchievementCount(kind, count);
        social->CheckAchievements();
        EXPECT_THAT(Reports(), ElementsAreArray(reports));
    }

    SocialMgr().SetAchievementCount(CavalryNone, 250);
    SocialMgr().CheckAchievements();
    EXPECT_THAT(Reports(), IsEmpty()) << "this count was recorded before";
}

TEST_F(SocialTest, LimitsUnlockAtOnceAndTheScoreGoesOutOnlyWhileSignedIn)
{
    m_Games.achievements = {Unlock(Multi3, true), Unlock(Multi5), Unlock(Multi6), Unlock(Multi7), Unlock(Hero10)};
    SignIn(LoginType::GooglePlayID);
    Reports();
    m_Games.accepted = {true, false};
    SocialMgr().IncreaseMulti(6);
    EXPECT_THAT(Reports(), ElementsAre("ReportProgress Multi5 100", "ReportProgress Multi6 100", "LoadAchievements"));

    SocialMgr().IncreaseMulti(6);
    SocialMgr().IncreaseHero(9);
    SocialMgr().Leaderboards(SocialConst::LeaderBoardType::Ranking, 1234);
    m_Games.signedIn = false;
    SocialMgr().Leaderboards(SocialConst::LeaderBoardType::Ranking, 2345);
    EXPECT_THAT(Reports(), ElementsAre("ReportScore Ranking 1234"));
}

TEST_F(SocialTest, ACountHasTheHighestTierThatItReaches)
{
    for (const auto& [count, multi, hero] :
         {std::tuple(2, MultiNone, HeroNone), {4, Multi3, HeroNone}, {7, Multi7, HeroNone}, {69, Multi7, Hero50}})
    {
        EXPECT_EQ(SocialConst::GetMultiAchievementType(count), multi) << count;
        EXPECT_EQ(SocialConst::GetHeroAchievementType(count), hero) << count;
    }
}

TEST_F(SocialTest, OtherSignInsReportNothing)
{
    int count = 0;
    for (const LoginType type : {LoginType::GuestID, LoginType::GameCenterID, LoginType::FacebookID})
    {
        SignIn(type);
        SocialMgr().IncreaseHero(++count);
        SocialMgr().Leaderboards(SocialConst::LeaderBoardType::Ranking, 1234);
        EXPECT_EQ(Config().AlreadSocialData("Hero", count), type != LoginType::GuestID);
        EXPECT_THAT(Reports(), IsEmpty());
    }
}

TEST_F(SocialTest, TheRecorderOpensOrThePlayerIsToldWhyNot)
{
    using enum GamesService::Status;
    const std::string failed = Printed(Message::GoogleGameVideoCaptureFail);
    const std::string timedOut = failed + "\n(" + Printed(Message::GPG_Res_Timeout) + ")";
    const std::tuple<GamesService::Capture, GamesService::Capture, std::string> CASES[] = {
        {{Success, false}, {}, failed},
        {{Timeout, true}, {}, timedOut},
        {{GamesService::Status(-6), true}, {}, failed},
        {{SuccessWithStale, true}, {Success, false}, Printed(Message::GoogleGameVideoCaptureAlready)},
        {{Success, true}, {Timeout, true}, timedOut},
        {{Success, true}, {Success, true}, ""},
    };
    for (const auto& [canCapture, isFree, alert] : CASES)
    {
        m_Games.canCapture = {canCapture};
        m_Games.captureIsFree = {isFree};
        const MutablePtr<GoogleSocial> social = MakePtr<GoogleSocial>();
        social->Init();
        Reports();
        social->CaptureVideo();
        EXPECT_EQ(Reports(), alert.empty() ? Calls{"ShowCaptureOverlay"} : Calls());
        if (!alert.empty())
            EXPECT_EQ(AnswerDialog(), alert);
    }
}

TEST_F(SocialTest, WhoSignedOutDuringAPauseIsToldAndReturnsToTheLogin)
{
    SignIn(LoginType::GooglePlayID);
    EditUser().m_UserID = 7;
    App().Root().CreateChild("Watch")->Add<GoogleSignInWatch>();
    const auto comeBack = [](float seconds)
    {
        App().SetPaused(true);
        App().SetPaused(false);
        WaitAnswered(seconds);
    };
    comeBack(2.5f);
    m_Games.signedIn = false;
    WaitAnswered(1);
    EXPECT_EQ(PopupMgr().GetPopupCount(), 0) << "it watches for two seconds only";

    comeBack(1);
    comeBack(1);
    EXPECT_EQ(PopupMgr().GetPopupCount(), 1);
    EXPECT_EQ(AnswerDialog(), Printed(Message::GooglePlayLogoutMessage));
    EXPECT_EQ(Config().LoginType(), LoginType::None);
    EXPECT_EQ(User().m_UserID, 0);
    EXPECT_TRUE(StepUntilScene(GLEnum::SceneType::LoginScene));
}

TEST_F(SharingTest, TheRewardIsClaimedAndThenTheDialogOpens)
{
    auto& network = InstallService<ScriptedSharing>();
    network.starts = {false, true};
    EXPECT_EQ(Share(), DisplayText(Message::FBSocialInitError));
    EXPECT_THAT(Server().Requests(CLAIM), IsEmpty());

    AnswerClaim(0);
    network.outcomes = {{}};
    EXPECT_EQ(Share(), "shared");
    EXPECT_THAT(network.calls, ElementsAre("Start", "Start", "LogActivation", "Share link title text picture"));
    const Json claim = Server().Requests(CLAIM).at(0).fields;
    EXPECT_EQ(std::pair(claim.GetInt("FBBoastID"), claim.GetInt("ConditionValue")), std::pair(4, 77));

    const std::tuple<int, Sharing::Outcome, DisplayText> FAILURES[] = {
        {1, {}, Message::FBSocialRewardErrorInvalid}, {2, {}, Message::FBSocialRewardErrorAlready},
        {9, {}, Message::FBSocialRewardErrorUnknown}, {0, {.isCancelled = true}, Message::FBSocialShareCancel},
        {0, {.error = "No friends"}, "No friends"},
    };
    for (const auto& [code, outcome, error] : FAILURES)
    {
        AnswerClaim(code);
        network.outcomes = {outcome};
        network.calls.clear();
        EXPECT_EQ(Share(), error);
        EXPECT_EQ(network.calls.size(), code == 0 ? 1u : 0u);
    }
}

TEST_F(SharingTest, WithoutTheServiceNothingIsClaimed)
{
    for (const char* market : {"GooglePlay", ""})
    {
        App().Device().market = market;
        EXPECT_EQ(Share(), DisplayText(Message::FBSocialInitError));
    }
    EXPECT_THAT(Server().Requests(CLAIM), IsEmpty());

    using enum FacebookConst::AccessPermission;
    EXPECT_EQ(FacebookConst::MakePermission({public_profile, email}), "public_profile,email");
    std::vector<bool> answers;
    const auto note = [&](bool success, const std::string&) { answers.push_back(success); };
    const Ref<DummyFacebookManager> network = App().Root().Add<DummyFacebookManager>();
    network->Login(note);
    network->FriendsList(note);
    network->InviteFriends("Come", "", 5, {}, note);
    App().StepFor(0.4f);
    EXPECT_THAT(answers, IsEmpty());
    App().StepFor(0.2f);
    EXPECT_THAT(answers, ElementsAre(false, false, false));
}
