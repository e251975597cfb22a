// Tests of battles: who takes part, how they go, and what they cost the town.

#include "LocalServer/Realm/Fight.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Army.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/HellArmy.h"
#include "LocalServer/Realm/Wording.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class FightTest : public RealmTest
{
protected:
    // Sends these heroes to attack, and plays the battle at once.
    static bool Storm(const Seat& seat, Place place, std::initializer_list<int> heroIDs)
    {
        Grant(seat, Resource::Food, 1e7);
        seat.lord.ShrineAction = {};
        EXPECT_EQ(Send(seat, Action::Attack, place, heroIDs), 0);
        return Clash(seat, LastMarch(seat), LandAt(seat, place));
    }

    static March& LastMarch(const Seat& seat) { return seat.realm.Marches.rbegin()->second; }
};

TEST_F(FightTest, AFightGoesByTheRules)
{
    Begin("new");
    With(
        [](const Seat& seat)
        {
            const auto stack = [](ArmSectionType section, int64_t count) {
                return Fighter{
                    .UnitType = 1, .Section = section, .Count = count, .HitPoints = 100, .Attack = 20, .WallAttack = 1};
            };
            const auto fight = [&](std::vector<Fighter> attackers, std::vector<Fighter> defenders, int64_t wall = 0) {
                return Fight({{.Fighters = attackers}, {.Fighters = defenders}, wall}, seat.book.Chapter<Tactics>());
            };
            using enum ArmSectionType;
            using Result = BattleResultType;
            EXPECT_EQ(fight({stack(Infantry, 100)}, {stack(Infantry, 10)}).result, Result::GreatWin);
            EXPECT_EQ(fight({stack(Infantry, 100)}, {stack(Infantry, 60)}).result, Result::Win);
            EXPECT_EQ(fight({stack(Infantry, 100)}, {stack(Infantry, 82)}).result, Result::TacticalWin);
            EXPECT_EQ(fight({stack(Infantry, 10)}, {stack(Infantry, 100)}).result, Result::DisgracefulLose);
            EXPECT_THAT(fight({stack(Infantry, 1)}, {}, 500).rounds, IsEmpty());

            const Battle siege = fight({stack(Infantry, 1000)}, {stack(Infantry, 5)}, 1'000'000);
            EXPECT_EQ(siege.result, Result::Draw);
            EXPECT_EQ(siege.rounds.size(), 12u);
            EXPECT_THAT(siege.left.defender, ElementsAre(5));

            // 100 archers strike the infantry, which is their preferred target. 40 archers are too few to choose their
            // target, so they strike the largest stack. So does a hero. Heroes are struck only when no units are left.
            const Fighter hero{.HeroID = 105, .Section = Transport, .HitPoints = 5000, .Attack = 1},
                guard{.HeroID = 101, .Section = Infantry, .HitPoints = 5000, .Attack = 1},
                marksman{.HeroID = 301, .Section = Archery, .HitPoints = 100, .Attack = 1};
            const auto shoot = [&](int64_t archers)
            {
                const std::vector<Strike> strikes =
                    fight({stack(Archery, archers), marksman}, {guard, stack(Transport, 90), stack(Infantry, 80)})
                        .rounds[0]
                        .strikes;
                return std::tuple(strikes[0].target, strikes[0].lost, strikes[1].target);
            };
            EXPECT_EQ(shoot(100), std::tuple(2, 30, 1));
            EXPECT_EQ(shoot(40), std::tuple(1, 8, 1));

            // The duelist's skill doubles the damage of three in ten strikes. An attacker who is a much better leader
            // gets three more rounds.
            const Fighter duelist{.HeroID = 801, .HitPoints = 1000, .Attack = 10, .Feats = {{451, 0.3, 1}}};
            Sides sides{{.Leadership = 90, .Fighters = {duelist}}, {.Leadership = 60, .Fighters = {hero}}};
            const Battle duel = Fight(sides, seat.book.Chapter<Tactics>());
            EXPECT_EQ(duel.rounds.size(), 15u);
            int feats = 0;
            for (const Round& round : duel.rounds)
            {
                EXPECT_EQ(round.strikes[0].lost, round.strikes[0].feats.empty() ? 10 : 20);
                feats += !round.strikes[0].feats.empty();
            }
            EXPECT_THAT(feats, AllOf(Ge(4), Le(5)));
            for (const auto& [own, theirs] : {std::pair(60, 90), {90, 70}, {90, 0}})
            {
                sides.Attacker.Leadership = own;
                sides.Defender.Leadership = theirs;
                EXPECT_EQ(Fight(sides, seat.book.Chapter<Tactics>()).rounds.size(), 12u) << own << ", " << theirs;
            }

            const Fighter giant{.HeroID = 802, .HitPoints = 10'000, .Attack = 5000};
            EXPECT_THAT(fight({duelist, marksman}, {giant}).rounds[0].strikes, SizeIs(2))
                << "who has fallen strikes no more";
        });
}

TEST_F(FightTest, WhoWorksOrPatrolsTakesNoPartInTheDefence)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Army army = Army::Defending(seat, LandAt(seat, seat.holding.Place));
            for (const auto& [id, hero] : seat.holding.Heroes)
                if (hero.Post.IsAtHome())
                    EXPECT_EQ(std::ranges::count(army.Heroes(), &hero), hero.Post.Kind == PostKind::Idle)
                        << hero.HeroID;
        });
}

