// Tests how long a diligent player needs to reach everything in the game. Three times a day, the test gives the orders
// that such a player would give. It plays a month, or a year with JADE_DAYS=365, and prints when each goal was reached.

#include "LocalServer/Acts/Story.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "Tests/Support/Housekeeping.h"
#include "Tests/Support/ServerTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using namespace HeaderIDs;

constexpr size_t FIGHTERS = 5;

// The fighting strength of these soldiers, without heroes and other bonuses.
double MightOf(const Book& book, const Units& units)
{
    double might = 0;
    for (const auto& [type, count] : units)
    {
        const UnitRow& row = Get(book.units, type);
        might += double(count) * std::sqrt(double(row.HitPoint) * row.AttackUnitPoint);
    }
    return might;
}

// The town's heroes who have hit points left and no task, the strongest first. The governor is left out.
std::vector<Hero*> IdleHeroes(const Seat& seat)
{
    std::vector<Hero*> heroes;
    for (auto& [id, hero] : seat.holding.Heroes)
        if (id != seat.holding.GovernorID && hero.Post.Kind == PostKind::Idle && hero.HitPoints > 0)
            heroes.push_back(&hero);
    std::ranges::stable_sort(heroes, std::greater(), [](const Hero* hero) { return hero->Level; });
    return heroes;
}

class YearTest : public ServerTest
{
protected:
    // Plays this many days, with three visits a day.
    void Live(int days);

    // The day on which each goal was first reached. The key names the goal, such as "VIP level 5".
    std::map<std::string, int> m_Reached;

private:
    void LookIn(const Seat& seat);
    void UseItems(const Seat& seat);
    void TakeStock(const Seat& seat);

    int m_Day = 0;
    std::set<int> m_Pieces;
};

void ReadLetters(const Seat& seat)
{
    std::map<int64_t, Mail>& mails = seat.realm.Mailboxes[seat.lord.ID].Mails;
    for (const auto& [id, mail] : std::map(mails))
        if (mail.Gifts.empty() || Order(seat, MESSAGE_GIFT, "GiftResCode", {{"MessageID", id}}) ||
            Order(seat, MESSAGE_GIFT_RESELL, "ResellResCode", {{"MessageID", id}}))
            mails.erase(id);
}

void FollowQuests(const Seat& seat)
{
    for (const auto& [id, offered] : std::map(RenewQuests(seat).Missions))
    {
        QuestLog& log = RenewQuests(seat);
        Mission* mission = Find(log.Missions, id);
        if (!mission || QuestOf(seat.book, *mission).DailyQuestType == DailyQuestType::Merchant)
            continue;
        if (mission->Progress == QuestProgressType::New)
        {
            PassStory(seat, log, *mission);
            Order(seat, QUEST_PROG_ORDER, "QuestResCode",
                  {{"OrderedID", id}, {"ProgressType", int(QuestProgressType::Ordered)}});
        }
        Order(seat, QUEST_PROG_END, "QuestResCode", {{"OrderedID", id}});
    }
}

// Hires the heroes on offer. If the lord has no place for a hero, the hero is only added to the collection.
void Recruit(const Seat& seat)
{
    // If new heroes are due, they come only when somebody asks for the list.
    Rules::Play(seat, TEMPLE_HERO_LIST, Json::Object());
    do
        for (const int heroID : std::vector(seat.holding.TempleOffers))
            for (const int hireType : {0, 1})
                if (Order(seat, HIRE_TEMPLE_HERO, "HireResCode", {{"HeroID", heroID}, {"HireType", hireType}}))
                    break;
    while (Order(seat, UPDATE_TEMPLE_LIST, "TempleHeroResCode", {{"UpdateType", int(TempleUpdateType::FreeUpdate)}}));
}

void Study(const Seat& seat)
{
    for (const auto& [type, row] : seat.book.arts)
        Order(seat, START_RESEARCH, "ResearchResCode", {{"TechType", int(type)}});
}

