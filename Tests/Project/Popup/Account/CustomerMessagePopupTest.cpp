#include "Project/Popup/Account/CustomerMessagePopup/CustomerMessagePopup.h"

#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Network/Http/Protocol/Session.h"
#include "Tests/Support/PopupTest.h"
#include "Tests/Support/ServerTest.h"

using testing::HasSubstr;

namespace
{
void OpenStoryForm()
{
    const Ref<CustomerMessagePopup> form = PopupMgr().ShowPopup<CustomerMessagePopup>();
    form->m_PopupType = GLEnum::CustomerMessagePopupType::VNovel;
    form->m_Title = DisplayText(Caption::VNComment);
    form->m_Tip = DisplayText(Message::VNCommentTip);
    form->m_TipContents = DisplayText(Message::VNReportDescription);
    form->m_HideContents = "scene 7";
    form->m_Contents = "The river were wide.\n";
}

struct CustomerMessagePopupTest : ServerTest
{
    CustomerMessagePopupTest()
    {
        StartInBareScene();
        OpenSession();
    }

    void Fill(std::initializer_list<std::pair<std::string, const char*>> fields)
    {
        for (const auto& [field, text] : fields)
        {
            m_Player.Until(field + "/BGSprite");
            m_Player.Type(field + "/BGSprite", text);
        }
    }

    // Sends the letter, and returns what the screen then shows. The local server takes no letters, so the test replies.
    std::string Send(int answer = CustomerMessageCBData::SEND_SUCCESS)
    {
        Server().Mend();
        Server().Spoil(HeaderIDs::CUSTOMER_MESSAGE,
                       Fault::Answer(Json::Object({{"ResCode", 0}, {"SendResCode", answer}})));
        m_Player.Until("Send");
        m_Player.Press("Send");
        Step(2);
        EXPECT_TRUE(StepUntil([] { return !Gl().GameUIRootObj()->Find("LoadingPopup"); }));
        App().StepFor(0.6f);
        return m_Player.Tree();
    }

    std::vector<LocalServer::Request> Sent() { return Server().Requests(HeaderIDs::CUSTOMER_MESSAGE); }
};

using CustomerMessageLookTest = PopupTest;
} // namespace

TEST_F(CustomerMessagePopupTest, AGuestNeedsNoNameButASubjectATextAndAnAddress)
{
    Gl().GoGuestCustomerPage();
    Fill({{"Email", "liu.example.org"}, {"Title", " Help "}, {"Contents", "  "}});
    EXPECT_THAT(Send(), HasSubstr("Typed information is incorrect."));
    Fill({{"Contents", "My town\nis gone "}});
    EXPECT_THAT(Send(), HasSubstr("Please enter an actual E-mail address."));
    Fill({{"Email", "liu@example.org"}});
    EXPECT_THAT(Send(), HasSubstr("The message has been sent."));

    ASSERT_EQ(Sent().size(), 1u);
    const Json fields = Sent()[0].fields;
    EXPECT_EQ(fields.GetInt("MessageType"), 2);
    EXPECT_EQ(fields.GetString("MessageTitle"), "Help");
    EXPECT_EQ(fields.GetString("MessageContents"), "My town\nis gone");
    EXPECT_EQ(fields.GetString("DeviceID"), Build::DeviceUniqueID());
    EXPECT_TRUE(StepUntil([] { return !PopupMgr().HasPopup(); }));
}

TEST_F(CustomerMessagePopupTest, ARefusalKeepsWhatWasTyped)
{
    Gl().GoCustomerPage();
    Fill({{"Sender", "Liu"}, {"Email", "liu@example.org"}, {"Title", "Help"}, {"Contents", "I can't sign in"}});
    for (const auto& [code, alert] :
         {std::pair(1, "The lord name is invalid"), {2, "Typing Error"}, {5, "Server Error"}})
    {
        EXPECT_THAT(Send(code), HasSubstr(alert));
        m_Player.Until("Btn00");
        m_Player.Press("Btn00");
    }
    EXPECT_THAT(Send(), HasSubstr("The message has been sent."));
    EXPECT_EQ(Sent().back().fields.GetString("NickName"), "Liu");
}

TEST_F(CustomerMessagePopupTest, ASceneIsSentOnlyOnceItsTextIsChanged)
{
    EditUser().m_NickName = "Liu";
    OpenStoryForm();
    EXPECT_THAT(Send(), HasSubstr("Rewrite them"));
    EXPECT_TRUE(Sent().empty());
    Fill({{"Contents", "The river was wide."}});
    EXPECT_FALSE(m_Player.Sees("TipContentsLabel"));
    Send();
    ASSERT_EQ(Sent().size(), 1u);
    EXPECT_EQ(Sent()[0].fields.GetString("MessageTitle"), "scene 7");
    EXPECT_EQ(Sent()[0].fields.GetString("NickName"), "Liu");
}

TEST_F(CustomerMessageLookTest, IsTidy)
{
    ExpectTidyEverywhere("CustomerMessagePopup", [] { Gl().GoCustomerPage(); });
    ExpectTidyEverywhere("CustomerMessagePopup.Story", OpenStoryForm);
}
