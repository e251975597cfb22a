#include "Engine/Input/Input.h"
#include "Engine/Interface/Panel.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputProgressPopup.h"
#include "Project/Popup/Dialogs/LoadingPopup/LoadingPopup.h"
#include "Project/Popup/Dialogs/LoadingPopup/QLoadingPopup.h"
#include "Project/Scenes/FadableScene.h"
#include "Tests/Support/PopupTest.h"
#include "Tests/Support/ScriptedServices.h"

#include <malloc.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
// A popup that records when each of its functions is first called, counted in frames since the popup was created.
class Probe : public ScalablePopupBase
{
public:
    std::shared_ptr<std::vector<std::string>> m_Calls = std::make_shared<std::vector<std::string>>();
    Handler<> m_WhileLoading;

    int Depth() const { return m_PopupPanel->Depth(); }

private:
    void Note(const std::string& call)
    {
        if (std::ranges::none_of(*m_Calls, [&](const std::string& noted) { return noted.starts_with(call); }))
            m_Calls->push_back(Format("{0} {1}", call, App().Time().Frame() - m_MadeIn));
    }
    void InitScripts() override
    {
        Note("load");
        m_WhileLoading();
        ScalablePopupBase::InitScripts();
    }
    void LateLoadPopup() override { Note("late"), ScalablePopupBase::LateLoadPopup(); }
    void UpdatePopup() override { Note("update"), ScalablePopupBase::UpdatePopup(); }
    void UpdateGUI() override { Note("gui"); }
    void PausePopup(bool) override { Note("pause"); }
    void OnShowingEnd() override { Note("shown"), ScalablePopupBase::OnShowingEnd(); }
    void OnHidingEnd() override { Note("hidden"), ScalablePopupBase::OnHidingEnd(); }
    void DestroyPopup() override { Note("destroy"), ScalablePopupBase::DestroyPopup(); }

    int64_t m_MadeIn = App().Time().Frame();
};

class Slide : public MovablePopupBase
{
};

// A popup that doesn't close when it is asked to.
class Stubborn : public MovablePopupBase
{
public:
    Handler<> m_OnHiding;

private:
    std::string TemplateName() const override { return "Tabs"; }
    void HidePopup() override {}
    void OnHiding() override { m_OnHiding(); }
};

class Faulty : public ScalablePopupBase
{
    void DestroyPopup() override { throw std::runtime_error("a record is missing"); }
};

class Homeless : public MiniFramePopupBase
{
};

class PopupManagerTest : public PopupTest
{
protected:
    void SetUp() override
    {
        PopupTest::SetUp();
        DefinePopup("Probe", R"(<sprite name="Face" sprite="Row" size="200 100" button="yes"/>
                                <object name="List" panel="1" hidden="yes"/>)");
        DefinePopup("Slide", R"(<sprite name="Face" sprite="Row" size="200 100"/>)");
    }

    static float Dimming(const PanelPopupBase& popup)
    {
        return popup.m_PopupRootObj->Find("CommonPopupBGPanel/PopupBGPlane")->Alpha();
    }
};

TEST_F(PopupManagerTest, APopupLivesFrameByFrame)
{
    // Open the popup as a reply does: early in a frame, before the manager's own update.
    Ref<Probe> popup;
    App().Post([&] { popup = Popups().ShowPopup<Probe>(); });
    Step();
    const auto calls = popup->m_Calls;
    EXPECT_FALSE(Popups().HasPopup());
    App().SetPaused(true);
    App().SetPaused(false);

    Step(30);
    EXPECT_TRUE(Popups().IsExistPopup<Probe>());
    EXPECT_FALSE(Popups().IsExistPopup<ScalablePopupBase>());
    App().SetPaused(true);
    App().SetPaused(false);
    const Ref<SceneObject> root = popup->m_PopupRootObj;
    popup->SetDestroyCallBack([&] { calls->push_back(root ? "told" : "told too late"); });
    popup->ClosePopup();
    Step(13);

    EXPECT_THAT(*calls, ElementsAre("load 1", "late 2", "update 3", "gui 4", "shown 20", "pause 30", "hidden 42",
                                    "destroy 43", "told"));
    EXPECT_FALSE(popup || root || Popups().HasPopup());
}

