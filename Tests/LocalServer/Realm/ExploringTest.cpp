// Tests of the parties of heroes that explore from a shrine.

#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Map.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Tests/Support/RealmTest.h"
#include "Tests/Support/WorldFaults.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class ExploringTest : public RealmTest
{
protected:
    static constexpr int LEADER = 105, VOLUNTEER = 201;

    static int Order(const Seat& palace, int protocolID, std::vector<int64_t> ids = {})
    {
        return Code(
            palace, protocolID,
            {{"ExplorationID", PartyOf(palace).ID}, {"HiredIDList", ids}, {"InviteUserIDList", std::move(ids)}});
    }

    static int LeadParty(const Seat& seat)
    {
        const Seat palace = Palace(seat);
        return Code(palace, SHRINE_EXPINVITATION_APPROVE,
                    {{"ExplorationID", PartyOf(palace).ID},
                     {"HiredID", HeroOf(seat, LEADER).ID},
                     {"HeroMasterFlag", true},
                     {"ApproveFlag", true}});
    }
};

TEST_F(ExploringTest, AFriendComesAlongTheLeaderChoosesAndTheGateGivesWhatItsLevelPromises)
{
    using Joining = ShrineExpInvitationApproveCBData;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const int hitPoints = std::exchange(HeroOf(seat, LEADER).HitPoints, 0);
            EXPECT_EQ(LeadParty(seat), Joining::APPROVE_FAIL_UNABLEMOVE) << "he has fallen";
            HeroOf(seat, LEADER).HitPoints = hitPoints;
            ASSERT_EQ(LeadParty(seat), Joining::APPROVE_SUCCESS);
            EXPECT_EQ(Order(Palace(seat), SHRINE_EXPLORATION_INVITE, {Other(seat, "Lady Mei").lord.ID}), 0);
        });
    Skip(TimeSpan::FromMinutes(6));
    With(
        [](const Seat& seat)
        {
            const Seat palace = Palace(seat);
            Exploration& party = PartyOf(palace);
            const Hero* friendly = HeroLentBy(seat, party, Other(seat, "Lady Mei").lord.ID);
            ASSERT_TRUE(friendly);
            for (const char* lord : {"Wen Pin", "Tao Qian", "Old Kuang", "Fan Li", "Song Yu"})
                Enlist(seat, party, Other(seat, lord).holding.Heroes.rbegin()->second);
            EXPECT_EQ(Order(palace, SHRINE_EXPLORATION_MEMBER_CHOICE, {friendly->ID}), 0);
            EXPECT_EQ(Order(palace, SHRINE_EXPLORATION_START), 0);
            EXPECT_THAT(MembersOf(seat, party), ElementsAre(friendly));
        });
    Skip(TimeSpan::FromMinutes(31));
    With(
        [](const Seat& seat)
        {
            EXPECT_TRUE(HeroOf(seat, LEADER).Post.IsAtHome());
            EXPECT_EQ(LeadParty(seat), Joining::APPROVE_FAIL_EXPLORECOOLTIME);
            const auto& letters = seat.realm.Mailboxes.at(seat.lord.ID).Mails;
            const auto report =
                std::find_if(letters.rbegin(), letters.rend(),
                             [](const auto& entry) { return entry.second.Type == MessageType::Exploration; });
            ASSERT_NE(report, letters.rend());
            std::map<Resource, int64_t> found;
            for (const Reward& gift : report->second.Gifts)
                found[gift.RewardType] = gift.RewardCount;
            // The rewards are less than the full 5100 and 50, since the leader had one companion where four could have
            // come.
            EXPECT_THAT(
                found, ElementsAre(Pair(Resource::Gold, 3188), Pair(Resource::Light, 32), Pair(Resource::HeroItem, 1)));
        });
    Skip(TimeSpan::FromHours(4));
    With([](const Seat& seat) { EXPECT_EQ(LeadParty(seat), Joining::APPROVE_SUCCESS) << "they are rested"; });
}

TEST_F(ExploringTest, AnotherLordInvitesWhomHisPartyCanStillTake)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Seat host = Other(seat, "Murong Ba");
            const auto invites = [&] { return HostExploration(seat, host.lord, seat.lord) != nullptr; };
            EXPECT_TRUE(invites());
            Exploration& party = seat.realm.Explorations.begin()->second;
            const int64_t leaderID = party.LeaderID;
            EXPECT_TRUE(invites());
            EXPECT_EQ(party.LeaderID, leaderID);

            Enlist(seat, party, HeroOf(seat, VOLUNTEER));
            EXPECT_FALSE(invites()) << "he has sent somebody";
            HeroOf(seat, VOLUNTEER).Post = {};
            SetOut(seat, party);
            EXPECT_FALSE(invites()) << "they are out";
            Disband(seat, party);
            EXPECT_FALSE(invites()) << "they rest";
            party.EndTime = {};
            for (auto& [id, hero] : host.holding.Heroes)
                hero.HitPoints = 0;
            EXPECT_FALSE(invites()) << "nobody can lead them";
        });
}

TEST_F(ExploringTest, WhoWasToGoFromAPalaceThatIsLostMeanwhileIsHomeAgain)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Exploration* party = HostExploration(seat, Other(seat, "Murong Ba").lord, seat.lord);
            ASSERT_TRUE(party);
            HeroOf(seat, VOLUNTEER).Units.clear();
            const Json yes = ExplorerRequest(*party, HeroOf(seat, VOLUNTEER).ID);
            ASSERT_EQ(CodeIn(*Rules::Play(seat, SHRINE_EXPINVITATION_APPROVE, yes)), 0);
            GiveUp(seat, seat.realm.Holdings.at(party->ShrineID));
            EXPECT_THAT(FaultsOf(seat.world), IsEmpty());
        });
    Skip(TimeSpan::FromHours(1));
    With([](const Seat& seat) { EXPECT_TRUE(HeroOf(seat, VOLUNTEER).Post.IsAtHome()); });
}
} // namespace
} // namespace LocalServer
