// Tests that the server refuses invalid requests about guilds.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Society.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Tests/Support/RealmTest.h"

using testing::IsEmpty;

namespace LocalServer
{
namespace
{
using Found = CreateGuildCBData;
using Join = GuildRequestJoinCBData;
using Invite = GuildInviteMemberCBData;
using Enter = GuildInviteApproveCBData;
using Admit = GuildJoinApproveCBData;
using Mark = GuildBuyMarkCBData;
using OtherMark = GuildChangeMarkCBData;
using Block = GuildBlockUserCBData;
using Ruin = GuildBankruptcyCBData;
using Give = GuildResourceDonationCBData;
using Construct = GuildStartConstructionCBData;
using Finish = GuildImmediateConstCBData;
using Activate = GuildBuildingActivateCBData;
using GiveBack = GuildActiveBuildingResetCBData;
using Term = GuildShrinePeriodSetCBData;
using Number = GuildShrineCountChangeCBData;
using Treat = GuildDiplomacyRequestCBData;
using Order = GuildQuestProgressOrderCBData;
using End = GuildQuestProgressEndCBData;
using Exchange = GuildQuestResetCBData;

// These numbers are building types: they go out as BuildingType in requests and are also the keys
// of a guild's Buildings map, so a test can ask about a building and alter the same one directly.
constexpr int ASSEMBLY_HALL = 1, WALL_OF_NAMES = 3, WATERMILL = 5, LIBRARY = 12, POST_STABLES = 14;
// These two are statues, and they share a limit that ordinary buildings don't have: while the ox
// is in its term, starting the tiger is refused with CONST_FAIL_LIMITACTIVE.
constexpr int TIGER = 21, OX = 23;
// A new guild may take FREE_MARK, whereas founding one with DRAGON is refused as an invalid mark.
// HIS_MARK is the one that the master's guild bears when a test begins.
constexpr int FREE_MARK = 49, HIS_MARK = 47, DRAGON = 1;

// Each test alters the realm directly until one obstacle stands in the way, then sends requests
// and compares the codes that come back. The rows given to one Expect are played in order against
// the same realm, so a row that succeeds changes what later rows meet. Take care when moving rows
// or the assignments between them: a refusal may then come from another cause and bring another
// code.
class GuildRefusalsTest : public RealmTest
{
protected:
    void SetUp() override { Begin("veteran"); }