TEST_F(PopupManagerTest, WhatAHookOpensLoadsInTheNextFrameUnlessItComesFromAnEnding)
{
    Ref<Probe> fromLoad, fromEnding;
    const Ref<Probe> first = Popups().ShowPopup<Probe>();
    first->m_WhileLoading = [&] { fromLoad = Popups().ShowPopup<Probe>(); };
    first->SetDestroyCallBack([&] { fromEnding = Popups().ShowPopup<Probe>(); });
    Settle();
    first->ClosePopup();
    Settle();
    EXPECT_EQ(fromLoad->m_Calls->front(), "load 1");
    EXPECT_EQ(fromEnding->m_Calls->front(), "load 0");
}

TEST_F(PopupManagerTest, EachPopupLiesAboveTheTopOneThatIsStillOpen)
{
    std::vector<bool> anyOpen;
    Ref<PopupBase> top;
    Popups().PopupChangeCallBack.Add([&](bool open) { anyOpen.push_back(open); });
    Popups().PopupUpdatedCallBack.Add([&](Ref<PopupBase> popup) { top = popup; });

    const Ref<Probe> a = Popups().ShowPopup<Probe>();
    const Ref<Probe> b = Open<Probe>();
    EXPECT_EQ(a->Depth(), -149);
    EXPECT_EQ(b->Depth(), -139);
    EXPECT_EQ(b->m_PopupRootObj->Find<Panel>("CommonPopupBGPanel")->Depth(), -140);
    EXPECT_EQ(b->m_PopupRootObj->Find<Panel>("CommonPopupFGPanel")->Depth(), -131);

    a->ClosePopup();
    const Ref<Probe> c = Open<Probe>();
    EXPECT_EQ(c->Depth(), -129);
    m_Player.Back();
    EXPECT_TRUE(c->IsPopupHiding());
    EXPECT_TRUE(top == Ref<PopupBase>(b));
    m_Player.Back();
    EXPECT_TRUE(b->IsPopupShown()) << "the key reaches the popup that is hiding";

    Settle();
    m_Player.Back();
    EXPECT_THAT(anyOpen, ElementsAre(true, true, true, true, true, false));
    EXPECT_EQ(Open<Probe>()->Depth(), -149);
}

TEST_F(PopupManagerTest, APopupTakesNoTapsBeforeItWasSeenHoweverLongItsFirstFramesTake)
{
    Gl().ShowConfirmPopup("Title", "Is it meant?", {});
    Step(2);
    App().Step(0.5f);
    EXPECT_THROW(m_Player.Press("Btn00"), Player::Failure);
    m_Player.Tap("Btn00");
    m_Player.UntilGone("AlertPopup");
}

TEST_F(PopupManagerTest, AQuickTapBesideAPopupClosesItUnlessItHasOpenedByItself)
{
    Ref<Probe> popup;
    const auto open = [&] { popup = Popups().ShowPopup<Probe>(); };
    const auto closesAtAQuickTap = [&]
    {
        EXPECT_TRUE(StepUntil([&] { return popup->IsPopupShown(); }));
        App().StepFor(0.1f);
        TapBeside();
        Settle();
        return !popup;
    };
    open();
    EXPECT_FALSE(closesAtAQuickTap()) << "The tap was meant for what the popup covers.";
    open();
    EXPECT_TRUE(closesAtAQuickTap()) << "Another popup has led to this one.";
    Popups().CloseLastPopup();
    Settle();

    App().Single<Input>().KeyDown(Key::Return);
    App().Step();
    open();
    EXPECT_TRUE(closesAtAQuickTap()) << "A key has opened it.";

    View(Gl().GameUIRootObj()->Load("Prefabs/Popup/Probe")).OnTap("Face", open);
    m_Player.Press("Face");
    EXPECT_TRUE(closesAtAQuickTap()) << "A tap has opened it.";
}