// Whether the hero can turn into another hero, but has yet to reach the level for it.
bool IsPromising(const Seat& seat, const Hero& hero)
{
    return Get(seat.book.heroes, hero.HeroID).EvolveQuestID != -1 && !hero.MayEvolve;
}

// All idle heroes except the promising ones, who must still be trained.
std::vector<Hero*> HeroesToSpare(const Seat& seat)
{
    std::vector<Hero*> heroes = IdleHeroes(seat);
    std::erase_if(heroes, [&](const Hero* hero) { return IsPromising(seat, *hero); });
    return heroes;
}

// Trains a promising hero, or the strongest one if there is none.
void TrainHeroes(const Seat& seat)
{
    const std::vector<Hero*> heroes = IdleHeroes(seat);
    if (heroes.empty())
        return;
    const auto promising = std::ranges::find_if(heroes, [&](const Hero* hero) { return IsPromising(seat, *hero); });
    const Hero& pupil = promising == heroes.end() ? *heroes.front() : **promising;
    while (Order(seat, HERO_DRILL, "DrillResCode", {{"HiredID", pupil.ID}, {"HeroDrillCount", 1}}))
    {
    }
    Order(seat, ADD_EVOLVE_QUEST_FOR_HERO, "EvolveQuestResCode", {{"HiredID", pupil.ID}});
}

// Sends the three weakest idle heroes on patrol. The strongest are kept free for attacks.
void Patrol(const Seat& seat)
{
    constexpr size_t PATROL = 3;
    const std::vector<Hero*> heroes = IdleHeroes(seat);
    std::vector<int64_t> ids;
    for (size_t i = FIGHTERS; i < heroes.size() && ids.size() < PATROL; ++i)
        ids.push_back(heroes[heroes.size() - 1 - ids.size()]->ID);
    if (ids.size() == PATROL)
        Order(seat, HERO_PATROL_DEPLOY, "DeployResCode", {{"DeployFlag", 1}, {"HeroHiredIDList", ids}});
}

// Chooses a land to attack whose guards have less than half of our might. Villages and shrines come first, since they
// can be kept. Among equals, the land with the strongest guards is chosen.
std::optional<Land> TargetFor(const Seat& seat, double might)
{
    std::optional<Land> target;
    std::pair<bool, double> best;
    const bool hasPalace = EstateOf(seat, seat.lord).shrines > 0;
    for (int address = 0; address < KINGDOMS_IN_A_WORLD; ++address)
        for (int index = 0; index < LANDS_IN_A_KINGDOM; ++index)
        {
            const int64_t kingdomID = KingdomID(WorldOf(seat.holding.Place.KingdomID), address);
            // Only shrines are worth a march to another kingdom.
            if (index != SHRINE_LAND && kingdomID != seat.holding.Place.KingdomID)
                break;
            const Land land = LandAt(seat, {kingdomID, index});
            const double guards = MightOf(seat.book, WildsOf(seat.book, land).units);
            const std::pair worth(land.IsVillage() || land.type == KingdomLandType::Shrine, guards);
            if (!land.holding && guards * 2 < might && worth > best &&
                !(hasPalace && land.type == KingdomLandType::Shrine) &&
                !ObstacleAt(seat, KingdomActionType::Attack, land))
            {
                best = worth;
                target = land;
            }
        }
    return target;
}

// Gives the hero just enough soldiers to reach this might. The strongest types come first, since fewer soldiers need
// less food on the march.
void GiveSoldiers(const Seat& seat, const Hero& hero, double might)
{
    std::multimap<double, int> byMight;
    for (const auto& [type, count] : seat.holding.Units)
        byMight.emplace(-MightOf(seat.book, {{type, 1}}), type);
    Json units = Json::List();
    for (const auto& [minusMight, type] : byMight)
        if (might > 0)
        {
            const int64_t count = std::min(int64_t(might / -minusMight) + 1, seat.holding.Units.at(type));
            units.Add(Json::Object({{"UnitType", type}, {"UnitCount", count}}));
            might += double(count) * minusMight;
        }
    Order(seat, DEPLOY_HERO_ARMUNIT_LIST, "DeployResCode", {{"HiredID", hero.ID}, {"ArmUnitList", units}});
}

