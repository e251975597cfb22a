#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using HeroesTest = RealmTest;

TEST_F(HeroesTest, TheBestChampionsComeToTheTavernToo)
{
    Begin("settled");
    Server().Change([](Conditions& conditions) { conditions.luck = 0.9999999; });
    With([](const Seat& seat) { EXPECT_EQ(Get(seat.book.heroes, DrawHero(seat, HeroSectionType::Temple)).Grade, 10); });
}

TEST_F(HeroesTest, AllAreHealedButWhoTrains)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Hero &pupil = HeroOf(seat, 702), &patient = HeroOf(seat, 105);
            pupil.HitPoints = patient.HitPoints = 0;
            EXPECT_EQ(Play(seat, HERO_TRAINING_DEPLOY, {{"HiredID", pupil.ID}})["DeployResCode"], Json(0));
            EXPECT_EQ(Play(seat, START_HERO_HEALING, {{"HealingType", 1}})["HealingResCode"], Json(0));
            EXPECT_GT(patient.HitPoints, 0);
            EXPECT_EQ(pupil.HitPoints, 0) << "his client wouldn't learn of it";
        });
}

TEST_F(HeroesTest, OneLockKeepsAChampionAndTheOtherLetsHimLearnOnlyByDrills)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Hero& hero = HeroOf(seat, 105);
            const auto turnLock = [&](HeroLockType type) {
                return Code(seat, HERO_LOCK, {{"HiredID", hero.ID}, {"LockType", int(type)}});
            };
            const auto dismiss = [&] { return Code(seat, DELETE_TERRITORY_HERO, {{"HiredID", hero.ID}}); };
            ASSERT_EQ(turnLock(HeroLockType::Hero), 0);
            EXPECT_EQ(dismiss(), DeleteTerritoryHeroCBData::DELETE_FAIL_LOCKHERO);
            EXPECT_GT(GainExperience(seat, hero, 1), 0);
            ASSERT_EQ(turnLock(HeroLockType::Hero), 0);

            ASSERT_EQ(turnLock(HeroLockType::Explore), 0);
            EXPECT_EQ(GainExperience(seat, hero, 1), 0);
            const auto progress = [&] { return std::pair(hero.Level, hero.Experience); };
            const auto before = progress();
            EXPECT_EQ(Code(seat, HERO_DRILL, {{"HiredID", hero.ID}, {"HeroDrillCount", 1}}), 0);
            EXPECT_GT(progress(), before) << "his drill is paid for";
            EXPECT_EQ(GainExperience(seat, hero, 1), 0);
            EXPECT_EQ(dismiss(), 0);
        });
}

TEST_F(HeroesTest, ATalentTakenBackHealsNobodyAndLeavesNobodyMoreThanHisHealth)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Hero& giver = HeroOf(seat, 702);
            const auto unhurt = [&] { return int(ValuesOf(seat, giver).hitPoints); };
            const auto takeBackFrom = [&](int hitPoints)
            {
                seat.lord.Transmission = {HeroOf(seat, 105).ID, 4, giver.ID, 4};
                giver.Experience = 0;
                giver.HitPoints = hitPoints;
                return Code(seat, HERO_ATTRIBUTE_TRANS_CANCEL);
            };
            const int before = unhurt();
            for (int times = 0; times < 5; ++times)
            {
                ASSERT_EQ(takeBackFrom(unhurt()), 0);
                EXPECT_EQ(giver.HitPoints, unhurt());
            }
            EXPECT_LT(giver.HitPoints, before) << "it costs him a level each time";
            ASSERT_EQ(takeBackFrom(1), 0);
            EXPECT_EQ(giver.HitPoints, 1);
        });
}

