// Tests of what the script Tests/Roads/army.look doesn't cover: prices, changes during an edit, refusals, mercenaries
// and marches.

#include "Engine/Core/Random.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Camera.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Book.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/HellArmy.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Army/ArmPresetData.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitEdit.h"
#include "Project/Data/Army/UnitPrices.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/CorpsDraft.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Popup/Army/ArmSettingPopup/ArmSettingPopup.h"
#include "Project/Popup/Army/ArmUnitDrillPopup/ArmUnitDrillPopup.h"
#include "Project/Popup/Army/MercenaryRecruitPopup/MercenaryRecruitPopup.h"
#include "Project/Popup/Army/MilitaryCorpsPopup/MilitaryCorpsPopup.h"
#include "Project/Popup/Army/MilitaryMovementPopup/MilitaryMovementPopup.h"
#include "Project/Popup/Army/MilitaryPopup/MilitaryPopup.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsHeroUI.h"
#include "Project/Popup/Growth/HeroUnionPopup/HeroUnionPopup.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreatePopup.h"
#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"
#include "Tests/Support/SignedInTest.h"

using namespace GLEnum;
using namespace testing;
using LocalServer::Seat;

namespace
{
constexpr int GOVERNOR = 902, COMMANDER = 801, FOLLOWER = 701, FREE = 702, NOVICE = 105, FARMER = 101, MARCHING = 706;
constexpr int MILITIA = 101, SPEARMAN = 102, SHIELD_BEARER = 103, HALBERDIER = 104, IRON_HORSE = 204,
              CHARM_WRITER = 401, OX_CART = 702, CAMEL_TRAIN = 703;

struct ArmyTest : SignedInTest
{
    void SetUp() override { SignInAs("veteran"); }

    static Ptr<TerritoryData> Holding() { return User().CurrTerritoryData(); }
    static Ptr<TerritoryHeroData> Hired(int heroID) { return Holding()->GetHeroDataByHeroID(heroID); }
    static int64_t ID(int heroID) { return Hired(heroID)->m_HiredID; }

    static LocalServer::Units Counts(const IArmCorpsData& units)
    {
        LocalServer::Units counts;
        for (const int type : units.GetArmUnitTypeList())
            counts[type] = units.GetArmUnitCount(type);
        return counts;
    }

    // Compares the client's numbers of units with the server's: in the town, wounded, with each hero, and in total.
    void ExpectTheServersUnits()
    {
        Server().WithLord(
            [](const Seat& seat)
            {
                EXPECT_EQ(Counts(*Holding()), seat.holding.Units);
                EXPECT_EQ(Counts(*Holding()->m_ArmUnitInjuredData), seat.holding.Wounded);
                for (const auto& [id, hero] : seat.holding.Heroes)
                    EXPECT_EQ(Counts(*Holding()->GetHeroData(id)), hero.Units) << hero.HeroID;
                for (const auto& [type, count] : AllUnitsOf(seat, seat.lord))
                    EXPECT_EQ(Holding()->GetTotalArmUnitDataCount(type), count) << type;
            });
    }

    void HireNewcomers(int count = INT_MAX)
    {
        Server().WithLord(
            [&](const Seat& seat)
            {
                for (const auto& [heroID, row] : seat.book.heroes)
                    if (!HasHired(seat, heroID) && count-- > 0)
                        Hire(seat, heroID);
            });
    }

