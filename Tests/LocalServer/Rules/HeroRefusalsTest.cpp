// Requests about heroes that the server must refuse, including some that no honest client sends. A lord must neither
// lose anything by them nor get anything for free.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
using Lesson = HeroSkillTransmissionCBData;
using Property = HeroAttributeTransInfoCBData;

constexpr int GOVERNOR = 902, MEMBER = 701, WORKER = 603, AWAY = 706, STORIED = 606, ELITE = 804, LOCKED = 703,
              FREE = 105, IN_THE_PALACE = 805, IN_THE_SECOND_TOWN = 404;
// PUPIL is the hero to whom others pass on skills and properties. ALIKE already has the same properties as PUPIL, and
// two of the same skills.
constexpr int PUPIL = 702, ALIKE = 605;
constexpr int VISITOR = 103, STRANGER = 102;
constexpr int TAVERN_TICKETS = 402;

class HeroRefusalsTest : public RealmTest
{
protected:
    void SetUp() override
    {
        Begin("veteran");
        With(
            [](const Seat& seat)
            {
                Hire(seat, STORIED, HeroSectionType::NPC);
                Hire(seat, ELITE, HeroSectionType::Unique);
                Hire(seat, ALIKE, HeroSectionType::Temple, 15);
                HeroOf(seat, LOCKED).IsLocked = true;
                HeroOf(seat, PUPIL).Section = HeroSectionType::Unique;
            });
    }

    static Json Who(const Seat& seat, int heroID, std::initializer_list<Json::Member> more = {})
    {
        Json request = Json::Object(more);
        request["HiredID"] = HeroOf(seat, heroID).ID;
        return request;
    }
    static Json Unite(const Seat& seat, const std::vector<int>& giverIDs, int targetID = PUPIL)
    {
        Json request = Json::Object({{"TargetHiredID", HeroOf(seat, targetID).ID}, {"UnionHiredIDList", Json::List()}});
        for (const int heroID : giverIDs)
            request["UnionHiredIDList"].Add(HeroOf(seat, heroID).ID);
        return request;
    }
    // The arguments for giving the hero this many footmen.
    static Json Lead(const Seat& seat, int heroID, int count)
    {
        const Json units = Json::Object({{"UnitType", 103}, {"UnitCount", count}});
        return Who(seat, heroID, {{"ArmUnitList", std::vector{units}}});
    }
    // The arguments of a request that passes a skill or a property from one hero to another.
    static Json Pass(const Seat& seat, int giverID, int giverSlot, int targetSlot, int targetID = PUPIL)
    {
        return Json::Object({{"TargetHiredID", HeroOf(seat, targetID).ID},
                             {"TargetSlotID", targetSlot},
                             {"TransHiredID", HeroOf(seat, giverID).ID},
                             {"TransSlotID", giverSlot},
                             {"PaymentType", int(SkillTransPayType::Gold)}});
    }
};

