// What the rules about heroes refuse, asked as no honest client would, so that nothing a lord has is lost by it and
// nothing comes from nowhere.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
using Lesson = HeroSkillTransmissionCBData;
using Property = HeroAttributeTransInfoCBData;

constexpr int GOVERNOR = 902, MEMBER = 701, WORKER = 603, AWAY = 706, STORIED = 606, LOCKED = 703, FREE = 105;
// He may be given a property. The other one has the same ones, and two of his skills.
constexpr int PUPIL = 702, ALIKE = 605;
constexpr int VISITOR = 103, STRANGER = 102;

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
    // Both of a skill, for silver, and of a property.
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
         Lesson::TRANS_FAIL_INVALIDHERO, Property::TRANS_FAIL_TERRITORY},
        {AWAY, DeleteTerritoryHeroCBData::DELETE_FAIL_INVALIDHERO, UnionTerritoryHeroCBData::UNION_FAIL_INVALIDHERO,
         Lesson::TRANS_FAIL_INVALIDHERO, Property::TRANS_FAIL_TERRITORY},
        {STORIED, DeleteTerritoryHeroCBData::DELETE_FAIL_DEFAULTHERO, UnionTerritoryHeroCBData::UNION_FAIL_DEFAULTHERO,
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
                const Json unite = Json::Object({{"TargetHiredID", HeroOf(seat, PUPIL).ID},
                                                 {"UnionHiredIDList", std::vector{HeroOf(seat, heroID).ID}}});
                Expect(seat, {{"a property", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, heroID, -1, -1), property},
                              {"a skill", TRANS_HERO_SKILL, Pass(seat, heroID, 0, 0), lesson},
                              {"a union", UNION_TERRITORY_HERO, unite, unionCode},
                              {"a dismissal", DELETE_TERRITORY_HERO, Who(seat, heroID), dismissal}});
            }
        });
}

TEST_F(HeroRefusalsTest, SkillsAndPropertiesGoOnlyWhereTheyFit)
{
    With(
        [](const Seat& seat)
        {
            Expect(seat,
                   {{"a skill that he has", TRANS_HERO_SKILL, Pass(seat, ALIKE, 0, 0), Lesson::TRANS_FAIL_INVALIDSKILL},
                    {"one still to come", TRANS_HERO_SKILL, Pass(seat, ALIKE, 2, 0), Lesson::TRANS_FAIL_INVALIDSLOT},
                    {"as a property", TRANS_HERO_SKILL, Pass(seat, FREE, 0, 4), Lesson::TRANS_FAIL_INVALIDSLOT},
                    {"a property that he has", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, ALIKE, 4, 5),
                     Property::TRANS_FAIL_SKILLTRANSTYPE},
                    {"to one who takes none", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, FREE, 4, 4, ALIKE),
                     Property::TRANS_FAIL_NOTUNIQUE},
                    {"not paid for", HERO_ATTRIBUTE_TRANSMISSION, Pass(seat, FREE, 4, 4),
                     HeroAttributeTransmissionCBData::TRANS_FAIL_INVALIDPROPERTY}});
            seat.lord.Transmission = {HeroOf(seat, PUPIL).ID, 4, HeroOf(seat, FREE).ID, 4};
            Expect(seat, {{"while another is paid for", HERO_ATTRIBUTE_TRANS_INFO, Pass(seat, FREE, 4, 5),
                           Property::TRANS_FAIL_ALREADY}});
        });
}

TEST_F(HeroRefusalsTest, NothingIsHadTwiceOrBeyondItsLimit)
{
    With(
        [](const Seat& seat)
        {
            seat.holding.TempleOffers = {VISITOR, FREE};
            while (HiredCount(seat) < HiringLimit(seat))
                Hire(seat, STRANGER);
            HeroOf(seat, ALIKE).HitPoints = 0;
            for (int line = TempleOfferCount(Boosted(seat)); line > 0; --line)
                seat.holding.Healings[seat.NewID()] = {FREE, Task::From(seat.now, 3600)};
            seat.lord.CollectionRewards.emplace(1, 1);

            const auto hire = [](int heroID) { return Json::Object({{"HeroID", heroID}, {"HireType", 0}}); };
            const auto lead = [&](int heroID, int count)
            {
                const Json units = Json::Object({{"UnitType", 103}, {"UnitCount", count}});
                return Who(seat, heroID, {{"ArmUnitList", std::vector{units}}});
            };
            const auto collect = [](int type, int step) { return Json::Object({{"Type", type}, {"Step", step}}); };
            Expect(
                seat,
                {{"who doesn't visit", HIRE_TEMPLE_HERO, hire(STRANGER), HireTempleHeroCBData::HIRE_FAIL_INVALIDHERO},
                 {"whom he has", HIRE_TEMPLE_HERO, hire(FREE), HireTempleHeroCBData::HIRE_FAIL_ALREADYHIRED},
                 {"one too many", HIRE_TEMPLE_HERO, hire(VISITOR), HireTempleHeroCBData::HIRE_FAIL_EXCEEDCOUNT},
                 {"no line is free", START_HERO_HEALING, Who(seat, ALIKE),
                  StartHeroHealingCBData::HEALING_FAIL_LIMITCOUNT},
                 {"a million soldiers", DEPLOY_HERO_ARMUNIT_LIST, lead(FREE, 1'000'000),
                  DeployHeroArmUnitListCBData::DEPLOY_FAIL_UNITCOUNT},
                 {"for one on his way", DEPLOY_HERO_ARMUNIT_LIST, lead(AWAY, 1),
                  DeployHeroArmUnitListCBData::DEPLOY_FAIL_INVALIDHERO},
                 {"from one on his way", RELEASE_HERO_ARMUNIT, Who(seat, AWAY),
                  ReleaseHeroArmUnitCBData::RELEASE_FAIL_INVALIDHERO},
                 {"a reward had before", REWARD_HERO_GRADE_COLLECT, collect(1, 1),
                  RewardHeroGradeCollectCBData::RECEIVE_FAIL_ALREADY},
                 {"a reward to come", REWARD_HERO_GRADE_COLLECT, collect(8, 3),
                  RewardHeroGradeCollectCBData::RECEIVE_FAIL_INCOMPLETE}});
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
            seat.lord.Boosts.clear();
            seat.holding.Boosts.clear();
            RenewRates(seat, seat.lord);
            seat.holding.Items.clear();
            HeroOf(seat, ALIKE).HitPoints = 0;
            HeroOf(seat, FREE).Plus = {};
            // From here on a level takes an item too.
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