TEST_F(HeroesTest, WhoIsSentOnPatrolAgainOnlyGoesOn)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto patrol = [&](int masterID, int memberID)
            {
                const std::vector ids = {HeroOf(seat, masterID).ID, HeroOf(seat, memberID).ID};
                return Code(seat, HERO_PATROL_DEPLOY, {{"DeployFlag", 1}, {"HeroHiredIDList", ids}});
            };
            const Realm before = seat.realm;
            EXPECT_EQ(patrol(203, 301), 0);
            EXPECT_TRUE(seat.realm == before) << "they count for no quest anew, and for the same report";
            EXPECT_EQ(patrol(203, 105), 0);
            EXPECT_GT(HeroOf(seat, 105).Post.Since, seat.now) << "he has only just come";
        });
}

TEST_F(HeroesTest, ALegionLastsUntilItIsDisbandedAndItsPlaceComesFreeAfterAWhile)
{
    using Legion = HeroCorpsAssignCBData;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const int64_t leaderID = HeroOf(seat, 105).ID, memberID = HeroOf(seat, 702).ID;
            const std::vector withMember = {Json::Object({{"PositionID", 0}, {"HiredID", memberID}})};
            const auto assign = [&](int64_t corpsID, int64_t masterID, const std::vector<Json>& positions = {})
            {
                return Code(seat, HERO_CORPS_ASSIGN,
                            {{"CorpsID", corpsID},
                             {"MasterHiredID", masterID},
                             {"CorpsFlagID", 2},
                             {"FormationID", int(HeroFormation::NoFormation)},
                             {"PositionList", positions}});
            };
            const auto wait = [&]
            {
                for (auto& [id, corps] : seat.holding.Corps)
                    corps.Assigned = {};
            };
            const int64_t latestID = seat.NewID();
            ASSERT_EQ(assign(NONE, leaderID), 0);
            const int64_t id = seat.holding.CorpsOf(leaderID)->ID;
            EXPECT_GT(id, latestID) << "in an army base it may meet those of other towns";
            wait();
            EXPECT_EQ(assign(id, leaderID, withMember), 0);
            EXPECT_EQ(seat.holding.CorpsOf(memberID)->ID, id);

            wait();
            EXPECT_EQ(assign(id, NONE), 0);
            EXPECT_FALSE(seat.holding.CorpsOf(leaderID) || seat.holding.CorpsOf(memberID));
            EXPECT_EQ(assign(NONE, leaderID), Legion::CORPS_FAIL_EXCEEDCORPS);
            wait();
            EXPECT_EQ(assign(id, memberID), 0) << "the same one again";
            wait();
            EXPECT_EQ(assign(id, NONE), 0);
            wait();
            EXPECT_EQ(assign(NONE, leaderID), 0) << "or a new one";

            wait();
            seat.lord.PrimaryID = seat.realm.HoldingsOf(seat.lord)[1]->ID;
            EXPECT_EQ(assign(seat.holding.CorpsOf(leaderID)->ID, leaderID, withMember), 0)
                << "only the main town has room for it, and it is there already";
        });
}

TEST_F(HeroesTest, AnEliteHeroWhoEvolvesMayBeGivenAProperty)
{
    constexpr int YOUNG = 105, ELITE = 401, GIVER = 201;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            Hero& hero = HeroOf(seat, YOUNG);
            for (Hero* pupil : {&hero, &HeroOf(seat, GIVER)})
                GainExperience(seat, *pupil, 10'000);
            Evolve(seat, hero, ELITE);
            EXPECT_EQ(seat.lord.Transmission, (Transmission{.TargetID = hero.ID}));
            EXPECT_EQ(Play(seat, HERO_ATTRIBUTE_TRANS_INFO,
                           {{"TargetHiredID", hero.ID},
                            {"TargetSlotID", -1},
                            {"TransHiredID", HeroOf(seat, GIVER).ID},
                            {"TransSlotID", -1}})["InfoResCode"],
                      Json(0));
            const Transmission paid = seat.lord.Transmission;
            Evolve(seat, Hire(seat, YOUNG), ELITE);
            EXPECT_EQ(seat.lord.Transmission, paid);
        });
}