    static Json Of(const char* key, Json value) { return Json::Object({{key, std::move(value)}}); }
    // The defaults make a founding request with nothing wrong in it. A test then spoils one value,
    // so the refusal can be put down to that value.
    static Json Founding(const char* name = "Oath", int markID = FREE_MARK)
    {
        return Json::Object({{"GuildName", name}, {"Description", ""}, {"MarkID", markID}});
    }
    // The arguments of any request about a guild's building.
    static Json Building(int type, int count = 1, int days = 1)
    {
        // The three keys go out together even when the request concerns an ordinary building. The
        // defaults of 1 are a valid number and a valid term for a statue, so a test passes other
        // values just where the number or the term is what should be refused.
        return Json::Object({{"BuildingType", type}, {"BuildingCount", count}, {"UsingPeriod", days}});
    }
    // The type is sent as a plain number, so a test can also send one that the enumeration doesn't
    // name, as it does with 99.
    static Json Gift(GuildResourceType type, int64_t count)
    {
        const Json gift = Json::Object({{"ResourceType", int(type)}, {"ResourceCount", count}});
        return Of("ResourceList", std::vector{gift});
    }
    // Turns the other members' holdings into palaces, which the code calls shrines. With more palaces, the guild's
    // statue may stand in more places.
    static void MakePalacesOfTheMatesHoldings(const Seat& master)
    {
        // The holdings are pointers into the realm, so the change of kind is seen by the requests
        // that follow. The master's own holdings keep their kind.
        for (Holding* holding : HoldingsOf(master, *GuildOf(master)))
            if (holding->OwnerID != master.lord.ID)
                holding->Kind = KingdomLandType::Shrine;
    }
    // The lord must exist and must belong to a guild, because both lookups are dereferenced
    // without a check. The result is a reference, so what a test changes in it is changed in the
    // realm.
    static Guild& GuildLedBy(const Seat& seat, const char* name) { return *GuildOf(seat, LordNamed(seat, name)->ID); }
};

// An officer gets nearly every right, less the one that a request needs, and must be refused with
// that request's own code. The last step turns this round: one right alone must be enough for what
// it covers.
TEST_F(GuildRefusalsTest, WhoLacksTheRightDoesNothingForItWhateverOtherRightsHeHas)
{
    // `None` stands for requests that only the guild's master may make.
    using enum GuildAuthorityType;
    const struct
    {
        GuildAuthorityType right;
        int protocolID, code;
    } CASES[] = {
        {None, GUILD_MASTER_DELEGATE, GuildMasterDelegateCBData::DELEGATE_FAIL_INVALIDGUILD},
        {None, GUILD_BANKRUPTCY, Ruin::BANKRUPTCY_FAIL_INVALIDGUILD},
        {None, GUILD_DELETE, GuildDeleteCBData::DELETE_FAIL_INVALIDGUILD},
        {Manager, GUILD_CHANGE_NOTICE, GuildChangeNoticeCBData::CHANGE_FAIL_INVALIDGUILD},
        {Manager, GUILD_CHANGE_NAME, GuildChangeNameCBData::CHANGE_FAIL_INVALIDGUILD},
        {Manager, GUILD_BUY_MARK, Mark::BUY_FAIL_INVALIDGUILD},
        {Manager, GUILD_CHANGE_MARK, OtherMark::CHANGE_FAIL_INVALIDGUILD},
        {Manager, GUILD_AUTHORITY_APPOINT, GuildAuthorityAppointCBData::APPOINT_FAIL_INVALIDGUILD},
        {Manager, GUILD_AUTHORITY_DISMISS, GuildAuthorityDismissCBData::DISMISS_FAIL_INVALIDGUILD},
        {Manager, GUILD_QUEST_PROGRESS_ORDER, Order::QUEST_ORDER_FAIL_INVALID},
        {Manager, GUILD_QUEST_PROGRESS_END, End::QUEST_END_FAIL_AUTH},
        {Manager, GUILD_QUEST_RESET, Exchange::RESET_FAIL_AUTH},
        {Building, GUILD_START_CONSTRUCTION, Construct::CONST_FAIL_AUTH},
        {Building, GUILD_IMMEDIATE_CONST, Finish::CONST_FAIL_AUTH},
        {Building, GUILD_SHRINE_PERIOD_SET, Term::CHANGE_FAIL_AUTH},
        {Building, GUILD_SHRINE_COUNT_CHANGE, Number::CHANGE_FAIL_AUTH},
        {Building, GUILD_SHRINE_BUILDING_RESET, GuildShrineBuildingResetCBData::RESET_FAIL_AUTH},
        {Diplomacy, GUILD_DIPLOMACY_REQ, Treat::REQUEST_FAIL_AUTHORIZED},
        {Diplomacy, GUILD_DIPLOMACY_DELETE, GuildDiplomacyDeleteCBData::DELETE_FAIL_AUTHORIZED},
        {Diplomacy, GUILD_DIPLOMACY_APPROVE, GuildDiplomacyApproveCBData::APPROVE_FAIL_AUTHORIZED},
        {Diplomacy, GUILD_CHOOSE_ALLIANCE, GuildChooseAllianceCBData::CHHOSE_FAIL_AUTHORIZED},
        {Diplomacy, GUILD_RECEIVE_TRADETAX, GuildReceiveTradeTaxCBData::RECV_FAIL_AUTHORIZED},
        {Personnel, GUILD_JOIN_APPROVE, Admit::APPROVE_FAIL_INVALIDGUILD},
        {Personnel, GUILD_JOIN_REFUSE, GuildJoinRefuseCBData::REFUSE_FAIL_INVALIDGUILD},
        {Personnel, GUILD_INVITE_MEMBER, Invite::INVITE_FAIL_INVALIDGUILD},
        {Personnel, GUILD_INVITE_CANCEL, GuildInviteCancelCBData::INVITE_FAIL_INVALIDGUILD},
        {Personnel, GUILD_FORCE_LEAVE, GuildForceLeaveCBData::FORCE_FAIL_INVALIDGUILD},
        {Personnel, GUILD_CHANGE_DESC, GuildChangeDescCBData::CHANGE_FAIL_INVALIDGUILD},
        {Personnel, GUILD_CHANGE_JOIN, GuildChangeJoinCBData::CHANGE_FAIL_INVALIDGUILD},
        {Personnel, GUILD_BLOCK_USER, Block::BLOCK_FAIL_AUTH},
        {Personnel, GUILD_DELETE_BLOCK_USER, GuildDeleteBlockUserCBData::BLOCK_DELETE_FAIL_AUTH},
    };
    With(
        [&](const Seat& master)
        {
            const Seat officer = Other(master, "Fan Li");
            // All the cases share these arguments. The order number must belong to a real quest:
            // GUILD_QUEST_PROGRESS_ORDER answers an unknown one with the same
            // QUEST_ORDER_FAIL_INVALID as a missing right, so with a made-up number that case
            // would pass without testing the right.
            const Json everything =
                Json::Object({{"OrderedID", RenewGuildQuests(master, *GuildOf(master)).Missions.begin()->first},
                              {"DiplomacyType", 0}});
            for (const auto& [right, protocolID, code] : CASES)
            {
                // Rights are a set of bits, one for each value of the enumeration. For Building,
                // the bits of Building and Manager are cleared and the rest stay; for Manager,
                // both shifts give the same bit. With None, nothing is cleared, which shows that
                // even an officer with every right can't do what is the master's. As Manager is
                // missing from the other rows too, they don't show what it would allow there.
                GuildOf(master)->Members.at(officer.lord.ID).Rights =
                    right == None ? EVERY_RIGHT : EVERY_RIGHT & ~(1 << int(Manager) | 1 << int(right));
                // The protocol number is printed on failure because these rows have no labels, and
                // it is the one thing that tells which request gave the wrong code.
                EXPECT_EQ(CodeIn(Rules::Play(officer, protocolID, everything).value()), code) << protocolID;
            }
            // Here the mask holds a single bit, without Manager. Had the officer been refused for
            // some reason unrelated to his rights, the loop above might still pass, but this
            // request would not.
            GuildOf(master)->Members.at(officer.lord.ID).Rights = 1 << int(Building);
            Expect(officer, {{"what his one right allows", GUILD_SHRINE_BUILDING_RESET, Of("ResetType", 1),
                              GuildShrineBuildingResetCBData::RESET_SUCCESS}});
        });
}

// This covers the ways into a guild from both sides: a lord asks or is invited, and a master
// invites or approves. A request and an invitation both make a lord a candidate, but they are
// answered by different parties, so neither may be used in place of the other.
TEST_F(GuildRefusalsTest, NobodyIsInTwoLeaguesNorInOneThatHasNotAsked)
{
    With(
        [](const Seat& master)
        {
            Guild& guild = *GuildOf(master);
            Guild& others = GuildLedBy(master, "Mi Heng");
            const Json theirs = Of("GuildID", others.ID), his = Of("GuildID", guild.ID);
            // The master already has a guild, so he can neither found another nor ask to join one.
            // In the last row the lord is a candidate of the guild, but by its invitation: the
            // answer is his to give, and the master can't approve it for him.
            Expect(master, {{"a second of his own", GUILD_CREATE, Founding(), Found::CREATE_FAIL_ALREADYJOINED},
                            {"a second", GUILD_JOIN_REQUEST, theirs, Join::JOIN_FAIL_ALREADYJOINED},
                            {"uninvited", GUILD_INVITE_APPROVE, theirs, Enter::APPROVE_FAIL_INVALIDUSER},
                            {"another's man", GUILD_INVITE_MEMBER, Of("NickName", "Dugu Xin"),
                             Invite::INVITE_FAIL_ALREADYGUILD},
                            {"who was only invited", GUILD_JOIN_APPROVE,
                             Of("MemberUserID", Other(master, "Kong Que").lord.ID), Admit::APPROVE_FAIL_INVALIDDATA}});

            const Seat applicant = Other(master, "Luo Fu");
            // The flag makes this an invitation from the other guild, while the applicant's own
            // request to the master's guild still waits. That is why accepting it below gives
            // APPROVE_FAIL_ALREADYREQGUILD, whereas a lord without an invitation gets
            // APPROVE_FAIL_INVALIDUSER. The last of the rows below shows the reverse: his own
            // request doesn't count as an invitation that he could accept himself.
            others.Candidates[applicant.lord.ID] = {true, master.now};
            Expect(applicant,
                   {{"his own, while he waits", GUILD_CREATE, Founding(), Found::CREATE_FAIL_ALREADYREQUESTED},
                    {"asking two", GUILD_JOIN_REQUEST, theirs, Join::JOIN_FAIL_ALREADYREQUESTED},
                    {"asked by another", GUILD_INVITE_APPROVE, theirs, Enter::APPROVE_FAIL_ALREADYREQGUILD},
                    {"let in by himself", GUILD_INVITE_APPROVE, his, Enter::APPROVE_FAIL_INVALIDUSER}});
            // This must succeed for the next check to mean anything. The same invitation that was
            // refused because of a waiting request is now refused with APPROVE_FAIL_INVALIDUSER,
            // since he has become a member elsewhere.
            Expect(master, {{"his request granted", GUILD_JOIN_APPROVE, Of("MemberUserID", applicant.lord.ID),
                             Admit::APPROVE_SUCCESS}});
            Expect(applicant,
                   {{"the other's invitation", GUILD_INVITE_APPROVE, theirs, Enter::APPROVE_FAIL_INVALIDUSER}});
        });
}

// The obstacles are set up one after another, and those of the other guild are taken away again
// before the next is tried, so that each code has a single cause there.
TEST_F(GuildRefusalsTest, NobodyComesIntoAClosedAFullOrABankruptLeague)
{
    With(
        [](const Seat& master)
        {
            Guild& guild = *GuildOf(master);
            Guild& others = GuildLedBy(master, "Mi Heng");
            // He belongs to no guild, which is what lets his requests get past the check for
            // members and reach the obstacles tested here.
            const Seat free = Other(master, "Wei Zi");
            const Json him = Of("NickName", free.lord.Name), theirs = Of("GuildID", others.ID);
            others.IsOpen = false;
            Expect(free, {{"closed", GUILD_JOIN_REQUEST, theirs, Join::JOIN_FAIL_NOJOIN}});
            others.IsOpen = true;
            others.BankruptcyTime = master.now;
            Expect(free, {{"bankrupt", GUILD_JOIN_REQUEST, theirs, Join::JOIN_FAIL_BANKRUPTCYGUILD}});
            Expect(Other(master, "Mi Heng"),
                   {{"by a bankrupt one", GUILD_INVITE_MEMBER, him, Invite::INVITE_FAIL_BANKRUPTCY}});
            others.BankruptcyTime = {};
            // From here on the obstacle lies with the lord and not with a guild, so it stops him
            // from joining and from founding, and stops others from inviting him. It isn't cleared
            // afterwards: the row "full" below expects JOIN_FAIL_MEMBERCOUNT although it still
            // stands, so a full guild must be noticed before the applicant's own bankruptcy.
            free.lord.GuildBankruptcy = master.now;
            Expect(free, {{"too soon after another's ruin", GUILD_JOIN_REQUEST, theirs, Join::JOIN_FAIL_BANKRUPTCYUSER},
                          {"one of his own", GUILD_CREATE, Founding(), Found::CREATE_FAIL_BANKRUPTCYUSER}});
            Expect(master, {{"asking him", GUILD_INVITE_MEMBER, him, Invite::INVITE_FAIL_BANKRUPTCYUSER}});

            // This fills the guild to its limit with whatever lords the realm has, even those of
            // other guilds, as just their number matters. The limit is compared again for each
            // lord, so the loop adds none beyond it. Naming a lord who is already a member adds
            // nothing. The candidates and the free lord are left out because the checks below need
            // them outside, each trying to come in by a different way.
            for (const auto& [id, lord] : master.realm.Lords)
                if (std::ssize(guild.Members) < MemberLimit(master, guild) && !guild.Candidates.contains(id) &&
                    id != free.lord.ID)
                    guild.Members[id];
            const Json full = Of("GuildID", guild.ID);
            Expect(free, {{"full", GUILD_JOIN_REQUEST, full, Join::JOIN_FAIL_MEMBERCOUNT}});
            // He was invited while there was room. The limit is checked again when an invitation
            // is accepted, and just below when a request is approved, so neither holds a place in
            // advance.
            Expect(Other(master, "Kong Que"),
                   {{"invited, but full", GUILD_INVITE_APPROVE, full, Enter::APPROVE_FAIL_MEMBEROVER}});
            Expect(master, {{"one too many", GUILD_JOIN_APPROVE, Of("MemberUserID", Other(master, "Luo Fu").lord.ID),
                             Admit::APPROVE_FAIL_MEMBERCOUNT}});
        });
}

// Price must not be the reason for a refusal here, so the means are made ample where they would
// matter, and what is left is a duplicate, a waiting time or a limit.
TEST_F(GuildRefusalsTest, NothingIsHadTwiceOrBeyondItsLimit)
{
    With(
        [](const Seat& master)
        {
            Guild& guild = *GuildOf(master);
            // A guild founded yesterday is too young for bankruptcy. The same code is reached
            // further down by another road: the founding date is cleared there, and a bankruptcy
            // ten days ago stands in the way instead.
            guild.CreatedTime = master.now.AddDays(-1);
            Member& member = guild.Members.at(master.lord.ID);
            member.UsableContribution = 1e6;
            // The stables are activated up to the level that the guild has built, so the next one
            // doesn't exist yet. The library is set to 5, the last level that can be activated, so
            // asking for one more gives ACTIVE_FAIL_MAXLEVEL.
            member.Activated = {{POST_STABLES, guild.Buildings.at(POST_STABLES).Level}, {LIBRARY, 5}};
            // The library is under construction, which explains three rows: it can't be started
            // again, the hall finds no free builder, and the mill is still refused with
            // CONST_FAIL_REQUIRE, so its requirement is checked before the builders are. A
            // quotation mark within a name or a title is refused as invalid data.
            Expect(
                master,
                {{"a mark twice", GUILD_BUY_MARK, Of("MarkID", HIS_MARK), Mark::BUY_FAIL_ALREADYMARK},
                 {"one not bought", GUILD_CHANGE_MARK, Of("MarkID", DRAGON), OtherMark::CHANGE_FAIL_UNABLEMARK},
                 {"the one it bears", GUILD_CHANGE_MARK, Of("MarkID", HIS_MARK), OtherMark::CHANGE_FAIL_UNABLEMARK},
                 {"another's name", GUILD_CHANGE_NAME, Of("GuildName", "salt road"),
                  GuildChangeNameCBData::CHANGE_FAIL_ALREADYGUILD},
                 {"a name that ends early", GUILD_CHANGE_NAME, Of("GuildName", "Oa\"th"),
                  GuildChangeNameCBData::CHANGE_FAIL_INVALIDDATA},
                 {"a title that does", GUILD_AUTHORITY_APPOINT,
                  Json::Object({{"MemberUserID", Other(master, "Fan Li").lord.ID},
                                {"AuthorityID", 2},
                                {"AuthorityName", "Sa\"ge"}}),
                  GuildAuthorityAppointCBData::APPOINT_FAIL_INVALIDDATA},
                 {"a grudge twice", GUILD_BLOCK_USER, Of("NickName", "Dugu Xin"), Block::BLOCK_FAIL_ALREADY},
                 {"on a mate", GUILD_BLOCK_USER, Of("NickName", "Lady Mei"), Block::BLOCK_FAIL_MEMBER},
                 {"a bankruptcy at once", GUILD_BANKRUPTCY, {}, Ruin::BANKRUPTCY_FAIL_TERM},
                 {"the end of others' league", GUILD_DELETE, {}, GuildDeleteCBData::DELETE_FAIL_MEMBER},
                 {"two levels at once", GUILD_START_CONSTRUCTION, Building(LIBRARY), Construct::CONST_FAIL_ALREADY},
                 {"no builder is free", GUILD_START_CONSTRUCTION, Building(ASSEMBLY_HALL), Construct::CONST_FAIL_LIMIT},
                 {"above the hall", GUILD_START_CONSTRUCTION, Building(WATERMILL), Construct::CONST_FAIL_REQUIRE},
                 {"nothing to finish", GUILD_IMMEDIATE_CONST, Building(WATERMILL), Finish::CONST_FAIL_TARGET},
                 {"a level to come", GUILD_BUILDING_ACTIVATE, Building(POST_STABLES),
                  Activate::ACTIVE_FAIL_NOTCONSTRUCT},
                 {"above the top", GUILD_BUILDING_ACTIVATE, Building(LIBRARY), Activate::ACTIVE_FAIL_MAXLEVEL},
                 {"one for all", GUILD_BUILDING_ACTIVATE, Building(WATERMILL), Activate::ACTIVE_FAIL_BUILDING}});
            // At 5 the hall can rise no further. CONST_FAIL_MAXLEVEL is expected although the
            // library's work still keeps the builder busy, so the top level is checked first.
            guild.Buildings.at(ASSEMBLY_HALL).Level = 5;
            // Without this building the guild has room for fewer blocked lords, so the next one is
            // over the limit. With it, the same lord is refused for lack of diamonds in the test
            // of prices, which means that the limit was not reached there.
            guild.Buildings.erase(WALL_OF_NAMES);
            guild.CreatedTime = {};
            guild.BankruptcyTime = master.now.AddDays(-10);
            member.Activated.clear();
            Expect(
                master,
                {{"above the top", GUILD_START_CONSTRUCTION, Building(ASSEMBLY_HALL), Construct::CONST_FAIL_MAXLEVEL},
                 {"one grudge too many", GUILD_BLOCK_USER, Of("NickName", "Mi Heng"), Block::BLOCK_FAIL_LIMIT},
                 {"the next bankruptcy", GUILD_BANKRUPTCY, {}, Ruin::BANKRUPTCY_FAIL_TERM},
                 {"nothing to give back", GUILD_ACTIVE_BUILDING_RESET, {}, GiveBack::RESET_FAIL_TARGET}});
            // The whole set of buildings is replaced, so no other work can keep a builder busy.
            // The hall stands at 4 and would go to 5, its top level, and what is missing for that
            // step is a palace.
            GuildLedBy(master, "Zang Ba").Buildings = {{ASSEMBLY_HALL, {.Level = 4}}};
            Expect(Other(master, "Zang Ba"), {{"the top without a palace", GUILD_START_CONSTRUCTION,
                                               Building(ASSEMBLY_HALL), Construct::CONST_FAIL_REQUIRE}});
        });
}

// The same overlong text is sent through four different requests, because each one that stores a
// text has to check its length itself.
TEST_F(GuildRefusalsTest, NobodyHasToReadWhatNoFormCouldHold)
{
    With(
        [](const Seat& master)
        {
            const std::string words(2001, 'a');
            // The name and the mark stay valid, so the description is the one thing that can make
            // this founding invalid.
            Json founding = Founding();
            founding["Description"] = words;
            Expect(Other(master, "Wei Zi"),
                   {{"of a new league", GUILD_CREATE, founding, Found::CREATE_FAIL_INVALIDDATA}});
            Expect(master, {{"a description", GUILD_CHANGE_DESC, Of("Description", words),
                             GuildChangeDescCBData::CHANGE_FAIL_INVALIDDATA},
                            {"a notice", GUILD_CHANGE_NOTICE, Of("Notice", words),
                             GuildChangeNoticeCBData::CHANGE_FAIL_INVALIDDATA},
                            {"a title", GUILD_AUTHORITY_APPOINT,
                             Json::Object({{"MemberUserID", Other(master, "Fan Li").lord.ID},
                                           {"AuthorityID", 2},
                                           {"AuthorityName", words}}),
                             GuildAuthorityAppointCBData::APPOINT_FAIL_INVALIDDATA}});
        });
}

// A statue has a number of palaces that it counts and a term for which it works. The number is
// bounded by the guild's palaces and by a top of its own, and it can't be changed while a term
// runs.
TEST_F(GuildRefusalsTest, AStatueCountsNoMorePalacesThanThereAreAndOnlyInATermThatIsPaidFor)
{
    With(
        [](const Seat& master)
        {
            Guild& guild = *GuildOf(master);
            // This refers to the entry in the map, so the assignments below change the guild's
            // statue itself. It must not be used after OX is erased further down.
            GuildBuilding& statue = guild.Buildings.at(OX);
            Expect(master,
                   {{"a second statue", GUILD_START_CONSTRUCTION, Building(TIGER), Construct::CONST_FAIL_LIMITACTIVE},
                    {"a term in a term", GUILD_SHRINE_PERIOD_SET, Building(OX), Term::CHANGE_FAIL_ALREADY},
                    {"a number in a term", GUILD_SHRINE_COUNT_CHANGE, Building(OX), Number::CHANGE_FAIL_BUILDING}});
            // Assigning the whole value also clears the running term and any work, which would
            // otherwise hide the refusals below. The count of 4 is more than the guild has palaces
            // for, as after losing some: a term is refused for that stored count, although the
            // request itself says 1.
            statue = {.Level = 1, .Count = 4};
            Expect(master,
                   {{"a mill's", GUILD_SHRINE_PERIOD_SET, Building(WATERMILL), Term::CHANGE_FAIL_BUILDING},
                    {"less than a day", GUILD_SHRINE_PERIOD_SET, Building(OX, 1, -5), ResCode::FAIL},
                    {"more than a month", GUILD_SHRINE_PERIOD_SET, Building(OX, 1, 31), ResCode::FAIL},
                    {"for palaces lost", GUILD_SHRINE_PERIOD_SET, Building(OX), Term::CHANGE_FAIL_LIMIT},
                    {"a mill's number", GUILD_SHRINE_COUNT_CHANGE, Building(WATERMILL), Number::CHANGE_FAIL_BUILDING},
                    {"more than there are", GUILD_SHRINE_COUNT_CHANGE, Building(OX, 5), Number::CHANGE_FAIL_LIMIT},
                    {"fewer than none", GUILD_SHRINE_COUNT_CHANGE, Building(OX, -5), Number::CHANGE_FAIL_LIMIT}});
            // With more palaces, a number of 6 is still refused, so there is a top that palaces
            // don't raise. Going down from 4 to 1 is allowed.
            MakePalacesOfTheMatesHoldings(master);
            // This is a copy, taken to show that lowering the number neither costs nor returns
            // anything. Raising it does cost, as the test of prices shows.
            const auto stock = guild.Stock;
            Expect(master, {{"above the top", GUILD_SHRINE_COUNT_CHANGE, Building(OX, 6), Number::CHANGE_FAIL_LIMIT},
                            {"fewer", GUILD_SHRINE_COUNT_CHANGE, Building(OX, 1), Number::CHANGE_SUCCESS}});
            EXPECT_EQ(guild.Stock, stock);
            // Until this work ends the statue can't be given a term, even though its number now
            // fits the palaces.
            statue.Work = Task::From(master.now, 3600);
            Expect(master, {{"not built yet", GUILD_SHRINE_PERIOD_SET, Building(OX), Term::CHANGE_FAIL_BUILDING}});
            // Building a statue anew checks the number as changing it does, at both ends: 6 is too
            // many and -5 too few. The library's work is still going on at this point, so the
            // number is checked before the builders are.
            guild.Buildings.erase(OX);
            Expect(master, {{"too many", GUILD_START_CONSTRUCTION, Building(OX, 6), Construct::CONST_FAIL_LIMITSHRINE},
                            {"fewer than none", GUILD_START_CONSTRUCTION, Building(OX, -5),
                             Construct::CONST_FAIL_LIMITSHRINE}});
            // This frees the builder. Without it the last request, which must succeed, would have
            // nobody to carry it out.
            guild.Buildings.at(LIBRARY).Work = {};
            Expect(master, {{"one", GUILD_START_CONSTRUCTION, Building(OX), Construct::CONST_SUCCESS}});
        });
}

// The reverse of the limits above: other obstacles are removed beforehand, so that a request fails
// for nothing but its price. The checks for price come late, and an obstacle left standing would
// answer with its own code first.
TEST_F(GuildRefusalsTest, NothingIsHadWithoutItsPrice)
{
    With(
        [](const Seat& master)
        {
            Guild& guild = *GuildOf(master);
            guild.Stock.clear();
            // With no founding date the guild isn't too young for bankruptcy, so that request gets
            // as far as the price.
            guild.CreatedTime = {};
            // A guild may change just to a mark that it has bought. Without this entry the change
            // would be refused with CHANGE_FAIL_UNABLEMARK, as in the test of limits.
            guild.BoughtMarkIDs.push_back(FREE_MARK);
            // Something must be activated, or giving it back would fail with RESET_FAIL_TARGET
            // before its price is looked at.
            guild.Members.at(master.lord.ID).Activated = {{POST_STABLES, 1}};
            guild.Members.at(master.lord.ID).UsableContribution = 99;
            // The purse is replaced as a whole, so he has no water at all. The 5 points bound his
            // gifts of diamonds: he holds 10 and could hand over 6, but 6 is more than 5, so the
            // refusal is DONATION_FAIL_OVER and not DONATION_FAIL_RESOURCE.
            master.lord.Purse = {{Resource::VIPPoint, 5}, {Resource::Diamond, 10}};
            const int questID = RenewGuildQuests(master, guild).Missions.begin()->second.QuestID;
            using enum GuildResourceType;
            Expect(
                master,
                {{"a mark", GUILD_BUY_MARK, Of("MarkID", DRAGON), Mark::BUY_FAIL_GUILDDIA},
                 {"an earlier mark", GUILD_CHANGE_MARK, Of("MarkID", FREE_MARK), OtherMark::CHANGE_FAIL_GUILDDIA},
                 {"a grudge", GUILD_BLOCK_USER, Of("NickName", "Mi Heng"), Block::BLOCK_FAIL_LACKDIA},
                 {"a bankruptcy", GUILD_BANKRUPTCY, {}, Ruin::BANKRUPTCY_FAIL_GUILDDIA},
                 {"another quest", GUILD_QUEST_RESET, Of("QuestID", questID), Exchange::RESET_FAIL_LACK_DIAMOND},
                 {"an end to the work", GUILD_IMMEDIATE_CONST, Building(LIBRARY), Finish::CONST_FAIL_DIAMOND},
                 {"a level of his own", GUILD_BUILDING_ACTIVATE, Building(LIBRARY), Activate::ACTIVE_FAIL_CONTRIBUTION},
                 {"his loyalty back", GUILD_ACTIVE_BUILDING_RESET, {}, GiveBack::RESET_FAIL_DIAMOND},
                 {"more than he has", GUILD_RESOURCE_DONATION, Gift(Water, 1), Give::DONATION_FAIL_RESOURCE},
                 {"more than he has bought", GUILD_RESOURCE_DONATION, Gift(Diamond, 6), Give::DONATION_FAIL_OVER}});

            // These three lines clear the way for the next rows: a free builder for the hall, no
            // running term for the statue, and enough palaces for a number of 2.
            guild.Buildings.at(LIBRARY).Work = {};
            guild.Buildings.at(OX).Term = {};
            MakePalacesOfTheMatesHoldings(master);
            // The hall is asked for with a count of -5. Were the cost multiplied by it, the cost
            // would be negative and even an empty stock could pay it; CONST_FAIL_RESOURCE shows
            // that this doesn't happen.
            Expect(master,
                   {{"less than a level", GUILD_START_CONSTRUCTION, Building(ASSEMBLY_HALL, -5),
                     Construct::CONST_FAIL_RESOURCE},
                    {"a term", GUILD_SHRINE_PERIOD_SET, Building(OX), Term::CHANGE_FAIL_RESOURCE},
                    {"a larger statue", GUILD_SHRINE_COUNT_CHANGE, Building(OX, 2), Number::CHANGE_FAIL_RESOURCE}});

            const Seat founder = Other(master, "Wei Zi");
            // This is too little to found a guild, but only the last row, where everything else is
            // right, is refused for it. The rows before show that the name and the mark are
            // checked first: 1 letter is too short, the 19 characters of "Oath of the Orchard" are
            // too many, and the 4 of "Oath" will do.
            founder.lord.Purse[Resource::Diamond] = 199;
            Expect(
                founder,
                {{"another's name", GUILD_CREATE, Founding("salt road"), Found::CREATE_FAIL_ALREADYEXIST},
                 {"a letter for a name", GUILD_CREATE, Founding("O"), Found::CREATE_FAIL_INVALIDDATA},
                 {"a story for a name", GUILD_CREATE, Founding("Oath of the Orchard"), Found::CREATE_FAIL_INVALIDDATA},
                 {"a name that ends early", GUILD_CREATE, Founding("Oa\"th"), Found::CREATE_FAIL_INVALIDDATA},
                 {"a mark that costs", GUILD_CREATE, Founding("Oath", DRAGON), Found::CREATE_FAIL_INVALIDMARK},
                 {"a league", GUILD_CREATE, Founding(), Found::CREATE_FAIL_DIACOUNT}});
        });
}

// Each request about a treaty must come from a side that is entitled to make it. The guilds here
// stand in different relations to the master's: a vassal, a partner in a treaty, and one with no
// tie at all.
TEST_F(GuildRefusalsTest, NoGuildAnswersForAnother)
{
    With(
        [](const Seat& master)
        {
            using enum GuildDiplomacyStatus;
            Guild& guild = *GuildOf(master);
            Guild& vassal = GuildLedBy(master, "Zang Ba");
            Guild& friends = GuildLedBy(master, "Mi Heng");
            Guild& strangers = GuildLedBy(master, "Ban Zhao");
            // Unless told otherwise this proposes Dependency. The status is a parameter because
            // two values, Bankruptcy and None, exist in the enumeration but can't be proposed, and
            // get the general ResCode::FAIL.
            const auto propose = [](const Guild& to, GuildDiplomacyStatus status = Dependency) {
                return Json::Object({{"RGuildID", to.ID}, {"DiplomacyType", int(status)}});
            };
            const auto approve = [](const Guild& from) {
                return Json::Object({{"SGuildID", from.ID}, {"ApproveFlag", true}});
            };
            const auto choose = [](const Guild& from, const Guild& to) {
                return Json::Object({{"SGuildID", from.ID}, {"DGuildID", to.ID}, {"AllianceFlag", 0}});
            };
            guild.DiplomacyTime = {};
            // The order matters from the successful proposal on. Once it is made, the same one is
            // a duplicate; the guild that made it can't approve it in the other's stead; and as
            // long as it is unanswered there is no treaty to delete. The rows before it must leave
            // nothing behind, or it would not succeed.
            Expect(master,
                   {{"to itself", GUILD_DIPLOMACY_REQ, propose(guild), Treat::REQUEST_FAIL_INVALIDGUILD},
                    {"to another's vassal", GUILD_DIPLOMACY_REQ, propose(vassal), Treat::REQUEST_FAIL_OTHER_SLAVE},
                    {"past a treaty", GUILD_DIPLOMACY_REQ, propose(friends), Treat::REQUEST_FAIL_DONE},
                    {"a bankruptcy", GUILD_DIPLOMACY_REQ, propose(strangers, Bankruptcy), ResCode::FAIL},
                    {"nothing at all", GUILD_DIPLOMACY_REQ, propose(strangers, None), ResCode::FAIL},
                    {"a proposal", GUILD_DIPLOMACY_REQ, propose(strangers), Treat::REQUEST_SUCCESS},
                    {"twice", GUILD_DIPLOMACY_REQ, propose(strangers), Treat::REQUEST_FAIL_ALREADY},
                    {"answered by itself", GUILD_DIPLOMACY_APPROVE, approve(strangers),
                     GuildDiplomacyApproveCBData::APPROVE_FAIL_INVALID},
                    {"what nobody has asked", GUILD_DIPLOMACY_APPROVE, approve(friends),
                     GuildDiplomacyApproveCBData::APPROVE_FAIL_INVALID},
                    {"a war of others", GUILD_CHOOSE_ALLIANCE, choose(friends, strangers),
                     GuildChooseAllianceCBData::CHOOSE_FAIL_INVALIDDATA},
                    {"its vassal's bond", GUILD_DIPLOMACY_DELETE, Of("RGuildID", vassal.ID),
                     GuildDiplomacyDeleteCBData::DELETE_FAIL_INVALID},
                    {"a treaty not made", GUILD_DIPLOMACY_DELETE, Of("RGuildID", strangers.ID),
                     GuildDiplomacyDeleteCBData::DELETE_FAIL_INVALID},
                    {"a free league's tribute", GUILD_RECEIVE_TRADETAX, Of("TaxGuildID", friends.ID),
                     GuildReceiveTradeTaxCBData::RECV_FAIL_INVALIDDATA}});
            // The vassal does pay tribute, but to the master's guild. Having a treaty with that
            // guild gives no claim to it.
            Expect(Other(master, "Mi Heng"), {{"another's tribute", GUILD_RECEIVE_TRADETAX, Of("TaxGuildID", vassal.ID),
                                               GuildReceiveTradeTaxCBData::RECV_FAIL_INVALIDDATA}});
            strangers.BankruptcyTime = master.now;
            Expect(Other(master, "Mi Heng"),
                   {{"to a bankrupt", GUILD_DIPLOMACY_REQ, propose(strangers), Treat::REQUEST_FAIL_BANKRUPTCY}});
            // The guild addressed is still bankrupt, yet the code is that for a vassal, so the
            // sender's own standing is checked before that of the guild it turns to.
            Expect(Other(master, "Zang Ba"),
                   {{"a vassal's own", GUILD_DIPLOMACY_REQ, propose(strangers), Treat::REQUEST_FAIL_SLAVE}});
        });
}

// This walks one quest through its states and tries, in each of them, the steps that don't belong
// there.
TEST_F(GuildRefusalsTest, AQuestIsRewardedOnce)
{
    With(
        [](const Seat& master)
        {
            auto& missions = RenewGuildQuests(master, *GuildOf(master)).Missions;
            // It has to be a reference: the state is set by hand below, and the requests must find
            // it changed. Taking and ending a quest name it by OrderedID, while exchanging it goes
            // by QuestID, so both are kept.
            Mission& mission = missions.begin()->second;
            const Json it = Of("OrderedID", mission.ID), quest = Of("QuestID", mission.QuestID);
            // The reward is asked for twice, before the quest is taken and after, and is refused
            // both times, so taking it isn't enough. The second attempt to take it fails just
            // because the first one succeeded.
            Expect(master, {{"not taken", GUILD_QUEST_PROGRESS_END, it, End::QUEST_END_FAIL_INVALID},
                            {"taken", GUILD_QUEST_PROGRESS_ORDER, it, Order::QUEST_ORDER_SUCCESS},
                            {"again", GUILD_QUEST_PROGRESS_ORDER, it, Order::QUEST_ORDER_FAIL_INVALID},
                            {"not fulfilled", GUILD_QUEST_PROGRESS_END, it, End::QUEST_END_FAIL_INVALID}});
            // Finish means that the reward has been had, not that it is waiting: ending the quest
            // in this state is refused. It also rules out an exchange, which for an unfinished
            // quest in the test of prices gets as far as the cost in diamonds.
            mission.Progress = QuestProgressType::Finish;
            Expect(master,
                   {{"had before", GUILD_QUEST_PROGRESS_END, it, End::QUEST_END_FAIL_INVALID},
                    {"taken once more", GUILD_QUEST_PROGRESS_ORDER, it, Order::QUEST_ORDER_FAIL_INVALID},
                    {"exchanged for itself", GUILD_QUEST_RESET, quest, Exchange::RESET_FAIL_NEWQUEST},
                    {"one that it hasn't", GUILD_QUEST_RESET, Of("QuestID", 1), Exchange::RESET_FAIL_NEWQUEST}});
        });
}

// The master has every right and belongs to a guild, so what is refused here is refused because
// its target doesn't exist or isn't where the request looks for it.
TEST_F(GuildRefusalsTest, WhoeverAndWhateverIsNotThereIsRefused)
{
    With(
        [](const Seat& master)
        {
            // The guild has a statue of this type to begin with. It must go, so that there is
            // neither work to finish nor a statue to reset.
            GuildOf(master)->Buildings.erase(OX);
            // The guild is given its quests first, so the number 1 is refused as not being among
            // them, and not because there are none.
            RenewGuildQuests(master, *GuildOf(master));
            const Json nobody = Of("NickName", "Nobody");
            const Json noGuild = Json::Object({{"RGuildID", 1}, {"DiplomacyType", 0}});
            // This lord exists but is no member of the guild, which is a different case from the
            // name "Nobody" above: he can be found, yet can neither inherit the guild nor lose an
            // office in it.
            const Json noMate = Of("MemberUserID", Other(master, "Wei Zi").lord.ID), noQuest = Of("OrderedID", 1);
            Expect(master,
                   {{"a guest", GUILD_INVITE_MEMBER, nobody, Invite::INVITE_FAIL_INVALIDUSER},
                    {"a foe", GUILD_BLOCK_USER, nobody, Block::BLOCK_FAIL_INVALIDUSER},
                    {"an ally", GUILD_DIPLOMACY_REQ, noGuild, Treat::REQUEST_FAIL_INVALIDGUILD},
                    {"a treaty", GUILD_DIPLOMACY_DELETE, noGuild, GuildDiplomacyDeleteCBData::DELETE_FAIL_INVALID},
                    {"an heir", GUILD_MASTER_DELEGATE, noMate, GuildMasterDelegateCBData::DELEGATE_FAIL_INVALIDDATA},
                    {"an officer", GUILD_AUTHORITY_DISMISS, noMate,
                     GuildAuthorityDismissCBData::DISMISS_FAIL_INVALIDMEMBER},
                    {"a quest", GUILD_QUEST_PROGRESS_ORDER, noQuest, Order::QUEST_ORDER_FAIL_INVALID},
                    {"its reward", GUILD_QUEST_PROGRESS_END, noQuest, End::QUEST_END_FAIL_INVALID},
                    {"a mark", GUILD_BUY_MARK, Of("MarkID", 99), Mark::BUY_FAIL_INVALIDMARK},
                    {"a gift", GUILD_RESOURCE_DONATION, Gift(GuildResourceType(99), 1), Give::DONATION_FAIL_INVALIDRES},
                    {"a work", GUILD_IMMEDIATE_CONST, Building(OX), Finish::CONST_FAIL_TARGET},
                    {"a statue", GUILD_SHRINE_BUILDING_RESET, Of("ResetType", 0),
                     GuildShrineBuildingResetCBData::RESET_FAIL_TARGET}});
            // A question about an unknown guild isn't refused. Its answer must still carry the
            // list, with nothing in it.
            EXPECT_THAT(Play(master, GUILD_DIPLOMACY_LIST, {{"GuildID", 1}})["HistoryList"].Items(), IsEmpty());
        });
}

// Here the sender has no guild whose members or rights could be looked up, so these requests must
// be answered before anything is read from one.
TEST_F(GuildRefusalsTest, WhoHasNoLeagueDoesNothingInOne)
{
    With(
        [](const Seat& master)
        {
            const Seat free = Other(master, "Wei Zi");
            const Json his = Of("GuildID", GuildOf(master)->ID);
            // Several rows send no arguments. Naming an heir still gives
            // DELEGATE_FAIL_INVALIDGUILD and not the DELEGATE_FAIL_INVALIDDATA of an unknown heir,
            // so the missing guild is noticed first. The code for having no guild differs from
            // request to request, which is why each is written out.
            Expect(free,
                   {{"joining none", GUILD_JOIN_REQUEST, Of("GuildID", 1), Join::JOIN_FAIL_NOTEXIST},
                    {"no request to take back", GUILD_JOIN_CANCEL, {}, GuildCancelJoinCBData::CANCEL_FAIL_INVALIDDATA},
                    {"no invitation to refuse", GUILD_INVITE_REFUSE, his, GuildInviteRefuseCBData::REFUSE_FAIL_INVITE},
                    {"leaving", GUILD_LEAVE, {}, GuildLeaveCBData::LEAVE_FAIL_INVALIDDATA},
                    {"its end", GUILD_DELETE, {}, GuildDeleteCBData::DELETE_FAIL_INVALIDGUILD},
                    {"its bankruptcy", GUILD_BANKRUPTCY, {}, Ruin::BANKRUPTCY_FAIL_INVALIDGUILD},
                    {"an heir", GUILD_MASTER_DELEGATE, {}, GuildMasterDelegateCBData::DELEGATE_FAIL_INVALIDGUILD},
                    {"an office", GUILD_AUTHORITY_RESIGN, {}, GuildAuthorityResignCBData::RESIGN_FAIL_INVALIDDATA},
                    {"a quest", GUILD_QUEST_PROGRESS_ORDER, {}, Order::QUEST_ORDER_FAIL_INVALID},
                    {"a work", GUILD_START_CONSTRUCTION, Building(WATERMILL), Construct::CONST_FAIL_EXISTGUILD},
                    {"a level of his own", GUILD_BUILDING_ACTIVATE, Building(LIBRARY), Activate::ACTIVE_FAIL_GUILD},
                    {"his loyalty back", GUILD_ACTIVE_BUILDING_RESET, {}, GiveBack::RESET_FAIL_GUILD}});
            // Reading the quests is no error for a lord without a guild either: he gets an empty
            // list.
            EXPECT_THAT(Play(free, GUILD_QUEST_LIST)["GuildQuestList"].Items(), IsEmpty());
        });
}
} // namespace
} // namespace LocalServer