TEST_F(HeroRefusalsTest, NobodyIsGivenUpWhoStays)
{
    const struct
    {
        int heroID, dismissal, unionCode, lesson, property;
    } CASES[] = {
        {GOVERNOR, DeleteTerritoryHeroCBData::DELETE_FAIL_LORDHERO, UnionTerritoryHeroCBData::UNION_FAIL_LORDHERO,
         Lesson::TRANS_FAIL_LORDHERO, Property::TRANS_FAIL_LORD},
        {MEMBER, DeleteTerritoryHeroCBData::DELETE_FAIL_LORDHERO, UnionTerritoryHeroCBData::UNION_FAIL_LORDHERO,
         Lesson::TRANS_FAIL_LORDHERO, Property::TRANS_FAIL_INVALIDHERO},
        {WORKER, DeleteTerritoryHeroCBData::DELETE_FAIL_LORDHERO, UnionTerritoryHeroCBData::UNION_FAIL_INVALIDHERO,
         Lesson::TRANS_FAIL_INVALIDHERO, Property::TRANS_FAIL_INVALIDHERO},
        {AWAY, DeleteTerritoryHeroCBData::DELETE_FAIL_INVALIDHERO, UnionTerritoryHeroCBData::UNION_FAIL_INVALIDHERO,
         Lesson::TRANS_FAIL_INVALIDHERO, Property::TRANS_FAIL_TERRITORY},
        {STORIED, DeleteTerritoryHeroCBData::DELETE_FAIL_DEFAULTHERO, UnionTerritoryHeroCBData::UNION_FAIL_DEFAULTHERO,
         Lesson::TRANS_FAIL_DEFAULTHERO, Property::TRANS_FAIL_INVALIDHERO},
        {ELITE, DeleteTerritoryHeroCBData::DELETE_FAIL_DEFAULTHERO, UnionTerritoryHeroCBData::UNION_FAIL_DEFAULTHERO,
         Lesson::TRANS_FAIL_DEFAULTHERO, Property::TRANS_FAIL_INVALIDHERO},
        {LOCKED, DeleteTerritoryHeroCBData::DELETE_FAIL_LOCKHERO, UnionTerritoryHeroCBData::UNION_FAIL_LOCKHERO,
         Lesson::TRANS_FAIL_LOCKHERO, Property::TRANS_FAIL_LOCKHERO},
    };
    With(
        [&](const Seat& seat)
        {
            for (const auto& [heroID, dismissal, unionCode, lesson, property] : CASES)
            {
                SCOPED_TRACE(heroID);
                Expect(seat, {{"a property", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, heroID, -1, -1), property},
                              {"a skill", TRANS_HERO_SKILL, Pass(seat, heroID, 0, 0), lesson},
                              {"a union", UNION_TERRITORY_HERO, Unite(seat, {heroID}), unionCode},
                              {"a dismissal", DELETE_TERRITORY_HERO, Who(seat, heroID), dismissal}});
            }
            // A hero who passes on a skill for gold may leave the lord afterwards. These two heroes must stay, so they
            // can pass on a skill only for diamonds.
            for (const int heroID : {MEMBER, STORIED})
            {
                Json lesson = Pass(seat, heroID, 0, 0);
                lesson["PaymentType"] = int(SkillTransPayType::Diamond);
                Expect(seat, {{"a skill for Sycees", TRANS_HERO_SKILL, lesson, Lesson::TRANS_SUCCESS_GREATE}});
            }
            Expect(seat, {{"a union with nobody", UNION_TERRITORY_HERO, Unite(seat, {}),
                           UnionTerritoryHeroCBData::UNION_FAIL_INVALIDHERO},
                          {"with himself", UNION_TERRITORY_HERO, Unite(seat, {PUPIL}),
                           UnionTerritoryHeroCBData::UNION_FAIL_INVALIDHERO},
                          {"with one twice", UNION_TERRITORY_HERO, Unite(seat, {FREE, FREE}),
                           UnionTerritoryHeroCBData::UNION_FAIL_INVALIDHERO},
                          {"of somebody away", UNION_TERRITORY_HERO, Unite(seat, {FREE}, AWAY),
                           UnionTerritoryHeroCBData::UNION_FAIL_INVALIDHERO}});
        });
}

TEST_F(HeroRefusalsTest, NobodyIsPostedWhoIsElsewhere)
{
    using Governor = HireLordHeroCBData;
    using Building = HeroBuildingDeployCBData;
    using Patrol = HeroPatrolDeployCBData;
    using Training = HeroTrainingDeployCBData;
    const struct
    {
        int heroID, governor, building, patrol, training;
    } CASES[] = {
        {GOVERNOR, Governor::HIRELORD_FAIL_ALREADYLORD, Building::DEPLOY_FAIL_UNABLEHERO,
         Patrol::DEPLOY_FAIL_UNABLEHERO, Training::DEPLOY_FAIL_UNABLEHERO},
        {MEMBER, Governor::HIRELORD_FAIL_ALREADYLORD, Building::DEPLOY_FAIL_CORPSHERO, Patrol::DEPLOY_FAIL_CORPSHERO,
         Training::DEPLOY_FAIL_CORPSHERO},
        {WORKER, Governor::HIRELORD_FAIL_ALREADYLORD, Building::DEPLOY_FAIL_UNABLEHERO, Patrol::DEPLOY_FAIL_UNABLEHERO,
         Training::DEPLOY_FAIL_UNABLEHERO},
        {AWAY, Governor::HIRELORD_FAIL_INVALIDHERO, Building::DEPLOY_FAIL_INVALIDHERO, Patrol::DEPLOY_FAIL_INVALIDHERO,
         Training::DEPLOY_FAIL_INVALIDHERO},
    };
    With(
        [&](const Seat& seat)
        {
            const auto mine = seat.holding.SlotOf(BuildingType::Mine) - seat.holding.Slots.data();
            for (const auto& [heroID, governor, building, patrol, training] : CASES)
            {
                SCOPED_TRACE(heroID);
                const Json party =
                    Json::Object({{"DeployFlag", 1}, {"HeroHiredIDList", std::vector{HeroOf(seat, heroID).ID}}});
                Expect(seat, {{"to govern", HIRE_LORD_HERO, Who(seat, heroID), governor},
                              {"in the mine", HERO_BUILDING_DEPLOY, Who(seat, heroID, {{"LandID", mine}}), building},
                              {"on patrol", HERO_PATROL_DEPLOY, party, patrol},
                              {"in training", HERO_TRAINING_DEPLOY, Who(seat, heroID), training}});
            }
        });
}