TEST_F(PopupManagerTest, ARequestToHideIsKeptWheneverItComes)
{
    for (const int frames : {0, 1, 2, 3, 10, 30})
    {
        SCOPED_TRACE(frames);
        const Ref<PopupBase> popups[] = {Popups().ShowPopup<Probe>(), Popups().ShowPopup<Slide>(),
                                         Popups().ShowPopup<LoadingPopup>(), Popups().ShowPopup<QLoadingPopup>()};
        Step(frames);
        for (const Ref<PopupBase>& popup : popups)
            popup->ClosePopup(), popup->ClosePopup();
        Settle();
        EXPECT_EQ(Popups().GetPopupCount(), 0);
    }
    EXPECT_EQ(Open<Probe>()->Depth(), -149);
}

TEST_F(PopupManagerTest, QueuedPopupsTakeTurnsAndSwallowNoTapWhileTheyWait)
{
    const Ref<Probe> first = Popups().EnqueuePopup<Probe>();
    const Ref<Probe> bystander = Open<Probe>();
    const Ref<Probe> second = Popups().EnqueuePopup<Probe>(bystander);
    const Ref<Probe> third = Popups().EnqueuePopup<Probe>();
    bystander->ClosePopup();
    Settle();
    EXPECT_EQ(Popups().GetPopupCount(), 1);
    EXPECT_NO_THROW(m_Player.Press("Face"));

    TapBeside();
    ASSERT_TRUE(StepUntil([&] { return !first; }));
    EXPECT_TRUE(Popups().IsExistPopup(second)) << "in the very frame";
    EXPECT_FALSE(Popups().IsExistPopup(third));
}

TEST_F(PopupManagerTest, TheQueueWaitsOnlyForAnOpenPopup)
{
    const Ref<Probe> current = Open<Probe>();
    const Ref<Probe> behind = Popups().EnqueuePopup<Probe>(current);
    Settle();
    EXPECT_FALSE(Popups().IsExistPopup(behind));

    const Ref<Probe> swapped = Popups().SwapPopup<Probe>(current);
    EXPECT_TRUE(current->IsPopupHiding());
    Ref<Probe> heir;
    behind->SetDestroyCallBack([&] { heir = Popups().SwapPopup<Probe>(behind); });
    for (const Ref<Probe>* next : {&behind, &swapped, static_cast<const Ref<Probe>*>(&heir)})
    {
        Settle();
        EXPECT_TRUE(Popups().IsExistPopup(*next));
        EXPECT_EQ(Popups().GetPopupCount(), 1);
        Popups().CloseLastPopup();
    }
    Settle();

    const Ref<Probe> afterGone = Popups().EnqueuePopup<Probe>(current);
    const Ref<Probe> forGone = Popups().SwapPopup<Probe>(current);
    Settle();
    afterGone->ClosePopup();
    Settle();
    EXPECT_TRUE(Popups().IsExistPopup(forGone));
}

TEST_F(PopupManagerTest, TheBackKeyDoesNotReachPastOneThatIsStillToLoad)
{
    const Ref<Probe> below = Open<Probe>();
    Popups().ShowPopup<Probe>();
    App().Single<Input>().KeyDown(Key::Back);
    Step();
    EXPECT_FALSE(below->IsPopupHiding());
}

TEST_F(PopupManagerTest, ASceneChangeClosesWhatIsLoadedButForTheLoadingCover)
{
    Gl().ShowLoadingPopup();
    for (const int frames : {1, 2, 3, 10, 30})
    {
        SCOPED_TRACE(frames);
        const Ref<Probe> hiding = Open<Probe>();
        const Ref<Probe> swapped = Popups().SwapPopup<Probe>(hiding);
        const Ref<Slide> opening = Popups().ShowPopup<Slide>();
        Step(frames);
        const bool swapWasDone = Popups().IsExistPopup(swapped);
        SceneMgr().CurrScene().As<FadableScene>()->LaunchNextScene(GLEnum::SceneType::KingdomScene, true);
        ASSERT_TRUE(StepUntilScene(GLEnum::SceneType::KingdomScene));
        Settle();

        EXPECT_FALSE(hiding || opening);
        EXPECT_EQ(Popups().IsExistPopup(swapped), !swapWasDone) << "what waits in the queue still gets its turn";
        Popups().CloseAllPopup();
        Settle();
        m_Player.Back();
        Settle();
        EXPECT_EQ(Popups().GetPopupCount(), 1);
        EXPECT_TRUE(Popups().IsExistPopup<LoadingPopup>());
    }
}

