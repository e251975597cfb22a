// Requests about lands, marches and palaces that the server must refuse, including some that no honest client sends.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Realm/HellArmy.h"
#include "Project/Data/GLEnum/Application.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Network/Http/Protocol/Marches.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Network/Http/Protocol/Territory.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
constexpr int GOVERNOR = 902, LEADER = 801, WORKER = 603, AWAY = 706, FREE = 105, SPARE = 702, HURT = 703, ARCHER = 602;
constexpr int MILITIA = 101, HORSE_ARCHER = 203;
constexpr Place CAMP{103, 21};
constexpr int NO_CODE = -1;

class MarchRefusalsTest : public RealmTest
{
protected:
    void SetUp() override { Begin("veteran"); }

    static Json At(Place place, std::initializer_list<Json::Member> more = {})
    {
        Json request = Json::Object(more);
        request["KingdomID"] = place.KingdomID;
        request["KingdomLandID"] = place.LandID;
        return request;
    }
    // The first holding of this kind in the realm, except the current one. If `isOwn`, it belongs to the lord, else to
    // another lord.
    static Holding& First(const Seat& seat, bool isOwn, bool (Holding::*isOfKind)() const)
    {
        return std::ranges::find_if(seat.realm.Holdings,
                                    [&](const auto& entry)
                                    {
                                        const Holding& holding = entry.second;
                                        return (holding.*isOfKind)() && (holding.OwnerID == seat.lord.ID) == isOwn &&
                                               &holding != &seat.holding;
                                    })
            ->second;
    }
};

TEST_F(MarchRefusalsTest, LandsAreTheirLordsToGiveUpAndToUse)
{
    using Deserting = KingdomTerrAbandonCBData;
    using Hiring = KingdomVilRecruitCBData;
    using Calling = KingdomShrineCorpsCallCBData;
    using Moving = SetPrimaryTerritoryCBData;
    With(
        [](const Seat& seat)
        {
            const Holding &village = First(seat, true, &Holding::IsVillage),
                          &town = First(seat, true, &Holding::IsTown), &palace = First(seat, true, &Holding::IsShrine),
                          &theirVillage = First(seat, false, &Holding::IsVillage),
                          &theirTown = First(seat, false, &Holding::IsTown),
                          &theirPalace = First(seat, false, &Holding::IsShrine);
            const auto hire = [](Place place, int type, int64_t count) {
                return At(place, {{"UnitType", type}, {"UnitCount", count}});
            };
            const auto move = [](const Holding& to) { return Json::Object({{"TerritoryID", to.ID}}); };
            Expect(
                seat,
                {{"another's village", KINGDOM_VIL_ABANDON, At(theirVillage.Place),
                  KingdomVilAbandonCBData::ABANDON_FAIL_OTHERS},
                 {"a town for nothing", KINGDOM_VIL_ABANDON, At(town.Place),
                  KingdomVilAbandonCBData::ABANDON_FAIL_OTHERS},
                 {"another's town", KINGDOM_TERR_ABANDON, At(theirTown.Place), Deserting::ABANDON_FAIL_INVALID},
                 {"his main town", KINGDOM_TERR_ABANDON, At(seat.holding.Place), Deserting::ABANDON_FAIL_INVALID},
                 {"another's palace", KINGDOM_SHRINE_ABANDON, At(theirPalace.Place), Deserting::ABANDON_FAIL_INVALID},
                 {"nobody's", KINGDOM_TERR_ABANDON, At(CAMP), Deserting::ABANDON_FAIL_INVALID},
                 {"nowhere", KINGDOM_TERR_ABANDON, At({103, 41}), ResCode::FAIL},
                 {"hired for another", KINGDOM_VIL_RECRUIT, hire(theirVillage.Place, HORSE_ARCHER, 1),
                  Hiring::RECRUIT_FAIL_OTHERS},
                 {"hired in a town", KINGDOM_VIL_RECRUIT, hire(town.Place, HORSE_ARCHER, 1),
                  Hiring::RECRUIT_FAIL_OTHERS},
                 {"hired in the wilds", KINGDOM_VIL_RECRUIT, hire(CAMP, HORSE_ARCHER, 1), Hiring::RECRUIT_FAIL_OTHERS},
                 {"militia", KINGDOM_VIL_RECRUIT, hire(village.Place, MILITIA, 1), Hiring::RECRUIT_FAIL_UNITTYPE},
                 {"fewer than none", KINGDOM_VIL_RECRUIT, hire(village.Place, HORSE_ARCHER, -9), ResCode::FAIL},
                 {"a seat in another's town", SET_PRIM_TERRITORY, move(theirTown), ResCode::FAIL},
                 {"a seat in a palace", SET_PRIM_TERRITORY, move(palace), ResCode::FAIL},
                 {"a look at another's town", SET_CURR_TERRITORY, move(theirTown), ResCode::FAIL},
                 {"a look at a village", SET_CURR_TERRITORY, move(village), ResCode::FAIL},
                 {"no wait for a palace", KINGDOM_SHRINE_RESET, Json::Object(),
                  KingdomShrineActResetCBData::RESET_FAIL_INVALID},
                 {"Turbans for his own palace", KINGDOM_ACTION_CALL, At(palace.Place), Calling::CALL_FAIL_INVALID},
                 {"Turbans for the wilds", KINGDOM_ACTION_CALL, At(CAMP), Calling::CALL_FAIL_INVALID},
                 {"Turbans for a town", KINGDOM_ACTION_CALL, At(theirTown.Place), Calling::CALL_FAIL_INVALID}});

            seat.lord.ShrineAction = seat.lord.Settlement = seat.now;
            seat.lord.Purse[Resource::Diamond] = 0;
            seat.holding.Stocks[Resource::Gold].Count = 0;
            Expect(seat,
                   {{"without Sycees", KINGDOM_SHRINE_ABANDON, At(palace.Place), Deserting::ABANDON_FAIL_DIACOUNT},
                    {"without silver", KINGDOM_VIL_RECRUIT, hire(village.Place, HORSE_ARCHER, 100),
                     Hiring::RECRUIT_FAIL_RESCOUNT},
                    {"without Sycees", SET_PRIM_TERRITORY, move(town), Moving::CHANGE_FAIL_DIACOUNT},
                    {"for nothing, where his seat is", SET_PRIM_TERRITORY, move(seat.holding), Moving::CHANGE_SUCCESS},
                    {"without Sycees", KINGDOM_SHRINE_RESET, Json::Object(),
                     KingdomShrineActResetCBData::RESET_FAIL_DIACOUNT},
                    {"without Sycees", KINGDOM_SETTLE_RESET, Json::Object(),
                     KingdomShrineActResetCBData::RESET_FAIL_DIACOUNT},
                    {"without Sycees", KINGDOM_ACTION_CALL, At(theirPalace.Place), Calling::CALL_FAIL_DIACOUNT}});
            seat.lord.Purse[Resource::Reputation] = 0;
            seat.lord.Purse[Resource::Diamond] = 1000;
            Expect(seat, {{"without repute", KINGDOM_ACTION_CALL, At(theirPalace.Place), Calling::CALL_FAIL_REPUTATION},
                          {"a seat in his second town", SET_PRIM_TERRITORY, move(town), Moving::CHANGE_SUCCESS},
                          {"and back at once", SET_PRIM_TERRITORY, move(seat.holding), Moving::CHANGE_FAIL_TIME}});
        });
}

