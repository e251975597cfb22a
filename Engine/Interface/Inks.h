#pragma once

#include "Engine/Core/Geometry.h"

#include <array>

// Replaces colours in texts by colours of the theme that can be read on the label's background. `OnPaper` replaces all
// bright colours, since texts are written for a dark background. `OnDark` replaces only very dark colours and reds
// without any green or blue.
class Inks
{
public:
    Inks();

    // The relative luminance of WCAG 2, from 0 to 1.
    static double Luminance(Color color);

    // Whether a label of this colour leaves the coloured words in its text untinted. True for very dark colours and for
    // nearly white ones. Labels on `Ground::Plain` don't use this.
    static bool StandsForWhite(Color color);

    Color OnPaper(Color color) const;
    Color OnDark(Color color) const;
    // Mixes the colour with ivory until it can be read on a dark background without an outline. Greys stay, since they
    // mark what is less important.
    Color Lightened(Color color) const;

private:
    Color m_Ink, m_Wash, m_Ivory, m_RedOnDark;
    // `OnPaper` replaces a bright colour by the one of these that has a similar hue.
    std::array<Color, 6> m_Twins;
};
