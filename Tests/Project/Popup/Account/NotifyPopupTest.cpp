#include "Project/Popup/Account/NotifyPopup/NotifyPopup.h"

#include "Engine/Draw/Texture.h"
#include "Engine/Interface/Picture.h"
#include "LocalServer/Server.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Popup/Account/NotifyPopup/NotifyPopupContentsUI.h"
#include "Tests/Support/PopupTest.h"
#include "Tests/Support/ScriptedServices.h"

using LocalServer::Fault;
using testing::ElementsAre;

namespace
{
TEST(NoticeBody, IsReadUpToItsFirstFault)
{
    using enum NoticeContentsType;
    const std::pair<const char*, std::vector<NotifyPopupContentsUI::Element>> cases[] = {
        {"x<Title> A </Title>y<Text>B</Text><Image></Image>", {{Title, " A "}, {Text, "B"}, {Image, ""}}},
        {"<Text>a <Title> b</Text>", {{Text, "a <Title> b"}}},
        {"<Text>A</Text><title>B</title><Text>C</Text>", {{Text, "A"}}},
        {"<Text>A</Text> 1 < 2 <Text>C</Text>", {{Text, "A"}}},
        {"<Text>A</Text><Text>open", {{Text, "A"}}},
        {"<Undefined>A</Undefined>", {}},
        {"<2>A</2>", {}},
        {"<Text", {}},
        {"", {}},
    };
    for (const auto& [body, elements] : cases)
        EXPECT_EQ(NotifyPopupContentsUI::ProcessContentsParse(body), elements) << body;
}

class NotifyPopupTest : public PopupTest
{
protected:
    static constexpr int64_t NOTICE_ID = 5'000'000'000;

    void SetUp() override
    {
        PopupTest::SetUp();
        Gl().SetNoticeID(NOTICE_ID);
        HttpNetMgr().SetServerUrl(m_Server.GameUrl());
        bool hasSession = false;
        HttpNetMgr().CreateSession(App().Device().language, [&](const Ptr<CommonCBData>&) { hasSession = true; });
        ASSERT_TRUE(StepUntil([&] { return hasSession; }));
    }

    void Serve(const std::string& contents, const std::string& url = "")
    {
        m_Server.Spoil(
            HeaderIDs::NEW_NOTICE_INFO,
            Fault::Answer(Json::Object(
                {{"NoticeResCode", 0}, {"NoticeTitle", " News\n"}, {"NoticeContents", contents}, {"NoticeURL", url}})));
    }
    // Makes the server answer the next `times` requests for this picture. Returns the XML element with which a notice
    // shows the picture.
    std::string ServePicture(const char* name, int width, int height, int times = 1)
    {
        m_Server.Spoil(name, Fault::Body(Image(width, height).ToPng()), times);
        return "<Image>" + m_Server.Address() + name + "</Image>";
    }

    void OpenNotice()
    {
        Open<NotifyPopup>([&](NotifyPopup& popup) { popup.m_CloseCallBack = [this] { ++m_Closed; }; });
    }
    void ReadNotice()
    {
        OpenNotice();
        ASSERT_TRUE(StepUntil([&] { return !m_Player.Sees("LoadingLabel"); }));
    }
    static bool IsDue() { return DM::Inst().ConfigData().IsDisplayNotice(NOTICE_ID); }
    static LocalServer::Options ServerOptions()
    {
        LocalServer::Options options = LocalServing::OptionsOfThisBuild();
        options.keepsRequests = true;
        return options;
    }

