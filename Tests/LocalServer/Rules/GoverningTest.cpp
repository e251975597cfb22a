// Tests of the rules for a guild's officers and its diplomacy, without the client.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Settling.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
using Status = GuildDiplomacyStatus;

constexpr int BRONZE_OX = 23, MORE_CHAIRS = 901;

class GoverningTest : public RealmTest
{
protected:
    void AsVeteran(const std::function<void(const Seat&, Guild&)>& act)
    {
        Begin("veteran");
        With([&](const Seat& seat) { act(seat, *GuildOf(seat)); });
    }

    static Guild& GuildLedBy(const Seat& seat, const char* name) { return *GuildOf(seat, LordNamed(seat, name)->ID); }

    // Expects the gold yield to be up to date in every holding of the guild's members.
    static void ExpectYieldsRenewed(const Moment& then, const Guild& guild)
    {
        for (Holding* town : HoldingsOf(then, guild))
            EXPECT_EQ(town->Stocks.at(Resource::Gold).Rate, RateOf(then.At(*town), Resource::Gold));
    }
};

TEST_F(GoverningTest, AnOfficerDecidesNothingAboveHim)
{
    using Appoint = GuildAuthorityAppointCBData;
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            const Seat member = Other(master, "Fan Li");
            const int64_t mate = Other(master, "Song Yu").lord.ID;
            const auto appoint = [](const Seat& by, int64_t id, int rights)
            {
                return Code(by, GUILD_AUTHORITY_APPOINT,
                            {{"MemberUserID", id}, {"AuthorityID", rights}, {"AuthorityName", "Sage"}});
            };
            EXPECT_EQ(appoint(member, mate, 2), Appoint::APPOINT_FAIL_INVALIDGUILD);
            EXPECT_EQ(appoint(Other(master, "Wei Zi"), mate, 2), Appoint::APPOINT_FAIL_INVALIDGUILD)
                << "he is in no league";
            EXPECT_EQ(appoint(master, member.lord.ID, 1), 0);
            EXPECT_EQ(appoint(member, mate, 1), Appoint::APPOINT_FAIL_INVALIDGUILD);
            EXPECT_EQ(appoint(member, master.lord.ID, 2), Appoint::APPOINT_FAIL_INVALIDMEMBER);
            EXPECT_EQ(appoint(member, mate, 2), 0);
            EXPECT_EQ(Code(member, GUILD_FORCE_LEAVE, {{"MemberUserID", mate}}),
                      GuildForceLeaveCBData::FORCE_FAIL_INVALIDDATA);
            EXPECT_EQ(Code(member, GUILD_FORCE_LEAVE, {{"MemberUserID", master.lord.ID}}),
                      GuildForceLeaveCBData::FORCE_FAIL_INVALIDDATA);
            EXPECT_EQ(Code(master, GUILD_FORCE_LEAVE, {{"MemberUserID", mate}}), 0);
            EXPECT_EQ(Code(member, GUILD_AUTHORITY_RESIGN), 0);
            EXPECT_EQ(RightsOf(guild, member.lord.ID), 0);
        });
}

TEST_F(GoverningTest, ALeagueKeepsItsMasterWhoeverLeavesAndEndsWithItsLastMember)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            const Seat heir = Other(master, "Song Yu");
            guild.Members.at(heir.lord.ID).Contribution = 1e9;
            ASSERT_EQ(Code(Other(master, "Fan Li"), GUILD_LEAVE), 0);
            EXPECT_EQ(guild.MasterID, master.lord.ID);
            ASSERT_EQ(Code(master, GUILD_LEAVE), 0);
            EXPECT_EQ(guild.MasterID, heir.lord.ID) << "who has given most";

            const int64_t id = guild.ID;
            std::erase_if(guild.Members, [&](const auto& entry) { return entry.first != heir.lord.ID; });
            ASSERT_EQ(Code(heir, GUILD_DELETE), 0);
            EXPECT_FALSE(master.realm.Guilds.contains(id));
        });
}

TEST_F(GoverningTest, TheEndOfALeagueEndsOnlyItsOwnQuestions)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            ASSERT_EQ(Code(master, FAMILY_REQUEST, {{"NickName", "Tie Mu"}}), 0);
            ASSERT_EQ(Code(master, GUILD_INVITE_MEMBER, {{"NickName", "Rong Xi"}}), 0);
            std::erase_if(guild.Members, [&](const auto& entry) { return entry.first != master.lord.ID; });
            ASSERT_EQ(Code(master, GUILD_DELETE), 0);
        });
    Skip(TimeSpan::FromSeconds(10));
    With([](const Seat& lord)
         { EXPECT_EQ(FamilyStateOf(lord, lord.lord.ID, LordNamed(lord, "Tie Mu")->ID), FamilyState::Family); });
}

