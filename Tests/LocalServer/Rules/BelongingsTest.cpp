// Tests that a lord's belongings don't get lost, and that nobody else can use them.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
// IDs of quests. SPEARS gives soldiers and a chest. HELMET turns one hero into another hero. RICE gives food.
constexpr int SPEARS = 124, HELMET = 401, RICE = 121;
constexpr int CHEST = 2301, PROVISIONS = 2006, HIRED_BUILDERS = 2102;

class BelongingsTest : public RealmTest
{
protected:
    // Takes the quest if it is new, expects it to be fulfilled, and asks for its reward. Returns the reply's code.
    static int Finish(const Seat& seat, int questID)
    {
        QuestLog& log = RenewQuests(seat);
        auto& mission =
            std::ranges::find(log.Missions, questID, [](const auto& entry) { return entry.second.QuestID; })->second;
        if (mission.Progress == QuestProgressType::New)
            TakeMission(seat, log, mission);
        EXPECT_EQ(StateOf(seat, mission), QuestProgressType::Reward);
        return Code(seat, QUEST_PROG_END, {{"OrderedID", mission.ID}});
    }

    static int64_t CountOfItem(const Holding& holding, int itemID)
    {
        int64_t count = 0;
        for (const Item& item : holding.Items)
            count += item.ItemID == itemID ? item.Count : 0;
        return count;
    }
};

TEST_F(BelongingsTest, WhoeverDesertsATownIsToldOfAllUnitsThatAreLostWithIt)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Holding& town = *seat.realm.HoldingsOf(seat.lord)[1];
            town.Units = {{102, 10}, {201, 20}};
            town.Wounded = {{102, 5}, {301, 7}};
            town.Drills[201] = {30, Task::From(seat.now, 3600)};
            std::map<int, int64_t> listed;
            const Json reply = Play(seat, TERRITORY_ARMUNIT_LIST,
                                    {{"KingdomID", town.Place.KingdomID}, {"KingdomLandID", town.Place.LandID}});
            for (const Json& row : reply.GetList("ArmUnitList"))
                listed[row.GetInt("UnitType")] = row.GetLong("UnitCount");
            EXPECT_THAT(listed, ElementsAre(Pair(102, 15), Pair(201, 50), Pair(301, 7)));
        });
}

TEST_F(BelongingsTest, APalaceTakesNoItemsAndNoHeroesForAQuest)
{
    Begin("veteran");
    With(
        [](const Seat& town)
        {
            const Seat palace = Palace(town);
            town.lord.Collection[105] = 20;
            const auto purse = town.lord.Purse;
            EXPECT_EQ(Finish(palace, SPEARS), QuestProgressEndCBData::QUEST_END_FAIL_RECEVEDSHRINE);
            EXPECT_EQ(Finish(palace, HELMET), QuestProgressEndCBData::QUEST_END_FAIL_RECEVEDSHRINE);
            EXPECT_EQ(town.lord.Purse, purse);

            const int64_t chests = CountOfItem(town.holding, CHEST);
            EXPECT_EQ(Finish(town, SPEARS), 0);
            EXPECT_EQ(CountOfItem(town.holding, CHEST), chests + 1);
        });
}

TEST_F(BelongingsTest, ItemsThatAPalaceHasAllTheSameGoToTheMainTown)
{
    static constexpr int BEGINNERS_PACKAGE = 501;
    Begin("veteran");
    int64_t chests = 0, provisions = 0;
    With(
        [&](const Seat& town)
        {
            chests = CountOfItem(town.holding, CHEST);
            provisions = CountOfItem(town.holding, PROVISIONS);
            const Seat palace = Palace(town);
            // In older versions, quests could put items into a palace.
            palace.holding.Items.push_back({.ID = town.NewID(), .ItemID = CHEST, .Count = 2});
            town.lord.Purchases.Undelivered.insert(BEGINNERS_PACKAGE);
            EXPECT_EQ(Code(palace, SHOPITEM_HERO, {{"ShopItemID", BEGINNERS_PACKAGE}}), 0);
        });
    With(
        [&](const Seat& town)
        {
            EXPECT_THAT(Palace(town).holding.Items, IsEmpty());
            EXPECT_EQ(CountOfItem(town.holding, CHEST), chests + 2);
            EXPECT_EQ(CountOfItem(town.holding, PROVISIONS), provisions + 1);
        });
}

