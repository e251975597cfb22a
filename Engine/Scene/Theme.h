#pragma once

#include "Engine/Scene/Attributes.h"

#include <map>

// The colours and styles in Resources/Theme.xml, which templates use by name. A style is a set of attributes, and can
// be based on styles above it in the file: <style name="title" style="serif" font-size="29" color="ivory"/>.
class Theme
{
public:
    Theme();
    static const Theme& Current();

    // To change a widget's style, call widget->Read(Theme::Current().Style("...")). An unknown style logs an error.
    const Attributes& Style(std::string_view name) const;
    // The attribute "style" is a list of style names. This adds the attributes of these styles. Later styles override
    // earlier ones, and the element's own attributes override all styles.
    void Apply(Attributes& attributes) const;
    // Finds a colour of the theme by its name, or reads it from RRGGBB or RRGGBBAA.
    std::optional<Color> FindColor(std::string_view name) const;

private:
    std::map<std::string, Color, std::less<>> m_Colors;
    std::map<std::string, Attributes, std::less<>> m_Styles;
};