TEST_F(GoverningTest, WhoRefusesOneLeagueCanStillAnswerTheOther)
{
    AsVeteran(
        [](const Seat& guest, Guild&)
        {
            ASSERT_EQ(Code(guest, GUILD_LEAVE), 0);
            for (const char* name : {"Mi Heng", "Ban Zhao"})
                ASSERT_EQ(Code(Other(guest, name), GUILD_INVITE_MEMBER, {{"NickName", guest.lord.Name}}), 0);
            EXPECT_EQ(Code(guest, GUILD_INVITE_REFUSE, {{"GuildID", GuildLedBy(guest, "Mi Heng").ID}}), 0);
            EXPECT_EQ(LastMail(guest).RequestID, GuildLedBy(guest, "Ban Zhao").ID);
        });
}

TEST_F(GoverningTest, WhoIsLetInIsNoLongerOnTheHitList)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            guild.Grudges.clear();
            for (const char* name : {"Luo Fu", "Kong Que"})
                EXPECT_EQ(Code(master, GUILD_BLOCK_USER, {{"NickName", name}}), 0) << name;
            EXPECT_EQ(Code(master, GUILD_JOIN_APPROVE, {{"MemberUserID", LordNamed(master, "Luo Fu")->ID}}), 0);
            EXPECT_EQ(Code(Other(master, "Kong Que"), GUILD_INVITE_APPROVE, {{"GuildID", guild.ID}}), 0);
            EXPECT_TRUE(guild.Grudges.empty());
        });
}

TEST_F(GoverningTest, WhoTakesHisRequestBackIsNotLetInAndTheOthersAre)
{
    AsVeteran(
        [](const Seat& master, Guild&)
        {
            const int64_t asked = GuildLedBy(master, "Mi Heng").ID;
            for (const char* name : {"Wei Zi", "Kong Que"})
                EXPECT_EQ(Code(Other(master, name), GUILD_JOIN_REQUEST, {{"GuildID", asked}}), 0) << name;
            EXPECT_EQ(Code(Other(master, "Wei Zi"), GUILD_JOIN_CANCEL), 0);
        });
    Skip(TimeSpan::FromSeconds(10));
    With(
        [](const Seat& master)
        {
            const Guild& asked = GuildLedBy(master, "Mi Heng");
            EXPECT_FALSE(asked.Members.contains(LordNamed(master, "Wei Zi")->ID));
            EXPECT_TRUE(asked.Members.contains(LordNamed(master, "Kong Que")->ID));
        });
}

TEST_F(GoverningTest, AStatuesBonusLastsForItsTermInEveryTownOfItsMembers)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            const auto foodRates = [&]
            {
                std::map<int64_t, double> rates;
                for (const Holding* holding : HoldingsOf(master, guild))
                    if (holding->IsTown())
                        rates[holding->ID] = holding->Stocks.at(Resource::Food).Rate;
                return rates;
            };
            const auto stop = [&] { return Code(master, GUILD_SHRINE_BUILDING_RESET, {{"ResetType", 1}}); };
            const auto begin = [&] {
                return Code(master, GUILD_SHRINE_PERIOD_SET, {{"BuildingType", BRONZE_OX}, {"UsingPeriod", 1}});
            };
            EXPECT_EQ(stop(), 0);
            const std::map<int64_t, double> without = foodRates();
            EXPECT_EQ(begin(), 0);
            const std::map<int64_t, double> with = foodRates();
            for (const auto& [id, rate] : with)
                EXPECT_GT(rate, without.at(id));
            EXPECT_EQ(stop(), 0);
            EXPECT_EQ(foodRates(), without);

            EXPECT_EQ(begin(), 0);
            guild.Buildings.at(BRONZE_OX).Term.Seconds = 1;
            Moment then = master;
            then.now = master.now.AddSeconds(1);
            LocalServer::Settle(then);
            for (const auto& [id, rate] : foodRates())
                EXPECT_LT(rate, with.at(id));
        });
}

TEST_F(GoverningTest, ALongerTermOfAStatueCostsLessADay)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            const auto priceOf = [&](int days)
            {
                const int64_t before = guild.Stock[GuildResourceType::Gold];
                guild.Buildings.at(BRONZE_OX).Term = {};
                EXPECT_EQ(Code(master, GUILD_SHRINE_PERIOD_SET, {{"BuildingType", BRONZE_OX}, {"UsingPeriod", days}}),
                          0);
                return before - guild.Stock[GuildResourceType::Gold];
            };
            EXPECT_EQ(priceOf(7) * 10, priceOf(1) * 7 * 9) << "a tenth less";
        });
}

TEST_F(GoverningTest, WhoGivesUpHisOwnLevelsHasBackWhatTheyCost)
{
    static constexpr int POST_STABLES = 14;
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            Member& member = guild.Members.at(master.lord.ID);
            member.Activated.clear();
            member.UsableContribution = 300;
            for (int level = 1; level <= 2; ++level)
                EXPECT_EQ(Code(master, GUILD_BUILDING_ACTIVATE, {{"BuildingType", POST_STABLES}}), 0);
            EXPECT_EQ(member.UsableContribution, 0);
            EXPECT_EQ(Code(master, GUILD_ACTIVE_BUILDING_RESET), 0);
            EXPECT_EQ(member.UsableContribution, 300);
        });
}

