#pragma once

#include "Engine/Core/Geometry.h"

#include <array>

// Texts bring colours made for dark ground. These are the theme's twins of them, which can be read where they stand.
class Inks
{
public:
    Inks();

    // The colours of ordinary text, inks and off-whites: they leave the colour runs in a label as they are.
    static bool StandsForWhite(Color color);

    Color OnPaper(Color color) const;
    Color OnDark(Color color) const;

private:
    Color m_Ink, m_Wash, m_Ivory, m_RedOnDark;
    // By hue.
    std::array<Color, 6> m_Twins;
};
