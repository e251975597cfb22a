// The client and the server both compute the values of a holding, such as its stocks and prices. These tests check that
// both get the same results.

#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/UnitPrices.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/ServerTest.h"

using namespace testing;
using namespace GLEnum;
using LocalServer::Resource;
using LocalServer::Seat;

namespace
{
// The client's stocks, in the order of the server's `STOCKS`.
constexpr Stock STOCKS[] = {Stock::Gold, Stock::Food, Stock::Wood, Stock::Iron, Stock::Goods, Stock::HeroDrill};
// The client's name for each wait that diamonds can end, and the server's.
constexpr std::pair<WaitKind, LocalServer::Wait> WAITS[] = {{WaitKind::Required, LocalServer::Wait::Task},
                                                            {WaitKind::Action, LocalServer::Wait::Action},
                                                            {WaitKind::ETC, LocalServer::Wait::ETC},
                                                            {WaitKind::Temple, LocalServer::Wait::Temple},
                                                            {WaitKind::Settle, LocalServer::Wait::Settlement}};

class AgreementTest : public ServerTest, public WithParamInterface<const char*>
{
protected:
    void SetUp() override
    {
        using enum CodeTable;
        LoadGameTables({Building, Hero, ArmUnit, Tech, ShopItem, ManageInfo, VIPInfo, Guild, Format});
        StartAs(GetParam());
        LogInAsGuest();
        Skip({});
        ASSERT_EQ(ASK(UserInfo(callBack))->ResCode, 0);
        ASSERT_EQ(ASK(TerritoryList(callBack))->ResCode, 0);
        // Load the guild too, since its buildings change the holding's numbers.
        ASK(MyGuildInfo(callBack));
        ASK(GuildBuildingList(callBack));
        Load();
    }

    static Ptr<TerritoryData> Holding() { return CurrTerritory(); }
    void Load() { ASSERT_EQ(ASK(TerritoryInfo(callBack))->ResCode, 0); }

    // Runs `check` in each of the lord's towns and shrines.
    void Everywhere(const std::function<void()>& check)
    {
        std::vector<int64_t> ids;
        Server().WithLord(
            [&](const Seat& seat)
            {
                for (const LocalServer::Holding* holding : seat.realm.HoldingsOf(seat.lord))
                    if (holding->IsTown() || holding->IsShrine())
                        ids.push_back(holding->ID);
            });
        for (const int64_t id : ids)
        {
            ASSERT_EQ(ASK(SetCurrentTerritory(id, callBack))->ResCode, 0);
            Load();
            SCOPED_TRACE(Holding()->Name());
            check();
        }
    }

    // Lets time pass. Then updates the holding and the guild, as `MapScene` does in each frame, and waits for the
    // replies to their requests.
    void Wait(TimeSpan span)
    {
        Skip(span);
        WaitAnswered(1); // `MyGuildUpdate` pauses for a second between two requests
        Edit(Holding())->Update();
        EditGuilds().MyGuildUpdate();
        ASSERT_TRUE(StandStillUntil([] { return PendingRequests() == 0; }));
    }

