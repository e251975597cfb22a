#include "Engine/Core/Format.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Rules.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"
#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"
#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"
#include "Project/Popup/Marches/AllExplorePopup/AllExplorePopup.h"
#include "Project/Popup/Shrines/HellgateUserMngPopup/HellgateUserMngPopup.h"
#include "Tests/Support/SignedInTest.h"

using LocalServer::Seat;
using testing::HasSubstr;

namespace
{
class ExplorationTest : public SignedInTest
{
protected:
    void SetUp() override { SignInAs("veteran"); }

    void With(const std::function<void(const Seat&)>& act) { Server().WithLord(act); }
    // Opens the exploration of a shrine, where a leader and two members wait to start.
    static void OpenGathering() { Samples::Find("Popup/HellgateInfoPopup")->open(); }
    static Seat Other(const Seat& seat, const char* name) { return AtHome(seat, *LordNamed(seat, name)); }

    // Lets the server's rules handle the request, and returns the result code in the reply.
    static int Play(const Seat& seat, int id, Json request, const LocalServer::Exploration& party)
    {
        request["ExplorationID"] = party.ID;
        const Json reply = *LocalServer::Rules::Play(seat, id, request);
        for (const Json::Member& member : reply.Members())
            if (member.name.ends_with("ResCode"))
                return member.value.AsInt();
        return -1;
    }
};
} // namespace

TEST_F(ExplorationTest, OnlyTheInvitedJoinAndOnlyTheShrinesLordCommands)
{
    using namespace HeaderIDs;
    OpenGathering();
    With(
        [&](const Seat& shrine)
        {
            LocalServer::Exploration& party = PartyOf(shrine);
            const Seat stranger = Other(shrine, "Gongsun Yi"),
                       rival = shrine.At(*shrine.realm.HoldingsOf(Other(shrine, "Gu Yan").lord)[1]);
            const int64_t member = MembersOf(shrine, party).at(0)->ID;
            const auto heroes = [](int64_t id) { return Json::Object({{"HiredIDList", std::vector{id}}}); };
            const auto lend = [&](int64_t id)
            { return Play(stranger, SHRINE_EXPINVITATION_APPROVE, ExplorerRequest(party, id), party); };
            const int64_t volunteer = VolunteerOf(stranger)->ID;

            using Lend = ShrineExpInvitationApproveCBData;
            EXPECT_EQ(lend(volunteer), Lend::APPROVE_FAIL_INVALIDINVITE);
            EXPECT_EQ(Play(shrine, SHRINE_EXPLORATION_INVITE,
                           Json::Object({{"InviteUserIDList", std::vector{stranger.lord.ID}}}), party),
                      ShrineExplorationInviteCBData::INVITE_FAIL_INVALIDFAMILY);
            party.InvitedIDs.push_back(stranger.lord.ID);
            EXPECT_EQ(lend(stranger.holding.GovernorID), Lend::APPROVE_FAIL_UNABLEMOVE);
            EXPECT_EQ(lend(VolunteerOf(Other(shrine, "Tao Qian"))->ID), Lend::APPROVE_FAIL_UNABLEMOVE)
                << "another's hero";

            EXPECT_EQ(Play(rival, SHRINE_EXPLORATION_START, Json::Object(), party),
                      ShrineExplorationStartCBData::START_FAIL_INVALIDEXPLORATION);
            EXPECT_EQ(Play(rival, SHRINE_EXPLORATION_CANCEL, Json::Object(), party),
                      ShrineExplorationCancelCBData::CANCEL_FAIL_INVALIDEXPLORATION);
            EXPECT_EQ(Play(rival, SHRINE_EXPLORATION_MEMBER_CHOICE, heroes(member), party),
                      ShrineExpMemberChoiceCBData::CHOICE_FAIL_INVALIDEXPLORATION);
            EXPECT_EQ(Play(rival, SHRINE_EXPMEMBER_DELETE, heroes(member), party),
                      ShrineExpMemberDeleteCBData::DELETE_FAIL_NOTMEMBER);
            EXPECT_EQ(Play(shrine, SHRINE_EXPMEMBER_DELETE, heroes(party.LeaderID), party),
                      ShrineExpMemberDeleteCBData::DELETE_FAIL_NOTMEMBER);
            EXPECT_EQ(Play(shrine, SHRINE_EXPLORATION_MEMBER_CHOICE, heroes(volunteer), party),
                      ShrineExpMemberChoiceCBData::CHOICE_FAIL_INVALIDMEMBER);
            EXPECT_EQ(Play(shrine, SHRINE_EXPLORATION_START, Json::Object(), party),
                      ShrineExplorationStartCBData::START_FAIL_STARTCOOLTIME);
            EXPECT_EQ(MembersOf(shrine, party).size(), 2u);

            EXPECT_EQ(Play(shrine.At(*shrine.realm.HomeOf(member)), SHRINE_EXPMEMBER_DELETE, heroes(member), party), 0);
            EXPECT_TRUE(shrine.realm.FindHero(member)->Post.IsAtHome());
        });
}

