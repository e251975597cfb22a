#include "Project/Scenes/KingdomScene/KingdomScene.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Turn.h"
#include "Project/Data/Current.h"
#include "Project/Data/UserInfoData.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
class KingdomSceneTest : public SignedInTest
{
};

TEST_F(KingdomSceneTest, AMapThatStaysOpenShowsThatAPalaceHasFallen)
{
    SignInAs("veteran");
    KingdomScene::GoKingdomScene(0, 0, GLEnum::KingdomLandIndex::Land00, true);
    m_Player.Expect("KingdomLandInfoPopup/Lord", "Murong Ba");
    Server().WithLord([](const LocalServer::Seat& seat)
                      { GiveUp(seat, *LandAt(seat, {User().m_CurrKingdomID, 0}).holding); });
    Skip(TimeSpan::FromMinutes(10));
    m_Player.Expect("KingdomLandInfoPopup/Lord", "None");
}
} // namespace