TEST_F(GoverningTest, AMillTurnsForEveryTownOfTheMembersFromTheStartOfItsWork)
{
    static constexpr int ASSEMBLY_HALL = 1, WATERMILL = 5;
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            for (auto& [type, building] : guild.Buildings)
                building.Work = {};
            guild.Buildings.at(ASSEMBLY_HALL).Level = 5;
            guild.Stock[GuildResourceType::Gold] = 10'000'000;
            EXPECT_EQ(Code(master, GUILD_START_CONSTRUCTION, {{"BuildingType", WATERMILL}}), 0);
            ExpectYieldsRenewed(master, guild);
            // An attack on the town could give its governor a new level, which changes the yield too.
            master.realm.Marches.clear();
            Moment then = master;
            then.now = guild.Buildings.at(WATERMILL).Work.End();
            LocalServer::Settle(then);
            ExpectYieldsRenewed(then, guild);
        });
}

TEST_F(GoverningTest, AQuestThatBringsALeagueTogetherRaisesWhatAllItsMembersYield)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            RenewRates(master, guild);
            const auto fulfil = [&]
            {
                const int64_t id = Offer(master, RenewGuildQuests(master, guild), MORE_CHAIRS, 1).ID;
                EXPECT_EQ(Code(master, GUILD_QUEST_PROGRESS_ORDER, {{"OrderedID", id}}), 0);
                EXPECT_EQ(Code(master, GUILD_QUEST_PROGRESS_END, {{"OrderedID", id}}), 0);
            };
            fulfil();
            EXPECT_GT(guild.Togetherness, 1);
            ExpectYieldsRenewed(master, guild);
            guild.Togetherness = 1.5f;
            fulfil();
            EXPECT_EQ(guild.Togetherness, 1.5f) << "at most";
        });
}

TEST_F(GoverningTest, ARewardEndsNoOtherQuestAndTheOtherIsStillExchanged)
{
    static constexpr int CARAVANS = 902, THE_THIRD = 903;
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            QuestLog& log = RenewGuildQuests(master, guild);
            log.Missions.clear();
            const int64_t done = Offer(master, log, MORE_CHAIRS, 1).ID, other = Offer(master, log, CARAVANS, 1).ID;
            EXPECT_EQ(Code(master, GUILD_QUEST_PROGRESS_ORDER, {{"OrderedID", done}}), 0);
            EXPECT_EQ(Code(master, GUILD_QUEST_PROGRESS_END, {{"OrderedID", done}}), 0);
            EXPECT_EQ(Code(master, GUILD_QUEST_PROGRESS_ORDER, {{"OrderedID", other}}), 0);
            EXPECT_EQ(Code(master, GUILD_QUEST_RESET, {{"QuestID", CARAVANS}}), 0);
            EXPECT_TRUE(log.Missions.contains(done));
            std::set<int> left;
            for (const auto& [id, mission] : log.Missions)
                left.insert(mission.QuestID);
            EXPECT_EQ(left, (std::set{MORE_CHAIRS, THE_THIRD}));
        });
}

TEST_F(GoverningTest, WhatChangesTheYieldOfALordDoesSoInAllHisTowns)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            const auto expectRenewed = [&](const char* after)
            {
                for (Holding* holding : master.realm.HoldingsOf(master.lord))
                {
                    const Seat there = master.At(*holding);
                    EXPECT_EQ(holding->Stocks.at(Resource::Food).Rate, RateOf(there, Resource::Food)) << after;
                    EXPECT_EQ(holding->Stocks.at(Resource::Food).Capacity, CapacityOf(there, Resource::Food)) << after;
                }
            };
            EXPECT_EQ(Code(master, GUILD_LEAVE), 0);
            expectRenewed("leaving");
            EXPECT_EQ(Code(master, GUILD_JOIN_REQUEST, {{"GuildID", guild.ID}}), 0);
            const Seat heir = master.At(Get(master.realm.Lords, guild.MasterID));
            EXPECT_EQ(Code(heir, GUILD_JOIN_APPROVE, {{"MemberUserID", master.lord.ID}}), 0);
            expectRenewed("being let in");
            EXPECT_EQ(Code(heir, GUILD_FORCE_LEAVE, {{"MemberUserID", master.lord.ID}}), 0);
            expectRenewed("being put out");
            guild.Candidates[master.lord.ID] = {true, master.now};
            EXPECT_EQ(Code(master, GUILD_INVITE_APPROVE, {{"GuildID", guild.ID}}), 0);
            expectRenewed("accepting an invitation");
            master.lord.Arts[TechnologyType::AgriculturalTech].Level -= 2;
            Play(master, TERRITORY_ITEMUSING_LIST);
            expectRenewed("an art");
        });
}