TEST_F(ExplorationTest, AllWhoWentAreRewardedOnceByTheSizeOfTheParty)
{
    OpenGathering();
    const auto claim = [](const Seat& seat)
    { return Play(seat, HeaderIDs::SHRINE_EXPLORATION_REWARD, Json::Object(), PartyOf(seat)); };
    const auto essenceFor = [](const Seat& seat, const char* name)
    {
        int64_t sum = 0;
        for (const auto& [id, mail] : seat.realm.Mailboxes[Other(seat, name).lord.ID].Mails)
            if (mail.Type == GLEnum::MessageType::Exploration)
                sum += mail.Gifts.at(0).RewardCount;
        return sum;
    };
    With(
        [&](const Seat& shrine)
        {
            PartyOf(shrine).ChosenIDs = {HeroLentBy(shrine, PartyOf(shrine), Other(shrine, "Lady Mei").lord.ID)->ID};
            SetOut(shrine, PartyOf(shrine));
            EXPECT_EQ(claim(shrine), ShrineExplorationRewardCBData::REWARD_FAIL_TIME);
        });
    Skip(TimeSpan::FromMinutes(31));
    With(
        [&](const Seat& shrine)
        {
            EXPECT_EQ(claim(shrine), 0);
            EXPECT_EQ(claim(shrine), ShrineExplorationRewardCBData::REWARD_FAIL_INVALID);
            EXPECT_EQ(essenceFor(shrine, "Lady Mei"), 32) << "of 50, with one place of four taken";
            EXPECT_EQ(essenceFor(shrine, "Xiahou Lan"), 0);
            EXPECT_TRUE(HeroesAt(shrine, LocalServer::PostKind::Exploration, PartyOf(shrine).ID).empty());
        });
}

TEST_F(ExplorationTest, WhoIsOnARaidIsOfferedForNoOtherAndKeepsHisPoints)
{
    int heroID = 0;
    With(
        [&](const Seat& town)
        {
            LocalServer::Hero& volunteer = *VolunteerOf(town);
            Enlist(town, *HostExploration(town, Other(town, "Murong Ba").lord, town.lord), volunteer);
            heroID = volunteer.HeroID;
        });
    ASK(KingdomActionCheck(callBack, true));
    const Ptr<TerritoryHeroData> raider = CurrTerritory()->GetHeroDataByHeroID(heroID);
    Open<HeroSelectPopup>();
    const std::string state = "[" + raider->Name() + "]/State";
    m_Player.ScrollTo("HeroSelectPopup/ListUI", state);
    EXPECT_FALSE(m_Player.Find(state)->Parent()->Find("SelectBtn")->IsActive());

    ASSERT_TRUE(raider->HasAdditionalStat());
    HeroCardProfilePopup::Show(raider)->SetRightActiveTab(HeroCardProfilePopup::RightTab::Detail);
    m_Player.Until("DetailTab/StatusUI");
    EXPECT_FALSE(m_Player.Sees("ResetBtn"));
}

TEST_F(ExplorationTest, APartyWhoseCallOffWasTakenForFailedIsGoneFromTheOpenList)
{
    OpenGathering();
    Server().Spoil(HeaderIDs::SHRINE_EXPLORATION_CANCEL, Fault::Drop());
    m_Player.Tap("HellgateInfoPopup/Cancel");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("HellgateInfoPopup/Cancel");
    m_Player.Until("HellgateInfoPopup/ExploreItemUI0");
}