    // The values of the holding that must stay the same when the client loads the holding again. The production rates
    // are left out, since loading may change them.
    static std::map<std::string, double> Figures(DateTime time)
    {
        const Ptr<TerritoryData> holding = Holding();
        std::map<std::string, double> figures = {{"prosperity", holding->TotalProsperity()},
                                                 {"constructions", holding->GetUnderConstructionCount()},
                                                 {"researches", holding->GetUnderResearchingCount()},
                                                 {"boosts", holding->GetItemUsingDataList().size()},
                                                 {"shielded", !holding->IsNormalState()}};
        for (const Stock stock : STOCKS)
            figures["stock " + std::to_string(int(stock))] = std::round(holding->CountAt(stock, time) * 1000);
        for (const int type : holding->GetArmUnitTypeList())
            figures["unit " + std::to_string(type)] = double(holding->GetArmUnitCount(type));
        return figures;
    }
};

TEST_P(AgreementTest, AfterAnyWaitTheClientHasWhatTheServerHas)
{
    Everywhere(
        [&]
        {
            for (const double minutes : {0.5, 7.0, 95.0, 23 * 60.0, 9 * 24 * 60.0})
            {
                SCOPED_TRACE(minutes);
                Wait(TimeSpan::FromMinutes(minutes));
                Server().WithLord(
                    [&](const Seat& seat)
                    {
                        for (const Stock stock : STOCKS)
                        {
                            const Resource resource = LocalServer::STOCKS[int(stock)];
                            EXPECT_NEAR(Holding()->CountAt(stock, seat.now), AmountOf(seat, resource), 1e-6);
                            EXPECT_EQ(Holding()->Rate(stock), seat.holding.Stocks.at(resource).Rate);
                        }
                    });
                const DateTime now = Server().Now();
                const auto patched = Figures(now);
                Load();
                EXPECT_THAT(Figures(now), ContainerEq(patched));
            }
        });
}

TEST_P(AgreementTest, AGiftAddsTheSameOnBothSides)
{
    int64_t mailID = 0;
    Server().WithLord(
        [&](const Seat& seat)
        {
            mailID =
                SendMail(seat, seat.lord.ID,
                         {.Gifts = {{Resource::Food, 9'000'000}, {Resource::Iron, 70}, {Resource::ArmUnit, 5, 101}}})
                    .ID;
        });
    Wait(TimeSpan::FromMinutes(7));
    ASK(MessageList(0, MessageGroupType::Normal, NormalMessageType::All, callBack));
    ASK(MessageGift(mailID, 0, callBack));
    EXPECT_GE(Holding()->Count(Stock::Food), 9'000'000);
    const DateTime now = Server().Now();
    const auto patched = Figures(now);
    Load();
    const auto loaded = Figures(now);
    for (const auto& [name, figure] : loaded)
        if (!name.starts_with("stock"))
            EXPECT_EQ(patched.at(name), figure) << name;
    // The stocks are in thousandths here. They may differ by what one second yields.
    for (const Stock stock : STOCKS)
    {
        const std::string name = "stock " + std::to_string(int(stock));
        EXPECT_NEAR(patched.at(name), loaded.at(name), Holding()->Rate(stock) / 3.6 + 1) << name;
    }
}

TEST_P(AgreementTest, RatesLimitsTimesAndPricesAreTheSame)
{
    using namespace LocalServer;
    Everywhere(
        [&]
        {
            const Ptr<TerritoryData> client = Holding();
            for (const ::Stock stock : std::span(::STOCKS).first(5))
                EXPECT_DOUBLE_EQ(client->Rate(stock), client->RateFromEffectValue(stock)) << int(stock);

            Server().WithLord(
                [&](const Seat& seat)
                {
                    // `ResStorageCountFromEffectValue` leaves out two bonuses: that of the hero who is assigned to the
                    // Storage, and that of the guild.
                    EXPECT_DOUBLE_EQ(client->Capacity(::Stock::Gold),
                                     client->ResStorageCountFromEffectValue() *
                                         (1 + PostedEffect(seat, BuffEffectType::IncreasingResStorage)) *
                                         (1 + GuildBonus(seat, GuildBuffEffectType::IncreasingResStorage)));
                    EXPECT_EQ(client->HasBuilding(BuildingType::TradingPost)
                                  ? std::max<int64_t>(client->m_TotalTradeGoldCount - client->SecretStorageCount(), 0)
                                  : 0,
                              ExposedTradeGold(seat));
                    EXPECT_EQ(User().CurrFamilyMaxCount(), FamilyRequestLimit(seat));
                    EXPECT_EQ(client->TotalProsperity(), Prosperity(seat.book, seat.holding));
                    EXPECT_EQ(client->ProtectResStorageCount(), ProtectedAmount(seat));
                    EXPECT_EQ(client->GetMaxConstructionCount(false), LineLimit(seat, Line::Construction));
                    EXPECT_EQ(client->GetMaxResearchingCount(false), LineLimit(seat, Line::Research));
                    EXPECT_EQ(client->GetArmUnitDrillLineCount(false), LineLimit(seat, Line::Drill));
                    EXPECT_EQ(client->HiredHeroCount(), HiredCount(seat));
                    EXPECT_EQ(client->HiringHeroMaxCount(), HiringLimit(seat));
                    EXPECT_EQ(client->SettlementMaxCount() + 1, TownLimit(seat)); // plus the first town
                    EXPECT_EQ(client->ResourceVilMaxCount(), VillageLimit(seat));
                    EXPECT_EQ(client->GetMaxCorpsCount(), CorpsLimit(seat));
                    if (!seat.IsPrimary())
                        EXPECT_EQ(client->GetMaxCorpsCountOfNewTown(), CorpsLimit(seat));
                    EXPECT_EQ(client->GetMaxStoageCount(), WarehouseLimit(seat));
                    EXPECT_EQ(client->UpdateTempleHeroCount(), TempleOfferCount(seat));
                    EXPECT_EQ(client->HealingHeroCount(), TempleOfferCount(Boosted(seat)));
                    EXPECT_DOUBLE_EQ(client->TradingTimeRateFromTotalEffectValue(), TradingTimeRate(seat));
                    EXPECT_DOUBLE_EQ(client->ExplorationTimeRateFromEffectValue(), ExplorationTimeRate(seat));
                    EXPECT_DOUBLE_EQ(client->DimensionTimeRateFromEffectValue(), DimensionTimeRate(seat));
                    for (const int64_t seconds : {0, 59, 60, 86400})
                    {
                        EXPECT_EQ(Tuning().GetRequiredDiaCount(seconds),
                                  SkippingPrice(seat.book, LocalServer::Wait::Task, seconds));
                        for (const auto& [ours, theirs] : WAITS)
                            EXPECT_EQ(UserInfoData::GetDiaCount(ours, seconds),
                                      SkippingPrice(seat.book, theirs, seconds))
                                << NameOf(theirs);
                    }

                    for (const auto& [number, level] : seat.book.buildings.at(BuildingType::Castle).Levels)
                        EXPECT_EQ(std::ceil(client->BuildingTimeEffectValue(double(level.ReqTime))),
                                  ConstructionSeconds(seat, level));
                    for (const auto& [type, art] : seat.book.arts)
                    {
                        const Ptr<TechnologyData> tech = DM::Inst().GetTechData(int(type));
                        const int level = art.MaxLevel;
                        EXPECT_EQ(tech->GetReqGold(level), CountOf(ResearchPrice(art, level), Resource::Gold));
                        EXPECT_EQ(std::ceil(client->ResearchTimeEffectValue(double(tech->GetReqTime(level)))),
                                  ResearchSeconds(seat, art, level));
                        EXPECT_EQ(client->CheckRequiredTechCondition(tech->m_ReqTechDict), Meets(seat, art.Requires))
                            << NameOf(type);
                    }
                    for (const auto& [type, unit] : seat.book.units)
                    {
                        EXPECT_EQ(client->CheckCanDrillArmUnit(*DM::Inst().GetArmUnitData(type)),
                                  Meets(seat, unit.Requires))
                            << type;
                        EXPECT_EQ(std::ceil(client->ArmUnitDrillTimeEffectValue(unit.DrillReqTime * 77)),
                                  DrillSeconds(seat, unit, 77));
                    }
                });
        });
}

TEST_P(AgreementTest, WhoBecomesTheLordMakesWhatWasForetold)
{
    Everywhere(
        [&]
        {
            Server().WithLord(
                [&](const Seat& seat)
                {
                    const LocalServer::Holding before = seat.holding;
                    std::vector<int64_t> candidates = {LocalServer::NONE};
                    for (const auto& [id, hero] : before.Heroes)
                        candidates.push_back(id);
                    for (const int64_t id : candidates)
                    {
                        SCOPED_TRACE(id);
                        seat.holding.GovernorID = id;
                        if (id != LocalServer::NONE)
                            seat.holding.Heroes.at(id).Post = {};
                        const TerritoryData::Hero lord = Holding()->GetHeroData(id).Get();
                        for (const Stock stock : std::span(STOCKS).first(5))
                            EXPECT_DOUBLE_EQ(Holding()->RateFromEffectValue(stock, lord),
                                             RateOf(seat, LocalServer::STOCKS[int(stock)]));
                        EXPECT_DOUBLE_EQ(Holding()->TradingTimeRateFromTotalEffectValue(lord), TradingTimeRate(seat));
                        seat.holding = before;
                    }
                });
        });
}

TEST_P(AgreementTest, BuildingAndStudyingCostWhatTheClientExpects)
{
    const Ptr<TerritoryLandData> farm = Holding()->GetLandData(TerritoryLandIndex::Land10);
    const BuildingData& building = *DM::Inst().GetBuildingData(BuildingType::Farm);
    const BuildingData::LevelData& next = *building.GetLevelData(farm->m_BuildingLevel + 1);
    const TechnologyData& tech = *DM::Inst().GetTechData(int(TechnologyType::AgriculturalTech));
    const int techLevel = Holding()->GetTechnologyLevel(tech.m_TechnologyType) + 1;
    const bool canStudy = Holding()->HasBuilding(BuildingType::Laboratory);
    Wait(TimeSpan::FromHours(2));

    const auto expectGoldSpent = [&](int64_t price, const std::function<void(NetCallBack)>& send)
    {
        const DateTime then = Server().Now();
        const double before = Holding()->CountAt(Stock::Gold, then);
        ASSERT_EQ(Ask(send)->ResCode, 0);
        // Until the reply arrives, the stock may grow by what two seconds yield.
        EXPECT_NEAR(Holding()->CountAt(Stock::Gold, then), before - double(price), Holding()->Rate(Stock::Gold) / 1800);
        EXPECT_DOUBLE_EQ(Holding()->Rate(Stock::Food), Holding()->RateFromEffectValue(Stock::Food));
    };
    const double seconds = std::ceil(Holding()->BuildingTimeEffectValue(next.m_ReqTime));
    expectGoldSpent(next.m_ReqGold, [](NetCallBack done)
                    { Gateway().StartConstruction(TerritoryLandIndex::Land10, BuildingType::Farm, done); });
    EXPECT_EQ(farm->m_ReqTime, seconds);
    expectGoldSpent(canStudy ? tech.GetReqGold(techLevel) : 0,
                    [&](NetCallBack done) { Gateway().StartTechResearch(tech.m_TechnologyType, done); });
    expectGoldSpent(0, [](NetCallBack done) { Gateway().CancelConstruction(TerritoryLandIndex::Land10, {}, 0, done); });

    const DateTime now = Server().Now();
    const auto patched = Figures(now);
    Load();
    EXPECT_THAT(Figures(now), ContainerEq(patched));
}

TEST_P(AgreementTest, UnitsCostTheSameToDrillHireAndHeal)
{
    const auto expectSame = [](const UnitPrice& client, const LocalServer::Price& server, int64_t times)
    {
        for (const auto& [resource, amount] : server)
            EXPECT_EQ(client.Get(*ValueOf<ReqResourceType>(NameOf(resource))) * times, amount) << NameOf(resource);
    };
    Everywhere(
        [&]
        {
            Server().WithLord(
                [&](const Seat& seat)
                {
                    const TerritoryData village;
                    for (const Ptr<ArmUnitData>& unit : DM::Inst().GetArmUnitList())
                    {
                        SCOPED_TRACE(unit->m_UnitType);
                        const bool isForHire = unit->m_ArmCategoryType == ArmCategoryType::Mercenary;
                        const DrillPrice price(*unit, *Holding(), isForHire ? village : *Holding());
                        for (const int64_t count : {1, 77, 12'345})
                            expectSame(price.Of(count), LocalServer::DrillPrice(seat, unit->m_UnitType, count), 1);
                        expectSame(HealingPrice(*unit), LocalServer::HealingPrice(seat.book, unit->m_UnitType, 77), 77);
                    }
                });
        });
}

void ExpectSameUnits(const Seat& seat, const TerritoryData& client, const LocalServer::Hero& hero)
{
    const TerritoryHeroData* commander = &*client.GetHeroData(hero.ID);
    const Ptr<HeroCorpsData> corps = client.GetHeroCorpsData(hero.ID);
    if (corps)
        corps->GetSectionBuff();
    const LocalServer::Command command = CommandOf(seat, hero);
    for (const auto& [type, row] : seat.book.units)
    {
        const ArmUnitData& unit = *DM::Inst().GetArmUnitData(type);
        const LocalServer::CombatValues values = ValuesOf(seat, type, command);
        EXPECT_EQ(std::tuple(client.GetUnitBuffHitPoint(commander, unit, true, corps.Get()),
                             client.GetUnitBuffAttackPoint(commander, unit, true, corps.Get()),
                             client.GetUnitBuffArmorPoints(commander, unit, true, corps.Get()),
                             client.GetUnitBuffMovingPoint(commander, unit, true, corps.Get()),
                             client.GetUnitBuffConvoyPoint(commander, unit, corps.Get()),
                             client.GetUnitBuffBattleRawReqFood(commander, unit, corps.Get())),
                  std::tuple(values.hitPoints, values.attack,
                             std::array{values.lightArmor, values.heavyArmor, values.magicArmor}, values.moving,
                             values.convoy, values.food))
            << type;
    }
}

TEST_P(AgreementTest, HeroesAndTheirUnitsAreWorthTheSame)
{
    Everywhere(
        [&]
        {
            Server().WithLord(
                [&](const Seat& seat)
                {
                    for (const auto& [id, hero] : seat.holding.Heroes)
                    {
                        SCOPED_TRACE(hero.HeroID);
                        const Ptr<TerritoryHeroData> client = Holding()->GetHeroData(id);
                        const LocalServer::CombatValues values = ValuesOf(seat, hero);
                        EXPECT_THAT(client->Stats(), ElementsAreArray(StatsOf(seat, hero)));
                        EXPECT_EQ(std::tuple(client->HitPointMax(), client->AttackPoint(), client->ArmorPoint(),
                                             client->MovingPoint(), client->ConvoyPoint()),
                                  std::tuple(values.hitPoints, values.attack,
                                             values.lightArmor + values.heavyArmor + values.magicArmor, values.moving,
                                             values.convoy));
                        EXPECT_THAT(client->m_HitPoint, AllOf(Eq(hero.HitPoints), Le(values.hitPoints)));
                        EXPECT_EQ(client->ExpPointMax(),
                                  ExperienceNeeded(seat.book.heroes.at(hero.HeroID), hero.Level));
                        ExpectSameUnits(seat, *Holding(), hero);
                    }
                    KingdomActionReqData patrol;
                    patrol.SetStartTerritory(Holding());
                    for (const auto& [id, hero] : seat.holding.Heroes)
                        patrol.RegisterCorpsHero(Holding()->GetHeroData(id));
                    EXPECT_FLOAT_EQ(patrol.GetBigCrackProbability(),
                                    FortressOdds(seat, patrol.HeroAvgLevel(), patrol.HeroCount()));
                    patrol.UnregisterCorpsAllHero();
                });
        });
}

TEST_P(AgreementTest, EveryReadingFindsEveryKeyThatItLooksFor)
{
    TakeWarnings();
    Everywhere(
        [&]
        {
            const Ptr<TerritoryData> holding = Holding();
            const Ptr<CommonCBData> results[] = {
                ASK(CheckTerrKingdomType(callBack)),
                ASK(TerritoryList(callBack)),
                ASK(LordInfo(callBack)),
                ASK(NotifyInfo(CompleteType::Building, callBack)),
                ASK(TerrArmUnitList(holding->m_KingdomID, holding->m_KingdomLandID, callBack)),
                ASK(TerritoryLandInfo(TerritoryLandIndex::Land01, callBack)),
                ASK(TerritoryTechInfo(int(TechnologyType::Weapon), callBack)),
                ASK(TerritoryArmUnitInfo(103, callBack)),
                ASK(TerritoryHeroList(callBack)),
                ASK(TerritoryHeroListAll(callBack)),
                ASK(TempleHeroList(callBack)),
                ASK(TerritoryHealingList(callBack)),
                ASK(TerritoryItemUsingList(callBack)),
            };
            for (const Ptr<CommonCBData>& result : results)
                EXPECT_EQ(result->ResCode, 0) << &result - results << " " << result->ResMessage;
        });
    ASK(UserInfo(callBack));
    EXPECT_THAT(TakeWarnings(), IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Starts, AgreementTest,
                         Values("new", "settled", "bruised", "stocked", "veteran", "transmitting"),
                         [](const auto& start) { return start.param; });
} // namespace