TEST_F(HeroRefusalsTest, AnothersHeroesTakeNoOrders)
{
    With(
        [](const Seat& seat)
        {
            const int64_t id = Other(seat, "Lady Mei").holding.Heroes.begin()->first;
            const std::vector ids = {id};
            // One set of arguments for all these requests. Each rule reads only the keys that it needs.
            const Json order = Json::Object({{"HiredID", id},
                                             {"MasterHiredID", id},
                                             {"TargetHiredID", id},
                                             {"TransHiredID", HeroOf(seat, FREE).ID},
                                             {"UnionHiredIDList", ids},
                                             {"HeroHiredIDList", ids},
                                             {"DeployFlag", 1},
                                             {"LandID", 4},
                                             {"CorpsID", NONE},
                                             {"CorpsFlagID", 2},
                                             {"HeroDrillCount", 1}});
            Expect(
                seat,
                {{"to go", DELETE_TERRITORY_HERO, order, DeleteTerritoryHeroCBData::DELETE_FAIL_INVALIDHERO},
                 {"to be kept", HERO_LOCK, order, HeroLockCBData::HEROLOCK_INVALIDHERO},
                 {"to be another", RESET_HERO_STATS, order, HeroStatResetCBData::RESET_FAIL_INVALIDHERO},
                 {"to evolve", ADD_EVOLVE_QUEST_FOR_HERO, order, EvolveQuestForHeroCBData::EVOLVEQUEST_FAIL_MINE},
                 {"to train", HERO_DRILL, order, HeroDrillCBData::HERODRILL_INVALIDHERO},
                 {"to give himself up", UNION_TERRITORY_HERO, order, UnionTerritoryHeroCBData::UNION_FAIL_INVALIDHERO},
                 {"to learn", TRANS_HERO_SKILL, order, Lesson::TRANS_FAIL_INVALIDHERO},
                 {"to be given a property", HERO_ATTRIBUTE_TRANS_INFO, order, Property::TRANS_FAIL_TERRITORY},
                 {"to govern", HIRE_LORD_HERO, order, HireLordHeroCBData::HIRELORD_FAIL_INVALIDHERO},
                 {"to work", HERO_BUILDING_DEPLOY, order, HeroBuildingDeployCBData::DEPLOY_FAIL_INVALIDHERO},
                 {"to patrol", HERO_PATROL_DEPLOY, order, HeroPatrolDeployCBData::DEPLOY_FAIL_INVALIDHERO},
                 {"to study", HERO_TRAINING_DEPLOY, order, HeroTrainingDeployCBData::DEPLOY_FAIL_INVALIDHERO},
                 {"to lead", HERO_CORPS_ASSIGN, order, HeroCorpsAssignCBData::CORPS_FAIL_INVALIDHERO},
                 {"to take soldiers", DEPLOY_HERO_ARMUNIT_LIST, order,
                  DeployHeroArmUnitListCBData::DEPLOY_FAIL_INVALIDHERO},
                 {"to leave them", RELEASE_HERO_ARMUNIT, order, ReleaseHeroArmUnitCBData::RELEASE_FAIL_INVALIDHERO},
                 {"to be healed", START_HERO_HEALING, order, StartHeroHealingCBData::HEALING_FAIL_INVALIDHERO}});
        });
}