void Campaign(const Seat& seat)
{
    const std::vector<Hero*> heroes = HeroesToSpare(seat);
    for (size_t i = 0; i < std::min(heroes.size(), FIGHTERS); ++i)
        if (const std::optional<Land> target = TargetFor(seat, MightOf(seat.book, seat.holding.Units)))
        {
            GiveSoldiers(seat, *heroes[i], 2 * MightOf(seat.book, WildsOf(seat.book, *target).units));
            Rules::Play(seat, KINGDOM_ACTION_START,
                        MarchRequest(KingdomActionType::Attack, target->place, {heroes[i]->ID}));
        }
}

// Merges the weakest heroes into the strongest, so that there is room for new ones.
void MakeRoom(const Seat& seat)
{
    std::vector<Hero*> heroes = HeroesToSpare(seat);
    for (; HiredCount(seat) + 2 > HiringLimit(seat) && heroes.size() > FIGHTERS; heroes.pop_back())
        Order(seat, UNION_TERRITORY_HERO, "UnionResCode",
              {{"TargetHiredID", heroes.front()->ID}, {"UnionHiredIDList", std::vector{heroes.back()->ID}}});
}

// Buys a ticket that brings new heroes. Then buys builders, scholars or drillmasters if the lord lacks any of them. If
// he lacks none, buys the scarcest resource.
void Shop(const Seat& seat)
{
    const auto buy = [&](int id)
    {
        return Order(seat, SHOPITEM_BUY, "BuyItemResCode",
                     {{"ShopItemID", id}, {"StringValue", ""}, {"ExtensionCount", -1}, {"TerritoryID", NONE}});
    };
    buy(402); // the ticket for new heroes
    for (const int line : {312, 314, 316})
        if (BoostCount(seat, Get(seat.book.shop, line).ItemType) < 1)
            return void(buy(line));
    const std::map<double, int> packs = {{AmountOf(seat, Resource::Gold), 103},
                                         {AmountOf(seat, Resource::Food), 113},
                                         {AmountOf(seat, Resource::Wood), 123},
                                         {AmountOf(seat, Resource::Iron), 133}};
    buy(packs.begin()->second);
}

// Once there are enough soldiers, one corps takes and holds an army base beside the capital, and a second corps attacks
// the capital from there.
void MarchOnCapital(const Seat& seat)
{
    using enum KingdomActionType;
    const Place capital = CapitalOf(seat.book, WorldOf(seat.holding.Place.KingdomID));
    const double guards = MightOf(seat.book, WildsOf(seat.book, WildLandAt(seat, capital)).units);
    const auto march = [](const Seat& from, KingdomActionType type, Place target, const Hero& hero)
    {
        Json request = MarchRequest(type, target, {hero.ID});
        // A corps that moves to the base takes food along, for its later attack on the capital.
        request["FoodCount"] = type == BaseMoving ? 120'000 : 0;
        Rules::Play(from, ARMY_BASE_ACTION_START, request);
    };
    if (LandAt(seat, capital).holding || !GuildOf(seat))
        return;
    Place beside;
    for (const auto& [place, row] : BaseRows(seat.book))
        if (row.LandType == KingdomLandType::ArmyBaseLand && HasRoute(seat.book, place, capital))
            beside = place;
    Holding* base = LandAt(seat, beside).holding;
    if (base)
        for (const Hero* hero : HeroesAt(seat, PostKind::Base, base->ID))
            if (hero->ID != base->GovernorID)
                return march(seat.At(*base), BaseAttack, capital, *hero);
    const std::vector<Hero*> heroes = HeroesToSpare(seat);
    if (heroes.empty() || MightOf(seat.book, seat.holding.Units) < guards * 2.2)
        return;
    Order(seat, HERO_CORPS_ASSIGN, "AssignResCode",
          {{"CorpsID", NONE},
           {"MasterHiredID", heroes.front()->ID},
           {"CorpsFlagID", seat.holding.Corps.size()},
           {"FormationID", int(HeroFormation::NoFormation)},
           {"PositionList", Json::List()}});
    GiveSoldiers(seat, *heroes.front(), base ? 2 * guards : 1e5);
    march(seat, base ? BaseMoving : BaseAttack, beside, *heroes.front());
}

