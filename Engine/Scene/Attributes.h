#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Scene/FrameTime.h"

#include <span>

// The attributes of an element of a template, or of a style in the theme. Each getter returns the fallback if the
// attribute is missing or invalid. An invalid value is also logged as an error.
class Attributes
{
public:
    Attributes() = default;
    // `where` names the element in the log.
    explicit Attributes(std::string where) : m_Where(std::move(where)) {}

    bool Has(std::string_view name) const { return Find(name) != nullptr; }
    std::string Text(std::string_view name, std::string_view fallback = {}) const;
    float Number(std::string_view name, float fallback = 0) const;
    int Int(std::string_view name, int fallback = 0) const;
    // The attribute must be "yes" or "no".
    bool Flag(std::string_view name, bool fallback = false) const;
    // Numbers separated by blanks; empty if the attribute is missing.
    std::vector<float> Numbers(std::string_view name) const;
    // "x y", or one number for both.
    Vec2 Vector(std::string_view name, Vec2 fallback = {}) const;
    // A colour of the theme by its name, or RRGGBB, or RRGGBBAA.
    Color Colour(std::string_view name, Color fallback = {}) const;
    // A member of the enumeration by its name, in upper or lower case.
    template <NamedEnum E>
    E Choice(std::string_view name, E fallback) const
    {
        return static_cast<E>(Member(name, EnumNames::Of<E>(), static_cast<int>(fallback)));
    }
    // The attribute must be "game" or "real".
    Clock Choice(std::string_view name, Clock fallback) const;

    void Set(std::string_view name, std::string value);
    // Adds those attributes of the style that this element doesn't set itself.
    void Inherit(const Attributes& style);
    std::vector<std::string> Names() const;
    // Logs the element's own attributes that nothing has read: they are misspelt, or in the wrong place.
    void ReportUnread() const;
    void ReportBad(std::string_view name) const;

private:
    struct Entry
    {
        std::string name;
        std::string value;
        mutable bool read = false;
    };

    const std::string* Find(std::string_view name) const;
    int Member(std::string_view name, const EnumNames& names, int fallback) const;

    std::string m_Where;
    std::vector<Entry> m_Entries;
};