TEST_F(GoverningTest, ANameIsPaidForOnceThoughItsReplyWasLost)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            guild.Stock[GuildResourceType::Diamond] = 599;
            for (int attempt = 0; attempt < 2; ++attempt)
                EXPECT_EQ(Code(master, GUILD_CHANGE_NAME, {{"GuildName", "Oath"}}), 0);
            EXPECT_EQ(guild.Stock[GuildResourceType::Diamond], 299);
            EXPECT_EQ(Code(master, GUILD_CHANGE_NAME, {{"GuildName", "Pine"}}),
                      GuildChangeNameCBData::CHANGE_FAIL_GUILDDIA);
        });
}

TEST_F(GoverningTest, AGiftIsHeldToTheDaysAllowanceAndOnlyMembersReadOfIt)
{
    using Give = GuildResourceDonationCBData;
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            const auto give = [&](GuildResourceType type, int64_t count)
            {
                Json gifts = Json::List();
                gifts.Add(Json::Object({{"ResourceType", int(type)}, {"ResourceCount", count}}));
                return Code(master, GUILD_RESOURCE_DONATION, {{"ResourceList", gifts}});
            };
            const int64_t before = guild.Stock[GuildResourceType::Gold];
            const int silver = DonationLimit(master, guild) - 100;
            Grant(master, Resource::Gold, silver);
            Grant(master, Resource::VIPPoint, 1);
            EXPECT_EQ(give(GuildResourceType::Gold, -5), Give::DONATION_FAIL_INVALIDRES);
            EXPECT_EQ(give(GuildResourceType::BloodTax, 1), Give::DONATION_FAIL_INVALIDRES);
            EXPECT_EQ(give(GuildResourceType::Water, INT64_MAX), Give::DONATION_FAIL_OVER);
            EXPECT_EQ(give(GuildResourceType::Gold, silver), 0);
            EXPECT_EQ(give(GuildResourceType::Diamond, 1), 0);
            EXPECT_EQ(master.realm.Channels.at(ChannelName{ChattingChannel::G, guild.ID}.Key()).Lines.back().Class,
                      ChattingMessageClass::GuildDonate);
            EXPECT_EQ(give(GuildResourceType::Gold, 1), Give::DONATION_FAIL_OVER);
            EXPECT_EQ(guild.Stock[GuildResourceType::Gold], before + silver);

            const auto lines = [&](const Seat& reader) {
                return Play(reader, GUILD_DIPLOMACY_LIST, {{"GuildID", guild.ID}})["HistoryList"].Items().size();
            };
            EXPECT_EQ(lines(Other(master, "Mi Heng")) + 1, lines(master));

            // This entry was added last, but it is the oldest.
            guild.History.push_back(guild.History.front());
            guild.History.back().Time = master.now.AddDays(-1000);
            const Json history = Play(master, GUILD_DIPLOMACY_LIST, {{"GuildID", guild.ID}})["HistoryList"];
            EXPECT_EQ(history.Items().front()["HistoryTime"], Json(TimeText(guild.History.back().Time)));
            EXPECT_EQ(history.Items().front()["HistoryID"], Json(1));
        });
}

TEST_F(GoverningTest, WhoReadsOfALeaguesRelationsReadsOfItsOwn)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            Guild &ally = GuildLedBy(master, "Gongsun Yi"), &vassal = GuildLedBy(master, "Zang Ba");
            Guild &liege = GuildLedBy(master, "Mi Heng"), &theirs = GuildLedBy(master, "Ban Zhao");
            Conclude(master, liege, theirs, Status::Dependency);
            const auto idsIn = [](const Json& rows)
            {
                std::set<int64_t> ids;
                for (const Json& row : rows.Items())
                    ids.insert(row.GetLong("GuildID"));
                return ids;
            };
            const auto relations = [&](const Guild& of, bool isForVassal)
            {
                return idsIn(Play(master, GUILD_DIPLOMACY_LIST,
                                  {{"GuildID", of.ID}, {"SlaveFlag", int(isForVassal)}})["DiplomacyList"]);
            };
            for (const auto& [own, other] : {std::pair(&guild, &vassal), {&liege, &theirs}})
            {
                EXPECT_TRUE(relations(*own, false).contains(other->ID)) << own->Name;
                EXPECT_TRUE(relations(*own, true).contains(own->ID)) << own->Name;
                EXPECT_FALSE(relations(*own, true).contains(other->ID)) << own->Name;
            }
            const Json sides = Play(master, GUILD_ALLIANCE_INFO, {{"SGuildID", guild.ID}, {"DGuildID", liege.ID}});
            EXPECT_EQ(idsIn(sides["SAllianceList"]), std::set{ally.ID});
            EXPECT_EQ(idsIn(sides["DAllianceList"]), std::set<int64_t>());
        });
}