TEST_F(MarchRefusalsTest, NobodySetsOutWhoIsNeededOrHasToWait)
{
    using Starting = KingdomActionStartCBData;
    With(
        [](const Seat& seat)
        {
            const Place town = First(seat, true, &Holding::IsTown).Place, site{103, 10},
                        palace = First(seat, false, &Holding::IsShrine).Place;
            const auto march = [&](Action type, Place to, int heroID, const char* name = "New Hope")
            {
                Json request = MarchRequest(type, to, {HeroOf(seat, heroID).ID});
                request["Value"] = name;
                return request;
            };
            seat.lord.Arts[TechnologyType::Physics].Level = 2;
            Json leaderless = march(Action::Attack, palace, LEADER),
                 withGovernor = march(Action::Settlement, site, FREE);
            leaderless["LordHeroHiredID"] = NONE;
            withGovernor["HeroHiredIDList"].Add(HeroOf(seat, GOVERNOR).ID);
            Expect(seat, {{"a town on a camp", KINGDOM_ACTION_START, march(Action::Settlement, CAMP, FREE),
                           Starting::ACTION_FAIL_SETTLEMENT_OTHER},
                          {"to help nobody", KINGDOM_ACTION_START, march(Action::Dispatch, CAMP, FREE),
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"to help himself", KINGDOM_ACTION_START, march(Action::Dispatch, town, FREE),
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"to help a village", KINGDOM_ACTION_START,
                           march(Action::Dispatch, First(seat, false, &Holding::IsVillage).Place, FREE),
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"goods to where they lie", KINGDOM_ACTION_START,
                           march(Action::Convoy, seat.holding.Place, FREE), Starting::ACTION_FAIL_MOVING_SELF},
                          {"to where he is", KINGDOM_ACTION_START, march(Action::Moving, seat.holding.Place, FREE),
                           Starting::ACTION_FAIL_MOVING_SELF},
                          {"one who is out", KINGDOM_ACTION_START, march(Action::Moving, town, AWAY),
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"the governor for good", KINGDOM_ACTION_START, march(Action::Moving, town, GOVERNOR),
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"the governor as a pioneer", KINGDOM_ACTION_START, march(Action::Settlement, site, GOVERNOR),
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"the governor in the pioneers' company", KINGDOM_ACTION_START, withGovernor,
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"the governor for a palace", KINGDOM_ACTION_START, march(Action::Attack, palace, GOVERNOR),
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"for a palace without its next governor", KINGDOM_ACTION_START, leaderless,
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"for a town without a name", KINGDOM_ACTION_START, march(Action::Settlement, site, FREE, ""),
                           Starting::ACTION_FAIL_INVALIDINPUT}});
            seat.lord.Settlement = seat.lord.ShrineAction = seat.now;
            Expect(seat, {{"pioneers too soon", KINGDOM_ACTION_START, march(Action::Settlement, site, FREE),
                           Starting::ACTION_FAIL_SETTLEMENTINTERVAL},
                          {"for a palace too soon", KINGDOM_ACTION_START, march(Action::Attack, palace, LEADER),
                           Starting::ACTION_FAIL_SHRINEINTERVAL}});
            seat.lord.Settlement = {};
            for (int town = EstateOf(seat, seat.lord).towns; town < TownLimit(seat); ++town)
                seat.realm.Marches[seat.NewID()] = {.Type = Action::Settlement, .LordID = seat.lord.ID};
            Expect(seat, {{"while others found his last town", KINGDOM_ACTION_START,
                           march(Action::Settlement, site, FREE), Starting::ACTION_FAIL_SETTLEMENT_COUNT}});
            for (auto& [id, pioneers] : seat.realm.Marches)
                pioneers.IsReturning = true;
            Expect(seat, {{"when they were called back", KINGDOM_ACTION_START, march(Action::Settlement, site, FREE),
                           Starting::ACTION_SUCCESS}});
        });
}