TEST_F(HeroRefusalsTest, NobodyServesWhereThereIsNoPlace)
{
    With(
        [](const Seat& seat)
        {
            const auto at = [](const Seat& where, BuildingType building)
            { return where.holding.SlotOf(building) - where.holding.Slots.data(); };
            const std::vector<int64_t> everybody(size_t(seat.book.manage.GetInt("PatrolHeroMaxCount") + 1),
                                                 HeroOf(seat, FREE).ID);
            Expect(
                seat,
                {{"in the governor's place", HERO_BUILDING_DEPLOY,
                  Who(seat, FREE, {{"LandID", at(seat, BuildingType::Castle)}}),
                  HeroBuildingDeployCBData::DEPLOY_FAIL_INVALID},
                 {"one too many", HERO_PATROL_DEPLOY, Json::Object({{"DeployFlag", 1}, {"HeroHiredIDList", everybody}}),
                  HeroPatrolDeployCBData::DEPLOY_FAIL_MAXHERO},
                 {"a new governor", HIRE_LORD_HERO, Who(seat, FREE), HireLordHeroCBData::HIRELORD_SUCCESS},
                 {"and another at once", HIRE_LORD_HERO, Who(seat, ALIKE), HireLordHeroCBData::HIRELORD_FAIL_TIME}});

            const Seat hamlet = seat.At(*seat.realm.HoldingsOf(seat.lord)[2]);
            ASSERT_FALSE(hamlet.holding.SlotOf(BuildingType::Temple));
            const Json anybody = Json::Object({{"HiredID", hamlet.holding.Heroes.rbegin()->first},
                                               {"TechType", int(TechnologyType::AccountingTech)},
                                               {"UpdateType", 1}});
            Expect(
                hamlet,
                {{"without an academy", HERO_TRAINING_DEPLOY, anybody, HeroTrainingDeployCBData::DEPLOY_FAIL_INVALID},
                 {"without a study hall", START_RESEARCH, anybody, StartTechResearchCBData::RESEARCH_FAIL_CONDITION},
                 {"without a tavern", UPDATE_TEMPLE_LIST, anybody,
                  UpdateTempleHeroListCBData::UPDATE_FAIL_INVALIDSHRINE}});

            const Seat palace = Palace(seat), second = seat.At(*seat.realm.HoldingsOf(seat.lord)[1]);
            Expect(palace, {{"in the place of a palace's manager", HERO_BUILDING_DEPLOY,
                             Who(palace, IN_THE_PALACE, {{"LandID", at(palace, BuildingType::Shrine)}}),
                             HeroBuildingDeployCBData::DEPLOY_FAIL_INVALID}});
            Expect(second, {{"on empty ground", HERO_BUILDING_DEPLOY,
                             Who(second, IN_THE_SECOND_TOWN, {{"LandID", at(second, BuildingType::None)}}),
                             HeroBuildingDeployCBData::DEPLOY_FAIL_INVALID}});
        });
}

TEST_F(HeroRefusalsTest, AReportRewardsWhoHasServedInItsTownAndAVillageOnce)
{
    With(
        [](const Seat& seat)
        {
            const auto gifts = [](const Seat& town)
            {
                town.holding.NextReport = town.now;
                return Play(town, TERRITORY_REPORT).GetInt("PresentCount");
            };
            const Seat second = seat.At(*seat.realm.HoldingsOf(seat.lord)[1]);
            EXPECT_EQ(gifts(second), 0) << "the villages report to the main town";

            const Hero& pupil = HeroOf(seat, FREE);
            const int64_t experience = pupil.Experience;
            Play(seat, HERO_TRAINING_DEPLOY, {{"HiredID", pupil.ID}});
            EXPECT_GT(gifts(seat), 0);
            EXPECT_EQ(pupil.Experience, experience) << "he has only just come";

            Play(seat, HERO_PATROL_DEPLOY, {{"DeployFlag", 0}});
            for (Holding* village : seat.realm.HoldingsOf(seat.lord))
                if (village->IsVillage())
                    GiveUp(seat, *village);
            EXPECT_EQ(gifts(seat), 0);
            Expect(seat, {{"another in the same hour", TERRITORY_REPORT, {}, TerritoryReportCBData::REPORT_FAIL}});
        });
}

