// Tests of a network connection that breaks while the game waits for an answer, and comes back.

#include "Tests/Support/PhoneLine.h"
#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Tests/Support/SignedInTest.h"

#include <thread>

namespace
{
class PhoneLineTest : public SignedInTest
{
protected:
    void SetUp() override
    {
        SignInAs("veteran");
        Gateway().SetServerUrl(m_Line.Url());
    }

    // The phone's system ends the game without telling the server, and the player starts the game again.
    void StartAnew()
    {
        GameTest::Restart();
        m_Line.ComeBack();
        LocalServing::PointGameAt(Server());
        QuickStart(Server());
        Gateway().SetServerUrl(m_Line.Url());
    }

    // Closes two dialogs that report a timeout. The network comes back while the second dialog is open.
    void ReadOfTimeouts()
    {
        for (const bool isBack : {false, true})
        {
            for (int seconds = 0; seconds < 40 && !m_Player.Sees("AlertPopup"); ++seconds)
                App().Step(1);
            if (isBack)
                m_Line.ComeBack();
            EXPECT_EQ(AnswerDialog(), Printed(Message::NTMSG_ErrorTimeout));
        }
        WaitAnswered(1);
    }

    // The price of an item that gets more expensive with each purchase. So it tells how many the player has bought.
    int64_t ReadPrice()
    {
        if (!m_Player.Sees("ShopItemListPopup"))
        {
            Tap("ChargeBtn");
            Tap("[Special]");
        }
        m_Player.ScrollTo("ShopItemListPopup/ItemPanel", "[Sworn Cousin]/Buy");
        return Text::ParseInt(Text::Replace(m_Player.Read("[Sworn Cousin]/PriceLabel"), ",", "")).value();
    }

    void Buy()
    {
        Tap("[Sworn Cousin]/Buy");
        Tap("Btn00");
        m_Player.UntilGone("AlertPopup");
    }

    static int64_t& SyceesOf(const LocalServer::Seat& seat) { return seat.lord.Purse[LocalServer::Resource::Diamond]; }

    PhoneLine m_Line{Server().GameUrl()};
};
} // namespace

TEST_F(PhoneLineTest, AnOrderIsCarriedOutOnceOrNotAtAllAndThePlayerSeesWhich)
{
    constexpr size_t ALL = SIZE_MAX;
    struct Case
    {
        const char* moment;
        // How many bytes of the request and of its reply get through before the network is lost.
        size_t asked, answered;
        bool isCarriedOut, endsGame = false;
    };
    for (const auto& [moment, asked, answered, isCarriedOut, endsGame] :
         std::initializer_list<Case>{{"before it connects", 0, 0, false},
                                     {"before it is sent", 0, ALL, false},
                                     {"while it is sent", 200, ALL, false},
                                     {"before the answer", ALL, 0, true},
                                     {"within the answer", ALL, 200, true},
                                     {"before it is sent, and the game ends", 0, ALL, false, true},
                                     {"while it is sent, and the game ends", 200, ALL, false, true},
                                     {"before the answer, and the game ends", ALL, 0, true, true}})
    {
        SCOPED_TRACE(moment);
        constexpr int64_t PURSE = 9'000;
        Server().WithLord([&](const auto& seat) { SyceesOf(seat) = PURSE; });
        ASK(UserInfoRefresh(callBack));
        const int64_t price = ReadPrice();
        WaitAnswered(1);
        asked + answered > 0 ? m_Line.GoAfter(asked, answered) : m_Line.Go();
        Buy();
        ASSERT_TRUE(StandStillUntil([&] { return m_Line.IsGone(); }));
        endsGame ? StartAnew() : ReadOfTimeouts();

        EXPECT_EQ(ReadPrice() > price, isCarriedOut);
        m_Player.Expect("DiaCounterUI", Format("{0:N0}", isCarriedOut ? PURSE - price : PURSE));
        if (!isCarriedOut)
            Buy();
        WaitAnswered(1);
        m_Line.Retry();
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        Server().WithLord([&](const auto& seat) { EXPECT_EQ(SyceesOf(seat), PURSE - price); });
    }
}

TEST_F(PhoneLineTest, AnOrderThatWaitsForTheLineIsCarriedOutWhenItIsBackInTime)
{
    const int64_t price = ReadPrice();
    WaitAnswered(1);
    m_Line.GoAfter(200, SIZE_MAX);
    Buy();
    ASSERT_TRUE(StandStillUntil([&] { return m_Line.IsGone(); }));
    App().Step(25);
    m_Line.ComeBack();
    m_Line.Retry();
    EXPECT_TRUE(StandStillUntil([] { return PendingRequests() == 0; }));
    EXPECT_GT(ReadPrice(), price);
}