TEST_F(MarchRefusalsTest, BankruptsAndBeginnersAreSparedAndSpareOthers)
{
    using Calling = KingdomShrineCorpsCallCBData;
    With(
        [](const Seat& seat)
        {
            const Json raid = MarchRequest(Action::Attack, CAMP, {HeroOf(seat, LEADER).ID}),
                       siege = MarchRequest(Action::BaseAttack, {BasesOf(0), 7}, {HeroOf(seat, LEADER).ID}),
                       tax = Json::Object({{"TaxRate", 0.04}});
            Guild& guild = *GuildOf(seat);
            guild.BankruptcyTime = seat.now;
            Expect(Palace(seat), {{"a tax", SHRINE_TAXRATE, tax, SetShrineTaxRateCBData::CHANGE_FAIL_INVALIDRATE}});
            Expect(seat, {{"an army base", ARMY_BASE_ACTION_START, siege,
                           ArmyBaseActionStartCBData::ACTION_FAIL_BANKRUPTCYGUILD}});
            guild.BankruptcyTime = {};
            seat.lord.IsReal = false;
            Expect(seat,
                   {{"a march", KINGDOM_ACTION_START, raid, KingdomActionStartCBData::ACTION_FAIL_ABNORMAL},
                    {"an army base", ARMY_BASE_ACTION_START, siege, ArmyBaseActionStartCBData::ACTION_FAIL_NOVICE},
                    {"Turbans", KINGDOM_ACTION_CALL, At(First(seat, false, &Holding::IsShrine).Place),
                     Calling::CALL_FAIL_INVALID}});
        });
}

TEST_F(MarchRefusalsTest, FriendsBeginnersAndHostsAreNotAttackedAndVillagesAreNotHoarded)
{
    using Starting = KingdomActionStartCBData;
    With(
        [](const Seat& seat)
        {
            const auto attack = [&](const Holding& target)
            { return MarchRequest(Action::Attack, target.Place, {HeroOf(seat, LEADER).ID}); };
            const Seat rival = Other(seat, "Dugu Xin");
            rival.holding.Shield = {};
            rival.lord.IsReal = false;
            Expect(seat,
                   {{"a league mate", KINGDOM_ACTION_START, attack(Other(seat, "Lady Mei").holding),
                     Starting::ACTION_FAIL_GUILD_MEMBER},
                    {"a beginner", KINGDOM_ACTION_START, attack(rival.holding), Starting::ACTION_FAIL_ATTACK_SHIELD}});
            rival.lord.IsReal = true;
            HeroOf(seat, FREE).Post = {PostKind::Guest, rival.holding.ID, seat.now};
            while (std::ranges::count_if(seat.realm.HoldingsOf(seat.lord), &Holding::IsVillage) < VillageLimit(seat))
                First(seat, false, &Holding::IsVillage).OwnerID = seat.lord.ID;
            Expect(seat, {{"the host of his own hero", KINGDOM_ACTION_START, attack(rival.holding),
                           Starting::ACTION_FAIL_ATTACKDISPATCH},
                          {"a village too many", KINGDOM_ACTION_START, attack(First(seat, false, &Holding::IsVillage)),
                           Starting::ACTION_FAIL_RESVIL_COUNT}});
        });
}

TEST_F(MarchRefusalsTest, NoShieldProtectsATownThatSendsItsSoldiersElsewhere)
{
    With(
        [](const Seat& seat)
        {
            const Place town = First(seat, true, &Holding::IsTown).Place;
            seat.lord.Arts[TechnologyType::Physics].Level = 2;
            Grant(seat, Resource::Food, 1e6);
            const auto staysShielded = [&](Action type, Place to, int heroID)
            {
                seat.holding.Shield = Task::From(seat.now, 3600);
                EXPECT_EQ(Send(seat, type, to, {heroID}, Json::Object({{"Value", "New Hope"}})), 0);
                return seat.holding.Shield.IsRunning;
            };
            EXPECT_TRUE(staysShielded(Action::Moving, town, FREE));
            EXPECT_FALSE(staysShielded(Action::Moving, town, SPARE));
            EXPECT_FALSE(staysShielded(Action::Settlement, {103, 10}, HURT));
            EXPECT_TRUE(staysShielded(Action::Convoy, town, ARCHER));
            EXPECT_FALSE(staysShielded(Action::Attack, {106, SHRINE_LAND}, LEADER)) << "though nobody holds it";
        });
}