TEST_F(HeroRefusalsTest, ALegionIsOfHeroesWhoAreFreeToJoinIt)
{
    using Legion = HeroCorpsAssignCBData;
    using Ranks = std::vector<std::pair<int, int>>;
    With(
        [](const Seat& seat)
        {
            const auto wait = [&]
            {
                for (auto& [id, corps] : seat.holding.Corps)
                    corps.Assigned = {};
            };
            wait();
            const auto legion = [&](int masterID, const Ranks& ranks = {}, int flag = 2,
                                    HeroFormation formation = HeroFormation::NoFormation, int64_t id = NONE)
            {
                Json request = Json::Object({{"CorpsID", id},
                                             {"MasterHiredID", masterID == NONE ? NONE : HeroOf(seat, masterID).ID},
                                             {"CorpsFlagID", flag},
                                             {"FormationID", int(formation)},
                                             {"PositionList", Json::List()}});
                for (const auto& [position, heroID] : ranks)
                    request["PositionList"].Add(
                        Json::Object({{"PositionID", position}, {"HiredID", HeroOf(seat, heroID).ID}}));
                return request;
            };
            const auto disband = [&](int64_t id) { return legion(NONE, {}, 0, HeroFormation::NoFormation, id); };
            constexpr int LEADER = 801, LEADER_AWAY = 601;
            const int64_t firstID = seat.holding.CorpsOf(HeroOf(seat, LEADER).ID)->ID,
                          outID = seat.holding.CorpsOf(HeroOf(seat, LEADER_AWAY).ID)->ID;
            const auto changeFlag = [&](int flag)
            { return legion(LEADER, {}, flag, HeroFormation::NoFormation, firstID); };
            Expect(
                seat,
                {{"led by the governor", HERO_CORPS_ASSIGN, legion(GOVERNOR), Legion::CORPS_FAIL_LORD},
                 {"led by one at work", HERO_CORPS_ASSIGN, legion(WORKER), Legion::CORPS_FAIL_INVALIDHERO},
                 {"led by another's member", HERO_CORPS_ASSIGN, legion(MEMBER), Legion::CORPS_FAIL_ALREADYOTHERCORPS},
                 {"with the governor", HERO_CORPS_ASSIGN, legion(FREE, {{0, GOVERNOR}}), Legion::CORPS_FAIL_LORD},
                 {"with its own leader", HERO_CORPS_ASSIGN, legion(FREE, {{0, FREE}}),
                  Legion::CORPS_FAIL_INVALIDPOSITIONHERO},
                 {"with one twice", HERO_CORPS_ASSIGN, legion(FREE, {{0, PUPIL}, {1, PUPIL}}),
                  Legion::CORPS_FAIL_INVALIDPOSITIONHERO},
                 {"with two at one place", HERO_CORPS_ASSIGN, legion(FREE, {{0, PUPIL}, {0, ALIKE}}),
                  Legion::CORPS_FAIL_INVALIDPOSITIONHERO},
                 {"beside its ranks", HERO_CORPS_ASSIGN, legion(FREE, {{9, PUPIL}}),
                  Legion::CORPS_FAIL_INVALIDPOSITIONHERO},
                 {"before them", HERO_CORPS_ASSIGN, legion(FREE, {{-1, PUPIL}}),
                  Legion::CORPS_FAIL_INVALIDPOSITIONHERO},
                 {"under another's flag", HERO_CORPS_ASSIGN, legion(FREE, {}, 0), Legion::CORPS_FAIL_INVALIDFLAG},
                 {"changed to another's flag", HERO_CORPS_ASSIGN, changeFlag(1), Legion::CORPS_FAIL_INVALIDFLAG},
                 {"under a flag to come", HERO_CORPS_ASSIGN, legion(FREE, {}, 3), Legion::CORPS_FAIL_INVALIDFLAG},
                 {"under none", HERO_CORPS_ASSIGN, legion(FREE, {}, -1), Legion::CORPS_FAIL_INVALIDFLAG},
                 {"as he hasn't learned", HERO_CORPS_ASSIGN, legion(FREE, {}, 2, HeroFormation::Wedge),
                  Legion::CORPS_FAIL_INVALIDFORMATION},
                 {"as nobody can", HERO_CORPS_ASSIGN, legion(FREE, {}, 2, HeroFormation(32)),
                  Legion::CORPS_FAIL_INVALIDFORMATION},
                 {"changing none", HERO_CORPS_ASSIGN, legion(FREE, {}, 2, HeroFormation::NoFormation, 1),
                  Legion::CORPS_FAIL_NOTEXISTCORPS},
                 {"disbanding none", HERO_CORPS_ASSIGN, disband(NONE), Legion::CORPS_FAIL_NOTEXISTCORPS},
                 {"disbanding one that is out", HERO_CORPS_ASSIGN, disband(outID), Legion::CORPS_FAIL_INVALIDHERO},
                 {"a third one", HERO_CORPS_ASSIGN, legion(FREE, {{0, PUPIL}}), Legion::CORPS_SUCCESS},
                 {"one too many", HERO_CORPS_ASSIGN, legion(ALIKE), Legion::CORPS_FAIL_EXCEEDCORPS},
                 {"soldiers for its member", DEPLOY_HERO_ARMUNIT_LIST, Lead(seat, PUPIL, 1),
                  DeployHeroArmUnitListCBData::DEPLOY_FAIL_CORPSNOTCOMMANDERHERO},
                 {"soldiers for one at work", DEPLOY_HERO_ARMUNIT_LIST, Lead(seat, WORKER, 1),
                  DeployHeroArmUnitListCBData::DEPLOY_FAIL_CORPSNOTCOMMANDERHERO},
                 {"fewer than none", DEPLOY_HERO_ARMUNIT_LIST, Lead(seat, FREE, -5), ResCode::FAIL}});
            const int64_t newID = seat.holding.CorpsOf(HeroOf(seat, FREE).ID)->ID;
            Expect(seat,
                   {{"disbanded at once", HERO_CORPS_ASSIGN, disband(newID), Legion::CORPS_FAIL_INVALIDCOOLTIME}});
            wait();
            Expect(seat, {{"disbanded later", HERO_CORPS_ASSIGN, disband(newID), Legion::CORPS_SUCCESS}});
            wait();
            Expect(seat, {{"another under its flag", HERO_CORPS_ASSIGN, changeFlag(2), Legion::CORPS_SUCCESS},
                          {"and itself again", HERO_CORPS_ASSIGN,
                           legion(FREE, {}, 2, HeroFormation::NoFormation, newID), Legion::CORPS_FAIL_INVALIDFLAG}});
        });
}