TEST_F(GoverningTest, AnAllyOfBothSidesOfAWarHasToChoose)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            Guild& attacker = GuildLedBy(master, "Gongsun Yi");
            Guild& defender = GuildLedBy(master, "Murong Ba");
            EXPECT_EQ(Code(master, GUILD_DIPLOMACY_APPROVE, {{"SGuildID", defender.ID}, {"ApproveFlag", true}}), 0);
            Conclude(master, attacker, defender, Status::Alliance);
            ASSERT_EQ(TreatyBetween(master, guild.ID, GuildLedBy(master, "Mi Heng").ID)->Status, Status::Peace);
            Conclude(master, attacker, GuildLedBy(master, "Mi Heng"), Status::War);
            EXPECT_TRUE(Play(master, GUILD_DIPLOMACY_REQ_LIST)["DiplomacyReqList"].Items().empty());

            Conclude(master, attacker, defender, Status::War);
            EXPECT_EQ(Play(master, GUILD_DIPLOMACY_REQ_LIST)["DiplomacyReqList"].Items().at(0)["DGuildID"],
                      Json(defender.ID));
            EXPECT_EQ(Code(master, GUILD_DIPLOMACY_DELETE, {{"RGuildID", attacker.ID}}),
                      GuildDiplomacyDeleteCBData::DELETE_FAIL_CHOICE);

            const auto choose = [&](const Guild& from, const Guild& to, WarPosition side)
            {
                return Code(master, GUILD_CHOOSE_ALLIANCE,
                            {{"SGuildID", from.ID}, {"DGuildID", to.ID}, {"AllianceFlag", int(side)}});
            };
            const Guild& neutral = GuildLedBy(master, "Ban Zhao");
            EXPECT_EQ(choose(attacker, neutral, WarPosition::Attack),
                      GuildChooseAllianceCBData::CHOOSE_FAIL_INVALIDDATA);
            EXPECT_EQ(choose(neutral, defender, WarPosition::Attack),
                      GuildChooseAllianceCBData::CHOOSE_FAIL_INVALIDDATA);
            EXPECT_EQ(choose(attacker, defender, WarPosition::Attack), 0);
            EXPECT_EQ(TreatyBetween(master, guild.ID, attacker.ID)->Status, Status::Alliance);
            EXPECT_EQ(TreatyBetween(master, guild.ID, defender.ID)->Status, Status::War);

            Conclude(master, guild, defender, Status::Alliance);
            EXPECT_EQ(choose(attacker, defender, WarPosition::Defense), 0);
            EXPECT_EQ(TreatyBetween(master, guild.ID, attacker.ID)->Status, Status::War);
            EXPECT_EQ(TreatyBetween(master, guild.ID, defender.ID)->Status, Status::Alliance);
            EXPECT_TRUE(Play(master, GUILD_DIPLOMACY_REQ_LIST)["DiplomacyReqList"].Items().empty());

            EXPECT_EQ(Code(master, GUILD_DIPLOMACY_DELETE, {{"RGuildID", defender.ID}}), 0);
            EXPECT_EQ(Code(master, GUILD_DIPLOMACY_REQ, {{"RGuildID", defender.ID}, {"DiplomacyType", 1}}),
                      GuildDiplomacyRequestCBData::REQUEST_FAIL_COOLDOWN);
        });
}

TEST_F(GoverningTest, AWarBeginsAndEndsForTheAlliesTooAndAVassalFollowsItsMaster)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            const int64_t enemy = GuildLedBy(master, "Ban Zhao").ID;
            const int64_t ally = GuildLedBy(master, "Gongsun Yi").ID, vassal = GuildLedBy(master, "Zang Ba").ID;
            EXPECT_EQ(Code(master, GUILD_DIPLOMACY_REQ, {{"RGuildID", enemy}, {"DiplomacyType", int(Status::War)}}), 0);
            EXPECT_EQ(TreatyBetween(master, ally, enemy)->Status, Status::War);
            EXPECT_EQ(TreatyBetween(master, ally, guild.ID)->Status, Status::Alliance);
            EXPECT_FALSE(TreatyBetween(master, vassal, enemy));
            EXPECT_EQ(RelationBetween(master, vassal, enemy)->Status, Status::War);
            EXPECT_EQ(RelationBetween(master, vassal, guild.ID)->Status, Status::Dependency);

            Conclude(master, guild, GuildLedBy(master, "Ban Zhao"), Status::Armistice);
            EXPECT_FALSE(TreatyBetween(master, ally, enemy));
            EXPECT_EQ(TreatyBetween(master, ally, guild.ID)->Status, Status::Alliance);
        });
}