TEST_F(HeroesTest, ALegacyThatWasPaidForStaysWithAChampionWhoEvolves)
{
    static constexpr int YOUNG = 105, ELITE = 401, GIVER = 702;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Hero& hero = HeroOf(seat, YOUNG);
            const auto legacy = [&](int slot) { return std::ranges::find(hero.Skills, slot, &Skill::Slot)->SkillID; };
            const int passedOn = HeroOf(seat, GIVER).Skills.at(1).SkillID;
            const int64_t sycees = seat.lord.Purse.at(Resource::Diamond);
            const auto passOn = [&]
            {
                return Code(seat, TRANS_HERO_SKILL,
                            {{"TargetHiredID", hero.ID},
                             {"TargetSlotID", 0},
                             {"TransHiredID", HeroOf(seat, GIVER).ID},
                             {"TransSlotID", 1},
                             {"PaymentType", int(GLEnum::SkillTransPayType::Diamond)}});
            };
            EXPECT_EQ(passOn(), 0);
            EXPECT_EQ(passOn(), HeroSkillTransmissionCBData::TRANS_FAIL_INVALIDSLOT) << "he has it no more";
            ASSERT_EQ(legacy(0), passedOn);
            EXPECT_LT(seat.lord.Purse.at(Resource::Diamond), sycees);
            Evolve(seat, hero, ELITE);
            EXPECT_EQ(legacy(0), passedOn);
            EXPECT_EQ(legacy(1), Get(seat.book.heroes, ELITE).SkillList.at(1).SkillID);
        });
}

TEST_F(HeroesTest, WhoeverEvolvesHasEachLegacyOnceInTheHigherRank)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto kindOf = [&](const Skill& skill) { return KindOf(seat.book, skill.SkillID); };
            const auto isProperty = [](const Skill& skill) { return skill.Slot >= FIRST_PROPERTY; };
            for (const auto& [young, elite] : {std::pair(105, 401), {801, 903}})
            {
                const Hero hero = HeroOf(seat, young);
                for (size_t slot = 0; !isProperty(hero.Skills[slot]); ++slot)
                    for (const auto& [skillID, row] : seat.book.skills)
                    {
                        Hero pupil = hero;
                        pupil.Skills[slot].SkillID = skillID;
                        if (row.SkillType == HeroSkillType::HeroOwnPassive ||
                            std::ranges::count(pupil.Skills, kindOf(pupil.Skills[slot]), kindOf) > 1)
                            continue;
                        const std::vector<Skill> before = pupil.Skills;
                        Evolve(seat, pupil, elite);
                        ASSERT_EQ(pupil.Skills.size(), Get(seat.book.heroes, elite).SkillList.size());
                        for (const Skill& skill : pupil.Skills)
                        {
                            ASSERT_NE(kindOf(skill), 0) << "he had passed one on, and lacks another now";
                            ASSERT_EQ(std::ranges::count(pupil.Skills, kindOf(skill), kindOf), 1) << skillID;
                            for (const HeroRow::SkillSlot& own : Get(seat.book.heroes, elite).SkillList)
                                ASSERT_TRUE(KindOf(seat.book, own.SkillID) != kindOf(skill) ||
                                            skill.SkillID >= own.SkillID);
                        }
                        for (const Skill& known : before)
                            ASSERT_TRUE(isProperty(known) || kindOf(known) == 0 ||
                                        std::ranges::find(pupil.Skills, kindOf(known), kindOf)->SkillID >=
                                            known.SkillID)
                                << young << " with " << skillID << " in slot " << slot << " loses " << known.SkillID;
                    }
            }
        });
}