TEST_F(BelongingsTest, AnItemThatComesToATownWithoutAStorageIsInTheMainTowns)
{
    Begin("veteran");
    With(
        [](const Seat& main)
        {
            const Seat town = main.At(*main.realm.HoldingsOf(main.lord)[1]);
            const int64_t chests = CountOfItem(main.holding, CHEST), there = CountOfItem(town.holding, CHEST);
            GrantItem(town, CHEST);
            EXPECT_EQ(CountOfItem(town.holding, CHEST), there + 1);
            town.holding.SlotOf(BuildingType::Warehouse)->Building = BuildingType::None;
            EXPECT_EQ(Finish(town, SPEARS), 0);
            EXPECT_EQ(CountOfItem(main.holding, CHEST), chests + 1);
        });
}

TEST_F(BelongingsTest, WhatLiesInAStorageThatIsCalledOffGoesToTheMainTown)
{
    static constexpr int SWORD = 1012, FOURTH = 4;
    Begin("veteran");
    With(
        [](const Seat& main)
        {
            const Seat town = main.At(*main.realm.HoldingsOf(main.lord)[1]);
            Slot& storage = *town.holding.SlotOf(BuildingType::Warehouse);
            storage.Level = 1;
            storage.Work = Task::From(main.now, 3600);
            town.holding.Items = {{.ID = main.NewID(), .ItemID = SWORD, .Enchant = FOURTH},
                                  {.ID = main.NewID(), .ItemID = CHEST, .Count = 2, .Slot = 1}};
            EXPECT_EQ(Code(town, CANCEL_CONST, {{"LandID", &storage - town.holding.Slots.data()}}), 0);
        });
    With(
        [](const Seat& main)
        {
            EXPECT_THAT(main.realm.HoldingsOf(main.lord)[1]->Items, IsEmpty());
            EXPECT_EQ(CountOfItem(main.holding, CHEST), 8);
            EXPECT_EQ(std::ranges::count(main.holding.Items, std::pair(SWORD, FOURTH),
                                         [](const Item& item) { return std::pair(item.ItemID, item.Enchant); }),
                      1);
        });
}

TEST_F(BelongingsTest, WhatIsGivenAndTakenKeepsWithinItsBounds)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            constexpr int SWORD = 1012, CHARM = 3002;
            seat.holding.Items.clear();
            GrantItem(seat, CHARM, 5);
            EXPECT_TRUE(TakeItem(seat, CHARM, 3));
            EXPECT_FALSE(TakeItem(seat, CHARM, 3));
            EXPECT_EQ(seat.holding.Items.at(0).Count, 2);

            // The items that a hero wears take up no slots of his bag.
            Hero& hero = HeroOf(seat, 801);
            for (int item = 0; item <= BAG_SLOTS; ++item)
                static_cast<void>(PackItem(seat, hero, SWORD));
            std::set<int> slots;
            for (const Item& item : hero.Items)
                if (item.Store == ItemStoreType::Inventory)
                    slots.insert(item.Slot);
            EXPECT_THAT(slots, SizeIs(BAG_SLOTS));
            EXPECT_EQ(*slots.rbegin(), BAG_SLOTS - 1) << "what lies beyond can't be seen";

            Grant(seat, Resource::Diamond, -1e9);
            Grant(seat, Resource::Reputation, -1e5);
            EXPECT_EQ(seat.lord.Purse.at(Resource::Diamond), 0);
            EXPECT_LT(seat.lord.Purse.at(Resource::Reputation), 0) << "a bad name is worse than none";
        });
}

TEST_F(BelongingsTest, WhatIsBoughtActsWhereAndForAsLongAsItSays)
{
    static constexpr int BARRIER = 301, BUILDERS = 311, SCHOLARS = 313, EIGHT_HOURS = 8 * 3600;
    Begin("veteran");
    With(
        [](const Seat& town)
        {
            const Seat other = town.At(*town.realm.HoldingsOf(town.lord)[1]);
            const double scholars = BoostCount(other, ShopItemType::TechResearchLineCount);
            const int64_t points = town.lord.Purse.at(Resource::VIPPoint);
            for (const int item : {BUILDERS, SCHOLARS})
                EXPECT_EQ(Buy(town, item), 0);
            EXPECT_EQ(town.lord.Purse.at(Resource::VIPPoint), points + 60);
            EXPECT_EQ(BoostCount(other, ShopItemType::ConstructionLineCount), 0);
            EXPECT_EQ(BoostCount(other, ShopItemType::TechResearchLineCount), scholars + 1);
            EXPECT_FALSE(town.holding.Shield.IsRunning) << "they keep nobody out";
            // A new lord's town is protected for some time. A barrier must not shorten that.
            town.holding.Shield = Task::From(town.now, 60);
            GrantBoost(town, BARRIER);
            EXPECT_EQ(town.holding.Shield.SecondsLeft(town.now), 60 + EIGHT_HOURS);
        });
}