TEST_F(HeroRefusalsTest, SkillsAndPropertiesGoOnlyWhereTheyFit)
{
    With(
        [](const Seat& seat)
        {
            Expect(
                seat,
                {{"a skill that he has", TRANS_HERO_SKILL, Pass(seat, ALIKE, 0, 0), Lesson::TRANS_FAIL_INVALIDSKILL},
                 {"one still to come", TRANS_HERO_SKILL, Pass(seat, ALIKE, 2, 0), Lesson::TRANS_FAIL_INVALIDSLOT},
                 {"in place of one to come", TRANS_HERO_SKILL, Pass(seat, FREE, 0, 2, ALIKE),
                  Lesson::TRANS_FAIL_INVALIDSLOT},
                 {"to one with no room for it", TRANS_HERO_SKILL, Pass(seat, ALIKE, 0, 1, FREE),
                  Lesson::TRANS_FAIL_INVALIDSLOT},
                 {"as a property", TRANS_HERO_SKILL, Pass(seat, FREE, 0, 4), Lesson::TRANS_FAIL_INVALIDSLOT},
                 {"a property as a skill", TRANS_HERO_SKILL, Pass(seat, FREE, 4, 0), Lesson::TRANS_FAIL_INVALIDSLOT},
                 {"his own", TRANS_HERO_SKILL, Pass(seat, PUPIL, 0, 1), Lesson::TRANS_FAIL_INVALIDHERO},
                 {"to the governor", TRANS_HERO_SKILL, Pass(seat, FREE, 0, 0, GOVERNOR), Lesson::TRANS_FAIL_LORDHERO},
                 {"to one on his way", TRANS_HERO_SKILL, Pass(seat, FREE, 0, 0, AWAY), Lesson::TRANS_FAIL_INVALIDHERO},
                 {"a property that he has", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, ALIKE, 4, 5),
                  Property::TRANS_FAIL_SKILLTRANSTYPE},
                 {"to one who takes none", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, FREE, 4, 4, ALIKE),
                  Property::TRANS_FAIL_NOTUNIQUE},
                 {"to one on his way", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, FREE, 4, 4, AWAY),
                  Property::TRANS_FAIL_TERRITORY},
                 {"a skill as a property", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, FREE, 0, 4),
                  Property::TRANS_FAIL_INVALIDSLOT},
                 {"one still to come", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, FREE, 4, 5, ELITE),
                  Property::TRANS_FAIL_INVALIDSLOT},
                 {"taken back", HERO_ATTRIBUTE_TRANS_CANCEL, Json::Object(),
                  HeroAttributeTransCancelCBData::CANCEL_FAIL_INVALIDPROPERTY},
                 {"not paid for", HERO_ATTRIBUTE_TRANSMISSION, Pass(seat, FREE, 4, 4),
                  HeroAttributeTransmissionCBData::TRANS_FAIL_INVALIDPROPERTY}});
            HeroOf(seat, FREE).Skills.front().SkillID = 0;
            Expect(seat, {{"one given away before", TRANS_HERO_SKILL, Pass(seat, FREE, 0, 0),
                           Lesson::TRANS_FAIL_INVALIDSLOT}});
            seat.lord.Transmission = {HeroOf(seat, PUPIL).ID, 4, HeroOf(seat, FREE).ID, 4};
            Expect(seat, {{"while another is paid for", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, FREE, 4, 5),
                           Property::TRANS_FAIL_ALREADY}});
            HeroOf(seat, FREE).IsLocked = true;
            Expect(seat, {{"of one protected since", HERO_ATTRIBUTE_TRANSMISSION, Pass(seat, FREE, 4, 4),
                           HeroAttributeTransmissionCBData::TRANS_FAIL_LOCKHERO}});
        });
}

TEST_F(HeroRefusalsTest, ASkillOrAPropertyReplacesOnlyALowerLevelOfItself)
{
    With(
        [](const Seat& seat)
        {
            Json lesson = Pass(seat, ALIKE, 1, 0);
            lesson["PaymentType"] = int(SkillTransPayType::Diamond);
            Expect(seat, {{"the same skill", TRANS_HERO_SKILL, lesson, Lesson::TRANS_FAIL_INVALIDSKILL},
                          {"the same property", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, ALIKE, 4, 4),
                           Property::TRANS_FAIL_SKILLTRANSTYPE}});
            ++HeroOf(seat, PUPIL).Skills[0].SkillID;
            Expect(seat, {{"a lower level", TRANS_HERO_SKILL, lesson, Lesson::TRANS_FAIL_INVALIDSKILL}});
            HeroOf(seat, PUPIL).Skills[0].SkillID -= 2;
            Expect(seat, {{"a higher level", TRANS_HERO_SKILL, lesson, Lesson::TRANS_SUCCESS_GREATE}});
        });
}

