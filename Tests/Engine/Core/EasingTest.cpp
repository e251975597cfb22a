#include "Engine/Core/Easing.h"

#include <gtest/gtest.h>

using namespace MathUtil;

TEST(Easing, CurvesRunFromStartToEnd)
{
    const struct
    {
        Curve in, out, inOut, outIn;
        float inAtHalf;
    } families[] = {
        {QuadraticIn, QuadraticOut, QuadraticInOut, QuadraticOutIn, 0.25f},
        {CubicIn, CubicOut, CubicInOut, CubicOutIn, 0.125f},
        {QuarticIn, QuarticOut, QuarticInOut, QuarticOutIn, 0.0625f},
        {QuinticIn, QuinticOut, QuinticInOut, QuinticOutIn, 0.03125f},
        {SinusoidalIn, SinusoidalOut, SinusoidalInOut, SinusoidalOutIn, 0.2928932f},
        {CircularIn, CircularOut, CircularInOut, CircularOutIn, 0.1339746f},
    };
    for (const auto& [in, out, inOut, outIn, inAtHalf] : families)
    {
        SCOPED_TRACE(inAtHalf);
        for (const Curve& curve : {in, out, inOut, outIn})
        {
            EXPECT_EQ(curve(0, 10, 4), 10);
            EXPECT_EQ(curve(1, 10, 4), 14);
        }
        EXPECT_NEAR(in(0.5f), inAtHalf, 1e-6);
        EXPECT_NEAR(out(0.5f), 1 - inAtHalf, 1e-6);
        EXPECT_NEAR(inOut(0.25f), inAtHalf / 2, 1e-6);
        EXPECT_NEAR(outIn(0.75f), 0.5 + inAtHalf / 2, 1e-6);
    }
    EXPECT_EQ(ExponentialIn(0, 0, 1024), 1);
    EXPECT_EQ(ExponentialOut(1), 1);
    EXPECT_EQ(ExponentialOutIn(0.5f, 0, 2048), 1025);
    EXPECT_EQ(QuadraticIn(2), 4);
}

TEST(Easing, SwingingCurvesOvershootAndSettle)
{
    EXPECT_GT(SpringProgress(0.5f), 1);
    EXPECT_EQ(SpringProgress(1.5f), 1);
    EXPECT_NEAR(Punch(0.075f, 2), 1.1892f, 1e-4);
    EXPECT_EQ(Punch(1, 2), 0);
    EXPECT_NEAR(ElasticOut(0.3f, 2, 10, 4), 15.41421f, 1e-4);
    EXPECT_NEAR(ElasticIn(1.7f, 2, 10, 4), 8.58579f, 1e-4);
    EXPECT_NEAR(ElasticInOut(1.225f, 2, 10, 4), 14.42045f, 1e-4);
    for (const auto curve : {ElasticIn, ElasticOut, ElasticInOut, ElasticOutIn})
    {
        EXPECT_EQ(curve(0, 2, 10, 4, 5, 1), 10);
        EXPECT_EQ(curve(2, 2, 10, 4, 5, 1), 14);
        EXPECT_EQ(curve(0.7f, 2, 10, 0, 0, 0), 10);
    }
}