TEST_F(GoverningTest, AWarDrawsInTheAlliesOfBothSidesButForThoseWhoFightAlready)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            Guild& enemy = GuildLedBy(master, "Ban Zhao");
            Guild &ally = GuildLedBy(master, "Gongsun Yi"), &oldEnemy = GuildLedBy(master, "Hua Rong");
            Guild& theirAlly = GuildLedBy(master, "Mi Heng");
            Conclude(master, ally, enemy, Status::War);
            Conclude(master, enemy, oldEnemy, Status::Alliance);
            Conclude(master, enemy, theirAlly, Status::Alliance);
            const auto wars = [&] {
                return std::pair(TreatyBetween(master, ally.ID, enemy.ID)->ID,
                                 TreatyBetween(master, guild.ID, oldEnemy.ID)->ID);
            };
            const auto before = wars();
            EXPECT_EQ(Code(master, GUILD_DIPLOMACY_REQ, {{"RGuildID", enemy.ID}, {"DiplomacyType", int(Status::War)}}),
                      0);
            EXPECT_EQ(wars(), before);
            EXPECT_EQ(TreatyBetween(master, ally.ID, guild.ID)->Status, Status::Alliance);
            EXPECT_EQ(TreatyBetween(master, theirAlly.ID, guild.ID)->Status, Status::War);
            EXPECT_EQ(TreatyBetween(master, theirAlly.ID, enemy.ID)->Status, Status::Alliance);
        });
}

TEST_F(GoverningTest, ALeagueMakesPeaceOnceItHasLostABattleHoweverProudOrSilentItsMaster)
{
    constexpr std::array MASTERS = {"Ban Zhao", "Zang Ba"};
    AsVeteran(
        [&](const Seat& master, Guild& guild)
        {
            for (const char* name : MASTERS)
                Conclude(master, guild, GuildLedBy(master, name), Status::War);
        });
    for (const bool isBeaten : {false, true})
        for (const char* name : MASTERS)
        {
            With(
                [&](const Seat& master)
                {
                    if (isBeaten)
                        NoteDefeat(master, master.lord.ID, Other(master, name).lord.ID);
                    EXPECT_EQ(Code(master, GUILD_DIPLOMACY_DELETE, {{"RGuildID", GuildLedBy(master, name).ID}}), 0);
                });
            Skip(TimeSpan::FromDays(8));
            With(
                [&](const Seat& master)
                {
                    const int64_t own = GuildOf(master)->ID;
                    EXPECT_EQ(!TreatyBetween(master, own, GuildLedBy(master, name).ID), isBeaten) << name;
                });
        }
}

TEST_F(GoverningTest, NoLeagueSurrendersToAWeakerOneHoweverFriendlyItsMaster)
{
    Begin("settled");
    With(
        [](const Seat& master) {
            ASSERT_EQ(Code(master, GUILD_CREATE, {{"GuildName", "Me Alone"}, {"Description", ""}, {"MarkID", 49}}), 0);
        });
    for (const bool isStronger : {false, true})
    {
        With(
            [&](const Seat& master)
            {
                master.holding.Units = {{101, isStronger ? 1'000'000 : 100}};
                GuildOf(master)->DiplomacyTime = {};
                EXPECT_EQ(Code(master, GUILD_DIPLOMACY_REQ,
                               {{"RGuildID", GuildLedBy(master, "Murong Ba").ID},
                                {"DiplomacyType", int(Status::Dependency)}}),
                          0);
            });
        Skip(TimeSpan::FromMinutes(1));
        With([&](const Seat& master)
             { EXPECT_EQ(BondOf(master, GuildLedBy(master, "Murong Ba").ID) != nullptr, isStronger); });
    }
}

TEST_F(GoverningTest, APlayerMakesPeaceHimselfThoughHisLeagueHasLostABattle)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            const Seat player = Other(master, "Ban Zhao");
            master.realm.Personas[player.lord.ID].Temper = Temper::None;
            Conclude(master, guild, *GuildOf(player), Status::War);
            NoteDefeat(master, master.lord.ID, player.lord.ID);
            EXPECT_EQ(Code(master, GUILD_DIPLOMACY_DELETE, {{"RGuildID", GuildOf(player)->ID}}), 0);
        });
    Skip(TimeSpan::FromMinutes(1));
    With(
        [](const Seat& master)
        {
            const Seat player = Other(master, "Ban Zhao");
            const int64_t own = GuildOf(master)->ID;
            EXPECT_TRUE(TreatyBetween(master, own, GuildOf(player)->ID));
            EXPECT_EQ(Code(player, GUILD_DIPLOMACY_APPROVE, {{"SGuildID", own}, {"ApproveFlag", true}}), 0);
            EXPECT_FALSE(TreatyBetween(master, own, GuildOf(player)->ID));
        });
}

TEST_F(GoverningTest, AMasterGetsHisShareOfThePalacesOfHisVassals)
{
    AsVeteran([](const Seat& master, Guild& guild)
              { Conclude(master, guild, GuildLedBy(master, "Mi Heng"), Status::Dependency); });
    Skip(TimeSpan::FromHours(12));
    With(
        [](const Seat& master)
        {
            const int64_t vassal = GuildLedBy(master, "Mi Heng").ID;
            const Json listed = Play(master, GUILD_TRADETAX_LIST);
            const auto& rows = listed.GetList("GuildTradeTaxList");
            const auto row = std::ranges::find(rows, vassal, [](const Json& any) { return any.GetLong("GuildID"); });
            ASSERT_NE(row, rows.end());
            EXPECT_GT(row->GetLong("TaxGoldCount"), 100);
            EXPECT_EQ(Play(master, GUILD_RECEIVE_TRADETAX, {{"TaxGuildID", vassal}})["TaxGoldCount"],
                      (*row)["TaxGoldCount"]);
        });
}