TEST_F(BelongingsTest, ALetterThatHeKeepsStaysHoweverManyCome)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const int64_t kept = SendMail(seat, seat.lord.ID, {.Type = MessageType::User, .IsKept = true}).ID;
            for (int letter = 0; letter < 120; ++letter)
                SendMail(seat, seat.lord.ID, {.Type = MessageType::User});
            EXPECT_TRUE(seat.realm.Mailboxes.at(seat.lord.ID).Mails.contains(kept));
        });
}

TEST_F(BelongingsTest, ANewStartKeepsWhatIsOnItsWayToTheMainTown)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            constexpr int LOAD = 500, CARRIER = 404;
            const Seat other = seat.At(*seat.realm.HomeOf(HiredAs(seat, CARRIER)->ID));
            ASSERT_EQ(Send(other, Action::Convoy, seat.holding.Place, {CARRIER}, Json::Object({{"WoodCount", LOAD}})),
                      0);
            seat.realm.Marches[NONE] = {.LordID = Other(seat, "Wei Zi").lord.ID, .Load = {{Resource::Wood, LOAD}}};
            const double before = AmountOf(seat, Resource::Wood);
            ASSERT_EQ(Buy(seat, NEW_START, "Nobody"), 0);
            EXPECT_DOUBLE_EQ(AmountOf(seat, Resource::Wood), before + LOAD);
        });
}

// What a lord must keep even if he gives up every holding except `home`. Soldiers can be lost, so they aren't counted.
std::map<std::string, double> LastingGoodsOf(const Seat& home)
{
    std::map<std::string, double> goods;
    const auto add = [&](const std::string& kind, int64_t id, double count)
    { goods[kind + std::to_string(id)] += count; };
    const auto addItems = [&](const std::vector<Item>& items)
    {
        for (const Item& item : items)
            add("thing ", item.ItemID * 100 + item.Enchant, item.Count);
    };
    Lord& lord = home.lord;
    for (const auto* boosts : {&lord.Boosts, &home.holding.Boosts})
        for (const auto& [id, boost] : *boosts)
            add("boost ", boost.ShopItemID, boost.Count + double(boost.Term.SecondsLeft(home.now)));
    for (const auto& [resource, count] : lord.Purse)
        add("purse ", int(resource), double(count));
    for (const auto& [perk, value] : lord.Perks)
        add("perk ", int(perk), value);
    for (const auto& [type, art] : lord.Arts)
        add("art ", int(type), art.Level);
    for (const int package : lord.Purchases.Undelivered)
        add("package ", package, 1);
    for (const auto& [id, mail] : home.realm.Mailboxes.at(lord.ID).Mails)
        add("letter ", id, double(mail.Gifts.size()));
    for (const Slot& slot : home.holding.Slots)
        add("building ", int(slot.Building), slot.Level);
    for (const Resource stock : STOCKS)
        add("stock ", int(stock), AmountOf(home, stock));
    add("barrier ", 0, double(home.holding.Shield.SecondsLeft(home.now)));
    addItems(home.holding.Items);
    for (const Holding* holding : home.realm.HoldingsOf(home.lord))
        for (const auto& [id, hero] : holding->Heroes)
        {
            add("champion ", id, hero.Level);
            addItems(hero.Items);
            for (const Skill& skill : hero.Skills)
                add("legacy or talent ", skill.ID, 1);
        }
    return goods;
}

