// Tests of new lords, of the heroes that a lord gets, and of his name and flag.

#include "LocalServer/Acts/Lords.h"
#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Combat.h"
#include "Project/Network/Http/Protocol/Shop.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using LordsTest = RealmTest;

TEST_F(LordsTest, WhoComesToAFullWorldIsTurnedAway)
{
    Begin("new");
    With(
        [](const Seat& seat)
        {
            Realm full = seat.realm;
            const Placer nowhere = [](const Json&, KingdomLandType, const Holding*) { return std::nullopt; };
            EXPECT_THROW(
                MakeLord({seat.world, full, seat.book, seat.conditions, seat.now}, DescriptionOf("new"), nowhere),
                BadRequest);
        });
}

TEST_F(LordsTest, NoTwoNewcomersAreCalledAlike)
{
    StartAs("new");
    std::set<std::string> names;
    for (const char* newcomer : {"first", "second"})
    {
        LogInAsGuest(newcomer);
        With([&](const Seat& seat) { EXPECT_TRUE(names.insert(seat.lord.Name).second) << seat.lord.Name; });
    }
}

TEST_F(LordsTest, OnlyHisTownsHaveAMansion)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            for (const Holding* holding : seat.realm.HoldingsOf(seat.lord))
                EXPECT_EQ(holding->SlotOf(BuildingType::Castle) != nullptr, holding->IsTown()) << holding->NameValue;
        });
}

TEST_F(LordsTest, NoNameOrFlagIsSoldThatOthersCouldNotReadOrDraw)
{
    static constexpr int NAME = 403, TOWN_NAME = 404, FLAG = 405, MARK = 1, CLOTH = 101, NOTHING = 999;
    using Buy = BuyShopItemCBData;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto item = [](int id, const std::string& text) {
                return Json::Object(
                    {{"ShopItemID", id}, {"TerritoryID", NONE}, {"StringValue", text}, {"ExtensionCount", -1}});
            };
            const auto flag = [&](const Symbol& symbol) { return item(FLAG, ToJson(symbol).ToText()); };
            Expect(seat, {{"a long name", SHOPITEM_BUY, item(NAME, "Zhao Yuan of Willow Bend"), Buy::BUY_INVALID_INPUT},
                          {"one in quotes", SHOPITEM_BUY, item(NAME, "\"Zhao\""), Buy::BUY_INVALID_INPUT},
                          {"a town's", SHOPITEM_BUY, item(TOWN_NAME, "\"Ford\""), Buy::BUY_INVALID_TERRNAME},
                          {"no such mark", SHOPITEM_BUY, flag({.MarkID = NOTHING}), Buy::BUY_INVALID_INPUT},
                          {"a cloth as a mark", SHOPITEM_BUY, flag({.MarkID = CLOTH}), Buy::BUY_INVALID_INPUT},
                          {"a mark as a cloth", SHOPITEM_BUY, flag({.FlagID = MARK}), Buy::BUY_INVALID_INPUT},
                          {"a cloth's colour", SHOPITEM_BUY, flag({.MarkColorID = CLOTH}), Buy::BUY_INVALID_INPUT},
                          {"a mark's colour", SHOPITEM_BUY, flag({.FlagColorID = MARK}), Buy::BUY_INVALID_INPUT},
                          {"a flag", SHOPITEM_BUY, flag({}), Buy::BUY_SUCCESS}});
        });
}

TEST_F(LordsTest, NewAttributesNeitherHealNorHurtAChampion)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Grant(seat, Resource::Diamond, 100'000);
            Hero& hero = HeroOf(seat, 702);
            const auto most = [&] { return ValuesOf(seat, hero).hitPoints; };
            const auto reroll = [&] { ASSERT_EQ(Code(seat, RESET_HERO_STATS, {{"HiredID", hero.ID}}), 0); };
            for (int attempt = 0; attempt < 20; ++attempt)
            {
                hero.HitPoints = most();
                reroll();
                EXPECT_EQ(hero.HitPoints, most());
                hero.HitPoints = most() - 1;
                reroll();
                EXPECT_LE(hero.HitPoints, most());
                hero.HitPoints = 10;
                reroll();
                EXPECT_EQ(hero.HitPoints, 10);
            }
        });
}

TEST_F(LordsTest, TheTavernAndALetterBringWhomTheyPromise)
{
    static constexpr int LETTER = 2401, GUEST_ROOM = 317;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto comesBy = [&](int heroID, HeroSectionType way)
            { return std::ranges::count(Get(seat.book.heroes, heroID).ComingSectionList, way) > 0; };
            GrantBoost(seat, GUEST_ROOM, 60);
            for (int time = 0; time < 30; ++time)
            {
                RenewTemple(seat);
                for (const int heroID : seat.holding.TempleOffers)
                    EXPECT_TRUE(comesBy(heroID, HeroSectionType::Temple)) << heroID;
                GrantItem(seat, LETTER);
                const int64_t letter = std::ranges::find(seat.holding.Items, LETTER, &Item::ItemID)->ID;
                const int heroID = Play(seat, HERO_ITEM_CONSUME,
                                        {{"HiredID", NONE},
                                         {"ItemGainedID", letter},
                                         {"ConsumeType", int(ItemStoreType::Storage)},
                                         {"ItemCount", 1}})
                                       .GetInt("HeroID");
                EXPECT_TRUE(comesBy(heroID, HeroSectionType::Draw)) << heroID;
                EXPECT_GE(Get(seat.book.heroes, heroID).Grade, 3) << heroID;
            }
        });
}

TEST_F(LordsTest, ChampionsOfManyStarsAreRareGuestsHoweverGoodTheTavern)
{
    Server().Change([](Conditions& conditions) { conditions.luck = 0.6; });
    Begin("new");
    With(
        [](const Seat& seat)
        {
            const auto stars = [&] { return Get(seat.book.heroes, DrawHero(seat, HeroSectionType::Temple)).Grade; };
            const int poor = stars();
            seat.lord.Perks[VIPBuffEffectType::PlusTempleHeroProbability] = 0.5;
            EXPECT_GT(stars(), poor);
            seat.lord.Perks[VIPBuffEffectType::PlusTempleHeroProbability] = 50;
            EXPECT_LT(stars(), 5);
        });
}

TEST_F(LordsTest, OnlyWhoBecomesUniqueIsOfferedATalent)
{
    static constexpr int SUN_LI = 801, GENERAL = 903;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Transmission before = seat.lord.Transmission;
            Evolve(seat, HeroOf(seat, SUN_LI), GENERAL);
            EXPECT_EQ(seat.lord.Transmission, before);
        });
}

TEST_F(LordsTest, WhatAChampionHadReachedIsRememberedWhenHeIsHiredAnew)
{
    static constexpr int LITTLE_DOU = 105, LEVEL = 20;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            Hero& hero = HeroOf(seat, LITTLE_DOU);
            while (hero.Level < LEVEL)
                GainExperience(seat, hero, 1000);
            LetGo(seat, hero);
            Hire(seat, LITTLE_DOU);
            EXPECT_GE(seat.lord.Collection.at(LITTLE_DOU), LEVEL);
        });
}
} // namespace
} // namespace LocalServer