// Takes all items from the heroes at home, and puts them into the storage.
void EmptyBags(const Seat& seat)
{
    for (auto& [id, hero] : seat.holding.Heroes)
        if (hero.Post.IsAtHome())
            for (const Item& item : std::exchange(hero.Items, {}))
                GrantItem(seat, item.ItemID, item.Count);
}

// Uses all items. Pieces of equipment are noted in `m_Pieces`, and then broken up.
void YearTest::UseItems(const Seat& seat)
{
    constexpr int BLACK_STONE = 3002, ASKED_FOR_BY_A_QUEST = 3;
    const int store = int(ItemStoreType::Storage);
    for (const Item& item : std::vector(seat.holding.Items))
        if (Get(seat.book.items, item.ItemID).ItemCategory == GLEnum::ItemCategory::Equipment)
        {
            m_Pieces.insert(item.ItemID);
            Order(seat, HERO_ITEM_BREAK, "BreakResCode",
                  {{"HiredID", NONE}, {"BreakType", store}, {"ItemGainedIDList", std::vector{item.ID}}});
        }
        else
            for (int left = item.Count - (item.ItemID == BLACK_STONE ? ASKED_FOR_BY_A_QUEST : 0); left > 0; --left)
                Order(seat, HERO_ITEM_CONSUME, "ConsumeResCode",
                      {{"HiredID", NONE}, {"ConsumeType", store}, {"ItemGainedID", item.ID}, {"ItemCount", 1}});
}

void YearTest::LookIn(const Seat& seat)
{
    constexpr int MOST_SOLDIERS = 20'000;
    Order(seat, LOGIN_EVENT_INFO, "InfoResCode");
    Order(seat, TERRITORY_REPORT, "ReportResCode");
    ReadLetters(seat);
    FollowQuests(seat);
    EmptyBags(seat);
    UseItems(seat);
    Trade(seat);
    HealAll(seat);
    MakeRoom(seat);
    Shop(seat);
    Recruit(seat);
    Study(seat);
    GrowTown(seat);
    GrowTown(seat);
    if (TotalOf(seat.holding.Units) < MOST_SOLDIERS)
        Drill(seat, 400);
    Drill(seat, 40);
    TrainHeroes(seat);
    Patrol(seat);
    if (!GuildOf(seat))
        Order(seat, GUILD_CREATE, "CreateResCode", {{"GuildName", "Diligence"}, {"Description", ""}, {"MarkID", 49}});
    for (const Hero* hero : IdleHeroes(seat))
        Order(seat, RELEASE_HERO_ARMUNIT, "ReleaseResCode", {{"HiredID", hero->ID}});
    MarchOnCapital(seat);
    Campaign(seat);
}