TEST_F(FightTest, WhoTakesATownByStormFindsOnlyWhatItsStorageDoesNotHideAndTheLetterTellsIt)
{
    Begin("settled");
    int64_t soldiers = 0;
    With(
        [&](const Seat& seat)
        {
            seat.holding.Shield = {};
            soldiers = TotalOf(UnitsOf(seat.holding));
            const Seat rival = Other(seat, "Dugu Xin");
            HeroOf(rival, 205).Units = {{102, 5000}, {501, 200}};
            Grant(rival, Resource::Food, 1e6);
            ASSERT_EQ(Send(rival, Action::Attack, seat.holding.Place, {205}), 0);
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [&](const Seat& seat)
        {
            const Mail& letter = LastMail(seat);
            EXPECT_LT(letter.Counts.at(MessageItemType::Wood), 0);
            EXPECT_EQ(letter.Counts.at(MessageItemType::ArmUnit), -soldiers);
            EXPECT_EQ(letter.Body.back().FormatID, int64_t(Says::Wounded));
            EXPECT_GE(AmountOf(seat, Resource::Wood), double(ProtectedAmount(seat)));
            EXPECT_GT(ProtectedAmount(seat), 0);
            EXPECT_GT(TotalOf(seat.holding.Wounded), soldiers / 3);
            // The server plays this rival. It creates new units for each of his attacks. Those that fall are lost, and
            // don't come home wounded.
            EXPECT_LT(TotalOf(Other(seat, "Dugu Xin").holding.Wounded), 10);
        });
}

TEST_F(FightTest, AnAttackerAlsoTakesOfTheTradeProfitButNoMoreThanTheTownWarnsOf)
{
    Begin("veteran");
    int64_t before = 0, atRisk = 0;
    With(
        [&](const Seat& seat)
        {
            const Seat rival = Other(seat, "Dugu Xin");
            rival.holding.Units.clear();
            before = rival.lord.TradeGold = 10 * ProtectedAmount(rival);
            atRisk = ExposedTradeGold(rival);
            ASSERT_EQ(Send(seat, Action::Attack, rival.holding.Place, {801, 701, 602, 704}), 0);
        });
    Skip(TimeSpan::FromHours(3));
    With([&](const Seat& seat)
         { EXPECT_THAT(before - Other(seat, "Dugu Xin").lord.TradeGold, AllOf(Gt(0), Le(atRisk))); });
}

TEST_F(FightTest, RobbersTakeWhatLiesOpenAsFarAsTheyCanCarryItAndFirstOutOfTheTradePost)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Seat rival = Other(seat, "Dugu Xin");
            rival.holding.Units.clear();
            for (auto& [id, hero] : rival.holding.Heroes)
                hero.HitPoints = 0;
            const int64_t hidden = ProtectedAmount(rival);
            const auto keep = [&](Resource resource, int64_t count)
            { Grant(rival, resource, double(count) - AmountOf(rival, resource)); };
            keep(Resource::Gold, hidden + 300);
            keep(Resource::Food, hidden + 1000);
            keep(Resource::Wood, hidden - 50);
            keep(Resource::Iron, hidden);
            rival.lord.TradeGold = 1'000'000;
            rival.lord.TradeGold -= ExposedTradeGold(rival) - 500;
            const int64_t profit = rival.lord.TradeGold;

            EXPECT_TRUE(Storm(seat, rival.holding.Place, {105}));
            const Price first = LastMarch(seat).Load;
            EXPECT_THAT(first.at(Resource::Gold), AllOf(Gt(0), Lt(500)));
            EXPECT_EQ(rival.lord.TradeGold, profit - first.at(Resource::Gold));
            EXPECT_EQ(AmountOf(rival, Resource::Gold), hidden + 300);

            HeroOf(seat, 701).Units = {{702, 10}};
            EXPECT_TRUE(Storm(seat, rival.holding.Place, {701}));
            const Price rest = LastMarch(seat).Load;
            EXPECT_EQ(first.at(Resource::Gold) + rest.at(Resource::Gold), 300 + 500);
            EXPECT_EQ(first.at(Resource::Food) + rest.at(Resource::Food), 1000);
            EXPECT_EQ(SumOf(rest), rest.at(Resource::Gold) + rest.at(Resource::Food));
            EXPECT_EQ(rival.lord.TradeGold, profit - 500);
            EXPECT_EQ(AmountOf(rival, Resource::Gold), hidden);
            EXPECT_EQ(AmountOf(rival, Resource::Wood), hidden - 50);

            March& full = LastMarch(seat);
            const int64_t room = JourneyOf(seat, HeroesOf(seat, full), full.To).capacity;
            full.Load = {{Resource::Iron, room}};
            EXPECT_TRUE(Clash(seat, full, LandAt(seat, full.To)));
            EXPECT_EQ(full.Load.at(Resource::Iron), room) << "there is nothing more, nor room for it";
        });
}