TEST_F(HeroesTest, WhoIsToGiveAPropertyIsKeptAndTakesItAlongFromADesertedTown)
{
    constexpr int GIVER = 404, TARGET = 306;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Holding& town = *seat.realm.HoldingsOf(seat.lord)[1];
            const Seat there{seat, seat.lord, town};
            const int64_t giver = HeroOf(there, GIVER).ID, target = HeroOf(there, TARGET).ID;
            HeroOf(there, TARGET).Post = {};
            seat.lord.Transmission = {target, 4, giver, 4};

            EXPECT_EQ(Code(there, DELETE_TERRITORY_HERO, {{"HiredID", giver}}),
                      DeleteTerritoryHeroCBData::DELETE_FAIL_LORDHERO);
            EXPECT_EQ(Code(there, UNION_TERRITORY_HERO,
                           {{"TargetHiredID", target}, {"UnionHiredIDList", std::vector{giver}}}),
                      UnionTerritoryHeroCBData::UNION_FAIL_LORDHERO);
            EXPECT_EQ(
                Code(there, TRANS_HERO_SKILL, {{"TargetHiredID", target}, {"TransHiredID", giver}, {"PaymentType", 0}}),
                HeroSkillTransmissionCBData::TRANS_FAIL_LORDHERO);

            // One hero is to pass on a property to the other. While they are in different towns, the player can neither
            // complete nor cancel this.
            const auto place = [&] { return Play(seat, TERRITORY_INFO).GetLong("AttrTransTerritoryID"); };
            EXPECT_EQ(place(), town.ID);
            Rehouse(town, giver, seat.holding);
            EXPECT_EQ(place(), NONE);
            EXPECT_EQ(Code(there, HERO_ATTRIBUTE_TRANS_CANCEL), HeroAttributeTransCancelCBData::CANCEL_FAIL_TERRITORY);
            Rehouse(seat.holding, giver, town);

            ASSERT_EQ(
                Play(seat, KINGDOM_TERR_ABANDON,
                     {{"KingdomID", town.Place.KingdomID}, {"KingdomLandID", town.Place.LandID}})["AbandonResCode"],
                Json(0));
            EXPECT_EQ(place(), seat.lord.PrimaryID);
            EXPECT_EQ(Code(seat, DELETE_TERRITORY_HERO, {{"HiredID", giver}}),
                      DeleteTerritoryHeroCBData::DELETE_FAIL_LORDHERO);
            EXPECT_EQ(Play(seat, HERO_ATTRIBUTE_TRANS_CANCEL)["CancelResCode"], Json(0));
            EXPECT_EQ(Play(seat, DELETE_TERRITORY_HERO, {{"HiredID", giver}})["DeleteResCode"], Json(0));
        });
}

TEST_F(HeroesTest, ChestsHoldEachPieceOfEquipmentAndTheKeyABestOne)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const auto use = [&](int itemID)
            {
                seat.holding.Items.clear();
                GrantItem(seat, itemID);
                return Play(seat, HERO_ITEM_CONSUME,
                            {{"HiredID", NONE},
                             {"ConsumeType", int(ItemStoreType::Storage)},
                             {"ItemGainedID", seat.holding.Items[0].ID},
                             {"ItemCount", 1}});
            };
            std::set<int> missing;
            for (const auto& [id, row] : seat.book.items)
                if (row.ItemCategory == GLEnum::ItemCategory::Equipment)
                    missing.insert(id);
            for (int opened = 0; opened < 3000 && !missing.empty(); ++opened)
                missing.erase(use(opened % 2 ? 2301 : 2302).GetInt("ItemID"));
            EXPECT_THAT(missing, IsEmpty());
            for (int key = 0; key < 100; ++key)
            {
                const ItemRow& drawn = Get(seat.book.items, use(3001).GetInt("ItemID"));
                ASSERT_EQ(std::pair(drawn.ItemCategory, drawn.Grade),
                          std::pair(GLEnum::ItemCategory::Equipment, GLEnum::ItemGrade::Legend));
            }
            const double silver = AmountOf(seat, Resource::Gold);
            use(3002);
            EXPECT_GT(AmountOf(seat, Resource::Gold), silver) << "the peddler pays for a Black Stone";
        });
}