TEST_F(ExplorationTest, APartyWhoseChoiceWasTakenForFailedIsShownAsItIsNow)
{
    OpenGathering();
    Server().Spoil(HeaderIDs::SHRINE_EXPLORATION_MEMBER_CHOICE, Fault::Drop());
    for (const char* button : {"MemberBtn", "[Old Geng]/CheckBox", "HellgateUserMngPopup/Select"})
        Tap(button);
    AnswerDialog();
    m_Player.UntilGone("HellgateUserMngPopup");
    m_Player.Expect("MemberBtn", "(1/4)");
}

TEST_F(ExplorationTest, APartyThatIsNoMoreLeavesTheOpenListAfterARefusal)
{
    OpenGathering();
    m_Player.Until("HellgateInfoPopup/Cancel");
    With(
        [](const Seat& shrine)
        {
            const LocalServer::Exploration party = PartyOf(shrine);
            EXPECT_EQ(Play(shrine, HeaderIDs::SHRINE_EXPLORATION_CANCEL, Json::Object({}), party), 0);
        });
    m_Player.Tap("HellgateInfoPopup/Cancel");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("HellgateInfoPopup/Cancel");
}

TEST_F(ExplorationTest, WhoIsTooLateToLeaveAPartyStaysWithTheRoster)
{
    using namespace HeaderIDs;
    With(
        [](const Seat& seat)
        {
            const auto invitation =
                std::ranges::find_if(seat.realm.Explorations, [&](const auto& entry)
                                     { return std::ranges::count(entry.second.InvitedIDs, seat.lord.ID) > 0; });
            ASSERT_NE(invitation, seat.realm.Explorations.end());
            const LocalServer::Exploration& party = invitation->second;
            const Json request = ExplorerRequest(party, VolunteerOf(seat)->ID);
            EXPECT_EQ(Play(seat, SHRINE_EXPINVITATION_APPROVE, request, party), 0);
        });
    ASK(KingdomActionCheck(callBack, true));
    HeroActionPopup::Show(HeroActionPopup::Tab::Dispatching);
    Server().Spoil(
        SHRINE_EXPMEMBER_DELETE,
        Fault::Answer(Json::Object({{"DeleteResCode", ShrineExpMemberDeleteCBData::DELETE_FAIL_ALREADYEXPLORATION}})));
    for (const char* button : {"HeroActionPopup/CancelBtn", "Btn00", "Btn00"})
        m_Player.Tap(button);
    WaitAnswered(2);
    EXPECT_TRUE(m_Player.Sees("HeroActionPopup/CancelBtn"));
}

TEST_F(ExplorationTest, ANewDayBringsAnInvitationFromAShrine)
{
    const auto invitations = [&]
    {
        int64_t count = 0;
        With(
            [&](const Seat& seat)
            {
                count = std::ranges::count_if(seat.realm.Explorations, [&](const auto& entry)
                                              { return std::ranges::count(entry.second.InvitedIDs, seat.lord.ID); });
            });
        return count;
    };
    Skip(TimeSpan::FromDays(1));
    const int64_t before = invitations();
    With([](const Seat& seat) { CallOn(seat); });
    EXPECT_EQ(invitations(), before + 1);
}

TEST_F(ExplorationTest, TooManyWhoCameUnseenAreToldAndMustBeChosenFrom)
{
    OpenGathering();
    Skip(TimeSpan::FromMinutes(5));
    m_Player.Until("Ready");
    // When the wait ends, the client counts the members again. Let it finish that first.
    WaitAnswered(0.1f);
    With(
        [](const Seat& shrine)
        {
            for (const char* name : {"Gongsun Yi", "Tao Qian", "Murong Ba"})
                Enlist(shrine, PartyOf(shrine), *VolunteerOf(Other(shrine, name)));
        });
    m_Player.Tap("Ready");
    m_Player.Tap("Btn00");
    m_Player.Expect("AlertPopup", "1 more");
    m_Player.Tap("Btn00");
    m_Player.Tap("Unable");
    m_Player.Tap("Btn00");
    m_Player.Expect("MemberLabel", "5/4");
    m_Player.Tap("SelectAll");
    m_Player.Expect("MemberLabel", "0/4");
    m_Player.Tap("[Tao Qian]/CheckBox");
    m_Player.Tap("HellgateUserMngPopup/Select");
    m_Player.Expect("MemberBtn", "(1/4)");
    m_Player.Until("Ready");
}