TEST_F(FightTest, ACampIsNoFortressAndHidesAnItemOnlyWithLuck)
{
    Begin("settled");
    Server().Change([](Conditions& conditions) { conditions.luck = 0.999; });
    With(
        [](const Seat& seat)
        {
            constexpr Place CAMP{103, 38}, FORTRESS{103, 39};
            constexpr int BEAT_A_FORTRESS = 203;
            QuestLog& log = RenewQuests(seat);
            Mission& mission = Offer(seat, log, BEAT_A_FORTRESS, 1);
            TakeMission(seat, log, mission);
            for (const Place place : {CAMP, FORTRESS})
            {
                Hero& captain = HeroOf(seat, 203);
                captain.Post = {};
                captain.Units = {{204, 10'000}};
                EXPECT_TRUE(Storm(seat, place, {captain.HeroID}));
                EXPECT_EQ(LastMail(seat).Counts.contains(MessageItemType::HeroItem), place == FORTRESS);
                EXPECT_EQ(StateOf(seat, mission),
                          place == FORTRESS ? QuestProgressType::Reward : QuestProgressType::Ordered);
            }
        });
}

TEST_F(FightTest, WhoTakesAVillageHasItThoughItIsALeagueMates)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const std::vector<Holding*> own = seat.realm.HoldingsOf(seat.lord);
            Holding& village = **std::ranges::find_if(own, &Holding::IsVillage);
            const Place place = village.Place;
            village.Units = {{101, 1}};
            const Seat mate = Other(seat, "Lady Mei");
            Hero& captain = HeroOf(mate, 205);
            captain.Units = {{101, 100}};
            EXPECT_TRUE(Storm(mate, place, {205}));
            const Holding* taken = LandAt(seat, place).holding;
            ASSERT_TRUE(taken);
            EXPECT_EQ(taken->OwnerID, mate.lord.ID);
            EXPECT_TRUE(mate.holding.Heroes.contains(captain.ID)) << "nobody governs there";
        });
}

TEST_F(FightTest, WhoHoldsHisPalaceHasItsWoundedAndWhoLosesItAlsoLosesItsOpenStores)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Seat palace = Palace(seat), rival = Other(seat, "Murong Ba");
            const Place place = palace.holding.Place;
            const int64_t theirs = GuildOf(rival)->ID;
            Conclude(seat, *GuildOf(seat), *GuildOf(rival), GuildDiplomacyStatus::War);
            palace.holding.Units = {{104, 2000}};
            Hero& general = HeroOf(rival, 706);
            general.Units = {{104, 500}, {504, 200}};
            EXPECT_FALSE(Storm(rival, place, {706}));
            EXPECT_GT(TotalOf(palace.holding.Wounded), 0);
            EXPECT_THAT(TreatyBetween(seat, GuildOf(seat)->ID, theirs)->BeatenIDs, ElementsAre(theirs));

            general.Units = {{204, 20'000}, {504, 200}};
            general.HitPoints = 500;
            general.Post = {};
            const auto food = int64_t(AmountOf(palace, Resource::Food));
            EXPECT_TRUE(Storm(rival, place, {706}));
            EXPECT_GT(LastMarch(seat).Load[Resource::Gold], 0);
            EXPECT_EQ(LastMail(seat).Counts.at(MessageItemType::Food), -food) << "the loot, and what was left behind";
            Holding* lost = LandAt(seat, place).holding;
            ASSERT_TRUE(lost);
            EXPECT_EQ(lost->GovernorID, general.ID) << "who came alone";
        });
}