TEST_F(HeroesTest, ALetterOfIntroductionBringsSomebodyNewWhileThereIsOne)
{
    static constexpr int LETTER = 2401, GUEST_ROOM = 317;
    Begin("veteran");
    Server().Change([](Conditions& conditions) { conditions.luck = 0; });
    With(
        [](const Seat& seat)
        {
            const auto introduced = [&]
            {
                GrantItem(seat, LETTER);
                const auto letter = std::ranges::find(seat.holding.Items, LETTER, &Item::ItemID);
                return Play(seat, HERO_ITEM_CONSUME,
                            {{"HiredID", NONE},
                             {"ItemGainedID", letter->ID},
                             {"ConsumeType", int(ItemStoreType::Storage)},
                             {"ItemCount", 1}})["HeroID"]
                    .AsInt();
            };
            const int first = introduced();
            const int second = introduced();
            EXPECT_NE(second, first) << "whose letter he hasn't answered";
            Hire(seat, second);
            EXPECT_THAT(introduced(), AllOf(Ne(first), Ne(second)));

            for (const auto& [id, row] : seat.book.heroes)
                if (!HasHired(seat, id))
                    Hire(seat, id);
            GrantBoost(seat, GUEST_ROOM, 60);
            EXPECT_TRUE(HasHired(seat, introduced())) << "he can exchange him";
        });
}

TEST_F(HeroesTest, WhatARewardHasPutBeyondTheWarehousesSlotsTakesThoseThatComeFree)
{
    static constexpr int SWORD = 1010;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const int slots = WarehouseLimit(seat);
            GrantItem(seat, SWORD, slots + 1 - std::ssize(seat.holding.Items));
            const Item hidden = seat.holding.Items.back(), dropped = seat.holding.Items.front();
            ASSERT_EQ(hidden.Slot, slots);
            const Json row = Json::Object({{"ItemGainedID", dropped.ID}, {"ItemCount", dropped.Count}});
            Play(seat, HERO_ITEM_DELETE,
                 {{"HiredID", NONE},
                  {"DeleteType", int(ItemStoreType::Storage)},
                  {"DeleteItemList", Json::List({row})}});
            EXPECT_EQ(seat.holding.Items.back().ID, hidden.ID);
            EXPECT_EQ(seat.holding.Items.back().Slot, dropped.Slot);
        });
}

TEST_F(HeroesTest, WhatLiesInATownsStorageOrInTheMainTownBeforeItHasOneStaysThere)
{
    Begin("veteran");
    std::vector<Item> inTheMainTown, inTheOther;
    With(
        [&](const Seat& seat)
        {
            seat.holding.SlotOf(BuildingType::Warehouse)->Building = BuildingType::None;
            inTheMainTown = seat.holding.Items;
            inTheOther = seat.realm.HoldingsOf(seat.lord)[1]->Items;
            ASSERT_FALSE(inTheOther.empty());
        });
    With(
        [&](const Seat& seat)
        {
            EXPECT_EQ(seat.holding.Items, inTheMainTown);
            EXPECT_EQ(seat.realm.HoldingsOf(seat.lord)[1]->Items, inTheOther);
        });
}

TEST_F(HeroesTest, ASurerEnchantingSucceedsMoreOftenAndOnlyThatCostsSycees)
{
    static constexpr int SWORD = 1012;
    Begin("veteran");
    Server().Change([](Conditions& conditions) { conditions.luck = 0.75; });
    With(
        [](const Seat& seat)
        {
            Item& sword = *std::ranges::find(seat.holding.Items, SWORD, &Item::ItemID);
            sword.Enchant = 5;
            const auto enchant = [&](bool isSurer)
            {
                return Code(seat, HERO_ITEM_ENCHANT,
                            {{"HiredID", NONE}, {"ItemGainedID", sword.ID}, {"EnchantType", int(isSurer)}});
            };
            const int64_t sycees = seat.lord.Purse.at(Resource::Diamond);
            EXPECT_EQ(enchant(false), HeroItemEnchantCBData::ENCHANT_FAIL);
            EXPECT_EQ(seat.lord.Purse.at(Resource::Diamond), sycees);
            EXPECT_EQ(enchant(true), 0);
            EXPECT_LT(seat.lord.Purse.at(Resource::Diamond), sycees);
            EXPECT_EQ(sword.Enchant, 6);
        });
}