TEST_F(BelongingsTest, WhateverALordGivesUpWhatHeHasBoughtStays)
{
    static constexpr int BARRIER = 301, BUILDERS = 312, SCHOLARS = 314, PACKAGE = 501, PRICE = 1000;
    const auto giveUp = [](int protocolID, bool (Holding::*isOfKind)() const)
    {
        return [=](const Seat& home)
        {
            for (const Holding* holding : home.realm.HoldingsOf(home.lord))
                if ((holding->*isOfKind)() && holding != &home.holding)
                    return Code(home, protocolID,
                                {{"KingdomID", holding->Place.KingdomID}, {"KingdomLandID", holding->Place.LandID}});
            return -1;
        };
    };
    const std::pair<const char*, std::function<int(const Seat&)>> steps[] = {
        {"a deserted town", giveUp(KINGDOM_TERR_ABANDON, &Holding::IsTown)},
        {"a deserted palace", giveUp(KINGDOM_SHRINE_ABANDON, &Holding::IsShrine)},
        {"a deserted village", giveUp(KINGDOM_VIL_ABANDON, &Holding::IsVillage)},
        {"a retreat", giveUp(ARMY_BASE_ABANDON, &Holding::IsArmyBase)},
        {"leaving the league", [](const Seat& home) { return Code(home, GUILD_LEAVE); }},
        {"a bankruptcy", [](const Seat& home) { return Code(home, GUILD_BANKRUPTCY); }},
        {"a new start", [](const Seat& home) { return Buy(home, NEW_START, "Nobody"); }},
    };
    Begin("veteran");
    With(
        [&](const Seat& seat)
        {
            for (const int item : {BARRIER, BUILDERS, SCHOLARS})
                GrantBoost(seat, item, 3);
            for (Holding* holding : seat.realm.HoldingsOf(seat.lord))
                for (auto& [id, hero] : holding->Heroes)
                    PackItem(seat, hero, CHEST);
            seat.lord.Purchases.Undelivered.insert(PACKAGE);
            seat.lord.Perks[VIPBuffEffectType::PlusItemEnchantProbability] = 1;
            auto before = LastingGoodsOf(seat);
            Grant(seat, Resource::Diamond, PRICE);
            for (const auto& [what, act] : steps)
            {
                Realm realm = seat.realm;
                const Moment trial{seat.world, realm, seat.book, seat.conditions, seat.now};
                ASSERT_EQ(act(trial.At(realm.Lords.at(seat.lord.ID))), 0) << what;
                const auto after = LastingGoodsOf(trial.At(realm.Lords.at(seat.lord.ID)));
                for (const auto& [good, count] : before)
                    EXPECT_GE(CountOf(after, good), count) << what << " takes the " << good;
            }
        });
}

TEST_F(BelongingsTest, BuildersAreNotHiredInAPalace)
{
    using Using = HeroItemConsumeCBData;
    Begin("veteran");
    With(
        [](const Seat& town)
        {
            for (const auto& [seat, code] :
                 {std::pair(Palace(town), Using::CONSUME_FAIL_INVALIDBUFF), {town, Using::CONSUME_SUCESS}})
            {
                Hero& hero = std::ranges::find(seat.holding.Heroes, PostKind::Idle,
                                               [](const auto& entry) { return entry.second.Post.Kind; })
                                 ->second;
                hero.Items.clear();
                ASSERT_TRUE(PackItem(seat, hero, HIRED_BUILDERS));
                EXPECT_EQ(Code(seat, HERO_ITEM_CONSUME,
                               {{"HiredID", hero.ID},
                                {"ItemGainedID", hero.Items[0].ID},
                                {"ConsumeType", int(ItemStoreType::Inventory)},
                                {"ItemCount", 1}}),
                          code);
                EXPECT_EQ(hero.Items.empty(), code == 0);
            }
        });
}

