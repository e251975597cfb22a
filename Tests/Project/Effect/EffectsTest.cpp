#include "Engine/Interface/Label.h"
#include "Engine/Interface/Particles.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tweens.h"
#include "Programs/Support/BareScene.h"
#include "Project/Data/Common/News.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Effect/BackShineEffect.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Effect/GoldEffect.h"
#include "Project/Effect/MapEffects.h"
#include "Project/Effect/ShineEffect.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/InstantMessage/InstantMessageManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"
#include "Project/Scenes/FadableScene.h"
#include "Tests/Project/Data/DataTest.h"
#include "Tests/Support/PopupTest.h"

using GLEnum::EffectType;
using GLEnum::QuestRewardType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
struct Tables : DataTest
{
    using DataTest::Load;
};

class EffectsTest : public PopupTest
{
protected:
    static EffectManager& Effects() { return EffectMgr(); }
    static Ref<SceneObject> Live(EffectType type)
    {
        const std::vector<Ref<SceneObject>> effects = Effects().Effects(type);
        return effects.empty() ? nullptr : effects.back();
    }
    static std::vector<std::string> Toasts()
    {
        std::vector<std::string> texts;
        for (const Ref<Label>& label : Gl().GameUIRootObj()->Find("MainEffectPanel")->AllBelow<Label>())
            texts.push_back(label->Text());
        return texts;
    }
    // Steps until the condition holds, and returns how long that took, in real seconds.
    float TimeUntil(const std::function<bool()>& condition)
    {
        const double start = App().Time().Now(Clock::Real);
        EXPECT_TRUE(StepUntil(condition));
        return float(App().Time().Now(Clock::Real) - start);
    }
    static Ref<SceneObject> ShowReward(const CommonRewardBase& reward)
    {
        Effects().ShowEffect<CommonRewardEffect>({}, [=](CommonRewardEffect& effect) { effect.m_RewardData = reward; });
        App().Step();
        return Live(EffectType::CommonRewardEffect);
    }

    static constexpr float FRAMES = 3 * Application::FRAME;
};

// ---- Toasts

TEST_F(EffectsTest, TasksThatEndTogetherAreToldWithOneBeatOfTheDrum)
{
    OpenArchives();
    News::Inst().TaskDone.Raise("first");
    News::Inst().TaskDone.Raise("second");
    App().StepFor(0.25f);
    EXPECT_THAT(Toasts(), ElementsAre("second"));
    EXPECT_EQ(Played("EFM_Drum_01"), 1);

    App().StepFor(2);
    News::Inst().TaskDone.Raise("third");
    EXPECT_EQ(Played("EFM_Drum_01"), 2);
}

TEST_F(EffectsTest, AToastReplacesTheOneBeforeAndRunsWhileTheGameStandsStill)
{
    App().Time().SetScale(0);
    Gl().ShowInstantMessage("first");
    Gl().ShowInstantMessage("second");
    App().StepFor(0.25f);
    EXPECT_THAT(Toasts(), ElementsAre("second"));
    EXPECT_FLOAT_EQ(m_Player.Find("MessageLabel")->WorldAlpha(), 0.85f);
    EXPECT_NEAR(0.25f + TimeUntil([] { return Toasts().empty(); }), 1.7f, FRAMES);
}

TEST_F(EffectsTest, AToastGrowsWithItsTextAndATapEndsItOnce)
{
    Gl().ShowInstantMessage(std::string(120, 'W'), 10);
    Step(2);
    const Ref<SceneObject> toast = Live(EffectType::InstantMessageEffect);
    const Ref<Label> label = toast->Find<Label>("LabelOffset/MessageLabel");
    EXPECT_GT(label->LineCount(), 1);
    EXPECT_EQ(toast->Find<Sprite>("BGSprite")->Size(), (Vec2{1180, 25 + label->PrintedSize().y}));

    m_Player.Press("InstantMessageEffect/BGSprite");
    Step(4);
    const float alpha = toast->Alpha();
    m_Player.Press("InstantMessageEffect/BGSprite");
    EXPECT_LT(toast->Alpha(), alpha);
    EXPECT_LT(TimeUntil([&] { return !toast; }), 0.15f);
}

TEST_F(EffectsTest, QueuedToastsTakeTurnsWhileTheGameStandsStill)
{
    App().Time().SetScale(0);
    for (int number = 0; number < 12; ++number)
        Gl().ShowNewInstantMessage(std::to_string(number));
    EXPECT_THAT(TakeWarnings(), testing::Contains("Instance Messgae Queue is Over : 10"));
    for (int number = 0; number < 11; ++number)
    {
        EXPECT_NEAR(TimeUntil([] { return !Toasts().empty(); }), number == 0 ? 0 : 0.5f, FRAMES);
        EXPECT_THAT(Toasts(), ElementsAre(std::to_string(number)));
        EXPECT_NEAR(TimeUntil([] { return Toasts().empty(); }), 1.7f, FRAMES);
    }
    App().StepFor(1);
    EXPECT_THAT(Toasts(), IsEmpty());
}