TEST_F(ExplorationTest, APartyThatIsBackCanStillBeChangedButNotTicked)
{
    using enum GLEnum::ExplorationStatus;
    OpenGathering();
    m_Player.Until("MemberBtn");
    const Ptr<ShrineExplorationInfoData> party = CurrTerritory()->GetShrineExplorationDataList().at(0);
    // The party's state, whether its members can be ticked, and whether others can be invited.
    for (const auto& [status, ticks, invites] :
         {std::tuple(Ready, true, true), {Exploring, false, false}, {Compelte, false, true}, {Clear, false, true}})
    {
        Edit(party)->m_ExplorationStatus = status;
        HellgateUserMngPopup& popup = HellgateUserMngPopup::Show(party);
        Settle();
        const View view = popup.m_PopupPanelObj;
        EXPECT_EQ(view["PartyItemUI0/CheckBox"]->IsActive(), ticks) << NameOf(status);
        EXPECT_EQ(view["Invite"]->IsActive(), invites) << NameOf(status);
        m_Player.Back();
        m_Player.UntilGone("HellgateUserMngPopup");
    }
}

TEST_F(ExplorationTest, InvitationsThatWereJustSentAreNotSentAgain)
{
    OpenGathering();
    m_Player.Until("MemberBtn");
    HellgateUserMngPopup::Show(CurrTerritory()->GetShrineExplorationDataList().at(0));
    Settle();
    ASK(ShrineExplorationList(callBack));
    Edit(CurrTerritory()->GetShrineExplorationDataList().at(0))->m_InviteTime = TimeMgr().ServerTime();
    Tap("HellgateUserMngPopup/Invite");
    m_Player.Expect("AlertPopup", "again in");
}

TEST_F(ExplorationTest, ANewLeaderTakesTheFormersFrame)
{
    OpenGathering();
    m_Player.Until("ChangeBtn");
    Step(60);
    const Ptr<ShrineExplorationInfoData> party = CurrTerritory()->GetShrineExplorationDataList().at(0);
    const int formerLevel = party->m_ExploreHeroDict.Get(party->m_MasterHiredID)->m_Level;
    Edit(party)->m_MasterHiredID = party->ExploreHeroList(false).at(0)->m_HiredID;
    CurrTerritory()->ShrineExplorationDataUpdateCallBack.Raise();
    m_Player.Until("LeaderUI/Former");
    EXPECT_EQ(m_Player.Read("LeaderUI/Former/HeroLevelLabel"), std::to_string(formerLevel));
    m_Player.UntilGone("LeaderUI/Former");
}

TEST_F(ExplorationTest, OnlyAClaimThatSucceedsIsToldAsOneAndEachReadsTheListAgain)
{
    OpenGathering();
    m_Player.Until("MemberBtn");
    With([](const Seat& shrine) { SetOut(shrine, PartyOf(shrine)); });
    ASK(ShrineExplorationList(callBack));
    Skip(TimeSpan::FromMinutes(31));
    m_Player.Until("Result");
    Server().Spoil(
        HeaderIDs::SHRINE_EXPLORATION_REWARD,
        Fault::Answer(Json::Object({{"RewardResCode", ShrineExplorationRewardCBData::REWARD_FAIL_INVALID}})));
    m_Player.Tap("Result");
    // Look before the party rests: by then, a toast would be gone.
    WaitAnswered(0.5f);
    EXPECT_THAT(m_Player.Tree(), testing::Not(HasSubstr("patrol was finished")));
    m_Player.Until("Resting");
}

TEST_F(ExplorationTest, APageThatNeverCameIsNotTurnedAndTicksOutlastThePages)
{
    With(
        [](const Seat& seat)
        {
            for (const auto& [id, lord] : seat.realm.Lords)
                if (const int64_t tie = seat.NewID(); id != seat.lord.ID && !TieBetween(seat, seat.lord.ID, id))
                    seat.realm.FamilyTies[tie] = {tie, seat.lord.ID, id, true, seat.now};
        });
    Samples::Find("Popup/HellgateInfoPopup.Leaderless")->open();
    With([](const Seat& shrine) { Lead(shrine, PartyOf(shrine), shrine.holding.Heroes.rbegin()->second); });
    ASK(ShrineExplorationList(callBack));
    m_Player.Tap("MemberBtn");
    m_Player.Tap("Invite");
    m_Player.Tap("FamilyItemUI0/CheckBox");
    Server().Spoil(HeaderIDs::FAMILY_MGR_LIST, Fault::Drop());
    m_Player.Tap("Pager/Next");
    m_Player.Tap("Btn00");
    m_Player.Tap("Pager/Next");
    m_Player.Expect("Pager", "2 /");
    m_Player.Tap("FamilyItemUI0/CheckBox");
    m_Player.Tap("SelectedInvite");
    m_Player.Tap("Btn00");
    m_Player.UntilGone("HellgateUserInvitePopup");
    EXPECT_EQ(Server().Requests(HeaderIDs::SHRINE_EXPLORATION_INVITE).at(0).fields["InviteUserIDList"].Items().size(),
              2u);
}

