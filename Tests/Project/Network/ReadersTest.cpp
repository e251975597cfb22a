// Tests that the changes in a reply reach the models even if no screen waits for the reply.

#include "LocalServer/Acts/Wealth.h"
#include "Project/Data/Current.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Tests/Support/SignedInTest.h"

using namespace testing;

namespace
{
constexpr int NEW_NAME = 403, NEW_TOWN_NAME = 404;

using ReadersTest = SignedInTest;

TEST_F(ReadersTest, AReplyReachesTheModelThoughNobodyWaitsForIt)
{
    SignInAs("veteran");
    Server().WithLord([](const LocalServer::Seat& seat) { seat.lord.Purse[LocalServer::Resource::Diamond] = 100'000; });
    Ptr<KingdomLandData> colony;
    for (const Ptr<KingdomLandData>& land : User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory))
        if (!land->IsCurrentTerritory())
            colony = land;
    ASSERT_TRUE(colony);
    const Ptr<FamilyLandData> cousin = (ASK(FamilyList(0, 0, callBack)), User().GetFamilyLandDataList().at(0));

    Gateway().ChangeLordHeroGreeting("Hail", {});
    Gateway().BuyShopItem(NEW_NAME, -1, "Sun Ce", -1, {});
    Gateway().BuyShopItem(NEW_TOWN_NAME, colony->m_TerritoryID, "Lin", -1, {});
    Gateway().FamilyInfo(cousin->m_UserID, {});
    ASSERT_TRUE(StepUntil([] { return PendingRequests() == 0; }));
    EXPECT_EQ(CurrTerritory()->m_LordHeroGreeting, "Hail");
    EXPECT_EQ(User().m_NickName, "Sun Ce");
    EXPECT_EQ(colony->TerritoryName(), "Lin");
    EXPECT_TRUE(cousin->m_FamilyInfoData);
}
} // namespace
