#include "Project/Global/Reply.h"

#include "Engine/Input/Input.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Popup/Common/View.h"
#include "Tests/Support/PopupTest.h"

namespace
{
struct Result : CommonCBData
{
    enum Code : int
    {
        DONE = 0,
        BREAKS_THE_SCREEN = 1,
        REFUSED = 2
    };

    int OwnCode = 0;
};

// Whether the `Reply` to a request with this result can explain the code to the player.
template <class Code>
concept Explicable = requires(Reply<Result> reply, Code code)
{
    reply.Alert(code, "", "");
};
static_assert(Explicable<Result::Code> && !Explicable<CommonCBData::Code> && !Explicable<int>);

Ptr<CommonCBData> Answered(int ownCode)
{
    const auto result = MakePtr<Result>();
    result->OwnCode = ownCode;
    return result;
}

Ptr<CommonCBData> Failure(int resCode)
{
    const auto result = MakePtr<CommonCBData>();
    result->ResCode = resCode;
    result->ResMessage = "The line is bad.";
    return result;
}

struct ReplyTest : PopupTest
{
    NetCallBack Ask(Object* asker = nullptr)
    {
        return Reply(&Result::OwnCode)
            .Then({asker, [this] { m_Heard += "done"; }})
            .On(Result::BREAKS_THE_SCREEN, [](const Result&) { throw std::runtime_error("a fault of the screen"); })
            .Alert(Result::REFUSED, "No", "Refused.", {asker, [this] { m_Heard += "told"; }})
            .Failed({asker, [this] { m_Heard += "failed"; }});
    }

    std::string m_Heard;
};

TEST_F(ReplyTest, TheCoverGoesHoweverTheRequestEnds)
{
    const struct
    {
        Ptr<CommonCBData> result;
        std::string alert, heard;
        size_t errors = 0;
    } CASES[] = {
        {Answered(Result::DONE), "", "done"},
        {Answered(Result::BREAKS_THE_SCREEN), "", "", 1},
        {Answered(Result::REFUSED), "Refused.", "told"},
        {Answered(7), DisplayText(Message::CantFoundResCodeMessage), "failed"},
        {Failure(CommonCBData::FAIL), "The line is bad.", "failed"},
        {Failure(CommonCBData::PLANED_PROTOCOL), "The line is bad.", "failed"},
        {Failure(CommonCBData::NT_ALREADY), "", "failed"},
    };
    for (const auto& [result, alert, heard, errors] : CASES)
    {
        SCOPED_TRACE(alert + heard);
        const NetCallBack callBack = Ask();
        EXPECT_TRUE(Covered());
        callBack(result);
        EXPECT_FALSE(Covered());
        if (!alert.empty())
        {
            EXPECT_EQ(m_Player.Read("SimpleUI"), alert);
            EXPECT_EQ(m_Heard, "");
            m_Player.Press("Btn00");
            Settle();
        }
        EXPECT_FALSE(Popups().HasPopup());
        EXPECT_EQ(std::exchange(m_Heard, {}), heard);
        EXPECT_EQ(TakeErrors().size(), errors);
    }
}

TEST_F(ReplyTest, AResultOfAnotherClassIsNotRead)
{
    struct Other : CommonCBData
    {
        int OwnCode = 0;
    };
    const NetCallBack callBack = Reply(&Other::OwnCode).Then([this] { m_Heard += "done"; });
    callBack(Answered(Result::DONE));
    EXPECT_EQ(TakeErrors().size(), 1u);
    EXPECT_FALSE(Covered());
    EXPECT_EQ(m_Heard, "");
}

TEST_F(ReplyTest, TheCoverStaysForTheLastRequestAndThroughAChain)
{
    NetCallBack chained;
    const NetCallBack first = Ask();
    const NetCallBack second = Reply().Then([&] { chained = Ask(); });
    Settle();
    const Ref<SceneObject> cover = m_Player.Find("LoadingPopup");
    first(Answered(0));
    second(Answered(0));
    Settle();
    EXPECT_TRUE(cover);
    chained = {};
    EXPECT_FALSE(Covered()) << "a request that was dropped unanswered";
}

TEST_F(ReplyTest, AnAskerThatIsGoneHearsNothing)
{
    const Ref<SceneObject> asker = App().Root().CreateChild("Asker");
    const NetCallBack answered = Ask(asker.Get()), failed = Ask(asker.Get());
    Confirm("Sure?", "Really?", {asker.Get(), [this] { m_Heard += "yes"; }});
    Destroy(asker);
    Step();
    answered(Answered(0));
    failed(Failure(CommonCBData::NT_ALREADY));
    EXPECT_FALSE(Covered());
    m_Player.Press("Btn00");
    Settle();
    EXPECT_EQ(m_Heard, "");
}

TEST_F(ReplyTest, ABadLineIsNotToldOfWhereNobodyAskedAndTheGameAsksAgain)
{
    const Ref<SceneObject> asker = App().Root().CreateChild("Asker");
    const auto failWith = [&](int resCode)
    {
        const NetCallBack callBack = Reply()
                                         .Failed([this] { m_Heard += "failed"; })
                                         .Unasked({asker.Get(), [this] { m_Heard += "again"; }, "Ask"});
        callBack(Failure(resCode));
        EXPECT_FALSE(Covered());
    };
    for (int failures = 0; failures < 2; ++failures)
        failWith(CommonCBData::FAIL);
    EXPECT_FALSE(Popups().HasPopup());
    EXPECT_EQ(m_Heard, "");
    App().Step(6);
    EXPECT_EQ(std::exchange(m_Heard, {}), "again") << "once for both";

    failWith(CommonCBData::PLANED_PROTOCOL);
    m_Player.Press("Btn00");
    Settle();
    EXPECT_EQ(std::exchange(m_Heard, {}), "failed");

    failWith(CommonCBData::FAIL);
    Destroy(asker);
    App().Step(6);
    EXPECT_EQ(m_Heard, "");
}

TEST_F(ReplyTest, TwoTapsInOneFrameAskOnceAndOnlyAYesCounts)
{
    View(Build(R"(<widget name="Buy" panel="-200" size="2000 2000"/>)"))
        .OnTap({}, [&] { Confirm("Sure?", "Really?", [this] { m_Heard += "yes"; }); });
    for (const char* answer : {"Btn01", "Btn00"})
    {
        Input& input = App().Single<Input>();
        for (int tap = 0; tap < 2; ++tap)
        {
            input.FingerDown({40, 40});
            input.FingerUp();
        }
        Settle();
        EXPECT_EQ(Popups().GetPopupCount(), 1);
        m_Player.Press(answer);
        Settle();
    }
    EXPECT_EQ(m_Heard, "yes");
}
} // namespace