TEST_F(BelongingsTest, WhatHeGetsAtAMatesBaseGoesHomeAndTheMatesForcesAreNotHis)
{
    static constexpr int FOOD = 111;
    Begin("veteran");
    With(
        [](const Seat& town)
        {
            const Seat guest{town, town.lord, *LandAt(town, {BasesOf(0), 6}).holding};
            ASSERT_NE(guest.holding.OwnerID, town.lord.ID);
            town.lord.CurrentID = guest.holding.ID;
            AddUnits(guest.holding.Units, {{101, 50}});
            AddUnits(guest.holding.Wounded, {{101, 50}});
            guest.holding.Stocks[Resource::Food].Count = 10'000;
            const Holding before = guest.holding;

            const double food = AmountOf(town, Resource::Food);
            EXPECT_EQ(Buy(guest, FOOD), 0);
            EXPECT_EQ(AmountOf(town, Resource::Food), food + 2000);
            TakeNews(town);
            EXPECT_EQ(Finish(guest, RICE), 0);
            EXPECT_GT(AmountOf(town, Resource::Food), food + 2000);
            EXPECT_TRUE(TakeNews(town)) << "his client has to read the base's food anew";

            const int64_t chests = CountOfItem(town.holding, CHEST);
            const Mail& letter = SendMail(town, town.lord.ID, {.Gifts = {{Resource::HeroItem, 1, CHEST}}});
            EXPECT_EQ(Code(guest, MESSAGE_GIFT, {{"MessageID", letter.ID}}), 0);
            EXPECT_EQ(CountOfItem(town.holding, CHEST), chests + 1);

            const Seat own{town, town.lord, *LandAt(town, CapitalOf(town.book, 0)).holding};
            const double stored = AmountOf(own, Resource::Food);
            const Mail& sacks = SendMail(town, town.lord.ID, {.Gifts = {{Resource::Food, 500}}});
            EXPECT_EQ(Code(own, MESSAGE_GIFT, {{"MessageID", sacks.ID}}), 0);
            EXPECT_EQ(AmountOf(own, Resource::Food), stored + 500) << "his own base keeps it";

            EXPECT_EQ(
                Code(guest, DELETE_ARMUNIT,
                     {{"DeleteType", int(ArmUnitDeleteType::TerritoryUnit)}, {"UnitType", 101}, {"UnitCount", 50}}),
                DeleteArmUnitCBData::DELETE_FAIL_UNITCOUNT);
            EXPECT_EQ(Code(guest, START_ARMUNIT_HEALING, {{"UnitType", 101}, {"HealingCount", 1}}),
                      StartArmUnitHealingCBData::HEAL_FAIL_INVALIDCOUNT);
            EXPECT_EQ(guest.holding, before);

            const Json heroes = *Rules::Play(guest, TERRITORY_HERO_LIST, Json::Object());
            bool isCommanderKnown = false;
            for (const Json& hero : heroes.GetList("HeroList"))
            {
                isCommanderKnown |= hero.GetLong("HiredID") == guest.holding.GovernorID;
                EXPECT_TRUE(hero.GetLong("UserID") == town.lord.ID || hero.GetLong("TerritoryID") != guest.holding.ID);
            }
            EXPECT_TRUE(isCommanderKnown);
        });
}

