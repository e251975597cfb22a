#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Lands/HoldingActions.h"
#include "Tests/Support/ScriptedServices.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
using DesertedTownTest = SignedInTest;

TEST_F(DesertedTownTest, TheDeviceAnnouncesNoneOfItsWorks)
{
    const ScriptedNotifications& device = InstallService<ScriptedNotifications>();
    SignInAs("veteran");
    const auto isAnnounced = [&](const char* work)
    {
        return std::ranges::any_of(device.scheduled, [=](const auto& entry)
                                   { return entry.second.text.find(work) != std::string::npos; });
    };
    ASSERT_TRUE(isAnnounced("'Storage' in 'Heron Ford'"));
    for (const Ptr<KingdomLandData>& town : User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory))
        if (town->TerritoryName() == "Heron Ford")
            HoldingActions::Desert(town);
    for (const char* question : {"items", "Sycees", "DELETED"})
    {
        m_Player.Expect("AlertPopup", question);
        Tap("Btn00");
    }
    EXPECT_TRUE(StepUntil([&] { return isAnnounced("'Iron Mine' in 'Jade Terrace'"); }));
    EXPECT_FALSE(isAnnounced("Heron Ford"));
}
} // namespace