TEST_F(MarchRefusalsTest, AnArmyBaseIsReachedByWholeLegionsAndIsNoWayIntoAnotherRegion)
{
    using BaseStarting = ArmyBaseActionStartCBData;
    constexpr int GUARD = 701, WIZARD = 704, RIDER = 401;
    With(
        [](const Seat& seat)
        {
            const auto siege = [&](std::initializer_list<int> heroIDs)
            {
                std::vector<int64_t> ids;
                for (const int heroID : heroIDs)
                    ids.push_back(HeroOf(seat, heroID).ID);
                return MarchRequest(Action::BaseAttack, {BasesOf(0), 7}, ids);
            };
            Expect(seat, {{"led by another than its master", ARMY_BASE_ACTION_START,
                           siege({GUARD, LEADER, ARCHER, WIZARD}), BaseStarting::ACTION_FAIL_INVALIDCORPS},
                          {"with a stranger in another's place", ARMY_BASE_ACTION_START,
                           siege({LEADER, GUARD, ARCHER, FREE}), BaseStarting::ACTION_FAIL_INVALIDCORPS}});

            Holding& town = First(seat, true, &Holding::IsTown);
            const Seat capital{seat, seat.lord, First(seat, true, &Holding::IsArmyBase)};
            const auto leave = [&](Action type, Place to)
            { return MarchRequest(type, to, {HeroOf(seat.At(town), RIDER).ID}); };
            // Moves the town to the next region for these requests.
            const Place home = std::exchange(town.Place, {KingdomID(1, 3), 10});
            Expect(capital, {{"a look at the map", KINGDOM_INFO, At(capital.holding.Place), NO_CODE},
                             {"to where nobody lives", KINGDOM_ACTION_START, leave(Action::Moving, CAMP),
                              KingdomActionStartCBData::ACTION_FAIL_MOVING_OTHER},
                             {"to another's town", KINGDOM_ACTION_START,
                              leave(Action::Convoy, Other(seat, "Tao Qian").holding.Place),
                              KingdomActionStartCBData::ACTION_FAIL_ABNORMAL},
                             {"to another region", KINGDOM_ACTION_START, leave(Action::Moving, town.Place),
                              KingdomActionStartCBData::ACTION_FAIL_ABNORMAL}});
            town.Place = home;
            Expect(capital, {{"home", KINGDOM_ACTION_START, leave(Action::Moving, home),
                              KingdomActionStartCBData::ACTION_SUCCESS}});
        });
}