TEST_F(BelongingsTest, NobodyReadsWhatIsAnothers)
{
    Begin("veteran");
    With(
        [](const Seat& veteran)
        {
            const Seat stranger = Other(veteran, "Wei Zi"), member = Other(veteran, "Lady Mei");
            const Guild& guild = *GuildOf(veteran);
            const auto& mails = veteran.realm.Mailboxes.at(veteran.lord.ID).Mails;
            const int64_t reportID =
                std::ranges::find_if(mails, [](const auto& mail) { return bool(mail.second.Battle); })->first;
            const int64_t marchID = Play(veteran, KINGDOM_ACTION_LIST)["ActionIDList"].Items().at(0).AsLong();
            const auto listen = [](const std::string& channel) -> Json::Member {
                return {"ChattingReqList",
                        Json::List({Json::Object({{"ChattingChannel", channel}, {"LastMessageID", -1}})})};
            };
            const Json::Member firstPage{"PageIndex", 0};
            struct Case
            {
                const Seat& asker;
                int protocolID;
                Json request;
                const char* key;
            };
            const Case cases[] = {
                {member, MESSAGE_DETAIL_INFO, Json::Object({{"MessageID", reportID}}), "ContentsFmList"},
                {member, MESSAGE_BATTLE_LOG_INFO, Json::Object({{"LogID", reportID}}), "BattleLogList"},
                {member, KINGDOM_ACTION_INFO, Json::Object({{"ActionID", marchID}}), "CorpsHeroList"},
                {member, QUEST_INFO, Json::Object({{"OrderedID", MissionOf(veteran, 1).ID}}), "EndConditionList"},
                {member, KINGDOM_LANDVIL_INFO, Json::Object({{"KingdomID", 103}, {"KingdomLandID", 19}}),
                 "ArmUnitList"},
                {member, GUILD_REQUEST_LIST, Json::Object({firstPage}), "GuildRequestList"},
                {member, GUILD_MEMBERMGR_LIST, Json::Object({firstPage}), "MemberList"},
                {member, CHAT_MESSAGE_LIST, Json::Object({listen("P_" + std::to_string(veteran.lord.ID))}),
                 "ChattingDataList"},
                {stranger, CHAT_MESSAGE_LIST, Json::Object({listen("G_" + std::to_string(guild.ID))}),
                 "ChattingDataList"},
                {stranger, CHAT_MESSAGE_LIST, Json::Object({listen("K_103")}), "ChattingDataList"},
                {stranger, GUILD_DIPLOMACY_REQ_LIST, Json::Object(), "DiplomacyReqList"},
                {Other(veteran, "Widow Ba"), GUILD_TRADETAX_LIST, Json::Object(), "GuildTradeTaxList"},
            };
            const auto rows = [](const Seat& seat, const Case& row) -> size_t
            {
                try
                {
                    return (*Rules::Play(seat, row.protocolID, row.request))[row.key].Items().size();
                }
                catch (const BadRequest&)
                {
                    return 0;
                }
            };
            for (const Case& row : cases)
            {
                EXPECT_GT(rows(veteran, row), 0u) << row.protocolID;
                EXPECT_EQ(rows(row.asker, row), 0u) << row.protocolID;
            }

            for (const char* nowhere : {"", "G", "G_", "G_one", "G_-1", "X_1"})
                EXPECT_THAT(Play(veteran, CHAT_MESSAGE_LIST, {listen(nowhere)})["ChattingDataList"].Items(), IsEmpty())
                    << nowhere;

            const Seat applicant = Other(veteran, "Helian Bo");
            EXPECT_EQ(Play(applicant, MY_GUILD_INFO)["Name"], Json(guild.Name));
            EXPECT_EQ(Play(applicant, MY_GUILD_INFO)["Notice"], Json(""));
            EXPECT_EQ(Play(applicant, MY_GUILD_INFO)["GuildDiaCount"], Json(0));
            EXPECT_EQ(Code(member, GUILD_INVITE_MEMBER, {{"NickName", "Wei Zi"}}),
                      GuildInviteMemberCBData::INVITE_FAIL_INVALIDGUILD);
            EXPECT_THROW(Play(stranger, FAMILY_INFO, {{"TargetUserID", veteran.lord.ID}}), BadRequest);
            const auto strength = [](const Seat& seat) {
                return Play(seat, ARMY_BASE_ADDR_INFO, {{"WorldID", 0}})["ArmyBaseList"].Items().at(0).GetLong(
                    "UnitCount");
            };
            EXPECT_GT(strength(member), 0);
            EXPECT_EQ(strength(stranger), 0);
            for (const int64_t page : {int64_t(-1), INT64_MAX})
                EXPECT_THAT(Play(stranger, GUILD_LIST, {{"PageIndex", page}})["GuildList"].Items(), IsEmpty());
        });
}

TEST_F(BelongingsTest, WhoWaitedForAnEvolutionAndLeftIsFollowedByTheOther)
{
    static constexpr int LITTLE_DOU = 105, COMMANDER_DOU = 401;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            seat.lord.Collection[LITTLE_DOU] = 20;
            std::erase_if(seat.holding.Heroes, [](const auto& entry) { return entry.second.HeroID == LITTLE_DOU; });
            EXPECT_EQ(Finish(seat, HELMET), 0);
            EXPECT_TRUE(HasHired(seat, COMMANDER_DOU));
        });
}

TEST_F(BelongingsTest, WhoWaitsToBeHealedCanTrainAndNoMore)
{
    Begin("veteran");
    With(
        [](const Seat& town)
        {
            Hero& hurt = std::ranges::find_if(town.holding.Heroes,
                                              [&](const auto& entry)
                                              {
                                                  return entry.second.Post.Kind == PostKind::Idle &&
                                                         entry.first != town.holding.GovernorID &&
                                                         !town.holding.CorpsOf(entry.first);
                                              })
                             ->second;
            hurt.HitPoints = 0;
            EXPECT_EQ(Code(town, HERO_PATROL_DEPLOY, {{"DeployFlag", 1}, {"HeroHiredIDList", std::vector{hurt.ID}}}),
                      HeroPatrolDeployCBData::DEPLOY_FAIL_INVALIDHERO);
            EXPECT_EQ(Code(town, HERO_TRAINING_DEPLOY, {{"HiredID", hurt.ID}}), 0);
            EXPECT_EQ(hurt.Post.Kind, PostKind::Training);
        });
}
} // namespace
} // namespace LocalServer
