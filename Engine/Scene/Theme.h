#pragma once

#include "Engine/Scene/Attributes.h"

#include <map>

// Resources/Theme.xml: the colours, and the styles that templates name. A style is a set of attributes, and may build
// on styles above it: <style name="title" style="serif" font-size="29" color="ivory"/>.
class Theme
{
public:
    Theme();
    static const Theme& Current();

    // Code restyles a widget by widget->Read(Theme::Current().Style("...")). An unknown style is empty, and an error.
    const Attributes& Style(std::string_view name) const;
    // Fills in the styles that the attribute "style" lists; the later of two wins, the element's own word over both.
    void Apply(Attributes& attributes) const;
    // By its name, or as RRGGBB or RRGGBBAA.
    std::optional<Color> FindColor(std::string_view name) const;

private:
    std::map<std::string, Color, std::less<>> m_Colors;
    std::map<std::string, Attributes, std::less<>> m_Styles;
};
