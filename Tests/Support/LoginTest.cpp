#include "Tests/Support/LoginTest.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Label.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/Account/AccountManager.h"

namespace
{
// In seconds. Packing the archives and reading the tables take long on a busy machine.
constexpr float PATIENCE = 90;
} // namespace

void LoginTest::Restart()
{
    ServerTest::Restart();
    SwitchNoticeOff();
}

void LoginTest::SwitchNoticeOff()
{
    Server().Change([](LocalServer::Conditions& conditions) { conditions.hasNotice = false; });
}

void LoginTest::PickServer(int serverID)
{
    Tap(Format("Server{0}", serverID));
    Tap(SERVER_LIST_OK);
}

void LoginTest::AcceptDownload()
{
    EXPECT_THAT(AnswerDialog(), testing::ContainsRegex("[0-9]\\.[0-9] ?M"));
}

void LoginTest::AgreeToTerms()
{
    Tap("PolicyUI/CheckBtn");
    Tap("PrivacyUI/CheckBtn");
}

void LoginTest::ReachStartButton(int serverID)
{
    PickServer(serverID);
    AcceptDownload();
    AgreeToTerms();
    m_Player.Until("BtnStart");
}

void LoginTest::SignInAsGuest(int serverID)
{
    ReachStartButton(serverID);
    PlayAsGuest();
    SignedInAs();
}

void LoginTest::PlayAsGuest()
{
    Tap("BtnStart");
    Tap("GuestID");
    EXPECT_EQ(AnswerDialog(), Printed(Message::GuestLoginMessage));
}

std::string LoginTest::AnswerDialog(bool yes)
{
    m_Player.Until("AlertPopup/Btn00", PATIENCE);
    const Ref<SceneObject> dialog = m_Player.Find("AlertPopup");
    const std::string message = m_Player.Read("SimpleUI");
    m_Player.Press(yes ? "AlertPopup/Btn00" : "AlertPopup/Btn01");
    EXPECT_TRUE(StepUntil([&] { return !dialog; }));
    return message;
}

void LoginTest::Tap(std::string_view path)
{
    m_Player.Tap(path, PATIENCE);
}

std::string LoginTest::SignedInAs()
{
    EXPECT_TRUE(StepUntil([] { return SettledScene() > GLEnum::SceneType::LoginScene; }, PATIENCE)) << m_Player.Tree();
    const GLEnum::LoginType type = AccountMgr().LoginType();
    return HttpNetMgr().ServerName() + ", " +
           (type == GLEnum::LoginType::VorelID ? AccountMgr().LoginID() : NameOf(type));
}

std::string LoginTest::Printed(const DisplayText& text)
{
    const Ref<SceneObject> object = App().Root().CreateChild("Printer", false);
    const Ref<Label> label = object->Add<Label>();
    label->SetText(text);
    Destroy(object);
    return label->PrintedText();
}