    void EditUnits(int heroID)
    {
        Open<MilitaryCorpsPopup>([=](auto& popup) { popup.m_SelectedHeroData = Hired(heroID); });
    }
};

// ---- Prices of drills and healing

TEST_F(ArmyTest, TheMostIsWhatTheStocksPayFor)
{
    const ArmUnitData& unit = *DM::Inst().GetArmUnitData(SPEARMAN);
    const auto canPay = [](const UnitPrice& price)
    {
        return std::ranges::all_of(price.Keys(),
                                   [&](auto type) { return price.Get(type) <= Holding()->GetResCount(type); });
    };
    for (const float rise : {0.0002f, 0.5f, 0.f})
    {
        Edit(DM::Inst().ManageData())->m_ArmUnitDrillResIncRate = rise;
        const DrillPrice price(unit, *Holding(), *Holding());
        EXPECT_TRUE(canPay(price.Of(price.MaxCount()))) << rise;
        // The stocks may still pay for one unit more, since prices are rounded down.
        EXPECT_FALSE(canPay(price.Of(price.MaxCount() + 2))) << rise;
        EXPECT_EQ(price.Tax(10) > 0, rise > 0);
    }
    Edit(Holding())->SetCount(Stock::Iron, 3);
    EXPECT_EQ(DrillPrice(unit, *Holding(), *Holding()).MaxCount(), 0);
}

TEST_F(ArmyTest, AMonthOfDrillAndAHealingWithElementsAreAskedAboutFirst)
{
    const Edit<ArmUnitData> unit = DM::Inst().GetArmUnitData(SHIELD_BEARER);
    unit->m_DrillReqTime = 1e8f;
    unit->m_DrillReqWater = 1;
    EditUser().m_WaterCount = 1000;

    int64_t drilled = 0;
    Open<ArmUnitDrillPopup>(
        [&](ArmUnitDrillPopup& popup)
        {
            popup.m_ArmUnitData = unit;
            popup.m_ArmUnitDrillCallBack = [&](int64_t count) { drilled = count; };
        });
    for (const bool agrees : {false, true})
    {
        Tap("ArmUnitDrillPopup/OK");
        EXPECT_THAT(AnswerDialog(agrees), HasSubstr("more than 30 days"));
        Settle();
        EXPECT_EQ(drilled, agrees ? 1 : 0);
    }

    Tap("Btn01_InjuredUnit");
    Tap("[Shield Bearer]/Portrait");
    m_Player.Until("ArmUnitProfilePopup/Portrait");
    Server().WithLord([](const Seat& seat) { seat.holding.Wounded[SHIELD_BEARER] = 80; });
    ASK(KingdomActionCheck(callBack, true));
    m_Player.Expect("ArmUnitProfilePopup/Portrait", "80");
    Tap("ArmUnitProfilePopup/CloseBtn");
    Tap("[Shield Bearer]/Heal");
    m_Player.Until("[Cancel]");
    EXPECT_THAT(Server().Requests(HeaderIDs::START_ARMUNIT_HEALING), IsEmpty());
    Tap("[OK]");
    m_Player.UntilGone("[Shield Bearer]");
    EXPECT_EQ(Holding()->GetArmUnitInjuredCount(SHIELD_BEARER), 0);
}

// ---- A hero's units

TEST_F(ArmyTest, NoEditMakesOrLosesAUnit)
{
    Random chance(7);
    const std::vector<int> types = Holding()->GetArmUnitTypeList();
    const auto total = [](const IArmCorpsData& pool, const IArmCorpsData& hero)
    {
        LocalServer::Units units = Counts(pool);
        LocalServer::AddUnits(units, Counts(hero));
        return units;
    };
    const LocalServer::Units before = total(*Holding(), *Hired(FREE));
    for (int round = 0; round < 12; ++round)
    {
        ArmUnitEdit edit(Holding(), Hired(FREE));
        for (int step = 0; step < 6; ++step)
        {
            const int type = types[size_t(chance.Range(0, int(types.size())))];
            OrderedMap<int, int64_t> preset;
            preset.Set(type, 200);
            preset.Set(IRON_HORSE, 5);
            switch (chance.Range(0, 6))
            {
            case 0: edit.AssignAll(); break;
            case 1: edit.ReleaseAll(); break;
            case 2: edit.ApplyPreset(preset); break;
            default: edit.SetHeroCount(type, chance.Range(-50, 1000));
            }
            ASSERT_EQ(total(*edit.GetArmUnitList(), *edit.GetHeroArmUnitList()), before);
        }
        if (round % 3 != 0)
            ASK(DeployHeroArmUnitList(ID(FREE), edit.GetHeroArmUnitList()->m_ArmUnitDict, edit.GetUnsetUnitList(),
                                      callBack));
        ASSERT_EQ(total(*Holding(), *Hired(FREE)), before);
    }
    ExpectTheServersUnits();
}

TEST_F(ArmyTest, ADrillThatEndsIsCountedOnTheOpenArmyScreen)
{
    Open<MilitaryPopup>();
    m_Player.Expect("Units/Unit103", "620");
    Skip(TimeSpan::FromMinutes(52));
    m_Player.Expect("Units/Unit103", "1,020");
}

TEST_F(ArmyTest, OpenScreensFollowABoostAndAnArtThatEnd)
{
    const auto endSoon = [](const Seat& seat, LocalServer::Task& task)
    { task = LocalServer::Task::From(seat.now.AddSeconds(-60), 65); };
    const auto boostAttack = [&](const Seat& seat)
    {
        for (const auto& [id, row] : seat.book.shop)
            if (row.ItemType == ShopItemType::IncreasingUnitAttackPoint)
                GrantBoost(seat, id);
        for (auto* boosts : {&seat.holding.Boosts, &seat.lord.Boosts})
            for (auto& [id, boost] : *boosts)
                if (boost.Term.IsRunning)
                    endSoon(seat, boost.Term);
    };
    const auto study = [&](const Seat& seat)
    {
        for (auto& [type, art] : seat.lord.Arts)
            if (art.Level > 0)
                endSoon(seat, art.Work);
    };
    struct
    {
        std::function<void(const Seat&)> begin;
        const char* sample;
        const char* label;
    } const CASES[] = {{boostAttack, "Popup/AllExplorePopup", "AllExplorePopup/Attack"},
                       {study, "Popup/ArmUnitProfilePopup", "ArmUnitProfilePopup/ConditionLabel"}};
    for (const auto& [begin, sample, label] : CASES)
    {
        Server().WithLord(begin);
        ASK(TerritoryInfoRefresh(callBack));
        Samples::Find(sample)->open();
        Settle();
        const std::string before = m_Player.Read(label);
        EXPECT_TRUE(StepUntil([&] { return m_Player.Read(label) != before; })) << before;
        PopupMgr().CloseAllPopup();
    }
}

TEST_F(ArmyTest, ADrillThatEndsRaisesTheLimitAndMovesOnlyAnUntouchedEditor)
{
    Open<MilitaryPopup>([](auto& popup) { popup.SetActiveTab(int(MilitaryType::CorpsForm)); });
    EditUnits(NOVICE);
    Tap("Pool/Unit103");
    Skip(TimeSpan::FromMinutes(52));
    m_Player.Expect("ArmUnitDeployPopup/Portrait", "1,020");
    EXPECT_EQ(m_Player.Read("Pool/Unit103"), "1,020");
    Tap("ArmUnitDeployPopup/Max");
    Tap("ArmUnitDeployPopup/OK");
    m_Player.Expect("Assigned/Unit103", "1,020");

    ASK(StartArmUnitDrill(SPEARMAN, 5, callBack));
    Skip(TimeSpan::FromMinutes(1));
    ASSERT_TRUE(App().StepUntil([] { return Holding()->GetArmUnitCount(SPEARMAN) == 855; }, Player::PATIENCE));
    EXPECT_EQ(m_Player.Read("Pool/Unit102"), "850");
    Tap("MilitaryCorpsPopup/OK");
    m_Player.UntilGone("MilitaryCorpsPopup");
    m_Player.Expect("[Little Dou]/Count", "1,020");
    ExpectTheServersUnits();
}

TEST_F(ArmyTest, EditsOutlastAFailedSaveAndClosingAsksAboutThem)
{
    EditUnits(NOVICE);
    Tap("AllSet");
    Server().Spoil(HeaderIDs::DEPLOY_HERO_ARMUNIT_LIST, Fault::Refuse(CommonCBData::FAIL));
    Tap("MilitaryCorpsPopup/OK");
    AnswerDialog();
    Holding()->ArmUnitCountUpdatedCallBack.Raise();
    Tap("Assigned/Unit102");
    Tap("ArmUnitDeployPopup/Cancel");
    m_Player.Expect("Pool/Unit102", "850");
    m_Player.Back();
    EXPECT_THAT(AnswerDialog(), HasSubstr("Do you want to save this?"));
    m_Player.UntilGone("MilitaryCorpsPopup");
    EXPECT_EQ(Counts(*Holding()), (LocalServer::Units{{SPEARMAN, 850}}));

    EditUnits(NOVICE);
    Tap("Release");
    Tap("MilitaryCorpsPopup/CloseBtn");
    AnswerDialog(false);
    m_Player.UntilGone("MilitaryCorpsPopup");
    EXPECT_EQ(Holding()->GetCorpsUnitCount(), 850);

    EditUnits(FOLLOWER);
    Tap("AllSet");
    Tap("MilitaryCorpsPopup/OK");
    EXPECT_THAT(AnswerDialog(), HasSubstr("You cannot modify"));
    ExpectTheServersUnits();
}

TEST_F(ArmyTest, WhoGivesUnitsToALegionsFollowerIsToldWhyNot)
{
    EditUnits(FOLLOWER);
    const auto arrange = [this](const char* count)
    {
        Tap("Pool/Unit102");
        m_Player.Until("ArmUnitDeployPopup/OK");
        m_Player.Type("ArmUnitDeployPopup/Input", count);
        Tap("ArmUnitDeployPopup/OK");
        m_Player.UntilGone("ArmUnitDeployPopup");
    };
    arrange("100");
    EXPECT_THAT(AnswerDialog(), HasSubstr("You cannot modify"));
    m_Player.Expect("Pool/Unit102", "850");

    // The hero has no units, so a count of 0 changes nothing, and the game shows no refusal.
    arrange("0");
    Tap("MilitaryCorpsPopup/CloseBtn");
    m_Player.UntilGone("MilitaryCorpsPopup");
}

TEST_F(ArmyTest, UnitsThatWereSavedWithoutAReplyAreNotMovedAgain)
{
    EditUnits(NOVICE);
    Tap("Pool/Unit102");
    m_Player.Until("ArmUnitDeployPopup/OK");
    m_Player.Type("ArmUnitDeployPopup/Input", "100");
    Tap("ArmUnitDeployPopup/OK");
    Server().Spoil(HeaderIDs::DEPLOY_HERO_ARMUNIT_LIST, Fault::Drop());
    Tap("MilitaryCorpsPopup/OK");
    AnswerDialog();
    ASSERT_TRUE(StepUntil([] { return Hired(NOVICE)->GetArmUnitCount(SPEARMAN) == 100; }));
    WaitAnswered(1);
    Tap("MilitaryCorpsPopup/OK");
    m_Player.UntilGone("MilitaryCorpsPopup");
    EXPECT_EQ(Hired(NOVICE)->GetArmUnitCount(SPEARMAN), 100);
    ExpectTheServersUnits();
}

TEST_F(ArmyTest, WhoJoinsALegionHandsHisUnitsOverThoughItsCommanderIsJustGettingOthers)
{
    EditUnits(NOVICE);
    Tap("AllSet");
    Tap("MilitaryCorpsPopup/Corps");
    Tap("CorpsCreatePopup/Arrange");
    m_Player.Drop("Cards/Hero703", "CorpsCreatePopup/Slot0");
    Tap("CorpsCreatePopup/Create");
    EXPECT_THAT(AnswerDialog(), HasSubstr("relocated to the legion leader"));
    AnswerDialog();
    m_Player.UntilGone("CorpsCreatePopup");
    Tap("MilitaryCorpsPopup/OK");
    m_Player.UntilGone("MilitaryCorpsPopup");
    EXPECT_THAT(Counts(*Holding()), IsEmpty());
    ExpectTheServersUnits();
}

// ---- Unit presets

TEST_F(ArmyTest, PresetsKeepTheirPlacesOnTheDevice)
{
    const auto presets = MakePtr<ArmPresetData>();
    for (const char* name : {"C", "B", "A"})
        presets->SetArmPreset(name, {});
    presets->DeleteArmPreset("B");
    presets->SetArmPreset("Horse", Hired(COMMANDER)->m_ArmCorpsData.m_ArmUnitDict);
    EXPECT_FALSE(presets->SetArmPreset("Horse", {}));
    EXPECT_FALSE(presets->RenameArmPreset("C", "A"));
    EXPECT_TRUE(presets->RenameArmPreset("C", "Empty"));
    EXPECT_THAT(ArmPresetData().PresetKeyList(), ElementsAre("Empty", "Horse", "A"));

    Open<ArmSettingPopup>([](auto& popup) { popup.m_ArmPresetData = MakePtr<ArmPresetData>(); });
    m_Player.Expect("ArmSettingPopup/Units", "No units in the preset");
    Tap("ArmPresetItem1/BGSprite");
    m_Player.Expect("ArmSettingPopup/Unit202", "900");
    EXPECT_FALSE(m_Player.Sees("ArmSettingPopup/Units/MessageLabel"));
    Tap("ArmPresetItem1/Delete");
    AnswerDialog();
    m_Player.Expect("ArmSettingPopup/Units", "No units in the preset");
    EXPECT_THAT(ArmPresetData().PresetKeyList(), ElementsAre("Empty", "A"));

    // After a deletion, the first preset is selected and the list shows it.
    for (const char* name : {"North", "East", "South", "West"})
        ArmPresetData().SetArmPreset(name, {});
    Tap("ArmSettingPopup/CloseBtn");
    m_Player.UntilGone("ArmSettingPopup");
    Open<ArmSettingPopup>([](auto& popup) { popup.m_ArmPresetData = MakePtr<ArmPresetData>(); });
    m_Player.ScrollTo("ArmSettingPopup/ListUI", "[West]/Delete");
    EXPECT_FALSE(m_Player.Sees("[Empty]"));
    Tap("[West]/Delete");
    AnswerDialog();
    EXPECT_TRUE(m_Player.Sees("[Empty]"));
}

// ---- Dismissing and merging heroes

TEST_F(ArmyTest, WhoIsDismissedThroughHisCardIsInNeitherLegionNorMerge)
{
    Open<CorpsCreatePopup>([](auto& popup) { popup.m_CorpsMasterHeroUnitData = Hired(NOVICE); });
    Edit(Holding())->UnhireHero(ID(NOVICE));
    Settle();
    EXPECT_TRUE(m_Player.Sees("CorpsCreatePopup/HintLabel")) << "it has no commander";
    Tap("CorpsCreatePopup/CloseBtn");
    m_Player.UntilGone("CorpsCreatePopup");

    const std::vector givers = {Hired(FREE), Hired(FARMER)};
    Open<HeroUnionPopup>(
        [&](HeroUnionPopup& merge)
        {
            merge.m_TargetHeroUnitData = Hired(COMMANDER);
            merge.m_ExpHeroUnitDataList = givers;
        });
    Edit(Holding())->UnhireHero(givers[0]->m_HiredID);
    Settle();
    m_Player.Expect("HeroUnionPopup/DescLabel", givers[1]->Name());
    Edit(Holding())->UnhireHero(givers[1]->m_HiredID);
    m_Player.UntilGone("HeroUnionPopup");
}

TEST_F(ArmyTest, ATapBesideAMergeThatIsUnderWayMakesNoSound)
{
    Open<HeroUnionPopup>(
        [](HeroUnionPopup& merge)
        {
            merge.m_TargetHeroUnitData = Hired(COMMANDER);
            merge.m_ExpHeroUnitDataList = {Hired(FREE)};
        });
    Tap("HeroUnionPopup/OK");
    if (PopupMgr().IsExistPopup("AlertPopup"))
        AnswerDialog();
    m_Player.Until("HeroUnionPopup/ResultBar");
    const int before = Played("EFM_ButtonNormal");
    TapBeside();
    Step();
    EXPECT_EQ(Played("EFM_ButtonNormal"), before);
    EXPECT_TRUE(PopupMgr().IsExistPopup<HeroUnionPopup>());
}

// ---- Resources that a march can carry

TEST_F(ArmyTest, TheLoadIsHeldToWhatTheMarchCanCarryNow)
{
    const auto march = MakePtr<KingdomActionReqData>();
    march->m_ActionType = KingdomActionType::Exploration;
    march->SetStartTerritory(Holding());
    march->RegisterCorpsHero(Hired(COMMANDER));
    Open<KingdomActionResPopup>([&](KingdomActionResPopup& popup) { popup.m_ActionReqData = march; });
    Tap("KingdomActionResPopup/ResMaxBtn");
    const auto load = [&]
    {
        int64_t sum = 0;
        for (const char* row : {"GoldInputUI", "FoodInputUI", "WoodInputUI", "IronInputUI"})
            sum += std::stoll(m_Player.Read(std::string(row) + "/CountInput"));
        return sum;
    };
    const int64_t before = load();
    march->UnregisterCorpsAllHero();
    march->RegisterCorpsHero(Hired(FREE));
    const int64_t capacity = march->GetCorpsConvoyPoint() - march->ActionReqFood();
    ASSERT_GT(before, capacity);
    Holding()->HeroDataUpdatedCallBack.Raise();
    EXPECT_EQ(load(), capacity);
    march->UnregisterCorpsAllHero();
    Holding()->HeroDataUpdatedCallBack.Raise();
    EXPECT_EQ(load(), 0);
}

// ---- Replies that arrive out of order

TEST_F(ArmyTest, WhatAnOrderTakesIsCountedOnceThoughAMarchCheckCrossesIt)
{
    const auto overtake = [&](int headerID, const std::function<void(NetCallBack)>& request)
    {
        SCOPED_TRACE(headerID);
        Server().ForgetRequests();
        // The server carries out `request` first, then the march check. The reply to `request` is slow, so the reply to
        // the check arrives first.
        Server().Spoil(HeaderIDs::KINGDOM_ACTION_CHECK, Fault::Hold());
        Server().Spoil(headerID, Fault::Trickle(3));
        const Answer check, answer, secondCheck;
        HttpNetMgr().KingdomActionCheck(check, true);
        ASSERT_TRUE(Arrived(HeaderIDs::KINGDOM_ACTION_CHECK));
        request(answer);
        ASSERT_TRUE(Arrived(headerID));
        Server().Release();
        HttpNetMgr().KingdomActionCheck(secondCheck, true);
        App().StepFor(0.5f);
        ASSERT_FALSE(answer);
        Server().Release();
        ASSERT_TRUE(StandStillUntil([&] { return check && answer && secondCheck; }));
        ExpectTheServersUnits();
    };
    overtake(HeaderIDs::START_ARMUNIT_HEALING,
             [](NetCallBack callBack) { HttpNetMgr().StartArmUnitHealing(SHIELD_BEARER, 10, callBack); });
    for (const auto& row :
         {std::pair(ArmUnitDeleteType::InjuredUnit, SHIELD_BEARER), {ArmUnitDeleteType::TerritoryUnit, SPEARMAN}})
        overtake(HeaderIDs::DELETE_ARMUNIT,
                 [&](NetCallBack callBack) { HttpNetMgr().DeleteArmUnit(row.first, row.second, 10, callBack); });
    ArmUnitEdit edit(Holding(), Hired(NOVICE));
    edit.SetHeroCount(SPEARMAN, 50);
    overtake(HeaderIDs::DEPLOY_HERO_ARMUNIT_LIST,
             [&](NetCallBack callBack)
             {
                 HttpNetMgr().DeployHeroArmUnitList(ID(NOVICE), edit.GetHeroArmUnitList()->m_ArmUnitDict,
                                                    edit.GetUnsetUnitList(), callBack);
             });
}

// ---- Orders that the server refuses

TEST_F(ArmyTest, DrillsAndHealingsAreRefusedForTheirOwnReasons)
{
    const auto drill = [&](int type, int64_t count)
    { return ASK(StartArmUnitDrill(type, count, callBack)).As<StartArmUnitDrillCBData>()->DrillResCode; };
    using Drill = StartArmUnitDrillCBData;
    EXPECT_EQ(drill(SHIELD_BEARER, 1), Drill::DRILL_FAIL_ALREADY);
    EXPECT_EQ(drill(IRON_HORSE, 1), Drill::DRILL_FAIL_CONDITION);
    EXPECT_EQ(drill(CAMEL_TRAIN, 1), Drill::DRILL_FAIL_CONDITION);
    EXPECT_EQ(drill(MILITIA, 1), Drill::DRILL_FAIL_LIMITCOUNT);
    // The other barracks has its own drill queue, which is still free.
    EXPECT_EQ(drill(CHARM_WRITER, 1'000'000), Drill::DRILL_FAIL_RESCOUNT);
    EXPECT_EQ(drill(CHARM_WRITER, 10), Drill::DRILL_SUCCESS);

    const int64_t wounded = Holding()->GetArmUnitInjuredCount(SHIELD_BEARER);
    EXPECT_EQ(
        ASK(StartArmUnitHealing(SHIELD_BEARER, wounded + 1, callBack)).As<StartArmUnitHealingCBData>()->HealingResCode,
        StartArmUnitHealingCBData::HEAL_FAIL_INVALIDCOUNT);
    EXPECT_EQ(ASK(DeleteArmUnit(ArmUnitDeleteType::InjuredUnit, HALBERDIER, 1, callBack))
                  .As<DeleteArmUnitCBData>()
                  ->DeleteResCode,
              DeleteArmUnitCBData::DELETE_FAIL_UNITCOUNT);
    ASK(StartArmUnitHealing(SHIELD_BEARER, 10, callBack));
    ASK(DeleteArmUnit(ArmUnitDeleteType::InjuredUnit, SHIELD_BEARER, 10, callBack));
    EXPECT_EQ(Holding()->GetArmUnitInjuredCount(SHIELD_BEARER), wounded - 20);

    using Result = DeployHeroArmUnitListCBData;
    OrderedMap<int, int64_t> units;
    units.Set(SPEARMAN, 851);
    for (const auto& [heroID, code] : {std::pair{FREE, Result::DEPLOY_FAIL_UNITCOUNT},
                                       {MARCHING, Result::DEPLOY_FAIL_INVALIDHERO},
                                       {FOLLOWER, Result::DEPLOY_FAIL_CORPSNOTCOMMANDERHERO},
                                       {FARMER, Result::DEPLOY_FAIL_CORPSNOTCOMMANDERHERO}})
        EXPECT_EQ(ASK(DeployHeroArmUnitList(ID(heroID), units, {}, callBack)).As<Result>()->DeployResCode, code);
    ExpectTheServersUnits();
}

TEST_F(ArmyTest, ACorpsIsRefusedForItsOwnReasons)
{
    using Result = HeroCorpsAssignCBData;
    const auto assign =
        [&](int64_t corpsID, int master, int flag, HeroFormation formation, std::map<int, int> heroes = {})
    {
        OrderedMap<int, int64_t> positions;
        for (const auto& [position, heroID] : heroes)
            positions.Set(position, ID(heroID));
        return ASK(HeroCorpsAssign(corpsID, master ? ID(master) : -1, flag, int(formation), positions, callBack))
            .As<Result>()
            ->AssignResCode;
    };
    using enum HeroFormation;
    const int64_t first = Holding()->GetHeroCorpsData(ID(COMMANDER))->m_CorpsID;
    EXPECT_EQ(assign(987654, FREE, 2, NoFormation), Result::CORPS_FAIL_NOTEXISTCORPS);
    EXPECT_EQ(assign(-1, 0, 2, NoFormation), Result::CORPS_FAIL_NOTEXISTCORPS);
    EXPECT_EQ(assign(-1, GOVERNOR, 2, NoFormation), Result::CORPS_FAIL_LORD);
    EXPECT_EQ(assign(-1, FREE, 2, NoFormation, {{0, MARCHING}}), Result::CORPS_FAIL_INVALIDHERO);
    EXPECT_EQ(assign(-1, FREE, 2, NoFormation, {{0, FOLLOWER}}), Result::CORPS_FAIL_ALREADYOTHERCORPS);
    EXPECT_EQ(assign(-1, FREE, 0, NoFormation), Result::CORPS_FAIL_INVALIDFLAG);
    EXPECT_EQ(assign(first, COMMANDER, 0, Lure), Result::CORPS_FAIL_INVALIDFORMATION);
    EXPECT_EQ(assign(-1, FREE, 2, NoFormation, {{9, NOVICE}}), Result::CORPS_FAIL_INVALIDPOSITIONHERO);
    EXPECT_EQ(assign(-1, FREE, 2, NoFormation, {{0, NOVICE}, {1, NOVICE}}), Result::CORPS_FAIL_INVALIDPOSITIONHERO);
    EXPECT_EQ(assign(first, COMMANDER, 0, Wedge, {{0, FOLLOWER}, {1, 602}, {2, 704}}), Result::CORPS_FAIL_NOTCHANGED);
    EXPECT_EQ(assign(first, COMMANDER, 0, Wedge, {{3, FOLLOWER}}), Result::CORPS_SUCCESS);
    EXPECT_EQ(Hired(FOLLOWER)->GetCorpsUnitCount(), 0);
    EXPECT_EQ(assign(first, 0, 0, Wedge), Result::CORPS_FAIL_INVALIDCOOLTIME);
    EXPECT_EQ(assign(-1, FREE, 2, NoFormation), Result::CORPS_SUCCESS);
    EXPECT_EQ(assign(-1, NOVICE, 3, NoFormation), Result::CORPS_FAIL_EXCEEDCORPS);
    ExpectTheServersUnits();

    // A corps without a commander is disbanded. Some minutes later, its ID is given to a new corps.
    Skip(TimeSpan::FromMinutes(11));
    EXPECT_EQ(assign(first, 0, 0, Wedge), Result::CORPS_SUCCESS);
    Skip(TimeSpan::FromMinutes(11));
    EXPECT_EQ(assign(-1, COMMANDER, 0, Wedge), Result::CORPS_SUCCESS);
    EXPECT_EQ(Holding()->GetHeroCorpsData(ID(COMMANDER))->m_CorpsID, first);
}

// ---- Carrying capacity of a corps

TEST_F(ArmyTest, TheServerCarriesTheLoadThatACorpsPromises)
{
    OrderedMap<int, int64_t> carts, positions;
    carts.Set(OX_CART, 140);
    positions.Set(8, ID(NOVICE));
    ASK(ReleaseHeroArmUnit(ID(FREE), callBack));
    ASK(DeployHeroArmUnitList(ID(FREE), carts, {}, callBack));
    ASK(HeroCorpsAssign(-1, ID(FREE), 2, int(HeroFormation::NoFormation), positions, callBack));
    ASSERT_GT(Holding()->GetHeroCorpsData(ID(FREE))->GetSectionBuff().Get(ArmSectionType::Transport), 0);

    KingdomActionReqData march;
    march.SetStartTerritory(Holding());
    march.RegisterCorpsHero(Hired(FREE));
    march.RegisterCorpsHero(Hired(NOVICE));
    const int64_t promised = march.GetCorpsConvoyPoint();
    Server().WithLord(
        [&](const Seat& seat)
        {
            auto& heroes = seat.holding.Heroes;
            EXPECT_THAT(JourneyOf(seat, {&heroes.at(ID(FREE)), &heroes.at(ID(NOVICE))}, std::nullopt).capacity,
                        AllOf(Ge(promised), Lt(promised * 5 / 4)));
        });
}

// ---- Choosing the heroes of a corps

TEST_F(ArmyTest, ALongListOfCandidatesHasEachInHisPlaceThoughCardsAreMadeAsTheyAreSeen)
{
    HireNewcomers();
    ASK(TerritoryInfo(callBack));
    const Ptr<HeroCorpsData> corps = Holding()->GetHeroCorpsData(ID(COMMANDER));
    auto candidates = Holding()->GetTerritoryCorpsHeroDataList(corps.Get(), false);
    std::erase_if(candidates, [&](const auto& hero) { return corps->IsCorpsHero(hero->m_HiredID); });
    Open<CorpsCreatePopup>(
        [&](auto& popup)
        {
            popup.m_HeroCorpsData = corps;
            popup.SetActiveTab(int(CorpsCreatePopupType::Hero));
        });

    const auto list = m_Player.Find("Candidates/Cards");
    const auto places = [&]
    {
        std::set<std::pair<float, float>> places;
        for (const auto& card : list->AllBelow<PopupCommonCorpsHeroUI>())
            places.emplace(-card->Node().Position().y, card->Node().Position().x);
        return places;
    };
    EXPECT_LT(places().size(), candidates.size() * 3 / 4);
    const std::string first = list->InChildren<PopupCommonCorpsHeroUI>()->Node().Name();
    m_Player.Drop("Cards/" + first, "Slot0");
    EXPECT_FALSE(m_Player.Sees("Cards/" + first));
    for (int step = 0; step < 50; ++step)
    {
        list->Above<ScrollView>()->MoveBy({0, 50});
        Step();
    }
    EXPECT_EQ(places().size(), candidates.size()) << "with the one who stood in the slot";
}

TEST_F(ArmyTest, NewsLeaveAChampionInTheFingerAndNeverMakeATwinOfHim)
{
    Open<CorpsCreatePopup>(
        [](auto& popup)
        {
            popup.m_HeroCorpsData = Holding()->GetHeroCorpsData(ID(COMMANDER));
            popup.SetActiveTab(int(CorpsCreatePopupType::Hero));
        });
    const auto pixelOf = [this](std::string_view path)
    { return Camera::ViewOf(Layer::Interface).WorldToScreen(m_Player.Find(path)->WorldPosition()); };
    const struct
    {
        std::string from, to;
        bool somebodyJoins;
    } CASES[] = {{"Cards", "Slot0", false}, {"Cards", "Slot0", true}, {"Slot0", "Slot1", true}};
    for (const auto& [from, to, somebodyJoins] : CASES)
    {
        SCOPED_TRACE(from + (somebodyJoins ? ", somebody joins" : ""));
        const std::string name = m_Player.Find(from)->InChildren<PopupCommonCorpsHeroUI>()->Node().Name();
        const int heroes = Holding()->m_HeroDataDict.Count();
        Input& input = App().Single<Input>();
        input.FingerDown(pixelOf(from + "/" + name));
        App().StepFor(0.6f);
        input.FingerMove(pixelOf(to));
        Step(2);
        if (somebodyJoins)
            HireNewcomers(1);
        ASK(KingdomActionCheck(callBack, true));
        EXPECT_EQ(Holding()->m_HeroDataDict.Count(), heroes + somebodyJoins);
        input.FingerUp();
        Step(2);
        EXPECT_TRUE(m_Player.Sees(to + "/" + name));
        EXPECT_FALSE(m_Player.Sees("Cards/" + name));
    }
}

TEST_F(ArmyTest, ALegionThatIsOnlyShownIsNotRearranged)
{
    Open<CorpsCreatePopup>(
        [](auto& popup)
        {
            popup.m_HeroCorpsData = Holding()->GetHeroCorpsData(ID(COMMANDER));
            popup.m_EditMode = CorpsCreatePopup::Mode::ViewOnly;
            popup.SetActiveTab(int(CorpsCreatePopupType::Hero));
        });
    EXPECT_FALSE(m_Player.Sees("HeroTab/TipLabel")) << "it says that champions can be dragged";
    for (const auto& [from, to] : {std::pair("Cards", "Slot5"), {"Slot0", "Slot5"}, {"Slot0", "Candidates"}})
    {
        const auto card = m_Player.Find(from)->InChildren<PopupCommonCorpsHeroUI>();
        const std::string path = from + ("/" + card->Node().Name());
        m_Player.Drop(path, to);
        EXPECT_TRUE(m_Player.Sees(path)) << path << " to " << to;
    }
}

// ---- Corps that have lost a hero

TEST_F(ArmyTest, AHeroWhoHasGoneLeavesTheDraftAndALostCommanderStartsNoCountdown)
{
    const Ptr<HeroCorpsData> corps = Holding()->GetHeroCorpsData(ID(COMMANDER));
    CorpsDraft draft(Holding(), corps, nullptr);
    EXPECT_TRUE(draft.IsUnchanged());
    Edit(Holding())->m_HeroDataDict.Remove(ID(FOLLOWER));
    draft.RemoveGoneHeroes();
    EXPECT_THAT(draft.m_CorpsHeroDict.Keys(), ElementsAre(1, 2));
    EXPECT_FALSE(CorpsDraft(Holding(), nullptr, Hired(FARMER)).m_CommanderHeroData);

    Open<MilitaryPopup>([](auto& popup) { popup.SetActiveTab(int(MilitaryType::CorpsDetail)); });
    m_Player.Expect("MilitaryCorpsInfoItemUI0", "Wedge");
    Edit(Holding())->m_HeroDataDict.Remove(ID(COMMANDER));
    Holding()->HeroCorpsDataUpdateCallBack.Raise();
    Settle();
    EXPECT_TRUE(m_Player.Sees("MilitaryCorpsInfoItemUI0/Flag"));
    EXPECT_FALSE(m_Player.Sees("MilitaryCorpsInfoItemUI0/Waiting/Bar"));
}

// ---- Mercenaries

TEST_F(ArmyTest, MercenariesJoinTheVillageForThePriceThatWasShown)
{
    const Ptr<KingdomLandData> land = User().GetUserTerrKLandResourceVilList().front();
    const auto info = ASK(KingdomLandVilInfo(land->m_Kingdom.m_KingdomID, land->m_LandIndex, callBack));
    const Ptr<TerritoryData> village = info.As<KingdomLandVilInfoCBData>()->VilTerritoryData;
    Open<MercenaryRecruitPopup>(
        [&](auto& popup)
        {
            popup.m_KingdomLandData = land;
            popup.m_CorpsTerritoryData = village;
        });
    const int64_t price =
        DrillPrice(*DM::Inst().GetArmUnitData(CAMEL_TRAIN), *Holding(), *village).Of(100).Get(ReqResourceType::Gold);
    Tap("[Camel Train]/Recruit");
    m_Player.Until("ArmUnitDrillPopup/OK");
    m_Player.Type("ArmUnitDrillPopup/Input", "100");
    EXPECT_FALSE(m_Player.Sees("ArmUnitDrillPopup/Time/Icon"));
    const double gold = Holding()->Count(Stock::Gold);
    Tap("ArmUnitDrillPopup/OK");
    m_Player.Expect("[Camel Train]/CaptionLabel", "100");
    EXPECT_NEAR(gold - Holding()->Count(Stock::Gold), double(price), 5);
    ExpectTheServersUnits();
}

// ---- The list of marches

TEST_F(ArmyTest, TheTabsAndTheSwitchSortTheMarchesAndTheLastTabIsKept)
{
    Tap("Btn02_MilitaryMove");
    m_Player.Expect("MilitaryMovementItemUI0", "Heron Ford");
    m_Player.Expect("MilitaryMovementItemUI1", "Retreat");
    Tap("MilitaryMovementItemUI1/Hero");
    m_Player.Expect("MilitaryDetailPopup/Summary/Transport", "60");
    Tap("MilitaryDetailPopup/Close");
    for (const auto& [button, text] : {std::pair{"Btn01", "Bandit Camp"},
                                       {"Btn02", "No moving armies"},
                                       {"Btn03", "Heron Ford"},
                                       {"Here", "No moving armies"}})
    {
        Tap("MilitaryMovementPopup/" + std::string(button));
        m_Player.Expect("MilitaryMovementPopup/ListUI", text);
    }
    EXPECT_EQ(Config().LastMilitaryMovementTab, MilitaryMovementType::MilitaryMove);
}

TEST_F(ArmyTest, AnArmyThatIsCalledBackTurnsWhereItStands)
{
    Tap("Btn02_MilitaryMove");
    m_Player.Until("[Retreat]");
    const auto distance = [&] { return m_Player.Find("[Bandit Camp]/Hero")->Position().x; };
    const float before = distance();
    Tap("[Retreat]");
    AnswerDialog();
    m_Player.Until("[Finish]");
    EXPECT_NEAR(distance(), before, 5);
}

TEST_F(ArmyTest, AMarchThatIsHiddenIsListedAmongTheHiddenOnly)
{
    Tap("Btn02_MilitaryMove");
    m_Player.Expect("MilitaryMovementItemUI0", "Heron Ford");
    for (const char* hidden : {"HidingUI", "MilitaryMovementItemUI0/Inactive"})
        m_Player.Find(std::string("MilitaryMovementPopup/") + hidden)->SetActive(true);
    Tap("MilitaryMovementItemUI0/Inactive");
    m_Player.Expect("HidingUI/Inactive", "Hidden 1");
    m_Player.Expect("MilitaryMovementItemUI0", "Retreat");

    ASK(KingdomActionList(callBack));
    Tap("HidingUI/Inactive");
    m_Player.Expect("MilitaryMovementItemUI0", "Heron Ford");
    m_Player.Find("MilitaryMovementItemUI0/Inactive")->SetActive(false);
    m_Player.Find("MilitaryMovementItemUI0/Active")->SetActive(true);
    Tap("MilitaryMovementItemUI0/Active");
    m_Player.Expect("MilitaryMovementPopup/ListUI", "No moving armies");
}

TEST_F(ArmyTest, ScoutingASummonedArmyIsFreeOnlyOnce)
{
    Open<MilitaryMovementPopup>();
    m_Player.Until("MilitaryMovementItemUI0/Hero");
    Edit(User().m_KingdomActionData->GetEnemyDataList().front()->m_StartLandData)->m_LandType = KingdomLandType::Hell;
    User().ActionDataUpdatedCallBack.Raise();
    Server().Spoil(HeaderIDs::TERRITORY_ETC_FUNCTION,
                   Fault::Answer(*Json::Parse(R"({"ResCode": 0, "FuncResCode": 0, "FuncType": 1,
                                                 "FuncValues": {"DiamondCount": 77, "ScoutCount": 3}})")));
    m_Player.Expect("MilitaryMovementItemUI0/Scout", "Free");
    Tap("MilitaryMovementItemUI0/Scout");
    AnswerDialog();
    m_Player.Expect("MilitaryMovementItemUI0/Scout/PriceLabel", "6");
    EXPECT_EQ(User().m_DiamondCount, 77);
}

TEST_F(ArmyTest, EachScoutingIsAskedAboutAtItsPriceThoughTheMarchesWereReadAnew)
{
    Server().WithLord(
        [](const Seat& seat)
        {
            for (LocalServer::Holding* home : seat.realm.HoldingsOf(seat.lord))
                if (home->IsShrine())
                    return CallHellArmy(seat, *home, seat.realm.Lords.begin()->first);
        });
    ASK(KingdomActionCheck(callBack, true));
    Open<MilitaryMovementPopup>();
    Tap("[Free]/Start");
    for (const char* question : {"free this time", "Sycee -2", "Sycee -4"})
    {
        ASK(KingdomActionCheck(callBack, true));
        Tap("KingdomLandInfoPopup/Scouting");
        m_Player.Expect("AlertPopup", question);
        Tap("AlertPopup/Btn00");
        m_Player.UntilGone("AlertPopup");
    }
}
} // namespace
