#include "Engine/Scene/Templates.h"
#include "Engine/Scene/Timer.h"
#include "Tests/Support/AppTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{
// The lines that `Note` has added since the last call of `Notes`.
struct Diary
{
    std::vector<std::string> lines;
};

void Note(std::string line)
{
    App().Single<Diary>().lines.push_back(std::move(line));
}

std::vector<std::string> Notes()
{
    return std::exchange(App().Single<Diary>().lines, {});
}

// A component that notes each call of its hooks.
class Probe : public Component
{
public:
    std::string m_Word;
    Ref<SceneObject> m_Friend;

    Handler<> Reply() { return HANDLER(OnReply); }
    Handler<bool> Answer() { return HANDLER(OnReply); }

    Routine Count()
    {
        Note("now");
        co_await EndOfFrame();
        Note("end of frame");
        co_await Seconds(0.5f);
        Note("game");
        co_await RealSeconds(0.5f);
        Note("real");
    }

private:
    void Read(const Attributes& attributes) override { m_Word = attributes.Text("word", m_Word); }
    void OnCreate() override { Note("create " + m_Word); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnUpdate() override { Note("update"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void OnReply()
    {
        m_Friend->SetX(1);
        Note("reply " + m_Word);
    }
};
REGISTER_COMPONENT(Probe, "probe");

static_assert(FrameHooksOf<Component>() == 0 && FrameHooksOf<Probe>() == 1 && FrameHooksOf<Timer>() == 2);

Routine Fail()
{
    co_await NextFrame();
    throw std::runtime_error("no rice");
}

class SceneTest : public AppTest
{
protected:
    Ref<SceneObject> m_Object = App().Root().CreateChild("Town");

    Ref<Probe> AddProbe()
    {
        const Ref<Probe> probe = m_Object->Add<Probe>([](Probe& fresh) { fresh.m_Word = "jade"; });
        probe->SetEnabled(false);
        Notes();
        return probe;
    }
};
} // namespace

TEST_F(SceneTest, HooksComeInOrderAndWaitWhileHidden)
{
    m_Object->SetActive(false);
    m_Object->CreateChild("Hall")->Add<Probe>([](Probe& probe) { probe.m_Word = "jade"; });
    Step();
    EXPECT_THAT(Notes(), IsEmpty());

    m_Object->SetActive(true);
    EXPECT_THAT(Notes(), ElementsAre("create jade", "enable"));
    Step(2);
    EXPECT_THAT(Notes(), ElementsAre("start", "update", "update"));

    const Ref<SceneObject> hall = m_Object->Find("Hall");
    Destroy(m_Object);
    Destroy(hall);
    Step();
    EXPECT_THAT(Notes(), ElementsAre("disable", "destroy"));
}

TEST_F(SceneTest, TheDestroyedAnswersUntilTheFrameEndsAndThenIsInert)
{
    m_Object->SetPosition({10, 20});
    const Ref<SceneObject> row = m_Object->CreateChild("Row");
    row->SetX(5);
    Destroy(row);
    EXPECT_FALSE(row);
    EXPECT_FALSE(m_Object->Find("Row"));
    EXPECT_EQ(row->WorldPosition(), (Vec2{15, 20}));
    EXPECT_THAT(TakeErrors(), IsEmpty());

    Step();
    row->SetX(7);
    EXPECT_EQ(row->Position().x, 0);
    EXPECT_FALSE(row->Add<Probe>());
    EXPECT_EQ(TakeErrors().size(), 3u);
}

TEST_F(SceneTest, AReplyReachesAComponentThatItHasJustDestroyedButNotOneThatIsGone)
{
    const Ref<Probe> probe = AddProbe();
    probe->m_Friend = m_Object;
    const Handler<bool> reply = probe->Answer();
    App().Root().CreateChild("Clock")->Add<Timer>([&](Timer& timer) { timer.m_Handler = probe->Reply(); });
    EXPECT_EQ(reply, probe->Answer());

    Destroy(m_Object);
    reply(true);
    App().StepFor(3);
    reply(true);
    EXPECT_THAT(Notes(), ElementsAre("destroy", "reply jade"));
}

TEST_F(SceneTest, AnEventSkipsTheRemovedDelaysTheAddedAndOutlastsAnException)
{
    Event<int> event;
    const Handler<int> removed = [](int) { Note("removed"); };
    const Handler<int> added = [](int) { Note("added"); };
    event.Add(
        [&](int)
        {
            event.Remove(removed);
            event.Add(added);
            MutablePtr<std::string>()->clear();
        });
    event.Add(removed);
    event.Add([](int value) { Note(std::to_string(value)); });

    event.Raise(1);
    event.Raise(2);
    EXPECT_THAT(Notes(), ElementsAre("1", "2", "added"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("empty Ptr"), HasSubstr("empty Ptr")));
}

TEST_F(SceneTest, RoutinesKeepTheirClocksAndEndWithTheirOwner)
{
    const Ref<Probe> probe = AddProbe();
    probe->StartRoutine(probe->Count());
    StartRoutine(nullptr, Fail());
    m_Object->SetActive(false);
    App().Time().SetScale(0);
    Step(60);
    EXPECT_THAT(Notes(), ElementsAre("now", "end of frame"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no rice")));

    App().Time().SetScale(1);
    Step(29);
    EXPECT_THAT(Notes(), IsEmpty());
    Step();
    App().Time().SetScale(0);
    Step(30);
    EXPECT_THAT(Notes(), ElementsAre("game", "real"));

    probe->StartRoutine(probe->Count()).Stop();
    const RoutineHandle last = probe->StartRoutine(probe->Count());
    Destroy(m_Object);
    Step();
    EXPECT_FALSE(last.IsRunning());
    EXPECT_THAT(Notes(), ElementsAre("now", "now", "destroy"));
}

TEST_F(SceneTest, ATimerFiresBeyondItsIntervalAndOnceAFrame)
{
    int calls = 0;
    m_Object->Add<Timer>([&](Timer& timer) { timer.m_Handler = [&] { ++calls; }; });
    for (const auto& [seconds, expected] : {std::pair{1.f, 0}, {1.5f, 1}, {0.f, 2}, {0.f, 2}})
    {
        App().Step(seconds);
        EXPECT_EQ(calls, expected);
    }
}

TEST_F(SceneTest, ANewParentCanKeepTheWorldPlace)
{
    m_Object->SetScale(2);
    m_Object->SetAngles({0, 180, 0});
    const Ref<SceneObject> flag = m_Object->CreateChild("Flag");
    flag->SetPosition({10, 5});
    EXPECT_EQ(flag->WorldPosition(), (Vec2{-20, 10}));

    flag->SetParent(App().Root(), SceneObject::Keep::WorldPlace);
    EXPECT_EQ(flag->Position(), (Vec2{-20, 10}));
    EXPECT_EQ(flag->Scale(), (Vec2{2, 2}));
}

TEST_F(SceneTest, TemplatesUseEachOtherAndHiddenOriginalsAreCopied)
{
    App().Single<Templates>().Define("Prefabs/Row",
                                     R"(<object name="Row" scale="2"><probe name="Cell" word="a"/></object>)");
    const Ref<SceneObject> list = Build(R"(
        <object name="List">
          <use template="Row" name="Original" at="3 4" hidden="yes"><probe name="Cell" word="b"/></use>
        </object>)");
    const Ref<SceneObject> row = list->Find("Original")->Copy();
    EXPECT_THAT(Notes(), IsEmpty());
    row->SetActive(true);
    EXPECT_THAT(Notes(), ElementsAre("create b", "enable"));
    EXPECT_EQ(row->Position(), (Vec2{3, 4}));
    EXPECT_EQ(row->Scale(), (Vec2{2, 2}));

    DestroyChildren(list);
    EXPECT_FALSE(row);
    EXPECT_TRUE(list->Find<Probe>("Original/Cell"));
}

TEST_F(SceneTest, MistakesInATemplateAreNamed)
{
    App().Single<Templates>().Define("Prefabs/Loop", R"(<use template="Loop"/>)");
    for (const auto& [xml, message] : {std::pair{R"(<probe name="A" wrod="x"/>)", "\"wrod\""},
                                       {R"(<object name="A" at="left"/>)", "at=\"left\""},
                                       {R"(<object name="A" style="gaudy"/>)", "no style \"gaudy\""},
                                       {R"(<porbe name="A"/>)", "<porbe>"},
                                       {R"(<use template="Loop"/>)", "uses itself"},
                                       {"<object>\n<a></object>", "line 2"}})
    {
        Build(xml);
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(message)));
    }
    EXPECT_FALSE(App().Root().Load("../README"));
}

TEST_F(SceneTest, ANumberThatCannotBeReadCountsAsMissing)
{
    Attributes attributes;
    for (const char* text : {"12px", "3000000000", ""})
    {
        attributes.Set("limit", text);
        EXPECT_EQ(attributes.Int("limit", 7), 7) << text;
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("can't be read")));
    }
}

TEST_F(SceneTest, AViewAndTheRecordThatItFollowsDoNotKeepEachOther)
{
    struct Follower : Component
    {
        std::shared_ptr<Event<>> m_Changed = std::make_shared<Event<>>();
    };
    const Ref<Follower> view = App().Root().CreateChild("View")->Add<Follower>();
    view->m_Changed->Add({view.Get(), [] {}});
    const std::weak_ptr<Event<>> record = view->m_Changed;
    Destroy(view->Node());
    Step();
    EXPECT_TRUE(record.expired());
}