TEST_F(PopupManagerTest, APopupThatRefusesToCloseGoesWithItsSceneAndItsHiddenTabSlidesAlong)
{
    DefinePopup("Tabs", R"(<anchor name="Tab" hidden="yes"><object name="Offset"/></anchor>)");
    int sent = 0;
    const Ref<Stubborn> popup = Open<Stubborn>([&](Stubborn& one) { one.m_OnHiding = [&] { ++sent; }; });
    m_Player.Back();
    Settle();
    ASSERT_TRUE(popup);

    const Ref<SceneObject> tab = m_Player.Find("Tab/Offset");
    SceneMgr().Reload(GLEnum::SceneType::KingdomScene);
    EXPECT_TRUE(StepUntil([&] { return !tab || tab->Position().y < -10; }) && tab);
    Settle();
    EXPECT_FALSE(popup);
    EXPECT_EQ(sent, 1);
}

TEST_F(PopupManagerTest, AnAlertLiesAboveTheCoverOfASceneThatHasNotFadedInAndARestartGoesOnAtScaleZero)
{
    SceneMgr().ReplaceScene(GLEnum::SceneType::WorldScene, [] { return std::make_shared<FadableScene>(); });
    App().Time().SetScale(0);
    SceneMgr().Reload(GLEnum::SceneType::WorldScene);
    ASSERT_TRUE(StepUntil([] { return SceneMgr().CurrSceneType() == GLEnum::SceneType::WorldScene; }));
    Gl().ShowAlertPopup("Alas", "The story is lost.");
    m_Player.Until("Btn00", 2);
}

TEST_F(PopupManagerTest, AnAlertThatOutlastsItsSceneDoesNotAnswerIt)
{
    std::vector<std::string> answered;
    const Ref<FadableScene> scene = SceneMgr().CurrScene().As<FadableScene>();
    const Ref<SceneObject> row = Build(R"(<object name="Row"/>)");
    const auto ask = [&](Object* asker, const char* name) {
        Gl().ShowAlertPopup("Title", "Text", {asker, [&answered, name](bool) { answered.push_back(name); }});
    };
    ask(scene.Get(), "scene, in time");
    Settle();
    ask(scene.Get(), "scene, too late");
    ask(row.Get(), "destroyed row");
    Destroy(row);
    scene->LaunchNextScene(GLEnum::SceneType::KingdomScene, true);
    ASSERT_TRUE(StepUntilScene(GLEnum::SceneType::KingdomScene));

    EXPECT_EQ(Popups().GetPopupCount(), 2) << "what had not loaded yet is for the next scene";
    Popups().CloseAllPopup();
    Settle();
    EXPECT_THAT(answered, ElementsAre("scene, in time"));
}

TEST_F(PopupManagerTest, APopupThatThrowsAtItsEndCoversNothingAfterwards)
{
    DefinePopup("Faulty");
    Open<Probe>();
    Open<Faulty>()->ClosePopup();
    Settle();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("a record is missing")));
    EXPECT_NO_THROW(m_Player.Press("Face"));
}