TEST_F(FightTest, TheYellowTurbansBarOnlyTheWayToAFarPalaceThatSomebodyHolds)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            constexpr Place FAR_TOWN{110, 10};
            FoundHolding(seat, Other(seat, "Dugu Xin").lord, KingdomLandType::Territory, FAR_TOWN, "");
            for (const auto& [place, heroID] :
                 {std::pair(Place{100, SHRINE_LAND}, 801), {Place{110, SHRINE_LAND}, 701}, {FAR_TOWN, 602}})
            {
                HeroOf(seat, heroID).Units = {{204, 50'000}};
                seat.realm.Mailboxes.erase(seat.lord.ID);
                EXPECT_TRUE(Storm(seat, place, {heroID}));
                EXPECT_THAT(seat.realm.Mailboxes.at(seat.lord.ID).Mails, SizeIs(1)) << "one battle at " << place.Key();
            }
        });
}

TEST_F(FightTest, AReportTellsOfNoExperienceThatNobodyGained)
{
    Begin("settled");
    for (const bool isLocked : {false, true})
    {
        With(
            [=](const Seat& seat)
            {
                Grant(seat, Resource::Food, 1e6);
                HeroOf(seat, 203).IsExperienceLocked = isLocked;
                HeroOf(seat, 203).Units = {{204, 1000}};
                ASSERT_EQ(Send(seat, Action::Attack, {103, 21}, {203}), 0);
            });
        Skip(TimeSpan::FromDays(1));
        With([=](const Seat& seat) { EXPECT_EQ(LastMail(seat).Counts.at(MessageItemType::Exp) == 0, isLocked); });
    }
}

TEST_F(FightTest, OnlyWhoTakesLootReadsThatWordOverAVictory)
{
    using enum MessageImageType;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Seat rival = Other(seat, "Dugu Xin");
            const auto storm = [&](int64_t soldiers)
            {
                for (auto& [id, hero] : seat.holding.Heroes)
                    hero.HitPoints = 0;
                seat.holding.Units = {{102, 1000}};
                seat.holding.Shield = {};
                HeroOf(rival, 205).Units = {{102, soldiers}};
                HeroOf(rival, 205).Post = {};
                Storm(rival, seat.holding.Place, {205});
                return std::pair(LastMail(rival).Image, LastMail(seat).Image);
            };
            // In these battles, the winner sees the picture `BattleWin` if he gets loot, and `BattleTacticalWin` if
            // not. A defender never gets loot.
            EXPECT_EQ(storm(900), std::pair(BattleLose, BattleTacticalWin));
            EXPECT_EQ(storm(2400), std::pair(BattleWin, BattleLose));
            for (auto& [resource, stock] : seat.holding.Stocks)
                stock.Count = 0;
            seat.lord.TradeGold = 0;
            EXPECT_EQ(storm(2400), std::pair(BattleTacticalWin, BattleLose)) << "there was nothing left to take";
        });
}

TEST_F(FightTest, ATownWithoutDefendersIsAVictoryForOneAndADefeatForTheOther)
{
    static constexpr int64_t WON = -2, LOST = -3;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            seat.holding.Shield = {};
            seat.holding.Units.clear();
            seat.holding.Drills.clear();
            for (auto& [id, hero] : seat.holding.Heroes)
            {
                hero.Units.clear();
                hero.HitPoints = 0;
            }
            const Seat rival = Other(seat, "Dugu Xin");
            Grant(rival, Resource::Food, 1e6);
            ASSERT_EQ(Send(rival, Action::Attack, seat.holding.Place, {205}), 0);
        });
    Skip(TimeSpan::FromHours(1));
    With(
        [](const Seat& seat)
        {
            const auto log = [](const Seat& reader) {
                return Play(reader, MESSAGE_DETAIL_INFO, {{"MessageID", LastMail(reader).ID}}).GetLong("LogID");
            };
            EXPECT_EQ(log(Other(seat, "Dugu Xin")), WON);
            EXPECT_EQ(log(seat), LOST);
        });
}

