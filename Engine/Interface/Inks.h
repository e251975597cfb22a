#pragma once

#include "Engine/Core/Geometry.h"

#include <array>

// Replaces colours in texts by similar colours of the theme. `OnPaper` replaces all bright colours, since texts are
// written for a dark background. `OnDark` replaces only very dark colours and pure red.
class Inks
{
public:
    Inks();

    // Whether this is a colour for ordinary text: a very dark colour or an off-white. If a label has such a colour, it
    // doesn't tint the coloured parts of its text.
    static bool StandsForWhite(Color color);

    Color OnPaper(Color color) const;
    Color OnDark(Color color) const;

private:
    Color m_Ink, m_Wash, m_Ivory, m_RedOnDark;
    // The colours for text on paper, by hue.
    std::array<Color, 6> m_Twins;
};