TEST_F(HeroRefusalsTest, NothingIsHadTwiceOrBeyondItsLimit)
{
    With(
        [](const Seat& seat)
        {
            seat.holding.TempleOffers = {VISITOR, FREE};
            seat.holding.VisitorsLeave = seat.now.AddSeconds(3600);
            while (HiredCount(seat) < HiringLimit(seat))
                Hire(seat, STRANGER);
            HeroOf(seat, ALIKE).HitPoints = 0;
            for (int line = TempleOfferCount(Boosted(seat)); line > 0; --line)
                seat.holding.Healings[seat.NewID()] = {FREE, Task::From(seat.now, 3600)};
            seat.lord.CollectionRewards.emplace(1, 1);

            const auto hire = [](int heroID) { return Json::Object({{"HeroID", heroID}, {"HireType", 0}}); };
            const auto collect = [](int type, int step) { return Json::Object({{"Type", type}, {"Step", step}}); };
            Expect(
                seat,
                {{"who doesn't visit", HIRE_TEMPLE_HERO, hire(STRANGER), HireTempleHeroCBData::HIRE_FAIL_INVALIDHERO},
                 {"whom he has", HIRE_TEMPLE_HERO, hire(FREE), HireTempleHeroCBData::HIRE_FAIL_ALREADYHIRED},
                 {"one too many", HIRE_TEMPLE_HERO, hire(VISITOR), HireTempleHeroCBData::HIRE_FAIL_EXCEEDCOUNT},
                 {"in place of one who doesn't visit", CHANGE_TEMPLE_HERO, Json::Object({{"TempleHero", STRANGER}}),
                  ChangeTempleHeroCBData::CHANGE_FAIL_INVALIDHERO},
                 {"in place of one whom he can hire", CHANGE_TEMPLE_HERO, Json::Object({{"TempleHero", VISITOR}}),
                  ChangeTempleHeroCBData::CHANGE_FAIL_INVALIDHERO},
                 {"no line is free", START_HERO_HEALING, Who(seat, ALIKE),
                  StartHeroHealingCBData::HEALING_FAIL_LIMITCOUNT},
                 {"freeing one that there isn't", IMMEDIATE_HEALING, Json::Object({{"HeroHealingID", NONE}}),
                  ImmediateHealingCBData::HEALING_FAIL_INVALIDTARGET},
                 {"a million soldiers", DEPLOY_HERO_ARMUNIT_LIST, Lead(seat, FREE, 1'000'000),
                  DeployHeroArmUnitListCBData::DEPLOY_FAIL_UNITCOUNT},
                 {"for one on his way", DEPLOY_HERO_ARMUNIT_LIST, Lead(seat, AWAY, 1),
                  DeployHeroArmUnitListCBData::DEPLOY_FAIL_INVALIDHERO},
                 {"from one on his way", RELEASE_HERO_ARMUNIT, Who(seat, AWAY),
                  ReleaseHeroArmUnitCBData::RELEASE_FAIL_INVALIDHERO},
                 {"a reward had before", REWARD_HERO_GRADE_COLLECT, collect(1, 1),
                  RewardHeroGradeCollectCBData::RECEIVE_FAIL_ALREADY},
                 {"a reward of no set", REWARD_HERO_GRADE_COLLECT, collect(99, 1), ResCode::FAIL},
                 {"a reward to come", REWARD_HERO_GRADE_COLLECT, collect(8, 3),
                  RewardHeroGradeCollectCBData::RECEIVE_FAIL_INCOMPLETE},
                 {"whom he has no room for, in the album", HIRE_TEMPLE_HERO,
                  Json::Object({{"HeroID", VISITOR}, {"HireType", HireTempleHeroCBData::COLLECT}}),
                  HireTempleHeroCBData::HIRE_SUCCESS}});
        });
}

