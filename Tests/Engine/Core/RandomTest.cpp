#include "Engine/Core/Random.h"

#include <gmock/gmock.h>

#include <set>

TEST(Random, KeepsToItsRanges)
{
    Random random(1);
    std::set<int> open, closed, tenths;
    for (int i = 0; i < 300; ++i)
    {
        open.insert(random.Range(-1, 2));
        closed.insert(random.RangeInclusive(INT32_MAX - 1, INT32_MAX));
        tenths.insert(int(random.Range(0.2f, 0.5f) * 10));
    }
    EXPECT_THAT(open, testing::ElementsAre(-1, 0, 1));
    EXPECT_THAT(closed, testing::ElementsAre(INT32_MAX - 1, INT32_MAX));
    EXPECT_THAT(tenths, testing::ElementsAre(2, 3, 4));
    EXPECT_EQ(random.Range(5, 5), 5);
}

TEST(Random, FollowsItsSeed)
{
    EXPECT_EQ(Random(7).NewGuid(), Random(7).NewGuid());
    EXPECT_NE(Random().NewGuid(), Random().NewGuid());
    EXPECT_THAT(Random().NewGuid(), testing::MatchesRegex("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"));
}
