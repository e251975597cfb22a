#include "Engine/Interface/Inks.h"

#include "Engine/Scene/Theme.h"

#include <algorithm>
#include <cmath>

namespace
{
struct Family
{
    float lastHue;
    const char* twin;
};
constexpr Family FAMILIES[] = {{20, "red-ink"},   {68, "gold-ink"},    {165, "green-ink"},
                               {255, "blue-ink"}, {335, "violet-ink"}, {360, "red-ink"}};

int Brightest(Color c)
{
    return std::max({c.r, c.g, c.b});
}

int Chroma(Color c)
{
    return Brightest(c) - std::min({c.r, c.g, c.b});
}

// In degrees, from red. The colour must not be grey.
float Hue(Color c)
{
    const float chroma = float(Chroma(c));
    const float sixths = Brightest(c) == c.r   ? (c.g - c.b) / chroma
                         : Brightest(c) == c.g ? (c.b - c.r) / chroma + 2
                                               : (c.r - c.g) / chroma + 4;
    return sixths < 0 ? sixths * 60 + 360 : sixths * 60;
}

// Ivory and the other off-whites count as grey.
bool IsGrey(Color c)
{
    return Chroma(c) * 6 <= Brightest(c);
}

// Whether the colour is too dark for a dark background.
bool IsInk(Color c)
{
    return Brightest(c) < 0x60;
}

bool IsWhite(Color c)
{
    return IsGrey(c) && Brightest(c) >= 0xE0;
}

Color Named(std::string_view name)
{
    return Theme::Current().FindColor(name).value_or(Color());
}
} // namespace

Inks::Inks() : m_Ink(Named("ink")), m_Wash(Named("wash")), m_Ivory(Named("ivory")), m_RedOnDark(Named("red-on-dark"))
{
    for (size_t i = 0; i < m_Twins.size(); ++i)
        m_Twins[i] = Named(FAMILIES[i].twin);
}

double Inks::Luminance(Color color)
{
    const auto linear = [](uint8_t part) { return std::pow((part / 255.0 + 0.055) / 1.055, 2.4); };
    return 0.2126 * linear(color.r) + 0.7152 * linear(color.g) + 0.0722 * linear(color.b);
}

bool Inks::StandsForWhite(Color color)
{
    return IsInk(color) || IsWhite(color);
}

Color Inks::OnPaper(Color color) const
{
    if (IsGrey(color))
        return IsInk(color) ? color : IsWhite(color) ? m_Ink : m_Wash;
    if (Brightest(color) <= 0xA0)
        return color;
    const float hue = Hue(color);
    return m_Twins[std::ranges::count_if(FAMILIES, [&](const Family& family) { return family.lastHue < hue; })];
}

Color Inks::OnDark(Color color) const
{
    return IsInk(color) ? m_Ivory : color.g == 0 && color.b == 0 ? m_RedOnDark : color;
}

Color Inks::Lightened(Color color) const
{
    // Enough for a contrast of 4.5 on the brush strokes of the maps, which are the lightest of the dark backgrounds.
    constexpr double READABLE = 0.42;
    constexpr int STEPS = 16;
    if (IsGrey(color))
        return color;
    Color lighter = color;
    for (int step = 1; Luminance(lighter) < READABLE; ++step)
    {
        const auto mix = [step](int from, int to) { return uint8_t(from + (to - from) * step / STEPS); };
        lighter = {mix(color.r, m_Ivory.r), mix(color.g, m_Ivory.g), mix(color.b, m_Ivory.b), color.a};
    }
    return lighter;
}
