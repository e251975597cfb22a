#include "Project/Popup/Dialogs/LoadingPopup/LoadingPopup.h"

#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Popup/Dialogs/LoadingPopup/QLoadingPopup.h"
#include "Tests/Support/PopupTest.h"

namespace
{
using LoadingPopupTest = PopupTest;

TEST_F(LoadingPopupTest, ItCoversTheScreenUntilItsOpenerClosesIt)
{
    Gl().ShowAlertPopup("Title", "Below");
    const Ref<LoadingPopup> popup = Open<LoadingPopup>([](LoadingPopup& p) { p.SetMessage("First"); });
    EXPECT_EQ(m_Player.Read("LoadingPopup"), "First");
    EXPECT_NEAR(popup->m_PopupRootObj->Find("CommonPopupBGPanel/PopupBGPlane")->Alpha(), 0.21, 0.001);
    popup->SetMessage("Second");
    EXPECT_EQ(m_Player.Read("LoadingPopup"), "Second");
    HttpNetMgr().OnSlowDownload.Raise(1000, 0.125);
    EXPECT_EQ(m_Player.Read("LoadingPopup"), "12.50%");

    EXPECT_THROW(m_Player.Press("Btn00"), Player::Failure);
    TapBeside();
    m_Player.Back();
    EXPECT_TRUE(popup->IsPopupShown());

    popup->ClosePopup();
    Step(13);
    EXPECT_TRUE(popup);
    Step();
    EXPECT_FALSE(popup);
    EXPECT_NO_THROW(m_Player.Press("Btn00"));
}

TEST_F(LoadingPopupTest, AShortWaitPassesWithoutAFlash)
{
    Gl().ShowLoadingPopup();
    Step(2);
    const Ref<SceneObject> plane = m_Player.Find("PopupBGPlane");
    Gl().HideLoadingPopup();
    for (Step(); plane; Step())
        EXPECT_LE(plane->Alpha(), 0.01f);
}

TEST_F(LoadingPopupTest, WhileItFadesTheBackKeyClosesWhatLiesBelow)
{
    Gl().ShowAlertPopup("Title", "Below");
    Open<LoadingPopup>()->ClosePopup();
    m_Player.Back();
    EXPECT_TRUE(m_Player.Sees("LoadingPopup"));
    m_Player.UntilGone("AlertPopup");
}

TEST_F(LoadingPopupTest, ItsIconTurnsInGameTime)
{
    App().Time().SetScale(0);
    Open<LoadingPopup>();
    EXPECT_EQ(m_Player.Find("IconSprite")->Angles().z, 0);
    App().Time().SetScale(1);
    Step(30);
    EXPECT_NEAR(m_Player.Find("IconSprite")->Angles().z, -54, 0.01);
    EXPECT_NEAR(m_Player.Find("IconBGSprite")->Angles().z, 306, 0.01);
}

TEST_F(LoadingPopupTest, TheQuickOneLetsAShortWaitPassUnseen)
{
    App().Time().SetScale(0);
    const Ref<QLoadingPopup> popup = Open<QLoadingPopup>([](QLoadingPopup& p) { p.SetDelayTime(0); });
    EXPECT_NEAR(m_Player.Find("PopupBGPlane")->Alpha(), 0.01, 0.001);
    App().StepFor(1.1f);
    EXPECT_NEAR(m_Player.Find("PopupBGPlane")->Alpha(), 0.15, 0.001);
    EXPECT_FALSE(m_Player.Sees("IconSprite"));
    App().StepFor(0.1f);
    EXPECT_TRUE(m_Player.Sees("IconSprite"));

    popup->ClosePopup();
    Step(2);
    EXPECT_FALSE(popup);
}
} // namespace