TEST_F(HeroesTest, NobodyFallsByTakingOffHisHelmet)
{
    static constexpr int HELMET = 1090;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Hero& hero = HeroOf(seat, 105);
            GrantItem(seat, HELMET);
            const std::vector helmet = {
                Json::Object({{"ItemGainedID", seat.holding.Items.back().ID}, {"SlotID", 0}, {"ItemCount", 1}})};
            const auto move = [&](const Json& stored, const Json& worn)
            {
                return Code(seat, HERO_ITEM_TRANSFER,
                            {{"HiredID", hero.ID},
                             {"ItemStorageList", stored},
                             {"ItemList", worn},
                             {"InvenList", Json::List()}});
            };
            ASSERT_EQ(move(Json::List(), helmet), 0);
            ASSERT_EQ(hero.Items.size(), 1u);
            hero.HitPoints = 1;
            EXPECT_EQ(move(helmet, Json::List()), 0);
            EXPECT_THAT(hero.Items, IsEmpty());
            EXPECT_EQ(hero.HitPoints, 1);
        });
}

TEST_F(HeroesTest, WhoGivesUpHisShieldLosesItAllAndGetsNoOtherForAWhile)
{
    static constexpr int SHIELD = 2101;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            GrantItem(seat, SHIELD, 2);
            const int64_t id = std::ranges::find(seat.holding.Items, SHIELD, &Item::ItemID)->ID;
            const auto use = [&]
            {
                return Play(seat, HERO_ITEM_CONSUME,
                            {{"HiredID", NONE},
                             {"ItemGainedID", id},
                             {"ConsumeType", int(ItemStoreType::Storage)},
                             {"ItemCount", 1}})
                    .GetInt("ConsumeResCode");
            };
            const Place target = Other(seat, "Dugu Xin").holding.Place;
            EXPECT_EQ(use(), 0);
            ASSERT_EQ(Send(seat, Action::Attack, target, {203}), 0);
            EXPECT_THAT(seat.holding.Boosts, IsEmpty());
            EXPECT_EQ(use(), HeroItemConsumeCBData::CONSUME_FAIL_UNABLESHIELD);
            for (auto& [marchID, march] : seat.realm.Marches)
                march.IsReturning = true;
            EXPECT_EQ(use(), HeroItemConsumeCBData::CONSUME_FAIL_RESTRICTSHIELD);
            EXPECT_FALSE(seat.holding.Shield.IsRunning);

            seat.holding.ShieldGivenUp =
                seat.now.AddSeconds(-seat.book.manage.GetDouble("TerrProtectionRestrictInterval"));
            ASSERT_EQ(Send(seat, Action::Scouting, target, {201}), 0);
            for (auto& [marchID, march] : seat.realm.Marches)
                march.IsReturning = true;
            EXPECT_EQ(use(), 0) << "he had none to give up";
            EXPECT_TRUE(seat.holding.Shield.IsRunning);
        });
}