TEST_F(EffectsTest, ClearingTheQueueEndsItsPauseToo)
{
    Gl().ShowNewInstantMessage("gone");
    TimeUntil([] { return Toasts().empty(); });
    InstantMgr().ClearMessage();
    Gl().ShowNewInstantMessage("shown");
    Gl().ShowNewInstantMessage("waiting");
    App().StepFor(1);
    EXPECT_THAT(Toasts(), ElementsAre("shown"));

    SceneMgr().ReplaceScene(GLEnum::SceneType::WorldScene, [] { return std::make_shared<BareScene>(); });
    SceneMgr().CurrScene().As<FadableScene>()->LaunchNextScene(GLEnum::SceneType::WorldScene, false);
    for (int look = 0; look < 6; ++look, App().StepFor(0.5f))
        EXPECT_THAT(Toasts(), IsEmpty());
}

TEST_F(EffectsTest, ACompletedCollectionIsToastedOnce)
{
    Tables::Load(CodeTable::Format, R"({"FormatDataList": [{"FID": 1, "Val": "Five Tigers"}]})");
    Tables::Load(CodeTable::Hero,
                 R"({"HeroSectionDataList": [{}], "HeroUnitDataList": [{"HeroID": 1, "Collection": 1}]})");
    Tables::Load(CodeTable::ManageInfo, R"({"HeroCollectionList": [{"TitleFmID": 1, "LevelLimit": 1}]})");
    EditDM().AddCollectedHero(1);
    EXPECT_THAT(Toasts(), ElementsAre("Completed [Five Tigers] Collection"));
    TimeUntil([] { return Toasts().empty(); });
    App().StepFor(1);
    EXPECT_THAT(Toasts(), IsEmpty());
}

// ---- Reward icons, rays of light and gold coins

TEST(Rewards, AreShownInTheOrderOfTheirKinds)
{
    using enum QuestRewardType;
    std::vector kinds = {HeroItem, ArmUnit, VIPPoint, UpgradeHeroCard, ExchangeHeroCard, Reputation, Gold, Diamond};
    const std::vector expected(kinds.rbegin(), kinds.rend());
    StableSort(kinds, [](auto a, auto b) { return CommonRewardBase(a, 1).CompareTo({b, 1}); });
    EXPECT_EQ(kinds, expected);
}

TEST_F(EffectsTest, ARewardsAmountFollowsItsName)
{
    Tables::Load(CodeTable::Format, R"({"FormatDataList": [{"FID": 1, "Val": "Spearman"}]})");
    Tables::Load(CodeTable::ArmUnit, R"({"ArmUnitDataList": [{"ArmUnitType": 7, "NameFmID": 1}]})");
    CommonRewardBase reward(QuestRewardType::ArmUnit, 200);
    reward.m_RewardTarget = 7;
    const Ref<SceneObject> effect = ShowReward(reward);
    const Ref<Label> title = effect->Find<Label>("LabelOffset/TitleLabel");
    EXPECT_EQ(title->Text(), "Spearman");
    EXPECT_EQ(effect->Find("LabelOffset/CountLabel")->Position().x, title->PrintedSize().x + 5);
}

