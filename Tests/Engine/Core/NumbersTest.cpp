#include "Engine/Core/Numbers.h"

#include <gtest/gtest.h>

#include <cmath>

TEST(Numbers, RoundHalvesToEvenAndNarrowSafely)
{
    EXPECT_EQ(RoundEven(0.0625, 3), 0.062);
    EXPECT_EQ(RoundEven(0.1875, 3), 0.188);
    EXPECT_EQ(RoundToInt(2.5), 2);
    EXPECT_EQ(RoundToInt(-3.5), -4);
    EXPECT_EQ(ToInt(-1.9), -1);
    EXPECT_EQ(ToInt(3e9), INT32_MAX);
    EXPECT_EQ(ToLong(0x1p63), INT64_MAX);
    EXPECT_EQ(ToLong(-INFINITY), INT64_MIN);
    EXPECT_EQ(ToInt(NAN), 0);
}

TEST(Decimal, SumsAndProductsAreExact)
{
    EXPECT_EQ((Decimal(0.35f) + Decimal(0.45f) + Decimal(0.2f)).ToFloat(), 1.f);
    EXPECT_EQ((Decimal(0.1f) * 30).ToDouble(), 3.0);
    EXPECT_EQ((Decimal(0.1f) * INT64_MAX).Floor(), INT64_MAX / 10);
    EXPECT_EQ((Decimal(1.5f) - 4).ToDouble(), -2.5);
    EXPECT_EQ(Decimal(1234567.5f).Floor(), 1234568);
    EXPECT_EQ(Decimal(1234568.5f).Floor(), 1234568);
    EXPECT_EQ(Decimal(2.9999999999999996).Floor(), 3);
    EXPECT_EQ(Decimal(-0.5).Floor(), -1);
    EXPECT_TRUE(Decimal(0.3f) == Decimal(0.3));
    EXPECT_TRUE(Decimal(0.3f) < 1);
}

TEST(Decimal, SurvivesExtremes)
{
    EXPECT_EQ((Decimal(1e300) + Decimal(1e-300)).ToDouble(), 1e300);
    EXPECT_DOUBLE_EQ((Decimal(INT64_MAX) * INT64_MAX * INT64_MAX).ToDouble(), 0x1p189);
    EXPECT_EQ(Decimal(1e300).Floor(), INT64_MAX);
    EXPECT_EQ(Decimal(1e-300).Floor(), 0);
    EXPECT_EQ(Decimal(NAN).ToFloat(), 0);
}