TEST_F(HeroRefusalsTest, NobodyGrowsWhoCannot)
{
    constexpr int YOUNG = 801;
    using Evolving = EvolveQuestForHeroCBData;
    With(
        [](const Seat& seat)
        {
            const auto drill = [&](int heroID) { return Who(seat, heroID, {{"HeroDrillCount", 1}}); };
            const auto evolve = [&](int heroID) { return Who(seat, heroID); };
            HeroOf(seat, PUPIL).Level = seat.book.manage.GetInt("HeroMaxLevel");
            Expect(seat,
                   {{"the governor", HERO_DRILL, drill(GOVERNOR), HeroDrillCBData::HERODRILL_ALREADYLORD},
                    {"one at work", HERO_DRILL, drill(WORKER), HeroDrillCBData::HERODRILL_INVALIDHERO},
                    {"beyond the highest level", HERO_DRILL, drill(PUPIL), HeroDrillCBData::HERODRILL_MAXLEVEL},
                    {"into nobody", ADD_EVOLVE_QUEST_FOR_HERO, evolve(FREE), Evolving::EVOLVEQUEST_FAIL_TARGET},
                    {"too early", ADD_EVOLVE_QUEST_FOR_HERO, evolve(YOUNG), Evolving::EVOLVEQUEST_FAIL_CONDITION}});
            HeroOf(seat, YOUNG).Level = 100;
            Expect(seat, {{"in time", ADD_EVOLVE_QUEST_FOR_HERO, evolve(YOUNG), Evolving::EVOLVEQUEST_SUCCESS},
                          {"twice", ADD_EVOLVE_QUEST_FOR_HERO, evolve(YOUNG), Evolving::EVOLVEQUEST_FAIL_ALREADY}});
        });
}

TEST_F(HeroRefusalsTest, NothingIsHadWithoutItsPrice)
{
    With(
        [](const Seat& seat)
        {
            const auto drill = [&](int heroID, int cards) { return Who(seat, heroID, {{"HeroDrillCount", cards}}); };
            const auto update = [](TempleUpdateType type) { return Json::Object({{"UpdateType", int(type)}}); };
            const int64_t line = seat.NewID();
            seat.holding.Healings[line] = {FREE, Task::From(seat.now, 3600)};
            seat.holding.TempleOffers = {FREE};
            seat.holding.VisitorsLeave = seat.now.AddSeconds(3600);
            GrantBoost(seat, TAVERN_TICKETS, -3);
            seat.holding.Items.clear();
            HeroOf(seat, ALIKE).HitPoints = 0;
            HeroOf(seat, FREE).Plus = {};
            // At level 30, training also takes an item.
            HeroOf(seat, PUPIL).Level = 30;
            Expect(seat,
                   {{"an item", HERO_DRILL, drill(PUPIL, 1), HeroDrillCBData::HERODRILL_LACK_ITEM},
                    {"more cards than he has", HERO_DRILL, drill(FREE, 1000), HeroDrillCBData::HERODRILL_CARDCOUNT},
                    {"fewer than none", HERO_DRILL, drill(FREE, -5), HeroDrillCBData::HERODRILL_CARDCOUNT},
                    {"for nothing at all", RESET_HERO_STATS, Who(seat, FREE),
                     HeroStatResetCBData::RESET_FAIL_INVALIDHERO}});
            for (const Resource resource : {Resource::Diamond, Resource::Gold})
                Grant(seat, resource, -1e9);
            Expect(seat,
                   {{"a drill", HERO_DRILL, drill(FREE, 1), HeroDrillCBData::HERODRILL_RESCOUNT},
                    {"other stats", RESET_HERO_STATS, Who(seat, PUPIL), HeroStatResetCBData::RESET_FAIL_DIACOUNT},
                    {"another visitor", CHANGE_TEMPLE_HERO, Json::Object({{"TempleHero", FREE}}),
                     ChangeTempleHeroCBData::CHANGE_FAIL_DIACOUNT},
                    {"new visitors", UPDATE_TEMPLE_LIST, update(TempleUpdateType::Diamond),
                     UpdateTempleHeroListCBData::UPDATE_FAIL_DIACOUNT},
                    {"a ticket", UPDATE_TEMPLE_LIST, update(TempleUpdateType::FreeUpdate),
                     UpdateTempleHeroListCBData::UPDATE_FAIL_FREECOUNT},
                    {"healing all", START_HERO_HEALING, Json::Object({{"HealingType", 1}}),
                     StartHeroHealingCBData::HEALING_FAIL_LACKDIA},
                    {"a free line", IMMEDIATE_HEALING, Json::Object({{"HeroHealingID", line}}),
                     ImmediateHealingCBData::HEALING_FAIL_DIACOUNT},
                    {"a skill", TRANS_HERO_SKILL, Pass(seat, FREE, 0, 0), Lesson::TRANS_FAIL_LACKPAYMENT},
                    {"a property", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, FREE, 4, 4), Property::TRANS_FAIL_DIACOUNT}});
        });
}
} // namespace
} // namespace LocalServer
