// Palaces that change hands, and a lord who holds several.

#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class PalacesTest : public RealmTest
{
protected:
    void SetUp() override
    {
        RealmTest::SetUp();
        Begin("veteran");
    }

    static Seat Found(const Seat& seat, Place place)
    {
        return seat.At(FoundHolding(seat, seat.lord, KingdomLandType::Shrine, place, ""));
    }
};

TEST_F(PalacesTest, TheTurbansWhomALordHasPaidSpareThePalaceOnceItIsHis)
{
    const Place rivals{100, SHRINE_LAND};
    With(
        [&](const Seat& seat)
        {
            ASSERT_EQ(
                Code(seat, KINGDOM_ACTION_CALL, {{"KingdomID", rivals.KingdomID}, {"KingdomLandID", SHRINE_LAND}}), 0);
            GiveUp(seat, *LandAt(seat, rivals).holding);
            Found(seat, rivals);
        });
    Skip(TimeSpan::FromHours(2));
    With(
        [&](const Seat& seat)
        {
            EXPECT_THAT(seat.realm.HellArmies, IsEmpty());
            EXPECT_TRUE(LandAt(seat, rivals).holding);
        });
}
} // namespace
} // namespace LocalServer