TEST_F(MarchRefusalsTest, AMarchIsItsLordsAndGuestsAreTheirHosts)
{
    constexpr int GUEST = 406;
    With(
        [](const Seat& seat)
        {
            const auto marchOf = [&](bool isOwn) -> March&
            {
                return std::ranges::find_if(seat.realm.Marches, [&](const auto& entry)
                                            { return (entry.second.LordID == seat.lord.ID) == isOwn; })
                    ->second;
            };
            const auto order = [](const March& march) { return Json::Object({{"ActionID", march.ID}}); };
            const auto about = [](int64_t hiredID) {
                return Json::Object({{"ActionID", NONE}, {"HiredID", hiredID}, {"HiredIDList", std::vector{hiredID}}});
            };
            const auto intercept = [&](const March& march, int heroID)
            {
                Json request = MarchRequest(Action::Intercept, CAMP, {HeroOf(seat, heroID).ID});
                request["Value"] = std::to_string(march.ID);
                return request;
            };
            const auto sendHome = [&](const std::vector<int64_t>& ids)
            { return MarchRequest(Action::DispatchBack, seat.holding.Place, ids); };
            using Starting = KingdomActionStartCBData;
            March &own = marchOf(true), &theirs = marchOf(false);
            const int64_t hisGuest = HeroOf(Other(seat, "Old Kuang"), GUEST).ID, ownGuest = HeroOf(seat, GUEST).ID;
            Expect(seat, {{"one on the road, as if he were a guest", KINGDOM_ACTION_START,
                           sendHome({HeroOf(seat, AWAY).ID}), Starting::ACTION_FAIL_INVALIDINPUT},
                          {"a guest twice", KINGDOM_ACTION_START, sendHome({ownGuest, ownGuest}),
                           Starting::ACTION_FAIL_INVALIDINPUT},
                          {"looked into by another", KINGDOM_ACTION_INFO, order(theirs), ResCode::FAIL},
                          {"called back by another", KINGDOM_ACTION_BACK, order(theirs), ResCode::FAIL},
                          {"met before another town", KINGDOM_ACTION_START, intercept(theirs, SPARE),
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"nobody, looked into", KINGDOM_ACTION_INFO, order({}), ResCode::FAIL},
                          {"nobody, met", KINGDOM_ACTION_START, intercept({}, SPARE), Starting::ACTION_FAIL_ABNORMAL},
                          {"nobody, called back", KINGDOM_ACTION_BACK, order({}), NO_CODE},
                          {"nobody, hurried home", KINGDOM_ACTION_CANCEL, order({}),
                           KingdomActionCancelCBData::ACTION_FAIL_INVALID},
                          {"nobody's chance to escape", DISPATCHED_HERO_CAPTURE_INFO, about(NONE),
                           DispatchedHeroCaptureInfoCBData::INFO_FAIL_INVALID},
                          {"hurried on its way out", KINGDOM_ACTION_CANCEL, order(own),
                           KingdomActionCancelCBData::ACTION_FAIL_INVALID},
                          {"his own guest, taken captive", DISPATCHED_HERO_CAPTURE, about(ownGuest),
                           DispatchedHeroCaptureCBData::CAPTURE_FAIL_INVALID}});
            own.To = theirs.To = seat.holding.Place;
            Expect(seat, {{"his own, met as enemies", KINGDOM_ACTION_START, intercept(own, FREE),
                           Starting::ACTION_FAIL_ABNORMAL},
                          {"its alarm, hidden", KINGDOM_ACTION_INACTIVATE, order(theirs),
                           KingdomActionInactivateCBData::ACTION_SUCCESS},
                          {"met", KINGDOM_ACTION_START, intercept(theirs, FREE), Starting::ACTION_SUCCESS},
                          {"met twice", KINGDOM_ACTION_START, intercept(theirs, SPARE),
                           Starting::ACTION_FAIL_ALREADYINTERCEPT}});
            own.IsReturning = theirs.IsReturning = true;
            seat.lord.Purse[Resource::Diamond] = 0;
            Expect(seat, {{"hurried home without Sycees", KINGDOM_ACTION_CANCEL, order(own),
                           KingdomActionCancelCBData::ACTION_FAIL_DIACOUNT},
                          {"another's, hurried home", KINGDOM_ACTION_CANCEL, order(theirs),
                           KingdomActionCancelCBData::ACTION_FAIL_INVALID},
                          {"met on its way back", KINGDOM_ACTION_START, intercept(theirs, SPARE),
                           Starting::ACTION_FAIL_ABNORMAL}});

            const Seat ally = Other(seat, "Lady Mei");
            const auto support = [&]() -> March& { return seat.realm.Marches.rbegin()->second; };
            ASSERT_EQ(Send(seat, Action::Dispatch, ally.holding.Place, {SPARE}), 0);
            const March& sent = support();
            Expect(Other(seat, "Wei Zi"),
                   {{"another's supporters, called back", KINGDOM_ACTION_BACK, order(sent), ResCode::FAIL},
                    {"another's supporters, taken captive", DISPATCHED_HERO_CAPTURE, order(sent),
                     DispatchedHeroCaptureCBData::CAPTURE_FAIL_INVALID},
                    {"another's alarm, hidden", KINGDOM_ACTION_INACTIVATE, order(sent),
                     KingdomActionInactivateCBData::ACTION_FAIL_INVALID},
                    {"nobody's alarm, hidden", KINGDOM_ACTION_INACTIVATE, order({}),
                     KingdomActionInactivateCBData::ACTION_FAIL_INVALID},
                    {"another's guest, taken captive", DISPATCHED_HERO_CAPTURE, about(hisGuest),
                     DispatchedHeroCaptureCBData::CAPTURE_FAIL_INVALID},
                    {"another's guest, sent home", KINGDOM_ACTION_START, sendHome({hisGuest}),
                     Starting::ACTION_FAIL_INVALIDINPUT}});

            Hero& helper = ally.holding.Heroes.rbegin()->second;
            helper.Units = {{MILITIA, 100}};
            ASSERT_EQ(Send(ally, Action::Dispatch, seat.holding.Place, {helper.HeroID}), 0);
            Expect(seat, {{"supporters, met as enemies", KINGDOM_ACTION_START, intercept(support(), LEADER),
                           Starting::ACTION_FAIL_ABNORMAL}});
            support().IsReturning = true;
            Expect(seat, {{"who is leaving, taken captive", DISPATCHED_HERO_CAPTURE, order(support()),
                           DispatchedHeroCaptureCBData::CAPTURE_FAIL_INVALID}});
            support().To = CAMP;
            support().IsReturning = false;
            Expect(seat, {{"whose host is no more, taken captive", DISPATCHED_HERO_CAPTURE, order(support()),
                           DispatchedHeroCaptureCBData::CAPTURE_FAIL_INVALID}});
        });
}