TEST_F(GoverningTest, EachOfALeaguesQuestsHasItsWeeks)
{
    AsVeteran([](const Seat&, Guild&) {});
    std::map<int, int> weeks;
    for (int week = 0; week < 3; ++week)
    {
        With(
            [&](const Seat& master)
            {
                std::set<int> offered;
                const Json list = Play(master, GUILD_QUEST_LIST);
                for (const Json& mission : list.GetList("GuildQuestList"))
                    offered.insert(mission.GetInt("QuestID"));
                for (const int questID : offered)
                    ++weeks[questID];
            });
        Skip(TimeSpan::FromDays(7));
    }
    EXPECT_EQ(weeks, (std::map<int, int>{{901, 2}, {902, 2}, {903, 2}}));
}

TEST_F(GoverningTest, AWeeksQuestsCountWhatIsDoneBeforeAnybodyReadsOfThem)
{
    const auto expectCounted = [](const Seat& member)
    {
        // One quest asks for trades, another for beaten camps, and every week has at least one of the two. These counts
        // are enough for both quests.
        Count(member, QuestEndType::TradeCount, 30);
        Count(member, QuestEndType::CrackCount, 20);
        const Json list = Play(member, GUILD_QUEST_LIST);
        for (const Json& mission : list.GetList("GuildQuestList"))
            if (mission.GetInt("MissionID") == 1)
                EXPECT_GT(mission.GetList("EndConditionList").front().GetInt("ConditionCount1"), 0);
    };
    AsVeteran([](const Seat& master, Guild&) { Play(master, GUILD_QUEST_LIST); });
    Skip(TimeSpan::FromDays(7));
    With(expectCounted);
    With(
        [&](const Seat& newcomer)
        {
            Guild& others = GuildLedBy(newcomer, "Mi Heng");
            EXPECT_EQ(Code(newcomer, GUILD_LEAVE), 0);
            others.Candidates[newcomer.lord.ID] = {true, newcomer.now};
            EXPECT_EQ(Code(newcomer, GUILD_INVITE_APPROVE, {{"GuildID", others.ID}}), 0);
            expectCounted(newcomer);
        });
}

TEST_F(GoverningTest, AMasterGetsNoShareOfTheHoursBeforeHisVassalSubmitted)
{
    AsVeteran([](const Seat& master, Guild&) { Play(master, GUILD_TRADETAX_LIST); });
    Skip(TimeSpan::FromHours(20));
    With(
        [](const Seat& vassal)
        {
            Conclude(vassal, GuildLedBy(vassal, "Mi Heng"), *GuildOf(vassal), Status::Dependency);
            EXPECT_EQ(Play(Other(vassal, "Mi Heng"), GUILD_RECEIVE_TRADETAX,
                           {{"TaxGuildID", GuildOf(vassal)->ID}})["TaxGoldCount"],
                      Json(0));
        });
}

TEST_F(GoverningTest, ABankruptcyLeavesThePalacesTheTaxesOfTheHoursBeforeIt)
{
    AsVeteran([](const Seat&, Guild&) {});
    Skip(TimeSpan::FromHours(12));
    With(
        [](const Seat& master)
        {
            const Seat palace = Palace(master);
            const auto owed = [&]
            {
                int64_t sum = 0;
                for (const auto& [townID, gold] : DecreesOf(master, palace.holding.Place.KingdomID).Taxes)
                    sum += gold;
                return sum;
            };
            const int64_t before = owed();
            EXPECT_EQ(Code(master, GUILD_BANKRUPTCY), 0);
            Play(palace, SHRINE_TAX_LIST);
            EXPECT_GT(owed(), before + 100) << before;
        });
}

TEST_F(GoverningTest, ALeaguesBuildingsShortenTheWaitBetweenItsEnvoys)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            const int64_t others = GuildLedBy(master, "Mi Heng").ID;
            EndTreatiesOf(master, guild.ID);
            const auto ask = [&] {
                return Code(master, GUILD_DIPLOMACY_REQ, {{"RGuildID", others}, {"DiplomacyType", 1}});
            };
            guild.DiplomacyTime = master.now.AddDays(-6.5);
            const std::map<int, GuildBuilding> buildings = std::exchange(guild.Buildings, {});
            EXPECT_EQ(ask(), GuildDiplomacyRequestCBData::REQUEST_FAIL_COOLDOWN);
            guild.Buildings = buildings;
            EXPECT_EQ(ask(), 0);
        });
}