TEST_F(EffectsTest, ARewardTellsItsAmount)
{
    const std::tuple<QuestRewardType, int64_t, const char*> cases[] = {
        {QuestRewardType::Gold, 12'345, "+12,345"},
        {QuestRewardType::Gold, 0, "0"},
        {QuestRewardType::Diamond, -24, "-24"},
        {QuestRewardType::HeroItemTaken, 2, "2"},
        {QuestRewardType::GuildTogetherness, 12, "+12%"},
        {QuestRewardType::TakeHeroCard, 1, "+1"},
        {QuestRewardType::ArmUnit, 5, "+5"},
        {QuestRewardType::BaseProsperity, 5, "+5"},
    };
    for (const auto& [type, count, text] : cases)
    {
        const Ref<SceneObject> effect = ShowReward({type, count});
        EXPECT_EQ(effect->Find<Label>("LabelOffset/CountLabel")->Text(), text);
        EXPECT_EQ(effect->Find("LabelOffset/CountLabel")->Position().x, 5) << "no table knows a title";
        EXPECT_TRUE(effect->Find<Sprite>("IconSprite")->IsVisible()) << text;
    }

    OpenArchives();
    for (const int count : {3, 0, -3})
        for (const QuestRewardType type : {QuestRewardType::PreferPoint, QuestRewardType::Diamond})
            ShowReward({type, count});
    EXPECT_EQ(Played("EFM_Sound_02"), 1);
    EXPECT_EQ(Played("EFM_NPC_PreferUP"), 1);
    EXPECT_EQ(Played("EFM_NPC_PreferDown"), 2);
}

TEST_F(EffectsTest, FlyingIconsKeepGameTimeAndEndByThemselves)
{
    Gl().ShowRewardEffect({10, 20}, QuestRewardType::Food, 5);
    Gl().SetEffectPosition({-50, 0});
    Effects().ShowCommonEffectAtEffectPosition(GLEnum::CommmonPopupEffectType::Research);
    App().Time().SetScale(0);
    App().StepFor(2);
    const Ref<SceneObject> reward = Live(EffectType::CommonRewardEffect);
    const Ref<SceneObject> icon = Live(EffectType::CommonPopupEffect);
    EXPECT_EQ(reward->Position(), (Vec2{10, 20}));
    EXPECT_EQ(icon->Find<Sprite>("IconSprite")->SpriteName(), "Effect_Research");

    App().Time().SetScale(1);
    App().StepFor(0.81f);
    EXPECT_EQ(reward->Position(), (Vec2{10, 120}));
    EXPECT_NEAR(reward->Alpha(), 0.6f, 0.07f);
    EXPECT_EQ(icon->Position(), (Vec2{-50, 90}));
    EXPECT_FLOAT_EQ(icon->Scale().x, 1.2f);
    App().StepFor(0.22f);
    EXPECT_FALSE(reward || icon);
}

TEST_F(EffectsTest, ShinesTurnAndPulseUntilTheyAreEnded)
{
    Effects().ShowEffect<ShineEffect>({}, [](ShineEffect& shine) { shine.m_ToScale = {2, 2}; });
    Effects().ShowEffect<BackShineEffect>();
    Step();
    const Ref<SceneObject> shine = Live(EffectType::ShineEffect)->Find("ShineSprite");
    const Ref<SceneObject> back = Live(EffectType::BackShineEffect);
    back->Get<BackShineEffect>()->ShowEffect();
    Step(90);
    EXPECT_NEAR(shine->Scale().x, 2, 0.01);
    EXPECT_NEAR(shine->Alpha(), 0.3, 0.01);
    EXPECT_NEAR(shine->Angles().z, -54, 0.1);
    EXPECT_NEAR(back->Find("ShineSprite1")->Angles().z, -81, 0.1) << "a second start must not double the speed";
    EXPECT_NEAR(back->Find("ShineSprite2")->Angles().z, 81, 0.1);
    Step(90);
    EXPECT_NEAR(shine->Scale().x, 1, 0.01);
    App().StepFor(10);
    EXPECT_TRUE(shine && back);
}

TEST_F(EffectsTest, MoreLightsSurroundANewHeroOfAHigherGradeAndAllGoWithThePopup)
{
    const auto show = [](int grade)
    {
        const auto hero = MakePtr<HeroUnitData>();
        hero->m_Grade = grade;
        Popups().ShowPopup<TempleNewHeroPopup>()->m_HeroUnitData = hero;
        App().StepFor(0.1f);
    };
    const auto shines = [] { return App().Root().AllBelow<ShineEffect>().size(); };
    for (const auto& [grade, hasRays, hasGlow] : {std::tuple{2, false, false}, {3, true, false}, {6, true, true}})
    {
        SCOPED_TRACE(grade);
        show(grade);
        EXPECT_EQ(App().Root().AllBelow<BackShineEffect>().size(), hasRays);
        EXPECT_EQ(m_Player.Sees("TempleNewHeroPopup/Glow"), hasGlow);
        App().StepFor(1);
        EXPECT_EQ(shines(), 0u);
        Popups().CloseLastPopup();
        Settle();
    }

    show(7);
    std::vector<size_t> waves;
    for (int wave = 0; wave < 4; ++wave, App().StepFor(0.2f))
        waves.push_back(shines());
    EXPECT_THAT(waves, ElementsAre(1, 3, 6, 8));
    Popups().CloseLastPopup();
    Step();
    EXPECT_EQ(shines(), 0u);
    Settle();

    show(7);
    Popups().CloseLastPopup();
    for (int frame = 0; frame < 60; ++frame)
    {
        Step();
        ASSERT_EQ(shines(), 0u) << "a late light in frame " << frame;
    }
}

void ShowGold(Vec2 position, int coins)
{
    EffectMgr().ShowEffect<GoldEffect>({},
                                       [=](GoldEffect& gold)
                                       {
                                           gold.m_Pos = position;
                                           gold.m_PrintString = "+4,800";
                                           gold.m_ParticleCnt = coins;
                                       });
}

TEST_F(EffectsTest, GoldBurstsOutAndEndsAfterItsLabelHasRisen)
{
    ShowGold({100, 0}, 7);
    App().StepFor(0.4f);
    const Ref<SceneObject> gold = Live(EffectType::GoldEffect);
    EXPECT_EQ(gold->Find<Particles>("EffectPos/GoldEffect")->Count(), 7);
    App().StepFor(0.7f);
    EXPECT_EQ(m_Player.Find("EffectLabel")->WorldPosition(), (Vec2{100, 70}));
    EXPECT_NEAR(TimeUntil([&] { return !gold; }), 0.4f, FRAMES);
}

TEST_F(EffectsTest, AllAreTidyEverywhere)
{
    ExpectTidyEverywhere(
        "Effects",
        []
        {
            Gl().GameUIRootObj()->Load("Prefabs/Kit/Screen");
            Effects().ShowEffect<ShineEffect>({}, [](ShineEffect& shine) { shine.m_Position = {-380, 120}; });
            Effects().ShowEffect<BackShineEffect>({}, [](BackShineEffect& shine) { shine.m_Scale = {2.2f, 2.2f}; });
            Gl().ShowRewardEffect({-380, -240}, QuestRewardType::Food, 12'500);
            Gl().ShowDiaConsumeEffect({-380, -320}, 24);
            Gl().SetEffectPosition({380, 40});
            Effects().ShowCommonEffectAtEffectPosition(GLEnum::CommmonPopupEffectType::Build);
            ShowGold({380, -240}, 30);
            App().StepFor(0.35f);
            App().Time().SetScale(0);
        });
}

// ---- Birds and clouds over maps

TEST_F(EffectsTest, BirdsCrossTheMapAndGoWhileItsCloudsStay)
{
    const Ref<SceneObject> map = Build(R"(<object name="Map" panel="0"><object name="Haze"/></object>)");
    ShowMapEffects(map, {2000, 1000}, HOLDING_SKY);
    App().StepFor(19.5f);
    const auto birds = [&] { return map->Find("MapBirdEffect")->AllBelow<TweenPosition>(); };
    EXPECT_THAT(birds(), IsEmpty());
    const Ref<Particles> clouds = map->Find<Particles>("Haze/MapRealCloudEffect/Puffs");
    const int puffs = clouds->Count();
    EXPECT_THAT(puffs, testing::AllOf(testing::Gt(20), testing::Lt(200)));

    App().StepFor(1);
    ASSERT_EQ(birds().size(), 1u);
    const Ref<SceneObject> first = birds()[0]->Node();
    EXPECT_LT(first->Position().x, -900);
    App().StepFor(40);
    EXPECT_FALSE(first);
    EXPECT_EQ(clouds->Count(), puffs);
    for (const Particles::Particle& puff : clouds->Living())
        EXPECT_TRUE(Rect::Around({}, {2010, 1010}).Contains(puff.place));
}

TEST_F(EffectsTest, TheSkyFollowsItsSettings)
{
    const auto cloudsOf = [&](MapSky sky)
    {
        const Ref<SceneObject> map = Build(R"(<object name="Map" panel="0"/>)");
        Effects().ShowEffect<MapRealCloudEffect>(map, [=](MapRealCloudEffect& clouds) { clouds.m_Sky = sky; });
        Step(2);
        return map->Find<Particles>("MapRealCloudEffect/Puffs");
    };
    const int puffs = cloudsOf({.density = 0.02f})->Count();
    const Ref<Particles> deep = cloudsOf({.density = 0.02f, .cloudLifetime = 1, .depth = 2});
    EXPECT_EQ(deep->Count(), 2 * puffs);
    for (int frame = 0; frame < 20; ++frame)
        App().Step(0.5f);
    EXPECT_EQ(deep->Count(), 2 * puffs) << "a puff that has lived its time begins anew";
    EXPECT_GT(cloudsOf({.density = 0.02f, .depth = 1'000'000})->Count(), 1999);

    App().Time().SetScale(0);
    const Ref<SceneObject> map = Build(R"(<object name="Map" panel="0"/>)");
    Effects().ShowEffect<MapBirdEffect>(map, [](MapBirdEffect& birds) { birds.m_MapSize = {2000, 1000}; });
    Effects().ShowEffect<MapCloudEffect>(map,
                                         [](MapCloudEffect& clouds)
                                         {
                                             clouds.m_MapSize = {2000, 1000};
                                             clouds.m_Clock = Clock::Real;
                                         });
    App().StepFor(21);
    EXPECT_THAT(map->Find("MapBirdEffect")->AllBelow<TweenPosition>(), IsEmpty());
    EXPECT_FALSE(map->Find("MapCloudEffect")->AllBelow<TweenPosition>().empty());
}
} // namespace