TEST_F(HeroesTest, ExperienceRaisesLevelsUpToTheHighestAndKeepsWounds)
{
    LogInAsGuest();
    With(
        [](const Seat& seat)
        {
            Hero& hero = Hire(seat, 801);
            const HeroRow& row = seat.book.heroes.at(801);
            hero.HitPoints -= 30;
            GainExperience(seat, hero, ExperienceNeeded(row, 1) + ExperienceNeeded(row, 2) + 5);
            EXPECT_EQ(std::tuple(hero.Level, hero.Experience, hero.HitPoints),
                      std::tuple(3, 5, ValuesOf(seat, hero).hitPoints - 30));
            hero.HitPoints = 0;
            GainExperience(seat, hero, 5'000'000'000);
            EXPECT_EQ(hero.HitPoints, 0) << "who has fallen is healed at the Tavern";
            EXPECT_EQ(std::pair(hero.Level, seat.lord.Collection.at(801)), std::pair(100, 100));
            EXPECT_THAT(seat.holding.SkillNotices, Not(IsEmpty()));
        });
}

TEST_F(HeroesTest, ANewTavernHasVisitorsAtOnceAndTheOthersKeepTheirTime)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto visitors = [](const Seat& town)
            { return Play(town, TEMPLE_HERO_LIST).GetList("TempleHeroList").size(); };
            EXPECT_GT(visitors(seat), 0u);
            const DateTime renewal = seat.holding.VisitorsLeave;
            const std::vector<Holding*> holdings = seat.realm.HoldingsOf(seat.lord);
            Holding& town = **std::ranges::find_if(holdings, [](const Holding* own)
                                                   { return own->IsTown() && !own->SlotOf(BuildingType::Temple); });
            EXPECT_EQ(visitors(seat.At(town)), 0u);
            std::ranges::find(town.Slots, BuildingType::None, &Slot::Building)->Building = BuildingType::Temple;
            town.SlotOf(BuildingType::Temple)->Level = 1;
            EXPECT_GT(visitors(seat.At(town)), 0u);
            town.TempleOffers.clear();
            EXPECT_EQ(visitors(seat.At(town)), 0u) << "he has hired them all";
            EXPECT_EQ(seat.holding.VisitorsLeave, renewal);
        });
}

TEST_F(HeroesTest, AVisitorIsHiredOrOnlyEnteredInTheAlbum)
{
    static constexpr int MET = 103, HIRED = 102;
    using Hiring = HireTempleHeroCBData;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            seat.holding.TempleOffers = {MET, HIRED};
            EXPECT_EQ(Code(seat, HIRE_TEMPLE_HERO, {{"HeroID", MET}, {"HireType", Hiring::COLLECT}}), 0);
            EXPECT_EQ(Code(seat, HIRE_TEMPLE_HERO, {{"HeroID", HIRED}, {"HireType", Hiring::HIRE}}), 0);
            EXPECT_EQ(std::pair(HasHired(seat, MET), HasHired(seat, HIRED)), std::pair(false, true));
            EXPECT_THAT(seat.lord.Collection, IsSupersetOf({Pair(MET, 1), Pair(HIRED, 1)}));
            EXPECT_THAT(seat.holding.TempleOffers, IsEmpty());
        });
}

TEST_F(HeroesTest, AVisitorIsChangedForAStrangerOfHisRankWhileThereIsOne)
{
    // These are all the heroes of the lowest grade who can visit a temple.
    static constexpr int SERVES = 105, SERVES_TOO = 101, VISITS = 102, STRANGER = 103, OTHER_STRANGER = 106;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const auto change = [&]
            {
                seat.holding.VisitorsLeave = seat.now.AddSeconds(3600);
                seat.lord.Purse[Resource::Diamond] = 100;
                return Play(seat, CHANGE_TEMPLE_HERO, {{"TempleHero", SERVES}});
            };
            const auto comers = [&]
            {
                std::set<int> found;
                for (int times = 0; times < 50; ++times)
                {
                    seat.holding.TempleOffers = {SERVES, VISITS};
                    found.insert(change().GetInt("TempleHero"));
                }
                return found;
            };
            EXPECT_THAT(comers(), ElementsAre(STRANGER, OTHER_STRANGER));
            Hire(seat, STRANGER);
            Hire(seat, OTHER_STRANGER);
            EXPECT_THAT(comers(), ElementsAre(SERVES_TOO, STRANGER, OTHER_STRANGER));
            seat.holding.TempleOffers = {SERVES, SERVES_TOO, VISITS, STRANGER, OTHER_STRANGER};
            EXPECT_EQ(CodeIn(change()), ChangeTempleHeroCBData::CHANGE_FAIL_INVALIDHERO);
            EXPECT_EQ(seat.lord.Purse[Resource::Diamond], 100);
        });
}