TEST_F(GoverningTest, AVassalIsFreeToGoAfterAWeek)
{
    const auto goFree = [](const Seat& master) {
        return Code(Other(master, "Zang Ba"), GUILD_DIPLOMACY_DELETE, {{"RGuildID", GuildOf(master)->ID}});
    };
    AsVeteran([&](const Seat& master, Guild&)
              { EXPECT_EQ(goFree(master), GuildDiplomacyDeleteCBData::DELETE_FAIL_COOLDOWN); });
    Skip(TimeSpan::FromDays(2));
    With(
        [&](const Seat& master)
        {
            EXPECT_EQ(goFree(master), 0);
            EXPECT_FALSE(BondOf(master, GuildLedBy(master, "Zang Ba").ID));
        });
}

TEST_F(GoverningTest, ABankruptcySendsHomeItsMembersChampionsAndNoStrangers)
{
    AsVeteran(
        [](const Seat& master, Guild&)
        {
            const Seat host = Other(master, "Mi Heng"), helper = Other(master, "Nie Yin");
            Hero& captain = helper.holding.Heroes.rbegin()->second;
            Hero& own = Other(master, "Fan Li").holding.Heroes.rbegin()->second;
            captain.Post = own.Post = {PostKind::Guest, host.holding.ID, master.now};
            EXPECT_EQ(Code(master, GUILD_BANKRUPTCY), 0);
            EXPECT_EQ(captain.Post.Kind, PostKind::Guest);
            EXPECT_NE(own.Post.Kind, PostKind::Guest) << "he serves a member";
        });
}

TEST_F(GoverningTest, AVassalOwesTributeAndBankruptcyEndsEveryTreaty)
{
    AsVeteran(
        [](const Seat& master, Guild& guild)
        {
            Guild& liege = GuildLedBy(master, "Mi Heng");
            Guild &strangers = GuildLedBy(master, "Ban Zhao"), &theirAllies = GuildLedBy(master, "Murong Ba");
            Conclude(master, strangers, theirAllies, Status::Alliance);
            const std::vector<Holding*> holdings = HoldingsOf(master, guild);
            const Holding* shrine = *std::ranges::find_if(holdings, &Holding::IsShrine);
            Propose(master, Other(master, "Mi Heng").lord, liege, guild, Status::Dependency);
            EXPECT_EQ(LevyTribute(master, shrine->Place.KingdomID, 1000), 0) << "only asked for";
            Conclude(master, liege, guild, Status::Dependency);
            EXPECT_EQ(LevyTribute(master, Other(master, "Mi Heng").holding.Place.KingdomID, 1000), 0) << "not theirs";
            Play(Other(master, "Mi Heng"), GUILD_RECEIVE_TRADETAX, {{"TaxGuildID", guild.ID}});
            EXPECT_EQ(LevyTribute(master, shrine->Place.KingdomID, 1000), 300);
            EXPECT_EQ(
                Play(Other(master, "Mi Heng"), GUILD_RECEIVE_TRADETAX, {{"TaxGuildID", guild.ID}})["TaxGoldCount"],
                Json(300));
            EXPECT_EQ(Code(master, GUILD_DIPLOMACY_DELETE, {{"RGuildID", liege.ID}}),
                      GuildDiplomacyDeleteCBData::DELETE_FAIL_COOLDOWN);

            EXPECT_EQ(Code(master, GUILD_BANKRUPTCY), 0);
            EXPECT_FALSE(BondOf(master, guild.ID));
            EXPECT_TRUE(TreatyBetween(master, strangers.ID, theirAllies.ID)) << "between others";
            EXPECT_EQ(DecreesOf(master, shrine->Place.KingdomID).TaxRate, 0);
            EXPECT_TRUE(HeroesAt(master, PostKind::Guest, master.holding.ID).empty());
            EXPECT_FALSE(LandAt(master, CapitalOf(master.book, 0)).holding);
            const Land rivals = LandOf(Other(master, "Dugu Xin").holding);
            EXPECT_EQ(ObstacleAt(master, KingdomActionType::Attack, rivals), Obstacle::ACTION_FAIL_BANKRUPTCYLANDATK);
            EXPECT_EQ(ObstacleAt(master, KingdomActionType::Dispatch, rivals),
                      Obstacle::ACTION_FAIL_BANKRUPTCYLANDDISPATCH);
            EXPECT_EQ(Code(master, GUILD_JOIN_APPROVE, {{"MemberUserID", Other(master, "Luo Fu").lord.ID}}),
                      GuildJoinApproveCBData::APPROVE_FAIL_INVALIDDATA);
            EXPECT_EQ(Code(Other(master, "Kong Que"), GUILD_INVITE_APPROVE, {{"GuildID", guild.ID}}),
                      GuildInviteApproveCBData::APPROVE_FAIL_INVALIDUSER);
            EXPECT_EQ(Code(master, GUILD_BANKRUPTCY), GuildBankruptcyCBData::BANKRUPTCY_FAIL_ALREADY);
            EXPECT_EQ(Code(master, GUILD_DIPLOMACY_REQ, {{"RGuildID", liege.ID}, {"DiplomacyType", 0}}),
                      GuildDiplomacyRequestCBData::REQUEST_FAIL_MYGUILDBANKRUPTCY);
        });
}
} // namespace
} // namespace LocalServer
