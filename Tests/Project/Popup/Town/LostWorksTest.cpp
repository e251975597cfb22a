#include "LocalServer/Realm/HellArmy.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Popup/Lands/HoldingActions.h"
#include "Tests/Support/ScriptedServices.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
class LostWorksTest : public SignedInTest
{
protected:
    void SetUp() override
    {
        SignedInTest::SetUp();
        m_Device = &InstallService<ScriptedNotifications>();
        SignInAs("veteran");
    }

    bool IsAnnounced(const char* work) const
    {
        return std::ranges::any_of(m_Device->scheduled, [=](const auto& entry)
                                   { return entry.second.text.find(work) != std::string::npos; });
    }

private:
    const ScriptedNotifications* m_Device = nullptr;
};

TEST_F(LostWorksTest, TheDeviceAnnouncesNoneOfADesertedTown)
{
    ASSERT_TRUE(IsAnnounced("'Storage' in 'Heron Ford'"));
    for (const Ptr<KingdomLandData>& town : User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory))
        if (town->TerritoryName() == "Heron Ford")
            HoldingActions::Desert(town);
    for (const char* question : {"items", "Sycees", "DELETED"})
    {
        m_Player.Expect("AlertPopup", question);
        Tap("Btn00");
    }
    EXPECT_TRUE(StepUntil([this] { return IsAnnounced("'Iron Mine' in 'Jade Terrace'"); }));
    EXPECT_FALSE(IsAnnounced("Heron Ford"));
}

TEST_F(LostWorksTest, TheDeviceAnnouncesNoneOfAPalaceThatHasFallen)
{
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            for (LocalServer::Holding* holding : seat.realm.HoldingsOf(seat.lord))
            {
                holding->Drills.clear();
                if (!holding->IsShrine())
                    continue;
                holding->Drills[103] = {100, LocalServer::Task::From(seat.now, 86'400)};
                CallHellArmy(seat, *holding, seat.realm.Lords.begin()->first);
            }
        });
    NotifyMgr().UpdateNotifySetting();
    UserInfoData::KingdomActionDataUpdate();
    WaitAnswered(1);
    ASSERT_TRUE(IsAnnounced("Cloud Gate"));
    Skip(TimeSpan::FromHours(1));
    EXPECT_TRUE(StepUntil([this] { return !IsAnnounced("Cloud Gate"); }));
}

// Giving up a village must not reload the device's notifications. With a bad connection, that would lose them all.
TEST_F(LostWorksTest, AVillageThatIsGivenUpHasNoneToLose)
{
    Server().Spoil(HeaderIDs::NOTIFYINFO, Fault::Drop());
    const Ptr<KingdomLandData> village = User().GetUserTerrKLandResourceVilList().at(0);
    ASK(KingdomVilAbandon(village->m_Kingdom.m_KingdomID, village->m_LandIndex, callBack));
    EXPECT_FALSE(User().GetUserTerrKLandData(village->m_TerritoryID));
    WaitAnswered(1);
    EXPECT_TRUE(IsAnnounced("'Storage' in 'Heron Ford'"));
}
} // namespace