TEST_F(PopupManagerTest, PopupsMoveWhileTheGameStandsStill)
{
    OpenArchives();
    App().Time().SetScale(0);
    const Ref<Probe> delayed = Popups().ShowPopup<Probe>(0.1f);
    const Ref<Slide> slide = Popups().ShowPopup<Slide>();
    const Ref<Probe> dialog = Popups().ShowPopup<Probe>();
    Step(2);
    const Ref<SceneObject> offset = slide->m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset");
    EXPECT_EQ(offset->Position().y, -720);
    EXPECT_EQ(dialog->m_PopupPanelObj->Scale().x, 0.7f);
    EXPECT_EQ(Played("EFM_PopupNormal"), 1);

    Step(9);
    EXPECT_NEAR(dialog->m_PopupPanel->Alpha(), 0.866, 0.001);
    EXPECT_NEAR(dialog->m_PopupPanelObj->Find<Panel>("ContentsUI/Anchor_MM/Offset/List")->Alpha(), 0.866, 0.001);
    EXPECT_NEAR(Dimming(*dialog), 0.606, 0.001);
    EXPECT_GT(dialog->m_PopupPanelObj->Scale().x, 1);
    EXPECT_THROW(m_Player.Press("Probe/PopupPanel/ContentsUI/Anchor_MM/Offset/Face"), Player::Failure);
    Settle();
    EXPECT_EQ(dialog->m_PopupPanelObj->Scale().x, 1);
    EXPECT_EQ(offset->Position().y, 0);

    TapBeside();
    Settle();
    TapBeside();
    Settle();
    EXPECT_FALSE(dialog);
    EXPECT_EQ(Played("EFM_ButtonNormal"), 1);
    slide->ClosePopup();
    Step(9);
    EXPECT_NEAR(offset->Position().y, -720 / 32.0, 0.01);

    EXPECT_FALSE(Popups().IsExistPopup(delayed));
    App().Time().SetScale(1);
    Settle();
    EXPECT_TRUE(Popups().IsExistPopup(delayed));
}

TEST_F(PopupManagerTest, APopupWithoutTemplateCoversNothingAndCanBeClosed)
{
    const Ref<Probe> below = Open<Probe>();
    const Ref<Homeless> popup = Open<Homeless>();
    EXPECT_THAT(TakeWarnings(), testing::Contains(HasSubstr("m_PopupPanelObj is missing")));
    EXPECT_NO_THROW(m_Player.Press("Face"));
    m_Player.Back();
    Settle();
    EXPECT_FALSE(popup);

    Popups().DestroyAllPopup();
    Step();
    EXPECT_FALSE(below);
    EXPECT_EQ(Open<Probe>()->Depth(), -149);
}

TEST_F(PopupManagerTest, AnalyticsHearOfScreensButNotOfAlertsAndCovers)
{
    const auto& analytics = InstallService<ScriptedAnalytics>();
    Gl().ShowLoadingPopup();
    Gl().ShowQLoadingPopup();
    Gl().ShowAlertPopup("Title", "Text");
    Open<Probe>();
    App().SetPaused(true);
    App().SetPaused(false);
    EXPECT_THAT(analytics.calls, ElementsAre("screen KingdomScene Probe", "event app_open"));
}

TEST_F(PopupManagerTest, AThousandPopupsLeaveNoMoreMemoryBehindThanTen)
{
    const auto memoryAfter = [](int popups)
    {
        for (int i = 0; i < popups; i += 5)
        {
            Gl().ShowDetailConfirmPopup("Title", "Costs", {{"ResourceIcon_Gold", 0.5f, 100}}, [](bool) {});
            Gl().ShowLoadingPopup("Waiting");
            Popups().ShowPopup<InputPopup>()->SetInputEndingCallBack([](bool, std::string) {});
            Popups().ShowPopup<InputProgressPopup>()->m_ProgressLimitTime = DateTime().AddSeconds(1e11);
            Popups().EnqueuePopup<Slide>();
            for (int frame = 0; frame < 8; ++frame)
            {
                if (frame == 4)
                    Popups().CloseAllPopup(), Gl().HideLoadingPopup();
                App().Step(0.25f);
            }
            EXPECT_FALSE(Popups().HasPopup());
            // Replaces the usual listener, which keeps all messages in memory. They would count as growth.
            Log::Listen([](Log::Level level, const std::string& text) { EXPECT_NE(level, Log::Level::Error) << text; });
        }
        return static_cast<int64_t>(mallinfo2().uordblks);
    };
    const int64_t afterTen = memoryAfter(10);
    const int64_t growth = memoryAfter(990) - afterTen;
    RecordProperty("growth", static_cast<int>(growth));
    // The allocator keeps some freed memory. A leak of one object per popup would exceed this limit.
    EXPECT_LT(growth, 16'000);
}
} // namespace