TEST_F(FightTest, TheYellowTurbansSpareWhoeverHasTakenThePalaceMeanwhile)
{
    static constexpr Place PALACE{100, SHRINE_LAND};
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            ASSERT_EQ(Code(seat, KINGDOM_ACTION_CALL, {{"KingdomID", 100}, {"KingdomLandID", SHRINE_LAND}}), 0);
            HeroOf(seat, 801).Units = {{204, 20'000}, {502, 900}};
            Grant(seat, Resource::Food, 1e7);
            ASSERT_EQ(Send(seat, Action::Attack, PALACE, {701, 801}), 0);
            seat.realm.Marches.rbegin()->second.Leg.Seconds = 60;
        });
    Skip(TimeSpan::FromMinutes(2));
    With(
        [](const Seat& seat)
        {
            const Json army = seat.realm.HellArmies.begin()->first;
            EXPECT_THAT(Play(seat, KINGDOM_ACTION_LIST).GetList("EnemyActionIDList"), Not(Contains(army)));
        });
    Skip(TimeSpan::FromHours(2));
    With(
        [](const Seat& seat)
        {
            EXPECT_THAT(seat.realm.HellArmies, IsEmpty());
            const Holding* palace = LandAt(seat, PALACE).holding;
            EXPECT_TRUE(palace && palace->OwnerID == seat.lord.ID);
            EXPECT_EQ(
                std::ranges::count(LastMail(Other(seat, "Murong Ba")).Body, int64_t(Says::Wounded), &Phrase::FormatID),
                0)
                << "they are lost with his palace";
        });
}

TEST_F(FightTest, TheYellowTurbansSpareThePalaceOfALeagueThatHasSurrenderedToTheirCallersMeanwhile)
{
    static constexpr Place PALACE{100, SHRINE_LAND};
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            ASSERT_EQ(Code(seat, KINGDOM_ACTION_CALL, {{"KingdomID", 100}, {"KingdomLandID", SHRINE_LAND}}), 0);
            LandAt(seat, PALACE).holding->Units = {{101, 10}};
            Conclude(seat, *GuildOf(seat), *GuildOf(Other(seat, "Murong Ba")), GuildDiplomacyStatus::Dependency);
        });
    Skip(TimeSpan::FromHours(2));
    With(
        [](const Seat& seat)
        {
            EXPECT_THAT(seat.realm.HellArmies, IsEmpty());
            const Holding* palace = LandAt(seat, PALACE).holding;
            ASSERT_TRUE(palace);
            EXPECT_EQ(TotalOf(palace->Units), 10);
        });
}

TEST_F(FightTest, TheYellowTurbansCanBeCalledAnewAgainstThePalacesNextLord)
{
    static constexpr Place PALACE{100, SHRINE_LAND};
    const auto call = [](const Seat& seat)
    {
        for (const Resource resource : {Resource::Diamond, Resource::Reputation})
            Grant(seat, resource, 10'000);
        return Code(seat, KINGDOM_ACTION_CALL, {{"KingdomID", 100}, {"KingdomLandID", SHRINE_LAND}});
    };
    Begin("veteran");
    With([&](const Seat& seat) { EXPECT_EQ(call(seat), 0); });
    Skip(TimeSpan::FromMinutes(1));
    With(
        [&](const Seat& seat)
        {
            EXPECT_NE(call(seat), 0);
            LandAt(seat, PALACE).holding->Occupied = seat.now;
            EXPECT_EQ(call(seat), 0);
        });
}

TEST_F(FightTest, TheLootOfAnArmyBaseIsTheFoodThatItThenHas)
{
    static constexpr Place BASE{BasesOf(0), 7};
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Grant(seat, Resource::Food, 1e7);
            HeroOf(seat, 801).Units = {{204, 3000}};
            std::vector<int64_t> corps = {HeroOf(seat, 801).ID};
            for (const auto& [position, hiredID] : seat.holding.CorpsOf(corps[0])->Positions)
                corps.push_back(hiredID);
            ASSERT_EQ(CodeIn(*Rules::Play(seat, ARMY_BASE_ACTION_START, MarchRequest(Action::BaseAttack, BASE, corps))),
                      0);
        });
    Skip(TimeSpan::FromHours(12));
    With(
        [](const Seat& seat)
        {
            Holding* base = LandAt(seat, BASE).holding;
            ASSERT_TRUE(base && base->OwnerID == seat.lord.ID);
            for (const auto& [id, mail] : seat.realm.Mailboxes.at(seat.lord.ID).Mails)
                if (mail.Battle && mail.Battle->Defender.LandType == base->Kind)
                {
                    EXPECT_EQ(mail.Counts.at(MessageItemType::Food), AmountOf(seat.At(*base), Resource::Food));
                    EXPECT_FALSE(mail.Counts.contains(MessageItemType::Wood));
                }
        });
}

