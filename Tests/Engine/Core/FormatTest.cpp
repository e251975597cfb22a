#include "Engine/Core/Format.h"
#include "Project/Data/GLEnum/StringIDs.h"

#include <gtest/gtest.h>

namespace
{
NAMED_ENUM(Icon, Gold = 1);
NAMED_ENUM(Caption, Cancel = 1);
} // namespace

TEST(Format, PrintsValuesInTheirPlaces)
{
    const struct
    {
        const char* pattern;
        AnyValue value;
        const char* text;
    } cases[] = {
        {"{{{0}}} {0}", 7, "{7} 7"},
        {"[{0,3}][{0,-3}]", "가", "[  가][가  ]"},
        {"{0,6:0.0}", 1.25, "   1.3"},
        {"{0:N0}", -1234567, "-1,234,567"},
        {"{0:N0}", INT64_MIN, "-9,223,372,036,854,775,808"},
        {"{0:N0}", 999.5, "1,000"},
        {"{0:N0}", 2.5f, "3"},
        {"{0:N0}", 1e18, "1,000,000,000,000,000,000"},
        {"{0:N1}", -0.04, "0.0"},
        {"{0:N2}", 2.675, "2.68"},
        {"{0:N2}", 12, "12.00"},
        {"{0:0}", 0.0, "0"},
        {"{0:00}", 5, "05"},
        {"{0:00}", 123, "123"},
        {"{0:0.000}", 0.0005, "0.001"},
        {"{0:0.00}", 1e-30, "0.00"},
        {"{0:0.##}", 1.5f, "1.5"},
        {"{0:0.#}", 1.96, "2"},
        {"{0:#,0.#}", 12345.67, "12,345.7"},
        {"{0:##,#0.##}", 0.5, "0.5"},
        {"{0:D3}", -7, "-007"},
        {"{0:X2}", uint8_t(10), "0A"},
        {"{0:N0}", "1234", "1234"},
        {"{0:D2}", Icon::Gold, "Gold"},
        {"<{0}>", std::optional<int>(), "<>"},
        {"{0}", true, "True"},
        {"{0}", 12345678.f, "1.234568E+07"},
        {"{0}", 0.1f, "0.1"},
        {"{0}", 0.1 + 0.2, "0.3"},
    };
    for (const auto& [pattern, value, text] : cases)
        EXPECT_EQ(TryFormat(pattern, value), text) << pattern;
    EXPECT_EQ(Format("{1}{0}{1}", "a", std::string("b"), "unused"), "bab");
}

TEST(Format, TellsWhenAPatternDoesNotFit)
{
    for (const char* pattern : {"{", "}", "a}b", "{0", "{}", "{1}", "{-1}", "{x}", "{0,x}", "{0,99999}", "{0:D2}"})
        EXPECT_EQ(TryFormat(pattern, 1.5), std::nullopt) << pattern;
    EXPECT_EQ(Format("{0} of {1}", 3), "{0} of {1}");
}

TEST(AnyValue, KeepsKindsOfEqualNumberApart)
{
    const AnyValue values[] = {Icon::Gold, Caption::Cancel, 1, 1.0, true, "1", nullptr};
    for (const AnyValue& a : values)
        for (const AnyValue& b : values)
            EXPECT_EQ(a == b, &a == &b);
    EXPECT_TRUE(values[0].Is<Icon>());
    EXPECT_FALSE(values[0].Is<Caption>());
    EXPECT_FALSE(values[2].Is<Icon>());
    EXPECT_EQ(values[1].As<Caption>(), Caption::Cancel);
}