    LocalServer::Server m_Server{ServerOptions()};
    int m_Closed = 0;
};

TEST_F(NotifyPopupTest, LaysOutTextsAndThePicturesThatCame)
{
    const std::string wide = ServePicture("/wide.png", 920, 200, 2);
    Serve("<Image>" + m_Server.Address() + "/missing.png</Image><Image></Image><Title>A</Title><Text>B</Text>" + wide +
          ServePicture("/small.png", 460, 50) + wide);
    ReadNotice();
    EXPECT_EQ(m_Player.Read("InfoUI/Title"), "News");
    EXPECT_FALSE(m_Player.Sees("Detail"));

    const Ref<SceneObject> body = m_Player.Find("ContentsPanel/LabelOffset");
    std::vector<Rect> placed;
    for (const Ref<Widget>& widget : body->AllBelow<Widget>())
        placed.push_back(Widget::BoundsIn(widget->Node(), *body));
    ASSERT_EQ(placed.size(), 5u);
    EXPECT_EQ(placed[0].max.y, 0);
    for (size_t next = 1; next < placed.size(); ++next)
        EXPECT_EQ(placed[next - 1].min.y - placed[next].max.y, 10);
    EXPECT_EQ(placed[2].Size(), (Vec2{460, 100}));
    EXPECT_EQ(placed[3].Size(), (Vec2{460, 50}));
    EXPECT_EQ(m_Player.Find("ContentsPanel/BGSprite")->Get<Widget>()->Size(), (Vec2{500, -placed[4].min.y}));

    const std::weak_ptr<Texture> texture = body->AllBelow<Picture>().front()->GetTexture();
    m_Player.Back();
    Settle();
    EXPECT_TRUE(texture.expired());
}

TEST_F(NotifyPopupTest, HowItIsClosedDecidesWhenItIsDueAgain)
{
    for (const auto& [button, inThisRun, afterRestart] :
         {std::tuple{"", true, true}, {"CloseX", false, true}, {"Close", false, true}, {"CheckBtn", false, false}})
    {
        SCOPED_TRACE(button);
        m_Closed = 0;
        ReadNotice();
        *button ? m_Player.Press(button) : m_Player.Back();
        Settle();
        EXPECT_EQ(m_Closed, 1);
        EXPECT_EQ(IsDue(), inThisRun);
        Restart();
        SetUp();
        EXPECT_EQ(IsDue(), afterRestart);
    }
}

TEST_F(NotifyPopupTest, OpensOnlyWebLinksAndStaysOpen)
{
    ScriptedLinks& links = InstallService<ScriptedLinks>();
    for (const char* url : {"https://jade.example/news", "file:///etc/passwd"})
    {
        Serve("<Text>A</Text>", url);
        ReadNotice();
        m_Player.Press("Detail");
        Settle();
        m_Player.Press("Close");
        Settle();
    }
    EXPECT_THAT(links.calls, ElementsAre("https://jade.example/news"));
}

TEST_F(NotifyPopupTest, ClosesWithoutANoticeAndWaitsAfterAFailure)
{
    m_Server.Change([](LocalServer::Conditions& conditions) { conditions.hasNotice = false; });
    OpenNotice();
    EXPECT_TRUE(StepUntil([&] { return m_Closed == 1; }));

    m_Server.Spoil(HeaderIDs::NEW_NOTICE_INFO, Fault::Refuse(CommonCBData::UNDEFINED_PROTOCOL));
    OpenNotice();
    EXPECT_TRUE(StepUntil([&] { return Popups().IsExistPopup("AlertPopup"); }));
    EXPECT_EQ(m_Player.Read("LoadingLabel"), "Loading...");
}

TEST_F(NotifyPopupTest, AnAnswerAfterItsEndChangesNothing)
{
    for (const LocalServer::Target& late : {LocalServer::Target(HeaderIDs::NEW_NOTICE_INFO), {"/notice/picture"}})
    {
        m_Server.Spoil(late, Fault::Hold());
        OpenNotice();
        ASSERT_TRUE(StepUntil([&] { return !m_Server.Requests(late).empty(); }));
        m_Player.Press("Close");
        Settle();
        m_Server.Release();
        Settle();
        EXPECT_FALSE(Popups().HasPopup());
    }
    EXPECT_EQ(m_Server.Requests("/notice/picture").size(), 1u);
}

TEST_F(NotifyPopupTest, IsTidyEverywhere)
{
    ExpectTidyEverywhere("Notice", [&] { ReadNotice(); });
    ExpectTidyEverywhere("NoticeWithLink",
                         [&]
                         {
                             Serve("<Title>Harvest</Title><Text>Fields yield [FFBF00]double[-].</Text>", "http://a");
                             ReadNotice();
                         });
}
} // namespace