TEST_F(MarchRefusalsTest, WhatAPalaceDecreesIsItsLordsAndPaidFor)
{
    using Notice = SetShrineNoticeCBData;
    using Promoting = SetShrineMessageCBData;
    using Extending = ShrineMessageDelayCBData;
    using Editing = ShrineMessageChangeCBData;
    using Taxing = SetShrineTaxRateCBData;
    using Collecting = ShrineTradeTaxReceiveCBData;
    using Scouting = TerritoryETCFunctionCBData;
    With(
        [](const Seat& seat)
        {
            const Seat palace = Palace(seat);
            const auto say = [](const std::string& text) {
                return Json::Object({{"Notice", text}, {"Message", text}});
            };
            const auto tax = [](double rate) { return Json::Object({{"TaxRate", rate}}); };
            const auto collect = [](const Holding& town) { return Json::Object({{"TaxTerritoryID", town.ID}}); };
            const Json words = say("Settle here"), tooLong = say(std::string(1000, 'x')), none = Json::Object();
            const auto scout = [](int64_t armyID)
            {
                return Json::Object(
                    {{"FuncType", int(FuncType::HellScout)}, {"FuncValues", Json::Object({{"ActionID", armyID}})}});
            };
            const auto hide = [](int64_t armyID) { return Json::Object({{"ActionID", armyID}}); };
            CallHellArmy(seat, First(seat, false, &Holding::IsShrine));
            const int64_t theirTurbans = seat.realm.HellArmies.rbegin()->first;
            CallHellArmy(seat, palace.holding);
            HellArmy& turbans = seat.realm.HellArmies.rbegin()->second;
            turbans.Scouts = 1;
            const auto manor = palace.holding.SlotOf(BuildingType::HellGate) - palace.holding.Slots.data();
            const Holding& far = Other(seat, "Wei Zi").holding;
            // A refused request may still update the taxes. Update them now, so that they don't change below.
            Play(palace, SHRINE_TAX_LIST);
            Expect(seat, {{"a town's notice", SHRINE_NOTICE, words, Notice::CHANGE_FAIL_INVALIDSHRINE},
                          {"a town's promotion", SHRINE_MESSAGE, words, Promoting::CHANGE_FAIL_INVALIDSHRINE},
                          {"a town's tax", SHRINE_TAXRATE, tax(0.05), Taxing::CHANGE_FAIL_INVALIDSHRINE},
                          {"a town's look at the Turbans", TERRITORY_ETC_FUNCTION, scout(theirTurbans),
                           Scouting::FUNC_FAIL_INVALIDTARGET},
                          {"taxes for a town", SHRINE_TAX_RECEIVE, collect(seat.holding),
                           Collecting::RECV_FAIL_INVALIDSHRINE}});
            Expect(palace,
                   {{"a town's report", TERRITORY_REPORT, none, TerritoryReportCBData::REPORT_FAIL},
                    {"a look at no Turbans", TERRITORY_ETC_FUNCTION, scout(1), Scouting::FUNC_FAIL_INVALIDTARGET},
                    {"another's alarm, hidden", KINGDOM_ACTION_INACTIVATE, hide(theirTurbans),
                     KingdomActionInactivateCBData::ACTION_FAIL_INVALID},
                    {"its own alarm, hidden", KINGDOM_ACTION_INACTIVATE, hide(turbans.ID),
                     KingdomActionInactivateCBData::ACTION_SUCCESS},
                    {"its manor's end", DESTROY_CONST, Json::Object({{"LandID", manor}}),
                     DestroyConstructionCBData::DESTROY_FAIL},
                    {"too long a notice", SHRINE_NOTICE, tooLong, Notice::CHANGE_FAIL_INVALIDINPUT},
                    {"too long a promotion", SHRINE_MESSAGE, tooLong, Promoting::CHANGE_FAIL_INVALIDINPUT},
                    {"extending none", SHRINE_MESSAGE_DELAY, none, Extending::DELAY_FAIL_INVALIDINPUT},
                    {"changing none", SHRINE_MESSAGE_EDIT, words, Editing::CHANGE_FAIL_NODATA},
                    {"all that a trader has", SHRINE_TAXRATE, tax(1), Taxing::CHANGE_FAIL_INVALIDRATE},
                    {"less than nothing", SHRINE_TAXRATE, tax(-1), Taxing::CHANGE_FAIL_INVALIDRATE},
                    {"another city's tax", SHRINE_TAX_RECEIVE, collect(far), Collecting::RECV_FAIL_INVALIDTARGET},
                    {"a fair tax", SHRINE_TAXRATE, tax(0.04), Taxing::CHANGE_SUCCESS},
                    {"another on the same day", SHRINE_TAXRATE, tax(0.05), Taxing::CHANGE_FAIL_TIME},
                    {"a promotion", SHRINE_MESSAGE, words, Promoting::CHANGE_SUCCESS},
                    {"a second one", SHRINE_MESSAGE, words, Promoting::CHANGE_FAIL_ALREADY}});
            const auto promotion = [&]
            {
                return Play(Other(seat, "Lady Mei"), KINGDOM_INFO,
                            {{"KingdomID", palace.holding.Place.KingdomID}})["KingdomMessage"];
            };
            EXPECT_EQ(promotion(), words["Message"]);
            const Seat capital{seat, seat.lord, First(seat, true, &Holding::IsArmyBase)};
            Json levy = tax(-1);
            levy["RequestType"] = int(ArmyBaseManageType::Tax);
            Expect(capital, {{"less than nothing at the capital", ARMY_BASE_MANAGE, levy,
                              ArmyBaseManageCBData::MANAGE_FAIL_TAXINVALID}});
            Expect(Other(seat, "Lady Mei"), {{"a neighbour's end to it", SHRINE_MESSAGE_DELETE, none,
                                              ShrineMessageDeleteCBData::DELETE_FAIL_INVALIDSHRINE}});
            seat.lord.Purse[Resource::Diamond] = 0;
            const Json others = say("Go away");
            Expect(palace, {{"the same words", SHRINE_MESSAGE_EDIT, words, Editing::CHANGE_SUCCESS},
                            {"a second look at the Turbans", TERRITORY_ETC_FUNCTION, scout(turbans.ID),
                             Scouting::FUNC_FAIL_DIACOUNT},
                            {"a notice without Sycees", SHRINE_NOTICE, others, Notice::CHANGE_FAIL_DIAMOND},
                            {"a longer promotion", SHRINE_MESSAGE_DELAY, none, Extending::DELAY_FAIL_DIAMOND},
                            {"other words", SHRINE_MESSAGE_EDIT, others, Editing::CHANGE_FAIL_DIAMOND},
                            {"its end", SHRINE_MESSAGE_DELETE, none, ShrineMessageDeleteCBData::DELETE_SUCCESS}});
            EXPECT_EQ(promotion(), Json(""));
        });
}