TEST_F(HeroesTest, OneChampionOfEachRankStaysAwayFromATavernSoThatEveryVisitorCanBeChanged)
{
    Begin("veteran");
    // With this luck, heroes of the lowest grades are drawn first.
    Server().Change([](Conditions& conditions) { conditions.luck = 0; });
    With(
        [](const Seat& seat)
        {
            RenewTemple(seat);
            EXPECT_EQ(std::ssize(seat.holding.TempleOffers), TempleOfferCount(seat));
            for (const int heroID : std::vector(seat.holding.TempleOffers))
            {
                if (!HasHired(seat, heroID))
                    Hire(seat, heroID);
                seat.lord.Purse[Resource::Diamond] = 1000;
                EXPECT_EQ(Code(seat, CHANGE_TEMPLE_HERO, {{"TempleHero", heroID}}), 0) << heroID;
            }
        });
}

// The visitors of a temple may leave while the player's request to replace them is on its way to the server.
TEST_F(HeroesTest, NothingIsPaidForVisitorsWhoLeaveByThemselves)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto tickets = [&] { return BoostCount(seat, ShopItemType::TempleHeroFreeUpdate); };
            RenewTemple(seat);
            seat.holding.TempleOffers = {HeroOf(seat, 105).HeroID};
            seat.holding.VisitorsLeave = seat.now.AddSeconds(-1);
            const auto purse = seat.lord.Purse;
            const double before = tickets();
            ASSERT_GT(before, 0);
            EXPECT_EQ(Code(seat, CHANGE_TEMPLE_HERO, {{"TempleHero", 105}}),
                      ChangeTempleHeroCBData::CHANGE_FAIL_INVALIDHERO);
            EXPECT_EQ(Code(seat, UPDATE_TEMPLE_LIST, {{"UpdateType", int(TempleUpdateType::FreeUpdate)}}), 0);
            EXPECT_EQ(seat.lord.Purse, purse);
            EXPECT_EQ(tickets(), before);
            EXPECT_GT(seat.holding.VisitorsLeave, seat.now);
            EXPECT_EQ(Code(seat, UPDATE_TEMPLE_LIST, {{"UpdateType", int(TempleUpdateType::FreeUpdate)}}), 0);
            EXPECT_EQ(tickets(), before - 1) << "while they stay it takes a ticket";
        });
}

TEST_F(HeroesTest, TheVisitorsOfAnOlderWorldStayForTheTimeThatTheyHad)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto visitors = [&] { return Play(seat, TEMPLE_HERO_LIST)["TempleHeroList"]; };
            const Json before = visitors();
            // In older save files, the visitors of all the lord's temples leave at the same time.
            seat.lord.TempleRenewal = std::exchange(seat.holding.VisitorsLeave, {});
            BringUpToDate(seat.realm, seat.book);
            EXPECT_EQ(visitors(), before);
        });
}

TEST_F(HeroesTest, ARerollInOneTownNeitherPutsOffNorSendsAwayTheVisitorsOfAnother)
{
    Begin("veteran");
    const auto inTheOtherTown = [&]
    {
        Json reply;
        With([&](const Seat& seat) { reply = Play(seat.At(*seat.realm.HoldingsOf(seat.lord)[1]), TEMPLE_HERO_LIST); });
        return std::pair(reply["TempleHeroList"], reply["TempleHeroUpdateTime"]);
    };
    const auto before = inTheOtherTown();
    Skip(TimeSpan::FromHours(2));
    With([](const Seat& seat) { EXPECT_EQ(Code(seat, UPDATE_TEMPLE_LIST, {{"UpdateType", 1}}), 0); });
    EXPECT_EQ(inTheOtherTown(), before);

    Skip(TimeSpan::FromHours(2));
    const auto after = inTheOtherTown();
    EXPECT_NE(after.first, before.first);
    Skip(TimeSpan::FromHours(3));
    EXPECT_EQ(inTheOtherTown(), after) << "they stay for four hours";
}
} // namespace
} // namespace LocalServer