void YearTest::TakeStock(const Seat& seat)
{
    const auto reach = [&](const std::string& what) { m_Reached.emplace(what, m_Day); };
    const auto count = [&](const std::string& what, int64_t reached, std::initializer_list<int64_t> steps)
    {
        for (const int64_t step : steps)
            if (reached >= step)
                reach(what + " " + std::to_string(step));
    };
    int level = 0, grade = 0;
    for (const auto& [heroID, highest] : seat.lord.Collection)
    {
        level = std::max(level, highest);
        grade = std::max(grade, Get(seat.book.heroes, heroID).Grade);
    }
    count("champion's level", level, {25, 30, 40, 50, 75, 100});
    count("champion's stars", grade, {5, 8, 9, 10});
    // Four heroes join only in the story, which is not played here.
    count("champions met", std::ssize(seat.lord.Collection), {20, 40, std::ssize(seat.book.heroes) - 4});
    count("pieces of equipment", std::ssize(m_Pieces), {20, 40, 60, 75, 80});
    count("VIP level",
          std::ranges::count_if(seat.book.vipLevels, [&](const auto& vip)
                                { return vip.first <= CountOf(seat.lord.Purse, Resource::VIPPoint); }) -
              1,
          {1, 3, 5, 7, 8, 9, 10});
    count("repute", CountOf(seat.lord.Purse, Resource::Reputation), {100, 1000, 5000});
    count("soldiers", TotalOf(UnitsOf(seat.holding)), {1000, 10'000});
    count("buildings at the top",
          std::ranges::count_if(seat.holding.Slots,
                                [&](const Slot& slot)
                                {
                                    const BuildingRow* row = Find(seat.book.buildings, slot.Building);
                                    return row && slot.FinishedLevel() == row->MaxLevel;
                                }),
          {1, std::ssize(seat.holding.Slots)});
    count("arts at the top",
          std::ranges::count_if(seat.lord.Arts, [&](const auto& art)
                                { return art.second.FinishedLevel() == Get(seat.book.arts, art.first).MaxLevel; }),
          {20, std::ssize(seat.book.arts)});
    for (const Holding* holding : seat.realm.HoldingsOf(seat.lord))
        reach("holds a " + NameOf(holding->Kind));
    for (const auto& [id, mission] : RenewQuests(seat).Missions)
        if (mission.Progress == QuestProgressType::Finish)
            reach("quest " + std::to_string(mission.QuestID) + "." + std::to_string(mission.MissionID));
}

void YearTest::Live(int days)
{
    StartAs("settled");
    for (m_Day = 1; m_Day <= days; ++m_Day)
    {
        LogInAsGuest();
        for (const double hours : {5.0, 5.0, 14.0})
        {
            Server().WithLord(
                [&](const Seat& seat)
                {
                    LookIn(seat);
                    TakeStock(seat);
                });
            Skip(TimeSpan::FromHours(hours));
        }
    }
}

TEST_F(YearTest, BringsADiligentLordAllThatTheGameHas)
{
    // The day by which each thing must be reached, with some days to spare.
    const std::pair<const char*, int> CONTENT[] = {{"champion's level 30", 30},
                                                   {"champion's level 50", 30},
                                                   {"champion's level 100", 180},
                                                   {"champion's stars 8", 90},
                                                   {"champion's stars 10", 120},
                                                   {"champions met 56", 365},
                                                   {"pieces of equipment 20", 30},
                                                   {"pieces of equipment 60", 120},
                                                   {"pieces of equipment 80", 365},
                                                   {"VIP level 5", 30},
                                                   {"VIP level 10", 365},
                                                   {"repute 5000", 120},
                                                   {"buildings at the top 12", 120},
                                                   {"arts at the top 44", 120},
                                                   {"holds a FarmVil", 30},
                                                   {"holds a Shrine", 120},
                                                   {"holds a ArmyBaseCapital", 180},
                                                   {"quest 203.1", 30},
                                                   {"quest 403.1", 365},
                                                   {"quest 801.3", 120},
                                                   {"quest 802.3", 180},
                                                   {"quest 803.3", 365},
                                                   {"quest 804.3", 180}};
    Live(DaysToPlay());
    std::multimap<int, std::string> byDay;
    for (const auto& [what, day] : m_Reached)
        byDay.emplace(day, what);
    for (const auto& [day, what] : byDay)
        std::cout << "day " << day << ": " << what << "\n";
    for (const auto& [what, day] : CONTENT)
        if (day <= DaysToPlay())
            EXPECT_TRUE(m_Reached.contains(what) && m_Reached.at(what) <= day) << what;
}
} // namespace
} // namespace LocalServer