TEST_F(FightTest, TheReportOfALostAssaultTellsWhatWasLeftOfTheRampart)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Holding& town = Other(seat, "Dugu Xin").holding;
            town.Units = {{102, 100'000}};
            ASSERT_FALSE(Storm(seat, town.Place, {702}));
            const Mail& report = LastMail(seat);
            const int64_t wall = report.Battle->Wall;
            ASSERT_EQ(report.Body.at(2).FormatID, int64_t(Says::WallHeld));
            EXPECT_THAT(report.Body.at(2).Value, EndsWith(Figure(wall)));
            EXPECT_THAT(report.Body.at(2).Value, Not(StartsWith(Figure(wall)))) << "they have struck it";
        });
}

TEST_F(FightTest, TheReportOfALostPalaceTellsWhatElseIsLostWithIt)
{
    Begin("veteran");
    Skip(TimeSpan::FromDays(1)); // all the lord's armies are back
    Place palace;
    const auto attackWith = [&](const Units& turbans)
    {
        With(
            [&](const Seat& seat)
            {
                Holding& shrine = Palace(seat).holding;
                palace = shrine.Place;
                seat.realm.HellArmies.clear();
                CallHellArmy(seat, shrine);
                seat.realm.HellArmies.begin()->second.Units = turbans;
            });
        Skip(TimeSpan::FromHours(1));
    };
    const auto reportTo = [](const Seat& seat) -> const Mail&
    {
        const auto& mails = seat.realm.Mailboxes.at(seat.lord.ID).Mails;
        return std::find_if(mails.rbegin(), mails.rend(),
                            [](const auto& entry) { return entry.second.Battle.has_value(); })
            ->second;
    };
    const auto tellsOf = [&](const Seat& seat, Says loss)
    { return std::ranges::count(reportTo(seat).Body, int64_t(loss), &Phrase::FormatID) > 0; };
    attackWith({{504, 200}, {106, 1000}});
    With(
        [&](const Seat& seat)
        {
            ASSERT_TRUE(LandAt(seat, palace).holding);
            EXPECT_GT(TotalOf(LandAt(seat, palace).holding->Wounded), 0);
            EXPECT_TRUE(tellsOf(seat, Says::Wounded));
            EXPECT_FALSE(tellsOf(seat, Says::WoundedLost));
            EXPECT_FALSE(reportTo(seat).Counts.contains(MessageItemType::Gold));

            const Seat shrine = Palace(seat);
            for (const Resource resource : CARGO)
                shrine.holding.Stocks.at(resource).Count = 5000;
            shrine.holding.Drills[105] = {400, Task::From(seat.now, 7200)};
            Kingdom& city = seat.realm.Kingdoms[palace.KingdomID];
            city.TaxRate = 0;
            city.Taxes = {{NeighborsOf(shrine).front()->ID, 700}};
        });
    attackWith({{504, 20'000}});
    With(
        [&](const Seat& seat)
        {
            ASSERT_FALSE(LandAt(seat, palace).holding);
            EXPECT_FALSE(tellsOf(seat, Says::Wounded));
            EXPECT_TRUE(tellsOf(seat, Says::WoundedLost)) << "those of the battle before";
            EXPECT_TRUE(tellsOf(seat, Says::RecruitsLost));
            EXPECT_EQ(reportTo(seat).Counts.at(MessageItemType::Gold), -5700) << "with the taxes";
            EXPECT_EQ(reportTo(seat).Counts.at(MessageItemType::Iron), -5000);
        });
}
} // namespace
} // namespace LocalServer