TEST_F(ExplorationTest, ALostShrineSendsThePartyAndItsLordHome)
{
    OpenGathering();
    m_Player.Tap("HeadUI/Cancel");
    With(
        [](const Seat& shrine)
        {
            const Seat kin = Other(shrine, "Lady Mei");
            GiveUp(shrine, shrine.holding);
            EXPECT_TRUE(VolunteerOf(kin));
        });
    m_Player.Tap("Btn00");
    m_Player.Expect("AlertPopup", "has changed");
    m_Player.Tap("Btn00");
    EXPECT_TRUE(StepUntilScene(GLEnum::SceneType::TerritoryScene));
}

TEST_F(ExplorationTest, AHeroLentToAPartyThatIsCalledOffOrLosesItsShrineIsFreeWithoutAsking)
{
    const auto atShrine = [&](const auto& act)
    { With([&](const Seat& seat) { act(seat, seat.At(*seat.realm.HoldingsOf(Other(seat, "Gu Yan").lord)[1])); }); };
    const auto expectFree = [&](bool isOut, const auto& end)
    {
        atShrine(
            [&](const Seat& seat, const Seat& shrine)
            {
                Enlist(seat, PartyOf(shrine), *VolunteerOf(seat));
                if (isOut)
                    SetOut(seat, PartyOf(shrine));
            });
        ASK(TerritoryInfo(callBack));
        ASSERT_EQ(CurrTerritory()->GetShirineExploreHeroCount(), 1);
        atShrine(end);
        WaitAnswered(15);
        EXPECT_EQ(CurrTerritory()->GetShirineExploreHeroCount(), 0);
    };
    expectFree(false, [](const Seat& seat, const Seat& shrine) { Disband(seat, PartyOf(shrine)); });
    expectFree(true, [](const Seat& seat, const Seat& shrine) { GiveUp(seat, shrine.holding); });
}

TEST_F(ExplorationTest, TheCommanderOfAllIsRememberedOnlyWhenConfirmedAndLeadsTheRequest)
{
    const auto choose = [&](const char* button)
    {
        m_Player.Tap("ChangeBtn");
        m_Player.Tap("[Meng Biao]/SelectBtn");
        m_Player.Tap(button);
        m_Player.Tap("AllExplorePopup/CloseBtn");
        m_Player.UntilGone("AllExplorePopup");
        for (const auto& hero : CurrTerritory()->GetMovableHeroDataList(false))
            EXPECT_EQ(hero->CommanderHiredID(), -1);
        Open<AllExplorePopup>();
        return m_Player.Read("SelectUI/Commander/HeroLevelLabel");
    };
    Open<AllExplorePopup>();
    EXPECT_EQ(choose("BackBtn"), "38");
    EXPECT_EQ(choose("OkBtn"), "33");

    m_Player.Tap("AllExplorePopup/HeroItemUI0");
    m_Player.Tap("SelectAllBtn");
    const std::string cost = m_Player.Read("SelectUI/InfoUI/Food");
    m_Player.Tap("ExploreBtn");
    m_Player.UntilGone("AllExplorePopup");
    With(
        [&](const Seat& seat)
        {
            const LocalServer::March& march = seat.realm.Marches.rbegin()->second;
            const std::vector<LocalServer::Hero*> heroes = HeroesOf(seat, march);
            EXPECT_EQ(heroes.size(), 7u);
            EXPECT_EQ(heroes.at(0)->HeroID, 701);
            EXPECT_THAT(cost, HasSubstr(Format("{0:N0}", JourneyOf(seat, heroes, std::nullopt).food)));
        });
}