TEST_F(MarchRefusalsTest, APartyTakesOnlyWhoIsFreeAndInvited)
{
    using Inviting = ShrineExplorationInviteCBData;
    using Joining = ShrineExpInvitationApproveCBData;
    using Dismissing = ShrineExpMemberDeleteCBData;
    using Starting = ShrineExplorationStartCBData;
    using Choosing = ShrineExpMemberChoiceCBData;
    using Cancelling = ShrineExplorationCancelCBData;
    With(
        [](const Seat& seat)
        {
            const Seat palace = Palace(seat), friendly = Other(seat, "Lady Mei"), stranger = Other(seat, "Wei Zi");
            Exploration& party = PartyOf(palace);
            const auto lead = [&](int heroID)
            {
                return Json::Object({{"ExplorationID", party.ID},
                                     {"HiredID", HeroOf(seat, heroID).ID},
                                     {"HeroMasterFlag", true},
                                     {"ApproveFlag", true}});
            };
            const auto with = [&](std::vector<int64_t> ids) {
                return Json::Object(
                    {{"ExplorationID", party.ID}, {"HiredIDList", ids}, {"InviteUserIDList", std::move(ids)}});
            };
            const auto lend = [&](const Seat& lender)
            {
                Hero& hero = lender.holding.Heroes.rbegin()->second;
                hero.Units.clear();
                return ExplorerRequest(party, hero.ID);
            };
            Json anothers = lead(FREE);
            anothers["HiredID"] = friendly.holding.Heroes.rbegin()->first;
            Expect(seat, {{"a look for a party in a town", SHRINE_EXPLORATION_LIST, Json::Object(), NO_CODE}});
            party.EndTime = seat.now;
            Expect(palace, {{"a leader while it rests", SHRINE_EXPINVITATION_APPROVE, lead(FREE),
                             Joining::APPROVE_FAIL_EXPLORECOOLTIME},
                            {"a start while it rests", SHRINE_EXPLORATION_START, with({}),
                             Starting::START_FAIL_EXPLORATIONCOOLTIME}});
            party.EndTime = {};
            Json theirParty = with({}), noParty = with({}), theirLeader = lead(FREE);
            noParty["ExplorationID"] = NONE;
            theirParty["ExplorationID"] = theirLeader["ExplorationID"] =
                PartyOf(seat.At(First(seat, false, &Holding::IsShrine))).ID;
            Expect(
                palace,
                {{"nobody's start", SHRINE_EXPLORATION_START, noParty, Starting::START_FAIL_INVALIDEXPLORATION},
                 {"nobody's members", SHRINE_EXPMEMBER_DELETE, noParty, Dismissing::DELETE_FAIL_INVALIDEXPLORATION},
                 {"nobody's reward", SHRINE_EXPLORATION_REWARD, noParty,
                  ShrineExplorationRewardCBData::REWARD_FAIL_INVALID},
                 {"a call to another's", SHRINE_EXPLORATION_INVITE, theirParty,
                  Inviting::INVITE_FAIL_INVAILDEXPLORATION},
                 {"a leader for another's", SHRINE_EXPINVITATION_APPROVE, theirLeader,
                  Joining::APPROVE_FAIL_INVALIDEXPLORATION},
                 {"another's start", SHRINE_EXPLORATION_START, theirParty, Starting::START_FAIL_INVALIDEXPLORATION},
                 {"another's end", SHRINE_EXPLORATION_CANCEL, theirParty, Cancelling::CANCEL_FAIL_INVALIDEXPLORATION},
                 {"another's choice", SHRINE_EXPLORATION_MEMBER_CHOICE, theirParty,
                  Choosing::CHOICE_FAIL_INVALIDEXPLORATION},
                 {"a start without a leader", SHRINE_EXPLORATION_START, with({}), Starting::START_FAIL_LEADER},
                 {"a call without a leader", SHRINE_EXPLORATION_INVITE, with({friendly.lord.ID}),
                  Inviting::INVITE_FAIL_INVAILDEXPLORATION},
                 {"led by another's", SHRINE_EXPINVITATION_APPROVE, anothers, Joining::APPROVE_FAIL_UNABLEMOVE},
                 {"led by one at work", SHRINE_EXPINVITATION_APPROVE, lead(WORKER), Joining::APPROVE_FAIL_UNABLEMOVE},
                 {"led by a governor", SHRINE_EXPINVITATION_APPROVE, lead(GOVERNOR), Joining::APPROVE_FAIL_UNABLEMOVE},
                 {"led by one with soldiers", SHRINE_EXPINVITATION_APPROVE, lead(SPARE), Joining::APPROVE_FAIL_ARMCORP},
                 {"led by one who may", SHRINE_EXPINVITATION_APPROVE, lead(FREE), Joining::APPROVE_SUCCESS},
                 {"a call to strangers", SHRINE_EXPLORATION_INVITE, with({stranger.lord.ID}),
                  Inviting::INVITE_FAIL_INVALIDFAMILY}});
            friendly.lord.IsReal = false;
            Expect(palace, {{"a call to a beginner", SHRINE_EXPLORATION_INVITE, with({friendly.lord.ID}),
                             Inviting::INVITE_FAIL_BEGINNER}});
            friendly.lord.IsReal = true;
            Expect(stranger,
                   {{"unasked", SHRINE_EXPINVITATION_APPROVE, lend(stranger), Joining::APPROVE_FAIL_INVALIDINVITE}});
            party.InvitedIDs = {friendly.lord.ID};
            const Json asked = lend(friendly);
            Hero& member = friendly.holding.Heroes.rbegin()->second;
            member.Units = {{MILITIA, 1}};
            Expect(friendly, {{"with soldiers", SHRINE_EXPINVITATION_APPROVE, asked, Joining::APPROVE_FAIL_ARMCORP}});
            Expect(friendly,
                   {{"at a friend's call", SHRINE_EXPINVITATION_APPROVE, lend(friendly), Joining::APPROVE_SUCCESS}});
            party.InvitedIDs = {friendly.lord.ID};
            Expect(friendly,
                   {{"twice", SHRINE_EXPINVITATION_APPROVE, lend(friendly), Joining::APPROVE_FAIL_ALREADYAPPROVE}});
            Expect(stranger, {{"sent home by a stranger", SHRINE_EXPMEMBER_DELETE, with({member.ID}),
                               Dismissing::DELETE_FAIL_NOTMEMBER}});
            Expect(palace,
                   {{"chosen who hasn't come", SHRINE_EXPLORATION_MEMBER_CHOICE, with({HeroOf(seat, SPARE).ID}),
                     Choosing::CHOICE_FAIL_INVALIDMEMBER},
                    {"a start at once", SHRINE_EXPLORATION_START, with({}), Starting::START_FAIL_STARTCOOLTIME}});
            party.CheckTime = {};
            Expect(palace,
                   {{"a start", SHRINE_EXPLORATION_START, with({}), Starting::START_SUCCESS},
                    {"twice", SHRINE_EXPLORATION_START, with({}), Starting::START_FAIL_ALREADYEXPLORATION},
                    {"another choice on the way", SHRINE_EXPLORATION_MEMBER_CHOICE, with({}),
                     Choosing::CHOICE_FAIL_ALREADYEXPLORATION},
                    {"called off too late", SHRINE_EXPLORATION_CANCEL, with({}), Cancelling::CANCEL_FAIL_ALREADYSTART},
                    {"home on the way", SHRINE_EXPMEMBER_DELETE, with({member.ID}),
                     Dismissing::DELETE_FAIL_ALREADYEXPLORATION},
                    {"another leader on the way", SHRINE_EXPINVITATION_APPROVE, lead(SPARE),
                     Joining::APPROVE_FAIL_ALREADYEXPLORATION}});
            const Seat late = Other(seat, "Old Kuang");
            party.InvitedIDs = {late.lord.ID};
            Expect(late, {{"who comes too late", SHRINE_EXPINVITATION_APPROVE, lend(late),
                           Joining::APPROVE_FAIL_ALREADYEXPLORATION}});

            party.Status = ExplorationStatus::Ready;
            party.EndTime = {};
            std::vector<int64_t> crowd = {member.ID};
            for (auto& [id, hero] : seat.holding.Heroes)
                if (id != party.LeaderID)
                {
                    hero.Post = {PostKind::Exploration, party.ID};
                    crowd.push_back(id);
                }
            party.ChosenIDs = crowd;
            Expect(palace, {{"a crowd", SHRINE_EXPLORATION_START, with({}), Starting::START_FAIL_OVERMEMBER},
                            {"a choice of all", SHRINE_EXPLORATION_MEMBER_CHOICE, with(crowd),
                             Choosing::CHOICE_FAIL_INVALIDMEMBER},
                            {"a friend's champion, sent home", SHRINE_EXPMEMBER_DELETE, with({member.ID}),
                             Dismissing::DELETE_SUCCESS}});
            Expect(late, {{"where there is no room", SHRINE_EXPINVITATION_APPROVE, lend(late),
                           Joining::APPROVE_FAIL_MAXMEMBER}});
        });
}
} // namespace
} // namespace LocalServer
