#include "Engine/Core/Format.h"
#include "LocalServer/Turn.h"
#include "Project/Data/Current.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
using StudyHallTest = SignedInTest;

TEST_F(StudyHallTest, AnArtIsSaidToRaiseTheChampionLimitOfAllTowns)
{
    SignInAs("veteran");
    Server().WithLord([](const LocalServer::Seat& seat)
                      { seat.lord.Arts.at(GLEnum::TechnologyType::MagicalPowers).Level = 0; });
    ASSERT_EQ(ServerTest::Ask([](NetCallBack done) { Gateway().TerritoryInfoRefresh(done); })->ResCode, 0);
    Tap("Land05");
    Tap("MenuItem01");
    Tap("[Way of the Charm]/BGSprite");
    const int limit = CurrTerritory()->HiringHeroMaxCount();
    m_Player.Expect("BuffInfoPopup", Format("Champion Limit | {0} > {1}", limit, limit + 3));
    m_Player.Back();
    Tap("[Way of the Charm]/Research");
    EXPECT_TRUE(StepUntil([=] { return CurrTerritory()->HiringHeroMaxCount() == limit + 3; }));
}
} // namespace
